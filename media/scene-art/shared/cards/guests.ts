import { type Brush, disc, leaf } from './clay';

/** In each suit somebody has settled on one card. One finds them late, if ever. */
export const GUESTS: readonly { rank: number; paint(brush: Brush): void }[] = [
  /** A ladybird. */
  {
    rank: 2,
    paint({ clay, flat, line }) {
      line('M59.6 50.2l-1.6 -2.4M62.6 49.6l.6 -2.8', 0.5, '#1C1418');
      clay(disc(61, 51.6, 2.2, 1.9), '#1C1418', { thick: 0.5 });
      clay(disc(61.6, 55, 3.7, 4), '#F0762E', { thick: 0.9, shine: 2 });
      line('M61.2 51.4L62 58.8', 0.5, '#1C1418');
      for (const [x, y] of [
        [59.8, 53.8],
        [60.2, 56.8],
        [63.4, 53.4],
        [64, 56.4],
      ] as const)
        flat(disc(x, y, 0.75), '#1C1418');
    },
  },
  /** A spider on her thread. */
  {
    rank: 3,
    paint({ clay, line }) {
      line('M84 31V74', 0.45, '#6E6478', 0.85);
      for (const side of [-1, 1])
        for (const [up, out] of [
          [-3, 5],
          [-1, 6],
          [1.4, 6],
          [3.4, 4.6],
        ] as const)
          line(`M84 78L${84 + side * out * 0.7} ${77.2 + up * 1.3}L${84 + side * out * 1.15} ${80 + up * 1.1}`, 0.6, '#64506A');
      clay(disc(84, 78, 3.9, 4.2), '#7A6084', { thick: 1, shine: 2 });
      for (const x of [82.5, 85.5]) {
        clay(disc(x, 78.8, 1.4), '#FFFFFF', { thick: 0.2 });
        clay(disc(x, 79.2, 0.65), '#17131A', { thick: 0.1 });
      }
    },
  },
  /** A kite that got away. */
  {
    rank: 2,
    paint({ clay, line }) {
      line('M50 82C54 92 64 84 70 90S80 98 90 88', 0.8, '#8A4A1E', 0.9);
      for (const [x, y, turn, colour] of [
        [60.4, 87.6, 14, '#3F8F86'],
        [70.4, 90.4, 40, '#E9B64E'],
        [79.6, 93.6, -8, '#3F8F86'],
      ] as const)
        for (const side of [-1, 1]) clay(leaf(x, y, 6, turn + 90 + side * 78), colour, { thick: 0.7 });
    },
  },
  /** A snail that has all day. */
  {
    rank: 3,
    paint({ clay, line }) {
      line('M56.6 47.6l2 -3.4M58.4 48l3.2 -2.6', 0.5, '#B98A5A');
      clay('M42 52.6C46 50 52 51.4 55 48C56.6 45.6 60 46.6 59.6 49.2C58.8 53.4 50 54.4 42 52.6Z', '#D9B48A', { thick: 0.7 });
      clay(disc(49.6, 47.6, 4.4), '#C9763E', { thick: 1, shine: 1.6 });
      line('M49.6 47.6c1 -1.4 2.4 0 1.6 1.4s-3.6 1 -3.8 -1s2 -3.6 4 -2.8', 0.6, '#7E3C1C', 0.9);
    },
  },
];
