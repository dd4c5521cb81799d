import { disc, type Guide } from './clay';
import {
  BLACK_HAIR,
  BROWN_HAIR,
  base,
  brows,
  type Courts,
  ears,
  eyeballs,
  goldCrown,
  HEART,
  head,
  LONG,
  lips,
  mane,
  neck,
  robe,
  SLIM,
  smile,
  tiara,
  WHITE_HAIR,
} from './features';

export const SPADES: Courts = {
  /** Says that he has been to sea. */
  jack: {
    paint(brush, look) {
      base(brush, BROWN_HAIR, 'M28 52C20 66 20 92 24 104H38V60H62V104H76C80 92 80 66 72 52Z');
      brush.locks(
        [
          [30, 54, 20, 70, 28, 88, 22, 104],
          [38, 60, 30, 76, 38, 90, 36, 105],
        ],
        BROWN_HAIR,
        130,
        0.9,
      );
      brush.locks(
        [
          [62, 60, 70, 76, 62, 90, 64, 105],
          [70, 54, 80, 70, 72, 88, 78, 104],
        ],
        BROWN_HAIR,
        130,
        0.9,
      );
      neck(brush, look.skin);
      robe(brush, '#33496B', 1, '#7F97BC');
      brush.clay('M28 118C28 106 36 102 40 102Q50 112 60 102C64 102 72 106 72 118Q50 130 28 118Z', '#D9A441', { thick: 1.6 });
      head(brush, LONG, look, { blush: 0.32 });
      eyeballs(brush, look);
      brows(brush, look, BROWN_HAIR, { rise: 2.8, lift: 2.6, thick: 0.9 });
      smile(brush, look, '#6B2420', 2.6, -1.2);
      for (const side of [-1, 1]) {
        const g = (d: number): Guide => [
          50 + side * 0.6,
          86.2 + d,
          50 + side * 6,
          84.6 + d,
          50 + side * 11,
          89 + d * 0.6,
          50 + side * 15,
          82.6,
        ];
        brush.locks([g(-0.6), g(1.8)], BROWN_HAIR, 46, 0.6);
      }
      brush.locks(
        [
          [49, 95.6, 48.6, 98, 49.6, 101, 50, 104],
          [52, 95.6, 52.4, 98, 51, 101, 50, 104],
        ],
        BROWN_HAIR,
        30,
        0.7,
      );
      const hat = 'M14 54C18 45 27 44 31 44C31 28 42 24 52 25C64 26 70 33 70 43C78 42 86 45 88 52C72 57 60 58 48 58C34 59 22 59 14 54Z';
      brush.clay(hat, '#2B3450', { thick: 2.2, cast: 0.5, shine: 0.8 });
      brush.clay('M31 43.6Q50 51 70 42.6V47.4Q50 55.6 31 48.6Z', '#D9A441', { thick: 0.7, cast: 0.2, shine: 1.6 });
      const quill: Guide = [62, 47, 72, 40, 78, 34, 76, 28];
      brush.locks([quill, [62, 48, 78, 48, 88, 42, 89, 31]], ['#B9C4D6', '#E6ECF2', '#FFFFFF'], 120, 0.8);
      brush.line('M62 47.6C73 46 81 40 83.6 30', 0.7, '#8C9AB2', 0.9);
    },
  },
  /** Has seen your next move, and says nothing. */
  queen: {
    paint(brush, look) {
      base(brush, BLACK_HAIR, 'M50 36C74 36 82 54 81 78C80 92 82 102 84 108H62V60H38V108H16C18 102 20 92 19 78C18 54 26 36 50 36Z');
      brush.locks(
        [
          [30, 46, 16, 62, 20, 88, 17, 107],
          [36, 46, 26, 62, 30, 88, 30, 107],
          [40, 46, 34, 62, 38, 88, 38, 107],
        ],
        BLACK_HAIR,
        190,
        0.8,
      );
      brush.locks(
        [
          [60, 46, 66, 62, 62, 88, 62, 107],
          [64, 46, 74, 62, 70, 88, 70, 107],
          [70, 46, 84, 62, 80, 88, 83, 107],
        ],
        BLACK_HAIR,
        190,
        0.8,
      );
      neck(brush, look.skin);
      robe(brush, '#54406A', 1, '#A68CC0', SLIM);
      for (const side of [-1, 1])
        brush.clay(
          `M50 134C${50 + side * 12} 124 ${50 + side * 18} 112 ${50 + side * 14} 100C${50 + side * 28} 98 ${50 + side * 40} 106 ${50 + side * 42} 114C${50 + side * 30} 118 ${50 + side * 14} 130 50 134Z`,
          '#3A2C50',
          { thick: 1.8, shine: 0.9 },
        );
      head(brush, HEART, look, { cheeks: '#C46A74', blush: 0.26 });
      const fringe = 'M26 70C23 50 34 38 50 38C66 38 77 50 74 70C73 66 72 61 70.6 58.4Q50 62 29.4 58.4C28 61 27 66 26 70Z';
      base(brush, BLACK_HAIR, fringe);
      brush.inside(fringe, () =>
        brush.locks(
          [
            [50, 37, 36, 38, 27, 50, 26, 70],
            [50, 37, 42, 42, 37, 50, 36, 61],
            [50, 37, 49, 44, 50, 52, 50, 62],
            [50, 37, 58, 42, 63, 50, 64, 61],
            [50, 37, 64, 38, 73, 50, 74, 70],
          ],
          BLACK_HAIR,
          320,
          0.7,
        ),
      );
      brush.line('M34 49Q50 42.6 64 48', 3, '#B8B0D0', 0.32, 1.6);
      eyeballs(brush, look);
      lips(brush, look, '#7C2A48');
      brush.flat(disc(60.5, 86.5, 0.9), '#3A1A1C', 0.9);
      tiara(brush, 1, '#54407E', '#C9CED6');
    },
  },
  /** Reads the stars, and is never in a hurry. */
  king: {
    paint(brush, look) {
      robe(brush, '#2C3B5E', 1, '#8FA6CC');
      brush.clay('M16 130C20 112 32 105 39 103L50 118L61 103C68 105 80 112 84 130L72 124L50 140L28 124Z', '#8C9CBC', { thick: 1.8 });
      mane(brush, WHITE_HAIR);
      ears(brush, look.skin);
      head(brush, LONG, look, { cheeks: '#8E3A2C', blush: 0.3 });
      const beard = 'M29 70C26 96 38 124 50 146C62 124 74 96 71 70C69 82 64 86 50 85C36 86 31 82 29 70Z';
      base(brush, ['#8A8A8E', '#BDB9B4'], beard);
      brush.locks(
        [
          [29, 72, 27, 92, 38, 112, 45, 132],
          [35, 82, 34, 100, 43, 118, 48, 142],
          [46, 87, 46, 104, 49, 124, 50, 148],
          [54, 87, 54, 104, 51, 124, 50, 148],
          [65, 82, 66, 100, 57, 118, 52, 142],
          [71, 72, 73, 92, 62, 112, 55, 132],
        ],
        WHITE_HAIR,
        420,
        0.8,
      );
      brush.flat('M45.4 92Q50 90.4 54.6 92Q50 97.4 45.4 92Z', '#8C4238');
      for (const side of [-1, 1]) {
        const g = (d: number): Guide => [50 + side, 84 + d, 50 + side * 8, 83 + d, 50 + side * 13, 92 + d, 50 + side * 16, 104 + d * 0.4];
        brush.locks([g(-1), g(1.4), g(4)], WHITE_HAIR, 90, 0.8);
      }
      brush.locks(
        [
          [32, 62, 30, 50, 38, 43, 50, 42],
          [50, 42, 62, 43, 70, 50, 68, 62],
        ],
        WHITE_HAIR,
        120,
        0.7,
      );
      eyeballs(brush, look);
      brows(brush, look, WHITE_HAIR, { thick: 1.9, rise: 2.6, tilt: 0.8 });
    },
    crown: (brush) =>
      goldCrown(
        brush,
        [
          [31.5, 32],
          [40.5, 21],
          [50, 13],
          [59.5, 21],
          [68.5, 32],
        ],
        1,
        '#3E5C96',
        '#C9CED6',
      ),
  },
};
