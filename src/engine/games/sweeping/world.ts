import { rng, type Seeded } from '@/kit/numbers/random';
import type { Room } from '../../shared/stage/room';
import { FLOOR } from './looks';

/** What lies about: rice rolls, sand lies heavy, fluff floats off, and dust is what stays at the lip. */
export const [RICE, SAND, FLUFF, DUST] = [0, 1, 2, 3];
type Matter = { size: number; drag: number; throws: number };
export const MATTER: readonly Matter[] = [
  { size: 6.8, drag: 6.5, throws: 1.12 },
  { size: 5.8, drag: 16, throws: 0.9 },
  { size: 11, drag: 2.6, throws: 0.7 },
  { size: 1.6, drag: 20, throws: 0.85 },
];
export const COUNT = 300;
const SPECKS = 110;
export const ALL = COUNT + SPECKS;

/** Where a grain is. */
export const [ON_FLOOR, IN_PAN, GONE, IN_STRAW] = [0, 1, 2, 3];

export const HALF = { width: FLOOR.width / 2, height: FLOOR.height / 2 };
/** The sill over which nothing rolls: below it stands whoever sweeps. */
export const SILL = HALF.height - 70;
export const BIN_AT = { x: 108, y: -HALF.height + 20 };
export const VEIL = { cols: 60, rows: 104, cell: 6 } as const;
export const HOME = { x: -46, y: HALF.height - 112 };
/** Beside the pan the broom has its place. */
export const REST = { x: 112, y: HALF.height - 44 };
export const CELL = 12;
export const COLS = Math.ceil(FLOOR.width / CELL);
export const ROWS = Math.ceil(FLOOR.height / CELL);
/** After so many frames in which nothing moves a row of the floor lies still: only what stirs costs time. */
export const STIRS = 40;
/** Planks are so wide, and bits lie in the seams between them. */
export const PLANK = 45;

/**
 * What each floor asks of the hand: hair hangs in the straw, dust lies in seams, paper flies, beads roll on and want to be
 * aimed, a cellar is dark but for the broom's lantern, springs hop, and a boat rolls with all that lies in it. */
export const RULES = ['rolls', 'hangs', 'seams', 'flies', 'glides', 'hides', 'hops', 'leans'] as const;

export type Phase = 'sweeping' | 'full' | 'pouring' | 'done';
export type Kept = { floor: number; phase: Phase; grains: string; veil: string; pan: number[] };
export const FIRST: Kept = { floor: 0, phase: 'sweeping', grains: '', veil: '', pan: [] };

export type FloorEvent =
  | {
      what:
        | 'brush'
        | 'roll'
        | 'lip'
        | 'in'
        | 'line'
        | 'clean'
        | 'pour'
        | 'emptied'
        | 'hangs'
        | 'shaken'
        | 'seam'
        | 'flies'
        | 'glides'
        | 'hides'
        | 'hops'
        | 'leans'
        | 'fetched';
      strength: number;
    }
  | { what: 'left'; grains: number }
  | { what: 'keep'; save: Partial<Kept>; seen: boolean };

export type Place = { x: number; y: number; scale: number; still: boolean };
export type World = Seeded & {
  place: Place;
  floor: number;
  rule: (typeof RULES)[number];
  time: number;
  phase: Phase;
  since: number;
  hand: {
    id: number;
    down: boolean;
    holds: 'broom' | 'pan' | 'none';
    x: number;
    y: number;
    fromX: number;
    fromY: number;
    idle: number;
    moved: number;
    /** How far it has gone since it came down. */
    way: number;
    /** Whether it held the broom last. */
    swept: boolean;
    /** Whether nothing but the line of dust was left when it came down. */
    thins: boolean;
  };
  /**
   * `turn` is that of its bristles, seen from above; `lift` is 0 on the floor; `lagX`, `lagY` is how its straws trail. Set down elsewhere,
   * it sweeps there at once, and is seen to come from `fromX`, `fromY` beside it.
   */
  broom: {
    x: number;
    y: number;
    vx: number;
    vy: number;
    turn: number;
    lift: number;
    lagX: number;
    lagY: number;
    fromX: number;
    fromY: number;
    hangs: number;
  };
  pan: { x: number; y: number; lift: number; tilt: number };
  x: Float32Array;
  y: Float32Array;
  vx: Float32Array;
  vy: Float32Array;
  /** How high it is, in a heap or in the air, and how fast that grows. */
  z: Float32Array;
  vz: Float32Array;
  spin: Float32Array;
  squeeze: Float32Array;
  kind: Uint8Array;
  where: Uint8Array;
  /** How often it still stays at the lip, and whether it lies there now. */
  stays: Uint8Array;
  stuck: Uint8Array;
  /** Which rows of the floor push each other apart in this frame, and for how many frames each goes on with it. */
  odd: number;
  stirs: Uint8Array;
  /** What lies near enough to the broom for this frame. */
  near: Int16Array;
  first: Int16Array;
  next: Int16Array;
  /** Dust on the floor that dulls it, four bytes a cell. */
  veil: Uint8Array;
  stirred: boolean;
  left: number;
  untold: boolean;
  unkept: number;
  events: FloorEvent[];
};

