import type { SkImage, SkSurface } from '@shopify/react-native-skia';
import type { Swing } from '@/kit/numbers/motion';
import { clamp, rand } from '@/kit/numbers/random';
import type { Block } from './blocks';
import { BLOCK } from './looks';
import type { Place } from './place';

/** The block in cells, as we see it: so many across and down. */
export const COLS = 33;
export const ROWS = 36;
/** How thin the last of it gets. */
export const SHELL = 0.17;
/** So much more than there is can melt at its sides, and draws its outline in. */
export const BEYOND = 0.5;
export const CELL = { x: BLOCK.width / COLS, y: BLOCK.height / ROWS };

export type Finger = { id: number; x: number; y: number; rests: number; far: number; moved: number; strokes: number };
/** Runs down over the ice, or falls. */
type Drop = {
  x: number;
  y: number;
  speed: number;
  size: number;
  falls: boolean;
  wait: number;
  aside?: number;
  /** Warm, and on its way to the ice: seconds until it is there. */
  warm?: number;
  /** It hit the window that one looks through, and has run down it after so many seconds. */
  near?: number;
};
type Ring = { x: number; y: number; age: number; strength: number };
/** A piece of ice on its way into the dish. */
type Shard = { x: number; y: number; vx: number; vy: number; turn: number; spin: number; size: number };

/** One of a brood that is out. `high` is how far it still has to fall. */
export type Chick = { x: number; y: number; high: number; rising: number; way: number };
/** Where each of a brood is in the ice. */
export const NESTS = [
  [-60, -152],
  [2, -62],
  [60, -128],
] as const;
/** How far apart they swim. */
export const ROW = 46;

/**
 * Where it goes on: how many blocks there were before, which of them are free, and the ice of this one as text. What is free has done what
 * it was made for. `marks` are what a hand has done to a block that is not just warmed.
 */
export type Kept = {
  round: number;
  freed?: readonly number[];
  ice: string;
  free: boolean;
  cracks: readonly (readonly number[])[];
  out?: readonly boolean[];
  marks?: readonly number[];
  /** It has been done, and the rest gives way. */
  done?: boolean;
};
export const FIRST: Kept = { round: 0, ice: '', free: false, cracks: [], out: [], marks: [], done: false };

export type IceEvent =
  | { what: 'melts'; much: number; frost: number }
  | { what: 'tick' | 'drop' | 'splash' | 'breaks' | 'knock' | 'call' | 'rings'; strength: number }
  | { what: 'hatches'; out: number }
  | { what: 'tugs' | 'bumps' | 'chimes' | 'cuts' | 'layer' | 'freezes' | 'sings' | 'verse' | 'throws' | 'loose' | 'pops'; strength: number }
  | { what: 'kept'; kept: Partial<Kept> }
  | { what: 'clear' | 'crack' | 'kick' | 'lights' | 'free' | 'does' | 'opens' | 'blows' | 'back' };

/** A place on a scarf, and where it was a moment ago. */
export type Knot = { x: number; y: number; wasX: number; wasY: number };
/** A layer that was pushed off, on its way down. */
export type Slab = { x: number; y: number; vx: number; vy: number; turn: number; layer: number };

