import { CARD_HEIGHT } from '../../shared/cards/sheet';
import type { Layout, Place } from '../../shared/cards/world';
import type { Room } from '../../shared/stage/room';
import { HILLS } from './hills';
import { CARDS, spotOf } from './rules';

/** From one row to the next, in card heights; more of it where the window is high. */
const DROP = { least: 0.54, most: 1 };

export type Places = Layout & {
  height: number;
  /** Where the hills stand: a hundredth of their width, and their upper left corner. */
  hills: { x: number; y: number; size: number };
  window: { width: number; height: number };
};

export function placesIn({ width, height, top, bottom }: Pick<Room, 'width' | 'height' | 'top' | 'bottom'>): Places {
  const floor = bottom - 4;
  const start = top + 6;
  const room = Math.min(width - 8, 620, (floor - start) * 0.86);
  const pitch = room / 10;
  const card = pitch - 1.6;
  const high = (card * CARD_HEIGHT) / 100;
  const left = (width - room) / 2 + 0.8;
  const size = Math.min(width, room * 1.05) / 100;
  // Cards cover the foot of the hills; below them is room for the stock.
  const free = Math.max(0, floor - start - size * HILLS.foot - high * (2.3 + 3 * DROP.least) - 14);
  const drop = Math.min(DROP.most, DROP.least + (0.5 * free) / 3 / high);
  const tall = high * (1 + 3 * drop);
  const spare = free - 3 * high * (drop - DROP.least);
  const y = start + spare * 0.2;
  const cards = y + size * (HILLS.foot - 1) + spare * 0.06;
  const places: Place[] = Array.from({ length: CARDS }, (_, n) => {
    const { at, row } = spotOf(n);
    return { x: left + at * pitch, y: cards + row * drop * high, single: true };
  });
  const below = cards + tall + 16 + spare * 0.34;
  // One sees how thick the stock still is.
  places.push({ x: width / 2 - card * 1.7, y: below, dy: -0.008 }, { x: width / 2 + card * 0.2, y: below });
  places.push({ x: width / 2 + card * 2.5, y: below - high * 0.1, dx: 0.4 }); // the rucksack
  return {
    width: card,
    height: high,
    places,
    deck: { x: (width - card) / 2, y: height + 40 },
    hills: { x: (width - 100 * size) / 2, y, size },
    window: { width, height },
  };
}
