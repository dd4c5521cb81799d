import type { Busy, Room } from '../../shared/stage/room';
import { fiveNotes } from '../../shared/voice/notes';

/** C D E G A, upwards from C4: the tines in the order of their notes. */
const PITCHES = fiveNotes('C4', 9);
/** The lowest hangs in the middle, then left and right in turn: so two thumbs that take turns play a scale. */
export const TINES = [7, 5, 3, 1, 0, 2, 4, 6, 8].map((rank) => ({ rank, pitch: PITCHES[rank] }));

export const tineOfRank = (rank: number) => {
  'worklet';
  return TINES.findIndex((tine) => tine.rank === rank);
};

export const tineOfPitch = (pitch: number) => {
  'worklet';
  return TINES.findIndex((tine) => tine.pitch === pitch);
};

/** All in widths of the body, from the middle of its upper edge. */
export const BODY = { height: 1.5, corner: 0.13, bridge: 0.255, hole: { y: 1.075, r: 0.128 } };
export const TINE = { width: 0.07, pitch: 0.1, top: 0.07 };
const LONGEST = 0.66;
/** Where the last tune is burnt in. */
export const BURNS = { top: 1.24, y: 1.355, rise: 0.017, width: 0.8 };

/** A tine that is four times as long sounds two octaves lower: the lengths follow from the notes, a little less far apart. */
const LENGTHS = TINES.map(({ pitch }) => LONGEST * 2 ** ((PITCHES[0] - pitch) / 22));

export function tineLength(at: number) {
  'worklet';
  return LENGTHS[at];
}

export function tineX(at: number) {
  'worklet';
  return (at - 4) * TINE.pitch;
}

export type Place = { x: number; y: number; width: number };

/** Points below the body that are kept for a line of words. */
const WORDS = 60;

/** The body fills what is free between the bars; x is its middle, y its upper edge. */
export function placeBody({ width, top, bottom }: Pick<Room, 'width' | 'top' | 'bottom'>): Place {
  const room = bottom - top;
  const wide = Math.max(1, Math.min(width - 28, (room - WORDS - 12) / BODY.height));
  const free = room - BODY.height * wide;
  return { x: width / 2, y: top + Math.min(0.46 * free, free - WORDS), width: wide };
}

export const busyOn = ({ y, width }: Place): Busy => ({ top: y, bottom: y + BODY.height * width });

/** The dots of a tune go from left to right in time, a long one in two lines. How many stand in a line, and how far apart. */
export function dotLine(count: number) {
  'worklet';
  const lines = count > 32 ? 2 : 1;
  const each = Math.ceil(count / lines);
  return { lines, each, step: Math.min(0.05, BURNS.width / Math.max(1, each - 1)) };
}

/** Where a dot stands: the higher the note, the higher. */
export function dotPlace(dot: number, count: number, rank: number) {
  'worklet';
  const { lines, each, step } = dotLine(count);
  const row = Math.floor(dot / each);
  const middle = BURNS.y + (lines > 1 ? 0.11 * (row - 0.5) : 0);
  return { x: ((dot % each) - (each - 1) / 2) * step, y: middle + (4 - rank) * (lines > 1 ? 0.35 : 1) * BURNS.rise };
}

/** The dot that a finger means. */
export function dotAt(x: number, y: number, count: number) {
  'worklet';
  const { lines, each, step } = dotLine(count);
  const row = lines > 1 && y > BURNS.y ? 1 : 0;
  const column = Math.min(each - 1, Math.max(0, Math.round(x / step + (each - 1) / 2)));
  return Math.min(count - 1, row * each + column);
}

/** The picture with all tines side by side: the pixels of a column, how many of them a width of the body has, and how high each tine is. */
const COLUMN = 80;
const SCALE = COLUMN / 1.1 / TINE.width;
export const TINE_PICTURE = {
  column: COLUMN,
  heights: LENGTHS.map((length) => Math.round((BODY.bridge - TINE.top + length) * SCALE)),
  /** Above the bridge a tine stands still. */
  rear: (BODY.bridge - TINE.top) * SCALE,
  scale: SCALE,
};
