import {
  AlphaType,
  BlendMode,
  ColorType,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
  type SkRuntimeEffect,
  type SkShader,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { colourShare, fill, line, newPaint } from '@/kit/canvas/brush';
import { drawFlame, FIRE } from '@/kit/canvas/flame';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { type Batch, flush, newBatch, put } from '../../shared/atlas/batch';
import { paintTiles } from '../../shared/rooms/tiles';
import type { Looks } from '../../shared/stage/useToy';
import { BLOCK, BOARD, DISH, FRAME, HIGH, LOW, SIDE, SPOUT, STAGES, TALL, WAXES } from './looks';
import { drawMoth, paintWing } from './moth';
import { heightOf, layerOf, type Place } from './place';
import { CANDLE, MOLTEN, MOST } from './shader';
import { FADES, GLOWS, SINKS, SMOKES, seatOf } from './sim';
import { type Bead, type Block, type Lying, middleOf, placeOn, type World } from './world';

export type WaxArt = {
  room: Still;
  board: Still;
  dish: Still;
  blocks: SkImage;
  kinds: SkHostRect[][];
  batch: Batch;
  /** Under each block. */
  shade: Still;
  shades: Batch;
  under: SkHostRect;
  over: SkPaint;
  plain: SkPaint;
  fading: SkPaint;
  glow: Soft;
  /** Where a piece would sit down: in its own wax. */
  seats: SkPaint[];
  smoke: Soft;
  wing: Still;
  /** For each wax another flower. */
  flowers: Still[];
  molten: SkRuntimeEffect;
  candle: SkRuntimeEffect;
  wax: SkPaint;
  strip: { layers: number; image?: SkImage; shader?: SkShader };
  wick: SkPaint;
  ember: SkPaint;
  dusk: SkPaint;
  gold: SkPaint;
  air: SkPaint;
  lit: readonly [number, number, number];
  pixels: number;
};

const ROOMS = {
  light: { wall: [232, 205, 138], floor: [224, 192, 122], shade: [120, 84, 40], light: [255, 246, 214], glow: 0.42 },
  dark: { wall: [92, 76, 58], floor: [78, 63, 49], shade: [22, 17, 18], light: [190, 170, 138], glow: 0.16 },
} as const;

/** What the evening leaves of red, green and blue. */
const EVENING = [0.76, 0.69, 0.67] as const;
const SHADE = 64;

export async function paintWax(place: Place, { area, dark, pixelRatio }: Looks): Promise<WaxArt> {
  const [boardPicture, blocks, dishPicture] = await Promise.all(
    (['block-puzzle-board', 'block-puzzle-blocks', 'block-puzzle-dish'] as const).map((name) => loadImage(artPictures[name])),
  );
  const { cell, x, y, candle } = place;
  const look = ROOMS[dark ? 'dark' : 'light'];
  const bottom = y + FRAME.bottom * LOW * cell;
  const share = colourShare(...EVENING);
  const over = newPaint();
  const fading = newPaint();
  if (dark) for (const paint of [over, fading]) paint.setColorFilter(share);
  const board = stillOf(boardPicture, [BOARD.left, BOARD.top * LOW, BOARD.width, BOARD.height * LOW]);
  const { radius } = candle;
  const dish = stillOf(dishPicture, [-DISH.x, -DISH.y, DISH.width, DISH.height]);
  // The board never moves: it is painted onto its wall.
  const tiles = { ...look, bend: bottom - 0.4 * cell };
  const room = paintTiles(area, tiles, Math.min(2.5, pixelRatio), (canvas) => {
    const ink = dark ? '#0B0708' : '#4A2C12';
    const frame = (grow: number, right: number, down: number) =>
      Skia.RRectXY(
        Skia.XYWHRect(
          x - FRAME.left * cell + right - grow,
          y - FRAME.top * LOW * cell + down - grow,
          (FRAME.left + FRAME.right) * cell + 2 * grow,
          (FRAME.top + FRAME.bottom) * LOW * cell + 2 * grow + 0.2 * cell,
        ),
        12,
        12,
      );
    canvas.drawRRect(frame(2, 12, 20), fill(ink, 0.34, 16));
    canvas.drawRRect(frame(0, 4, 8), fill(ink, 0.5, 5));
    canvas.save();
    canvas.translate(x, y);
    canvas.scale(cell, cell);
    drawStill(canvas, board, over);
    canvas.restore();
    canvas.save();
    canvas.translate(candle.x, candle.y);
    canvas.scale(radius, radius);
    canvas.drawOval(Skia.XYWHRect(-1.5, -0.32, 3.5, 0.95), fill(ink, 0.42, 0.2));
    canvas.drawOval(Skia.XYWHRect(-1.45, -0.2, 3, 0.72), fill(ink, 0.5, 0.08));
    drawStill(canvas, dish, over);
    canvas.restore();
  });
  const side = BLOCK.width;
  const shadow = dark ? '#080506' : '#2E1608';
  return {
    room,
    board,
    dish,
    blocks,
    kinds: WAXES.map((_, row) =>
      Array.from({ length: STAGES }, (__, stage) => Skia.XYWHRect(stage * side, row * BLOCK.height, side, BLOCK.height)),
    ),
    batch: newBatch(96),
    shade: paintStill(
      [0, 0, SHADE, SHADE],
      (canvas) => canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(13, 13, 38, 38), 6, 6), fill(shadow, 0.75, 5)),
      1,
    ),
    shades: newBatch(96),
    under: Skia.XYWHRect(0, 0, SHADE, SHADE),
    over,
    plain: newPaint(),
    fading,
    glow: newSoft('#FF9A3C', 32, BlendMode.Plus),
    seats: WAXES.map(([red, green, blue]) => fill([255 * red, 255 * green, 255 * blue], dark ? 0.3 : 0.42)),
    smoke: newSoft(dark ? '#B9A99A' : '#FFFFFF', 24),
    wing: paintWing(dark),
    flowers: FLOWERS.map(paintFlower),
    molten: compile(MOLTEN),
    candle: compile(CANDLE),
    wax: newPaint(),
    strip: { layers: -1 },
    wick: line('#3A2618', 0.11),
    ember: softLight('#FF7A2A'),
    dusk: fill('#1E0E08'),
    gold: softLight('#FFB347', undefined, BlendMode.Plus),
    air: newPaint(),
    lit: dark ? EVENING : [1, 1, 1],
    pixels: pixelRatio,
  };
}

