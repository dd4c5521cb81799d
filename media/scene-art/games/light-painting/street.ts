import { COLUMNS, ROWS, WINDOW } from '@/engine/games/light-painting/street';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { cloud, noise } from '../../noise';
import { ball, box, type Found, mix, rod, type Scene, type Vec } from './march';

const PAVING = 0;
const WALL = 1;
const FRAME = 2;
const GLASS = 3;
const AWNING = 4;
const IRON = 5;
const LAMP = 6;
const TYRE = 7;
const LEAVES = 8;
const POT = 9;
const ROOF = 10;
const NEXT = 11;
const BOX = 12;

/** The house stands so far away from us, and is so wide and high. */
const FRONT = 6;
const [HALF, TOP] = [2.04, 4.52];
const POST_AT: Vec = [-1.45, 0, 3.6];
const BIKE_AT: Vec = [0.62, 0, 4.5];
const TREE_AT: Vec = [-0.42, 0, 5.5];
const BOX_AT: Vec = [1.62, 0, 4.5];

/** How far it is to the nearest window of the upper floors, across and up. */
const window = (x: number, y: number): [number, number] => {
  const [first, second] = COLUMNS;
  const n = clamp(Math.round((x - first) / (second - first)), 0, COLUMNS.length - 1);
  const row = clamp(Math.round((y - ROWS[0]) / (ROWS[1] - ROWS[0])), 0, ROWS.length - 1);
  return [x - COLUMNS[n], y - ROWS[row]];
};

const inShop = (x: number, y: number) => Math.abs(x + 1.32) < 0.5 && Math.abs(y - 0.52) < 0.28;

