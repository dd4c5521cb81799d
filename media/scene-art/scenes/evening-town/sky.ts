import type { SkCanvas } from '@shopify/react-native-skia';
import { fill } from '@/kit/canvas/brush';
import { clamp, hash01 } from '@/kit/numbers/random';
import { CLOUDS, MILKY_WAY } from '@/mini-apps/sleep/wind-down/evening/pictures';
import { cloud, hazeImage, noise } from '../../noise';

/** Long thin streaks that lean a little, closer together towards the roofs, as far clouds are. */
function cloudAt(u: number, v: number) {
  const [x, y] = [2.4 * u, v + 0.045 * Math.sin(2.6 * u + 1) - 0.05 * u + 0.02 * (noise(3 * u + 7, 5 * v) - 0.5)];
  const wisp = (below: number) => cloud(1.9 * x + 1.3 * y, 19 * Math.max(0, y + below) ** 1.4 + 0.5 * x);
  const bands = noise(0.7 * x + 4, 11 * Math.max(0, y) ** 1.5 + 2);
  const inSky = clamp(v * 5 - 0.5, 0, 1) * clamp((0.92 - v) * 5, 0, 1);
  return {
    thick: clamp((bands - 0.42) * 2.2, 0, 1) * clamp((wisp(0) - 0.36) * 3, 0, 1) * inSky,
    // The light comes from below: a cloud shines where there is less of it beneath.
    light: clamp(0.5 + (wisp(0) - wisp(0.014)) * 5 + 0.35 * (v - 0.4) + 0.2 * (u - 0.5), 0, 1),
  };
}

export function paintClouds(canvas: SkCanvas) {
  const clouds = hazeImage(CLOUDS.width, CLOUDS.height, (u, v) => {
    const { thick, light } = cloudAt(u, v);
    return [255 * light, 255 * light, 255 * light, thick];
  });
  canvas.drawImage(clouds, 0, 0);
}

const SPECKS = 900;

/** From the upper left to the lower right, with a dark lane. */
export function paintMilkyWay(canvas: SkCanvas) {
  const { width, height } = MILKY_WAY;
  const middle = (x: number) => 0.1 * height + 0.95 * x;
  const band = hazeImage(width, height, (u, v) => {
    const [x, y] = [u * width, v * height];
    const off = (y - middle(x) + 60 * (noise(x / 130, y / 130) - 0.5)) / width;
    const dust = cloud(x / 80 + 2, y / 80);
    const lane = clamp((cloud(x / 58 + 9, y / 58 + 3) - 0.46) * 4.5, 0, 1) * Math.exp(-((off / 0.09) ** 2));
    const light = Math.exp(-((off / 0.26) ** 2)) * (0.25 + dust) * (1 - 0.75 * lane) * clamp((0.96 - v) * 4, 0, 1);
    return [128, 143, 209, 0.15 * light];
  });
  canvas.drawImage(band, 0, 0);
  const speck = fill('#DCE2FF');
  for (let i = 0; i < SPECKS; i++) {
    const x = hash01(i + 0.1) * width;
    const y = middle(x) + (hash01(i + 0.4) + hash01(i + 0.7) + hash01(i + 0.9) - 1.5) * 0.62 * width;
    speck.setAlphaf((0.1 + 0.3 * hash01(i) ** 3) * clamp((0.96 - y / height) * 4, 0, 1));
    canvas.drawCircle(x, y, 0.5, speck);
  }
}
