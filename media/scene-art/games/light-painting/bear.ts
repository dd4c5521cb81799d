import { smoothstep } from '@/kit/numbers/random';
import { cloud, noise } from '../../noise';
import { ball, blend, type Found, mix, rod, type Scene, type Vec } from './march';

const MEADOW = 0;
const FUR = 1;
const NOSE = 2;
const LID = 3;
const EAR = 4;
const FIR = 5;
const TENT = 6;
const LOG = 7;
const POT = 8;
const MUSHROOM = 9;
const CLAW = 10;

const HEAD: Vec = [0.75, 0.95, 7.1];
const TENT_AT: Vec = [-1.15, 0, 4];
const FIRE_AT: Vec = [-0.2, 0, 3.3];

const meadow = (x: number, z: number) =>
  0.09 * Math.sin(0.9 * x) * Math.cos(0.7 * z) + 0.12 * cloud(1.2 * x, 1.2 * z) + 0.3 * smoothstep(14, 30, z);
const [TENT_FOOT, FIRE_FOOT] = [TENT_AT, FIRE_AT].map(([x, , z]) => meadow(x, z));

/** Firs grow on its back: right, away from us, how high they stand and how high they are. */
const FIRS = [
  [-2.6, 10.2, 3.05, 1.5],
  [-1.5, 10.8, 3.55, 1.2],
  [-3.7, 9.9, 2.1, 1.3],
];

/** It lies there with its chin on the ground, as large as a hill. */
function bear(x: number, y: number, z: number) {
  let far = ball(x + 1.6, y - 0.7, z - 10.4, 3.6, 2.9, 2.4);
  far = blend(far, ball(x - 2.1, y - 0.6, z - 10.6, 2.2, 2.05, 2), 0.9);
  const [hx, hy, hz] = [x - HEAD[0], y - HEAD[1], z - HEAD[2]];
  let head = ball(hx, hy, hz, 1.28, 1.05, 1.1);
  head = blend(head, ball(hx, hy + 0.42, hz + 0.95, 0.6, 0.44, 0.6), 0.25);
  far = blend(far, head, 0.45);
  for (const side of [-1, 1]) {
    const paw = blend(
      ball(x - HEAD[0] - 1.75 * side, y - 0.2, z - 6.5, 0.62, 0.4, 0.8),
      ball(x - HEAD[0] - 2 * side, y - 0.3, z - 7.8, 0.8, 0.7, 1),
      0.4,
    );
    far = blend(far, paw, 0.15);
  }
  return far + 0.09 * (cloud(4 * x, 4 * y + 4 * z) - 0.5);
}

function look(x: number, y: number, z: number): Found {
  let far = 0.75 * (y - meadow(x, z));
  let what = MEADOW;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  if (z > 4.4) {
    take(0.7 * bear(x, y, z), FUR);
    const [hx, hy, hz] = [x - HEAD[0], y - HEAD[1], z - HEAD[2]];
    take(ball(hx, hy + 0.2, hz + 1.5, 0.23, 0.16, 0.14), NOSE);
    for (const side of [-1, 1]) {
      take(
        0.8 *
          Math.max(
            ball(hx - 0.92 * side, hy - 0.92, hz - 0.1, 0.42, 0.44, 0.2),
            -ball(hx - 0.92 * side, hy - 0.92, hz + 0.12, 0.27, 0.29, 0.16),
          ),
        EAR,
      );
      // closed eyes: the lids meet in a line that hangs down
      const [ex, ey] = [hx - 0.48 * side, hy - 0.12 - 0.9 * (hx - 0.48 * side) ** 2];
      take(Math.max(Math.hypot(ey, 0.6 * Math.max(0, Math.abs(ex) - 0.16)) - 0.028, Math.abs(hz + 0.97) - 0.14), LID);
      for (const claw of [-1, 0, 1]) {
        const at = HEAD[0] + 1.75 * side + 0.26 * claw;
        take(rod(x, y, z, [at, 0.2, 5.82], [at, 0.04, 5.64], 0.05), CLAW);
      }
    }
    for (const [fx, fz, foot, high] of FIRS) {
      const r = Math.hypot(x - fx, z - fz);
      if (r > 1.2) {
        take(r - 0.8, FIR);
        continue;
      }
      const up = (y - foot) / high;
      const wide = 0.3 * high * (1 - up) * (0.66 + 0.34 * (1 - ((up * 5 + 20) % 1)));
      take(0.5 * Math.max(r - Math.max(0, wide), (up - 1) * high, -up * high - 0.4), FIR);
    }
  }
  if (z < 6) {
    const [tx, ty, tz] = [x - TENT_AT[0], y - TENT_FOOT, z - TENT_AT[2]];
    take(0.7 * Math.max(0.84 * Math.abs(tx) + 0.54 * ty - 0.46, -ty - 0.1, Math.abs(tz) - 0.6), TENT);
    const [fx, fy, fz] = [x - FIRE_AT[0], y - FIRE_FOOT, z - FIRE_AT[2]];
    for (const turn of [0.3, 1.4, 2.5]) {
      const [c, s] = [0.24 * Math.cos(turn), 0.24 * Math.sin(turn)];
      take(rod(fx, fy, fz, [c, 0.04, s], [-c, 0.1, -s], 0.04), LOG);
      take(rod(fx, fy, fz, [1.6 * c, 0, 1.6 * s], [0, 0.72, 0], 0.013), LOG);
    }
    take(Math.max(ball(fx, fy - 0.3, fz, 0.13, 0.12, 0.13), fy - 0.35), POT);
    for (let n = 0; n < 5; n++) {
      const [mx, mz] = [0.85 + 0.3 * n * (n % 2 ? 1 : -0.4), 2.4 + 0.16 * n];
      const my = y - meadow(mx, mz);
      const size = 0.07 + 0.02 * Math.sin(3 * n);
      take(rod(x - mx, my, z - mz, [0, 0, 0], [0, 1.7 * size, 0], 0.3 * size), MUSHROOM);
      take(Math.max(ball(x - mx, my - 1.7 * size, z - mz, size, 0.8 * size, size), 1.7 * size - my), MUSHROOM);
    }
  }
  return { far, what };
}

