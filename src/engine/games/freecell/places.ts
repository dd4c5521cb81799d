import { clamp } from '@/kit/numbers/random';
import { CARD_HEIGHT } from '../../shared/cards/sheet';
import type { Layout, Place } from '../../shared/cards/world';
import type { Room } from '../../shared/stage/room';

/** A column shows rank and suit of each card, in card widths; where the window is high, most of its face. */
const STRIP = { least: 0.43, most: 0.94 };
/** As many cards should fit into a column before they move closer together. */
const COLUMN = 11;
/** The shelf's wood around its compartments, in points. */
export const WOOD = 3.5;

export type Places = Layout & {
  /** A card's. */
  height: number;
  /** From one column to the next. */
  pitch: number;
  /** Where the room for cards ends. */
  floor: number;
};

export function placesIn({ width, height, top, bottom }: Pick<Room, 'width' | 'height' | 'top' | 'bottom'>): Places {
  const room = Math.min(width - 10, 680, height * 0.9);
  const pitch = room / 8;
  const card = pitch - 3;
  const high = (card * CARD_HEIGHT) / 100;
  const left = (width - room) / 2 + (pitch - card) / 2;
  const floor = bottom - 4;
  const free = floor - top - 2 * high - (COLUMN - 1) * STRIP.least * card;
  const shelf = top + WOOD + 6 + clamp(0.14 * free, 0, 52);
  const columns = shelf + high + WOOD + 16 + clamp(0.05 * free, 0, 16);
  const way = floor - columns - high;
  const dy = clamp(way / (COLUMN - 1) / card, STRIP.least, STRIP.most);
  const places = Array.from({ length: 16 }, (_, pile): Place => {
    const x = left + (pile % 8) * pitch;
    // The shelf and the homes stand a little apart.
    return pile < 8 ? { x: x + (pile < 4 ? -1.5 : 1.5), y: shelf } : { x, y: columns, dy, room: way };
  });
  return { width: card, height: high, pitch, floor, places, deck: { x: (width - card) / 2, y: height + 40 } };
}
