import {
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
import { newLayer, newPlate } from '@/kit/canvas/layer';
import type { Mark } from './lanes';
import { CARPET, MOUTH } from './looks';
import { PILE } from './shader';

/** What never changes while a day lasts: how feet have left the pile, and what its light and colours are. */
export type Wool = {
  trodden: SkImage;
  grains: SkShader;
  uniforms: number[];
  ink: SkPaint;
  colour: Float32Array;
  plain: SkPaint;
  /** Pixels a point on the screen. */
  pixels: number;
};

type Tile = { place: SkRect; stale: boolean; lies: number; paint: SkPaint; image?: SkImage };

/**
 * The carpet as it is seen. How the pile lies is a picture of its own, into which lanes are drawn: red and green are the way in which it
 * leans, blue is how deep it is pressed. A shader makes wool of it, for tiles that change; the others are pictures.
 */
export type Carpet = {
  lie?: SkSurface;
  tiles: Tile[];
  /** For a picture that is kept: drawn on another thread, without pictures of its own. */
  bare: boolean;
};
export const newCarpet = (bare = false): Carpet => {
  'worklet';
  return { tiles: [], bare };
};

export const DETAIL = 1.5;
const [COLS, ROWS] = [4, 7];
/** So far around a tile the shader looks, in points. */
const AROUND = 6;
/** After so many frames without a change a tile becomes a picture. */
const LIES = 4;

function lay(carpet: Carpet, { trodden }: Wool) {
  'worklet';
  const [width, height] = [Math.ceil(CARPET.width * DETAIL), Math.ceil(CARPET.height * DETAIL)];
  const lie = carpet.bare ? Skia.Surface.Make(width, height) : newLayer(width, height);
  if (!lie) return;
  const canvas = lie.getCanvas();
  canvas.drawImage(trodden, 0, 0);
  canvas.scale(DETAIL, DETAIL);
  const [wide, high] = [CARPET.width / COLS, CARPET.height / ROWS];
  for (let i = 0; i < COLS * ROWS; i++) {
    const paint = Skia.Paint();
    paint.setAntiAlias(false); // no seams between tiles
    const place = { x: (i % COLS) * wide, y: Math.floor(i / COLS) * high, width: wide, height: high };
    carpet.tiles.push({ place, stale: true, lies: 0, paint });
  }
  carpet.lie = lie;
}

function disturb({ tiles }: Carpet, x: number, y: number, reach: number) {
  'worklet';
  const far = reach + AROUND;
  for (const tile of tiles) {
    const { place } = tile;
    if (x + far < place.x || x - far > place.x + place.width || y + far < place.y || y - far > place.y + place.height) continue;
    tile.stale = true;
  }
}

/** Strokes the pile, and presses feet into it. */
export function comb(canvas: SkCanvas, { ink, colour }: Wool, { what, x, y, turn, long, way }: Mark) {
  'worklet';
  canvas.save();
  canvas.translate(x + CARPET.width / 2, y + CARPET.height / 2);
  canvas.rotate((turn * 180) / Math.PI, 0, 0);
  if (what === 'lane') {
    colour[0] = 0.5 + 0.5 * way * Math.sin(turn);
    colour[1] = 0.5 - 0.5 * way * Math.cos(turn);
    colour[2] = 0.5;
    ink.setColor(colour);
    canvas.drawRect({ x: -MOUTH / 2, y: way > 0 ? -0.7 : -long - 0.7, width: MOUTH, height: long + 1.4 }, ink);
  } else {
    colour[0] = 0.5;
    colour[1] = what === 'dent' ? 0.5 : 0.58;
    colour[2] = 0.46;
    ink.setColor(colour);
    for (let ring = 0; what === 'dent' && ring < 5; ring++) {
      colour[2] = 0.46 - 0.05 * ring;
      ink.setColor(colour);
      const far = 7 - 0.9 * ring;
      canvas.drawOval({ x: -far, y: -0.85 * far, width: 2 * far, height: 1.7 * far }, ink);
    }
    if (what === 'paw') {
      canvas.drawOval({ x: -4.2, y: -2.2, width: 8.4, height: 6.8 }, ink);
      for (let toe = 0; toe < 4; toe++) canvas.drawCircle(-4.8 + 3.2 * toe, -5 - (toe % 3 ? 1.7 : 0), 1.8, ink);
    }
  }
  canvas.restore();
}

function settle(lie: SkSurface, tile: Tile, { uniforms, grains }: Wool) {
  'worklet';
  const { x, y, width, height } = tile.place;
  const left = Math.max(0, Math.floor((x - AROUND) * DETAIL));
  const top = Math.max(0, Math.floor((y - AROUND) * DETAIL));
  const right = Math.min(lie.width(), Math.ceil((x + width + AROUND) * DETAIL));
  const bottom = Math.min(lie.height(), Math.ceil((y + height + AROUND) * DETAIL));
  const image = lie.makeImageSnapshot({ x: left, y: top, width: right - left, height: bottom - top });
  const place = Skia.Matrix();
  place.translate(left, top);
  const seen = image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None, place);
  const shader = PILE.makeShaderWithChildren(uniforms, [seen, grains]);
  tile.paint.setShader(shader);
  // The paint keeps what it needs. Left to the garbage collector, these would fill the memory during a long stroke.
  shader.dispose();
  seen.dispose();
  image.dispose();
  tile.image?.dispose();
  tile.image = undefined;
  tile.stale = false;
  tile.lies = 0;
}

