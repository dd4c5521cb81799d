import { STEMS } from '@/engine/games/light-painting/flowers';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { cloud, noise } from '../../noise';
import { ball, blend, box, type Found, mix, rod, type Scene, type Vec } from './march';

const EARTH = 0;
const STEM = 1;
const LEAF = 2;
const HOUSE = 3;
const ROOF = 4;
const COCK = 5;
const COMB = 6;
const LEG = 7;
const HEN = 8;
const PETAL = 9;
const SEEDS = 10;
const HILL = 11;
const RAIL = 12;
const CORN = 13;

/** The hen house stands on legs; on its roof somebody sleeps. */
const HOUSE_AT: Vec = [-1.28, 0, 5.4];
const _COCK_AT: Vec = [-1.28, 1.98, 5.4];
const HEN_AT: Vec = [-0.15, 0, 3.7];

const earth = (x: number, z: number) =>
  0.05 * cloud(1.6 * x, 1.6 * z) + 0.9 * smoothstep(10, 22, z) * (0.5 + 0.4 * Math.sin(0.35 * x + 2)) + 0.02 * noise(12 * x, 12 * z);

/** A leaf from its foot to its tip. */
const leaf = (x: number, y: number, z: number, side: number, up: number) => {
  const [u, v] = [side * x, y - up - 0.5 * side * x * (1 - 1.6 * side * x)];
  return 0.55 * Math.max(Math.hypot(Math.max(0, Math.abs(u - 0.17) - 0.12), 1.4 * v, z * 0.9) - 0.075 * clamp(1.6 - 4 * u, 0.3, 1), -u);
};

function look(x: number, y: number, z: number): Found {
  let far = 0.65 * (y - earth(x, z));
  let what = z > 9.5 ? HILL : EARTH;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  if (z > 3.4 && z < 8.6) {
    for (const [sx, sz, high] of STEMS) {
      const [u, v] = [x - sx, z - sz];
      if (Math.hypot(u, v) > 0.7) {
        take(Math.hypot(u, v) - 0.45, STEM);
        continue;
      }
      take(rod(u, y, v, [0, 0, 0], [0, high, 0], 0.026), STEM);
      for (const [n, side] of [-1, 1, -1, 1].entries()) take(leaf(u, y, v, side, high * (0.25 + 0.15 * n)), LEAF);
    }
  }
  if (z < 7.4) {
    const [hx, hz] = [x - HOUSE_AT[0], z - HOUSE_AT[2]];
    for (const side of [-0.42, 0.42]) for (const back of [-0.3, 0.3]) take(rod(hx, y, hz, [side, 0, back], [side, 0.5, back], 0.035), RAIL);
    const plank = 0.012 * smoothstep(0.02, 0.006, Math.abs(y / 0.16 - Math.round(y / 0.16)) * 0.16);
    const gable = 0.8 * (y - 1.28 - 0.85 * (0.5 - Math.abs(hx)));
    take(0.85 * Math.max(box(hx, y - 1.1, hz, 0.52, 0.66, 0.38, 0.01) + plank, gable), HOUSE);
    take(0.75 * Math.max(Math.abs(gable - 0.05) - 0.035, Math.abs(hx) - 0.68, Math.abs(hz) - 0.48), ROOF);
    // planks lead up to its door
    take(0.9 * box(0.8 * (hx - 0.1) + 0.6 * (y - 0.25), 0.8 * (y - 0.25) - 0.6 * (hx - 0.1), hz + 0.62, 0.42, 0.014, 0.1, 0.005), RAIL);
    const [ex, ey, ez] = [x - HEN_AT[0], y, z - HEN_AT[2]];
    const close = Math.hypot(ex, ey - 0.2, ez);
    if (close > 0.55) take(close - 0.32, HEN);
    else {
      let hen = blend(ball(ex, ey - 0.15, ez, 0.17, 0.14, 0.13), ball(ex + 0.11, ey - 0.27, ez, 0.062, 0.07, 0.055), 0.06);
      hen = blend(hen, ball(ex - 0.16, ey - 0.22, ez, 0.07, 0.1, 0.03), 0.05);
      take(0.85 * hen, HEN);
      take(rod(ex, ey, ez, [-0.165, 0.27, 0], [-0.21, 0.255, 0], 0.013), LEG);
      take(ball(ex + 0.11, ey - 0.345, ez, 0.04, 0.03, 0.012), COMB);
    }
    // some corn for her
    const grain = Math.hypot(x / 0.09 - Math.round(x / 0.09), z / 0.09 - Math.round(z / 0.09)) * 0.09;
    if (Math.hypot(x + 0.62, z - 3.55) < 0.24) take(0.8 * Math.max(Math.hypot(grain, y - earth(x, z)) - 0.019, -1), CORN);
  }
  return { far, what };
}

