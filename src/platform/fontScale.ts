/*
 * Reports the system's text scale and leaves styles alone, since React Native enlarges text
 * itself.
 */
import { useWindowDimensions } from 'react-native';
import type { FontScale } from './fontScale.types';

export const { useFontScale, scaleText }: FontScale = {
  useFontScale: () => useWindowDimensions().fontScale,
  scaleText: (style) => style,
};