function colourOf(what: number, [x, y, z]: Vec, n: Vec): Vec {
  switch (what) {
    case FUR: {
      const muzzle = smoothstep(0.75, 0.5, Math.hypot(x - HEAD[0], 1.2 * (y - HEAD[1] + 0.42))) * (z < 6.6 ? 1 : 0);
      const fur = mix([0.42, 0.27, 0.18], [0.72, 0.5, 0.32], 0.6 * noise(16 * x, 9 * y + 6 * z) + 0.4 * cloud(3 * x, 3 * y));
      const moss = smoothstep(0.55, 0.85, n[1] + 0.5 * (cloud(2 * x, 2 * z) - 0.5)) * smoothstep(1.9, 2.6, y);
      return mix(mix(fur, [0.9, 0.74, 0.54], muzzle), [0.42, 0.56, 0.3], moss);
    }
    case NOSE:
    case LID:
    case POT:
      return [0.13, 0.11, 0.13];
    case EAR:
      return n[2] < -0.6 && Math.hypot(Math.abs(x - HEAD[0]) - 0.92, y - HEAD[1] - 0.92) < 0.28 ? [0.86, 0.62, 0.5] : [0.56, 0.38, 0.25];
    case FIR:
      return mix([0.14, 0.32, 0.24], [0.34, 0.52, 0.32], noise(14 * x, 20 * y));
    case TENT: {
      const flap = n[2] < -0.5 && Math.abs(x - TENT_AT[0]) < 0.15 * (1 - 0.9 * (y - TENT_FOOT));
      return flap ? [1, 0.8, 0.44] : Math.abs(y - TENT_FOOT - 0.5) < 0.04 ? [0.97, 0.9, 0.78] : [0.86, 0.34, 0.3];
    }
    case LOG:
      return [0.5, 0.35, 0.24];
    case CLAW:
      return [0.9, 0.84, 0.74];
    case MUSHROOM:
      return n[1] > 0.15 ? (noise(44 * x, 44 * z) > 0.72 ? [0.98, 0.95, 0.9] : [0.86, 0.24, 0.22]) : [0.97, 0.92, 0.82];
    default:
      return mix([0.3, 0.46, 0.24], [0.56, 0.66, 0.34], 0.5 * noise(22 * x, 22 * z) + 0.5 * cloud(2 * x, 2 * z));
  }
}

export const bearHill: Scene = {
  look,
  colourOf,
  glows: (what, [x, y], n) => what === TENT && n[2] < -0.5 && Math.abs(x - TENT_AT[0]) < 0.15 * (1 - 0.9 * (y - TENT_FOOT)),
  horizon: { colour: [0.3, 0.42, 0.3], normal: [0, 1, 0], reach: 0.14 },
  roughen(what, [x, y, z], n) {
    if (what !== MEADOW && what !== FUR) return;
    const [u, v] = what === FUR ? [9 * x, 26 * (y + z)] : [30 * x, 30 * z];
    const hair = (at: number) => noise(u + at, v) + cloud(0.2 * u, 0.2 * v + at);
    n[0] += 0.16 * (hair(0) - hair(0.8));
    n[2] += 0.16 * (hair(0) - hair(1.3));
  },
};
