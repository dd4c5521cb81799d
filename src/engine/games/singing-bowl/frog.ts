import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { around, fill, line, oval } from '@/kit/canvas/brush';

/** A frog as large as a thumbnail, that looks at one. Only its head is over the water, until it sits on the flower. */
export function paintFrog(canvas: SkCanvas, dark: boolean) {
  const [light, green, deep] = dark ? ['#6FB09A', '#3C7A6C', '#1C4440'] : ['#B6EFD2', '#5FBFA0', '#2E7A68'];
  const skin = around([-6, -10], 34, [
    [0, light],
    [0.5, green],
    [1, deep],
  ]);
  for (const side of [-1, 1]) {
    canvas.drawOval(oval(15 * side, 11, 9, 6), skin);
    canvas.drawOval(oval(8 * side, 15, 5, 3), fill(light));
  }
  canvas.drawOval(oval(0, 4, 17, 13), skin);
  canvas.drawOval(oval(0, 9, 11, 7), fill('#FFF3D2', 0.5, 1.5));
  canvas.drawOval(oval(0, -6, 16, 10), skin);
  for (const side of [-1, 1]) {
    canvas.drawCircle(9 * side, -14, 6, skin);
    canvas.drawCircle(9 * side, -14.5, 4, fill('#FFF6DC'));
    canvas.drawCircle(8.4 * side, -14, 2.5, fill('#1E1420'));
    canvas.drawCircle(8.4 * side - 0.9, -15, 0.9, fill('#FFFFFF'));
    canvas.drawCircle(11 * side, -4, 2.4, fill('#F49CB0', 0.6, 1));
  }
  canvas.drawPath(Skia.PathBuilder.Make().moveTo(-8, -4).quadTo(0, 1.5, 8, -4).detach(), line(deep, 1.4));
}
