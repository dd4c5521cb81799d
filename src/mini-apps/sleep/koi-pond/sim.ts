import { clamp, rand, type Seeded } from '@/kit/numbers/random';
import { between, type SceneEventQueue } from '../scene-kit/state';

export const SPINE = 14;
export const MAX_KOI = 12;
export const RIPPLE_CAP = 26;
export const FOOD_CAP = 40;

/** What the pond tells the screen. */
export const EV_EAT = 1;
export const EV_SCATTER = 2;
export const EV_FEED = 3;
export const EV_TAP = 4;
export const EV_GROW = 5;

export type KoiVariety = { name: string; base: string; a: string; b: string; fin: string; metal: 0 | 1 };

export const VARIETIES: KoiVariety[] = [
  { name: 'Kohaku', base: '#F6F1E7', a: '#E2522F', b: '#E2522F', fin: '#FFF6EE', metal: 0 },
  { name: 'Ogon', base: '#F3B83F', a: '#F3B83F', b: '#F3B83F', fin: '#FFE2A0', metal: 1 },
  { name: 'Taisho Sanke', base: '#F7F2EA', a: '#DF4F2C', b: '#1F1B1F', fin: '#FFF5EC', metal: 0 },
  { name: 'Showa', base: '#2B262C', a: '#DE4C2B', b: '#F4EEE5', fin: '#6A6168', metal: 0 },
  { name: 'Tancho', base: '#F8F5EF', a: '#E0412C', b: '#E0412C', fin: '#FFFFFF', metal: 0 },
  { name: 'Asagi', base: '#7F9CB4', a: '#E9874A', b: '#D3DEE6', fin: '#E9A276', metal: 0 },
  { name: 'Yamabuki', base: '#F6D65E', a: '#F6D65E', b: '#F6D65E', fin: '#FFF0A8', metal: 1 },
  { name: 'Chagoi', base: '#A8794C', a: '#8C6038', b: '#8C6038', fin: '#C79B6E', metal: 0 },
  { name: 'Goshiki', base: '#DAD4CD', a: '#D4492E', b: '#4A4F5E', fin: '#EEE8E2', metal: 0 },
  { name: 'Platinum', base: '#E8EBEF', a: '#E8EBEF', b: '#E8EBEF', fin: '#FFFFFF', metal: 1 },
  { name: 'Kujaku', base: '#EDE2D3', a: '#F08A3C', b: '#6B7F8E', fin: '#F7C99E', metal: 1 },
];

const [KOHAKU, OGON, SANKE, SHOWA, TANCHO, ASAGI, YAMABUKI, CHAGOI, GOSHIKI, PLATINUM, KUJAKU] = VARIETIES.keys();

/** The place in this list is who a koi is: its looks, its saved bites and its events go by it. */
export const ROSTER = [
  { name: 'Hana', kind: KOHAKU },
  { name: 'Kin', kind: OGON },
  { name: 'Yuki', kind: TANCHO },
  { name: 'Sumi', kind: SHOWA },
  { name: 'Momo', kind: SANKE },
  { name: 'Sora', kind: ASAGI },
  { name: 'Kiku', kind: YAMABUKI },
  { name: 'Kuri', kind: CHAGOI },
  { name: 'Ren', kind: GOSHIKI },
  { name: 'Tsuki', kind: PLATINUM },
  { name: 'Beni', kind: KOHAKU },
  { name: 'Kumo', kind: KUJAKU },
];

/** Angles are in radians, times in seconds, lengths in points. */
export type Koi = {
  idx: number;
  kind: number;
  /** The spine, head first. */
  x: number[];
  y: number[];
  /** Where it heads for, and how fast. */
  a: number;
  v: number;
  cruise: number;
  /** Its length before its first bite, and now. */
  base: number;
  len: number;
  /** Swimming phase. */
  ph: number;
  wan: number;
  flee: number;
  fa: number;
  depth: number;
  /** Quadruples: place along the body, side in half-widths, radius in body lengths, colour slot. */
  spots: number[];
  eaten: number;
  gulp: number;
};

export type Pad = { x: number; y: number; r: number; rot: number; vx: number; vy: number; vr: number; flower: 0 | 1 };
export type Petal = { x: number; y: number; rot: number; vr: number; size: number; ph: number };
export type Fly = { x: number; y: number; ph: number; sp: number };
export type Ripple = { x: number; y: number; R: number; age: number; life: number };
export type Pellet = { x: number; y: number; age: number; on: 0 | 1; ph: number };

