import { clamp } from '@/kit/numbers/random';

// Every game shares a small room for what it keeps: a point takes five letters.

export const LETTERS = '0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz-_';
/** An even number: the middle has a place of its own. */
const FINE = LETTERS.length ** 2 - 2;
const COARSE = LETTERS.length - 1;

/** The largest place, to either side of 0, and the largest half width. */
export type Range = { reach: number; width: number };

const part = (value: number, steps: number) => Math.round(clamp(value, 0, 1) * steps);

/** The points that a line can do without: those within `slack` of the straight way between others. */
export function thinned(points: readonly number[], slack: number): number[] {
  const kept = new Set([0, points.length - 3]);
  const spans = [[0, points.length - 3]];
  for (let span = spans.pop(); span; span = spans.pop()) {
    const [from, to] = span;
    const [dx, dy, dw] = [0, 1, 2].map((of) => points[to + of] - points[from + of]);
    const length = dx * dx + dy * dy;
    let [farthest, at] = [slack, -1];
    for (let i = from + 3; i < to; i += 3) {
      const [x, y] = [points[i] - points[from], points[i + 1] - points[from + 1]];
      const t = length > 0 ? clamp((x * dx + y * dy) / length, 0, 1) : 0;
      const far = Math.hypot(x - t * dx, y - t * dy) + Math.abs(points[i + 2] - points[from + 2] - t * dw) / 2;
      if (far > farthest) [farthest, at] = [far, i];
    }
    if (at < 0) continue;
    kept.add(at);
    spans.push([from, at], [at, to]);
  }
  return points.filter((_, i) => kept.has(i - (i % 3)));
}

/** Writes a line's points as a short text. */
export function write(points: readonly number[], { reach, width }: Range) {
  let text = '';
  points.forEach((value, i) => {
    const fine = part((value / reach + 1) / 2, FINE);
    text += i % 3 === 2 ? LETTERS[part(value / width, COARSE)] : LETTERS[fine >> 6] + LETTERS[fine & 63];
  });
  return text;
}

export function read(text: string, { reach, width }: Range) {
  const at = (i: number) => Math.max(0, LETTERS.indexOf(text[i]));
  const points: number[] = [];
  for (let i = 0; i + 5 <= text.length; i += 5) {
    for (const of of [0, 2]) points.push((((at(i + of) << 6) + at(i + of + 1)) / FINE) * 2 * reach - reach);
    points.push((at(i + 4) / COARSE) * width);
  }
  return points;
}
