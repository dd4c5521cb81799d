import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { cloud, noise } from '../../noise';
import { ball, blend, box, type Found, mix, rod, type Scene, type Vec } from './march';

const SEA = 0;
const STONE = 1;
const IRON = 2;
const ROPE = 3;
const CRATE = 4;
const GULL = 5;
const BILL = 6;
const ROCK = 7;
const BEACON = 8;
const LIGHT = 9;
const HULL = 10;
const CABIN = 11;
const MAST = 12;
const RING = 13;

/** The quay lies across below us; so high is its top, and so far away its edge. */
const TOP = 0.34;
const EDGE = 3.5;
const BOLLARDS = [-1.05, 0.95];
const GULL_AT: Vec = [0.95, TOP + 0.34, 3.1];
const CRATE_AT: Vec = [-0.55, TOP, 2.5];
const BEACON_AT: Vec = [2.05, 0.55, 10.2];

function gull(px: number, py: number, pz: number): [number, number] {
  const [x, y, z] = [px - GULL_AT[0], py - GULL_AT[1], pz - GULL_AT[2]];
  let far = ball(x - 0.02, y - 0.15, z, 0.14, 0.075, 0.075);
  far = blend(far, ball(x - 0.15, y - 0.145, z, 0.1, 0.025, 0.03), 0.04);
  far = blend(far, ball(x + 0.1, y - 0.24, z, 0.056, 0.055, 0.05), 0.05);
  const legs = Math.min(rod(x, y, z, [0, 0.1, -0.025], [0, 0, -0.025], 0.007), rod(x, y, z, [0.02, 0.1, 0.025], [0.02, 0, 0.025], 0.007));
  return [far, Math.min(legs, rod(x, y, z, [-0.14, 0.235, 0], [-0.215, 0.22, 0], 0.011))];
}

function look(x: number, y: number, z: number): Found {
  let far = y;
  let what = SEA;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  if (z < 6) {
    // large blocks, with joints that are a little deeper
    const row = Math.round(x / 0.9);
    const joint = 0.012 * smoothstep(0.03, 0, Math.abs(x / 0.9 - row + 0.5 - Math.round(x / 0.9 - row + 0.5)) * 0.9);
    const back = 0.012 * smoothstep(0.03, 0, Math.abs(z - 2.9));
    take(0.9 * Math.max(y - TOP + joint + back + 0.012 * cloud(5 * x, 5 * z), z - EDGE), STONE);
    for (const at of BOLLARDS) {
      const [bx, by, bz] = [x - at, y - TOP, z - 3.1];
      const r = Math.hypot(bx, bz);
      take(0.9 * Math.max(blend(r - 0.085, Math.hypot(r, (by - 0.27) * 1.6) - 0.13, 0.04), by - 0.34, -by), IRON);
    }
    const [lx, ly, lz] = [x - BOLLARDS[0], y - TOP, z - 3.1];
    for (const up of [0.07, 0.12, 0.17]) take(Math.hypot(Math.hypot(lx, lz) - 0.105, ly - up) - 0.026, ROPE);
    // a coil beside it
    for (const [up, wide] of [
      [0.03, 0.2],
      [0.08, 0.185],
      [0.13, 0.17],
    ])
      take(Math.hypot(Math.hypot(x - 0.3, z - 2.5) - wide, ly - up) - 0.03, ROPE);
    const [cx, cy, cz] = [x - CRATE_AT[0], y - CRATE_AT[1], z - CRATE_AT[2]];
    const crate = box(0.92 * cx + 0.38 * cz, cy - 0.15, 0.92 * cz - 0.38 * cx, 0.24, 0.15, 0.18, 0.01);
    const slat = Math.abs(cy / 0.1 - Math.round(cy / 0.1)) * 0.1;
    take(0.9 * (crate + 0.014 * smoothstep(0.014, 0.004, slat)), CRATE);
    const ring = Math.hypot(Math.hypot(0.92 * cx + 0.38 * cz, cy - 0.2) - 0.14, 0.92 * cz - 0.38 * cx + 0.22) - 0.042;
    take(ring, RING);
    const close = Math.hypot(x - GULL_AT[0], y - GULL_AT[1] - 0.15, z - GULL_AT[2]);
    if (close > 0.6) take(close - 0.34, GULL);
    else {
      const [body, thin] = gull(x, y, z);
      take(0.85 * body, GULL);
      take(thin, BILL);
    }
  }
  if (z > 7) {
    const lumps = 0.5 * (cloud(1.7 * x + 3, 1.7 * z + 1.4 * y) - 0.5) + 0.16 * (noise(4.5 * x, 4.5 * z + 3 * y) - 0.5);
    take(0.65 * (ball(x - 3.2, y + 0.1, z - 10.4, 2.3, 0.75, 1) + lumps), ROCK);
    const [bx, by, bz] = [x - BEACON_AT[0], y - BEACON_AT[1], z - BEACON_AT[2]];
    const r = Math.hypot(bx, bz);
    take(0.9 * Math.max(r - lerp(0.22, 0.14, clamp(by / 1.2, 0, 1)), by - 1.2, -by - 0.5), BEACON);
    take(Math.max(r - 0.22, Math.abs(by - 1.22) - 0.03), IRON);
    take(Math.max(r - 0.11, Math.abs(by - 1.35) - 0.12), LIGHT);
    take(0.8 * Math.max(r - 0.6 * (1.72 - by), 1.46 - by), BEACON);
  }
  return { far, what };
}

const SHIP_AT: Vec = [-0.75, 0, 6.4];

