import { hash01, lerp, type Seeded } from '@/kit/numbers/random';
import type { Room } from '../../shared/stage/room';
import { type Kind, kindOf, type Shape, shapeOf } from './gardens';
import { LAWN } from './looks';

/** Tall grass stands in rows, from the far one to the near one. */
export const ROWS = 42;
export const COLS = 23;
export const TUFTS = ROWS * COLS;
export const BITS = 72;
export const SEEDS = 60;

/** A tuft is mown, stands, was run down in a hurry and rises again, or stays for a hen. */
export const [MOWN, STANDS, DOWN, STAYS] = [0, 1, 2, 3];
/** Where she sits on her egg, and how much grass she keeps around her. */
export const NEST = { x: 34, y: -46, radius: 33 } as const;

export type Phase = 'mowing' | 'last' | 'rising' | 'done';
export type LawnEvent =
  | { what: 'runs'; pace: number; load: number; strain: number }
  | { what: 'cut'; much: number }
  | { what: 'path'; kept: Pick<Kept, 'path'> }
  | { what: 'clean'; flown: number; kept: Pick<Kept, 'path'> }
  | { what: 'missed' | 'strains' | 'wakes' | 'waits' | 'off' | 'taut' | 'flies' | 'lost' | 'found' | 'clucks' | 'munch' | 'risen' };

/**
 * `path` has a number for each place that the mower went over: `packed` says how. `pattern` is that of the last garden, and `day` when it
 * was finished: from the day after on others have copied it, and until then they still have what they copied before.
 */
export const FIRST = { round: 0, path: [] as number[], done: false, flown: 0, pattern: [] as number[], day: '', copied: [] as number[] };
export type Kept = typeof FIRST;

/** Where the middle of the lawn lies in the window, and how large one of its points is. */
export type Place = Room & { x: number; y: number; scale: number };

export type World = Seeded & {
  place: Place;
  round: number;
  kind: Kind;
  shape: Shape;
  phase: Phase;
  /** Seconds since the phase began. */
  since: number;
  time: number;
  /** What is left of the last frame for the next short step. */
  rest: number;
  /** `goes`: the finger has left, and the mower is still on its way to where it was. */
  hand: { id?: number; down: boolean; x: number; y: number; away: number; goes: boolean };
  /** `angle` is clockwise from the right. `load` is how hard its motor works, `strain` how much it wants on and cannot. */
  mower: { x: number; y: number; angle: number; pace: number; load: number; strain: number };
  /** Of each tuft: its root, what it does, how far it leans to the right and how fast that changes, and when it rises again. */
  x: Float32Array;
  y: Float32Array;
  state: Uint8Array;
  lean: Float32Array;
  swing: Float32Array;
  wait: Float32Array;
  /** Which rows sway, and how often each has changed: a row that has not is not put together anew. */
  sways: Uint8Array;
  changes: Float32Array;
  all: number;
  left: number;
  /** The ground as a picture with a pixel for each cell, and where it is mown. */
  shades: Uint8Array;
  mown: Uint8Array;
  /** How often it has changed. */
  painted: number;
  /** Cut grass that flies: x, y, height, their speeds, its turn, and for how long it still lies there. */
  bits: Float32Array;
  nextBit: number;
  /** A hedgehog sleeps in the grass, and strolls off when the mower comes; a hen stays until all is done. */
  guest: { x: number; y: number; angle: number; does: 'sleeps' | 'looks' | 'walks' | 'gone'; since: number };
  /** A chick follows the mower, if that is not too quick for it. */
  chick?: { x: number; y: number; angle: number; lost: boolean; hops: number };
  /** Where the mower has been, and how many dandelion clocks it cut in a hurry. */
  path: number[];
  last: { x: number; y: number };
  /** Whether there are places that were not kept yet. */
  marked: boolean;
  tick: number;
  flown: number;
  /** Whose clocks are gone, and what flies over the hedge: x, y, height, age and a number of its own. */
  blown: Uint8Array;
  seeds: Float32Array;
  nextSeed: number;
  /** In one garden the mower hangs on a rope that winds itself around a post. */
  rope?: { long: number; wound: number; taut: number };
  events: LawnEvent[];
};

/** How far a place is from the edge of the lawn; less than nothing on it. */
export function edgeOf(shape: Shape, x: number, y: number) {
  'worklet';
  if (shape === 'round') return Math.sqrt(x * x + y * y) - LAWN.width / 2;
  const a = Math.abs(x) - LAWN.width / 2 + LAWN.round;
  const b = Math.abs(y) - LAWN.height / 2 + LAWN.round;
  return Math.hypot(Math.max(a, 0), Math.max(b, 0)) + Math.min(Math.max(a, b), 0) - LAWN.round;
}

/** Red, green and blue: beneath tall grass, and mown towards us and away from us. */
export const GROUND = [54, 104, 44] as const;
export const DARK = [88, 158, 62] as const;
export const LIGHT = [170, 213, 106] as const;

