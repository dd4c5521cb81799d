import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint, type SkRect } from '@shopify/react-native-skia';

/** Powers of two: all that sixteen cells can hold, and those in the pyramid. */
export const BLOCKS = { first: 1, count: 17 };
export const CUBES = { first: 2, count: 10 };

/** The shipped picture of all blocks. The side of a face is in pixels; around it there is room for what shows above or below. */
export const FACE = 192;
const ROOM = 72;
const COLUMNS = 7;
const [WIDE, HIGH] = [FACE + 4, FACE + ROOM];
export const SHEET = { width: COLUMNS * WIDE, height: Math.ceil((BLOCKS.count + CUBES.count) / COLUMNS) * HIGH };

export type Sheet = { blocks: SkRect[]; cubes: SkRect[]; middle: { x: number; y: number } };

/** Where each block is in the picture. */
export function newSheet(): Sheet {
  const places = Array.from({ length: BLOCKS.count + CUBES.count }, (_, n) =>
    Skia.XYWHRect((n % COLUMNS) * WIDE, Math.floor(n / COLUMNS) * HIGH, WIDE, HIGH),
  );
  return { blocks: places.slice(0, BLOCKS.count), cubes: places.slice(BLOCKS.count), middle: { x: WIDE / 2, y: HIGH / 2 } };
}

/** Where a block with such a side is drawn, around the middle of its face. */
export const homeOf = (side: number) => {
  const scale = side / FACE;
  return Skia.XYWHRect((-WIDE / 2) * scale, (-HIGH / 2) * scale, WIDE * scale, HIGH * scale);
};

export function drawFrom(canvas: SkCanvas, picture: SkImage, place: SkRect, home: SkRect, paint: SkPaint) {
  'worklet';
  canvas.drawImageRectOptions(picture, place, home, FilterMode.Linear, MipmapMode.Linear, paint);
}
