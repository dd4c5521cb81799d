import { clamp, smoothstep } from '@/kit/numbers/random';
import { type Dance, dancerAt, SINGS, singerAt } from './dance';
import { type Places, perchOf, placeOf } from './places';

export type Card = {
  kind: number;
  /** What it shows once it is a wing: blank cards have butterflies in them, too. */
  wing: number;
  x: number;
  y: number;
  lean: number;
  /** From 0, its back up, to half a turn; and how fast it turns. */
  angle: number;
  va: number;
  /** It turns about this line: whoever takes an edge lifts that edge. */
  ax: number;
  ay: number;
  open: boolean;
  /** How loudly it hums, from 0 to 1. */
  hum: number;
  how: 'lies' | 'flies';
};

/** Two cards that have become one butterfly. All is in points; `size` is that of a wing. */
export type Flutter = {
  a: Card;
  b: Card;
  n: number;
  since: number;
  x: number;
  y: number;
  high: number;
  vx: number;
  vy: number;
  heading: number;
  beat: number;
  size: number;
  sits: boolean;
};

export type MemoryEvent =
  | { what: 'land'; speed: number; open: boolean; n: number }
  /** An open card is touched once more: it says again what it has said. */
  | { what: 'again'; n: number }
  /** One moment of trembling: a short one has a single one, a long one begins with the first of several. */
  | { what: 'tick'; long: boolean; first: boolean }
  /** Of those that dance in the end, a finger has met this one. */
  | { what: 'met'; n: number }
  /** It is this one's turn to say what its cards have said. */
  | { what: 'sings'; n: number }
  | { what: 'hum' }
  | { what: 'flap' }
  | { what: 'bloom'; n: number }
  | { what: 'flown' }
  | { what: 'turned'; n: number };

export type Tick = { at: number; long: boolean; first: boolean };

export type Memory = {
  cards: Card[];
  places: Places;
  dance: Dance;
  held?: { card: Card; x: number; y: number; far: number };
  twins?: { a: Card; b: Card; since: number };
  flutters: Flutter[];
  blooms: number[];
  /** Of what is heard from a blank card. */
  rings: { x: number; y: number; since: number; strength: number }[];
  /** The card that trembles under the hand, and what is still to come of it. */
  trembles?: { card: Card; ticks: Tick[]; since: number };
  finger?: { x: number; y: number };
  /** Seconds since the last pair sat down. */
  flown: number;
  age: number;
  /** For whoever wants no motion: cards are turned at once, and butterflies sit on the vine. */
  still: boolean;
  /** Seconds without a hand. */
  idle: number;
  events: MemoryEvent[];
};

/** Seconds between two moments of a long tremble, and from one tremble to the next: as quick as a phone's motor can tell apart. */
const BUZZ = 0.085;
const PAUSE = 0.34;

/** So far an edge comes up under a finger that rests on it. */
const LIFTS = 0.2;
const HUMS = 0.62;
const JOINS = 0.7;

export function newMemory(kinds: readonly number[], places: Places, still = false, wings = kinds, dance: Dance = 'stray'): Memory {
  'worklet';
  const cards = kinds.map(
    (kind, n): Card => ({ kind, wing: wings[n], ...placeOf(places, n), angle: 0, va: 0, ax: 0, ay: 1, open: false, hum: 0, how: 'lies' }),
  );
  return {
    cards,
    places,
    dance,
    flutters: [],
    blooms: kinds.slice(0, kinds.length / 2).map(() => 0),
    rings: [],
    flown: -1,
    age: 0,
    still,
    idle: 0,
    events: [],
  };
}

export function cardAt({ cards, places }: Memory, x: number, y: number) {
  'worklet';
  const half = 0.5 * places.size + 4;
  return cards.find((card) => card.how === 'lies' && Math.abs(card.x - x) < half && Math.abs(card.y - y) < half);
}

