/*
 * Hands the app's theme to React Native, where 'unspecified' lifts the override and follows the
 * system.
 */
import { Appearance } from 'react-native';
import type { PhoneColorScheme } from './colorScheme.types';

export const { setColorScheme }: PhoneColorScheme = {
  setColorScheme: (mode) => Appearance.setColorScheme(mode === 'system' ? 'unspecified' : mode),
};
