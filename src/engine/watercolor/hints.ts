import type { Work } from './play';

/** One thing to try at a time, as long as the sheet asks for it. */
export function hintFor({ colours, wet }: Work, steps: number) {
  if (colours.length < 2 && steps < 2 && (wet || colours.length === 0)) return 'Paint a stripe, and another colour close to it.';
  if (wet && steps === 3) return 'Lean the sheet with two fingers, and the colours run.';
  if (!wet && colours.length > 0 && steps > 0 && steps < 9) return 'Dry. Rest a finger on it, and it is wet again.';
}