const inDoor = (what: number, [x, y]: Vec, n: Vec) =>
  what === HOUSE && n[2] < -0.5 && Math.abs(x - HOUSE_AT[0]) < 0.15 && y < 0.9 && y > 0.5;

const FEATHERS: Vec = [0.96, 0.9, 0.8];

function colourOf(what: number, p: Vec, n: Vec): Vec {
  const [x, y, z] = p;
  if (inDoor(what, p, n)) return [1, 0.8, 0.44];
  switch (what) {
    case STEM:
      return [0.4, 0.56, 0.28];
    case LEAF:
      return mix([0.2, 0.42, 0.22], [0.56, 0.72, 0.34], 0.4 + 0.4 * n[1] + 0.3 * noise(20 * x, 20 * y));
    case HOUSE:
      return y > 1.42 && Math.hypot(x - HOUSE_AT[0], y - 1.48) < 0.08
        ? [0.2, 0.2, 0.28]
        : mix([0.7, 0.3, 0.26], [0.9, 0.46, 0.36], noise(6 * x, 5 * Math.round(y / 0.16)));
    case ROOF:
      return mix([0.3, 0.32, 0.44], [0.56, 0.56, 0.66], noise(16 * x, 20 * z));
    case HEN:
      if (n[2] < -0.2 && Math.hypot(x - HEN_AT[0] + 0.135, y - 0.29) < 0.012) return [0.08, 0.06, 0.08];
      return mix([0.66, 0.36, 0.22], [0.92, 0.62, 0.38], Math.abs(Math.sin(34 * x + 26 * y)));
    case COMB:
      return [0.92, 0.24, 0.22];
    case LEG:
      return [1, 0.74, 0.3];
    case RAIL:
      return mix([0.54, 0.4, 0.28], [0.86, 0.68, 0.48], noise(20 * x, 20 * y));
    case CORN:
      return [1, 0.84, 0.4];
    case HILL:
      return mix([0.36, 0.38, 0.26], [0.72, 0.66, 0.36], smoothstep(0.4, 0.6, Math.abs(Math.sin(1.2 * x + 0.5 * z))));
    default:
      return mix([0.36, 0.38, 0.24], [0.74, 0.66, 0.42], 0.5 * noise(24 * x, 24 * z) + 0.5 * cloud(1.5 * x, 1.5 * z));
  }
}

export const field: Scene = {
  look,
  colourOf,
  glows: inDoor,
  horizon: { colour: [0.4, 0.42, 0.28], normal: [0, 1, 0], reach: 0.14 },
  roughen(what, [x, , z], n) {
    if (what !== EARTH) return;
    const crumb = (at: number) => noise(26 * x + at, 26 * z) + cloud(6 * x, 6 * z + at);
    n[0] += 0.16 * (crumb(0) - crumb(0.8));
    n[2] += 0.16 * (crumb(0) - crumb(1.3));
  },
};

/** Five pictures beside each other: a flower that hangs its head, looks to the left, up, and a cock that sleeps and one that crows. */
export const POSES = [-1.12, -0.56, 0, 0.56, 1.12];
const UP = 0.9;

