import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { cloud, noise } from '../../noise';
import { ball, blend, box, type Found, mix, rod, type Scene, type Vec } from './march';

const GRASS = 0;
const WOOL = 1;
const FACE = 2;
const MILL = 3;
const CAP = 4;
const SAIL = 5;
const CROWN = 6;
const TRUNK = 7;
const SILK = 8;
const BASKET = 9;
const ROPE = 10;

const ground = (x: number, z: number) =>
  0.08 * Math.sin(0.9 * x + 1) * Math.cos(0.6 * z) + 0.1 * cloud(1.1 * x, 1.1 * z) + 0.75 * smoothstep(7, 14, z + 0.7 * Math.sin(0.5 * x));

const MILL_AT: Vec = [-2.15, 0, 11.5];
const TREE_AT: Vec = [2.15, 0, 7];
const [MILL_FOOT, TREE_FOOT] = [MILL_AT, TREE_AT].map(([x, , z]) => ground(x, z));
/** Where sheep sleep: right, away from us, and which way they look. */
const SHEEP = [
  [-0.95, 3.2, 1],
  [-0.5, 4.6, -1],
  [1.32, 3.9, -1],
].map(([x, z, side]) => [x, z, side, ground(x, z)]);

function sheep(x: number, y: number, z: number, side: number): [number, number] {
  const curls = 0.035 * (noise(15 * x, 15 * y + 11 * z) - 0.3);
  const wool = blend(ball(x, y - 0.17, z, 0.29, 0.18, 0.2), ball(x - 0.2 * side, y - 0.3, z, 0.09, 0.08, 0.09), 0.05) - curls;
  let face = ball(x - 0.3 * side, y - 0.25, z + 0.03, 0.075, 0.06, 0.058);
  for (const ear of [-1, 1]) face = Math.min(face, ball(x - 0.24 * side, y - 0.3, z + 0.09 * ear, 0.03, 0.016, 0.05));
  return [wool, face];
}

function look(x: number, y: number, z: number): Found {
  let far = 0.7 * (y - ground(x, z));
  let what = GRASS;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  for (const [sx, sz, side, foot] of SHEEP) {
    const close = Math.hypot(x - sx, y - foot - 0.2, z - sz);
    if (close > 0.8) take(close - 0.45, WOOL);
    else {
      const [wool, face] = sheep(x - sx, y - foot, z - sz, side);
      take(0.75 * wool, WOOL);
      take(0.85 * face, FACE);
    }
  }
  if (z > 4) {
    const [tx, ty, tz] = [x - TREE_AT[0], y - TREE_FOOT, z - TREE_AT[2]];
    take(0.8 * (rod(tx, ty, tz, [0, -0.2, 0], [-0.08, 1.5, 0], 0.13 - 0.03 * clamp(ty, 0, 1)) + 0.02 * Math.sin(11 * tx + 5 * ty)), TRUNK);
    const crown = Math.min(
      ball(tx + 0.1, ty - 2.3, tz, 0.95, 0.8, 0.85),
      ball(tx - 0.65, ty - 1.9, tz, 0.6, 0.5, 0.6),
      ball(tx + 0.75, ty - 1.85, tz, 0.5, 0.42, 0.5),
    );
    take(crown > 0.5 ? crown - 0.2 : 0.55 * (crown + 0.3 * (cloud(3.6 * x, 3.6 * y + 3 * z) - 0.5)), CROWN);
  }
  if (z > 8) {
    const [mx, my, mz] = [x - MILL_AT[0], y - MILL_FOOT, z - MILL_AT[2]];
    const r = Math.hypot(mx, mz);
    take(0.9 * Math.max(r - lerp(0.62, 0.4, clamp(my / 2, 0, 1)), my - 2, -my - 0.3), MILL);
    take(0.8 * Math.max(ball(mx, my - 2, mz, 0.47, 0.5, 0.47), 2 - my), CAP);
    const [u, v] = [0.87 * mx + 0.5 * (my - 2.1), 0.87 * (my - 2.1) - 0.5 * mx];
    for (const [long, across] of [
      [u, v],
      [v, -u],
    ]) {
      take(box(long, across, mz + 0.62, 1.5, 0.025, 0.025, 0.01), ROPE);
      // laths, with a gap at the middle
      const lath = Math.abs(long) - 0.18 * Math.round(Math.abs(long) / 0.18);
      const cloth = box(Math.abs(long) - 0.92, across - 0.13 * Math.sign(long), mz + 0.62, 0.56, 0.13, 0.012, 0.005);
      take(Math.max(cloth, 0.012 - Math.abs(lath)), SAIL);
    }
  }
  return { far, what };
}

const BALLOON_AT: Vec = [0.35, 0, 5];
const BALLOON_FOOT = ground(BALLOON_AT[0], BALLOON_AT[2]);
const MOUTH = 0.78;

