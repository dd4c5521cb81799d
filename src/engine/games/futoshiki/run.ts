/** The way of a marble: from a roof to the highest neighbour that is lower, and so on. */
export function wayDown(side: number, floors: readonly number[], from: number) {
  'worklet';
  const way = [from];
  for (let at = from; ; ) {
    let next = -1;
    const [x, y] = [at % side, Math.floor(at / side)];
    for (const near of [y < side - 1 ? at + side : -1, x < side - 1 ? at + 1 : -1, x > 0 ? at - 1 : -1, at - side]) {
      if (near >= 0 && floors[near] < floors[at] && (next < 0 || floors[near] > floors[next])) next = near;
    }
    if (next < 0) return way;
    way.push(next);
    at = next;
  }
}

/** How many roofs the longest run has. */
export const longestRun = (side: number, floors: readonly number[]) =>
  Math.max(...floors.map((_, from) => wayDown(side, floors, from).length));
