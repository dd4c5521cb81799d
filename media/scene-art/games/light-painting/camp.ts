import { clamp, smoothstep } from '@/kit/numbers/random';
import { cloud, noise } from '../../noise';
import { ball, blend, box, type Found, mix, rod, type Scene, type Vec } from './march';

const SAND = 0;
const MESA = 1;
const CACTUS = 2;
const BLOSSOM = 3;
const CARAVAN = 4;
const CHROME = 5;
const TYRE = 6;
const STONE = 7;
const WOOD = 8;
const GUITAR = 9;
const NECK = 10;
const MUG = 11;
const ASH = 12;

const sand = (x: number, z: number) =>
  0.05 * Math.sin(0.7 * x + 0.5 * z) + 0.07 * cloud(0.9 * x, 0.9 * z) + 0.5 * smoothstep(9, 20, z) * cloud(0.25 * x, 0.25 * z);

const FIRE_AT: Vec = [0, 0, 3.3];
const CARAVAN_AT: Vec = [-1.3, 0, 6.4];
const CACTUS_AT: Vec = [1.78, 0, 6.6];
const LOG_AT: Vec = [1.02, 0, 3.75];
const MUG_AT: Vec = [-0.62, 0, 3.05];
const [FIRE_FOOT, CARAVAN_FOOT, CACTUS_FOOT, LOG_FOOT, MUG_FOOT] = [FIRE_AT, CARAVAN_AT, CACTUS_AT, LOG_AT, MUG_AT].map(([x, , z]) =>
  sand(x, z),
);

/** One tall stem with two arms; its ribs run all the way up. */
function cactus(x: number, y: number, z: number) {
  const limb = (a: Vec, b: Vec, wide: number) => rod(x, y, z, a, b, wide);
  let far = limb([0, -0.2, 0], [0, 2.2, 0], 0.17);
  far = blend(far, limb([0, 1, 0], [-0.5, 1.08, 0], 0.1), 0.06);
  far = blend(far, limb([-0.5, 1.08, 0], [-0.52, 1.72, 0], 0.11), 0.05);
  far = blend(far, limb([0, 0.72, 0], [0.44, 0.8, 0], 0.09), 0.06);
  far = blend(far, limb([0.44, 0.8, 0], [0.46, 1.3, 0], 0.1), 0.05);
  const middle = x < -0.3 ? -0.51 : x > 0.28 ? 0.45 : 0;
  return far + 0.014 * Math.cos(11 * Math.atan2(z, x - middle));
}

/** It leans on the log. */
function guitar(x: number, y: number, z: number): [number, number] {
  const [u, w] = [x - 0.2 * y, 0.93 * (z - 0.36 * y)];
  const outline = blend(Math.hypot(u, y - 0.2) - 0.18, Math.hypot(u, y - 0.44) - 0.135, 0.05);
  const neck = Math.min(box(u, y - 0.78, w + 0.03, 0.026, 0.27, 0.014, 0.008), box(u, y - 1.09, w + 0.03, 0.042, 0.07, 0.014, 0.01));
  return [Math.max(outline, Math.abs(w) - 0.05), neck];
}

