import { BlurStyle, type SkCanvas, Skia, type SkPaint, TileMode } from '@shopify/react-native-skia';
import type { Colour } from '@/kit/numbers/colour';

/** A short pencil for notes, one long, lying along x from its end to its point. Made once, scaled to the hollow. */
export type Pencil = { parts: { shape: string; paint: SkPaint }[]; shadow: SkPaint };

const HALF = 0.088;
const BODY = `M.03 ${-HALF} L.72 ${-HALF} Q.74 -.058 .72 -.03 Q.75 0 .72 .03 Q.74 .058 .72 ${HALF} L.03 ${HALF} Q0 ${HALF} 0 .05 L0 -.05 Q0 ${-HALF} .03 ${-HALF}Z`;
const WOOD = `M.7 ${-HALF} L.93 -.02 L.93 .02 L.7 ${HALF}Z`;
const LEAD = 'M.92 -.024 L.985 -.004 Q1 0 .985 .004 L.92 .024Z';

export function newPencil(lacquer: Colour, dim: number): Pencil {
  /** Across the pencil: six flat sides, of which one sees three. */
  const across = ([red, green, blue]: readonly number[], shades: readonly number[], stops: readonly number[]) => {
    const paint = Skia.Paint();
    paint.setAntiAlias(true);
    const colours = shades.map((shade) =>
      Float32Array.from([red, green, blue].map((channel) => Math.min(1, (channel / 255) * shade * dim)).concat(1)),
    );
    paint.setShader(Skia.Shader.MakeLinearGradient({ x: 0, y: -HALF }, { x: 0, y: HALF }, colours, [...stops], TileMode.Clamp));
    return paint;
  };
  const flats = [0, 0.28, 0.31, 0.68, 0.71, 1];
  const shadow = Skia.Paint();
  shadow.setColor(Float32Array.of(0.04, 0.02, 0.06, 0.6));
  shadow.setMaskFilter(Skia.MaskFilter.MakeBlur(BlurStyle.Normal, 0.035, true));
  return {
    parts: [
      { shape: WOOD, paint: across([238, 206, 158], [1.06, 1, 0.7], [0, 0.45, 1]) },
      { shape: BODY, paint: across(lacquer, [1.3, 1.22, 1, 0.96, 0.66, 0.58], flats) },
      { shape: LEAD, paint: across([62, 60, 66], [1.5, 1, 0.6], [0, 0.4, 1]) },
    ],
    shadow,
  };
}

/** Around (0, 0). `lift` is 0 when it lies in its hollow and 1 in the hand, when notes are on. For pictures that stand still. */
export function drawPencil(canvas: SkCanvas, { parts, shadow }: Pencil, long: number, lift: number) {
  const lying = (away: number, paint: () => void) => {
    canvas.save();
    canvas.translate(away, 1.3 * away);
    canvas.rotate(-52 + 8 * lift, 0, 0);
    canvas.scale(long, long);
    canvas.translate(-0.5, 0);
    paint();
    canvas.restore();
  };
  const path = (shape: string) => Skia.Path.MakeFromSVGString(shape) ?? Skia.Path.Make();
  lying(long * (0.04 + 0.08 * lift), () => canvas.drawPath(path(`${BODY}${WOOD}`), shadow));
  lying(-0.06 * long * lift, () => {
    for (const { shape, paint } of parts) canvas.drawPath(path(shape), paint);
  });
}
