import { type SkHostRect, Skia } from '@shopify/react-native-skia';

/** Squares of enamel in two looks, and the pin that says "not here". In pixels. */
export const SQUARE = { width: 112, height: 116, x: 56, y: 60, detail: 96 };
export const cutSquares = (): SkHostRect[] => [0, 1, 2].map((n) => Skia.XYWHRect(n * SQUARE.width, 0, SQUARE.width, SQUARE.height));

/** The long picture, in its own measure: the ground on which finds stand, and the water in front of it. */
export const FRIEZE = { width: 1240, height: 236, ground: 156, water: 182, detail: 2.4 };
/** One crest of a wave, three rows of which pass each other. */
export const WAVE = { width: 92, height: 60 };
/** Where in the long picture the sun stands. */
export const SUN = { x: 250, y: 66, r: 23 };

/** All finds as they stand in the long picture, in rows of so many. Each has a place of its own, this much wider than its squares. */
export const CROWD = { columns: 6, place: 176, room: 0.9 };
export const cutFinds = (count: number): SkHostRect[] =>
  Array.from({ length: count }, (_, n) =>
    Skia.XYWHRect((n % CROWD.columns) * CROWD.place, Math.floor(n / CROWD.columns) * CROWD.place, CROWD.place, CROWD.place),
  );