export function freeWax({ room, board, dish, wing, glow, smoke, blocks, shade, strip, molten, candle, flowers }: WaxArt) {
  'worklet';
  for (const { image } of [room, board, dish, wing, shade, glow.spot, smoke.spot, ...flowers]) image.dispose();
  blocks.dispose();
  strip.image?.dispose();
  molten.dispose();
  candle.dispose();
}

/** Petals, and how many: each is seen well on its own wax. */
const FLOWERS = [
  ['#8463BE', 5],
  ['#FFF7E6', 8],
  ['#FFFFFF', 6],
  ['#FFE3A0', 7],
] as const;

/** A dried flower under a thin skin of wax, one unit wide. */
const paintFlower = ([petal, count]: (typeof FLOWERS)[number]) =>
  paintStill(
    [-0.55, -0.55, 1.1, 1.1],
    (canvas) => {
      for (let n = 0; n < count; n++) {
        canvas.save();
        canvas.rotate((360 * n) / count + 7 * Math.sin(5 * n), 0, 0);
        const leaf = Skia.XYWHRect(-0.9 / count, -0.46 - 0.02 * (n % 2), 1.8 / count, 0.4);
        canvas.drawOval(leaf, fill('#3A2012', 0.35, 0.03));
        canvas.drawOval(leaf, fill(petal, 0.94));
        canvas.drawLine(0, -0.14, 0, -0.38, line('#5A3A2A', 0.014, 0.35));
        canvas.restore();
      }
      canvas.drawCircle(0, 0, 0.13, fill('#C98A28'));
      canvas.drawCircle(-0.03, -0.04, 0.06, fill('#F4CB62'));
    },
    90,
  );

/** On the top of a block. */
function drawFlower(
  canvas: SkCanvas,
  { cell, x, y }: Place,
  wax: number,
  px: number,
  pz: number,
  up: number,
  size: number,
  lean: number,
  art: WaxArt,
) {
  'worklet';
  const top = y + (pz * LOW - (up + HIGH * size) * TALL) * cell;
  drawStamp(canvas, art.flowers[wax], x + px * cell, top, 0.66 * size * cell, art.over, (lean * 180) / Math.PI);
}

