import { clamp, lerp } from '@/kit/numbers/random';
import { AWAY, type Beetle, flyTo, flyToBar, lift, newBeetle, SPOTS, stepBeetle } from './beetle';
import { BARS, GAP, growthOf, HOME, LEAN, type Place, STEEP, stemAt, tallestOf, WIDE } from './layout';
import { asksIn, songIn, TICKLISH } from './rounds';

export type Kept = {
  round: number;
  /** How many gardens the ladybird has seen. */
  spots: number;
  strikes: number[];
  /** The bars over which each ball hops, or none; and whether it has hopped in this round. */
  ways: number[][];
  been: boolean[];
  beats: number[];
  /** Seconds from beat to beat. */
  beat: number;
  /** How many notes of the tune are played, or how often somebody was tickled. */
  done: number;
  does: 'plays' | 'waits' | 'blooms';
  /** What is left of each garden: a bunch from the bars that were played most. */
  vases: number[][];
};

export const FIRST: Kept = {
  round: 0,
  spots: 0,
  strikes: BARS.map(() => 0),
  ways: HOME.map(() => []),
  been: HOME.map(() => false),
  beats: HOME.map(() => 1),
  beat: 0.5,
  done: 0,
  does: 'plays',
  vases: [],
};

export type MarimbaEvent =
  /** `round`: 1 in the middle of the bar, 0 at its dry ends. */
  | { what: 'note'; at: number; loud: number; round: number; kept?: Partial<Kept> }
  /** A ball lands in so many seconds. */
  | { what: 'lands'; at: number; loud: number; round: number; after: number }
  | { what: 'hops' | 'caught'; kept: Partial<Kept> }
  | { what: 'floor'; loud: number }
  | { what: 'flies' }
  | { what: 'done'; kept: Partial<Kept> }
  /** All balls are caught: one beat is missing, and it is the player's. */
  | { what: 'waits' | 'last' | 'again'; kept: Partial<Kept> }
  /** The last rose is open, and somebody sits in it. */
  | { what: 'through' };

export type Bar = { loud: number; rung: number; place: number; round: number; strikes: number };

export type Ball = {
  is: 'home' | 'held' | 'hops';
  /** On the screen, in the instrument's points, and how high above the wood or the floor. */
  x: number;
  y: number;
  up: number;
  speed: number;
  spin: number;
  /** The bars that it visits, to the end and back; how many beats each hop takes. */
  way: number[];
  step: number;
  beats: number;
  been: boolean;
  /** The hop: from where, and how far along. On the floor there are some more, ever lower. */
  from: { x: number; y: number; up: number };
  q: number;
  lasts: number;
  bounces: number;
  told: boolean;
};

type Finger = {
  id: number;
  /** The bar under it, or the ball in it; -1 for none. */
  at: number;
  ball: number;
  place: number;
  next: number;
  x: number;
  y: number;
  when: number;
  /** How far it has moved in all, and how quickly it moves. */
  moved: number;
  vx: number;
  vy: number;
  fromFloor: boolean;
};

export type Marimba = {
  place: Place;
  still: boolean;
  round: number;
  spots: number;
  done: number;
  bars: Bar[];
  balls: Ball[];
  beetle: Beetle;
  fingers: Finger[];
  beat: number;
  time: number;
  /** Seconds since a hand was there. */
  idle: number;
  /** The last bars that a hand struck, and how many strokes ago the last ball came. */
  phrase: number[];
  fresh: number;
  lastAt: number;
  tickles: number;
  /** Seconds for which the bars have waited for the last beat, or since it; -1 for neither. */
  waits: number;
  bloom: number;
  /** How tall the roses are, and whether they go back into the wood. */
  growth: number[];
  closes: boolean;
  vases: number[][];
  events: MarimbaEvent[];
};

