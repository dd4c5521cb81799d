import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import type { Coat } from '../../shared/wiping/coat';
import { BLADE } from './shipped';
import { FOAM, FULL, WATER } from './stuff';

/**
 * The squeegee: the middle of its blade, and how far its handle is turned from pointing down, in radians towards the right. `tail` is
 * what the finger drags along at the handle's length.
 */
export type Blade = { x: number; y: number; turn: number; tail: { x: number; y: number } };

/** A handle that leans no more than this was meant to be upright; from `FREE` on it leans as it is pulled. */
const UPRIGHT = 0.45;
const FREE = 1.1;
const MOST_TURN = 1.7;
/** A hand may swerve by so many points. */
const SLACK = 11;

export const bladeWidth = (paneWidth: number) => {
  'worklet';
  return Math.min(0.47 * paneWidth, BLADE.width);
};

/** Keeps the blade on the glass: along the frame it runs straight. */
function hold(blade: Blade, half: number, width: number, height: number) {
  'worklet';
  const across = Math.min(Math.abs(Math.cos(blade.turn)) * half, width / 2);
  const down = Math.min(Math.abs(Math.sin(blade.turn)) * half, height / 2);
  blade.x = clamp(blade.x, across, width - across);
  blade.y = clamp(blade.y, down, height - down);
}

/** Further down the finger slides up the handle, so that the blade is at the frame when the hand is. */
function reachAt(y: number, height: number) {
  'worklet';
  return BLADE.reach * (1 - 0.84 * clamp((y - height + 170) / 170, 0, 1));
}

/** A blade so near to the frame was meant to run along it, and leaves no sliver of foam there. */
const ALONG = 20;

/** A finger takes the squeegee: near the top of the glass the blade begins at the very top. */
export function grasp(x: number, y: number, half: number, width: number, height: number): Blade {
  'worklet';
  const high = y - BLADE.reach < 0.16 * height ? 0 : y - BLADE.reach;
  const at = x - half < ALONG ? half : width - half - x < ALONG ? width - half : x;
  const blade = { x: at, y: high, turn: 0, tail: { x, y: y - BLADE.reach } };
  hold(blade, half, width, height);
  return blade;
}

/** Where the blade comes to when the finger goes on. It trails like a cart, but the small swerves of a hand leave its way straight. */
export function trail({ x: before, turn, tail }: Blade, x: number, y: number, half: number, width: number, height: number): Blade {
  'worklet';
  const far = Math.max(Math.hypot(x - tail.x, y - tail.y), 1);
  const behind = { x: x + ((tail.x - x) * BLADE.reach) / far, y: y + ((tail.y - y) * BLADE.reach) / far };
  const lean = Math.atan2(x - behind.x, y - behind.y);
  const wanted = clamp(lean * clamp((Math.abs(lean) - UPRIGHT) / (FREE - UPRIGHT), 0, 1), -MOST_TURN, MOST_TURN);
  const next = lerp(turn, wanted, 0.5);
  const aside = x - BLADE.reach * Math.sin(next) - before;
  const slack = SLACK * Math.max(0, 1 - Math.abs(next) / UPRIGHT);
  const blade = {
    x: before + Math.sign(aside) * Math.max(0, Math.abs(aside) - slack),
    y: y - reachAt(y, height) * Math.cos(next),
    turn: next,
    tail: behind,
  };
  hold(blade, half, width, height);
  return blade;
}

/** How far ahead of the blade foam can pile up, in cells. */
const PILE = 9;
/** The share of it that runs off as water at each cell. */
const LOST = 0.3;
/** Waves of any height, from 0 to 1. */
function lump(at: number) {
  'worklet';
  return lerp(hash01(Math.floor(at)), hash01(Math.floor(at) + 1), smoothstep(0, 1, at - Math.floor(at)));
}

/** Foam gathers in lumps: here it piles up high, there it lies wide. */
function heapAt(col: number, row: number) {
  'worklet';
  return 128 + 62 * lump(col / 3.4) + 65 * lump(row / 3.4 + 40);
}

/** From so much on, foam beyond the blade's end keeps the line of water there wet. */
const WET = 50;

/** What may stay in a cell that the blade's end only cuts, so far from its middle: a slanting edge is a line, and no stairs. */
function spared(along: number, reach: number) {
  'worklet';
  return Math.round(FULL * clamp(Math.abs(along) - reach + 0.5, 0, 1));
}

/**
 * Draws the blade over the coat. It takes foam and water, and rolls the foam ahead; dry dirt stays. At an end that has foam beside it a
 * thin line of water is left. Says how much foam was under it, in full cells.
 */