function putBlock(art: WaxArt, place: Place, wax: number, stage: number, x: number, z: number, lift: number, size: number, lean: number) {
  'worklet';
  const scale = (place.cell / BLOCK.detail) * size;
  const left = place.x + x * place.cell;
  const top = place.y + (z * LOW - lift * TALL) * place.cell;
  put(art.batch, art.kinds[wax][stage], scale, lean, BLOCK.x, BLOCK.y, left, top);
}

function putShade(art: WaxArt, { cell, x: left, y: top }: Place, x: number, z: number, size: number, lean: number, far: number) {
  'worklet';
  const scale = (cell / 36) * size * (1 + 0.12 * far);
  put(art.shades, art.under, scale, lean, 32, 32, left + (x + 0.06 + 0.5 * far) * cell, top + (z + 0.07 + 0.7 * far) * LOW * cell);
}

/** Where a block would sit down, in its own wax. */
function drawSeat(canvas: SkCanvas, cell: number, wax: number, place: Place, art: WaxArt) {
  'worklet';
  const at = middleOf(cell);
  const side = SIDE * place.cell;
  const x = place.x + at.x * place.cell - side / 2;
  const y = place.y + at.z * LOW * place.cell - (side * LOW) / 2;
  canvas.drawRRect({ rect: { x, y, width: side, height: side * LOW }, rx: 5, ry: 5 }, art.seats[wax]);
}

function drawPiece(canvas: SkCanvas, world: World, piece: Lying, held: boolean, place: Place, art: WaxArt) {
  'worklet';
  const lean = (piece.swing * Math.PI) / 180;
  const c = Math.cos(lean) * piece.size;
  const s = Math.sin(lean) * piece.size;
  if (held) {
    // where it would sit down, its shadow is as sharp as a cell
    const seat = seatOf(world, piece);
    for (const cell of seat ?? []) drawSeat(canvas, cell, piece.wax, place, art);
  }
  const order = [...piece.cells].sort((a, b) => a[1] - b[1] || a[0] - b[0]);
  for (const [x, z] of order) putShade(art, place, piece.x + c * x - s * z, piece.z + s * x + c * z, piece.size, lean, 0.75 * piece.up);
  art.plain.setAlphaf(0.95 - 0.35 * piece.up);
  flush(canvas, art.shade.image, art.shades, art.plain);
  art.plain.setAlphaf(1);
  for (const [x, z] of order)
    putBlock(art, place, piece.wax, 0, piece.x + c * x - s * z, piece.z + s * x + c * z, 0.9 * piece.up, piece.size, lean);
  flush(canvas, art.blocks, art.batch, art.over);
  const flower = piece.cells[piece.flower ?? -1];
  if (!flower) return;
  const [x, z] = flower;
  drawFlower(canvas, place, piece.wax, piece.x + c * x - s * z, piece.z + s * x + c * z, 0.9 * piece.up, piece.size, lean, art);
}

function fillMolten(canvas: SkCanvas, values: number[], waxes: number[], place: SkRect, cell: number, art: WaxArt) {
  'worklet';
  const count = waxes.length / 4;
  if (!count) return;
  while (values.length < 4 * MOST) values.push(0, 0, 1, 0);
  while (waxes.length < 4 * MOST) waxes.push(0);
  const shader = art.molten.makeShader([...values, ...waxes, count, 1 / (cell * art.pixels), ...art.lit]);
  art.wax.setShader(shader);
  canvas.drawRect(place, art.wax);
  art.wax.setShader(null);
  shader.dispose();
}

