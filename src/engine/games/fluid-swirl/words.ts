import { FIGURES, WAYS } from './figures';
import type { Kept } from './syrup';

export const BEGIN = 'Stir.';
export const HOLD = 'Now hold your finger still.';
/** Once it was stirred beyond recognition, for those who have not yet seen what comes of it. */
export const FORGOTTEN = 'It has forgotten what it was. Hold still.';
export const SOMEONE = 'Somebody has stirred it. Hold your finger still.';

/** What a new figure gives away, after so many of them. */
const SECRETS: Record<number, string> = {
  2: 'Stirred the other way, it would have been something else.',
  5: 'Stir with two fingers, and something else comes back.',
};

/** Once it has run back. */
export function ending(figure: number, { found, returns }: Kept, known: boolean) {
  if (returns === 0) return FIGURES[0].says;
  if (known && figure === 0) return found.length === 1 ? 'It still knew. Stir longer, until it forgets.' : FIGURES[0].says;
  if (known) return 'The same again. It still remembered.';
  return SECRETS[found.length] ?? FIGURES[figure].says;
}

export function labelFor({ figure, strokes, found }: Kept) {
  const all = WAYS.flat().length;
  const seen = found.filter((one) => one !== 0).length;
  const count = seen ? ` ${seen} of ${all} have come back so far.` : '';
  return `${strokes.length ? 'Stirred ink in syrup.' : `Ink in clear syrup: ${FIGURES[figure].name}.`}${count}`;
}
