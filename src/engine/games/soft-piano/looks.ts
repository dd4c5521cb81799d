/** In the piano's own points: 0, 0 is the middle of the line where the keys come out of it; down is positive. */
export const LEAN = 0.8;
export const STEEP = 0.6;
/** Where something is seen: y is up, z goes away from the eye. */
export function seen(y: number, z: number) {
  'worklet';
  return -(y * STEEP + z * LEAN);
}

export const VIEW = { x: -206, y: -362, width: 412, height: 576, detail: 2.5 };
export const WHITE = { width: 47.5, deep: 190, thick: 18 };
export const BLACK = { width: 27, deep: 118, high: 13 };
/** The rail in front of the keys hides how far they sink. */
export const RAIL = 159;
/** Semitones from C to C, and where each key lies. */
export const KEYS = [0, 0.62, 1, 2.38, 2, 3, 3.6, 4, 5, 5, 6.4, 6, 7].map((_, key) => {
  const white = [0, 2, 4, 5, 7, 9, 11, 12].indexOf(key);
  const black = ({ 1: 0.94, 3: 2.06, 6: 3.92, 8: 5, 10: 6.08 } as Record<number, number>)[key];
  return { black: white < 0, x: white < 0 ? (black - 4) * WHITE.width : (white - 3.5) * WHITE.width };
});

/** Keys that the felt leaves free: C D E G A. */
export const FREE = [0, 2, 4, 7, 9, 12];

/** The case from above: its left side is straight, its right one swings in. */
export const CASE = { half: 198, tail: 402, leaf: 232 };
export function rightSide(z: number) {
  const t = Math.min(1, Math.max(0, (z - 130) / 190));
  return CASE.half - 92 * t * t * (3 - 2 * t);
}
/** Strings run from the pins to the bridge. */
export function stringX(key: number) {
  'worklet';
  return -172 + 27.4 * key;
}
export function stringEnd(key: number) {
  'worklet';
  return 222 - 5.2 * key;
}
export const HAMMER = 64;
export const DAMPER = 100;

export const WHITE_VIEW = { x: -26, y: -6, width: 52, height: 178, detail: 3 };
export const BLACK_VIEW = { x: -18, y: -8, width: 36, height: 116, detail: 3 };
export const HAMMER_VIEW = { x: -12, y: -22, width: 24, height: 44, detail: 3 };
