import { approach, type Swing, swing, towards } from '@/kit/numbers/motion';
import { clamp, hash01, lerp, rand } from '@/kit/numbers/random';
import type { Table } from './hint';
import { around, type Kind, type Places, type Shape, wantsLight } from './house';
import { ROOF, roofHigh } from './looks';
import { LIVE_HERE } from './people';

export type Window = {
  /** Whether it is lit by the rules, and how bright it is: light takes its time to go. */
  on: boolean;
  glow: number;
  /** Neighbours answer a moment later. */
  wait: number;
  /** A hand rests where it would change this one. */
  asked: number;
  /** A loose contact, in seconds. */
  loose: number;
  /** Who lives there, and how far he jumps when somebody knocks. */
  who: number;
  hop: Swing;
  /** A candle's flame: to the right is more than 0. */
  lean: Swing;
};
export type Puff = { x: number; y: number; age: number; size: number };
type Grip = {
  finger: number;
  window: number;
  x: number;
  y: number;
  seconds: number;
  away: boolean;
  blown: boolean;
  /** What is moved besides a switch: the tower or a blind. */
  pulls?: 'tower' | 'blind';
};

/** `high` is from the street up, from 0 to 1. */
export type HouseEvent =
  | { what: 'tapped'; window: number }
  | { what: 'pulled'; window: number }
  | {
      what:
        | 'click'
        | 'echo'
        | 'back'
        | 'knock'
        | 'flicker'
        | 'duck'
        | 'blown'
        | 'blind'
        | 'turns'
        | 'over'
        | 'reads'
        | 'stays'
        | 'page'
        | 'stands';
      high: number;
      on?: boolean;
      /** It burns, or did. */
      fire?: boolean;
    };

export type World = Shape & {
  place: Places;
  candles: boolean;
  /** Whether a window is right when it is lit: in the morning. */
  goal: boolean;
  windows: Window[];
  /** The window with a blind, or -1, and how far that is down. */
  blind: number;
  pulled: Swing;
  down: boolean;
  /** How far a tower is turned, in radians. */
  turn: Swing;
  aim: number;
  puffs: Puff[];
  grips: Grip[];
  /** The house gives way to a knock. */
  shake: Swing;
  /** All is as it should be: no hand changes a window any more. */
  over: boolean;
  /** From the first dark moment to a sky full of stars; in the morning to the sun. */
  night: number;
  /** Who wants to finish the chapter, or -1; and how long the light stays off if somebody minds. */
  reader: number;
  minded: number;
  /** The only cat of the house: she goes where there is still light. */
  cat: number;
  /** In the flats somebody next to him wakes up, knocks, and goes back to bed: for so long since he began to read. */
  read: number;
  /** Houses that sleep already. In the newest somebody still reads: a tap, and he turns the page. */
  street: readonly Kind[];
  page: number;
  /** Windows that a hint means, and how bright they are shown. */
  meant: readonly number[];
  shown: number;
  /** So long the people go on with what they do after a touch. */
  awake: number;
  hurry: number;
  smoke: number;
  seconds: number;
  /** Who lives where. */
  family: number;
  seed: number;
  left: number;
  still: boolean;
  events: HouseEvent[];
};

const STEP = 1 / 120;
const AWAKE = 16;
const NIGHT_SECONDS = 4.2;
/** A finger that moves further than this does not mean a switch. */
const SLIP = 9;

export function newWorld(place: Places, table: Table, street: readonly Kind[], seed: number, done: boolean, still: boolean): World {
  const { kind, columns, rows, lit, blind = -1, down } = table;
  const first = Math.floor(LIVE_HERE.length * hash01(seed));
  const windows = lit.map(
    (on, n): Window => ({
      ...{ on, glow: on ? 1 : 0, wait: 0, asked: 0, loose: 0 },
      who: LIVE_HERE[(first + n * 3 + Math.floor(n / columns)) % LIVE_HERE.length],
      hop: { at: 0, speed: 0 },
      lean: { at: 0, speed: 0 },
    }),
  );
  const world: World = {
    ...{ kind, columns, rows, place, candles: kind === 'candles', goal: wantsLight(kind), windows },
    ...{ blind, down, pulled: { at: down ? 1 : 0, speed: 0 }, turn: { at: 0, speed: 0 }, aim: 0 },
    ...{ puffs: [], grips: [], shake: { at: 0, speed: 0 }, over: done, night: 0, reader: -1, minded: 0 },
    ...{ street, page: 0, meant: [], shown: 0, cat: Math.floor(lit.length * hash01(seed + 9)), read: done ? 9 : 0 },
    ...{ awake: AWAKE, hurry: 0, smoke: 0, seconds: 0, family: seed, seed, left: 0, still, events: [] },
  };
  if (done) {
    world.night = 1;
    world.reader = readerOf(world);
    if (world.goal) for (const one of windows) one.glow = 0;
  }
  return world;
}

