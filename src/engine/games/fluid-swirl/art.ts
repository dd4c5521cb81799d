import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRuntimeEffect,
  type SkSurface,
  TileMode,
  VertexMode,
} from '@shopify/react-native-skia';
import { channels, fill, newPaint, shape, stroke, unsmoothed } from '@/kit/canvas/brush';
import { newPlate } from '@/kit/canvas/layer';
import { compile } from '@/kit/canvas/shader';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { newSurface } from '@/kit/canvas/surface';
import { clamp } from '@/kit/numbers/random';
import type { Room } from '../../shared/stage/room';
import type { Looks } from '../../shared/stage/useToy';
import { FIGURES, type Figure } from './figures';
import { paintPearls, paintShine, ROOMS } from './room';
import { SYRUP_SHADER } from './shader';
import { PICTURES, trace } from './sim';
import { MESH, middleOf, netOf, type Syrup } from './syrup';

/** Pixels of the inks for each point. */
const DETAIL = 0.44;
/** How soft the edge of a drop is, in points: by it the shader knows how round it is. */
const SOFT = 4.5;
/** How much of each ink is there: the shader gives them their colours. */
const SHARES = ['#FF0000', '#00FF00', '#0000FF', '#000000'];

type Point = { x: number; y: number };
/** How the inks lay after so many folds. Those of whole figures are lent. */
type Taken = { at: number; image: SkImage; lent?: boolean };

export type SyrupArt = {
  /** Each figure, as long as nobody stirs. */
  figures: SkImage[];
  /** What was taken last, and the pictures of the way back. */
  last?: Taken;
  way: Taken[];
  /** Whether it has run back along them; and how often it had when `last` was new. */
  ran: boolean;
  returns: number;
  /** The thread that draws makes its own, when the first fold is done: for the graphics card. */
  sheet?: SkSurface;
  size: [width: number, height: number];
  /** The knots, and where each of them finds its colour. */
  knots: Point[];
  net: Point[];
  strip: number[];
  effect: SkRuntimeEffect;
  uniforms: number[];
  gloss: number;
  inks: SkPaint;
  copy: SkPaint;
  shine: Still;
  pearls: Still;
  over: SkPaint;
  dent: Soft;
};

const share = (ink: string) => channels(ink).map((channel) => channel / 255);
const strength = (ink: string) => share(ink).map(Math.log2);

function paintFigure(canvas: SkCanvas, { parts }: Figure, { x, y, unit }: Syrup['middle']) {
  canvas.drawColor(Skia.Color(SHARES[3]));
  canvas.save();
  canvas.scale(DETAIL, DETAIL);
  canvas.translate(x, y);
  canvas.scale(unit, unit);
  for (const [ink, path, line] of parts) {
    const paint = fill(SHARES[ink], 1, SOFT / unit);
    canvas.drawPath(shape(path), line ? stroke(paint, line) : paint);
  }
  canvas.restore();
}

