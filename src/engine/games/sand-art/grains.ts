import { clamp, rand } from '@/kit/numbers/random';
import { COLUMNS, INSIDE } from './bottles';

/** **Dry sand** in cells. Whatever lies on top may slip, each grain with its own colour; below, it lies fast until a stick comes. */
export type Sand = {
  shape: number;
  /** Column by column from below: 0 for none, else one more than which sand it is. */
  cells: number[];
  /** The first free cell of each column. */
  tops: number[];
  /** Cells that have changed since somebody looked. */
  changed: number[];
  seed: number;
};

/** Dry sand lies no steeper than this, in radians. */
const REPOSE = 0.59;
/** Slopes are measured over so many cells: one alone knows only steep and flat. */
const SPAN = 3;
/** More than so many changes: everything is to be looked at. */
export const ALL = 6000;

export function newSand(shape = 0, seed = 1): Sand {
  'worklet';
  return { shape, cells: Array(COLUMNS * COLUMNS).fill(0), tops: [...INSIDE[shape].floor], changed: [], seed };
}

function put({ cells, changed }: Sand, at: number, tone: number) {
  'worklet';
  if (cells[at] === tone) return;
  cells[at] = tone;
  changed.push(at);
}

function move(sand: Sand, from: number, to: number) {
  'worklet';
  const { cells, tops } = sand;
  const at = from * COLUMNS + --tops[from];
  put(sand, to * COLUMNS + tops[to]++, cells[at]);
  put(sand, at, 0);
}

/** Whether the topmost grain of a column goes to the next one; `lean` is how far the bottle leans to the right, in radians. */
function slips({ tops, shape }: Sand, column: number, way: number, lean: number) {
  'worklet';
  const next = column + way;
  const far = clamp(column + SPAN * way, 0, COLUMNS - 1);
  if (next < 0 || next >= COLUMNS || tops[next] >= INSIDE[shape].roof[next]) return false;
  const steep = Math.tan(REPOSE - way * lean);
  const drop = tops[column] - tops[next];
  return drop > 2 * steep + 0.6 || (far !== column && drop > steep - 0.5 && tops[column] - tops[far] > SPAN * steep);
}

/** A grain comes down on a column, and rolls until it lies. Tells whether there was room. */
export function drop(sand: Sand, column: number, tone: number, lean: number) {
  'worklet';
  const { tops, shape } = sand;
  const { floor, roof } = INSIDE[shape];
  if (tops[column] >= roof[column]) return false;
  let at = column;
  tops[at]++; // it lies there for a moment
  for (let n = 0; n < 14; n++) {
    const way = rand(sand) < 0.5 ? -1 : 1;
    const to = slips(sand, at, way, lean) ? way : slips(sand, at, -way, lean) ? -way : 0;
    if (to === 0) break;
    tops[at]--;
    at += to;
    tops[at]++;
  }
  if (tops[at] <= floor[at]) return false;
  put(sand, at * COLUMNS + tops[at] - 1, tone);
  return true;
}

/** One round of slipping; tells how many grains went. */
export function settle(sand: Sand, lean: number) {
  'worklet';
  const { tops, shape } = sand;
  const { floor } = INSIDE[shape];
  let moved = 0;
  const back = rand(sand) < 0.5;
  for (let k = 0; k < COLUMNS; k++) {
    const column = back ? COLUMNS - 1 - k : k;
    if (tops[column] <= floor[column]) continue;
    const way = back ? -1 : 1;
    for (let n = 0; n < 2; n++) {
      const to = slips(sand, column, way, lean) ? way : slips(sand, column, -way, lean) ? -way : 0;
      if (to === 0 || tops[column] <= floor[column]) break;
      move(sand, column, column + to);
      moved++;
    }
  }
  return moved;
}

/**
 * A stick takes grains along for so many cells behind its tip, the middle ones most: a layer that it passes stays behind as a V. `REACH` is
 * how far that goes to each side.
 */
const REACH = 4;
const TRAIL = 13;
const GRIP = 0.86;

/** How far each line of grains beside the stick is already due to move, down or up and aside. */
export type Drag = { along: number[]; aside: number[] };
export const newDrag = (): Drag => {
  'worklet';
  return { along: Array(2 * REACH + 1).fill(0), aside: Array(2 * REACH + 1).fill(0) };
};

