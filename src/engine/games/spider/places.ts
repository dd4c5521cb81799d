import { clamp } from '@/kit/numbers/random';
import { CARD_HEIGHT } from '../../shared/cards/sheet';
import type { Layout, Place } from '../../shared/cards/world';
import type { Room } from '../../shared/stage/room';
import { COLUMNS, RUNS } from './rules';

/** A column shows rank and suit of each open card, in card widths; where the window is high, more of its face. */
const STRIP = { least: 0.42, most: 0.84 };
/** As many cards should fit into a column before they move closer together. */
const COLUMN = 12;

export type Places = Layout & {
  /** The room, and where its part for cards ends. */
  room: number;
  top: number;
  floor: number;
  /** The web's hub, and how far it reaches across and down. */
  web: { x: number; y: number; wide: number; high: number };
  /** How far down the table's edge is. */
  rim: number;
};

export function placesIn({ width, height, top, bottom }: Pick<Room, 'width' | 'height' | 'top' | 'bottom'>): Places {
  const floor = bottom - 4;
  const wide = Math.min(width - 8, 680, height * 0.95);
  const pitch = wide / 10;
  const card = pitch - 2.4;
  const high = (card * CARD_HEIGHT) / 100;
  const left = (width - wide) / 2 + 1.2;
  const free = floor - top - high - (COLUMN - 1) * STRIP.least * card;
  const web = clamp(0.42 * free, 84, 230);
  const columns = top + web + 12;
  const way = floor - columns - high;
  const dy = clamp(way / (COLUMN - 1) / card, STRIP.least, STRIP.most);
  const hub = { x: width * 0.43, y: top + web * 0.5, wide: Math.min(width * 0.4, web * 0.95), high: web * 0.5 };
  const places: Place[] = [
    ...COLUMNS.map((column) => ({ x: left + column * pitch, y: columns, dy, room: way })),
    // The stock lies at the right, beside the web: a packet for each time that it deals.
    { x: left + 9 * pitch, y: top + web - high, dx: -0.4, pack: 10 },
    { x: hub.x - card / 2, y: hub.y - high / 2, unseen: true },
  ];
  return {
    width: card,
    room: width,
    top,
    floor,
    places,
    deck: { x: (width - card) / 2, y: height + 40 },
    decks: RUNS,
    web: hub,
    rim: hub.y - hub.high - 4,
  };
}