function look(x: number, y: number, z: number): Found {
  const kerb = z > 4.9 ? 0.06 : 0;
  const slab = 0.008 * smoothstep(0.03, 0.008, Math.abs(x / 0.62 - Math.round(x / 0.62)) * 0.62);
  let far = 0.8 * (y - kerb + (z > 4.9 ? slab : 0.012 * noise(9 * x, 7 * z)));
  let what = PAVING;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  if (z > 4.6) {
    const [u, v] = window(x, y);
    const hole = Math.max(Math.abs(u) - WINDOW.wide, Math.abs(v) - WINDOW.high);
    const shop = Math.max(Math.abs(x + 1.32) - 0.5, Math.abs(y - 0.52) - 0.28);
    const door = Math.max(Math.abs(x - 0.1) - 0.24, Math.abs(y - 0.45) - 0.45);
    const second = Math.max(Math.abs(x - 1.3) - 0.42, Math.abs(y - 0.52) - 0.28);
    const holes = Math.min(hole, shop, door, second);
    const bricks = 0.007 * smoothstep(0.014, 0.004, Math.abs(y / 0.11 - Math.round(y / 0.11)) * 0.11);
    const wall = box(x, y - TOP / 2, z - FRONT - 0.5, HALF, TOP / 2, 0.5, 0.02) + bricks;
    take(0.85 * Math.max(wall, -Math.max(holes, z - FRONT - 0.12)), WALL);
    take(box(x, y - TOP / 2, z - FRONT - 0.6, HALF - 0.05, TOP / 2 - 0.05, 0.49, 0.01), GLASS);
    // frames with a cross, and a sill
    const bars = Math.min(Math.abs(u), Math.abs(v - 0.06));
    take(Math.max(Math.abs(hole) - 0.022, Math.abs(z - FRONT) - 0.03), FRAME);
    take(Math.max(bars - 0.011, hole, Math.abs(z - FRONT - 0.08) - 0.015), FRAME);
    take(box(u, v + WINDOW.high + 0.03, z - FRONT + 0.03, WINDOW.wide + 0.05, 0.022, 0.07, 0.01), FRAME);
    take(Math.max(Math.abs(door) - 0.03, Math.abs(z - FRONT) - 0.04), FRAME);
    take(box(x - 0.1, y - 0.43, z - FRONT - 0.09, 0.23, 0.43, 0.03, 0.01), BOX);
    take(Math.max(Math.min(Math.abs(shop), Math.abs(second)) - 0.025, Math.abs(z - FRONT) - 0.03), FRAME);
    take(box(x, y - 1.02, z - FRONT, HALF + 0.03, 0.045, 0.05, 0.01), FRAME);
    take(box(x, y - TOP, z - FRONT - 0.4, HALF + 0.07, 0.07, 0.52, 0.02), ROOF);
    for (const at of [-1.2, 1.35]) take(box(x - at, y - TOP - 0.18, z - FRONT - 0.5, 0.14, 0.24, 0.14, 0.01), WALL);
    for (const [at, wide] of [
      [-1.32, 0.6],
      [1.3, 0.52],
    ]) {
      const hangs = 0.03 * Math.abs(Math.sin(13 * (x - at)));
      take(
        0.8 * Math.max(Math.abs(y - 0.98 + 0.55 * (FRONT - z)) - 0.016, Math.abs(x - at) - wide, z - FRONT, FRONT - z - 0.42 - hangs),
        AWNING,
      );
    }
    take(0.8 * Math.max(Math.hypot(x - TREE_AT[0], z - TREE_AT[2]) - 0.11 - 0.1 * y, y - 0.3), POT);
    take(0.7 * (ball(x - TREE_AT[0], y - 0.78, z - TREE_AT[2], 0.23) + 0.07 * (cloud(9 * x, 9 * y + 5 * z) - 0.5)), LEAVES);
    take(rod(x, y, z, [TREE_AT[0], 0.2, TREE_AT[2]], [TREE_AT[0], 0.7, TREE_AT[2]], 0.022), POT);
    take(box(x + 3.6, y - 1.3, z - 7.6, 1.35, 1.35, 0.6, 0.02), NEXT);
    take(box(x - 3.55, y - 1.02, z - 7.6, 1.3, 1.02, 0.6, 0.02), NEXT);
  } else take(4.8 - z, WALL);
  if (z < 5.2) {
    const [px, pz] = [x - POST_AT[0], z - POST_AT[2]];
    const r = Math.hypot(px, pz);
    take(Math.max(r - 0.026 - 0.045 * smoothstep(0.25, 0, y), y - 1.7), IRON);
    take(0.85 * Math.max(r - 0.07 - 0.09 * clamp((y - 1.7) / 0.3, 0, 1), Math.abs(y - 1.84) - 0.14), LAMP);
    take(0.8 * Math.max(r - 0.19 * clamp((2.16 - y) / 0.17, 0, 1), 1.98 - y, y - 2.16), IRON);
    const [bx, bz] = [x - BIKE_AT[0], z - BIKE_AT[2]];
    for (const at of [-0.33, 0.33]) {
      const wheel = Math.hypot(bx - at, y - 0.24);
      take(Math.hypot(wheel - 0.22, bz) - 0.018, TYRE);
      const spoke = Math.abs(((Math.atan2(y - 0.24, bx - at) * 5) / Math.PI) % 1) - 0.5;
      take(Math.max(0.3 * (0.5 - Math.abs(spoke)) * wheel, wheel - 0.21, Math.abs(bz) - 0.004) + 0.002, IRON);
    }
    const tubes: [Vec, Vec][] = [
      [
        [-0.33, 0.24, 0],
        [-0.14, 0.5, 0],
      ],
      [
        [-0.33, 0.24, 0],
        [-0.03, 0.22, 0],
      ],
      [
        [-0.03, 0.22, 0],
        [-0.16, 0.56, 0],
      ],
      [
        [-0.03, 0.22, 0],
        [0.24, 0.5, 0],
      ],
      [
        [-0.14, 0.5, 0],
        [0.24, 0.52, 0],
      ],
      [
        [0.33, 0.24, 0],
        [0.22, 0.62, 0],
      ],
    ];
    for (const [from, to] of tubes) take(rod(bx, y, bz, from, to, 0.016), BOX);
    take(ball(bx + 0.17, y - 0.58, bz, 0.09, 0.026, 0.04), TYRE);
    take(rod(bx, y, bz, [0.22, 0.62, 0], [0.14, 0.66, -0.09], 0.013), IRON);
    take(box(bx - 0.38, y - 0.55, bz, 0.1, 0.075, 0.08, 0.02), POT);
    const [lx, lz] = [x - BOX_AT[0], z - BOX_AT[2]];
    take(Math.max(Math.hypot(lx, lz) - 0.14, y - 0.72), BOX);
    take(ball(lx, y - 0.72, lz, 0.165, 0.09, 0.165), BOX);
    take(box(lx, y - 0.58, lz + 0.14, 0.08, 0.014, 0.02, 0.005), TYRE);
  }
  return { far, what };
}

