import type { SkShader } from '@shopify/react-native-skia';
import { rand } from '@/kit/numbers/random';
import { between, type SceneEventQueue } from '../scene-kit/state';
import { DROP_CAP, DWIPE_CAP, newDrop, newTrail, slideDrop, spawnDrop, TRAIL_CAP } from './drops';
import type { WindowLayout } from './layout';

// A rainy night behind a misted window, in points of the canvas and in seconds.

export const WIPE_CAP = 360;
export const STREAK_CAP = 170;
export const BOKEH_CAP = 22;
/** Seconds until a cleared spot has misted over. */
export const REFOG = 32;
/** Drops a second on the glass, and streaks outside, by how hard it rains. */
export const SPAWN = [4, 10, 22];
export const STREAKS = [55, 105, 170];
export const EV_THUNDER = 1;
export const EV_WIPE = 2;

export type Streak = { x: number; y: number; len: number; sp: number; a: number };
export type Bokeh = { x: number; y: number; r: number; c: number; ph: number; vx: number };

const newWipe = () => ({ x: 0, y: 0, r: 0, age: 999 });
const newZ = () => ({ x: 0, y: 0, age: 0, on: 0 });

/** How many of all spots have been drawn. */
const newDrawn = () => ({ wipes: 0, dwipes: 0 });
export type Drawn = ReturnType<typeof newDrawn>;

const list = <Item>(length: number, make: () => Item) => Array.from({ length }, make);

export type WindowSettings = Pick<WindowScene, 'rain' | 'thunder' | 'fog' | 'lights' | 'lamp'>;
export type WindowScene = ReturnType<typeof newScene>;

const newScene = (layout: WindowLayout) => ({
  ...layout,
  rain: 1,
  thunder: 0,
  fog: 1,
  lights: 1,
  lamp: 1,
  /** How bright the lamp is: it takes a moment. */
  lampK: 1,
  seed: 1,
  t: 0,
  drops: list(DROP_CAP, newDrop),
  dc: 0,
  spawnAcc: 0,
  trails: list(TRAIL_CAP, newTrail),
  tc: 0,
  /** What fingers have cleared, and what drops have. */
  wipes: list(WIPE_CAP, newWipe),
  wc: 0,
  dwipes: list(DWIPE_CAP, newWipe),
  dwc: 0,
  /** The finger that wipes, and where its stroke has come to. */
  finger: 0,
  lwx: -999,
  lwy: -999,
  /** Beads of the mist: x, y and radius of each. */
  mist: [] as number[],
  /** The mist as it was last drawn. `street` is the misted street: a large picture, which is handed to the phone once and not with each drop. */
  shown: {
    view: '',
    mist: [] as number[],
    street: undefined as SkShader | undefined,
    at: -9,
    turnedAt: -9,
    front: 0,
    drawn: [newDrawn(), newDrawn()],
  },
  streaks: [] as Streak[],
  bokeh: [] as Bokeh[],
  flash: 0,
  /** Seconds since the last bolt. */
  ft0: 99,
  nextBolt: 12,
  bolt: [] as number[],
  breath: 0,
  twitch: 0,
  tail: 0,
  nextTail: 14,
  purr: 0,
  zs: list(6, newZ),
  zT: 1.5,
  warmth: 1,
  events: [] as SceneEventQueue,
});

/** What differs from one night to the next. */
export function seedScene(state: WindowScene, seed: number) {
  'worklet';
  const { gx, gy, gw, gh, s } = state;
  state.seed = seed;
  state.mist = [];
  state.streaks = [];
  state.bokeh = [];
  if (s <= 0) return; // not measured yet
  for (let i = 0; i < 110; i++) state.mist.push(gx + rand(state) * gw, gy + rand(state) ** 0.7 * gh, between(state, 0.5, 1.3) * s);
  for (let i = 0; i < STREAK_CAP; i++) {
    const x = gx + rand(state) * 1.2 * gw - 0.1 * gw;
    const y = gy + rand(state) * gh;
    state.streaks.push({ x, y, len: between(state, 10, 28) * s, sp: between(state, 480, 780) * s, a: between(state, 0.1, 0.3) });
  }
  for (let i = 0; i < BOKEH_CAP; i++) {
    const x = gx + rand(state) * gw;
    const y = gy + gh * between(state, 0.35, 0.95);
    const r = between(state, 5, 15) * s;
    state.bokeh.push({ x, y, r, c: Math.floor(rand(state) * 6), ph: rand(state) * 6.28, vx: i < 3 ? between(state, -14, 14) * s : 0 });
  }
  for (let i = 0; i < 40; i++) spawnDrop(state);
}

export function makeScene(layout: WindowLayout) {
  const scene = newScene(layout);
  seedScene(scene, 1);
  return scene;
}

/** Gives the window another size. What runs on the glass runs on. */
export function refit(state: WindowScene, layout: WindowLayout, seed: number) {
  'worklet';
  Object.assign(state, layout);
  seedScene(state, seed);
}

export function set(state: WindowScene, settings: WindowSettings) {
  'worklet';
  Object.assign(state, settings);
  if (state.thunder && state.nextBolt - state.t > 40) state.nextBolt = state.t + 8;
}

export function stroke(state: WindowScene) {
  'worklet';
  state.purr = 9;
  state.twitch = 0.5;
}

export function pourTea(state: WindowScene) {
  'worklet';
  state.warmth = 1;
}