/** Moves a row of grains on by one cell, from behind the tip up to it: `step` is from one cell to the one behind it. */
function pull(sand: Sand, tip: number, step: number) {
  'worklet';
  const { cells } = sand;
  let at = tip;
  for (let n = 0; n < TRAIL; n++) {
    const behind = at + step;
    if (!cells[at] || !cells[behind]) return;
    put(sand, at, cells[behind]);
    at = behind;
  }
}

/** A stick goes by so many cells along the glass. */
export function smear(sand: Sand, drag: Drag, column: number, row: number, dx: number, dy: number) {
  'worklet';
  const steps = Math.max(1, Math.ceil(Math.max(Math.abs(dx), Math.abs(dy))));
  const [ux, uy] = [dx / steps, dy / steps];
  for (let step = 1; step <= steps; step++) {
    const [x, y] = [Math.round(column + ux * step), Math.round(row + uy * step)];
    for (let i = -REACH; i <= REACH; i++) {
      const grip = GRIP * (1 - (Math.abs(i) / (REACH + 1)) ** 1.4);
      const n = i + REACH;
      drag.along[n] += Math.abs(uy) * grip;
      drag.aside[n] += Math.abs(ux) * grip;
      const [c, r] = [x + i, y + i];
      if (drag.along[n] >= 1) {
        drag.along[n]--;
        if (c > 0 && c < COLUMNS - 1 && y > 0 && y < COLUMNS - 1) pull(sand, c * COLUMNS + y, uy > 0 ? -1 : 1);
      }
      if (drag.aside[n] >= 1) {
        drag.aside[n]--;
        if (r > 0 && r < COLUMNS - 1 && x > 0 && x < COLUMNS - 1) pull(sand, x * COLUMNS + r, ux > 0 ? -COLUMNS : COLUMNS);
      }
    }
  }
}

const ONE = 48;
const MOST = 70;

/** For each column runs of one sand: which, and how many cells. */
export function keepSand({ cells, tops, shape }: Sand) {
  'worklet';
  const { floor } = INSIDE[shape];
  let kept = '';
  for (let column = 0; column < COLUMNS; column++) {
    let row = floor[column];
    while (row < tops[column]) {
      const tone = cells[column * COLUMNS + row];
      let end = row + 1;
      while (end < tops[column] && end - row < MOST && cells[column * COLUMNS + end] === tone) end++;
      kept += String.fromCharCode(ONE + tone, ONE + end - row);
      row = end;
    }
    kept += '!';
  }
  return kept;
}

export function sandFrom(kept: string, shape: number, seed = 1): Sand {
  'worklet';
  const sand = newSand(shape, seed);
  const { roof } = INSIDE[shape];
  let column = 0;
  for (let k = 0; k < kept.length && column < COLUMNS; k++) {
    if (kept[k] === '!') {
      column++;
      continue;
    }
    const tone = clamp(kept.charCodeAt(k) - ONE, 1, 24);
    for (let n = kept.charCodeAt(++k) - ONE; n > 0 && sand.tops[column] < roof[column]; n--) {
      sand.cells[column * COLUMNS + sand.tops[column]++] = tone;
    }
  }
  return sand;
}

/** The part of the picture that looks like a land: where the glass is nowhere near, from its lowest ground to its highest peak. In cells from the upper left. */
export function landIn({ tops, shape }: Pick<Sand, 'tops' | 'shape'>) {
  'worklet';
  const { floor } = INSIDE[shape];
  let highest = 0;
  for (let column = 0; column < COLUMNS; column++) if (tops[column] > floor[column]) highest = Math.max(highest, tops[column]);
  let aside = 23;
  const groundAt = (column: number) => {
    'worklet';
    return 1 + Math.max(floor[column], floor[COLUMNS - 1 - column]);
  };
  // a low heap is seen from nearer, or there would be more sky than land
  for (; aside < 60; aside++) {
    const ground = groundAt(aside);
    if (Math.min(tops[aside], tops[COLUMNS - 1 - aside]) - ground > 0.3 * Math.max(5, highest - ground)) break;
  }
  const high = Math.max(2, highest - groundAt(aside));
  const sky = Math.min(5, 0.1 * high);
  return { x: aside, y: Math.max(0, COLUMNS - highest - sky), width: COLUMNS - 2 * aside, height: high + sky };
}
