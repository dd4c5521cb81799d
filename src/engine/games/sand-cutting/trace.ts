import {
  AlphaType,
  ColorType,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRuntimeEffect,
  type SkShader,
  TileMode,
} from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { newPlate } from '@/kit/canvas/layer';
import { compile } from '@/kit/canvas/shader';
import { castleOf, crestOf, ROUND, topAt } from './castles';
import type { Mode } from './room';
import { castleShader } from './shader';
import { NEAR, RIGHT, SUN, seenX, seenY, UP, type Vector } from './view';
import type { Lump, Piece, Sand } from './world';

/** What stands still is traced once, and then is a picture. */
type Baked = { id: number; image: SkImage; x: number; y: number };
/** What the drawing thread has made of the world as it stands. */
export type Baking = {
  /** For a picture that is kept: all of it is traced at once. */
  never: boolean;
  /** Its shaders are compiled. */
  warm: boolean;
  baked: Baked[];
  /** Which of them shows what lies to the left of the blade. */
  left: number;
  heap?: SkImage;
  /** Of which castle that heap is. */
  of: number;
  lies: boolean;
  /** Sand has slipped since its picture was made. */
  stale: boolean;
  /** Of each column of its cells: how high it is, and from which row to which there is sand. */
  tops: number[];
  backs: number[];
  fronts: number[];
  /** The colours of the heap that this castle was made of. */
  made?: { n: number; image: SkImage; seen: SkShader };
};
export type SandWorld = Sand & { baking: Baking };
export const newBaking = (): Baking => ({
  never: false,
  warm: false,
  baked: [],
  left: 0,
  heap: undefined,
  of: -1,
  lies: false,
  stale: false,
  tops: [],
  backs: [],
  fronts: [],
  made: undefined,
});

export function freeBaking({ baking }: SandWorld) {
  'worklet';
  for (const { image } of baking.baked) image.dispose();
  baking.heap?.dispose();
  baking.made?.image.dispose();
  baking.made?.seen.dispose();
  Object.assign(baking, { baked: [], heap: undefined, lies: false, made: undefined });
}

/** What traces sand: its shader, another one for what lies below the crest, and light, and how many pixels there are for each point. */
export type Tracer = {
  effect: SkRuntimeEffect;
  low: SkRuntimeEffect;
  traced: SkPaint;
  plain: SkPaint;
  grains: SkShader;
  mode: Mode;
  pixels: number;
};

export const newTracer = (grains: SkShader, mode: Mode, pixels: number): Tracer => ({
  effect: compile(castleShader(true)),
  low: compile(castleShader(false)),
  traced: newPaint(),
  plain: newPaint(),
  grains,
  mode,
  pixels,
});

type Body = {
  lo: readonly number[];
  hi: readonly number[];
  /** Around which it turns, and how far that has moved. */
  pivot: Vector;
  moved: Vector;
  turn: number;
  rough: number;
  gap: number;
};

const turned = ([x, y, z]: Vector, c: number, s: number): Vector => {
  'worklet';
  return [c * x + s * y, -s * x + c * y, z];
};

/** So much is surely gone from each side of a lump: nothing has to be traced there. */
const wornOf = (rough: number) => {
  'worklet';
  return Math.max(0, rough - 2.5);
};

/** Where a body can be seen: left, top, right, bottom. */
function boundsOf({ lo, hi, pivot, moved, turn, rough }: Body, { castle }: Sand) {
  'worklet';
  const worn = wornOf(rough);
  const { long, deep } = castle;
  const crest = crestOf(castle) + 20;
  const [c, s] = [Math.cos(turn), Math.sin(turn)];
  let [left, top, right, bottom] = [1e4, 1e4, -1e4, -1e4];
  for (let i = 0; i < 8; i++) {
    const x = (i & 1 ? Math.min(hi[0] - worn, long) : Math.max(lo[0] + worn, -long)) - pivot[0];
    const y = (i & 2 ? Math.min(hi[1] - worn, crest) : Math.max(0, lo[1] + worn)) - pivot[1];
    const z = i & 4 ? Math.min(hi[2] - worn, deep) : Math.max(lo[2] + worn, -deep);
    const [wx, wy] = [c * x - s * y + pivot[0] + moved[0], s * x + c * y + pivot[1] + moved[1]];
    const [px, py] = [seenX(wx, z + moved[2]), seenY(wx, wy, z + moved[2])];
    left = Math.min(left, px);
    right = Math.max(right, px);
    top = Math.min(top, py);
    bottom = Math.max(bottom, py);
  }
  return { x: left - 2, y: top - 2, width: right - left + 4, height: bottom - top + 4 };
}

