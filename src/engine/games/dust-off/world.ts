import type { SkShader } from '@shopify/react-native-skia';
import { clamp, hash01, smoothstep } from '@/kit/numbers/random';
import { type Bed, newBed } from './bed';
import { BENDS, LOW, SQUASH } from './clay';
import { type Dig, digAt } from './digs';
import { PITCH } from './form';
import { readSand } from './keep';
import { cleanLime, type Lime, newLime } from './lime';
import type { Place } from './places';
import { CELL, newSand, ripple, type Sand, tellRoof, tellSand } from './sand';
import { measure, type Vessel } from './vessel';

/** A grain or a flake on its way. Its kind tells its picture. */
export type Bit = {
  x: number;
  y: number;
  z: number;
  vx: number;
  vy: number;
  vz: number;
  turn: number;
  size: number;
  kind: number;
  life: number;
};

/** Where a dig goes on: `sand` as text, flakes that are off, and how far it is turned. `free` ones stand on their dish. */
export type Kept = { round: number; sand: string; off: number[]; turn: number; joined: boolean; free: boolean; runs: boolean };
export const FIRST: Kept = { round: 0, sand: '', off: [], turn: 1.2, joined: false, free: false, runs: false };

export type DigEvent =
  | { what: 'brush'; pace: number; sand: number; clay: number }
  | { what: 'turns'; pace: number }
  | { what: 'flake'; size: number }
  | { what: 'kept'; kept: Partial<Kept> }
  | { what: 'whirl'; pace: number }
  | { what: 'step'; high: number }
  | { what: 'bare' | 'joins' | 'free' | 'stands' | 'flick' | 'runs' | 'scarab' };

/** Who lives in the sand. */
export type Scarab = {
  x: number;
  y: number;
  way: number;
  /** Seconds that it still runs. */
  runs: number;
  /** From 0, in the sand, to 1, upon it. */
  out: number;
  /** How high the sand lay over it when it dug itself in. */
  roof: number;
  steps: number;
};

export type World = {
  place: Place;
  dig: Dig;
  vessel: Vessel;
  shape: { foot: number; radii: Float32Array };
  sand: Sand;
  /** Its body as the sand meets it, and the cells in which it lies high; the handles move as it turns. */
  body: Float32Array;
  over: number[];
  lime: Lime;
  /** The crust as its shader sees it, painted when it is drawn. */
  crust?: SkShader;
  bed: Bed;
  bits: Bit[];
  brush: {
    x: number;
    y: number;
    toX: number;
    toY: number;
    /** From 0, lying at home, to 1, in the hand. */
    held: number;
    down: boolean;
    /** Where it goes, and how fast, in points a second. */
    wayX: number;
    wayY: number;
    speed: number;
    /** Sand that it carries. */
    load: number;
    /** How far its hairs are bent, from 0 to 1. */
    bend: number;
    /** Where its handle points, clockwise from upwards. */
    turn: number;
  };
  /** The one finger that counts, and what it does. */
  hand?: { id: number; does: 'brushes' | 'turns' | 'carries'; x: number; y: number; pace: number };
  /** A handle that came off: where it lies, seen by the vessel, and how far it has gone back to its place. */
  loose: { x: number; y: number; joined: number };
  scarab: Scarab;
  /** How far the vessel is turned around its axis, how fast it turns, and where it turns by itself. In radians. */
  turn: number;
  whirl: number;
  aim: number | undefined;
  /** The turn that the sand knows of. */
  settled: number;
  /** 1 while its handles are a blur. */
  spun: number;
  /** Seconds since it has been free; below 0 it is not. */
  free: number;
  ran: boolean;
  ticks: number;
  /** What there is to hear: sand that moves, and hairs on bare clay. */
  rustle: number;
  hollow: number;
  /** Seconds without a hand, and until sand slides again and the dig is kept. */
  idle: number;
  /** Seconds in which a brush that looks for the rest has found none of it. */
  vain: number;
  owed: number;
  unkept: number;
  /** How much of the vessel is still under sand, from 1 to 0. */
  buried: number;
  /** What is left and would be looked for, in the tray. */
  hint: { x: number; y: number } | undefined;
  time: number;
  dice: number;
  still: boolean;
  events: DigEvent[];
};

/** How the brush lies at home. */
export const LYING = 1.5;
/** Seconds from the last grain until the find stands. */
export const RISES = 1.5;
/** Where a handle lies that has come off, as the vessel sees it. */
const LIES = { x: 96, y: -142 };

/** Chance from a counter: the same at every playing. */
export function chance(world: { dice: number }) {
  'worklet';
  world.dice = (world.dice + 1) % 9973;
  return hash01(world.dice);
}

