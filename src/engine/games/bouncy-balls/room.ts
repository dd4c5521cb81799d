import type { Swing } from '@/kit/numbers/motion';
import { rand } from '@/kit/numbers/random';
import { type Ball, type Bar, barsAlong, type Heap, newHeap, type Wall } from '../../shared/balls/balls';
import type { Room } from '../../shared/stage/room';
import { STOREY } from './lift';
import { BOX, KINDS, ROOM } from './looks';
import type { Paw } from './paw';

/** Where the balls can be, in points of the window. */
export type Box = {
  width: number;
  height: number;
  left: number;
  right: number;
  top: number;
  /** The upper side of the floor where it is level, and how high the flap beside it is. */
  floor: number;
  flap: number;
  scale: number;
  still: boolean;
};

export type Bouncer = Ball & {
  kind: number;
  /** How flat it was pressed, in which direction, and how many seconds ago. */
  flat: number;
  pressed: number;
  since: number;
  /** It falls in after so many seconds. */
  waits: number;
  /** How much of it is under water, and when it leaves with that: its place in the whirl. */
  under: number;
  whirl: number;
};

/** One room follows the other: each has another floor, or something else that balls do there. */
export const ROOMS = ['plank', 'drum', 'stairs', 'bath', 'bells', 'lift'] as const;
export type Kind = (typeof ROOMS)[number];

/** What a hand has hold of besides balls. */
export type Hold = 'balls' | 'floor' | 'plug' | 'bell';
export type Hand = {
  id: number;
  x: number;
  y: number;
  vx: number;
  vy: number;
  holds: Hold;
  balls: Bouncer[];
  /** How far the finger is below the floor, or from the middle of a bell; and which one. */
  off: number;
  bell: number;
};

/** Where balls have come to rest: kind, x and y by turns, as shares of the room. */
export type Lying = readonly number[];
/** Places of the bells, x and y by turns, as shares of the room. */
const HUNG: Lying = [0.2, 0.34, 0.66, 0.42, 0.3, 0.56, 0.76, 0.66, 0.24, 0.78];

export const FIRST = {
  round: 0,
  seed: 11,
  lying: [] as Lying,
  bells: HUNG,
  /** How many floors the lift still is above the ground. */
  storey: 3,
  /** Whether the last one has come to rest in this room, so that one may leave it. */
  open: false,
  /** Whether a ball was tossed in it. */
  touched: false,
  day: '',
};
export type Kept = typeof FIRST;

export type BouncyEvent = { kept?: Partial<Kept> } & (
  | { what: 'bounce'; kind: number; hard: number; floor: boolean }
  | { what: 'rings'; bell: number; hard: number }
  | { what: 'grasp' | 'toss'; count: number }
  | { what: 'knock' | 'pull' | 'drum' | 'hangs' }
  /** The last one is at rest; then the flap opens. */
  | { what: 'still' | 'opens' }
  | { what: 'through'; left: number; kind: number }
  | { what: 'splash' | 'surface'; hard: number; kind: number }
  | { what: 'plug' }
  | { what: 'drops' | 'lands'; storey: number }
  /** The cat next door has one. */
  | { what: 'caught' }
  /** And in the last room she lets go of one. */
  | { what: 'brings' }
  | { what: 'room'; round: number }
);

export type Bouncy = {
  box: Box;
  room: Kind;
  heap: Heap<Bouncer>;
  /** Left, right, and the two halves of the floor. */
  walls: { -readonly [Key in keyof Wall]: number }[];
  /** Of the bells, how strongly each still rings. */
  bells: number[];
  rings: number[];
  /** How far the plank leans, in radians; or how deep the skin is pulled down, and where. */
  tilt: Swing;
  dip: Swing;
  dipAt: number;
  hand?: Hand;
  paw?: Paw;
  /** How far the phone leans, from -1 to 1. */
  lean: number;
  /** It tips the balls out by itself, for those who don't pull. */
  tips: boolean;
  /** Seconds since all lies still after a toss; less than nothing before. */
  silence: number;
  tossed: boolean;
  /** How far the flap is open, and how far the next room still is away, from 1 to 0. */
  flap: number;
  pan: number;
  /** Yesterday's room: light falls through the crack, until somebody touches something. */
  crack: number;
  /** How high the water stands, from 0 to 1, how rough it is, and for how long it has been running out. */
  level: number;
  rough: number;
  drains: number;
  /** For how long what swims has hardly moved. */
  bobs: number;
  storey: number;
  /** For how long the lift has been falling, or 0, and how far it has come since it stood at the top. */
  falls: number;
  fallen: number;
  seconds: number;
  round: number;
  due: number;
  seed: number;
  events: BouncyEvent[];
};

export function boxOf({ width, height, still }: Room): Box {
  const scale = Math.min(width / ROOM.width, height / 700);
  const inside = (BOX.aside + BOX.rim) * scale;
  const floor = height - (BOX.low + BOX.rim + 66) * scale;
  return { width, height, left: inside, right: width - inside, top: (BOX.top + BOX.rim) * scale, floor, flap: 118 * scale, scale, still };
}

export const busyOn = ({ top, height, scale }: Box) => ({ top: top - BOX.rim * scale, bottom: height - BOX.low * scale });

/** A skin that gives way, a plank that can be pulled down at its ends, or neither. */
export function floorOf(room: Kind) {
  'worklet';
  if (room === 'drum') return 'skin';
  return room === 'bath' ? 'fixed' : 'plank';
}

