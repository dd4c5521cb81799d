import { clamp, smoothstep } from '@/kit/numbers/random';
import { cloud, noise } from '../../noise';
import { ball, blend, box, type Found, mix, rod, type Scene, type Vec } from './march';

const SNOW = 0;
const ICE = 1;
const IGLOO = 2;
const DOOR = 3;
const COAT = 4;
const BILL = 5;
const WOOD = 6;
const PAIL = 7;
const HOLE = 8;
const SCARF = 9;

const IGLOO_AT: Vec = [-1.35, 0, 6.2];
const HOLE_AT: Vec = [-0.62, 0, 3.25];

const snow = (x: number, z: number) => {
  const hole = Math.hypot(x - HOLE_AT[0], z - HOLE_AT[2]);
  return (
    (0.06 * Math.sin(0.7 * x + 1) + 0.1 * cloud(0.9 * x, 1.4 * z)) * smoothstep(0.3, 0.9, hole) -
    0.12 * smoothstep(0.27, 0.22, hole) +
    0.025 * smoothstep(0.12, 0, Math.abs(hole - 0.3))
  );
};
const IGLOO_FOOT = snow(IGLOO_AT[0], IGLOO_AT[2]);

/** All of them look up: right, away from us, and how tall. */
const PENGUINS = [
  [0.42, 3.7, 1.12],
  [0.86, 3.45, 0.94],
  [0.66, 3.05, 0.56],
].map(([x, z, size]) => [x, z, size, snow(x, z)]);

function penguin(x: number, y: number, z: number): [number, number, number] {
  let coat = blend(ball(x, y - 0.22, z, 0.125, 0.21, 0.115), ball(x - 0.01, y - 0.47, z, 0.078, 0.08, 0.076), 0.05);
  for (const side of [-1, 1]) coat = Math.min(coat, ball(x - 0.125 * side - 0.1 * side * (0.3 - y), y - 0.26, z, 0.024, 0.12, 0.05));
  let bill = rod(x, y, z, [-0.06, 0.5, -0.03], [-0.135, 0.545, -0.05], 0.015);
  for (const side of [-0.055, 0.055]) bill = Math.min(bill, ball(x - side, y - 0.015, z + 0.05, 0.045, 0.018, 0.065));
  const scarf = Math.hypot(Math.hypot(x, z) - 0.075, (y - 0.385) * 0.8) - 0.026;
  return [coat, bill, scarf];
}

function look(x: number, y: number, z: number): Found {
  let far = 0.75 * (y - snow(x, z));
  let what = SNOW;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  if (z > 4 && z < 9) {
    const [ix, iy, iz] = [x - IGLOO_AT[0], y - IGLOO_FOOT, z - IGLOO_AT[2]];
    const shell = Math.hypot(ix, iy, iz) - 1.02;
    // blocks of snow, in rings that lean inwards
    const ring = (Math.asin(clamp(iy / Math.max(0.2, Math.hypot(ix, iy, iz)), -1, 1)) * 6.4) / 1.57;
    const round = (Math.atan2(iz, ix) * 9) / Math.PI + 0.5 * (Math.floor(ring) % 2);
    const gap = Math.min(
      ring - Math.floor(ring),
      1 - ring + Math.floor(ring),
      (round - Math.floor(round)) * 1.3,
      (1 - round + Math.floor(round)) * 1.3,
    );
    const joint = 0.03 * smoothstep(0.1, 0.01, gap);
    // its way in looks to the right, and to us
    const [u, v] = [0.74 * ix - 0.67 * iz, 0.67 * ix + 0.74 * iz];
    const tunnel = Math.max(Math.hypot(v, Math.max(0, iy - 0.22)) - 0.4, Math.abs(u - 0.98) - 0.42);
    const inside = Math.max(Math.hypot(v, Math.max(0, iy - 0.2)) - 0.28, Math.abs(u - 1.1) - 0.6);
    take(0.75 * Math.max(Math.min(shell + joint, tunnel + 0.012 * noise(9 * u, 9 * iy)), -inside), IGLOO);
    take(Math.max(inside + 0.01, u - 0.75), DOOR);
  }
  if (z < 5) {
    for (const [px, pz, size, foot] of PENGUINS) {
      const [dx, dy, dz] = [(x - px) / size, (y - foot) / size, (z - pz) / size];
      const close = Math.hypot(dx, dy - 0.28, dz);
      if (close > 0.8) {
        take((close - 0.45) * size, COAT);
        continue;
      }
      const [coat, bill, scarf] = penguin(dx, dy, dz);
      take(0.85 * size * coat, COAT);
      take(0.9 * size * bill, BILL);
      if (size < 0.6) take(0.9 * size * scarf, SCARF);
    }
    const [hx, hz] = [x - HOLE_AT[0], z - HOLE_AT[2]];
    take(Math.max(Math.hypot(hx, hz) - 0.27, y + 0.06), HOLE);
    take(rod(x - HOLE_AT[0], y, hz, [-0.42, 0.02, 0.02], [-0.08, 0.52, -0.02], 0.013), WOOD);
    take(rod(x - HOLE_AT[0], y, hz, [-0.08, 0.52, -0.02], [-0.03, -0.06, -0.02], 0.004), WOOD);
    const [bx, by, bz] = [x - HOLE_AT[0] + 0.5, y - 0.03, hz - 0.32];
    take(
      0.9 *
        Math.max(Math.hypot(bx, bz) - 0.1 - 0.12 * by, Math.abs(by - 0.1) - 0.11, 0.08 - Math.hypot(bx, bz) - 9 * Math.max(0, 0.1 - by)),
      PAIL,
    );
    take(0.7 * (ball(bx - 0.02, by - 0.22, bz, 0.03, 0.085, 0.02) + 0), ICE);
  }
  if (z > 9) {
    // the ice has pushed itself up along the shore
    for (const [at, away, wide, high] of FLOES) {
      const [u, v] = [0.9 * (x - at) + 0.43 * (y - 0.3 * high), 0.9 * (y - 0.3 * high) - 0.43 * (x - at)];
      take(0.75 * (box(u, v, z - away, wide, high, 0.5 * wide + 0.3, 0.04) + 0.1 * (cloud(2 * x, 2 * y + z) - 0.5)), ICE);
    }
  }
  return { far, what };
}