/** Takes a card by the edge that is nearest to the finger. */
export function take(world: Memory, card: Card, x: number, y: number) {
  'worklet';
  let [dx, dy] = [x - card.x, y - card.y];
  let far = Math.hypot(dx, dy);
  // In the middle there is no edge: then it is the right one.
  if (far < 0.14 * world.places.size) [dx, dy, far] = [1, 0.12, 1.01];
  if (card.angle < 0.01 || card.angle > Math.PI - 0.01) [card.ax, card.ay] = [-dy / far, dx / far];
  world.held = { card, x, y, far: 0 };
}

/** Pulls that edge up and over; a card shows nothing before it stands upright. */
export function pullTo(world: Memory, x: number, y: number) {
  'worklet';
  const { held } = world;
  if (!held) return;
  const { card } = held;
  held.far = Math.max(0, (held.x - x) * card.ay - (held.y - y) * card.ax);
}

export function turn(card: Card, open: boolean) {
  'worklet';
  card.open = open;
  card.va = open ? 7.5 : -7.5;
}

/** A tap turns it; pulled less than halfway, it falls back. */
export function letGo(world: Memory) {
  'worklet';
  const { held } = world;
  if (!held) return;
  const { card, far } = held;
  world.held = undefined;
  if (far < 0.06 * world.places.size) turn(card, !card.open);
  else card.open = card.angle > Math.PI / 2;
}

/** Twins hum, and flutter off together. */
export function pair(world: Memory, a: Card, b: Card) {
  'worklet';
  world.twins = a.x <= b.x ? { a, b, since: 0 } : { a: b, b: a, since: 0 };
}

/** What a blank card says: once for each purr, drip or knock. */
export function sound(world: Memory, card: Card, strength: number) {
  'worklet';
  card.hum = Math.max(card.hum, strength);
  const { x, y } = world.flutters.find(({ a, b }) => a === card || b === card) ?? card;
  world.rings.push({ x, y, since: 0, strength });
  if (world.rings.length > 8) world.rings.shift();
}

/** A card trembles: `-` is long, `.` is short. */
export function tremble(world: Memory, n: number, rhythm: string) {
  'worklet';
  const ticks: Tick[] = [];
  let at = 0.12;
  for (const one of rhythm) {
    const long = one === '-';
    for (let k = 0; k < (long ? 4 : 1); k++) ticks.push({ at: at + k * BUZZ, long, first: k === 0 });
    at += PAUSE + (long ? 3 * BUZZ : 0);
  }
  world.idle = 0;
  world.trembles = { card: world.cards[n], ticks, since: 0 };
}

function stepTrembles(world: Memory, seconds: number) {
  'worklet';
  const { trembles, still, events } = world;
  if (!trembles) return;
  trembles.since += seconds;
  while (trembles.ticks.length && trembles.ticks[0].at <= trembles.since) {
    const { long, first } = trembles.ticks.shift() as Tick;
    events.push({ what: 'tick', long, first });
    if (still || trembles.card.how === 'flies') continue;
    if (first) sound(world, trembles.card, long ? 0.9 : 0.4);
    trembles.card.hum = long ? 1 : 0.6;
  }
  if (!trembles.ticks.length) world.trembles = undefined;
}

/** When all have flown, one comes to a finger that rests on the table. */
export function call(world: Memory, finger: { x: number; y: number } | undefined) {
  'worklet';
  world.finger = finger;
}

