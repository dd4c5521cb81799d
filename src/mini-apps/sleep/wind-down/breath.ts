import type { WindDownPattern } from './data';

/** Where the exercise is after so many whole seconds. `step` counts the phases of all breaths, and is -1 at the end. */
export function breathAt({ seq }: WindDownPattern, cycles: number, seconds: number) {
  const length = seq.reduce((sum, { sec }) => sum + sec, 0);
  const total = length * cycles;
  const cycle = Math.min(cycles - 1, Math.floor(seconds / length));
  let into = seconds - cycle * length;
  let nr = 0;
  while (nr < seq.length - 1 && into >= seq[nr].sec) into -= seq[nr++].sec;
  const phase = seq[nr];
  return { total, cycle, phase, left: Math.max(1, phase.sec - into), step: seconds >= total ? -1 : cycle * seq.length + nr };
}