export type Ice = {
  place: Place;
  block: Block;
  round: number;
  still: boolean;
  seed: number;
  time: number;
  /** How deep one looks into each cell at the beginning. */
  depth: Float32Array;
  /** Which of it is at its sides, from 0 to 1: that goes first. */
  side: Float32Array;
  /** What of it has melted, how much frost is on it, and how warm it is. */
  gone: Float32Array;
  frost: Float32Array;
  warm: Float32Array;
  whole: number;
  /** What is left, from 1 to 0, and the warmth of the warmest place. */
  left: number;
  heat: number;
  /** How clearly one sees what is inside, from 0 to 1. */
  clear: number;
  /** Which of a brood are out, and those of them that follow. The last one leads. */
  out: boolean[];
  chicks: Chick[];
  fingers: Finger[];
  drops: Drop[];
  rings: Ring[];
  shards: Shard[];
  /** How far the pond is filled, from 0 to 1. */
  water: number;
  /** How far the last shell has slid, from 0; 1 when it has gone under. */
  shell: number;
  free: boolean;
  /** `way` is where it swims, in radians: 0 to the right, then towards the back. */
  thing: { x: number; y: number; high: number; rising: number; speed: number; way: number; rock: number; rush: number; wet: boolean };
  /** Seconds since it did what it was made for, or -1; how far a lily is open or a light burns; and since it last answered. */
  does: number;
  open: number;
  calls: number;
  /** Cracks that a tick has left: from a place, which way and how long. A knock there breaks a piece off. */
  cracks: { x: number; y: number; turn: number; long: number; age: number }[];
  tension: number;
  /** Seconds without a hand, for which somebody warms it from afar, and since it was kept. */
  idle: number;
  helped: number;
  unkept: number;
  /** Where the block has slid to, and how it leans, in radians. */
  pose: { x: number; y: number; vx: number; vy: number };
  lean: Swing;
  /** The finger that holds something, or -1, and where it took hold of it. */
  hold: { id: number; x: number; y: number };
  marks: number[];
  /** Its own way is done: the rest gives way now. */
  done: boolean;
  /** Seconds for which something still moves. */
  awake: number;
  /** A scarf that hangs out, and how long it is there. */
  scarf: Knot[];
  slack: number;
  /** How far the topmost layer is pushed aside, and how fast. */
  top: { x: number; vx: number };
  slabs: Slab[];
  /** Where pieces are drawn, across and down. */
  at: number[];
  /** How the ice sings, from 0 to 1, and how far a finger went round it since the last step. */
  song: number;
  whirl: number;
  turned: number;
  /** How much of the sun falls on it. */
  sunny: number;
  /** How high somebody flies, and how often what is free has answered a hand. */
  lift: number;
  answers: number;
  /** The block as it was drawn last, how many frames ago, how far fingers had moved, and what it lacked. `bare` is drawn on another thread, without a picture. */
  seen: { plate?: SkSurface; picture?: SkImage; age: number; far: number; lacks: number; bare: boolean };
  events: IceEvent[];
};

/** How much ice is left at a place, in hundreds of points. */
export function iceAt({ depth, gone }: Ice, x: number, y: number) {
  'worklet';
  const [col, row] = [Math.floor((x - BLOCK.x) / CELL.x), Math.floor((y - BLOCK.y) / CELL.y)];
  if (col < 0 || row < 0 || col >= COLS || row >= ROWS) return 0;
  return Math.max(0, depth[row * COLS + col] - gone[row * COLS + col]);
}

export function ripple(ice: Ice, x: number, y: number, strength: number) {
  'worklet';
  if (ice.rings.length > 4) ice.rings.shift();
  ice.rings.push({ x, y, age: 0, strength });
}

/** Whether there is ice from one end of a crack to the other. */
export function bears(ice: Ice, { x, y, turn, long }: Ice['cracks'][number]) {
  'worklet';
  return iceAt(ice, x, y) > 0.4 && iceAt(ice, x + 1.15 * long * Math.cos(turn), y + 1.15 * long * Math.sin(turn)) > 0.2;
}

/** The ice gives way with a tick, and leaves a crack. */
export function crack(ice: Ice, x: number, y: number) {
  'worklet';
  ice.tension = 0;
  if (ice.cracks.length > 2) ice.cracks.shift();
  const at = { x, y };
  // near the hand, or where there is some left
  for (let wide = 40; wide === 40 || (wide < 320 && iceAt(ice, at.x, at.y) < 0.5); wide += 40) {
    at.x = clamp(x + wide * (rand(ice) - 0.5), -80, 80);
    at.y = clamp(y + wide * (rand(ice) - 0.5), -190, 0);
  }
  if (iceAt(ice, at.x, at.y) < 0.5) return;
  const one = { ...at, turn: 6.28 * rand(ice), long: 34 + 34 * rand(ice), age: 0 };
  // it runs where there is ice
  for (let n = 0; n < 6 && !bears(ice, one); n++) one.turn += 1.05;
  if (!bears(ice, one)) return;
  ice.cracks.push(one);
  ice.events.push({ what: 'tick', strength: 0.4 + 0.6 * rand(ice) }, { what: 'crack' });
}