export type PondState = Seeded & {
  t: number;
  W: number;
  H: number;
  s: number;
  /** The water's edge, and the distance from the canvas edge at which koi feel at ease. */
  bank: number;
  M: number;
  kois: Koi[];
  pads: Pad[];
  petals: Petal[];
  flies: Fly[];
  ripples: Ripple[];
  rc: number;
  food: Pellet[];
  fc: number;
  ton: 0 | 1;
  tx: number;
  ty: number;
  downX: number;
  downY: number;
  downT: number;
  moved: number;
  lastRip: number;
  lastScatter: number;
  lureX: number;
  lureY: number;
  lureT: number;
  mode: 0 | 1;
  night: 0 | 1 | 2;
  showPetals: 0 | 1;
  /** A bite and a growth name the koi by its place in the roster. */
  events: SceneEventQueue;
};

/** The same angle between -π and π. */
export function wrapAngle(angle: number) {
  'worklet';
  let a = angle;
  while (a > Math.PI) a -= 2 * Math.PI;
  while (a < -Math.PI) a += 2 * Math.PI;
  return a;
}

/** How much longer a koi is after so many bites. */
export function growth(eaten: number) {
  'worklet';
  return 1 + 0.35 * (1 - Math.exp(-eaten / 40));
}

/** Counts one more bite of a koi. */
export function withBite<Bites extends { fed: number; eaten: number[] }>(saved: Bites, koi: number): Bites {
  const eaten = Array.from({ length: Math.max(saved.eaten.length, koi + 1) }, (_, i) => saved.eaten[i] ?? 0);
  eaten[koi]++;
  return { ...saved, fed: saved.fed + 1, eaten };
}

type Measure = Pick<PondState, 'W' | 'H' | 's' | 'bank' | 'M'>;

export function measure(W: number, H: number): Measure {
  const s = Math.min(W, H) / 390;
  return { W, H, s, bank: 14 * s, M: 58 * s };
}

export function makePond(W: number, H: number): PondState {
  return {
    ...measure(W, H),
    seed: 1,
    t: 0,
    kois: [],
    pads: [],
    petals: [],
    flies: [],
    ripples: Array.from({ length: RIPPLE_CAP }, () => ({ x: 0, y: 0, R: 0, age: 1, life: 1 })),
    rc: 0,
    food: Array.from({ length: FOOD_CAP }, () => ({ x: 0, y: 0, age: 0, on: 0 as const, ph: 0 })),
    fc: 0,
    ton: 0,
    tx: 0,
    ty: 0,
    downX: 0,
    downY: 0,
    downT: 0,
    moved: 0,
    lastRip: 0,
    lastScatter: 0,
    lureX: 0,
    lureY: 0,
    lureT: 0,
    mode: 0,
    night: 0,
    showPetals: 1,
    events: [],
  };
}

function addSpot(spots: number[], t: number, side: number, radius: number, slot: number) {
  'worklet';
  spots.push(t, side, radius, slot);
}

/** Three spots that overlap. */
function addPatch(spots: number[], look: Seeded, ts: number[], sides: number, radii: number[], slot: number) {
  'worklet';
  const t = between(look, ts[0], ts[1]);
  const side = between(look, -sides, sides);
  const radius = between(look, radii[0], radii[1]);
  addSpot(spots, t, side, radius, slot);
  for (const [dt, ds, from, to] of [
    [0.07, 0.35, 0.6, 0.85],
    [0.05, 0.3, 0.45, 0.7],
  ]) {
    const nextT = t + between(look, -dt, dt);
    const nextSide = side + between(look, -ds, ds);
    addSpot(spots, nextT, nextSide, radius * between(look, from, to), slot);
  }
}

