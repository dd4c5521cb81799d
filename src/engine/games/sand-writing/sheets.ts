import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
  type SkShader,
  type SkSurface,
  TileMode,
} from '@shopify/react-native-skia';
import { around, fill, newPaint, onto } from '@/kit/canvas/brush';
import { newLayer, newPlate } from '@/kit/canvas/layer';
import { paintStill } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, hash01 } from '@/kit/numbers/random';
import { type Beach, type Dent, edgeAt } from './beach';
import { ASHORE, OUT, type Part } from './shader';

/** Pixels of the marks for each point. */
export const DETAIL = 1.25;
/** A dent with its rim has so much room, in points. */
const ROOM = 46;
const SHARP = 2;
const KINDS = 5;
/** In points: on nearly all phones that many are whole pixels, so that pictures lie side by side without a seam. */
const TILE = { width: 144, height: 64 };
const BLACK = fill('#000000');

/** A piece of the beach. Where nothing has moved for some frames, it is a picture. */
export type Tile = { place: SkRect; image?: SkImage; looks: number; lies: number };
const LIES = 12;
/** So many pictures are made in one frame: all at once would hold up the hand. */
const A_FRAME = 1;

/** A cutting of the marks, in their pixels, for shaders to look at: to copy all of them after each dent would hold up the hand. */
type Cutting = { image?: SkImage; left: number; top: number; right: number; bottom: number };
/** A shader looks less far than this, in points, beyond what it paints. */
const BEYOND = 12;
const newCutting = (): Cutting => ({ image: undefined, left: 0, top: 0, right: 0, bottom: 0 });

/**
 * What was written, and the pictures of the sand with it. They live and go with the world: a picture of the beach that is kept is that of
 * another world, and shows smooth sand.
 */
export type Sheets = {
  marks?: SkSurface | null;
  /** Of the marks, what lies at the water, and what lies where the sand below has just changed. */
  shore: Cutting;
  fresh: Cutting;
  tiles: Tile[];
  /** It has been drawn. */
  seen: boolean;
  /** Smooth sand, painted at once. */
  bare: boolean;
};
export type BeachWorld = Beach & { sheets: Sheets };

export function newSheets({ width, height }: PlayArea): Sheets {
  const tiles: Tile[] = [];
  for (let y = 0; y < height; y += TILE.height)
    for (let x = 0; x < width; x += TILE.width) {
      const place = Skia.XYWHRect(x, y, Math.min(TILE.width, width - x), Math.min(TILE.height, height - y));
      tiles.push({ place, image: undefined, looks: -1, lies: 0 });
    }
  return { marks: undefined, shore: newCutting(), fresh: newCutting(), tiles, seen: false, bare: false };
}

function forget(cutting: Cutting) {
  'worklet';
  cutting.image?.dispose();
  cutting.image = undefined;
}

export function freeSheets({ sheets }: BeachWorld) {
  'worklet';
  forget(sheets.shore);
  forget(sheets.fresh);
  sheets.marks?.dispose();
  sheets.marks = undefined;
  for (const tile of sheets.tiles) {
    tile.image?.dispose();
    tile.image = undefined;
    tile.looks = -1;
  }
}

/** The drawing thread makes its own. */
export function marksOf({ sheets, width, height }: BeachWorld) {
  'worklet';
  if (sheets.marks) return sheets.marks;
  sheets.marks = sheets.bare ? Skia.Surface.Make(1, 1) : newLayer(Math.ceil(width * DETAIL), Math.ceil(height * DETAIL));
  sheets.marks?.getCanvas().drawPaint(BLACK);
  return sheets.marks;
}

function cut(marks: SkSurface, cutting: Cutting, { x, y, width, height }: SkRect): SkShader {
  'worklet';
  const left = clamp(Math.floor((x - BEYOND) * DETAIL), 0, marks.width() - 1);
  const top = clamp(Math.floor((y - BEYOND) * DETAIL), 0, marks.height() - 1);
  const right = clamp(Math.ceil((x + width + BEYOND) * DETAIL), left + 1, marks.width());
  const bottom = clamp(Math.ceil((y + height + BEYOND) * DETAIL), top + 1, marks.height());
  const there = left >= cutting.left && top >= cutting.top && right <= cutting.right && bottom <= cutting.bottom;
  if (!there) forget(cutting);
  if (!cutting.image) {
    cutting.image = marks.makeImageSnapshot({ x: left, y: top, width: right - left, height: bottom - top });
    Object.assign(cutting, { left, top, right, bottom });
  }
  const place = Skia.Matrix().translate(cutting.left, cutting.top);
  return cutting.image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None, place);
}

export type Press = { dents: SkImage; pressed: SkPaint; worn: SkPaint; smeared: SkPaint };

