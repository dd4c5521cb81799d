import type { SkCanvas, SkPath } from '@shopify/react-native-skia';
import { FOLDED, ROLLS } from '@/engine/games/laundry-folding/pictures';
import { across, fill, inside, line, onto, polygon, shape } from '@/kit/canvas/brush';
import { type Colour, mix } from '@/kit/numbers/colour';
import { looped } from './terry';

// The game dyes these pictures: see `UNDYED`.
const CLOTH: Colour = [0, 0, 0];
const ACCENT: Colour = [255, 0, 0];
const SHADE: Colour = [0, 255, 0];
const PALE: Colour = [0, 0, 255];

type Folded = keyof typeof ROLLS;

/** Collar, buttons and seams, in the shirt's own points. */
export function seams(canvas: SkCanvas) {
  const seam = line(ACCENT, 1, 0.6);
  const soft = line(SHADE, 3, 0.2, 1.6);
  const both = 'M-56 -130 C-60 -100 -64 -76 -64 -50 M56 -130 C60 -100 64 -76 64 -50 M-112 -62 L-78 -37 M112 -62 L78 -37 M-66 132 H66';
  canvas.drawPath(shape(both), soft);
  canvas.drawPath(shape(both), seam);
  canvas.drawPath(shape('M-7.5 -118 H7.5 V141 H-7.5Z'), fill(CLOTH, 0.5));
  canvas.drawLine(8, -116, 8, 141, soft);
  for (const x of [-7.5, 7.5]) canvas.drawLine(x, -116, x, 141, seam);
  canvas.drawPath(shape('M22 -84 H52 V-52 L37 -44 L22 -52Z'), soft);
  canvas.drawPath(shape('M22 -84 H52 V-52 L37 -44 L22 -52Z'), fill(mix(CLOTH, ACCENT, 0.14)));
  canvas.drawPath(shape('M22 -84 H52 V-52 L37 -44 L22 -52Z M22 -78 H52'), seam);
  canvas.drawPath(shape('M-26 -133 Q0 -146 26 -133 L0 -112Z'), fill(mix(ACCENT, SHADE, 0.35), 0.7));
  for (const way of [-1, 1]) {
    const collar = shape(`M${way * 35} -138 Q${way * 22} -124 0 -114 L${way * 15} -92 L${way * 43} -124Z`);
    canvas.save();
    canvas.translate(1.5, 3);
    canvas.drawPath(collar, fill(SHADE, 0.32, 2));
    canvas.restore();
    canvas.drawPath(collar, fill(mix(CLOTH, PALE, 0.4)));
    canvas.drawPath(collar, seam);
  }
  for (let y = -78; y < 130; y += 42) {
    canvas.drawCircle(0.8, y + 1.3, 3.7, fill(SHADE, 0.36, 0.8));
    canvas.drawCircle(0, y, 3.5, fill(mix(PALE, ACCENT, 0.16)));
    canvas.drawCircle(0, y, 2.4, line(ACCENT, 0.6, 0.6));
    for (const dx of [-0.9, 0.9]) canvas.drawCircle(dx, y, 0.55, fill(mix(ACCENT, SHADE, 0.5)));
  }
}

/** Light from above and shade below, only on what is painted already. */
function shadeOver(canvas: SkCanvas, width: number, top: number, bottom: number) {
  const side = across(
    [0, 0],
    [width, 0],
    [
      [0, PALE, 0.18],
      [0.3, PALE, 0],
      [0.68, SHADE, 0.03],
      [1, SHADE, 0.36],
    ],
  );
  canvas.drawPath(
    polygon([
      [-4, top],
      [width + 4, top],
      [width + 4, bottom],
      [-4, bottom],
    ]),
    onto(side),
  );
}

/** The cloth as the pile shows it: its colour, its loops, or the ends of its stripes. */
function dress(canvas: SkCanvas, outline: SkPath, weave: Folded) {
  canvas.drawPath(outline, fill(CLOTH));
  if (weave === 'terry') canvas.drawPath(outline, looped(SHADE));
  else
    inside(canvas, outline, () => {
      for (let x = 6; x < FOLDED.width; x += weave === 'shirt' ? 9 : 22)
        canvas.drawLine(x, -2, x, 40, line(ACCENT, weave === 'shirt' ? 2.8 : 1.6, 0.75));
    });
}

/** The top of a folded piece. */
export function top(canvas: SkCanvas, weave: Folded) {
  const { width, deep } = FOLDED;
  canvas.translate(-width / 2, -deep);
  const lid = shape(
    `M1 ${deep + 4} Q3 ${deep - 3} 11 3 Q14 0 22 0.6 Q${width / 2} 2.6 ${width - 22} 0.4 Q${width - 13} 0 ${width - 10} 4 Q${width - 3} ${deep - 3} ${width - 1} ${deep + 4}Z`,
  );
  dress(canvas, lid, weave);
  const light = across(
    [0, 0],
    [0, deep + 4],
    [
      [0, PALE, 0.02],
      [1, PALE, 0.3],
    ],
  );
  canvas.drawPath(lid, light);
  shadeOver(canvas, width, -2, deep + 5);
}

/** Two of its layers, folded around each other. */
export function roll(canvas: SkCanvas, weave: Folded) {
  const { width } = FOLDED;
  const each = ROLLS[weave];
  canvas.translate(-width / 2, 0);
  const r = each / 2 + 0.3;
  const bar = shape(
    `M${r} 0 H${width - r} C${width + 1} 0 ${width + 1} ${each + 0.8} ${width - r} ${each + 0.8} H${r} C-1 ${each + 0.8} -1 0 ${r} 0Z`,
  );
  dress(canvas, bar, weave);
  const round = across(
    [0, 0],
    [0, each + 0.8],
    [
      [0, PALE, 0.3],
      [0.3, PALE, 0.06],
      [0.55, SHADE, 0.05],
      [1, SHADE, 0.52],
    ],
  );
  canvas.drawPath(bar, round);
  shadeOver(canvas, width, -1, each + 2);
}