/** A piece springs off, and one looks deeper. */
export function chip(ice: Ice, x: number, y: number, reach = 8.5, much = 0.75, pieces = 9) {
  'worklet';
  const { gone, depth, frost, pose, seen } = ice;
  seen.age = 99; // one sees it at once
  const [cx, cy] = [(x - BLOCK.x) / CELL.x, (y - BLOCK.y) / CELL.y];
  for (let row = Math.max(0, Math.ceil(cy - reach)); row <= Math.min(ROWS - 1, cy + reach); row++) {
    for (let col = Math.max(0, Math.ceil(cx - reach)); col <= Math.min(COLS - 1, cx + reach); col++) {
      const n = row * COLS + col;
      // pieces have edges
      const far = Math.abs(col - cx) * 0.7 + Math.abs(row - cy) * 0.5 + 0.3 * Math.hypot(col - cx, row - cy);
      if (far >= reach || depth[n] <= 0) continue;
      gone[n] = Math.max(gone[n], Math.min(depth[n] - SHELL, gone[n] + much * Math.min(1, (reach - far) / 2.5)));
      frost[n] = Math.min(frost[n], 0.1);
    }
  }
  for (let n = 0; n < pieces; n++) {
    ice.shards.push({
      x: pose.x + x + 50 * (rand(ice) - 0.5),
      y: pose.y + y + 50 * (rand(ice) - 0.5),
      vx: 260 * (rand(ice) - 0.5),
      vy: -120 * rand(ice),
      turn: 6 * rand(ice),
      spin: 10 * (rand(ice) - 0.5),
      size: n ? 0.35 + 0.6 * rand(ice) : 1.5,
    });
  }
  ice.events.push({ what: 'breaks', strength: 0.6 + 0.4 * rand(ice) });
}

/** A piece goes where a crack is: more of it for a knock than by itself. */
export function breakOff(ice: Ice, at: number, much = 0.75) {
  'worklet';
  const { x, y } = ice.cracks[at];
  ice.cracks.splice(at, 1);
  chip(ice, x, y, 8.5, much);
}

/** All of it gets thinner at once, and clearer. */
export function thin({ gone, depth, frost }: Ice, much: number) {
  'worklet';
  for (let n = 0; n < gone.length; n++) {
    if (depth[n] <= 0) continue;
    gone[n] = Math.max(gone[n], Math.min(depth[n] - SHELL, gone[n] + much));
    frost[n] = Math.max(0, frost[n] - much);
  }
}

/** Warmth around a place in the ice. */
export function warmUp({ warm }: Ice, x: number, y: number, reach: number, much: number) {
  'worklet';
  const [cx, cy] = [(x - BLOCK.x) / CELL.x - 0.5, (y - BLOCK.y) / CELL.y - 0.5];
  for (let row = Math.max(0, Math.ceil(cy - reach)); row <= Math.min(ROWS - 1, cy + reach); row++) {
    for (let col = Math.max(0, Math.ceil(cx - reach)); col <= Math.min(COLS - 1, cx + reach); col++) {
      const far = ((col - cx) * (col - cx) + (row - cy) * (row - cy)) / (reach * reach);
      if (far < 1) warm[row * COLS + col] += (1 - far) * (1 - far) * much;
    }
  }
}

/** A finger that moves wipes frost off, and one looks in. */
export function wipe({ frost }: Ice, x: number, y: number, far: number) {
  'worklet';
  const [cx, cy, reach] = [(x - BLOCK.x) / CELL.x - 0.5, (y - BLOCK.y) / CELL.y - 0.5, 3];
  for (let row = Math.max(0, Math.ceil(cy - reach)); row <= Math.min(ROWS - 1, cy + reach); row++) {
    for (let col = Math.max(0, Math.ceil(cx - reach)); col <= Math.min(COLS - 1, cx + reach); col++) {
      const n = row * COLS + col;
      const near = 1 - ((col - cx) ** 2 + (row - cy) ** 2) / (reach * reach);
      if (near > 0) frost[n] = Math.max(Math.min(frost[n], 0.12), frost[n] - 0.035 * near * Math.min(far, 40));
    }
  }
}
