import type { SkCanvas } from '@shopify/react-native-skia';
import { KING_ROOM, type KINGS } from '@/engine/games/pyramid/kingPlaces';
import { LOOKS } from '@/engine/shared/cards/looks';
import { around, mottle, shape } from '@/kit/canvas/brush';
import { hashSeed, rng } from '@/kit/numbers/random';
import { type Brush, box, disc, newBrush } from '../../shared/cards/clay';
import { eyeballs, head, ROUND, smile } from '../../shared/cards/features';

const { width, height, head: at } = KING_ROOM;
const DETAIL = 2.6;
export const KING = { width: Math.round(width * DETAIL), height: Math.round(height * DETAIL) };

/** The open chamber: a throne made for somebody larger, and on it a very small king. */
export function paintKing(canvas: SkCanvas, king: (typeof KINGS)[number]) {
  const look = LOOKS[king.look];
  canvas.scale(DETAIL, DETAIL);
  const brush = newBrush(canvas, rng(hashSeed('pharaoh')));
  const { clay, flat, line, inside, press } = brush;
  const door = `M6 ${height - 6}V112A${width / 2 - 6} 106 0 0 1 ${width - 6} 112V${height - 6}Z`;
  clay(door, '#D9B265', { thick: 5, cast: 0, shine: 1 });
  canvas.drawPath(shape(door), mottle('#8A6228', [26, 18], 0.4, 3, 4));
  const room = `M20 ${height - 20}V114A${width / 2 - 20} 94 0 0 1 ${width - 20} 114V${height - 20}Z`;
  press(room, '#9A6632', 7);
  inside(room, () => {
    canvas.drawPath(
      shape(room),
      around([width * 0.3, 40], height, [
        [0, '#F2C272'],
        [0.4, '#B87C3E'],
        [1, '#5C3A22'],
      ]),
    );
    canvas.drawPath(shape(room), mottle('#4A2E16', [34, 22], 0.36, 6, 4));
    for (const [x, svg, colour] of WALL) {
      canvas.save();
      canvas.translate(x, 96);
      canvas.scale(1.05, 1.05);
      flat(svg, colour, 0.6);
      line(svg, 0.8, '#3A2010', 0.35);
      canvas.restore();
    }
    flat(`M0 ${height - 58}H${width}V${height}H0Z`, '#7A4E28');
    flat(`M0 ${height - 58}H${width}V${height - 54}H0Z`, '#E8BC78', 0.6);
    // A ray of the day that has just been let in.
    flat(`M10 -20L80 -20L${width * 0.9} ${height}H${width * 0.34}Z`, '#FFF0C0', 0.3, 7);
    flat(disc(width / 2, height - 40, 84, 15), '#2A160C', 0.5, 8);
  });
  // The throne.
  const x = width / 2;
  clay(box(x - 62, 74, 124, 172, 20), '#E0B65E', { thick: 4, shine: 1.4 });
  press(box(x - 50, 86, 100, 140, 14), king.wall, 3);
  inside(box(x - 50, 86, 100, 140, 14), () => {
    for (let i = 0; i < 9; i++)
      for (let j = 0; j < 7; j++) flat(disc(x - 46 + i * 11.5 + (j % 2) * 5.7, 96 + j * 20, 1.7), '#F0C96C', 0.75);
  });
  for (const side of [-1, 1]) {
    clay(box(x + side * 64 - 12, 172, 24, 88, 9), '#E8C272', { thick: 3, shine: 1.3 });
    clay(disc(x + side * 64, 172, 15, 12), '#C2503A', { thick: 2.4, shine: 1.3 });
  }
  clay(box(x - 58, 214, 116, 24, 7), '#C2503A', { thick: 3 });
  clay(box(x - 60, 234, 120, 34, 5), '#D4A652', { thick: 3 });
  canvas.drawPath(shape(box(x - 60, 234, 120, 34, 5)), mottle('#8A6228', [18, 14], 0.34, 8, 3));
  // The king: head in a striped cloth, a collar, a tunic, and feet that do not reach the floor.
  canvas.save();
  canvas.translate(at.x, at.y);
  canvas.scale(at.size, at.size);
  const cloth = 'M50 29C72 29 83 46 84 68L92 116C80 124 72 120 69 112L64 92H36L31 112C28 120 20 124 8 116L16 68C17 46 28 29 50 29Z';
  clay(cloth, king.cloth, { thick: 2.2 });
  inside(cloth, () => {
    for (let i = 0; i < 12; i++) line(`M${2 - i} ${36 + i * 9}Q50 ${20 + i * 9} ${98 + i} ${36 + i * 9}`, 3.6, king.stripe, 0.95);
    flat(disc(24, 50, 18, 30), '#FFF6D8', 0.25, 8);
  });
  for (const side of [-1, 1])
    clay(
      `M${50 + side * 12} 146C${50 + side * 10} 150 ${50 + side * 10} 168 ${50 + side * 11} 174C${50 + side * 14} 180 ${50 + side * 26} 180 ${50 + side * 25} 174C${50 + side * 22} 166 ${50 + side * 23} 152 ${50 + side * 22} 146Z`,
      look.skin,
      { thick: 1.6 },
    );
  clay('M26 152C22 128 30 104 50 104S78 128 74 152C60 157 40 157 26 152Z', '#F6EEDC', { thick: 2 });
  for (const dx of [-14, -5, 4, 13]) line(`M${50 + dx} 120Q${50 + dx * 1.2} 138 ${50 + dx * 1.3} 152`, 0.8, '#B9A888', 0.7);
  const collar = 'M24 106C30 128 70 128 76 106C70 98 30 98 24 106Z';
  clay(collar, king.collar, { thick: 1.8, shine: 1.4 });
  inside(collar, () => {
    line('M22 104C30 124 70 124 78 104', 3, '#F0C758');
    line('M24 98C32 117 68 117 76 98', 3, '#2B8F96');
  });
  // One hand holds a fan, the other lies on his knee.
  clay('M30 112C20 120 16 132 24 142L31 139C27 132 30 126 36 120Z', look.skin, { thick: 1.4 });
  clay('M70 112C82 118 88 126 90 134L83 139C80 132 74 128 66 122Z', look.skin, { thick: 1.4 });
  HELD[king.holds](brush);
  clay(disc(86, 137, 5), look.skin, { thick: 1 });
  head(brush, ROUND, look, { blush: 0.4 });
  const band = 'M27 62C28 46 38 38 50 38S72 46 73 62C66 52 58 49 50 49S34 52 27 62Z';
  clay(band, king.cloth, { thick: 1.2, shine: 1.8 });
  clay('M47 42C44 34 46 26 50 24C55 26 56 33 53 42Z', '#2B8F96', { thick: 1, shine: 1.6 });
  for (const dx of [-1.6, 1.6]) flat(disc(50 + dx, 29, 0.8), '#FFF3D2');
  clay('M46 97H54L53 112Q50 115 47 112Z', '#26343E', { thick: 1 });
  eyeballs(brush, look);
  smile(brush, look, '#6B2420', 2.2);
  for (const side of [-1, 1]) line(`M${50 + side * 5} 61Q${50 + side * 10} 57 ${50 + side * 17} 62`, 1.6, '#26161A', 0.9);
  canvas.restore();
}

