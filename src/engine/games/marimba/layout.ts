import { lerp } from '@/kit/numbers/random';
import type { Busy, Room } from '../../shared/stage/room';
import { pitchOf } from '../../shared/voice/notes';

export const NOTES = ['A2', 'C3', 'D3', 'E3', 'G3', 'A3', 'C4', 'D4'];
export const PITCHES = NOTES.map(pitchOf);

/** One looks down on it: how much is left of a length away from the eye, and of a height. */
export const LEAN = 0.62;
export const STEEP = Math.sqrt(1 - LEAN * LEAN);

export const GAP = 47.4;
export const WIDE = 41.5;
/** In the instrument's own points, from the middle of its bars: half their length, and how long their pipes are. */
export const BARS = NOTES.map((_, at) => {
  const t = at / (NOTES.length - 1);
  return { x: (at - 3.5) * GAP, long: lerp(188, 122, t), pipe: lerp(245, 92, t) };
});
export const THICK = 15;

/** The pictures: where they stand, and their pixels a point. */
export const FRAME = { x: -208, y: -130, width: 416, height: 452, detail: 1.8 };
export const WOOD = { x: -208, y: -126, width: 416, height: 268, detail: 2.2 };

/** Where the balls lie that nobody has dropped yet. */
export const HOME = [
  { x: 36, y: 262 },
  { x: 90, y: 258 },
  { x: 142, y: 244 },
];
export const BALL = 20;

/** The tallest rose, and the longest pipe. */
const HIGHEST = 264;
const LOWEST = 302;
/** Words below it, and at the end a way on: they may lie beside the long pipe, not on the balls. */
const WORDS = 76;

/** `top` is where the wall ends under the header. */
export type Place = { x: number; y: number; scale: number; top: number };

export function placeMarimba({ width, top, bottom }: Pick<Room, 'width' | 'top' | 'bottom'>): Place {
  const room = Math.max(1, bottom - top - WORDS);
  const scale = Math.min((width - 4) / 412, room / (HIGHEST + LOWEST));
  // In a tall window all that is left is wall, with a shelf on it.
  return { x: width / 2, y: top + HIGHEST * scale + room - (HIGHEST + LOWEST) * scale, scale, top };
}

export const busyOn = ({ y, scale }: Place): Busy => ({ top: y - HIGHEST * scale, bottom: y + LOWEST * scale });

/** How high the roses of each bar grow: as often as it was struck in this visit. */
export function growthOf(strikes: readonly number[]) {
  'worklet';
  let most = 1;
  for (const count of strikes) most = Math.max(most, count);
  return strikes.map((count) => 34 + 112 * Math.sqrt(count / most));
}

/** The bar that was struck most, where the tallest rose grows. */
export function tallestOf(strikes: readonly number[]) {
  'worklet';
  return strikes.indexOf(Math.max(...strikes));
}

/** A point of a stem, from 0 at its foot to 1. No two lean alike. */
export function stemAt(at: number, tall: number, t: number) {
  'worklet';
  const { x, long } = BARS[at];
  const bow = (at % 2 ? 1 : -1) * (5 + ((at * 5) % 8));
  return { x: x + bow * (Math.sin((1.9 + 0.31 * ((at * 3) % 5)) * t + 0.4 * at) - Math.sin(0.4 * at)), y: -long * LEAN + 6 - tall * t };
}