export const BLOOMS = 4.2;
/** So many vases stand on the shelf; then the oldest bunch makes room. */
export const VASES = 5;
/** Seconds after which roses and waiting bars hold still. */
export const CALM = 14;
const LANES = [26, -22, 70];
/** From the farthest to the nearest: no ball is drawn through another. */
export const BY_LANE = [2, 0, 1];
/** Seconds from one stroke of a roll to the next. */
const ROLL = 0.075;
/** After so many strokes a ball has understood. */
const UNDERSTANDS = 5;
const TICKLED = 6;
/** So long before it lands, a ball says so: its note must be in time. */
const AHEAD = 0.08;

const ballAtHome = (at: number): Ball => ({
  is: 'home',
  ...HOME[at],
  up: 0,
  speed: 0,
  spin: 0.4 * HOME[at].x,
  way: [],
  step: 0,
  beats: 1,
  been: false,
  from: { ...HOME[at], up: 0 },
  q: 1,
  lasts: 1,
  bounces: 0,
  told: false,
});

/** Where the ladybird waits, or -1. */
const seatIn = (round: number, done: number) => {
  'worklet';
  const asks = asksIn(round);
  if (asks === 'tune') return songIn(round).bars[done] ?? -1;
  return asks === 'roll' ? (TICKLISH[done] ?? -1) : -1;
};

function landsNext(marimba: Marimba, falls: number) {
  'worklet';
  const { beat, time } = marimba;
  const left = beat - (time % beat);
  return left < falls ? left + beat : left;
}

function hop(ball: Ball, seconds: number) {
  'worklet';
  ball.from = { x: ball.x, y: ball.y, up: ball.up };
  ball.q = 0;
  ball.lasts = seconds;
  ball.told = false;
}

const bandOf = ({ balls }: Marimba): Partial<Kept> => {
  'worklet';
  return {
    ways: balls.map(({ is, way }) => (is === 'home' ? [] : way)),
    beats: balls.map(({ beats }) => beats),
    been: balls.map(({ been }) => been),
  };
};

function sendOver(marimba: Marimba, at: number, way: number[], beats: number) {
  'worklet';
  const ball = marimba.balls[at];
  const falls = ball.is === 'home' ? 0.42 : 0.24;
  Object.assign(ball, { is: 'hops', way, step: 0, beats, been: true });
  hop(ball, landsNext(marimba, falls));
  if (marimba.waits >= 0) flyTo(marimba.beetle, AWAY);
  marimba.waits = -1;
  marimba.events.push({ what: 'hops', kept: { ...bandOf(marimba), does: 'plays' } });
}

/** The next ball that has not been up in this round comes by itself. */
function wakeBall(marimba: Marimba, way: number[]) {
  'worklet';
  const at = marimba.balls.findIndex(({ is, been }) => is === 'home' && !been);
  marimba.fresh = 0;
  if (at >= 0) sendOver(marimba, at, way, 1);
}

/** She sits on a ball that wants to be thrown, or has gone. */
function sitOnBall({ balls, beetle, still }: Marimba) {
  'worklet';
  const next = balls.find(({ is, been }) => is === 'home' && !been);
  flyTo(beetle, next ? { x: next.x + 2, y: next.y - 33 } : AWAY);
  if (still) stepBeetle(beetle, 9, true);
}

function sitInRose({ growth, beetle }: Marimba) {
  'worklet';
  const at = tallestOf(growth);
  const rose = stemAt(at, growth[at], 0.98);
  flyTo(beetle, { x: rose.x + 15, y: rose.y - 17 }); // on its rim, not on its heart
}

