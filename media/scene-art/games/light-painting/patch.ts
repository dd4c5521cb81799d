import { clamp, smoothstep } from '@/kit/numbers/random';
import { cloud, noise } from '../../noise';
import { ball, blend, box, type Found, mix, rod, type Scene, type Vec } from './march';

const SOIL = 0;
const PUMPKIN = 1;
const STALK = 2;
const CLAY = 3;
const PICKET = 4;
const SACK = 5;
const SHIRT = 6;
const STRAW = 7;
const WOOD = 8;
const CABBAGE = 9;
const SHED = 10;
const ROOF = 11;
const CAN = 12;
const CROW = 13;

export const POT_AT: Vec = [0.05, 0, 3.3];
const MAN_AT: Vec = [1.45, 0, 4.9];
const SHED_AT: Vec = [-2.4, 0, 7.6];
const CAN_AT: Vec = [0.72, 0, 3.2];
/** Right, away from us, and how large. */
const PUMPKINS = [
  [-1.22, 3.7, 0.33],
  [-0.72, 3.35, 0.2],
  [-1.55, 4.7, 0.24],
] as const;

/** Beds run away from us, with paths between them. */
const soil = (x: number, z: number) =>
  0.09 * smoothstep(-0.3, 0.5, Math.cos(4.2 * x + 0.6)) * smoothstep(2.6, 3.2, z) * smoothstep(7.2, 6.6, z) +
  0.04 * cloud(5 * x, 5 * z) +
  0.02 * noise(16 * x, 16 * z);

/** He has a sack for a head, and does not frighten anybody. */
function scarecrow(x: number, y: number, z: number, take: (far: number, what: number) => void) {
  take(rod(x, y, z, [0, 0, 0], [0, 1.5, 0], 0.03), WOOD);
  take(rod(x, y, z, [-0.62, 1.16, 0], [0.62, 1.2, 0], 0.024), WOOD);
  const body = blend(box(x, y - 0.95, z, 0.2 + 0.05 * (1.2 - y), 0.28, 0.11, 0.08), box(x, y - 1.15, z, 0.46, 0.085, 0.08, 0.06), 0.08);
  take(0.75 * (body + 0.02 * Math.sin(19 * x) * Math.sin(11 * y)), SHIRT);
  take(0.85 * (ball(x, y - 1.44, z, 0.15, 0.165, 0.145) + 0.012 * noise(16 * x, 16 * y)), SACK);
  const brim = Math.hypot(x + 0.12 * (y - 1.56), z);
  take(0.8 * Math.max(brim - 0.3, Math.abs(y - 1.555 + 0.06 * brim) - 0.014), STRAW);
  take(0.8 * Math.max(brim - 0.15 + 0.12 * (y - 1.6), Math.abs(y - 1.64) - 0.09), STRAW);
  for (const side of [-1, 1]) {
    for (const at of [-0.05, 0, 0.05]) take(rod(x, y, z, [0.48 * side, 1.17, 0], [0.68 * side, 1.13 + 1.4 * at, at], 0.012), STRAW);
  }
  // a crow sits on his arm
  let bird = blend(ball(x - 0.46, y - 1.32, z, 0.105, 0.066, 0.062), ball(x - 0.36, y - 1.4, z, 0.052, 0.048, 0.046), 0.04);
  bird = blend(bird, rod(x, y, z, [0.54, 1.31, 0], [0.66, 1.27, 0], 0.018), 0.04);
  take(0.85 * Math.min(bird, rod(x, y, z, [0.32, 1.395, 0], [0.25, 1.385, 0], 0.012)), CROW);
}

