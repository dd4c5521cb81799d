import { rand, type Seeded } from '@/kit/numbers/random';
import { CELLS, halfAt } from './looks';

const { columns, rows, wide, high } = CELLS;
const MIDDLE = rows / 2;

/** Four that are in it, and three to strew. */
export const SANDS = ['#EFB765', '#A9733A', '#FCE9C6', '#9DBCE8', '#E5849B', '#7FBF9A', '#9C86D6'] as const;
export const OWN = 4;

/** Whether a cell lies in the glass. The neck lets nothing through by itself: the clock does. */
const INSIDE = Array.from({ length: columns * rows }, (_, at) => {
  const x = ((at % columns) + 0.5 - columns / 2) * wide;
  const y = (Math.floor(at / columns) + 0.5 - MIDDLE) * high;
  return Math.abs(x) < halfAt(y) - 0.6;
});

/** The eight ways to the next cells, all around, and the same in points with a length of 1. */
const WAYS = [
  [1, 0],
  [1, 1],
  [0, 1],
  [-1, 1],
  [-1, 0],
  [-1, -1],
  [0, -1],
  [1, -1],
];
const LONG = WAYS.map(([across, down]) => Math.hypot(across * wide, down * high));
const AIM = WAYS.map(([across, down], way) => [(across * wide) / LONG[way], (down * high) / LONG[way]]);

/** **Sand in a glass**: a number for each cell, 0 where there is none, else one more than which sand. */
export type Sand = Seeded & {
  cells: number[];
  /** In which order the colours leave the neck: a sand, and how many grains of it, again and again. */
  bands: number[];
};

/** Lies flat in the lower half, in broad bands. */
export function newSand(seed: number, share = 0.56): Sand {
  const cells: number[] = Array(columns * rows).fill(0);
  const most = share * INSIDE.filter((one, at) => one && at >= columns * MIDDLE).length;
  let count = 0;
  for (let row = rows - 1; row >= MIDDLE && count < most; row--)
    for (let column = 0; column < columns; column++) {
      const at = row * columns + column;
      if (!INSIDE[at]) continue;
      cells[at] = 1 + (Math.floor((count / most) * 4 + 0.15 * Math.sin(0.4 * column)) % OWN);
      count++;
    }
  return { seed, cells, bands: [] };
}

/** How many grains lie above the neck, where `down` is 1 for a glass that stands as it was made, and -1 on its head. */
export function above({ cells }: Sand, down: number) {
  'worklet';
  let count = 0;
  const from = down > 0 ? 0 : columns * MIDDLE;
  for (let at = from; at < from + columns * MIDDLE; at++) if (cells[at]) count++;
  return count;
}

/**
 * One round in which sand goes where it is lower: straight, up to `reach` cells at once, else aside. `turn` is how the glass is turned,
 * clockwise. Tells how many grains moved.
 */
export function sift(sand: Sand, turn: number, reach: number, from = 0, until?: number) {
  'worklet';
  const { cells } = sand;
  const to = until ?? rows;
  const [gx, gy] = [Math.sin(turn), Math.cos(turn)];
  let way = 0;
  for (let k = 1; k < 8; k++) if (AIM[k][0] * gx + AIM[k][1] * gy > AIM[way][0] * gx + AIM[way][1] * gy) way = k;
  const aside = [(way + 1) % 8, (way + 7) % 8].filter((k) => AIM[k][0] * gx + AIM[k][1] * gy > 0.3);
  const [dc, dr] = WAYS[way];
  let moved = 0;
  for (let i = from; i < to; i++) {
    const row = gy > 0 ? to - 1 - (i - from) : i;
    const half = row < MIDDLE;
    for (let j = 0; j < columns; j++) {
      const column = gx > 0 ? columns - 1 - j : j;
      const at = row * columns + column;
      const grain = cells[at];
      if (!grain) continue;
      let [c, r] = [column, row];
      for (let n = 0; n < reach; n++) {
        const [nc, nr] = [c + dc, r + dr];
        const next = nr * columns + nc;
        if (nr < 0 || nr >= rows || nr < MIDDLE !== half || cells[next] || !INSIDE[next]) break;
        c = nc;
        r = nr;
      }
      if (c === column && r === row && aside.length) {
        const first = rand(sand) < 0.5 ? 0 : 1;
        for (let n = 0; n < aside.length; n++) {
          const [ac, ar] = WAYS[aside[(first + n) % aside.length]];
          const next = (row + ar) * columns + column + ac;
          if (row + ar < 0 || row + ar >= rows || row + ar < MIDDLE !== half || cells[next] || !INSIDE[next]) continue;
          c = column + ac;
          r = row + ar;
          break;
        }
      }
      if (c === column && r === row) continue;
      cells[at] = 0;
      cells[r * columns + c] = grain;
      moved++;
    }
  }
  return moved;
}

