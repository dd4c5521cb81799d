import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkShader, TileMode } from '@shopify/react-native-skia';
import { newPaint, tint } from '@/kit/canvas/brush';
import { type Coarse, drawCoarse, newCoarse } from '@/kit/canvas/coarse';
import { compile } from '@/kit/canvas/shader';
import { paintStill } from '@/kit/canvas/still';
import { TIMES } from './data';
import { GROUND, NET, PEBBLES } from './pictures';
import { WATER } from './shaders';
import type { PondState } from './sim';

/** `net` is the light that waves throw on the ground. */
export type WaterArt = { lit: Coarse; net: SkShader; ground: SkShader };

/** Both images have to outlive the art. */
export const newWaterArt = (light: SkImage, floor: SkImage): WaterArt => ({
  lit: newCoarse(compile(WATER), 2),
  net: light.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None),
  ground: floor.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None),
});

/** The ground below still water, a pixel to a point: the deeper it lies, the less there is to be seen of its pebbles. */
export function paintFloor({ W, H, s }: PondState, ground: SkImage, pebbles: SkImage) {
  const stones = newPaint();
  const size = Skia.Matrix().scale(s / PEBBLES.detail, s / PEBBLES.detail);
  stones.setShader(pebbles.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None, size));
  const plain = newPaint();
  const water = (canvas: SkCanvas, left: number) => {
    const from = Skia.XYWHRect(left + 0.5, 0.5, GROUND.width - 1, GROUND.height - 1);
    canvas.drawImageRectOptions(ground, from, Skia.XYWHRect(0, 0, W, H), FilterMode.Linear, MipmapMode.None, plain);
  };
  const floor = paintStill(
    [0, 0, W, H],
    (canvas) => {
      water(canvas, 0);
      canvas.drawPaint(stones);
      water(canvas, GROUND.width);
    },
    1,
  );
  return floor.image;
}

/** The sky in the water by day, at dusk and by night: its colour at the far shore, at the near one, and how much of it lies on still water. */
const SKY = [
  [0.8, 0.95, 1, 0.8, 0.95, 1, 0],
  [1, 0.36, 0.3, 0.32, 0.17, 0.85, 0.2],
  [0.5, 0.7, 1, 0.5, 0.7, 1, 0.03],
];
const SUNLIGHT = [2.7, 2.1, 1.4];
const TINTS = TIMES.map(({ tint: colour }) => [...tint(colour ?? '#FFFFFF')].slice(0, 3));
/** Points a second at which the two nets of light slide over the ground, and the mirrored sky over the water. */
const DRIFT = [5.6, 3.4, -4.1, 4.8, 1.1, -0.8];

/** The light in the water at a moment. The places of its nets stay within a tile, so a long night never wears them out. */
export function lightOf({ t, s, night }: PondState) {
  'worklet';
  const drift = DRIFT.map((speed) => (t * speed) % NET);
  return { tint: TINTS[night], sky: SKY[night], strength: SUNLIGHT[night], drift, scale: NET / (170 * s) };
}

export type WaterLight = ReturnType<typeof lightOf>;

export function drawWater(canvas: SkCanvas, { W, H }: PondState, light: WaterLight, { lit, net, ground }: WaterArt) {
  'worklet';
  const uniforms = [W, H, ...light.drift, light.scale, light.strength, ...light.sky, ...light.tint];
  drawCoarse(canvas, lit, uniforms, [net, ground], { x: 0, y: 0, width: W, height: H });
}
