import { approach } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { newPaw, type Paw, stepPaw } from '../../shared/boards/paw';
import { columnAt, type Places, rowAt } from '../../shared/boards/table';
import { patient, type Waiting } from '../../shared/rest/patient';
import {
  type Biscuits,
  dunk,
  isQuiet,
  lead,
  letGo,
  middleOf,
  newBiscuits,
  nextOf,
  reach,
  type Spot,
  serve,
  stepBiscuits,
  stirIn,
  sweeten,
  warn,
} from './biscuits';
import { type Leaves, leaveTea, newLeaves, stepLeaves, swirlTo } from './leaves';
import { type Circle, cupOf, INSIDE_SHARE, nearCup, spotsOf } from './places';
import type { Laid } from './rules';
import { SIPS } from './sheet';

/** What the match says of whoever is next. */
export type Turn = {
  side: 0 | 1;
  /** The dog, the cat or the owl; -1 is a friend beside you. */
  guest: number;
  theirs: boolean;
  /** Whose three lie in a row. */
  winner?: 0 | 1;
  /** Fields on which sugar lies. */
  sugar: readonly number[];
  sips: number;
  omen: string;
  read: boolean;
};
export type Change =
  | { how: 'move'; field: number; theirs: boolean; turn: Turn }
  | { how: 'stand'; laid: Laid; turn: Turn }
  | { how: 'fresh'; turn: Turn }
  | { how: 'turn'; turn: Turn }
  | { how: 'cup' }
  | { how: 'stir' }
  | { how: 'bored' };

export type Tea = Biscuits & {
  places: Places;
  turn: Turn;
  paw: Paw;
  /** A biscuit that the guest carries, or that was set without a hand. */
  carries?: { field: number; theirs: boolean; age: number; from?: Spot };
  /** Something was moved, and the game has not heard that it lies. */
  unsettled: boolean;
  finger: { id: number; x: number; y: number; does: 'biscuit' | 'cup' | 'tea' | 'none' };
  /** A cup that was only tapped drinks by itself. */
  drinks: boolean;
  /** Seconds since the guest has begun to reach for your cup, or -1. */
  bored: number;
  /** Seconds since three lie in a row. */
  won: number;
  soaked: boolean;
  /** The empty cup: how near it is to your eyes, and its leaves. */
  near: number;
  leaves: Leaves;
  /** Seconds since a finger was in it, and since its tea stands still. */
  idle: number;
  calm: number;
  waiting?: Waiting;
};

/** The three are seen before they go. */
const SEEN = 0.9;
/** Seconds that each of them needs to carry a biscuit over. */
const CARRIES = [0.5, 0.95, 0.85];
/** Points that a finger lifts the cup, until one can drink. */
const LIFTS = 110;
/** After so many seconds the tea begins to turn by itself. */
const WAITS = 4.5;

/** Seconds until his paw is at your cup, and until he takes it back. */
const FEELS = 0.9;
const LOOKS = 2;

const isOmen = ({ turn }: Pick<Tea, 'turn'>) => {
  'worklet';
  return turn.sips >= SIPS;
};

function stand(world: Tea, laid: Laid) {
  'worklet';
  serve(world);
  sweeten(world, world.turn.sugar, false);
  // Whoever sits opposite waits to hear that all lies still.
  if (world.unsettled) world.events.push({ what: 'settled' });
  world.held = -1;
  world.carries = undefined;
  world.unsettled = world.soaked = world.drinks = false;
  world.paw.does = 'rests';
  world.won = 0;
  for (const side of [0, 1] as const) {
    for (const [nth, field] of laid[side].entries()) {
      const one = world.all[3 * side + nth];
      one.field = field;
      world.laid[side].push(3 * side + nth);
    }
  }
  for (const one of world.all) {
    const to = one.field < 0 ? one.home : middleOf(one.field);
    [one.x, one.z, one.h, one.vx, one.vz, one.vh, one.lean, one.how] = [to.x, to.z, 0, 0, 0, 0, 0, 'lies'];
  }
  if (world.turn.winner === undefined) warn(world, world.turn.side);
  else world.trembles = -1;
}

