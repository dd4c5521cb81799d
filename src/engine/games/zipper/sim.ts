import { approach, type Swing, swing } from '@/kit/numbers/motion';
import { clamp, lerp } from '@/kit/numbers/random';
import type { Zip, ZipPlace } from './places';
import { RUST, RUSTY, type Twist, twistOf } from './twists';

/** The cloth beside an open zip is told at so many places, from its top to its slider. */
export const FOLDS = 14;
/** How far down each of them is, as a share of that way: they stand closer where the cloth bends most. */
export const SHARES: readonly number[] = Array.from({ length: FOLDS }, (_, k) => 0.5 - 0.5 * Math.cos((Math.PI * k) / (FOLDS - 1)));

export type Layer = {
  /** Where its slider stands, in points of the window. */
  at: number;
  /** Where it begins to open: of two sliders, the upper one stands here. */
  head: number;
  /** Measured at each step, so that it is the same however often a phone tells of its fingers. */
  speed: number;
  was: number;
  /** How far the cloth has parted at each fold: it follows its slider late, and swings over. */
  gaps: Swing[];
  /** Changes whenever it has to be drawn anew. */
  version: number;
  /** The tab hangs down (0) or is pulled up (1), and swings aside. */
  flips: number;
  tab: Swing;
};

export type Finger = {
  id: number;
  x: number;
  y: number;
  fromX: number;
  fromY: number;
  what: 'slider' | 'cloth' | 'strap' | 'sleeper' | 'half' | 'rub';
  on: number;
  /** It holds the upper one of two sliders. */
  upper: boolean;
  grip: number;
  pace: number;
  was: number;
};

/** `found` says that the sleeper has been seen: only then does a shut jacket mean a good night. */
export type KeptZips = { round: number; open: number; found: boolean };
/** `night` says that another day has come since: in the meantime somebody was up. */
export type Found = KeptZips & { night?: boolean };
export type ZipEvent =
  /** Teeth that went by, and how many a second. */
  | { what: 'teeth'; on: number; count: number; pace: number; opens: boolean }
  | { what: 'grips' | 'stops' | 'refuses' | 'caught' | 'freed' | 'strains' | 'stirs'; on: number }
  | { what: 'unsnaps' | 'snaps' | 'blinks' | 'joins' | 'next' }
  | { what: 'rubs'; left: number }
  | { what: 'opened' | 'shut'; on: number; kept: KeptZips }
  | { what: 'sleeps' | 'wakes'; sleeper: number; kept: KeptZips };

export type Zips = {
  place: ZipPlace;
  still: boolean;
  round: number;
  twist: Twist;
  layers: Layer[];
  fingers: Finger[];
  /** A hand that pulls at the cloth: where, to which side, and how far. Teeth hold, open cloth gives way. */
  tug: Swing & { y: number; side: number; on: number };
  /** A hurried hand that pulls askew gets the cloth between the teeth, until the slider goes back a little. */
  caught?: { on: number; at: number; side: number; strain: number };
  /** A strap with a stud over the second zip. 0 is snapped on, 1 hangs aside. */
  strap?: Swing & { open: boolean; strain: number; shake: number };
  /** How far apart the halves of the jacket hang: with 0 its pin is in its box. */
  split: Swing & { joined: boolean };
  /** How rusty its zip is, from top to bottom. */
  rust: number[];
  /** Somebody was at the biscuits. */
  crumbs: boolean;
  /** A zip that goes by itself, for those who do not pull. */
  alone?: { on: number; opens: boolean };
  found: boolean;
  sleeper: number;
  /** How wide its eye is open. */
  awake: number;
  blink: number;
  seconds: number;
  /** Since all was shut again, or, from inside, since all was open. */
  sleeps: number;
  wakes: number;
  /** What is left of the last night, from 1 to 0. */
  dusk: number;
  busy: boolean;
  events: ZipEvent[];
};