/** How many of each kind, in this round: a few more each time, up to a dozen more. */
function countsOf(round: number, room: Kind) {
  'worklet';
  const more = Math.min(4, round);
  // steps are narrow, water is full soon, and a melody has few notes at a time
  if (room === 'stairs') return [0, 1, 2, 2, 3];
  if (room === 'bath') return [1, 1, 2, 2, 3];
  if (room === 'bells') return [0, 1, 2, 3, 5];
  return [1, 2, 3, 4 + more, 4 + 2 * more];
}

export const newBall = (kind: number, x: number, y: number, radius: number): Bouncer => {
  'worklet';
  return { x, y, radius, vx: 0, vy: 0, turn: 0, spin: 0, kind, flat: 0, pressed: 0, since: 9, waits: 0, under: 0, whirl: 0 };
};

/** They wait above the room, and fall in one after the other. */
export function pourIn(world: Bouncy, after: number) {
  'worklet';
  const { box, heap } = world;
  heap.balls.length = 0;
  const counts = countsOf(world.round, world.room);
  for (let kind = 0; kind < KINDS.length; kind++) {
    for (let n = 0; n < counts[kind]; n++) {
      const radius = KINDS[kind].radius * box.scale;
      const ball = newBall(kind, box.left + radius + rand(world) * (box.right - box.left - 2 * radius), box.top - radius - 4, radius);
      ball.waits = after + 0.1 + 1.5 * rand(world);
      ball.vx = 240 * (rand(world) - 0.5);
      ball.vy = 60;
      ball.turn = 6 * rand(world);
      heap.balls.push(ball);
    }
  }
}

/** Where they have come to rest, to be found there the next time. */
export function lyingIn({ heap, box }: Bouncy): Lying {
  'worklet';
  const round = (share: number) => Math.round(1e4 * share) / 1e4;
  const { left, right, top, floor } = box;
  return heap.balls.flatMap(({ kind, x, y }) => [kind, round((x - left) / (right - left)), round((y - top) / (floor - top))]);
}

export const STEPS = 4;
/** Each step leans a little, so that a ball which is set on it sets out. */
const SLOPE = 0.08;

/** From the top step down to the floor: x and y by turns. */
export function stairsIn({ left, right, floor, scale, top }: Box) {
  'worklet';
  const deep = (right - left) / (STEPS + 1.15);
  const high = Math.min(74 * scale, (0.52 * (floor - top)) / STEPS);
  const way: number[] = [];
  for (let n = 0; n < STEPS; n++) {
    const y = floor - high * (STEPS - n);
    way.push(left + deep * n - (n ? 0 : 30), y, left + deep * (n + 1), y + SLOPE * deep);
  }
  way.push(left + deep * STEPS, floor + 20);
  return way;
}

export const BELL = { wide: 96, half: 8 };

/** The bars on which balls land in this room. Bells hang a little aslant, by turns. */
export function barsIn({ room, box, bells }: Bouncy): Bar[] {
  'worklet';
  if (room === 'stairs') return barsAlong(stairsIn(box), 4 * box.scale);
  if (room !== 'bells') return [];
  const { left, right, top, floor, scale } = box;
  const bars: Bar[] = [];
  for (let n = 0; n < bells.length; n += 2) {
    const [x, y] = [left + bells[n] * (right - left), top + bells[n + 1] * (floor - top)];
    const half = ((BELL.wide - 4 * n) / 2) * scale;
    const down = (n % 4 ? -0.16 : 0.16) * half;
    bars.push({ ax: x - half, ay: y - down, bx: x + half, by: y + down, half: BELL.half * scale, vx: 0, vy: 0 });
  }
  return bars;
}

export function newBouncy({ round, seed, lying, bells, storey, open }: Kept, box: Box): Bouncy {
  const walls = [
    { nx: -1, ny: 0, far: -box.left },
    { nx: 1, ny: 0, far: box.right },
    { nx: 0, ny: 1, far: box.floor },
    { nx: 0, ny: 1, far: box.floor },
  ];
  const world: Bouncy = {
    box,
    room: ROOMS[round % ROOMS.length],
    heap: newHeap<Bouncer>([], walls, { gravity: 1700 * box.scale, grip: 0.2, bounce: 0 }),
    walls,
    bells: [...bells],
    rings: bells.map(() => 0),
    tilt: { at: 0, speed: 0 },
    dip: { at: 0, speed: 0 },
    dipAt: box.width / 2,
    lean: 0,
    tips: false,
    silence: -1,
    tossed: open,
    flap: 0,
    pan: 0,
    crack: 0,
    level: 1,
    rough: 0,
    drains: 0,
    bobs: 0,
    storey,
    falls: 0,
    fallen: STOREY * (3 - storey),
    seconds: 0,
    round,
    due: 0,
    seed,
    events: [],
  };
  world.heap.bars = barsIn(world);
  if (!lying.length) pourIn(world, 0);
  for (let n = 0; n < lying.length; n += 3) {
    const [kind, x, y] = lying.slice(n, n + 3);
    const radius = KINDS[kind].radius * box.scale;
    world.heap.balls.push(newBall(kind, box.left + x * (box.right - box.left), box.top + y * (box.floor - box.top), radius));
  }
  return world;
}
