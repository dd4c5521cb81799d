import { BlendMode, type SkCanvas } from '@shopify/react-native-skia';
import { around, fill, line, placed, type Stop, shape } from '@/kit/canvas/brush';
import { drawLight } from '@/kit/canvas/light';
import { drawSprites, newSprites, putSprite, type Sprites, square } from '@/kit/canvas/sprites';
import { paintStill } from '@/kit/canvas/still';
import { newGlow } from '../scene-kit/glow';
import type { WindowLayout } from './layout';
import type { WindowScene } from './sim';

const BULBS = 14;

/** The point of the wire where a bulb hangs. It sags in two swags that meet in the middle of the window. */
export function bulbAt({ gx, gy, gw, midX, s }: WindowLayout, i: number, n: number) {
  'worklet';
  const y0 = gy + 4 * s;
  const half = n / 2;
  const left = i < half;
  const u = (i + 0.5 - (left ? 0 : half)) / half;
  const [ax, ay, bx, cx, cy] = left
    ? [gx - 4 * s, y0, gx + 0.25 * gw, midX, y0 + 6 * s]
    : [midX, y0 + 6 * s, gx + 0.75 * gw, gx + gw + 4 * s, y0];
  const v = 1 - u;
  return [v * v * ax + 2 * v * u * bx + u * u * cx, v * v * ay + 2 * v * u * (y0 + 46 * s) + u * u * cy] as const;
}

const GLASS: Stop[] = [
  [0, '#FFE9B8'],
  [0.5, '#F0B866'],
  [1, '#A86A2C'],
];

/** The wire with its bulbs. */
export function paintGarland(layout: WindowLayout) {
  const { gx, gy, gw, midX, s } = layout;
  const y0 = gy + 4 * s;
  const wire = shape(
    `M${gx - 4 * s} ${y0}Q${gx + 0.25 * gw} ${y0 + 46 * s} ${midX} ${y0 + 6 * s}Q${gx + 0.75 * gw} ${y0 + 46 * s} ${gx + gw + 4 * s} ${y0}`,
  );
  return paintStill([gx - 6 * s, gy, gw + 12 * s, 44 * s], (canvas) => {
    canvas.drawPath(wire, line('#2A2118', 1.2 * s, 0.85));
    canvas.drawPath(wire, line('#A98A5E', 0.4 * s, 0.25));
    for (let i = 0; i < BULBS; i++) {
      const swing = (((i * 37) % 17) - 8) / 57;
      placed(canvas, bulbAt(layout, i, BULBS), swing, () => {
        canvas.translate(0, 4 * s);
        canvas.scale(19 * s, 19 * s);
        canvas.drawRect({ x: -0.05, y: -0.25, width: 0.1, height: 0.15 }, fill('#2E2418'));
        canvas.drawPath(shape('M0 0.19C0.13 0.16 0.14 0.02 0.06 -0.12H-0.06C-0.14 0.02 -0.13 0.16 0 0.19Z'), around([0, 0.05], 0.2, GLASS));
      });
    }
  });
}

const WARM = newGlow('#FFD08A');
const CELL = 96;

export const newTwinkling = () =>
  newSprites(1, square(CELL), BULBS, (canvas) => drawLight(canvas, 0, 0, CELL / 2, 1, WARM), BlendMode.Plus);

/** The bulbs never go out: only their light comes and goes. */
export function drawTwinkling(canvas: SkCanvas, scene: WindowScene, lights: Sprites) {
  'worklet';
  for (let i = 0; i < BULBS; i++) {
    const [x, y] = bulbAt(scene, i, BULBS);
    putSprite(lights, 0, x, y + 4.8 * scene.s, (38 * scene.s) / CELL, 0.62 + 0.38 * Math.sin(1.3 * scene.t + 1.9 * i));
  }
  drawSprites(canvas, lights);
}