function look(x: number, y: number, z: number): Found {
  let far = 0.7 * (y - soil(x, z));
  let what = SOIL;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  if (z < 6.6) {
    for (const [at, away, size] of PUMPKINS) {
      const [px, py, pz] = [x - at, y - 0.06 - 0.72 * size, z - away];
      const r = Math.hypot(px, pz);
      if (r > 0.8) {
        take(r - 0.5, PUMPKIN);
        continue;
      }
      const ribs = 0.09 * size * Math.abs(Math.cos(5 * Math.atan2(pz, px)));
      take(0.7 * (ball(px, py, pz, size, 0.76 * size, size) - ribs + 0.28 * size * smoothstep(0.5 * size, 0, r) * Math.sign(py)), PUMPKIN);
      take(rod(px, py, pz, [0, 0.5 * size, 0], [0.2 * size, 1.05 * size, 0], 0.13 * size), STALK);
    }
    const [px, pz] = [x - POT_AT[0], z - POT_AT[2]];
    const r = Math.hypot(px, pz);
    take(0.85 * Math.max(r - 0.15 - 0.16 * y, Math.abs(y - 0.16) - 0.18), CLAY);
    take(0.85 * Math.max(Math.abs(r - 0.215) - 0.026, Math.abs(y - 0.36) - 0.04), CLAY);
    take(0.9 * Math.max(r - 0.2, y - 0.345 + 0.02 * noise(30 * x, 30 * z)), SOIL);
    const [mx, mz] = [x - MAN_AT[0], z - MAN_AT[2]];
    const close = Math.hypot(mx, y - 0.95, mz);
    if (close > 1.3) take(close - 1.1, SHIRT);
    else scarecrow(mx, y - 0.05, mz, take);
    const [cx, cz] = [x - CAN_AT[0], z - CAN_AT[2]];
    const c = Math.hypot(cx, cz);
    take(0.85 * Math.max(c - 0.15 + 0.05 * y, Math.abs(y - 0.17) - 0.16), CAN);
    take(rod(cx, y, cz, [-0.12, 0.12, 0], [-0.32, 0.36, 0], 0.022), CAN);
    take(ball(cx + 0.335, y - 0.375, cz, 0.055, 0.04, 0.055), CAN);
    take(Math.hypot(Math.hypot(cx - 0.1, y - 0.27) - 0.13, cz) - 0.014, CAN);
    for (const [at, away] of [
      [-0.35, 4.9],
      [0.42, 5],
      [-0.4, 5.9],
      [0.4, 6],
    ]) {
      const [u, v] = [x - at, z - away];
      const near = Math.hypot(u, y - 0.2, v);
      if (near > 0.5) take(near - 0.3, CABBAGE);
      else {
        const turn = Math.atan2(v, u);
        take(
          0.55 *
            Math.min(
              near - 0.14,
              ball(u, y - 0.12, v, 0.24, 0.1, 0.24) + 0.03 * Math.sin(6 * turn + 3 * near) + 0.02 * noise(30 * x, 30 * z),
            ),
          CABBAGE,
        );
      }
    }
  }
  if (z > 6.2 && z < 10) {
    const n = Math.round(x / 0.24);
    const [u, v] = [x - 0.24 * n, z - 8.6];
    const top = 0.86 + 0.03 * Math.sin(7 * n) - 0.9 * Math.max(0, Math.abs(u) - 0.02);
    take(0.8 * Math.max(Math.abs(u) - 0.072, Math.abs(v) - 0.02, y - top), PICKET);
    for (const up of [0.28, 0.62]) take(0.9 * box(x, y - up, v - 0.04, 99, 0.035, 0.02, 0.005), PICKET);
    const [sx, sz] = [x - SHED_AT[0], z - SHED_AT[2]];
    const plank = 0.012 * smoothstep(0.016, 0.005, Math.abs(x / 0.17 - Math.round(x / 0.17)) * 0.17);
    take(0.9 * (box(sx, y - 0.75, sz, 0.72, 0.85, 0.55, 0.01) + plank), SHED);
    take(0.75 * Math.max(Math.abs(0.83 * (y - 2.12) + 0.55 * Math.abs(sx)) - 0.035, Math.abs(sz) - 0.68, Math.abs(sx) - 0.9), ROOF);
    take(0.7 * Math.max(0.83 * (y - 2.08) + 0.55 * Math.abs(sx), Math.abs(sz) - 0.54, 1.5 - y), SHED);
  } else if (z <= 6.2) take(6.4 - z, PICKET);
  return { far, what };
}

