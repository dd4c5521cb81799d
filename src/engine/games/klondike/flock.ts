import { clamp, hash01, smoothstep } from '@/kit/numbers/random';
import { type Card, rankOf, suitOf } from '../../shared/cards/deck';

/** A card as a starling: it lies, waits for its start, flies with the others, goes home, and is there. */
export const LIES = 0;
export const FLIES = 1;
const HOMEWARD = 2;
export const HOME = 3;

export type Bird = {
  card: Card;
  state: number;
  /** Seconds until it rises, once the finger has been there. */
  wait: number;
  /** The card's middle, and how high it is above the table, in points. */
  x: number;
  y: number;
  up: number;
  vx: number;
  vy: number;
  vup: number;
  /** Where its upper edge points, in radians clockwise, and how far it leans into its curve. */
  heading: number;
  bank: number;
  /** Its wing beat, in radians, and how far its wings stand up, from -1 to 1. */
  beat: number;
  wing: number;
  /** Its place in the flock, from -1 to 1 each way. */
  across: number;
  along: number;
  /** Where it turned for home, and seconds since then. */
  from: { x: number; y: number; up: number; vx: number; vy: number; heading: number };
  since: number;
  home: { x: number; y: number };
};

type FlockEvent = { what: 'rise' | 'home'; card: Card };

export type Flock = {
  birds: Bird[];
  /** From the lowest to the highest: the order to draw them in. */
  order: Bird[];
  width: number;
  room: { width: number; top: number; floor: number };
  /** Where the flock's middle is, and how it moves. */
  x: number;
  y: number;
  vx: number;
  vy: number;
  /** Where it is drawn out to: it never turns about at once. */
  course: number;
  /** Seconds since it began, and since all were up. */
  age: number;
  turned: number;
  /** The last place of a finger, and the seconds since. */
  touch: { x: number; y: number; since: number };
  up: number;
  /** Whether they can be drawn with, once all are up; the way of the finger, and the seconds since it has left. */
  draws: boolean;
  line: { x: number; y: number }[];
  left: number;
  /** Seconds since the first of them was up. */
  called: number;
  events: FlockEvent[];
};

/** Seconds of the one turn, of a way home, and from one rank to the next. */
const TURN = 2.1;
const WAY = 0.85;
const PACE = 0.1;
/** A line shorter than this, in points of its way, is no drawing; one that is left stands for so many seconds. */
const SHORTEST = 7;
const STANDS = 2;
/** So many places of a finger for each of them: they follow it as a tail that nobody has to share. */
const TAIL = 3;
/** Left to themselves for so long, the others follow, as fast as a call is heard, in points a second. */
const PATIENCE = 0.7;
const CALL = 420;

type Lies = { card: Card; x: number; y: number };

/** `cards` from the lowest to the uppermost, with their middles; `homes` by suit. */
export function newFlock(cards: readonly Lies[], homes: readonly { x: number; y: number }[], width: number, room: Flock['room']): Flock {
  'worklet';
  const birds = cards.map(({ card, x, y }, n): Bird => {
    'worklet';
    const turn = 2.4 * n;
    const out = Math.sqrt((n + 0.5) / cards.length);
    return {
      card,
      state: LIES,
      wait: -1,
      x,
      y,
      up: 0,
      vx: 0,
      vy: 0,
      vup: 0,
      heading: 0,
      bank: 0,
      beat: 6 * hash01(card),
      wing: 0,
      across: out * Math.cos(turn),
      along: out * Math.sin(turn),
      from: { x, y, up: 0, vx: 0, vy: 0, heading: 0 },
      since: 0,
      home: homes[suitOf(card)],
    };
  });
  return {
    birds,
    order: birds.slice(),
    width,
    room,
    x: 0,
    y: 0,
    vx: 0,
    vy: 0,
    course: 0,
    age: 0,
    turned: 0,
    touch: { x: 0, y: 0, since: 0 },
    up: 0,
    draws: false,
    line: [],
    left: 0,
    called: 0,
    events: [],
  };
}

