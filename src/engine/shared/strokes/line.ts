import { clamp, lerp } from '@/kit/numbers/random';

/** A line as the hand drew it. Its unit is up to the game. */
export type Line = {
  /** x, y and half the width of each point, one after another. The last point is always where the finger is. */
  points: number[];
  /** Units a second, evened out. */
  speed: number;
};

export type Pen = {
  /** The least way between two points that are kept. */
  gap: number;
  /** Half the width of a slow line, of a quick one, and the speed that counts as quick. */
  slow: number;
  quick: number;
  quickSpeed: number;
};

export const startLine = (x: number, y: number, { slow, quick }: Pen): Line => {
  'worklet';
  return { points: [x, y, (slow + quick) / 2], speed: 0 };
};

/**
 * Leads a line on to the finger. Each point is evened out when the next one has come, so the line is smooth and its tip never lags.
 * The width follows the pen's pressure, from 0 to 1, where there is one, and the speed elsewhere.
 */
export function growLine(line: Line, x: number, y: number, dt: number, { gap, slow, quick, quickSpeed }: Pen, pressure?: number) {
  'worklet';
  const { points } = line;
  const tip = points.length - 3;
  const way = Math.hypot(x - points[tip], y - points[tip + 1]);
  line.speed = lerp(line.speed, way / Math.max(dt, 0.004), 0.25);
  const wanted = lerp(slow, quick, pressure === undefined ? clamp(line.speed / quickSpeed, 0, 1) : 1 - pressure);
  const width = lerp(points[tip + 2], wanted, clamp(way / (12 * slow), 0, 1)); // it swells along the way, not in a step
  const last = tip - 3;
  if (last >= 0 && Math.hypot(x - points[last], y - points[last + 1]) < gap) {
    points[tip] = x;
    points[tip + 1] = y;
    return;
  }
  if (last >= 0) {
    const even = 0.5 * Math.min(1, (3 * gap) / way); // the few points of a quick hand are the curve itself
    points[tip] = lerp(points[tip], (points[last] + x) / 2, even);
    points[tip + 1] = lerp(points[tip + 1], (points[last + 1] + y) / 2, even);
  }
  points.push(x, y, width);
}

export function lengthOf(points: readonly number[]) {
  'worklet';
  let length = 0;
  for (let i = 3; i < points.length; i += 3) length += Math.hypot(points[i] - points[i - 3], points[i + 1] - points[i - 2]);
  return length;
}

function bend(a: number, b: number, c: number, d: number, t: number) {
  'worklet';
  return b + 0.5 * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
}

/** The same line with its points so far apart, on a curve through those that it had: a quick finger leaves few. */
export function evenly(points: readonly number[], gap: number) {
  'worklet';
  const last = points.length - 3;
  const even = [points[0], points[1], points[2]];
  let left = gap;
  for (let i = 0; i < last; i += 3) {
    const way = Math.hypot(points[i + 3] - points[i], points[i + 4] - points[i + 1]);
    const before = Math.max(0, i - 3);
    const after = Math.min(last, i + 6);
    for (; left <= way; left += gap) {
      const t = left / way;
      for (let of = 0; of < 3; of++) {
        even[even.length] = bend(points[before + of], points[i + of], points[i + 3 + of], points[after + of], t);
      }
    }
    left -= way;
  }
  // The end stays where the finger was, without a crumb of a step before it.
  if (even.length > 3 && gap - left < gap / 2) even.length -= 3;
  even.push(points[last], points[last + 1], points[last + 2]);
  return even;
}