export function paintSyrup(room: Room, { dark, area, pixelRatio }: Looks): SyrupArt {
  const mode = ROOMS[dark ? 'dark' : 'light'];
  const { cols, rows } = netOf(room);
  const middle = middleOf(room);
  const size: SyrupArt['size'] = [Math.max(1, Math.ceil(area.width * DETAIL)), Math.max(1, Math.ceil(area.height * DETAIL))];
  const sheet = newSurface(...size);
  if (!sheet) throw new Error('There is no memory for the syrup');
  const knots = Array.from({ length: cols * rows }, (_, n) => ({ x: (n % cols) * MESH, y: Math.floor(n / cols) * MESH }));
  // one strip, row by row: at its end a row's last knot and the next one's first are named twice
  const strip: number[] = [];
  for (let row = 0; row < rows - 1; row++) {
    if (row > 0) strip.push(row * cols);
    for (let col = 0; col < cols; col++) strip.push(row * cols + col, (row + 1) * cols + col);
    strip.push((row + 2) * cols - 1);
  }
  const figures = FIGURES.map((figure) => {
    paintFigure(sheet.getCanvas(), figure, middle);
    sheet.flush();
    return sheet.makeImageSnapshot();
  });
  sheet.dispose();
  return {
    figures,
    way: [],
    ran: false,
    returns: -1,
    size,
    knots,
    net: knots.map(({ x, y }) => ({ x, y })),
    strip,
    effect: compile(SYRUP_SHADER),
    uniforms: [DETAIL, ...strength(mode.clear), ...mode.inks.flatMap(strength), ...share(mode.shade)],
    gloss: mode.gloss,
    inks: unsmoothed(),
    copy: unsmoothed(),
    shine: paintStill([0, 0, area.width, area.height], (shine) => paintShine(shine, area, mode), 0.3),
    pearls: paintStill([0, 0, 12, 4], (pearls) => paintPearls(pearls, mode.shade), 22 * Math.min(3, pixelRatio)),
    over: newPaint(),
    dent: newSoft(mode.shade, 40),
  };
}

function letGo(taken?: Taken) {
  'worklet';
  if (taken && !taken.lent) taken.image.dispose();
}

export function freeSyrup({ figures, last, way, sheet, effect, shine, pearls, dent }: SyrupArt) {
  'worklet';
  letGo(last);
  for (const taken of way) letGo(taken);
  for (const image of [...figures, shine.image, pearls.image, dent.spot.image]) image.dispose();
  sheet?.dispose();
  effect.dispose();
}

/** Draws a picture of the inks as it is seen through the net now. */
function drawNet(canvas: SkCanvas, { knots, net, strip }: SyrupArt, paint: SkPaint) {
  'worklet';
  const shape = Skia.MakeVertices(VertexMode.TriangleStrip, knots, net, undefined, strip);
  canvas.drawVertices(shape, BlendMode.Dst, paint);
  shape.dispose();
}

/** A picture of the inks after so many folds, out of one that was taken before. */
function takeOn(syrup: Syrup, art: SyrupArt, before: Taken, at: number): Taken {
  'worklet';
  art.sheet ??= newPlate(...art.size) ?? undefined;
  const { sheet, copy, net } = art;
  if (!sheet) throw new Error('There is no memory for the syrup');
  trace(syrup, before.at, at, net);
  const place = Skia.Matrix();
  place.scale(1 / DETAIL, 1 / DETAIL);
  const seen = before.image.makeShaderCubic(TileMode.Clamp, TileMode.Clamp, 0, 0.5, place);
  copy.setShader(seen);
  const canvas = sheet.getCanvas();
  canvas.save();
  canvas.scale(DETAIL, DETAIL);
  drawNet(canvas, art, copy);
  canvas.restore();
  sheet.flush();
  copy.setShader(null);
  seen.dispose();
  return { at, image: sheet.makeImageSnapshot() };
}

/** Before time runs back, the pictures of the way are made: of what will come back, stirred as this was. */
function makeWay(syrup: Syrup, art: SyrupArt) {
  'worklet';
  const { folds, gone, turn = 1, next } = syrup;
  const { way, figures } = art;
  const count = Math.min(PICTURES, folds.length);
  if (way.length === 0) way.push({ at: gone, image: figures[next], lent: true });
  while (way.length <= Math.round(turn * count)) {
    way.push(takeOn(syrup, art, way[way.length - 1], gone + Math.round((way.length * folds.length) / count)));
  }
}

