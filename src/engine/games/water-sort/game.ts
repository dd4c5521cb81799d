import type { PuzzleRules } from '../../shared/puzzle/rules';
import { isSorted, isWhole, type Move, moved, movesFrom, run, type Stack, taken } from '../../shared/stacks/stacks';
import { hintsFor } from './hint';
import { makeShelf, SIZES, type Size, sizeAfter } from './levels';
import { ROOM, WATERS } from './waters';

export type Glasses = readonly Stack[];

/** Whether glasses were mixed by the rules: each water fills one. */
function isMixed(glasses: Glasses) {
  const counts = WATERS.map(() => 0);
  for (const glass of glasses) {
    if (!Array.isArray(glass) || glass.length > ROOM) return false;
    for (const kind of glass) counts[kind]++;
  }
  return counts.length === WATERS.length && counts.every((count) => count === 0 || count === ROOM);
}

/** Whether nothing can be poured that would change anything. */
export const isStuck = (glasses: Glasses) => !isSorted(glasses, ROOM) && !movesFrom(glasses, ROOM).length;

const NUMBERS = ['No', 'One', 'Two', 'Three', 'Four'];
const low = (kind: number) => WATERS[kind].name.toLowerCase();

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
function tell([, to, count]: Move, after: Glasses) {
  const glass = after[to];
  const poured = `${NUMBERS[count]} ${low(glass[glass.length - 1])} poured into glass ${to + 1}.`;
  if (isSorted(after, ROOM)) return `${poured} Everything is sorted, and the white carnations take on the colours of their glasses.`;
  return isWhole(glass, ROOM) ? `${poured} It is full, and gets a white carnation.` : poured;
}

export const WATER: PuzzleRules<Size, Glasses, Move, Glasses> = {
  kinds: SIZES,
  // After a while the next shelf is larger.
  kindAfter: sizeAfter,
  make: makeShelf,
  slow: true,
  begin: (mixed) => (isMixed(mixed) ? mixed : undefined),
  after(glasses, [from, to, count]) {
    const fits = glasses[from] && glasses[to] && from !== to && taken(glasses[from], glasses[to], ROOM) === count;
    return fits && count ? moved(glasses, [from, to, count]) : undefined;
  },
  isDone: (glasses) => isSorted(glasses, ROOM),
  hints: hintsFor,
  tell: (_, move, after) => tell(move, after),
  fresh: 'New glasses.',
};