export function newMarimba(kept: Kept, place: Place, still: boolean): Marimba {
  const { round, spots, strikes, ways, been, beats, beat, done, does, vases } = kept;
  const marimba: Marimba = {
    place,
    still,
    round,
    spots,
    done,
    bars: BARS.map((_, at) => ({ loud: 0, rung: 9, place: 0, round: 1, strikes: strikes[at] ?? 0 })),
    balls: HOME.map((_, at) => ({ ...ballAtHome(at), been: been[at] ?? false })),
    beetle: newBeetle(does === 'plays' ? seatIn(round, done) : does === 'waits' ? tallestOf(strikes) : -1),
    fingers: [],
    beat,
    time: 0,
    idle: 0,
    phrase: [],
    fresh: 0,
    lastAt: -9,
    tickles: 0,
    waits: does === 'waits' ? 0 : -1,
    bloom: does === 'blooms' ? BLOOMS : -1,
    growth: growthOf(strikes),
    closes: false,
    vases: vases.slice(-VASES),
    events: [],
  };
  if (does === 'plays') {
    ways.forEach((way, at) => {
      const known = way.filter((bar) => BARS[bar]);
      if (known.length > 0 && at < HOME.length) sendOver(marimba, at, known, beats[at] ?? 1);
    });
    marimba.events = [];
  }
  if (does === 'plays' && asksIn(round) === 'throw') sitOnBall(marimba);
  if (does === 'blooms') sitInRose(marimba);
  return marimba;
}

/** The bar under a place, or -1. */
export function barAt(x: number, y: number) {
  'worklet';
  const at = Math.round(x / GAP + 3.5);
  if (at < 0 || at >= BARS.length || Math.abs(x - BARS[at].x) > WIDE / 2 + 3) return -1;
  return Math.abs(y) < BARS[at].long * LEAN + 8 ? at : -1;
}

function rings(marimba: Marimba, at: number, place: number, loud: number) {
  'worklet';
  const bar = marimba.bars[at];
  const round = 1 - clamp(Math.abs(place), 0, 1) ** 2;
  Object.assign(bar, { loud, rung: 0, place, round });
  if (marimba.bloom < 0) bar.strikes++;
  return round;
}

/** The hum of its pipe runs over the floor: what lies there jumps, most of all what lies near. */
function hum({ balls, still }: Marimba, at: number, loud: number) {
  'worklet';
  if (still) return;
  for (const ball of balls)
    if (ball.is === 'home' && ball.q >= 1 && ball.up === 0) ball.speed = (95 * loud) / (1 + Math.abs(ball.x - BARS[at].x) / 130);
}

/** What a stroke of a hand means to whoever listens. */
function understood(marimba: Marimba, at: number, quick: boolean) {
  'worklet';
  const { round, beetle, phrase, balls } = marimba;
  const asks = asksIn(round);
  if (phrase[phrase.length - 1] !== at) phrase.push(at);
  if (phrase.length > 3) phrase.shift();
  marimba.fresh++;
  if (asks === 'listen') {
    if (marimba.fresh >= UNDERSTANDS && phrase.length > 1) wakeBall(marimba, [...phrase]);
    return;
  }
  if (beetle.at !== at) return;
  if (asks === 'roll') {
    marimba.tickles = quick ? marimba.tickles + 1 : 1;
    if (marimba.tickles < TICKLED) return lift(beetle, 0.6);
    marimba.tickles = 0;
  }
  const { bars, phrases } = songIn(round);
  marimba.done++;
  const next = seatIn(round, marimba.done);
  if (next < 0) flyTo(beetle, AWAY);
  else flyToBar(beetle, next);
  marimba.events.push({ what: 'flies' }, { what: 'done', kept: { done: marimba.done } });
  if (asks === 'roll') return wakeBall(marimba, [at, (at + 3) % BARS.length]);
  // Each phrase gets company: its first note and its last. With the tune all of them have come.
  const ends = phrases.indexOf(marimba.done);
  if (ends > 0) wakeBall(marimba, [bars[phrases[ends - 1]], at]);
  if (next < 0) {
    const left = balls.filter(({ is, been }) => is === 'home' && !been).length;
    for (let n = 0; n < left; n++) wakeBall(marimba, [bars[0], bars[Math.floor(bars.length / (n + 2))]]);
  }
}

/** They go by how I play, as long as none of them has begun. */
function learnBeat(marimba: Marimba) {
  'worklet';
  const gap = marimba.time - marimba.lastAt;
  marimba.lastAt = marimba.time;
  if (gap > 1.4 || gap < 0.12 || marimba.balls.some(({ is }) => is === 'hops')) return;
  const beat = gap < 0.36 ? 2 * gap : gap > 0.72 ? gap / 2 : gap;
  marimba.beat = clamp(lerp(marimba.beat, beat, 0.4), 0.38, 0.68);
}

