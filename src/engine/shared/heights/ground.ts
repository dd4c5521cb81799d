import {
  FilterMode,
  MipmapMode,
  type SkCanvas,
  Skia,
  type SkPaint,
  type SkRect,
  type SkRuntimeEffect,
  type SkShader,
  type SkSurface,
  TileMode,
} from '@shopify/react-native-skia';
import { LIGHT } from './light';

/** Red, green and blue. A light may be more than 1. */
export type Rgb = readonly [red: number, green: number, blue: number];

export type GroundLight = {
  /** What the ground is made of: sand, snow … */
  matter: Rgb;
  /** Towards the light: right, down, up. Its length is 1. */
  sun: Rgb;
  sunlight: Rgb;
  sky: Rgb;
  /** Where a lamp stands, and how far it reaches, in points. */
  lamp: Rgb;
  lamplight: Rgb;
};

/**
 * Ground with heights: sand, snow, icing. Tools draw into a picture of its heights, in points, where grey is flat, black deep and white
 * high; a shader lights it. It is seen through tiles, and only those are made anew in which something has changed.
 */
export type Ground = {
  width: number;
  height: number;
  /** Pixels for each point. */
  detail: number;
  heights: SkSurface;
  tiles: Tile[];
  effect: SkRuntimeEffect;
  uniforms: number[];
  grains: SkShader;
};

type Tile = { place: SkRect; stale: boolean; paint: SkPaint };

export const FLAT = '#808080';
const TILE = 112;
/** So far around a tile the shader looks, in points. */
const AROUND = 6;
const RELIEF = 4.9;

/** `grains` is a shader that all grounds of a game share. */
export function newGround(width: number, height: number, light: GroundLight, grains: SkShader, detail = 1.25): Ground {
  const heights = Skia.Surface.Make(Math.max(1, Math.ceil(width * detail)), Math.max(1, Math.ceil(height * detail)));
  if (!heights) throw new Error('There is no memory for the ground');
  const canvas = heights.getCanvas();
  canvas.drawColor(Skia.Color(FLAT));
  canvas.scale(detail, detail);
  const [cols, rows] = [Math.ceil(width / TILE), Math.ceil(height / TILE)];
  const tiles = Array.from({ length: cols * rows }, (_, n): Tile => {
    const [x, y] = [(n % cols) * TILE, Math.floor(n / cols) * TILE];
    const place = Skia.XYWHRect(x, y, Math.min(TILE, width - x), Math.min(TILE, height - y));
    const paint = Skia.Paint();
    paint.setAntiAlias(false); // no seams between tiles
    return { place, stale: true, paint };
  });
  const { matter, sun, sunlight, sky, lamp, lamplight } = light;
  const uniforms = [detail, RELIEF, ...sun, ...matter, ...sunlight, ...sky, ...lamp, ...lamplight];
  return { width, height, detail, heights, tiles, effect: LIGHT, uniforms, grains };
}

/** Where a tool draws; afterwards `disturb` says where it did. */
export function heightsOf({ heights }: Ground): SkCanvas {
  'worklet';
  return heights.getCanvas();
}

export function disturb({ tiles }: Ground, left: number, top: number, right: number, bottom: number) {
  'worklet';
  for (const tile of tiles) {
    const { x, y, width, height } = tile.place;
    if (left < x + width + AROUND && right > x - AROUND && top < y + height + AROUND && bottom > y - AROUND) tile.stale = true;
  }
}

/** Gives the lamp another colour. */
export function shineOn({ uniforms, tiles }: Ground, lamplight: Rgb) {
  'worklet';
  const last = uniforms.length - 3; // it comes last
  if (uniforms[last] === lamplight[0]) return;
  for (let i = 0; i < 3; i++) uniforms[last + i] = lamplight[i];
  for (const tile of tiles) tile.stale = true;
}

function settle({ heights, detail, effect, uniforms, grains }: Ground, tile: Tile) {
  'worklet';
  const { x, y, width, height } = tile.place;
  const left = Math.max(0, Math.floor((x - AROUND) * detail));
  const top = Math.max(0, Math.floor((y - AROUND) * detail));
  const right = Math.min(heights.width(), Math.ceil((x + width + AROUND) * detail));
  const bottom = Math.min(heights.height(), Math.ceil((y + height + AROUND) * detail));
  const image = heights.makeImageSnapshot({ x: left, y: top, width: right - left, height: bottom - top });
  const place = Skia.Matrix();
  place.translate(left, top);
  const seen = image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None, place);
  const shader = effect.makeShaderWithChildren(uniforms, [seen, grains]);
  tile.paint.setShader(shader);
  // The paint keeps what it needs. Left to the garbage collector, these would fill the memory during a long stroke.
  shader.dispose();
  seen.dispose();
  image.dispose();
  tile.stale = false;
}

/** Draws the ground as it lies now, its upper left corner at (0, 0). */
export function drawGround(canvas: SkCanvas, ground: Ground) {
  'worklet';
  if (ground.tiles.some(({ stale }) => stale)) ground.heights.flush();
  for (const tile of ground.tiles) {
    if (tile.stale) settle(ground, tile);
    canvas.drawRect(tile.place, tile.paint);
  }
}

export function freeGround({ heights, tiles }: Ground) {
  'worklet';
  for (const { paint } of tiles) paint.dispose();
  heights.dispose();
}
