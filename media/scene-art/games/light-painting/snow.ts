import { smoothstep } from '@/kit/numbers/random';
import { cloud, noise } from '../../noise';
import { ball, blend, box, type Found, mix, rod, type Scene, type Vec } from './march';

const SNOW = 0;
const FIR = 1;
const MAN = 2;
const CARROT = 3;
const COAL = 4;
const HAT = 5;
const SCARF = 6;
const STICK = 7;
const HUT = 8;
const ROOF = 9;
const HARE = 10;

const MAN_AT: Vec = [0.62, 0, 2.95];
const HUT_AT: Vec = [-1.5, 0, 8.4];
const HARE_AT: Vec = [-0.62, 0, 2.2];
/** Where firs stand: right, away from us, and how high. */
const FIRS = [
  [2.15, 7, 4.2],
  [-3, 7.4, 3.9],
  [0.55, 9.4, 3.4],
  [3.5, 9.8, 4.4],
  [-0.25, 12, 3],
  [1.9, 12.6, 3.6],
];

const ground = (x: number, z: number) =>
  0.14 * Math.sin(0.7 * x + 1) * Math.cos(0.5 * z) +
  0.16 * cloud(0.9 * x, 0.9 * z) +
  0.5 * smoothstep(7, 15, z) +
  1.1 * smoothstep(13, 26, z) * cloud(0.13 * x + 4, 0.13 * z);

const FIR_FEET = FIRS.map(([x, z, high]) => [x, z, high, ground(x, z)]);
const [HUT_FOOT, MAN_FOOT, HARE_FOOT] = [HUT_AT, MAN_AT, HARE_AT].map(([x, , z]) => ground(x, z));

/** He stands there alone: nobody knows where he will be next. */
function lookAtMan(x: number, y: number, z: number): Found {
  let far = 99;
  let what = MAN;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  // what is far from a thing need not know its shape
  const near = Math.hypot(x - MAN_AT[0], y - MAN_FOOT - 0.65, z - MAN_AT[2]);
  if (near > 1.4) take(near - 0.8, MAN);
  else {
    const [mx, my, mz] = [x - MAN_AT[0], y - MAN_FOOT, z - MAN_AT[2]];
    const lumps = 0.02 * cloud(7 * x, 7 * y + 5 * z);
    take(0.9 * (blend(ball(mx, my - 0.26, mz, 0.36, 0.32), ball(mx, my - 0.66, mz, 0.25), 0.04) - lumps), MAN);
    take(0.9 * (ball(mx, my - 0.97, mz, 0.175) - 0.6 * lumps), MAN);
    take(Math.hypot(Math.hypot(mx, mz) - 0.155, (my - 0.82) * 0.8) - 0.042, SCARF);
    take(box(mx - 0.1, my - 0.68, mz + 0.235 - 0.1 * (0.82 - my), 0.04, 0.15, 0.016, 0.012), SCARF);
    const nose = -mz - 0.15;
    take(0.8 * Math.max(Math.hypot(mx, my - 0.965) - 0.032 * (1 - nose / 0.2), -nose, nose - 0.2), CARROT);
    const coals = Math.min(
      Math.hypot(Math.abs(mx) - 0.06, my - 1.02, mz + 0.158) - 0.02,
      Math.hypot(mx, my - 0.74, mz + 0.245) - 0.022,
      Math.hypot(mx, my - 0.6, mz + 0.25) - 0.022,
      Math.hypot(Math.abs(mx) - 0.035, my - 0.895 + 0.01, mz + 0.155) - 0.011,
      Math.hypot(mx, my - 0.878, mz + 0.152) - 0.011,
    );
    take(coals, COAL);
    const hat = Math.hypot(mx + 0.2 * (my - 1.12), mz);
    take(Math.max(hat - 0.2, Math.abs(my - 1.115) - 0.014), HAT);
    take(Math.max(hat - 0.125, Math.abs(my - 1.21) - 0.1), HAT);
    for (const side of [-1, 1]) {
      const [elbow, hand]: [Vec, Vec] = [
        [side * 0.22, 0.72, 0],
        [side * 0.55, 0.98 + 0.1 * side, -0.05],
      ];
      take(rod(mx, my, mz, elbow, hand, 0.015), STICK);
      take(rod(mx, my, mz, [side * 0.45, 0.9 + 0.08 * side, -0.04], [side * 0.5, 1.08, -0.05], 0.01), STICK);
    }
  }
  return { far, what };
}