export function tell(world: World, what: Exclude<FloorEvent['what'], 'keep' | 'left'>, strength: number) {
  'worklet';
  world.events.push({ what, strength });
}

/** The dust on the floor, a digit for four cells. */
function packVeil(veil: Uint8Array) {
  'worklet';
  const { cols, rows } = VEIL;
  let text = '';
  for (let row = 0; row < rows; row += 2)
    for (let col = 0; col < cols; col += 2) {
      const at = 4 * (row * cols + col);
      text += Math.round((veil[at] + veil[at + 4] + veil[at + 4 * cols] + veil[at + 4 * cols + 4]) / 30).toString(36);
    }
  return text;
}

function openVeil(veil: Uint8Array, text: string) {
  const { cols, rows } = VEIL;
  if (typeof text !== 'string' || text.length !== (cols * rows) / 4) return;
  for (let cell = 0; cell < cols * rows; cell++) {
    const block = Math.floor(Math.floor(cell / cols) / 2) * (cols / 2) + Math.floor((cell % cols) / 2);
    veil[4 * cell] = Math.min(255, 7.5 * (Number.parseInt(text[block], 36) || 0));
  }
}

const two = (value: number) => {
  'worklet';
  const text = Math.max(0, Math.min(1295, Math.round(value))).toString(36);
  return text.length < 2 ? `0${text}` : text;
};
const PER_GRAIN = 5;

/** `seen` is for what changes words. */
export function keepFloor(world: World, seen: boolean) {
  'worklet';
  const { x, y, where, stays, pan, phase, veil } = world;
  let grains = '';
  for (let i = 0; i < ALL; i++) {
    const at = where[i] === IN_STRAW ? ON_FLOOR : where[i];
    grains += two(3 * (x[i] + HALF.width)) + two(2 * (y[i] + HALF.height)) + (4 * at + stays[i]).toString(36);
  }
  world.unkept = 0;
  const save = {
    phase: phase === 'pouring' ? 'done' : phase,
    grains,
    veil: packVeil(veil),
    pan: [Math.round(pan.x), Math.round(pan.y)],
  };
  world.events.push({ what: 'keep', save: save as Partial<Kept>, seen });
}

/** Whether it can be read. */
const isKept = (grains: unknown) => typeof grains === 'string' && grains.length === PER_GRAIN * ALL;

/** So few bits shimmer when nobody finds them, and after them the line of dust. */
const FEW = 30;

/** What lies about beside the dust, which stays to the end. */
export function bitsLeft({ where }: World) {
  'worklet';
  let bits = 0;
  for (let i = 0; i < COUNT; i++) if (where[i] === ON_FLOOR || where[i] === IN_STRAW) bits++;
  return bits;
}

export function almostDone(bits: number) {
  'worklet';
  return bits < FEW;
}

/** How far the floor is, of what was kept. */
export const phaseOf = ({ grains, phase }: Kept): Phase => (isKept(grains) ? phase : 'sweeping');

/** How many bits lie on it. */
export function leftIn({ grains }: Kept) {
  if (!isKept(grains)) return COUNT;
  let left = 0;
  for (let i = 0; i < COUNT; i++) if (Number.parseInt(grains[PER_GRAIN * i + 4], 36) < 4) left++;
  return left;
}
export function dustIn({ grains }: Kept) {
  if (!isKept(grains)) return true;
  for (let i = COUNT; i < ALL; i++) if (Number.parseInt(grains[PER_GRAIN * i + 4], 36) < 4) return true;
  return false;
}

