import { search, type Ways } from '../thinking/search';
import { conclude } from '../thinking/think';
import { type Move, moved, movesFrom, type Stack } from './stacks';

/** The same for stacks that only stand in another order. */
const nameOf = (stacks: readonly Stack[]) =>
  stacks
    .map((stack) => String.fromCharCode(...stack.map((kind) => 65 + kind)))
    .sort()
    .join(' ');

/** How many times a kind still lies on another one, or apart from its like at the bottom of another stack. */
function tangle(stacks: readonly Stack[]) {
  let parts = 0;
  const kinds = new Set<number>();
  for (const stack of stacks) {
    for (let at = 0; at < stack.length; at++) {
      if (stack[at] !== stack[at - 1]) parts++;
      kinds.add(stack[at]);
    }
  }
  return parts - kinds.size;
}

const sorting = (room: number): Ways<readonly Stack[], Move> => ({
  movesOf: (stacks) => movesFrom(stacks, room),
  after: moved,
  nameOf,
  far: (stacks, moves) => moves + 2 * tangle(stacks),
  isDone: (stacks) => !tangle(stacks),
});

/**
 * A short way to sort the stacks, though not always the shortest; nothing if there is none, or none among `most` positions. It looks
 * first where least is tangled, so it seldom has to look at more than a few hundred. To be run in slices.
 */
export const wayToSort = (start: readonly Stack[], room: number, most = 20_000) => search(start, sorting(room), most);

/** The same in one go. */
export const solve = (start: readonly Stack[], room: number, most?: number) => conclude(wayToSort(start, room, most));
