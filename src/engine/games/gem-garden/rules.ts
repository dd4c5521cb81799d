import { COLUMNS, ROWS } from './looks';

/** Stones that go together, and the place where what grows of them is largest. */
export type Group = { cells: number[]; heart: number };

export function columnOf(cell: number) {
  'worklet';
  return cell % COLUMNS;
}

export function rowOf(cell: number) {
  'worklet';
  return Math.floor(cell / COLUMNS);
}

/** Three and more alike in a line; lines that cross are one group. `moved` is where the hand was: there grows the bush or the tree. */
export function groupsOf(kinds: readonly number[], moved: readonly number[] = []): Group[] {
  'worklet';
  const lines: number[][] = [];
  for (const [step, length, count] of [
    [1, COLUMNS, ROWS],
    [COLUMNS, ROWS, COLUMNS],
  ]) {
    for (let line = 0; line < count; line++) {
      const first = step === 1 ? line * COLUMNS : line;
      for (let from = 0; from < length; ) {
        const kind = kinds[first + from * step];
        let to = from + 1;
        while (to < length && kinds[first + to * step] === kind) to++;
        if (to - from > 2 && kind >= 0) lines.push(Array.from({ length: to - from }, (_, n) => first + (from + n) * step));
        from = to;
      }
    }
  }
  const groups: Group[] = [];
  for (const line of lines) {
    const crossed = groups.find(({ cells }) => line.some((cell) => cells.includes(cell)));
    const heart = line.find((cell) => moved.includes(cell)) ?? line[Math.floor(line.length / 2)];
    if (crossed) {
      crossed.heart = line.find((cell) => crossed.cells.includes(cell)) ?? heart;
      crossed.cells.push(...line.filter((cell) => !crossed.cells.includes(cell)));
    } else groups.push({ cells: line, heart });
  }
  return groups;
}

/** What would ring if these two changed places. */
export function promised(kinds: readonly number[], one: number, other: number): number[] {
  'worklet';
  const after = [...kinds];
  after[one] = kinds[other];
  after[other] = kinds[one];
  return groupsOf(after).flatMap(({ cells }) => cells.map((cell) => (cell === one ? other : cell === other ? one : cell)));
}

/** The next place in a direction, over the water if there is some, or -1. */
export function beside(cell: number, dx: number, dy: number, pond: readonly number[]) {
  'worklet';
  let [x, y] = [columnOf(cell) + dx, rowOf(cell) + dy];
  while (pond.includes(y * COLUMNS + x)) [x, y] = [x + dx, y + dy];
  return x >= 0 && x < COLUMNS && y >= 0 && y < ROWS ? y * COLUMNS + x : -1;
}

/** All swaps that lead to something; `tied` are stones that can't be moved. */
export function swapsIn(kinds: readonly number[], pond: readonly number[], tied: readonly number[]) {
  'worklet';
  const swaps: { one: number; other: number; rings: number[] }[] = [];
  for (let one = 0; one < kinds.length; one++) {
    if (kinds[one] < 0 || tied.includes(one)) continue;
    for (const [dx, dy] of [
      [1, 0],
      [0, 1],
    ]) {
      const other = beside(one, dx, dy, pond);
      if (other < 0 || kinds[other] === kinds[one] || tied.includes(other)) continue;
      const rings = promised(kinds, one, other);
      if (rings.length) swaps.push({ one, other, rings });
    }
  }
  return swaps;
}

/** Whether any two neighbours can be swapped to some end. */
export function isLeft(kinds: readonly number[], pond: readonly number[] = [], tied: readonly number[] = []) {
  'worklet';
  return swapsIn(kinds, pond, tied).length > 0;
}
