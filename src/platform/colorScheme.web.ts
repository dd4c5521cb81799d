import type { PhoneColorScheme } from './colorScheme.types';

/** All that a browser shows is drawn by the app itself. */
export const { setColorScheme }: PhoneColorScheme = { setColorScheme() {} };
