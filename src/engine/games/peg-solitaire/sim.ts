import { approach, swing, turnBetween } from '@/kit/numbers/motion';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { callHome, fly, flyTo, flyToTea, leapForJoy, leave, nearestWaiting, place, spill, stepFlight } from './flights';
import { stepGroove } from './groove';
import { HOLLOWS, hollowAt, NEAR_CUP, TOP, TURNED } from './hollows';
import { BOARD, DISC, MARBLE } from './looks';
import { type Board, GROOVE, type Marble } from './world';

const STEP = 1 / 120;
/** Tipped so far, all marbles leap out of the groove. */
const SPILLS = 0.62;
/** Whoever comes to the gate no faster than this falls into it, in radians a second. */
const GATE_SPEED = 3.2;
/** So far a finger may slip, and it still was a tap. */
const TAP = 0.2;
const QUARTER = Math.PI / 2;
/** Seconds until the noise of the tipped board is over, and until the tea is still. */
const NOISE = 3;
const STILL = 1.8;

export function marbleIn({ marbles }: Board, hollow: number) {
  'worklet';
  for (let n = 0; n < marbles.length; n++) if (marbles[n].hollow === hollow && marbles[n].where === 'hollow') return n;
  return -1;
}

export function leftOn({ marbles }: Board) {
  'worklet';
  let left = 0;
  for (const { hollow, flight } of marbles) if (hollow >= 0 || (flight && flight.hollow >= 0)) left++;
  return left;
}

/** Whether somebody can hop over that hollow into the one behind: over a neighbour, or backwards over nobody. */
function isFree(board: Board, over: number, to: number) {
  'worklet';
  if (over < 0 || to < 0 || board.marbles.some(({ hollow, flight }) => hollow === to || flight?.hollow === to)) return false;
  return board.kind === 'back' ? marbleIn(board, over) < 0 && nearestWaiting(board, over) >= 0 : marbleIn(board, over) >= 0;
}

/** `far` of the way is done already, and so high it still leaps. */
function hop(board: Board, marble: Marble, from: number, over: number, to: number, seconds: number, high: number) {
  'worklet';
  const [dx, dy] = [HOLLOWS[to].x - HOLLOWS[from].x, HOLLOWS[to].y - HOLLOWS[from].y];
  const below = board.marbles[marbleIn(board, over)];
  flyTo(marble, to, seconds, high);
  if (below) leave(below, dy / 2, -dx / 2);
  else callHome(board, over);
  board.events.push({ what: 'hops', from, to });
}

/** The last one goes over the groove, if it is near enough to the cup. */
function canDrop(board: Board, hollow: number) {
  'worklet';
  return board.kind === 'tea' && hollow === NEAR_CUP && leftOn(board) === 1;
}

function pick(board: Board, hollow: number) {
  'worklet';
  board.picked = hollow;
  board.events.push(hollow < 0 ? { what: 'picked' } : { what: 'picked', hollow });
}

/** A tap chooses a marble, or sends the one that was chosen there. */
export function choose(board: Board, hollow: number) {
  'worklet';
  const { picked, marbles } = board;
  const chosen = marbles[marbleIn(board, picked)];
  pick(board, hollow === picked || marbleIn(board, hollow) < 0 ? -1 : hollow);
  if (!chosen || hollow === picked || marbleIn(board, hollow) >= 0) return;
  const [from, to] = [HOLLOWS[picked], HOLLOWS[hollow]];
  const over = hollowAt((from.x + to.x) / 2, (from.y + to.y) / 2);
  if (Math.abs(from.x - to.x) + Math.abs(from.y - to.y) === 2 && isFree(board, over, hollow))
    hop(board, chosen, picked, over, hollow, 0.4, 0.9);
  else board.events.push({ what: 'strains' });
}

/** A quarter turn of the middle, for whoever does not do it by hand. */
export function turn(board: Board, way: 1 | -1) {
  'worklet';
  for (const marble of board.marbles)
    if (marble.hollow >= 0) marble.hollow = way > 0 ? TURNED[marble.hollow] : TURNED.indexOf(marble.hollow);
  board.quarters += way;
  board.disc.at -= way;
  board.events.push({ what: 'turned', way });
}

/** Throws one of the others through the gate. */
export function throwIn(board: Board) {
  'worklet';
  const next = nearestWaiting(board, TOP);
  if (next < 0 || board.kind !== 'gate' || marbleIn(board, TOP) >= 0) return;
  flyTo(board.marbles[next], TOP, 0.7, 1.2);
  board.events.push({ what: 'gate' });
}

