import { turnBetween } from '@/kit/numbers/motion';
import { clamp, hash01, lerp, rand, smoothstep } from '@/kit/numbers/random';
import { type Coat, look, newCoat, put, rub, settleCoat, type Way } from '../../shared/wiping/coat';
import { packCoat, unpackLess } from '../../shared/wiping/pack';
import { GLASS, LEAN, PLATE, RING } from './looks';
import { leavePan, movePan, newPan, type Pan, stepPan, touchPan } from './pan';
import type { Place } from './place';
import { atLip, GLASS_COAT, type Spot, sideAt, touchedAt, type Ware, wareOf } from './ware';

/** What lies on a plate. */
export const GREASE = 0;
export const FOAM = 1;
/** How soft the water has made what had dried on. */
const WET = 2;
export const COLS = 72;

/**
 * Fat is rubbed off, berries fly off a plate that whirls, dried egg wants a sponge that rests on it for a moment, and chocolate that
 * has set hard springs off where it is knocked on.
 */
export type Food = 'fat' | 'berries' | 'egg' | 'chocolate';
/** Tea leaves rings in a cup, which go when a sponge goes round; milk ran down a glass, and goes with long strokes, or with a song. */
export type Soil = Food | 'tea' | 'milk';
type Soils<Of> = readonly [well: Of, rim: Of];
/** What lies in the well and on the rim of each plate: first one kind after the other, then two at a time. */
const SOILS: readonly Soils<Food>[] = [
  ['fat', 'fat'],
  ['berries', 'berries'],
  ['egg', 'egg'],
  ['egg', 'berries'],
];
/** What later stacks bring, each in an order of its own. */
const LATER: typeof SOILS = [
  ['chocolate', 'chocolate'],
  ['berries', 'fat'],
  ['egg', 'chocolate'],
  ['fat', 'fat'],
  ['chocolate', 'berries'],
  ['fat', 'egg'],
  ['chocolate', 'fat'],
];

/** Everything is in points from the middle of the plate, as if seen from straight above. */
export type Hand = {
  id: number;
  x: number;
  y: number;
  toX: number;
  toY: number;
  travel: number;
  /** On the lip of a glass it is a wet finger. */
  lip: boolean;
};
export type Drop = { x: number; y: number; vx: number; vy: number; high: number; up: number; size: number; soil: Soil | undefined };
/** Foam that swims around the plate: where, how large, how it is turned by the water. */
export type Lump = {
  turn: number;
  out: number;
  size: number;
  pace: number;
  /** From 0 to 1: no two are the same. */
  own: number;
};

/** What comes into the sink, one after the other: seven pieces for the rack, and a pan that has to soak first. */
export const ORDER = [0, 1, 'pan', 2, 3, 4, 5, 6, 'pan'] as const;
export const PIECES = 7;
/** How many pieces stand in the rack when it is this one's turn. */
export const racked = (at: number) => {
  'worklet';
  return Math.min(PIECES, at > 2 ? at - 1 : Math.min(at, 2));
};

/** Where a stack goes on: `at` counts along `ORDER`, and `soil` is what lies on the plate. Past its end only the plug is left. */
export type Kept = { stack: number; at: number; soil: string; empty: boolean };
export const FIRST: Kept = { stack: 0, at: 0, soil: '', empty: false };

export type DishEvent =
  | { what: 'rub'; pace: number; clean: number; dry: boolean }
  | { what: 'turns'; pace: number }
  | { what: 'clink' | 'rings'; n: number; ware: Ware }
  /** What was forgotten comes to rest, or is flicked: see `lostIn`. */
  | { what: 'found'; lost: number }
  /** The song of a glass, from 0 to 1. */
  | { what: 'sings'; much: number }
  | { what: 'kept'; kept: Partial<Kept> }
  | {
      what:
        | 'fling'
        | 'pop'
        | 'clean'
        | 'plug'
        | 'gurgle'
        | 'empty'
        | 'lands'
        | 'holds'
        | 'soaks'
        | 'crackle'
        | 'off'
        | 'bare'
        | 'whirl'
        | 'softens'
        | 'cracks'
        | 'rocks'
        | 'glass';
    };

export type World = {
  place: Place;
  stack: number;
  at: number;
  pan: Pan;
  /** Seconds since this piece came into the sink. */
  came: number;
  /** Seconds since the pan was put aside; less than nothing while it lies in the sink. */
  aside: number;
  /** Somebody who can't see the sink has asked for a hand: so long it has been at work. */
  helped: number | undefined;
  noted: number;
  /** Seconds without a hand. */
  idle: number;
  coat: Coat;
  /** Of the plate, in radians, and a second. */
  angle: number;
  spin: number;
  /** How far it leans, as a plate does that was pushed at its edge. */
  tip: { x: number; y: number; vx: number; vy: number };
  hands: Hand[];
  drops: Drop[];
  /** Soap bubbles that rise, and pop. */
  bubbles: { x: number; y: number; size: number; age: number; lasts: number }[];
  lumps: Lump[];
  /** How fast a hand goes round in a cup, in radians a second: to and fro comes to nothing. */
  round: number;
  /** How loud a glass sings, from 0 to 1, and for how many seconds it has sung since it was clean. */
  song: number;
  sung: number;
  /** Seconds since the last grease went; nothing while there is some. */
  clean: number;
  greased: number;
  /** Seconds since the plate was taken out of the sink; less than nothing before. */
  lifted: number;
  /** No plate is left: the chain of the plug can be pulled. */
  bare: boolean;
  ring: { x: number; y: number; held: number };
  /** Seconds since the plug was pulled; less than nothing before. */
  drained: number;
  /** 1 for a full sink. */
  level: number;
  /** What was forgotten in the sink: where it is, how it is turned, and how fast it goes round. */
  lost: { turn: number; out: number; lie: number; pace: number };
  row: number;
  seed: number;
  events: DishEvent[];
};