function look(x: number, y: number, z: number): Found {
  let far = 0.75 * (y - sand(x, z));
  let what = SAND;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  if (z > 14) {
    const strata = 0.16 * Math.sin(5 * y + cloud(0.6 * x, 0.6 * y)) + 0.9 * (cloud(0.8 * x, 0.5 * y + 0.8 * z) - 0.5);
    take(0.6 * (box(x - 7.8, y - 1.2, z - 28, 3.6, 2.9, 2.4, 0.4) + strata), MESA);
    take(0.6 * (box(x + 2.2, y - 1, z - 31, 0.9, 4.4, 0.9, 0.3) + 0.6 * strata), MESA);
    take(0.6 * (box(x + 10, y - 1, z - 29, 3.2, 2.2, 2.4, 0.4) + strata), MESA);
  }
  if (z > 4.5 && z < 9) {
    const [cx, cy, cz] = [x - CACTUS_AT[0], y - CACTUS_FOOT, z - CACTUS_AT[2]];
    const near = Math.hypot(cx, cz);
    take(near > 1 ? near - 0.7 : 0.75 * cactus(cx, cy, cz), CACTUS);
    for (const [bx, by] of [
      [-0.06, 2.39],
      [0.07, 2.38],
      [-0.52, 1.85],
      [0.46, 1.42],
    ])
      take(0.8 * (ball(cx - bx, cy - by, cz + 0.03, 0.055, 0.045, 0.055) + 0.012 * Math.cos(6 * Math.atan2(cz + 0.03, cx - bx))), BLOSSOM);
    const [vx, vy, vz] = [x - CARAVAN_AT[0], y - CARAVAN_FOOT, z - CARAVAN_AT[2]];
    take(0.9 * box(vx, vy - 0.8, vz, 0.98, 0.56, 0.5, 0.36), CARAVAN);
    take(Math.max(Math.abs(box(vx, vy - 0.8, vz, 0.99, 0.57, 0.5, 0.36)) - 0.012, Math.abs(vy - 0.7) - 0.016), CHROME);
    const wheel = Math.hypot(vx - 0.05, vy - 0.2);
    take(Math.max(wheel - 0.2, Math.abs(vz + 0.44) - 0.07), TYRE);
    take(Math.max(wheel - 0.1, Math.abs(vz + 0.5) - 0.03), CHROME);
    take(rod(vx, vy, vz, [0.9, 0.28, 0], [1.3, 0.24, 0], 0.025), CHROME);
    take(rod(vx, vy, vz, [1.26, 0.24, 0], [1.26, 0, 0], 0.02), CHROME);
    take(box(vx + 0.25, vy - 1.38, vz, 0.16, 0.05, 0.14, 0.02), CHROME);
    take(box(vx + 0.55, vy - 0.12, vz + 0.62, 0.2, 0.035, 0.12, 0.01), WOOD);
  }
  if (z < 5.5) {
    const [fx, fy, fz] = [x - FIRE_AT[0], y - FIRE_FOOT, z - FIRE_AT[2]];
    const r = Math.hypot(fx, fz);
    if (r > 0.9) take(r - 0.62, STONE);
    else {
      const n = Math.round((Math.atan2(fz, fx) * 9) / (2 * Math.PI));
      const [sx, sz] = [0.4 * Math.cos((n * 2 * Math.PI) / 9), 0.4 * Math.sin((n * 2 * Math.PI) / 9)];
      const size = 0.115 + 0.02 * Math.sin(5 * n);
      take(0.75 * (ball(fx - sx, fy - 0.05, fz - sz, size, 0.8 * size, size) + 0.03 * (cloud(9 * x, 9 * y + 9 * z) - 0.5)), STONE);
      take(0.7 * (ball(fx, fy, fz, 0.32, 0.05, 0.32) + 0.02 * noise(20 * x, 20 * z)), ASH);
      for (let k = 0; k < 6; k++) {
        const turn = (k * 2 * Math.PI) / 6 + 0.4;
        const foot: Vec = [0.24 * Math.cos(turn), 0.02, 0.24 * Math.sin(turn)];
        take(0.9 * rod(fx, fy, fz, foot, [-0.05 * Math.cos(turn), 0.42 + 0.04 * Math.sin(3 * k), -0.05 * Math.sin(turn)], 0.036), WOOD);
      }
    }
    const [lx, ly, lz] = [x - LOG_AT[0], y - LOG_FOOT, z - LOG_AT[2]];
    take(
      0.85 *
        (Math.max(rod(lx, ly, lz, [-0.6, 0.12, 0.16], [0.75, 0.13, -0.14], 0.135), Math.abs(lx) - 0.55) +
          0.014 * noise(4 * lx, 24 * (ly + lz))),
      WOOD,
    );
    const [body, neck] = guitar(lx + 0.02, ly, lz + 0.46);
    take(0.85 * body, GUITAR);
    take(0.85 * neck, NECK);
    const [mx, my, mz] = [x - MUG_AT[0], y - MUG_FOOT, z - MUG_AT[2]];
    const wide = Math.hypot(mx, mz);
    take(0.9 * Math.max(wide - 0.075, my - 0.15, -wide + 0.06 - 9 * Math.max(0, 0.03 - my)), MUG);
    take(Math.hypot(Math.hypot(mx + 0.09, my - 0.08) - 0.04, mz) - 0.01, MUG);
  }
  return { far, what };
}

const inPane = ([x, y]: Vec, n: Vec) => {
  const [u, v] = [x - CARAVAN_AT[0], y - CARAVAN_FOOT - 0.98];
  return n[2] < -0.7 && Math.abs(v) < 0.14 && Math.abs(u + 0.38) < 0.27 && Math.abs(u + 0.38) > 0.015;
};