function look(x: number, y: number, z: number): Found {
  let far = 0.7 * (y - ground(x, z));
  let what = SNOW;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  if (z > 3.6) {
    for (const [fx, fz, high, foot] of FIR_FEET) {
      const r = Math.hypot(x - fx, z - fz);
      if (r > 2.2) {
        take(r - 1.7, FIR);
        continue;
      }
      const up = (y - foot - 0.25) / high;
      const tier = (up * 5 + 20) % 1;
      const angle = Math.atan2(z - fz, x - fx);
      const wide = 0.3 * high * (1 - up) * (0.68 + 0.32 * (1 - tier)) + 0.06 * Math.sin(9 * angle + 11 * Math.floor(up * 5)) * (1 - up);
      take(0.5 * Math.max(r - Math.max(0, wide), (up - 1) * high, -up * high), FIR);
    }
    const [hx, hy, hz] = [x - HUT_AT[0], y - HUT_FOOT, z - HUT_AT[2]];
    take(box(hx, hy - 0.3, hz, 0.8, 0.55, 0.5, 0.02), HUT);
    take(0.75 * Math.max(0.7 * Math.abs(hz) + 0.72 * (hy - 1.34), 0.66 - hy, Math.abs(hx) - 0.92), ROOF);
    take(box(hx + 0.4, hy - 1.2, hz, 0.1, 0.34, 0.1, 0.01), HUT);
  }
  const close = Math.hypot(x - HARE_AT[0], y - HARE_FOOT - 0.2, z - HARE_AT[2]);
  if (close > 0.85) take(close - 0.32, HARE);
  else {
    const [ax, ay, az] = [x - HARE_AT[0], y - HARE_FOOT, z - HARE_AT[2]];
    let hare = ball(ax + 0.03, ay - 0.1, az, 0.13, 0.115, 0.1);
    hare = blend(hare, ball(ax - 0.1, ay - 0.22, az, 0.07, 0.06, 0.055), 0.05);
    hare = Math.min(hare, ball(ax + 0.17, ay - 0.08, az, 0.036));
    for (const side of [-1, 1])
      hare = Math.min(hare, rod(ax, ay, az, [0.085, 0.26, side * 0.025], [0.03 - 0.03 * side, 0.42, side * 0.04], 0.017));
    take(0.85 * hare, HARE);
  }
  return { far, what };
}

const WHITE: Vec = [0.93, 0.95, 1];

const inPane = ([x, y]: Vec, n: Vec) =>
  n[2] < -0.5 && Math.abs(Math.abs(x - HUT_AT[0]) - 0.42) < 0.14 && Math.abs(y - HUT_FOOT - 0.42) < 0.14;

function colourOf(what: number, [x, y, z]: Vec, n: Vec): Vec {
  switch (what) {
    case FIR:
      return mix(
        mix([0.12, 0.28, 0.22], [0.24, 0.44, 0.3], noise(14 * x, 20 * y)),
        WHITE,
        smoothstep(0.3, 0.6, n[1] + 0.5 * (cloud(5 * x, 5 * y + 3 * z) - 0.5)),
      );
    case CARROT:
      return [0.98, 0.55, 0.2];
    case COAL:
      return [0.1, 0.1, 0.13];
    case HAT:
      return Math.abs(y - MAN_FOOT - 1.15) < 0.022 ? [0.86, 0.3, 0.3] : [0.2, 0.19, 0.27];
    case SCARF:
      return Math.sin(46 * (x + y)) > 0 ? [0.86, 0.26, 0.28] : [0.97, 0.86, 0.72];
    case STICK:
      return [0.42, 0.3, 0.24];
    case HUT: {
      if (inPane([x, y, z], n)) return [1, 0.8, 0.42];
      if (n[2] < -0.5 && Math.abs(x - HUT_AT[0]) < 0.13 && y - HUT_FOOT < 0.6) return [0.24, 0.44, 0.5];
      const log = Math.abs(Math.sin(19 * y));
      return mix([0.42, 0.27, 0.2], [0.74, 0.52, 0.36], log);
    }
    case HARE:
      return mix([0.72, 0.6, 0.5], [0.95, 0.9, 0.84], smoothstep(0.1, -0.5, n[1]));
    default:
      return WHITE;
  }
}

function roughen(what: number, [x, y, z]: Vec, n: Vec) {
  if (what !== SNOW && what !== MAN) return;
  const grain = (u: number, v: number) => noise(26 * u, 26 * v) + 1.6 * cloud(3 * u, 3 * v);
  n[0] += 0.1 * (grain(x, y + z) - grain(x + 0.03, y + z));
  n[2] += 0.16 * (grain(x, y + z) - grain(x, y + z + 0.04));
}

export const snowman: Scene = { look: lookAtMan, colourOf, glows: () => false, roughen };

export const snow: Scene = {
  look,
  colourOf,
  glows: (what, p, n) => what === HUT && inPane(p, n),
  horizon: { colour: WHITE, normal: [0, 1, 0], reach: 0.14 },
  roughen,
};