/** Where the forgotten thing comes to rest. */
const ON_DRAIN = { turn: 0.9, out: 9, lie: 0.4 };

/** What was forgotten in the sink: a spoon, a duck, a ring or a key, by its number. */
export const lostIn = (stack: number) => {
  'worklet';
  return stack % 4;
};

/** Seconds from the sink to the rack, from the stack into the sink, and of the pan to its place beside it. */
export const LIFT = 0.8;
export const COMES = 0.55;
export const ASIDE = 0.6;
const REACH = 33;
const CELL = (2 * PLATE) / COLS;
/** So much of the first grease may be left: it goes by itself. */
const ENOUGH = 0.08;
/** With so much of it left, nobody has to look for the rest. */
const LAST = 0.25;

const HARD: Record<Soil, boolean> = { fat: false, berries: false, egg: true, chocolate: true, tea: false, milk: false };
/** So far around the ring of the plug, in radians, there is no foam. */
const SHIES = 0.45;
/** So far around a knuckle chocolate breaks. */
const BREAKS = 50;

/** Points from the middle of a plate to where its rim begins. */
const WELL = 0.6 * PLATE;
/** From so many radians a second on, a plate throws off its berries. */
const WHIRLS = 2.6;

/** What the plate lies under that has this number in its stack. */
export const foodOn = (stack: number, n: number) => {
  'worklet';
  let plate = 0;
  for (let before = 0; before < n; before++) if (wareOf(stack, before) === 'plate') plate++;
  plate = Math.min(3, plate);
  return stack === 0 ? SOILS[plate] : LATER[(plate * [1, 3, 2][(stack - 1) % 3] + stack - 1) % LATER.length];
};

/** What lies in the middle of a piece and around that, by its number in the stack. */
export const soilsOf = (stack: number, n: number): Soils<Soil> => {
  'worklet';
  const ware = wareOf(stack, n);
  return ware === 'plate' ? foodOn(stack, n) : ware === 'cup' ? ['tea', 'tea'] : ['milk', 'milk'];
};

/** What lies in the sink, if that is no pan. */
const wareNow = ({ stack, at }: Pick<World, 'stack' | 'at'>) => {
  'worklet';
  return wareOf(stack, racked(at));
};

const soilAt = ({ stack, at }: Pick<World, 'stack' | 'at'>, x: number, y: number): Soil => {
  'worklet';
  const [well, rim] = soilsOf(stack, racked(at));
  return x * x + y * y < WELL * WELL ? well : rim;
};

/** Leftovers: a film nearly everywhere, thick where the food lay. What has dried or set lies only there. */
function dirty(world: World, seed: number) {
  'worklet';
  const { coat } = world;
  const ware = wareNow(world);
  const spots = [0, 1, 2, 3, 4].map((n) => {
    const far = 96 * Math.sqrt(hash01(seed + 7 * n));
    const way = 6.28 * hash01(seed + 11 * n + 3);
    return [far * Math.cos(way), far * Math.sin(way), 26 + 44 * hash01(seed + 5 * n)];
  });
  for (let row = 0; row < COLS; row++) {
    for (let col = 0; col < COLS; col++) {
      const x = (col + 0.5) * CELL - PLATE;
      const y = (row + 0.5) * CELL - PLATE;
      const edge = smoothstep(142, 122 + 12 * Math.sin(3 * Math.atan2(y, x) + seed), Math.hypot(x, y));
      const hard = HARD[soilAt(world, x, y)];
      let thick = hard ? 0 : 0.9;
      for (const [sx, sy, wide] of spots) thick += (hard ? 1 : 0.2) * smoothstep(wide + 14, wide - 14, Math.hypot(x - sx, y - sy));
      if (ware === 'cup') {
        // each sip left its ring, and the last one a puddle
        const far = Math.hypot(x, y) + 5 * Math.sin(2 * Math.atan2(y, x) + seed);
        const sips = Math.max(Math.exp(-(((far - 112) / 9) ** 2)), 0.8 * Math.exp(-(((far - 84) / 8) ** 2)));
        thick = 0.34 + 0.7 * Math.max(sips, smoothstep(66, 44, far));
      }
      if (ware === 'glass') {
        const inside = Math.abs(x) < sideAt(y) && y > GLASS_COAT * (GLASS.top + 4) && y < GLASS_COAT * (GLASS.foot + 14);
        put(coat, col, row, GREASE, inside ? 255 * Math.min(1, 0.42 + 0.5 * thick - 0.4 * hash01(col + seed)) : 0);
      } else put(coat, col, row, GREASE, 255 * edge * Math.min(1, thick));
    }
  }
}

