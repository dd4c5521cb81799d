import { BlendMode, ColorChannel, type SkCanvas, Skia, TileMode } from '@shopify/react-native-skia';
import { across, newPaint, onto, type Stop, tint } from '@/kit/canvas/brush';
import { BLACK, type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { clamp, randRange, rng } from '@/kit/numbers/random';
import { CLOUD } from '@/mini-apps/meditation/cloud-watching/pictures';
import { SKY, type SkyMode } from '@/mini-apps/meditation/cloud-watching/sky';
import { colourOf } from '../landscapes/ridges';

/** Where the light on the clouds comes from, its colour, and how dark the shade is, from 0 to 1. */
const SUNLIGHT: Record<SkyMode, { x: number; y: number; rim: Colour; shade: number }> = {
  day: { x: 0.45, y: -0.89, rim: WHITE, shade: 0.42 },
  dusk: { x: -0.72, y: -0.5, rim: [255, 226, 178], shade: 0.85 },
};

type Puff = { x: number; y: number; r: number };

/** The heaps that a cloud is made of: 5 to 8 in a row, and 1 to 3 on top. */
function heapsOf(seed: number, w: number): Puff[] {
  const rand = rng(seed);
  const h = 0.42 * w;
  const heaps: Puff[] = [];
  const count = 5 + Math.floor(4 * rand());
  for (let i = 0; i < count; i++) {
    const along = i / (count - 1);
    const rise = Math.sin(Math.PI * along);
    const r = w * (0.12 + 0.1 * rise + 0.04 * rand());
    heaps.push({ x: (along - 0.5) * 0.78 * w, y: -0.32 * h * rise + 0.06 * h * rand(), r });
  }
  for (let left = 1 + Math.floor(3 * rand()); left > 0; left--) {
    const x = (rand() - 0.5) * 0.42 * w;
    const y = -h * (0.42 + 0.16 * rand());
    heaps.push({ x, y, r: w * (0.15 + 0.06 * rand()) });
  }
  return heaps;
}

/** Each heap bears smaller ones, and those bear smaller ones still. */
function billow(seed: number, w: number) {
  const rand = rng(seed + 1);
  const puffs: Puff[] = [];
  for (const heap of heapsOf(seed, w)) {
    puffs.push({ ...heap, r: heap.r * 1.02 });
    for (let i = 0; i < 12; i++) {
      const [angle, out] = [-Math.PI * randRange(rand, -0.2, 1.2), 0.25 + 0.6 * Math.sqrt(rand())];
      const r = heap.r * randRange(rand, 0.3, 0.56) * (1.25 - 0.5 * out);
      const bud = { x: heap.x + Math.cos(angle) * heap.r * out, y: heap.y + Math.sin(angle) * heap.r * out, r };
      puffs.push(bud);
      for (let k = 0; k < 3; k++) {
        const turn = angle + randRange(rand, -1.4, 1.4);
        puffs.push({ x: bud.x + Math.cos(turn) * r * 0.7, y: bud.y + Math.sin(turn) * r * 0.7, r: r * randRange(rand, 0.34, 0.6) });
      }
    }
  }
  return puffs.sort((a, b) => a.y + 0.2 * a.r - (b.y + 0.2 * b.r));
}

/** A ball of vapour: bright where the sun meets it, and without an edge. */
function drawPuff(canvas: SkCanvas, { x, y, r }: Puff, lit: Colour, shade: Colour, opacity: number, light: { x: number; y: number }) {
  const paint = newPaint();
  const from = { x: x + light.x * r * 0.42, y: y + light.y * r * 0.42 };
  const colours = [
    tint(lit, opacity),
    tint(mix(lit, shade, 0.2), opacity),
    tint(mix(lit, shade, 0.45), 0.8 * opacity),
    tint(shade, 0.3 * opacity),
    tint(shade, 0),
  ];
  paint.setShader(Skia.Shader.MakeTwoPointConicalGradient(from, 0, { x, y }, r, colours, [0, 0.3, 0.62, 0.86, 1], TileMode.Clamp));
  canvas.drawCircle(x, y, r, paint);
}

/** Paints a cloud, `w` wide, around (0, 0). */
export function paintCloud(canvas: SkCanvas, seed: number, w: number, mode: SkyMode) {
  const [top, bottom, shadow] = [SKY[mode].cloud.top, SKY[mode].cloud.bottom, SKY[mode].cloud.shadow].map(colourOf);
  const light = SUNLIGHT[mode];
  const rand = rng(seed + 2);
  const h = 0.42 * w;
  const base = 0.16 * h;
  const all = Skia.XYWHRect(-CLOUD.side * w, -CLOUD.up * w, 2 * CLOUD.side * w, (CLOUD.up + CLOUD.down) * w);
  canvas.saveLayer(undefined, all);

  // Wind and vapour leave no round edge: a noise pushes everything about.
  const ragged = newPaint();
  const noise = Skia.ImageFilter.MakeShader(Skia.Shader.MakeFractalNoise(6 / w, 8 / w, 4, seed % 1000, 0, 0));
  ragged.setImageFilter(Skia.ImageFilter.MakeDisplacementMap(ColorChannel.R, ColorChannel.G, 0.125 * w, noise, null));
  canvas.saveLayer(ragged);
  for (const puff of billow(seed, w)) {
    const height = clamp((base - puff.y) / (1.3 * h), 0, 1);
    const side = (puff.x * light.x) / (0.5 * w);
    const bright = clamp(0.12 + 0.95 * height + 0.34 * side + randRange(rand, -0.08, 0.08), 0, 1);
    const body = mix(mix(bottom, shadow, light.shade * (1 - bright) ** 1.5), top, bright ** 1.2);
    const [lit, dark] = [mix(body, light.rim, 0.35 + 0.6 * bright), mix(body, mix(bottom, shadow, 0.25), 0.5)];
    drawPuff(canvas, puff, lit, dark, puff.r > 0.1 * w ? 0.95 : 0.72, light);
  }
  canvas.restore();

  // The flat underside: cooler, and thin enough to see the sky through.
  const under = mix(bottom, shadow, light.shade);
  const cool: Stop[] = [
    [0, under, 0],
    [1, under, 0.42],
  ];
  canvas.drawRect(all, onto(across([0, -0.3 * h], [0, base + 0.1 * h], cool)));
  const thin: Stop[] = [
    [0, BLACK, 1],
    [0.55, BLACK, 0.4],
    [1, BLACK, 0],
  ];
  canvas.drawRect(all, onto(across([0, base - 0.1 * h], [0, base + 0.26 * h], thin), BlendMode.DstIn));
  canvas.restore();
}
