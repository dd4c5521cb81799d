import { clamp, lerp } from '@/kit/numbers/random';
import { cloud, noise } from '../../noise';
import { ball, box, type Found, mix, rod, type Scene, type Vec } from './march';

const PAVING = 0;
const TENT = 1;
const GOLD = 2;
const STEEL = 3;
const BOOTH = 4;
const AWNING = 5;
const CART = 6;
const CORN = 7;
const TYRE = 8;
const BALLOON = 9;
const STRING = 10;
const GONDOLA = 11;
const HEDGE = 12;

/** The hub of the big wheel: the wheel itself turns, and is drawn by the game. */
const HUB: Vec = [0.5, 3.7, 8];
const TENT_AT: Vec = [-2, 0, 9.2];
const BOOTH_AT: Vec = [2.05, 0, 6.2];
const CART_AT: Vec = [-0.82, 0, 3.7];
const POST_AT: Vec = [0.78, 0, 3.5];
const BALLOONS: Vec[] = [
  [-0.2, 1.3, 0],
  [0.03, 1.52, 0.1],
  [0.22, 1.24, -0.05],
  [0, 1.14, -0.12],
];

function look(x: number, y: number, z: number): Found {
  let far = y;
  let what = PAVING;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  if (z < 8) {
    // round cobbles
    const [u, v] = [x / 0.2 + 0.5 * (Math.round(z / 0.2) % 2), z / 0.2];
    const bump = Math.hypot(u - Math.round(u), v - Math.round(v));
    take(0.8 * (y + 0.05 * bump * bump), PAVING);
  }
  if (z > 5) {
    for (const side of [-1, 1]) {
      take(rod(x, y, z, [HUB[0], HUB[1], HUB[2] + 0.1 * side], [HUB[0] - 0.85, 0, HUB[2] + 0.4 * side], 0.045), STEEL);
      take(rod(x, y, z, [HUB[0], HUB[1], HUB[2] + 0.1 * side], [HUB[0] + 0.85, 0, HUB[2] + 0.4 * side], 0.045), STEEL);
    }
    take(box(x - HUB[0], y - 0.12, z - HUB[2], 1.2, 0.12, 0.6, 0.02), BOOTH);
    const [tx, tz] = [x - TENT_AT[0], z - TENT_AT[2]];
    const r = Math.hypot(tx, tz);
    const folds = 0.03 * Math.cos(16 * Math.atan2(tz, tx));
    take(0.8 * Math.max(r - 1.05 - folds, y - 1.05), TENT);
    // the roof hangs between its top and its rim
    const up = clamp((y - 1) / 1.35, 0, 1);
    take(0.55 * Math.max(r - 1.22 * (1 - up) ** 1.35 - 0.02 - 0.6 * folds, 1 - y, y - 2.4), TENT);
    take(
      Math.hypot(
        Math.max(0, Math.abs(r - 1.2) - 0.02),
        Math.max(0, Math.abs(y - 0.98) - 0.04 - 0.05 * Math.abs(Math.sin(8 * Math.atan2(tz, tx)))),
      ) - 0.015,
      GOLD,
    );
    take(rod(tx, y, tz, [0, 2.3, 0], [0, 2.85, 0], 0.015), STEEL);
    take(
      Math.max(
        box(tx - 0.16, y - 2.74 - 0.03 * Math.sin(14 * tx), tz, 0.16, 0.1, 0.012, 0.005),
        0.4 * (Math.abs(y - 2.74) + 0.3 * tx - 0.13),
      ),
      AWNING,
    );
    take(0.7 * (box(x, y - 0.25, z - 13, 14, 0.55, 0.5, 0.2) + 0.25 * (cloud(2.2 * x, 3 * y) - 0.5)), HEDGE);
    const [bx, bz] = [x - BOOTH_AT[0], z - BOOTH_AT[2]];
    take(box(bx, y - 0.62, bz, 0.42, 0.62, 0.36, 0.02), BOOTH);
    take(0.8 * Math.max(0.62 * Math.max(Math.abs(bx), Math.abs(bz)) + 0.78 * (y - 1.68), 1.24 - y), AWNING);
    take(ball(bx, y - 1.72, bz, 0.07), GOLD);
    take(box(bx, y - 0.72, bz + 0.42, 0.36, 0.02, 0.08, 0.01), GOLD);
  }
  if (z < 5) {
    const [cx, cz] = [x - CART_AT[0], z - CART_AT[2]];
    take(box(cx, y - 0.46, cz, 0.34, 0.16, 0.2, 0.02), CART);
    take(box(cx, y - 0.68, cz, 0.36, 0.02, 0.22, 0.01), GOLD);
    take(0.7 * (ball(cx, y - 0.68, cz, 0.3, 0.17, 0.17) + 0.05 * Math.abs(Math.sin(26 * x) * Math.sin(26 * y) * Math.sin(26 * z))), CORN);
    for (const [px, pz] of [
      [-0.32, -0.18],
      [0.32, -0.18],
      [-0.32, 0.18],
      [0.32, 0.18],
    ])
      take(rod(cx, y, cz, [px, 0.66, pz], [px, 1.16, pz], 0.013), GOLD);
    const scallop = 0.03 * Math.abs(Math.sin(12 * cx));
    take(0.8 * Math.max(0.5 * Math.abs(cz) + 0.86 * (y - 1.34), 1.13 - scallop - y, Math.abs(cx) - 0.41), AWNING);
    for (const side of [-0.2, 0.2]) {
      const wheel = Math.hypot(cx - side, y - 0.17);
      take(Math.max(Math.abs(wheel - 0.15) - 0.02, Math.abs(cz + 0.22) - 0.02), TYRE);
      const spoke = Math.atan2(y - 0.17, cx - side) * (4 / Math.PI);
      take(Math.max(Math.hypot((spoke - Math.round(spoke)) * wheel * 0.785, cz + 0.22) - 0.01, wheel - 0.15), GOLD);
    }
    const [px, pz] = [x - POST_AT[0], z - POST_AT[2]];
    take(Math.max(Math.hypot(px, pz) - 0.035, y - 0.5), STEEL);
    take(ball(px, y - 0.52, pz, 0.055), GOLD);
    for (const [ax, ay, az] of BALLOONS) {
      take(0.85 * ball(px - ax, y - ay, pz - az, 0.13, 0.16, 0.13), BALLOON);
      take(rod(px, y, pz, [0, 0.52, 0], [ax, ay - 0.16, az], 0.005), STRING);
    }
  }
  return { far, what };
}

