import type { SkCanvas } from '@shopify/react-native-skia';
import { around, fill, inside, shape } from '@/kit/canvas/brush';
import { clamp, lerp } from '@/kit/numbers/random';
import { CLOUDS } from '@/mini-apps/sleep/counting-sheep/pictures';
import { cloud, drawHaze, hazeImage, noise } from '../../noise';

/** The dark seas that everybody knows: their places on the disc and their radii. */
const SEAS = [
  [0.3, -0.25, 0.3],
  [-0.35, 0.2, 0.27],
  [0.1, 0.42, 0.2],
  [-0.15, -0.45, 0.22],
];

/** Young craters, with rays. */
const CRATERS = [
  [-0.12, 0.74, 0.05],
  [0.52, 0.3, 0.035],
  [-0.62, -0.2, 0.03],
  [0.2, 0.1, 0.025],
];

/** Its disc has a radius of 1, around (0, 0). */
export function paintMoon(canvas: SkCanvas) {
  const disc = around([-0.3, -0.35], 1.4, [
    [0, '#FFFBEA'],
    [0.6, '#F4E7BF'],
    [1, '#D9C795'],
  ]);
  canvas.drawCircle(0, 0, 1, disc);
  inside(canvas, shape('M-1 0A1 1 0 0 1 1 0A1 1 0 0 1 -1 0Z'), () => {
    drawHaze(canvas, [-1, -1, 2, 2], (u, v) => {
      const [x, y] = [2 * u - 1, 2 * v - 1];
      const sea = SEAS.reduce((sum, [sx, sy, r]) => sum + Math.exp(-1.1 * (((x - sx) / r) ** 2 + ((y - sy) / r) ** 2)), 0);
      const torn = cloud(3.1 * x + 7, 3.1 * y + 2) - 0.5;
      return [153, 135, 107, clamp(0.36 * clamp((sea + 2.4 * torn - 0.28) * 1.5, 0, 1) + 0.16 * (noise(17 * x, 17 * y) - 0.5), 0, 1)];
    });
    for (const [x, y, r] of CRATERS) {
      canvas.drawCircle(x, y, 3.4 * r, fill('#FFFCEE', 0.3, 1.2 * r));
      canvas.drawCircle(x, y, r, fill('#FFFDF2', 0.7, 0.3 * r));
    }
  });
}

/** The bands in which clouds lie, in a sky that is 390 wide and 700 high. */
const BANDS = [
  { y: 153, high: 26, much: 0.66 },
  { y: 173, high: 20, much: 0.7 },
  { y: 115, high: 15, much: 0.62 },
  { y: 294, high: 22, much: 0.42 },
  { y: 336, high: 12, much: 0.4 },
];
const [WIDE, HIGH] = [858, 371];

function thickness(x: number, y: number) {
  const wave = y + 22 * (noise(x / 90, 3) - 0.5);
  const bands = BANDS.map((band, i) => {
    const here = clamp((noise(x / 150, 9 * i + 1) - 0.3) * 2, 0, 1);
    return band.much * here * Math.exp(-1.4 * ((wave - band.y) / band.high) ** 2);
  });
  return Math.max(...bands) * clamp((cloud(x / 62, y / 13 + x / 300) - 0.3) * 2.1, 0, 1) * 0.83;
}

/** White clouds. Their end is led back into their beginning, for they come round again. */
export function paintClouds(canvas: SkCanvas) {
  const haze = hazeImage(CLOUDS.columns, CLOUDS.rows, (u, v) => {
    const [x, y] = [u * WIDE, v * HIGH];
    const back = clamp((u - 0.75) * 4, 0, 1);
    const thick = back > 0 ? lerp(thickness(x, y), thickness(x - WIDE, y), back) : thickness(x, y);
    return [255, 255, 255, thick * clamp((HIGH - y) / 20, 0, 1)];
  });
  canvas.drawImage(haze, 0, 0);
}
