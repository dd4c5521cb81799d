import type { SkFont } from '@shopify/react-native-skia';

/** How wide a canvas draws a line of text. The font's own `getTextWidth` drops a part of every letter on a phone. */
export const textWidth = (font: Pick<SkFont, 'getGlyphIDs' | 'getGlyphWidths'>, text: string) =>
  font.getGlyphWidths(font.getGlyphIDs(text)).reduce((sum, width) => sum + width, 0);