export function drop(board: Board) {
  'worklet';
  if (canDrop(board, NEAR_CUP)) flyToTea(board.marbles[marbleIn(board, NEAR_CUP)]);
}

/** Lets the marbles fly to where they lie after a step back. */
export function lay(board: Board, on: readonly number[], rosy: number) {
  'worklet';
  const { marbles } = board;
  board.hand = undefined;
  board.last = undefined;
  board.ends = undefined;
  if (board.picked >= 0) pick(board, -1);
  const at = marbles.map(({ hollow, flight }) => flight?.hollow ?? hollow);
  if (board.kind === 'disc') {
    // The middle turns back.
    for (const way of [1, -1] as const) {
      const turned = at.map((hollow) => (hollow < 0 ? hollow : way > 0 ? TURNED[hollow] : TURNED.indexOf(hollow)));
      const same = on.every((hollow) => turned.includes(hollow)) && !on.every((hollow) => at.includes(hollow));
      if (!same) continue;
      turn(board, way);
      board.events.pop();
      return;
    }
  }
  // Where the rosy one belongs, nobody else can stay, and it can't stay anywhere else.
  const isWrong = (n: number) => rosy >= 0 && at[n] >= 0 && marbles[n].rosy !== (at[n] === rosy);
  const spare = marbles.map((_, n) => n).filter((n) => at[n] >= 0 && (!on.includes(at[n]) || isWrong(n)));
  const missing = on.filter((hollow) => !at.some((lies, n) => lies === hollow && !spare.includes(n)));
  missing.forEach((hollow, n) => {
    const { x, y } = HOLLOWS[hollow];
    // Whoever hopped goes back the whole way; the other one comes out of the groove.
    let next = marbles.findIndex((one) => one.rosy && hollow === rosy);
    if (next < 0)
      for (const other of spare) {
        const farther =
          next < 0 || Math.hypot(marbles[other].x - x, marbles[other].y - y) > Math.hypot(marbles[next].x - x, marbles[next].y - y);
        if (!marbles[other].rosy && farther) next = other;
      }
    if (next < 0) next = marbles.findIndex(({ where, rosy }) => where === 'tea' && !rosy);
    if (next < 0) next = nearestWaiting(board, hollow);
    if (next < 0) return;
    if (spare.includes(next)) spare.splice(spare.indexOf(next), 1);
    flyTo(marbles[next], hollow, 0.42, 1.1, 0.08 * n);
  });
  for (const n of spare) leave(marbles[n], 0, 1);
}

function touch(board: Board, finger: number, px: number, py: number) {
  'worklet';
  const { marbles, events, hand, tipped, kind } = board;
  if (hand || tipped !== undefined || board.ends !== undefined) return;
  const [x, y] = [(px - board.place.x) / board.place.unit, (py - board.place.y) / board.place.unit];
  const out = Math.hypot(x, y);
  if (out > BOARD.radius + 0.5) return;
  let marble = -1;
  let least = 0.56;
  for (let n = 0; n < marbles.length; n++) {
    const { where, flight } = marbles[n];
    // A quick hand takes one that has not quite landed.
    const lands = flight && flight.hollow >= 0 && !flight.wait ? HOLLOWS[flight.hollow] : undefined;
    const away = Math.hypot((lands?.x ?? marbles[n].x) - x, (lands?.y ?? marbles[n].y) - y);
    const reaches = board.last === undefined && (where === 'groove' ? kind === 'gate' : where === 'hollow' || lands);
    // In the groove there is nothing else to take hold of.
    const far = where === 'groove' ? 0.5 * away : away;
    if (!reaches || far >= least) continue;
    least = far;
    marble = n;
  }
  const turns = marble < 0 && kind === 'disc' && board.last === undefined && out < DISC.radius ? board.disc.at : undefined;
  const start = { fromX: x, fromY: y, x, y, wasX: x, wasY: y, speedX: 0, speedY: 0 };
  board.hand = { finger, marble, ...start, turns, angle: Math.atan2(y, x), over: -1, to: -1, far: 0, strained: false };
  const taken = marbles[marble];
  if (!taken) return;
  if (taken.flight) taken.hollow = taken.flight.hollow;
  taken.flight = undefined;
  if (taken.where === 'groove') taken.thrown = true;
  else taken.where = 'held';
  events.push({ what: 'touch' });
}

