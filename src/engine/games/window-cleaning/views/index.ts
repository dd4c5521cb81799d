import { COUNTRY } from './country';
import { SHORES } from './shores';
import { TOWNS } from './towns';

/** What lies behind each window, from far to near. */
export const VIEWS = { ...SHORES, ...COUNTRY, ...TOWNS };

export type ViewName = keyof typeof VIEWS;
