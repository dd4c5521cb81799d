import { BROAD } from './air';
import { lotOf, roomOf, WINDOWS } from './town';
import type { Finder, Kept, Phase, Sill } from './world';

/** What the words on the screen follow from. */
export type Now = {
  phase: Phase;
  wing: number | null;
  folds: number;
  metres: number;
  window: boolean;
  finder?: Finder;
  /** The best before this flight. */
  before: number;
  flights: number;
};

/** How it begins, with what was left. */
export function startOf({ wing, flight, best }: Kept): Now {
  const phase = flight ? 'held' : wing === null ? 'folding' : 'ready';
  return { phase, wing, folds: 0, metres: 0, window: false, before: best, flights: best > 0 ? 3 : 0 };
}

const FOUND: Record<Finder, string[]> = {
  cat: ['The cat of the roofs has found it.', 'The cat guards it until morning.', 'The cat will want to sit on it.'],
  child: ['A child has picked it up, and flies it home.', 'Somebody small has found it.', 'It has a new pilot now.'],
};

export const farOf = (reached: number) => Math.round(roomOf(lotOf(reached)).x);

/** The one line at the foot of the screen. */
export function lineFor({ phase, folds, window, finder, metres, flights }: Now, { reached }: Pick<Kept, 'reached'>, sill?: Sill) {
  if (phase === 'folding') {
    if (folds === 2) return 'Fold the sides in to fly fast, or the tip down to float.';
    if (reached.length > 0 || flights > 0) return undefined;
    return folds === 0 ? 'Fold a corner to the middle.' : folds === 1 ? 'And the other one.' : 'Now close it.';
  }
  if (phase === 'ready' && window && sill === 'sealed') return 'Somebody has answered. It opens tomorrow.';
  if (phase === 'ready') return flights ? `The lit window is ${farOf(reached.length)} metres away.` : 'One window is lit. Flick it there.';
  if (phase === 'held') return 'Touch, and it flies on.';
  if (phase === 'flying' && flights > 0 && flights < 3) return 'Slide up or down to steer. Warm smoke lifts.';
  if (phase !== 'landed') return undefined;
  if (window) return reached.length <= WINDOWS ? 'It is in!' : 'It is in, and somebody waves.';
  return finder && FOUND[finder][metres % FOUND[finder].length];
}

/** What is there, and what a press does, for those who do not see it. */
export function labelFor({ phase, wing, folds, metres, window }: Now, { reached }: Pick<Kept, 'reached'>) {
  if (phase === 'folding') return `A sheet of paper, ${folds} of 4 folds. Make the next fold`;
  if (phase === 'ready')
    return `A ${wing === BROAD ? 'broad' : 'narrow'} plane on the sill. Throw it to the window ${farOf(reached.length)} metres away`;
  if (phase === 'held') return 'The plane hangs in the air. Let it fly on';
  if (phase === 'landed') return `${window ? 'Through the lit window' : 'Landed'} after ${metres} metres. Take the next plane`;
  return 'The plane is in the air';
}
