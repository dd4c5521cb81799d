import { type SkCanvas, Skia, type SkPathBuilder } from '@shopify/react-native-skia';
import { fill, line } from '@/kit/canvas/brush';
import type { Tuft } from '@/mini-apps/meditation/leaves-on-stream/course';

/** From the shade between the blades to those that stand in the light. */
export const GREENS = ['#1F3215', '#2C451B', '#3B5822', '#4D6D2A', '#638437', '#809C49', '#A0B562'];

/** A blade of grass: broad at its foot, bent, and pointed. */
export function addBlade(path: SkPathBuilder, x: number, y: number, bend: number, long: number, wide: number) {
  const [midX, midY] = [x + 0.4 * bend, y - 0.6 * long];
  path.moveTo(x, y + 0.08 * long);
  path.lineTo(x - wide / 2, y - 0.08 * long);
  path.quadTo(midX - wide * 0.45, midY, x + bend, y - long);
  path.quadTo(midX + wide * 0.45, midY, x + wide / 2, y - 0.08 * long);
  path.close();
}

/** A tuft around its foot. `n` gives each another mixture of greens. */
export function paintTuft(canvas: SkCanvas, { blades }: Tuft, n: number) {
  canvas.drawOval(Skia.XYWHRect(-8, -2.5, 18, 6), fill('#0A1408', 0.35, 1.6));
  for (const [i, { x, bend, long }] of blades.entries()) {
    const blade = Skia.PathBuilder.Make();
    addBlade(blade, x, 0, bend, long, 2.4);
    canvas.drawPath(blade.detach(), fill(GREENS[1 + ((i + 3 * n) % 5)]));
    const rib = Skia.PathBuilder.Make()
      .moveTo(x, -0.2 * long)
      .quadTo(x + 0.4 * bend, -0.6 * long, x + bend, -long);
    canvas.drawPath(rib.detach(), line('#AAC86E', 0.5, 0.45));
  }
}
