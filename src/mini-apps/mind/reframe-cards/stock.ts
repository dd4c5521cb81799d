import { PaintStyle, type SkCanvas, type SkPaint } from '@shopify/react-native-skia';
import { across, around, evenly, fill, inside, line, shape } from '@/kit/canvas/brush';
import { alpha } from '@/kit/numbers/colour';
import { layGrain } from '../paperGrain';
import { VIGNETTES, WINDOW } from './vignettes';

export type StockLook = {
  /** The paper, from its lighter to its deeper tone. */
  colors: readonly [string, string];
  ink: string;
  seed: number;
  /** How strong the sheen is. */
  light?: number;
};

/** Printed card stock. */
export function paintStock(canvas: SkCanvas, width: number, height: number, { colors, ink, seed, light = 0.35 }: StockLook) {
  const [pale, deep] = colors;
  canvas.drawPaint(
    across(
      [0, 0],
      [0.6 * width, height],
      [
        [0, pale],
        [1, deep],
      ],
    ),
  );
  canvas.drawPaint(
    around([0.2 * width, 0.12 * height], 0.9 * Math.max(width, height), [
      [0, '#FFFFFF', light],
      [0.55, '#FFFFFF', 0],
      [1, 'rgba(40,24,10,0.12)'],
    ]),
  );
  pressed(canvas, 0.7 * light, ink, (colour, strength) => {
    frame(canvas, width, height, 12, 16, line(colour, 1.2, 0.35 * strength));
    frame(canvas, width, height, 17, 12, line(colour, 0.6, 0.25 * strength));
    ornaments(canvas, width, height, line(colour, 1, 0.4 * strength));
  });
  layGrain(canvas, 'stock', seed);
}

/** Letterpress: the type bites into the paper, and the lower lip of each line catches the light. */
function pressed(canvas: SkCanvas, lip: number, ink: string, draw: (colour: string, strength: number) => void, deep = 0.7) {
  canvas.save();
  canvas.translate(deep, deep);
  draw('#FFFFFF', lip);
  canvas.restore();
  draw(ink, 1);
}

function frame(canvas: SkCanvas, width: number, height: number, inset: number, corner: number, paint: SkPaint) {
  const rect = { x: inset, y: inset, width: width - 2 * inset, height: height - 2 * inset };
  canvas.drawRRect({ rect, rx: corner, ry: corner }, paint);
}

/** A lozenge between two leaves, in the middle of the upper and the lower frame line. */
const ORNAMENT =
  'M0 -4 L4 0 L0 4 L-4 0Z M7 0 C10 -4 15 -4 19 0 C15 4 10 4 7 0Z M-7 0 C-10 -4 -15 -4 -19 0 C-15 4 -10 4 -7 0Z M7 0 H24 M-7 0 H-24';

function ornaments(canvas: SkCanvas, width: number, height: number, paint: SkPaint) {
  const ornament = shape(ORNAMENT, 0.8);
  for (const y of [22.5, height - 22.5]) {
    canvas.save();
    canvas.translate(width / 2, y);
    canvas.drawPath(ornament, paint);
    canvas.restore();
  }
}

/** Where the medal lies, and how wide it is. */
export type Medal = { x: number; y: number; size: number };

/** The picture of a trap, by its place in the deck, and in it the raised medal for its icon. */
export function paintMedal(canvas: SkCanvas, { x, y, size }: Medal, index: number, paper: string, ink: string) {
  const r = size / 2;
  canvas.save();
  canvas.translate(x, y);

  canvas.save();
  canvas.scale(r, r);
  const view = shape(WINDOW);
  inside(canvas, view, () => {
    canvas.drawPaint(across([0, -1.9], [0, 1.9], evenly([alpha(ink, 0.16), alpha(ink, 0.04)])));
    for (const [svg, strength, wide] of VIGNETTES[index % VIGNETTES.length]) {
      const colour = strength < 0 ? paper : ink;
      canvas.drawPath(shape(svg), wide ? line(colour, wide, Math.abs(strength)) : fill(colour, Math.abs(strength)));
    }
  });
  pressed(canvas, 0.8, ink, (colour, strength) => canvas.drawPath(view, line(colour, 1.2 / r, colour === ink ? 0.5 : strength)), 0.7 / r);
  canvas.restore();

  const shadow = around([1, 0.12 * r], 1.28 * r, [
    [0.66, 'rgba(50,28,8,0.34)'],
    [0.8, 'rgba(50,28,8,0.2)'],
    [1, 'rgba(50,28,8,0)'],
  ]);
  canvas.drawCircle(1, 0.12 * r, 1.28 * r, shadow);
  canvas.drawCircle(0, 0, r, fill(paper));
  const face = across(
    [-0.6 * r, -r],
    [0.6 * r, r],
    [
      [0, '#FFFFFF', 0.95],
      [1, paper],
    ],
  );
  canvas.drawCircle(0, 0, r, face);
  const bevel = across(
    [-0.7 * r, -0.7 * r],
    [0.7 * r, 0.7 * r],
    [
      [0, '#FFFFFF'],
      [0.5, '#FFFFFF', 0],
      [1, 'rgba(70,42,14,0.3)'],
    ],
  );
  bevel.setStyle(PaintStyle.Stroke);
  bevel.setStrokeWidth(1);
  canvas.drawCircle(0, 0, r - 0.5, bevel);
  pressed(canvas, 0.8, ink, (colour, strength) => canvas.drawCircle(0, 0, r - 6, line(colour, 1.2, colour === ink ? 0.4 : strength)));
  canvas.restore();
}
