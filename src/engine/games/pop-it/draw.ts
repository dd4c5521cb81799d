import { FilterMode, MipmapMode, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { drawStill } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { smoothstep } from '@/kit/numbers/random';
import type { ToyArt } from './art';
import type { Board } from './boards';
import { drawBow, drawCompany } from './company';
import { drawFace, drawShadow } from './face';
import { FRONT } from './looks';
import type { Toy } from './sim';

/** How thick a board is, and from how many layers one sees that while it is turned. */
const THICK = 11;
const LAYERS = 6;
/** From how far one looks at it, in its widths. */
const FAR = 3.4;
/** On a board that is less high than this in its row, in points, the sign is smaller, too. */
const SIGN = 38;

function drawEdge(canvas: SkCanvas, { index, width, height }: Board, back: number, turn: number, side: number, art: ToyArt) {
  'worklet';
  const slab = art.slabs[index][back];
  const whole = Skia.XYWHRect(0, 0, slab.width(), slab.height());
  const place = Skia.XYWHRect(-width / 2, -height / 2, width, height);
  for (let layer = LAYERS; layer > 0; layer--) {
    canvas.save();
    canvas.translate((side * THICK * layer) / LAYERS / turn, 0);
    canvas.drawImageRectOptions(slab, whole, place, FilterMode.Linear, MipmapMode.None, art.edge);
    canvas.restore();
  }
}

function drawHeld(canvas: SkCanvas, toy: Toy, art: ToyArt) {
  'worklet';
  const { board, kept, domes, turn, way, lean, still } = toy;
  const back = kept.boards[kept.at].turned ? 1 : 0;
  const over = turn >= 0.5;
  const angle = Math.PI * turn;
  const raised = Math.sin(angle);
  const cosine = still ? 1 : Math.max(0.03, Math.abs(Math.cos(angle)));
  const lift = still ? 0 : 0.5 * raised;
  drawShadow(canvas, board, back, cosine, lift, art);
  canvas.save();
  // The lifted edge comes towards the eye, and goes down on the other side.
  const rise = still ? 0 : (way * (over ? -1 : 1) * raised) / FAR;
  canvas.concat([cosine, 0, 0, 0, 1, 0, (rise + lean.x) / board.width, lean.y / board.width, 1 - 0.1 * lift]);
  if (raised > 0 && !still) drawEdge(canvas, board, back, cosine, way * (over ? -1 : 1) * raised, art);
  // Without motion it fades from one side to the other.
  art.paint.setAlphaf(still ? 1 - smoothstep(0.2, 1, raised) : 1);
  drawFace(canvas, board, back, domes, art);
  art.paint.setAlphaf(1);
  canvas.restore();
}

/** Where a board is on its way between the hand (1) and the row (0). */
function onItsWay(canvas: SkCanvas, { places: { x, y, row } }: Toy, index: number, inHand: number) {
  'worklet';
  const part = smoothstep(0, 1, inHand);
  const size = row.scale + (1 - row.scale) * part;
  canvas.translate(row.xs[index] + (x - row.xs[index]) * part, row.y + (y - row.y) * part);
  canvas.scale(size, size);
}

/** A board in its row, or the trace that it left there, with the sign that a tap on it turns the board over. */
function drawWaiting(canvas: SkCanvas, { places: { boards, row }, kept }: Toy, index: number, art: ToyArt) {
  'worklet';
  const back = kept.boards[index].turned ? 1 : 0;
  const board = boards[index][back];
  const { width, height } = board;
  canvas.save();
  canvas.translate(row.xs[index], row.y);
  canvas.scale(row.scale, row.scale);
  if (index !== kept.at) drawShadow(canvas, board, back, 1, 0, art);
  const place = Skia.XYWHRect(-width / 2, -height / 2, width, height + FRONT * width);
  const paint = index === kept.at ? art.trace : art.paint;
  canvas.drawImageRectOptions(art.waiting, art.waitingLooks[index][back], place, FilterMode.Linear, MipmapMode.None, paint);
  canvas.restore();
  if (index !== kept.at) return;
  canvas.save();
  canvas.translate(row.xs[index], row.y);
  const small = Math.min(1, (height * row.scale) / SIGN);
  canvas.scale(small, small);
  canvas.drawPath(art.arrow, art.ink);
  canvas.restore();
}

export function drawToy(canvas: SkCanvas, toy: Toy, _: PlayArea, art: ToyArt) {
  'worklet';
  const { places, kept, away } = toy;
  drawStill(canvas, art.table, art.plain);
  drawBow(canvas, toy, art.company);
  for (let index = 0; index < places.boards.length; index++) {
    if (index === away?.board.index) continue;
    drawWaiting(canvas, toy, index, art);
  }
  if (away) {
    canvas.save();
    onItsWay(canvas, toy, away.board.index, toy.still ? 0 : 1 - away.done);
    const back = kept.boards[away.board.index].turned ? 1 : 0;
    drawShadow(canvas, away.board, back, 1, 0, art);
    drawFace(canvas, away.board, back, away.domes, art);
    canvas.restore();
  }
  canvas.save();
  onItsWay(canvas, toy, kept.at, away && !toy.still ? away.done : 1);
  drawHeld(canvas, toy, art);
  canvas.restore();
  drawCompany(canvas, toy, art.company);
}
