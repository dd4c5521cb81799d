import { Skia } from '@shopify/react-native-skia';

// How the painted pictures are laid out: for the program that paints them, and for the meadow that is put together from them.

/** Hills and meadow, 640 wide, with the sky left open. Where things stand in it, from its top left. */
export const LAND = { width: 640, height: 366, horizon: 76, ground: 199.25, fence: 332.8, detail: 2.6 };

/** The kinds of sheep in pairs, and below them the fence and the moon. */
export const THINGS = { width: 248, height: 396, detail: 4 };
export const KIND = { width: 124, height: 90 };

/** `left` and `top` are seen from the point that belongs on the scene, `x` and `y` from the corner of the picture. */
export const FENCE = { left: -64, top: -66, width: 114, height: 92, x: 0, y: 271 };
export const MOON = { left: -31, top: -31, width: 62, height: 62, x: 116, y: 271 };
export const MOON_RADIUS = 30;
/** Grass that sways, seen from its foot: single blades for the foreground, tufts for the meadow. Several of each lie side by side. */
export const BLADES = { left: -11, top: -50, width: 22, height: 52, x: 181, y: 271, kinds: 3 };
export const TUFTS = { left: -21, top: -27, width: 42, height: 30, x: 0, y: 365, kinds: 4 };

/** Of each part of a sheep the same, seen from the joint it turns around, and from the corner of its kind. */
export const PARTS = {
  body: { left: -41, top: -36, width: 82, height: 64, x: 0, y: 0 },
  head: { left: -17, top: -20, width: 36, height: 38, x: 84, y: 0 },
  ear: { left: -16, top: -6, width: 20, height: 16, x: 84, y: 40 },
  tail: { left: -9, top: -8, width: 16, height: 20, x: 106, y: 40 },
  thigh: { left: -6, top: -4, width: 12, height: 21, x: 0, y: 66 },
  shin: { left: -6, top: -4, width: 12, height: 21, x: 14, y: 66 },
  farThigh: { left: -6, top: -4, width: 12, height: 21, x: 28, y: 66 },
  farShin: { left: -6, top: -4, width: 12, height: 21, x: 42, y: 66 },
};

export type Part = (typeof PARTS)['body'];
export type PartName = keyof typeof PARTS;

export const placeOf = ({ left, top, width, height }: Part) => Skia.XYWHRect(left, top, width, height);

export function sourceOf({ x, y, width, height }: Part) {
  const { detail } = THINGS;
  return Skia.XYWHRect(x * detail, y * detail, width * detail, height * detail);
}

/** A sheep's own units: its body is 64 wide, and it looks to the right. */
export const BODY = 64;
export const LEG = 15;
export const HALF_LEG = (LEG + 10) / 2;

/** Thin clouds, 2.2 screens wide, for the upper part of the sky: how thick they are. */
export const CLOUDS = { columns: 360, rows: 150 };