/** A sliver of the tower that is thinner would not stand: its piece is drawn without a tower. */
const SLIVER = 5;

const hasTower = ({ lo, hi }: Body, { castle: { tower } }: Sand) => {
  'worklet';
  const [x, half] = tower;
  const top = 0.88 * half; // it gets narrower
  return Math.min(hi[0], x + top) - Math.max(lo[0], x - top) >= Math.min(SLIVER, hi[0] - lo[0]);
};

const SIDE = 22;

/** The colours of the last heap, a pixel for each two by two of its cells. */
function colourOutside({ baking, made, n }: SandWorld) {
  'worklet';
  if (baking.made?.n === n) return baking.made.seen;
  const { rgb } = castleOf(Math.max(0, n - 1));
  const bytes = new Uint8Array(4 * SIDE * SIDE);
  for (let i = 0; i < SIDE * SIDE; i++) {
    const [red, green, blue] = rgb[made ? (made.charCodeAt(2 * i + 1) - 48) % 5 : 0];
    bytes.set([red, green, blue, 255], 4 * i);
  }
  const format = { width: SIDE, height: SIDE, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Opaque };
  const image = Skia.Image.MakeImage(format, Skia.Data.fromBytes(bytes), 4 * SIDE) as SkImage;
  const seen = image.makeShaderOptions(TileMode.Mirror, TileMode.Mirror, FilterMode.Linear, MipmapMode.None);
  baking.made?.image.dispose();
  baking.made?.seen.dispose();
  baking.made = { n, image, seen };
  return seen;
}

/** So far below the walls' height, in points, battlements neither show nor throw shade. */
const BELOW = 24;

function trace(canvas: SkCanvas, body: Body, sand: SandWorld, { effect, low, traced, grains, mode, pixels }: Tracer) {
  'worklet';
  const { lo, hi, pivot, moved, turn, rough, gap } = body;
  const { long, high, deep, tower, gate, battlements, wet, pattern, rgb, hides } = sand.castle;
  const [c, s] = [Math.cos(turn), Math.sin(turn)];
  const back = turned([pivot[0] + moved[0], pivot[1] + moved[1], moved[2]], c, s);
  const uniforms = [...turned(RIGHT, c, s), ...turned(UP, c, s), ...turned(NEAR, c, s)];
  uniforms.push(pivot[0] - back[0], pivot[1] - back[1], -back[2], ...turned(SUN, c, s), ...lo, ...hi);
  uniforms.push(
    long,
    high,
    deep,
    tower[0],
    tower[1],
    hasTower(body, sand) ? tower[2] : 0,
    battlements,
    ...gate,
    ...wet,
    rough,
    wornOf(rough),
    1 / pixels,
    pattern,
    gap,
    sand.made ? 0.62 : 0,
    ...hides,
    ROUND,
  );
  for (const tone of rgb) for (const channel of tone) uniforms.push(channel / 255);
  uniforms.push(...mode.sunlight, ...mode.sky);
  const shader = (hi[1] < high - BELOW ? low : effect).makeShaderWithChildren(uniforms, [grains, colourOutside(sand)]);
  traced.setShader(shader);
  canvas.drawRect(boundsOf(body, sand), traced);
  traced.setShader(null);
  shader.dispose();
}

