import { ClipOp, type SkCanvas, Skia, type SkPaint } from '@shopify/react-native-skia';
import { across, fill, inside, line, shape } from '@/kit/canvas/brush';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { clamp, hash01 } from '@/kit/numbers/random';
import { FACE } from './sheet';

const TOP = -FACE.high / 2;
const FOOT = FACE.high / 2 + FACE.front;

/** Frost grows in from a corner, each stem with its needles. */
function fern(x: number, y: number, towards: number) {
  let path = '';
  for (let stem = 0; stem < 3; stem++) {
    const turn = towards + 0.42 * (stem - 1);
    const long = 0.3 + 0.13 * hash01(stem + 3 * x + 7 * y);
    path += `M${x} ${y} L${x + long * Math.cos(turn)} ${y + long * Math.sin(turn)}`;
    for (let at = 0.25; at < 0.95; at += 0.17) {
      const [bx, by] = [x + at * long * Math.cos(turn), y + at * long * Math.sin(turn)];
      for (const side of [-0.8, 0.8]) {
        const needle = 0.28 * long * (1.1 - at);
        path += `M${bx} ${by} L${bx + needle * Math.cos(turn + side)} ${by + needle * Math.sin(turn + side)}`;
      }
    }
  }
  return path;
}

/** A block of ice around a tile: clear in the middle, where its sign is, white at the rim, with icicles over the edge. For a tile that is 1 wide. */
export const paintIce = () =>
  paintStill(
    [-0.56, -0.68, 1.12, 1.72],
    (canvas) => {
      const block = Skia.PathBuilder.Make()
        .addRRect(Skia.RRectXY(Skia.XYWHRect(-0.51, TOP - 0.02, 1.02, FOOT - TOP), 0.11, 0.11))
        .detach();
      const icicles = shape(
        [-0.4, -0.22, -0.06, 0.13, 0.3, 0.41]
          .map((x, n) => `M${x - 0.055} ${FOOT - 0.08} L${x} ${FOOT + 0.02 + 0.08 * hash01(n + 0.4)} L${x + 0.055} ${FOOT - 0.08}Z`)
          .join(''),
      );
      canvas.drawPath(icicles, fill('#3E7FA8', 0.5, 0.02));
      canvas.drawPath(icicles, fill('#DDF4FF', 0.9));
      canvas.drawPath(
        block,
        across(
          [-0.5, TOP],
          [0.5, FOOT],
          [
            [0, '#F4FCFF', 0.6],
            [0.4, '#BFE6F8', 0.3],
            [0.7, '#8CCBEA', 0.42],
            [1, '#5FA9D2', 0.62],
          ],
        ),
      );
      inside(canvas, block, () => {
        // Thick at the rim, where light is caught.
        canvas.drawPath(block, line('#3F8DBB', 0.12, 0.55, 0.05));
        canvas.drawPath(block, line('#FFFFFF', 0.13, 0.85, 0.035));
        const corners = [fern(-0.5, TOP, 0.85), fern(0.5, TOP, 2.35), fern(-0.5, 0.58, -0.8), fern(0.5, 0.58, -2.3)].join('');
        canvas.drawPath(shape(corners), line('#FFFFFF', 0.014, 0.95));
        // Its front stands in the shade.
        canvas.drawRect(Skia.XYWHRect(-0.5, 0.58, 1, FACE.front), fill('#4A94C0', 0.34));
        canvas.drawPath(shape('M-0.46 0.58 H0.46'), line('#FFFFFF', 0.025, 0.9));
      });
      const crack = shape('M0.1 -0.6 L0.03 -0.36 L0.13 -0.2 L-0.05 0.1 L0.02 0.3 L-0.06 0.58 M0.13 -0.2 L0.3 -0.1 M-0.05 0.1 L-0.24 0.2');
      canvas.translate(0.012, 0.012);
      canvas.drawPath(crack, line('#3D86B2', 0.016, 0.6));
      canvas.translate(-0.012, -0.012);
      canvas.drawPath(crack, line('#FFFFFF', 0.014, 0.95));
      // The window in it.
      canvas.drawPath(shape('M-0.38 -0.3 L-0.38 -0.46 Q-0.38 -0.5 -0.34 -0.5 L-0.1 -0.5 L-0.3 -0.3Z'), fill('#FFFFFF', 0.75, 0.012));
    },
    190,
  );

/** At the middle of a tile's face. Broken, its halves slip off and are gone. */
export function drawIce(canvas: SkCanvas, ice: Still, x: number, y: number, unit: number, melts: number, paint: SkPaint) {
  'worklet';
  const gone = melts > 0 ? clamp(1 - melts, 0, 1) : 0;
  paint.setAlphaf(1 - gone * gone);
  for (const side of gone ? [-1, 1] : [0]) {
    canvas.save();
    canvas.translate(x + side * 0.34 * gone * unit, y + 0.5 * gone * gone * unit);
    canvas.rotate(16 * side * gone, 0, 0);
    canvas.scale(unit, unit);
    if (side) canvas.clipRect({ x: side < 0 ? -1 : 0, y: -1, width: 1, height: 3 }, ClipOp.Intersect, true);
    drawStill(canvas, ice, paint);
    canvas.restore();
  }
}