export function newTea(places: Places, laid: Laid, turn: Turn, still: boolean): Tea {
  const { cup, homes } = spotsOf(places);
  const leaves = newLeaves(turn.omen);
  const world: Tea = {
    ...newBiscuits(homes, cup, still),
    places,
    turn,
    paw: newPaw(Math.max(0, turn.guest), places),
    unsettled: false,
    finger: { id: -1, x: 0, y: 0, does: 'none' },
    drinks: false,
    bored: -1,
    won: 0,
    soaked: false,
    near: turn.sips >= SIPS ? 1 : 0,
    leaves,
    idle: 0,
    calm: 0,
  };
  world.sips = turn.sips;
  stand(world, laid);
  if (turn.read) {
    for (const leaf of leaves.all) [leaf.x, leaf.y, leaf.turn] = leaf.to;
    leaves.stirred = true;
    world.calm = 99;
  }
  return world;
}

const isBusy = (world: Tea) => {
  'worklet';
  const { turn, carries, unsettled } = world;
  return turn.theirs || carries !== undefined || unsettled;
};

export function take(world: Tea, change: Change, leaves?: Leaves) {
  'worklet';
  if (change.how === 'bored') {
    if (!isBusy(world) && world.held < 0 && world.turn.winner === undefined && world.turn.guest >= 0 && !world.still) world.bored = 0;
    return;
  }
  if (change.how === 'cup') {
    if (world.turn.winner !== undefined) world.drinks = true;
    else world.events.push({ what: 'hot' });
    return;
  }
  if (change.how === 'stir') {
    world.leaves.swirl = 5;
    return;
  }
  const { turn } = change;
  const before = world.turn;
  world.turn = turn;
  world.sips = turn.sips;
  if (turn.guest >= 0) world.paw.guest = turn.guest;
  if (leaves) [world.leaves, world.calm, world.idle] = [leaves, 0, 0];
  if (change.how === 'turn') return;
  if (change.how === 'stand') return stand(world, change.laid);
  if (change.how === 'fresh') {
    world.soaked = world.drinks = world.unsettled = false;
    [world.won, world.carries, world.held, world.trembles] = [0, undefined, -1, -1];
    serve(world);
    sweeten(world, turn.sugar, true);
    return;
  }
  const { field, theirs } = change;
  world.unsettled = true;
  world.trembles = -1;
  if (!world.all.some((one) => one.field === field && one.side === before.side)) world.carries = { field, theirs, age: 0 };
}

export const placeOn = ({ places }: Pick<Tea, 'places'>, x: number, y: number): Spot => {
  'worklet';
  const z = rowAt(places, y);
  return { x: columnAt(places, x, z), z };
};

/** Where the bottom of the cup is, before your eyes. */
function bottomIn({ places }: Tea): Circle {
  'worklet';
  const { x, y, r } = nearCup(places);
  return { x, y, r: INSIDE_SHARE * r };
}

function touch(world: Tea, id: number, x: number, y: number) {
  'worklet';
  const { turn, places, finger } = world;
  if (finger.id >= 0) return;
  if (world.bored >= 0) world.bored = LOOKS;
  const cup = cupOf(places);
  const onCup = Math.hypot(x - cup.x, y - cup.y) < 1.9 * cup.r;
  world.finger = { id, x, y, does: 'none' };
  if (isOmen(world)) {
    world.finger.does = 'tea';
    world.idle = 0;
  } else if (onCup) {
    world.finger.does = 'cup';
    world.events.push({ what: 'cup' });
  } else if (turn.winner === undefined) {
    const at = placeOn(world, x, y);
    if (at.z > -1.5 && reach(world, turn.side, at.x, at.z) >= 0) world.finger.does = 'biscuit';
  } else if (world.soaked) world.drinks = true; // whoever wants to go on need not know that tea comes first
}

