import { approach } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { type Cradles, freeFrom, freeTo, type Hand, MOST, rowAt } from './cradle';
import { letGo } from './letGo';
import { BALLS, CRADLE, LONG, PIVOT } from './looks';
import { hangStill } from './swinging';

/** How far a ball can be drawn up, in radians. */
const FARTHEST = 0.5;
/** Points that the frame is pulled until another one stands behind it, or pushed until that is gone. */
const ANOTHER = 44;
/** Points that a ball is pulled down before the frame comes along. */
const DOWN = 34;
/** One hand lets go, and as soon as this the other one's slip out, too. */
const SLIPS = 0.14;

/** The ball under a finger, or the one on the string under it, from the front to the back. */
function find(world: Cradles, x: number, y: number) {
  'worklet';
  const row = { x: 0, y: 0, scale: 1 };
  const rows = world.kind === 'rows' ? world.rows : 1;
  for (let n = 0; n < rows; n++) {
    rowAt(world, n, row);
    let best = -1;
    let near = n === 0 ? 38 : 24;
    for (let ball = 0; ball < freeTo(world); ball++) {
      const hangs = row.x + row.scale * 2 * CRADLE.radius * (ball - 2);
      const down = clamp((y - row.y + row.scale * PIVOT) / row.scale, 0, LONG);
      // higher up is the frame, and the rows behind are near
      if (down < (n > 0 ? 0.8 : 0.45) * LONG) continue;
      // who wants to stop one reaches for where it is, or for where it was
      for (const angle of n === 0 && world.since >= 0 ? [world.at[ball], 0] : [world.at[n * BALLS + ball]]) {
        const away = Math.hypot(hangs + row.scale * down * Math.tan(angle) - x, row.y + row.scale * (down - PIVOT) - y);
        if (away >= near) continue;
        near = away;
        best = ball;
      }
    }
    if (best >= 0) return { row: n, ball: best };
  }
  return undefined;
}

export function touchCradles(world: Cradles, id: number, x: number, y: number) {
  'worklet';
  const { hands, events, next, kind } = world;
  if (next || hands.length > 1) return;
  world.moves = true;
  world.lifts = 0;
  const hand: Hand = { id, x, y, row: 0, from: -1, pulls: false, speed: 0, pulled: 0 };
  const found = find(world, x, y);
  if (!found) {
    if (hands.length === 0) hands.push({ ...hand, pulls: true });
    return;
  }
  if (hands.some(({ pulls }) => pulls)) return;
  if (world.since >= 0) events.push({ what: 'stop', kept: { swings: null } });
  if (hands.length === 0) hangStill(world);
  world.clacks = 0;
  // who takes one from the magnet takes it from all that hang on it
  if (kind === 'magnet' && found.ball < world.held) {
    world.held = found.ball;
    events.push({ what: 'draw', balls: 1, kept: { held: world.held } });
  }
  hands.push({ ...hand, row: found.row, from: found.ball });
}

/** Balls come along to the side to which the hand draws: the one that it holds, and those outside of it. */
function drawUp(world: Cradles, hand: Hand, x: number, y: number) {
  'worklet';
  const { events, swings, hands, lean, kind } = world;
  const row = { x: 0, y: 0, scale: 1 };
  rowAt(world, hand.row, row);
  const hangs = row.x - lean.at + row.scale * 2 * CRADLE.radius * (hand.from - 2);
  const wish = Math.atan2(x - hangs, Math.max(40, y - row.y + row.scale * PIVOT));
  const other = hands.length > 1 ? (hands[0] === hand ? hands[1] : hands[0]) : undefined;
  // two hands draw to two sides; and a row without an end can't be drawn to that end
  const toLeft = other ? hand.from < other.from : wish < 0;
  const angle = clamp(wish, other && !toLeft ? 0 : -FARTHEST, (other && toLeft) || kind === 'endless' ? 0.03 : FARTHEST);
  const free = freeTo(world) - freeFrom(world);
  const taken = other ? (toLeft ? swings.rights : swings.lefts) : 0;
  const balls = clamp(toLeft ? hand.from - freeFrom(world) + 1 : freeTo(world) - hand.from, 0, free - taken);
  if (Math.abs(angle) > 0.06 && Math.max(swings.left, swings.right) <= 0.06) events.push({ what: 'draw', balls });
  const far = Math.abs(angle);
  if (toLeft) world.swings = { ...swings, left: far, lefts: balls, ...(!other && { right: 0, rights: 0 }) };
  else world.swings = { ...swings, right: far, rights: balls, ...(!other && { left: 0, lefts: 0 }) };
  const over = Math.abs(wish) > FARTHEST || (kind === 'endless' && wish > 0.08) ? 26 * Math.sign(wish) * Math.abs(wish - angle) : 0;
  if (over && !hand.pulled) events.push({ what: 'strain' });
  hand.pulled = over;
}

/** The frame comes heavily, and another one stands behind it. Who pushes it away loses that again. */
function pullFrame(world: Cradles, hand: Hand, y: number) {
  'worklet';
  const { rows, kind, events } = world;
  const way = y - hand.y;
  const gives = kind === 'rows' && (way > 0 ? rows < MOST : rows > 1);
  hand.pulled = gives ? 0.6 * way : 12 * Math.sign(way) * (1 - Math.exp(-Math.abs(way) / 60));
  if (!gives || Math.abs(hand.pulled) < ANOTHER) return;
  world.rows += way > 0 ? 1 : -1;
  world.hands = [];
  events.push({ what: way > 0 ? 'another' : 'fewer', count: world.rows, kept: { rows: world.rows } });
}

export function moveCradles(world: Cradles, id: number, x: number, y: number) {
  'worklet';
  const hand = world.hands.find((one) => one.id === id);
  if (!hand) return;
  world.moves = true;
  if (hand.pulls) return pullFrame(world, hand, y);
  // strings do not stretch: who pulls a ball straight down pulls the frame
  const { left, right } = world.swings;
  if (world.kind === 'rows' && world.hands.length === 1 && y - hand.y > DOWN && Math.max(left, right) < 0.12) {
    hangStill(world);
    hand.pulls = true;
    hand.y = y;
    return;
  }
  hand.speed = approach(hand.speed, 60 * (x - hand.x), 1, 1.2);
  hand.x = x;
  drawUp(world, hand, x, y);
}

export function leaveCradles(world: Cradles, id: number) {
  'worklet';
  const hand = world.hands.find((one) => one.id === id);
  if (!hand) return;
  world.moves = true;
  if (!hand.pulls && world.hands.length > 1) {
    world.slips = SLIPS;
    return;
  }
  world.hands = [];
  if (!hand.pulls) letGo(world, hand.speed);
}

/** For those who play by ear: so many are drawn up to the left, and let go. */
export function letFall(world: Cradles, balls: number, far: number) {
  'worklet';
  if (world.next) return;
  hangStill(world);
  world.hands = [];
  world.clacks = 0;
  const free = freeTo(world) - freeFrom(world);
  if (free === 0) return;
  const many = Math.min(balls, free);
  // the magnet is at the left: what shall reach it comes from the right
  world.swings =
    world.kind === 'magnet'
      ? { left: 0, right: far, lefts: 0, rights: many, phase: 0 }
      : { left: far, right: 0, lefts: many, rights: 0, phase: 0 };
  letGo(world, 0);
}

export function pullAnother(world: Cradles) {
  'worklet';
  if (world.kind !== 'rows' || world.rows === MOST) return;
  world.rows++;
  world.events.push({ what: 'another', count: world.rows, kept: { rows: world.rows } });
}
