import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { cloud, noise } from '../../noise';
import { ball, blend, box, type Found, mix, rod, type Scene, type Vec } from './march';

const HEATH = 0;
const WALL = 1;
const DOME = 2;
const SLIT = 3;
const BRASS = 4;
const WOOD = 5;
const CLOTH = 6;
const OWL = 7;
const BEAK = 8;
const ROCK = 9;
const FLASK = 10;

/** The top of a hill: behind it there is only the next one. */
const heath = (x: number, z: number) =>
  0.1 * Math.sin(0.8 * x + 2) * Math.cos(0.5 * z) +
  0.13 * cloud(1.3 * x, 1.3 * z) -
  0.07 * smoothstep(6, 12, z) * (z - 6) +
  1.6 * smoothstep(20, 34, z) * (0.8 + 0.5 * Math.sin(0.2 * x + 1));

const DOME_AT: Vec = [-1.45, 0, 7.2];
const TUBE_AT: Vec = [0.95, 0, 4.3];
const CHAIR_AT: Vec = [-0.2, 0, 3.9];
const OWL_AT: Vec = [-1.05, 0, 3.1];
const [DOME_FOOT, TUBE_FOOT, CHAIR_FOOT, OWL_FOOT] = [DOME_AT, TUBE_AT, CHAIR_AT, OWL_AT].map(([x, , z]) => heath(x, z));
const ROCKS = [
  [1.55, 3.2, 0.2],
  [1.85, 3.5, 0.12],
  [0.42, 2.75, 0.09],
  [2.6, 6.5, 0.4],
].map(([x, z, size]) => [x, z, size, heath(x, z)]);

/** It looks up to the left, on three legs. */
function telescope(x: number, y: number, z: number): [number, number] {
  const [low, high]: [Vec, Vec] = [
    [0.26, 1.02, -0.06],
    [-0.42, 1.66, 0.1],
  ];
  const middle: Vec = [-0.08, 1.34, 0.02];
  let brass = rod(x, y, z, low, high, 0.072);
  brass = Math.min(brass, rod(x, y, z, middle, high, 0.088), rod(x, y, z, [0.34, 0.95, -0.08], low, 0.035));
  brass = Math.min(brass, rod(x, y, z, [0.02, 1.4, -0.06], [-0.2, 1.6, -0.02], 0.02), ball(x, y - 1.13, z, 0.06));
  let wood = 9;
  for (const [fx, fz] of [
    [-0.36, -0.2],
    [0.36, -0.16],
    [0.02, 0.4],
  ])
    wood = Math.min(wood, rod(x, y, z, [0, 1.1, 0], [fx, -0.03, fz], 0.024));
  return [brass, wood];
}

/** A deck chair, seen from its side. */
function chair(x: number, y: number, z: number): [number, number] {
  let wood = 9;
  for (const side of [-0.24, 0.24]) {
    wood = Math.min(wood, rod(x, y, z, [-0.4, 0, side], [0.4, 0.78, side], 0.02), rod(x, y, z, [0.34, 0, side], [-0.42, 0.36, side], 0.02));
  }
  // the cloth hangs between two bars
  const along = clamp((x + 0.42) / 0.82, 0, 1);
  const hangs = lerp(0.36, 0.78, along) - 0.5 * along * (1 - along) * (1.6 - along);
  return [wood, Math.max(0.7 * (Math.abs(y - hangs) - 0.012), Math.abs(z) - 0.22, Math.abs(x) - 0.41)];
}

