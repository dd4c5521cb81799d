import { clamp, smoothstep } from '@/kit/numbers/random';
import { cloud, noise } from '../../noise';
import { ball, blend, box, type Found, mix, rod, type Scene, type Vec } from './march';

const GRASS = 0;
const STONE = 1;
const SLATE = 2;
const WOOD = 3;
const WATER = 4;
const RAVEN = 5;
const BEAK = 6;
const IVY = 7;
const SHEET = 8;

const hill = (x: number, z: number) =>
  0.08 * Math.sin(0.8 * x + 2) + 0.1 * cloud(1.2 * x, 1.2 * z) + 0.55 * smoothstep(5, 8.5, z) - 0.5 * smoothstep(12, 20, z);

const KEEP_AT: Vec = [-1.75, 0, 9];
const TURRET_AT: Vec = [2.05, 0, 9.6];
const GATE = 0.35;
const WALL_FAR = 9.3;
const WELL_AT: Vec = [0.98, 0, 4.2];
const COLUMN_AT: Vec = [-0.78, 0, 3.4];
const [WELL_FOOT, COLUMN_FOOT] = [WELL_AT, COLUMN_AT].map(([x, , z]) => hill(x, z));

/** Blocks in rows, with joints that are a little deeper. */
const joints = (along: number, y: number) => {
  const row = y / 0.2;
  const stone = along / 0.36 + 0.5 * (Math.round(row) % 2);
  const gap = Math.min(Math.abs(row - Math.floor(row)) * 0.2, Math.abs(stone - Math.floor(stone)) * 0.36);
  return 0.016 * smoothstep(0.022, 0.004, gap) + 0.012 * noise(9 * along, 9 * y);
};

function look(x: number, y: number, z: number): Found {
  let far = 0.7 * (y - hill(x, z));
  let what = GRASS;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  if (z > 5.5) {
    const [kx, kz] = [x - KEEP_AT[0], z - KEEP_AT[2]];
    const turn = Math.atan2(kz, kx);
    const r = Math.hypot(kx, kz);
    // one side of it has fallen, and what is left has battlements
    const high = 4 - 1.5 * smoothstep(0.1, 0.9, Math.cos(turn + 0.5)) + 0.12 * Math.round(Math.sin(9 * turn)) + 0.1 * noise(6 * turn, 1);
    take(0.7 * Math.max(Math.abs(r - 0.72) - 0.15 + joints(0.85 * turn, y), y - high), STONE);
    const ivy = 0.2 * (cloud(4 * x, 3 * y) - 0.42) - 0.07 * clamp(y - 1.2, 0, 9) - 0.14 * smoothstep(-0.3, 0.5, kx);
    take(0.6 * Math.max(r - 0.9 - ivy, y - 3), IVY);
    const [tx, tz] = [x - TURRET_AT[0], z - TURRET_AT[2]];
    const t = Math.hypot(tx, tz);
    take(0.8 * Math.max(t - 0.5 - 0.09 * smoothstep(2.3, 2.5, y) + joints(0.5 * Math.atan2(tz, tx), y), y - 2.85), STONE);
    take(0.75 * Math.max(t - 0.7 * clamp((4.25 - y) / 1.4, 0, 1), 2.85 - y, y - 4.25), SLATE);
    take(rod(tx, y, tz, [0, 4.1, 0], [0, 4.5, 0], 0.014), WOOD);
    take(box(tx + 0.13, y - 4.4 - 0.02 * Math.sin(16 * tx), tz, 0.13, 0.07, 0.01, 0.005), RAVEN);
    // the wall between them, with its gate
    const top = 1.75 + 0.16 * Math.round(0.5 + 0.5 * Math.sin(7 * x)) - 0.5 * smoothstep(0.4, -0.9, x) * noise(3 * x, 2);
    const wall = Math.max(Math.abs(z - WALL_FAR) - 0.22 + joints(x, y), y - top, Math.abs(x) - 2);
    const arch = y < 1.05 ? Math.abs(x - GATE) - 0.42 : Math.hypot(x - GATE, y - 1.05) - 0.42;
    take(0.75 * Math.max(wall, -arch), STONE);
    const bars = Math.min(
      Math.abs((x - GATE) / 0.17 - Math.round((x - GATE) / 0.17)) * 0.17,
      Math.abs(y / 0.2 - Math.round(y / 0.2)) * 0.2,
    );
    take(0.8 * Math.max(Math.hypot(bars, z - WALL_FAR) - 0.022, arch, 1.05 - y), WOOD);
  }
  if (z < 6) {
    const [wx, wy, wz] = [x - WELL_AT[0], y - WELL_FOOT, z - WELL_AT[2]];
    const r = Math.hypot(wx, wz);
    take(0.75 * Math.max(Math.abs(r - 0.34) - 0.075 + joints(0.4 * Math.atan2(wz, wx), wy), wy - 0.42), STONE);
    take(Math.max(r - 0.34, wy - 0.22), WATER);
    for (const side of [-0.36, 0.36]) take(box(wx - side, wy - 0.65, wz, 0.03, 0.62, 0.03, 0.01), WOOD);
    take(rod(wx, wy, wz, [-0.44, 0.92, 0], [0.44, 0.92, 0], 0.035), WOOD);
    take(0.8 * Math.max(Math.abs(0.75 * Math.abs(wz) + 0.66 * (wy - 1.42)) - 0.025, Math.abs(wx) - 0.5, 1.16 - wy), SLATE);
    take(rod(wx, wy, wz, [0.05, 0.92, -0.03], [0.05, 0.62, -0.03], 0.007), WOOD);
    take(0.9 * Math.max(Math.hypot(wx - 0.05, wz + 0.03) - 0.085 - 0.1 * (wy - 0.5), Math.abs(wy - 0.54) - 0.08), WOOD);
    const [cx, cy, cz] = [x - COLUMN_AT[0], y - COLUMN_FOOT, z - COLUMN_AT[2]];
    const flutes = 0.012 * Math.abs(Math.sin(6 * Math.atan2(cz, cx)));
    take(0.75 * Math.max(Math.hypot(cx, cz) - 0.16 + flutes, cy - 0.62 - 0.2 * cx - 0.05 * noise(16 * cx, 16 * cz)), STONE);
    take(box(cx, cy - 0.04, cz, 0.23, 0.07, 0.23, 0.02), STONE);
    take(
      0.75 *
        Math.max(
          Math.hypot(cy - 0.13, 0.8 * cz + 0.6 * (cx - 0.62) + 0.1) - 0.15 + 0.01 * Math.sin(40 * cy),
          Math.abs(0.8 * (cx - 0.62) - 0.6 * cz) - 0.2,
        ),
      STONE,
    );
    const [bx, by, bz] = [cx, cy - 0.6, cz];
    let bird = blend(ball(bx - 0.02, by - 0.12, bz, 0.13, 0.08, 0.075), ball(bx + 0.1, by - 0.21, bz, 0.062, 0.058, 0.055), 0.05);
    bird = blend(bird, ball(bx - 0.17, by - 0.08, bz, 0.1, 0.025, 0.04), 0.04);
    take(0.85 * bird, RAVEN);
    take(rod(bx, by, bz, [-0.15, 0.205, 0], [-0.23, 0.19, 0], 0.017), BEAK);
  }
  return { far, what };
}

