import type { Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, hash01, type Rand } from '@/kit/numbers/random';

/** Where things stand in the scene, in points from the top left. */
export type LanternLayout = {
  W: number;
  H: number;
  /** The scale of every drawn size. */
  s: number;
  /** Where the lake meets the hills. */
  hz: number;
  /** Where the lake meets the reeds. */
  shore: number;
};

export function makeLayout(W: number, H: number): LanternLayout {
  'worklet';
  return { W, H, s: clamp(Math.min(W / 390, H / 560), 0.8, 1.3), hz: 0.74 * H, shore: 0.9 * H };
}

export const LANTERN_COUNT = 240;
export const FEW_LANTERNS = 108;
/** More of somebody's own are not in the air at a time. */
export const MAX_OWN = 12;

/** A lantern that somebody released. */
export type OwnLantern = {
  x: number;
  y: number;
  /** How far away, from 0 to 0.9. */
  z: number;
  /** From 0, dark, to 1, when it lifts off. */
  lit: number;
  /** Points a second upwards. */
  vy: number;
  ph: number;
  /** Which release of this visit it was. */
  key: number;
  /** Its age in seconds. */
  t: number;
  /** The wish, as it stands on its paper. */
  words?: Still;
};

export type LanternEvent =
  | { what: 'lift' }
  /** One has left the sky. */
  | { what: 'gone' }
  | { what: 'read'; mine: number }
  | { what: 'read'; other: number }
  | { what: 'leave' };

export type LanternField = {
  /** Seconds since the scene began. */
  t: number;
  /** Of each far lantern the middle of its paper, how far away it is (0 to 1), and a phase. */
  x: number[];
  y: number[];
  z: number[];
  ph: number[];
  /** So many of them are seen, from the first. */
  count: number;
  /** The oldest first. */
  mine: OwnLantern[];
  /** The lantern that is being read: its place among the far ones, or in `mine`; -1 is none. */
  sel: number;
  selMine: number;
  events: LanternEvent[];
};

/** Every visit starts from the same sky. */
export function makeField(W: number, hz: number): LanternField {
  const each = (place: (i: number) => number) => Array.from({ length: W > 0 ? LANTERN_COUNT : 0 }, (_, i) => place(i));
  return {
    t: 0,
    x: each((i) => W * hash01(2.7 * i)),
    y: each((i) => hz - 1.05 * hz * hash01(4.9 * i)),
    z: each((i) => 0.35 + 0.65 * hash01(1.3 * i) ** 0.6),
    ph: each((i) => 6.28 * hash01(6.1 * i)),
    count: LANTERN_COUNT,
    mine: [],
    sel: -1,
    selMine: -1,
    events: [],
  };
}

/** So far the wind carries a lantern on its way up: some begin beside the scene, or the sky on the left would empty. */
const LEE = 130;

/** It comes back small, at the horizon. */
function comeBack(field: LanternField, i: number, { W, hz, s }: LanternLayout, chance: Rand) {
  'worklet';
  field.z[i] = 0.55 + 0.45 * chance();
  field.y[i] = hz - 10 * chance();
  field.x[i] = (W + LEE * s) * chance() - LEE * s;
  field.ph[i] = 6.28 * chance();
  if (field.sel === i) field.sel = -1;
}

const LIGHTING = 1.6;

/** Moves a released lantern on; tells whether it has just lifted off. */
function climb(lantern: OwnLantern, dt: number, s: number, wind: number) {
  'worklet';
  lantern.t += dt;
  if (lantern.lit < 1) {
    lantern.lit = Math.min(1, lantern.lit + dt / LIGHTING);
    lantern.y -= 3 * Math.sin(3 * lantern.t) * dt;
    return lantern.lit === 1;
  }
  lantern.vy = Math.min(lantern.vy + 6 * s * dt, 30 * s);
  lantern.y -= lantern.vy * dt * (1 - 0.7 * lantern.z);
  lantern.z = Math.min(0.9, lantern.z + dt / 35);
  lantern.x += (wind * (1.2 - lantern.z) + 5 * s * Math.sin(0.4 * lantern.t + lantern.ph)) * dt;
  return false;
}

