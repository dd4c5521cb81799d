import type { SkImage } from '@shopify/react-native-skia';
import type { FontName } from '../look/fonts';

/** Where a line stands in an image: the image's size in pixels, the beginning of the baseline in points, and pixels a point. */
export type Sheet = { columns: number; rows: number; x: number; y: number; detail: number };

export type Typeset = {
  /** Resolves once lines can be measured and written in the font. */
  loadFont(font: FontName): Promise<void>;
  lineWidth(text: string, font: FontName, size: number): number;
  paintLine(text: string, font: FontName, size: number, ink: string, sheet: Sheet): SkImage;
};