/** A tile that lies still becomes a picture, a little larger than its place: so no seam shows. */
function still(tile: Tile, pixels: number) {
  'worklet';
  const { x, y, width, height } = tile.place;
  const surface = newPlate(Math.ceil((width + 1) * pixels), Math.ceil((height + 1) * pixels));
  if (!surface) return;
  const canvas = surface.getCanvas();
  canvas.scale(pixels, pixels);
  canvas.translate(-x, -y);
  canvas.drawRect({ x, y, width: width + 2, height: height + 2 }, tile.paint);
  surface.flush();
  tile.image = surface.makeImageSnapshot();
  surface.dispose();
  tile.paint.setShader(null);
}

/** Draws the carpet as it lies now, its upper left corner at (0, 0). */
export function drawCarpet(canvas: SkCanvas, carpet: Carpet, marks: Mark[], wool: Wool) {
  'worklet';
  if (!carpet.lie) lay(carpet, wool);
  const { lie, tiles } = carpet;
  if (!lie) return;
  if (marks.length) {
    const pile = lie.getCanvas();
    for (const mark of marks) {
      comb(pile, wool, mark);
      // a lane lies behind the mouth, or before it
      const back = mark.what === 'lane' ? 0.5 * mark.long * mark.way : 0;
      const [x, y] = [mark.x - back * Math.sin(mark.turn), mark.y + back * Math.cos(mark.turn)];
      disturb(carpet, x + CARPET.width / 2, y + CARPET.height / 2, mark.what === 'lane' ? MOUTH / 2 + mark.long / 2 : 10);
    }
    marks.length = 0;
    lie.flush();
  }
  for (const tile of tiles) {
    if (tile.stale) settle(lie, tile, wool);
    else if (!tile.image && !carpet.bare && ++tile.lies > LIES) still(tile, wool.pixels);
  }
  for (const { image, place, paint } of tiles) {
    if (!image) {
      canvas.drawRect(place, paint);
      continue;
    }
    const [width, height] = [image.width(), image.height()];
    const over = { x: place.x, y: place.y, width: width / wool.pixels, height: height / wool.pixels };
    canvas.drawImageRectOptions(image, { x: 0, y: 0, width, height }, over, FilterMode.Linear, MipmapMode.None, wool.plain);
  }
}

export function freeCarpet(carpet: Carpet) {
  'worklet';
  for (const { image, paint } of carpet.tiles) {
    image?.dispose();
    paint.dispose();
  }
  carpet.lie?.dispose();
  carpet.lie = undefined;
  carpet.tiles = [];
}
