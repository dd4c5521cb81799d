import { ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, channels, inside, line } from '@/kit/canvas/brush';
import { TAG } from '@/mini-apps/mind/balloon/pictures';
import { baked, PAPER } from './shaders';

const CREAM = '#FBF3E2';
/** Its upper corners are cut off, all are worn round. */
const CUT = 20;
const CORNER = 9;

const shape = Skia.PathBuilder.Make()
  .moveTo(CUT + 6, 0.5)
  .lineTo(TAG.width - CUT - 6, 0.5)
  .quadTo(TAG.width - CUT, 0.5, TAG.width - CUT + 4, 4)
  .lineTo(TAG.width - 4, CUT)
  .quadTo(TAG.width - 0.5, CUT + 4, TAG.width - 0.5, CUT + 10)
  .lineTo(TAG.width - 0.5, TAG.height - CORNER)
  .quadTo(TAG.width - 0.5, TAG.height - 0.5, TAG.width - CORNER, TAG.height - 0.5)
  .lineTo(CORNER, TAG.height - 0.5)
  .quadTo(0.5, TAG.height - 0.5, 0.5, TAG.height - CORNER)
  .lineTo(0.5, CUT + 10)
  .quadTo(0.5, CUT + 4, 4, CUT)
  .lineTo(CUT - 4, 4)
  .quadTo(CUT, 0.5, CUT + 6, 0.5)
  .close()
  .detach();

/** A tag of handmade paper with a copper eyelet for the string. */
export function paintTag(canvas: SkCanvas) {
  const { width, height, hole } = TAG;
  const middle = width / 2;
  canvas.clipPath(Skia.PathBuilder.Make().addCircle(middle, hole, 3.4).detach(), ClipOp.Difference, true);
  inside(canvas, shape, () => {
    canvas.drawPaint(baked(PAPER, [width, height, ...channels(CREAM).map((channel) => channel / 255)]));
    // It bends a little, so the light slides over it.
    const bend = across(
      [0, 0],
      [width, 0.7 * height],
      [
        [0, '#FFFFFF', 0.34],
        [0.36, '#FFFFFF', 0],
        [0.62, '#6B4A26', 0],
        [1, '#6B4A26', 0.15],
      ],
    );
    canvas.drawPaint(bend);
  });
  canvas.drawPath(shape, line('#8A6A3E', 0.8, 0.35));
  canvas.drawCircle(middle, hole, 6.2, line('#C98F5E', 3.6, 0.92));
  canvas.drawCircle(middle - 0.4, hole - 0.5, 7.2, line('#FFF1DC', 0.7, 0.5));
  canvas.drawCircle(middle, hole, 8.2, line('#6B4A26', 0.8, 0.22));
}