export const FIRST: KeptZips = { round: 0, open: 0, found: false };
/** So far a slider can be moved before it grips, and that is how far it slips back when its cloth is caught. */
export const PLAY = 7;
const FREES = 26;
const HASTY = 950;
/** A slider is so tall with its tab, in its own widths. */
export const TAB = 1.5;
/** Seconds over which a speed is taken. */
const LATELY = 0.03;
/** Points from the middle to each half of a jacket whose pin is out of its box. */
export const SPLIT = 74;

/** How far the cloth shall part at a share of the way from where it opens to its slider. */
function partsAt({ top, bottom, wide }: Zip, start: number, at: number, share: number, first: boolean) {
  'worklet';
  const open = clamp((at - start) / (bottom - top), 0, 1);
  if (first) return wide * (1.04 * open) ** 1.1 * (1 - share ** lerp(0.9, 8, open ** 2.4)) ** lerp(0.95, 0.8, open);
  return wide * open ** 0.8 * (1 - Math.abs(2 * share - 1) ** lerp(1.5, 2.5, open)) ** 0.9;
}

/** Two sliders begin in the middle of the second zip. */
const TWIN = 1;
export const hasTwins = (twist: Twist, n: number) => {
  'worklet';
  return twist === 'twins' && n === TWIN;
};

/** Where a slider ends: that of a jacket in two halves at its box. */
const endOf = ({ place, twist }: Pick<Zips, 'place' | 'twist'>, n: number) => {
  'worklet';
  return n === 0 && twist === 'halves' ? place.hem : place.zips[n].to;
};

const newLayer = (zips: Pick<Zips, 'place' | 'twist'>, n: number, open: boolean): Layer => {
  'worklet';
  const zip = zips.place.zips[n];
  const shut = hasTwins(zips.twist, n) ? lerp(zip.from, zip.to, 0.44) : zip.from;
  const at = open ? endOf(zips, n) : shut;
  const head = open ? zip.from : shut;
  return {
    at,
    head,
    speed: 0,
    was: at,
    gaps: Array.from({ length: FOLDS }, (_, k) => ({
      at: partsAt(zip, n ? head : zip.top, at, SHARES[k], n === 0),
      speed: 0,
    })),
    version: 0,
    flips: 0,
    tab: { at: 0, speed: 0 },
  };
};

export const newZips = ({ round, open, found, night }: Found, place: ZipPlace): Zips => {
  'worklet';
  const twist = twistOf(round);
  const halves = twist === 'halves';
  const layers = place.zips.map((_, n) => newLayer({ place, twist }, n, n < open || (halves && n === 0)));
  const crumbs = night === true && open === 0 && !halves && twist !== 'inside';
  if (crumbs) layers[0].at = lerp(place.zips[0].from, place.zips[0].to, 0.24);
  return {
    place,
    still: place.still,
    round,
    twist,
    layers,
    fingers: [],
    tug: { at: 0, speed: 0, y: 0, side: 0, on: 0 },
    strap: twist === 'strap' ? { at: open > 1 ? 1 : 0, speed: 0, open: open > 1, strain: 0, shake: 0 } : undefined,
    split: { at: halves ? 1 : 0, speed: 0, joined: !halves },
    rust: twist === 'stiff' && open === 0 ? [...RUST] : [],
    crumbs,
    found,
    sleeper: round,
    awake: 0,
    blink: 0,
    seconds: 0,
    sleeps: 0,
    wakes: 0,
    dusk: 0,
    busy: false,
    events: [],
  };
};

function isOpen({ layers }: Zips, n: number) {
  'worklet';
  return layers[n].at - layers[n].head > 1;
}

/** Whether it can't be opened any further. */
export function isWide(zips: Zips, n: number) {
  'worklet';
  return zips.layers[n].at >= endOf(zips, n) - 1 && zips.layers[n].head <= zips.place.zips[n].from + 1;
}

/** How many zips are open, from the outside in; one that has just begun counts too. */
export function openOf(zips: Zips) {
  'worklet';
  let open = 0;
  while (open < zips.layers.length && isOpen(zips, open)) open++;
  return open;
}

/** The strap lies over the second zip, this far down. */
export function strapY({ place: { zips } }: Zips) {
  'worklet';
  return lerp(zips[1].from, zips[1].to, 0.36);
}