function flower(px: number, py: number, pz: number, pose: number): Found {
  // where it looks: down, to the left, or up
  const [a, b] = [
    [-0.3, -0.62],
    [-0.8, 0.15],
    [0, 0.55],
  ][pose];
  const toUs = -Math.sqrt(Math.max(0.05, 1 - a * a - b * b));
  const out = a * px + b * py + toUs * pz;
  const [x, y, z] = [px - a * out, py - b * out, pz - toUs * out];
  const r = Math.hypot(x, y, z);
  // any two ways across it do for its petals
  const [ux, uy] = [1 - a * a, -a * b];
  const long = Math.hypot(ux, uy, -a * toUs) || 1;
  const u = (x * ux + y * uy - z * a * toUs) / long;
  const turn = Math.atan2(Math.sqrt(Math.max(0, r * r - u * u)) * Math.sign(y * toUs - z * b || 1), u);
  const petals = Math.abs(Math.sin(8.5 * turn)) ** 0.7;
  const seeds = 0.8 * Math.max(r - 0.115, Math.abs(out - 0.02) - 0.045 - 0.012 * noise(60 * x, 60 * y));
  const rim = 0.5 * Math.max(r - 0.15 - 0.1 * petals, Math.abs(out - 0.3 * r * r) - 0.014, 0.09 - r);
  return seeds < rim ? { far: seeds, what: SEEDS } : { far: rim, what: PETAL };
}

function cock(x: number, y: number, z: number, crows: boolean): Found {
  let far = blend(ball(x, y + 0.04, z, 0.13, 0.1, 0.085), ball(x - 0.11, y - 0.01, z, 0.06, 0.07, 0.05), 0.05);
  const head: Vec = crows ? [-0.15, 0.21, 0] : [-0.13, 0.07, 0];
  far = blend(far, rod(x, y, z, [-0.09, 0, 0], head, crows ? 0.042 : 0.05), 0.04);
  far = blend(far, ball(x - head[0], y - head[1], z, 0.052, 0.05, 0.045), 0.02);
  let what = COCK;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  for (const [n, lean] of [0.1, 0.16, 0.2].entries())
    take(rod(x, y, z, [0.1, 0, 0], [0.16 + 0.5 * lean, 0.22 - 0.09 * n, 0.01 * n], 0.024), HEN);
  for (const at of [-0.03, 0, 0.03]) take(ball(x - head[0] - at, y - head[1] - 0.055, z, 0.018, 0.028, 0.012), COMB);
  take(ball(x - head[0] + 0.035, y - head[1] + 0.055, z, 0.016, 0.028, 0.014), COMB);
  const bill = crows ? [0.05, 0.035, 0.062, 0.002] : [0, 0, 0, 0];
  take(rod(x, y, z, [head[0] - 0.04, head[1], 0], [head[0] - 0.085, head[1] - 0.01 + bill[0], 0], 0.011), LEG);
  if (crows) take(rod(x, y, z, [head[0] - 0.04, head[1], 0], [head[0] - 0.08, head[1] + 0.005, 0], 0.009), LEG);
  for (const side of [-0.03, 0.03]) take(rod(x, y, z, [0, -0.1, side], [0, -0.2, side], 0.01), LEG);
  return { far: 0.85 * far, what };
}

function lookAtFlowers(px: number, py: number, pz: number): Found {
  const pose = POSES.reduce((best, at, n) => (Math.abs(px - at) < Math.abs(px - POSES[best]) ? n : best), 0);
  const [x, y, z] = [px - POSES[pose], py - UP, pz - 3];
  return pose < 3 ? flower(x, y, z, pose) : cock(x, y, z, pose === 4);
}

export const flowers: Scene = {
  look: lookAtFlowers,
  colourOf(what, p, n) {
    const [x, py, z] = p;
    const y = py - UP;
    switch (what) {
      case PETAL:
        return mix([0.96, 0.6, 0.12], [1, 0.86, 0.3], clamp(4 * Math.hypot(y, z) + noise(30 * x, 30 * y) - 0.5, 0, 1));
      case SEEDS:
        return mix([0.26, 0.15, 0.1], [0.56, 0.34, 0.18], noise(70 * x, 70 * y));
      case COCK: {
        const [u, head] = x > 0.84 ? [x - POSES[4], [-0.15, 0.21]] : [x - POSES[3], [-0.13, 0.07]];
        if (x > 0.84 && n[2] < -0.2 && Math.hypot(u - head[0] + 0.014, y - head[1] - 0.01) < 0.01) return [0.08, 0.06, 0.08];
        return mix([0.86, 0.46, 0.2], FEATHERS, smoothstep(0.06, -0.05, y + 0.4 * u));
      }
      case HEN:
        return [0.16, 0.36, 0.38];
      case COMB:
        return [0.92, 0.24, 0.22];
      default:
        return [1, 0.74, 0.3];
    }
  },
  glows: () => false,
  roughen: () => {},
};
