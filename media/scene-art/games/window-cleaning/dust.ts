import type { SkCanvas } from '@shopify/react-native-skia';
import { GRIME, WALL } from '@/engine/games/window-cleaning/shipped';
import { fill, line, oval } from '@/kit/canvas/brush';
import { lerp, rng } from '@/kit/numbers/random';
import { cloud, noise } from '../../noise';
import { greyImage } from '../../pixels';

/** Dust on a pane that nobody has wiped for long: streaks of rain, dried drops, and more of it in the corners. */
export function drawGrime(canvas: SkCanvas) {
  const { width, height } = GRIME;
  const dirt = greyImage(width, height, (x, y) => {
    const rim = Math.exp(-Math.min(x, y, width - x, height - y) / 24);
    const run = noise(x * 0.11, y * 0.007) * noise(x * 0.37, y * 0.018 + 40);
    return 0.16 + 0.4 * cloud(x * 0.013, y * 0.013) + 0.34 * rim + 0.46 * run + 0.05 * (noise(x * 0.9, y * 0.9) - 0.5);
  });
  canvas.drawImage(dirt, 0, 0);
  const rand = rng(23);
  for (let n = 0; n < 150; n++) {
    const [x, y, r] = [rand() * width, rand() * height, 0.9 + 5 * rand() ** 2];
    canvas.drawOval(oval(x, y, r), fill('#000000', 0.13));
    canvas.drawOval(oval(x, y, r), line('#FFFFFF', 0.9, 0.24));
  }
}

/** The clay of a wall, as its light and shade. It repeats without a seam. */
export function drawWall(canvas: SkCanvas) {
  const side = WALL.pixels;
  const once = (x: number, y: number) => cloud(x * 0.034, y * 0.034) + 0.24 * noise(x * 0.16, y * 0.16);
  const round = (x: number, y: number) => {
    const [u, v] = [x / side, y / side];
    return lerp(lerp(once(x, y), once(x - side, y), u), lerp(once(x, y - side), once(x - side, y - side), u), v);
  };
  const wrap = (n: number) => (n + side) % side;
  const clay = greyImage(side, side, (x, y) => 0.5 + 1.5 * (round(x, y) - round(wrap(x - 3), wrap(y - 4))) + 0.22 * (round(x, y) - 0.6));
  canvas.drawImage(clay, 0, 0);
}