const UP = 0.62;

function inPane(what: number, [x, y, z]: Vec, n: Vec) {
  if (what === SHEET) return true;
  return what === STONE && z > 8 && n[2] < -0.3 && Math.hypot(x - TURRET_AT[0] + 0.08, 0.6 * (y - 2.05)) < 0.1;
}

function colourOf(what: number, p: Vec, n: Vec): Vec {
  const [x, y, z] = p;
  if (what === SHEET) {
    const v = y - UP;
    const eye = Math.hypot(Math.abs(x + 0.03) - 0.055, 0.7 * (v - 0.45));
    if (n[2] < 0 && (eye < 0.026 || Math.hypot(x + 0.03, 0.75 * (v - 0.36)) < 0.02)) return [0.1, 0.12, 0.22];
    return mix([0.6, 0.72, 0.92], [0.96, 0.98, 1], clamp(0.25 + 1.5 * v + 0.5 * n[1] - 0.3 * n[0], 0, 1));
  }
  if (inPane(what, p, n)) return [1, 0.8, 0.42];
  switch (what) {
    case STONE: {
      const row = Math.round(y / 0.2);
      return mix(
        [0.5, 0.48, 0.5],
        [0.84, 0.78, 0.7],
        0.6 * noise(3 * Math.round(x / 0.36 + 0.5 * (row % 2)) + 0.5, 7 * row + 0.5) + 0.4 * cloud(3 * x, 3 * y),
      );
    }
    case SLATE:
      return mix([0.34, 0.32, 0.46], [0.56, 0.5, 0.62], Math.abs(Math.sin(22 * y)));
    case WOOD:
      return mix([0.4, 0.29, 0.22], [0.72, 0.54, 0.38], noise(16 * x, 8 * y));
    case WATER:
      return [0.14, 0.3, 0.4];
    case RAVEN:
      return z > 6 ? [0.84, 0.3, 0.28] : [0.2, 0.21, 0.3];
    case BEAK:
      return [0.42, 0.4, 0.42];
    case IVY:
      return mix([0.18, 0.34, 0.2], [0.46, 0.62, 0.3], noise(20 * x, 20 * y));
    default:
      return mix([0.3, 0.42, 0.28], [0.62, 0.66, 0.4], 0.5 * noise(22 * x, 22 * z) + 0.5 * cloud(2 * x, 2 * z));
  }
}

export const castle: Scene = {
  look,
  colourOf,
  glows: inPane,
  horizon: { colour: [0.3, 0.36, 0.32], normal: [0, 1, 0], reach: 0.14 },
  roughen(what, [x, , z], n) {
    if (what !== GRASS) return;
    const blade = (at: number) => noise(28 * x + at, 28 * z) + cloud(6 * x, 6 * z + at);
    n[0] += 0.18 * (blade(0) - blade(0.8));
    n[2] += 0.18 * (blade(0) - blade(1.3));
  },
};

/** A small one, in a sheet that is too long for it. */
function lookAtGhost(x: number, py: number, pz: number): Found {
  const [y, z] = [py - UP, pz - 3];
  const turn = Math.atan2(z, x);
  const low = clamp((0.42 - y) / 0.42, 0, 1);
  const wide = 0.155 + 0.06 * low * low + 0.022 * low * Math.cos(6 * turn + 1);
  const hem = 0.05 + 0.03 * Math.cos(6 * turn + 1) + 0.1 * Math.max(0, x);
  let far = y > 0.42 ? Math.hypot(x, y - 0.42, z) - 0.155 : Math.max(Math.hypot(x, z) - wide, hem - y);
  for (const side of [-1, 1])
    far = blend(far, rod(x, y, z, [0.12 * side, 0.27, -0.06], [0.21 * side, 0.31 + 0.04 * side, -0.1], 0.036), 0.05);
  return { far: 0.65 * far, what: SHEET };
}

export const ghost: Scene = { look: lookAtGhost, colourOf, glows: inPane, roughen: () => {} };
