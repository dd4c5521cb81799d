import { smoothstep } from '@/kit/numbers/random';
import type { Busy, Room } from '../../shared/stage/room';
import { type Bent, bendAll, type Drawing } from './drawing';

/** One looks down on the keys: how much is left of a length away from the eye, and of a height. */
export const LEAN = 0.86;
export const STEEP = Math.sqrt(1 - LEAN * LEAN);
/** In points of the row that waits at the line. */
export const KEY = { wide: 97, long: 144, thick: 34 };
export const LANE = 101;
export const ROW = 157 * LEAN;

/** The picture of the keys: where each stands in it, its upper edge from the key's middle, and pixels a point. */
export const SHEET = { width: 292, height: 164, detail: 2.5 };
export const CELLS = {
  pale: { x: 0, y: -72, width: 112, height: 164 },
  gold: { x: 116, y: -72, width: 112, height: 164 },
  black: { x: 232, y: -72, width: 56, height: 164 },
} as const;
export type Kind = keyof typeof CELLS;

export type Place = {
  x: number;
  line: number;
  scale: number;
  width: number;
  height: number;
  /** Where the songs are offered, below the line and below the drawing. */
  songs: number;
  drawings: Record<Drawing, Bent>;
};

/** How high the words and the button above a drawing are, and the row below it. */
const WORDS = 118;
export const ROW_HIGH = 48;

export function placeRibbon({ width, height, top, bottom }: Room): Place {
  const scale = Math.max(0.1, Math.min((width - 76) / (3 * LANE), (height - top) / 660, 1.5));
  const songs = bottom - ROW_HIGH;
  const drawings = bendAll({ x: width / 2, width, top: top + WORDS, bottom: songs });
  return { x: width / 2, line: height - 158 * scale, scale, width, height, songs, drawings };
}

/** Fingers work at the line; far off, where the ribbon is small, words may lie. */
export const busyOn = ({ line, scale, height }: Place): Busy => ({ top: line - 320 * scale, bottom: height });

/** How much smaller the ribbon is so many rows away. */
const FAR = 0.105;
export const shrink = (away: number) => {
  'worklet';
  return 1 / (1 + FAR * Math.max(away, -3.5));
};
/** Where the ribbon runs, in points of the line's row: sideways, and how high it floats. */
export const sway = (away: number, time: number) => {
  'worklet';
  return 96 * Math.sin(0.52 * away + 0.12 * Math.sin(0.4 * time)) * smoothstep(0.4, 4.5, away);
};
export const float = (away: number, time: number) => {
  'worklet';
  return 36 * Math.sin(0.85 * away - 0.5 * time) * smoothstep(0.3, 3, Math.abs(away));
};

/** How high on the screen a part of the ribbon lies that floats so high. */
export const heightAt = ({ line, scale }: Place, away: number, high: number) => {
  'worklet';
  const k = shrink(away);
  return line - scale * (((1 - k) * ROW) / FAR + high * k);
};

/** The lane under a finger: every place belongs to one. */
export const laneAt = ({ x, scale }: Place, at: number) => {
  'worklet';
  return Math.max(0, Math.min(2, Math.round((at - x) / (LANE * scale)) + 1));
};