function move(world: Tea, id: number, x: number, y: number) {
  'worklet';
  const { finger, turn } = world;
  if (finger.id !== id) return;
  if (finger.does === 'biscuit') {
    const at = placeOn(world, x, y);
    lead(world, at.x, at.z);
  }
  if (finger.does === 'cup') {
    // Before a game is over it is too hot.
    world.lifted = clamp(Math.hypot(x - finger.x, y - finger.y) / LIFTS, 0, turn.winner === undefined ? 0.3 : 1);
    if (world.lifted === 0.3 && !world.drinks) {
      world.drinks = true;
      world.events.push({ what: 'hot' });
    }
  }
  if (finger.does === 'tea') {
    const { x: left, y: top, r } = bottomIn(world);
    const before = world.leaves.swirl;
    swirlTo(world.leaves, clamp((x - left) / r, -1.2, 1.2), clamp((y - top) / r, -1.2, 1.2));
    world.idle = 0;
    if (Math.abs(world.leaves.swirl - before) > 0.02) world.events.push({ what: 'swirl', speed: Math.abs(world.leaves.swirl) });
  }
}

function leave(world: Tea, id: number, _x: number, _y: number) {
  'worklet';
  const { finger, turn } = world;
  if (finger.id !== id) return;
  finger.id = -1;
  if (finger.does === 'tea') leaveTea(world.leaves);
  if (finger.does === 'cup') {
    // A tap is enough.
    if (turn.winner === undefined) {
      if (!world.drinks) world.events.push({ what: 'hot' });
      world.drinks = false;
    } else world.drinks = true;
    world.lifted = 0;
  }
  if (finger.does !== 'biscuit') return;
  const field = letGo(world);
  if (field < 0) {
    warn(world, turn.side);
    world.events.push({ what: 'back' });
    return;
  }
  world.unsettled = true;
  world.events.push({ what: 'set', field });
}

/** He takes the next one, carries it over, and lays it down; the cat looks at another field first. */
function stepCarrying(world: Tea, dt: number) {
  'worklet';
  const { carries, paw, all, turn, held } = world;
  if (!carries) return;
  const { field, theirs } = carries;
  const side = theirs || !turn.side ? 1 : 0;
  const to = middleOf(field);
  carries.age += dt;
  if (!theirs || world.still) {
    reach(world, side, to.x, to.z);
    letGo(world);
    world.carries = undefined;
    return;
  }
  if (held < 0) {
    const next = nextOf(world, side);
    paw.does = 'reaches';
    const one = all[next];
    if (!one || (Math.hypot(paw.x - one.x, paw.z - one.z) > 0.3 && carries.age < 1)) return;
    carries.from = { x: one.x, z: one.z };
    carries.age = 0;
    reach(world, side, one.x, one.z);
    paw.does = 'carries';
    return;
  }
  const from = carries.from ?? to;
  const t = clamp(carries.age / CARRIES[paw.guest], 0, 1);
  const eased = t * t * (3 - 2 * t);
  // The dog sways, the cat makes a detour, the owl flies straight.
  const aside = Math.sin(Math.PI * t) * [0.35 * Math.sin(9 * t), 1.3, 0][paw.guest];
  lead(world, from.x + (to.x - from.x) * eased + aside, from.z + (to.z - from.z) * eased);
  if (carries.age < CARRIES[paw.guest] + 0.22) return;
  letGo(world);
  paw.does = 'rests';
  world.carries = undefined;
}

/** Three in a row: they knock, hop into the tea, and then somebody drinks. */
function stepEnd(world: Tea, dt: number) {
  'worklet';
  const { turn, all, still } = world;
  if (turn.winner === undefined || world.unsettled) return;
  const before = world.won;
  world.won += dt;
  // One after the other they say that it was them.
  const row = [...world.laid[turn.winner]].sort((a, b) => all[a].field - all[b].field);
  for (const [nth, n] of row.entries()) {
    const at = 0.1 + 0.16 * nth;
    if (!still && before < at && world.won >= at) [all[n].how, all[n].vh] = ['falls', 3.4];
  }
  if (before < SEEN && world.won >= SEEN) {
    if (still) for (const n of world.laid[turn.winner]) all[n].how = 'eaten';
    else dunk(world, turn.winner);
    stirIn(world);
  }
  const soaked = world.won > SEEN && world.laid[turn.winner].every((n) => all[n].how === 'eaten');
  if (soaked && !world.soaked) {
    world.soaked = true;
    world.thirsty = true;
    world.events.push({ what: 'soaked' });
  }
  if (!world.soaked) return;
  if (world.drinks && world.thirsty) {
    if (still) {
      world.thirsty = false;
      world.events.push({ what: 'sip', left: SIPS - ++world.sips });
    } else world.lifted = 1;
  }
  if (!world.thirsty && world.sips > turn.sips) {
    world.lifted = 0;
    if (world.lift > 0.03) return;
    turn.sips = world.sips;
    world.drinks = false;
    world.finger.id = -1;
    world.events.push({ what: 'drunk' });
  }
}

