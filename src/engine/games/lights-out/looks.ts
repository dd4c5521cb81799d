import type { Colour } from '@/kit/numbers/colour';
import type { Kind } from './house';

/** The plaster of each kind of house, by which one knows it again in the street. */
export const PLASTER: Record<Kind, Colour> = {
  cottage: [158, 152, 208],
  candles: [132, 164, 186],
  blind: [206, 156, 178],
  tower: [158, 152, 208],
  flats: [138, 158, 214],
  morning: [212, 180, 158],
};
/** Some have slate on their roofs instead of tiles. */
export const SLATED: readonly Kind[] = ['candles', 'flats'];

/** A roof's picture, for a house with so many columns of windows. All in cells: a window and the wall around it. */
export const ROOF = { detail: 104, side: 0.72, foot: 0.34 };
export const FEWEST = 3;
export const MOST = 5;

export function roofHigh(columns: number) {
  'worklet';
  return 0.62 + 0.2 * columns;
}
export const roofWide = (columns: number) => columns + 2 * ROOF.side;
/** How much of the picture lies above the wall: a chimney stands out. */
export const roofRoom = (columns: number) => roofHigh(columns) + 0.16;
