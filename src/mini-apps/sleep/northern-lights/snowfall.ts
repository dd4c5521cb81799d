import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { type Dots, drawDots } from '@/kit/canvas/dots';
import { drawLight, softLight } from '@/kit/canvas/light';
import { paintStill, SHARP } from '@/kit/canvas/still';
import { hash01 } from '@/kit/numbers/random';
import type { Layout } from './sim';

/** Where it starts, its radius, how fast it falls, and where it is in its sway. */
export type Flake = readonly [x: number, y: number, radius: number, speed: number, phase: number];

export function makeFlakes({ W, H, s }: Layout, count: number): Flake[] {
  return Array.from({ length: count }, (_, i) => {
    const near = hash01(4.4 * i) ** 2;
    return [hash01(1.7 * i) * W, hash01(2.9 * i) * H, (0.8 + 2.2 * near) * s, (14 + 30 * near) * s, 6.28 * hash01(6.1 * i)];
  });
}

export type Snowfall = { flakes: Flake[]; dots: Dots };

const FLAKES = 90;
/** Points: the picture of a flake, for which there are several opacities side by side. */
const CELL = 10;
const SHADES = 6;
const shadeOf = (radius: number) => Math.min(0.8, 0.3 + 0.16 * radius);

export function newSnowfall(layout: Layout): Snowfall {
  const flakes = makeFlakes(layout, FLAKES);
  const soft = softLight('#EBF2FF');
  const { image } = paintStill([0, 0, SHADES * CELL, CELL], (canvas) => {
    for (let i = 0; i < SHADES; i++) drawLight(canvas, (i + 0.5) * CELL, CELL / 2, CELL / 2, (i + 1) / SHADES, soft);
  });
  const size = CELL * SHARP;
  return {
    flakes,
    dots: {
      image,
      sprites: flakes.map(([, , radius]) => Skia.XYWHRect((Math.ceil(shadeOf(radius) * SHADES) - 1) * size, 0, size, size)),
      places: flakes.map(() => Skia.RSXform(1, 0, 0, 0)),
      paint: newPaint(),
    },
  };
}

/** Beyond each edge a flake is out of sight so far, in points. */
const OUT = 10;

export function drawSnowfall(canvas: SkCanvas, { flakes, dots }: Snowfall, { W, H }: Layout, t: number) {
  'worklet';
  for (let i = 0; i < flakes.length; i++) {
    const [x0, y0, radius, speed, phase] = flakes[i];
    const way = W + 2 * OUT;
    const x = (((x0 + 14 * Math.sin(0.7 * t + phase) + 6 * t) % way) + way) % way;
    const y = (y0 + speed * t) % (H + 2 * OUT);
    const reach = 1.7 * radius;
    dots.places[i].set((2 * reach) / CELL / SHARP, 0, x - OUT - reach, y - OUT - reach);
  }
  drawDots(canvas, dots);
}