/** The order of the draws decides how every koi looks. */
function genSpots(kind: number, look: Seeded) {
  'worklet';
  const spots: number[] = [];
  if (kind === KOHAKU || kind === SANKE || kind === GOSHIKI || kind === KUJAKU) {
    const patches = 2 + Math.floor(rand(look) * 3);
    for (let i = 0; i < patches; i++) addPatch(spots, look, [0.04 + 0.17 * i, 0.12 + 0.19 * i], 0.5, [0.075, 0.13], 0);
  }
  if (kind === SANKE || kind === GOSHIKI) {
    const singles = 3 + Math.floor(rand(look) * 4);
    for (let i = 0; i < singles; i++) {
      const t = between(look, 0.15, 0.8);
      const side = between(look, -0.75, 0.75);
      addSpot(spots, t, side, between(look, 0.022, kind === SANKE ? 0.048 : 0.032), 1);
    }
  }
  if (kind === KUJAKU) {
    for (let i = 0; i < 3; i++) {
      const t = between(look, 0.2, 0.7);
      const side = between(look, -0.6, 0.6);
      addSpot(spots, t, side, between(look, 0.04, 0.07), 1);
    }
  }
  if (kind === SHOWA) {
    for (let i = 0; i < 3; i++) addPatch(spots, look, [0.03 + 0.2 * i, 0.12 + 0.2 * i], 0.5, [0.07, 0.12], 0);
    for (let i = 0; i < 2; i++) addPatch(spots, look, [0.1 + 0.3 * i, 0.25 + 0.3 * i], 0.6, [0.05, 0.09], 1);
  }
  if (kind === TANCHO) addSpot(spots, 0.075, 0, 0.068, 0);
  if (kind === ASAGI) {
    for (let i = 0; i < 5; i++) {
      addSpot(spots, 0.1 + 0.12 * i, 0.95, 0.05, 0);
      addSpot(spots, 0.1 + 0.12 * i, -0.95, 0.05, 0);
    }
    addSpot(spots, 0.03, 0, 0.07, 1);
  }
  return spots;
}

/** What never changes about a koi, whatever the pond's seed. */
export function koiLook(idx: number) {
  'worklet';
  const look = { seed: 7919 * (idx + 1) + 13 };
  const kind = ROSTER[idx].kind;
  const base = between(look, 78, 104);
  const cruise = between(look, 34, 52);
  const depth = between(look, 0.05, 0.6);
  return { kind, base, cruise, depth, spots: genSpots(kind, look) };
}

function makeKoi(idx: number, st: PondState, eaten: number): Koi {
  'worklet';
  const { kind, base, cruise, depth, spots } = koiLook(idx);
  const len = base * st.s * growth(eaten);
  const headX = st.M + rand(st) * (st.W - 2 * st.M);
  const headY = st.M + rand(st) * (st.H - 2 * st.M);
  const a = rand(st) * 2 * Math.PI;
  const x: number[] = [];
  const y: number[] = [];
  for (let j = 0; j < SPINE; j++) {
    x.push(headX - Math.cos(a) * (len / (SPINE - 1)) * j);
    y.push(headY - Math.sin(a) * (len / (SPINE - 1)) * j);
  }
  return {
    idx,
    kind,
    x,
    y,
    a,
    v: 30 * st.s,
    cruise: cruise * st.s,
    base: base * st.s,
    len,
    ph: rand(st) * 6,
    wan: 0,
    flee: 0,
    fa: 0,
    depth,
    spots,
    eaten,
    gulp: 0,
  };
}

/** Fills the pond anew. A pond without a size stays empty. */
export function resetPond(st: PondState, count: number, eaten: number[], seed: number) {
  'worklet';
  st.seed = seed >>> 0;
  st.kois = [];
  st.pads = [];
  st.petals = [];
  st.flies = [];
  if (st.W <= 0 || st.H <= 0) return;
  for (let i = 0; i < Math.min(MAX_KOI, count); i++) st.kois.push(makeKoi(i, st, eaten[i] ?? 0));
  for (let i = 0; i < 6; i++) {
    const r = between(st, 24, 40) * st.s;
    const corner = i % 4;
    const cx = corner % 2 === 0 ? between(st, 0.18, 0.4) : between(st, 0.6, 0.82);
    const cy = corner < 2 ? between(st, 0.14, 0.38) : between(st, 0.62, 0.86);
    const rot = rand(st) * 6.28;
    const vr = (rand(st) - 0.5) * 0.04;
    st.pads.push({ x: cx * st.W, y: cy * st.H, r, rot, vx: 0, vy: 0, vr, flower: i % 2 === 0 ? 1 : 0 });
  }
  for (let i = 0; i < 9; i++) {
    const x = between(st, st.M, st.W - st.M);
    const y = between(st, st.M, st.H - st.M);
    const rot = rand(st) * 6.28;
    const vr = (rand(st) - 0.5) * 0.4;
    const size = between(st, 4, 6.5) * st.s;
    st.petals.push({ x, y, rot, vr, size, ph: rand(st) * 6 });
  }
  for (let i = 0; i < 14; i++) {
    const x = rand(st) * st.W;
    const y = rand(st) * st.H;
    const ph = rand(st) * 6.28;
    st.flies.push({ x, y, ph, sp: between(st, 0.5, 1.2) });
  }
  for (const ripple of st.ripples) ripple.age = ripple.life;
  for (const pellet of st.food) pellet.on = 0;
}

