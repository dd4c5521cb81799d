/** Which piece lies in each cell, by its place in the picture. The last piece is not on the tray: where its number stands is the gap. */
export type Order = readonly number[];

export const isHome = (order: Order) => order.every((home, cell) => home === cell);

/** Whether a push on a cell moves anything: it has to lie in line with the gap. */
export const canPush = (size: number, gap: number, cell: number) =>
  cell !== gap && cell >= 0 && cell < size * size && (cell % size === gap % size || Math.floor(cell / size) === Math.floor(gap / size));

/** Everything between a cell and the gap goes along. */
export function pushed(size: number, order: Order, cell: number): Order {
  const next = [...order];
  const gap = order.indexOf(size * size - 1);
  const step = (cell % size === gap % size ? size : 1) * Math.sign(cell - gap);
  for (let at = gap; at !== cell; at += step) next[at] = order[at + step];
  next[cell] = size * size - 1;
  return next;
}

/** Pieces that are brought home together, and the pushes for it. */
export type Leg = { pieces: readonly number[]; pushes: number[] };

/** What a person brings home next: along the upper row, its last two at once; when two rows are left, both pieces of a column. */
function stagesOf(size: number) {
  const stages: number[][] = [];
  for (let row = 0; row < size - 2; row++) {
    for (let column = 0; column < size - 2; column++) stages.push([row * size + column]);
    stages.push([row * size + size - 2, row * size + size - 1]);
  }
  for (let column = 0; column < size - 2; column++) stages.push([(size - 2) * size + column, (size - 1) * size + column]);
  return [...stages, [(size - 2) * size + size - 2, (size - 2) * size + size - 1]];
}

/** The fewest pushes that bring one or two pieces home, while others stay where they are. */
function bring(size: number, order: Order, pieces: readonly number[], fixed: readonly boolean[], last: boolean): number[] {
  const cells = size * size;
  const [first, second = -1] = pieces;
  const paired = second >= 0;
  const nameOf = (gap: number, one: number, two: number) => (gap * cells + one) * (paired ? cells : 1) + (paired ? two : 0);
  const start = nameOf(order.indexOf(cells - 1), order.indexOf(first), order.indexOf(second));
  const cameFrom = new Int32Array(cells ** (paired ? 3 : 2)).fill(-1);
  const queue = [start];
  cameFrom[start] = start;
  for (const name of queue) {
    const two = paired ? name % cells : -1;
    const rest = paired ? Math.floor(name / cells) : name;
    const [gap, one] = [Math.floor(rest / cells), rest % cells];
    if (one === first && (!paired || two === second) && (!last || gap === cells - 1)) {
      const pushes: number[] = [];
      for (let at = name; at !== start; at = cameFrom[at]) pushes.unshift(Math.floor(at / (paired ? cells * cells : cells)));
      return pushes;
    }
    for (let way = 0; way < 4; way++) {
      const step = [1, -1, size, -size][way];
      let [at, a, b] = [gap, one, two];
      for (;;) {
        const next = at + step;
        if (next < 0 || next >= cells || (way < 2 && Math.floor(next / size) !== Math.floor(at / size)) || fixed[next]) break;
        if (a === next) a = at;
        else if (b === next) b = at;
        at = next;
        const after = nameOf(at, a, b);
        if (cameFrom[after] >= 0) continue;
        cameFrom[after] = name;
        queue.push(after);
      }
    }
  }
  return [];
}

/** The way home, as a person would go it. Rests after each leg. */
export function* wayHome(size: number, start: Order): Generator<undefined, Leg[]> {
  let order = start;
  const fixed = start.map(() => false);
  const legs: Leg[] = [];
  const stages = stagesOf(size);
  for (const pieces of stages) {
    const pushes = bring(size, order, pieces, fixed, pieces === stages[stages.length - 1]);
    for (const cell of pushes) order = pushed(size, order, cell);
    for (const piece of pieces) fixed[piece] = true;
    if (pushes.length) legs.push({ pieces, pushes });
    yield;
  }
  return legs;
}