function startle(flock: Flock, x: number, y: number, reach: number) {
  'worklet';
  let above = 0;
  for (let n = flock.birds.length - 1; n >= 0; n--) {
    const bird = flock.birds[n];
    if (bird.state !== LIES || bird.wait >= 0) continue;
    if (Math.abs(bird.x - x) > reach || Math.abs(bird.y - y) > reach * 1.4) continue;
    // The uppermost goes first.
    bird.wait = 0.028 * above++;
  }
}

/** A finger on the table: what it passes rises. */
export function sweepFlock(flock: Flock, x: number, y: number) {
  'worklet';
  const { touch } = flock;
  if (!flock.up) {
    flock.x = x;
    flock.y = y - flock.width;
  }
  // A quick finger leaves nothing out.
  const far = touch.since < 0.1 && flock.up ? Math.hypot(x - touch.x, y - touch.y) : 0;
  const steps = 1 + Math.floor(far / flock.width);
  for (let step = 1; step <= steps; step++)
    startle(flock, touch.x + ((x - touch.x) * step) / steps, touch.y + ((y - touch.y) * step) / steps, flock.width * 0.8);
  flock.touch = { x, y, since: 0 };
  if (!flock.draws || flock.up < flock.birds.length || flock.turned > 0) return;
  const last = flock.line[flock.line.length - 1];
  if (last && Math.hypot(x - last.x, y - last.y) < 0.28 * flock.width) return;
  flock.line.push({ x, y });
  if (flock.line.length > TAIL * flock.birds.length) flock.line.shift();
}

/** Whether they fly as a finger has drawn, or still draws. */
function isDrawing({ line, left, turned }: Flock) {
  'worklet';
  return !turned && line.length >= SHORTEST && left < STANDS;
}

/** The shortest way from one direction to another. */
function between(from: number, to: number) {
  'worklet';
  const way = (to - from) % (2 * Math.PI);
  return way > Math.PI ? way - 2 * Math.PI : way < -Math.PI ? way + 2 * Math.PI : way;
}

/** The flock's middle: over the finger until all are up, then once round the table. */
function lead(flock: Flock, dt: number) {
  'worklet';
  const { room, touch, turned } = flock;
  const middle = (room.top + room.floor) / 2;
  let [x, y] = [touch.x * 0.6 + room.width * 0.2, touch.y * 0.6 + middle * 0.4 - 30];
  if (turned > 0) {
    const angle = -2.2 + (turned / TURN) * 2 * Math.PI;
    x = room.width * (0.5 + 0.24 * Math.cos(angle));
    y = middle + (room.floor - room.top) * 0.24 * Math.sin(angle);
  }
  const pull = turned > 0 ? 26 : 9;
  flock.vx += ((x - flock.x) * pull - flock.vx * 6.4) * dt;
  flock.vy += ((y - flock.y) * pull - flock.vy * 6.4) * dt;
  const speed = Math.hypot(flock.vx, flock.vy);
  flock.course += between(flock.course, Math.atan2(flock.vy, flock.vx)) * Math.min(1, dt * Math.min(3.4, speed / 60));
  flock.x += flock.vx * dt;
  flock.y += flock.vy * dt;
}

/** None flies over the table's edge, where the window has its own words. Who is high is seen further up than it is. */
function keepOnCloth({ room, width }: Flock, bird: Bird) {
  'worklet';
  const edge = room.top + width * 0.8 + bird.up * 0.42;
  if (bird.y >= edge) return;
  bird.y = edge;
  bird.vy = Math.max(bird.vy, 0);
}