/** Both handles' middle lines as they are seen: right, up, and towards the eye. */
export function handsOf({ vessel, turn, loose }: Pick<World, 'vessel' | 'turn' | 'loose'>) {
  'worklet';
  const [sin, cos] = [Math.sin(PITCH), Math.cos(PITCH)];
  const { handle, single } = vessel;
  const hands: number[] = [];
  const seat = smoothstep(0, 1, loose.joined);
  const [midFar, midY] = [(handle[1][0] + handle[3][0]) / 2, (handle[0][1] + handle[2][1]) / 2];
  for (let side = 0; side < 2; side++) {
    for (const [far, y] of handle) {
      if (side && single) {
        hands.push(9999, 9999, 0);
        continue;
      }
      const angle = side * Math.PI - turn;
      const z = far * Math.cos(angle);
      const at = [far * Math.sin(angle), y * cos - z * sin, z * cos + y * sin];
      if (side && seat < 1) {
        at[0] += (1 - seat) * (loose.x + far - midFar - at[0]);
        at[1] += (1 - seat) * (loose.y + y - midY - at[1]);
        at[2] += (1 - seat) * (30 - at[2]);
      }
      hands.push(at[0], at[1], at[2]);
    }
  }
  return hands;
}

/** A soft curve through both handles' four places, each in `BENDS` places. */
export function bendHands(hands: readonly number[]) {
  'worklet';
  const bent: number[] = [];
  for (let side = 0; side < 2; side++) {
    for (let n = 0; n < BENDS; n++) {
      const way = (3 * n) / (BENDS - 1);
      const part = Math.min(2, Math.floor(way));
      const t = way - part;
      for (let axis = 0; axis < 3; axis++) {
        const at = (knot: number) => hands[12 * side + 3 * clamp(knot, 0, 3) + axis];
        const [a, b, c, d] = [at(part - 1), at(part), at(part + 1), at(part + 2)];
        bent.push(b + 0.5 * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a))));
      }
    }
  }
  return bent;
}

/** What each of both bent handles covers: left, low, right and high. */
export function reachOf(bent: readonly number[], thick: number) {
  'worklet';
  const reach: number[] = [];
  for (let side = 0; side < 2; side++) {
    let [left, low, right, high] = [9999, 9999, -9999, -9999];
    for (let i = 3 * BENDS * side; i < 3 * BENDS * (side + 1); i += 3) {
      left = Math.min(left, bent[i]);
      right = Math.max(right, bent[i]);
      low = Math.min(low, bent[i + 1]);
      high = Math.max(high, bent[i + 1]);
    }
    const wide = 1.2 * thick; // they are thicker at their ends
    reach.push(left - wide, low - wide, right + wide, high + wide);
  }
  return reach;
}

/** A place in the tray as the vessel sees it: right and up from its middle. */
export function onThing({ thing }: Place, x: number, y: number) {
  'worklet';
  const [dx, dy] = [(x - thing.x) / thing.scale, (y - thing.y) / thing.scale];
  const [cos, sin] = [Math.cos(thing.turn), Math.sin(thing.turn)];
  return { x: dx * cos + dy * sin, y: dx * sin - dy * cos };
}

/** And back. */
export function inTray({ thing }: Place, x: number, y: number) {
  'worklet';
  const [cos, sin] = [Math.cos(thing.turn), Math.sin(thing.turn)];
  return { x: thing.x + thing.scale * (x * cos + y * sin), y: thing.y + thing.scale * (x * sin - y * cos) };
}

/** How high its body rises into the sand, for each cell. */
function bodyIn({ cols, rows }: Sand, { thing }: Place, { foot, radii }: World['shape']) {
  const [sin, cos] = [Math.sin(PITCH), Math.cos(PITCH)];
  const { scale } = thing;
  const [along, aside] = [Math.cos(thing.turn) / scale, Math.sin(thing.turn) / scale];
  const body = new Float32Array(cols * rows).fill(-99);
  // as in `onThing`, but without an object for each of ten thousand cells: the dig has to open at once
  for (let row = 0; row < rows; row++) {
    const dy = row * CELL - thing.y;
    for (let col = 0; col < cols; col++) {
      const dx = col * CELL - thing.x;
      const x = dx * along + dy * aside;
      const y = (dx * aside - dy * along + 16) / cos;
      const r = y > foot ? (radii[Math.round(y) - foot] ?? 0) : 0;
      if (r > Math.abs(x)) body[row * cols + col] = SQUASH * scale * (Math.sqrt(r * r - x * x) * cos + Math.max(y, LOW) * sin);
    }
  }
  return body;
}