function lastBeat(marimba: Marimba, at: number) {
  'worklet';
  marimba.waits = -1;
  marimba.bloom = 0;
  marimba.growth = growthOf(marimba.bars.map(({ strikes }) => strikes));
  const strikes = marimba.bars.map((bar) => bar.strikes);
  marimba.events.push({ what: 'last', kept: { does: 'blooms', strikes, spots: Math.min(SPOTS.length, marimba.spots + 1) } });
  hum(marimba, at, 1);
  lift(marimba.beetle, 1);
}

/** A hand strikes. `place` is how far down the bar, from -1 to 1. */
export function strike(marimba: Marimba, at: number, place: number, loud: number) {
  'worklet';
  const quick = marimba.bars[at].rung < 0.32;
  learnBeat(marimba);
  const round = rings(marimba, at, place, loud);
  hum(marimba, at, loud * round);
  marimba.idle = 0;
  const strikes = marimba.bars.map((bar) => bar.strikes);
  marimba.events.push({ what: 'note', at, loud, round, kept: marimba.bloom < 0 ? { strikes, beat: marimba.beat } : undefined });
  if (marimba.waits >= 0) lastBeat(marimba, at);
  else if (marimba.bloom < 0) understood(marimba, at, quick);
  else if (!marimba.closes && marimba.bloom < BLOOMS) marimba.bloom += 0.25; // a hand that can't wait
}

/** The ball under a finger, or -1: also one in the air, but not while the hand is busy with the bars. */
function ballAt({ balls, bloom, idle }: Marimba, x: number, y: number) {
  'worklet';
  let [best, near] = [-1, 34];
  if (bloom >= 0) return best;
  const catches = idle > 0.9 || balls.every(({ been }) => been);
  balls.forEach((ball, at) => {
    const far = Math.hypot(ball.x - x, ball.y - ball.up * STEEP - 16 - y);
    if ((ball.is === 'home' || (ball.is === 'hops' && catches)) && far < near) [best, near] = [at, far];
  });
  return best;
}

/** It rolls home, in a few hops. */
function goHome(marimba: Marimba, ball: Ball) {
  'worklet';
  ball.is = 'home';
  ball.bounces = marimba.still ? 0 : 3;
  hop(ball, 0.34);
  const { balls } = marimba;
  const caught = balls.every(({ is, been }) => is === 'home' && been);
  marimba.events.push({ what: 'caught', kept: bandOf(marimba) });
  if (!caught || marimba.bloom >= 0 || marimba.waits >= 0) return;
  marimba.waits = 0;
  // She waits on the bar that was played most.
  const strikes = marimba.bars.map((bar) => bar.strikes);
  flyToBar(marimba.beetle, tallestOf(strikes));
  marimba.events.push({ what: 'flies' }, { what: 'waits', kept: { does: 'waits', strikes } });
}

const toInstrument = ({ place }: Marimba, x: number, y: number) => {
  'worklet';
  return { x: (x - place.x) / place.scale, y: (y - place.y) / place.scale };
};

export function touchMarimba(marimba: Marimba, id: number, pointX: number, pointY: number) {
  'worklet';
  const { x, y } = toInstrument(marimba, pointX, pointY);
  const ball = ballAt(marimba, x, y);
  const at = ball < 0 ? barAt(x, y) : -1;
  const place = at < 0 ? 0 : y / (BARS[at].long * LEAN);
  const fromFloor = ball >= 0 && marimba.balls[ball].is === 'home';
  marimba.fingers.push({ id, at, ball, place, next: ROLL, x, y, when: marimba.time, moved: 0, vx: 0, vy: 0, fromFloor });
  marimba.idle = 0;
  if (at >= 0) strike(marimba, at, place, 0.95 - 0.25 * Math.abs(place));
  if (ball >= 0) Object.assign(marimba.balls[ball], { is: 'held', q: 1, speed: 0 });
}

