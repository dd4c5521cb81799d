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

type Node = { stacks: readonly Stack[]; move?: Move; before?: Node; steps: number };

/**
 * A short way to sort the stacks, though not always the shortest; nothing if there is none, or none among `most` positions. It looks
 * first where least is tangled, so it seldom has to look at more than a few hundred.
 */
export function solve(start: readonly Stack[], room: number, most = 20_000): Move[] | undefined {
  const seen = new Set([nameOf(start)]);
  /** By the length of the way so far and twice what is tangled. */
  const waiting: Node[][] = [];
  const wait = (node: Node) => {
    const at = node.steps + 2 * tangle(node.stacks);
    waiting[at] ??= [];
    waiting[at].push(node);
  };
  wait({ stacks: start, steps: 0 });
  for (let looked = 0; looked < most; looked++) {
    const node = waiting.find((nodes) => nodes?.length)?.pop();
    if (!node) return;
    if (!tangle(node.stacks)) return wayTo(node);
    for (const move of movesFrom(node.stacks, room)) {
      const stacks = moved(node.stacks, move);
      const name = nameOf(stacks);
      if (seen.has(name)) continue;
      seen.add(name);
      wait({ stacks, move, before: node, steps: node.steps + 1 });
    }
  }
}

function wayTo(last: Node) {
  const way: Move[] = [];
  for (let node: Node | undefined = last; node?.move; node = node.before) way.unshift(node.move);
  return way;
}
