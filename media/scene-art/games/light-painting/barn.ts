import { clamp, smoothstep } from '@/kit/numbers/random';
import { cloud, noise } from '../../noise';
import { ball, blend, box, type Found, mix, rod, type Scene, type Vec } from './march';

const YARD = 0;
const BOARDS = 1;
const ROOF = 2;
const HAY = 3;
const TIN = 4;
const WOOD = 5;
const MOUSE = 6;
const CHEESE = 7;
const TRIM = 8;
const IRON = 9;

/** The white wall stands so far away from us; its gable is so wide, and begins so high. */
const FAR = 6.4;
const [HALF, EAVES, STEEP] = [2.3, 2.1, 0.6];
const BUCKET_AT: Vec = [-0.28, 0, 4];
const MOUSE_AT: Vec = [-0.28, 0.46, 4];
const BALE_AT: Vec = [1.5, 0, 5.4];
const CAN_AT: Vec = [-1.42, 0, 4.9];

const yard = (x: number, z: number) => 0.03 * cloud(2 * x, 2 * z) + 0.02 * noise(9 * x, 9 * z);

/** It looks to the right, and holds on to its cheese. */
function mouse(x: number, y: number, z: number) {
  let far = blend(ball(x, y - 0.085, z, 0.085, 0.09, 0.075), ball(x - 0.05, y - 0.185, z, 0.056, 0.05, 0.048), 0.04);
  far = blend(far, rod(x, y, z, [0.08, 0.18, 0], [0.125, 0.17, 0], 0.014), 0.03);
  for (const side of [-1, 1]) far = Math.min(far, 0.9 * ball(x - 0.03, y - 0.245, z - 0.045 * side, 0.042, 0.045, 0.016));
  return Math.min(
    far,
    rod(x, y, z, [-0.07, 0.02, 0], [-0.17, 0.05, -0.03], 0.009),
    rod(x, y, z, [-0.17, 0.05, -0.03], [-0.2, 0.13, -0.03], 0.008),
  );
}

function look(x: number, y: number, z: number): Found {
  let far = 0.85 * (y - yard(x, z));
  let what = YARD;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  if (z > 5.4) {
    const board = 0.014 * smoothstep(0.018, 0.005, Math.abs(x / 0.26 - Math.round(x / 0.26)) * 0.26);
    const gable = 0.85 * (y - EAVES - STEEP * (HALF - Math.abs(x)));
    take(0.85 * Math.max(Math.abs(x) - HALF, gable, Math.abs(z - FAR - 0.6) - 0.6 + board), BOARDS);
    take(0.85 * Math.max(Math.abs(gable - 0.06) - 0.06, Math.abs(x) - HALF - 0.22, Math.abs(z - FAR - 0.5) - 0.72), ROOF);
    for (const side of [-1, 1]) take(box(x - side * HALF, y - EAVES / 2, z - FAR, 0.05, EAVES / 2, 0.04, 0.005), TRIM);
    const hatch = Math.hypot(x, y - 2.84);
    take(Math.max(Math.abs(hatch - 0.24) - 0.03, Math.abs(z - FAR) - 0.04), TRIM);
    take(Math.max(hatch - 0.22, Math.abs(z - FAR) - 0.015), IRON);
    take(rod(x, y, z, [0.5, 0.03, 6.05], [0.72, 1.2, 6.33], 0.018), WOOD);
    for (const at of [-0.09, 0, 0.09]) take(rod(x, y, z, [0.73 + at, 1.22, 6.33], [0.79 + at, 1.5, 6.34], 0.01), IRON);
    take(rod(x, y, z, [0.64, 1.22, 6.33], [0.82, 1.22, 6.33], 0.012), IRON);
  } else take(5.5 - z, BOARDS);
  if (z < 7) {
    for (const [dx, up, turn] of [
      [0, 0.2, 0.12],
      [0.06, 0.58, -0.1],
    ]) {
      const [bx, bz] = [x - BALE_AT[0] - dx, z - BALE_AT[2]];
      const [u, v] = [bx + turn * bz, bz - turn * bx];
      const straw = 0.03 * noise(16 * u, 34 * y) + 0.02 * noise(50 * u, 20 * v + 30 * y);
      const twine = 0.02 * smoothstep(0.03, 0.01, Math.abs(Math.abs(u) - 0.16));
      take(0.7 * (box(u, y - up, v, 0.4, 0.19, 0.26, 0.04) + straw + twine), HAY);
    }
    const [cx, cz] = [x - CAN_AT[0], z - CAN_AT[2]];
    const r = Math.hypot(cx, cz);
    const can = 0.15 - 0.055 * smoothstep(0.42, 0.54, y) + 0.04 * smoothstep(0.58, 0.6, y) * smoothstep(0.65, 0.63, y);
    take(0.7 * Math.max(r - can, y - 0.66), TIN);
    take(Math.hypot(r - 0.15, y - 0.3) - 0.012, TIN);
    for (const side of [-1, 1]) take(Math.hypot(Math.hypot(cx - 0.15 * side, y - 0.47) - 0.055, cz) - 0.012, TIN);
    const [bx, bz] = [x - BUCKET_AT[0], z - BUCKET_AT[2]];
    const b = Math.hypot(bx, bz);
    const stave = 0.01 * smoothstep(0.1, 0.02, Math.abs(Math.sin(6 * Math.atan2(bz, bx))));
    take(0.85 * Math.max(b - 0.27 + 0.08 * y + stave, y - 0.46), WOOD);
    for (const up of [0.1, 0.36]) take(Math.hypot(b - 0.272 + 0.08 * up, (y - up) * 0.5) - 0.014, IRON);
    const [mx, my, mz] = [x - MOUSE_AT[0], y - MOUSE_AT[1], z - MOUSE_AT[2]];
    const close = Math.hypot(mx, my - 0.13, mz);
    take(close > 0.5 ? close - 0.27 : 0.85 * mouse(mx, my, mz), MOUSE);
    const slice = Math.max(box(mx - 0.15, my - 0.045, mz + 0.02, 0.07, 0.045, 0.06, 0.006), 0.7 * (my - 0.09 + 0.7 * (mx - 0.13)));
    take(Math.max(slice, 0.024 - Math.hypot(mx - 0.13, my - 0.04, mz + 0.08)), CHEESE);
  }
  return { far, what };
}