/** Above, all colours lie mixed; through the neck they go one after the other, in stripes that chance cuts anew each time. */
export function sort(sand: Sand, down: number) {
  'worklet';
  const counts = [0, 0, 0, 0, 0, 0, 0, 0];
  const from = down > 0 ? 0 : columns * MIDDLE;
  for (let at = from; at < from + columns * MIDDLE; at++) counts[sand.cells[at]]++;
  const pieces: number[][] = [];
  for (let grain = 1; grain < counts.length; grain++) {
    const cut = 0.25 + 0.5 * rand(sand);
    for (const share of [cut, 1 - cut]) if (Math.round(share * counts[grain]) > 0) pieces.push([grain, Math.round(share * counts[grain])]);
  }
  sand.bands = [];
  while (pieces.length) {
    const last = sand.bands[sand.bands.length - 2];
    let at = Math.floor(rand(sand) * pieces.length);
    for (let n = 0; n < pieces.length && pieces[at][0] === last; n++) at = (at + 1) % pieces.length;
    sand.bands.push(...pieces[at]);
    pieces.splice(at, 1);
  }
}

/** Brings a grain of the colour whose turn it is to a place, in exchange for the one that is there. */
function choose({ cells, bands }: Sand, place: number, down: number) {
  'worklet';
  while (bands.length && bands[1] <= 0) bands.splice(0, 2);
  if (!bands.length) return;
  bands[1]--;
  const wanted = bands[0];
  if (cells[place] === wanted) return;
  const from = down > 0 ? 0 : columns * MIDDLE;
  const long = columns * MIDDLE;
  // from anywhere, so that no hole of one colour appears
  const start = (place * 7919 + 131 * bands[1]) % long;
  for (let n = 0; n < long; n++) {
    const at = from + ((start + n) % long);
    if (cells[at] !== wanted) continue;
    cells[at] = cells[place];
    cells[place] = wanted;
    return;
  }
}

/**
 * Takes the grain that lies in the neck. The gap that it leaves climbs along the wall and then straight up, to some place on the surface: so all
 * of it sinks together.
 */
export function take(sand: Sand, down: number) {
  'worklet';
  const { cells } = sand;
  let row = down > 0 ? MIDDLE - 1 : MIDDLE;
  let column = columns / 2 - (rand(sand) < 0.5 ? 1 : 0);
  // nearly empty, the last ones lie a little higher on the walls
  for (let n = 0; n < 12 && !cells[row * columns + column]; n++) {
    const other = columns - 1 - column;
    if (cells[row * columns + other]) column = other;
    else row -= down;
  }
  if (!cells[row * columns + column]) return 0;
  choose(sand, row * columns + column, down);
  const grain = cells[row * columns + column];
  // the middle sinks a little faster
  const to = Math.floor(columns * (0.5 + 0.27 * (rand(sand) + rand(sand) + rand(sand) - 1.5)));
  for (;;) {
    const up = row - down;
    if (up < 0 || up >= rows || up < MIDDLE !== row < MIDDLE) break;
    const way = Math.sign(to - column);
    let from = column + way;
    if (!cells[up * columns + from]) from = column;
    if (!cells[up * columns + from]) from = column - way;
    if (!cells[up * columns + from]) break;
    cells[row * columns + column] = cells[up * columns + from];
    row = up;
    column = from;
  }
  cells[row * columns + column] = 0;
  return grain;
}

/** The first cell of a column, seen from the neck, on which something would come to lie; in rows from the neck. */
export function depthAt({ cells }: Sand, down: number, column: number) {
  'worklet';
  let row = down > 0 ? MIDDLE : MIDDLE - 1;
  let depth = 0;
  // beside the neck there is glass before there is room
  let inside = false;
  while (row >= 0 && row < rows && !cells[row * columns + column] && (INSIDE[row * columns + column] || !inside)) {
    inside ||= INSIDE[row * columns + column];
    row += down;
    depth++;
  }
  return depth;
}