function stepCard({ cards, held, places, events, still }: Memory, card: Card, dt: number) {
  'worklet';
  card.hum *= Math.exp(-5 * dt);
  if (held?.card === card && held.far > 0) {
    // Its edge stays under the finger.
    const way = Math.acos(clamp(1 - held.far / (0.5 * places.size), -1, 1));
    const to = card.open ? Math.PI - way : way;
    card.va = 0;
    card.angle += (to - card.angle) * (1 - Math.exp(-24 * dt));
    return;
  }
  if (held?.card === card) {
    if (!still) card.angle += ((card.open ? Math.PI - LIFTS : LIFTS) - card.angle) * (1 - Math.exp(-16 * dt));
    return;
  }
  const goal = card.open ? Math.PI : 0;
  if (card.angle === goal && !card.va) return;
  if (still) {
    card.angle = goal;
    card.va = 0;
    return void events.push({ what: 'land', speed: 3, open: card.open, n: cards.indexOf(card) });
  }
  card.va += (card.open ? 46 : -46) * dt;
  card.angle += card.va * dt;
  const over = card.open ? card.angle - goal : -card.angle;
  if (over < 0) return;
  card.angle = goal;
  const speed = Math.abs(card.va);
  if (speed > 1.2) events.push({ what: 'land', speed, open: card.open, n: cards.indexOf(card) });
  // Clay on clay: it rattles once.
  card.va = speed > 2.4 ? -0.2 * card.va : 0;
}

function fly(world: Memory, flutter: Flutter, dt: number) {
  'worklet';
  const { places, blooms, flown, finger, events, age, still } = world;
  const { n } = flutter;
  const perch = perchOf(places, n, blooms.length);
  let [tx, ty, rests] = [perch.x, perch.y - 4, true];
  if (still) [flutter.x, flutter.y, flutter.size] = [tx, ty, 0.27 * places.size];
  const dances = !still && flown > 1 + 0.22 * n && flown < 15 + 0.5 * n;
  if (dances && finger && n === 0) [tx, ty] = [finger.x, finger.y - 34];
  else if (dances) {
    [tx, ty] = dancerAt(world.dance, flown, n, blooms.length, places.area);
    rests = false;
  }
  const [dx, dy] = [tx - flutter.x, ty - flutter.y];
  const far = Math.hypot(dx, dy);
  // In the end even the clumsiest one sits down.
  const arrives = rests && far < 7 + Math.max(0, flutter.since - 6) && Math.hypot(flutter.vx, flutter.vy) < 60;
  if (arrives && !flutter.sits) {
    flutter.sits = true;
    if (blooms[n] === 0 && ty === perch.y - 4) {
      blooms[n] = 0.01;
      events.push({ what: 'bloom', n });
      if (world.flutters.length === blooms.length && world.flutters.every(({ sits }) => sits)) {
        world.flown = 0;
        events.push({ what: 'flown' });
      }
    }
  }
  if (far > 24) flutter.sits = false;
  if (flutter.sits) {
    const calm = 1 - Math.exp(-9 * dt);
    flutter.x += dx * calm;
    flutter.y += dy * calm;
    [flutter.vx, flutter.vy] = [0, 0];
    flutter.high += (0 - flutter.high) * calm;
    flutter.heading += Math.sin(-Math.PI / 2 + 0.5 * Math.sin(2 * n) - flutter.heading) * 0.4 * calm;
    if (!still) flutter.beat += 1.7 * dt;
    return;
  }
  // Each beat throws it a little off its way.
  const before = flutter.beat;
  flutter.beat += (17 + 3 * Math.sin(2 * age + n)) * dt;
  const stray = 420 * smoothstep(10, 90, far);
  flutter.vx += (Math.min(1, 170 / far) * 5.4 * dx - 2.9 * flutter.vx + stray * Math.sin(5.1 * age + 2 * n)) * dt;
  flutter.vy += (Math.min(1, 170 / far) * 5.4 * dy - 2.9 * flutter.vy + stray * Math.cos(4.3 * age + 3 * n)) * dt;
  // Dancing, they keep out of each other's way; each flower is for one alone.
  for (const other of dances ? world.flutters : []) {
    const [ox, oy] = [flutter.x - other.x, flutter.y - other.y];
    const near = Math.hypot(ox, oy);
    if (other === flutter || other.sits || near > 70 || near < 1) continue;
    flutter.vx += (ox / near) * 14 * (70 - near) * dt;
    flutter.vy += (oy / near) * 14 * (70 - near) * dt;
  }
  flutter.x += flutter.vx * dt;
  flutter.y += flutter.vy * dt;
  flutter.high += (26 + 9 * Math.sin(flutter.beat) - flutter.high) * (1 - Math.exp(-6 * dt));
  const aim = Math.atan2(flutter.vy, flutter.vx);
  flutter.heading += Math.sin(aim - flutter.heading) * (1 - Math.exp(-5 * dt)) * smoothstep(20, 80, Math.hypot(flutter.vx, flutter.vy));
  if (Math.floor(before / 6.283) !== Math.floor(flutter.beat / 6.283)) events.push({ what: 'flap' });
}