const pieceAt = (at: number) => {
  'worklet';
  return at < ORDER.length ? ORDER[at] : undefined;
};

/** Notes where the stack goes on the next time. */
function keepDish(world: World) {
  'worklet';
  const { at, coat, drained } = world;
  world.noted = 0;
  world.events.push({ what: 'kept', kept: { at, soil: typeof pieceAt(at) === 'number' ? packCoat(coat) : '', empty: drained >= 0 } });
}

/** The next piece comes into the sink. */
function bring(world: World, at: number) {
  'worklet';
  const { coat } = world;
  const piece = pieceAt(at);
  world.at = at;
  settleCoat(coat, FOAM, 0, 0, 1);
  settleCoat(coat, WET, 0, 0, 1);
  if (typeof piece === 'number') dirty(world, (31 * world.stack + 7 * piece + 3) % 1000);
  else settleCoat(coat, GREASE, 0, 0, 1);
  Object.assign(world, {
    greased: coat.sums[GREASE],
    clean: 0,
    lifted: -1,
    angle: 0,
    spin: 0,
    came: 0,
    aside: -1,
    round: 0,
    song: 0,
    sung: 0,
  });
  world.bare = piece === undefined;
  if (piece === 'pan') world.pan = newPan(at > 2 ? 1 : 0);
}

/** Foam makes way for what is to be taken hold of: in which direction that is. */
const clearOf = ({ bare, at, pan }: World) => {
  'worklet';
  const open = bare ? RING : pieceAt(at) === 'pan' && pan.soaked === 1 ? pan.edge : undefined;
  return open && Math.atan2(open.y, open.x);
};

export function newWorld(kept: Kept, place: Place, still: boolean): World {
  const lumps: Lump[] = [];
  const stack = Math.max(0, Math.floor(kept.stack) || 0);
  const seed = 11 + stack;
  const chance = { seed };
  // foam keeps together in a few clouds, high in the middle
  for (let n = 0; n < 84; n++) {
    const cloud = n % 4;
    const aside = rand(chance) + rand(chance) - 1;
    const turn = [2.35, 3.7, 0.55, 5.2][cloud] + aside * [0.5, 0.26, 0.4, 0.22][cloud];
    lumps.push({
      turn,
      out: 156 + 20 * rand(chance),
      size: (9 + 13 * rand(chance)) * (1.1 - 0.7 * Math.abs(aside)),
      pace: 0,
      own: rand(chance),
    });
  }
  const world: World = {
    place: { ...place, still },
    stack,
    at: 0,
    pan: newPan(0),
    came: 0,
    aside: -1,
    helped: undefined,
    noted: 0,
    idle: 0,
    coat: newCoat(2 * PLATE, 2 * PLATE, COLS),
    angle: 0,
    spin: 0,
    tip: { x: 0, y: 0, vx: 0, vy: 0 },
    hands: [],
    drops: [],
    bubbles: [],
    lumps,
    round: 0,
    song: 0,
    sung: 0,
    clean: 0,
    greased: 0,
    lifted: -1,
    bare: false,
    ring: { ...RING, held: -1 },
    drained: -1,
    level: 1,
    lost: { turn: 0.7, out: 118, lie: 0.4, pace: 0 },
    row: 0,
    seed,
    events: [],
  };
  bring(world, clamp(Math.floor(kept.at) || 0, 0, ORDER.length));
  world.came = 9;
  const open = clearOf(world);
  for (const lump of lumps) {
    const off = open === undefined ? 9 : turnBetween(open, lump.turn);
    if (Math.abs(off) < SHIES) lump.turn += 2 * ((off < 0 ? -SHIES : SHIES) - off);
  }
  if (world.bare) world.pan.off = 9;
  if (kept.soil && typeof pieceAt(world.at) === 'number') unpackLess(world.coat, kept.soil, GREASE);
  if (kept.empty && world.bare) Object.assign(world, { drained: 12, level: 0, lumps: [], lost: { ...ON_DRAIN, pace: 0 } });
  return world;
}

function fling(world: World, x: number, y: number, vx: number, vy: number, soil?: Soil) {
  'worklet';
  if (world.drops.length > 46 || world.place.still) return;
  const size = 1.6 + 3.6 * rand(world) ** 2;
  world.drops.push({ x, y, vx, vy, high: 14, up: 60 + 130 * rand(world), size, soil });
}

function pullPlug(world: World) {
  'worklet';
  if (world.drained >= 0 || !world.bare) return;
  world.drained = 0;
  world.hands = [];
  world.events.push({ what: 'plug' });
  keepDish(world);
}