/** All beads in one piece of the board, as one surface. */
function drawMolten(
  canvas: SkCanvas,
  beads: readonly Bead[],
  x0: number,
  z0: number,
  x1: number,
  z1: number,
  { cell }: Place,
  art: WaxArt,
) {
  'worklet';
  const at = { x: 0, z: 0 };
  const values: number[] = [];
  const waxes: number[] = [];
  let [left, right, top, bottom] = [9, -9, 9, -9];
  for (const { way, at: far, size, wax, age } of beads) {
    placeOn(way, far, at);
    const reach = 0.76 * size;
    if (at.x < x0 - reach || at.x > x1 + reach || at.z < z0 - reach || at.z > z1 + reach || waxes.length >= 4 * MOST) continue;
    values.push(at.x, at.z, reach, 0.34 * Math.exp(-0.5 * age));
    waxes.push(WAXES[wax][0], WAXES[wax][1], WAXES[wax][2], 1);
    left = Math.min(left, at.x - reach);
    right = Math.max(right, at.x + reach);
    top = Math.min(top, at.z - reach);
    bottom = Math.max(bottom, at.z + reach);
  }
  const x = Math.max(x0, left);
  const y = Math.max(z0, top);
  fillMolten(canvas, values, waxes, { x, y, width: Math.min(x1, right) - x, height: Math.min(z1, bottom) - y }, cell, art);
}

function drawFlow(canvas: SkCanvas, world: World, place: Place, art: WaxArt) {
  'worklet';
  const { beads } = world;
  if (!beads.length) return;
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.cell, place.cell * LOW);
  const ways = new Set(beads.map(({ way }) => way));
  for (const way of ways) {
    const mine = beads.filter((bead) => bead.way === way && bead.at < way.upTo[1] + 0.4);
    const row = way.z[0] === way.z[1];
    if (!mine.length) continue;
    if (row) drawMolten(canvas, mine, -4, way.z[0] - 0.5, 4, way.z[0] + 0.5, place, art);
    else drawMolten(canvas, mine, way.x[0] - 0.5, -4, way.x[0] + 0.5, 4, place, art);
  }
  drawMolten(canvas, beads, 4, -4.2, 4.62, 4, place, art);
  drawMolten(canvas, beads, -4.2, 4, 4.62, SPOUT.lip + 0.3, place, art);
  canvas.restore();
}

function stripOf({ candle }: World, strip: WaxArt['strip']) {
  'worklet';
  if (strip.shader && strip.layers === candle.length) return strip.shader;
  const pixels = new Uint8Array(4 * 64).fill(255);
  for (let n = 0; n < 64; n++) {
    // its foot is the first wax again, its top the last
    const wax = WAXES[candle[clamp(n - 1, 0, candle.length - 1)] ?? 0];
    for (let i = 0; i < 3; i++) pixels[4 * n + i] = 255 * wax[i];
  }
  strip.shader?.dispose();
  strip.image?.dispose();
  const format = { width: 64, height: 1, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Opaque };
  strip.image = Skia.Image.MakeImage(format, Skia.Data.fromBytes(pixels), 256) ?? undefined;
  strip.shader = strip.image?.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Nearest, MipmapMode.None);
  strip.layers = candle.length;
  return strip.shader;
}

function drawCandle(canvas: SkCanvas, world: World, place: Place, art: WaxArt) {
  'worklet';
  const { x, y, radius, high } = place.candle;
  const layers = stripOf(world, art.strip);
  const now = heightOf(world, high) / radius;
  const thick = layerOf(world, high) / radius;
  const { away = 0 } = world;
  canvas.save();
  canvas.translate(x + 6 * away * away * radius, y);
  canvas.scale(radius, radius);
  if (layers) {
    const values = [
      Math.max(1, world.candle.length + 1),
      thick,
      now,
      Math.min(9, world.ripple),
      world.flame,
      ...art.lit,
      1 / (radius * art.pixels),
    ];
    const shader = art.candle.makeShaderWithChildren(values, [layers]);
    art.wax.setShader(shader);
    canvas.drawRect({ x: -1.06, y: -now - 0.4, width: 2.12, height: now + 0.8 }, art.wax);
    art.wax.setShader(null);
    shader.dispose();
  }
  // the flowers that melted with a line, under the skin of their layer
  for (const { layer, wax } of world.pressed) {
    if (layer >= world.candle.length) continue;
    const round = 0.95 * Math.sin(2.4 * layer + wax);
    canvas.save();
    canvas.translate(0.9 * Math.sin(round), -(layer + 1.5) * thick + 0.12);
    canvas.scale(Math.cos(round), 1);
    drawStamp(canvas, art.flowers[wax], 0, 0, 0.5, art.over, 47 * layer);
    canvas.restore();
  }
  canvas.drawLine(0, -now + 0.04, 0.02, -now - 0.24, art.wick);
  canvas.drawLine(0.02, -now - 0.24, 0.07, -now - 0.42, art.wick);
  if (world.flame > 0.01) drawLight(canvas, 0.07, -now - 0.42, 0.16, world.flame, art.ember);
  canvas.restore();
}

