import { clamp, hash01 } from '@/kit/numbers/random';
import { enterGroove } from './groove';
import { HOLLOWS, MIDDLE } from './hollows';
import { BOARD, MARBLE } from './looks';
import { type Board, CUP_AT, GROOVE, type Marble, TEA } from './world';

/** It rolls as far as it moves, and its ring with it. */
function roll(marble: Marble, dx: number, dy: number) {
  'worklet';
  const far = Math.hypot(dx, dy);
  if (far < 1e-6) return;
  const [ax, ay] = [-dy / far, dx / far];
  const angle = far / MARBLE.radius;
  const [c, s] = [Math.cos(angle), Math.sin(angle)];
  const [x, y, z] = marble.axis;
  const along = (ax * x + ay * y) * (1 - c);
  marble.axis[0] = x * c + ay * z * s + ax * along;
  marble.axis[1] = y * c - ax * z * s + ay * along;
  marble.axis[2] = z * c + (ax * y - ay * x) * s;
}

export function place(marble: Marble, x: number, y: number) {
  'worklet';
  roll(marble, x - marble.x, y - marble.y);
  marble.x = x;
  marble.y = y;
}

export function fly(marble: Marble, toX: number, toY: number, hollow: number, seconds: number, high: number, wait = 0, bounces = 0) {
  'worklet';
  marble.flight = { wait, x: marble.x, y: marble.y, toX, toY, far: 0, seconds, high, hollow, bounces };
  marble.where = 'flies';
  marble.hollow = -1;
  marble.rockX.speed = 0;
  marble.rockY.speed = 0;
}

export function flyTo(marble: Marble, hollow: number, seconds: number, high: number, wait = 0, bounces = 0) {
  'worklet';
  fly(marble, HOLLOWS[hollow].x, HOLLOWS[hollow].y, hollow, seconds, high, wait, bounces);
}

/** Whoever was leapt over jumps out of its hollow, and over its neighbours' heads into the groove. */
export function leave(marble: Marble, awayX: number, awayY: number, wait = 0.05) {
  'worklet';
  const far = Math.hypot(marble.x, marble.y);
  const [x, y] = far > 0.5 ? [marble.x / far, marble.y / far] : [awayX, awayY];
  fly(marble, BOARD.groove * x, BOARD.groove * y, GROOVE, 0.34 + 0.07 * (BOARD.groove - far), 0.9, wait, 1);
}

/** The one in the groove that is nearest to a hollow. The rosy one only comes back by itself. */
export function nearestWaiting({ marbles }: Board, hollow: number) {
  'worklet';
  const { x, y } = HOLLOWS[hollow];
  let [next, least] = [-1, Number.POSITIVE_INFINITY];
  for (let n = 0; n < marbles.length; n++) {
    const far = Math.hypot(marbles[n].x - x, marbles[n].y - y);
    if (marbles[n].where === 'groove' && !marbles[n].rosy && far < least) [next, least] = [n, far];
  }
  return next;
}

/** One comes out of the groove to lie there. */
export function callHome(board: Board, hollow: number) {
  'worklet';
  const next = nearestWaiting(board, hollow);
  if (next >= 0) flyTo(board.marbles[next], hollow, 0.5, 1.3, 0.12);
}

function land(board: Board, marble: Marble, n: number) {
  'worklet';
  const { events, marbles } = board;
  const { flight } = marble;
  if (!flight) return;
  marble.up = 0;
  if (flight.hollow === TEA) {
    marble.flight = undefined;
    marble.where = 'tea';
    board.ends = 0;
    events.push({ what: 'plops' });
    return;
  }
  const hard = clamp(0.25 + 0.4 * flight.high, 0, 1);
  events.push({ what: flight.hollow < 0 || n % 3 ? 'clacks' : 'knocks', hard });
  if (flight.bounces > 0 && flight.hollow >= 0) {
    fly(marble, flight.toX, flight.toY, flight.hollow, 0.55 * flight.seconds, 0.24 * flight.high, 0, flight.bounces - 1);
    return;
  }
  marble.flight = undefined;
  if (flight.hollow < 0) return enterGroove(board, marble, Math.atan2(marble.y, marble.x), 6.4);
  marble.where = 'hollow';
  marble.hollow = flight.hollow;
  const [dx, dy] = [flight.toX - flight.x, flight.toY - flight.y];
  marble.rockX.speed = clamp(2.4 * dx, -3, 3) * hard;
  marble.rockY.speed = clamp(2.4 * dy, -3, 3) * hard;
  for (const other of marbles) {
    if (other.where !== 'hollow' || Math.hypot(other.x - marble.x, other.y - marble.y) > 1.2 || other === marble) continue;
    other.rockX.speed += 1.2 * hard * (other.x - marble.x);
    other.rockY.speed += 1.2 * hard * (other.y - marble.y);
  }
}

export function stepFlight(board: Board, marble: Marble, n: number, dt: number) {
  'worklet';
  const { flight } = marble;
  if (!flight) return;
  if (flight.wait > 0) {
    flight.wait -= dt;
    return;
  }
  flight.far = Math.min(1, flight.far + dt / flight.seconds);
  const t = flight.far;
  place(marble, flight.x + (flight.toX - flight.x) * t, flight.y + (flight.toY - flight.y) * t);
  marble.up = Math.max(4 * flight.high * t * (1 - t), marble.up * (1 - t));
  if (t === 1) land(board, marble, n);
}

/** Over the groove, into the tea. */
export function flyToTea(marble: Marble) {
  'worklet';
  fly(marble, CUP_AT.x, CUP_AT.y, TEA, 0.62, 1.5);
}

/** Like a cupboard falling downstairs: all of them leap back, one after the other, each into a hollow of its own. */
export function spill(board: Board) {
  'worklet';
  const { marbles, events, tiltX, tiltY } = board;
  board.tipped = 0;
  board.hand = undefined;
  events.push({ what: 'tips' });
  const isTaken = (hollow: number) => marbles.some((one) => one.hollow === hollow);
  const free = HOLLOWS.map((_, n) => n).filter((n) => n !== MIDDLE && !isTaken(n));
  const towards = ({ x, y }: { x: number; y: number }) => x * tiltX.at + y * tiltY.at;
  const hollows = free.sort((a, b) => towards(HOLLOWS[b]) - towards(HOLLOWS[a]));
  // The middle one stays free, as at the beginning; if somebody lies there, it moves over.
  const lies = marbles.find(({ hollow }) => hollow === MIDDLE);
  if (lies) flyTo(lies, hollows.shift() ?? 0, 0.7, 2, 0.3, 1);
  const order = marbles.filter(({ where }) => where === 'groove').sort((a, b) => towards(b) - towards(a));
  order.forEach((marble, n) => {
    if (hollows[n] === undefined) return;
    const own = hash01(7 * n + 3);
    flyTo(marble, hollows[n], 0.5 + 0.34 * own, 1.5 + 1.9 * own, 0.035 * n + 0.12 * hash01(n), own > 0.4 ? 2 : 1);
  });
}

/** All are home: a leap goes through them, from the middle outwards. */
export function leapForJoy({ marbles, still }: Board) {
  'worklet';
  if (still) return;
  for (const marble of marbles) {
    if (marble.where !== 'hollow') continue;
    const far = Math.hypot(marble.x, marble.y);
    flyTo(marble, marble.hollow, 0.5, 1.4 - 0.15 * far, 0.16 * far, 1);
  }
}