export function addWipe(state: WindowScene, x: number, y: number, r: number) {
  'worklet';
  for (const wipe of state.wipes) {
    if (wipe.age >= REFOG / 2 || Math.abs(wipe.x - x) >= 0.45 * r || Math.abs(wipe.y - y) >= 0.45 * r) continue;
    wipe.age = 0;
    wipe.r = Math.max(wipe.r, r);
    return;
  }
  Object.assign(state.wipes[state.wc++ % WIPE_CAP], { x, y, r, age: 0 });
}

/** A finger on the glass. `first` begins a stroke. */
export function wipeAt(state: WindowScene, x: number, y: number, first: boolean) {
  'worklet';
  const { gx, gy, gw, gh, s, lwx, lwy } = state;
  if (x < gx || x > gx + gw || y < gy || y > gy + gh) {
    state.lwx = -999;
    return;
  }
  const far = Math.hypot(x - lwx, y - lwy);
  if (!first && far < 7 * s) return;
  if (!first && lwx > -999 && far < 120 * s) {
    const parts = Math.floor(far / (8 * s));
    for (let i = 1; i < parts; i++) addWipe(state, lwx + ((x - lwx) * i) / parts, lwy + ((y - lwy) * i) / parts, 19 * s);
  }
  addWipe(state, x, y, 20 * s);
  state.lwx = x;
  state.lwy = y;
  for (const drop of state.drops) if (drop.on && Math.hypot(drop.x - x, drop.y - y) < 16 * s) drop.on = 0;
  if (state.fog) state.events.push([EV_WIPE, 0]);
}

function stepOutside(state: WindowScene, dt: number) {
  'worklet';
  const { gx, gy, gw, gh, s, streaks } = state;
  for (let i = 0; i < Math.min(STREAKS[state.rain], streaks.length); i++) {
    const streak = streaks[i];
    streak.y += streak.sp * dt;
    streak.x += 0.16 * streak.sp * dt;
    if (streak.y <= gy + gh + streak.len) continue;
    streak.y = gy - streak.len - rand(state) * 40 * s;
    streak.x = gx - 0.15 * gw + rand(state) * 1.1 * gw;
  }
  for (const light of state.bokeh) {
    light.x += light.vx * dt;
    if (light.x < gx - 20 * s) light.x = gx + gw + 20 * s;
    else if (light.x > gx + gw + 20 * s) light.x = gx - 20 * s;
  }
}

function stepGlass(state: WindowScene, dt: number) {
  'worklet';
  state.spawnAcc += SPAWN[state.rain] * dt;
  for (; state.spawnAcc >= 1; state.spawnAcc--) spawnDrop(state);
  for (const drop of state.drops) if (drop.on && drop.slide) slideDrop(state, drop, dt);
  for (const trail of state.trails) if (trail.age < 99) trail.age += dt;
  for (const wipe of state.wipes) if (wipe.age < 999) wipe.age += dt;
  for (const wipe of state.dwipes) if (wipe.age < 999) wipe.age += dt;
}

function strike(state: WindowScene) {
  'worklet';
  const { gx, gy, gw, gh, s } = state;
  state.nextBolt = state.t + between(state, 24, 60);
  state.ft0 = 0;
  state.twitch = 0.7;
  let x = gx + gw * between(state, 0.15, 0.85);
  let y = gy - 4 * s;
  const end = gy + gh * between(state, 0.45, 0.65);
  state.bolt = [x, y];
  while (y < end) {
    y += between(state, 10, 22) * s;
    x += between(state, -14, 14) * s;
    state.bolt.push(x, y);
  }
  state.events.push([EV_THUNDER, 0]);
}

/** How bright the sky is, so many seconds after a bolt: it strikes twice and dies away. */
export function flashAt(f: number) {
  'worklet';
  if (f < 0.06) return f / 0.06;
  if (f < 0.16) return 1 - ((f - 0.06) / 0.1) * 0.8;
  if (f < 0.22) return 0.2 + ((f - 0.16) / 0.06) * 0.6;
  return f < 1.4 ? 0.8 * Math.exp(-4 * (f - 0.22)) : 0;
}

function stepSky(state: WindowScene, dt: number) {
  'worklet';
  if (state.thunder && state.t > state.nextBolt && state.s > 0) strike(state);
  if (state.ft0 < 99) state.ft0 += dt;
  state.flash = flashAt(state.ft0);
}

function stepCat(state: WindowScene, dt: number) {
  'worklet';
  const { t, catX, catK, base } = state;
  state.breath += (dt * 2 * Math.PI) / (state.purr > 0 ? 3.3 : 4.8);
  if (state.twitch > 0) state.twitch -= dt;
  if (state.purr > 0) state.purr -= dt;
  if (state.tail > 0) state.tail -= dt;
  if (t > state.nextTail) {
    state.tail = 1.6;
    state.nextTail = t + between(state, 16, 34);
  }
  state.zT -= dt;
  if (state.zT <= 0 && state.purr <= 0) {
    state.zT = 3.4;
    Object.assign(state.zs[Math.floor(10 * t) % 6], { on: 1, age: 0, x: catX - 40 * catK, y: base - 50 * catK });
  }
  for (const z of state.zs) {
    if (!z.on) continue;
    z.age += dt;
    if (z.age > 4.5) z.on = 0;
  }
}

export function step(state: WindowScene, dt: number) {
  'worklet';
  state.t += dt;
  state.lampK += (state.lamp - state.lampK) * Math.min(1, 5 * dt);
  stepOutside(state, dt);
  stepGlass(state, dt);
  stepSky(state, dt);
  stepCat(state, dt);
  state.warmth = Math.max(0, state.warmth - dt / 420);
}
