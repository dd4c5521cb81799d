/*
 * Paints one whole frame from the state of the board, and changes nothing in that state. drawBoard
 * lays down table and board, enters the clipped pane, where all is in drawing units, and comes out
 * again for knob, pen and magnet, which lie in screen points. Inside the pane the finished picture
 * is cut into stripes round what the slide took, or moved as a whole while somebody leaves. The
 * paint art.over is shared by all of these, so whoever changes its alpha has to leave it at 1.
 */
import { ClipOp, FilterMode, MipmapMode, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { drawStamp } from '@/kit/canvas/still';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { evenly } from '../../shared/strokes/line';
import type { BoardArt } from './art';
import { HIGH, knobAt, WIDE } from './board';
import { drawHairs, drawLine } from './dust';
import { hairsAlong } from './fur';
import type { Tool } from './marks';
import { TOOL_REACH } from './places';
import { type Board, RISES, STRIDE, TRIES, wayGone } from './world';

/** A line that still comes up: its newest part is thin. */
function drawFresh(canvas: SkCanvas, tool: Tool, points: readonly number[], born: readonly number[], board: Board, art: BoardArt) {
  'worklet';
  if (tool === 'magnet') {
    const age = clamp((board.seconds - born[born.length - 1]) / RISES, 0, 1);
    drawHairs(canvas, hairsAlong(points, board.guest, 0.45 + 0.55 * age), art.dust);
    return;
  }
  // A copy, because the widths are changed below and the points still belong to the hand or the
  // part.
  const rising = points.slice();
  // Point i has its half width at 3 * i + 2. It begins at half of that and is full after RISES
  // seconds, each point by its own age.
  for (let i = 0; i < born.length; i++) rising[3 * i + 2] *= 0.5 + 0.5 * clamp((board.seconds - born[i]) / RISES, 0, 1);
  drawLine(canvas, evenly(rising, 2.5), art.dust, 0.6); // a few frames long nobody sees the steps
}

function drawFilings(canvas: SkCanvas, filings: Board['filings'], art: BoardArt) {
  'worklet';
  if (!filings.length) return;
  const some = Skia.PathBuilder.Make();
  for (const { x, y, toX, toY, age, lasts } of filings) {
    const t = clamp(age / lasts, 0, 1);
    // The square of t lets a filing start slowly: after half its time it has gone a quarter of the
    // way.
    const [dx, dy] = [toX - x, toY - y];
    // The 0.01 keeps the division below from 0 / 0 when a filing is already where it is going.
    const far = Math.hypot(dx, dy) + 0.01;
    const [px, py] = [x + dx * t * t, y + dy * t * t];
    some.moveTo(px, py);
    some.lineTo(px + (1.7 * dx) / far, py + (1.7 * dy) / far);
  }
  const path = some.detach();
  canvas.drawPath(path, art.filing);
  path.dispose();
  some.dispose();
}

/** A stripe of the finished picture, from one share of the board to another, sunk by some units. */
function drawStripe(canvas: SkCanvas, { picture }: Board, from: number, to: number, { over }: BoardArt, dy = 0) {
  'worklet';
  // A width below zero ends here too, and drawFinished counts on that where two holes overlap.
  if (!picture || to - from < 0.0005) return;
  const [wide, high] = [picture.width(), picture.height()];
  const part = { x: from * wide, y: 0, width: (to - from) * wide, height: high };
  const place = { x: from * WIDE, y: dy, width: (to - from) * WIDE, height: HIGH };
  canvas.drawImageRectOptions(picture, part, place, FilterMode.Linear, MipmapMode.None, over);
}

/**
 * Parts that cut has given their hairs are drawn from those; for the others the shape is worked
 * out anew in each frame.
 */
function drawFreshParts(canvas: SkCanvas, board: Board, art: BoardArt) {
  'worklet';
  for (const { tool, points, born, hairs } of board.fresh) {
    if (hairs) drawHairs(canvas, hairs, art.dust);
    else drawFresh(canvas, tool, points, born, board, art);
  }
}

/** Units of the way in which somebody turns round. */
const TURNS = 34;

/** Whoever goes before the slide turns round first, and takes along all that is drawn around them. */
function drawGoing(canvas: SkCanvas, board: Board, art: BoardArt) {
  'worklet';
  const way = wayGone(board);
  const { gait, middle } = board.guest?.goes ?? { gait: 'glides', middle: WIDE / 2 };
  const step = Math.sin((way * Math.PI) / STRIDE);
  canvas.save();
  // Clipped before anything moves, so the edge stays at the slide while the picture walks away
  // from it.
  canvas.clipRect({ x: board.slide.at * WIDE, y: 0, width: WIDE, height: HIGH }, ClipOp.Intersect, false);
  canvas.translate(way + middle, 0);
  if (!board.still && gait === 'walks') {
    canvas.translate(0, -7 * Math.abs(step));
    canvas.rotate(2 * step, 0, 0.7 * HIGH);
  } else if (!board.still && gait === 'flies') canvas.translate(0, 3 * step - 0.7 * way);
  // Goes from 1 to -1, a mirror image, within TURNS units: halfway, at 17, it is 0. A still board
  // shows the turned picture at once.
  const turned = board.still ? -1 : 1 - 2 * smoothstep(0, TURNS, way);
  // A scale of 0 would flatten the picture to nothing, so the narrowest is a twentieth.
  canvas.scale(Math.abs(turned) < 0.05 ? 0.05 : turned, 1);
  // Undoes the shift to the middle, so that hop, tilt and turn happen round the guest and not
  // round the left edge.
  canvas.translate(-middle, 0);
  drawStripe(canvas, board, 0, 1, art);
  drawFreshParts(canvas, board, art);
  canvas.restore();
}

const STRIPES = 18;

/** What stands on the board, without what the slide has taken. */
function drawFinished(canvas: SkCanvas, board: Board, art: BoardArt) {
  'worklet';
  const { slide, gone } = board;
  // Two holes as pairs of from and to. Without a gone one the second is empty, at the right end.
  const holes = gone ? [gone.from, gone.to, slide.from, slide.at] : [slide.from, slide.at, 1, 1];
  // The loop needs the left hole first. With gone 0.5 to 0.8 and the slide 0 to 0.2 the pairs
  // change places, and what remains is 0.2 to 0.5 and 0.8 to 1.
  if (holes[0] > holes[2]) holes.push(...holes.splice(0, 2));
  let from = 0;
  for (let i = 0; i < 4; i += 2) {
    drawStripe(canvas, board, from, holes[i], art);
    // The maximum matters when one hole lies within the other: after 0 to 0.6, a hole from 0.2 to
    // 0.4 must not bring the start back to 0.4.
    from = Math.max(from, holes[i + 1]);
  }
  drawStripe(canvas, board, from, 1, art);
  // Behind the bar the dust lets go of the pane, and sinks.
  const sinking = slide.at - slide.tail;
  if (sinking <= 0) return;
  const stripe = sinking / STRIPES;
  for (let n = 0; n < STRIPES; n++) {
    const late = (n + 0.5) / STRIPES;
    // The first stripe, next to the bar, has an alpha of about 0.76 and has hardly sunk; the last
    // is 28 units down and all but invisible.
    art.over.setAlphaf(0.8 * (1 - late) ** 1.6);
    drawStripe(canvas, board, slide.at - (n + 1) * stripe, slide.at - n * stripe, art, 30 * late * late);
  }
  art.over.setAlphaf(1);
}

/** The pen lies with its tip to the left, the magnet with its poles up. */
const LYING = { pen: { x: -46, y: 5, turn: -52 }, magnet: { x: -1, y: -19, turn: 42 } };

function drawTools(canvas: SkCanvas, { places, held, tool, slide, magnet }: Board, art: BoardArt) {
  'worklet';
  const { scale } = places;
  drawStamp(canvas, art.knob, places.x + knobAt(slide.at) * scale, places.track, scale, art.over);
  const chosen = places[tool];
  const [wide, high] = [TOOL_REACH[tool], 28];
  const place = { rect: { x: chosen.x - wide, y: chosen.y - high, width: 2 * wide, height: 2 * high }, rx: high, ry: high };
  canvas.drawRRect(place, art.hollow.floor);
  canvas.drawRRect(place, art.hollow.rim);
  const out = smoothstep(0, 1, held.out);
  // The pen comes last: it lies on top, and its alpha of 1 is what stays in art.over after the
  // magnet may have been faint.
  for (const one of ['magnet', 'pen'] as const) {
    const lying = LYING[one];
    const [x, y] = [places[one].x + lying.x, places[one].y + lying.y];
    const away = held.tool === one ? out : 0;
    // Lying it is 0.89, halfway to the hand 1.05, and in the hand 0.96, so it seems to be lifted
    // over the edge.
    const lifted = 0.89 + 0.07 * away + 0.5 * away * (1 - away); // what lies is farther from the eye
    art.over.setAlphaf(one === 'magnet' ? magnet : 1);
    drawStamp(canvas, art[one], x + (held.x - x) * away, y + (held.y - y) * away, lifted, art.over, lying.turn * (1 - away));
  }
}

/** Goes to the drawing, in its own units. */
function enterPane(canvas: SkCanvas, { places, shiver, seconds }: Board, art: BoardArt) {
  'worklet';
  canvas.save();
  canvas.clipRRect(art.pane, ClipOp.Intersect, true);
  // About ten swings a second, 1.2 points wide at most, and fading once shiver is below 0.6. The
  // clip is set before, so the pane itself does not shake. Whoever calls this has to restore the
  // canvas.
  canvas.translate(places.x + (shiver > 0 ? Math.sin(seconds * 62) * Math.min(1.2, 2 * shiver) : 0), places.y);
  canvas.scale(places.scale, places.scale);
}

/** Draws a little of everything where the board will cover it: so the graphics card is ready, and no first line has to wait for it. */
function tryOut(canvas: SkCanvas, board: Board, art: BoardArt) {
  'worklet';
  const way: number[] = [];
  for (let n = 0; n < 16; n++) way.push(60 + 6 * n, 60 + 24 * Math.sin(n / 3), 2 + n / 8);
  const filings: Board['filings'] = [];
  for (let n = 0; n < 40; n++) filings.push({ x: 60 + 2 * n, y: 90, toX: 90, toY: 99 + n, age: 0.1, lasts: 0.2 });
  enterPane(canvas, board, art);
  // A long line, one of two points and a single dot, as each takes another way through drawLine.
  for (const points of [way, way.slice(0, 6), way.slice(0, 3)]) drawLine(canvas, points, art.dust);
  drawHairs(canvas, hairsAlong(way, undefined), art.dust);
  drawFilings(canvas, filings, art);
  canvas.restore();
}

export function drawBoard(canvas: SkCanvas, board: Board, _: unknown, art: BoardArt) {
  'worklet';
  const { hand, slide, seconds } = board;
  // Has to come before the table and the board, which then hide it.
  if (seconds > TRIES[0] && seconds < TRIES[1]) tryOut(canvas, board, art);
  for (const { image, whole, place } of [art.table, art.board]) {
    canvas.drawImageRectOptions(image, whole, place, FilterMode.Linear, MipmapMode.None, art.over);
  }
  enterPane(canvas, board, art);
  if (wayGone(board) > 0) drawGoing(canvas, board, art);
  else {
    drawFinished(canvas, board, art);
    drawFreshParts(canvas, board, art);
  }
  // The line in the hand is drawn outside drawGoing, so it does not walk off with the guest.
  if (hand?.does === 'draw') drawFresh(canvas, hand.tool, hand.line.points, hand.born, board, art);
  drawFilings(canvas, board.filings, art);
  // This shift is not taken back by itself, so the bar has to be the last thing before the
  // restore.
  if (slide.at > 0.001) {
    canvas.translate(slide.at * WIDE, 0);
    canvas.drawRect(art.barPlace, art.bar);
  }
  canvas.restore();
  drawTools(canvas, board, art);
}