function follow({ hand, place: { x, y, unit }, events }: Board, finger: number, px: number, py: number) {
  'worklet';
  if (hand?.finger !== finger) return;
  hand.x = (px - x) / unit;
  hand.y = (py - y) / unit;
  if (hand.turns === undefined || Math.hypot(hand.x, hand.y) < 0.3) return;
  const angle = Math.atan2(hand.y, hand.x);
  const before = Math.round(4 * hand.turns);
  hand.turns += turnBetween(hand.angle, angle) / QUARTER;
  hand.angle = angle;
  if (Math.round(4 * hand.turns) !== before) events.push({ what: 'ratchet' });
}

/** Where the finger leads a marble: over which hollow, and into which one behind, if that is free. */
function aim(board: Board, hollow: number) {
  'worklet';
  const { hand } = board;
  if (!hand) return;
  const [dx, dy] = [hand.x - hand.fromX, hand.y - hand.fromY];
  const isAcross = Math.abs(dx) > Math.abs(dy);
  const [sx, sy] = isAcross ? [Math.sign(dx), 0] : [0, Math.sign(dy)];
  const { x, y } = HOLLOWS[hollow];
  const behind = hollowAt(x + 2 * sx, y + 2 * sy);
  hand.over = hollowAt(x + sx, y + sy);
  hand.to = (sx || sy) && isFree(board, hand.over, behind) ? behind : -1;
}

function release(board: Board, finger: number) {
  'worklet';
  const { hand, marbles, events } = board;
  if (hand?.finger !== finger) return;
  board.hand = undefined;
  const tapped = Math.hypot(hand.x - hand.fromX, hand.y - hand.fromY) < TAP;
  const marble = marbles[hand.marble];
  if (!marble) {
    const hollow = hollowAt(Math.round(hand.fromX), Math.round(hand.fromY));
    if (tapped && board.picked >= 0 && hollow >= 0) choose(board, hollow);
    for (let left = Math.round(hand.turns ?? 0); left; left -= Math.sign(left)) turn(board, left > 0 ? 1 : -1);
    // a short, quick push is enough: it goes over by itself
    const pushed = Math.hypot(hand.x - hand.fromX, hand.y - hand.fromY) > 1;
    if (pushed && board.tipped === undefined && board.last !== undefined && board.last > 0.6) spill(board);
    return;
  }
  if (marble.where === 'groove') {
    // thrown along the groove
    marble.speed = clamp((marble.x * hand.speedY - marble.y * hand.speedX) / BOARD.groove ** 2, -9, 9);
    return;
  }
  const { hollow } = marble;
  if (tapped) {
    marble.where = 'hollow';
    choose(board, hollow);
    return;
  }
  if (board.picked >= 0) pick(board, -1);
  if (canDrop(board, hollow) && hand.fromY - hand.y + 0.6 * (hand.x - hand.fromX) > 0.5) return flyToTea(marble);
  if (hand.far < 0.3) aim(board, hollow);
  const from = HOLLOWS[hollow];
  const to = HOLLOWS[hand.to];
  const [dx, dy] = to ? [(to.x - from.x) / 2, (to.y - from.y) / 2] : [0, 0];
  const speed = hand.speedX * dx + hand.speedY * dy;
  const pull = (hand.x - hand.fromX) * dx + (hand.y - hand.fromY) * dy;
  // let go beside its way, it was not meant
  const aside = Math.abs((hand.x - hand.fromX) * dy - (hand.y - hand.fromY) * dx);
  // past the top it falls on by itself, and so it does with enough speed
  if (!to || aside > 0.8 * Math.abs(pull) || Math.max(pull, hand.far + 0.12 * speed) < 1) {
    fly(marble, from.x, from.y, hollow, 0.1 + 0.14 * hand.far, 0.12);
    if (hand.far > 0.4) events.push({ what: 'rolls back' });
    return;
  }
  hop(board, marble, hollow, hand.over, hand.to, clamp(0.34 - 0.02 * speed, 0.16, 0.34) * (2.2 - hand.far), hand.far < 1 ? 0.85 : 0.22);
}

