/*
 * Moves the board on by one frame, changing the shared `Board` in place. A drawing hand turns its
 * trail into line and filings, then the slide moves, then loose dust ages and finished magnet
 * lines get their hairs. What happened is pushed to `board.events` along the way. Paces are
 * divided by `dt`, in seconds, so it has to be above 0. Once nothing is left to move, `resting`
 * says so.
 */
import { hash01, lerp } from '@/kit/numbers/random';
import { growLine } from '../../shared/strokes/line';
import { hairsAlong } from './fur';
import { cutWhenLong } from './hands';
import { type Board, type Hand, PENS, RISES, STRIDE, TRIES, wayGone } from './world';

/** Filings leap up from around the magnet: more of them, the further it goes. */
function leap(board: Board, hand: Hand & { does: 'draw' }, dx: number, dy: number) {
  'worklet';
  const { points } = hand.line;
  const [x, y] = [points[points.length - 3], points[points.length - 2]];
  const wide = hand.tool === 'magnet' ? 2 : 1;
  // Filings still owed, with the fraction carried to the next frame: 10 units of way owe 11 for
  // the pen and 22 for the magnet.
  hand.dust += 1.1 * Math.hypot(dx, dy) * wide;
  while (hand.dust >= 1 && board.filings.length < 140) {
    hand.dust--;
    const n = ++board.chance;
    const [turn, far, late] = [6.283 * hash01(n), lerp(5, 20, hash01(n + 0.4) ** 1.5) * (0.6 + 0.4 * wide), hash01(n + 0.7)];
    // Spreads the filings back over the step just made, so a fast stroke does not heap them all at
    // its tip.
    const [toX, toY] = [x - late * dx, y - late * dy];
    board.filings.push({
      x: toX + far * Math.cos(turn),
      y: toY + far * Math.sin(turn),
      toX,
      toY,
      age: -0.03 * late,
      lasts: 0.1 + 0.12 * hash01(n + 0.2),
    });
  }
  // When the air is full the debt stays, and without this cap it would burst out later.
  hand.dust = Math.min(hand.dust, 24);
}

/** Draws on to where the finger has been since the last frame. */
function draw(board: Board, hand: Hand & { does: 'draw' }, dt: number) {
  'worklet';
  const { line, trail, born, tool } = hand;
  const { points } = line;
  const [x, y] = [points[points.length - 3], points[points.length - 2]];
  for (let i = 0; i < trail.length; i += 2) {
    // The trail is a flat list of x and y, so each place gets an equal share of the frame: 4
    // places in 0.016 s get 0.004 s each.
    growLine(line, trail[i], trail[i + 1], (2 * dt) / trail.length, PENS[tool], board.pressure);
    // Keeps one time of birth for each point, whether the line grew by none or by several.
    while (born.length < points.length / 3) born.push(board.seconds);
  }
  const tip = points.length - 3;
  const far = Math.hypot(points[tip] - x, points[tip + 1] - y);
  // Under a magnet that rests, more and more dust comes together.
  if (tool === 'pen' && far < 0.3 && board.seconds - hand.began > 0.2) points[tip + 2] = Math.min(8, points[tip + 2] + 5 * dt);
  leap(board, hand, points[tip] - x, points[tip + 1] - y);
  hand.trail = [];
  board.held = { tool, x: hand.x, y: hand.y, out: 1 };
  board.events.push({ what: 'drawing', tool, pace: far / dt });
  cutWhenLong(board, hand);
}

/** Seconds after which dust that was scraped off can hardly be seen. */
const SINKS = 0.17;

function slideOn(board: Board, dt: number) {
  'worklet';
  const { slide, hand } = board;
  // Closes in by a share that does not depend on the frame rate: after 0.17 s about 37% of the gap
  // is left.
  slide.tail = Math.max(slide.from, lerp(slide.at, slide.tail, Math.exp(-dt / SINKS)));
  // The easing alone would never quite arrive, and `resting` waits for both to be equal.
  if (slide.at - slide.tail < 0.002) slide.tail = slide.at;
  if (hand?.does === 'slide') {
    const pace = (slide.at - hand.told) / dt;
    hand.told = slide.at;
    const step = Math.floor(wayGone(board) / STRIDE);
    if (step !== hand.steps) board.events.push({ what: 'step' });
    hand.steps = step;
    board.events.push({ what: 'sliding', pace: Math.abs(pace) });
    // Told once on arrival, and again only after the slide has been drawn back from the end.
    const ended = slide.at > 0.985;
    if (ended && !hand.ended) board.events.push({ what: 'end' });
    hand.ended = ended;
    return;
  }
  const { home } = slide;
  if (home === undefined) return;
  const left = slide.at - home;
  // Fast at first, then slower: 3.35 boards a second with a whole board to go. The constant 0.35
  // makes sure that it gets home.
  slide.at = board.still ? home : Math.max(home, slide.at - dt * (0.35 + 3 * left));
  slide.from = Math.min(slide.from, slide.at);
  if (slide.at > home) return;
  slide.home = undefined;
  board.events.push({ what: 'home' });
}

export function stepBoard(board: Board, dt: number) {
  'worklet';
  board.seconds += dt;
  const { hand, held, filings } = board;
  if (hand?.does === 'draw') draw(board, hand, dt);
  else if (held.out > 0) held.out = Math.max(0, held.out - dt / 0.32);
  slideOn(board, dt);
  // New filings were pushed to this same array, so they age in their first frame too.
  for (const filing of filings) filing.age += dt;
  if (filings.length) board.filings = filings.filter(({ age, lasts }) => age < lasts);
  for (const part of board.fresh) {
    const risen = board.seconds - part.born[part.born.length - 1] > RISES;
    if (part.tool === 'magnet' && risen) part.hairs ??= hairsAlong(part.points, board.guest);
  }
  board.shiver = Math.max(0, board.shiver - dt);
  board.magnet = board.magnetic ? Math.min(1, board.magnet + dt / 0.6) : 0;
}

export function resting({ hand, held, filings, fresh, slide, shiver, seconds, magnetic, magnet }: Board) {
  'worklet';
  // Exact comparisons work here because the values are clamped or snapped to their ends in each
  // step.
  return (
    !hand &&
    seconds > TRIES[1] &&
    held.out === 0 &&
    !filings.length &&
    slide.home === undefined &&
    slide.tail === slide.at &&
    shiver === 0 &&
    (!magnetic || magnet === 1) &&
    fresh.every(({ born }) => seconds - born[born.length - 1] > RISES)
  );
}
