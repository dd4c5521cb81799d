import { clamp, smoothstep } from '@/kit/numbers/random';
import { cloud, noise } from '../../noise';
import { ball, blend, type Found, mix, rod, type Scene, type Vec } from './march';

const SEA = 0;
const ROCK = 1;
const SEAL = 2;
const BUOY = 3;
const LIGHT = 4;
const HULL = 5;
const WOOD = 6;
const GLASS = 7;
const _PAPER = 8;
const SKIN = 9;
const SAIL = 10;

const ROCK_AT: Vec = [-1.3, -0.08, 4.1];
const SEAL_AT: Vec = [-1.18, 0.3, 4];
const BUOY_AT: Vec = [1.85, 0, 6];
const BOTTLE_AT: Vec = [0.42, 0.02, 3.7];
const BOAT_AT: Vec = [-1.7, 0, 14];

/** It lies on its belly with its head up, and looks to the right. */
function seal(x: number, y: number, z: number) {
  let far = blend(ball(x + 0.12, y - 0.12, z, 0.34, 0.14, 0.15), ball(x - 0.17, y - 0.25, z, 0.12, 0.2, 0.12), 0.12);
  far = blend(far, ball(x - 0.21, y - 0.47, z, 0.105, 0.095, 0.095), 0.06);
  far = blend(far, ball(x - 0.3, y - 0.445, z, 0.055, 0.045, 0.055), 0.03);
  far = blend(far, rod(x, y, z, [-0.42, 0.1, 0], [-0.6, 0.17, -0.05], 0.035), 0.08);
  return blend(far, rod(x, y, z, [0.12, 0.1, -0.12], [0.27, 0.02, -0.2], 0.035), 0.04);
}

function look(x: number, y: number, z: number): Found {
  let far = y;
  let what = SEA;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  if (z < 8) {
    const lumps = 0.3 * (cloud(2.6 * x + 3, 2.6 * z + 2 * y) - 0.5) + 0.08 * noise(8 * x, 8 * z + 6 * y);
    take(0.6 * (ball(x - ROCK_AT[0], y - ROCK_AT[1], z - ROCK_AT[2], 0.95, 0.42, 0.6) + lumps), ROCK);
    const [sx, sy, sz] = [x - SEAL_AT[0], y - SEAL_AT[1], z - SEAL_AT[2]];
    const close = Math.hypot(sx, sy - 0.2, sz);
    take(close > 0.95 ? close - 0.66 : 0.85 * seal(sx, sy, sz), SEAL);
    const [u, up, v] = [x - BUOY_AT[0] - 0.1 * y, y, z - BUOY_AT[2]];
    const r = Math.hypot(u, v);
    take(0.85 * Math.max(r - 0.42 + 0.12 * smoothstep(0.1, 0.3, up), up - 0.26), BUOY);
    for (const [a, b] of [
      [-0.24, -0.14],
      [0.24, -0.14],
      [0, 0.26],
    ])
      take(rod(u, up, v, [a, 0.24, b], [0.3 * a, 1.1, 0.3 * b], 0.022), BUOY);
    take(0.85 * Math.max(r - 0.15 + 0.2 * (up - 0.62), Math.abs(up - 0.72) - 0.1), WOOD);
    take(ball(u, up - 1.18, v, 0.08, 0.1, 0.08), LIGHT);
    // a bottle, with a letter in it
    const [bx, by, bz] = [x - BOTTLE_AT[0], y - BOTTLE_AT[1], z - BOTTLE_AT[2]];
    const along = 0.93 * bx + 0.36 * by;
    const across = Math.hypot(0.93 * by - 0.36 * bx, bz);
    take(0.8 * Math.max(across - 0.055 + 0.032 * smoothstep(0.08, 0.15, along), Math.abs(along) - 0.2), GLASS);
    take(Math.max(across - 0.03, Math.abs(along - 0.215) - 0.025), WOOD);
  }
  if (z > 10) {
    const [bx, bz] = [x - BOAT_AT[0], z - BOAT_AT[2]];
    take(0.6 * Math.max(ball(bx, y - 0.34, bz, 1.1, 0.42, 0.4), y - 0.34), HULL);
    take(rod(bx, y, bz, [0.05, 0.3, 0], [0.05, 3, 0], 0.035), WOOD);
    const sail = Math.max(Math.abs(bz) - 0.03, 0.5 - y, 0.8 * (Math.abs(bx + 0.02) - 0.05 - 0.36 * (2.9 - y)));
    take(0.8 * Math.max(sail, 0.06 - Math.abs(bx - 0.05)), SAIL);
  }
  return { far, what };
}

const DEEP: Vec = [0.1, 0.36, 0.46];

