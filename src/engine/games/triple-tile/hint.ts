import type { Hint } from '../../shared/puzzle/rules';
import { search, type Ways } from '../../shared/thinking/search';
import { CHEWED } from './looks';
import { after, countPile, freeOf, isDone, type Move, PLACES, type Table } from './rules';

/** So many tables are looked at, at the most. */
const LOOKED = 2500;

const WAYS: Ways<Table, Move> = {
  movesOf: (table) => (table.shelf.length < PLACES ? freeOf(table).map((n): Move => ['take', n]) : []),
  after: (table, move) => after(table, move) as Table,
  nameOf: ({ where }) => where.map((one) => one[0]).join(''),
  // Few on the shelf, and those in twos, are nearer to the end than many that are alone.
  far({ shelf, kinds, where }) {
    const alone = shelf.filter((tile) => shelf.every((other) => other === tile || kinds[other] !== kinds[tile])).length;
    return countPile({ where }) + 2 * shelf.length + 3 * alone;
  },
  isDone,
};

/** How the pile can be cleared from here, if that is found soon. */
export const wayFrom = (table: Table, most = LOOKED) => search(table, WAYS, most);

export const SIGNS = ['tulip', 'leaf', 'mushroom', 'sun', 'moon', 'fish', 'acorn', 'cherries', 'bone', 'snail', 'star', 'heart'];
export const nameOf = (kind: number) => (kind === CHEWED ? 'chewed tile' : SIGNS[kind]);

/** The next tile of a way, and what it is good for; or how far one has to go back to find one. */
export function* hintsFor(past: readonly Table[]): Generator<undefined, readonly Hint<Move, readonly number[]>[]> {
  for (let back = 0; back < past.length; back = back ? 2 * back : 1) {
    const table = past[past.length - 1 - back];
    const way = yield* wayFrom(table);
    if (!way?.length) continue;
    if (back) return [{ say: 'The shelf is too full from here. A little earlier there was a way.', back }];
    // Up to where three leave the shelf together.
    let now = table;
    const steps: number[] = [];
    for (const move of way) {
      now = after(now, move) as Table;
      steps.push(move[1] as number);
      if (now.left.length) break;
    }
    const [next] = steps;
    const alike = now.left.filter((tile) => table.where[tile] === 'pile');
    const name = nameOf(table.kinds[now.left.find((tile) => table.kinds[tile] !== CHEWED) ?? next]);
    return [
      { say: alike.length === 3 ? `Three alike can go: ${name}.` : `The shelf is waiting for: ${name}.`, lit: alike },
      {
        say: alike.includes(next) ? 'Nothing is on top of this one.' : 'First take what is in the way.',
        lit: [next],
        move: ['take', next],
      },
    ];
  }
  return [{ say: 'Put one back from the shelf. That makes room.' }];
}
