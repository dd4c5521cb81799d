import { ClipOp, FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia } from '@shopify/react-native-skia';
import { CELL, DETAIL, PLAIN } from '@/engine/games/paper-plane/houses';
import type { Look } from '@/engine/games/paper-plane/looks';
import { PLANE, THINGS } from '@/engine/games/paper-plane/things';
import { LEANS, MOST } from '@/engine/games/paper-plane/wings';
import { newPaint } from '@/kit/canvas/brush';
import { parseColor, WHITE } from '@/kit/numbers/colour';
import { drawWings } from './wings';

/** Pale and nearly of one colour: the houses behind. */
function veil([cover, colour]: Look['far'], night: readonly number[] = [1, 1, 1]) {
  const [r, g, b] = (parseColor(colour) ?? WHITE).map((channel) => (cover * channel) / 255);
  const [x, y, z] = night.map((left) => (1 - cover) * left);
  const paint = newPaint();
  paint.setColorFilter(Skia.ColorFilter.MakeMatrix([x, 0, 0, 0, r, 0, y, 0, 0, g, 0, 0, z, 0, b, 0, 0, 0, 1, 0]));
  return paint;
}

export function drawThings(canvas: SkCanvas, look: Look, town: SkImage) {
  const [first] = THINGS.far;
  const near = Skia.XYWHRect(0, 0, PLAIN * CELL.width * DETAIL, CELL.height * DETAIL);
  const far = Skia.XYWHRect(0, 0, PLAIN * first.width, first.height);
  canvas.drawImageRectOptions(town, near, far, FilterMode.Linear, MipmapMode.Linear, veil(look.far, look.night));
  THINGS.planes.forEach((leans, wing) => {
    leans.forEach((place, i) => {
      canvas.save();
      canvas.clipRect(place, ClipOp.Intersect, false);
      canvas.translate(place.x, place.y);
      canvas.scale(PLANE.detail, PLANE.detail);
      canvas.translate(-PLANE.x, -PLANE.y);
      drawWings(canvas, wing, MOST * ((2 * i) / (LEANS - 1) - 1), look);
      canvas.restore();
    });
  });
}