export function draw(coat: Coat, from: Blade, to: Blade, half: number) {
  'worklet';
  const { cols, rows, cell, cells, sums } = coat;
  const swing = Math.abs(to.turn - from.turn) * half;
  const way = Math.hypot(to.x - from.x, to.y - from.y);
  const steps = Math.ceil((way + swing) / (0.9 * cell));
  /** In cells. */
  const reach = half / cell + 0.5;
  const samples = Math.ceil((2 * reach) / 0.8);
  let taken = 0;
  for (let step = 1; step <= steps; step++) {
    const t = step / steps;
    const turn = lerp(from.turn, to.turn, t);
    const [sin, cos] = [Math.sin(turn), Math.cos(turn)];
    const x = lerp(from.x, to.x, t) / cell;
    const y = lerp(from.y, to.y, t) / cell;
    const ahead = (to.x - from.x) * sin + (to.y - from.y) * cos < 0 ? -1 : 1;
    for (let sample = 0; sample <= samples; sample++) {
      const along = ((sample / samples) * 2 - 1) * reach;
      const px = x + along * cos;
      const py = y - along * sin;
      const col = Math.min(cols - 1, Math.floor(px));
      const row = Math.min(rows - 1, Math.floor(py));
      if (col < 0 || row < 0) continue;
      const at = 4 * (row * cols + col);
      if (Math.abs(sin) > 0.08) {
        // A slanting row of cells has gaps, through which the last one can be seen.
        const c = clamp(Math.floor(px - 0.7 * ahead * sin), 0, cols - 1);
        const r = clamp(Math.floor(py - 0.7 * ahead * cos), 0, rows - 1);
        const behind = 4 * (r * cols + c);
        const stays = Math.min(cells[behind + FOAM], spared((c + 0.5 - x) * cos - (r + 0.5 - y) * sin, reach));
        sums[FOAM] -= cells[behind + FOAM] - stays;
        sums[WATER] -= cells[behind + WATER];
        cells[behind + FOAM] = stays;
        cells[behind + WATER] = 0;
      }
      const stays = Math.min(cells[at + FOAM], spared((col + 0.5 - x) * cos - (row + 0.5 - y) * sin, reach));
      let load = cells[at + FOAM] - stays;
      sums[FOAM] -= load;
      sums[WATER] -= cells[at + WATER];
      taken += load;
      cells[at + FOAM] = stays;
      cells[at + WATER] = 0;
      load *= 1 - LOST;
      for (let k = 1; k <= PILE && load > 1; k++) {
        const c = Math.floor(px + ahead * sin * (k + 0.2));
        const r = Math.floor(py + ahead * cos * (k + 0.2));
        if (c < 0 || r < 0 || c >= cols || r >= rows) break;
        const next = 4 * (r * cols + c) + FOAM;
        const more = clamp(heapAt(c, r) - cells[next], 0, load);
        cells[next] += more;
        sums[FOAM] += Math.floor(more);
        load -= more;
      }
      if (sample > 0 && sample < samples) continue;
      const side = sample === 0 ? -1 : 1;
      const c = Math.floor(px + side * 1.6 * cos);
      const r = Math.floor(py - side * 1.6 * sin);
      if (c < 0 || r < 0 || c >= cols || r >= rows || cells[4 * (r * cols + c) + FOAM] < WET) continue;
      cells[at + WATER] = FULL;
      sums[WATER] += FULL;
    }
  }
  return taken / FULL;
}

/** Where the hand lets go of the blade, foam gives way by so many cells, more in the middle; then it rises over so many. */
const GAP = 8;
const SLOPE = 7;

/** Without the blade the foam that it pushed together does not stand like a wall: it sinks into single bubbles. */
export function slump({ cols, rows, cell, cells, sums }: Coat, { x, y, turn }: Blade, ahead: number, half: number) {
  'worklet';
  const [sin, cos] = [Math.sin(turn), Math.cos(turn)];
  const reach = half / cell;
  for (let along = -reach; along <= reach; along += 0.7) {
    const gap = GAP * lump((x / cell + along) / 6) * (1 - (along / reach) ** 4);
    for (let k = 0; k < gap + SLOPE; k += 0.7) {
      const col = Math.floor(x / cell + along * cos + ahead * sin * k);
      const row = Math.floor(y / cell - along * sin + ahead * cos * k);
      if (col < 0 || row < 0 || col >= cols || row >= rows) continue;
      const at = 4 * (row * cols + col) + FOAM;
      const stays = Math.min(cells[at], Math.round((Math.max(0, k - gap) / SLOPE) * heapAt(col, row)));
      sums[FOAM] += stays - cells[at];
      cells[at] = stays;
    }
  }
}
