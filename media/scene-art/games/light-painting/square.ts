import { clamp, smoothstep } from '@/kit/numbers/random';
import { cloud, noise } from '../../noise';
import { ball, box, type Found, mix, rod, type Scene, type Vec } from './march';

const STONES = 0;
const FIR = 1;
const TRUNK = 2;
const HOUSE = 3;
const ROOF = 4;
const BENCH = 5;
const IRON = 6;
const LAMP = 7;
const SLEDGE = 8;
const DOG = 9;
const NOSE = 10;

const FIR_AT: Vec = [0.25, 0, 6.6];
const [HIGH, WIDE] = [4.5, 1.42];
const BENCH_AT: Vec = [-1.25, 0, 4.4];
const SLEDGE_AT: Vec = [1.3, 0, 4];
const POST_AT: Vec = [1.75, 0, 5.4];
const DOG_AT: Vec = [-0.25, 0, 3.7];
/** Right, half the width, how high the eaves are, and how steep the roof. */
const HOUSES = [
  [-4.6, 1.05, 2.3, 1.1],
  [-2.55, 0.95, 1.9, 1.3],
  [-0.5, 1.05, 2.35, 1],
  [1.6, 1, 1.8, 1.25],
  [3.7, 1.05, 2.4, 1.1],
] as const;
const ROW = 10.5;

/** Cobbles, a little round. */
const stones = (x: number, z: number) => {
  const row = Math.round(z / 0.16);
  const [u, v] = [x / 0.2 + 0.5 * (row % 2), z / 0.16];
  return -0.016 * smoothstep(0.3, 0.5, Math.max(Math.abs(u - Math.round(u)), Math.abs(v - Math.round(v))));
};

/** It sits with its back to us, and looks up. */
function dog(x: number, y: number, z: number) {
  let far = Math.min(ball(x, y - 0.15, z, 0.13, 0.16, 0.12), ball(x, y - 0.29, z, 0.09, 0.1, 0.085));
  far = Math.min(far, ball(x + 0.01, y - 0.44, z, 0.085, 0.08, 0.08));
  for (const side of [-1, 1]) far = Math.min(far, 0.9 * ball(x - 0.085 * side, y - 0.44, z + 0.01, 0.025, 0.07, 0.04));
  return Math.min(far, rod(x, y, z, [0.08, 0.04, -0.08], [0.24, 0.05, -0.14], 0.022));
}

function look(x: number, y: number, z: number): Found {
  let far = 0.85 * (y - (z < 9 ? stones(x, z) : 0));
  let what = STONES;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  if (z > 4.4 && z < 9) {
    const r = Math.hypot(x - FIR_AT[0], z - FIR_AT[2]);
    if (r > 2.2) take(r - 1.9, FIR);
    else {
      const up = (y - 0.34) / (HIGH - 0.34);
      const tier = (up * 7 + 21) % 1;
      const turn = Math.atan2(z - FIR_AT[2], x - FIR_AT[0]);
      const twigs = 0.1 * Math.sin(11 * turn + 5 * Math.floor(up * 7)) + 0.07 * noise(9 * turn, 16 * y);
      const wide = WIDE * (1 - up) * (0.7 + 0.34 * (1 - tier) + twigs) + 0.02;
      take(0.45 * Math.max(r - Math.max(0, wide), y - HIGH, 0.34 - y), FIR);
      take(Math.max(r - 0.12, y - 0.5), TRUNK);
      take(Math.max(r - 0.42 + 0.2 * y, y - 0.2), BENCH);
    }
  }
  if (z > 8) {
    for (const [at, half, eaves, steep] of HOUSES) {
      const dx = x - at;
      const roof = y - eaves - steep * (half - Math.abs(dx));
      take(0.62 * Math.max(Math.abs(dx) - half, roof, Math.abs(z - ROW - 0.6) - 0.6), HOUSE);
      take(0.6 * Math.max(Math.abs(roof - 0.06) - 0.06, Math.abs(dx) - half - 0.1, Math.abs(z - ROW - 0.55) - 0.68), ROOF);
    }
  }
  if (z < 6.2) {
    const [bx, bz] = [x - BENCH_AT[0], z - BENCH_AT[2]];
    for (const at of [-0.13, -0.02, 0.09]) take(box(bx, y - 0.3, bz - at, 0.48, 0.018, 0.045, 0.008), BENCH);
    for (const up of [0.42, 0.54]) take(box(bx, y - up, bz - 0.17 - 0.2 * (up - 0.42), 0.48, 0.045, 0.016, 0.008), BENCH);
    for (const side of [-0.4, 0.4]) {
      take(rod(bx, y, bz, [side, 0, -0.12], [side, 0.28, -0.12], 0.018), IRON);
      take(rod(bx, y, bz, [side, 0, 0.14], [side, 0.6, 0.2], 0.018), IRON);
    }
    const [sx, sz] = [x - SLEDGE_AT[0], z - SLEDGE_AT[2]];
    const [u, v] = [0.9 * sx + 0.44 * sz, 0.9 * sz - 0.44 * sx];
    for (const at of [-0.11, 0, 0.11]) take(box(u, y - 0.2, v - at, 0.34, 0.014, 0.042, 0.006), SLEDGE);
    for (const side of [-0.14, 0.14]) {
      take(rod(u, y, v, [-0.36, 0.03, side], [0.3, 0.03, side], 0.016), SLEDGE);
      take(rod(u, y, v, [0.3, 0.03, side], [0.42, 0.16, side], 0.016), SLEDGE);
      for (const at of [-0.22, 0.2]) take(rod(u, y, v, [at, 0.03, side], [at, 0.19, side], 0.013), SLEDGE);
    }
    const [px, pz] = [x - POST_AT[0], z - POST_AT[2]];
    const r = Math.hypot(px, pz);
    take(Math.max(r - 0.028 - 0.05 * smoothstep(0.3, 0, y), y - 2), IRON);
    take(0.85 * Math.max(r - 0.08 - 0.08 * clamp((y - 2) / 0.3, 0, 1), Math.abs(y - 2.14) - 0.14), LAMP);
    take(0.8 * Math.max(r - 0.2 * clamp((2.48 - y) / 0.19, 0, 1), 2.28 - y, y - 2.48), IRON);
    const [dx, dz] = [x - DOG_AT[0], z - DOG_AT[2]];
    const close = Math.hypot(dx, y - 0.26, dz);
    take(close > 0.6 ? close - 0.38 : 0.85 * dog(dx, y, dz), DOG);
    take(Math.hypot(Math.hypot(dx, dz) - 0.085, (y - 0.36) * 0.8) - 0.024, NOSE);
  }
  return { far, what };
}

