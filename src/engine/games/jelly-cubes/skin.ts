import type { SkPoint } from '@shopify/react-native-skia';
import type { SoftPoint } from '../../shared/soft/soft';

/** A net over a cube that bends with its edge: what is painted on the cube at rest is stretched along. */
export type Net = {
  /** How many lines it has each way. */
  lines: number;
  /** Where each corner of the net is on the cube at rest, in half edges from its middle. */
  at: SkPoint[];
  triangles: number[];
  /** How far along the cube each line is, from 0 to 1; the outermost lie beyond, for its top and its sides. */
  places: number[];
  /** The share of each of a side's five points in a place along it. */
  shares: number[][];
};

const BEYOND = 0.32;

/** Along a curve through all five points, straight on beyond the ends. */
function sharesAt(at: number) {
  if (at < 0) return [1 - 4 * at, 4 * at, 0, 0, 0];
  if (at > 1) return [0, 0, 0, 4 * (1 - at), 4 * at - 3];
  const share = [0, 0, 0, 0, 0];
  const from = Math.min(3, Math.floor(4 * at));
  const t = 4 * at - from;
  const add = (point: number, part: number) => {
    if (point >= 0 && point < 5) share[point] += part;
    else {
      const [end, before] = point < 0 ? [0, 1] : [4, 3];
      share[end] += 2 * part;
      share[before] -= part;
    }
  };
  add(from - 1, 0.5 * (-t + 2 * t * t - t * t * t));
  add(from, 0.5 * (2 - 5 * t * t + 3 * t * t * t));
  add(from + 1, 0.5 * (t + 4 * t * t - 3 * t * t * t));
  add(from + 2, 0.5 * (t * t * t - t * t));
  return share;
}

export function newNet(inner: number): Net {
  const lines = inner + 3;
  const places = Array.from({ length: lines }, (_, i) => (i === 0 ? -BEYOND : i === lines - 1 ? 1 + BEYOND : (i - 1) / inner));
  const at: SkPoint[] = [];
  const triangles: number[] = [];
  for (let row = 0; row < lines; row++) {
    for (let column = 0; column < lines; column++) {
      at.push({ x: 2 * places[column] - 1, y: 2 * places[row] - 1 });
      if (row === lines - 1 || column === lines - 1) continue;
      const corner = row * lines + column;
      triangles.push(corner, corner + 1, corner + lines, corner + 1, corner + lines + 1, corner + lines);
    }
  }
  return { lines, at, triangles, places, shares: places.map(sharesAt) };
}

/** Where the corners of the net are on a cube as it is now: spanned between its four sides. */
export function spanNet({ lines, places, shares }: Net, points: readonly SoftPoint[]) {
  'worklet';
  const [a, b, c, d] = [points[0], points[4], points[8], points[12]];
  const sides: number[] = []; // of each place: top, bottom, left, right
  for (const share of shares) {
    let tx = 0;
    let ty = 0;
    let bx = 0;
    let by = 0;
    let lx = 0;
    let ly = 0;
    let rx = 0;
    let ry = 0;
    for (let k = 0; k < 5; k++) {
      const part = share[k];
      if (part === 0) continue;
      const top = points[k];
      const right = points[4 + k];
      const bottom = points[12 - k];
      const left = points[(16 - k) % 16];
      tx += top.x * part;
      ty += top.y * part;
      bx += bottom.x * part;
      by += bottom.y * part;
      lx += left.x * part;
      ly += left.y * part;
      rx += right.x * part;
      ry += right.y * part;
    }
    sides.push(tx, ty, bx, by, lx, ly, rx, ry);
  }
  const net: SkPoint[] = [];
  for (let row = 0; row < lines; row++) {
    const v = places[row];
    const down = 8 * row + 4;
    for (let column = 0; column < lines; column++) {
      const u = places[column];
      const across = 8 * column;
      const [ua, va] = [1 - u, 1 - v];
      net.push({
        x:
          sides[across] * va +
          sides[across + 2] * v +
          sides[down] * ua +
          sides[down + 2] * u -
          (a.x * ua + b.x * u) * va -
          (d.x * ua + c.x * u) * v,
        y:
          sides[across + 1] * va +
          sides[across + 3] * v +
          sides[down + 1] * ua +
          sides[down + 3] * u -
          (a.y * ua + b.y * u) * va -
          (d.y * ua + c.y * u) * v,
      });
    }
  }
  return net;
}
