import { StyleSheet } from 'react-native';
import type { FontScale } from './fontScale.types';

// A browser has no text size of its own to follow: whoever wants to see enlarged text sets this before the app starts.
const scale = (globalThis as { ombriFontScale?: number }).ombriFontScale ?? 1;

export const { useFontScale, scaleText }: FontScale = {
  useFontScale: () => scale,
  scaleText: (style) => {
    if (scale === 1) return style;
    const { fontSize, lineHeight, ...rest } = StyleSheet.flatten(style) ?? {};
    return { ...rest, fontSize: fontSize && fontSize * scale, lineHeight: lineHeight && lineHeight * scale };
  },
};
