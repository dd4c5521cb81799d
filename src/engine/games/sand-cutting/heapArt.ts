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

/** Of a pixel whose lowest byte is red. */
const OPAQUE = 0xff000000;

/** Heights and colours as a picture, made anew only while sand slips. */
export function packHeap(sand: SandWorld) {
  'worklet';
  const { baking, heap, castle } = sand;
  // the last heap has gone into the next castle
  const same = baking.of === sand.n;
  if (same && baking.lies && heap.to < 0) return;
  baking.of = sand.n;
  // while sand runs, every other frame is enough
  baking.lies = false;
  baking.stale = !baking.stale;
  if (baking.stale && baking.heap && heap.to >= 0) return;
  const { cols } = HEAP;
  const cells = cols * HEAP.rows;
  const pixels = new Uint32Array(2 * cells);
  let top = 0;
  const { heights, bare, tones } = heap;
  const colours = castle.rgb.map(([red, green, blue]) => OPAQUE + 65536 * blue + 256 * green + red);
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
      if (bare[n] || high === 0) {
        from = west > east ? n - 1 : n + 1;
        if (Math.max(north, south) > Math.max(west, east)) from = north > south ? n - cols : n + cols;
        // against a wall it does not fall off, nor at the rim, where its edge is cut round
        high = bare[n] ? heights[from] : 0.125 * (west + east + north + south);
      } else {
        // a little rounder than it lies
        const across = (bare[n - 1] ? high : west) + (bare[n + 1] ? high : east);
        const along = (bare[n - cols] ? high : north) + (bare[n + cols] ? high : south);
        high = 0.5 * high + 0.125 * (across + along);
      }
    }
    if (high > top) top = high;
    const twice = high > 127 ? 255 : 2 * high;
    const whole = Math.floor(twice);
    pixels[n] = OPAQUE + 256 * Math.floor(255 * (twice - whole)) + whole; // one byte would light slopes in steps
    pixels[cells + n] = colours[tones[from]];
  }
  const format = { width: HEAP.cols, height: 2 * HEAP.rows, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Opaque };
  baking.heap?.dispose();
  baking.heap = Skia.Image.MakeImage(format, Skia.Data.fromBytes(new Uint8Array(pixels.buffer)), 4 * HEAP.cols) ?? undefined;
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
