import type { SkCanvas } from '@shopify/react-native-skia';
import { across, channels, fill, inside, type Stop } from '@/kit/canvas/brush';
import { BLACK, type Colour, mix } from '@/kit/numbers/colour';
import { BODY } from '@/mini-apps/mind/balloon/pictures';
import { balloonPath, knotPath, type SkyPalette } from '@/mini-apps/mind/balloon/skies';
import { BALLOON, baked } from './shaders';

const parts = (colour: Colour) => colour.map((channel) => channel / 255);
const oval = (x: number, y: number, width: number, height: number) => ({ x, y, width, height });

/** Thin rubber in the light of its sky: from the upper left by day and by night, from low down when the sun is at the horizon. */
export function paintBalloon(canvas: SkCanvas, colour: Colour, sky: SkyPalette) {
  const { left, top, radius: r } = BODY;
  const low = sky.label === 'Dawn' || sky.label === 'Dusk';
  const side = sky.label === 'Dawn' || sky.label === 'Night' ? 1 : -1;
  const towards = low ? [0.62 * side, -0.3, 0.72] : [0.46 * side, -0.6, 0.66];
  const day = sky.stars ? 0.3 : sky.tone === 'light' ? 0.72 : 1;
  const [sun, dark, bright] = [sky.sun, sky.low[0], sky.low[2]].map(channels);

  canvas.save();
  canvas.translate(-left * r, -top * r);
  inside(canvas, balloonPath(r), () =>
    canvas.drawPaint(baked(BALLOON, [r, ...parts(colour), ...towards, ...parts(sun), ...parts(dark), ...parts(bright), day])),
  );
  const deep = mix(colour, mix(BLACK, dark, 0.3), 0.36 + 0.3 * (1 - day));
  const light = mix(colour, sun, 0.25 * day);
  const round: Stop[] = [
    [0, deep],
    [0.4, light],
    [1, deep],
  ];
  canvas.drawPath(knotPath(r), across([-0.07 * r, 0], [0.07 * r, 0], round));
  canvas.drawOval(oval(-0.078 * r, 1.035 * r, 0.156 * r, 0.05 * r), fill(deep));
  canvas.drawOval(oval(-0.066 * r, 1.032 * r, 0.132 * r, 0.03 * r), fill(light, 0.7));
  canvas.drawOval(oval(-0.03 * r, 0.962 * r, 0.06 * r, 0.03 * r), fill(deep, 0.8));
  canvas.restore();
}
