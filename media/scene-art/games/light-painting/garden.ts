import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { cloud, noise } from '../../noise';
import { ball, blend, box, type Found, mix, rod, type Scene, type Vec } from './march';

const LAWN = 0;
const HEDGE = 1;
const PATH = 2;
const IRON = 3;
const GLASS = 4;
const BENCH = 5;
const SPINES = 6;
const SNOUT = 7;
const TULIP = 8;
const STEM = 9;
const CAN = 10;
const BLACK = 11;

const lawn = (x: number, z: number) => 0.05 * Math.sin(0.9 * x) * Math.cos(0.7 * z) + 0.05 * cloud(1.2 * x, 1.2 * z);

/** The lantern hangs from its post, over the path. */
const POST_AT: Vec = [1.2, 0, 5];
const LANTERN_AT: Vec = [0.8, 2.2, 5];
const BENCH_AT: Vec = [-0.95, 0, 5];
const HOG_AT: Vec = [0.15, 0, 2.95];
const [BENCH_FOOT, HOG_FOOT] = [BENCH_AT, HOG_AT].map(([x, , z]) => lawn(x, z));

/** Tulips: right, away from us, how high, and which colour. */
const TULIPS = Array.from({ length: 18 }, (_, n) => {
  const right = n % 2 === 1;
  const x = (right ? 1.05 : -1.15) + 0.4 * Math.sin(5.3 * n);
  const z = 2.9 + 0.5 * Math.sin(3.1 * n + 1);
  return [x, z, 0.36 + 0.1 * Math.sin(7.7 * n), n % 3, lawn(x, z)];
});

/** The path winds away from us to a gap in the hedge. */
const pathAt = (z: number) => 0.3 * Math.sin(0.5 * z) + 0.32;

function bench(x: number, y: number, z: number): [number, number] {
  let wood = 9;
  for (const at of [-0.15, 0, 0.15]) wood = Math.min(wood, box(x, y - 0.42, z - at, 0.72, 0.018, 0.062, 0.01));
  for (const up of [0.6, 0.74, 0.88]) wood = Math.min(wood, box(x, y - up, z - 0.22 - 0.12 * (up - 0.6), 0.72, 0.052, 0.016, 0.01));
  let iron = 9;
  for (const side of [-0.62, 0.62]) {
    iron = Math.min(
      iron,
      rod(x, y, z, [side, 0, -0.18], [side, 0.41, -0.16], 0.022),
      rod(x, y, z, [side, 0, 0.24], [side, 0.94, 0.28], 0.022),
      rod(x, y, z, [side, 0.6, -0.2], [side, 0.62, 0.24], 0.022),
      rod(x, y, z, [side, 0.41, -0.16], [side, 0.6, -0.2], 0.018),
    );
  }
  return [wood, iron];
}

