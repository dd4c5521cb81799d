import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, fill, inside, line, type Point, polygon } from '@/kit/canvas/brush';
import { hash01 } from '@/kit/numbers/random';
import { PAPER_TINTS, SLIP_FOOT, SLIP_LAYOUT, SLIP_WIDTH } from '@/mini-apps/mind/worry-time/pictures';
import { down } from './card';

/** Written by hand: nobody needs to read it. */
export function scribble(x: number, y: number, width: number, seed: number) {
  const path = Skia.PathBuilder.Make().moveTo(x, y);
  let at = x;
  for (let i = 100 * seed; at < x + width; i += 3) {
    const step = 1.1 + 0.9 * hash01(i);
    const high = hash01(i + 1) > 0.8 ? 3.3 : 1.5;
    if (hash01(i + 2) > 0.86) {
      at += 2.2;
      path.moveTo(at, y);
      continue;
    }
    path.quadTo(at + 0.2 * step, y - high, at + 0.55 * step, y - 0.5 * high).quadTo(at + 0.8 * step, y + 0.7, at + step, y - 0.2);
    at += step;
  }
  return path.detach();
}

/** One slip, upright. */
export function drawSlip(canvas: SkCanvas, index: number) {
  const { x, h } = SLIP_LAYOUT[index];
  const top = SLIP_FOOT - h;
  const foot = SLIP_FOOT + 10;
  // A hand has torn it off a pad: its upper edge is not quite straight.
  const torn = Array.from({ length: 16 }, (_, i): Point => [x + 0.6 + 1.92 * i, top + 0.7 * hash01(16 * index + i)]);
  const sheet = polygon([[x, foot], [x, top + 1.6], ...torn, [x + SLIP_WIDTH, top + 1.6], [x + SLIP_WIDTH, foot]]);

  canvas.save();
  canvas.translate(1.6, 1.2);
  canvas.drawPath(sheet, fill('#2C1808', 0.36, 2.2));
  canvas.restore();
  canvas.drawPath(sheet, fill(PAPER_TINTS[index % PAPER_TINTS.length]));
  inside(canvas, sheet, () => {
    const light = across(
      [x, 0],
      [x + SLIP_WIDTH, 0],
      [
        [0, '#FFFFFF', 0.5],
        [0.55, '#FFFFFF', 0.2],
        [1, '#5A3C1E', 0.12],
      ],
    );
    canvas.drawPath(sheet, light);
    // It was folded once.
    const crease = top + 16 + 5 * hash01(index);
    canvas.drawRect(
      { x, y: crease, width: SLIP_WIDTH, height: 3 },
      down(crease, crease + 3, [
        [0, '#5A3C1E', 0.2],
        [1, '#5A3C1E', 0],
      ]),
    );
    canvas.drawRect({ x, y: crease - 1, width: SLIP_WIDTH, height: 1 }, fill('#FFFFFF', 0.4));
    for (const [row, width] of [18, 14, 17, 11].entries()) {
      canvas.drawPath(scribble(x + 5, top + 10 + 7.2 * row, width, 5 * index + row), line('#46321E', 0.75, row % 2 ? 0.5 : 0.62));
    }
  });
}
