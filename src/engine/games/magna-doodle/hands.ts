import { clamp } from '@/kit/numbers/random';
import { lengthOf, startLine } from '../../shared/strokes/line';
import { HIGH, knobAt, WIDE } from './board';
import { hairsAlong } from './fur';
import type { Tool } from './marks';
import { TOOL_REACH } from './places';
import { type Board, type Hand, type Part, PENS, seal } from './world';

/** Round the edge of the drawing a line may still begin. */
const EDGE = 10;
/** How far from the knob of the slide a thumb may come down. */
const GRIP = 46;
/** So far a tapping finger may slip. */
const STILL = 24;

const onBoard = ({ x, y, scale }: Board['places'], px: number, py: number) => {
  'worklet';
  return { x: (px - x) / scale, y: (py - y) / scale };
};

export function takeTool(board: Board, tool: Tool) {
  'worklet';
  if (board.tool === tool) return;
  board.tool = tool;
  board.events.push({ what: 'took', tool });
}

/** A part of the line becomes one of its own, from its beginning up to a point. */
function cut(board: Board, hand: Hand & { does: 'draw' }, points: number, grows: boolean) {
  'worklet';
  const { line, born, tool, parts } = hand;
  const part: Part = { id: ++board.parts, tool, points: line.points.slice(0, 3 * points), born: born.slice(0, points) };
  if (tool === 'magnet' && 3 * points < line.points.length) part.hairs = hairsAlong(part.points, board.guest);
  board.fresh.push(part);
  board.events.push({ what: 'part', id: part.id, tool, points: part.points, more: parts > 0, grows });
  hand.parts++;
  const rest = Math.max(0, points - 1);
  line.points = line.points.slice(3 * rest);
  hand.born = born.slice(rest);
}

const LONG = 26;
const TOLD_EVERY = 0.35;

/** Hands over what has been drawn, so that little is lost if the app closes in the middle of a line. */
export function cutWhenLong(board: Board, hand: Hand & { does: 'draw' }) {
  'worklet';
  const count = hand.line.points.length / 3;
  if (count < 6 || (count < LONG && board.seconds - hand.told < TOLD_EVERY)) return;
  hand.told = board.seconds;
  cut(board, hand, count - 2, true); // the last two still move
}

function endHand(board: Board) {
  'worklet';
  const { hand } = board;
  board.hand = undefined;
  if (hand?.does === 'draw') cut(board, hand, hand.line.points.length / 3, false);
  if (hand?.does !== 'slide') return;
  const { slide } = board;
  if (slide.at > 0.97) {
    // It goes home by itself. Whoever it has left on the board comes out behind it.
    seal(board, 1);
    slide.home = 0;
    board.events.push({ what: 'cleared', from: slide.from, gone: board.wipes });
  } else if (board.guest?.goes && !board.gone)
    slide.home = slide.from; // halfway, whoever was going comes back with it
  else board.events.push({ what: 'slid', from: slide.from, at: slide.at });
}

export function touchBoard(board: Board, id: number, px: number, py: number) {
  'worklet';
  board.fingers.push(id);
  const { hand, places, slide } = board;
  if (board.fingers.length > 1) {
    // A second finger right after the first means a step back; later, or with a third, it is only a hand that rests.
    const young = hand?.does === 'draw' && hand.parts === 0 && board.seconds - hand.began < 0.25 && lengthOf(hand.line.points) < 24;
    const first = young && board.fingers.length === 2 ? { id: hand.id, x: hand.x, y: hand.y } : undefined;
    board.two = first && [first, { id, x: px, y: py }];
    if (young) board.hand = undefined;
    return;
  }
  const knob = places.x + knobAt(slide.at) * places.scale;
  if (Math.abs(py - places.track) < 32 && Math.abs(px - knob) < GRIP) {
    slide.home = undefined;
    board.hand = { id, x: px, y: py, does: 'slide', grip: px - knob, told: slide.at, steps: 0, ended: false };
    board.events.push({ what: 'gripped' });
    return;
  }
  for (const tool of ['pen', 'magnet'] as const) {
    if (tool === 'magnet' && !board.magnetic) continue;
    const at = places[tool];
    if (Math.abs(px - at.x) < TOOL_REACH[tool] && Math.abs(py - at.y) < places.tools.height / 2) return takeTool(board, tool);
  }
  const { x, y } = onBoard(places, px, py);
  if (x < -EDGE || y < -EDGE || x > WIDE + EDGE || y > HIGH + EDGE) return;
  const { tool, seconds } = board;
  if (slide.at > slide.from) {
    if (slide.home === undefined) seal(board, slide.at);
    slide.from = slide.at;
  }
  const line = startLine(clamp(x, 0, WIDE), clamp(y, 0, HIGH), PENS[tool]);
  board.hand = {
    id,
    x: px,
    y: py,
    does: 'draw',
    tool,
    line,
    born: [seconds],
    trail: [],
    parts: 0,
    told: seconds,
    began: seconds,
    dust: 22,
  };
  board.held = { tool, x: px, y: py, out: 1 };
  board.events.push({ what: 'down', tool, gone: board.wipes });
}

export function moveOnBoard(board: Board, id: number, px: number, py: number) {
  'worklet';
  const { hand, places, slide, two } = board;
  // Two that wander wanted to draw, and take nothing back.
  if (two?.some((finger) => finger.id === id && Math.hypot(px - finger.x, py - finger.y) > STILL)) board.two = undefined;
  if (hand?.id !== id) return;
  hand.x = px;
  hand.y = py;
  if (hand.does === 'draw') {
    const { x, y } = onBoard(places, px, py);
    hand.trail.push(clamp(x, -4, WIDE + 4), clamp(y, -4, HIGH + 4));
    return;
  }
  slide.at = clamp((px - hand.grip - places.x - knobAt(0) * places.scale) / (places.scale * (knobAt(1) - knobAt(0))), 0, 1);
  // Back over what it has wiped, everything returns; further back it has nothing to give.
  slide.from = Math.min(slide.from, slide.at);
}

export function leaveBoard(board: Board, id: number) {
  'worklet';
  board.fingers = board.fingers.filter((one) => one !== id);
  if (board.hand?.id === id) endHand(board);
  if (board.fingers.length || !board.two) return;
  board.two = undefined;
  board.events.push({ what: 'back', fingers: true });
}

/** Takes back the line that is being drawn, or else the last step. */
export function stepBack(board: Board) {
  'worklet';
  if (board.hand?.does === 'draw') endHand(board);
  board.events.push({ what: 'back', fingers: false });
}

/** Lets the slide glide to a share of the board: home, or back to where it came from. */
export function glide(board: Board, to: number) {
  'worklet';
  board.slide.home = to;
}

/** Pulls the slide from end to end, for those who cannot drag it. */
export function pullThrough(board: Board) {
  'worklet';
  if (board.hand) return;
  const { slide } = board;
  slide.from = Math.min(slide.from, slide.at, 0);
  slide.at = 1;
  board.hand = { id: -1, x: 0, y: 0, does: 'slide', grip: 0, told: 1, steps: 0, ended: true };
  endHand(board);
}
