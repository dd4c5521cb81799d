import { suitAt } from '@/engine/shared/cards/suits';
import { disc, type Guide } from './clay';
import {
  BLACK_HAIR,
  base,
  brows,
  type Courts,
  DARK_BROWS,
  ears,
  ermine,
  eyeballs,
  GINGER,
  goldCrown,
  HEART,
  head,
  lips,
  mane,
  neck,
  ROUND,
  robe,
  rose,
  SLIM,
  smile,
  tiara,
} from './features';

export const HEARTS: Courts = {
  /** In love, and therefore up all night. */
  jack: {
    paint(brush, look) {
      neck(brush, look.skin);
      robe(brush, '#3F6F78', 0, '#E9B9A8', SLIM);
      brush.clay('M30 116L38 102Q50 116 62 102L70 116Q60 118 50 128Q40 118 30 116Z', '#F3E4CE', { thick: 1.4 });
      ears(brush, look.skin);
      head(brush, ROUND, look, { blush: 0.42 });
      const mop =
        'M25 70C17 62 20 48 28 44C28 33 42 28 50 32C60 26 74 34 73 44C82 50 82 62 75 70C73 60 70 56 64 57C56 59 40 59 35 56C29 57 27 62 25 70Z';
      base(brush, BLACK_HAIR, mop);
      brush.curls(mop, ['#1C1418', '#33242A', '#4A3438', '#6E5050'], 420, 2.5);
      eyeballs(brush, look);
      brows(brush, look, DARK_BROWS, { rise: 3.4, tilt: -1.6 });
      smile(brush, look, '#5A1F1C', 3.6, 0.6);
      rose(brush, 74, 56);
    },
  },
  /** Wants to know everything. */
  queen: {
    paint(brush, look) {
      const hair = suitAt(0, 50, 64, 76);
      base(brush, ['#5A1820', '#8E2A24'], hair);
      brush.inside(hair, () =>
        brush.locks(
          [
            [34, 94, 8, 78, 8, 46, 22, 30],
            [36, 84, 18, 66, 20, 40, 32, 29],
            [44, 62, 36, 50, 40, 38, 49, 42],
            [56, 62, 64, 50, 60, 38, 51, 42],
            [64, 84, 82, 66, 80, 40, 68, 29],
            [66, 94, 92, 78, 92, 46, 78, 30],
          ],
          ['#5A1820', '#8E2A24', '#B8452F', '#DE7A4A'],
          520,
          0.8,
        ),
      );
      neck(brush, look.skin);
      robe(brush, '#C4525A', 0, '#F6D3C0', 'M9 156C9 128 22 116 34 112Q50 132 66 112C78 116 91 128 91 156Z');
      brush.clay('M18 122C20 108 30 103 37 104Q40 116 50 123Q60 116 63 104C70 103 80 108 82 122Q66 126 50 134Q34 126 18 122Z', '#F7EBDD', {
        thick: 1.4,
      });
      for (let i = 0; i < 9; i++)
        brush.line(
          `M${20 + i * 7.5} ${121 + Math.sin(i * 0.39) * 10}L${33 + i * 4.3} ${107 + Math.sin(i * 0.39) * 12}`,
          0.5,
          '#B98F80',
          0.55,
        );
      head(brush, HEART, look, { blush: 0.5 });
      brush.locks(
        [
          [50, 45, 40, 44, 30, 52, 27, 70],
          [50, 47, 42, 50, 33, 56, 28, 66],
        ],
        ['#8E2A24', '#B8452F', '#DE7A4A'],
        90,
        0.9,
      );
      brush.locks(
        [
          [50, 45, 60, 44, 70, 52, 73, 70],
          [50, 47, 58, 50, 67, 56, 72, 66],
        ],
        ['#8E2A24', '#B8452F', '#DE7A4A'],
        90,
        0.9,
      );
      eyeballs(brush, look);
      brows(brush, look, ['#7A2A20', '#A8442C'], { thick: 0.5, rise: 4.4, lift: 1.4 });
      lips(brush, look, '#C23A44');
      tiara(brush, 0, '#CB3B3B');
      for (const x of [26, 74]) brush.clay(suitAt(0, x, 88, 7), '#CB3B3B', { thick: 0.8, shine: 2 });
    },
  },
  /** Bakes at night and laughs at his own jokes. */
  king: {
    paint(brush, look) {
      robe(brush, '#A92F33', 0, '#E8A052');
      ermine(brush, 0, '#A92F33');
      mane(brush, GINGER);
      ears(brush, look.skin);
      head(brush, ROUND, look, { blush: 0.55, nose: 'M50 69C54 70 58 75 57.4 79.4C56.6 84.6 43.4 84.6 42.6 79.4C42 75 46 70 50 69Z' });
      const beard = 'M26 68C22 94 30 124 50 127C70 124 78 94 74 68C72 80 66 86 50 85C34 86 28 80 26 68Z';
      base(brush, GINGER, beard);
      brush.locks(
        [
          [27, 70, 23, 88, 30, 106, 37, 118],
          [31, 80, 30, 98, 38, 112, 43, 125],
          [42, 86, 42, 100, 46, 116, 49, 130],
          [58, 86, 58, 100, 54, 116, 51, 130],
          [69, 80, 70, 98, 62, 112, 57, 125],
          [73, 70, 77, 88, 70, 106, 63, 118],
        ],
        GINGER,
        420,
        0.85,
      );
      brush.flat(disc(50, 94, 6.6, 4), '#5A1A14', 0.6, 1);
      brush.flat('M44.6 93Q50 91 55.4 93Q50 99.6 44.6 93Z', '#D9605A');
      for (const side of [-1, 1]) {
        const g = (d: number): Guide => [
          50 + side * 1,
          85 + d,
          50 + side * 9,
          82 + d * 1.4,
          50 + side * 17,
          90 + d,
          50 + side * 25,
          84 + d * 0.3,
        ];
        brush.flat(
          `M50 83C${50 + side * 10} 79 ${50 + side * 16} 90 ${50 + side * 25} 84C${50 + side * 22} 96 ${50 + side * 8} 94 50 89Z`,
          '#7E2F14',
          0.9,
          0.6,
        );
        brush.locks([g(-1.6), g(1), g(4)], GINGER, 120, 0.8);
      }
      brush.locks(
        [
          [30, 56, 34, 45, 42, 42, 50, 43],
          [33, 60, 38, 50, 44, 47, 52, 48],
          [48, 44, 58, 42, 66, 46, 70, 57],
        ],
        GINGER,
        130,
        0.8,
      );
      eyeballs(brush, look);
      brows(brush, look, GINGER, { thick: 1.6, rise: 2.6 });
    },
    crown: (brush) =>
      goldCrown(
        brush,
        [
          [31.5, 29],
          [40, 25],
          [50, 22.5],
          [60, 25],
          [68.5, 29],
        ],
        0,
        '#CB3B3B',
      ),
  },
};