function colourOf(what: number, p: Vec, n: Vec): Vec {
  const [x, y, z] = p;
  switch (what) {
    case MESA:
      return mix([0.66, 0.3, 0.24], [0.96, 0.62, 0.42], 0.5 + 0.5 * Math.sin(6 * y + 2 * cloud(0.5 * x, y)));
    case CACTUS: {
      const [u, up] = [x - CACTUS_AT[0], y - CACTUS_FOOT];
      // somebody lives in there
      if (n[2] < -0.5 && Math.hypot(u, up - 1.52) < 0.075) return [0.1, 0.09, 0.1];
      const middle = u < -0.3 ? -0.51 : u > 0.28 ? 0.45 : 0;
      const rib = 0.5 - 0.5 * Math.cos(11 * Math.atan2(z - CACTUS_AT[2], u - middle));
      return mix([0.28, 0.5, 0.36], [0.62, 0.76, 0.5], 0.8 * rib + 0.2 * noise(20 * x, 40 * y));
    }
    case BLOSSOM:
      return [0.99, 0.88, 0.86];
    case CARAVAN: {
      if (inPane(p, n)) return [1, 0.8, 0.42];
      const [u, v] = [x - CARAVAN_AT[0], y - CARAVAN_FOOT];
      const door = Math.max(Math.abs(u - 0.47) - 0.2, Math.abs(v - 0.77) - 0.38);
      if (n[2] < -0.7 && Math.abs(door) < 0.012) return [0.3, 0.34, 0.36];
      if (n[2] < -0.7 && Math.abs(Math.max(Math.abs(u + 0.38) - 0.29, Math.abs(v - 0.98) - 0.16)) < 0.02) return [0.95, 0.93, 0.88];
      if (n[2] < -0.7 && Math.hypot(u - 0.47, v - 0.98) < 0.09) return [0.22, 0.28, 0.36];
      return v > 0.7 ? [0.97, 0.93, 0.84] : [0.42, 0.74, 0.7];
    }
    case CHROME:
      return [0.8, 0.82, 0.84];
    case TYRE:
      return [0.17, 0.16, 0.18];
    case STONE:
      return mix([0.42, 0.36, 0.38], [0.72, 0.64, 0.6], cloud(6 * x, 6 * y + 6 * z));
    case WOOD: {
      if (z < FIRE_AT[2] + 0.5 && Math.abs(x) < 0.5) return mix([0.42, 0.28, 0.2], [0.72, 0.52, 0.36], noise(24 * x, 9 * y + 20 * z));
      // the log is sawn off, and shows its rings
      if (Math.abs(n[0]) > 0.8)
        return mix([0.74, 0.54, 0.36], [0.94, 0.78, 0.56], 0.5 + 0.5 * Math.sin(150 * Math.hypot(y - LOG_FOOT - 0.12, z - LOG_AT[2])));
      return mix([0.38, 0.28, 0.24], [0.68, 0.54, 0.44], noise(5 * x, 40 * (y + z)));
    }
    case GUITAR: {
      const [u, v] = [x - LOG_AT[0] + 0.02 - 0.2 * (y - LOG_FOOT), y - LOG_FOOT];
      if (n[2] > -0.6) return [0.5, 0.24, 0.16];
      const hole = Math.hypot(u, v - 0.4);
      if (hole < 0.055) return [0.12, 0.08, 0.08];
      if (hole < 0.07 || (Math.abs(v - 0.17) < 0.014 && Math.abs(u) < 0.07)) return [0.36, 0.18, 0.12];
      return mix([0.86, 0.5, 0.24], [0.99, 0.74, 0.42], noise(50 * u, 3 * v));
    }
    case NECK:
      return [0.42, 0.24, 0.17];
    case MUG:
      return y - MUG_FOOT > 0.135 ? [0.2, 0.3, 0.5] : [0.93, 0.95, 0.97];
    case ASH:
      return mix([0.2, 0.18, 0.2], [0.5, 0.46, 0.46], noise(30 * x, 30 * z));
    default: {
      const ripple = 0.5 + 0.5 * Math.sin(15 * z + 5 * cloud(1.4 * x, 1.4 * z));
      return mix([0.82, 0.56, 0.38], [0.97, 0.79, 0.56], 0.55 * ripple + 0.45 * noise(36 * x, 36 * z));
    }
  }
}

export const camp: Scene = {
  look,
  colourOf,
  glows: (what, p, n) => what === CARAVAN && inPane(p, n),
  horizon: { colour: [0.62, 0.42, 0.34], normal: [0, 1, 0], reach: 0.14 },
  roughen(what, [x, , z], n) {
    if (what !== SAND) return;
    const grain = (u: number, v: number) => 0.5 * Math.sin(15 * v + 5 * cloud(1.4 * u, 1.4 * v)) + 0.4 * noise(30 * u, 30 * v);
    n[0] += 0.1 * (grain(x, z) - grain(x + 0.03, z));
    n[2] += 0.32 * (grain(x, z) - grain(x, z + 0.05)) * clamp(1.4 - 0.1 * z, 0, 1);
  },
};
