import { clamp, smoothstep } from '@/kit/numbers/random';
import { cloud, noise } from '../../noise';
import { ball, blend, box, type Found, mix, rod, type Scene, type Vec } from './march';

const LAWN = 0;
const PAD = 1;
const BEAR = 2;
const HELMET = 3;
const TOOLS = 4;
const LADDER = 5;
const TENT = 6;
const POLE = 7;
const SOCK = 8;
const HULL = 9;
const FIN = 10;
const GLASS = 11;
const SNOUT = 12;
const HILL = 13;

const PAD_AT: Vec = [0.62, 0, 4.6];
const BEAR_AT: Vec = [-0.42, 0, 4.5];
const BOX_AT: Vec = [1.45, 0, 4.1];
const TENT_AT: Vec = [-2, 0, 7.8];
const POLE_AT: Vec = [2.35, 0, 7];

const lawn = (x: number, z: number) =>
  0.04 * cloud(1.4 * x, 1.4 * z) + 0.014 * noise(12 * x, 12 * z) + 0.9 * smoothstep(11, 20, z) * (0.6 + 0.5 * Math.sin(0.4 * x + 1));

/** A bear in a helmet of glass sits there, and counts. */
function bear(x: number, y: number, z: number): [number, number] {
  let far = blend(ball(x, y - 0.19, z, 0.155, 0.18, 0.14), ball(x, y - 0.44, z, 0.13, 0.115, 0.115), 0.05);
  for (const side of [-1, 1]) {
    far = Math.min(far, ball(x - 0.105 * side, y - 0.54, z, 0.045, 0.045, 0.025));
    far = blend(far, rod(x, y, z, [0.1 * side, 0.07, -0.06], [0.15 * side, 0.06, -0.24], 0.052), 0.03);
    far = blend(far, rod(x, y, z, [0.13 * side, 0.3, -0.02], [0.19 * side, 0.16, -0.12], 0.042), 0.03);
  }
  return [far, ball(x, y - 0.41, z + 0.1, 0.055, 0.045, 0.05)];
}

function look(x: number, y: number, z: number): Found {
  let far = 0.7 * (y - lawn(x, z));
  let what = z > 10.5 ? HILL : LAWN;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  if (z < 6.4) {
    const [px, pz] = [x - PAD_AT[0], z - PAD_AT[2]];
    const slat = 0.02 * smoothstep(0.02, 0.006, Math.abs(px / 0.15 - Math.round(px / 0.15)) * 0.15);
    take(0.9 * (box(px, y - 0.08, pz, 0.52, 0.065, 0.4, 0.01) + slat), PAD);
    // a ladder leans where the rocket stands
    for (const side of [-0.1, 0.1]) take(rod(px, y, pz, [0.66 + side, 0, 0.1], [0.44 + side, 1.22, 0.16], 0.017), LADDER);
    for (let n = 1; n < 6; n++) take(rod(px, y, pz, [0.56 - 0.036 * n, 0.2 * n, 0.11], [0.76 - 0.036 * n, 0.2 * n, 0.11], 0.013), LADDER);
    const [bx, bz] = [x - BEAR_AT[0], z - BEAR_AT[2]];
    const close = Math.hypot(bx, y - 0.3, bz);
    if (close > 0.7) take(close - 0.45, BEAR);
    else {
      const [body, snout] = bear(bx, y, bz);
      take(0.85 * body, BEAR);
      take(0.85 * snout, SNOUT);
      take(Math.hypot(Math.hypot(bx, bz) - 0.15, (y - 0.34) * 0.9) - 0.026, HELMET);
      // only the rim of its glass is seen
      take(0.9 * Math.max(Math.abs(Math.hypot(bx, y - 0.47) - 0.205) - 0.008, Math.abs(bz) - 0.008, 0.35 - y), GLASS);
    }
    const [tx, tz] = [x - BOX_AT[0], z - BOX_AT[2]];
    take(box(tx, y - 0.12, tz, 0.24, 0.11, 0.12, 0.015), TOOLS);
    take(Math.max(Math.hypot(Math.hypot(tx * 0.6, y - 0.23) - 0.085, tz) - 0.014, 0.2 - y), POLE);
    take(rod(tx, y, tz, [-0.36, 0.02, -0.2], [-0.12, 0.03, -0.32], 0.018), POLE);
    take(Math.hypot(Math.hypot(tx + 0.4, tz + 0.18) - 0.035, y - 0.025) - 0.016, POLE);
  }
  if (z > 5 && z < 11) {
    const [tx, tz] = [x - TENT_AT[0], z - TENT_AT[2]];
    const wall = 0.7 * Math.max(0.86 * Math.abs(tx) + 0.5 * (y - 1.62), Math.abs(tz) - 0.8, -y);
    take(wall + 0.01 * Math.sin(9 * y + 3 * tz), TENT);
    const [px, pz] = [x - POLE_AT[0], z - POLE_AT[2]];
    take(Math.max(Math.hypot(px, pz) - 0.03, y - 2.5), POLE);
    const along = clamp(-px / 0.8, 0, 1);
    take(0.7 * Math.max(Math.hypot(y - 2.4 + 0.25 * along * along, pz) - 0.14 + 0.07 * along, px, -px - 0.8), SOCK);
  }
  return { far, what };
}

