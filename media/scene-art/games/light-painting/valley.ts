import { clamp, smoothstep } from '@/kit/numbers/random';
import { cloud, noise } from '../../noise';
import { ball, blend, box, type Found, mix, rod, type Scene, type Vec } from './march';

const PLATFORM = 0;
const MEADOW = 1;
const STONE = 2;
const IRON = 3;
const LAMP = 4;
const CASE = 5;
const BRASS = 6;
const DOG = 7;
const ARM = 8;
const TREE = 9;
const ENGINE = 10;
const WAGON = 11;
const WHEEL = 12;

/** The platform ends so far away from us; behind it the ground falls away. */
const EDGE = 4.4;
/** The rails run over the valley, so far away and so high. */
const FAR = 9;
const DECK = 1.9;
const SPAN = 1.36;

const POST_AT: Vec = [-1.32, 0, 3.7];
const CASE_AT: Vec = [-0.5, 0, 3.05];
const DOG_AT: Vec = [0.02, 0, 3.1];
const SIGNAL_AT: Vec = [1.5, 0, 4.1];

const meadow = (x: number, z: number) =>
  -1.3 +
  0.3 * cloud(0.7 * x, 0.7 * z) +
  2.6 * smoothstep(11, 22, z + 1.4 * Math.sin(0.35 * x + 1)) +
  1.2 * smoothstep(20, 34, z) * (0.6 + 0.5 * Math.sin(0.25 * x));

/** It sits, and looks along the rails. */
function dog(x: number, y: number, z: number) {
  let far = blend(ball(x - 0.05, y - 0.13, z, 0.12, 0.13, 0.1), ball(x + 0.02, y - 0.25, z, 0.085, 0.13, 0.08), 0.06);
  far = blend(far, rod(x, y, z, [-0.05, 0.2, -0.04], [-0.075, 0.02, -0.045], 0.025), 0.03);
  far = blend(far, rod(x, y, z, [-0.05, 0.2, 0.04], [-0.075, 0.02, 0.045], 0.025), 0.03);
  far = blend(far, ball(x + 0.03, y - 0.43, z, 0.078, 0.07, 0.07), 0.03);
  far = blend(far, rod(x, y, z, [-0.08, 0.415, 0], [-0.15, 0.4, 0], 0.03), 0.03);
  for (const side of [-1, 1]) far = Math.min(far, 0.9 * ball(x - 0.01, y - 0.42, z - 0.075 * side, 0.035, 0.065, 0.016));
  return blend(far, rod(x, y, z, [0.14, 0.05, 0], [0.25, 0.09, -0.03], 0.022), 0.03);
}

