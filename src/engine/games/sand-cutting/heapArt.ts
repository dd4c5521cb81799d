import {
  AlphaType,
  ClipOp,
  ColorType,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  Skia,
  type SkRuntimeEffect,
  TileMode,
} from '@shopify/react-native-skia';
import { HEAP } from './heap';
import type { SandWorld, Tracer } from './trace';
import { NEAR, RIGHT, SUN, seenX, seenY, UP } from './view';

/** Heights and colours as a picture, made anew only while sand slips. */
export function packHeap({ baking, heap, castle }: SandWorld) {
  'worklet';
  if (baking.lies && heap.to < 0) return;
  // while sand runs, every other frame is enough
  baking.lies = false;
  baking.stale = !baking.stale;
  if (baking.stale && baking.heap && heap.to >= 0) return;
  const { cols } = HEAP;
  const cells = cols * HEAP.rows;
  const bytes = new Uint8Array(8 * cells);
  let top = 0;
  const { heights, blocked, brim, tones } = heap;
  const { rgb } = castle;
  let west = 0;
  let here = 0;
  for (let n = 0; n < cells; n++) {
    let high = heights[n];
    let from = n;
    const inside = n > cols && n < cells - cols;
    west = here;
    here = high;
    const east = inside ? heights[n + 1] : 0;
    const north = inside ? heights[n - cols] : 0;
    const south = inside ? heights[n + cols] : 0;
    if (high + west + east + north + south > 0) {
      const firm = blocked[n] || brim[n];
      if (firm || high === 0) {
        from = west > east ? n - 1 : n + 1;
        if (Math.max(north, south) > Math.max(west, east)) from = north > south ? n - cols : n + cols;
        // against a wall it does not fall off, nor at the rim, where its edge is cut round
        high = firm ? heights[from] : 0.125 * (west + east + north + south);
      } else {
        // a little rounder than it lies
        const across = (blocked[n - 1] || brim[n - 1] ? high : west) + (blocked[n + 1] || brim[n + 1] ? high : east);
        const along = (blocked[n - cols] || brim[n - cols] ? high : north) + (blocked[n + cols] || brim[n + cols] ? high : south);
        high = 0.5 * high + 0.125 * (across + along);
      }
    }
    if (high > 0) {
      if (high > top) top = high;
      const twice = high > 127 ? 255 : 2 * high;
      const whole = Math.floor(twice);
      bytes[4 * n] = whole;
      bytes[4 * n + 1] = 255 * (twice - whole); // one byte would light slopes in steps
    }
    bytes[4 * n + 3] = 255;
    const at = 4 * (cells + n);
    const tone = rgb[tones[from]];
    bytes[at] = tone[0];
    bytes[at + 1] = tone[1];
    bytes[at + 2] = tone[2];
    bytes[at + 3] = 255;
  }
  const format = { width: HEAP.cols, height: 2 * HEAP.rows, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Opaque };
  baking.heap?.dispose();
  baking.heap = Skia.Image.MakeImage(format, Skia.Data.fromBytes(bytes), 4 * HEAP.cols) ?? undefined;
  baking.top = top;
  baking.lies = heap.to < 0;
}

/** A ray comes in such steps along the castle, and may miss the last of the sand: parts of the heap overlap by it. */
export const STRIDE = 9;

type Part = {
  /** Along the castle. */
  from: number;
  to: number;
  /** The piece to the right, which stands in the sand: from, to, and how far to the front. */
  wall: readonly number[];
  /** From 0 to 1: it draws together under the mould. */
  packed?: number;
};

/** How far the plate goes to all sides. */
const REACH = 165;

/** Only there a ray can meet sand between two places along the castle: a thin strip aslant, where a rectangle would be mostly empty. */
function clipToPart(canvas: SkCanvas, from: number, to: number, top: number) {
  'worklet';
  const [left, right] = [Math.max(-REACH, from) - 2, Math.min(REACH, to) + 2];
  const strip = Skia.PathBuilder.Make()
    .moveTo(seenX(left, -REACH), seenY(left, 0, -REACH))
    .lineTo(seenX(left, -REACH), seenY(left, top, -REACH))
    .lineTo(seenX(right, -REACH), seenY(right, top, -REACH))
    .lineTo(seenX(right, REACH), seenY(right, top, REACH))
    .lineTo(seenX(right, REACH), seenY(right, 0, REACH))
    .lineTo(seenX(left, REACH), seenY(left, 0, REACH))
    .close()
    .detach();
  canvas.clipPath(strip, ClipOp.Intersect, false);
  strip.dispose();
}

export function drawHeap(
  canvas: SkCanvas,
  { baking }: SandWorld,
  { from, to: until, wall, packed = 0 }: Part,
  effect: SkRuntimeEffect,
  tracer: Tracer,
) {
  'worklet';
  const { heap, top: highest } = baking;
  if (!heap || highest < 0.6 || until <= from) return;
  const to = until + STRIDE;
  const small = 1 - 0.52 * packed;
  const tall = 1 + 0.5 * packed;
  const top = highest * tall;
  const { traced, grains, mode } = tracer;
  const seen = heap.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None);
  const cells = [HEAP.left * small, HEAP.back * small, HEAP.cell * small, HEAP.rows];
  const light = [...mode.sunlight, ...mode.sky];
  const uniforms = [...RIGHT, ...UP, ...NEAR, ...SUN, ...cells, tall, from, to, ...wall, top + 2, ...light];
  const shader = effect.makeShaderWithChildren(uniforms, [seen, grains]);
  traced.setShader(shader);
  const left = Math.max(-176, seenX(from, -110));
  canvas.save();
  clipToPart(canvas, from, to, top + 4);
  canvas.drawRect({ x: left, y: -80 - top * UP[1], width: Math.min(176, seenX(to, 150)) - left, height: 160 + top * UP[1] }, traced);
  canvas.restore();
  traced.setShader(null);
  shader.dispose();
  seen.dispose();
}
