import type { SkCanvas, SkPaint } from '@shopify/react-native-skia';
import { across, around, fill, inside, line, oval, type Point, placed, shape } from '@/kit/canvas/brush';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, paintStill, type Still } from '@/kit/canvas/still';
import { BLACK, type Colour, mix, WHITE } from '@/kit/numbers/colour';
import type { Guest } from './guest';

export type GuestArt = { sits: Still; flies: Still; shade: Soft };

/** Half of its wing cases, seen from above: it looks up, and its middle is at 0, 0. */
const CASE = shape('M0 -0.62 C-0.5 -0.66 -0.84 -0.3 -0.84 0.12 C-0.84 0.6 -0.42 0.98 0 1.02Z');
const WING = shape('M0 -0.3 C-0.8 -0.5 -1.7 -0.1 -1.75 0.45 C-1.7 0.95 -0.6 0.75 0 0.1Z');
const SPOTS: readonly Point[] = [
  [-0.42, -0.22],
  [-0.5, 0.3],
  [-0.22, 0.66],
];

/** A ladybird, its wing cases `open` by so many radians. */
function paintGuest(canvas: SkCanvas, dark: boolean, open: number) {
  const shell: Colour = dark ? [190, 62, 56] : [226, 54, 42];
  const black: Colour = [38, 28, 34];
  const leg = line(black, 0.1);
  for (const side of [-1, 1]) {
    for (const [from, to] of [
      [-0.3, -0.44],
      [0.15, 0.2],
      [0.5, 0.74],
    ]) {
      canvas.drawLine(0.5 * side, from, 0.94 * side, to, leg);
    }
    canvas.drawLine(0.14 * side, -1, 0.28 * side, -1.22, line(black, 0.06));
  }
  canvas.drawOval(oval(0, 0.2, 0.62, 0.74), fill(black));
  canvas.drawOval(
    oval(0, -0.72, 0.5, 0.4),
    around([-0.15, -0.9], 0.7, [
      [0, mix(black, WHITE, 0.35)],
      [1, black],
    ]),
  );
  for (const side of [-1, 1]) canvas.drawOval(oval(0.3 * side, -0.82, 0.13, 0.1), fill(WHITE, dark ? 0.7 : 0.9));
  for (const side of [-1, 1]) {
    canvas.save();
    canvas.scale(-side, 1);
    const wing = across(
      [0, 0],
      [-1.7, 0.4],
      [
        [0, WHITE, 0.55],
        [1, WHITE, 0.22],
      ],
    );
    if (open) canvas.drawPath(WING, wing);
    placed(canvas, [0, -0.5], open, () => {
      canvas.translate(0, 0.5);
      const lit: Point = side === -1 ? [0.1, -0.35] : [-0.42, -0.4];
      const round = around(lit, 1.3, [
        [0, mix(shell, WHITE, 0.35)],
        [0.35, shell],
        [1, mix(shell, BLACK, 0.45)],
      ]);
      canvas.drawPath(CASE, round);
      inside(canvas, CASE, () => {
        for (const [x, y] of SPOTS) canvas.drawOval(oval(x, y, 0.15, 0.17), fill(black));
        if (!open) canvas.drawLine(0, -0.7, 0, 1.1, line(black, 0.07, 0.8));
      });
    });
    canvas.restore();
  }
  if (!open) canvas.drawOval(oval(-0.34, -0.3, 0.16, 0.1), fill(WHITE, dark ? 0.35 : 0.6, 0.04));
}

export const paintGuests = (dark: boolean): GuestArt => ({
  sits: paintStill([-1.4, -1.5, 2.8, 2.8], (canvas) => paintGuest(canvas, dark, 0), 44),
  flies: paintStill([-2, -1.6, 4, 3.2], (canvas) => paintGuest(canvas, dark, 0.75), 44),
  shade: newSoft([6, 18, 44], 32),
});

/** `size` is half of its width, in points. */
export function drawGuest(
  canvas: SkCanvas,
  { x, y, flight, thrown, turn }: Guest,
  size: number,
  seconds: number,
  art: GuestArt,
  over: SkPaint,
) {
  'worklet';
  const up = flight === undefined ? 0 : Math.sin(Math.PI * flight) * thrown;
  const top = y - size * 3.2 * up;
  const scale = size * (1 + 0.35 * up);
  drawSoft(canvas, x + size * (0.35 + up), y + size * (0.5 + 1.6 * up), size * (1.5 + up), 0.6 / (1 + 1.5 * up), art.shade);
  over.setAlphaf(1);
  canvas.save();
  canvas.translate(x, top);
  canvas.rotate((180 / Math.PI) * turn, 0, 0);
  if (flight !== undefined) canvas.scale(1 - 0.14 * Math.sin(90 * seconds), 1);
  drawStamp(canvas, flight === undefined ? art.sits : art.flies, 0, 0, scale, over);
  canvas.restore();
}

export function freeGuests({ sits, flies, shade }: GuestArt) {
  'worklet';
  for (const { image } of [sits, flies, shade.spot]) image.dispose();
}