/** Takes the clean plate to the rack. */
function liftPlate(world: World) {
  'worklet';
  world.lifted = 0;
  world.hands = [];
  for (let n = 0; n < 14; n++) fling(world, 250 * (rand(world) - 0.5), 160 * (rand(world) - 0.5), 30 * (rand(world) - 0.5), 40);
}

/** Where it is knocked on, chocolate breaks, along crooked lines, and springs off. */
function knock(world: World, x: number, y: number) {
  'worklet';
  const { coat, angle } = world;
  if (world.clean > 0 || Math.hypot(x, y) > PLATE || soilAt(world, x, y) !== 'chocolate') return;
  const [c, s] = [Math.cos(angle), Math.sin(angle)];
  const [px, py] = [c * x + s * y, c * y - s * x];
  const crooked = 6.28 * rand(world);
  let broken = 0;
  for (let row = 0; row < COLS; row++) {
    for (let col = 0; col < COLS; col++) {
      const [dx, dy] = [(col + 0.5) * CELL - PLATE - px, (row + 0.5) * CELL - PLATE - py];
      const far = Math.hypot(dx, dy);
      if (far > BREAKS || look(coat, col, row, GREASE) === 0 || soilAt(world, px + dx, py + dy) !== 'chocolate') continue;
      const corner = Math.abs((((5 * (Math.atan2(dy, dx) + crooked)) / 6.283 + 10) % 1) - 0.5);
      if (far > BREAKS * (0.66 + 0.68 * corner)) continue;
      broken++;
      put(coat, col, row, GREASE, 0);
    }
  }
  if (broken < 4) return;
  for (let n = 0; n < 9; n++) {
    const way = 6.28 * rand(world);
    const fast = 60 + 150 * rand(world);
    fling(world, x + 24 * Math.cos(way), y + 24 * Math.sin(way), fast * Math.cos(way), fast * Math.sin(way), 'chocolate');
  }
  world.tip.vx += x / PLATE;
  world.tip.vy += y / PLATE;
  world.events.push({ what: 'cracks' });
}

const down = ({ place }: World, px: number, py: number) => {
  'worklet';
  return { x: (px - place.x) / place.scale, y: (py - place.y) / place.scale / LEAN };
};

/** Where the plates stand in the rack, from its middle. */
export const slotAt = (n: number) => {
  'worklet';
  return -154 + 43.5 * n;
};

export function touchDish(world: World, id: number, px: number, py: number) {
  'worklet';
  const { place, hands, ring, at } = world;
  const { x, y } = down(world, px, py);
  world.helped = undefined;
  // what stands in the rack rings when it is touched
  const n = Math.round((x + 154) / 43.5);
  if (Math.abs(py - place.rack) < 66 * place.scale && n >= 0 && n < racked(at)) {
    world.events.push({ what: 'rings', n, ware: wareOf(world.stack, n) });
    return;
  }
  if (world.drained > 10.4 && Math.hypot(x, y - 36) < 70) {
    world.lost.pace = 11;
    world.events.push({ what: 'found', lost: lostIn(world.stack) });
  }
  if (world.lifted >= 0 || world.drained >= 0 || world.aside >= 0) return;
  if (world.bare) {
    if (Math.hypot(x - ring.x, y - ring.y) < 56) ring.held = id;
    return;
  }
  if (pieceAt(at) === 'pan') touchPan(world.pan, id, x, y);
  else knock(world, x, y);
  const lip = pieceAt(at) !== 'pan' && wareNow(world) === 'glass' && atLip({ x, y });
  hands.push({ id, x, y, toX: x, toY: y, travel: 0, lip });
}

export function moveDish(world: World, id: number, px: number, py: number) {
  'worklet';
  const { ring } = world;
  const { x, y } = down(world, px, py);
  if (ring.held === id) {
    ring.x = x;
    ring.y = y;
    // the chain is taut, and the plug gives way
    if (Math.hypot(x - RING.x, y - RING.y) > 52) pullPlug(world);
    return;
  }
  movePan(world.pan, id, x, y);
  const hand = world.hands.find((one) => one.id === id);
  if (!hand) return;
  hand.toX = x;
  hand.toY = y;
}

export function leaveDish(world: World, id: number) {
  'worklet';
  leavePan(world.pan, id);
  if (world.hands.some((hand) => hand.id === id)) {
    world.hands = world.hands.filter((hand) => hand.id !== id);
    keepDish(world);
  }
  if (world.ring.held !== id) return;
  world.ring.held = -1;
  if (world.drained < 0) Object.assign(world.ring, RING);
}

const HELPER = -7;

/** For somebody who can't see the sink: a hand does what is to be done now. */
export function helpDish(world: World) {
  'worklet';
  if (world.lifted >= 0 || world.aside >= 0 || world.hands.length > 0) return;
  if (world.bare) {
    pullPlug(world);
    return;
  }
  world.helped = 0;
  if (pieceAt(world.at) === 'pan') touchPan(world.pan, HELPER, 90, 70);
  world.hands.push({ id: HELPER, x: 100, y: 0, toX: 100, toY: 0, travel: 0, lip: false });
}

