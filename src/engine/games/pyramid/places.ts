/*
 * Works out where the 28 slabs, the stock and the turned pile lie in a room of a given size. One
 * slab width is found first, and everything else is measured in it.
 */
import { CARD_HEIGHT } from '../../shared/cards/sheet';
import type { Layout, Place } from '../../shared/cards/world';
import type { Room } from '../../shared/stage/room';
import { rowOf, SLABS } from './rules';

/** From one slab to the next and from one row to the next, in slab widths. */
export const PITCH = 1.04;
export const DROP = 0.86;

export type Places = Layout & { height: number; floor: number; top: number; room: number };

export function placesIn({ width, height, top, bottom }: Pick<Room, 'width' | 'height' | 'top' | 'bottom'>): Places {
  const floor = bottom - 4;
  const start = top + 10;
  // The pyramid and below it a row with the stock.
  const tall = 6 * DROP + (2 * CARD_HEIGHT) / 100 + 0.3;
  // The tightest of three limits wins: seven slabs side by side, the full height, or 92 points. A
  // room 360 wide allows at most 348 / 7.28, about 47.8.
  const slab = Math.min((width - 12) / (7 * PITCH), (floor - start) / tall, 92);
  const high = (slab * CARD_HEIGHT) / 100;
  const spare = floor - start - tall * slab;
  const from = start + spare * 0.36;
  const places: Place[] = Array.from({ length: SLABS }, (_, n) => {
    const { row, at } = rowOf(n);
    return { x: width / 2 + (at - row / 2) * PITCH * slab - slab / 2, y: from + row * DROP * slab, single: true };
  });
  // Spare height is split 0.36 above, 0.28 here and 0.36 below the stock.
  const below = from + 6 * DROP * slab + high + 0.3 * slab + spare * 0.28;
  // Pushed in this order because the rules count the stock as pile 28 and the turned one as 29.
  places.push({ x: width / 2 - 1.15 * slab, y: below, dy: -0.01, leafs: true }, { x: width / 2 + 0.15 * slab, y: below });
  return { width: slab, height: high, places, floor, top: from, room: width, deck: { x: width / 2 - slab / 2, y: height + 60 }, decks: 2 };
}