/** Along the line, one behind the other. */
function flyAlong({ line, birds, width }: Flock, bird: Bird, dt: number) {
  'worklet';
  const { x, y } = line[Math.round((birds.indexOf(bird) / Math.max(1, birds.length - 1)) * (line.length - 1))];
  bird.vx += (46 * (x - bird.x) - 11 * bird.vx) * dt;
  bird.vy += (46 * (y - bird.y) - 11 * bird.vy) * dt;
  bird.vup += ((1.2 * width - bird.up) * 16 - bird.vup * 6) * dt;
  bird.x += bird.vx * dt;
  bird.y += bird.vy * dt;
  bird.up = Math.max(0, bird.up + bird.vup * dt);
  const pace = Math.hypot(bird.vx, bird.vy);
  bird.heading += between(bird.heading, Math.atan2(bird.vx, -bird.vy)) * Math.min(1, (dt * pace) / 30);
  bird.bank *= 1 - Math.min(1, 8 * dt);
  bird.beat += 18 * dt;
  bird.wing += (0.3 + 0.7 * Math.sin(bird.beat) - bird.wing) * Math.min(1, 26 * dt);
}

function fly(flock: Flock, bird: Bird, dt: number) {
  'worklet';
  if (isDrawing(flock)) return flyAlong(flock, bird, dt);
  const { width, age: time } = flock;
  const speed = Math.hypot(flock.vx, flock.vy);
  const [cos, sin] = [Math.cos(flock.course), Math.sin(flock.course)];
  // The flock is drawn out where it goes, breathes, and a wave runs through it.
  const turn = time * 1.1 + bird.across;
  const [u, v] = [bird.across * Math.cos(turn) - bird.along * Math.sin(turn), bird.across * Math.sin(turn) + bird.along * Math.cos(turn)];
  const long = width * (2.6 + speed / 480) * (1 + 0.14 * Math.sin(time * 2.6));
  const wide = width * (2.5 - Math.min(0.5, speed / 1400)) * (1 + 0.3 * Math.sin(time * 3.3 + 2.4 * u));
  const x = clamp(flock.x + cos * u * long - sin * v * wide, width * 0.8, flock.room.width - width * 0.8);
  const y = clamp(flock.y + sin * u * long + cos * v * wide, flock.room.top + 2.2 * width, flock.room.floor - width * 0.9);
  const eager = 22 + 8 * hash01(bird.card + 60);
  const ax = (x - bird.x) * eager - (bird.vx - flock.vx * 0.85) * 6;
  const ay = (y - bird.y) * eager - (bird.vy - flock.vy * 0.85) * 6;
  bird.vx += clamp(ax, -2600, 2600) * dt;
  bird.vy += clamp(ay, -2600, 2600) * dt;
  const high = width * (2 + 1.1 * bird.along + 0.5 * Math.sin(time * 2.2 + 3 * bird.across));
  bird.vup += ((high - bird.up) * 16 - bird.vup * 5.4) * dt;
  bird.x += bird.vx * dt;
  bird.y += bird.vy * dt;
  bird.up = Math.max(0, bird.up + bird.vup * dt);
  keepOnCloth(flock, bird);
  const pace = Math.hypot(bird.vx, bird.vy);
  const towards = Math.atan2(bird.vx, -bird.vy);
  const steer = between(bird.heading, towards) * Math.min(1, pace / 160);
  bird.heading += steer * Math.min(1, dt * 7);
  bird.bank += (clamp(steer * 0.9, -0.9, 0.9) - bird.bank) * Math.min(1, dt * 8);
  // Who climbs beats fast; who sinks glides.
  const effort = clamp(0.45 + bird.vup / 260, 0.15, 1);
  bird.beat += dt * (9 + 16 * effort);
  bird.wing += (0.3 + effort * Math.sin(bird.beat) - bird.wing) * Math.min(1, dt * 26);
}