function highOf({ rows, columns }: Shape, window: number) {
  'worklet';
  return 1 - Math.floor(window / columns) / Math.max(1, rows - 1);
}

/** On the third floor, or as high as the house goes; round a tower, where one can see him. */
function readerOf({ kind, rows, columns, family, turn }: World) {
  'worklet';
  const front = Math.round((-turn.at * columns) / (2 * Math.PI));
  const column = kind === 'tower' ? ((front % columns) + columns) % columns : Math.floor(columns * hash01(family + 5));
  return Math.max(0, rows - 3) * columns + column;
}

/** Where a window is on the plain wall; a tower's is wound up. */
export function middleOf({ place, columns }: Pick<World, 'place' | 'columns'>, window: number) {
  'worklet';
  return { x: place.x + ((window % columns) + 0.5) * place.cell, y: place.y + (Math.floor(window / columns) + 0.5) * place.cell };
}

function puff(world: World, x: number, y: number, size: number) {
  'worklet';
  if (world.puffs.length < 24) world.puffs.push({ x, y, age: 0, size });
}

function settled(world: World) {
  'worklet';
  world.over = world.windows.every(({ on }) => on === world.goal);
}

/** One click, then four softer ones. */
function flip(world: World, window: number) {
  'worklet';
  const { windows, events } = world;
  // somebody who hurries finds the contacts loose
  const loose = world.hurry > 3 && !world.still ? 0.5 : 0;
  let n = 0;
  for (const near of around(world, window)) {
    if (near === world.blind && world.down && near !== window) continue;
    const one = windows[near];
    one.on = !one.on;
    one.wait = n ? 0.07 + 0.035 * n : 0;
    one.loose = loose;
    events.push({ what: n ? 'echo' : 'click', high: highOf(world, near), on: one.on, fire: world.candles });
    n++;
  }
  if (loose) events.push({ what: 'flicker', high: highOf(world, window) });
  world.hurry += 1;
  settled(world);
}

/** Brings the house to how it is by the rules, after a step back or a move without a hand. */
export function show(world: World, lit: readonly boolean[], down: boolean) {
  'worklet';
  let n = 0;
  world.awake = AWAKE;
  for (let at = 0; at < lit.length; at++) {
    const one = world.windows[at];
    if (one.on === lit[at]) continue;
    one.on = lit[at];
    one.wait = 0.04 * n;
    world.events.push({ what: n ? 'echo' : 'click', high: highOf(world, at), on: one.on, fire: world.candles });
    n++;
  }
  if (world.down !== down) world.events.push({ what: 'blind', high: 0.5, on: down });
  world.down = down;
  settled(world);
}

export function face(world: World, window: number) {
  'worklet';
  if (world.kind !== 'tower') return;
  const to = (-2 * Math.PI * (window % world.columns)) / world.columns;
  const away = to - world.turn.at;
  world.aim = world.turn.at + Math.atan2(Math.sin(away), Math.cos(away));
}

/** Shows the windows that a hint means; a tower turns until the last of them is in front. */
export function point(world: World, meant: readonly number[]) {
  'worklet';
  world.meant = meant;
  if (meant.length) face(world, meant[meant.length > 1 ? Math.floor(meant.length / 2) : 0]);
}

