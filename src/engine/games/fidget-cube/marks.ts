/** What is pressed, in a block's second colour, and plates, in its third; places go from -1 to 1 on a side. */
export type Mark = { ink: 1 | 2; corners: readonly (readonly [u: number, v: number])[] };

const round = (u: number, v: number, r: number, ink: Mark['ink'] = 1): Mark => ({
  ink,
  corners: Array.from({ length: 16 }, (_, n) => [u + r * Math.cos((n * Math.PI) / 8), v + r * Math.sin((n * Math.PI) / 8)] as const),
});
const box = (u: number, v: number, wide: number, high: number, ink: Mark['ink'] = 1): Mark => ({
  ink,
  corners: [
    [u - wide, v - high],
    [u + wide, v - high],
    [u + wide, v + high],
    [u - wide, v + high],
  ],
});
const star = (points: number, far: number, near: number): Mark => ({
  ink: 2,
  corners: Array.from({ length: 2 * points }, (_, n) => {
    const [turn, r] = [(n * Math.PI) / points, n % 2 ? near : far];
    return [r * Math.cos(turn), r * Math.sin(turn)] as const;
  }),
});

const SMALL = 0.14;
/** What a side will have on it, in each of its three kinds: drawn flat, while one can still choose. In the order of the petals. */
export const MARKS: readonly (readonly (readonly Mark[])[])[] = [
  [
    [round(-0.4, -0.4, SMALL), round(0.4, -0.4, SMALL), round(0, 0, SMALL), round(-0.4, 0.4, SMALL), round(0.4, 0.4, SMALL)],
    [
      box(0, 0, SMALL, SMALL),
      box(-0.42, 0, SMALL, SMALL),
      box(0.42, 0, SMALL, SMALL),
      box(0, -0.42, SMALL, SMALL),
      box(0, 0.42, SMALL, SMALL),
    ],
    [0, 1, 2, 3, 4].map((n) => round(0.4 * Math.cos(1.257 * n), 0.4 * Math.sin(1.257 * n), SMALL)),
  ],
  [
    [round(0, 0, 0.5, 2), round(0.3, -0.2, 0.1)],
    [star(9, 0.52, 0.42), round(0.2, -0.15, 0.1)],
    [star(4, 0.56, 0.22), round(0.2, 0, 0.1)],
  ],
  [
    [box(-0.24, 0, 0.17, 0.4), box(0.24, 0, 0.17, 0.4)],
    [box(0, 0, 0.42, 0.4)],
    [box(-0.34, 0, 0.1, 0.4), box(0, 0, 0.1, 0.4), box(0.34, 0, 0.1, 0.4)],
  ],
  [
    [box(0, 0, 0.34, 0.5, 2), box(0, 0.04, 0.22, 0.38)],
    [box(0, 0, 0.34, 0.5, 2), box(0, 0.22, 0.2, 0.18)],
    [box(0, 0, 0.34, 0.5, 2), box(0, 0, 0.1, 0.42)],
  ],
];
