import { clamp, hash01 } from '@/kit/numbers/random';
import { CELLS } from './looks';
import type { Box, Kind, Places } from './rules';

/** A piece as a thing: it lies at its upper left cell and moves along its line. All in cells of its box. */
export type Block = {
  /** Its number in the box, and the cell in which the puzzle knows it. */
  n: number;
  cell: number;
  kind: Kind;
  x: number;
  y: number;
  long: number;
  upright: boolean;
  look: number;
  /** Along its line: where it comes to rest when nobody holds it. */
  home: number;
  /** In cells a second. */
  speed: number;
  /** Whether it slides on by itself. */
  thrown: boolean;
  /** A knock makes it start, and it comes back. */
  jolt: number;
  joltSpeed: number;
  /** How far a marble has rolled to the right and down. */
  rolledX: number;
  rolledY: number;
};

/** A finger on a block: where it took it, and where it is now. */
export type Grip = { finger: number; block: Block; x: number; y: number; toX: number; toY: number };

/** The blocks of a box. One that was left has no red block any more. */
export function lay({ pieces }: Box, at: Places, left = false): Block[] {
  const blocks: Block[] = [];
  pieces.forEach(({ kind, long, upright }, n) => {
    if (left && kind === 'red') return;
    const [x, y] = [at[n] % CELLS, Math.floor(at[n] / CELLS)];
    const moves = { home: upright ? y : x, speed: 0, thrown: false, jolt: 0, joltSpeed: 0, rolledX: 0, rolledY: 0 };
    blocks.push({ n, cell: at[n], kind, x, y, long, upright, look: n % 2, ...moves });
  });
  return blocks;
}

export function alongOf({ upright, x, y }: Block) {
  'worklet';
  return upright ? y : x;
}

/** The cell where it comes to rest. */
export function cellOf({ upright, x, y, home }: Block) {
  'worklet';
  return upright ? CELLS * home + Math.round(x) : CELLS * Math.round(y) + home;
}

/** What it takes up from left to right, or from top to bottom: also the way that it still has to go. */
function from(block: Block, down: boolean) {
  'worklet';
  const at = down ? block.y : block.x;
  return block.upright === down ? Math.min(at, block.home) : at;
}
function until(block: Block, down: boolean) {
  'worklet';
  const at = down ? block.y : block.x;
  return block.upright === down ? Math.max(at, block.home) + block.long : at + 1;
}

/** How far a block can go, and what it would meet there: nothing stands for a wall. */
export function roomOf(blocks: readonly Block[], block: Block) {
  'worklet';
  let low = 0;
  let high = CELLS - block.long;
  let before: Block | undefined;
  let behind: Block | undefined;
  const at = alongOf(block);
  const lane = block.upright ? block.x : block.y;
  for (const other of blocks) {
    if (other === block || lane + 0.96 <= from(other, !block.upright) || lane >= until(other, !block.upright) - 0.04) continue;
    const start = from(other, block.upright);
    const end = until(other, block.upright);
    if (start >= at + block.long / 2 && start - block.long < high) {
      high = start - block.long;
      behind = other;
    } else if (end <= at + block.long / 2 && end > low) {
      low = end;
      before = other;
    }
  }
  // The way out is as wide as the red block, and no other fits.
  if (block.kind === 'red' && !behind) high = CELLS;
  return { low, high, before, behind };
}

/** Wood sticks until it is pulled hard enough, and drags unevenly; glass rolls. In cells a second, each second. */
const STICKS = 54;
const DRAGS = 26;
const COASTS = 17;
const ROLLS = 8;
/** As fast, at least, in cells a second, ice slides on. */
const GLIDES = 6;
/** Slower than this it finds its cell. */
const SLOW = 1.6;

/** Where along its line the puzzle knows it. */
export function originOf({ upright, cell }: Block) {
  'worklet';
  return upright ? Math.floor(cell / CELLS) : cell % CELLS;
}

/** From here on a piece of ice that was moved slips out of the hand. */
export const SLIPS = 0.3;

/** Where a block comes to rest that was let go. */
export function restingPlace(blocks: readonly Block[], block: Block) {
  'worklet';
  const { kind, speed } = block;
  const { low, high } = roomOf(blocks, block);
  if (kind === 'ice') {
    const from = originOf(block);
    const way = Math.abs(speed) > SLOW ? speed : alongOf(block) - from;
    if (Math.abs(way) < SLIPS) return from;
    return Math.round(way > 0 ? high : low);
  }
  const fast = Math.max(0, speed * speed - SLOW * SLOW) / (2 * (kind === 'marble' ? ROLLS : COASTS));
  const at = alongOf(block) + Math.sign(speed) * fast + 0.12 * clamp(speed, -SLOW, SLOW);
  if (high === CELLS && at > CELLS - 1.55) return CELLS;
  return clamp(Math.round(at), Math.round(low), Math.min(Math.round(high), CELLS - block.long));
}

/**
 * How fast a block becomes: `to` is where a hand wants it along its line, if one holds it. Gives nothing once it lies in its cell.
 */
export function speedOf(block: Block, to: number | undefined, low: number, high: number, dt: number) {
  'worklet';
  const at = alongOf(block);
  const { kind } = block;
  const glass = kind === 'marble' || kind === 'ice';
  let { speed } = block;
  if (to !== undefined) {
    const pull = 1150 * (clamp(to, low - 0.12, high + 0.12) - at) - 44 * speed;
    if (!glass && Math.abs(speed) < 0.06 && Math.abs(pull) < STICKS) return 0;
    const rough = glass ? 0 : DRAGS * (0.6 + 0.8 * hash01(Math.floor(9 * at)));
    speed += (pull - rough * Math.sign(speed || pull)) * dt;
  } else if (block.thrown && kind === 'ice') {
    // Nothing holds it back until it knocks against something.
    const way = Math.sign(block.home - at) || Math.sign(speed);
    speed += (way * Math.max(GLIDES, Math.abs(speed)) - speed) * Math.min(1, 12 * dt);
  } else if (block.thrown && Math.abs(speed) > SLOW) speed -= Math.sign(speed) * (glass ? ROLLS : COASTS) * dt;
  else {
    block.thrown = false;
    speed += (210 * (block.home - at) - 25 * speed) * dt;
  }
  return clamp(speed, -26, 26);
}