function light(world: World, dt: number) {
  'worklet';
  const { windows, candles } = world;
  // the sun is up: all lamps go out at once, only his was forgotten
  const day = world.goal && world.night > 0.62;
  for (let n = 0; n < windows.length; n++) {
    const one = windows[n];
    one.wait = Math.max(0, one.wait - dt);
    one.loose = Math.max(0, one.loose - dt);
    const reads = n === world.reader && world.minded === 0;
    if (one.wait === 0) {
      const to = reads || (one.on && !day) ? 1 : 0;
      const before = one.glow;
      one.glow = approach(one.glow, to, dt, to ? (candles || reads ? 0.16 : 0.04) : candles ? 0.05 : 0.12);
      if (candles && before > 0.5 && one.glow <= 0.5) {
        const { x, y } = middleOf(world, n);
        for (let k = 0; k < 3; k++) puff(world, x + 5 * one.lean.at, y - 0.04 * world.place.cell - 5 * k, 0.5 + 0.2 * k);
      }
    }
    const grip = world.grips.find((held) => !held.away && held.seconds > 0.22 && around(world, held.window).includes(n));
    one.asked = approach(one.asked, grip && !candles && !world.over ? 1 : 0, dt, 0.09);
    swing(one.hop, 0, dt, 15, 0.4);
    if (candles) swing(one.lean, 0, dt, 11, 0.16);
  }
}

function knock(world: World, dt: number) {
  'worklet';
  const { kind, reader, columns, read } = world;
  if (kind !== 'flats' || reader < 0 || read >= 9) return;
  world.read = read + dt;
  const beside = (reader % columns) + 1 < columns ? reader + 1 : reader - 1;
  if (read < 1.6 && world.read >= 1.6) world.events.push({ what: 'stays', high: highOf(world, beside) });
  if (world.read > 1.6 && world.read < 3.4) world.windows[beside].glow = Math.max(world.windows[beside].glow, 0.92);
  for (const at of [2.1, 2.4, 2.7]) {
    if (read >= at || world.read < at) continue;
    world.windows[reader].hop.speed += 5;
    world.events.push({ what: 'knock', high: 0 });
  }
}

/** To the nearest window that is lit; in the end to whoever reads. */
function prowl(world: World) {
  'worklet';
  const { windows, cat, columns } = world;
  if (windows[cat].on || windows[cat].glow > 0.3) return;
  let nearest = 99;
  for (let n = 0; n < windows.length; n++) {
    if (windows[n].glow < 0.6) continue;
    const far = Math.abs((n % columns) - (cat % columns)) + Math.abs(Math.floor(n / columns) - Math.floor(cat / columns));
    if (far >= nearest) continue;
    nearest = far;
    world.cat = n;
  }
}

function sleep(world: World, dt: number) {
  'worklet';
  const done = world.over && world.windows.every(({ wait }) => wait === 0);
  if (done && world.night === 0) world.events.push({ what: 'over', high: 0, on: world.goal });
  const before = world.night;
  world.night = towards(world.night, done ? 1 : 0, dt / (done ? NIGHT_SECONDS : 0.7));
  if (!done) world.reader = -1;
  if (world.goal && world.night > 0.62 && world.reader < 0) world.reader = readerOf(world);
  if (world.night === 1 && before < 1) {
    if (world.reader < 0) world.reader = readerOf(world);
    world.awake = AWAKE;
    world.events.push({ what: 'reads', high: highOf(world, world.reader), on: world.goal });
    world.events.push({ what: 'stands', high: 0 });
  }
  world.minded = Math.max(0, world.minded - dt);
}

/** A tower runs on a little and comes to rest with a window in front. */
function turn(world: World, dt: number) {
  'worklet';
  if (world.kind !== 'tower') return;
  const step = (2 * Math.PI) / world.columns;
  const before = Math.round(world.turn.at / step);
  if (!world.grips.some(({ pulls }) => pulls === 'tower')) swing(world.turn, world.aim, dt, 9, 0.85);
  if (Math.round(world.turn.at / step) !== before) world.events.push({ what: 'turns', high: 0 });
}

