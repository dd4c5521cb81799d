import { BlendMode, type SkCanvas, type SkColor, type SkHostRect, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, fill, line, newPaint, oval, shape } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, SMOOTH, type Still } from '@/kit/canvas/still';
import { hash01 } from '@/kit/numbers/random';
import { type Batch, flush, newBatch, put } from '../../shared/atlas/batch';
import type { Looks } from '../../shared/stage/useToy';
import { type Box, drawBox, freeBox, newBox } from './box';
import { crawlAt } from './crawl';
import { LOOK, SHEET, STONE, type TablePlace } from './places';
import { paintRoom } from './room';
import { WAVE } from './sim';
import { firstOf, gapOf, type Stone, stoneAt, type Table } from './stones';

export type TableArt = {
  room: Still;
  stones: SkImage;
  pictures: SkHostRect[];
  shade: Still;
  /** All of its picture. */
  shadow: SkHostRect;
  /** What makes a snake of the first of a fallen line: its eyes, and its tongue. */
  head: Still;
  tongue: Still;
  batch: Batch;
  shades: Batch;
  /** Of each in the batch its colour, and those that the days bring. */
  tints: SkColor[];
  tones: SkColor[];
  scales: SkColor[];
  /** Those that are larger than their pictures are drawn after the others. */
  box: Box;
  tall: { stone: Stone; x: number; y: number; yaw: number }[];
  bell: Still;
  dust: SkPaint;
  /** Stands where one is missing, and lies in the heap beside the line. */
  ghost: Stone;
  /** The far ones first. */
  order: number[];
  over: SkPaint;
};

const MOST = 460;
/** What has fallen is banded like a snake as soon as it opens its eyes. */
const SCALES = ['#F09A68', '#FFD3A6'];
const BANDS = 5;
/** So many seconds after the last one has fallen, the eyes open; the bands then run down its back, so many dominoes a second. */
const WAKES = { after: 0.35, bands: 70 };
/** Bone, and then a colour for each day on which somebody comes back to the line. */
export const TONES = ['#FFFFFF', '#F6B9AE', '#A6DCC8', '#B4CDF2', '#F5D68F', '#D3BDF0'];
/** From this size on the pictures are too coarse. */
const TALL = 1.25;
const { cell, detail, turns, leans, step } = SHEET;

function paintBell(canvas: SkCanvas) {
  canvas.drawOval(oval(5, 3, 17, 6), fill('#06282B', 0.5, 3));
  canvas.drawOval(oval(0, 0, 15, 6), fill('#7A4C1C'));
  canvas.drawPath(
    shape('M-15 0 C-13 -6 -12 -20 0 -20 C12 -20 13 -6 15 0 C10 5 -10 5 -15 0Z'),
    around([-5, -14], 24, [
      [0, '#FFF0BE'],
      [0.3, '#F0BF62'],
      [0.75, '#B97A2E'],
      [1, '#7A4C1C'],
    ]),
  );
  canvas.drawCircle(
    0,
    -22,
    3.4,
    around([-1, -23], 4, [
      [0, '#FFF0BE'],
      [1, '#B97A2E'],
    ]),
  );
}

export async function paintTable(place: TablePlace, { dark }: Looks): Promise<TableArt> {
  const size = cell * detail;
  return {
    room: paintStill([0, 0, place.width, place.height], (canvas) => paintRoom(canvas, place, dark), 1.5),
    stones: await loadImage(artPictures['dominoes-stones']),
    pictures: Array.from({ length: turns * leans }, (_, n) => Skia.XYWHRect((n % turns) * size, Math.floor(n / turns) * size, size, size)),
    shade: paintStill([-26, -16, 52, 32], (canvas) => canvas.drawOval(oval(0, 0, 15, 6.5), fill('#06282B', dark ? 0.75 : 0.5, 3)), 1.5),
    shadow: Skia.XYWHRect(0, 0, 78, 48),
    head: paintStill(
      [-22, -20, 46, 40],
      (canvas) => {
        const skull = shape('M-17 -8 C-10 -9 -8 -14 0 -14 C9 -14 18 -8 18 0 C18 8 9 14 0 14 C-8 14 -10 9 -17 8 C-19 4 -19 -4 -17 -8Z');
        canvas.save();
        canvas.translate(1, 3);
        canvas.drawPath(skull, fill('#06282B', 0.45, 2.4));
        canvas.restore();
        canvas.drawPath(
          skull,
          around([-3, -6], 27, [
            [0, '#FFD9B4'],
            [0.45, SCALES[0]],
            [1, '#B65B37'],
          ]),
        );
        canvas.drawPath(shape('M-16 0 C-10 -4 -4 -4 -1 0 C-4 4 -10 4 -16 0Z'), fill('#FFF3E2', 0.75));
        for (const side of [1, -1]) {
          canvas.drawCircle(13.5, 3 * side, 0.8, fill('#7C3A22'));
          canvas.drawCircle(4, 8.2 * side + 0.8, 5, fill('#5A2814', 0.5, 1));
          canvas.drawCircle(4, 8.2 * side, 4.8, fill('#FFFDF6'));
          canvas.drawCircle(5.6, 7.8 * side, 2.8, fill('#17383A'));
          canvas.drawCircle(4.7, 7.8 * side - 1, 1, fill('white'));
        }
      },
      4,
    ),
    tongue: paintStill([0, -5, 14, 10], (canvas) => canvas.drawPath(shape('M0 0 H7 L11 -3 M7 0 L11 3'), line('#D5524A', 1.5)), 4),
    batch: newBatch(MOST),
    shades: newBatch(MOST),
    tints: [],
    tones: TONES.map((tone) => Skia.Color(tone)),
    scales: SCALES.map((tone) => Skia.Color(tone)),
    box: newBox(),
    tall: [],
    dust: line('#F2FFFC', 1.6),
    bell: paintStill([-22, -34, 44, 44], paintBell, 4),
    ghost: stoneAt(0, 0, 0),
    order: [],
    over: newPaint(),
  };
}

