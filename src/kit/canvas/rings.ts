import { BlendMode, type SkCanvas, type SkPaint } from '@shopify/react-native-skia';
import { type Ink, line, newPaint, onto } from './brush';
import { drawStamp, paintStill, type Still } from './still';

/** Soft rings that grow while their line keeps its width, as waves do: painted once in many sizes, since lines are dear in each frame. */
export type Rings = { sizes: { radius: number; ring: Still }[]; paint: SkPaint };

/** So much larger is each than the one before: between them nobody sees that its line is stretched. */
const STEP = 1.15;

/** From one radius to another; the line is as soft as the `widths` that lie on each other. `detail` is in pixels a unit. */
export function newRings(ink: Ink, widths: readonly number[], from: number, to: number, detail: number): Rings {
  const wide = Math.max(...widths);
  const count = 1 + Math.ceil(Math.log(to / from) / Math.log(STEP));
  const sizes = Array.from({ length: count }, (_, n) => {
    const radius = from * STEP ** n;
    const out = radius + wide;
    const paint = (canvas: SkCanvas) => {
      for (const width of widths) canvas.drawCircle(0, 0, radius, onto(line(ink, width, 1 / widths.length), BlendMode.Plus));
    };
    return { radius, ring: paintStill([-out, -out, 2 * out, 2 * out], paint, detail) };
  });
  return { sizes, paint: newPaint() };
}

export function drawRing(canvas: SkCanvas, x: number, y: number, radius: number, opacity: number, { sizes, paint }: Rings) {
  'worklet';
  if (opacity <= 0.002) return;
  const at = Math.round(Math.log(radius / sizes[0].radius) / Math.log(STEP));
  const size = sizes[Math.max(0, Math.min(sizes.length - 1, at))];
  paint.setAlphaf(Math.min(1, opacity));
  drawStamp(canvas, size.ring, x, y, radius / size.radius, paint);
}

export function freeRings({ sizes }: Rings) {
  'worklet';
  for (const { ring } of sizes) ring.image.dispose();
}