const inDoor = (x: number, y: number) => Math.abs(x - 0.1) < 0.15 && y > 0.5 && y < 0.8;

function colourOf(what: number, [x, y, z]: Vec, n: Vec): Vec {
  switch (what) {
    case WALL: {
      const row = Math.round(y / 0.11);
      const own = y > 1.02 ? 0 : 1;
      const brick = noise(Math.round(x / 0.24 + 0.5 * (row % 2)) + 0.5, 3 * row + 0.5);
      return own ? mix([0.72, 0.66, 0.58], [0.92, 0.86, 0.76], brick) : mix([0.66, 0.36, 0.28], [0.92, 0.6, 0.44], 0.35 + 0.5 * brick);
    }
    case FRAME:
      return [0.98, 0.95, 0.88];
    case GLASS:
      return inShop(x, y) ? [1, 0.82, 0.5] : mix([0.1, 0.12, 0.2], [0.22, 0.28, 0.4], 0.5 + 0.5 * Math.sin(6 * (x + 1.6 * y)));
    case AWNING:
      return Math.sin(26 * x) > 0 ? (x < 0 ? [0.86, 0.28, 0.27] : [0.2, 0.5, 0.48]) : [0.98, 0.95, 0.88];
    case IRON:
      return [0.2, 0.28, 0.3];
    case LAMP:
      return [1, 0.84, 0.5];
    case TYRE:
      return [0.15, 0.14, 0.18];
    case LEAVES:
      return mix([0.2, 0.4, 0.24], [0.56, 0.7, 0.34], noise(24 * x, 24 * y));
    case POT:
      return mix([0.66, 0.38, 0.24], [0.86, 0.56, 0.38], noise(20 * x, 20 * y));
    case ROOF:
      return [0.36, 0.32, 0.42];
    case NEXT:
      return n[2] < -0.5 && Math.abs(Math.sin(3.4 * x)) > 0.72 && Math.abs(Math.sin(3.2 * y + 1)) > 0.66
        ? [0.18, 0.2, 0.3]
        : x < 0
          ? [0.62, 0.68, 0.66]
          : [0.86, 0.74, 0.5];
    case BOX:
      if (z > 5) return inDoor(x, y) ? [0.2, 0.24, 0.34] : [0.2, 0.42, 0.42];
      return x < 1.2 ? [0.28, 0.62, 0.6] : [0.86, 0.26, 0.24];
    default:
      return z > 4.9
        ? mix([0.6, 0.57, 0.58], [0.8, 0.76, 0.72], noise(2 * Math.round(x / 0.62) + 0.5, 30 * z))
        : mix([0.32, 0.31, 0.38], [0.48, 0.45, 0.5], 0.5 * noise(30 * x, 30 * z) + 0.5 * cloud(2 * x, 2 * z));
  }
}

export const street: Scene = {
  look,
  colourOf,
  glows: (what, [x, y]) => what === LAMP || (what === GLASS && inShop(x, y)),
  horizon: { colour: [0.36, 0.34, 0.42], normal: [0, 1, 0], reach: 0.14 },
  roughen: () => {},
};