function colourOf(what: number, [x, y, z]: Vec, n: Vec): Vec {
  switch (what) {
    case BOARDS:
      return mix(
        [0.82, 0.79, 0.74],
        [0.99, 0.96, 0.9],
        0.5 * noise(4 * Math.round(x / 0.26) + 0.5, 0.6 * y) + 0.5 * noise(30 * x, 2.4 * y),
      );
    case ROOF:
      return mix([0.52, 0.2, 0.2], [0.8, 0.36, 0.3], noise(14 * x, 14 * z));
    case TRIM:
      return [0.72, 0.25, 0.23];
    case HAY:
      return Math.abs(Math.abs(x - BALE_AT[0]) - 0.16) < 0.015
        ? [0.5, 0.36, 0.22]
        : mix([0.7, 0.52, 0.22], [1, 0.86, 0.48], noise(50 * x, 34 * y + 20 * z));
    case TIN:
      return mix([0.5, 0.56, 0.64], [0.86, 0.9, 0.93], 0.5 + 0.5 * n[0]);
    case WOOD:
      return mix([0.5, 0.34, 0.22], [0.82, 0.6, 0.4], noise(26 * x, 3 * y));
    case MOUSE: {
      const [u, v] = [x - MOUSE_AT[0], y - MOUSE_AT[1]];
      if (Math.hypot(u - 0.135, v - 0.17) < 0.018) return [0.95, 0.5, 0.52];
      if (n[2] < -0.2 && Math.hypot(u - 0.078, v - 0.197) < 0.011) return [0.08, 0.07, 0.1];
      if (v > 0.222 && n[2] < -0.6 && Math.hypot(u - 0.03, v - 0.247) < 0.028) return [0.95, 0.66, 0.66];
      return mix([0.55, 0.52, 0.58], [0.82, 0.78, 0.8], clamp(0.5 - n[1] + 2 * u, 0, 1));
    }
    case CHEESE:
      return [1, 0.8, 0.32];
    case IRON:
      return [0.24, 0.23, 0.3];
    default:
      return mix([0.46, 0.36, 0.28], [0.78, 0.64, 0.46], 0.5 * cloud(3 * x, 3 * z) + 0.5 * noise(40 * x, 12 * z));
  }
}

export const barn: Scene = {
  look,
  colourOf,
  glows: () => false,
  horizon: { colour: [0.3, 0.36, 0.3], normal: [0, 1, 0], reach: 0.14 },
  roughen(what, [x, , z], n) {
    if (what !== YARD) return;
    const grain = (at: number) => noise(22 * x + at, 30 * z) + cloud(5 * x, 5 * z + at);
    n[0] += 0.13 * (grain(0) - grain(0.8));
    n[2] += 0.13 * (grain(0) - grain(1.2));
  },
};