/** What he has in his left hand, or beside it. */
const HELD: Record<(typeof KINGS)[number]['holds'], (brush: Brush) => void> = {
  fan({ line, clay }) {
    line('M86 146L98 106', 2.2, '#8A5A24');
    for (let i = 0; i < 5; i++)
      clay(
        `M98 108C${80 + i * 9} ${88 - Math.abs(i - 2) * -3} ${84 + i * 8} ${68 + Math.abs(i - 2) * 4} ${88 + i * 7} ${66 + Math.abs(i - 2) * 5}C${94 + i * 6} ${74} ${100 + i * 2} 92 98 108Z`,
        i % 2 ? '#F6EEDC' : '#2B8F96',
        { thick: 0.9 },
      );
  },
  cat({ clay, line, flat }) {
    clay('M84 150C80 128 86 116 95 116C106 116 110 130 106 150Z', '#4A3A40', { thick: 1.8 });
    clay('M106 146C118 146 118 128 112 126C114 134 112 140 104 140Z', '#4A3A40', { thick: 1.2 });
    clay('M84 112L83 96L90 101H100L107 96L106 112C104 121 86 121 84 112Z', '#54434A', { thick: 1.8 });
    for (const x of [90.5, 99.5]) {
      flat(disc(x, 108, 2.1, 1.7), '#E8C95A');
      flat(disc(x, 108, 0.7, 1.7), '#1A1216');
    }
    line('M86 121Q95 126 104 121', 2.4, '#E0A83A');
  },
  lotus({ line, clay }) {
    line('M86 146Q90 124 97 104', 2.4, '#3E7A4C');
    for (const [turn, ink] of [
      [-15, '#E58AA0'],
      [15, '#E58AA0'],
      [-8, '#F2A9B8'],
      [8, '#F2A9B8'],
      [0, '#FBD3DA'],
    ] as const)
      clay(`M98 106C${92 + turn} 94 ${94 + turn} 80 ${98 + turn * 1.2} 74C${102 + turn} 82 ${104 + turn} 94 98 106Z`, ink, { thick: 0.9 });
  },
  fish({ clay, flat, line }) {
    line('M86 146L94 112', 2, '#8A5A24');
    clay('M78 100C86 88 104 88 112 100L122 91V109L112 102C104 112 86 112 78 100Z', '#5AA6B8', { thick: 1.6 });
    flat(disc(86, 98, 1.8), '#FFF8E8');
    flat(disc(86, 98, 0.9), '#22161A');
    line('M95 93Q99 100 95 107M102 94Q106 100 102 106', 1, '#2F6F80', 0.7);
  },
  harp({ clay, line }) {
    clay('M82 148C96 146 112 132 112 100L106 97C105 122 96 136 82 140Z', '#A86A2E', { thick: 1.6 });
    for (let i = 0; i < 6; i++) line(`M${86 + i * 3.6} ${143 - i * 3.4}L${109 - i * 0.6} ${101 + i * 5}`, 0.8, '#F6EEDC');
    line('M82 144L110 98', 1.6, '#7A4A1C');
  },
};

const WALL = [
  [46, 'M-9 -20H9V-15C17 -6 15 20 7 25H-7C-15 20 -17 -6 -9 -15Z', '#C2503A'],
  [width - 46, 'M-4 -26L-1 -18H5L8 -26L10 -12C10 -6 6 -4 6 -2C16 6 16 18 14 25H-10C-14 10 -10 2 -4 -4C-8 -8 -6 -18 -4 -26Z', '#E8B65E'],
] as const;