/** In red how deep it is, in green how high the rim; the last kinds have crumbs that rolled aside. */
function paintDent(canvas: SkCanvas, kind: number) {
  const plus = (paint: SkPaint) => onto(paint, BlendMode.Plus);
  const rim = (x: number, y: number, r: number, much: number) =>
    canvas.drawCircle(
      x,
      y,
      r,
      plus(
        around([x, y], r, [
          [0, '#00FF00', much],
          [0.45, '#00FF00', 0.8 * much],
          [1, '#00FF00', 0],
        ]),
      ),
    );
  canvas.drawCircle(
    0,
    0,
    20,
    plus(
      around([0, 0], 20, [
        [0, '#00FF00', 0],
        [0.4, '#00FF00', 0.34],
        [0.58, '#00FF00', 0.62],
        [0.76, '#00FF00', 0.24],
        [1, '#00FF00', 0],
      ]),
    ),
  );
  for (let i = 0; i < (kind > 1 ? 3 : 1); i++) {
    const turn = 6.28 * hash01(7 * kind + i + 0.2);
    const far = 12 + (kind > 1 ? 6.5 : 1.5) * hash01(3 * kind + i);
    rim(far * Math.cos(turn), far * Math.sin(turn), 2 + 2.6 * hash01(5 * kind + i + 0.7), kind > 1 ? 0.85 : 0.3);
  }
  canvas.drawCircle(
    0,
    0,
    11,
    plus(
      around([0, 0], 11, [
        [0, '#FF0000'],
        [0.38, '#FF0000', 0.94],
        [0.7, '#FF0000', 0.5],
        [1, '#FF0000', 0],
      ]),
    ),
  );
}

export function newPress(): Press {
  const dents = paintStill(
    [0, 0, KINDS * ROOM, ROOM],
    (canvas) => {
      canvas.clear(Skia.Color('#000000'));
      for (let kind = 0; kind < KINDS; kind++) {
        canvas.save();
        canvas.translate((kind + 0.5) * ROOM, ROOM / 2);
        paintDent(canvas, kind);
        canvas.restore();
      }
    },
    SHARP,
  );
  return { dents: dents.image, pressed: newPaint(BlendMode.Lighten), worn: newPaint(), smeared: newPaint() };
}

/** A dent, its crumbs, and the shade that they throw. */
function reaches({ x, y, size }: Dent, place: SkRect) {
  'worklet';
  const far = 24 * size + 8;
  return x > place.x - far && x < place.x + place.width + far && y > place.y - far && y < place.y + place.height + far;
}

/** New dents go into the marks, all at once; the deepest and the highest stay, so that lines may cross. */
export function press(beach: BeachWorld, { dents, pressed }: Press) {
  'worklet';
  const { dents: fresh, sheets } = beach;
  const marks = marksOf(beach);
  if (!fresh.length || !marks) return;
  const places = fresh.map(({ x, y, size, turn }) => {
    const scale = (size * DETAIL) / SHARP;
    const [c, s] = [Math.cos(turn) * scale, Math.sin(turn) * scale];
    const half = (ROOM * SHARP) / 2;
    return Skia.RSXform(c, s, x * DETAIL - c * half + s * half, y * DETAIL - s * half - c * half);
  });
  const kinds = fresh.map(({ turn }) => {
    const kind = turn > 5.2 ? 2 + (Math.floor(turn * 40) % 3) : Math.floor(turn * 40) % 2;
    return { x: kind * ROOM * SHARP, y: 0, width: ROOM * SHARP, height: ROOM * SHARP };
  });
  const shades = fresh.map(({ deep }) => Float32Array.of(deep, deep, deep, 1));
  marks.getCanvas().drawAtlas(dents, kinds, places, pressed, BlendMode.Modulate, shades);
  for (const tile of sheets.tiles) if (fresh.some((dent) => reaches(dent, tile.place))) tile.looks = -1;
  forget(sheets.fresh);
  if (fresh.some(({ y, size }) => y - ROOM * size < sheets.shore.bottom / DETAIL)) forget(sheets.shore);
  fresh.length = 0;
}

/** Under water, what is written loses its edges and sinks down the beach. */
export function wearAway(beach: BeachWorld, { worn, smeared }: Press) {
  'worklet';
  const marks = marksOf(beach);
  if (beach.wash === 0 || !marks) return;
  const canvas = marks.getCanvas();
  const path = Skia.PathBuilder.Make().moveTo(0, 0);
  for (let i = 0; i <= 16; i++) {
    const x = (beach.width * i) / 16;
    path.lineTo(x * DETAIL, (edgeAt(beach.edge, x) - 6) * DETAIL);
  }
  const under = path
    .lineTo(beach.width * DETAIL, 0)
    .close()
    .detach();
  marks.flush();
  const deep = Math.ceil((beach.edge.line + beach.edge.bow) * DETAIL);
  const before = marks.makeImageSnapshot({ x: 0, y: 0, width: marks.width(), height: clamp(deep, 1, marks.height()) });
  canvas.save();
  canvas.clipPath(under, ClipOp.Intersect, true);
  smeared.setAlphaf(Math.min(0.5, 0.12 + beach.wash));
  canvas.drawImage(before, 1.5, -2, smeared);
  canvas.drawImage(before, -1.5, -1, smeared);
  worn.setAlphaf(beach.wash);
  canvas.drawPaint(worn);
  canvas.restore();
  before.dispose();
  under.dispose();
  beach.wash = 0;
  forget(beach.sheets.shore);
  forget(beach.sheets.fresh);
}

