import { clamp } from '@/kit/numbers/random';
import { CARD_HEIGHT } from '../../shared/cards/sheet';
import type { Layout, Place } from '../../shared/cards/world';
import type { Room } from '../../shared/stage/room';
import { COLUMNS, HOMES } from './rules';

/** A column shows rank and suit of each open card, in card widths; where the window is high, more of its face. */
const STRIP = { least: 0.42, most: 1.05 };
/** As many cards should fit into a column before they move closer together. */
const COLUMN = 9;
/** Home they fly: so many seconds longer than a card slides. */
const ALONE = 0.34;
/** How far apart the last three turned cards lie, in card widths. */
const FAN = 0.34;

export type Places = Layout & {
  /** A card's. */
  height: number;
  /** The room, and where its part for cards ends. */
  room: number;
  top: number;
  floor: number;
};

export function placesIn({ width, height, top, bottom }: Pick<Room, 'width' | 'height' | 'top' | 'bottom'>): Places {
  const wide = Math.min(width - 12, 620, height * 0.86);
  const pitch = wide / 7;
  const card = pitch - 4.5;
  const high = (card * CARD_HEIGHT) / 100;
  const left = (width - wide) / 2 + (pitch - card) / 2;
  const floor = bottom - 4;
  const free = floor - top - 2 * high - (COLUMN - 1) * STRIP.least * card;
  const homes = top + 12 + clamp(0.14 * free, 0, 60);
  const columns = homes + high + 16 + clamp(0.07 * free, 0, 28);
  const way = floor - columns - high;
  const dy = clamp(way / (COLUMN - 1) / card, STRIP.least, STRIP.most);
  // A tall window shows more of who hides, too.
  const hidden = 0.4 + 0.24 * clamp((dy - STRIP.least) / (STRIP.most - STRIP.least), 0, 1);
  const places: Place[] = [
    ...HOMES.map((column) => ({ x: left + column * pitch, y: homes, far: ALONE })),
    { x: left + 5 * pitch - 2 * FAN * card, y: homes, dx: FAN, fan: 3 },
    // One sees how thick the stock still is.
    { x: left + 6 * pitch, y: homes, dy: -0.008, leafs: true },
    ...COLUMNS.map((_, column) => ({ x: left + column * pitch, y: columns, dy, room: way, hidden })),
  ];
  return { width: card, height: high, room: width, top, floor, places, deck: { x: (width - card) / 2, y: height + 40 }, decks: 2 };
}
