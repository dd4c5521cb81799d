/** What lies in one glass or on one bolt, from the bottom up. Each number is a kind. */
export type Stack = readonly number[];
/** So many pieces of the same kind go from one stack to another. */
export type Move = readonly [from: number, to: number, count: number];

/** How many pieces of the same kind lie on top. */
export function run(stack: Stack) {
  let count = 0;
  while (count < stack.length && stack[stack.length - 1 - count] === stack[stack.length - 1]) count++;
  return count;
}

/** How many pieces one stack takes from another: only onto its like, or where nothing lies. */
export function taken(from: Stack, to: Stack, room: number) {
  if (!from.length || (to.length && to[to.length - 1] !== from[from.length - 1])) return 0;
  return Math.min(run(from), room - to.length);
}

export function moved(stacks: readonly Stack[], [from, to, count]: Move): Stack[] {
  const next = [...stacks];
  next[from] = stacks[from].slice(0, -count);
  next[to] = [...stacks[to], ...stacks[from].slice(-count)];
  return next;
}

/** Full, and of one kind. */
export const isWhole = (stack: Stack, room: number) => stack.length === room && run(stack) === room;

export const isSorted = (stacks: readonly Stack[], room: number) => stacks.every((stack) => !stack.length || isWhole(stack, room));

/** The moves that change anything: what is alone in its stack gains nothing from an empty one, and empty ones are all alike. */
export function movesFrom(stacks: readonly Stack[], room: number): Move[] {
  const moves: Move[] = [];
  const bare = stacks.findIndex((stack) => !stack.length);
  for (let from = 0; from < stacks.length; from++) {
    if (!stacks[from].length || isWhole(stacks[from], room)) continue;
    const alone = run(stacks[from]) === stacks[from].length;
    for (let to = 0; to < stacks.length; to++) {
      if (to === from || (!stacks[to].length && (alone || to !== bare))) continue;
      const count = taken(stacks[from], stacks[to], room);
      if (count) moves.push([from, to, count]);
    }
  }
  return moves;
}
