import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint, type SkRect } from '@shopify/react-native-skia';
import { fill } from '@/kit/canvas/brush';
import { paintStill } from '@/kit/canvas/still';

/** Pictures of tiles, one row for each kind: what lies on top in several looks, the same sunk flush, and the front below. */
export type Tiles = {
  picture: SkImage;
  shadow: SkImage;
  /** Of one picture, and of its place on the canvas. */
  tops: SkRect[][];
  flush: SkRect[][];
  fronts: SkRect[];
  whole: SkRect;
  home: SkRect;
  shade: SkRect;
  shadeHome: SkRect;
};

export const LOOKS = 4;

export type Glyphs = { picture: SkImage; places: SkRect[]; home: SkRect };

/** What tiles are drawn with, made once for a size. */
export type TileArt = { tiles: Tiles; glyphs: Glyphs; side: number; proud: number; over: SkPaint };

export type Tile = {
  /** Its middle on the board, in points. */
  x: number;
  y: number;
  kind: number;
  /** Which glyph, or -1 for none. */
  glyph: number;
  /** Any whole number: it chooses one of the looks. */
  look: number;
  /** 0 is flush with the board, 1 stands, more is in the hand. */
  height: number;
  /** In degrees. */
  turn?: number;
};

const SOFT = 0.09;

/** What tiles with such a side throw onto the board. */
export function paintTileShadow(side: number): Pick<Tiles, 'shadow' | 'shade' | 'shadeHome'> {
  const spread = side * (0.5 + 3 * SOFT);
  const form = Skia.RRectXY(Skia.XYWHRect(-side / 2, -side / 2, side, side), 0.2 * side, 0.2 * side);
  const { image, whole, place } = paintStill(
    [-spread, -spread, 2 * spread, 2 * spread],
    (canvas) => canvas.drawRRect(form, fill([13, 8, 15], 1, SOFT * side)),
    1,
  );
  return { shadow: image, shade: whole, shadeHome: place };
}

/** Draw the shadows of all tiles first, so that none falls on its neighbour's face. A lifted tile comes last, with its own. */
export function drawTileShadow(canvas: SkCanvas, { x, y, height, turn = 0 }: Tile, { tiles, proud, over }: TileArt) {
  'worklet';
  if (height <= 0) return;
  const lift = Math.max(0, height - 1);
  canvas.save();
  canvas.translate(x + proud * (0.35 * Math.min(1, height) + 1.5 * lift), y + proud * (0.5 * Math.min(1, height) + 2.1 * lift));
  canvas.rotate(turn, 0, 0);
  const size = (1 + 0.05 * lift) * (lift > 0 ? 1 : 0.97);
  canvas.scale(size, size);
  over.setAlphaf(Math.min(1, height) * (0.62 - 0.16 * Math.min(1, lift / 2)));
  canvas.drawImageRectOptions(tiles.shadow, tiles.shade, tiles.shadeHome, FilterMode.Linear, MipmapMode.None, over);
  canvas.restore();
}

export function drawTile(canvas: SkCanvas, tile: Tile, { tiles, glyphs, proud, over }: TileArt) {
  'worklet';
  const { x, y, kind, glyph, look, height, turn = 0 } = tile;
  const standing = Math.min(1, height);
  const lift = Math.max(0, height - 1);
  canvas.save();
  canvas.translate(x, y - 1.2 * proud * lift);
  canvas.rotate(turn, 0, 0);
  canvas.scale(1 + 0.06 * lift, 1 + 0.06 * lift);
  over.setAlphaf(1);
  if (standing > 0) canvas.drawImageRectOptions(tiles.picture, tiles.fronts[kind], tiles.whole, FilterMode.Linear, MipmapMode.None, over);
  canvas.translate(0, -proud * standing);
  const picked = look % LOOKS;
  // While it sinks, its rounded edges melt into the flat face.
  const flat = Math.max(0, 1 - 3 * standing);
  if (flat < 1) canvas.drawImageRectOptions(tiles.picture, tiles.tops[kind][picked], tiles.whole, FilterMode.Linear, MipmapMode.None, over);
  if (flat > 0) {
    over.setAlphaf(flat);
    canvas.drawImageRectOptions(tiles.picture, tiles.flush[kind][picked], tiles.home, FilterMode.Linear, MipmapMode.None, over);
    over.setAlphaf(1);
  }
  if (glyph >= 0) canvas.drawImageRectOptions(glyphs.picture, glyphs.places[glyph], glyphs.home, FilterMode.Linear, MipmapMode.None, over);
  canvas.restore();
}
