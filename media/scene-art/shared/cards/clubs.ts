import { suitAt } from '@/engine/shared/cards/suits';
import { disc, type Guide, leaf } from './clay';
import {
  BLACK_HAIR,
  BROAD,
  BROWN_HAIR,
  base,
  brows,
  type Courts,
  ears,
  eyeballs,
  flower,
  GREY_HAIR,
  goldCrown,
  head,
  mane,
  neck,
  ROUND,
  robe,
  smile,
  tiara,
} from './features';

export const CLUBS: Courts = {
  /** Will do it tomorrow. */
  jack: {
    paint(brush, look) {
      neck(brush, look.skin);
      robe(brush, '#4F7F58', 3, '#B9D29C');
      brush.clay('M27 117C30 106 36 102 40 102Q50 114 60 102C64 102 70 106 73 117Q62 122 50 121Q38 122 27 117Z', '#E8D9B4', {
        thick: 1.6,
      });
      ears(brush, look.skin, 75);
      head(brush, BROAD, look, { blush: 0.34 });
      const bowl = 'M24 74C18 52 30 40 50 40C70 40 82 52 76 74C74 68 73 64 71 60Q62 63 56 60Q46 64 38 59Q32 62 29 60C27 64 26 68 24 74Z';
      base(brush, BLACK_HAIR, bowl);
      brush.inside(bowl, () =>
        brush.locks(
          [
            [52, 38, 34, 40, 24, 54, 24, 76],
            [52, 38, 42, 44, 36, 52, 35, 64],
            [52, 38, 50, 46, 48, 54, 46, 65],
            [52, 38, 60, 44, 64, 52, 65, 64],
            [52, 38, 68, 40, 76, 54, 76, 76],
          ],
          BLACK_HAIR,
          330,
          0.8,
        ),
      );
      const cap = 'M23 50C24 34 38 25 54 26C70 27 79 38 78 51Q64 44 50 45Q36 44 23 50Z';
      brush.clay(cap, '#6C8E3E', { thick: 2.2, shine: 0.6 });
      brush.clay('M22 51C30 43 70 43 79 52C78 57 74 56 72 55Q50 47 29 55C26 57 22 56 22 51Z', '#4C6A2C', { thick: 1.4 });
      eyeballs(brush, look);
      brows(brush, look, BLACK_HAIR, { rise: 1.8, thick: 0.8, tilt: -1.2 });
      smile(brush, look, '#6B2A24', 1.8, -0.6);
      brush.line('M54 90.6Q64 91 71 85', 1, '#4C7A34');
      for (const [x, y] of [
        [72.6, 81.4],
        [76, 85.4],
        [70.8, 86.6],
      ] as const)
        brush.clay(disc(x, y, 2.7), '#7FB45E', { thick: 0.7 });
    },
  },
  /** Lets everybody win at first. */
  queen: {
    paint(brush, look) {
      brush.clay(disc(50, 32, 15, 12), GREY_HAIR[1], { thick: 2, shine: 0.5 });
      brush.locks(
        [
          [36, 34, 38, 20, 58, 18, 64, 30],
          [37, 38, 42, 28, 58, 26, 63, 36],
          [40, 42, 46, 36, 56, 34, 61, 40],
        ],
        GREY_HAIR,
        130,
        0.8,
      );
      neck(brush, look.skin);
      robe(brush, '#7A5C86', 3, '#C8AED0');
      brush.clay('M5 156C6 122 24 108 36 104Q42 122 50 132Q58 122 64 104C76 108 94 122 95 156H66L50 134L34 156Z', '#5C8460', {
        thick: 2,
        shine: 0.6,
      });
      for (let i = 0; i < 9; i++)
        brush.line(`M${8 + i * 3.4} ${142 - i * 4.6}l8 3M${92 - i * 3.4} ${142 - i * 4.6}l-8 3`, 1, '#DCE8C4', 0.55);
      brush.clay(suitAt(3, 50, 130, 10), '#E9B64E', { thick: 1, shine: 2 });
      ears(brush, look.skin, 76);
      head(brush, ROUND, look, { blush: 0.44 });
      const hair = 'M25 72C20 52 32 39 50 39C68 39 80 52 75 72C72 62 64 54 50 49C36 54 28 62 25 72Z';
      base(brush, GREY_HAIR, hair);
      brush.inside(hair, () => {
        brush.locks(
          [
            [50, 38, 38, 40, 26, 50, 25, 74],
            [50, 44, 42, 46, 32, 54, 26, 68],
            [50, 50, 44, 52, 34, 58, 28, 64],
          ],
          GREY_HAIR,
          190,
          0.8,
        );
        brush.locks(
          [
            [50, 38, 62, 40, 74, 50, 75, 74],
            [50, 44, 58, 46, 68, 54, 74, 68],
            [50, 50, 56, 52, 66, 58, 72, 64],
          ],
          GREY_HAIR,
          190,
          0.8,
        );
      });
      for (const side of [-1, 1])
        for (const d of [0, 1.8]) brush.line(`M${50 + side * 19} ${74 + d * 1.4}l${side * 2.8} ${-1 + d}`, 0.5, '#6B3A28', 0.6);
      eyeballs(brush, look);
      brows(brush, look, GREY_HAIR, { rise: 4.6, thick: 0.7, tilt: -0.8 });
      smile(brush, look, '#7A2A28', 5.4);
      for (const x of [40, 60]) {
        brush.line(disc(x, 71.6, 8.6), 1.4, '#3A1A14', 0.35, 0.8);
        brush.line(disc(x, 71, 8.6), 1.1, '#C98A3A');
      }
      brush.line('M48.6 70Q50 68.6 51.4 70', 1.1, '#C98A3A');
      tiara(brush, 3, '#3E7A4C');
      for (const x of [26, 74]) brush.clay(disc(x, 87, 2.4), '#F6EEDC', { thick: 0.8, shine: 2 });
    },
  },
  /** Talks to his beans. */
  king: {
    paint(brush, look) {
      robe(brush, '#3E6A4C', 3, '#A8C48E');
      mane(brush, BROWN_HAIR);
      ears(brush, look.skin);
      head(brush, BROAD, look, { blush: 0.5, nose: 'M50 69C53.6 70 57 74.6 56.6 79C56 83.6 44 83.6 43.4 79C43 74.6 46.4 70 50 69Z' });
      const beard = 'M25 66C14 88 16 116 32 122C38 130 62 130 68 122C84 116 86 88 75 66C74 80 66 86 50 85C34 86 26 80 25 66Z';
      base(brush, BROWN_HAIR, beard);
      brush.curls(beard, ['#4A2A1A', '#5C3722', '#6C4229', '#7C4E30', '#8E5E3A'], 620, 3.4);
      brush.flat(disc(34, 96, 14, 18), '#E0A868', 0.16, 6);
      brush.flat(disc(50, 95, 6.4, 3.8), '#2A120C', 0.55, 1);
      brush.flat('M45 94Q50 92.2 55 94Q50 100 45 94Z', '#C2645A');
      for (const side of [-1, 1]) {
        const g = (d: number): Guide => [
          50 + side * 0.6,
          85 + d,
          50 + side * 8,
          83 + d,
          50 + side * 15,
          92 + d,
          50 + side * 21,
          92 + d * 0.3,
        ];
        brush.locks([g(-1.4), g(1), g(4.4)], BROWN_HAIR, 120, 0.85);
      }
      for (const [x, y, colour] of [
        [31, 106, '#F6E7B0'],
        [62, 114, '#F3B7B0'],
        [72, 96, '#F6E7B0'],
        [42, 119, '#FFFFFF'],
      ] as const)
        flower(brush, x, y, colour);
      eyeballs(brush, look);
      brows(brush, look, BROWN_HAIR, { thick: 1.7, rise: 2.4 });
      brush.locks(
        [
          [28, 60, 32, 46, 42, 43, 51, 44],
          [49, 44, 60, 43, 69, 47, 72, 60],
        ],
        BROWN_HAIR,
        130,
        0.9,
      );
    },
    crown(brush) {
      goldCrown(
        brush,
        [
          [31.5, 32],
          [40, 28],
          [50, 25],
          [60, 28],
          [68.5, 32],
        ],
        3,
        '#3E7A4C',
        '#B98A4E',
      );
      for (const [x, y, turn] of [
        [50, 18, -32],
        [50.6, 18, 34],
      ] as const)
        brush.clay(leaf(x, y + 5, 11, turn), '#7FB45E', { thick: 0.9 });
    },
  },
};
