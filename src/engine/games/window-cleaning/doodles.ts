import { type Coat, rub } from '../../shared/wiping/coat';
import { DIRT } from './stuff';

export type Doodle = 'smile' | 'heart' | 'star' | 'fish' | 'boat' | 'house';

type Stroke = readonly (readonly [x: number, y: number])[];

const arc = (x: number, y: number, rx: number, ry: number, from: number, to: number): Stroke =>
  Array.from({ length: 15 }, (_, n) => {
    const turn = from + ((to - from) * n) / 14;
    return [x + rx * Math.cos(turn), y + ry * Math.sin(turn)];
  });

const ROUND = 2 * Math.PI;

/** What a finger once drew in the dirt, in units of half its size. */
const DOODLES: Record<Doodle, readonly Stroke[]> = {
  smile: [
    arc(0, 0, 1, 1, -1.4, ROUND - 1.3),
    [
      [-0.34, -0.4],
      [-0.35, -0.14],
    ],
    [
      [0.34, -0.42],
      [0.34, -0.14],
    ],
    arc(0, 0.08, 0.52, 0.46, 0.25, 2.9),
  ],
  heart: [
    [
      [0, -0.42],
      ...arc(-0.46, -0.4, 0.46, 0.46, -0.1, -2.9),
      [-0.86, -0.05],
      [0, 0.95],
      [0.84, -0.02],
      ...arc(0.46, -0.4, 0.46, 0.46, -0.2, -3),
    ],
  ],
  star: [Array.from({ length: 6 }, (_, n) => [Math.sin(((2 * n) % 5) * 1.2566), -Math.cos(((2 * n) % 5) * 1.2566)] as const)],
  fish: [
    [[1.1, -0.45], ...arc(0.1, 0, 0.9, 0.55, 0.5, ROUND - 0.5), [1.1, 0.5], [1.08, -0.4]],
    [
      [-0.42, -0.16],
      [-0.4, -0.1],
    ],
  ],
  boat: [
    [
      [-1, 0.35],
      [1, 0.32],
      [0.6, 0.85],
      [-0.62, 0.86],
      [-1, 0.35],
    ],
    [
      [0, 0.34],
      [0.02, -1],
      [0.72, 0.06],
      [0.05, 0.1],
    ],
  ],
  house: [
    [
      [-0.7, 0.9],
      [-0.72, -0.1],
      [0, -0.9],
      [0.74, -0.08],
      [0.7, 0.9],
      [-0.7, 0.88],
    ],
    [
      [-0.16, 0.88],
      [-0.16, 0.3],
      [0.2, 0.3],
      [0.2, 0.86],
    ],
  ],
};

/** Draws it in the dirt, where a child would reach. */
export function doodle(coat: Coat, what: Doodle, width: number, height: number) {
  const size = 0.13 * width;
  const [x, y] = [0.3 * width, 0.3 * height];
  for (const stroke of DOODLES[what]) {
    for (let n = 1; n < stroke.length; n++) {
      const [from, to] = [stroke[n - 1], stroke[n]];
      const way = { x1: x + size * from[0], y1: y + size * from[1], x2: x + size * to[0], y2: y + size * to[1] };
      rub(coat, DIRT, way, 0.017 * width, 40, 0.9);
    }
  }
}