/** A finger that slides plays each bar that it comes to, the quicker the louder. */
export function moveMarimba(marimba: Marimba, id: number, pointX: number, pointY: number) {
  'worklet';
  const finger = marimba.fingers.find((one) => one.id === id);
  if (!finger) return;
  const { x, y } = toInstrument(marimba, pointX, pointY);
  const [dx, dy] = [x - finger.x, y - finger.y];
  const seconds = Math.max(marimba.time - finger.when, 1 / 120);
  finger.vx = lerp(finger.vx, dx / seconds, 0.5);
  finger.vy = lerp(finger.vy, dy / seconds, 0.5);
  finger.moved += Math.hypot(dx, dy);
  Object.assign(finger, { x, y, when: marimba.time });
  if (finger.ball >= 0) {
    if (finger.moved < 9) return;
    const ball = marimba.balls[finger.ball];
    ball.spin += 3 * dx;
    ball.x = x;
    ball.up = 26;
    ball.y = y + 16 + ball.up * STEEP;
    return;
  }
  const at = barAt(x, y);
  if (at < 0 || at === finger.at) return;
  finger.at = at;
  finger.place = y / (BARS[at].long * LEAN);
  strike(marimba, at, finger.place, clamp(0.3 + Math.abs(finger.vx) / 1800, 0.3, 0.9));
}

/**
 * A ball that is let go over a bar hops there, in time; a flick to the side sends it on over up to six and back, a flick upwards makes it
 * higher and slower. A tap wakes it, or sends it home.
 */
export function leaveMarimba(marimba: Marimba, id: number) {
  'worklet';
  const finger = marimba.fingers.find((one) => one.id === id);
  if (!finger) return;
  marimba.fingers = marimba.fingers.filter((one) => one !== finger);
  if (finger.ball < 0) return;
  const ball = marimba.balls[finger.ball];
  const { phrase } = marimba;
  if (finger.moved < 14) {
    if (!finger.fromFloor) return goHome(marimba, ball);
    ball.is = 'home';
    if (asksIn(marimba.round) === 'throw' && !ball.been) {
      ball.speed = 150; // it wants more than that
      return;
    }
    return sendOver(marimba, finger.ball, ball.way.length > 0 ? ball.way : phrase.length > 0 ? [...phrase] : [3, 4], ball.beats);
  }
  const first = barAt(ball.x, clamp(ball.y - ball.up * STEEP, -70, 70));
  const stopped = marimba.time - finger.when > 0.09;
  const thrown = ball.y - ball.up * STEEP < 190 || finger.vy < -350;
  if (first < 0 || !thrown) return goHome(marimba, ball);
  const bars = stopped ? 0 : Math.round(finger.vx / 260);
  const way = [first];
  for (let n = 1; n <= Math.min(5, Math.abs(bars)); n++) {
    const next = first + n * Math.sign(bars);
    if (next >= 0 && next < BARS.length) way.push(next);
  }
  sendOver(marimba, finger.ball, way, stopped ? 1 : clamp(1 + Math.round(-finger.vy / 900), 1, 3));
  if (asksIn(marimba.round) === 'throw') sitOnBall(marimba);
}

/** For screen readers and keyboards: a stroke in the middle of a bar, long enough to tickle. */
export function playBar(marimba: Marimba, at: number) {
  'worklet';
  if (asksIn(marimba.round) === 'roll' && marimba.beetle.at === at) {
    marimba.tickles = TICKLED;
    marimba.bars[at].rung = 0;
  }
  strike(marimba, at, 0, 0.85);
}

/** The same for a ball: from the floor over three bars, or home. */
export function callBall(marimba: Marimba, at: number) {
  'worklet';
  const { balls, bloom, phrase, round } = marimba;
  if (bloom >= 0) return;
  if (balls[at].is === 'hops') return goHome(marimba, balls[at]);
  sendOver(marimba, at, phrase.length > 1 ? [...phrase] : [2 * at, 2 * at + 1, 2 * at + 2], 1 + (at % 2));
  if (asksIn(round) === 'throw') sitOnBall(marimba);
}

