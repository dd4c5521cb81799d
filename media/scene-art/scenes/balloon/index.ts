import type { SkCanvas } from '@shopify/react-native-skia';
import { channels } from '@/kit/canvas/brush';
import { BODY, CLOUD, HAZE, LAND, SCREEN, SUNS, TAG } from '@/mini-apps/mind/balloon/pictures';
import { BALLOONS, LAYERS, SKIES, type SkyName } from '@/mini-apps/mind/balloon/skies';
import { paintBalloon } from './body';
import { paintCloud, paintHaze } from './clouds';
import { paintLand } from './land';
import { paintTag } from './tag';

const picture = (width: number, height: number, quality: number, draw: (canvas: SkCanvas) => void) => ({
  width: Math.ceil(width),
  height: Math.ceil(height),
  quality,
  draw,
});

function land(name: SkyName) {
  const { width, height, top, detail } = LAND;
  return picture(width * detail, height * detail, 84, (canvas) => {
    canvas.scale(detail, detail);
    canvas.translate(0, -top);
    paintLand(canvas, SCREEN.width, SCREEN.height, SKIES[name], SUNS[name].x * SCREEN.width);
  });
}

function clouds() {
  const [width, height] = [CLOUD.width * CLOUD.detail, CLOUD.height * CLOUD.detail];
  return picture(HAZE.x + 2 * HAZE.width, CLOUD.rows * height, 84, (canvas) => {
    const cells = LAYERS.flatMap(({ count }, layer) => Array.from({ length: count }, (_, index) => ({ layer, index })));
    cells.forEach(({ layer, index }, i) => {
      canvas.save();
      canvas.translate((i % CLOUD.columns) * width, Math.floor(i / CLOUD.columns) * height);
      paintCloud(canvas, layer, index);
      canvas.restore();
    });
    canvas.translate(HAZE.x, 0);
    paintHaze(canvas, false);
    canvas.translate(HAZE.width, 0);
    paintHaze(canvas, true);
  });
}

function balloons(name: SkyName) {
  const { width, height, radius } = BODY;
  return picture(BALLOONS.length * width * radius, height * radius, 90, (canvas) => {
    for (const colour of BALLOONS) {
      paintBalloon(canvas, channels(colour), SKIES[name]);
      canvas.translate(width * radius, 0);
    }
  });
}

const names = Object.keys(SKIES) as SkyName[];

export const pictures = {
  'balloon-clouds': clouds(),
  'balloon-tag': picture(TAG.width * TAG.detail, TAG.height * TAG.detail, 84, (canvas) => {
    canvas.scale(TAG.detail, TAG.detail);
    paintTag(canvas);
  }),
  ...Object.fromEntries(
    names.flatMap((name) => [
      [`balloon-land-${name}`, land(name)],
      [`balloons-${name}`, balloons(name)],
    ]),
  ),
};