export function stepWorld(world: World, dt: number) {
  'worklet';
  world.left = Math.min(world.left + dt, 0.1);
  for (; world.left >= STEP; world.left -= STEP) {
    world.seconds += STEP;
    world.awake = Math.max(0, world.awake - STEP);
    world.hurry = Math.max(0, world.hurry - 2.6 * STEP);
    world.page = Math.max(0, world.page - STEP);
    world.shown = approach(world.shown, world.meant.length ? 1 : 0, STEP, 0.12);
    for (const grip of world.grips) grip.seconds += STEP;
    light(world, STEP);
    sleep(world, STEP);
    prowl(world);
    knock(world, STEP);
    turn(world, STEP);
    if (!world.grips.some(({ pulls }) => pulls === 'blind')) swing(world.pulled, world.down ? 1 : 0, STEP, 16, 0.62);
    swing(world.shake, 0, STEP, 22, 0.25);
    for (const one of world.puffs) {
      one.age += STEP;
      one.y -= (26 - 5 * one.age) * STEP;
      one.x += (5 + 9 * one.age) * STEP;
    }
    if (world.puffs[0]?.age > 2.4) world.puffs.shift();
    // the stove burns as long as somebody is up
    world.smoke -= STEP;
    if (world.smoke < 0 && world.awake > 3 && world.night < 0.4 && !world.still && world.kind !== 'tower') {
      world.smoke = 0.75 + 0.5 * rand(world);
      const { place, columns } = world;
      puff(
        world,
        place.x + (columns / 2 + 0.46 * (columns / 2 + ROOF.side - 0.09)) * place.cell,
        place.y - 1.12 * roofHigh(columns) * place.cell,
        1,
      );
    }
  }
}

/** The window below a finger, -1 for the wall, -2 for all else. */
function windowAt({ place, kind, columns, rows, turn }: World, x: number, y: number) {
  'worklet';
  let cx = (x - place.x) / place.cell;
  const cy = (y - place.y) / place.cell;
  if (kind === 'tower') {
    const off = (x - place.width / 2) / place.radius;
    if (Math.abs(off) > 1.04) return -2;
    const step = (2 * Math.PI) / columns;
    const at = (Math.asin(clamp(off, -1, 1)) - turn.at) / step + 0.5;
    cx = at - columns * Math.floor(at / columns);
  }
  if (cx < -0.1 || cy < -0.1 || cx > columns + 0.1 || cy > rows + 0.35) return -2;
  const [column, row] = [Math.floor(cx), Math.floor(cy)];
  if (column < 0 || row < 0 || column >= columns || row >= rows) return -1;
  const inside = Math.max(Math.abs(cx - column - 0.5), Math.abs(cy - row - 0.5)) < 0.47;
  return inside ? row * columns + column : -1;
}

/** Where the nth house of the street is, the newest first: its middle, and how wide it is. */
export function behindAt({ place: { width, foot, cell, x, radius }, columns }: Pick<World, 'place' | 'columns'>, n: number) {
  'worklet';
  const wall = radius ? width / 2 - radius : x - 0.1 * cell;
  const gap = Math.min(wall, 150);
  const wide = clamp(0.74 * gap, 30, 58);
  const side = n % 2 ? -1 : 1;
  const room = Math.floor(gap / wide);
  const off = Math.floor(n / 2);
  if (off >= room) return;
  const middle = radius ? width / 2 : x + (columns / 2) * cell;
  return { x: middle + side * (middle - wall + (0.5 + off) * wide + 0.1 * (gap - room * wide) + 3), y: foot - 15, wide };
}

export function touch(world: World, finger: number, x: number, y: number) {
  'worklet';
  world.awake = AWAKE;
  const window = windowAt(world, x, y);
  if (window === -1) {
    // the wall has no switch: it only sounds, and whoever is up starts
    if (!world.still) world.shake.speed += 26;
    world.windows.forEach((one, n) => {
      const { x: wx, y: wy } = middleOf(world, n);
      one.hop.speed += 9 / (1 + Math.hypot(x - wx, y - wy) / world.place.cell);
    });
    world.events.push({ what: 'knock', high: 0 });
  }
  const last = window === -2 && world.street.length ? behindAt(world, 0) : undefined;
  if (last && Math.abs(x - last.x) < 30 && y < last.y + 12 && y > last.y - 2.4 * last.wide) {
    world.page = 1.3;
    world.events.push({ what: 'page', high: 0.5 });
  }
  world.grips.push({ finger, window, x, y, seconds: 0, away: window < 0, blown: false });
}

