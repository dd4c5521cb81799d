import type { SkCanvas, SkPath } from '@shopify/react-native-skia';
import { across, around, channels, fill, inside, line, shape } from '@/kit/canvas/brush';
import { mix, WHITE } from '@/kit/numbers/colour';

/** Twins are told by their pattern; colours only help. */
const SOCK_LOOKS = [
  { name: 'striped', colour: '#F2EBDD', mark: '#D9606E' },
  { name: 'dotted', colour: '#6E9CC6', mark: '#FFF6E4' },
  { name: 'zigzag', colour: '#F0B455', mark: '#7B5A8C' },
  { name: 'starry', colour: '#56688F', mark: '#FFE08A' },
  { name: 'checked', colour: '#EFE6D6', mark: '#5F9C80' },
  { name: 'heart', colour: '#F3B7BD', mark: '#B8404F' },
] as const;

const SOCK = 'M-18 -54 Q-2 -58 15 -54 V2 Q16 14 27 23 Q45 38 32 51 Q19 61 2 46 Q-15 32 -18 14Z';
const ROLLED = 'M-27 2 C-30 -15 -16 -23 0 -23 C17 -23 31 -15 28 3 C26 17 12 20 0 20 C-14 20 -25 16 -27 2Z';

const star = (x: number, y: number) => `M${x} ${y - 6} l1.8 4 4.3 .4 -3.2 2.9 1 4.2 -3.9 -2.2 -3.9 2.2 1 -4.2 -3.2 -2.9 4.3 -.4Z`;
const heart = (x: number, y: number) =>
  `M${x} ${y + 5} C${x - 10} ${y - 2} ${x - 5} ${y - 8} ${x} ${y - 3} C${x + 5} ${y - 8} ${x + 10} ${y - 2} ${x} ${y + 5}Z`;

function pattern(canvas: SkCanvas, look: number) {
  const ink = channels(SOCK_LOOKS[look].mark);
  const row = (draw: (x: number, y: number) => void, dx: number, dy: number) => {
    for (let n = 0; n < 11; n++) for (let m = -3; m < 5; m++) draw(m * dx + (n % 2 ? dx / 2 : 0), -46 + n * dy);
  };
  if (look === 0) for (let y = -40; y < 60; y += 13) canvas.drawLine(-40, y, 50, y, line(ink, 6));
  if (look === 1) row((x, y) => canvas.drawCircle(x, y, 3.4, fill(ink)), 15, 10);
  if (look === 2) {
    for (let y = -40; y < 66; y += 16) {
      const zigzag = Array.from({ length: 12 }, (_, n) => `${n ? 'L' : 'M'}${-42 + 8 * n} ${y + (n % 2 ? 7 : 0)}`).join(' ');
      canvas.drawPath(shape(zigzag), line(ink, 4));
    }
  }
  if (look === 3) row((x, y) => canvas.drawPath(shape(star(x, y)), fill(ink)), 19, 13);
  if (look === 4) {
    for (let n = -60; n < 70; n += 14) {
      canvas.drawLine(n, -60, n, 70, line(ink, 5, 0.55));
      canvas.drawLine(-60, n, 70, n, line(ink, 5, 0.55));
    }
  }
  if (look === 5) row((x, y) => canvas.drawPath(shape(heart(x, y)), fill(ink)), 20, 13);
}

function knit(canvas: SkCanvas, outline: SkPath, look: number, more: () => void) {
  const colour = channels(SOCK_LOOKS[look].colour);
  const { x, y, width, height } = outline.getBounds();
  canvas.save();
  canvas.translate(2, 4);
  canvas.drawPath(outline, fill('#123028', 0.34, 3));
  canvas.restore();
  canvas.drawPath(outline, fill(mix(colour, [66, 28, 66], 0.4)));
  canvas.save();
  canvas.translate(-0.7, -1.6);
  canvas.drawPath(outline, fill(colour));
  inside(canvas, outline, () => {
    pattern(canvas, look);
    more();
    for (let n = Math.floor(x); n < x + width; n += 2.6) canvas.drawLine(n, y, n, y + height, line('#3A1E3C', 0.7, 0.12));
  });
  const round = across(
    [x, y],
    [x + width, y + 0.7 * height],
    [
      [0, '#FFFFFF', 0.32],
      [0.4, '#FFFFFF', 0],
      [0.4, '#3A1E3C', 0],
      [1, '#3A1E3C', 0.3],
    ],
  );
  canvas.drawPath(outline, round);
  canvas.restore();
}

export function sock(canvas: SkCanvas, look: number) {
  const { colour, mark } = SOCK_LOOKS[look];
  knit(canvas, shape(SOCK), look, () => {
    // Cuff, heel and toe are knitted in one colour.
    const plain = fill(mark);
    canvas.drawPath(shape('M-30 -62 H30 V-45 H-30Z M-24 8 Q-4 12 -2 34 L-14 50 L-34 30Z M24 62 Q18 44 36 26 L56 40 L40 66Z'), plain);
    for (let x = -17; x < 16; x += 4) canvas.drawLine(x, -57, x, -46, line(mix(channels(colour), WHITE, 0.3), 1.1, 0.6));
  });
}

export function pair(canvas: SkCanvas, look: number) {
  const { mark } = SOCK_LOOKS[look];
  knit(canvas, shape(ROLLED), look, () => {
    canvas.drawPath(shape('M-30 -6 Q0 8 32 -5 L34 -30 H-34Z'), fill(mark));
    canvas.drawPath(shape('M-29 -5 Q0 9 31 -4'), line('#3A1E3C', 2.4, 0.34, 1));
    for (let n = -6; n < 7; n++) canvas.drawLine(n * 4.6, -24, n * 4.9, 2, line('#FFFFFF', 1, 0.25));
  });
  canvas.drawCircle(
    -10,
    -14,
    10,
    around([-10, -14], 10, [
      [0, '#FFFFFF', 0.22],
      [1, '#FFFFFF', 0],
    ]),
  );
}