/** How far a cloth has parted at a height of the window. */
export function gapAt({ place, layers, split }: Zips, on: number, y: number) {
  'worklet';
  const { at, gaps, head } = layers[on];
  const top = on ? head : place.zips[0].top;
  const share = (y - top) / Math.max(1, at - top);
  const gap = share >= 1 || share <= 0 ? 0 : gaps[Math.round((Math.acos(1 - 2 * share) / Math.PI) * (FOLDS - 1))].at;
  return on ? gap : Math.max(gap, SPLIT * split.at);
}

const keptOf = (zips: Zips): KeptZips => {
  'worklet';
  const open = openOf(zips);
  return { round: zips.round, open, found: zips.found || open === zips.layers.length };
};

/** What is still open inside does not let a zip shut. */
function holdsOpen(zips: Zips, on: number) {
  'worklet';
  return on + 1 < zips.layers.length && isOpen(zips, on + 1);
}

/** So far down the rust lets a slider go: its tab does not hide the next piece. */
function rustStops({ rust, place: { zips } }: Zips, before: number) {
  'worklet';
  const [{ from, to, size }] = zips;
  for (let n = 0; n < rust.length; n++) {
    const y = lerp(from, to, n / rust.length);
    if (rust[n] > RUSTY && y > before) return Math.max(y - TAB * size, from);
  }
  return to;
}

/** Teeth go by. A hasty one near the sleeper is heard in there. */
function passed(zips: Zips, on: number, before: number, now: number, opens: boolean) {
  'worklet';
  const { layers, place, events } = zips;
  const { pitch } = place.zips[on];
  const count = Math.abs(Math.floor(now / pitch) - Math.floor(before / pitch));
  if (!count) return;
  const { speed } = layers[on];
  events.push({ what: 'teeth', on, count, pace: Math.abs(speed) / pitch, opens });
  if (opens || Math.abs(speed) < HASTY || openOf(zips) < layers.length - 1) return;
  if (zips.blink <= 0) events.push({ what: 'blinks' });
  zips.blink = 1.1;
}

function allOpen(zips: Zips, on: number) {
  'worklet';
  const { events, layers, round, twist, sleeper } = zips;
  events.push({ what: 'opened', on, kept: keptOf(zips) });
  if (twist !== 'inside' || on < layers.length - 1) return;
  zips.wakes = 0.001;
  events.push({ what: 'wakes', sleeper, kept: { round: round + 1, open: 0, found: false } });
}

function allShut(zips: Zips, on: number) {
  'worklet';
  const { events, round, twist, sleeper } = zips;
  events.push({ what: 'shut', on, kept: keptOf(zips) });
  if (on > 0 || twist === 'inside' || !zips.found) return;
  zips.sleeps = 0.001;
  events.push({ what: 'sleeps', sleeper, kept: { round: round + 1, open: 0, found: false } });
}

/** Moves a slider as far as it can go, and lets its teeth be heard. */
export function slide(zips: Zips, on: number, to: number) {
  'worklet';
  const { layers, place, caught, strap, events, split } = zips;
  const layer = layers[on];
  const { pitch, size } = place.zips[on];
  const [from, end] = [layer.head, endOf(zips, on)];
  const before = layer.at;
  let wants = clamp(to, from, end);
  if (holdsOpen(zips, on) && wants < end - 2 * pitch) {
    wants = end - 2 * pitch - 8 * Math.tanh((end - wants) / 90);
    if (before > wants + 4) events.push({ what: 'strains', on: on + 1 });
  }
  if (strap && !strap.open && on === 1) {
    const stop = strapY(zips) - 0.95 * size;
    if (wants > stop) {
      wants = stop + 4 * Math.tanh((wants - stop) / 60);
      if (before < stop - 1) events.push({ what: 'stops', on });
      strap.shake = Math.max(strap.shake, 0.8);
    }
  }
  if (on === 0 && !split.joined) {
    if (Math.abs(split.speed) < 0.2) {
      split.speed = 1.6;
      events.push({ what: 'stops', on });
    }
    wants = end;
  }
  if (on === 0 && zips.rust.length && wants > before) {
    const stop = rustStops(zips, before);
    if (wants > stop) {
      wants = Math.max(before, stop + 4 * Math.tanh((wants - stop) / 60));
      if (before < stop - 1) events.push({ what: 'stops', on });
    }
  }
  if (caught?.on === on) {
    const pulls = to - caught.at;
    caught.strain = Math.tanh(pulls / 70);
    wants = caught.at + 5 * caught.strain;
    if (Math.sign(pulls) === -caught.side && Math.abs(pulls) > FREES) {
      zips.caught = undefined;
      events.push({ what: 'freed', on });
    }
  }
  if (wants === before) return;
  layer.at = wants;
  layer.version++;
  passed(zips, on, before, wants, wants > before);
  if (isWide(zips, on) && before < end - 1) return allOpen(zips, on);
  if (wants <= from && before > from) allShut(zips, on);
}