function help(world: World, dt: number) {
  'worklet';
  if (world.helped === undefined) return;
  world.helped += dt;
  const t = world.helped;
  const hand = world.hands.find(({ id }) => id === HELPER);
  const over = pieceAt(world.at) === 'pan' ? t > 3 : world.clean > 0 || t > 30;
  if (!hand || over) {
    world.helped = undefined;
    leavePan(world.pan, HELPER);
    world.hands = world.hands.filter(({ id }) => id !== HELPER);
    keepDish(world);
    return;
  }
  const soil = soilAt(world, hand.x, hand.y);
  const far = (soil === 'tea' ? 0.66 : 1) * (66 + 58 * Math.sin(0.7 * t));
  // round and round where that helps, to and fro elsewhere
  const way = soil === 'berries' || soil === 'tea' ? 8 * t : 7 * Math.sin(1.1 * t) + t;
  hand.toX = soil === 'milk' ? 66 * Math.sin(0.9 * t) : far * Math.cos(way);
  hand.toY = soil === 'milk' ? 120 * Math.sin(6 * t) : far * Math.sin(way);
  if (pieceAt(world.at) !== 'pan' && Math.floor(4 * t) !== Math.floor(4 * (t - dt))) knock(world, hand.x, hand.y);
  movePan(world.pan, HELPER, 90 - 90 * t, 70 - 70 * t);
}

/** What has dried on drinks for as long as a sponge is over it, however little that moves. Says how soft it is there, from 0 to 1. */
function soak({ coat, events }: World, way: Way, dt: number) {
  'worklet';
  const [col, row] = [Math.floor(way.x2 / CELL), Math.floor(way.y2 / CELL)];
  const before = look(coat, col, row, WET);
  rub(coat, WET, way, REACH + 24, 255, 1 - Math.exp(-2.4 * dt));
  const now = look(coat, col, row, WET);
  if (look(coat, col, row, GREASE) < 60) return 1;
  rub(coat, FOAM, way, REACH + 20, 190, 1 - Math.exp(-3 * dt));
  if (before < 190 && now >= 190) events.push({ what: 'softens' });
  return now / 255;
}

/** In a cup only a sponge that goes round gets hold, and the cup rocks onto its handle each time. Says how well it goes, from 0 to 1. */
function goesRound(world: World, from: Spot, to: Spot, dt: number) {
  'worklet';
  const turned = (from.x * to.y - from.y * to.x) / (to.x * to.x + to.y * to.y + 500) / dt;
  world.round = lerp(world.round, clamp(turned, -16, 16), 1 - Math.exp(-3 * dt));
  const past = (at: Spot) => 0.9 * at.y - 0.43 * at.x;
  if (to.x > 20 && past(from) * past(to) < 0) world.events.push({ what: 'rocks' });
  return smoothstep(1, 3.6, Math.abs(world.round));
}

/** The sponge takes the plate along, and wipes where it slips over it. */
function scrub(world: World, hand: Hand, before: number, dt: number) {
  'worklet';
  const { coat, angle } = world;
  const near = 1 - Math.exp(-38 * dt);
  const x = lerp(hand.x, hand.toX, near);
  const y = lerp(hand.y, hand.toY, near);
  const vx = (x - hand.x) / dt;
  const vy = (y - hand.y) / dt;
  const ware = wareNow(world);
  const from = touchedAt(ware, hand);
  const to = touchedAt(ware, { x, y });
  const far = Math.hypot(to.x, to.y);
  // a finger that comes down from the lip of a dirty glass wipes it like any other
  if (hand.lip && world.clean === 0 && !atLip({ x, y })) hand.lip = false;
  if (hand.lip) {
    const much = atLip({ x, y }) ? smoothstep(20, 190, Math.hypot(vx, vy)) : 0;
    world.song = lerp(world.song, much, 1 - Math.exp(-3.4 * dt));
  } else if (far < PLATE + 12) {
    const round = far > 1 ? (x * vy - y * vx) / far : 0;
    const slip = round - world.spin * far;
    // soapy: it drives well and hardly brakes
    const soil = soilAt(world, x, y);
    // berries are light and slippery: one flick, and it whirls
    const light = soil === 'berries' && world.clean === 0 ? 5 : 1;
    const grip = light * (slip * world.spin < 0 ? 0.22 : 1);
    if (ware === 'plate') world.spin += grip * clamp(slip, -700, 700) * (far / PLATE) * 0.021 * dt;
    const [c0, s0, c1, s1] = [Math.cos(before), Math.sin(before), Math.cos(angle), Math.sin(angle)];
    const way = {
      x1: c0 * from.x + s0 * from.y + PLATE,
      y1: c0 * from.y - s0 * from.x + PLATE,
      x2: c1 * to.x + s1 * to.y + PLATE,
      y2: c1 * to.y - s1 * to.x + PLATE,
    };
    const path = Math.hypot(way.x2 - way.x1, way.y2 - way.y1);
    const upright = path > 0 ? Math.abs(way.y2 - way.y1) / path : 0;
    const wet =
      world.clean > 0
        ? 1
        : soil === 'egg'
          ? soak(world, way, dt)
          : soil === 'chocolate'
            ? 0.3
            : soil === 'tea'
              ? 0.26 + 0.74 * goesRound(world, from, to, dt)
              : soil === 'milk'
                ? 0.2 + 0.8 * smoothstep(0.5, 0.85, upright)
                : 1;
    if (path > 0.2) {
      const yields = soil === 'berries' ? 0.65 : 0.04 + 0.96 * wet * wet;
      // a sponge fills a cup, and wipes its near wall too, which is hardly seen
      const gone = rub(coat, GREASE, way, ware === 'cup' ? REACH + 16 : REACH, 0, 1 - Math.exp((-path * yields) / 36));
      if (world.clean === 0) rub(coat, FOAM, way, REACH, 70 + 70 * rand(world), 1 - Math.exp(-path / 50));
      else rub(coat, FOAM, way, REACH + 3, 0, 0.3);
      hand.travel += path;
      if (path > 9 && rand(world) < 0.3)
        fling(world, x, y, 0.3 * vx + 90 * (rand(world) - 0.5), 0.3 * vy + 90 * (rand(world) - 0.5), gone > 2 ? soil : undefined);
    }
    if (path > 5 && world.bubbles.length < 6 && rand(world) < 0.012)
      world.bubbles.push({ x, y: y - 20, size: 7 + 15 * rand(world) ** 1.6, age: 0, lasts: 3 + 4 * rand(world) });
    // a cup stands on a small foot
    const leans = ware === 'cup' ? 26 : 9;
    world.tip.vx += clamp(to.x / PLATE, -1, 1) * leans * dt;
    world.tip.vy += clamp(to.y / PLATE, -1, 1) * leans * dt;
    if (hand.travel > 70 && world.events.length < 8) {
      world.events.push({ what: 'rub', pace: path / dt, clean: 1 - coat.sums[GREASE] / world.greased, dry: wet < 0.5 });
      hand.travel = 0;
    }
  }
  hand.x = x;
  hand.y = y;
}

