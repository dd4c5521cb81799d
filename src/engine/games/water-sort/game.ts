import { isSorted, isWhole, type Move, moved, run, type Stack, taken } from '../../shared/stacks/stacks';
import { GROWS_AFTER, makeShelf, SIZES, type Size } from './levels';
import { ROOM, WATERS } from './waters';

/** Glasses as they were mixed, and all pours since, to be taken back one by one. */
export type Shelf = { n: number; mixed: readonly Stack[]; pours: readonly Move[] };

/** What is kept. Each size has a shelf of its own, so that one may look at another and come back. */
export type Saved = {
  size: Size;
  shelves: Partial<Record<Size, Shelf>>;
  /** The shelf that was last given up for another, until it is taken back. */
  left?: Shelf;
};

export const NOTHING: Saved = { size: 'few', shelves: {} };

export const newShelf = (size: Size, n: number): Shelf => ({ n, mixed: makeShelf(size, n), pours: [] });

/** What is in the glasses now. Nothing if a pour does not follow the rules. */
export function glassesOf({ mixed, pours }: Shelf): readonly Stack[] | undefined {
  let glasses = mixed;
  for (const [from, to, count] of pours) {
    if (!glasses[from] || !glasses[to] || from === to || taken(glasses[from], glasses[to], ROOM) !== count || !count) return;
    glasses = moved(glasses, [from, to, count]);
  }
  return glasses;
}

/** A shelf that was kept, if it can still be played. */
export function readShelf(shelf: Shelf | undefined): Shelf | undefined {
  if (!shelf || !Number.isInteger(shelf.n) || !Array.isArray(shelf.mixed) || !Array.isArray(shelf.pours)) return;
  const counts = WATERS.map(() => 0);
  for (const glass of shelf.mixed) {
    if (!Array.isArray(glass) || glass.length > ROOM) return;
    for (const kind of glass) counts[kind]++;
  }
  if (counts.length !== WATERS.length || counts.some((count) => count !== 0 && count !== ROOM)) return;
  try {
    return glassesOf(shelf) && shelf;
  } catch {}
}

/** After a while the next shelf is larger. */
export const sizeAfter = (size: Size, n: number) => (n + 1 === GROWS_AFTER && SIZES[SIZES.indexOf(size) + 1]) || size;

const NUMBERS = ['No', 'One', 'Two', 'Three', 'Four'];
export const nameOf = (kind: number) => WATERS[kind].name;
const low = (kind: number) => nameOf(kind).toLowerCase();

/** What a screen reader says of a glass, from the top down. */
export function describe(glass: Stack, at: number) {
  const name = `Glass ${at + 1}`;
  if (!glass.length) return `${name}: empty`;
  if (isWhole(glass, ROOM)) return `${name}: full of ${low(glass[0])}`;
  const runs: string[] = [];
  for (let rest = glass; rest.length; rest = rest.slice(0, -run(rest))) runs.push(`${run(rest)} ${low(rest[rest.length - 1])}`);
  return `${name}: ${runs.join(', then ')}${glass.length === ROOM ? '' : `, room for ${ROOM - glass.length}`}`;
}

/** What a screen reader announces of a pour. */
export function tell([, to, count]: Move, after: readonly Stack[]) {
  const glass = after[to];
  const poured = `${NUMBERS[count]} ${low(glass[glass.length - 1])} poured into glass ${to + 1}.`;
  if (isSorted(after, ROOM)) return `${poured} All is sorted, and the white carnations take on the colours of their glasses.`;
  return isWhole(glass, ROOM) ? `${poured} It is full, and gets a white carnation.` : poured;
}
