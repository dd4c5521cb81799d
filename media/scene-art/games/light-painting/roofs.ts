import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { cloud, noise } from '../../noise';
import { ball, blend, box, type Found, mix, rod, type Scene, type Vec } from './march';

const TILES = 0;
const RIDGE = 1;
const BRICK = 2;
const POT = 3;
const DORMER = 4;
const HOUSE = 5;
const SLATE = 6;
const TOWER = 7;
const SPIRE = 8;
const NEST = 9;
const FUR = 10;

/** We sit on a roof; its ridge lies across, so high and so far away. */
const TOP = 0.75;
const FAR = 4;
const STEEP = 0.55;
const slope = (z: number) => TOP - STEEP * Math.abs(z - FAR);

const CHIMNEY_AT: Vec = [1.18, 0, 4.3];
const DORMER_AT: Vec = [-0.98, 0, 3];
const TOWER_AT: Vec = [-2.75, 0, 14];
/** Across the street: right, how high the eaves are, and half the width. */
const HOUSES = [
  [-3.4, 0.75, 1],
  [-1.35, 0.35, 0.95],
  [0.55, 0.95, 0.85],
  [2.3, 0.45, 0.8],
  [4, 1.05, 0.9],
] as const;

/** Round tiles in rows, each row on the next. */
function tiles(x: number, z: number) {
  const row = (FAR - z) / 0.3;
  const n = Math.floor(row);
  const across = x / 0.2 + 0.5 * (n % 2);
  const round = Math.sqrt(clamp(1 - (2 * (across - Math.floor(across)) - 1) ** 2, 0, 1));
  return 0.045 * (row - n) + 0.04 * round + 0.012 * noise(3 * Math.floor(across), 5 * n);
}

function look(x: number, y: number, z: number): Found {
  let far = 0.6 * (y - slope(z) - (z < FAR ? tiles(x, z) : 0));
  let what = TILES;
  const take = (distance: number, matter: number) => {
    if (distance >= far) return;
    far = distance;
    what = matter;
  };
  if (z < 6) {
    const cap = Math.abs(x / 0.36 - Math.round(x / 0.36));
    take(0.8 * (Math.hypot(y - TOP - 0.02, z - FAR) - 0.085 - 0.022 * smoothstep(0.38, 0.46, cap)), RIDGE);
    const [cx, cy, cz] = [x - CHIMNEY_AT[0], y, z - CHIMNEY_AT[2]];
    const joint = 0.008 * smoothstep(0.012, 0.004, Math.abs(cy / 0.085 - Math.round(cy / 0.085)) * 0.085);
    take(0.9 * (box(cx, cy - 1.1, cz, 0.29, 0.8, 0.22, 0.015) + joint), BRICK);
    take(box(cx, cy - 1.9, cz, 0.35, 0.045, 0.28, 0.015), BRICK);
    for (const at of [-0.14, 0.14]) {
      const r = Math.hypot(cx - at, cz);
      const high = at < 0 ? 2.28 : 2.2;
      take(0.9 * Math.max(r - lerp(0.1, 0.075, clamp((cy - 1.9) / 0.35, 0, 1)), cy - high, 1.8 - cy), POT);
      take(0.9 * Math.max(r - 0.1, Math.abs(cy - high) - 0.022), POT);
    }
    // a pair of storks will be back in spring
    const nest = Math.hypot(cx + 0.14, cz);
    const twigs = 0.05 * noise(26 * cx, 60 * cy + 18 * cz);
    take(0.6 * (Math.max(ball(cx + 0.14, cy - 2.36, cz, 0.27, 0.12, 0.27), -ball(cx + 0.14, cy - 2.5, cz, 0.2, 0.1, 0.2)) + twigs), NEST);
    if (nest < 0.3) for (const side of [-0.06, 0.05]) take(ball(cx + 0.14 - side, cy - 2.45, cz + 0.03, 0.055, 0.075, 0.055), DORMER);
    const [dx, dy, dz] = [x - DORMER_AT[0], y, z - DORMER_AT[2]];
    take(0.9 * box(dx, dy - 0.2, dz + 0.05, 0.32, 0.38, 0.42, 0.01), DORMER);
    const gable = 0.66 * Math.abs(dx) + 0.75 * (dy - 0.88);
    take(0.85 * Math.max(gable, -gable - 0.09, Math.abs(dz + 0.05) - 0.5, 0.48 - dy), RIDGE);
    take(0.85 * Math.max(gable + 0.05, 0.5 - dy, Math.abs(dz + 0.05) - 0.42), DORMER);
  }
  if (z > 7) {
    for (const [at, eaves, wide] of HOUSES) {
      const [hx, hz] = [x - at, z - 10];
      take(0.9 * Math.max(Math.abs(hx) - wide, Math.abs(hz) - 1, 0.62 * Math.abs(hx) + 0.78 * (y - eaves) - 0.62 * wide), HOUSE);
      const roof = 0.62 * Math.abs(hx) + 0.78 * (y - eaves - 0.1) - 0.62 * wide;
      take(0.85 * Math.max(roof, -roof - 0.1, Math.abs(hz) - 1.1, Math.abs(hx) - wide - 0.12), SLATE);
    }
    const [tx, tz] = [x - TOWER_AT[0], z - TOWER_AT[2]];
    take(0.9 * box(tx, y - 1.4, tz, 0.62, 2.1, 0.62, 0.02), TOWER);
    take(box(tx, y - 3.52, tz, 0.7, 0.06, 0.7, 0.02), TOWER);
    take(0.7 * Math.max(Math.max(Math.abs(tx), Math.abs(tz)) - 0.66 * clamp((5.3 - y) / 1.75, 0, 1) ** 1.25, 3.55 - y, y - 5.3), SPIRE);
    take(ball(tx, y - 5.36, tz, 0.08), POT);
  }
  return { far, what };
}

