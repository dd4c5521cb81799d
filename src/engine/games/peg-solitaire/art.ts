import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, fill, line, newPaint, unsmoothed } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { type Batch, flush, newBatch, put } from '../../shared/atlas/batch';
import { paintTiles } from '../../shared/rooms/tiles';
import type { Looks } from '../../shared/stage/useToy';
import { HOLLOWS } from './hollows';
import { BOARD, CUP, DISC, GATE, LEANS, MARBLE, OVER, ROWS } from './looks';
import { type Board, CUP_AT, type Marble, type Place } from './world';

export type BoardArt = {
  room: Still;
  board: Still;
  gate: Still;
  disc: Still;
  shade: Still;
  marbles: SkImage;
  cells: SkHostRect[];
  batch: Batch;
  over: SkPaint;
  plain: SkPaint;
  ripple: SkPaint;
  /** For one that is seen through tea. */
  sunk: SkPaint;
};

/** Marbles are seen a little from the front: what is so high is drawn this much further up. */
const RISE = 0.5;

const ROOMS = {
  light: { wall: [106, 152, 146], floor: [95, 140, 134], shade: [26, 58, 56], light: [216, 242, 232], glow: 0.3 },
  dark: { wall: [36, 58, 56], floor: [30, 50, 48], shade: [6, 14, 15], light: [150, 200, 190], glow: 0.1 },
} as const;

function paintRoom({ x, y, unit }: Place, area: PlayArea, dark: boolean, cup: SkImage) {
  const tiles = paintTiles(area, { ...ROOMS[dark ? 'dark' : 'light'], bend: Math.max(0, y - (BOARD.radius + 2.6) * unit) });
  const room = paintStill([0, 0, area.width, area.height], (canvas) => {
    drawStill(canvas, tiles, newPaint());
    if (dark) {
      canvas.drawPaint(
        around([x, y], 6.4 * unit, [
          [0, [255, 220, 160], 0.36],
          [0.68, [255, 212, 150], 0.15],
          [1, [255, 212, 150], 0],
        ]),
      );
    }
    const size = 1.06 * unit;
    const [left, high] = [x + 2.2 * unit, y - BOARD.radius * unit - 1.36 * size];
    canvas.drawOval(Skia.XYWHRect(left + 0.3 * size, high + 0.6 * size, 1.8 * size, 1.2 * size), fill([8, 24, 24], dark ? 0.6 : 0.42, 8));
    drawStill(canvas, stillOf(cup, [left, high, CUP.width * size, CUP.height * size]), newPaint());
  });
  tiles.image.dispose();
  return room;
}

/** A round piece of the plank, with a seam round it. */
const paintDisc = (wood: SkImage) => {
  const { radius } = DISC;
  const side = radius + 0.06;
  return paintStill(
    [-side, -side, 2 * side, 2 * side],
    (canvas) => {
      canvas.drawCircle(0, 0, radius + 0.02, fill([38, 16, 10], 0.85));
      canvas.save();
      canvas.clipPath(
        Skia.PathBuilder.Make()
          .addCircle(0, 0, radius - 0.035)
          .detach(),
        ClipOp.Intersect,
        true,
      );
      drawStill(canvas, stillOf(wood, [-radius, -radius, 2 * radius, 2 * radius]), newPaint());
      canvas.restore();
    },
    DISC.detail,
  );
};

export async function paintBoard(place: Place, { dark, area }: Looks): Promise<BoardArt> {
  const names = ['peg-solitaire-board', 'peg-solitaire-gate', 'peg-solitaire-marbles', 'peg-solitaire-cup', 'peg-solitaire-disc'] as const;
  const [board, gate, marbles, cup, wood] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const room = paintRoom(place, area, dark, cup);
  const disc = paintDisc(wood);
  cup.dispose();
  wood.dispose();
  const { side } = MARBLE;
  return {
    room,
    board: stillOf(board, [-BOARD.width / 2, -BOARD.width / 2, BOARD.width, BOARD.height]),
    gate: stillOf(gate, [GATE.x, GATE.y, GATE.width, GATE.height]),
    disc,
    shade: paintStill(
      [-5.6, -5.6, 11.2, 11.2],
      (canvas) => {
        canvas.drawCircle(0, 0, 4.6, fill([6, 20, 20], dark ? 0.62 : 0.4, 0.34));
        canvas.drawCircle(0, 0, 4.5, fill([6, 20, 20], 0.4, 0.1));
      },
      24,
    ),
    marbles,
    cells: Array.from({ length: (ROWS + 1) * LEANS }, (_, n) =>
      Skia.XYWHRect((n % LEANS) * side, Math.floor(n / LEANS) * side, side, side),
    ),
    batch: newBatch(170),
    over: newPaint(),
    plain: unsmoothed(),
    ripple: line([255, 226, 180], 0.03, 1),
    sunk: seenThroughTea(),
  };
}

export function freeBoard({ room, board, gate, disc, shade, marbles }: BoardArt) {
  'worklet';
  for (const { image } of [room, board, gate, disc, shade]) image.dispose();
  marbles.dispose();
}

function seenThroughTea() {
  const paint = newPaint();
  paint.setColorFilter(Skia.ColorFilter.MakeBlend(Skia.Color('rgba(186, 92, 36, 0.36)'), BlendMode.SrcATop));
  return paint;
}