/** Tells the sand where the vessel is. Its handles move as it turns. */
export function settleThing(world: World) {
  'worklet';
  const { sand, place, vessel, body } = world;
  const { solid, cols, rows } = sand;
  const { scale } = place.thing;
  solid.set(body);
  const hands = handsOf(world);
  const { thick } = vessel;
  for (let i = 0; i < 7; i++) {
    if (i === 3 || hands[3 * i] > 999) continue;
    const a = inTray(place, hands[3 * i], hands[3 * i + 1]);
    const b = inTray(place, hands[3 * i + 3], hands[3 * i + 4]);
    const [az, bz] = [hands[3 * i + 2], hands[3 * i + 5]];
    const [wx, wy] = [b.x - a.x, b.y - a.y];
    const long = Math.max(0.01, wx * wx + wy * wy);
    const reach = thick * scale;
    const [left, right] = [Math.floor((Math.min(a.x, b.x) - reach) / CELL), Math.ceil((Math.max(a.x, b.x) + reach) / CELL)];
    const [top, low] = [Math.floor((Math.min(a.y, b.y) - reach) / CELL), Math.ceil((Math.max(a.y, b.y) + reach) / CELL)];
    for (let row = Math.max(0, top); row <= Math.min(rows - 1, low); row++) {
      for (let col = Math.max(0, left); col <= Math.min(cols - 1, right); col++) {
        const [dx, dy] = [col * CELL - a.x, row * CELL - a.y];
        const along = clamp((dx * wx + dy * wy) / long, 0, 1);
        const [ox, oy] = [dx - along * wx, dy - along * wy];
        const up = reach * reach - ox * ox - oy * oy;
        if (up <= 0) continue;
        const high = SQUASH * (scale * (az + along * (bz - az)) + Math.sqrt(up));
        const n = row * cols + col;
        if (high > solid[n]) solid[n] = high;
      }
    }
  }
}

export function newWorld(kept: Kept, place: Place, still = false): World {
  const round = Math.max(0, Math.floor(kept.round) || 0);
  const dig = digAt(round);
  const { vessel } = dig;
  const { tray, thing } = place;
  const shape = measure(vessel);
  const deep = SQUASH * thing.scale * 118;
  const sand = newSand(tray.width, tray.height, (x, y) => {
    const far = Math.hypot((x - thing.x) / (0.62 * tray.width), (y - thing.y) / (0.6 * tray.height));
    return deep * (0.98 - 0.58 * smoothstep(0.42, 1.1, far)) + ripple(x + 90 * round, y);
  });
  const body = bodyIn(sand, place, shape);
  const over: number[] = [];
  for (let n = 0; n < body.length; n++) if (body[n] >= 12) over.push(n);
  const off = Array.isArray(kept.off) ? kept.off : [];
  const lime = newLime(round + 1, dig.lime, Boolean(dig.around), off);
  if (kept.free) cleanLime(lime);
  const joined = !dig.broken || kept.joined || kept.free;
  const world: World = {
    place,
    dig,
    vessel,
    shape,
    sand,
    body,
    over,
    lime,
    bed: newBed(sand.awake.length),
    bits: [],
    brush: {
      ...place.home,
      toX: place.home.x,
      toY: place.home.y,
      held: 0,
      down: false,
      wayX: 0,
      wayY: -1,
      speed: 0,
      load: 0,
      bend: 0,
      turn: LYING,
    },
    loose: { ...LIES, joined: joined ? 1 : 0 },
    scarab: { x: 0.66 * tray.width, y: 0.34 * tray.height, way: 0, runs: 0, out: 0, roof: 0, steps: 0 },
    turn: Number(kept.turn) || 0,
    whirl: 0,
    aim: undefined,
    settled: Number(kept.turn) || 0,
    spun: 0,
    free: kept.free ? RISES + 1 : -1,
    ran: Boolean(kept.runs),
    ticks: 0,
    rustle: 0,
    hollow: 0,
    idle: 0,
    vain: 0,
    owed: 0,
    unkept: 0,
    buried: 1,
    hint: undefined,
    time: 0,
    dice: 31 * round + 1,
    still,
    events: [],
  };
  tellRoof(sand, body);
  settleThing(world);
  // at first there is no more than a curve in the sand
  for (let n = 0; n < sand.heights.length; n++) sand.heights[n] = Math.max(sand.heights[n], sand.solid[n] + 3);
  tellSand(sand);
  if (typeof kept.sand === 'string') readSand(world, kept.sand);
  return world;
}
