import { clamp, smoothstep } from '@/kit/numbers/random';
import { cloud, noise } from '../../noise';
import { ball, blend, box, type Found, mix, rod, type Scene, type Vec } from './march';

const MEADOW = 0;
const ROCK = 1;
const WOOD = 2;
const ROOF = 3;
const COW = 4;
const HORN = 5;
const CHAPEL = 6;
const FLOWER = 7;
const BRASS = 8;
const SNOUT = 9;
const CLAPPER = 10;

/** The bell hangs between two posts, under a small roof. */
const FRAME_AT: Vec = [-0.32, 0, 4.6];
const COW_AT: Vec = [1.42, 0, 4.3];
const CHAPEL_AT: Vec = [2.5, 0, 13];

const meadow = (x: number, z: number) =>
  0.06 * Math.sin(1.1 * x + 1) +
  0.1 * cloud(1.1 * x, 1.1 * z) -
  1.6 * smoothstep(7, 11, z + 0.5 * Math.sin(x)) +
  1.3 * smoothstep(11.5, 14, z);
const FRAME_FOOT = meadow(FRAME_AT[0], FRAME_AT[2]);
const COW_FOOT = meadow(COW_AT[0], COW_AT[2]);
const CHAPEL_FOOT = meadow(CHAPEL_AT[0], CHAPEL_AT[2]);

/** Right, away, and how high. */
const PEAKS = [
  [-9.5, 30, 7.4],
  [-2.6, 34, 9.8],
  [4.2, 31, 6.6],
  [10, 33, 9.4],
] as const;

/** It lies there, chews, and looks at us. */
function cow(x: number, y: number, z: number): [number, number, number] {
  let far = blend(ball(x - 0.1, y - 0.26, z, 0.42, 0.24, 0.24), ball(x + 0.16, y - 0.3, z, 0.22, 0.22, 0.2), 0.1);
  far = blend(far, ball(x + 0.38, y - 0.52, z + 0.04, 0.125, 0.13, 0.12), 0.08);
  for (const side of [-1, 1]) {
    far = blend(far, ball(x + 0.38 - 0.16 * side, y - 0.57, z + 0.04, 0.07, 0.03, 0.03), 0.02);
    far = blend(far, rod(x, y, z, [-0.2 + 0.14 * side, 0.08, -0.2], [-0.36 + 0.14 * side, 0.05, -0.34], 0.05), 0.05);
  }
  const snout = ball(x + 0.38, y - 0.44, z + 0.14, 0.095, 0.07, 0.08);
  const horns = Math.min(
    rod(x, y, z, [-0.45, 0.62, -0.04], [-0.53, 0.73, -0.06], 0.019),
    rod(x, y, z, [-0.31, 0.62, -0.04], [-0.23, 0.73, -0.06], 0.019),
  );
  return [far, snout, horns];
}