function stepOmen(world: Tea, dt: number) {
  'worklet';
  const { leaves, turn, still } = world;
  world.near = still ? (isOmen(world) ? 1 : 0) : approach(world.near, isOmen(world) ? 1 : 0, dt, 0.28);
  if (!isOmen(world) || world.near < 0.9 || (turn.read && world.calm > 3)) return;
  world.idle += dt;
  if (!leaves.stirred && world.idle > WAITS) leaves.swirl = 5;
  stepLeaves(leaves, dt);
  if (!leaves.stirred || Math.abs(leaves.swirl) > 0.5 || leaves.finger) world.calm = 0;
  else world.calm += dt;
  if (world.calm < 2.2 || turn.read) return;
  turn.read = true;
  world.events.push({ what: 'read' });
}

/** Whoever has waited for long feels whether your tea is still warm. */
function stepBored(world: Tea, dt: number) {
  'worklet';
  const { paw, cup } = world;
  if (world.bored < 0) return undefined;
  const before = world.bored;
  world.bored += dt;
  if (before < FEELS && world.bored >= FEELS) world.events.push({ what: 'taps' });
  const there = world.bored < LOOKS;
  paw.does = there ? 'reaches' : 'rests';
  if (!there) world.bored = -1;
  return there ? { x: cup.x - 0.5, z: cup.z - 0.2 } : undefined;
}

function step(world: Tea, dt: number) {
  'worklet';
  const { paw, held, all, carries, turn, still } = world;
  stepCarrying(world, dt);
  stepBiscuits(world, dt);
  const next = carries?.theirs ? all[held >= 0 ? held : nextOf(world, 1)] : undefined;
  stepPaw(paw, next ?? stepBored(world, dt), Math.min(dt, 0.05));
  if (still) {
    // Nothing flies: it lies where it belongs.
    for (const one of all) {
      if (one.how !== 'goes' && one.how !== 'falls') continue;
      const { x, z } = one.field < 0 ? one.home : middleOf(one.field);
      [one.x, one.z, one.h, one.vx, one.vz, one.vh, one.lean, one.how] = [x, z, 0, 0, 0, 0, 0, 'lies'];
      if (one.field >= 0) world.events.push({ what: 'knock', speed: 5, side: one.side });
    }
  }
  if (
    world.unsettled &&
    !world.carries &&
    world.held < 0 &&
    all.every(({ how, lean }) => how !== 'goes' && how !== 'falls' && lean < 0.1) &&
    (turn.sugar.length > 0 || !stirIn(world))
  ) {
    world.unsettled = false;
    if (turn.winner === undefined) warn(world, turn.side);
    world.events.push({ what: 'settled' });
  }
  stepEnd(world, dt);
  stepOmen(world, dt);
}

const waits = (world: Tea) => {
  'worklet';
  return !isOmen(world) && world.turn.winner === undefined && isBusy(world);
};
const { hands, step: stepOn } = patient<Tea>(waits, { down: touch, move, up: leave }, step);
export const stepTea = stepOn;

function resting(world: Tea) {
  'worklet';
  const { paw, turn, finger, near, unsettled, carries, held, soaked, waiting, leaves } = world;
  if (isOmen(world)) return near === 1 && turn.read && world.calm > 3 && !leaves.finger;
  if (near > 0 || unsettled || carries || held >= 0 || world.bored >= 0 || finger.id >= 0 || (waiting && !waits(world))) return false;
  if (turn.winner !== undefined && (!soaked || world.drinks)) return false;
  return isQuiet(world) && Math.abs(paw.x - paw.away.x) + Math.abs(paw.z - paw.away.z) + Math.abs(paw.vz) < 0.06;
}

export const TEA_HANDS = { ...hands, resting };