const FLOES = [
  [-5, 14, 0.9, 0.8],
  [-2.6, 16, 0.7, 1.15],
  [-0.6, 15, 0.8, 0.5],
  [1.6, 16, 0.75, 1],
  [3.1, 13.5, 0.6, 0.75],
  [4.8, 15, 0.9, 1.3],
];

function colourOf(what: number, [x, y, z]: Vec, n: Vec): Vec {
  switch (what) {
    case ICE:
      if (z < 5) return [0.62, 0.72, 0.82];
      return mix([0.42, 0.66, 0.8], [0.86, 0.95, 0.98], smoothstep(-0.2, 0.8, n[1]) * 0.6 + 0.4 * cloud(2 * x, 3 * y));
    case IGLOO:
      return mix([0.78, 0.86, 0.95], [0.99, 0.99, 0.99], noise(7 * x, 7 * y));
    case DOOR:
      return [1, 0.78, 0.42];
    case COAT: {
      const at = PENGUINS.map(([px, pz]) => Math.hypot(x - px, z - pz));
      const [px, , size, foot] = PENGUINS[at.indexOf(Math.min(...at))];
      const [u, v] = [(x - px) / size, (y - foot) / size];
      const small = size < 0.6;
      if (n[2] < -0.1 && Math.hypot(u + 0.035, v - 0.495) < 0.013) return small ? [0.08, 0.08, 0.1] : [0.98, 0.95, 0.9];
      if (small) return v > 0.4 ? [0.3, 0.31, 0.38] : mix([0.62, 0.63, 0.68], [0.82, 0.82, 0.85], noise(60 * x, 60 * y));
      if (n[2] < -0.25 && Math.abs(u + 0.02) < 0.085 && v < 0.385)
        return mix([0.99, 0.82, 0.46], [0.98, 0.97, 0.94], smoothstep(0.38, 0.3, v));
      return [0.17, 0.19, 0.28];
    }
    case BILL:
      return [0.97, 0.62, 0.26];
    case WOOD:
      return [0.6, 0.42, 0.28];
    case PAIL:
      return [0.85, 0.32, 0.3];
    case HOLE:
      return [0.08, 0.26, 0.38];
    case SCARF:
      return Math.sin(60 * x) > 0 ? [0.9, 0.3, 0.3] : [0.98, 0.95, 0.9];
    default:
      return mix([0.74, 0.83, 0.93], [0.99, 0.99, 1], 0.6 * cloud(2 * x, 2 * z) + 0.4 * noise(30 * x, 30 * z));
  }
}

export const polar: Scene = {
  look,
  colourOf,
  glows: (what) => what === DOOR,
  horizon: { colour: [0.6, 0.7, 0.8], normal: [0, 1, 0], reach: 0.14 },
  roughen(what, [x, , z], n) {
    if (what !== SNOW) return;
    const drift = (u: number, v: number) => cloud(1.4 * u, 4 * v) + 0.25 * noise(26 * u, 26 * v);
    n[0] += 0.5 * (drift(x, z) - drift(x + 0.06, z));
    n[2] += 0.5 * (drift(x, z) - drift(x, z + 0.06));
  },
};