const RED: Vec = [0.88, 0.27, 0.26];
const CREAM: Vec = [0.99, 0.94, 0.83];
const INKS: Vec[] = [RED, [0.98, 0.78, 0.36], [0.42, 0.76, 0.72], [0.36, 0.54, 0.84]];

function inPane(what: number, [x, y]: Vec, n: Vec) {
  if (what === BOOTH && n[2] < -0.5) return Math.abs(x - BOOTH_AT[0]) < 0.27 && Math.abs(y - 0.94) < 0.17;
  // somebody is still practising in the tent
  return what === TENT && y < 0.8 && Math.abs(x - TENT_AT[0] - 0.25) < 0.13 * (1 - 0.7 * y) && n[2] < -0.3;
}

function colourOf(what: number, p: Vec, n: Vec): Vec {
  const [x, y, z] = p;
  if (inPane(what, p, n)) return [1, 0.8, 0.42];
  switch (what) {
    case TENT:
      return Math.sin(8 * Math.atan2(z - TENT_AT[2], x - TENT_AT[0])) > 0 ? RED : CREAM;
    case GOLD:
      return [0.96, 0.74, 0.36];
    case STEEL:
      return [0.66, 0.68, 0.8];
    case BOOTH:
      return z < 7 && Math.sin(30 * (Math.abs(n[2]) > 0.5 ? x : z)) > 0 ? [0.42, 0.72, 0.7] : CREAM;
    case AWNING:
      return z > 8 ? RED : Math.sin(23 * (x - (z < 5 ? CART_AT[0] : BOOTH_AT[0]))) > 0 ? RED : CREAM;
    case CART:
      return [0.82, 0.24, 0.25];
    case CORN:
      return mix([0.97, 0.8, 0.42], [1, 0.97, 0.86], noise(26 * x, 26 * y + 9 * z));
    case TYRE:
      return [0.5, 0.33, 0.22];
    case BALLOON: {
      const at = BALLOONS.map(([ax, ay]) => Math.hypot(x - POST_AT[0] - ax, y - ay));
      return INKS[at.indexOf(Math.min(...at))];
    }
    case STRING:
      return [0.95, 0.95, 0.95];
    case GONDOLA: {
      const ink = INKS[clamp(Math.floor(x / 0.5) + 2, 0, 3)];
      return Math.abs(y - GONDOLA_UP - 0.13) < 0.02 || y > GONDOLA_UP + 0.43 ? CREAM : ink;
    }
    case HEDGE:
      return mix([0.2, 0.34, 0.24], [0.44, 0.56, 0.32], cloud(6 * x, 6 * y));
    default: {
      const [u, v] = [x / 0.2 + 0.5 * (Math.round(z / 0.2) % 2), z / 0.2];
      return mix([0.5, 0.44, 0.46], [0.84, 0.74, 0.68], noise(3 * Math.round(u) + 0.5, 5 * Math.round(v) + 0.5));
    }
  }
}

export const fair: Scene = {
  look,
  colourOf,
  glows: inPane,
  horizon: { colour: [0.26, 0.3, 0.3], normal: [0, 1, 0], reach: 0.14 },
  roughen: () => {},
};

const GONDOLA_UP = 0.75;

/** Four of them, in four colours. */
function lookAtGondolas(px: number, py: number, pz: number): Found {
  const n = clamp(Math.floor(px / 0.5), -2, 1);
  const [x, y, z] = [px - 0.5 * n - 0.25, py - GONDOLA_UP, pz - 3];
  const r = Math.hypot(x, z);
  const cup = Math.max(ball(x, y - 0.17, z, 0.18, 0.17, 0.18), y - 0.16);
  const hollow = Math.max(r - 0.15, 0.1 - y);
  let far = Math.max(cup, -hollow);
  for (const side of [-0.14, 0.14]) far = Math.min(far, rod(x, y, z, [side, 0.14, 0], [side, 0.36, 0], 0.012));
  far = Math.min(far, 0.8 * Math.max(r - lerp(0.2, 0.02, clamp((y - 0.34) / 0.12, 0, 1)), 0.34 - y, y - 0.46));
  return { far: 0.8 * Math.min(far, ball(x, y - 0.47, z, 0.025)), what: GONDOLA };
}

export const gondolas: Scene = { look: lookAtGondolas, colourOf, glows: () => false, roughen: () => {} };