function putMarble({ dull }: Board, { batch, cells }: BoardArt, { x, y, up, axis, rosy, gold }: Marble) {
  'worklet';
  const middle = MARBLE.side / 2;
  const scale = (1 + 0.05 * up) / MARBLE.detail;
  const high = y - RISE * up - 0.05;
  const lean = Math.acos(Math.min(1, Math.abs(axis[2])));
  const cell = Math.round((lean / (Math.PI / 2)) * (LEANS - 1)) + LEANS * (rosy ? 1 : gold ? 2 : 0);
  const turn = axis[2] < 0 ? Math.atan2(-axis[1], -axis[0]) : Math.atan2(axis[1], axis[0]);
  put(batch, cells[cell], scale, turn, middle, middle, x, high);
  if (rosy && dull > 0.05) put(batch, cells[ROWS * LEANS + OVER.dull], scale * Math.min(1, dull), 0, middle, middle, x, high);
  put(batch, cells[ROWS * LEANS + OVER.light], scale, 0, middle, middle, x, high);
}

/** The disc turns, and the light in its hollows does not. */
function drawDisc(canvas: SkCanvas, { disc, quarters }: Board, { batch, cells, over, disc: wood }: BoardArt) {
  'worklet';
  const angle = (Math.PI / 2) * disc.at;
  canvas.save();
  canvas.rotate((180 / Math.PI) * angle + 90 * quarters, 0, 0);
  drawStill(canvas, wood, over);
  canvas.restore();
  const [c, s] = [Math.cos(angle), Math.sin(angle)];
  const middle = MARBLE.side / 2;
  for (const { x, y } of HOLLOWS)
    if (Math.hypot(x, y) < DISC.radius)
      put(batch, cells[ROWS * LEANS + OVER.hollow], 1 / MARBLE.detail, 0, middle, middle, x * c - y * s, x * s + y * c);
}

/** One lies in the cup, and looks out of it a little: rings go over the tea. */
function drawTea(canvas: SkCanvas, seconds: number, { ripple, marbles, cells, sunk }: BoardArt, rosy: boolean) {
  'worklet';
  const size = 0.62 * (MARBLE.side / MARBLE.detail);
  const [x, y] = [CUP_AT.x - 0.02, CUP_AT.y + 0.09 + 0.03 * Math.sin(7 * seconds) * Math.exp(-2.4 * seconds)];
  const onto = Skia.XYWHRect(x - size / 2, y - size / 2, size, size);
  for (const cell of [LEANS * (rosy ? 1 : 0) + LEANS - 2, ROWS * LEANS + OVER.light])
    canvas.drawImageRectOptions(marbles, cells[cell], onto, FilterMode.Linear, MipmapMode.Linear, sunk);
  for (let n = 0; n < 3; n++) {
    const age = seconds - 0.16 * n;
    if (age <= 0 || age > 1.3) continue;
    ripple.setAlphaf(0.6 * (1 - age / 1.3));
    canvas.drawCircle(CUP_AT.x, CUP_AT.y, 0.08 + 0.34 * Math.sqrt(age / 1.3), ripple);
  }
}

export function drawBoard(canvas: SkCanvas, world: Board, _area: unknown, art: BoardArt) {
  'worklet';
  const { place, marbles, tiltX, tiltY, kind, ends } = world;
  const { batch, cells, over, plain } = art;
  drawStill(canvas, art.room, plain);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.unit, place.unit);
  if (kind === 'tea' && ends !== undefined)
    drawTea(
      canvas,
      ends,
      art,
      marbles.some(({ where, rosy }) => where === 'tea' && rosy),
    );
  // tipped, it stands on its edge: it is seen narrower, and its shade moves away from under it
  canvas.save();
  canvas.translate(0.2 - 0.7 * tiltX.at, 0.5 - 0.7 * tiltY.at);
  drawStill(canvas, art.shade, over);
  canvas.restore();
  canvas.translate(0.3 * tiltX.at, 0.3 * tiltY.at);
  canvas.skew(0.05 * tiltX.at * tiltY.at, 0.05 * tiltX.at * tiltY.at);
  canvas.scale(1 - 0.13 * Math.abs(tiltX.at), 1 - 0.13 * Math.abs(tiltY.at));
  drawStill(canvas, art.board, over);
  if (kind === 'gate') drawStill(canvas, art.gate, over);
  if (kind === 'disc') drawDisc(canvas, world, art);
  const middle = MARBLE.side / 2;
  for (const { x, y, up, where } of marbles) {
    if (where === 'tea') continue;
    const off = 0.09 + 0.3 * up;
    const shade = cells[ROWS * LEANS + (up > 0.6 ? OVER.faint : OVER.shade)];
    put(batch, shade, (1.02 + 0.12 * up) / MARBLE.detail, 0, middle, middle, x + off, y + 1.2 * off);
  }
  for (const marble of marbles) if (marble.up < 0.1 && marble.where !== 'tea') putMarble(world, art, marble);
  // who is in the air passes over the others
  for (const marble of marbles) if (marble.up >= 0.1) putMarble(world, art, marble);
  flush(canvas, art.marbles, batch, over);
  canvas.restore();
}
