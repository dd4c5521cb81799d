import { rand } from '@/kit/numbers/random';
import { between } from '../scene-kit/state';
import type { WindowScene } from './sim';

export const DROP_CAP = 120;
export const TRAIL_CAP = 70;
export const DWIPE_CAP = 220;

/** A drop on the glass. While it slides, `ly` is where its trail has come to, and `wx`, `wy` where it last took the mist along. */
export type Drop = ReturnType<typeof newDrop>;

export const newDrop = () => ({ x: 0, y: 0, r: 0, on: 0, slide: 0, vy: 0, ph: 0, ly: 0, wx: -999, wy: -999, leftAt: -9 });

export const newTrail = () => ({ x1: 0, y1: 0, x2: 0, y2: 0, w: 0, age: 99 });

export function startSlide(state: WindowScene, drop: Drop) {
  'worklet';
  Object.assign(drop, { slide: 1, vy: 10 * state.s, ly: drop.y, wx: -999, wy: -999 });
}

/** From this radius on, at scale 1, a drop will soon be heavy enough to run. */
const HEAVY = 3.3;

/** The slot of a new drop; -1 if there is none. */
function freeSlot({ drops, dc, s }: WindowScene) {
  'worklet';
  for (let i = 0; i < DROP_CAP; i++) if (!drops[(dc + i) % DROP_CAP].on) return (dc + i) % DROP_CAP;
  // On a full glass a light drop makes room. Without its heavy ones the window would stand still, and one that runs would be missed.
  for (const most of [HEAVY * s, Number.POSITIVE_INFINITY]) {
    for (let i = 0; i < DROP_CAP; i++) {
      const slot = (dc + i) % DROP_CAP;
      if (!drops[slot].slide && drops[slot].r < most) return slot;
    }
  }
  return -1;
}

/** The rain brings a drop. One that it touches takes it in, and runs down if it gets too heavy. */
export function spawnDrop(state: WindowScene) {
  'worklet';
  const { s, drops } = state;
  const x = state.gx + rand(state) * state.gw;
  const y = state.gy + rand(state) * state.gh;
  const r = (0.9 + 3 * rand(state) ** 2.2) * s;
  for (const drop of drops) {
    if (!drop.on || drop.slide || (drop.x - x) ** 2 + (drop.y - y) ** 2 >= 0.8 * (drop.r + r) ** 2) continue;
    drop.r = Math.hypot(drop.r, r);
    if (drop.r > 4.4 * s) startSlide(state, drop);
    return;
  }
  const slot = freeSlot(state);
  if (slot < 0) return;
  state.dc = slot + 1;
  Object.assign(drops[slot], { x, y, r, on: 1, slide: 0, vy: 0, ph: rand(state) * 6.28, ly: y, leftAt: -9 });
}

/** What touches a running drop goes with it. */
function takeAlong({ drops, s, t }: WindowScene, drop: Drop) {
  'worklet';
  for (const other of drops) {
    // What it has just left behind still touches it.
    if (!other.on || other.slide || other === drop || t - other.leftAt < 1) continue;
    if ((other.x - drop.x) ** 2 + (other.y - drop.y) ** 2 >= (drop.r + 0.8 * other.r) ** 2) continue;
    other.on = 0;
    drop.r = Math.min(7 * s, Math.hypot(drop.r, other.r));
  }
}

/** The piece of its way that a drop leaves wet, often with a droplet in it. */
function leaveTrail(state: WindowScene, drop: Drop, ox: number, oy: number) {
  'worklet';
  Object.assign(state.trails[state.tc++ % TRAIL_CAP], { x1: ox, y1: drop.ly, x2: drop.x, y2: drop.y, w: 0.55 * drop.r, age: 0 });
  drop.ly = drop.y;
  drop.r *= 0.965;
  if (rand(state) >= 0.45) return;
  const left = state.drops[state.dc % DROP_CAP];
  if (left === drop || (left.on && left.slide)) return;
  const r = drop.r * between(state, 0.22, 0.4);
  Object.assign(left, { x: ox, y: oy, r, on: 1, slide: 0, vy: 0, ph: rand(state) * 6, ly: oy, leftAt: state.t });
  state.dc++;
}

/** A running drop hurries and hesitates. */
export function slideDrop(state: WindowScene, drop: Drop, dt: number) {
  'worklet';
  const { s, t } = state;
  const { x: ox, y: oy } = drop;
  const run = 0.35 + 0.65 * Math.abs(Math.sin(drop.ph + 2.6 * t));
  drop.vy = Math.min((70 + 14 * drop.r) * s * run, drop.vy + 260 * s * dt);
  drop.y += drop.vy * dt;
  drop.x += 5 * s * Math.sin(2.1 * t + drop.ph) * dt;
  takeAlong(state, drop);
  if (state.fog && Math.hypot(drop.x - drop.wx, drop.y - drop.wy) > 5 * s) {
    Object.assign(state.dwipes[state.dwc++ % DWIPE_CAP], { x: drop.x, y: drop.y, r: 1.5 * drop.r, age: 0 });
    drop.wx = drop.x;
    drop.wy = drop.y;
  }
  if (drop.y - drop.ly > 8 * s) {
    leaveTrail(state, drop, ox, oy);
    if (drop.r < 3.2 * s) drop.slide = 0;
  }
  if (drop.y > state.gy + state.gh + drop.r) drop.on = 0;
}
