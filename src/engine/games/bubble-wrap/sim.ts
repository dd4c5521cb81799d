import { approach } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { partsOf } from '../../shared/hand/way';
import { maybeShimmers } from '../../shared/rest/shimmer';
import type { Room } from '../../shared/stage/room';
import { flyOn, type Guest, newGuest, startle, unseated } from './guest';
import { type Bubble, isFlat, newSheet, reachOf, SHEET_SHAPE, type Sheet, within } from './sheets';
import { newWave, reaches, stepWave, type Wave } from './waves';

type Finger = {
  id: number;
  x: number;
  y: number;
  /** What it presses. */
  on?: { sheet: Sheet; bubble: Bubble };
  /** For how long it has pressed that. */
  held: number;
  /** Where the air goes that it presses out. */
  into?: Bubble;
  /** Where it has pressed a bubble empty: it touches nothing more until it has moved on from there. */
  spent?: { x: number; y: number };
  /** Where it took hold of a flat sheet, and how far that was torn then. */
  pull?: { x: number; y: number; torn: number };
};

/** Something to be heard, felt or kept. */
export type WrapEvent =
  | { what: 'pop' | 'seep' | 'swell'; air: number; size: number }
  | { what: 'slit' | 'torn' | 'flat' | 'crackle' | 'flutter' }
  /** A fat one has taken others with it. */
  | { what: 'took'; others: number }
  | { what: 'changed'; kept: KeptRoll };

/** Where the roll goes on the next time: what is left in the bubbles of this sheet and the next. */
export type KeptRoll = { sheet: number; air: number[]; next: number[]; torn: number };

export const NEW_ROLL: KeptRoll = { sheet: 0, air: [], next: [], torn: 0 };

/** Where the upper left corner of the sheet lies, and how wide it is. */
export type Place = { left: number; top: number; width: number };

/** The sheet is as wide as the window, or as high as the room between the bars. */
export function placeSheet({ width, top, bottom }: Room): Place {
  const across = Math.min(width, (bottom - top) / SHEET_SHAPE);
  return { left: (width - across) / 2, top, width: across };
}

/** Places are in points, times in seconds. */
export type Wrap = Place & {
  /** For people who want no motion. */
  still: boolean;
  seconds: number;
  /** The sheet in hand, and the next one of the roll below it. */
  sheets: Sheet[];
  fingers: Finger[];
  /** How much of its holes is torn, from 0 to 1, and at which end that began. */
  torn: number;
  tornFrom: 'left' | 'right';
  /** How far it has lifted so far: it follows what is torn. */
  lift: number;
  /** Seconds since this sheet became flat: a light runs over it. */
  flatFor: number;
  /** Seconds since the last stroke that was meant for bubbles. */
  rubbed: number;
  /** The sheet that has come off and falls. */
  off?: { sheet: Sheet; x: number; y: number; vx: number; vy: number; turn: number; spin: number; age: number };
  /** How far the roll still has to move up. */
  slide: number;
  waves: Wave[];
  guest?: Guest;
  /** Seconds since the last touch. */
  idle: number;
  changed: boolean;
  /** Whether anything moves. */
  busy: boolean;
  events: WrapEvent[];
};

/** A finger that rests for so long lets the air slip away. */
const HOLD_SECONDS = 0.4;
const SEEP_SECONDS = 0.32;
export const BURST_SECONDS = 0.3;
const OFF_SECONDS = 1.1;
/** Without motion a sheet that has come off fades away. */
export const FADE_SECONDS = 0.4;
export const SHEEN_SECONDS = 1.3;
const SLITS = 26;
/** So far a flat sheet lifts by itself: it asks to be pulled off. */
const LOOSE = 0.12;
/** A hand that rubs on over a flat sheet does not pull at it: not before it has paused for so long, or rubbed there for so long. */
const PAUSE_SECONDS = 0.35;
const RUB_SECONDS = 2.4;
/** A finger answers to a bubble that it just misses. */
const MISS = 9;
const NOISE = 16;
/** So few shimmer after a while. */
const FEW = 9;
/** With so much air in it a bubble takes others with it. */
export const FAT = 3.5;