function scatterGrains(world: World, seed: number) {
  const draw = rng(seed);
  for (let at = 0; at < world.veil.length; at += 4) world.veil[at] = 150 + 90 * draw();
  const spots = Array.from({ length: 4 }, () => [(draw() - 0.5) * 250, -60 + (draw() - 0.5) * 370]);
  for (let i = 0; i < ALL; ) {
    const wide = draw() < 0.3;
    const far = wide ? 330 * draw() : 90 * draw() ** 0.9;
    const way = 2 * Math.PI * draw();
    const x = (wide ? 0 : spots[i % 4][0]) + far * Math.cos(way);
    const y = (wide ? -20 : spots[i % 4][1]) + 0.8 * far * Math.sin(way);
    if (Math.abs(x) > HALF.width - 14 || Math.abs(y) > HALF.height - 20 || y > 170 || Math.hypot(x - BIN_AT.x, y - BIN_AT.y) < 52) continue;
    world.x[i] = x;
    world.y[i] = y;
    world.spin[i] = 6.3 * draw();
    i++;
  }
}

function openGrains(world: World, { grains, veil, pan, phase }: Kept) {
  if (!isKept(grains)) return;
  openVeil(world.veil, veil);
  const at = (from: number, to: number) => Number.parseInt(grains.slice(from, to), 36) || 0;
  world.left = 0;
  for (let i = 0; i < ALL; i++) {
    const from = PER_GRAIN * i;
    world.x[i] = at(from, from + 2) / 3 - HALF.width;
    world.y[i] = at(from + 2, from + 4) / 2 - HALF.height;
    const state = at(from + 4, from + 5);
    world.where[i] = phase === 'done' ? GONE : Math.min(GONE, state >> 2);
    world.stays[i] = state & 3;
    if (world.where[i] === ON_FLOOR) world.left++;
  }
  if (Array.isArray(pan) && pan.length === 2 && pan.every((one) => Math.abs(one) < HALF.height))
    Object.assign(world.pan, { x: pan[0], y: pan[1] });
  world.phase = phase === 'done' ? 'done' : world.left === 0 ? 'full' : 'sweeping';
  if (world.phase === 'done') {
    Object.assign(world.pan, HOME);
    world.since = 20;
  }
}

export function openFloor(kept: Kept, place: Place): World {
  const floor = Number.isInteger(kept.floor) && kept.floor >= 0 ? kept.floor : 0;
  const numbers = () => new Float32Array(ALL);
  const world: World = {
    seed: floor + 1,
    place,
    floor,
    rule: RULES[floor % RULES.length],
    time: 0,
    phase: 'sweeping',
    since: 0,
    hand: { id: 0, down: false, holds: 'none', x: 0, y: 0, fromX: 0, fromY: 0, idle: 0, moved: 0, way: 0, swept: false, thins: false },
    broom: { ...REST, vx: 0, vy: 0, turn: 0.3, lift: 0, lagX: 0, lagY: 0, fromX: 0, fromY: 0, hangs: 0 },
    pan: { ...HOME, lift: 0, tilt: 0 },
    x: numbers(),
    y: numbers(),
    vx: numbers(),
    vy: numbers(),
    z: numbers(),
    vz: numbers(),
    spin: numbers(),
    squeeze: numbers(),
    kind: new Uint8Array(ALL),
    where: new Uint8Array(ALL),
    stays: new Uint8Array(ALL),
    stuck: new Uint8Array(ALL),
    odd: 0,
    stirs: new Uint8Array(ROWS).fill(STIRS),
    near: new Int16Array(ALL),
    first: new Int16Array(COLS * ROWS),
    next: new Int16Array(ALL),
    veil: new Uint8Array(4 * VEIL.cols * VEIL.rows).fill(255),
    stirred: true,
    left: ALL,
    untold: true,
    unkept: 0,
    events: [],
  };
  for (let i = 0; i < ALL; i++) {
    world.kind[i] = i >= COUNT ? DUST : i % 12 === 0 ? FLUFF : i % 12 < 8 ? RICE : SAND;
    // thinner each time: half stays once, a third twice, the last of it three times
    world.stays[i] = i >= COUNT ? 1 + (i % 2) + (i % 6 === 5 ? 1 : 0) : 0;
  }
  scatterGrains(world, floor + 1);
  openGrains(world, kept);
  return world;
}

/** The floor is as wide as the screen, and reaches to its lower edge; above it stands the wall. */
export function placeFloor({ width, height, top, still }: Room): Place {
  const scale = Math.min(width / FLOOR.width, (height - top - 24) / FLOOR.height, 2);
  return { x: width / 2, y: height - (FLOOR.height / 2) * scale, scale, still };
}
