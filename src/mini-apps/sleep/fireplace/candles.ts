import { BlendMode, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { around, newPaint } from '@/kit/canvas/brush';
import { drawStamp, paintStill } from '@/kit/canvas/still';
import { CANDLE_X } from './fireplace';
import { CANDLE_BOX, CANDLES } from './pictures';
import type { FireLayout } from './sim';
import { drawPiece, PLAIN, type Sheets, thing } from './wood';

const LOOKS = CANDLES.map((height, i) => ({ height, dark: thing(`candle${i}`), shine: thing(`shine${i}`) }));
const FLAME = thing('flame');
const FLAME_PLACE = Skia.XYWHRect(-0.45, -1, 0.9, 1);
const LIGHT = newPaint(BlendMode.Plus);
/** What a flame gives to the air, with a radius of 1. */
const HALO = paintStill(
  [-1, -1, 2, 2],
  (canvas) =>
    canvas.drawPaint(
      around([0, 0], 1, [
        [0, '#FF9E47', 0.55],
        [0.14, '#FF9E47', 0.3],
        [0.36, '#FF9E47', 0.11],
        [0.65, '#FF9E47', 0.03],
        [1, '#FF9E47', 0],
      ]),
    ),
  48,
);

/** The candles on the mantel. `lit` has one bit for each. */
export function drawCandles(canvas: SkCanvas, { W, s, beamTop }: FireLayout, t: number, lit: number, { things }: Sheets) {
  'worklet';
  for (let i = 0; i < LOOKS.length; i++) {
    const { height, dark, shine } = LOOKS[i];
    const x = CANDLE_X[i] * W;
    const top = beamTop - height * s;
    const { width, above, below } = CANDLE_BOX;
    const place = Skia.XYWHRect(x - (width / 2) * s, top - above * s, width * s, (above + height + below) * s);
    drawPiece(canvas, things, dark, place, 1, PLAIN);
    if (!((lit >> i) & 1)) continue;
    const flicker = 1 + 0.06 * Math.sin(11 * t + 2 * i) + 0.04 * Math.sin(23 * t + i);
    const tall = 15 * s * flicker;
    const base = top - 3 * s;
    drawPiece(canvas, things, shine, place, 0.9 * flicker - 0.1, LIGHT);
    drawStamp(canvas, HALO, x, base - 0.5 * tall, 44 * s * flicker, LIGHT);
    canvas.save();
    canvas.translate(x, base);
    canvas.skew((-1.2 * s * Math.sin(2.3 * t + i)) / tall, 0);
    canvas.scale(11 * s, tall);
    drawPiece(canvas, things, FLAME, FLAME_PLACE, 1, PLAIN);
    canvas.restore();
  }
}
