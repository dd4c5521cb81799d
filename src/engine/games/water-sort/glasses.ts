import type { Stack } from '../../shared/stacks/stacks';
import { type Levels, pourTurn } from './level';
import type { Home, Places } from './places';
import { ROOM } from './waters';

/** What lies in a glass is told by runs, from the bottom up; while it pours, an amount is not whole. */
export type Water = { kind: number; amount: number };

export type Glass = {
  home: Home;
  /** Where the middle of its rim is now. */
  x: number;
  y: number;
  /** Sideways, in points a second. */
  speed: number;
  radius: number;
  /** In radians, to the right. */
  turn: number;
  waters: Water[];
  /** How far its water leans by itself, and how fast that changes. */
  lean: number;
  leaning: number;
  /** How far its flower has been set in, from 0 to 1. It has one as soon as it holds one hue. */
  flower: number;
};

/** Water on its way from one glass to another. */
export type Flow = {
  from: number;
  to: number;
  kind: number;
  left: number;
  /** It comes over without a hand, as when a pour is taken back. */
  quiet: boolean;
  /** How far the stream has fallen, and how much of it has fallen in already, from 0 to 1. */
  head: number;
  tail: number;
  /** Where it left the lip. */
  x: number;
  y: number;
  /** Seconds to the next gulp. */
  gulp: number;
};

/** A glass at a finger: where its rim would hang, and the glass over which it leans, or -1. */
export type Hand = { glass: number; x: number; y: number; over: number };

export type Shelf = {
  levels: Levels;
  places: Places;
  glasses: Glass[];
  flows: Flow[];
  hand?: Hand;
  chosen: number;
};

function runsOf(stack: Stack): Water[] {
  'worklet';
  const waters: Water[] = [];
  for (const kind of stack) {
    const last = waters[waters.length - 1];
    if (last?.kind === kind) last.amount++;
    else waters.push({ kind, amount: 1 });
  }
  return waters;
}

/** Whether this is a whole glass of one hue. */
export function isFull(waters: readonly Water[]) {
  'worklet';
  return waters.length === 1 && waters[0].amount > ROOM - 0.01;
}

export function newGlass(places: Places, stack: Stack, at: number): Glass {
  'worklet';
  const home = places.homes[at];
  const waters = runsOf(stack);
  const flower = isFull(waters) ? 1 : 0;
  return { home, x: home.x, y: home.y, speed: 0, radius: places.radius, turn: 0, waters, lean: 0, leaning: 0, flower };
}

export function amountIn({ waters }: Glass) {
  'worklet';
  let sum = 0;
  for (const { amount } of waters) sum += amount;
  return sum;
}

/** Whether an earlier pour still needs one of its glasses. */
export function waits(flows: readonly Flow[], at: number) {
  'worklet';
  const { from, to } = flows[at];
  for (let earlier = 0; earlier < at; earlier++) {
    const other = flows[earlier];
    if (other.from === from || other.to === from || other.from === to || other.to === to) return true;
  }
  return false;
}

type Pose = { x: number; y: number; turn: number };

/** Just outside the window is near enough for the bottom of a glass that pours. */
const SHOWN = 3.9;

/** A glass hangs beside another one with its lip over that one's mouth, turned until its water stands at the lip, or nearly. */
export function pourPose({ levels, places, glasses }: Shelf, from: number, to: number, nearly = 0): Pose {
  'worklet';
  const { radius, home } = glasses[to];
  const far = SHOWN * radius;
  const fromLeft = home.x < far ? false : home.x > places.width - far ? true : glasses[from].home.x <= home.x;
  const side = fromLeft ? 1 : -1;
  const turn = pourTurn(levels, amountIn(glasses[from]) / ROOM) - nearly;
  return {
    x: home.x - side * radius * (0.3 + Math.cos(turn)),
    y: home.y - radius * (0.5 + Math.sin(turn)),
    turn: side * turn,
  };
}

/** Where a glass wants to be. */
export function aimOf(shelf: Shelf, at: number): Pose {
  'worklet';
  const { flows, glasses, hand, chosen } = shelf;
  const { home, radius } = glasses[at];
  for (let n = 0; n < flows.length; n++) {
    const { from, to, left, quiet } = flows[n];
    if (from === at && left > 0 && !quiet && !waits(flows, n)) return pourPose(shelf, from, to);
  }
  if (hand?.glass === at) return hand.over < 0 ? { x: hand.x, y: hand.y, turn: 0 } : pourPose(shelf, at, hand.over, 0.16);
  return { x: home.x, y: at === chosen ? home.y - 0.7 * radius : home.y, turn: 0 };
}

const HASTE = 13;
/** In points a second: nobody throws a glass. */
const FASTEST = 1700;

/** Moves a glass towards its place, and lets its water sway. */
export function glide(glass: Glass, aim: Pose, still: boolean, dt: number) {
  'worklet';
  const { radius } = glass;
  const part = still ? 1 : 1 - Math.exp(-HASTE * dt);
  const [right, down] = [aim.x - glass.x, aim.y - glass.y];
  const far = Math.sqrt(right * right + down * down) / radius;
  const step = still ? right : Math.max(-FASTEST * dt, Math.min(FASTEST * dt, right * part));
  glass.x = Math.abs(right) < 0.2 ? aim.x : glass.x + step;
  glass.y = Math.abs(down) < 0.2 ? aim.y : glass.y + down * part;
  // It is carried upright, and turned where it pours.
  const turn = aim.turn * Math.max(0, Math.min(1, 1.3 - far / 3)) - glass.turn;
  glass.turn = Math.abs(turn) < 0.003 ? glass.turn + turn : glass.turn + turn * part;
  if (still) return;

  const speed = step / dt;
  const push = Math.max(-60, Math.min(60, (speed - glass.speed) / radius));
  glass.speed = speed;
  glass.leaning += (-110 * glass.lean - 5 * glass.leaning) * dt - 0.045 * push;
  glass.lean = Math.max(-0.32, Math.min(0.32, glass.lean + glass.leaning * dt));
  if (Math.abs(glass.lean) < 0.003 && Math.abs(glass.leaning) < 0.05) glass.lean = glass.leaning = 0;
}
