import { BlendMode, FilterMode, MipmapMode, type SkCanvas, Skia, TileMode, VertexMode } from '@shopify/react-native-skia';
import { around, fill, newPaint, placed } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { clamp, rng, smoothstep } from '@/kit/numbers/random';
import { GROUND, NET, PEBBLES } from '@/mini-apps/sleep/koi-pond/pictures';
import { hazeImage } from '../../noise';
import { blend, blobPath, flood } from './ink';
import { BAKE_FLOOR } from './shaders';

const WAVES = Array.from({ length: 11 }, (_, n) => {
  const long = 2 + 0.42 * n;
  const kx = Math.round(Math.cos(n * 2.4 + 0.5) * long);
  const ky = Math.round(Math.sin(n * 2.4 + 0.5) * long);
  return { kx, ky, high: 0.27 / (kx * kx + ky * ky), shift: n * n * 1.7 };
});

/** Where the light that enters the water at a place (in tiles) meets the ground, and how much the waves gather it there. */
function throughWaves(x: number, y: number) {
  let [toX, toY, xx, yy, xy] = [x, y, 1, 1, 0];
  for (const { kx, ky, high, shift } of WAVES) {
    const phase = 2 * Math.PI * (kx * x + ky * y) + shift;
    const slope = (high * Math.cos(phase)) / (2 * Math.PI);
    const bend = high * Math.sin(phase);
    toX += kx * slope;
    toY += ky * slope;
    xx -= kx * kx * bend;
    yy -= ky * ky * bend;
    xy -= kx * ky * bend;
  }
  return { x: toX, y: toY, bright: clamp(0.17 / (Math.abs(xx * yy - xy * xy) + 0.09) - 0.1, 0, 1) };
}

/** The net of light that waves throw on the ground: a fine cloth of light, bent by the waves and laid down. */
export function paintNet(canvas: SkCanvas) {
  const threads = 96;
  const margin = 12; // light from beyond the tile's edge falls into it, too
  const row = (j: number) =>
    Array.from({ length: threads + 2 * margin + 1 }, (_, i) => throughWaves((i - margin) / threads, (j - margin) / threads));
  const light = newPaint(BlendMode.Plus);
  light.setAntiAlias(false);
  const sharp = paintImage(2 * NET, 2 * NET, (cloth) => {
    cloth.drawColor(Skia.Color('black'));
    cloth.scale(2 * NET, 2 * NET);
    let above = row(0);
    for (let j = 1; j <= threads + 2 * margin; j++) {
      const below = row(j);
      const strip = above.flatMap((point, i) => [point, below[i]]);
      const colours = strip.map(({ bright }) => Float32Array.of(bright, bright, bright, 1));
      cloth.drawVertices(Skia.MakeVertices(VertexMode.TriangleStrip, strip, null, colours), BlendMode.Dst, light);
      above = below;
    }
  });
  // Half as large, and a little softer: four copies, so that it stays whole across its edges.
  const soft = newPaint();
  const half = Skia.Matrix().scale(0.5, 0.5);
  soft.setShader(sharp.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None, half));
  for (let i = 0; i < 4; i++) {
    soft.setAlphaf(1 / (i + 1));
    placed(canvas, [(i % 2) * 1.1 - 0.55, (i >> 1) * 1.1 - 0.55], 0, () => canvas.drawPaint(soft));
  }
}

/** Pebbles side by side, a few points under water. They repeat: what leaves the tile on one side comes in on the other. */
export function paintPebbles(canvas: SkCanvas) {
  const { width, height, detail } = PEBBLES;
  canvas.scale(detail, detail);
  const rand = rng(99);
  const [columns, rows] = [16, 20];
  const [across, down] = [width / columns, height / rows];
  for (let row = 0; row < rows; row++) {
    for (let column = 0; column < columns; column++) {
      const x = (column + (row % 2) / 2 + 0.34 * (rand() - 0.5)) * across;
      const y = (row + 0.34 * (rand() - 0.5)) * down;
      const seen = 0.2 + 0.26 * rand();
      const r = across * (0.4 + 0.2 * rand());
      const turn = rand() * Math.PI;
      const stone = blobPath(0, 0, r, r * (0.66 + 0.24 * rand()), 0.2, rand, 8);
      const tint = rand();
      // The light comes from the upper left, however the stone is turned.
      const lightX = -0.45 * r * Math.cos(turn) - 0.55 * r * Math.sin(turn);
      const lightY = 0.45 * r * Math.sin(turn) - 0.55 * r * Math.cos(turn);
      const tones = around([lightX, lightY], 1.9 * r, [
        [0, blend('#B9BBA0', '#EDE9D2', tint), seen],
        [0.45, blend('#84886F', '#B5B196', tint), seen],
        [1, blend('#2E4A46', '#5A6658', tint), seen],
      ]);
      tones.setMaskFilter(Skia.MaskFilter.MakeBlur(0, 0.7, true));
      for (const dx of [-width, 0, width]) {
        for (const dy of [-height, 0, height]) {
          placed(canvas, [x + dx + 1.2, y + dy + 1.8], turn, () => canvas.drawPath(stone, fill('#0C2E2E', 0.8 * seen, 1.6)));
          placed(canvas, [x + dx, y + dy], turn, () => canvas.drawPath(stone, tones));
        }
      }
    }
  }
}

/** How deep the pond is at a place from -1 to 1: 1 in its middle, 0 at its edge. */
const depthAt = (x: number, y: number) => 1 - smoothstep(0.45, 1, (x ** 4 + y ** 4) ** 0.25);

export function paintGround(canvas: SkCanvas) {
  const { width, height } = GROUND;
  const water = paintImage(width, height, (ground) => flood(ground, BAKE_FLOOR, [width, height]));
  canvas.drawImage(water, 0, 0);
  canvas.translate(width, 0);
  canvas.drawImage(water, 0, 0);
  const deep = hazeImage(width, height, (u, v) => [0, 0, 0, 0.84 * depthAt(2 * u - 1, 2 * v - 1)]);
  canvas.drawImage(deep, 0, 0, newPaint(BlendMode.DstIn));
}