/** Somebody comes to look once there has been some noise, and stays. */
function comesAfter({ number, bubbles }: Sheet) {
  'worklet';
  return number > 0 || bubbles.filter(({ whole }) => !whole).length >= NOISE;
}

export function newWrap(kept: KeptRoll, place: Place, still: boolean): Wrap {
  const sheets = [newSheet(kept.sheet, place.width, kept.air), newSheet(kept.sheet + 1, place.width, kept.next)];
  const torn = isFlat(sheets[0]) ? kept.torn : 0;
  return {
    ...place,
    still,
    seconds: 0,
    sheets,
    fingers: [],
    torn,
    tornFrom: 'left',
    lift: torn,
    flatFor: RUB_SECONDS,
    rubbed: 0,
    slide: 0,
    waves: [],
    guest: comesAfter(sheets[0]) ? newGuest(sheets[0]) : undefined,
    idle: 0,
    changed: false,
    busy: false,
    events: [],
  };
}

export function sheetTop(wrap: Wrap, index: number) {
  'worklet';
  return wrap.top + wrap.slide + index * SHEET_SHAPE * wrap.width;
}

/** What lies under a finger: of several the one that it is deepest in, so that a fat one comes before those that it covers. */
function find(wrap: Wrap, x: number, y: number, flat = false): Finger['on'] {
  'worklet';
  let found: Finger['on'];
  let nearest = MISS;
  wrap.sheets.forEach((sheet, index) => {
    const top = sheetTop(wrap, index);
    for (const bubble of sheet.bubbles) {
      if (flat !== (bubble.air === 0)) continue;
      const reach = reachOf(bubble);
      const toX = wrap.left + within(bubble.x, reach, wrap.width) - x;
      const toY = top + within(bubble.y, reach, SHEET_SHAPE * wrap.width) - y;
      const outside = Math.hypot(toX, toY) - reach;
      if (outside >= nearest) continue;
      nearest = outside;
      found = { sheet, bubble };
    }
  });
  return found;
}

function empty(wrap: Wrap, { sheet, bubble }: NonNullable<Finger['on']>) {
  'worklet';
  bubble.air = 0;
  wrap.changed = true;
  if (sheet !== wrap.sheets[0] || !isFlat(sheet)) return;
  wrap.torn = LOOSE;
  wrap.flatFor = 0;
  wrap.events.push({ what: 'flat' });
}

function pop(wrap: Wrap, on: NonNullable<Finger['on']>) {
  'worklet';
  const { bubble, sheet } = on;
  if (bubble.air === 0) return; // another finger was quicker
  wrap.events.push({ what: 'pop', air: bubble.air, size: bubble.radius / wrap.width });
  if (bubble.air > FAT) wrap.waves.push(newWave(sheet, bubble, wrap.width));
  bubble.bang = bubble.air;
  bubble.burst = 0;
  bubble.dent = 0;
  bubble.whole = false;
  empty(wrap, on);
}

/** The bang of a fat one runs out over the film, and what it reaches while it is strong goes with it. */
function spread(wrap: Wrap, dt: number) {
  'worklet';
  for (const wave of [...wrap.waves]) {
    for (const bubble of wave.sheet.bubbles) {
      if (bubble.air === 0 || bubble.air >= wave.air || !reaches(wave, bubble, dt)) continue;
      wave.took++;
      pop(wrap, { sheet: wave.sheet, bubble });
    }
    if (stepWave(wave, dt)) continue;
    wrap.waves = wrap.waves.filter((one) => one !== wave);
    if (wave.took > 0) wrap.events.push({ what: 'took', others: wave.took });
  }
}

function press(wrap: Wrap, finger: Finger) {
  'worklet';
  finger.on = find(wrap, finger.x, finger.y);
  finger.held = 0;
  finger.into = undefined;
  if (!finger.on) return;
  const { bubble } = finger.on;
  bubble.dent = Math.max(bubble.dent, 0.7); // seen in the very next frame
}