/** A grain lands below the neck, in the middle or some cells `aside`, and rolls until it lies. Some stick for a while, so that slopes grow too steep, and slide. */
export function drop(sand: Sand, down: number, grain: number, aside = 0) {
  'worklet';
  const { cells } = sand;
  let column = columns / 2 - (rand(sand) < 0.5 ? 1 : 0) + Math.round(aside);
  let row = (down > 0 ? MIDDLE : MIDDLE - 1) + down * Math.max(0, depthAt(sand, down, column) - 1);
  const free = (c: number, r: number) => {
    'worklet';
    return r >= 0 && r < rows && INSIDE[r * columns + c] && !cells[r * columns + c];
  };
  for (let n = 0; n < 60; n++) {
    if (free(column, row + down)) {
      row += down;
      continue;
    }
    const way = rand(sand) < 0.5 ? -1 : 1;
    const to = free(column + way, row + down) ? way : free(column - way, row + down) ? -way : 0;
    if (to === 0 || (n > 3 && rand(sand) < 0.02)) break;
    column += to;
    row += down;
  }
  if (cells[row * columns + column]) return false;
  cells[row * columns + column] = grain;
  return true;
}

/** One side of the lower heap gives way, and lies flatter than sand does by itself. Tells how many grains went. */
export function slump(sand: Sand, down: number, side: number) {
  'worklet';
  const { cells } = sand;
  let moved = 0;
  for (let n = 0; n < MIDDLE; n++) {
    const row = down > 0 ? rows - 1 - n : n;
    for (let k = 1; k < columns / 2; k++) {
      const column = side > 0 ? columns - 1 - k : k;
      const at = row * columns + column;
      if (!cells[at] || cells[at - down * columns]) continue;
      const next = at + side;
      const below = at + 2 * side + down * columns;
      const deep = row + down;
      if (deep < 0 || deep >= rows || cells[next] || cells[below] || !INSIDE[below] || rand(sand) < 0.4) continue;
      cells[below] = cells[at];
      cells[at] = 0;
      moved++;
    }
  }
  return moved;
}

/** The lowest free row above the sand in the upper half, as rows from the neck. Nothing if the glass is full there. */
export function surfaceAt({ cells }: Sand, down: number, column: number) {
  'worklet';
  let row = down > 0 ? 0 : rows - 1;
  let high = MIDDLE;
  while (high > 0 && !INSIDE[row * columns + column]) {
    row += down;
    high--;
  }
  if (cells[row * columns + column]) return;
  while (high > 1 && INSIDE[(row + down) * columns + column] && !cells[(row + down) * columns + column]) {
    row += down;
    high--;
  }
  return high;
}

/**
 * A grain that is strewn from above lies down on the sand in the upper half. If there is no more room, it takes the place of one. It
 * leaves the neck next, with the others of its colour. Tells whether there is one more now.
 */
export function strew(sand: Sand, down: number, column: number, grain: number, room: boolean) {
  'worklet';
  const { cells, bands } = sand;
  const high = surfaceAt(sand, down, column);
  if (high === undefined) return false;
  const row = down > 0 ? MIDDLE - high : MIDDLE - 1 + high;
  const below = (row + down) * columns + column;
  const at = !room && cells[below] ? below : row * columns + column;
  const more = !cells[at];
  cells[at] = grain;
  let band = 2;
  while (band < bands.length && bands[band] !== grain) band += 2;
  if (band < bands.length) bands[band + 1]++;
  else bands.splice(Math.min(2, bands.length), 0, grain, 1);
  return more;
}

const ONE = 48;
/** The sand as a short text: which, and how many cells of it. */
export function packSand({ cells }: Sand) {
  'worklet';
  let text = '';
  for (let at = 0; at < cells.length; ) {
    let end = at + 1;
    while (end < cells.length && end - at < 78 && cells[end] === cells[at]) end++;
    text += String.fromCharCode(ONE + cells[at], ONE + end - at);
    at = end;
  }
  return text;
}

export function unpackSand(text: string, seed: number): Sand {
  const cells: number[] = [];
  for (let k = 0; k < text.length; k += 2) for (let n = text.charCodeAt(k + 1) - ONE; n > 0; n--) cells.push(text.charCodeAt(k) - ONE);
  return cells.length === columns * rows ? { seed, cells, bands: [] } : newSand(seed);
}
