import { FilterMode, MipmapMode, type SkCanvas } from '@shopify/react-native-skia';
import { drawStamp } from '@/kit/canvas/still';
import { smoothstep } from '@/kit/numbers/random';
import { drawTile, drawTileShadow, LOOKS } from '../../shared/cells/art';
import { middleOf, ROOM } from '../../shared/cells/layout';
import { drawRing } from '../../shared/cells/marks';
import type { Art } from './art';
import { SEND } from './places';
import { LETTERS, RIGHT, TYPED } from './rules';
import { BOARD, DETAIL } from './sheet';
import { HEIGHTS, type LetterTile, type Printed, type World } from './world';

const LOOK = FilterMode.Linear;
const PLAIN = MipmapMode.None;
/** From line to line, in sizes of the font. */
const LEADING = 1.17;
/** Of the letters of a poem, in points. */
const LARGEST = 34;

/** One side of a cube that turns: `up` is 1 when it lies on top, and 0 when it is the front. */
function drawSide(canvas: SkCanvas, { glyph, look }: LetterTile, kind: number, y: number, up: number, art: Art) {
  'worklet';
  if (up < 0.07) return; // so thin it would be a scratch
  const { tiles, glyphs, over } = art.tiles;
  canvas.save();
  canvas.translate(0, y);
  canvas.scale(1, up);
  over.setAlphaf(1);
  canvas.drawImageRectOptions(tiles.picture, tiles.fronts[kind], tiles.whole, LOOK, PLAIN, over);
  over.setAlphaf(up * up);
  canvas.drawImageRectOptions(tiles.picture, tiles.tops[kind][look % LOOKS], tiles.whole, LOOK, PLAIN, over);
  // The letter is seen on one side at a time, though it stands on both.
  over.setAlphaf(smoothstep(0.72, 0.92, up));
  canvas.drawImageRectOptions(glyphs.picture, glyphs.places[glyph], glyphs.home, LOOK, PLAIN, over);
  canvas.restore();
}

/** A cube that rolls towards us, until what it was lies behind and what it turned out to be lies on top. */
function drawRolling(canvas: SkCanvas, tile: LetterTile, art: Art) {
  'worklet';
  const { side, proud } = art.tiles;
  const way = tile.roll * tile.roll * (3 - 2 * tile.roll);
  const [up, front] = [Math.cos((way * Math.PI) / 2), Math.sin((way * Math.PI) / 2)];
  canvas.save();
  canvas.translate(tile.x, tile.y - proud * (0.5 + 1.9 * Math.sin(Math.PI * way) + way));
  canvas.scale(1 + 0.06 * way, 1 + 0.06 * way);
  drawSide(canvas, tile, tile.kind, -0.5 * side * front, up, art);
  drawSide(canvas, tile, tile.turns, 0.5 * side * up, front, art);
  canvas.restore();
}

function drawTiles(canvas: SkCanvas, world: World, art: Art) {
  'worklet';
  const { tiles, view, shake } = world;
  for (const tile of tiles) if (tile.glyph >= 0 && tile.size > 0.5) drawTileShadow(canvas, tile, art.tiles);
  for (let cell = 0; cell < tiles.length; cell++) {
    const tile = tiles[cell];
    if (tile.glyph < 0) continue;
    const shaken = shake > 0 && Math.floor(cell / LETTERS) === view.row;
    canvas.save();
    if (shaken) canvas.translate(5 * shake * Math.sin(20 * shake), 0);
    if (tile.size < 1) {
      canvas.translate(tile.x, tile.y);
      canvas.scale(Math.max(0, tile.size), Math.max(0, tile.size));
      canvas.translate(-tile.x, -tile.y);
    }
    if (tile.roll >= 0) drawRolling(canvas, tile, art);
    else drawTile(canvas, tile, art.tiles);
    canvas.restore();
  }
}

/** A key is a tile that is higher than wide, or much wider. */
function drawKey(canvas: SkCanvas, world: World, key: number, art: Art) {
  'worklet';
  const { places, keys: look, over, signs } = art;
  const { tiles, glyphs, side, proud } = look;
  const { x, y, wide } = places.keys[key];
  const { kind, height } = world.keys[key];
  const there = 1 - world.leaf;
  const standing = Math.max(0, Math.min(1, height));
  const flat = Math.max(0, 1 - 3 * standing);
  const [right, down] = [(wide - places.keys[0].wide * 0.07) / (side * 1.05), places.keyHigh / (side * 1.05)];
  canvas.save();
  canvas.translate(x, y + 0.4 * proud);
  canvas.save();
  canvas.scale(right, down);
  if (standing > 0) {
    over.setAlphaf(0.5 * standing * there);
    canvas.translate(0.35 * proud, 0.5 * proud);
    canvas.drawImageRectOptions(tiles.shadow, tiles.shade, tiles.shadeHome, LOOK, PLAIN, over);
    canvas.translate(-0.35 * proud, -0.5 * proud);
    over.setAlphaf(there);
    canvas.drawImageRectOptions(tiles.picture, tiles.fronts[kind], tiles.whole, LOOK, PLAIN, over);
  }
  canvas.translate(0, -proud * standing);
  over.setAlphaf(there);
  if (flat < 1) canvas.drawImageRectOptions(tiles.picture, tiles.tops[kind][key % LOOKS], tiles.whole, LOOK, PLAIN, over);
  // What is not in it steps back, so that the letters that are left stand out.
  over.setAlphaf(0.6 * flat * there);
  if (flat > 0) canvas.drawImageRectOptions(tiles.picture, tiles.flush[kind][key % LOOKS], tiles.home, LOOK, PLAIN, over);
  canvas.restore();
  canvas.translate(0, -proud * standing);
  over.setAlphaf((1 - 0.4 * flat) * there);
  if (key < SEND) canvas.drawImageRectOptions(glyphs.picture, glyphs.places[key], glyphs.home, LOOK, PLAIN, over);
  else drawStamp(canvas, signs[key - SEND], 0, 0, 1, over);
  canvas.restore();
}

