/** Which dome was pushed, and how many milliseconds after the one before. */
export type Push = readonly [dome: number, after: number];

/** When a dome jumps out again, in seconds from the start. In a round it is heard twice, and the second time it is out already. */
export type Jump = { dome: number; at: number; again?: boolean };

/** Who thinks for longer than this need not wait for as long again. */
export const LONGEST_MS = 900;
/** Closer together, two domes were meant as one sound. */
const TOGETHER_MS = 14;
/** A hasty stroke is a drum roll, not a single bang. */
const ROLL_SECONDS = 0.036;
const START = 0.3;

/** What was pushed, in its order and rhythm, twice as fast; the domes that were left out follow in a run. */
export function tuneOf(pushes: readonly Push[], domes: number): Jump[] {
  'worklet';
  const tune: Jump[] = [];
  const left = Array.from({ length: domes }, () => true);
  let at = START;
  for (const [dome, after] of pushes) {
    if (!left[dome]) continue;
    left[dome] = false;
    if (tune.length > 0) at += after < TOGETHER_MS ? 0 : Math.max(ROLL_SECONDS, Math.min(after, LONGEST_MS) / 2000);
    tune.push({ dome, at });
  }
  if (tune.length > 0) at += 0.2;
  for (let dome = 0; dome < domes; dome++) {
    if (!left[dome]) continue;
    at += ROLL_SECONDS;
    tune.push({ dome, at });
  }
  return tune;
}

/** Of a tune as long as four bars, the second voice comes in after one. */
const BARS = 4;

/** The same as a round: a second voice follows the first. */
export function roundOf(tune: readonly Jump[]): Jump[] {
  'worklet';
  const later = Math.max(0.5, (tune[tune.length - 1].at - START) / BARS);
  return [...tune, ...tune.map(({ dome, at }) => ({ dome, at: at + later, again: true }))].sort((a, b) => a.at - b.at);
}