/** It stands there alone, because it will not stay. */
function lookAtBalloon(px: number, py: number, pz: number): Found {
  const [x, y, z] = [px - BALLOON_AT[0], py - BALLOON_FOOT, pz - BALLOON_AT[2]];
  const r = Math.hypot(x, z);
  const gores = 1 + 0.022 * Math.abs(Math.sin(6 * Math.atan2(z, x)));
  const above = 0.86 * Math.sqrt(clamp(1 - ((y - 1.85) / 0.88) ** 2, 0, 1));
  const below = lerp(0.17, 0.84, Math.sin((Math.PI / 2) * clamp((y - MOUTH) / 0.95, 0, 1)) ** 1.15);
  let far = 0.55 * Math.max(r - gores * (y > 1.73 ? above : Math.min(below, above || 9)), MOUTH - y, y - 2.73);
  let what = SILK;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  const wicker = Math.max(box(x, y - 0.19, z, 0.18, 0.15, 0.16, 0.05), -box(x, y - 0.3, z, 0.145, 0.2, 0.125, 0.03));
  take(wicker, BASKET);
  take(Math.hypot(Math.max(0, Math.abs(x) - 0.17), y - 0.34, Math.max(0, Math.abs(z) - 0.15)) - 0.02, ROPE);
  for (const [sx, sz] of [
    [-1, -1],
    [1, -1],
    [-1, 1],
    [1, 1],
  ])
    take(rod(x, y, z, [0.16 * sx, 0.34, 0.14 * sz], [0.12 * sx, MOUTH + 0.03, 0.1 * sz], 0.009), ROPE);
  for (const side of [-1, 1]) take(ball(x - 0.19 * side, y - 0.16, z + 0.14, 0.05, 0.08, 0.05), SAIL);
  return { far, what };
}

const SILKS: Vec[] = [
  [0.93, 0.36, 0.32],
  [0.99, 0.92, 0.8],
  [0.97, 0.7, 0.3],
  [0.99, 0.92, 0.8],
];

const inPane = ([x, y]: Vec, n: Vec) => n[2] < -0.4 && Math.hypot(x - MILL_AT[0], 0.8 * (y - MILL_FOOT - 0.95)) < 0.14;

function colourOf(what: number, [x, y, z]: Vec, n: Vec): Vec {
  switch (what) {
    case WOOL:
      return mix([0.82, 0.77, 0.7], [0.99, 0.96, 0.9], noise(15 * x, 15 * y + 11 * z));
    case FACE:
      return [0.26, 0.22, 0.24];
    case MILL:
      if (inPane([x, y, z], n)) return [1, 0.8, 0.42];
      return mix([0.82, 0.78, 0.72], [0.97, 0.94, 0.88], noise(7 * x, 13 * y));
    case CAP:
      return [0.42, 0.3, 0.36];
    case SAIL:
      return [0.96, 0.9, 0.78];
    case CROWN:
      return mix([0.24, 0.42, 0.24], [0.6, 0.7, 0.34], cloud(6 * x, 6 * y));
    case TRUNK:
      return [0.46, 0.33, 0.25];
    case SILK: {
      const up = y - BALLOON_FOOT;
      if (up < MOUTH + 0.1) return [0.42, 0.3, 0.36];
      // a band runs round its belly
      if (Math.abs(up - 1.66) < 0.085) return Math.abs(up - 1.66) < 0.06 ? [0.24, 0.42, 0.56] : [0.99, 0.92, 0.8];
      const gore = Math.floor((Math.atan2(z - BALLOON_AT[2], x - BALLOON_AT[0]) / Math.PI + 1) * 6);
      return SILKS[gore % 4];
    }
    case BASKET:
      return mix([0.56, 0.37, 0.22], [0.86, 0.64, 0.4], Math.abs(Math.sin(60 * y) * Math.sin(50 * (x + z))));
    case ROPE:
      return [0.56, 0.42, 0.32];
    default:
      return mix([0.32, 0.48, 0.25], [0.62, 0.7, 0.36], 0.5 * noise(22 * x, 22 * z) + 0.5 * cloud(2 * x, 2 * z));
  }
}

function roughen(what: number, [x, , z]: Vec, n: Vec) {
  if (what !== GRASS) return;
  const blade = (at: number) => noise(30 * x + at, 30 * z) + cloud(6 * x, 6 * z + at);
  n[0] += 0.16 * (blade(0) - blade(0.8));
  n[2] += 0.16 * (blade(0) - blade(1.3));
}

export const balloon: Scene = { look: lookAtBalloon, colourOf, glows: () => false, roughen };

export const pasture: Scene = {
  look,
  colourOf,
  glows: (what, p, n) => what === MILL && inPane(p, n),
  horizon: { colour: [0.34, 0.46, 0.3], normal: [0, 1, 0], reach: 0.14 },
  roughen,
};
