import {
  AlphaType,
  ColorType,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  Skia,
  type SkRuntimeEffect,
  TileMode,
} from '@shopify/react-native-skia';
import { HEAP } from './heap';
import type { Baking, SandWorld, Tracer } from './trace';
import { NEAR, RIGHT, SUN, seenX, seenY, UP } from './view';

/** Of a pixel whose lowest byte is red. */
const OPAQUE = 0xff000000;

/** Less sand than this is not drawn. */
const SEEN = 0.3;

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
  const tops: number[] = Array(cols).fill(0);
  const backs: number[] = Array(cols).fill(HEAP.rows);
  const fronts: number[] = Array(cols).fill(0);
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
    if (high > SEEN) {
      const column = n % cols;
      const row = (n - column) / cols;
      if (high > tops[column]) tops[column] = high;
      if (row < backs[column]) backs[column] = row;
      fronts[column] = row + 1;
    }
    const twice = high > 127 ? 255 : 2 * high;
    const whole = Math.floor(twice);
    pixels[n] = OPAQUE + 256 * Math.floor(255 * (twice - whole)) + whole; // one byte would light slopes in steps
    pixels[cells + n] = colours[tones[from]];
  }
  const format = { width: HEAP.cols, height: 2 * HEAP.rows, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Opaque };
  baking.heap?.dispose();
  baking.heap = Skia.Image.MakeImage(format, Skia.Data.fromBytes(new Uint8Array(pixels.buffer)), 4 * HEAP.cols) ?? undefined;
  Object.assign(baking, { tops, backs, fronts });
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

/** Where there is sand between two places along the castle. Heights are smoothed over the next cells. */
function boxOf({ tops, backs, fronts }: Baking, from: number, to: number, small: number) {
  'worklet';
  const cell = HEAP.cell * small;
  const columnAt = (x: number) => {
    'worklet';
    return (x - HEAP.left * small) / cell;
  };
  const [first, last] = [Math.max(0, Math.floor(columnAt(from)) - 1), Math.min(HEAP.cols - 1, Math.floor(columnAt(to)) + 1)];
  let [left, right, back, front, top] = [HEAP.cols, 0, HEAP.rows, 0, 0];
  for (let column = first; column <= last; column++) {
    if (tops[column] === 0) continue;
    left = Math.min(left, column);
    right = column + 1;
    back = Math.min(back, backs[column]);
    front = Math.max(front, fronts[column]);
    top = Math.max(top, tops[column]);
  }
  return {
    left: Math.max(from, HEAP.left * small + (left - 1) * cell) - 2,
    right: Math.min(to, HEAP.left * small + (right + 1) * cell) + 2,
    back: HEAP.back * small + (back - 1) * cell,
    front: HEAP.back * small + (front + 1) * cell,
    top,
  };
}

type Box = ReturnType<typeof boxOf>;

/** Only there a ray can meet sand: a rectangle would be mostly empty, and to clip it would save nothing, as the shader would still run. */
function outlineOf({ left, right, back, front, top }: Box) {
  'worklet';
  return Skia.PathBuilder.Make()
    .moveTo(seenX(left, back), seenY(left, 0, back))
    .lineTo(seenX(left, back), seenY(left, top, back))
    .lineTo(seenX(right, back), seenY(right, top, back))
    .lineTo(seenX(right, front), seenY(right, top, front))
    .lineTo(seenX(right, front), seenY(right, 0, front))
    .lineTo(seenX(left, front), seenY(left, 0, front))
    .close()
    .detach();
}

/** The sand of a part, which all lies in a box. */
export function shadeHeap(
  canvas: SkCanvas,
  { baking }: SandWorld,
  { from, to, wall, packed = 0 }: Part,
  box: Box,
  effect: SkRuntimeEffect,
  { traced, grains, mode }: Tracer,
) {
  'worklet';
  if (!baking.heap) return;
  const small = 1 - 0.52 * packed;
  const tall = 1 + 0.5 * packed;
  const top = box.top * tall;
  const seen = baking.heap.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None);
  const cells = [HEAP.left * small, HEAP.back * small, HEAP.cell * small, HEAP.rows];
  const light = [...mode.sunlight, ...mode.sky];
  const uniforms = [...RIGHT, ...UP, ...NEAR, ...SUN, ...cells, tall, from, to, ...wall, top + 2, ...light];
  const shader = effect.makeShaderWithChildren(uniforms, [seen, grains]);
  traced.setShader(shader);
  const outline = outlineOf({ ...box, top: top + 4 });
  canvas.drawPath(outline, traced);
  outline.dispose();
  traced.setShader(null);
  shader.dispose();
  seen.dispose();
}

export function drawHeap(canvas: SkCanvas, sand: SandWorld, part: Part, effect: SkRuntimeEffect, tracer: Tracer) {
  'worklet';
  if (part.to <= part.from) return;
  const to = part.to + STRIDE;
  const box = boxOf(sand.baking, part.from, to, 1 - 0.52 * (part.packed ?? 0));
  if (box.top > 0) shadeHeap(canvas, sand, { ...part, to }, box, effect, tracer);
}
