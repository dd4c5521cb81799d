import type { Sung } from '../../shared/voice/call';

/**
 * Where the light stands for a beat: on a note or on its edge, an octave higher; with a second light there are two places. Where it
 * `glides` on it doesn't leap, and a finger can stay on it.
 */
export type Step = readonly { at: number; high: boolean; glides: boolean }[];

/** Old hand patterns, a place for each beat. With ' it is the edge, with + both hands play at once, with ~ they glide on. */
const WRITTEN = [
  '0 1 2 1 3',
  '0 3+4 1 2+3 1',
  "0 1 3' 1 4 3'",
  '1~ 2~ 4~ 6~ 8~ 7~ 5~ 3~',
  '0 2+5 1 4 0 2+3',
  '1~+2~ 3~+4~ 5~+6~ 7~+8~ 5~+6~ 3~+4~',
  "0 4 6' 4 3 1",
  "0 5' 2 6' 3 5' 1",
  '0 1~ 3~ 5 0 2~ 4~ 6',
  '0 1+6 3 2+5 3 1+4 3',
  "7' 8' 5' 6' 3' 4'",
  '0 0 1 3 2 4 3 1',
  "0 3+8 1 4+7 2' 3 1",
  '0 5~ 7~ 8~ 6 1+2',
  "0 7' 5 3 1 3 5",
  '0 1+2 3+4 5+6 7+8 5+6 3+4 1+2',
];

/** Shorter than this, what somebody has played is no way to walk. */
const LEAST = 4;
const MOST = 8;

const written = (text: string): Step[] =>
  text
    .split(' ')
    .map((beat) => beat.split('+').map((place) => ({ at: Number(place[0]), high: place.endsWith("'"), glides: place.endsWith('~') })));

/** Every third evening the light walks what the hands played on the last one. */
export const isOwn = (round: number, last: readonly Sung[]) => {
  'worklet';
  return round % 3 === 1 && last.length >= LEAST;
};

/** The second time that it walks what was played, it begins at the end. */
export const isBackwards = (round: number) => {
  'worklet';
  return round % 6 === 4;
};

const PATTERNS = WRITTEN.map(written);

export function patternOf(round: number, last: readonly Sung[]): Step[] {
  'worklet';
  if (isOwn(round, last)) {
    const own = last.slice(-MOST).map(({ note }) => [{ at: note, high: false, glides: false }]);
    return isBackwards(round) ? own.reverse() : own;
  }
  return PATTERNS[(round - Math.floor((round + 1) / 3)) % PATTERNS.length];
}

/** What a round asks of the hands that the first one did not. */
export function asksFor(steps: readonly Step[]) {
  const both = steps.some(({ length }) => length > 1);
  if (steps.some(([{ glides }]) => glides)) return both ? 'glide both' : 'glide';
  return both ? 'both' : steps.some(([{ high }]) => high) ? 'edge' : 'notes';
}
