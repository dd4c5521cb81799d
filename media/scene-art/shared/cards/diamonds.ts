import { suitAt } from '@/engine/shared/cards/suits';
import { disc, type Guide } from './clay';
import {
  BLACK_HAIR,
  brows,
  type Courts,
  DARK_BROWS,
  ears,
  ermine,
  eyeballs,
  GOLD_HAIR,
  goldCrown,
  grin,
  head,
  LONG,
  lips,
  neck,
  ROUND,
  robe,
  SLIM,
  smile,
} from './features';

export const DIAMONDS: Courts = {
  /** Knows a short cut. */
  jack: {
    paint(brush, look) {
      neck(brush, look.skin);
      robe(brush, '#D9932F', 2, '#FBE2AC', SLIM);
      brush.clay('M28 116C30 106 36 102 40 102Q50 113 60 102C64 102 70 106 72 116L61 113L50 126L39 113Z', '#2F7A72', { thick: 1.4 });
      ears(brush, look.skin);
      head(brush, ROUND, look, { blush: 0.46 });
      for (const [x, y] of [
        [34, 79],
        [37.6, 81],
        [33.6, 83],
        [40, 79],
        [62, 81],
        [66, 79],
        [65.6, 83],
        [60, 78.4],
        [48, 79.4],
        [52.6, 80],
      ] as const)
        brush.flat(disc(x, y, 0.75), '#A85A30', 0.7);
      for (const side of [-1, 1]) {
        const x = 50 + side * 26;
        for (let i = 0; i < 5; i++) {
          const y = 80 + i * 8;
          brush.clay(disc(x + (i % 2 ? 1 : -1), y, 5 - i * 0.25, 5.4), '#CB9138', { thick: 1, shine: 0.6 });
          brush.locks(
            [
              [x - 4, y - 4, x - 3, y, x, y + 3, x + 2, y + 5],
              [x + 4, y - 4, x + 3, y, x, y + 3, x - 1, y + 5],
            ],
            GOLD_HAIR,
            26,
            0.6,
          );
        }
        brush.clay(disc(x, 119, 3, 2.4), '#CB3B3B', { thick: 0.8 });
      }
      brush.locks(
        [
          [50, 46, 40, 46, 29, 56, 25, 78],
          [50, 50, 44, 54, 36, 60, 28, 64],
        ],
        GOLD_HAIR,
        130,
        0.9,
      );
      brush.locks(
        [
          [50, 46, 60, 46, 71, 56, 75, 78],
          [50, 50, 56, 54, 64, 60, 72, 64],
        ],
        GOLD_HAIR,
        130,
        0.9,
      );
      const cap = 'M24 54C20 38 36 27 54 28C72 28 84 38 79 50C74 56 62 51 50 51C38 51 30 58 24 54Z';
      brush.clay(cap, '#B4401F', { thick: 2.4, shine: 0.6 });
      brush.clay(disc(55, 27.4, 2.6, 2.2), '#B4401F', { thick: 1 });
      brush.clay(suitAt(2, 36, 45, 10, 14), '#E9B64E', { thick: 0.9, shine: 2 });
      eyeballs(brush, look);
      brows(brush, look, GOLD_HAIR.slice(0, 2), { rise: 3.4, thick: 0.7, lift: 1 });
      grin(brush, look);
    },
  },
  /** Sings while she thinks. */
  queen: {
    paint(brush, look) {
      neck(brush, look.skin);
      robe(brush, '#2F7A72', 2, '#F2C25E', SLIM);
      for (let i = 0; i < 11; i++) {
        const angle = Math.PI * (0.08 + 0.084 * i);
        brush.clay(
          suitAt(2, 50 - Math.cos(angle) * 22, 103 + Math.sin(angle) * 15, 8, (angle * 180) / Math.PI - 90),
          i % 2 ? '#D8552B' : '#E9B64E',
          { thick: 0.9, shine: 1.8 },
        );
      }
      ears(brush, look.skin, 76);
      head(brush, ROUND, look, { cheeks: '#A8342C', blush: 0.38 });
      const wrap = 'M25 64C17 48 22 35 32 30C36 17 54 13 62 21C72 23 82 32 79 43C82 52 78 60 75 64C70 54 60 50 50 50C40 50 30 54 25 64Z';
      brush.clay(wrap, '#E0902E', { thick: 2.4, shine: 0.7 });
      brush.inside(wrap, () => {
        for (const [from, to] of [
          [24, 84],
          [20, 76],
          [17, 66],
          [30, 88],
          [38, 92],
        ] as const) {
          brush.line(`M22 ${from + 34}C34 ${from + 8} 58 ${from} ${to} ${from - 6}`, 2.6, '#8A3A14', 0.34, 1.1);
          brush.line(`M22 ${from + 32}C34 ${from + 6} 58 ${from - 2} ${to} ${from - 8}`, 1, '#FFE0A0', 0.6, 0.5);
        }
        for (const [x, y] of [
          [34, 44],
          [44, 35],
          [56, 29],
          [68, 27],
          [46, 46],
          [58, 41],
          [70, 39],
          [36, 34],
          [50, 22],
        ] as const)
          brush.flat(suitAt(2, x, y, 6.4, 30), '#B4331F', 0.85);
      });
      brush.clay('M60 42C65 32 78 31 83 38C87 47 74 53 66 49.6C62 48 58 46 60 42Z', '#F0AA42', { thick: 1.6 });
      brush.line('M64 43Q74 38 80 41', 0.8, '#8A3A14', 0.5, 0.4);
      eyeballs(brush, look);
      brows(brush, look, DARK_BROWS, { thick: 0.6, rise: 3.8 });
      lips(brush, look, '#B43A38');
      for (const x of [25, 75]) brush.clay(suitAt(2, x, 90, 12), '#E9B64E', { thick: 1, shine: 2 });
    },
  },
  /** Counts his stamps, not his money. */
  king: {
    paint(brush, look) {
      robe(brush, '#C9762B', 2, '#F4CF8A');
      ears(brush, look.skin, 70);
      for (const side of [-1, 1]) {
        const x = 50 + side * 23;
        brush.clay(
          `M${50 + side * 17} 52C${x + side * 6} 46 ${x + side * 13} 56 ${x + side * 9} 64C${x + side * 10} 72 ${x + side * 3} 78 ${x - side * 2} 74Z`,
          '#57515F',
          { thick: 1.6, shine: 0.4 },
        );
        const g = (d: number): Guide => [
          50 + side * 18,
          54 + d * 2.6,
          x + side * 2,
          50 + d * 2.6,
          x + side * (8 - d * 0.3),
          55 + d * 2.4,
          x + side * (9 - d * 0.7),
          62 + d * 2,
        ];
        brush.locks([g(0), g(3), g(6)], ['#3C3744', '#5C5666', '#8A8494', '#B9B4C0'], 130, 0.8);
        const low = (d: number): Guide => [
          x + side * (8.4 - d),
          56,
          x + side * (10 - d),
          62,
          x + side * (9 - d * 1.2),
          70,
          x + side * (1 - d * 0.2),
          75 - d * 0.4,
        ];
        brush.locks([low(0), low(4), low(7)], ['#3C3744', '#5C5666', '#8A8494', '#B9B4C0'], 90, 0.8);
      }
      neck(brush, look.skin);
      ermine(brush, 2, '#B4501E');
      head(brush, LONG, look, { blush: 0.36, nose: 'M50 66C53 71 57.6 77 56.4 81.6C55 86 45 86 43.6 81.6C42.4 77 47 71 50 66Z' });
      eyeballs(brush, look);
      brows(brush, look, BLACK_HAIR, { rise: 3, lift: 1.8, thick: 1 });
      smile(brush, look, '#6B2420', 2.4);
      for (const side of [-1, 1]) {
        const g = (d: number): Guide => [
          50 + side * 0.4,
          86.4 + d,
          50 + side * 13,
          82 + d * 1.6,
          50 + side * 22,
          97 + d * 0.4,
          50 + side * 30,
          82,
        ];
        brush.flat(
          `M50 85C${50 + side * 13} 80 ${50 + side * 22} 94 ${50 + side * 30} 82C${50 + side * 28} 99 ${50 + side * 12} 96 50 90Z`,
          '#1C1822',
          0.85,
          0.5,
        );
        brush.locks([g(-1), g(1.6), g(4)], BLACK_HAIR, 130, 0.8);
      }
      brush.line(disc(59.4, 66, 8.4), 1.5, '#8A4A16', 0.5, 0.6);
      brush.line(disc(59.4, 65.8, 8.4), 1.2, '#E9BE58');
      brush.line('M67.6 68C72 80 74 94 70 112', 0.6, '#E9BE58', 0.9);
    },
    crown: (brush) =>
      goldCrown(
        brush,
        [
          [32, 30],
          [43.5, 22],
          [56.5, 22],
          [68, 30],
        ],
        2,
        '#3F8F86',
      ),
  },
};