/** Suds run off by themselves, the faster it spins; a few rows at a time. */
function rinse(world: World, dt: number) {
  'worklet';
  const { coat, spin } = world;
  const { cells, cols, rows, sums } = coat;
  const away = Math.round(5 + Math.min(16, 2.6 * Math.abs(spin)) + (world.clean > 0 ? 12 : 0));
  // the last of it swims off, sooner where it is left alone
  const last = sums[GREASE] < LAST * world.greased ? (world.idle > 1 ? 12 : 2) : 0;
  const floats = Math.max(last, world.song > 0.2 ? 12 * world.song : 0);
  const flung = Math.max(floats, (Math.abs(spin) - 5) * 0.9);
  const whirls = Math.max(0, Math.abs(spin) - WHIRLS);
  const [well, rim] = soilsOf(world.stack, racked(world.at));
  for (let n = Math.round(360 * dt); n > 0; n--) {
    world.row = (world.row + 1) % rows;
    for (let at = 4 * world.row * cols + FOAM, end = at + 4 * cols; at < end; at += 4) {
      const loose = cells[at - 1];
      if (loose > 0 && (flung > 0 || whirls > 0)) {
        // what has come loose flies off a quick plate by itself, and berries do so at once: those farthest out first
        const x = (((at >> 2) % cols) + 0.5) * CELL - PLATE;
        const y = (world.row + 0.5) * CELL - PLATE;
        const soil = x * x + y * y < WELL * WELL ? well : rim;
        const off = soil === 'berries' ? whirls * (3 + (3 * Math.hypot(x, y)) / PLATE) : soil === 'fat' ? flung : 0;
        cells[at - 1] = Math.max(0, loose - Math.ceil(Math.max(floats, soil !== 'berries' && loose >= 200 ? 0 : off)));
        sums[GREASE] += cells[at - 1] - loose;
      }
      if (cells[at] === 0) continue;
      const next = Math.max(0, cells[at] - away);
      sums[FOAM] += next - cells[at];
      cells[at] = next;
    }
  }
}