/** The three bars that were played most, if so many were. */
function bunchOf(bars: readonly Bar[]) {
  'worklet';
  const played = bars.map(({ strikes }, at) => ({ strikes, at })).filter(({ strikes }) => strikes > 0);
  played.sort((a, b) => b.strikes - a.strikes);
  return played.slice(0, 3).map(({ at }) => at);
}

/** The roses go back into the wood, all but a bunch of them, and there is something new to do. */
export function playOn(marimba: Marimba) {
  'worklet';
  if (marimba.bloom < 0 || marimba.closes) return;
  marimba.closes = true;
  marimba.bloom = Math.min(marimba.bloom, BLOOMS);
  marimba.round++;
  marimba.done = 0;
  marimba.fresh = 0;
  marimba.phrase = [];
  if (marimba.spots >= SPOTS.length) marimba.spots = 0; // another one, quite young
  marimba.vases = [...marimba.vases, bunchOf(marimba.bars)].slice(-VASES);
  for (const bar of marimba.bars) bar.strikes = 0;
  for (const ball of marimba.balls) ball.been = false;
  const { round, spots, beetle } = marimba;
  const seat = seatIn(round, 0);
  if (seat >= 0) flyToBar(beetle, seat);
  else if (asksIn(round) === 'throw') sitOnBall(marimba);
  else flyTo(beetle, AWAY);
  const fresh = { strikes: BARS.map(() => 0), done: 0, does: 'plays' as const, vases: marimba.vases };
  marimba.events.push({ what: 'again', kept: { round, spots, ...fresh, ...bandOf(marimba) } });
}

/** Two fingers that stay on one bar make a roll, in turn. */
function roll(marimba: Marimba, dt: number) {
  'worklet';
  for (const finger of marimba.fingers) {
    const { at, place, id } = finger;
    const other = at < 0 ? undefined : marimba.fingers.find((one) => one.at === at && one.id !== id);
    if (!other) continue;
    finger.next -= dt;
    if (finger.next > 0) continue;
    finger.next += 2 * ROLL;
    other.next = finger.next - ROLL;
    strike(marimba, at, place, 0.5 + 0.1 * Math.sin(40 * marimba.time));
  }
}

/** To the end and back: 0 1 2 3 2 1 0 … */
const visited = ({ way, step }: Ball) => {
  'worklet';
  const n = step % Math.max(1, 2 * way.length - 2);
  return way[n < way.length ? n : 2 * way.length - 2 - n];
};

function stepOnFloor(marimba: Marimba, at: number, dt: number) {
  'worklet';
  const ball = marimba.balls[at];
  if (ball.q >= 1) {
    if (ball.speed === 0 && ball.up === 0) return;
    ball.up += ball.speed * dt;
    ball.speed -= 1100 * dt;
    if (ball.up > 0) return;
    ball.up = 0;
    if (ball.speed < -60) marimba.events.push({ what: 'floor', loud: -ball.speed / 900 });
    ball.speed = 0;
    return;
  }
  const { from, bounces } = ball;
  const q = Math.min(1, ball.q + dt / ball.lasts);
  ball.q = q;
  // Most of the way with the first hop; then ever less.
  const to = HOME[at];
  const share = bounces > 0 ? 0.62 : 1;
  ball.spin += 260 * dt * Math.sign(to.x - from.x || 0.4);
  ball.x = lerp(from.x, lerp(from.x, to.x, share), q);
  ball.y = lerp(from.y, lerp(from.y, to.y, bounces === 3 ? 0.94 : share), q);
  ball.up = from.up * (1 - q * q) + 11 * bounces * 4 * q * (1 - q);
  if (q < 1) return;
  ball.up = 0;
  marimba.events.push({ what: 'floor', loud: 0.12 + 0.2 * bounces });
  if (bounces === 0) return;
  ball.bounces--;
  hop(ball, 0.14 + 0.05 * ball.bounces);
}

