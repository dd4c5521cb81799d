import { clamp, smoothstep } from '@/kit/numbers/random';
import { cloud, noise } from '../../noise';
import { ball, blend, box, type Found, mix, rod, type Scene, type Vec } from './march';

const WATER = 0;
const SHORE = 1;
const HILL = 2;
const PLANK = 3;
const BOAT = 4;
const REED = 5;
const HERON = 6;
const BEAK = 7;
const ISLAND = 8;
const CROWN = 9;
const TRUNK = 10;
const TENT = 11;

const BOAT_AT: Vec = [0.35, 0, 6.4];
const HERON_AT: Vec = [1.12, 0, 3.2];
const ISLAND_AT: Vec = [1.9, 0, 12.5];
const TENT_AT: Vec = [1.5, 0.32, 12.1];

/** Hills behind the far shore, and the bank under our feet. */
const hills = (x: number, z: number) => {
  const ridge = 2.1 + 1.3 * Math.sin(0.16 * x + 1) + 0.7 * Math.sin(0.41 * x) + 0.5 * cloud(0.8 * x, 0.5 * z);
  return ridge * smoothstep(26, 40, z);
};
const bank = (x: number, z: number) => 0.5 * smoothstep(2.6, 0.6, z + 0.35 * Math.sin(1.1 * x + 2)) + 0.05 * cloud(3 * x, 3 * z) - 0.11;

/** A jetty leads out from the left, on posts. */
function jetty(x: number, y: number, z: number) {
  const [along, across] = [z - 3.1, x + 1.05 - 0.12 * (z - 3)];
  const plank = Math.round(along / 0.24);
  const [dz, dy] = [along - 0.24 * plank, y - 0.34 - 0.012 * Math.sin(7 * plank)];
  const boards = Math.max(box(across, dy, dz, 0.42 + 0.03 * Math.sin(5 * plank), 0.028, 0.104, 0.01), Math.abs(along) - 2.05);
  const post = clamp(Math.round(along / 1.3), -1, 1);
  const posts = Math.max(Math.hypot(Math.abs(across) - 0.38, along - 1.3 * post) - 0.05, y - 0.52);
  return Math.min(boards, posts);
}

function boat(px: number, py: number, pz: number) {
  const [dx, y, dz] = [px - BOAT_AT[0], py - 0.06, pz - BOAT_AT[2]];
  const [x, z] = [dx * 0.82 + dz * 0.57, dz * 0.82 - dx * 0.57];
  const wide = 0.36 * Math.sqrt(clamp(1 - (x / 1.02) ** 2, 0, 1)) + 0.01;
  const rise = 0.12 * (x / 1.02) ** 2;
  const hull = Math.max(Math.abs(z) - wide * clamp(0.75 + 1.2 * y, 0.4, 1), y - 0.2 - rise, -y - 0.2);
  const inside = Math.max(Math.abs(z) - wide + 0.05, 0.03 - y);
  const seat = box(x + 0.1, y - 0.14, z, 0.09, 0.016, 0.3, 0.01);
  return 0.7 * Math.min(Math.max(hull, -inside), Math.max(seat, Math.abs(z) - wide + 0.03));
}

/** It stands on one leg. */
function heron(px: number, py: number, pz: number): [number, number] {
  const [x, y, z] = [px - HERON_AT[0], py - HERON_AT[1], pz - HERON_AT[2]];
  let far = blend(ball(x - 0.02, y - 0.6, z, 0.2, 0.105, 0.1), ball(x - 0.17, y - 0.53, z, 0.13, 0.05, 0.05), 0.05);
  far = blend(far, rod(x, y, z, [-0.13, 0.66, 0], [-0.2, 0.86, 0], 0.032), 0.04);
  far = blend(far, rod(x, y, z, [-0.2, 0.86, 0], [-0.13, 1.03, 0], 0.025), 0.03);
  far = blend(far, ball(x + 0.15, y - 1.07, z, 0.06, 0.037, 0.036), 0.02);
  const leg = rod(x, y, z, [0, 0.52, 0], [0.01, -0.2, 0], 0.012);
  const bill = rod(x, y, z, [-0.19, 1.065, 0], [-0.37, 1.02, 0], 0.011);
  return [far, Math.min(leg, bill)];
}

function look(x: number, y: number, z: number): Found {
  let far = y;
  let what = WATER;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  if (z < 5) take(0.7 * (y - bank(x, z)), SHORE);
  if (z > 20) take(0.55 * (y - hills(x, z)), HILL);
  if (z < 6.2) take(0.9 * jetty(x, y, z), PLANK);
  const near = Math.hypot(x - BOAT_AT[0], y, z - BOAT_AT[2]);
  take(near > 1.5 ? near - 1.15 : boat(x, y, z), BOAT);
  if (z < 5) {
    const close = Math.hypot(x - HERON_AT[0], y - 0.5, z - HERON_AT[2]);
    if (close > 0.9) take(close - 0.66, HERON);
    else {
      const [body, thin] = heron(x, y, z);
      take(0.9 * body, HERON);
      take(thin, BEAK);
    }
    // reeds stand at both ends of the bank
    for (let n = 0; n < 16; n++) {
      const foot = (n % 2 ? 1.5 : -1.75) + 0.42 * Math.sin(5.1 * n);
      const deep = 2.5 + 0.5 * Math.sin(3.7 * n + 1);
      const lean = 0.16 * Math.sin(2.3 * n);
      const high = 0.75 + 0.35 * Math.sin(1.9 * n);
      take(rod(x, y, z, [foot, -0.1, deep], [foot + lean, high, deep], 0.011), REED);
      if (n % 3 === 0) take(rod(x, y, z, [foot + 0.84 * lean, 0.84 * high, deep], [foot + lean, high, deep], 0.032), TRUNK);
    }
  }
  if (z > 9 && z < 16) {
    const [ix, iy, iz] = [x - ISLAND_AT[0], y, z - ISLAND_AT[2]];
    take(0.8 * (ball(ix, iy + 0.1, iz, 1.5, 0.5, 0.9) + 0.1 * (cloud(3 * x, 3 * z) - 0.5)), ISLAND);
    take(0.8 * (rod(ix, iy, iz, [0.35, 0.2, 0], [0.25, 1.6, 0], 0.085) + 0.02 * Math.sin(9 * iy)), TRUNK);
    const crown = Math.min(ball(ix - 0.25, iy - 2.1, iz, 0.75, 0.62, 0.7), ball(ix + 0.25, iy - 1.85, iz, 0.5, 0.4, 0.5));
    take(0.6 * (crown + 0.24 * (cloud(4 * x, 4 * y + 3 * z) - 0.5)), CROWN);
    const [tx, ty, tz] = [x - TENT_AT[0], y - TENT_AT[1], z - TENT_AT[2]];
    take(0.7 * Math.max(0.8 * Math.abs(tx) + 0.6 * ty - 0.3, -ty - 0.2, Math.abs(tz) - 0.4), TENT);
  }
  return { far, what };
}