/** The same for a pond that has got another size. */
export function refillPond(st: PondState, size: Measure, count: number, eaten: number[], seed: number) {
  'worklet';
  Object.assign(st, size);
  resetPond(st, count, eaten, seed);
}

export function addRipple(st: PondState, x: number, y: number, R: number, life: number) {
  'worklet';
  const slot = st.ripples[st.rc % RIPPLE_CAP];
  st.rc++;
  slot.x = x;
  slot.y = y;
  slot.R = R;
  slot.age = 0;
  slot.life = life;
  for (const pad of st.pads) {
    const dx = pad.x - x;
    const dy = pad.y - y;
    const d = Math.hypot(dx, dy) + 0.001;
    const reach = 1.6 * R;
    if (d >= reach) continue;
    const push = (1 - d / reach) * R * 0.5;
    pad.vx += (dx / d) * push;
    pad.vy += (dy / d) * push;
    pad.vr += (rand(st) - 0.5) * 0.3;
  }
}

function dropFood(st: PondState, x: number, y: number) {
  'worklet';
  const pellets = 4 + Math.floor(rand(st) * 3);
  for (let i = 0; i < pellets; i++) {
    const pellet = st.food[st.fc % FOOD_CAP];
    st.fc++;
    const angle = rand(st) * 6.28;
    const far = rand(st) * 22 * st.s;
    pellet.x = clamp(x + Math.cos(angle) * far, 0.6 * st.M, st.W - 0.6 * st.M);
    pellet.y = clamp(y + Math.sin(angle) * far, 0.6 * st.M, st.H - 0.6 * st.M);
    pellet.age = 0;
    pellet.on = 1;
    pellet.ph = rand(st) * 6;
    addRipple(st, pellet.x, pellet.y, 14 * st.s, 0.9);
  }
}

export function touchDown(st: PondState, x: number, y: number) {
  'worklet';
  st.ton = 1;
  st.tx = x;
  st.ty = y;
  st.downX = x;
  st.downY = y;
  st.downT = st.t;
  st.moved = 0;
}

export function touchMove(st: PondState, x: number, y: number, vx: number, vy: number) {
  'worklet';
  const { s } = st;
  st.moved = Math.max(st.moved, Math.hypot(x - st.downX, y - st.downY));
  st.tx = x;
  st.ty = y;
  if (st.t - st.lastRip > 0.11) {
    addRipple(st, x, y, 22 * s, 1.1);
    st.lastRip = st.t;
  }
  if (Math.hypot(vx, vy) <= 1250) return;
  let startled = false;
  for (const koi of st.kois) {
    if (Math.hypot(koi.x[0] - x, koi.y[0] - y) >= 170 * s || koi.flee > 0.2) continue;
    startled = true;
    koi.flee = 0.9 + rand(st) * 0.5;
    koi.fa = Math.atan2(koi.y[0] - y, koi.x[0] - x) + (rand(st) - 0.5) * 0.7;
    addRipple(st, koi.x[SPINE - 1], koi.y[SPINE - 1], 30 * s, 1.1);
  }
  if (startled && st.t - st.lastScatter > 0.5) {
    st.events.push([EV_SCATTER, 0]);
    st.lastScatter = st.t;
  }
}

export function touchUp(st: PondState) {
  'worklet';
  const { s, tx, ty } = st;
  const tap = st.ton === 1 && st.moved < 12 * s && st.t - st.downT < 0.4;
  st.ton = 0;
  if (!tap) return;
  if (st.mode === 1) {
    dropFood(st, tx, ty);
    st.events.push([EV_FEED, 0]);
    return;
  }
  addRipple(st, tx, ty, 70 * s, 2.2);
  addRipple(st, tx, ty, 40 * s, 1.6);
  st.lureX = tx;
  st.lureY = ty;
  st.lureT = 2.2;
  st.events.push([EV_TAP, 0]);
}

function eat(st: PondState, koi: Koi, pellet: Pellet) {
  'worklet';
  pellet.on = 0;
  koi.eaten++;
  koi.len = koi.base * growth(koi.eaten);
  koi.gulp = 0.35;
  addRipple(st, pellet.x, pellet.y, 18 * st.s, 0.9);
  st.events.push([EV_EAT, koi.idx]);
  if (koi.eaten % 10 === 0) st.events.push([EV_GROW, koi.idx]);
}