/** What hangs on the lip, and falls: it is drawn as beads, so that a thread holds it for a moment. */
function drawDrops(canvas: SkCanvas, { drops, hanging, hangingWax }: World, { x, y, cell }: Place, art: WaxArt) {
  'worklet';
  if (!drops.length && hanging <= 0) return;
  const values: number[] = [];
  const waxes: number[] = [];
  const put_ = (wax: number, down: number, reach: number) => {
    if (waxes.length >= 4 * MOST) return;
    values.push(0, down, reach, 0.1);
    waxes.push(WAXES[wax][0], WAXES[wax][1], WAXES[wax][2], 1);
  };
  let deep = 0.5;
  for (const { wax, fallen, speed } of drops) {
    const tail = clamp(0.011 * speed, 0.03, 0.1);
    put_(wax, fallen + 0.2, 0.2);
    put_(wax, fallen + 0.2 - tail, 0.16);
    put_(wax, fallen + 0.2 - 2 * tail, 0.11);
    deep = Math.max(deep, fallen + 0.5);
  }
  if (hanging > 0) {
    put_(hangingWax, -0.02, 0.2);
    put_(hangingWax, 0.2 * hanging, 0.14 + 0.06 * hanging);
  }
  canvas.save();
  canvas.translate(x + SPOUT.x * cell, y + SPOUT.lip * LOW * cell);
  canvas.scale(cell, cell);
  fillMolten(canvas, values, waxes, { x: -0.25, y: -0.08, width: 0.5, height: deep }, cell, art);
  canvas.restore();
}

/** Between two of its pictures, from a cube to a puddle. */
function drawMelting(canvas: SkCanvas, { wax, melting = 0, thick }: Block, n: number, place: Place, art: WaxArt) {
  'worklet';
  const at = middleOf(n);
  const up = thick ? HIGH : 0;
  const soft = clamp((melting - GLOWS) / SINKS, 0, 1) * (STAGES - 1);
  const stage = Math.floor(soft);
  flush(canvas, art.blocks, art.batch, art.over);
  putBlock(art, place, wax, stage, at.x, at.z, up, 1, 0);
  if (stage + 1 >= STAGES) {
    art.fading.setAlphaf(1 - smoothstep(0, FADES, melting - GLOWS - SINKS));
  } else {
    flush(canvas, art.blocks, art.batch, art.over);
    putBlock(art, place, wax, stage + 1, at.x, at.z, up, 1, 0);
    art.fading.setAlphaf(soft - stage);
  }
  flush(canvas, art.blocks, art.batch, art.fading);
}