/** All that swims circles the drain, faster and faster, until it is gone. */
function drain(world: World, dt: number) {
  'worklet';
  const { lumps, lost } = world;
  const before = world.drained;
  world.drained += dt;
  world.level = 1 - smoothstep(0.4, 9.5, world.drained) ** 0.9;
  const pull = smoothstep(0, 2.5, world.drained);
  for (const lump of lumps) {
    const wall = 28 + 150 * Math.sqrt(world.level);
    // each is caught at its own time, so that a cloud is drawn out into a thread
    const own = 0.55 + 0.9 * lump.own;
    const wanted = pull * own * Math.min(7, 0.35 + 5200 / (lump.out * lump.out + 500));
    lump.pace = lerp(lump.pace, wanted, 1 - Math.exp(-2 * dt));
    lump.turn += lump.pace * dt;
    const inwards = pull * own * (7 + 1500 / (lump.out + 30));
    lump.out = Math.max(0, Math.min(lump.out - inwards * dt, Math.max(lump.out - 90 * dt, wall)));
    lump.size = Math.max(0, lump.size - (lump.out < 18 ? 26 : 0.9 * pull) * dt);
  }
  if (lumps.some(({ size }) => size <= 0)) world.lumps = lumps.filter(({ size }) => size > 0);
  const rest = smoothstep(0.12, 0, world.level);
  lost.pace = lerp(lost.pace, pull * (1 - rest) * (0.4 + 1900 / (lost.out * lost.out + 700)), 1 - Math.exp(-2.4 * dt));
  lost.turn += lost.pace * dt;
  lost.lie += 1.25 * lost.pace * dt;
  lost.out = Math.max(ON_DRAIN.out, lost.out - pull * (1 - rest) * 13 * dt);
  // the hollow of the drain draws it to where it will be found the next time
  const settles = rest * smoothstep(0.9, 0, lost.pace) * (1 - Math.exp(-3 * dt));
  lost.turn += settles * turnBetween(lost.turn, ON_DRAIN.turn);
  lost.lie += settles * turnBetween(lost.lie, ON_DRAIN.lie);
  // the last of the water gurgles, and the drain blows bubbles
  if (before > 8.4 && before < 10.6 && world.bubbles.length < 9 && rand(world) < 0.09) {
    world.bubbles.push({ x: 16 * (rand(world) - 0.5), y: 22, size: 6 + 15 * rand(world) ** 1.5, age: 0, lasts: 2 + 3 * rand(world) });
  }
  if (Math.floor(4 * before) !== Math.floor(4 * world.drained) && before < 8.4) world.events.push({ what: 'whirl' });
  if (before < 8.6 && world.drained >= 8.6) world.events.push({ what: 'gurgle' });
  if (before < 9.4 && world.drained >= 9.4) world.events.push({ what: 'found', lost: lostIn(world.stack) });
  if (before < 10.4 && world.drained >= 10.4) world.events.push({ what: 'empty' });
}

function rise(world: World, dt: number) {
  'worklet';
  for (const bubble of world.bubbles) {
    bubble.age += dt;
    bubble.y -= (16 + 160 / bubble.size) * dt * Math.min(1, 0.4 + bubble.age);
    bubble.x += 11 * Math.sin(1.3 * bubble.age + bubble.size) * dt;
  }
  if (!world.bubbles.some(({ age, lasts }) => age > lasts)) return;
  world.bubbles = world.bubbles.filter(({ age, lasts }) => age <= lasts);
  world.events.push({ what: 'pop' });
}

/** The pan: dry it holds, soaked all of it comes off in one sheet. Then it stands aside. */
function fry(world: World, dt: number) {
  'worklet';
  const { pan, events, hands, at } = world;
  stepPan(pan, dt);
  for (const what of pan.events) events.push({ what });
  pan.events = [];
  for (const hand of hands) {
    hand.x = hand.toX;
    hand.y = hand.toY;
  }
  if (world.aside < 0 && ((pan.soaked < 1 && pan.tried > 0.7 && !pan.hand) || pan.off > 1.5)) {
    world.aside = 0;
    world.hands = [];
    events.push({ what: pan.soaked < 1 ? 'soaks' : 'bare' });
  }
  if (world.aside < 0) return;
  world.aside += dt;
  if (world.aside < ASIDE) return;
  bring(world, at + 1);
  keepDish(world);
}

/** A wet finger goes round the lip of a glass: it sings, and shakes off what has dried on it. */
function sing(world: World, came: number, dt: number) {
  'worklet';
  if (!world.hands.some(({ lip }) => lip)) world.song *= Math.exp(-2.2 * dt);
  if (world.song < 0.05) return;
  if (world.clean > 0) world.sung += dt;
  if (Math.floor(12 * came) !== Math.floor(12 * world.came)) world.events.push({ what: 'sings', much: world.song });
  if (world.clean === 0 && rand(world) < 9 * world.song * dt)
    fling(world, 130 * (rand(world) - 0.5), 200 * (rand(world) - 0.5), 60 * (rand(world) - 0.5), 30, 'milk');
}