export function stepMemory(world: Memory, seconds: number) {
  'worklet';
  const { cards, flutters, places, blooms, rings } = world;
  world.idle += seconds;
  const steps = Math.max(1, Math.round(Math.min(seconds, 0.05) * 120));
  const dt = Math.min(seconds, 0.05) / steps;
  if (!world.still) world.age += seconds;
  if (world.flown >= 0) {
    const before = singerAt(world.flown);
    world.flown += seconds;
    const now = singerAt(world.flown);
    const sings = SINGS.includes(world.dance) && !world.still && world.flown < 15;
    if (sings && now !== before && now >= 0) world.events.push({ what: 'sings', n: now % blooms.length });
  }
  for (const ring of rings) ring.since += seconds;
  if (rings.length && rings[0].since > 1.2) rings.shift();
  for (let n = 0; n < blooms.length; n++) if (blooms[n] > 0) blooms[n] = Math.min(1, blooms[n] + 0.9 * seconds);
  const { twins } = world;
  stepTrembles(world, seconds);
  if (twins) {
    // Both lie there, and have said what they say.
    if (twins.a.angle === Math.PI && twins.b.angle === Math.PI && !world.trembles) {
      if (!twins.since) world.events.push({ what: 'hum' });
      twins.since += seconds;
    }
    for (const card of [twins.a, twins.b]) card.hum = smoothstep(0, 0.3, twins.since);
    if (twins.since > HUMS) {
      const { a, b } = twins;
      for (const card of [a, b]) card.how = 'flies';
      flutters.push({
        a,
        b,
        n: flutters.length,
        since: world.still ? 1 : 0,
        x: (a.x + b.x) / 2,
        y: (a.y + b.y) / 2 - 12,
        high: 0,
        vx: 0,
        vy: 0,
        heading: -Math.PI / 2,
        beat: -Math.PI / 2,
        size: places.size,
        sits: false,
      });
      world.twins = undefined;
    }
  }
  for (let step = 0; step < steps; step++) {
    for (const card of cards) if (card.how === 'lies') stepCard(world, card, dt);
    for (const flutter of flutters) {
      flutter.since += dt;
      if (flutter.since < JOINS) flutter.high += (34 - flutter.high) * (1 - Math.exp(-5 * dt));
      else fly(world, flutter, dt);
      // It gets small as it flies away, and larger again when it dances.
      const near = world.flown > 1 && !flutter.sits ? (world.finger && !flutter.n ? 0.58 : 0.44) : 0.27;
      flutter.size += (near * places.size - flutter.size) * (1 - Math.exp(-2.2 * dt)) * smoothstep(JOINS, JOINS + 0.5, flutter.since);
    }
  }
}

/** How far two cards have come together, and how far their wings are up. */
export function wingsOf({ since, beat, sits }: Flutter) {
  'worklet';
  const joined = smoothstep(0, 0.9 * JOINS, since);
  const beats = smoothstep(0.8 * JOINS, JOINS + 0.15, since);
  return { joined, up: sits ? 0.75 + 0.5 * Math.sin(beat) : beats * (0.5 + 0.72 * Math.sin(beat)) };
}