/** It comes nearer, and so it stands alone. */
function lookAtShip(px: number, py: number, pz: number): Found {
  const [x, y, z] = [px - SHIP_AT[0], py - SHIP_AT[1], pz - SHIP_AT[2]];
  const along = x / 1.12;
  // its bow looks to the right and is higher
  const rail = 0.3 + 0.2 * smoothstep(0.1, 1, along) + 0.05 * smoothstep(-0.4, -1, along);
  const wide = 0.36 * Math.sqrt(clamp(1 - Math.abs(along) ** 3.2, 0, 1)) * clamp(0.8 + 0.6 * y, 0.4, 1) + 0.004;
  const hull = 0.6 * Math.max(Math.abs(z) - wide, y - rail, -y - 0.1, Math.abs(x) - 1.12 - 0.16 * y * Math.sign(x));
  const deck = 0.6 * Math.max(Math.abs(z) - wide + 0.05, rail - 0.1 - y);
  let far = Math.max(hull, -deck);
  let what = HULL;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  take(box(x + 0.38, y - 0.5, z, 0.3, 0.3, 0.2, 0.03), CABIN);
  take(box(x + 0.36, y - 0.82, z, 0.37, 0.03, 0.25, 0.02), MAST);
  take(rod(x, y, z, [0.25, 0.2, 0], [0.25, 1.42, 0], 0.022), MAST);
  take(rod(x, y, z, [0.25, 0.55, 0], [0.92, 1.05, 0], 0.014), MAST);
  take(rod(x, y, z, [0.25, 1.36, 0], [1.05, 0.5, 0], 0.006), ROPE);
  take(rod(x, y, z, [0.25, 1.36, 0], [-1.05, 0.36, 0], 0.006), ROPE);
  take(ball(x - 0.25, y - 1.45, z, 0.05, 0.065, 0.05), LIGHT);
  for (const at of [-0.2, 0.25, 0.65]) {
    take(Math.hypot(Math.hypot(x - at, y - 0.17) - 0.06, z + wide + 0.02) - 0.028, RING);
  }
  return { far, what };
}

const DEEP: Vec = [0.12, 0.32, 0.44];

const inPane = ([x, y]: Vec, n: Vec) =>
  n[2] < -0.5 && Math.abs(Math.abs(x - SHIP_AT[0] + 0.38) - 0.13) < 0.075 && Math.abs(y - SHIP_AT[1] - 0.6) < 0.08;

function colourOf(what: number, [x, y, z]: Vec, n: Vec): Vec {
  switch (what) {
    case STONE:
      return mix([0.52, 0.5, 0.52], [0.8, 0.75, 0.7], 0.5 * cloud(3 * x, 3 * z + 3 * y) + 0.5 * noise(24 * x, 24 * z));
    case IRON:
      return mix([0.2, 0.22, 0.3], [0.42, 0.3, 0.28], cloud(6 * x, 9 * y));
    case ROPE:
      return mix([0.72, 0.56, 0.38], [0.95, 0.82, 0.6], 0.5 + 0.5 * Math.sin(70 * (x + z) + 40 * y));
    case CRATE:
      return mix([0.56, 0.4, 0.28], [0.86, 0.66, 0.45], noise(5 * x, 30 * y));
    case GULL:
      return x > GULL_AT[0] - 0.02 && y - GULL_AT[1] > 0.13 && y - GULL_AT[1] < 0.22 ? [0.6, 0.66, 0.74] : [0.98, 0.97, 0.95];
    case BILL:
      return [0.98, 0.72, 0.26];
    case ROCK:
      return mix([0.34, 0.35, 0.42], [0.6, 0.58, 0.56], cloud(5 * x, 5 * y + 5 * z));
    case BEACON:
      return y - BEACON_AT[1] > 1.4 || (y - BEACON_AT[1] > 0.36 && y - BEACON_AT[1] < 0.78) ? [0.22, 0.56, 0.42] : [0.96, 0.94, 0.88];
    case LIGHT:
      return [1, 0.84, 0.5];
    case HULL:
      if (y < 0.06) return [0.76, 0.27, 0.24];
      return y < 0.1 || y > 0.27 + 0.2 * smoothstep(0.1, 1, (x - SHIP_AT[0]) / 1.12) ? [0.97, 0.93, 0.84] : [0.16, 0.44, 0.52];
    case CABIN:
      return inPane([x, y, z], n) ? [1, 0.8, 0.42] : [0.96, 0.92, 0.83];
    case MAST:
      return [0.72, 0.42, 0.26];
    case RING:
      return Math.sin(4 * Math.atan2(y - 0.54, x - CRATE_AT[0])) > 0 && z < 4
        ? [0.98, 0.95, 0.9]
        : z < 4
          ? [0.9, 0.32, 0.28]
          : [0.16, 0.15, 0.18];
    default:
      return DEEP;
  }
}

export const ship: Scene = {
  look: lookAtShip,
  colourOf,
  glows: (what, p, n) => what === LIGHT || (what === CABIN && inPane(p, n)),
  roughen: () => {},
};

export const harbour: Scene = {
  look,
  colourOf,
  glows: (what) => what === LIGHT,
  horizon: { colour: DEEP, normal: [0, 1, 0], reach: 0.14 },
  roughen(what, [x, y, z], n) {
    if (what === STONE) {
      const grain = (at: number) => noise(28 * x + at, 28 * (z + y)) + cloud(5 * x, 5 * z + at);
      n[0] += 0.1 * (grain(0) - grain(0.7));
      n[2] += 0.1 * (grain(0) - grain(1.1));
    }
    if (what !== SEA) return;
    const wave = (at: number) => noise(2 * x + at, 6 * z) + 0.5 * noise(6 * x, 14 * z + at);
    n[0] += 0.4 * (wave(0) - wave(0.2));
    n[2] += 1.1 * (wave(0) - wave(0.35)) - 0.22;
  },
};