export const FAR = 999;
const bodyOf = ({ from, to, aside, way, lean }: Piece, { long }: { long: number }): Body => {
  'worklet';
  const lo = [from <= -long ? -FAR : from, -9, -FAR];
  const hi = [to >= long ? FAR : to, FAR, FAR];
  return { lo, hi, pivot: [way > 0 ? to : from, 0, 0], moved: [aside, 0, 0], turn: -way * lean, rough: 0, gap: 1 };
};

/** A piece that only stands or slides is a picture. */
function bake(piece: Piece, sand: SandWorld, tracer: Tracer): Baked | undefined {
  'worklet';
  const { pixels } = tracer;
  const body = bodyOf({ ...piece, aside: 0, lean: 0 }, sand.castle);
  const { x, y, width, height } = boundsOf(body, sand);
  const surface = newPlate(Math.ceil(width * pixels), Math.ceil(height * pixels));
  if (!surface) return undefined;
  const canvas = surface.getCanvas();
  canvas.scale(pixels, pixels);
  canvas.translate(-x, -y);
  trace(canvas, body, sand, tracer);
  surface.flush();
  const image = surface.makeImageSnapshot();
  surface.dispose();
  return { id: piece.id, image, x, y };
}

export function drawPiece(canvas: SkCanvas, piece: Piece, sand: SandWorld, tracer: Tracer) {
  'worklet';
  if (piece.lean > 0 || sand.baking.never) return trace(canvas, bodyOf(piece, sand.castle), sand, tracer);
  const { baked } = sand.baking;
  let look = baked.find(({ id }) => id === piece.id);
  if (!look) {
    look = bake(piece, sand, tracer);
    if (!look) return;
    baked.push(look);
  }
  const { image, x, y } = look;
  const { pixels, plain } = tracer;
  const [wide, high] = [image.width(), image.height()];
  const place = { x: x + seenX(piece.aside, 0), y: y + seenY(piece.aside, 0, 0), width: wide / pixels, height: high / pixels };
  canvas.drawImageRectOptions(image, { x: 0, y: 0, width: wide, height: high }, place, FilterMode.Linear, MipmapMode.None, plain);
}

/** Whether the blade is in the sand, or as low as the battlements. */
export function sinks({ blade, castle }: Sand) {
  'worklet';
  return blade.set && blade.y < topAt(castle, blade.x) + 25;
}

/**
 * What lies to the left of the blade is nearer, and stands before it: a picture of its own, for as long as the blade sinks. Once it has
 * gone through and pushes, that is the piece itself.
 */
export function leftOf(piece: Piece, { blade, baking }: SandWorld): Piece {
  'worklet';
  const to = blade.x - piece.aside;
  if (to > piece.to - 1) return piece;
  baking.left = -20_000 * piece.id - Math.round(10 * (to + 500));
  return { ...piece, id: baking.left, to };
}

/** Pictures of pieces that are gone are of no more use. */
export function clearBaked(sand: SandWorld) {
  'worklet';
  const { baking, pieces } = sand;
  const left = sinks(sand) ? baking.left : 0;
  const isSeen = (id: number) => {
    'worklet';
    return id === left || pieces.some((piece) => piece.id === id);
  };
  if (baking.baked.every(({ id }) => isSeen(id))) return;
  baking.baked = baking.baked.filter(({ id, image }) => {
    const stands = isSeen(id);
    if (!stands) image.dispose();
    return stands;
  });
}

export function drawLump(canvas: SkCanvas, { lo, hi, x, y, z, turn, left }: Lump, sand: SandWorld, tracer: Tracer) {
  'worklet';
  const pivot: Vector = [(lo[0] + hi[0]) / 2, (lo[1] + hi[1]) / 2, 0];
  const small = Math.min(hi[0] - lo[0], hi[1] - lo[1]);
  trace(canvas, { lo, hi, pivot, moved: [x, y, z], turn, rough: 0.5 + 0.46 * small * (1 - left), gap: 1 }, sand, tracer);
}
