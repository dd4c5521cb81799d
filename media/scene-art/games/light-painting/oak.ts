import { clamp, smoothstep } from '@/kit/numbers/random';
import { cloud, noise } from '../../noise';
import { ball, blend, box, type Found, mix, rod, type Scene, type Vec } from './march';

const GRASS = 0;
const BARK = 1;
const LEAVES = 2;
const ROPE = 3;
const SEAT = 4;
const FOX = 5;
const CAP = 6;
const STALK = 7;
const WALL = 8;

const meadow = (x: number, z: number) =>
  0.08 * Math.sin(0.8 * x + 1) * Math.cos(0.6 * z) + 0.1 * cloud(1.2 * x, 1.2 * z) + 0.9 * smoothstep(9, 18, z + 0.8 * Math.sin(0.4 * x));

const OAK_AT: Vec = [1, 0, 5.2];
const SWING_AT: Vec = [-0.28, 0, 5.05];
const FOX_AT: Vec = [-0.62, 0, 3.15];
const [OAK_FOOT, FOX_FOOT] = [OAK_AT, FOX_AT].map(([x, , z]) => meadow(x, z));
const MUSHROOMS = [
  [0.72, 2.95, 0.2],
  [0.92, 3.1, 0.14],
  [0.58, 3.12, 0.11],
  [1.5, 3.5, 0.13],
].map(([x, z, high]) => [x, z, high, meadow(x, z)]);

/** So much wider it is at its foot, where roots go into the ground. */
function trunk(x: number, y: number, z: number) {
  const turn = Math.atan2(z, x);
  const low = Math.exp(-2.3 * Math.max(0, y));
  const wide = 0.4 + 0.4 * low + 0.16 * low * Math.cos(5 * turn + 0.6) + 0.1 * smoothstep(1.6, 2.6, y);
  const grooves = 0.05 * Math.abs(Math.sin(7 * turn + 1.6 * Math.sin(1.7 * y) + 2 * cloud(2 * x, 1.4 * y)));
  return Math.max(Math.hypot(x + 0.08 * y, z) - wide + grooves, y - 3);
}

function fox(x: number, y: number, z: number): [number, number] {
  // curled up, its nose under its tail
  const r = Math.hypot(x, 1.25 * z);
  let far = Math.hypot(Math.max(0, r - 0.16), y - 0.1) - 0.115;
  far = blend(far, ball(x, y - 0.09, z, 0.2, 0.1, 0.15), 0.05);
  const tail = Math.min(
    rod(x, y, z, [0.26, 0.08, -0.04], [0.12, 0.07, -0.25], 0.06),
    rod(x, y, z, [0.12, 0.07, -0.25], [-0.12, 0.07, -0.27], 0.068),
  );
  far = blend(far, tail, 0.02);
  let head = blend(ball(x + 0.2, y - 0.15, z + 0.15, 0.09, 0.072, 0.08), ball(x + 0.15, y - 0.115, z + 0.24, 0.035, 0.03, 0.07), 0.04);
  for (const side of [-1, 1]) {
    const [ex, ey, ez] = [x + 0.215 - 0.055 * side, y - 0.225, z + 0.13];
    head = Math.min(head, 0.8 * Math.max(Math.hypot(ex, ez) - 0.04 * clamp((0.06 - ey) / 0.09, 0, 1), -ey - 0.03, ey - 0.06));
  }
  return [far, head];
}

function look(x: number, y: number, z: number): Found {
  let far = 0.7 * (y - meadow(x, z));
  let what = GRASS;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  if (z > 2.5 && z < 9) {
    const [tx, ty, tz] = [x - OAK_AT[0], y - OAK_FOOT, z - OAK_AT[2]];
    let wood = trunk(tx, ty, tz);
    wood = blend(wood, rod(tx, ty, tz, [-0.1, 2.1, 0], [-1.7, 2.72, -0.15], 0.13 - 0.03 * clamp(-tx, 0, 1.7)), 0.2);
    wood = blend(wood, rod(tx, ty, tz, [-0.1, 2.3, 0], [1.1, 3.1, 0.2], 0.15), 0.2);
    take(0.65 * wood, BARK);
    const crown = Math.min(
      ball(tx - 0.1, ty - 3.75, tz, 1.35, 0.95, 1.1),
      ball(tx + 1.15, ty - 3.12, tz, 0.7, 0.42, 0.65),
      ball(tx - 1.2, ty - 3.25, tz, 0.9, 0.65, 0.8),
    );
    take(
      crown > 0.55 ? crown - 0.25 : 0.5 * (crown + 0.36 * (cloud(3.2 * x, 3.2 * y + 2.6 * z) - 0.5) + 0.08 * noise(16 * x, 16 * y)),
      LEAVES,
    );
    const [sx, sz] = [x - SWING_AT[0], z - SWING_AT[2]];
    // it hangs a little askew: somebody has just jumped off
    for (const side of [-0.2, 0.2]) take(rod(sx, y, sz, [side + 0.03, 2.72, 0], [side, 0.62 + 0.12 * side, -0.08], 0.013), ROPE);
    take(box(sx, y - 0.61 - 0.12 * sx, sz + 0.08, 0.27, 0.022, 0.1, 0.01), SEAT);
  }
  if (z < 4.5) {
    const [fx, fy, fz] = [x - FOX_AT[0], y - FOX_FOOT, z - FOX_AT[2]];
    const close = Math.hypot(fx, fy - 0.1, fz);
    if (close > 0.8) take(close - 0.5, FOX);
    else {
      const [body, head] = fox(fx, fy, fz);
      take(0.8 * Math.min(blend(body, head, 0.03), 9) + 0.006 * noise(40 * fx, 40 * (fy + fz)), FOX);
    }
    for (const [mx, mz, high, foot] of MUSHROOMS) {
      const [dx, dy, dz] = [x - mx, y - foot, z - mz];
      const near = Math.hypot(dx, dz);
      if (near > 0.5) {
        take(near - 0.3, STALK);
        continue;
      }
      take(0.9 * rod(dx, dy, dz, [0, 0, 0], [0.02, high, 0], 0.16 * high), STALK);
      take(0.75 * Math.max(ball(dx - 0.02, dy - high, dz, 0.62 * high, 0.5 * high, 0.62 * high), high - dy), CAP);
    }
  }
  if (z > 10) {
    // dry stones, put on each other long ago
    const stones = 0.1 * Math.abs(Math.sin(3 * x + 2 * Math.round(5 * y)) * Math.sin(16 * y));
    take(0.7 * (box(x + 3, y - meadow(x, 12.5) - 0.2, z - 12.5, 4.2, 0.42, 0.25, 0.1) + stones), WALL);
  }
  return { far, what };
}

