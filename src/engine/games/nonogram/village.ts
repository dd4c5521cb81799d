import { BOAT, CAT, FINDS, HOUSE } from './finds';
import { FRIEZE } from './sheet';

/** Who lives in the long picture, and where, in its own measure. */
export type Lodger = {
  find: number;
  x: number;
  swims: boolean;
  /** Of who sits in a boat: where the boat is. */
  aboard?: number;
};

/** Finds are so wide in the long picture, however many squares they have. */
export const GROWN = 64;
/** How high the deck of the boat is, as a part of that. */
export const DECK = 0.34;

/** The village grows to the left, from the house that stood there first. */
const START = FRIEZE.width - 118;
const ON_LAND = 57;
const ON_WATER = 104;
/** The first one that swims has the water beside the house to itself. */
const FIRST_ON_WATER = START + 62;

/** What was kept, without what is no find. */
export const livingIn = (found: unknown) => [
  HOUSE,
  ...new Set((Array.isArray(found) ? found : []).filter((find) => find !== HOUSE && FINDS[find] !== undefined)),
];

/** Where the one that is looked for will live, and who lives there meanwhile. */
export function settle(found: readonly number[], next: number) {
  const all = livingIn(found);
  if (!all.includes(next)) all.push(next);
  const placeOf = (find: number) => {
    const swims = FINDS[find].swims ?? false;
    const before = all.slice(0, all.indexOf(find)).filter((other) => (FINDS[other].swims ?? false) === swims).length;
    return { find, swims, x: swims ? FIRST_ON_WATER - ON_WATER * before : START - ON_LAND * before };
  };
  const boat = all.includes(BOAT) && next !== BOAT ? placeOf(BOAT).x : undefined;
  const lodgers = all
    .filter((find) => find !== next)
    .map((find): Lodger => (find === CAT && boat !== undefined ? { ...placeOf(find), x: boat, aboard: boat } : placeOf(find)));
  // Whoever sits in a boat is drawn before it, and so behind its side.
  lodgers.sort((a, b) => Number(b.aboard !== undefined) - Number(a.aboard !== undefined));
  return { lodgers, home: placeOf(next) };
}