/** The picture that shows the inks as they lie now, after a few more folds. */
function newest(syrup: Syrup, art: SyrupArt): Taken {
  'worklet';
  const { folds, gone, back, turn, figure, returns } = syrup;
  const { way, figures } = art;
  const now = gone + (back ?? folds.length);
  if (back !== undefined) {
    if (!art.ran) makeWay(syrup, art);
    art.ran = true;
    while (way.length > 1 && way[way.length - 1].at > now) letGo(way.pop());
    return way[way.length - 1];
  }
  if (art.returns !== returns || !art.last) {
    letGo(art.last);
    art.last = { at: 0, image: figures[figure], lent: true };
    art.returns = returns;
    while (way.length) letGo(way.pop());
    art.ran = false;
  }
  if (turn !== undefined) makeWay(syrup, art);
  else if (way.length) {
    // it goes on from somewhere on the way back, or never set out
    const onTheWay = art.ran && way.pop();
    if (onTheWay) {
      letGo(art.last);
      art.last = onTheWay;
    }
    while (way.length) letGo(way.pop());
    art.ran = false;
  }
  const { last } = art;
  if (last.at >= now) return last;
  art.last = takeOn(syrup, art, last, now);
  letGo(last);
  return art.last;
}

/** All inks, as they are seen through the net now. */
function drawInks(canvas: SkCanvas, image: SkImage, opacity: number, glow: number, art: SyrupArt) {
  'worklet';
  const { effect, uniforms, gloss, inks } = art;
  const seen = image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None);
  const look = effect.makeShaderWithChildren([...uniforms, gloss * (1 + 1.4 * glow)], [seen]);
  inks.setShader(look);
  inks.setAlphaf(opacity);
  drawNet(canvas, art, inks);
  inks.setShader(null);
  look.dispose();
  seen.dispose();
}

/** What has just come back trembles for a moment, as if it were alive. */
function tremble({ net }: SyrupArt, { middle: { x, y, unit }, glow, room }: Syrup) {
  'worklet';
  if (room.still) return;
  for (const knot of net) {
    const [right, down] = [(knot.x - x) / unit, (knot.y - y) / unit];
    const force = 0.055 * unit * glow * Math.exp(-0.5 * (right * right + down * down));
    knot.x += force * Math.sin(5 * right + 3 * down + 16 * glow);
    knot.y += force * Math.cos(4 * right - 3 * down + 13 * glow);
  }
}

export function drawSyrup(canvas: SkCanvas, syrup: Syrup, _: unknown, art: SyrupArt) {
  'worklet';
  const { knots, net, over, shine, pearls, dent, last } = art;
  const { folds, gone, back, turn, figure, glow, room } = syrup;
  const now = gone + (back ?? folds.length);
  // a whole figure needs none of the pictures; so a portrait of the game does not disturb them
  const whole = folds.length === 0 && back === undefined && turn === undefined && gone === 0;
  const taken = whole ? { at: 0, image: art.figures[figure] } : newest(syrup, art);
  trace(syrup, taken.at, now, net);
  if (whole && glow > 0) tremble(art, syrup);
  drawInks(canvas, taken.image, 1, glow, art);
  // what it was fades as it sets out; without motion, it fades into what it becomes
  const fades =
    back === undefined ? (whole && room.still ? glow : 0) : clamp(1 - (folds.length - back) / Math.max(3, 0.14 * folds.length), 0, 1);
  if (fades > 0 && last) {
    for (let n = 0; n < net.length; n++) {
      net[n].x = knots[n].x;
      net[n].y = knots[n].y;
    }
    drawInks(canvas, last.image, fades, 0, art);
  }
  for (const { x, y } of syrup.fingers) drawSoft(canvas, x + 5, y + 7, 52, 0.3, dent);
  drawStill(canvas, shine, over);
  syrup.pearls.forEach(({ x, y, radius }, n) => {
    'worklet';
    const size = pearls.whole.width / 3;
    const from = { x: size * n, y: 0, width: size, height: size };
    const place = { x: x - 2 * radius, y: y - 2 * radius, width: 4 * radius, height: 4 * radius };
    canvas.drawImageRectOptions(pearls.image, from, place, FilterMode.Linear, MipmapMode.Linear, over);
  });
}
