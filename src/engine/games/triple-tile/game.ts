import { counted } from '@/kit/numbers/counted';
import { hashSeed } from '@/kit/numbers/random';
import type { PuzzleRules } from '../../shared/puzzle/rules';
import { hintsFor, nameOf } from './hint';
import { after, begin, countPile, isDone, isFree, type Move, PILES, type Pile, PLACES, type Start, type Table } from './rules';

const NEXT: Record<Pile, Pile> = { pile: 'paw', paw: 'hiccups', hiccups: 'dreams', dreams: 'pile', two: 'pile' };

/** What a screen reader says of a tile that can be reached. */
export function describe(table: Table, tile: number) {
  const name = nameOf(table.kinds[tile]);
  if (table.where[tile] === 'shelf') return `On the shelf: ${name}. Put it back`;
  const homes = table.homes[table.at[tile]];
  return `${name}, row ${Math.round(homes.y + 4)}, column ${Math.round(homes.x + 4)}`;
}

export const TILES: PuzzleRules<Pile, Start, Move, Table, readonly number[]> = {
  kinds: PILES,
  kindAfter: (kind, n) => (kind === 'pile' && n % 2 ? 'two' : NEXT[kind]),
  make: (kind, n) => ({
    how: kind,
    seed: hashSeed(`triple:${kind}:${n}`),
    // So many places are needed, if one is as careful as whoever has dealt it.
    places: kind === 'pile' ? Math.min(6, 3 + 2 * n) : n ? 5 : 4,
    low: kind === 'pile' && !n,
    chewed: kind === 'pile' && n > 1,
  }),
  begin: (start) => (PILES.includes(start.how) && Number.isFinite(start.seed) && start.places >= 3 ? begin(start) : undefined),
  after,
  isDone,
  hints: hintsFor,
  tell(before, [what, tile = 0], now) {
    if (isDone(now)) return 'The pile is gone. He wakes up, and shakes himself.';
    if (what === 'toss') return 'A hiccup. Some tiles have changed places.';
    if (what === 'calm') return 'The hiccups are over.';
    const name = nameOf(before.kinds[tile]);
    if (what === 'back') return `The ${name} is back on the pile.`;
    const left = counted(countPile(now), 'tile');
    return now.left.length ? `Three alike: ${name}. ${left} to go.` : `${name}. ${now.shelf.length} of ${PLACES} on the shelf.`;
  },
  fresh: 'A new pile.',
};

/** What can be touched without looking: free tiles, and those on the shelf. */
export const reachable = (table: Table) => table.where.flatMap((one, n) => (one === 'shelf' || isFree(table, n) ? [n] : []));
