import { AlphaType, ColorType, FilterMode, MipmapMode, type SkCanvas } from '@shopify/react-native-skia';
import { channels, newPaint, shape, stroke } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { distanceTo } from '../../distance';
import { imageOf } from '../../pixels';
import type { Part } from './things';

/** Pixels are worked out so many times as fine, for soft edges. */
const FINE = 2;

/** How much each pixel is covered, from 0 to 1. */
function coverOf(side: number, path: string, width = 0, soft = 0) {
  const outline = shape(path);
  const image = paintImage(side, side, (canvas) => {
    canvas.translate(side / 2, side / 2);
    canvas.scale(side / 108, side / 108);
    canvas.drawPath(outline, width ? stroke(newPaint(), width) : newPaint());
    // A line around it makes its corners round.
    if (soft) canvas.drawPath(outline, stroke(newPaint(), soft));
  });
  const info = { width: side, height: side, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Premul };
  const pixels = image.readPixels(0, 0, info) as Uint8Array;
  return Float32Array.from({ length: side * side }, (_, i) => pixels[4 * i + 3] / 255);
}

function blur(values: Float32Array, side: number, reach: number) {
  let now = values;
  for (const step of [1, side, 1, side]) {
    const next = new Float32Array(now.length);
    for (let row = 0; row < side; row++) {
      const start = step === 1 ? row * side : row;
      let sum = 0;
      for (let i = -reach; i < side + reach; i++) {
        if (i + reach < side) sum += now[start + Math.max(0, i + reach) * step] * (i + reach >= 0 ? 1 : 0);
        if (i - reach - 1 >= 0) sum -= now[start + (i - reach - 1) * step];
        if (i >= 0 && i < side) next[start + i * step] = sum / (2 * reach + 1);
      }
    }
    now = next;
  }
  return now;
}

const sharesOf = (ink: string) => channels(ink).map((channel) => channel / 255);

/** A thing of soft, polished clay: each part swells from its edge. */
export function carve(canvas: SkCanvas, parts: Part[], size: number) {
  const side = size * FINE;
  const unit = 108 / side;
  let heights = new Float32Array(side * side);
  const colours = new Float32Array(3 * side * side);
  const whole = new Float32Array(side * side);
  for (const part of parts) {
    if ('groove' in part) {
      const ridge = sharesOf(part.ink ?? '#FFFFFF');
      const cover = blur(coverOf(side, part.path, Math.abs(part.groove)), side, Math.max(1, Math.round(0.4 / unit)));
      for (let i = 0; i < heights.length; i++) {
        if (part.groove > 0) heights[i] -= 1.1 * part.groove * cover[i] * whole[i];
        else heights[i] -= 0.9 * part.groove * cover[i];
        // A ridge beyond the thing needs a body of its own.
        if (part.groove < 0 && cover[i] > whole[i]) {
          whole[i] = Math.min(1, 1.6 * cover[i]);
          for (let c = 0; c < 3; c++) colours[3 * i + c] ||= ridge[c];
        }
      }
      continue;
    }
    const { round = 6, rise = 0, solid, soft } = part;
    const cover = coverOf(side, part.path, 0, soft);
    const far = distanceTo((at) => cover[at] <= 0.5, side, side);
    const below = blur(heights, side, Math.round(3 / unit));
    const ink = sharesOf(part.ink);
    const swelling = Float32Array.from(far, (distance) => {
      const inward = clamp((distance * unit) / round, 0, 1);
      return 0.72 * round * Math.sqrt(1 - (1 - inward) ** 2);
    });
    // Distances between pixels leave fine rays near an edge.
    const domes = blur(swelling, side, Math.round(Math.min(1.1, 0.2 * round) / unit));
    for (let i = 0; i < heights.length; i++) {
      if (!cover[i]) continue;
      const dome = domes[i];
      const flat = Math.min(heights[i], below[i]);
      const high = solid ? rise + dome : rise === 0 && !whole[i] ? dome : 0.75 * flat + rise + (round > 12 && rise > 0 ? 1 : 0.45) * dome;
      heights[i] += (high - heights[i]) * cover[i];
      for (let c = 0; c < 3; c++) colours[3 * i + c] += (ink[c] - colours[3 * i + c]) * (whole[i] ? cover[i] : 1);
      whole[i] = Math.max(whole[i], cover[i]);
    }
  }
  heights = blur(heights, side, Math.max(1, Math.round(0.35 / unit))) as Float32Array<ArrayBuffer>;
  const around = blur(heights, side, Math.round(4 / unit));
  const pixels = new Uint8Array(4 * side * side);
  for (let y = 1; y < side - 1; y++) {
    for (let x = 1; x < side - 1; x++) {
      const i = y * side + x;
      if (!whole[i]) continue;
      const slopeX = (heights[i + 1] - heights[i - 1]) / (2 * unit);
      const slopeY = (heights[i + side] - heights[i - side]) / (2 * unit);
      const length = Math.hypot(slopeX, slopeY, 1);
      const [nx, ny, nz] = [-slopeX / length, -slopeY / length, 1 / length];
      const lit = -0.46 * nx - 0.62 * ny + 0.64 * nz;
      const hidden = clamp((around[i] - heights[i]) * 0.05, 0, 0.3);
      const light = clamp(0.62 + 0.52 * lit, 0.3, 1.14) - hidden;
      const gloss = smoothstep(0.93, 1, -0.25 * nx - 0.34 * ny + 0.905 * nz) ** 3;
      const bounce = 0.13 * Math.max(0, 0.5 * nx + 0.7 * ny);
      for (let c = 0; c < 3; c++) {
        // Light that falls in makes the shade warm and full of colour.
        const tone = colours[3 * i + c] * light ** [0.8, 1.05, 0.95][c] + 0.2 * gloss + bounce * [0.8, 0.6, 0.9][c];
        pixels[4 * i + c] = 255 * clamp(tone, 0, 1) * whole[i];
      }
      pixels[4 * i + 3] = 255 * whole[i];
    }
  }
  canvas.save();
  canvas.scale(1 / FINE, 1 / FINE);
  canvas.drawImageOptions(imageOf(pixels, side, side, AlphaType.Premul), 0, 0, FilterMode.Linear, MipmapMode.Nearest);
  canvas.restore();
}
