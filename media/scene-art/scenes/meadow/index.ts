import type { SkCanvas } from '@shopify/react-native-skia';
import { placed } from '@/kit/canvas/brush';
import { BLADES, CLOUDS, FENCE, LAND, MOON, MOON_RADIUS, type Part, THINGS, TUFTS } from '@/mini-apps/sleep/counting-sheep/pictures';
import { paintFence } from './fence';
import { paintBlade, paintTuft } from './grass';
import { paintLand } from './land';
import { paintFlock } from './sheep';
import { paintClouds, paintMoon } from './sky';

const sized = ({ width, height, detail }: typeof THINGS, paint: (canvas: SkCanvas) => void) => ({
  width: Math.ceil(width * detail),
  height: Math.ceil(height * detail),
  draw(canvas: SkCanvas) {
    canvas.scale(detail, detail);
    paint(canvas);
  },
});

const at = (canvas: SkCanvas, { x, y, left, top }: Part, paint: () => void) => placed(canvas, [x - left, y - top], 0, paint);

function paintThings(canvas: SkCanvas) {
  paintFlock(canvas);
  at(canvas, FENCE, () => paintFence(canvas));
  at(canvas, MOON, () => {
    canvas.scale(MOON_RADIUS, MOON_RADIUS);
    paintMoon(canvas);
  });
  const row = (grass: typeof TUFTS, paint: (canvas: SkCanvas, kind: number) => void) => {
    for (let kind = 0; kind < grass.kinds; kind++) at(canvas, { ...grass, x: grass.x + kind * grass.width }, () => paint(canvas, kind));
  };
  row(BLADES, paintBlade);
  row(TUFTS, paintTuft);
}

export const pictures = {
  'meadow-land': { ...sized(LAND, paintLand), quality: 88 },
  'meadow-things': { ...sized(THINGS, paintThings), quality: 90 },
  'meadow-clouds': { width: CLOUDS.columns, height: CLOUDS.rows, quality: 90, draw: paintClouds },
};