function nearestFood(st: PondState, x: number, y: number) {
  'worklet';
  let nearest: Pellet | undefined;
  let best = 300 * st.s;
  for (const pellet of st.food) {
    if (pellet.on === 0) continue;
    const d = Math.hypot(pellet.x - x, pellet.y - y);
    if (d >= best) continue;
    best = d;
    nearest = pellet;
  }
  return nearest;
}

/** How far a coordinate is inside of its margins: 0 between them. */
function backInside(at: number, margin: number, size: number) {
  'worklet';
  if (at < margin) return margin - at;
  return at > size - margin ? size - margin - at : 0;
}

function stepKoi(st: PondState, koi: Koi, dt: number) {
  'worklet';
  const { s } = st;
  const hx = koi.x[0];
  const hy = koi.y[0];
  koi.ph += dt * (3.2 + koi.v / (16 * s));
  if (koi.gulp > 0) koi.gulp -= dt;
  koi.wan += (rand(st) - 0.5) * 2.2 * dt;
  koi.wan = clamp(koi.wan * (1 - 0.2 * dt), -0.9, 0.9);

  let sx = Math.cos(koi.a + koi.wan);
  let sy = Math.sin(koi.a + koi.wan);
  let speed = koi.cruise;
  let turn = 1.3;

  const margin = st.M + 0.25 * koi.len;
  const bx = backInside(hx, margin, st.W);
  const by = backInside(hy, margin, st.H);
  if (bx !== 0 || by !== 0) {
    sx += (bx / (30 * s)) * 1.4;
    sy += (by / (30 * s)) * 1.4;
    turn = 2.4;
  }

  const room = 0.75 * koi.len;
  for (const other of st.kois) {
    if (other === koi) continue;
    const dx = hx - other.x[0];
    const dy = hy - other.y[0];
    const d = Math.hypot(dx, dy) + 0.001;
    if (d >= room) continue;
    sx += (dx / d) * (1 - d / room) * 1.3;
    sy += (dy / d) * (1 - d / room) * 1.3;
  }

  if (st.ton === 1 && koi.flee <= 0) {
    const d = Math.hypot(st.tx - hx, st.ty - hy) + 0.001;
    const ux = (st.tx - hx) / d;
    const uy = (st.ty - hy) / d;
    if (d < 330 * s && d > 48 * s) {
      sx += ux * 2.4;
      sy += uy * 2.4;
      speed = Math.min(85 * s, 40 * s + 0.3 * d);
      turn = 2.6;
    } else if (d <= 48 * s) {
      sx += -uy * 1.4 + ux * 0.3;
      sy += ux * 1.4 + uy * 0.3;
      speed = 42 * s;
      turn = 2.2;
    }
  }

  if (st.ton === 0 && st.lureT > 0 && koi.flee <= 0) {
    const d = Math.hypot(st.lureX - hx, st.lureY - hy) + 0.001;
    if (d > 30 * s && d < 280 * s) {
      sx += ((st.lureX - hx) / d) * 1.6;
      sy += ((st.lureY - hy) / d) * 1.6;
      speed = 60 * s;
      turn = 2;
    }
  }

  const food = koi.flee <= 0 ? nearestFood(st, hx, hy) : undefined;
  if (food) {
    const d = Math.hypot(food.x - hx, food.y - hy) + 0.001;
    sx += ((food.x - hx) / d) * 3.2;
    sy += ((food.y - hy) / d) * 3.2;
    speed = 88 * s;
    turn = 3.2;
    if (d < 0.1 * koi.len + 7 * s) eat(st, koi, food);
  }

  if (koi.flee > 0) {
    koi.flee -= dt;
    sx = Math.cos(koi.fa) * 4 + sx * 0.25;
    sy = Math.sin(koi.fa) * 4 + sy * 0.25;
    speed = 240 * s * Math.min(1, koi.flee + 0.3);
    turn = 5;
  }

  const off = wrapAngle(Math.atan2(sy, sx) - koi.a);
  koi.a = wrapAngle(koi.a + clamp(off, -turn * dt, turn * dt));
  koi.v += (speed - koi.v) * Math.min(1, dt * (koi.flee > 0 ? 6 : 1.3));
  const heading = koi.a + Math.sin(koi.ph) * 0.38 * Math.min(1, koi.v / (40 * s));
  koi.x[0] = clamp(hx + Math.cos(heading) * koi.v * dt, st.bank, st.W - st.bank);
  koi.y[0] = clamp(hy + Math.sin(heading) * koi.v * dt, st.bank, st.H - st.bank);

  const segment = koi.len / (SPINE - 1);
  let before = heading;
  for (let j = 1; j < SPINE; j++) {
    const angle = Math.atan2(koi.y[j - 1] - koi.y[j], koi.x[j - 1] - koi.x[j]);
    before += clamp(wrapAngle(angle - before), -0.3, 0.3);
    koi.x[j] = koi.x[j - 1] - Math.cos(before) * segment;
    koi.y[j] = koi.y[j - 1] - Math.sin(before) * segment;
  }
}