/** Opens the holes up to a share of the width. What is torn stays torn. */
export function tear(wrap: Wrap, to: number, vx = 0, vy = 0) {
  'worklet';
  const [sheet] = wrap.sheets;
  if (to <= wrap.torn || !isFlat(sheet)) return;
  if (Math.floor(to * SLITS) > Math.floor(wrap.torn * SLITS)) wrap.events.push({ what: 'slit' });
  wrap.torn = Math.min(1, to);
  wrap.changed = true;
  if (wrap.torn < 1) return;
  const way = wrap.tornFrom === 'left' ? 1 : -1;
  const height = SHEET_SHAPE * wrap.width;
  if (wrap.guest) {
    wrap.guest.y -= height;
    wrap.guest.on = -1;
  }
  wrap.off = { sheet, x: 0, y: 0, vx: clamp(30 * vx, -500, 500), vy: clamp(30 * vy, -700, 0) - 260, turn: 7 * way, spin: 24 * way, age: 0 };
  wrap.sheets = [wrap.sheets[1], newSheet(sheet.number + 2, wrap.width)];
  wrap.slide += wrap.still ? 0 : height;
  wrap.torn = 0;
  wrap.lift = 0;
  wrap.flatFor = RUB_SECONDS;
  wrap.fingers = wrap.fingers.filter(({ pull }) => !pull); // the pulling hand must not burst what comes up below it
  wrap.events.push({ what: 'torn' });
}

export function touchWrap(wrap: Wrap, id: number, x: number, y: number) {
  'worklet';
  const finger: Finger = { id, x, y, held: 0 };
  wrap.idle = 0;
  wrap.fingers.push(finger);
  press(wrap, finger);
  if (finger.on) return;
  const flat = find(wrap, x, y, true);
  if (flat) {
    flat.bubble.dent = 0.7;
    wrap.events.push({ what: 'crackle' });
  }
  if (y > sheetTop(wrap, 1) + MISS || !isFlat(wrap.sheets[0])) return;
  if (wrap.rubbed < PAUSE_SECONDS && wrap.flatFor < RUB_SECONDS) return;
  if (wrap.torn <= LOOSE) wrap.tornFrom = x < wrap.left + wrap.width / 2 ? 'left' : 'right';
  finger.pull = { x, y, torn: wrap.torn };
  tear(wrap, wrap.torn + 0.04); // it gives a little, and so shows how it comes off
}

/** A finger that slides off a bubble leaves it burst behind it, and presses the next one. */
function slip(wrap: Wrap, finger: Finger) {
  'worklet';
  const { spent, on } = finger;
  if (spent && Math.hypot(finger.x - spent.x, finger.y - spent.y) < 0.1 * wrap.width) return;
  finger.spent = undefined;
  if (find(wrap, finger.x, finger.y)?.bubble === on?.bubble) return;
  if (on) pop(wrap, on);
  press(wrap, finger);
}

/** A quick finger is asked at each few points of its way, so that it leaves no bubble out. */
export function moveWrap(wrap: Wrap, id: number, x: number, y: number) {
  'worklet';
  const finger = wrap.fingers.find((one) => one.id === id);
  if (!finger) return;
  const { x: fromX, y: fromY, pull } = finger;
  const steps = partsOf(x - fromX, y - fromY, 9);
  for (let step = 1; step <= steps; step++) {
    finger.x = fromX + ((x - fromX) * step) / steps;
    finger.y = fromY + ((y - fromY) * step) / steps;
    if (!pull) slip(wrap, finger);
  }
  if (pull) tear(wrap, pull.torn + Math.hypot(x - pull.x, y - pull.y) / (0.5 * wrap.width), x - fromX, y - fromY);
}

export function leaveWrap(wrap: Wrap, id: number) {
  'worklet';
  const finger = wrap.fingers.find((one) => one.id === id);
  if (!finger) return;
  wrap.fingers = wrap.fingers.filter((one) => one !== finger);
  wrap.idle = 0;
  if (finger.on) pop(wrap, finger.on);
  if (!finger.pull) wrap.rubbed = 0;
  // Who taps at the sheet and does not pull tears it all the same, in a few taps.
  else if (wrap.torn < finger.pull.torn + 0.1) tear(wrap, finger.pull.torn + 0.36);
}