/** The upper one of two sliders. */
export function slideHead(zips: Zips, on: number, to: number) {
  'worklet';
  const { layers, place, events } = zips;
  const layer = layers[on];
  const { from, pitch } = place.zips[on];
  const before = layer.head;
  let wants = clamp(to, from, layer.at);
  if (holdsOpen(zips, on) && wants > from + 2 * pitch) {
    wants = from + 2 * pitch;
    if (before < wants - 4) events.push({ what: 'strains', on: on + 1 });
  }
  if (wants === before) return;
  layer.head = wants;
  layer.version++;
  passed(zips, on, before, wants, wants < before);
  if (isWide(zips, on) && before > from + 1) return allOpen(zips, on);
  if (wants >= layer.at && before < layer.at) allShut(zips, on);
}

function stepLayer(zips: Zips, n: number, dt: number) {
  'worklet';
  const { layers, place, fingers, tug } = zips;
  const layer = layers[n];
  const zip = place.zips[n];
  const held = fingers.some(({ what, on, upper }) => what === 'slider' && on === n && !upper);
  let moves = held;
  if (!held && Math.abs(layer.speed) > 8) {
    // it runs on after a flick, and its teeth brake it
    const { speed } = layer;
    slide(zips, n, layer.at + speed * dt);
    layer.speed = layer.at <= layer.head || layer.at >= endOf(zips, n) ? 0 : speed * Math.exp(-dt / 0.16);
    moves = true;
  } else if (!held) layer.speed = 0;
  else layer.speed += ((layer.at - layer.was) / dt - layer.speed) * (1 - Math.exp(-dt / LATELY));
  layer.was = layer.at;
  const pulls = tug.on === n && tug.at !== 0;
  let parts = false;
  for (let k = 0; k < FOLDS; k++) {
    const share = SHARES[k];
    const gap = layer.gaps[k];
    const goes = partsAt(zip, n ? layer.head : zip.top, layer.at, share, n === 0);
    // near the slider the teeth hold the cloth, far from them it swings
    if (swing(gap, goes, dt, lerp(15, 60, share ** 3), lerp(0.34, 1, share ** 2))) parts = true;
    if (gap.at < 0) {
      gap.at = 0;
      gap.speed *= -0.2;
    }
  }
  if (parts || pulls) layer.version++;
  layer.flips = approach(
    layer.flips,
    held && layer.speed < -20 ? 1 : held && layer.speed > 20 ? 0 : layer.flips > 0.5 && held ? 1 : 0,
    dt,
    0.07,
  );
  const aside = held ? clamp((fingers.find((finger) => finger.on === n)?.x ?? place.middle) - place.middle, -60, 60) / 120 : 0;
  if (swing(layer.tab, aside, dt, 13, 0.16)) moves = true;
  return moves || parts || pulls || layer.flips > 0;
}

/** After so many seconds in the light, somebody opens an eye. */
const WAKES = 1.6;
/** Points a second: without haste. */
const STROLLS = 420;