function sow(world: World) {
  const { shape, kind, x, y, state, shades, mown } = world;
  for (let i = 0; i < TUFTS; i++) {
    const [row, col] = [Math.floor(i / COLS), i % COLS];
    x[i] = ((col + 0.5 + 0.26 * (row % 2 ? 1 : -1) + 0.2 * (hash01(i) - 0.5)) / COLS - 0.5) * LAWN.width;
    y[i] = ((row + 0.5 + 0.4 * (hash01(i + 0.5) - 0.5)) / ROWS - 0.5) * LAWN.height;
    if (edgeOf(shape, x[i], y[i]) >= -5) continue;
    const far = kind === 'hen' ? Math.hypot(x[i] - NEST.x, y[i] - NEST.y) : 99;
    // before her there is a gap, through which one sees what she sits on
    const hidden = Math.hypot(x[i] - NEST.x, 0.7 * (y[i] - NEST.y - 10)) > 17;
    state[i] = far > NEST.radius ? STANDS : hidden ? STAYS : MOWN;
    if (state[i] === STANDS) world.all++;
  }
  world.left = world.all;
  for (let cell = 0; cell < mown.length; cell++) {
    const k = lerp(0.9, 1.08, hash01(cell));
    shades.set([...GROUND.map((one) => one * k), 255], 4 * cell);
  }
}

const TURNS = 64;
const [ACROSS, DOWNWARDS] = [400, 600];

export function packed({ x, y, angle }: World['mower']) {
  'worklet';
  const turn = Math.round((angle / (2 * Math.PI)) * TURNS);
  return (Math.round(x + ACROSS / 2) * DOWNWARDS + Math.round(y + DOWNWARDS / 2)) * TURNS + (((turn % TURNS) + TURNS) % TURNS);
}

export function unpacked(one: number) {
  'worklet';
  const place = Math.floor(one / TURNS);
  return {
    x: Math.floor(place / DOWNWARDS) - ACROSS / 2,
    y: (place % DOWNWARDS) - DOWNWARDS / 2,
    angle: ((one % TURNS) / TURNS) * 2 * Math.PI,
  };
}

export const readable = (path: unknown): number[] =>
  Array.isArray(path) ? path.filter((one) => Number.isInteger(one) && one >= 0 && one < ACROSS * DOWNWARDS * TURNS) : [];

/** What one sees on the lawns around. */
export const copiedFrom = ({ pattern, day, copied }: Pick<Kept, 'pattern' | 'day' | 'copied'>, today: string) =>
  readable(day === today ? copied : pattern);

/** A garden in which nobody has mown yet. */
export function newLawn(round: number, place: Place): World {
  const [kind, shape] = [kindOf(round), shapeOf(round)];
  const cells = LAWN.cols * LAWN.rows;
  const numbers = () => new Float32Array(TUFTS);
  const still = { pace: 0, load: 0, strain: 0 };
  const start =
    shape === 'round' ? { x: 150, y: 0, angle: Math.PI / 2 } : { x: -LAWN.width / 2 + 20, y: LAWN.height / 2 - 12, angle: -Math.PI / 2 };
  const world: World = {
    seed: 31 + 7 * round,
    place,
    round,
    kind,
    shape,
    phase: 'mowing',
    since: 0,
    time: 0,
    rest: 0,
    hand: { down: false, x: 0, y: 0, away: 0, goes: false },
    mower: { ...start, ...still },
    x: numbers(),
    y: numbers(),
    state: new Uint8Array(TUFTS),
    lean: numbers(),
    swing: numbers(),
    wait: numbers(),
    sways: new Uint8Array(ROWS),
    changes: new Float32Array(ROWS).fill(1),
    all: 0,
    left: 0,
    shades: new Uint8Array(4 * cells),
    mown: new Uint8Array(cells),
    painted: 1,
    bits: new Float32Array(8 * BITS),
    nextBit: 0,
    guest: {
      ...(kind === 'hen' ? NEST : { x: 62 * (hash01(round) > 0.5 ? 1 : -1), y: -60 + 90 * hash01(round + 1) }),
      angle: kind === 'hen' ? 2.6 : 0.3,
      does: kind === 'hen' || kind === 'hedgehog' || kind === 'clocks' ? 'sleeps' : 'gone',
      since: 0,
    },
    chick: kind === 'chick' ? { x: start.x + 4, y: LAWN.height / 2 + 8, angle: start.angle, lost: false, hops: 0 } : undefined,
    path: [],
    last: { x: start.x, y: start.y },
    marked: false,
    tick: 0,
    flown: 0,
    blown: new Uint8Array(TUFTS),
    seeds: new Float32Array(5 * SEEDS),
    nextSeed: 0,
    rope: shape === 'round' ? { long: 152, wound: 0, taut: 0 } : undefined,
    events: [],
  };
  sow(world);
  return world;
}

/** As large as fits between header and words, with a path around it. */
export function placeLawn(room: Room): Place {
  const { width, height, top } = room;
  const [from, to] = [Math.max(top, 100), height - 90];
  const scale = Math.max(0.1, Math.min((width - 22) / LAWN.width, (to - from - 12) / LAWN.height, 2));
  return { ...room, x: width / 2, y: (from + to) / 2, scale };
}
