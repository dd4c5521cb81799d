import type { Tenant } from './tenants';
import { type Kept, type StackEvent, type State, slabsIn } from './world';

const NAVY = '#2C3E63';

/** The number stands in the sky, which gets darker the higher one is. */
export const inkAt = ({ slabs, done }: State, dark: boolean) => (dark || (slabs >= 40 && !done) ? '#FFFFFF' : NAVY);

const count = (slabs: number) => `${slabs} ${slabs === 1 ? 'slab' : 'slabs'}`;

/** The whole game as a button. */
export const labelFor = ({ slabs, done }: State) =>
  done ? `A flag on ${count(slabs)}. Build the next tower` : `Tower of ${count(slabs)}. Drop the next one`;

/** Below the number of a finished tower. */
export function wordsFor({ slabs, done, best, before }: State) {
  if (!done) return undefined;
  return before > 0 && slabs > before ? 'Your tallest tower' : `Tallest: ${best}`;
}

/** What there was to be seen of this tower: the town with it, the way down, an exact slab, and one that has just missed without an end. */
export const UNSEEN = { home: false, riding: false, exact: false, spared: false };
type Seen = typeof UNSEEN;

export function seenAfter({ what }: StackEvent, seen: Seen): Seen {
  if (what === 'begin') return UNSEEN;
  if (what === 'town') return { ...seen, home: true, riding: false };
  if (what === 'ride') return { ...seen, riding: true };
  if (what === 'exact') return { ...seen, exact: true, spared: false };
  if (what === 'spared' || what === 'knock') return seen.spared === (what === 'spared') ? seen : { ...seen, spared: what === 'spared' };
  return seen;
}

const MOVED: Record<Tenant['kind'], string> = {
  bird: 'A bird has moved in.',
  neighbour: 'Somebody has moved in, and waves.',
  lamp: 'Somebody has hung out a lamp.',
  washing: 'Somebody has hung out the washing.',
  cat: 'A cat has moved in.',
  stargazer: 'Somebody has moved in with a telescope.',
  kite: 'Somebody flies a kite from a balcony.',
};

/** The one line at the foot of the screen. */
export function lineFor({ slabs, done }: State, { built }: Kept, { home, exact, spared }: Seen) {
  if (spared) return 'One for the lawn.';
  if (done) return home ? 'Tap to build the next one.' : undefined;
  if (built === 0 && slabs === 0) return 'Tap to drop the slab.';
  if (built < 4 && exact) return 'Exact! With four in a row, the slab grows.';
  if (built === 1 && slabs < 3) return 'Land four in a row exactly, and the slab grows.';
}

/** For those who follow by ear. */
export function describe(event: StackEvent, { drops }: Kept) {
  if (event.what === 'exact') return `Exact, ${event.streak} in a row.${event.grown ? ' The slab has grown.' : ''}`;
  if (event.what === 'break') return `Slab ${slabsIn(drops)} is down. A piece broke off.`;
  if (event.what === 'moved') return MOVED[event.kind];
  if (event.what === 'spared') return 'That one missed. The next one comes.';
  if (event.what === 'lost') return `That one missed. A flag on ${count(event.slabs)}.`;
  if (event.what === 'begin') return 'A new tower. A soft tick says when the slab is over its place.';
}