function look(x: number, y: number, z: number): Found {
  let far = 0.8 * (y - lawn(x, z));
  let what = LAWN;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  // stepping stones
  if (z < 9.5) {
    const stone = Math.round(z / 0.8);
    const at = pathAt(0.8 * stone) + 0.1 * Math.sin(9 * stone);
    take(0.8 * ball(x - at, y - lawn(x, z), z - 0.8 * stone, 0.34, 0.045, 0.3), PATH);
  }
  if (z > 6.5) {
    const leaves = 0.16 * (cloud(4 * x, 4 * y + 4 * z) - 0.5) + 0.07 * (noise(14 * x, 14 * y + 9 * z) - 0.5);
    const gap = Math.abs(x - pathAt(9.6)) - 0.5;
    take(0.6 * (Math.max(box(x, y - 0.6, z - 10, 9, 0.75, 0.5, 0.15), -gap) + leaves), HEDGE);
    for (const side of [-1, 1]) {
      const [bx, bz] = [x - pathAt(9.6) - 0.95 * side, z - 9.5];
      take(0.6 * (Math.min(ball(bx, y - 1.75, bz, 0.5), ball(bx, y - 2.45, bz, 0.3)) + leaves), HEDGE);
      take(rod(bx, y, bz, [0, 0, 0], [0, 1.4, 0], 0.06), BENCH);
    }
  }
  if (z > 3.5 && z < 7) {
    const [px, pz] = [x - POST_AT[0], z - POST_AT[2]];
    take(rod(px, y, pz, [0, -0.1, 0], [0, 2.5, 0], 0.035), IRON);
    take(Math.max(Math.hypot(px, pz) - 0.075, Math.abs(y - 0.12) - 0.14), IRON);
    take(rod(px, y, pz, [0, 2.5, 0], [-0.42, 2.6, 0], 0.022), IRON);
    take(rod(px, y, pz, [0, 2.2, 0], [-0.22, 2.55, 0], 0.014), IRON);
    take(ball(px, y - 2.55, pz, 0.055), IRON);
    const [lx, ly, lz] = [x - LANTERN_AT[0], y - LANTERN_AT[1], z - LANTERN_AT[2]];
    const r = Math.hypot(lx, lz);
    take(rod(lx, ly, lz, [0, 0.2, 0], [0, 0.4, 0], 0.01), IRON);
    take(0.8 * Math.max(r - 0.24 * clamp((0.3 - ly) / 0.13, 0.1, 1), 0.15 - ly, ly - 0.3), IRON);
    take(Math.max(r - 0.15, Math.abs(ly + 0.18) - 0.025), IRON);
    const wide = lerp(0.12, 0.17, clamp((ly + 0.16) / 0.3, 0, 1));
    take(0.9 * Math.max(r - wide, Math.abs(ly) - 0.16), GLASS);
    const stave = Math.atan2(lz, lx) * (3 / Math.PI);
    take(0.8 * Math.max(Math.hypot(r - wide, (stave - Math.round(stave)) * 0.16) - 0.013, Math.abs(ly) - 0.16), IRON);
    const [bx, by, bz] = [x - BENCH_AT[0], y - BENCH_FOOT, z - BENCH_AT[2]];
    const [wood, iron] = bench(bx, by, bz);
    take(0.9 * wood, BENCH);
    take(0.9 * iron, IRON);
    // somebody has forgotten a watering can
    const [cx, cy, cz] = [bx - 0.35, by - 0.44, bz + 0.02];
    take(0.9 * Math.max(Math.hypot(cx, cz) - 0.1, Math.abs(cy - 0.1) - 0.1), CAN);
    take(rod(cx, cy, cz, [-0.08, 0.05, 0], [-0.25, 0.23, 0], 0.016), CAN);
    take(ball(cx + 0.26, cy - 0.24, cz, 0.045, 0.03, 0.045), CAN);
    take(Math.hypot(Math.hypot(cx - 0.08, cy - 0.15) - 0.09, cz) - 0.012, CAN);
  }
  if (z < 5) {
    const [hx, hy, hz] = [x - HOG_AT[0], y - HOG_FOOT, z - HOG_AT[2]];
    const close = Math.hypot(hx, hy - 0.1, hz);
    if (close > 0.6) take(close - 0.35, SPINES);
    else {
      const spines = 0.035 * Math.abs(Math.sin(34 * hx + 9 * hy) * Math.sin(30 * hz + 26 * hy));
      take(0.6 * (ball(hx - 0.03, hy - 0.11, hz, 0.22, 0.16, 0.16) - spines), SPINES);
      take(0.9 * blend(ball(hx + 0.18, hy - 0.08, hz, 0.09, 0.07, 0.08), ball(hx + 0.27, hy - 0.065, hz, 0.05, 0.028, 0.03), 0.05), SNOUT);
      take(ball(hx + 0.32, hy - 0.07, hz, 0.018), BLACK);
      take(ball(hx + 0.225, hy - 0.115, hz + 0.062, 0.012), BLACK);
    }
    for (const [tx, tz, high, ink, foot] of TULIPS) {
      const [dx, dy, dz] = [x - tx, y - foot, z - tz];
      const near = Math.hypot(dx, dz);
      if (near > 0.4) {
        take(near - 0.25, STEM);
        continue;
      }
      take(rod(dx, dy, dz, [0, 0, 0], [0.02, high, 0], 0.009), STEM);
      take(0.7 * ball(dx - 0.05 - 0.12 * dy, dy - 0.13, dz, 0.022, 0.14, 0.012), STEM);
      // three petals meet in a cup with an open rim
      const petals = 0.012 * Math.abs(Math.sin(1.5 * Math.atan2(dz, dx)));
      take(
        0.7 * Math.max(ball(dx - 0.02, dy - high - 0.045, dz, 0.055, 0.08, 0.055) - petals, dy - high - 0.095 - petals * 2),
        TULIP + 0.1 * ink,
      );
    }
  }
  return { far, what };
}

const INKS: Vec[] = [
  [0.93, 0.34, 0.36],
  [0.99, 0.78, 0.36],
  [0.97, 0.62, 0.72],
];

function colourOf(what: number, [x, y, z]: Vec, n: Vec): Vec {
  switch (Math.floor(what)) {
    case HEDGE:
      return mix([0.16, 0.34, 0.22], [0.44, 0.6, 0.32], noise(16 * x, 16 * y + 9 * z));
    case PATH:
      return mix([0.6, 0.57, 0.56], [0.85, 0.81, 0.74], cloud(5 * x, 5 * z));
    case IRON:
      return [0.2, 0.25, 0.28];
    case GLASS:
      return [0.92, 0.9, 0.78];
    case BENCH:
      return mix([0.6, 0.42, 0.28], [0.88, 0.68, 0.46], noise(4 * x, 40 * (y + z)));
    case SPINES:
      return mix(
        [0.36, 0.26, 0.2],
        [0.86, 0.74, 0.58],
        smoothstep(0.2, 0.9, Math.abs(Math.sin(34 * (x - HOG_AT[0]) + 9 * y)) * noise(40 * x, 40 * y)),
      );
    case SNOUT:
      return [0.88, 0.72, 0.54];
    case TULIP:
      return mix(INKS[Math.round(10 * (what - TULIP))], [1, 0.94, 0.84], 0.35 * smoothstep(0.3, -0.6, n[1]));
    case STEM:
      return [0.42, 0.62, 0.34];
    case CAN:
      return [0.36, 0.62, 0.68];
    case BLACK:
      return [0.08, 0.07, 0.08];
    default:
      return mix([0.26, 0.44, 0.24], [0.54, 0.66, 0.34], 0.5 * noise(24 * x, 24 * z) + 0.5 * cloud(2 * x, 2 * z));
  }
}

export const garden: Scene = {
  look,
  colourOf,
  glows: () => false,
  horizon: { colour: [0.3, 0.44, 0.28], normal: [0, 1, 0], reach: 0.14 },
  roughen(what, [x, , z], n) {
    if (what !== LAWN) return;
    const blade = (at: number) => noise(32 * x + at, 32 * z) + cloud(6 * x, 6 * z + at);
    n[0] += 0.16 * (blade(0) - blade(0.8));
    n[2] += 0.16 * (blade(0) - blade(1.3));
  },
};