/** A lit window in a wall: how far from its middle. */
const paneIn = (u: number, v: number, wide: number, high: number) =>
  Math.abs(u) < wide && Math.abs(v) < high && Math.abs(u) > 0.06 * wide && Math.abs(v + 0.2 * high) > 0.05 * high;

function inPane(what: number, [x, y]: Vec, n: Vec) {
  if (n[2] > -0.5) return false;
  if (what === DORMER) return paneIn(x - DORMER_AT[0], y - 0.32, 0.19, 0.17);
  if (what === TOWER) return Math.hypot(x - TOWER_AT[0], y - 2.85) < 0.4;
  if (what !== HOUSE) return false;
  const at = HOUSES.findIndex(([left, , wide]) => Math.abs(x - left) < wide);
  if (at < 0) return false;
  const [left, eaves] = HOUSES[at];
  const column = Math.round((x - left) / 0.52);
  const row = Math.round((y - eaves + 0.12) / 0.62);
  const lit = row === 1 ? column === 0 : noise(7 * at + 3 * column, 5 * row + 0.5) > 0.5;
  return lit && Math.abs(column) < 2 && row < 2 && paneIn(x - left - 0.52 * column, y - eaves + 0.12 - 0.62 * row, 0.13, 0.18);
}

const WALLS: Vec[] = [
  [0.93, 0.74, 0.6],
  [0.72, 0.82, 0.78],
  [0.96, 0.88, 0.7],
  [0.86, 0.66, 0.66],
  [0.78, 0.8, 0.88],
];

function colourOf(what: number, p: Vec, n: Vec): Vec {
  const [x, y, z] = p;
  if (inPane(what, p, n)) {
    if (what !== TOWER) return [1, 0.8, 0.42];
    // twenty to two
    const [u, v] = [x - TOWER_AT[0], y - 2.85];
    const hand = (a: number, b: number, long: number) => a * u + b * v > 0 && a * u + b * v < long && Math.abs(a * v - b * u) < 0.028;
    const hour = Math.abs((((Math.atan2(v, u) * 6) / Math.PI + 12.5) % 1) - 0.5) < 0.07 && Math.hypot(u, v) > 0.3;
    return hand(0.77, 0.64, 0.2) || hand(-0.87, -0.5, 0.29) || hour ? [0.2, 0.2, 0.3] : [1, 0.94, 0.76];
  }
  switch (what) {
    case RIDGE:
      return mix([0.72, 0.34, 0.27], [0.9, 0.52, 0.38], noise(5 * x, 9 * z + 5 * y));
    case BRICK: {
      const row = Math.round(y / 0.085);
      const brick = noise(3 * Math.floor(x / 0.2 + 0.5 * (row % 2)) + 0.5, 7 * row + 0.5);
      return mix([0.55, 0.27, 0.24], [0.86, 0.5, 0.38], brick);
    }
    case POT:
      return y > 5 ? [0.98, 0.8, 0.4] : [0.88, 0.56, 0.4];
    case DORMER:
      return y > 2 ? [0.98, 0.96, 0.9] : mix([0.86, 0.84, 0.8], [0.99, 0.97, 0.92], noise(3 * x, 40 * y));
    case HOUSE:
      return WALLS[
        Math.max(
          0,
          HOUSES.findIndex(([left, , wide]) => Math.abs(x - left) < wide + 0.01),
        )
      ];
    case SLATE:
      return mix([0.34, 0.36, 0.48], [0.5, 0.5, 0.6], Math.abs(Math.sin(14 * z + 9 * y)));
    case TOWER:
      return mix([0.7, 0.64, 0.58], [0.92, 0.86, 0.76], noise(4 * x, 7 * y));
    case SPIRE:
      return mix([0.3, 0.5, 0.5], [0.5, 0.7, 0.66], cloud(4 * x, 3 * y));
    case NEST:
      return mix([0.4, 0.3, 0.22], [0.78, 0.62, 0.44], noise(30 * x, 50 * y + 20 * z));
    case FUR:
      return furOf(p, n);
    default: {
      const row = Math.floor((FAR - z) / 0.3);
      const tile = noise(3 * Math.floor(x / 0.2 + 0.5 * (row % 2)) + 0.5, 7 * row + 0.5);
      const moss = smoothstep(0.56, 0.72, cloud(1.5 * x + 8, 2 * z));
      return mix(mix([0.62, 0.29, 0.25], [0.93, 0.56, 0.4], tile), [0.5, 0.56, 0.32], 0.7 * moss);
    }
  }
}