/**
 * The neighbour that takes the air: the fattest. Where none has any, an empty one on the way to the next air, so that all of a sheet
 * can come together. A finger that presses on one side sends it to the other.
 */
function neighbour({ sheet, bubble }: NonNullable<Finger['on']>, awayX: number, awayY: number) {
  'worklet';
  const reach = reachOf(bubble);
  let next = { far: Number.POSITIVE_INFINITY, x: 0, y: 0 };
  for (const { x, y, air } of sheet.bubbles) {
    const far = Math.hypot(x - bubble.x, y - bubble.y);
    if (air > 0 && far > 0 && far < next.far) next = { far, x: (x - bubble.x) / far, y: (y - bubble.y) / far };
  }
  const wayX = next.x + (1.5 * awayX) / reach;
  const wayY = next.y + (1.5 * awayY) / reach;
  let found: Bubble | undefined;
  let best = Number.NEGATIVE_INFINITY;
  for (const other of sheet.bubbles) {
    if (other === bubble || !other.whole) continue;
    const [x, y] = [other.x - bubble.x, other.y - bubble.y];
    const far = Math.hypot(x, y);
    if (far > reach + reachOf(other) + 0.6 * bubble.radius) continue;
    const along = (x * wayX + y * wayY) / far;
    const score = other.air > 0 ? 100 + 2 * Math.min(8, other.air) + along : (along * far) / bubble.radius;
    if (score <= best) continue;
    best = score;
    found = other;
  }
  return found;
}

/** Lets air over into another bubble. Returns whether the first is empty now. `full` is how much it held at the beginning. */
function pour(wrap: Wrap, from: Bubble, into: Bubble, full: number, dt: number) {
  'worklet';
  const flow = Math.min(from.air, (Math.max(1, full) * dt) / SEEP_SECONDS);
  from.air = from.air - flow < 0.01 ? 0 : from.air - flow;
  into.air += flow;
  if (from.air > 0) return false;
  wrap.changed = true;
  wrap.events.push({ what: 'swell', air: into.air, size: into.radius / wrap.width });
  return true;
}

function hold(wrap: Wrap, finger: Finger, dt: number) {
  'worklet';
  const { on } = finger;
  if (!on) return;
  const { bubble, sheet } = on;
  finger.held += dt;
  if (bubble.air === 0) {
    finger.on = undefined;
    return;
  }
  bubble.dent = approach(bubble.dent, 1, dt, 0.06);
  if (finger.held < HOLD_SECONDS) return;
  if (!finger.into?.whole) {
    const top = sheetTop(wrap, wrap.sheets.indexOf(sheet));
    finger.into = neighbour(on, wrap.left + bubble.x - finger.x, top + bubble.y - finger.y);
    if (!finger.into) return; // where all around have burst, it can only burst too
    wrap.events.push({ what: 'seep', air: bubble.air, size: bubble.radius / wrap.width });
    finger.held = HOLD_SECONDS;
    bubble.bang = bubble.air;
  }
  if (!pour(wrap, bubble, finger.into, bubble.bang, dt)) return;
  bubble.dent = 0;
  finger.on = undefined;
  finger.spent = { x: finger.x, y: finger.y };
}

/** What a fat bubble covers gives way, and its air joins in: nothing lies out of reach below it. */
function swallow(wrap: Wrap, { bubbles }: Sheet, dt: number) {
  'worklet';
  for (const fat of bubbles) {
    if (fat.air < 6) continue;
    const reach = reachOf(fat);
    const x = within(fat.x, reach, wrap.width);
    const y = within(fat.y, reach, SHEET_SHAPE * wrap.width);
    for (const other of bubbles) {
      if (other.air === 0 || other.air >= fat.air || other === fat) continue;
      if (Math.hypot(other.x - x, other.y - y) > reach - 0.15 * other.radius) continue;
      pour(wrap, other, fat, other.air, dt);
      wrap.busy = true;
    }
  }
}

