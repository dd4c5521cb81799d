import { rnd } from '../chance';
import { HEAPS } from './heaps';

/** The jar's inside, in jar units: x to the right, y down, the mouth around y = 0. */
export const JAR = { w: 100, floor: 170, corner: 16, shoulderTop: 14, shoulderBottom: 34, neckL: 20, neckR: 80 };
export const STAR_R = 6.6;
/** The most stars that the jar holds. */
export const CAP = 96;
/** There is a heap for so many stars more, each. */
const EVERY = CAP / HEAPS.length;
/** Less than two radii: neighbours overlap a little, as folded paper does. */
const MIN_D = 1.8 * STAR_R;
const G = 520;

/** Paper stars in a jar. Those from 0 to n − 1 are there; each keeps its place in the lists. */
export type JarSim = {
  x: number[];
  y: number[];
  /** Where each was one step ago: the difference is its speed. */
  px: number[];
  py: number[];
  /** How it is turned, in radians. */
  a: number[];
  col: number[];
  n: number;
  /** For how many steps nothing has moved. */
  still: number;
  /** Steps since the stars were last woken. */
  awake: number;
};

const zeros = () => {
  'worklet';
  return new Array<number>(CAP).fill(0);
};

export function makeSim(): JarSim {
  'worklet';
  return { x: zeros(), y: zeros(), px: zeros(), py: zeros(), a: zeros(), col: zeros(), n: 0, still: 0, awake: 0 };
}

/** A jar with stars that lie at rest, the first ones lowest. To let them settle here would hold a phone up for a quarter of a second. */
export function layOut(colours: readonly number[]) {
  const sim = makeSim();
  sim.n = Math.min(CAP, colours.length);
  const heap = HEAPS[Math.ceil(sim.n / EVERY) - 1];
  const tenths = (digit: number) => Number.parseInt(heap.slice(digit, digit + 2), 36) / 10;
  for (let i = 0; i < sim.n; i++) {
    sim.x[i] = sim.px[i] = tenths(4 * i);
    sim.y[i] = sim.py[i] = JAR.floor - tenths(4 * i + 2);
    sim.a[i] = rnd() * 2 * Math.PI;
    sim.col[i] = colours[i];
  }
  return sim;
}

/** One more star falls in at the mouth, unless the jar is full. */
export function drop(sim: JarSim, colour: number) {
  'worklet';
  if (sim.n >= CAP) return false;
  const i = sim.n;
  sim.x[i] = 50 + (rnd() - 0.5) * 14;
  sim.y[i] = -4;
  sim.px[i] = sim.x[i] + (rnd() - 0.5) * 0.6;
  sim.py[i] = -5.6;
  sim.a[i] = rnd() * 2 * Math.PI;
  sim.col[i] = colour;
  sim.n = i + 1;
  sim.still = 0;
  sim.awake = 0;
  return true;
}

export function jostle(sim: JarSim, strength: number) {
  'worklet';
  for (let i = 0; i < sim.n; i++) {
    sim.px[i] = sim.x[i] + (rnd() - 0.5) * 2.4 * strength;
    sim.py[i] = sim.y[i] + (0.6 + rnd() * 1.8) * strength;
  }
  sim.still = 0;
  sim.awake = 0;
}

/** How far the walls stand in at a height. */
export function shoulderMin(y: number) {
  'worklet';
  if (y >= JAR.shoulderBottom) return 0;
  return JAR.neckL * Math.sqrt(Math.min(1, (JAR.shoulderBottom - y) / (JAR.shoulderBottom - JAR.shoulderTop)));
}

/** Pushes apart what lies too close: each star takes half of the overlap. */
function separate({ x, y, n }: JarSim) {
  'worklet';
  for (let i = 0; i < n; i++) {
    let xi = x[i];
    let yi = y[i];
    for (let j = i + 1; j < n; j++) {
      const dy = y[j] - yi;
      if (dy >= MIN_D || dy <= -MIN_D) continue; // most of them, in a full jar
      const dx = x[j] - xi;
      const d2 = dx * dx + dy * dy;
      if (d2 >= MIN_D * MIN_D || d2 < 1e-6) continue;
      const d = Math.sqrt(d2);
      const push = ((MIN_D - d) / d) * 0.5;
      xi -= push * dx;
      yi -= push * dy;
      x[j] += push * dx;
      y[j] += push * dy;
    }
    x[i] = xi;
    y[i] = yi;
  }
}

function keepInside(sim: JarSim, i: number) {
  'worklet';
  let y = sim.y[i];
  const inset = shoulderMin(y) + STAR_R;
  let x = Math.min(Math.max(sim.x[i], inset), JAR.w - inset);
  if (y > JAR.floor - STAR_R) {
    y = JAR.floor - STAR_R;
    sim.px[i] += (x - sim.px[i]) * 0.25; // the floor is rough
  }
  const cy = JAR.floor - JAR.corner;
  const reach = JAR.corner - STAR_R;
  for (const cx of [JAR.corner, JAR.w - JAR.corner]) {
    if (y <= cy || (cx < 50 ? x >= cx : x <= cx)) continue;
    const d = Math.hypot(x - cx, y - cy);
    if (d <= reach || d === 0) continue;
    x = cx + ((x - cx) / d) * reach;
    y = cy + ((y - cy) / d) * reach;
  }
  sim.x[i] = x;
  sim.y[i] = y;
}

export const asleep = ({ still, n }: JarSim) => {
  'worklet';
  return still > 40 || n === 0;
};

/** Moves the stars on by `dt` seconds. False, and nothing moves, while they sleep. */
export function step(sim: JarSim, dt: number) {
  'worklet';
  if (asleep(sim)) return false;
  const { x, y, px, py, a, n } = sim;
  const fall = G * dt * dt;
  for (let i = 0; i < n; i++) {
    const vx = (x[i] - px[i]) * 0.985;
    const vy = (y[i] - py[i]) * 0.985;
    px[i] = x[i];
    py[i] = y[i];
    x[i] += vx;
    y[i] += vy + fall;
    a[i] += 0.09 * vx;
  }
  for (let pass = 0; pass < 3; pass++) {
    separate(sim);
    for (let i = 0; i < n; i++) keepInside(sim, i);
  }
  let motion = 0;
  for (let i = 0; i < n; i++) motion = Math.max(motion, Math.abs(x[i] - px[i]) + Math.abs(y[i] - py[i]));
  sim.awake++;
  sim.still = motion < 0.1 || sim.awake > 720 ? sim.still + 1 : 0;
  return true;
}

/** In seconds. */
export const STEP = 1 / 60;
/** In one frame. After a slow one the stars go on from where they were, or the next would be slower still. */
const MOST_STEPS = 3;

/** How many steps fit into some seconds, and what is left of them for the next frame. */
export function stepsIn(seconds: number) {
  'worklet';
  const steps = Math.min(MOST_STEPS, Math.floor(seconds / STEP + 1e-9));
  const left = seconds - steps * STEP;
  return { steps, left: left > STEP ? 0 : Math.max(0, left) };
}
