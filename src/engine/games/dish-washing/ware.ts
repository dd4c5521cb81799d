import { clamp, lerp } from '@/kit/numbers/random';
import { CUP, GLASS, LEAN, PLATE, RISE } from './looks';

export type Ware = 'plate' | 'cup' | 'glass';

/** What ends up in the rack, in this order: of a supper, of an evening with guests, and of a long breakfast. */
const TABLES: readonly (readonly Ware[])[] = [
  ['plate', 'cup', 'plate', 'glass', 'plate', 'cup', 'plate'],
  ['plate', 'glass', 'plate', 'glass', 'cup', 'plate', 'glass'],
  ['plate', 'cup', 'cup', 'plate', 'cup', 'glass', 'plate'],
];

/** What a piece is, by its number in its stack. */
export const wareOf = (stack: number, n: number): Ware => {
  'worklet';
  const table = TABLES[stack % TABLES.length];
  return table[Math.min(table.length - 1, n)];
};

export type Spot = { x: number; y: number };

/** A glass has so much of a plate's coat for each of its points. */
export const GLASS_COAT = 1.15;
const STEEP = RISE * CUP.deep;

/** Where on its coat a piece is touched, in points of a plate. Both places are seen from the middle of the sink, from straight above. */
export function touchedAt(ware: Ware, { x, y }: Spot): Spot {
  'worklet';
  if (ware === 'plate') return { x, y };
  if (ware === 'glass') return { x: GLASS_COAT * x, y: GLASS_COAT * LEAN * y };
  // as its shader looks into it
  const px = x / CUP.radius;
  const py = (LEAN * y - CUP.y) / CUP.radius;
  const seen = LEAN * LEAN - 4 * STEEP * (STEEP * px * px + py);
  return { x: PLATE * px, y: (PLATE * (LEAN - Math.sqrt(Math.max(0, seen)))) / (2 * STEEP) };
}

/** From the axis of a glass to its side, at a place on its coat. */
export const sideAt = (y: number) => {
  'worklet';
  const t = clamp((y / GLASS_COAT - GLASS.top) / (GLASS.foot - GLASS.top), 0, 1);
  return GLASS_COAT * lerp(GLASS.wide, GLASS.narrow, t);
};

/** Whether a finger is at the lip of a glass: there it is generous, as the lip is narrow. */
export const atLip = ({ x, y }: Spot) => {
  'worklet';
  return Math.abs(x) < GLASS.wide + 34 && Math.abs(LEAN * y - GLASS.top) < 40;
};
