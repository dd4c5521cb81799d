import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia } from '@shopify/react-native-skia';
import { KINDS } from '@/engine/games/fruit-merge/fruits';
import { BOX, FINE, PLACE, STEPS } from '@/engine/games/fruit-merge/ladder';
import { PARTS } from '@/engine/games/fruit-merge/parts';
import { fill } from '@/kit/canvas/brush';

export function paintLadder(canvas: SkCanvas, fruits: SkImage) {
  canvas.save();
  canvas.translate(PLACE.x, PLACE.y);
  canvas.scale(FINE, FINE);
  canvas.translate(-BOX.x, -BOX.y);
  KINDS.forEach(({ radius }, kind) => {
    const { skin, light, place, crown, top } = PARTS[kind];
    const step = STEPS[kind];
    canvas.save();
    canvas.translate(step.middle, 17 - step.radius);
    canvas.drawOval(Skia.XYWHRect(-step.radius, 0.8 * step.radius, 2.3 * step.radius, 0.36 * step.radius), fill('#240D1E', 0.45, 1.2));
    canvas.scale(step.radius / radius, step.radius / radius);
    for (const [part, to] of [
      [skin, place],
      [light, place],
      [crown, top],
    ]) {
      canvas.drawImageRectOptions(fruits, part, to, FilterMode.Linear, MipmapMode.Linear);
    }
    canvas.restore();
  });
  canvas.restore();
}