export function freeTable({ room, stones, shade, head, tongue, bell, box }: TableArt) {
  'worklet';
  freeBox(box);
  stones.dispose();
  for (const { image } of [room, shade, head, tongue, bell]) image.dispose();
}

/** Puts a domino whose foot is there into the batches. */
function putStone(art: TableArt, stone: Stone, x: number, y: number, yaw: number, tint?: SkColor) {
  'worklet';
  const { lean, way, drop, size, tone } = stone;
  const looks = yaw + (way < 0 ? Math.PI : 0);
  const [sin, cos] = [Math.sin(lean), Math.cos(lean)];
  const [fx, fy] = [Math.cos(looks), Math.sin(looks) * LOOK.down];
  const long = STONE.high * size;
  if (size > TALL) art.tall.push({ stone, x, y: y - 16 * drop * drop, yaw: looks });
  else {
    const out = 0.5 * long * sin;
    const up = 0.5 * long * cos + 0.5 * STONE.thick * size * sin;
    const column = ((Math.round((looks * turns) / (2 * Math.PI)) % turns) + turns) % turns;
    const row = Math.min(leans - 1, Math.round(lean / step));
    const middle = (cell * detail) / 2;
    const [px, py] = [x + fx * out, y + fy * out - up * LOOK.flat - 16 * drop * drop];
    put(art.batch, art.pictures[row * turns + column], size / detail, 0, middle, middle, px, py);
    art.tints.push(tint ?? art.tones[tone]);
  }
  // its shadow goes from its foot to where its head would fall in the light
  const sx = fx * long * sin + 0.62 * long * cos;
  const sy = fy * long * sin - 0.3 * long * cos;
  const scale = (0.62 * size + 0.38 * (Math.sqrt(sx * sx + sy * sy) / STONE.high)) * (1 - 0.3 * drop);
  put(art.shades, art.shadow, scale / 1.5, Math.atan2(sy, sx), 39, 24, x + 0.5 * sx + 1, y + 0.5 * sy + 1);
}

/** Draws what was put, shadows first. */
function flushStones(canvas: SkCanvas, art: TableArt) {
  'worklet';
  const { batch, tints, tall, box, over } = art;
  flush(canvas, art.shade.image, art.shades, over);
  if (batch.places.length) canvas.drawAtlas(art.stones, batch.sprites, batch.places, over, BlendMode.Modulate, tints, SMOOTH);
  batch.places.length = 0;
  batch.sprites.length = 0;
  tints.length = 0;
  for (const { stone, x, y, yaw } of tall) drawBox(canvas, box, x, y, yaw, stone.lean, stone.size, over);
  tall.length = 0;
}

/** The colour that one has as a part of a snake. */
function scaleOf({ since, running, asks, fallen }: Table, { lies, order, tone }: Stone, scales: readonly SkColor[]) {
  'worklet';
  const behind = fallen - order;
  if (!lies || !running || asks || tone > 0 || behind > (since - WAKES.after) * WAKES.bands) return;
  return scales[behind % BANDS === 0 ? 0 : behind % BANDS === 1 || behind % BANDS === BANDS - 1 ? 1 : 2];
}

/** So many of today's colour lie in the heap as one. */
const HEAPED = 5;

function putHeap(art: TableArt, { spare, tone, left, far }: Table) {
  'worklet';
  const { ghost } = art;
  ghost.lean = 1.43;
  ghost.tone = tone;
  for (let n = 0; n < Math.ceil(spare / HEAPED); n++)
    putStone(art, ghost, left + 46 + 6 * (n % 5) + 44 * Math.floor(n / 5), far + 44 - 3.4 * (n % 5), 0.35 * (n % 2) - 0.1);
  ghost.lean = 0;
  ghost.tone = 0;
}

/** Dust that a falling door blows before it. */
function drawGust(canvas: SkCanvas, { gust: { since, x, y, yaw } }: Table, dust: SkPaint) {
  'worklet';
  if (since > 1.3) return;
  for (let n = 0; n < 26; n++) {
    const way = yaw + 1.5 * (hash01(n) - 0.5);
    const far = 70 + (130 + 260 * hash01(n + 40)) * (1 - Math.exp(-2.6 * since));
    const [fx, fy] = [Math.cos(way), Math.sin(way) * LOOK.down];
    const long = 16 * Math.exp(-2 * since);
    dust.setAlphaf(0.5 * (1 - since / 1.3) * (0.4 + 0.6 * hash01(n + 80)));
    canvas.drawLine(x + fx * far, y + fy * far, x + fx * (far + long), y + fy * (far + long), dust);
  }
}

