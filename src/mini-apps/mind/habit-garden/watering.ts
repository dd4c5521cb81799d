import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint, type SkPathBuilder } from '@shopify/react-native-skia';
import { fill, line, newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { smoothstep } from '@/kit/numbers/random';
import type { PourPlace } from './layout';
import { type Thing, WATERING } from './pictures';

export type WateringArt = {
  things: SkImage;
  halo: SkPaint;
  over: SkPaint;
  ring: SkPaint;
  droplet: SkPaint;
  rings: SkPathBuilder;
};

export const newWateringArt = (things: SkImage): WateringArt => ({
  things,
  halo: softLight('#FFECAA', [
    [0, '#FFF6D4', 0.6],
    [0.35, '#FFECAA', 0.32],
    [1, '#FFECAA', 0],
  ]),
  over: newPaint(),
  ring: line('#C8ECFF', 1.2, 0.85),
  droplet: fill('#D2F0FF', 0.9),
  rings: Skia.PathBuilder.Make(),
});

/** Its source on the picture, and its place around the origin. */
function stampOf({ x, y, left, top, width, height, size }: Thing) {
  const { detail } = WATERING;
  return {
    source: Skia.XYWHRect(x * detail, y * detail, width * size * detail, height * size * detail),
    place: Skia.XYWHRect(left, top, width, height),
  };
}
type Stamp = ReturnType<typeof stampOf>;
const CAN = stampOf(WATERING.can);
const DROP = stampOf(WATERING.drop);
const STAR = stampOf(WATERING.star);

function stamp(canvas: SkCanvas, { things, over }: WateringArt, { source, place }: Stamp) {
  'worklet';
  canvas.drawImageRectOptions(things, source, place, FilterMode.Linear, MipmapMode.Linear, over);
}

function jitter(j: number) {
  'worklet';
  return ((37 * j) % 11) / 10 - 0.5;
}

/** The whole watering, from 0 to 1. */
export function drawPour(canvas: SkCanvas, { sx, sy, gx, gy, dir }: PourPlace, k: number, art: WateringArt) {
  'worklet';
  const { over, ring, droplet, rings } = art;
  over.setAlphaf(1);
  const down = gy - sy - 4;
  for (let j = 0; j < 30; j++) {
    const u = (k - 0.27 - 0.017 * j) / 0.12;
    const z = 0.7 + ((13 * j) % 5) / 8;
    // Each drop has two finer ones beside it: a rose sprinkles.
    for (let fine = 0; fine < 3; fine++) {
      const v = fine ? u - 0.1 * (1 + ((j + fine) % 3)) : u;
      if (v < 0 || v > 1) continue;
      const side = fine ? (fine === 1 ? 13 : -13) * (0.5 + Math.abs(jitter(j + 3 * fine))) : 0;
      const way = gx - sx + 8 * dir + 16 * jitter(j) + side;
      const size = fine ? 0.5 * z : z;
      over.setAlphaf(fine ? 0.75 : 1);
      canvas.save();
      canvas.translate(sx - 8 * dir + way * v, sy + 4 + 0.25 * side * (1 - v) + down * v * v);
      canvas.rotate((Math.atan2(-way, 2 * down * v + 20) * 180) / Math.PI, 0, 0); // its tail points back along its way
      canvas.scale(size, size * (0.75 + 0.5 * v));
      stamp(canvas, art, DROP);
      canvas.restore();
    }
  }
  over.setAlphaf(1);
  for (let j = 0; j < 30; j += 3) {
    const u = (k - 0.39 - 0.017 * j) / 0.08;
    if (u < 0 || u > 1) continue;
    const r = 3 + 9 * u;
    rings.reset();
    rings.addOval({ x: gx + 16 * jitter(j) - r, y: gy - 0.3 * r, width: 2 * r, height: 0.6 * r });
    const path = rings.build();
    ring.setAlphaf(0.85 * (1 - u * u));
    ring.setStrokeWidth(1.6 - 0.9 * u);
    canvas.drawPath(path, ring);
    path.dispose();
  }
  for (let j = 0; j < 10; j++) {
    const u = (k - 0.42 - 0.03 * j) / 0.14;
    if (u < 0 || u > 1) continue;
    const a = -Math.PI / 2 + (((53 * j) % 17) / 17 - 0.5) * 2.4;
    canvas.drawCircle(gx + 22 * u * Math.cos(a), gy + 22 * u * Math.sin(a) + 26 * u * u, (1 - u) * 1.8 + 0.4, droplet);
  }

  const off = 90 * (1 - smoothstep(0, 0.18, k)) + 90 * smoothstep(0.86, 1, k);
  const tilt = -0.6 * smoothstep(0.14, 0.26, k) * (1 - smoothstep(0.76, 0.86, k));
  over.setAlphaf(Math.min(smoothstep(0, 0.12, k), 1 - smoothstep(0.9, 1, k)));
  canvas.save();
  canvas.translate(sx + off * dir, sy - 0.6 * off);
  canvas.rotate((tilt * dir * 180) / Math.PI, 0, 0);
  canvas.scale(dir, 1);
  stamp(canvas, art, CAN);
  canvas.restore();
  over.setAlphaf(1);
}

/** Light that rises from a plant that has grown; `k` from 0 to 1 slows down towards its end. */
export function drawSparkles(canvas: SkCanvas, x: number, y: number, size: number, k: number, art: WateringArt) {
  'worklet';
  const { halo, over } = art;
  const shown = 1 - k * k;
  if (shown <= 0) return;
  drawLight(canvas, x, y, size * (0.3 + 0.5 * k), shown, halo);
  for (let i = 0; i < 14; i++) {
    const a = (2 * Math.PI * i) / 14 + 0.3;
    const d = size * (0.2 + k * (0.7 + 0.2 * (i % 3)));
    const arm = (1 - k) * (4 + 3 * (i % 2));
    if (arm < 0.1) continue;
    over.setAlphaf(shown * (0.75 + 0.25 * Math.sin(20 * k + 2 * i)));
    canvas.save();
    canvas.translate(x + d * Math.cos(a), y + d * Math.sin(a) - 0.3 * size * k);
    canvas.rotate(40 * k * (i % 2 ? 1 : -1), 0, 0);
    canvas.scale(1.25 * arm, 1.25 * arm);
    stamp(canvas, art, STAR);
    canvas.restore();
  }
  over.setAlphaf(1);
}
