import type { SkCanvas } from '@shopify/react-native-skia';
import { FOAM, THING } from '@/engine/games/sand-writing/pictures';
import { newPaint } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import { clamp, hash01, smoothstep } from '@/kit/numbers/random';
import { pictureOf } from '../../picture';
import { imageOf } from '../../pixels';
import { THINGS_SHADER } from './shader';

/** One of them, or several side by side. */
const thing = (kind: number, detail = 2, count = 1) =>
  pictureOf({ x: -THING / 2, y: -THING / 2, width: count * THING, height: THING, detail }, 80, (canvas: SkCanvas) => {
    const paint = newPaint();
    for (let n = 0; n < count; n++) {
      paint.setShader(compile(THINGS_SHADER).makeShader([1 / detail, kind + n]));
      canvas.drawRect({ x: -THING / 2, y: -THING / 2, width: THING, height: THING }, paint);
      canvas.translate(THING, 0);
    }
  });

/** Distances to the nearest and the next of many points that repeat to all sides. */
function cells(count: number, seed: number) {
  const points = Array.from({ length: count }, (_, i) => [hash01(i + seed), hash01(i + seed + 0.37)] as const);
  return (u: number, v: number) => {
    let [one, two] = [9, 9];
    for (const [x, y] of points) {
      const dx = Math.abs(u - x);
      const dy = Math.abs(v - y);
      const far = Math.hypot(Math.min(dx, 1 - dx), Math.min(dy, 1 - dy));
      if (far < one) [one, two] = [far, one];
      else if (far < two) two = far;
    }
    return [one, two] as const;
  };
}

/** Soft unevenness that repeats. */
function swell(u: number, v: number) {
  let sum = 0;
  for (let i = 1; i <= 9; i++) {
    const [a, b] = [Math.round(5 * hash01(i + 0.2)) - 2, Math.round(5 * hash01(i + 0.6)) - 2];
    sum += Math.sin(2 * Math.PI * (a * u + b * v) + 6 * hash01(i)) / 9;
  }
  return 0.5 + 0.9 * sum;
}

const foam = {
  width: FOAM,
  height: FOAM,
  quality: 70,
  draw(canvas: SkCanvas) {
    const [large, small, light] = [cells(34, 3), cells(120, 11), cells(26, 23)];
    const bytes = new Uint8Array(4 * FOAM * FOAM).fill(255);
    for (let n = 0; n < FOAM * FOAM; n++) {
      const [x, y] = [(n % FOAM) / FOAM, Math.floor(n / FOAM) / FOAM];
      const u = (x + 0.018 * Math.sin(2 * Math.PI * (2 * y + 0.2)) + 1) % 1;
      const v = (y + 0.018 * Math.sin(2 * Math.PI * (3 * x)) + 1) % 1;
      const wall = ([one, two]: readonly [number, number], thin: number) => 1 - smoothstep(0, thin, two - one);
      const net = Math.max(wall(large(u, v), 0.042), 0.72 * wall(small(u, v), 0.024));
      const rays = wall(light(u, v), 0.075) ** 1.6;
      bytes[4 * n] = 255 * clamp(0.22 + 0.78 * net, 0, 1);
      bytes[4 * n + 1] = 255 * clamp(0.25 + 0.7 * rays, 0, 1);
      bytes[4 * n + 2] = 255 * clamp(swell(x, y), 0, 1);
    }
    canvas.drawImage(imageOf(bytes, FOAM, FOAM), 0, 0);
  },
};

export const pictures = {
  'beach-star': thing(0),
  'beach-cockle': thing(1),
  'beach-snail': thing(2),
  'beach-glass': thing(3),
  'beach-pebble': thing(4),
  'beach-dollar': thing(5),
  'beach-bird': thing(6, 1.6),
  'beach-turtle': thing(7, 1.5, 4),
  'beach-foam': foam,
};