function drawHeads(canvas: SkCanvas, table: Table, art: TableArt) {
  'worklet';
  const { stones, crawled, since } = table;
  for (let n = 0; n < stones.length; n++) {
    if (!stones[n].lies || stones[n].links.some((link) => stones[link].by === n)) continue;
    const { x, y, yaw } =
      crawled > 0 ? crawlAt(table, n) : { x: stones[n].x, y: stones[n].y, yaw: stones[n].yaw + (stones[n].way < 0 ? Math.PI : 0) };
    const awake = Math.min(1, Math.max(0, (since - WAKES.after) / 0.2));
    canvas.save();
    canvas.translate(x, y - 4);
    canvas.scale(1, LOOK.down);
    canvas.rotate((yaw * 180) / Math.PI, 0, 0);
    canvas.translate(STONE.high * 0.74 * stones[n].size, 0);
    canvas.scale(stones[n].size, stones[n].size);
    // it looks about before it sets out
    if (!table.still) canvas.rotate(crawled > 0 ? 7 * Math.sin(crawled / 24) : 22 * awake * Math.sin(4.4 * (since - WAKES.after)), -14, 0);
    art.over.setAlphaf(1);
    // now and then it tastes the air
    if (awake === 1 && (since * 1.3) % 1 < 0.45) {
      canvas.translate(16, 0);
      drawStill(canvas, art.tongue, art.over);
      canvas.translate(-16, 0);
    }
    canvas.scale(awake, awake);
    drawStill(canvas, art.head, art.over);
    canvas.restore();
  }
}

/** The far ones come first; what has fallen lies on the back of the one that it pushed, like the tiles of a roof. */
function sortStones(stones: readonly Stone[], order: number[]) {
  'worklet';
  if (order.length !== stones.length) {
    order.length = 0;
    for (let n = 0; n < stones.length; n++) order.push(n);
  }
  order.sort((a, b) => {
    const [one, other] = [stones[a], stones[b]];
    const [flat, otherFlat] = [one.lean > 0.9, other.lean > 0.9];
    if (flat !== otherFlat) return flat ? -1 : 1;
    return flat ? other.order - one.order : one.y - other.y;
  });
}

export function drawTable(canvas: SkCanvas, table: Table, _area: unknown, art: TableArt) {
  'worklet';
  const { stones, crawled, shaken, since } = table;
  const { over, order } = art;
  over.setAlphaf(1);
  const { view, bell, width, height } = table;
  canvas.save();
  canvas.translate(0.5 * width, 0.5 * height);
  canvas.scale(view.zoom, view.zoom);
  canvas.translate(-view.x, -view.y);
  drawStill(canvas, art.room, over);
  if (bell) {
    const swings = bell.rung > 0 && !table.still ? 16 * Math.exp(-1.6 * bell.rung) * Math.sin(22 * bell.rung) : 0;
    drawStamp(canvas, art.bell, bell.x, bell.y, 1, over, swings);
  }
  if (table.spare > 0) putHeap(art, table);
  if (order.length !== stones.length || table.running) sortStones(stones, order);
  // the one to push has another colour
  const first = table.running || table.fallen > 0 || stones.length < WAVE ? -1 : firstOf(table);
  for (const n of order) {
    const stone = stones[n];
    if (!stone) continue;
    if (crawled > 0 && stone.lies) {
      const { x, y, yaw } = crawlAt(table, n);
      putStone(art, stone, x, y, stone.way < 0 ? yaw - Math.PI : yaw, scaleOf(table, stone, art.scales));
      continue;
    }
    // where nothing can be done, those nearby shake their heads
    const near = shaken.left > 0 && !stone.lies ? Math.max(0, 1 - Math.hypot(stone.x - shaken.x, stone.y - shaken.y) / 70) : 0;
    putStone(
      art,
      stone,
      stone.x + 2.2 * near * Math.sin(50 * shaken.left),
      stone.y,
      stone.yaw,
      n === first ? art.scales[0] : scaleOf(table, stone, art.scales),
    );
  }
  flushStones(canvas, art);
  const gap = !table.running && table.fallen > 0 ? gapOf(table) : undefined;
  if (gap) {
    // what is missing can be seen there
    const { yaw, way } = stones[gap.from];
    putStone(art, art.ghost, gap.x, gap.y, way < 0 ? yaw + Math.PI : yaw);
    over.setAlphaf(0.4);
    art.shades.places.length = 0;
    art.shades.sprites.length = 0;
    flushStones(canvas, art);
    over.setAlphaf(1);
  }
  drawGust(canvas, table, art.dust);
  if (since > WAKES.after && table.running && !table.asks) drawHeads(canvas, table, art);
  canvas.restore();
}
