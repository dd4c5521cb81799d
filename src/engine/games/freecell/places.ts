import type { PlayArea } from '@/kit/frame/area';
import { clamp } from '@/kit/numbers/random';
import { CARD_HEIGHT } from '../../shared/cards/sheet';
import { type Layout, type Place, TOOLS } from '../../shared/cards/world';

/** A column shows rank and suit of each card, in card widths; more of it where the window is high. */
const STRIP = { least: 0.43, most: 0.66 };
/** As many cards should fit into a column before they move closer together. */
const COLUMN = 12;
/** The shelf's wood around its compartments, in points. */
export const WOOD = 3.5;

export type Places = Layout & {
  /** A card's. */
  height: number;
  /** From one column to the next. */
  pitch: number;
  /** Where the room for cards ends. */
  floor: number;
  toolsBottom: number;
};

export function placesIn({ width, height }: PlayArea, top: number, bottom: number): Places {
  const room = Math.min(width - 14, 640, height * 0.9);
  const pitch = room / 8;
  const card = pitch - 3.5;
  const high = (card * CARD_HEIGHT) / 100;
  const left = (width - room) / 2 + (pitch - card) / 2;
  const floor = height * (1 - bottom) - TOOLS - 4;
  const free = floor - height * top - 2 * high - (COLUMN - 1) * STRIP.least * card;
  const shelf = height * top + WOOD + 6 + clamp(0.22 * free, 0, 64);
  const columns = shelf + high + WOOD + 16 + clamp(0.04 * free, 0, 12);
  const way = floor - columns - high;
  const dy = clamp(way / (COLUMN - 1) / card, STRIP.least, STRIP.most);
  const places = Array.from({ length: 16 }, (_, pile): Place => {
    const x = left + (pile % 8) * pitch;
    // The shelf and the homes stand a little apart.
    return pile < 8 ? { x: x + (pile < 4 ? -2 : 2), y: shelf } : { x, y: columns, dy, room: way };
  });
  return { width: card, height: high, pitch, floor, places, deck: { x: (width - card) / 2, y: height + 40 }, toolsBottom: height * bottom };
}