function look(x: number, y: number, z: number): Found {
  let far = 0.65 * (y - meadow(x, z));
  let what = MEADOW;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  if (z < 7) {
    const joint =
      0.012 * smoothstep(0.02, 0.005, Math.min(Math.abs(x / 0.7 - Math.round(x / 0.7)), Math.abs(z / 0.7 - Math.round(z / 0.7))) * 0.7);
    take(0.9 * Math.max(y + joint, z - EDGE), PLATFORM);
    const [px, pz] = [x - POST_AT[0], z - POST_AT[2]];
    take(Math.max(Math.hypot(px, pz) - 0.03 - 0.05 * smoothstep(0.3, 0, y), y - 1.75), IRON);
    take(rod(px, y, pz, [-0.14, 1.5, 0], [0.14, 1.5, 0], 0.015), IRON);
    take(0.85 * Math.max(Math.hypot(px, pz) - 0.08 - 0.07 * clamp((y - 1.75) / 0.3, 0, 1), Math.abs(y - 1.9) - 0.15), LAMP);
    take(0.8 * Math.max(Math.hypot(px, pz) - 0.2 * clamp((2.25 - y) / 0.2, 0, 1), 2.05 - y, y - 2.25), IRON);
    const [cx, cz] = [x - CASE_AT[0], z - CASE_AT[2]];
    const [u, v] = [0.96 * cx + 0.28 * cz, 0.96 * cz - 0.28 * cx];
    take(box(u, y - 0.17, v, 0.25, 0.17, 0.085, 0.03), CASE);
    for (const at of [-0.13, 0.13]) take(box(u - at, y - 0.17, v, 0.02, 0.176, 0.092, 0.01), BRASS);
    take(Math.hypot(Math.hypot(u, (y - 0.34) * 1.3) - 0.06, v) - 0.012, BRASS);
    const [dx, dz] = [x - DOG_AT[0], z - DOG_AT[2]];
    const close = Math.hypot(dx, y - 0.25, dz);
    take(close > 0.6 ? close - 0.38 : 0.8 * dog(dx, y, dz), DOG);
    const [sx, sz] = [x - SIGNAL_AT[0], z - SIGNAL_AT[2]];
    take(Math.max(Math.hypot(sx, sz) - 0.04, y - 2.3), IRON);
    take(ball(sx, y - 2.36, sz, 0.06), ARM);
    // the arm is up: the line is free
    const [along, across] = [-0.8 * sx + 0.6 * (y - 2.05), -0.6 * sx - 0.8 * (y - 2.05)];
    take(box(along - 0.28, across, sz + 0.06, 0.28, 0.06, 0.012, 0.01), ARM);
    take(ball(sx - 0.1, y - 1.9, sz + 0.03, 0.05), LAMP);
  }
  if (z > 6 && z < 12) {
    const n = Math.round(x / SPAN);
    const dx = x - SPAN * n;
    const opening = y < 1 ? Math.abs(dx) - 0.52 : Math.hypot(dx, y - 1) - 0.52;
    const wall = Math.max(Math.abs(z - FAR) - 0.24 - 0.03 * clamp(1 - y, 0, 3), y - DECK + 0.02);
    take(0.85 * Math.max(wall, -opening), STONE);
    take(box(x, y - DECK + 0.02, z - FAR, 99, 0.045, 0.31, 0.01), STONE);
    const rail = Math.abs(x / 0.34 - Math.round(x / 0.34)) * 0.34;
    take(Math.hypot(rail, z - FAR - 0.27) - 0.012 + 9 * Math.max(0, y - DECK - 0.14, DECK - y), IRON);
    take(Math.hypot(y - DECK - 0.13, z - FAR - 0.27) - 0.012, IRON);
  }
  if (z > 10) {
    for (const [tx, tz, high] of TREES) {
      const foot = meadow(tx, tz);
      take(
        0.6 * (ball(x - tx, y - foot - 0.6 * high, z - tz, 0.34 * high, 0.62 * high, 0.34 * high) + 0.2 * (cloud(3 * x, 3 * y + z) - 0.5)),
        TREE,
      );
    }
  }
  return { far, what };
}

const TREES = [
  [-4.6, 15, 1.5],
  [-3.5, 16, 1.2],
  [3.9, 15.5, 1.6],
  [5, 17, 1.3],
  [1.6, 19, 1.3],
];

const WAGONS = [-0.72, -0.28, 0.16];
const TRAIN_UP = 0.95;

const inPane = (what: number, [x, y]: Vec, n: Vec) => {
  if (what === LAMP) return true;
  if (n[2] > -0.6) return false;
  if (what === WAGON) {
    const at = WAGONS.map((one) => x - one).find((one) => Math.abs(one) < 0.2);
    return at !== undefined && Math.abs(y - TRAIN_UP - 0.155) < 0.026 && Math.abs(Math.abs(at % 0.1) - 0.05) > 0.016 && Math.abs(at) < 0.16;
  }
  return what === ENGINE && Math.abs(x - 0.5) < 0.035 && Math.abs(y - TRAIN_UP - 0.17) < 0.026;
};