export const roofs: Scene = {
  look,
  colourOf,
  glows: inPane,
  horizon: { colour: [0.3, 0.3, 0.4], normal: [0, 1, 0], reach: 0.14 },
  roughen(what, [x, , z], n) {
    if (what !== TILES) return;
    const grain = (at: number) => noise(34 * x + at, 34 * z);
    n[0] += 0.07 * (grain(0) - grain(0.7));
    n[2] += 0.07 * (grain(0) - grain(1.1));
  },
};

/** A cat in three poses beside each other: it sits, and takes one step and the next. They look to the left, where the moon is. */
const POSES = [-0.62, 0, 0.62];
const CAT_UP = 0.9;
const CAT_FAR = 3;

function walks(x: number, y: number, z: number, stride: number) {
  let far = ball(x, y - 0.2, z, 0.17, 0.068, 0.062);
  far = blend(far, ball(x + 0.12, y - 0.205, z, 0.075, 0.07, 0.06), 0.04);
  far = blend(far, ball(x + 0.235, y - 0.285, z, 0.06, 0.053, 0.053), 0.05);
  for (const [at, side, way] of [
    [-0.12, -1, 1],
    [-0.12, 1, -1],
    [0.13, -1, -1],
    [0.13, 1, 1],
  ]) {
    const foot = at + 0.06 * way * stride;
    const lifted = way * stride > 0 ? 0.02 : 0;
    far = blend(far, rod(x, y, z, [-at, 0.17, 0.03 * side], [-foot, 0.02 + lifted, 0.034 * side], 0.021), 0.02);
  }
  const tail = Math.min(rod(x, y, z, [0.15, 0.22, 0], [0.25, 0.32, 0], 0.018), rod(x, y, z, [0.25, 0.32, 0], [0.235, 0.45, 0], 0.016));
  return blend(far, tail, 0.03);
}

function sits(x: number, y: number, z: number) {
  let far = blend(ball(x - 0.01, y - 0.12, z, 0.105, 0.125, 0.09), ball(x + 0.04, y - 0.2, z, 0.07, 0.1, 0.07), 0.05);
  far = blend(far, ball(x + 0.07, y - 0.335, z, 0.064, 0.057, 0.056), 0.03);
  far = blend(far, rod(x, y, z, [-0.07, 0.17, -0.03], [-0.085, 0.015, -0.035], 0.02), 0.03);
  const tail = Math.min(
    rod(x, y, z, [0.08, 0.03, 0], [0.2, 0.02, -0.03], 0.02),
    rod(x, y, z, [0.2, 0.02, -0.03], [0.27, 0.07, -0.03], 0.018),
  );
  return blend(far, tail, 0.03);
}

const HEADS = [
  [-0.07, 0.335],
  [-0.235, 0.285],
  [-0.235, 0.285],
] as const;

function lookAtCats(px: number, py: number, pz: number): Found {
  const pose = px < -0.31 ? 0 : px < 0.31 ? 1 : 2;
  const [x, y, z] = [px - POSES[pose], py - CAT_UP, pz - CAT_FAR];
  let far = pose === 0 ? sits(x, y, z) : walks(x, y, z, pose === 1 ? 1 : 0.1);
  const [headX, headY] = HEADS[pose];
  for (const side of [-1, 1]) {
    const [ex, ey, ez] = [x - headX - 0.012, y - headY - 0.055, z - 0.034 * side];
    far = Math.min(far, 0.8 * Math.max(Math.hypot(ex, ez) - 0.026 * clamp((0.042 - ey) / 0.06, 0, 1), -ey - 0.02, ey - 0.042));
  }
  return { far: 0.8 * far, what: FUR };
}

/** White, with grey patches and a pink nose. */
function furOf([px, py, pz]: Vec, n: Vec): Vec {
  const pose = px < -0.31 ? 0 : px < 0.31 ? 1 : 2;
  const [x, y] = [px - POSES[pose], py - CAT_UP];
  const [headX, headY] = HEADS[pose];
  const [u, v] = [x - headX, y - headY];
  if (Math.hypot(u + 0.06, v + 0.006) < 0.014) return [0.95, 0.55, 0.55];
  if (n[2] < -0.2 && Math.hypot(u + 0.03, v - 0.012) < 0.011) return [0.16, 0.2, 0.16];
  const grey = smoothstep(0.5, 0.56, cloud(7 * x + 3 * n[1], 7 * y + 2 * pz)) * smoothstep(0.06, 0.12, y);
  return mix([0.99, 0.96, 0.92], [0.5, 0.48, 0.54], Math.max(grey, smoothstep(0.02, 0.05, v) * smoothstep(-0.03, 0.01, u)));
}

export const cats: Scene = { look: lookAtCats, colourOf, glows: () => false, roughen: () => {} };