/** A breath over a candle: a slow one only bends it. */
function blow(world: World, grip: Grip, dx: number, dy: number, window: number) {
  'worklet';
  const far = Math.hypot(dx, dy);
  const quick = far / Math.max(1 / 240, grip.seconds);
  grip.seconds = 0;
  if (window < 0) return;
  world.windows[window].lean.speed += clamp(dx, -30, 30) * 0.55;
  // one breath goes to one window
  if (quick < 420 || far < 5 || grip.blown || world.over) return;
  grip.blown = true;
  for (const near of around(world, window)) world.windows[near].lean.speed += Math.sign(dx || 1) * 12;
  flip(world, window);
  world.events.push({ what: 'blown', high: highOf(world, window) }, { what: 'tapped', window });
}

export function stroke(world: World, finger: number, x: number, y: number) {
  'worklet';
  const grip = world.grips.find((one) => one.finger === finger);
  if (!grip) return;
  world.awake = AWAKE;
  const [dx, dy] = [x - grip.x, y - grip.y];
  if (world.candles && !world.over) {
    blow(world, grip, dx, dy, windowAt(world, x, y));
    if (Math.hypot(dx, dy) > 4) grip.away = true;
    grip.x = x;
    grip.y = y;
    return;
  }
  if (world.kind === 'tower' && (grip.pulls || (grip.window > -2 && Math.abs(dx) > SLIP))) {
    if (grip.pulls) {
      const by = dx / world.place.radius;
      world.turn.at += by;
      world.turn.speed = lerp(world.turn.speed, by / Math.max(1 / 240, grip.seconds), 0.5);
    }
    grip.seconds = 0;
    grip.pulls = 'tower';
    grip.away = true;
    grip.x = x;
    return;
  }
  if (grip.window === world.blind && grip.window >= 0 && !world.over && (grip.pulls || Math.abs(dy) > SLIP)) {
    if (!grip.pulls) grip.y = y;
    else world.pulled.at = clamp((world.down ? 1 : 0) + dy / (0.6 * world.place.cell), 0, 1);
    grip.pulls = 'blind';
    grip.away = true;
    return;
  }
  if (grip.away) return;
  // a thumb that rolls a little still means its window
  if (windowAt(world, x, y) === grip.window || Math.hypot(dx, dy) < SLIP) return;
  grip.away = true;
  if (grip.seconds > 0.22) world.events.push({ what: 'back', high: highOf(world, grip.window) });
}

export function leave(world: World, finger: number) {
  'worklet';
  const n = world.grips.findIndex((one) => one.finger === finger);
  if (n < 0) return;
  const { window, away, pulls, seconds } = world.grips[n];
  world.grips.splice(n, 1);
  if (pulls === 'tower') {
    const step = (2 * Math.PI) / world.columns;
    const runs = seconds > 0.08 ? 0 : clamp(0.16 * world.turn.speed, -2.2 * step, 2.2 * step);
    world.aim = step * Math.round((world.turn.at + runs) / step);
  }
  if (pulls === 'blind') {
    const down = world.down ? world.pulled.at > 0.7 : world.pulled.at > 0.3;
    if (down === world.down) return;
    world.down = down;
    world.events.push({ what: 'blind', high: 0.5, on: down }, { what: 'pulled', window });
  }
  if (away || window < 0) return;
  if (world.over) {
    // only a page or two more
    if (window === world.reader) {
      world.minded = world.goal ? 0 : 0.9;
      world.windows[window].hop.speed += 5;
      world.events.push({ what: 'stays', high: highOf(world, window), on: world.goal });
    } else if (!world.goal) world.windows[window].glow = Math.max(world.windows[window].glow, 0.3); // who was that?
    return;
  }
  if (world.candles) {
    world.windows[window].hop.speed -= 12;
    world.events.push({ what: 'duck', high: highOf(world, window) });
    return;
  }
  flip(world, window);
  world.events.push({ what: 'tapped', window });
}

export function resting({ windows, puffs, awake, night, over, shake, turn, aim, pulled, down, page, shown, meant }: World) {
  'worklet';
  if (awake > 0 || puffs.length || shake.speed || page > 0 || (over ? night < 1 : night > 0)) return false;
  if (turn.at !== aim || pulled.at !== (down ? 1 : 0) || shown !== (meant.length ? 1 : 0)) return false;
  return windows.every(({ hop, lean, loose }) => hop.speed === 0 && lean.speed === 0 && loose === 0);
}