const inTent = (what: number, [x, y]: Vec, n: Vec) =>
  what === TENT && n[2] < -0.5 && Math.abs(x - TENT_AT[0]) < 0.26 * (1.3 - y) && y < 1.2;

function colourOf(what: number, p: Vec, n: Vec): Vec {
  const [x, y, z] = p;
  if (inTent(what, p, n)) return [1, 0.8, 0.44];
  switch (what) {
    case PAD:
      return mix([0.56, 0.42, 0.3], [0.88, 0.7, 0.5], noise(6 * Math.round((x - PAD_AT[0]) / 0.15), 12 * z));
    case BEAR: {
      const [u, v] = [x - BEAR_AT[0], y];
      if (n[2] < -0.2 && Math.hypot(Math.abs(u) - 0.048, v - 0.465) < 0.013) return [0.08, 0.06, 0.08];
      return Math.hypot(u, 0.9 * (v - 0.18)) < 0.1 && n[2] < -0.4
        ? [0.95, 0.82, 0.62]
        : mix([0.56, 0.36, 0.22], [0.84, 0.6, 0.38], noise(60 * x, 60 * y));
    }
    case SNOUT:
      return Math.hypot(x - BEAR_AT[0], y - 0.43) < 0.018 ? [0.12, 0.08, 0.1] : [0.96, 0.84, 0.66];
    case HELMET:
      return [0.96, 0.95, 0.93];
    case GLASS:
      return [0.72, 0.86, 0.95];
    case TOOLS:
      return [0.84, 0.28, 0.25];
    case LADDER:
      return [0.92, 0.74, 0.36];
    case TENT:
      return Math.sin(15 * x) > 0 ? [0.3, 0.52, 0.62] : [0.96, 0.92, 0.84];
    case POLE:
      return [0.76, 0.78, 0.82];
    case SOCK:
      return Math.sin(16 * (x - POLE_AT[0]) + 1) > 0 ? [0.92, 0.4, 0.25] : [0.98, 0.95, 0.9];
    case HILL:
      return mix([0.18, 0.3, 0.28], [0.38, 0.5, 0.34], cloud(1.3 * x, 1.3 * z));
    default:
      return mix([0.24, 0.42, 0.24], [0.56, 0.68, 0.34], 0.5 * noise(28 * x, 28 * z) + 0.5 * cloud(1.8 * x, 1.8 * z));
  }
}

export const launch: Scene = {
  look,
  colourOf,
  glows: inTent,
  horizon: { colour: [0.24, 0.36, 0.3], normal: [0, 1, 0], reach: 0.14 },
  roughen(what, [x, , z], n) {
    if (what !== LAWN) return;
    const blade = (at: number) => noise(30 * x + at, 30 * z) + cloud(6 * x, 6 * z + at);
    n[0] += 0.18 * (blade(0) - blade(0.8));
    n[2] += 0.18 * (blade(0) - blade(1.3));
  },
};

const UP = 0.55;

/** Home-made: white, with a red nose and three red fins. */
function lookAtRocket(px: number, py: number, pz: number): Found {
  const [x, y, z] = [px, py - UP, pz - 3];
  const r = Math.hypot(x, z);
  const up = clamp(y / 1.36, 0, 1);
  const belly = 0.235 * Math.sin(Math.PI * clamp(0.24 + 0.76 * up, 0, 1)) ** 0.75;
  let far = 0.75 * Math.max(r - belly, y - 1.36, 0.1 - y);
  let what = HULL;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  for (const turn of [0.25, 0.25 + (2 * Math.PI) / 3, 0.25 + (4 * Math.PI) / 3]) {
    const [u, v] = [x * Math.cos(turn) + z * Math.sin(turn), z * Math.cos(turn) - x * Math.sin(turn)];
    take(
      0.65 *
        Math.max(
          Math.abs(v) - 0.018,
          0.14 - u,
          u - 0.42 + 0.55 * Math.max(0, y - 0.12),
          y - 0.52 + 0.35 * (u - 0.14),
          -y + 0.9 * (u - 0.14) * 0.2,
        ),
      FIN,
    );
  }
  take(Math.max(r - 0.12 + 0.1 * y, Math.abs(y - 0.07) - 0.06), POLE);
  take(Math.hypot(Math.hypot(x, y - 0.82) - 0.088, z + 0.215) - 0.02, FIN);
  take(ball(x, y - 0.82, z + 0.185, 0.08, 0.08, 0.035), GLASS);
  return { far, what };
}

export const rocket: Scene = {
  look: lookAtRocket,
  colourOf(what, [x, py, z]) {
    const y = py - UP;
    if (what === GLASS) return [1, 0.86, 0.52];
    if (what === POLE) return [0.42, 0.4, 0.48];
    if (what === FIN) return [0.88, 0.28, 0.24];
    if (y > 1.06) return [0.9, 0.3, 0.25];
    const squares = Math.sin(8 * Math.atan2(z, x)) > 0 === Math.sin(30 * y) > 0;
    if (y > 0.28 && y < 0.49) return squares ? [0.9, 0.3, 0.25] : [0.98, 0.96, 0.92];
    return mix([0.86, 0.85, 0.86], [0.99, 0.98, 0.95], noise(9 * x, 9 * y));
  },
  glows: (what) => what === GLASS,
  roughen: () => {},
};