export function drawWax(canvas: SkCanvas, world: World, area: PlayArea, art: WaxArt) {
  'worklet';
  const { board, molten, flame, tray, held, seconds, place } = world;
  const { cell, candle } = place;
  art.plain.setAlphaf(1);
  drawStill(canvas, art.room, art.plain);

  for (let n = 0; n < 64; n++) {
    const block = board[n] ?? molten[n];
    if (!block || (block.melting ?? 0) > GLOWS) continue;
    const at = middleOf(n);
    putShade(art, place, at.x, at.z, 1, 0, 0.4 * block.lift);
  }
  art.plain.setAlphaf(0.8);
  flush(canvas, art.shade.image, art.shades, art.plain);
  art.plain.setAlphaf(1);
  drawFlow(canvas, world, place, art);

  const { meant } = world;
  if (meant && meant.wax >= 0) for (const n of meant.cells) drawSeat(canvas, n, meant.wax, place, art);

  // from the far row to the near one
  for (let n = 0; n < 64; n++) {
    const [block, melts] = [board[n], molten[n]];
    const at = middleOf(n);
    // one that has melted off another lies on it
    if (melts?.thick && block) putBlock(art, place, block.wax, 0, at.x, at.z, block.lift, 1, 0);
    if (melts && (melts.melting ?? 0) > GLOWS) drawMelting(canvas, melts, n, place, art);
    else if (melts) putBlock(art, place, melts.wax, 0, at.x, at.z, melts.thick ? HIGH : 0, 1, 0);
    if (!block || melts?.thick) continue;
    putBlock(art, place, block.wax, 0, at.x, at.z, block.lift, 1, 0);
    if (block.thick) putBlock(art, place, block.wax, 0, at.x, at.z, block.lift + HIGH, 1, 0);
  }
  flush(canvas, art.blocks, art.batch, art.over);
  for (let n = 0; n < 64; n++) {
    const block = board[n]?.flower ? board[n] : molten[n];
    if (!block?.flower) continue;
    const at = middleOf(n);
    const gone = smoothstep(GLOWS, GLOWS + SINKS, block.melting ?? 0);
    if (gone < 1) drawFlower(canvas, place, block.wax, at.x, at.z, block.lift - HIGH * gone, 1 - 0.4 * gone, 0.8 * gone, art);
  }
  for (let n = 0; n < 64; n++) {
    const { melting = 0, warm = 0 } = molten[n] ?? board[n] ?? {};
    if (melting <= 0 && !warm && (meant?.wax !== -1 || meant.cells[0] !== n)) continue;
    const at = middleOf(n);
    const glow =
      Math.max(meant?.wax === -1 && meant.cells[0] === n ? 0.45 : warm, smoothstep(0, GLOWS, melting)) *
      (1 - 0.6 * smoothstep(GLOWS, GLOWS + SINKS, melting));
    const up = HIGH * TALL * (1 - smoothstep(GLOWS, GLOWS + SINKS, melting));
    drawSoft(canvas, place.x + at.x * cell, place.y + (at.z * LOW - up) * cell, 1.05 * cell, 0.62 * glow, art.glow);
  }

  tray.forEach((piece, n) => {
    if (piece && held?.which !== n) drawPiece(canvas, world, piece, false, place, art);
  });
  if (flame > 0.01) {
    art.dusk.setAlphaf((art.lit[0] < 1 ? 0.42 : 0.66) * flame);
    canvas.drawRect({ x: 0, y: 0, width: area.width, height: area.height }, art.dusk);
    const top = candle.y - heightOf(world, candle.high) - 0.9 * cell;
    const breath = 1 + 0.025 * Math.sin(2.3 * seconds) + 0.015 * Math.sin(7.1 * seconds);
    drawLight(canvas, candle.x, top, 13 * cell * breath, 0.5 * flame, art.gold);
    drawLight(canvas, candle.x, top, 5 * cell * breath, 0.34 * flame, art.gold);
  }
  drawDrops(canvas, world, place, art);
  drawCandle(canvas, world, place, art);
  if (flame > 0.01) {
    const { x, y, radius } = candle;
    const foot = y - heightOf(world, candle.high) - 0.2 * radius;
    const high = 2.1 * radius * flame;
    const box = { x: x - radius, y: foot - 1.3 * high, width: 2 * radius, height: 1.4 * high };
    art.air.setAlphaf(Math.min(1, 2 * flame));
    drawFlame(canvas, { x: x + 2, y: foot, width: 0.62 * radius * flame, height: high, box }, FIRE, seconds, 0, 0, art.air);
  }
  // a thread of smoke, when it was blown out
  const { smoke = 99 } = world;
  for (let n = 0; n < 14 && smoke < SMOKES; n++) {
    const age = smoke - 0.09 * n;
    if (age < 0) break;
    const { x, y, radius, high } = candle;
    const drift = Math.sin(2.1 * age + 0.5 * n) * 0.34 * age;
    const fade = 0.42 * smoothstep(0, 0.2, age) * smoothstep(3.2, 0.6, age);
    drawSoft(
      canvas,
      x + drift * radius,
      y - heightOf(world, high) - (0.5 + 1.5 * age) * radius,
      (0.16 + 0.24 * age) * radius,
      fade,
      art.smoke,
    );
  }
  drawMoth(canvas, world, art.wing, art.shade, art.over);
  const piece = held && tray[held.which];
  if (piece) drawPiece(canvas, world, piece, true, place, art);
}