function colourOf(what: number, p: Vec, n: Vec): Vec {
  const [x, y, z] = p;
  if (inPane(what, p, n)) return [1, 0.82, 0.46];
  switch (what) {
    case PLATFORM:
      if (z > EDGE - 0.42 && z < EDGE - 0.28) return [0.98, 0.96, 0.9];
      return mix(
        [0.55, 0.5, 0.52],
        [0.82, 0.76, 0.72],
        0.5 * noise(3 * Math.round(x / 0.7) + 0.5, 5 * Math.round(z / 0.7)) + 0.5 * noise(30 * x, 30 * z),
      );
    case STONE: {
      const row = Math.round(y / 0.13);
      return mix([0.56, 0.48, 0.46], [0.9, 0.8, 0.68], noise(3 * Math.round(x / 0.28 + 0.5 * (row % 2)) + 0.5, 7 * row + 0.5));
    }
    case IRON:
      return [0.22, 0.34, 0.34];
    case CASE:
      if (Math.hypot(x - CASE_AT[0] + 0.02, y - 0.2) < 0.045) return [0.96, 0.92, 0.8];
      return mix([0.6, 0.33, 0.2], [0.82, 0.52, 0.32], noise(20 * x, 20 * y));
    case BRASS:
      return z > 2.9 && z < 3.1 && y > 0.9 ? [0.97, 0.76, 0.4] : [0.38, 0.22, 0.16];
    case DOG: {
      const [u, v] = [x - DOG_AT[0], y];
      if (Math.hypot(u + 0.175, v - 0.41) < 0.022) return [0.12, 0.1, 0.12];
      if (n[2] < -0.2 && Math.hypot(u + 0.075, v - 0.45) < 0.012) return [0.1, 0.08, 0.1];
      // a white chest, and dark ears
      if (u < -0.04 && v < 0.34) return [0.98, 0.95, 0.9];
      if (Math.abs(z - DOG_AT[2]) > 0.062 && v > 0.35) return [0.42, 0.26, 0.18];
      return mix([0.74, 0.48, 0.28], [0.95, 0.72, 0.46], noise(30 * x, 30 * y));
    }
    case ARM:
      return y > 2.3 || Math.abs(x - SIGNAL_AT[0] + 0.3) > 0.05 ? [0.88, 0.26, 0.24] : [0.98, 0.95, 0.9];
    case TREE:
      return mix([0.2, 0.36, 0.24], [0.5, 0.62, 0.32], cloud(5 * x, 5 * y));
    case ENGINE:
      if (y > TRAIN_UP + 0.215 && x < 0.6) return [0.2, 0.2, 0.26];
      return Math.abs(((x - 0.6) % 0.12) - 0.06) < 0.008 ? [0.97, 0.76, 0.4] : [0.16, 0.42, 0.36];
    case WAGON: {
      const v = y - TRAIN_UP;
      return v > 0.2 ? [0.36, 0.32, 0.4] : v > 0.12 ? [0.98, 0.93, 0.82] : [0.82, 0.27, 0.25];
    }
    case WHEEL:
      return [0.24, 0.2, 0.24];
    default:
      return mix([0.26, 0.42, 0.26], [0.58, 0.66, 0.36], 0.6 * cloud(1.6 * x, 1.6 * z) + 0.4 * noise(12 * x, 12 * z));
  }
}

export const valley: Scene = {
  look,
  colourOf,
  glows: inPane,
  horizon: { colour: [0.28, 0.4, 0.3], normal: [0, 1, 0], reach: 0.14 },
  roughen(what, [x, , z], n) {
    if (what !== MEADOW) return;
    const blade = (at: number) => noise(14 * x + at, 14 * z) + cloud(4 * x, 4 * z + at);
    n[0] += 0.14 * (blade(0) - blade(0.8));
    n[2] += 0.14 * (blade(0) - blade(1.3));
  },
};

/** An engine that looks to the right, and three wagons. */
function lookAtTrain(x: number, py: number, pz: number): Found {
  const [y, z] = [py - TRAIN_UP, pz - 3];
  let far = 9;
  let what = ENGINE;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  for (const at of WAGONS) {
    take(box(x - at, y - 0.13, z, 0.2, 0.08, 0.07, 0.012), WAGON);
    take(box(x - at, y - 0.215, z, 0.21, 0.014, 0.078, 0.012), WAGON);
    for (const side of [-0.12, 0.12]) take(Math.max(Math.hypot(x - at - side, y - 0.035) - 0.034, Math.abs(z) - 0.075), WHEEL);
  }
  take(box(x, y - 0.065, z, 0.78, 0.012, 0.03, 0.005), WHEEL);
  take(rod(x, y, z, [0.56, 0.135, 0], [0.8, 0.135, 0], 0.058), ENGINE);
  take(box(x - 0.5, y - 0.15, z, 0.06, 0.08, 0.07, 0.01), ENGINE);
  take(box(x - 0.49, y - 0.238, z, 0.085, 0.013, 0.082, 0.01), ENGINE);
  take(Math.max(Math.hypot(x - 0.78, z) - 0.02 - 0.07 * clamp(y - 0.23, 0, 1), y - 0.28, 0.15 - y), WHEEL);
  take(ball(x - 0.67, y - 0.2, z, 0.03), BRASS);
  take(box(x - 0.66, y - 0.07, z, 0.2, 0.02, 0.062, 0.01), WHEEL);
  for (const at of [0.52, 0.64, 0.76]) take(Math.max(Math.hypot(x - at, y - 0.043) - 0.043, Math.abs(z) - 0.076), WHEEL);
  take(ball(x - 0.87, y - 0.15, z, 0.022), LAMP);
  return { far: 0.85 * far, what };
}

export const train: Scene = { look: lookAtTrain, colourOf, glows: inPane, roughen: () => {} };