/** The finger leads it: up over a neighbour, if the hollow behind is free; else it only leans against what is in its way. */
function lead(board: Board, marble: Marble, dt: number) {
  'worklet';
  const { hand, marbles, events } = board;
  if (!hand) return;
  const from = HOLLOWS[marble.hollow];
  const [dx, dy] = [hand.x - hand.fromX, hand.y - hand.fromY];
  const isAcross = Math.abs(dx) > Math.abs(dy);
  const [sx, sy] = isAcross ? [Math.sign(dx), 0] : [0, Math.sign(dy)];
  const pull = Math.abs(isAcross ? dx : dy);
  if (canDrop(board, marble.hollow) && Math.hypot(dx, dy) > TAP) {
    // It already looks over the rim.
    const reach = (0.7 * (1 - Math.exp(-1.4 * Math.hypot(dx, dy)))) / Math.hypot(dx, dy);
    place(marble, from.x + reach * dx, from.y + reach * dy);
    marble.up = 0.4 * reach;
    return;
  }
  if (hand.far < 0.3) aim(board, marble.hollow);
  const to = HOLLOWS[hand.to];
  const reach = 0.2 * (1 - Math.exp(-3 * pull));
  const [wx, wy] = to ? [(to.x - from.x) / 2, (to.y - from.y) / 2] : [sx, sy];
  // back the way it came, if the finger turns round
  const along = to ? clamp(dx * wx + dy * wy, 0, 2) : reach;
  hand.far += (along - hand.far) * Math.min(1, 26 * dt);
  const aside = to ? 0.12 * Math.sin((Math.PI * hand.far) / 2) * clamp(dx * wy - dy * wx, -1, 1) : 0;
  place(marble, from.x + wx * hand.far + wy * aside, from.y + wy * hand.far - wx * aside);
  const below = marbles[marbleIn(board, hand.over)];
  // glass rolls over glass
  const apart = 2 * MARBLE.radius;
  const over = Math.abs(hand.far - 1);
  const climbs = below ? Math.sqrt(Math.max(0, apart * apart - over * over)) : 0.3 * Math.sin((Math.PI * hand.far) / 2);
  marble.up = to ? Math.max(0.16 * smoothstep(0, 0.2, hand.far), climbs) : 0.05 * smoothstep(0, 0.3, pull);
  if (to && below) {
    below.rockX.speed += wx * (hand.far - 1) * -9 * dt * (over < apart ? 1 : 0);
    below.rockY.speed += wy * (hand.far - 1) * -9 * dt * (over < apart ? 1 : 0);
  }
  if (to || pull < 0.45 || hand.strained) return;
  hand.strained = true;
  events.push({ what: 'strains' });
  if (!below) return;
  // there is no room behind: both rattle
  events.push({ what: 'clacks', hard: 0.2 });
  below.rockX.speed += 2.6 * sx;
  below.rockY.speed += 2.6 * sy;
}

/** The gate takes whoever arrives slowly, if the hollow behind it is free. */
function watchGate(board: Board, marble: Marble) {
  'worklet';
  const isThere = Math.abs(marble.angle + QUARTER) < 0.1;
  if (!marble.thrown || !isThere || Math.abs(marble.speed) > GATE_SPEED || marbleIn(board, TOP) >= 0 || board.last !== undefined) return;
  if (board.marbles[board.hand?.marble ?? -1] === marble) board.hand = undefined; // led there by hand
  flyTo(marble, TOP, 0.3, 0.1);
  board.events.push({ what: 'gate' });
}

function stepMarble(board: Board, marble: Marble, n: number, dt: number) {
  'worklet';
  const { hand, tiltX, tiltY, disc } = board;
  if (marble.where === 'held') lead(board, marble, dt);
  else if (marble.where === 'flies') stepFlight(board, marble, n, dt);
  else if (marble.where === 'groove') {
    if (hand?.marble === n) marble.angle = Math.atan2(hand.y, hand.x);
    watchGate(board, marble);
    if (marble.where === 'groove') place(marble, BOARD.groove * Math.cos(marble.angle), BOARD.groove * Math.sin(marble.angle));
  } else if (marble.where === 'hollow') {
    let { x, y } = HOLLOWS[marble.hollow];
    if (disc.at && Math.hypot(x, y) < DISC.radius) {
      const [c, s] = [Math.cos(QUARTER * disc.at), Math.sin(QUARTER * disc.at)];
      [x, y] = [x * c - y * s, x * s + y * c];
    }
    swing(marble.rockX, 0.2 * tiltX.at, dt, 21, 0.2);
    swing(marble.rockY, 0.2 * tiltY.at, dt, 21, 0.2);
    place(marble, x + clamp(marble.rockX.at, -0.12, 0.12), y + clamp(marble.rockY.at, -0.12, 0.12));
    marble.up = approach(marble.up, board.picked === marble.hollow ? 0.3 : 0, dt, 0.06);
  }
}