const inPane = (what: number, [x, y]: Vec, n: Vec) => {
  if (what === LAMP) return true;
  if (what !== HOUSE || n[2] > -0.5) return false;
  const house = HOUSES.find(([at, half]) => Math.abs(x - at) < half);
  if (!house) return false;
  const [at, , eaves] = house;
  const up =
    y > eaves ? Math.hypot(x - at, y - eaves - 0.3) < 0.17 : Math.abs(Math.abs(x - at) - 0.45) < 0.17 && Math.abs((y % 0.95) - 0.58) < 0.2;
  return up && Math.sin(7 * Math.floor(2.2 * x) + 3 * Math.floor(y / 0.95)) > 0.1;
};

function colourOf(what: number, p: Vec, n: Vec): Vec {
  const [x, y, z] = p;
  if (inPane(what, p, n)) return [1, 0.8, 0.44];
  switch (what) {
    case FIR:
      return mix([0.1, 0.28, 0.2], [0.36, 0.56, 0.32], 0.5 * noise(22 * x, 26 * y) + 0.5 * smoothstep(-0.3, 0.8, n[1]));
    case TRUNK:
      return [0.42, 0.3, 0.22];
    case HOUSE: {
      const at = HOUSES.findIndex(([middle, half]) => Math.abs(x - middle) <= half + 0.01);
      const [middle = 0, half = 1, eaves = 2] = HOUSES[at] ?? [];
      const u = x - middle;
      // beams between the plaster
      const beams = Math.min(
        Math.abs((y % 0.95) - 0.12),
        Math.abs(Math.abs(u) - half + 0.06),
        Math.abs(u),
        y > 0.95 ? Math.abs(Math.abs(u) - 0.2 - 0.5 * (y % 0.95)) : 1,
      );
      if (beams < 0.045) return [0.4, 0.27, 0.22];
      const paints: Vec[] = [
        [0.94, 0.84, 0.68],
        [0.93, 0.7, 0.6],
        [0.97, 0.93, 0.84],
        [0.72, 0.8, 0.76],
        [0.96, 0.82, 0.56],
      ];
      return y > eaves + 9 ? paints[0] : (paints[at] ?? paints[0]);
    }
    case ROOF:
      return mix([0.5, 0.24, 0.22], [0.78, 0.42, 0.34], Math.abs(Math.sin(16 * y)));
    case BENCH:
      return z > 5 ? [0.78, 0.28, 0.26] : mix([0.5, 0.34, 0.24], [0.84, 0.62, 0.42], noise(5 * x, 40 * y + 30 * z));
    case IRON:
      return [0.2, 0.28, 0.3];
    case SLEDGE:
      return mix([0.72, 0.34, 0.24], [0.94, 0.56, 0.36], noise(8 * x, 30 * z));
    case DOG:
      return mix([0.98, 0.94, 0.88], [0.66, 0.42, 0.28], smoothstep(0.48, 0.56, cloud(6 * x + 2, 6 * y) + 0.3 * smoothstep(0.36, 0.5, y)));
    case NOSE:
      return [0.86, 0.26, 0.26];
    default:
      return mix(
        [0.46, 0.44, 0.5],
        [0.74, 0.7, 0.7],
        noise(3 * Math.round(x / 0.2 + 0.5 * (Math.round(z / 0.16) % 2)) + 0.5, 5 * Math.round(z / 0.16) + 0.5),
      );
  }
}

export const square: Scene = {
  look,
  colourOf,
  glows: inPane,
  horizon: { colour: [0.46, 0.44, 0.5], normal: [0, 1, 0], reach: 0.14 },
  roughen: () => {},
};