function stepBall(marimba: Marimba, at: number, dt: number) {
  'worklet';
  const ball = marimba.balls[at];
  if (ball.is === 'held') return;
  if (ball.is === 'home') return stepOnFloor(marimba, at, dt);
  ball.q += dt / ball.lasts;
  const bar = visited(ball);
  const to = { x: BARS[bar].x, y: -LANES[at] * LEAN };
  const q = Math.min(1, ball.q);
  const { from } = ball;
  ball.spin += 190 * dt * Math.sign(to.x - from.x || 0.4);
  const along = marimba.still ? Number(q > 0.5) : q;
  ball.x = lerp(from.x, to.x, along);
  ball.y = lerp(from.y, to.y, along);
  ball.up = marimba.still ? 0 : from.up * (1 - q * q) + 4 * 52 * (ball.lasts / 0.5) ** 1.05 * q * (1 - q);
  const place = -LANES[at] / BARS[bar].long;
  // While a hand plays, the band is softer.
  const loud = marimba.idle < 1.2 ? 0.4 : 0.68;
  const left = (1 - ball.q) * ball.lasts;
  if (!ball.told && left < AHEAD) {
    ball.told = true;
    marimba.events.push({ what: 'lands', at: bar, loud, round: 1 - place * place, after: Math.max(0, left) });
  }
  if (q < 1) return;
  ball.up = 0;
  rings(marimba, bar, place, loud);
  const over = -left;
  ball.step++;
  hop(ball, ball.beats * marimba.beat);
  ball.q = over / ball.lasts;
}

function stepGarden(marimba: Marimba, dt: number) {
  'worklet';
  const { closes } = marimba;
  const before = marimba.bloom;
  marimba.bloom += closes ? -3.4 * dt : dt;
  if (closes) {
    if (marimba.bloom >= 0) return;
    marimba.bloom = -1;
    marimba.closes = false;
    return;
  }
  const comes = BLOOMS - 1.4;
  if (before < comes && marimba.bloom >= comes) {
    sitInRose(marimba);
    marimba.events.push({ what: 'flies' });
  }
  if (before < BLOOMS && marimba.bloom >= BLOOMS) {
    marimba.spots = Math.min(SPOTS.length, marimba.spots + 1);
    marimba.events.push({ what: 'through' });
  }
}

export function stepMarimba(marimba: Marimba, dt: number) {
  'worklet';
  const { balls, beetle, still } = marimba;
  marimba.time += dt;
  const before = marimba.idle;
  marimba.idle += dt;
  for (const bar of marimba.bars) bar.rung += dt;
  roll(marimba, dt);
  for (let at = 0; at < balls.length; at++) stepBall(marimba, at, dt);
  stepBeetle(beetle, dt, still);
  if (marimba.waits >= 0) {
    marimba.waits += dt;
    if (!still && marimba.waits < CALM && Math.floor(marimba.waits / 2) > Math.floor((marimba.waits - dt) / 2)) lift(beetle, 0.5);
  }
  if (marimba.bloom >= 0) return stepGarden(marimba, dt);
  // What wants to be thrown fidgets a little when nobody comes.
  if (asksIn(marimba.round) !== 'throw' || still || Math.floor(before / 3) === Math.floor(marimba.idle / 3) || marimba.idle > 10) return;
  const next = balls.find(({ is, been }) => is === 'home' && !been);
  if (next) next.speed = 120;
}

export function resting({ bars, balls, fingers, beetle, idle, waits, bloom, closes }: Marimba) {
  'worklet';
  if (fingers.length > 0 || closes || beetle.q < 1 || beetle.up > 0 || idle < 10) return false;
  if (balls.some(({ is, q, up, speed }) => is !== 'home' || q < 1 || up > 0 || speed > 0)) return false;
  return bars.every(({ rung }) => rung > 3) && (waits < 0 || waits > CALM) && (bloom < 0 || bloom > CALM);
}