function runAlone(zips: Zips, dt: number) {
  'worklet';
  const { alone, layers, strap, split, place } = zips;
  if (!alone) return false;
  const { on, opens } = alone;
  if (strap && on === 1) strap.open = true;
  split.joined = true;
  zips.rust.length = 0;
  const way = (opens ? 1 : -1) * STROLLS * dt;
  if (hasTwins(zips.twist, on)) slideHead(zips, on, layers[on].head - way);
  slide(zips, on, layers[on].at + way);
  layers[on].speed = 0;
  if (opens ? isWide(zips, on) : layers[on].at <= layers[on].head) zips.alone = undefined;
  return place.zips.length > 0;
}

/** Opens the next zip, or shuts the last one. */
export function pullNext(zips: Zips, opens: boolean) {
  'worklet';
  const open = openOf(zips);
  if (zips.alone || zips.sleeps || zips.wakes) return;
  const begun = open > 0 && !isWide(zips, open - 1);
  const on = opens && !begun ? open : open - 1;
  if (on >= 0 && on < zips.layers.length) zips.alone = { on, opens };
}

export function stepZips(zips: Zips, dt: number) {
  'worklet';
  const { layers, tug, fingers, strap, split } = zips;
  zips.seconds += dt;
  let moves = fingers.length > 0;
  for (const finger of fingers) {
    finger.pace += ((finger.y - finger.was) / dt - finger.pace) * (1 - Math.exp(-dt / LATELY));
    finger.was = finger.y;
  }
  for (let n = 0; n < layers.length; n++) if (stepLayer(zips, n, dt)) moves = true;
  if (!fingers.some(({ what }) => what === 'cloth')) {
    if (swing(tug, 0, dt, 19, 0.24)) moves = true;
    else if (tug.at === 0 && tug.side !== 0) {
      tug.side = 0;
      layers[tug.on].version++;
    }
  }
  if (zips.caught && !fingers.length) zips.caught.strain = approach(zips.caught.strain, 0, dt, 0.08);
  if (strap) {
    strap.shake = approach(strap.shake, 0, dt, 0.2);
    if (!fingers.some(({ what }) => what === 'strap')) strap.strain = approach(strap.strain, 0, dt, 0.05);
    if (swing(strap, strap.open ? 1 : 0, dt, strap.open ? 11 : 34, strap.open ? 0.3 : 0.7) || strap.shake > 0) moves = true;
  }
  if (
    !fingers.some(({ what }) => what === 'half') &&
    swing(split, split.joined ? 0 : 1, dt, split.joined ? 30 : 13, split.joined ? 0.8 : 0.4)
  ) {
    layers[0].version++;
    moves = true;
  }
  if (runAlone(zips, dt)) moves = true;
  zips.blink = Math.max(0, zips.blink - dt);
  zips.awake = approach(zips.awake, zips.blink > 0.12 || zips.wakes > WAKES ? 1 : 0, dt, 0.05);
  if (zips.dusk > 0) {
    zips.dusk = approach(zips.dusk, 0, dt, 0.35);
    moves = true;
  }
  const open = openOf(zips);
  if (open === layers.length) zips.found = true;
  if (zips.sleeps > 0) zips.sleeps += dt;
  if (zips.wakes > 0) zips.wakes += dt;
  const ends = Math.max(zips.sleeps, zips.wakes);
  const breathes = open === layers.length && !zips.still;
  zips.busy = moves || breathes || (ends > 0 && ends < (zips.still ? 3 : 9)) || (zips.awake > 0 && zips.awake < 1);
}

export function resting({ busy, fingers }: Zips) {
  'worklet';
  return !busy && fingers.length === 0;
}

/** Behind the next jacket somebody else is asleep, and it wants another hand. */
export function nextJacket(zips: Zips) {
  'worklet';
  if (!zips.sleeps && !zips.wakes) return;
  const { gaps, version } = zips.layers[0];
  const next = newZips({ round: zips.round + 1, open: 0, found: false }, zips.place);
  // the old cloth is still swinging
  next.layers[0].gaps = gaps;
  next.layers[0].version = version + 1;
  Object.assign(zips, {
    ...next,
    strap: next.strap,
    alone: undefined,
    caught: undefined,
    seconds: zips.seconds,
    dusk: 1,
    events: zips.events,
  });
  zips.events.push({ what: 'next' });
}