function settle(wrap: Wrap, { bubbles }: Sheet, dt: number) {
  'worklet';
  for (const bubble of bubbles) {
    if (bubble.burst !== undefined) {
      bubble.burst += dt;
      if (bubble.burst > BURST_SECONDS) bubble.burst = undefined;
      wrap.busy = true;
    }
    if (bubble.dent > 0 && !wrap.fingers.some(({ on }) => on?.bubble === bubble)) {
      bubble.dent = Math.max(0, bubble.dent - 5 * dt);
      wrap.busy = true;
    }
  }
}

function fall(wrap: Wrap, dt: number) {
  'worklet';
  const { off } = wrap;
  if (!off) return;
  wrap.busy = true;
  off.age += dt;
  if (off.age > (wrap.still ? FADE_SECONDS : OFF_SECONDS)) wrap.off = undefined;
  if (wrap.still) return;
  off.vy += 2600 * dt;
  off.x += off.vx * dt;
  off.y += off.vy * dt;
  off.turn += off.spin * dt;
}

/** The guest comes, flies off whatever bursts below it, and sits down again. */
function host(wrap: Wrap, dt: number) {
  'worklet';
  const [sheet] = wrap.sheets;
  if (!wrap.guest && comesAfter(sheet)) {
    wrap.guest = newGuest(sheet, wrap.width);
    wrap.events.push({ what: 'flutter' });
  }
  const { guest } = wrap;
  if (!guest) return;
  const thrown = unseated(guest, sheet);
  if (thrown && startle(guest, sheet, wrap.seconds, thrown)) wrap.events.push({ what: 'flutter' });
  if (flyOn(guest, sheet, dt, wrap.still)) wrap.busy = true;
}

/** So little is left that one looks for it. */
export function isSparse({ bubbles }: Sheet) {
  'worklet';
  let left = 0;
  for (const { air } of bubbles) if (air > 0) left++;
  return left > 0 && left <= FEW;
}

/** All to two places: a save stays short. */
export function keptRoll({ sheets: [sheet, next], torn }: Wrap): KeptRoll {
  'worklet';
  const air = ({ bubbles }: Sheet) =>
    bubbles.map((bubble) => (bubble.whole ? Math.round(100 * bubble.air) / 100 : -Math.max(1, Math.round(bubble.bang))));
  return { sheet: sheet.number, air: air(sheet), next: air(next), torn };
}

export function stepWrap(wrap: Wrap, dt: number) {
  'worklet';
  wrap.seconds += dt;
  wrap.idle = wrap.fingers.length > 0 ? 0 : wrap.idle + dt;
  wrap.busy = wrap.fingers.length > 0 || wrap.waves.length > 0 || (maybeShimmers(wrap.idle) && isSparse(wrap.sheets[0]));
  for (const finger of wrap.fingers) hold(wrap, finger, dt);
  for (const sheet of wrap.sheets) {
    swallow(wrap, sheet, dt);
    settle(wrap, sheet, dt);
  }
  spread(wrap, dt);
  host(wrap, dt);
  fall(wrap, dt);
  if (wrap.flatFor < RUB_SECONDS) {
    wrap.busy = true;
    wrap.flatFor += dt;
    wrap.rubbed += dt;
  }
  if (wrap.lift !== wrap.torn || wrap.slide > 0) wrap.busy = true;
  wrap.lift = approach(wrap.lift, wrap.torn, dt, 0.09);
  wrap.slide = wrap.slide < 0.3 ? 0 : approach(wrap.slide, 0, dt, 0.14);
  // A stroke is told when it is over: what is written and read out must not hold it up.
  if (!wrap.changed || (wrap.fingers.length > 0 && !isFlat(wrap.sheets[0]))) return;
  wrap.changed = false;
  wrap.events.push({ what: 'changed', kept: keptRoll(wrap) });
}

export function resting({ busy }: Wrap) {
  'worklet';
  return !busy;
}

/** For those who do not see the bubbles: the next one bursts, or all of its row, or the flat sheet comes off. */
export function popNext(wrap: Wrap, row = false) {
  'worklet';
  const [sheet] = wrap.sheets;
  const next = sheet.bubbles.find(({ air }) => air > 0);
  if (!next) return tear(wrap, 1);
  for (const bubble of sheet.bubbles) if (bubble === next || (row && bubble.y === next.y)) pop(wrap, { sheet, bubble });
}
