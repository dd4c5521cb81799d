import { FROGS } from '@/engine/games/light-painting/frogs';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { cloud, noise } from '../../noise';
import { ball, blend, type Found, mix, rod, type Scene, type Vec } from './march';

const WATER = 0;
const PAD = 1;
const FROG = 2;
const EYE = 3;
const REED = 4;
const MACE = 5;
const LILY = 6;
const HEART = 7;
const WILLOW = 8;
const BANK = 9;
const DUCK = 10;
const BILL = 11;
const STONE = 12;

const DUCK_AT: Vec = [2.2, 0, 9.4];
/** Right, away from us, and how large. */
const PADS = [
  ...FROGS.map(([x, z, size]) => [x, z, 0.62 * size] as const),
  [0.15, 3.1, 0.3],
  [1.75, 6.6, 0.4],
  [-0.3, 7.4, 0.42],
  [-2.1, 7.8, 0.5],
] as const;
const LILIES = [
  [0.15, 3.1, 0.15],
  [-0.3, 7.4, 0.24],
] as const;

const bank = (x: number, z: number) => 2 * smoothstep(11, 17, z + 0.8 * Math.sin(0.6 * x)) * (0.35 + 0.3 * cloud(0.5 * x, 0.5 * z)) - 0.1;

/** Sits there, and waits for its turn. */
function frog(x: number, y: number, z: number): [number, number] {
  let far = blend(ball(x, y - 0.15, z - 0.05, 0.24, 0.16, 0.22), ball(x, y - 0.26, z + 0.09, 0.2, 0.13, 0.14), 0.08);
  for (const side of [-1, 1]) {
    far = blend(far, ball(x - 0.115 * side, y - 0.375, z + 0.06, 0.068, 0.066, 0.06), 0.03);
    // knees, and feet before it
    far = blend(far, ball(x - 0.25 * side, y - 0.11, z + 0.02, 0.09, 0.12, 0.13), 0.03);
    far = blend(far, rod(x, y, z, [0.24 * side, 0.025, -0.06], [0.34 * side, 0.015, -0.2], 0.026), 0.03);
    far = blend(far, rod(x, y, z, [0.11 * side, 0.14, -0.15], [0.13 * side, 0.02, -0.24], 0.036), 0.03);
    for (const toe of [-0.05, 0, 0.05])
      far = Math.min(far, rod(x, y, z, [0.13 * side, 0.02, -0.23], [0.13 * side + toe, 0.012, -0.3], 0.014));
  }
  const eyes = Math.min(...[-1, 1].map((side) => ball(x - 0.118 * side, y - 0.385, z + 0.095, 0.047, 0.047, 0.04)));
  return [far, eyes];
}

function look(x: number, y: number, z: number): Found {
  let far = y;
  let what = WATER;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  if (z > 9) take(0.6 * (y - bank(x, z)), BANK);
  for (const [px, pz, size] of PADS) {
    const [u, v] = [x - px, z - pz];
    const r = Math.hypot(u, v);
    if (r > size + 0.3) continue;
    const cut = Math.abs(Math.atan2(v, u) - 0.6 - px) < 0.2 ? 0.5 : 0;
    take(0.6 * Math.max(r - size + cut * r, Math.abs(y - 0.02 - 0.05 * smoothstep(0.75 * size, size, r)) - 0.014), PAD);
  }
  for (const [fx, fz, size] of FROGS) {
    const [u, v, w] = [(x - fx) / size, (y - 0.03) / size, (z - fz) / size];
    const close = Math.hypot(u, v - 0.2, w);
    if (close > 0.75) {
      take((close - 0.45) * size, FROG);
      continue;
    }
    const [body, eyes] = frog(u, v, w);
    take(0.8 * size * body, FROG);
    take(0.85 * size * eyes, EYE);
  }
  for (const [lx, lz, size] of LILIES) {
    const [u, v, w] = [(x - lx) / size, (y - 0.04) / size, (z - lz) / size];
    const r = Math.hypot(u, w);
    if (Math.hypot(u, v, w) > 1.8) continue;
    const turn = Math.atan2(w, u);
    for (const [open, high, at] of [
      [0.95, 0.45, 0],
      [0.66, 0.75, 0.4],
      [0.36, 0.92, 0],
    ]) {
      const petal = Math.abs(Math.cos(4 * turn + at)) ** 0.6;
      take(
        0.4 *
          size *
          Math.max(Math.abs(r - open * Math.sqrt(clamp(v / high, 0, 1)) * (0.7 + 0.3 * petal)) - 0.05, v - high * (0.4 + 0.6 * petal), -v),
        LILY,
      );
    }
    take(size * ball(u, v - 0.3, w, 0.18), HEART);
  }
  if (z < 7) {
    for (let n = 0; n < 15; n++) {
      const side = n % 2 ? 1 : -1;
      const foot = 1.95 * side + 0.3 * Math.sin(5.1 * n);
      const deep = 3.9 + 0.6 * Math.sin(3.7 * n + 1);
      const lean = 0.15 * Math.sin(2.3 * n);
      const high = 1.15 + 0.5 * Math.sin(1.9 * n);
      take(rod(x, y, z, [foot, -0.1, deep], [foot + lean, high, deep], 0.013), REED);
      if (n % 3 === 0) take(rod(x, y, z, [foot + 0.78 * lean, 0.78 * high, deep], [foot + 0.95 * lean, 0.95 * high, deep], 0.042), MACE);
    }
  } else {
    const [dx, dy, dz] = [x - DUCK_AT[0], y, z - DUCK_AT[2]];
    let duck = blend(ball(dx, dy - 0.12, dz, 0.34, 0.17, 0.2), ball(dx + 0.24, dy - 0.42, dz, 0.11, 0.1, 0.1), 0.14);
    duck = blend(duck, rod(dx, dy, dz, [0.28, 0.16, 0], [0.42, 0.28, 0], 0.04), 0.05);
    take(0.85 * duck, DUCK);
    take(ball(dx + 0.37, dy - 0.4, dz, 0.08, 0.025, 0.05), BILL);
    // a willow hangs over the far bank
    const [wx, wz] = [x + 3.2, z - 12.5];
    take(0.8 * (rod(wx, y, wz, [0, 0, 0], [0.25, 2.4, 0], 0.16) + 0.03 * Math.sin(9 * y)), STONE);
    const crown = ball(wx - 0.3, y - 2.7, wz, 1.55, 1.15, 1.2);
    const hangs = Math.max(Math.hypot(wx - 0.3, wz) - 1.6, Math.abs(y - 1.85) - 1.1 + 0.3 * noise(3 * x, 1));
    take(0.45 * (Math.min(crown, Math.max(hangs, 1.1 - Math.hypot(wx - 0.3, wz))) + 0.16 * noise(7 * x, 1.2 * y + 7 * z) + 0.05), WILLOW);
  }
  return { far, what };
}