/** What comes after the last hop: the board asks to be tipped, the tea grows still, or all leap for joy. */
function end(board: Board, dt: number) {
  'worklet';
  const { marbles, tiltX, tiltY, events, kind } = board;
  if (board.tipped !== undefined) {
    const before = board.tipped;
    board.tipped += dt;
    if (before < NOISE && board.tipped >= NOISE) events.push({ what: 'over' });
  } else if (board.ends !== undefined) {
    const before = board.ends;
    board.ends += dt;
    if (before < STILL && board.ends >= STILL) events.push({ what: 'over' });
  } else if (board.last !== undefined) {
    board.last += dt;
    if (board.last > 0.6 && Math.hypot(tiltX.at, tiltY.at) > SPILLS) spill(board);
  } else if (!marbles.some(({ where }) => where === 'flies' || where === 'held')) {
    if (kind === 'back' && !marbles.some(({ where }) => where === 'groove')) {
      board.ends = 0;
      leapForJoy(board);
    } else if (kind !== 'back' && kind !== 'tea' && leftOn(board) === 1) {
      board.last = 0;
      events.push({ what: 'last' });
    }
  }
}

function stepOnce(board: Board, dt: number) {
  'worklet';
  const { hand, marbles, tiltX, tiltY, disc } = board;
  if (hand) {
    hand.speedX += ((hand.x - hand.wasX) / dt - hand.speedX) * Math.min(1, 20 * dt);
    hand.speedY += ((hand.y - hand.wasY) / dt - hand.speedY) * Math.min(1, 20 * dt);
    hand.wasX = hand.x;
    hand.wasY = hand.y;
  }
  // a hand beside the marbles tips the board; once one is left, as far as it likes
  const tips = hand && hand.marble < 0 && hand.turns === undefined;
  const [most, long] = board.last === undefined ? [0.3, 3.4] : [1, 2];
  const lean = (way: number) => most * clamp(way / long, -1, 1);
  // with one left it rocks by itself, so that one sees that it can be tipped
  const asks =
    !board.still && board.last !== undefined && board.tipped === undefined && board.last > 1 && board.last < 3
      ? 0.16 * Math.sin(2 * Math.PI * board.last)
      : 0;
  swing(tiltX, tips ? lean(hand.x - hand.fromX) : asks, dt, 11, 0.7);
  swing(tiltY, tips ? lean(hand.y - hand.fromY) : 0, dt, 11, 0.7);
  if (hand?.turns !== undefined) disc.at = approach(disc.at, hand.turns, dt, 0.02);
  else swing(disc, 0, dt, 16, 0.6);
  for (let n = 0; n < marbles.length; n++) stepMarble(board, marbles[n], n, dt);
  stepGroove(board, dt);
  end(board, dt);
}

export function stepBoard(board: Board, dt: number) {
  'worklet';
  board.seconds += dt;
  board.due = Math.min(board.due + dt, 0.1);
  for (; board.due > STEP - 1e-6; board.due -= STEP) stepOnce(board, STEP);
  board.dull = approach(board.dull, board.lost ? 1 : 0, dt, 0.5);
}

/** Tips it over for whoever can't. */
export function tip(board: Board) {
  'worklet';
  if (board.last === undefined || board.tipped !== undefined) return;
  board.tiltX.at = 0.5;
  spill(board);
}

/** Nobody can be left alone any more: the rosy one knows. */
export function grieve(board: Board, lost: boolean) {
  'worklet';
  board.lost = lost;
}

/** The one that was left wears a gold ring from now on. */
export function gild(board: Board) {
  'worklet';
  for (const marble of board.marbles) if (marble.hollow >= 0 || (marble.flight && marble.flight.hollow !== GROOVE)) marble.gold = true;
}

function resting({ hand, marbles, tiltX, tiltY, last, tipped, ends, dull, lost, disc, picked }: Board) {
  'worklet';
  if (hand || tiltX.speed || tiltY.speed || disc.at || dull !== (lost ? 1 : 0)) return false;
  if ((last !== undefined && last < 3.5 && tipped === undefined) || (tipped !== undefined && tipped < NOISE)) return false;
  if (ends !== undefined && ends < STILL) return false;
  return marbles.every(
    ({ where, speed, rockX, rockY, up, hollow }) =>
      where !== 'flies' &&
      (where !== 'groove' || speed === 0) &&
      !rockX.speed &&
      !rockY.speed &&
      (where !== 'hollow' || up === (hollow === picked ? 0.3 : 0)),
  );
}

export const hands = { down: touch, move: follow, up: release, resting };