const inPane = (what: number, [x, y]: Vec, n: Vec) =>
  what === SHED &&
  n[2] < -0.5 &&
  Math.max(Math.abs(x - SHED_AT[0] - 0.32), Math.abs(y - 1.02)) < 0.17 &&
  Math.min(Math.abs(x - SHED_AT[0] - 0.32), Math.abs(y - 1.02)) > 0.016;

function colourOf(what: number, p: Vec, n: Vec): Vec {
  const [x, y, z] = p;
  if (inPane(what, p, n)) return [1, 0.8, 0.44];
  switch (what) {
    case PUMPKIN:
      return mix([0.8, 0.36, 0.12], [1, 0.66, 0.26], 0.5 + 0.5 * n[1] + 0.2 * (noise(14 * x, 14 * y) - 0.5));
    case STALK:
      return [0.5, 0.56, 0.3];
    case CLAY:
      return mix([0.7, 0.36, 0.24], [0.92, 0.58, 0.4], cloud(7 * x, 9 * y));
    case PICKET:
      return mix([0.8, 0.8, 0.78], [0.99, 0.97, 0.92], noise(5 * Math.round(x / 0.24), 12 * y));
    case SACK: {
      const [u, v] = [x - MAN_AT[0], y - 0.05 - 1.44];
      if (n[2] < 0) {
        if (Math.hypot(Math.abs(u) - 0.055, v - 0.03) < 0.02) return [0.16, 0.13, 0.16];
        if (Math.abs(v + 0.045 - 3.4 * u * u) < 0.008 && Math.abs(u) < 0.08) return [0.4, 0.2, 0.18];
      }
      return mix([0.78, 0.64, 0.44], [0.95, 0.84, 0.64], noise(40 * x, 40 * y));
    }
    case SHIRT: {
      const check = (Math.sin(26 * x) > 0 ? 1 : 0) + (Math.sin(26 * y) > 0 ? 1 : 0);
      return mix([0.24, 0.42, 0.58], [0.9, 0.9, 0.86], check / 2);
    }
    case STRAW:
      return mix([0.78, 0.6, 0.28], [1, 0.87, 0.5], noise(50 * x, 30 * (y + z)));
    case WOOD:
      return [0.58, 0.42, 0.3];
    case CABBAGE:
      return mix([0.3, 0.52, 0.4], [0.7, 0.84, 0.56], clamp(noise(18 * x, 18 * z) * 0.6 + 2 * (y - 0.12), 0, 1));
    case SHED:
      return x > SHED_AT[0] - 0.42 && x < SHED_AT[0] + 0.02 && y < 1.3
        ? [0.86, 0.48, 0.34]
        : mix([0.3, 0.5, 0.5], [0.52, 0.7, 0.66], noise(6 * Math.round(x / 0.17), 3 * y));
    case ROOF:
      return mix([0.4, 0.3, 0.32], [0.64, 0.48, 0.46], noise(12 * x, 20 * z));
    case CAN:
      return mix([0.3, 0.56, 0.6], [0.6, 0.82, 0.8], 0.5 + 0.5 * n[1]);
    case CROW:
      return [0.2, 0.2, 0.28];
    default:
      return mix([0.3, 0.22, 0.2], [0.62, 0.46, 0.34], 0.5 * noise(26 * x, 26 * z) + 0.5 * smoothstep(0.02, 0.14, soil(x, z)));
  }
}

export const patch: Scene = {
  look,
  colourOf,
  glows: inPane,
  horizon: { colour: [0.3, 0.36, 0.3], normal: [0, 1, 0], reach: 0.14 },
  roughen(what, [x, , z], n) {
    if (what !== SOIL) return;
    const crumb = (at: number) => noise(24 * x + at, 24 * z) + cloud(7 * x, 7 * z + at);
    n[0] += 0.2 * (crumb(0) - crumb(0.8));
    n[2] += 0.2 * (crumb(0) - crumb(1.3));
  },
};
