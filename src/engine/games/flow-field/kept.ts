import { clamp } from '@/kit/numbers/random';
import { LETTERS, read, thinned, write } from '../../shared/strokes/text';
import type { Clay, Currents } from './clay';
import { COLS, ROWS, SHEET } from './looks';

/** One stroke of the comb, as places. `sense` is 1 or -1: which side of its way has the higher threads. */
export type Stroke = { sense: number; points: number[]; snail: boolean };

/** A sheet as it is kept, finished or not. */
export type Work = {
  round: number;
  /** The height of its threads; empty while nobody has touched it. */
  level: string;
  /** Empty once all is painted and has set. */
  paint: string;
  /** The currents below the strokes that can be taken back, if any have sunk in. */
  below: string;
  strokes: string[];
  things: number[][];
  /** How much is painted, for the words. */
  full: number;
  /** The day on which it became a vase. */
  set: string;
};

export const BARE: Work = { round: 0, level: '', paint: '', below: '', strokes: [], things: [], full: 0, set: '' };

/** A sheet as it leaves its thread. */
export type Sheet = Pick<Clay, 'level' | 'paint'> &
  Pick<Work, 'round' | 'things' | 'full' | 'set'> & { below?: Currents; strokes: readonly Stroke[] };

const CELLS = COLS * ROWS;
/** In threads: how far the height lies from its middle, and how steep currents are, at the most. */
const HIGH = 64;
const STEEP = 4;
const LINE = { reach: SHEET.height, width: 1 };

const FINE = LETTERS.length ** 2 - 1;
const VALUES = new Map([...LETTERS].map((letter, value) => [letter, value]));

/** Numbers up to `reach`, to either side of 0, as a short text: two letters each. */
function pack(values: readonly number[], reach: number) {
  let text = '';
  for (const value of values) {
    const part = Math.round(clamp(value / reach / 2 + 0.5, 0, 1) * FINE);
    text += LETTERS[part >> 6] + LETTERS[part & 63];
  }
  return text;
}

/** Nothing, if the text is none of so many numbers. */
function unpack(text: string, reach: number, count = CELLS): number[] | undefined {
  if (text.length !== 2 * count) return undefined;
  return Array.from({ length: count }, (_, n) => {
    const [high, low] = [VALUES.get(text[2 * n]) ?? 0, VALUES.get(text[2 * n + 1]) ?? 0];
    return ((64 * high + low) / FINE - 0.5) * 2 * reach;
  });
}

function writeStroke({ sense, points, snail }: Stroke) {
  const line: number[] = [];
  for (let i = 0; i < points.length; i += 2) line.push(points[i], points[i + 1], 0);
  return `${sense > 0 ? '+' : '-'}${snail ? 's' : 'h'}${write(thinned(line, 1.5), LINE)}`;
}

const readStroke = (text: string): Stroke => ({
  sense: text[0] === '+' ? 1 : -1,
  snail: text[1] === 's',
  points: read(text.slice(2), LINE).filter((_, i) => i % 3 < 2),
});

export const workOf = ({ level, paint, below, strokes, ...rest }: Sheet): Work => ({
  ...rest,
  level: pack(level, HIGH),
  paint: rest.set ? '' : pack(paint, 1),
  below: below ? pack([...below.x, ...below.y, ...below.will], STEEP) : '',
  strokes: strokes.map(writeStroke),
});

/** What was kept of a sheet; nothing, if it was never touched or can't be read. */
export function sheetOf(work: Work) {
  const level = unpack(work.level, HIGH);
  if (!level) return undefined;
  const below = unpack(work.below, STEEP, 3 * CELLS);
  return {
    level,
    paint: unpack(work.paint, 1) ?? new Array<number>(CELLS).fill(1),
    below: below && { x: below.slice(0, CELLS), y: below.slice(CELLS, 2 * CELLS), will: below.slice(2 * CELLS) },
    strokes: work.strokes.map(readStroke),
  };
}
