import type { SkCanvas, SkPaint } from '@shopify/react-native-skia';
import { oval, shape } from '@/kit/canvas/brush';
import type { PlayArea } from '@/kit/frame/area';
import { clamp } from '@/kit/numbers/random';

/** From the body at (0, 0) to its tip at (1, 0): broad at the shoulder, bent at the wrist. */
const WING = shape('M-.05 .1C.2-.28 .45-.42 1 0C.6-.2 .34-.08-.05 .24Z');
const BODY = oval(0, 0.09, 0.13, 0.17);

const PASSING = 22;
const PAUSE = 26;

/** A few birds cross the sky, and then there are none for a while. They beat their wings, and then they glide. */
export function drawBirds(canvas: SkCanvas, { width, height }: PlayArea, seconds: number, paint: SkPaint) {
  'worklet';
  const passed = (seconds % (PASSING + PAUSE)) / PASSING;
  if (passed > 1) return;
  for (let i = 0; i < 4; i++) {
    const x = -60 + passed * (width + 120) - 18 * i - 6 * (i % 2);
    const y = 0.3 * height - 0.08 * height * passed + (i % 2 ? 9 : -4) + 3 * i;
    const effort = 0.35 + 0.65 * clamp(0.5 + 1.6 * Math.sin(0.9 * seconds + 0.5 * i), 0, 1);
    const beat = Math.sin(7 * seconds + 1.3 * i) * effort;
    const size = 1.35 * (5 - 0.4 * i);
    canvas.save();
    canvas.translate(x, y - 0.8 * beat);
    canvas.scale(size, size);
    canvas.drawOval(BODY, paint);
    for (let side = -1; side <= 1; side += 2) {
      canvas.save();
      canvas.scale(side * (1 - 0.14 * Math.abs(beat)), 1);
      canvas.skew(0, 0.62 * beat - 0.1);
      canvas.drawPath(WING, paint);
      canvas.restore();
    }
    canvas.restore();
  }
}