const DEEP: Vec = [0.1, 0.27, 0.32];
const COLOURS: Vec[] = [
  [0.46, 0.68, 0.28],
  [0.66, 0.72, 0.26],
  [0.3, 0.62, 0.4],
  [0.84, 0.66, 0.28],
];

function colourOf(what: number, [x, y, z]: Vec, n: Vec): Vec {
  const at = FROGS.map(([fx, fz, size]) => Math.hypot(x - fx, z - fz) / size);
  const nth = at.indexOf(Math.min(...at));
  const [fx, fz, size] = FROGS[nth];
  const [u, v, w] = [(x - fx) / size, (y - 0.03) / size, (z - fz) / size];
  switch (what) {
    case PAD:
      return mix(
        [0.2, 0.44, 0.26],
        [0.52, 0.7, 0.36],
        0.5 + 0.5 * Math.sin(14 * Math.atan2(z - fz, x - fx)) * 0.4 + 0.3 * noise(16 * x, 16 * z),
      );
    case FROG: {
      // a wide mouth, and a pale belly
      if (w < -0.05 && Math.abs(v - 0.262 - 0.5 * u * u) < 0.007 && Math.abs(u) < 0.17) return [0.2, 0.26, 0.14];
      const pale = smoothstep(0.25, 0.22, v - 0.5 * u * u) * smoothstep(-0.02, -0.1, w) * smoothstep(0.17, 0.13, Math.abs(u));
      const spots = smoothstep(0.62, 0.66, noise(7 * u + 3 * nth, 7 * w + 5 * v)) * smoothstep(0.2, 0.3, v);
      return mix(mix(COLOURS[nth], COLOURS[nth].map((part) => 0.6 * part) as Vec, spots), [0.97, 0.94, 0.74], pale);
    }
    case EYE: {
      const [a, b] = [Math.abs(u) - 0.118, v - 0.385];
      return Math.hypot(0.55 * a, 1.7 * b) < 0.022 ? [0.06, 0.06, 0.08] : [0.99, 0.82, 0.34];
    }
    case REED:
      return [0.6, 0.7, 0.38];
    case MACE:
      return [0.5, 0.32, 0.22];
    case LILY:
      return mix([0.97, 0.6, 0.72], [1, 0.93, 0.95], clamp(5 * y, 0, 1));
    case HEART:
      return [1, 0.82, 0.34];
    case WILLOW:
      return mix([0.22, 0.38, 0.24], [0.58, 0.68, 0.36], noise(9 * x, 1.4 * y));
    case BANK:
      return mix([0.22, 0.34, 0.26], [0.44, 0.54, 0.34], cloud(1.5 * x, 1.5 * z));
    case DUCK:
      return x < DUCK_AT[0] - 0.08 && y > 0.32
        ? [0.16, 0.42, 0.34]
        : x < DUCK_AT[0] - 0.1 && y > 0.24
          ? [0.98, 0.96, 0.92]
          : mix([0.5, 0.38, 0.3], [0.84, 0.76, 0.68], noise(14 * x, 22 * y));
    case BILL:
      return [0.98, 0.76, 0.3];
    case STONE:
      return [0.44, 0.34, 0.28];
    default:
      return DEEP;
  }
}

export const pond: Scene = {
  look,
  colourOf,
  glows: () => false,
  horizon: { colour: [0.24, 0.34, 0.26], normal: [0, 1, 0], reach: 0.14 },
  roughen(what, [x, , z], n) {
    if (what !== WATER) return;
    // rings go out from all who sit there
    for (const [fx, fz, size] of FROGS) {
      const r = Math.hypot(x - fx, z - fz);
      const ring = 0.16 * Math.sin(26 * r) * smoothstep(size, 0.62 * size, r);
      n[0] += (ring * (x - fx)) / (r + 0.01);
      n[2] += (ring * (z - fz)) / (r + 0.01);
    }
    const wave = (at: number) => noise(1.6 * x + at, 5 * z) + 0.4 * noise(5 * x, 13 * z + at);
    n[0] += 0.16 * (wave(0) - wave(0.2));
    n[2] += 0.5 * (wave(0) - wave(0.35)) - 0.14;
  },
};