/** A small door between the roots, with a round window. */
const doorAt = ([x, y]: Vec) => [x - OAK_AT[0] + 0.16, y - OAK_FOOT - 0.04] as const;
const inPane = (p: Vec, n: Vec) => {
  const [u, v] = doorAt(p);
  return n[2] < -0.2 && Math.hypot(u, v - 0.4) < 0.055;
};

function colourOf(what: number, p: Vec, n: Vec): Vec {
  const [x, y, z] = p;
  switch (what) {
    case BARK: {
      if (inPane(p, n)) return [1, 0.8, 0.42];
      const [u, v] = doorAt(p);
      const arch = Math.max(Math.abs(u) - 0.16, v - 0.36 - Math.sqrt(clamp(0.0256 - u * u, 0, 1)));
      if (n[2] < -0.1 && v > 0 && arch < 0)
        return Math.hypot(u - 0.1, v - 0.24) < 0.018 ? [0.98, 0.8, 0.4] : mix([0.66, 0.22, 0.2], [0.9, 0.36, 0.3], noise(26 * u, 2 * v));
      if (n[2] < -0.1 && v > 0 && arch < 0.035) return [0.86, 0.72, 0.52];
      return mix([0.36, 0.27, 0.23], [0.7, 0.57, 0.45], 0.6 * noise(12 * x + 5 * z, 5 * y) + 0.4 * cloud(5 * x, 5 * y));
    }
    case LEAVES:
      return mix([0.2, 0.38, 0.22], [0.66, 0.68, 0.3], 0.6 * cloud(5 * x, 5 * y) + 0.4 * noise(24 * x, 24 * y));
    case ROPE:
      return [0.86, 0.72, 0.5];
    case SEAT:
      return [0.88, 0.4, 0.32];
    case FOX: {
      const [u, v, w] = [x - FOX_AT[0], y - FOX_FOOT, z - FOX_AT[2]];
      // the white tip of its tail and the dark tips of its ears
      if (u < -0.04 && u > -0.2 && v < 0.14 && w < -0.19) return [0.99, 0.95, 0.88];
      if (v > 0.245) return [0.2, 0.14, 0.14];
      return mix([0.82, 0.4, 0.18], [0.99, 0.62, 0.3], noise(34 * x, 34 * (y + z)));
    }
    case CAP: {
      const dot = noise(17 * x + 40, 17 * z + 12 * y);
      return dot > 0.72 ? [0.99, 0.95, 0.9] : [0.86, 0.22, 0.2];
    }
    case STALK:
      return [0.95, 0.9, 0.82];
    case WALL:
      return mix([0.46, 0.45, 0.48], [0.74, 0.7, 0.68], noise(4 * x, 11 * y));
    default:
      return mix([0.28, 0.44, 0.24], [0.6, 0.68, 0.36], 0.5 * noise(22 * x, 22 * z) + 0.5 * cloud(2 * x, 2 * z));
  }
}

export const oak: Scene = {
  look,
  colourOf,
  glows: (what, p, n) => what === BARK && inPane(p, n),
  horizon: { colour: [0.3, 0.42, 0.28], normal: [0, 1, 0], reach: 0.14 },
  roughen(what, [x, y, z], n) {
    if (what === BARK) n[0] += 0.5 * (noise(16 * x, 4 * y) - 0.5);
    if (what !== GRASS) return;
    const blade = (at: number) => noise(30 * x + at, 30 * z) + cloud(6 * x, 6 * z + at);
    n[0] += 0.17 * (blade(0) - blade(0.8));
    n[2] += 0.17 * (blade(0) - blade(1.3));
  },
};