const DEEP: Vec = [0.12, 0.26, 0.42];

function colourOf(what: number, [x, y, z]: Vec, n: Vec): Vec {
  switch (what) {
    case SHORE:
      return mix([0.44, 0.42, 0.36], mix([0.5, 0.6, 0.34], [0.72, 0.72, 0.46], noise(9 * x, 9 * z)), smoothstep(0.06, 0.2, y));
    case HILL:
      return mix([0.2, 0.3, 0.34], [0.36, 0.48, 0.42], cloud(1.3 * x, 2 * y));
    case PLANK:
      return mix([0.56, 0.44, 0.34], [0.86, 0.72, 0.56], noise(26 * x, 3 * z));
    case BOAT:
      return y > 0.24 || n[1] > 0.8 ? [0.9, 0.78, 0.6] : y > 0.14 ? [0.97, 0.93, 0.85] : [0.78, 0.27, 0.27];
    case REED:
      return [0.62, 0.7, 0.38];
    case HERON:
      return mix([0.6, 0.68, 0.78], [0.96, 0.96, 0.95], smoothstep(0.66, 0.78, y));
    case BEAK:
      return [0.95, 0.66, 0.26];
    case ISLAND:
      return mix([0.42, 0.4, 0.38], [0.46, 0.58, 0.34], smoothstep(0.5, 0.85, n[1]));
    case CROWN:
      return mix([0.24, 0.42, 0.26], [0.56, 0.68, 0.34], cloud(6 * x, 6 * y));
    case TRUNK:
      return [0.46, 0.32, 0.24];
    case TENT:
      return Math.abs(x - TENT_AT[0]) < 0.12 && n[2] < -0.5 ? [1, 0.78, 0.42] : [0.93, 0.55, 0.32];
    default:
      return DEEP;
  }
}

export const lake: Scene = {
  look,
  colourOf,
  glows: (what, [x], n) => what === TENT && Math.abs(x - TENT_AT[0]) < 0.12 && n[2] < -0.5,
  horizon: { colour: DEEP, normal: [0, 1, 0], reach: 0.14 },
  // what hangs in the air over it is seen in it a second time
  clear: (what) => (what === WATER ? 0.64 : 0),
  roughen(what, [x, , z], n) {
    if (what !== WATER) return;
    const wave = (at: number) => noise(1.6 * x + at, 5 * z) + 0.4 * noise(5 * x, 13 * z + at);
    n[0] += 0.2 * (wave(0) - wave(0.2));
    n[2] += 0.5 * (wave(0) - wave(0.35)) - 0.1;
  },
};

const SWAN = 20;
const BILL = 21;

/** It swims to the left, as if somebody had called it. */
function lookAtSwan(x: number, y: number, pz: number): Found {
  const z = pz - 3;
  const feathers = 0.008 * Math.abs(Math.sin(34 * x + 26 * y));
  let far = ball(x - 0.04, y - 0.1, z, 0.37, 0.17, 0.18);
  far = blend(far, ball(x - 0.36, y - 0.2, z, 0.14, 0.05, 0.07), 0.08);
  for (const side of [-1, 1]) far = blend(far, ball(x - 0.12, y - 0.2, z - 0.1 * side, 0.27, 0.11, 0.075) + feathers, 0.02);
  // its neck bends forward, back, and forward again
  const neck = (n: number): Vec => [-0.33 - 0.07 * Math.sin(0.62 * n), 0.14 + 0.058 * n, 0];
  for (let n = 0; n < 10; n++) far = blend(far, rod(x, y, z, neck(n), neck(n + 1), 0.058 - 0.0022 * n), 0.03);
  far = blend(far, ball(x + 0.365, y - 0.72, z, 0.062, 0.046, 0.044), 0.02);
  const bill = rod(x, y, z, [-0.41, 0.715, 0], [-0.5, 0.675, 0], 0.018);
  return bill < far ? { far: 0.85 * bill, what: BILL } : { far: 0.8 * far, what: SWAN };
}

export const swan: Scene = {
  look: lookAtSwan,
  colourOf: (what, [x, y, z]) => {
    if (what === BILL) return [0.97, 0.52, 0.2];
    if (x < -0.395 && y > 0.69 && y < 0.735) return [0.1, 0.09, 0.1];
    return mix([0.86, 0.87, 0.92], [0.99, 0.98, 0.95], noise(18 * x, 26 * (y + z)));
  },
  glows: () => false,
  roughen: () => {},
};