function look(x: number, y: number, z: number): Found {
  let far = 0.7 * (y - heath(x, z));
  let what = HEATH;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  if (z > 5) {
    const [dx, dy, dz] = [x - DOME_AT[0], y - DOME_FOOT, z - DOME_AT[2]];
    const r = Math.hypot(dx, dz);
    take(0.9 * Math.max(r - 0.86, dy - 1.05, -dy - 0.5), WALL);
    take(0.9 * Math.max(r - 0.94, Math.abs(dy - 1.07) - 0.05), WOOD);
    const shell = Math.hypot(dx, dy - 1.1, dz) - 0.88;
    const ribs = 0.014 * smoothstep(0.86, 0.97, Math.abs(Math.cos(6 * Math.atan2(dz, dx))));
    const open = Math.max(Math.abs(0.86 * dx - 0.5 * dz) - 0.13, 0.3 - dy + 1.1, 0.5 * dx + 0.86 * dz - 0.15);
    take(0.85 * Math.max(shell - ribs, 1.1 - dy, -open), DOME);
    take(0.85 * Math.max(shell + 0.1, 1.1 - dy), SLIT);
  }
  if (z < 8) {
    for (const [rx, rz, size, foot] of ROCKS)
      take(0.7 * (ball(x - rx, y - foot, z - rz, 1.3 * size, size, size) + 0.3 * size * (cloud(5 * x, 5 * y + 5 * z) - 0.5)), ROCK);
    const [tx, ty, tz] = [x - TUBE_AT[0], y - TUBE_FOOT, z - TUBE_AT[2]];
    const [brass, legs] = telescope(tx, ty, tz);
    take(0.9 * brass, BRASS);
    take(0.9 * legs, WOOD);
    const [cx, cy, cz] = [x - CHAIR_AT[0], y - CHAIR_FOOT, z - CHAIR_AT[2]];
    // it is turned a little to us
    const [u, v] = [0.9 * cx + 0.44 * cz, 0.9 * cz - 0.44 * cx];
    const [frame, cloth] = chair(u, cy, v);
    take(0.9 * frame, WOOD);
    take(cloth, CLOTH);
    take(Math.max(Math.hypot(cx - 0.5, cz + 0.25) - 0.05, Math.abs(cy - 0.12) - 0.12), FLASK);
    const [ox, oy, oz] = [x - OWL_AT[0], y - OWL_FOOT, z - OWL_AT[2]];
    take(0.9 * box(ox, oy - 0.25, oz, 0.06, 0.3, 0.055, 0.02), WOOD);
    let owl = blend(ball(ox, oy - 0.7, oz, 0.11, 0.16, 0.1), ball(ox, oy - 0.87, oz, 0.1, 0.085, 0.09), 0.03);
    for (const side of [-1, 1]) owl = blend(owl, rod(ox, oy, oz, [0.06 * side, 0.92, 0], [0.085 * side, 0.985, 0], 0.014), 0.02);
    take(0.85 * owl, OWL);
    take(ball(ox, oy - 0.855, oz + 0.095, 0.013, 0.022, 0.02), BEAK);
  }
  return { far, what };
}

const inPane = ([x, y]: Vec, n: Vec) => n[2] < -0.3 && Math.hypot(x - DOME_AT[0] - 0.35, y - DOME_FOOT - 0.6) < 0.13;

function colourOf(what: number, [x, y, z]: Vec, n: Vec): Vec {
  switch (what) {
    case WALL:
      if (inPane([x, y, z], n)) return [1, 0.8, 0.42];
      if (n[2] < -0.3 && Math.abs(x - DOME_AT[0] + 0.15) < 0.16 && y - DOME_FOOT < 0.72) return [0.3, 0.42, 0.52];
      return mix([0.84, 0.8, 0.74], [0.98, 0.95, 0.89], noise(6 * x, 14 * y));
    case DOME:
      return mix([0.42, 0.6, 0.62], [0.62, 0.78, 0.74], cloud(4 * x, 4 * y));
    case SLIT:
      return [0.14, 0.14, 0.22];
    case BRASS:
      return mix([0.82, 0.56, 0.28], [0.98, 0.8, 0.48], smoothstep(-0.2, 0.8, n[1]));
    case WOOD:
      return mix([0.5, 0.34, 0.24], [0.8, 0.6, 0.42], noise(9 * x, 30 * y));
    case CLOTH:
      return Math.sin(42 * (0.9 * (z - CHAIR_AT[2]) - 0.44 * (x - CHAIR_AT[0]))) > 0 ? [0.92, 0.38, 0.34] : [0.99, 0.94, 0.84];
    case OWL: {
      const face = Math.hypot(Math.abs(x - OWL_AT[0]) - 0.038, y - OWL_FOOT - 0.875);
      if (n[2] < -0.3 && face < 0.017) return [0.08, 0.07, 0.08];
      if (n[2] < -0.3 && face < 0.036) return [0.99, 0.8, 0.36];
      return mix([0.5, 0.36, 0.26], [0.9, 0.78, 0.62], noise(30 * x, 38 * y));
    }
    case BEAK:
      return [0.95, 0.7, 0.3];
    case ROCK:
      return mix([0.42, 0.42, 0.47], [0.7, 0.68, 0.68], cloud(6 * x, 6 * y + 6 * z));
    case FLASK:
      return y - CHAIR_FOOT > 0.18 ? [0.95, 0.9, 0.82] : [0.24, 0.48, 0.6];
    default: {
      const grass = mix([0.34, 0.44, 0.26], [0.62, 0.64, 0.36], 0.5 * noise(24 * x, 24 * z) + 0.5 * cloud(2 * x, 2 * z));
      // heather grows in patches
      return mix(
        grass,
        mix([0.5, 0.3, 0.46], [0.84, 0.55, 0.74], noise(30 * x, 30 * z)),
        smoothstep(0.5, 0.62, cloud(1.7 * x + 4, 1.7 * z)),
      );
    }
  }
}

export const hilltop: Scene = {
  look,
  colourOf,
  glows: (what, p, n) => what === WALL && inPane(p, n),
  horizon: { colour: [0.3, 0.36, 0.34], normal: [0, 1, 0], reach: 0.14 },
  roughen(what, [x, , z], n) {
    if (what !== HEATH) return;
    const blade = (at: number) => noise(28 * x + at, 28 * z) + cloud(6 * x, 6 * z + at);
    n[0] += 0.2 * (blade(0) - blade(0.8));
    n[2] += 0.2 * (blade(0) - blade(1.3));
  },
};
