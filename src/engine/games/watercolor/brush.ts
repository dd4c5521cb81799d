import { type SkCanvas, type SkImage, Skia, type SkPaint, type SkPath } from '@shopify/react-native-skia';
import { across, fill, newPaint, polygon, shape, tint } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { COLOURS } from '../../shared/strokes/colours';
import type { Hand, Tool } from './hands';
import type { Places } from './places';

/** The brush in the hand: its hair takes the colour, and all else is painted once. */
export type Brush = { body: SkImage; hair: SkPath; paint: SkPaint; inks: Float32Array[]; bare: Record<Tool, Float32Array | undefined> };

const DETAIL = 3;
/** In points, with the tip at the bottom in the middle. */
const [WIDE, LONG] = [56, 190];
/** So far the handle leans to the right, in degrees: where a right hand would hold it, and beside the finger. */
const LEANS = 24;
const HAIR = 'M0 0 C-3 -8 -11 -17 -9.5 -29 C-8.5 -36 -6 -39 -5.5 -43 L5.5 -43 C6 -39 8.5 -36 9.5 -29 C11 -17 4 -8 0 0 Z';

export function paintBrush(): Brush {
  const hair = shape(HAIR);
  const body = paintImage(WIDE * DETAIL, LONG * DETAIL, (canvas) => {
    canvas.scale(DETAIL, DETAIL);
    canvas.translate(WIDE / 2, LONG - 4);
    const round = (reach: number, stops: Parameters<typeof across>[2]) => across([-reach, 0], [reach, 0], stops);
    canvas.drawPath(
      hair,
      round(10, [
        [0, '#FFFFFF', 0.1],
        [0.3, '#FFFFFF', 0.42],
        [0.5, '#FFFFFF', 0],
        [1, '#10204A', 0.35],
      ]),
    );
    canvas.drawPath(
      shape('M-5.5 -62 C-8 -84 -5 -130 -3 -176 Q0 -182 3 -176 C5 -130 8 -84 5.5 -62 Z'),
      round(7, [
        [0, '#7E9FD0'],
        [0.35, '#C3D8F4'],
        [0.6, '#9DBAE4'],
        [1, '#6482B4'],
      ]),
    );
    const gold = round(6.5, [
      [0, '#8F6420'],
      [0.3, '#FFE9AE'],
      [0.5, '#DDAE55'],
      [0.8, '#A87627'],
      [1, '#D9AE62'],
    ]);
    canvas.drawPath(
      polygon([
        [-5.6, -42],
        [5.6, -42],
        [6.6, -64],
        [-6.6, -64],
      ]),
      gold,
    );
    for (const y of [-46, -60]) canvas.drawRect(Skia.XYWHRect(-6.4, y, 12.8, 0.9), fill('#6E4A14', 0.45));
  });
  return {
    body,
    hair,
    paint: newPaint(),
    inks: COLOURS.map(({ colour }) => tint(colour)),
    bare: { colour: undefined, water: tint('#BCDDF2'), dry: tint('#D9BC8E'), salt: undefined },
  };
}

/** What is not quite opaque is always drawn in the same way. */
const SHEER = 0.99;

/** A brush in a colour, with its tip at (0, 0). */
function drawHeld(canvas: SkCanvas, { body, hair, paint }: Brush, ink: Float32Array, strength: number) {
  'worklet';
  canvas.rotate(LEANS, 0, 0);
  paint.setColor(ink);
  paint.setAlphaf(strength);
  canvas.drawPath(hair, paint);
  canvas.drawImageRect(
    body,
    { x: 0, y: 0, width: WIDE * DETAIL, height: LONG * DETAIL },
    { x: -WIDE / 2, y: 4 - LONG, width: WIDE, height: LONG },
    paint,
  );
}

export function drawBrush(canvas: SkCanvas, brush: Brush, { line, tool, colour }: Hand, { x, y, cell }: Pick<Places, 'x' | 'y' | 'cell'>) {
  'worklet';
  const tip = line.points.length - 3;
  canvas.save();
  canvas.translate(x + cell * line.points[tip], y + cell * line.points[tip + 1]);
  drawHeld(canvas, brush, brush.bare[tool] ?? brush.inks[colour], SHEER);
  canvas.restore();
}

/** Nobody sees this one: the first stroke would else wait until the phone has made ready how a brush is drawn. */
export function rehearseBrush(canvas: SkCanvas, brush: Brush) {
  'worklet';
  canvas.save();
  canvas.translate(0, LONG);
  drawHeld(canvas, brush, brush.inks[0], 0.004);
  canvas.restore();
}