function colourOf(what: number, p: Vec, n: Vec): Vec {
  const [x, y, z] = p;
  switch (what) {
    case ROCK:
      return mix([0.3, 0.34, 0.36], [0.66, 0.62, 0.58], smoothstep(0.02, 0.2, y) * (0.3 + 0.7 * cloud(5 * x, 5 * y + 5 * z)));
    case SEAL: {
      const [u, v] = [x - SEAL_AT[0], y - SEAL_AT[1]];
      if (Math.hypot(u - 0.35, v - 0.462) < 0.022) return [0.08, 0.07, 0.1];
      if (n[2] < -0.3 && Math.hypot(u - 0.255, v - 0.5) < 0.019) return [0.05, 0.05, 0.08];
      return mix(
        [0.42, 0.44, 0.52],
        [0.76, 0.76, 0.78],
        0.6 * smoothstep(0.4, 0.6, cloud(8 * x, 8 * y + 4 * z)) + 0.4 * smoothstep(0, -0.8, n[1]),
      );
    }
    case BUOY:
      return Math.abs(y - 0.14) < 0.06 ? [0.98, 0.95, 0.9] : [0.88, 0.27, 0.23];
    case LIGHT:
      return [1, 0.84, 0.5];
    case WOOD:
      return y > 0.5 && z < 8 ? [0.9, 0.68, 0.32] : [0.72, 0.52, 0.34];
    case GLASS:
      return Math.abs(0.93 * (x - BOTTLE_AT[0]) + 0.36 * (y - BOTTLE_AT[1]) + 0.04) < 0.08 ? [0.96, 0.92, 0.76] : [0.36, 0.66, 0.5];
    case HULL:
      return y > 0.24 ? [0.97, 0.93, 0.84] : [0.76, 0.27, 0.24];
    case SAIL:
      return [0.98, 0.95, 0.88];
    default:
      return DEEP;
  }
}

export const sea: Scene = {
  look,
  colourOf,
  glows: (what) => what === LIGHT,
  horizon: { colour: DEEP, normal: [0, 1, 0], reach: 0.14 },
  roughen(what, [x, , z], n) {
    if (what !== SEA) return;
    const wave = (at: number) => noise(1.7 * x + at, 5 * z) + 0.5 * noise(6 * x, 14 * z + at) + 0.6 * cloud(0.8 * x + at, 2 * z);
    n[0] += 0.4 * (wave(0) - wave(0.2));
    n[2] += 1.1 * (wave(0) - wave(0.35)) - 0.22;
  },
};

const UP = 0.9;

/** It leaps to the right: its back is bent, its tail follows. */
function lookAtDolphin(px: number, py: number, pz: number): Found {
  const [x, bent, z] = [px, py - UP, pz - 3];
  const y = bent + 0.42 * x * x;
  // from its tail to its beak
  const along = clamp((x + 0.5) / 0.95, 0, 1);
  const thick = 0.15 * Math.sin(Math.PI * along ** 1.36) ** 0.62;
  let far = 0.5 * Math.max(Math.hypot(y, 1.1 * z) - thick, Math.abs(x + 0.025) - 0.475);
  far = blend(far, rod(x, y, z, [0.42, -0.035, 0], [0.56, -0.045, 0], 0.022), 0.04);
  const fin = Math.max(
    Math.abs(z) - 0.014,
    0.8 * (y - 0.25 + 0.9 * Math.max(0, x - 0.02) * 1.3),
    0.8 * (-0.02 - x - 0.55 * (y - 0.02)) - 0.05,
    0.05 - y,
  );
  far = blend(far, 0.7 * fin, 0.02);
  for (const side of [-1, 1]) {
    far = blend(far, rod(x, y, z, [0.2, -0.09, 0.08 * side], [0.08, -0.24, 0.13 * side], 0.026), 0.03);
    far = blend(far, rod(x, y, z, [-0.46, 0, 0], [-0.6, 0.03 + 0.05 * side, 0.12 * side], 0.024), 0.03);
  }
  return { far, what: SKIN };
}

export const dolphin: Scene = {
  look: lookAtDolphin,
  colourOf(_, [x, py, z], n) {
    const y = py - UP + 0.42 * x * x;
    if (n[2] < 0 && Math.hypot(x - 0.37, y - 0.012) < 0.015) return [0.05, 0.06, 0.1];
    if (n[2] < 0 && x > 0.36 && Math.abs(y + 0.04 + 0.1 * (0.56 - x)) < 0.006) return [0.2, 0.26, 0.36];
    return mix([0.94, 0.95, 0.96], [0.36, 0.52, 0.68], smoothstep(-0.07, 0.015, y + 0.02 * noise(9 * x, 9 * z)));
  },
  glows: () => false,
  roughen: () => {},
};