function tick(world: World, dt: number) {
  'worklet';
  const { coat, tip, drops, lumps } = world;
  rise(world, dt);
  if (world.drained >= 0) return drain(world, dt);
  const came = world.came;
  world.came += dt;
  world.noted += dt;
  if (came < COMES && world.came >= COMES && !world.bare) {
    world.events.push({ what: 'lands' });
    // it lands with a whirl, and shows what that does to berries
    if (pieceAt(world.at) !== 'pan' && soilAt(world, PLATE, 0) === 'berries' && !world.place.still) world.spin = 5;
  }
  if (world.lifted >= 0) {
    const since = world.lifted;
    world.lifted += dt;
    if (since < LIFT && world.lifted >= LIFT) {
      world.events.push({ what: 'clink', n: racked(world.at), ware: wareNow(world) });
      bring(world, world.at + 1);
      keepDish(world);
      return;
    }
  }
  world.idle = world.hands.length ? 0 : world.idle + dt;
  help(world, dt);
  if (pieceAt(world.at) === 'pan') fry(world, dt);
  const before = world.angle;
  world.angle += world.spin * dt;
  const plate = typeof pieceAt(world.at) === 'number' && world.lifted < 0;
  if (plate) for (const hand of world.hands) scrub(world, hand, before, dt);
  world.spin = clamp(world.spin * Math.exp((world.clean > 0 ? -1 : -0.34) * dt), -13, 13);
  if (Math.abs(world.spin) < 0.02 && world.hands.length === 0 && (world.clean === 0 || Math.cos(world.angle) > 0.999)) world.spin = 0;
  rinse(world, dt);
  sing(world, came, dt);

  if (world.clean > 0) {
    world.clean += dt;
    // a clean plate comes to rest with its picture upright
    if (world.hands.length === 0)
      world.spin -= (1.6 * Math.sin(world.angle) + 0.5 * world.spin * smoothstep(2, 0.5, Math.abs(world.spin))) * dt;
    // it is looked at, and then goes to the others
    const held = world.hands.length > 0;
    // a glass waits a little for somebody who lets it sing
    const looked =
      wareNow(world) === 'glass'
        ? !held && (world.sung > 1 ? world.song < 0.1 : world.clean > (world.stack ? 3.5 : 6))
        : world.clean > (held ? 4 : 1.7);
    if (plate && looked && (Math.abs(world.spin) < 1.2 || world.clean > 5)) liftPlate(world);
  } else if (plate && coat.sums[GREASE] < ENOUGH * world.greased) {
    settleCoat(coat, GREASE, 0, 0, 1);
    world.clean = dt;
    world.events.push({ what: wareNow(world) === 'glass' ? 'glass' : 'clean' });
  }

  // it floats: pushed down at its edge, it rocks
  for (const side of ['x', 'y'] as const) {
    const v = side === 'x' ? 'vx' : 'vy';
    tip[v] += (-70 * tip[side] - 5 * tip[v]) * dt;
    tip[side] += tip[v] * dt;
  }

  // a quick plate throws off what is wet
  const berries = plate && world.clean === 0 && soilAt(world, PLATE, 0) === 'berries';
  const quick = Math.abs(world.spin) - (berries ? WHIRLS : 4);
  if (quick > 0 && plate && Math.floor(4 * came) !== Math.floor(4 * world.came)) world.events.push({ what: 'turns', pace: quick });
  if (quick > 0 && coat.sums[FOAM] + coat.sums[GREASE] > 60000 && rand(world) < 0.12 * quick) {
    const way = 6.283 * rand(world);
    const speed = 0.5 * world.spin * PLATE;
    const [c, s] = [Math.cos(way), Math.sin(way)];
    fling(
      world,
      PLATE * c,
      PLATE * s,
      60 * c - speed * s,
      60 * s + speed * c,
      rand(world) < (berries ? 0.9 : 0.4) && coat.sums[GREASE] > 80000 ? soilAt(world, PLATE, 0) : undefined,
    );
    if (rand(world) < 0.1) world.events.push({ what: 'fling' });
  }
  for (const drop of drops) {
    drop.x += drop.vx * dt;
    drop.y += drop.vy * dt;
    drop.up -= 620 * dt;
    drop.high += drop.up * dt;
  }
  if (drops.some(({ high }) => high < 0)) world.drops = drops.filter(({ high }) => high >= 0);

  // the water around it goes along
  const open = clearOf(world);
  for (const lump of lumps) {
    const off = open === undefined ? 9 : turnBetween(open, lump.turn);
    const shies = Math.abs(off) < SHIES ? (off < 0 ? -1 : 1) * (0.1 + SHIES - Math.abs(off)) : 0;
    lump.pace = lerp(lump.pace, 0.08 * world.spin + shies, 1 - Math.exp(-1.2 * dt));
    lump.turn += lump.pace * dt;
  }
  if (world.hands.length > 0 && world.noted > 1.5) keepDish(world);
}

export function stepDish(world: World, dt: number) {
  'worklet';
  const parts = Math.ceil(55 * dt);
  for (let n = 0; n < parts; n++) tick(world, dt / parts);
}

/** Nothing moves any more. */
export function resting({
  hands,
  spin,
  drops,
  bubbles,
  tip,
  drained,
  coat,
  clean,
  came,
  lifted,
  aside,
  pan,
  lumps,
  ring,
  idle,
  greased,
  lost,
}: World) {
  'worklet';
  if (drained >= 0) return drained > 11 && !bubbles.length && lost.pace < 0.01 && Math.abs(turnBetween(lost.lie, ON_DRAIN.lie)) < 0.01;
  return (
    !hands.length &&
    spin === 0 &&
    !drops.length &&
    !bubbles.length &&
    came > 3 &&
    (idle > 12 || coat.sums[GREASE] === 0 || coat.sums[GREASE] > LAST * greased) &&
    lifted < 0 &&
    aside < 0 &&
    ring.held < 0 &&
    (pan.off === 0 || pan.off > 3) &&
    Math.abs(tip.vx) + Math.abs(tip.vy) < 0.01 &&
    coat.sums[FOAM] === 0 &&
    clean === 0 &&
    Math.abs(lumps[0]?.pace ?? 0) < 0.002
  );
}