function look(x: number, y: number, z: number): Found {
  let far = 0.6 * (y - meadow(x, z));
  let what = MEADOW;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  if (z > 20) {
    for (const [px, pz, high] of PEAKS) {
      const r = Math.hypot(x - px, 0.7 * (z - pz));
      const crags = 2.6 * Math.abs(cloud(0.32 * x + px, 0.2 * y + 0.3 * z) - 0.5) + 0.16 * noise(1.5 * x, 1.2 * y + z) - 0.4;
      take(0.5 * (0.62 * (y - high) + 0.86 * r + crags), ROCK);
    }
  }
  if (z < 7) {
    const [fx, fy, fz] = [x - FRAME_AT[0], y - FRAME_FOOT, z - FRAME_AT[2]];
    for (const side of [-1, 1]) {
      take(0.9 * (box(fx - 0.94 * side, fy - 1.1, fz, 0.055, 1.15, 0.055, 0.01) + 0.008 * noise(20 * x, 3 * y)), WOOD);
      take(rod(fx, fy, fz, [0.94 * side, 1.8, 0], [0.58 * side, 2.2, 0], 0.035), WOOD);
      take(rod(fx, fy, fz, [0.94 * side, 0.7, 0], [0.94 * side, 0, 0.5], 0.035), WOOD);
      take(0.7 * (ball(fx - 0.94 * side, fy - 0.02, fz, 0.18, 0.12, 0.18) + 0.06 * (cloud(9 * x, 9 * z + 9 * y) - 0.5)), ROCK);
    }
    take(box(fx, fy - 2.22, fz, 1.1, 0.055, 0.065, 0.01), WOOD);
    const slope = 0.8 * (fy - 2.62) + 0.6 * Math.abs(fz);
    const shingle = 0.012 * Math.abs(Math.sin(13 * fz)) + 0.008 * smoothstep(0.1, 0, Math.abs(Math.sin(17 * x)));
    take(0.8 * Math.max(Math.abs(slope) - 0.025 - shingle, Math.abs(fx) - 1.24, 2.3 - fy), ROOF);
    const [cx, cy, cz] = [x - COW_AT[0], y - COW_FOOT, z - COW_AT[2]];
    const close = Math.hypot(cx, cy - 0.3, cz);
    if (close > 1) take(close - 0.72, COW);
    else {
      const [body, snout, horns] = cow(cx, cy, cz);
      take(0.8 * body, COW);
      take(0.85 * snout, SNOUT);
      take(horns, HORN);
      take(0.8 * Math.max(Math.hypot(cx + 0.34, cz + 0.18) - 0.045 + 0.1 * (cy - 0.32), Math.abs(cy - 0.29) - 0.05), BRASS);
    }
    // a few flowers, each in its own patch of the meadow
    const [i, j] = [Math.round(x / 0.34), Math.round(z / 0.34)];
    const own = noise(7.3 * i + 0.5, 5.1 * j + 0.5);
    if (own > 0.62 && z < 5.6) {
      const [u, v] = [x - 0.34 * i - 0.1 * own, z - 0.34 * j];
      const up = y - meadow(x, z);
      take(0.6 * Math.max(ball(u, up - 0.11, v, 0.035, 0.022, 0.035), -1), FLOWER);
      take(0.6 * Math.max(Math.hypot(u, v) - 0.007, up - 0.1), MEADOW);
    }
  }
  if (z > 9 && z < 18) {
    const [hx, hy, hz] = [x - CHAPEL_AT[0], y - CHAPEL_FOOT, z - CHAPEL_AT[2]];
    take(box(hx, hy - 0.45, hz, 0.62, 0.5, 0.4, 0.01), CHAPEL);
    take(0.7 * Math.max(0.72 * Math.abs(hz) + 0.7 * (hy - 1.4), Math.abs(hx) - 0.7, 0.9 - hy), ROOF);
    take(box(hx + 0.62, hy - 0.8, hz, 0.2, 0.85, 0.2, 0.01), CHAPEL);
    take(0.7 * Math.max(Math.max(Math.abs(hx + 0.62), Math.abs(hz)) - 0.28 * clamp((2.45 - hy) / 0.8, 0, 1), 1.65 - hy, hy - 2.45), ROOF);
  }
  return { far, what };
}

const inPane = (what: number, [x, y]: Vec, n: Vec) =>
  what === CHAPEL &&
  n[2] < -0.5 &&
  Math.abs(x - CHAPEL_AT[0] - 0.2) < 0.26 &&
  Math.abs(Math.abs(x - CHAPEL_AT[0] - 0.2) - 0.17) < 0.07 &&
  Math.abs(y - CHAPEL_FOOT - 0.52) < 0.16;