function leave(field: LanternField, k: number) {
  'worklet';
  field.mine[k].words?.image.dispose();
  field.mine.splice(k, 1);
  if (field.selMine === k) field.selMine = -1;
  else if (field.selMine > k) field.selMine--;
  field.events.push({ what: 'gone' });
}

/** Moves the sky on by `dt` seconds, in place. */
export function stepField(field: LanternField, dt: number, { width, height }: PlayArea, chance: Rand = Math.random) {
  'worklet';
  const layout = makeLayout(width, height);
  const { W, s } = layout;
  const { x, y, z, ph, mine } = field;
  field.t += dt;
  const wind = (6 + 5 * Math.sin(0.05 * field.t)) * s;
  for (let i = 0; i < x.length; i++) {
    const near = 1 - z[i];
    y[i] -= (5 + 26 * near) * s * dt;
    x[i] += (wind * (0.3 + near) + 4 * s * near * Math.sin(0.3 * field.t + ph[i])) * dt;
    if (y[i] < -30 || x[i] > W + 40) comeBack(field, i, layout, chance);
  }
  for (let k = mine.length - 1; k >= 0; k--) {
    if (climb(mine[k], dt, s, wind)) field.events.push({ what: 'lift' });
    if (mine[k].y < -60) leave(field, k);
  }
}

/** A new lantern stands over the water near the shore, still dark. */
export function release(field: LanternField, { width, height }: PlayArea, x: number, ph: number, key: number, words?: Still) {
  'worklet';
  const { s, shore } = makeLayout(width, height);
  field.mine.push({ x, y: shore - 50 * s, z: 0, lit: 0, vy: 0, ph, key, t: 0, words });
}

export function freeWords(field: LanternField) {
  'worklet';
  for (const { words } of field.mine) words?.image.dispose();
  field.mine = [];
}

export function stopReading(field: LanternField) {
  'worklet';
  field.sel = -1;
  field.selMine = -1;
  field.events.push({ what: 'leave' });
}

/** Of those that are hidden none is read any more. */
export function show(field: LanternField, count: number) {
  'worklet';
  field.count = count;
  if (field.sel >= count) stopReading(field);
}

/** A released lantern at a point wins over all others, however near they are. Gives its place in `mine`, or -1. */
export function mineAt({ mine }: LanternField, x: number, y: number, s: number) {
  'worklet';
  let [found, nearest] = [-1, Number.POSITIVE_INFINITY];
  for (let k = 0; k < mine.length; k++) {
    const far = Math.hypot(x - mine[k].x, y - mine[k].y);
    if (far >= Math.max(30, (1 - mine[k].z) * 60 * s) || far >= nearest) continue;
    found = k;
    nearest = far;
  }
  return found;
}

/** The far lantern at a point, or -1. Near ones are easier to hit. */
export function otherAt({ x: xs, y: ys, z, count }: LanternField, x: number, y: number, s: number) {
  'worklet';
  let [found, best] = [-1, 26 * s];
  for (let i = 0; i < Math.min(count, xs.length); i++) {
    const score = Math.hypot(x - xs[i], y - ys[i]) - (1 - z[i]) * 14;
    if (score >= best) continue;
    found = i;
    best = score;
  }
  return found;
}

/** Reads the lantern at a point, if there is one. */
export function readAt(field: LanternField, x: number, y: number, { width, height }: PlayArea) {
  'worklet';
  const { s } = makeLayout(width, height);
  const k = mineAt(field, x, y, s);
  const i = k < 0 ? otherAt(field, x, y, s) : -1;
  if (k < 0 && i < 0) return stopReading(field);
  field.selMine = k;
  field.sel = i;
  field.events.push(k < 0 ? { what: 'read', other: i } : { what: 'read', mine: field.mine[k].key });
}