function settle(flock: Flock, bird: Bird, dt: number) {
  'worklet';
  const { from, home } = bird;
  bird.since += dt;
  const t = clamp(bird.since / WAY, 0, 1);
  // A curve that begins as it flew and ends without haste.
  const [a, b, c] = [2 * t ** 3 - 3 * t * t + 1, t ** 3 - 2 * t * t + t, 3 * t * t - 2 * t ** 3];
  const [x, y] = [bird.x, bird.y];
  bird.x = a * from.x + b * from.vx * WAY + c * home.x;
  bird.y = a * from.y + b * from.vy * WAY + c * home.y;
  bird.up = from.up * (1 - smoothstep(0.25, 1, t)) + flock.width * 0.5 * Math.sin(Math.PI * t) * (1 - t);
  keepOnCloth(flock, bird);
  const towards = Math.atan2(bird.x - x, y - bird.y);
  const upright = smoothstep(0.35, 0.95, t);
  bird.heading += between(bird.heading, towards) * Math.min(1, dt * 8) * (1 - upright);
  bird.heading += between(bird.heading, 0) * Math.min(1, dt * 22 * upright);
  bird.bank *= 1 - Math.min(1, dt * 6);
  // It brakes with its wings up.
  const brake = Math.sin(Math.PI * clamp((t - 0.5) / 0.5, 0, 1));
  bird.beat += dt * 20;
  bird.wing += (0.9 * brake + 0.25 * Math.sin(bird.beat) * (1 - t) - bird.wing) * Math.min(1, dt * 20);
  if (t < 1) return;
  Object.assign(bird, { state: HOME, x: home.x, y: home.y, up: 0, heading: 0, bank: 0, wing: 0 });
  flock.events.push({ what: 'home', card: bird.card });
}

/** At home the higher rank lies above the lower one; on the table they keep their order. */
function levelOf({ state, card, up }: Bird) {
  'worklet';
  if (state === LIES) return 0;
  return state === HOME ? rankOf(card) * 0.01 : 1 + up;
}

/** Few change places from one frame to the next. */
function sortBirds({ order }: Flock) {
  'worklet';
  for (let n = 1; n < order.length; n++) {
    const bird = order[n];
    let at = n;
    while (at > 0 && levelOf(order[at - 1]) > levelOf(bird)) {
      order[at] = order[at - 1];
      at--;
    }
    order[at] = bird;
  }
}

export function stepFlock(flock: Flock, dt: number) {
  'worklet';
  const { birds, touch } = flock;
  touch.since += dt;
  if (flock.up) flock.called += dt;
  if (flock.up && touch.since > PATIENCE) startle(flock, touch.x, touch.y, (touch.since - PATIENCE) * CALL);
  // Whoever draws with them needs them all, also with a finger that stays.
  else if (flock.draws && flock.called > PATIENCE) startle(flock, touch.x, touch.y, (flock.called - PATIENCE) * CALL);
  // Whoever draws with them has the sky for as long as they like.
  const led = flock.draws && touch.since < 0.1;
  flock.left = led ? 0 : flock.left + dt;
  if (flock.up === birds.length && !led && !isDrawing(flock)) flock.turned += dt;
  flock.age += dt;
  lead(flock, dt);
  for (const bird of birds) {
    if (bird.state === LIES && bird.wait >= 0) {
      bird.wait -= dt;
      if (bird.wait >= 0) continue;
      bird.state = FLIES;
      bird.vup = flock.width * 7;
      bird.vx = (bird.x - touch.x) * 2.2 + 60 * (hash01(bird.card + 9) - 0.5);
      bird.vy = -90;
      flock.up++;
      flock.events.push({ what: 'rise', card: bird.card });
    } else if (bird.state === FLIES) {
      fly(flock, bird, dt);
      if (flock.turned < TURN * 0.86 + PACE * (rankOf(bird.card) - 1) + 0.02 * suitOf(bird.card)) continue;
      bird.state = HOMEWARD;
      bird.since = 0;
      bird.from = { x: bird.x, y: bird.y, up: bird.up, vx: bird.vx, vy: bird.vy, heading: bird.heading };
    } else if (bird.state === HOMEWARD) settle(flock, bird, dt);
  }
  sortBirds(flock);
}

export const isSettled = ({ birds }: Flock) => {
  'worklet';
  for (const bird of birds) if (bird.state !== HOME) return false;
  return true;
};