function colourOf(what: number, p: Vec, n: Vec): Vec {
  const [x, y, z] = p;
  if (inPane(what, p, n)) return [1, 0.8, 0.44];
  switch (what) {
    case ROCK:
      if (z < 8) return mix([0.42, 0.42, 0.48], [0.72, 0.7, 0.7], cloud(9 * x, 9 * y));
      // snow lies where it is not too steep
      return mix(
        [0.4, 0.42, 0.56],
        [0.95, 0.97, 1],
        smoothstep(-0.1, 0.14, 0.2 * (y - 4) + 0.5 * (cloud(1.1 * x, 0.8 * y) - 0.5) + 0.5 * (n[1] - 0.5)),
      );
    case WOOD:
      return mix([0.48, 0.33, 0.23], [0.82, 0.61, 0.41], noise(26 * x, 4 * y));
    case ROOF:
      return mix([0.36, 0.28, 0.28], [0.66, 0.48, 0.4], noise(17 * x, 13 * z));
    case COW: {
      const patch = smoothstep(0.5, 0.54, cloud(3.2 * x + 0.4, 4 * y + 2 * z));
      const [u, v] = [x - COW_AT[0] + 0.38, y - COW_FOOT];
      if (n[2] < -0.2 && Math.hypot(Math.abs(u) - 0.065, v - 0.56) < 0.017) return [0.08, 0.06, 0.08];
      return mix([0.98, 0.95, 0.9], [0.56, 0.36, 0.25], Math.abs(u) < 0.04 && v > 0.45 ? 0 : patch);
    }
    case SNOUT: {
      const [u, v] = [x - COW_AT[0] + 0.38, y - COW_FOOT];
      return Math.hypot(Math.abs(u) - 0.035, v - 0.455) < 0.013 ? [0.4, 0.22, 0.24] : [0.98, 0.74, 0.7];
    }
    case HORN:
      return [0.92, 0.86, 0.72];
    case BRASS:
      return [0.94, 0.7, 0.32];
    case CHAPEL:
      return [0.97, 0.94, 0.88];
    case FLOWER: {
      const chance = noise(7.3 * Math.round(x / 0.34) + 0.5, 5.1 * Math.round(z / 0.34) + 9);
      return chance > 0.6 ? [0.98, 0.92, 0.96] : chance > 0.35 ? [0.98, 0.76, 0.3] : [0.62, 0.52, 0.95];
    }
    default:
      return mix([0.26, 0.44, 0.26], [0.6, 0.7, 0.36], 0.5 * noise(22 * x, 22 * z) + 0.5 * cloud(1.6 * x, 1.6 * z));
  }
}

export const pass: Scene = {
  look,
  colourOf,
  glows: inPane,
  horizon: { colour: [0.4, 0.42, 0.56], normal: [0, 1, 0], reach: 0.14 },
  roughen(what, [x, , z], n) {
    if (what !== MEADOW) return;
    const blade = (at: number) => noise(28 * x + at, 28 * z) + cloud(6 * x, 6 * z + at);
    n[0] += 0.16 * (blade(0) - blade(0.8));
    n[2] += 0.16 * (blade(0) - blade(1.3));
  },
};

const UP = 1.35;

/** It hangs from its yoke; its mouth is open to us from below. */
function lookAtBell(px: number, py: number, pz: number): Found {
  const [x, y, z] = [px, py - UP, pz - 3];
  const r = Math.hypot(x, z);
  const down = clamp(-y / 0.62, 0, 1);
  const shape = 0.12 + 0.1 * smoothstep(0, 0.3, down) + 0.05 * down + 0.13 * smoothstep(0.62, 1, down) ** 1.6;
  let far = 0.75 * Math.max(r - shape, -y - 0.64, y);
  let what = BRASS;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  for (const [up, wide] of [
    [-0.5, 0.318],
    [-0.56, 0.36],
    [-0.16, 0.222],
  ])
    take(Math.hypot(r - wide, y - up) - 0.011, BRASS);
  take(box(x, y - 0.06, z, 0.34, 0.05, 0.05, 0.015), WOOD);
  for (const at of [-0.08, 0.08]) take(Math.hypot(Math.hypot(x - at, y - 0.02) - 0.05, z) - 0.018, CLAPPER);
  take(ball(x, y + 0.7, z, 0.055), CLAPPER);
  return { far, what };
}

export const bell: Scene = {
  look: lookAtBell,
  colourOf(what, [x, py, z]) {
    if (what === WOOD) return mix([0.48, 0.33, 0.23], [0.82, 0.61, 0.41], noise(6 * x, 40 * py));
    if (what === CLAPPER) return [0.3, 0.28, 0.34];
    const y = py - UP;
    // a ring of small stars is cast into it
    const turn = Math.atan2(z, x) * 3.2;
    const star = Math.hypot(turn - Math.round(turn), 9 * (y + 0.33));
    return mix(star < 0.3 ? [1, 0.9, 0.6] : [0.92, 0.66, 0.3], [0.56, 0.52, 0.36], 0.6 * smoothstep(0.5, 0.7, cloud(7 * x, 7 * y + 3 * z)));
  },
  glows: () => false,
  roughen: () => {},
};