/** A letter on its way from its tile to the leaf, as a little cube that prints it. */
function drawFlying(canvas: SkCanvas, world: World, { tile, glyph, leaves, lands }: Printed, toX: number, toY: number, art: Art) {
  'worklet';
  const { places, tiles, poem } = art;
  const way = (world.seconds - leaves) / (lands - leaves);
  if (way <= 0 || way >= 1.25 || tile < 0) return;
  const come = Math.min(1, way);
  const eased = come * come * (3 - 2 * come);
  // What was not found comes by itself, from above the board.
  const from = tile < world.tiles.length ? world.tiles[tile] : undefined;
  const fromX = places.x + middleOf(places.board, tile % LETTERS);
  const fromY = from ? places.y + from.y : places.y - 0.8 * places.board.pitch;
  const small = (1.15 * poem.getSize()) / places.board.cell;
  const gone = Math.max(0, (way - 1) / 0.25);
  const scale = (1 + (small - 1) * eased) * (1 - gone);
  const kind = from ? from.kind : RIGHT;
  canvas.save();
  canvas.translate(fromX + (toX - fromX) * eased, fromY + (toY - fromY) * eased - 34 * Math.sin(Math.PI * come));
  canvas.scale(scale, scale);
  const turn = 10 * (1 - come) * Math.sin(tile);
  drawTile(canvas, { x: 0, y: 0, kind, glyph, look: tile, height: Math.max(0.6, HEIGHTS[kind]), turn }, tiles);
  canvas.restore();
}

/** Lines that begin below each other; the widest stands in the middle. What is `flying` is on its way, the rest is printed. */
function drawPoem(canvas: SkCanvas, world: World, art: Art, flying: boolean) {
  'worklet';
  const { poem, widths, ink } = art;
  const { x, y, width, height } = art.places.leaf;
  const signs = world.view.poem;
  if (signs.length === 0) return;
  let [widest, wide, line] = [0, 0, 0];
  for (const sign of signs) {
    wide = sign.line === line ? wide + widths[sign.char] : widths[sign.char];
    line = sign.line;
    widest = Math.max(widest, wide);
  }
  const size = poem.getSize();
  const leading = LEADING * size;
  // A short poem is written larger.
  const scale = Math.min(LARGEST / size, (height - 42) / ((line + 1.1) * leading), (width - 40) / widest);
  const left = x + (width - widest * scale) / 2;
  const top = y + 38 + (height - 42 - (line + 1) * leading * scale) / 2 + 0.86 * size * scale;
  canvas.save();
  if (!flying) {
    canvas.translate(left, top);
    canvas.scale(scale, scale);
  }
  let at = 0;
  line = 0;
  for (const sign of signs) {
    if (sign.line !== line) at = 0;
    line = sign.line;
    const sized = widths[sign.char];
    if (flying) drawFlying(canvas, world, sign, left + (at + sized / 2) * scale, top + (line * leading - 0.3 * size) * scale, art);
    else if (world.seconds >= sign.lands) canvas.drawText(sign.char, at, line * leading, sign.answer ? art.dateInk : ink, poem);
    at += sized;
  }
  canvas.restore();
}

function drawLeaf(canvas: SkCanvas, world: World, art: Art) {
  'worklet';
  const { leaf, view } = world;
  if (leaf === 0) return;
  const { places, over, date, dateInk } = art;
  const place = places.leaf;
  const away = (1 - leaf) ** 3 * (places.height - place.y + 30);
  over.setAlphaf(1);
  canvas.save();
  canvas.translate(0, away);
  canvas.rotate(-0.9 + 5 * (1 - leaf), place.x + place.width / 2, place.y + place.height / 2);
  drawStamp(canvas, art.leaf, place.x, place.y, 1, over);
  if (view.date) canvas.drawText(view.date, place.x + 16, place.y + 31, dateInk, date);
  drawPoem(canvas, world, art, false);
  canvas.restore();
  if (leaf === 1) drawPoem(canvas, world, art, true);
}

/** The leaf on the bare table, to be shown to others. */
export function drawPoemAlone(canvas: SkCanvas, world: World, art: Art) {
  art.over.setAlphaf(1);
  canvas.drawImageOptions(art.room, 0, 0, LOOK, PLAIN, art.over);
  drawLeaf(canvas, world, art);
}

export function drawDailyWord(canvas: SkCanvas, world: World, _area: unknown, art: Art) {
  'worklet';
  const { places, board, marks, over } = art;
  const { view, tiles } = world;
  over.setAlphaf(1);
  canvas.drawImageOptions(art.room, 0, 0, LOOK, PLAIN, over);
  canvas.save();
  canvas.translate(places.x, places.y);
  const scale = places.board.width / BOARD.width;
  canvas.save();
  canvas.translate(-ROOM * scale, -ROOM * scale);
  canvas.scale(scale / DETAIL, scale / DETAIL);
  canvas.drawImageOptions(board, 0, 0, LOOK, PLAIN, over);
  canvas.restore();
  drawTiles(canvas, world, art);
  if (view.chosen >= 0) {
    const tile = tiles[LETTERS * view.row + view.chosen];
    const rise = tile.glyph < 0 ? 0 : art.tiles.proud * HEIGHTS[TYPED];
    drawRing(canvas, places.board, view.chosen, view.row, rise, marks);
  }
  canvas.restore();
  if (world.leaf < 1) for (let key = 0; key < world.keys.length; key++) drawKey(canvas, world, key, art);
  drawLeaf(canvas, world, art);
}
