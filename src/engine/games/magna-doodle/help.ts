/*
 * Makes ready marks for the board, as flat lists of x, y and half width: a face whose size and
 * place follow from a number, and what a guest still lacks.
 */
import { hash01 } from '@/kit/numbers/random';
import { GUESTS } from './guests';
import type { Mark } from './marks';

const arc = (x: number, y: number, radius: number, from: number, to: number, half: number) => {
  const points: number[] = [];
  for (let n = 0; n <= 24; n++) {
    const turn = from + ((to - from) * n) / 24;
    points.push(x + radius * Math.cos(turn), y + radius * Math.sin(turn), half);
  }
  return points;
};

/** A smiling face, each time at another place. */
export function face(chance: number): Mark[] {
  // With hash01 between 0 and 1, the radius is 34 to 64 and the middle stays far enough inside for
  // the whole face to fit.
  const radius = 34 + 30 * hash01(chance + 0.5);
  const [x, y] = [70 + 180 * hash01(chance), 80 + 240 * hash01(chance + 0.2)];
  // The outline turns 6.4, a little over a full circle, so that it closes.
  const parts = [
    arc(x, y, radius, -1.5, 4.9, 4),
    [x - 0.34 * radius, y - 0.25 * radius, 5],
    [x + 0.34 * radius, y - 0.25 * radius, 5],
    arc(x, y, 0.55 * radius, 0.5, 2.64, 3.5),
  ];
  return parts.map((points, n) => ({ what: 'pen', points, more: n > 0 }));
}

/** All that a guest lacks. */
export function gift(guest: number): Mark[] {
  const { wish, bare } = GUESTS[guest];
  if (!wish) return [{ what: 'magnet', guest, points: bare.flatMap(([x, y]) => [x, y, 8]) }];
  return wish.gift.map((way) => ({ what: 'pen', points: way.flatMap(([x, y]) => [x, y, way.length > 1 ? 4 : 7]) }));
}