/** Where the moon lies on the water by night, as shares of the pond. */
export const MOON = { x: 0.68, y: 0.3 };

/** By night no leaf stays on the moon. */
function leaveMoon({ W, H, s }: PondState, pad: Pad, dt: number) {
  'worklet';
  const dx = pad.x - MOON.x * W;
  const dy = pad.y - MOON.y * H;
  const d = Math.hypot(dx, dy) + 0.001;
  const reach = pad.r + 24 * s;
  if (d >= reach) return;
  pad.vx += (dx / d) * (reach - d) * dt;
  pad.vy += (dy / d) * (reach - d) * dt;
}

function stepPad(st: PondState, i: number, dt: number) {
  'worklet';
  const { s, t, W, H } = st;
  const pad = st.pads[i];
  pad.vx += Math.sin(0.07 * t + 1.7 * i) * 1.2 * s * dt;
  pad.vy += Math.cos(0.05 * t + 2.3 * i) * 1.2 * s * dt;
  const margin = st.bank + 0.7 * pad.r;
  pad.vx += backInside(pad.x, margin, W) * 2 * dt;
  pad.vy += backInside(pad.y, margin, H) * 2 * dt;
  if (st.night === 2) leaveMoon(st, pad, dt);
  for (let j = i + 1; j < st.pads.length; j++) {
    const other = st.pads[j];
    const dx = other.x - pad.x;
    const dy = other.y - pad.y;
    const d = Math.hypot(dx, dy) + 0.001;
    const reach = 0.92 * (pad.r + other.r);
    if (d >= reach) continue;
    const push = (reach - d) * 3 * dt;
    pad.vx -= (dx / d) * push;
    pad.vy -= (dy / d) * push;
    other.vx += (dx / d) * push;
    other.vy += (dy / d) * push;
  }
  pad.vx *= 1 - Math.min(1, 0.9 * dt);
  pad.vy *= 1 - Math.min(1, 0.9 * dt);
  pad.vr *= 1 - Math.min(1, 0.6 * dt);
  pad.x += pad.vx * dt;
  pad.y += pad.vy * dt;
  pad.rot += (pad.vr + 0.006) * dt;
}

function wrap(at: number, size: number) {
  'worklet';
  if (at < 0) return size;
  return at > size ? 0 : at;
}

/** Moves the pond on by `dt` seconds, in place. */
export function step(st: PondState, dt: number) {
  'worklet';
  const { s, W, H } = st;
  st.t += dt;
  if (st.lureT > 0) st.lureT -= dt;
  for (const koi of st.kois) stepKoi(st, koi, dt);
  for (let i = 0; i < st.pads.length; i++) stepPad(st, i, dt);
  for (const petal of st.petals) {
    petal.x += (5 + 4 * Math.sin(0.3 * st.t + petal.ph)) * s * dt;
    petal.y += 4 * Math.cos(0.25 * st.t + petal.ph) * s * dt;
    petal.rot += petal.vr * dt;
    if (petal.x > W - st.bank) {
      petal.x = st.bank;
      petal.y = st.M + rand(st) * (H - 2 * st.M);
    }
    petal.y = clamp(petal.y, st.bank, H - st.bank);
  }
  for (let i = 0; i < st.flies.length; i++) {
    const fly = st.flies[i];
    fly.ph += fly.sp * dt;
    fly.x = wrap(fly.x + 9 * s * Math.cos(0.7 * fly.ph + i) * dt, W);
    fly.y = wrap(fly.y + 7 * s * Math.sin(0.5 * fly.ph + 2 * i) * dt, H);
  }
  for (const ripple of st.ripples) if (ripple.age < ripple.life) ripple.age += dt;
  for (const pellet of st.food) {
    if (pellet.on === 0) continue;
    pellet.age += dt;
    pellet.x += 2 * s * Math.sin(0.6 * st.t + pellet.ph) * dt;
    if (pellet.age > 40) pellet.on = 0;
  }
}