/** In steps, for whatever is wet has to be painted anew when it dries. */
export const dampOf = ({ wet }: Beach) => {
  'worklet';
  return Math.round(24 * wet.much) / 24;
};

function pictureOf(place: SkRect, sand: SkPaint, pixels: number) {
  'worklet';
  const surface = newPlate(Math.ceil(place.width * pixels), Math.ceil(place.height * pixels));
  if (!surface) return;
  const canvas = surface.getCanvas();
  canvas.scale(pixels, pixels);
  canvas.translate(-place.x, -place.y);
  canvas.drawRect(place, sand);
  surface.flush();
  const image = surface.makeImageSnapshot();
  surface.dispose();
  return image;
}

/** Where the strips of the sea, of its edge and of the sand beside it end. */
function stripsOf({ edge, height }: Beach) {
  'worklet';
  const out = Math.max(0, Math.floor(edge.line - edge.bow - OUT));
  const ashore = Math.ceil(edge.line + edge.bow + ASHORE);
  return { out, ashore, still: Math.min(height, TILE.height * Math.ceil((ashore + 4) / TILE.height)) };
}

/** Pictures of sand that has changed are thrown away. Returns the room that all tiles without one take up. */
function settle({ wet, sheets }: BeachWorld, looks: number, damp: number, still: number): SkRect | undefined {
  'worklet';
  let [left, top, right, bottom] = [Number.POSITIVE_INFINITY, Number.POSITIVE_INFINITY, 0, 0];
  for (const tile of sheets.tiles) {
    const { x, y, width, height } = tile.place;
    const now = y < still ? -1 : looks + (y < wet.line + wet.bow + 26 ? damp : 0);
    tile.lies = now < 0 || tile.looks !== now ? 0 : tile.lies + 1;
    tile.looks = now;
    if (tile.lies === 0) {
      tile.image?.dispose();
      tile.image = undefined;
    }
    if (now < 0 || tile.image) continue;
    left = Math.min(left, x);
    top = Math.min(top, y);
    right = Math.max(right, x + width);
    bottom = Math.max(bottom, y + height);
  }
  return right > 0 ? { x: left, y: top, width: right - left, height: bottom - top } : undefined;
}

/**
 * The sea and its edge move always, and are drawn in strips. Below, the sand that lies still becomes pictures, tile by tile; where it
 * changes it is drawn with its own paint. `shaderOf` gives the shader of a part that looks at these marks.
 */
export function drawParts(
  canvas: SkCanvas,
  beach: BeachWorld,
  looks: number,
  shaderOf: (part: Part, marks: SkShader) => SkShader,
  paint: SkPaint,
  plain: SkPaint,
  pixels: number,
) {
  'worklet';
  const { width, sheets } = beach;
  const marks = marksOf(beach);
  if (!marks) return;
  marks.flush();
  const { out, ashore, still } = stripsOf(beach);
  const trace = (part: Part, seen: SkShader) => {
    'worklet';
    const shader = shaderOf(part, seen);
    paint.setShader(shader);
    shader.dispose();
  };
  const shore = cut(marks, sheets.shore, { x: 0, y: 0, width, height: still });
  trace('sea', shore);
  canvas.drawRect({ x: 0, y: 0, width, height: out }, paint);
  trace('shore', shore);
  canvas.drawRect({ x: 0, y: out, width, height: ashore - out }, paint);
  trace('sand', shore);
  canvas.drawRect({ x: 0, y: ashore, width, height: still - ashore }, paint);
  shore.dispose();

  const changed = settle(beach, looks, dampOf(beach), still);
  if (changed) {
    const fresh = cut(marks, sheets.fresh, changed);
    trace('sand', fresh);
    fresh.dispose();
  }
  // at first no hand waits
  const first = !sheets.seen;
  let free = first ? sheets.tiles.length : A_FRAME;
  sheets.seen = true;
  for (const tile of sheets.tiles) {
    const { place } = tile;
    if (tile.looks < 0) continue;
    if (!tile.image && !sheets.bare && free > 0 && (first || tile.lies >= LIES)) {
      tile.image = pictureOf(place, paint, pixels);
      free--;
    }
    if (!tile.image) {
      canvas.drawRect(place, paint);
      continue;
    }
    const whole = { x: 0, y: 0, width: place.width * pixels, height: place.height * pixels };
    canvas.drawImageRectOptions(tile.image, whole, place, FilterMode.Linear, MipmapMode.None, plain);
  }
  paint.setShader(null);
}