export function isStill({ cards, flutters, twins, trembles, held, rings, flown, idle }: Memory) {
  'worklet';
  if (twins || trembles || held || rings.length || idle < 5 || (flown >= 0 && flown < 24)) return false;
  return (
    flutters.every(({ sits }) => sits) &&
    cards.every(({ how, va, angle, open }) => how === 'flies' || (!va && angle === (open ? Math.PI : 0)))
  );
}

/** What is open and no pair is turned back, once something else is touched. */
function closeOthers({ cards, twins }: Memory, card: Card) {
  'worklet';
  const open = cards.filter((one) => one.open && one.how === 'lies' && one !== twins?.a && one !== twins?.b && one !== card);
  if (open.length > 1) for (const one of open) turn(one, false);
}

/** Whoever dances in the end says once more what its cards have said, and tumbles on. */
function meet({ flutters, events }: Memory, x: number, y: number) {
  'worklet';
  const met = flutters.find((one) => Math.hypot(one.x - x, one.y - 0.6 * one.high - y) < Math.max(30, 0.8 * one.size));
  if (!met) return;
  events.push({ what: 'met', n: met.n });
  if (met.sits) return;
  const far = Math.hypot(met.x - x, met.y - y) || 1;
  met.vx += (190 * (met.x - x)) / far;
  met.vy += (190 * (met.y - y)) / far - 60;
  met.high += 22;
}

export function touchCards(world: Memory, _: number, x: number, y: number) {
  'worklet';
  world.idle = 0;
  if (world.flown >= 0) {
    meet(world, x, y);
    return call(world, { x, y });
  }
  const card = cardAt(world, x, y);
  if (!card || world.held) return;
  if (card.open) return void world.events.push({ what: 'again', n: world.cards.indexOf(card) });
  closeOthers(world, card);
  take(world, card, x, y);
}

export function moveCards(world: Memory, _: number, x: number, y: number) {
  'worklet';
  world.idle = 0;
  if (world.finger) call(world, { x, y });
  else pullTo(world, x, y);
}

export function leaveCards(world: Memory) {
  'worklet';
  const card = world.held?.card;
  call(world, undefined);
  letGo(world);
  if (card?.open) world.events.push({ what: 'turned', n: world.cards.indexOf(card) });
}

/** Turns one over for who does not see it. */
export function openCard(world: Memory, n: number) {
  'worklet';
  const card = world.cards[n];
  world.idle = 0;
  if (card?.how !== 'lies') return;
  if (card.open) return void world.events.push({ what: 'again', n });
  closeOthers(world, card);
  turn(card, true);
  world.events.push({ what: 'turned', n });
}

export function pairUp(world: Memory, a: number, b: number) {
  'worklet';
  // Whoever is quicker than two that still hum sends them off.
  if (world.twins) {
    world.twins.since = 9;
    world.trembles = undefined;
    stepMemory(world, 0.001);
  }
  pair(world, world.cards[a], world.cards[b]);
}

/** As it was left: pairs that have flown sit on the vine. */
export function restore(world: Memory, pairs: readonly (readonly number[])[], open: readonly number[]) {
  for (const n of open) Object.assign(world.cards[n], { open: true, angle: Math.PI });
  pairs.forEach(([first, second], n) => {
    const [a, b] = [world.cards[first], world.cards[second]];
    a.how = b.how = 'flies';
    const { x, y } = perchOf(world.places, n, world.blooms.length);
    const size = 0.27 * world.places.size;
    world.blooms[n] = 1;
    world.flutters.push({ a, b, n, since: 9, x, y: y - 4, high: 0, vx: 0, vy: 0, heading: -Math.PI / 2, beat: n, size, sits: true });
  });
  if (pairs.length === world.blooms.length) world.flown = 24;
}

/** A blank card is heard. */
export function sounded(world: Memory, n: number) {
  'worklet';
  if (!world.still) sound(world, world.cards[n], 0.9);
}
