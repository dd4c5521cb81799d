import { approach } from '@/kit/numbers/motion';
import { clamp, hash01, smoothstep } from '@/kit/numbers/random';
import type { Room } from '../../shared/stage/room';
import { ENOUGH, type Evening, eveningOf, LOOSE, pictureOf, SWALLOW } from './evenings';
import { headOf, type Moth, newMoth, newRabbit, type Rabbit, stepMoth } from './guests';
import { BULB, TOPS } from './looks';

export const BULBS = 7;
/** How low each hangs, from 0 to 1. */
const LOW = [0.5, 0.06, 0.86, 0.3, 1, 0.14, 0.62];

export type Place = Room & {
  /** How large bulbs and shelf are, and the pictures that the shadows make. */
  bulb: number;
  things: number;
  picture: number;
  /** The upper edge of the shelf. */
  shelf: number;
  hangs: { x: number; long: number }[];
  /** Below the lamps, where the wall is bare. */
  bare: number;
};

export function placeBulbs(room: Room): Place {
  const { width, top, bottom } = room;
  const high = bottom - top;
  const bulb = 1.14 * Math.min(width / 412, Math.max(0.78, high / 700));
  const things = Math.min(width / 412, high / 560);
  const first = top + 0.075 * high + 20 * bulb;
  return {
    ...room,
    bulb,
    things,
    picture: Math.min((width - 24) / 300, (0.5 * high) / 200),
    shelf: bottom - 40 * things,
    bare: first + 0.21 * high + 96 * bulb,
    hangs: LOW.map((low, i) => ({ x: width * (0.5 + 0.135 * (i - 3)) - 8 * bulb, long: first + 0.21 * high * low })),
  };
}

/** A cord that one pulls: its end, and whose finger holds it. */
type Cord = { x: number; y: number; vx: number; vy: number; finger: number; toX: number; toY: number; ready: boolean };
/** A finger that has hardly moved: if it leaves like that, it was a tap. */
type Tap = { finger: number; x: number; y: number };
export type Bulb = {
  x: number;
  long: number;
  /** How it hangs aside, in radians, and how far it is pulled down. */
  angle: number;
  turning: number;
  dip: number;
  dipping: number;
  on: boolean;
  /** From 0, cold, over red to 1, gold. */
  heat: number;
  /** Who leads the glass itself, and where to. */
  finger: number;
  toAngle: number;
  cord: Cord;
  /** Which shadow it knows. */
  picture: number;
  /** Where it has to hang so that the shadows join: straight down, or aside, so that a hand must lead it there. */
  lean: number;
};

export type BulbEvent =
  | { what: 'click'; bulb: number; on: boolean; hard: number; kept: Kept }
  | { what: 'clink' | 'slip'; bulb: number; hard: number }
  | { what: 'joined'; bulb: number; picture: number; stands: boolean; kept: Partial<Kept> }
  | { what: 'lifted' | 'seats' | 'turns' | 'fits' | 'flutters' | 'nibbles' | 'rabbit' | 'puzzled' | 'next' }
  /** The last thread has gone out; after enough pictures that ends the evening. */
  | { what: 'dark'; night: boolean; evening: number; picture: number; kept: Partial<Kept> };

export type Kept = {
  lit: number[];
  evening: number;
  /** The pictures that were on the wall this evening. */
  seen: number[];
  /** The loose lamp is in its socket. */
  fits: boolean;
};
export const FIRST: Kept = { lit: [], evening: 0, seen: [], fits: false };

/** A lamp that is not in its socket: it lies, is carried, or hangs by so many turns of its thread. */
export type Stray = { x: number; y: number; finger: number; turns: number; hangs: boolean; fromX: number };

export type Lamps = {
  place: Place;
  bulbs: Bulb[];
  evening: number;
  kind: Evening;
  seen: number[];
  stray?: Stray;
  moth?: Moth;
  rabbit: Rabbit;
  taps: Tap[];
  /** Fingers that are on nothing but the wall. */
  wall: { id: number; x: number; y: number }[];
  /** The cat from the window has come in, and all shadows have two ears too many. */
  catIn: boolean;
  /** Another lamp's picture stands on the first one: how far it has come together, and whose it is. */
  stacked: number;
  above: number;
  /** To which side a picture looks, how it bobs when somebody sits on it, and how far the swallow is there. */
  looks: number;
  bobs: number;
  swallow: number;
  puzzles: number;
  last: number;
  /** How far the shadows have come together, how far they are about to, and for which bulb; none is -1. */
  joined: number;
  joins: number;
  alone: number;
  told: boolean;
  /** The moon comes when all is dark: from 0 to 1, and then the cat. */
  moon: number;
  cat: number;
  /** The next evening has begun, and the night goes. */
  early: boolean;
  busy: boolean;
  wasLit: boolean;
  due: number;
  seconds: number;
  events: BulbEvent[];
};

/** A loose lamp is in after so many turns, each of so many points. */
const TURNS = 3;
const TURN = 90;
const STEP = 1 / 120;
const FALL = 5200;
/** Points that a cord is stretched until it clicks, and until it slips out of the hand. */
const CLICK = 15;
const SLIP = 120;
/** How long a cord is below the brass. */
export const CORD = 88;
/** Further than that from its place, in radians, and the shadows are only shadows. */
const NEAR = 0.035;

/** How a bulb hangs on an evening, and what it throws on the wall. */
function dealBulb(bulb: Bulb, i: number, evening: number) {
  'worklet';
  const kind = eveningOf(evening);
  // the hand has to find the place where the shadows join
  const aside = (0.16 + 0.08 * hash01(i + 7 * evening)) * (hash01(3 * i + evening) < 0.5 ? -1 : 1);
  bulb.picture = pictureOf(i, evening, BULBS);
  bulb.lean = kind === 'aside' ? aside : 0;
}

function strayFor({ things, shelf, width, bulb }: Place): Stray {
  'worklet';
  return { x: width / 2 - 54 * things, y: shelf - 0.86 * BULB.radius * bulb, finger: -1, turns: 0, hangs: false, fromX: 0 };
}

export function newLamps({ lit, evening, seen, fits }: Kept, place: Place, catIn = false): Lamps {
  const kind = eveningOf(evening);
  const bulbs = place.hangs.map(({ x, long }, i): Bulb => {
    const on = lit.includes(i);
    const bulb = {
      x,
      long,
      angle: 0,
      turning: 0,
      dip: 0,
      dipping: 0,
      on,
      heat: on && !(kind === 'loose' && !fits && i === LOOSE) ? 1 : 0,
      finger: -1,
      toAngle: 0,
      cord: { x: x + 14 * place.bulb, y: long + (CORD - 40) * place.bulb, vx: 0, vy: 0, finger: -1, toX: 0, toY: 0, ready: true },
      picture: 0,
      lean: 0,
    };
    dealBulb(bulb, i, evening);
    return bulb;
  });
  const alone = lit.length === 1 ? lit[0] : -1;
  const joined = alone >= 0 && bulbs[alone].lean === 0 && bulbs[alone].picture !== SWALLOW ? 1 : 0;
  return {
    place,
    bulbs,
    evening,
    kind,
    seen: [...seen],
    stray: kind === 'loose' && !fits ? strayFor(place) : undefined,
    moth: kind === 'moth' ? newMoth(0.8 * place.width, place.shelf - 150 * place.things) : undefined,
    rabbit: newRabbit(),
    taps: [],
    wall: [],
    catIn,
    stacked: 0,
    above: -1,
    looks: 1,
    bobs: 0,
    swallow: alone >= 0 && bulbs[alone].picture === SWALLOW ? 1 : 0,
    puzzles: 0,
    last: lit.at(-1) ?? -1,
    joined,
    joins: joined,
    alone,
    told: joined === 1,
    moon: lit.length ? 0 : 0.45,
    cat: 0,
    early: false,
    busy: kind === 'moth',
    wasLit: bulbs.some(({ heat }) => heat > 0),
    due: 0,
    seconds: 0,
    events: [],
  };
}

/** The middle of a bulb's glass. */
export function glassOf({ x, long, angle, dip }: Bulb) {
  'worklet';
  return { x: x + (long + dip) * Math.sin(angle), y: (long + dip) * Math.cos(angle) };
}

/** Where its cord begins, at the side of the brass. */
export function rootOf({ x, long, angle, dip }: Bulb, size: number) {
  'worklet';
  const far = long + dip - 44 * size;
  const aside = 13 * size;
  return { x: x + far * Math.sin(angle) + aside * Math.cos(angle), y: far * Math.cos(angle) - aside * Math.sin(angle) };
}

/** A lamp that is not in its socket stays cold. */
const burns = ({ bulbs, stray }: Lamps, i: number) => {
  'worklet';
  return bulbs[i].on && !(stray && i === LOOSE);
};

function litOnes(lamps: Lamps) {
  'worklet';
  const lit: number[] = [];
  for (let i = 0; i < lamps.bulbs.length; i++) if (burns(lamps, i)) lit.push(i);
  return lit;
}

const keptOf = (lamps: Lamps): Kept => {
  'worklet';
  const { evening, seen, stray, bulbs } = lamps;
  const lit = bulbs.map((_, i) => i).filter((i) => bulbs[i].on);
  return { lit, evening, seen: [...seen], fits: stray === undefined };
};

/** What the switch does; also for those who pull without seeing the cord. */
function switchBulb(lamps: Lamps, index: number, hard = 0.4) {
  'worklet';
  const bulb = lamps.bulbs[index];
  bulb.on = !bulb.on;
  lamps.puzzles = 0;
  lamps.taps = [];
  bulb.dipping -= 40 + 160 * hard;
  // the cord hangs at its side, so whoever pulls also sets it swinging
  bulb.turning += (bulb.cord.vx < -40 ? -1 : 1) * (0.42 + 1.1 * hard);
  lamps.events.push({ what: 'click', bulb: index, on: bulb.on, hard, kept: keptOf(lamps) });
  if (bulb.on) lamps.last = index;
}

/** A cord in the hand pulls its bulb: down until it clicks, aside without. */
function stepHeld(lamps: Lamps, index: number, dt: number) {
  'worklet';
  const bulb = lamps.bulbs[index];
  const { cord } = bulb;
  const size = lamps.place.bulb;
  const root = rootOf(bulb, size);
  const [oldX, oldY] = [cord.x, cord.y];
  const follow = 1 - Math.exp(-dt / 0.018);
  cord.x += (cord.toX - cord.x) * follow;
  cord.y += (cord.toY - cord.y) * follow;
  cord.vx = (cord.x - oldX) / dt;
  cord.vy = (cord.y - oldY) / dt;
  const [dx, dy] = [cord.x - root.x, cord.y - root.y];
  const far = Math.hypot(dx, dy) || 1;
  const stretch = far - CORD * size;
  if (stretch <= 0) {
    if (stretch < -4 * size) cord.ready = true;
    return;
  }
  const along = dx * Math.cos(bulb.angle) - dy * Math.sin(bulb.angle);
  bulb.turning += ((clamp(stretch, 0, 50) * along) / far / bulb.long) * 95 * dt;
  bulb.dipping += clamp(stretch, 0, 40) * (dy / far) * 420 * dt;
  const down = (stretch * dy) / far;
  if (cord.ready && down > CLICK * size && dy > 0.8 * far) {
    cord.ready = false;
    switchBulb(lamps, index, clamp(cord.vy / 1400, 0, 1));
  }
  if (stretch < SLIP * size) return;
  // too far: it slips through the fingers and jumps up
  cord.finger = -1;
  cord.vx = -6 * dx;
  cord.vy = -500;
  lamps.events.push({ what: 'slip', bulb: index, hard: 1 });
}

/** A cord that nobody holds hangs below its root and swings after it. */
function stepFree(bulb: Bulb, size: number, dt: number) {
  'worklet';
  const { cord } = bulb;
  const root = rootOf(bulb, size);
  cord.vy += 1900 * dt;
  const drag = Math.exp(-1.6 * dt);
  cord.vx *= drag;
  cord.vy *= drag;
  cord.x += cord.vx * dt;
  cord.y += cord.vy * dt;
  const [dx, dy] = [cord.x - root.x, cord.y - root.y];
  const far = Math.hypot(dx, dy) || 1;
  const over = far - CORD * size;
  if (over <= 0) return;
  const [ux, uy] = [dx / far, dy / far];
  cord.x -= ux * over;
  cord.y -= uy * over;
  const out = cord.vx * ux + cord.vy * uy;
  if (out > 0) {
    cord.vx -= 1.15 * out * ux;
    cord.vy -= 1.15 * out * uy;
  }
  if (uy > 0.6) cord.ready = true;
}

function stepBulb(lamps: Lamps, index: number, dt: number) {
  'worklet';
  const bulb = lamps.bulbs[index];
  const size = lamps.place.bulb;
  if (bulb.finger >= 0) {
    const before = bulb.angle;
    bulb.angle += (bulb.toAngle - bulb.angle) * (1 - Math.exp(-dt / 0.05));
    bulb.turning = (bulb.angle - before) / dt;
  } else {
    // for people who want no motion it hardly swings
    const drag = lamps.place.still ? 9 : 1.15;
    bulb.turning += (-(FALL / bulb.long) * Math.sin(bulb.angle) - drag * bulb.turning) * dt;
    bulb.angle = clamp(bulb.angle + bulb.turning * dt, -0.8, 0.8);
  }
  bulb.dipping += (-900 * bulb.dip - 22 * bulb.dipping) * dt;
  bulb.dip = clamp(bulb.dip + bulb.dipping * dt, -14, 30);
  if (bulb.cord.finger >= 0) stepHeld(lamps, index, dt);
  else stepFree(bulb, size, dt);
}

/** Glass on glass: they hang in one row, so neighbours at the same height meet. */
function clink({ bulbs, place, events }: Lamps) {
  'worklet';
  const wide = 1.9 * BULB.radius * place.bulb;
  for (let i = 0; i < bulbs.length; i++) {
    for (let j = i + 1; j < Math.min(bulbs.length, i + 4); j++) {
      const [a, b] = [glassOf(bulbs[i]), glassOf(bulbs[j])];
      const [dx, dy] = [b.x - a.x, b.y - a.y];
      const far = Math.hypot(dx, dy);
      const closing = bulbs[i].turning * bulbs[i].long - bulbs[j].turning * bulbs[j].long;
      if (far > wide || closing * dx <= 0) continue;
      const push = (0.8 * closing * Math.abs(dx)) / far;
      if (bulbs[i].finger < 0) bulbs[i].turning -= push / bulbs[i].long;
      if (bulbs[j].finger < 0) bulbs[j].turning += push / bulbs[j].long;
      if (Math.abs(closing) > 30) events.push({ what: 'clink', bulb: i, hard: clamp(Math.abs(closing) / 500, 0, 1) });
    }
  }
}

/** How far a bulb is from where its shadows join, in radians, with what its swing will still bring. */
const strays = ({ angle, turning, lean, long }: Bulb) => {
  'worklet';
  return Math.hypot(angle - lean, turning / Math.sqrt(FALL / long));
};

function sees(lamps: Lamps, bulb: number, picture: number, stands: boolean) {
  'worklet';
  if (!lamps.seen.includes(picture)) lamps.seen.push(picture);
  lamps.events.push({ what: 'joined', bulb, picture, stands, kept: { seen: [...lamps.seen] } });
}

/** Seconds until somebody is told what else there is to try. */
const PUZZLES = 5;

/** Lets shadows melt into each other when one bulb burns alone and hangs where it should; on some evenings, two. */
function join(lamps: Lamps, dt: number) {
  'worklet';
  const { kind, bulbs } = lamps;
  const lit = litOnes(lamps);
  const two = kind === 'pair' && lit.length === 2;
  const alone = lit.length === 1 ? lit[0] : two ? (lit.includes(lamps.alone) ? lamps.alone : lit[0]) : -1;
  if (alone >= 0 && alone !== lamps.alone && lamps.joined < 0.02) {
    lamps.alone = alone;
    lamps.told = false;
  }
  const bulb = alone >= 0 && alone === lamps.alone ? bulbs[alone] : undefined;
  const flies = bulb?.picture === SWALLOW;
  const near = bulb && !flies && bulb.heat > 0.7 ? smoothstep(4 * NEAR, NEAR, strays(bulb)) : 0;
  lamps.joins = near;
  lamps.joined = approach(lamps.joined, near, dt, near > lamps.joined ? 0.7 : 0.28);
  if (lamps.joined < 0.3) lamps.told = false;

  const other = two ? (lit.find((i) => i !== alone) ?? -1) : -1;
  if (other >= 0 && lamps.stacked < 0.02) lamps.above = other;
  const stands =
    other >= 0 && other === lamps.above && bulbs[other].heat > 0.7 ? near * smoothstep(4 * NEAR, NEAR, strays(bulbs[other])) : 0;
  const before = lamps.stacked;
  lamps.stacked = approach(before, stands, dt, stands > before ? 0.7 : 0.28);
  if (before < 0.96 && lamps.stacked >= 0.96) sees(lamps, other, bulbs[other].picture, true);

  const flew = lamps.swallow;
  lamps.swallow = approach(flew, flies && bulb.heat > 0.7 ? 1 : 0, dt, 0.5);
  if (flew < 0.9 && lamps.swallow >= 0.9) sees(lamps, alone, SWALLOW, false);

  // only shadows, for quite a while
  const puzzled = lit.length > 0 && lamps.joined < 0.1 && !flies ? lamps.puzzles + dt : 0;
  if (lamps.puzzles < PUZZLES && puzzled >= PUZZLES) lamps.events.push({ what: 'puzzled' });
  lamps.puzzles = puzzled;
  if (!bulb || lamps.joined < 0.96 || lamps.told) return;
  lamps.told = true;
  sees(lamps, alone, bulb.picture, false);
}

/** Nobody sees a thread that is colder than that. */
const EMBER = 0.05;

function glow(lamps: Lamps, dt: number) {
  'worklet';
  let warm = 0;
  for (let i = 0; i < lamps.bulbs.length; i++) {
    const bulb = lamps.bulbs[i];
    // red comes at once, gold takes its time; when it goes out, the thread stays red for a while
    if (burns(lamps, i)) bulb.heat = approach(bulb.heat, 1, dt, bulb.heat < 0.35 ? 0.55 : 0.24);
    else bulb.heat = approach(bulb.heat, 0, dt, bulb.heat > 0.42 ? 0.12 : 0.8);
    warm = Math.max(warm, bulb.heat);
  }
  if (warm > 0.5) lamps.wasLit = true;
  const dark = warm < EMBER;
  if (dark && lamps.wasLit) {
    lamps.wasLit = false;
    const night = lamps.seen.length >= ENOUGH;
    lamps.events.push({
      what: 'dark',
      night,
      evening: lamps.evening,
      picture: lamps.seen.at(-1) ?? 0,
      kept: night ? { ...FIRST, lit: [], evening: lamps.evening + 1 } : {},
    });
    lamps.cat = 0.001;
    lamps.early = false;
  }
  lamps.moon = approach(lamps.moon, warm > 0.3 ? 0 : dark ? (lamps.cat > 0 ? 1 : 0.45) : 0.2, dt, dark ? 1.6 : 0.5);
  const night = dark && !lamps.early;
  lamps.cat = lamps.cat > 0 ? approach(lamps.cat, night ? 1 : 0, dt, night ? 1.5 : 0.5) : 0;
}

/** The loose lamp follows its finger to the empty socket, and then turns in it. */
function stepStray(lamps: Lamps, dt: number) {
  'worklet';
  const { stray, bulbs, place, events } = lamps;
  if (!stray) return;
  const home = glassOf(bulbs[LOOSE]);
  if (stray.hangs) {
    const lower = 4 * (TURNS - stray.turns) * place.bulb;
    stray.x = home.x;
    stray.y = home.y + lower;
    if (stray.turns < TURNS) return;
    lamps.stray = undefined;
    events.push({ what: 'fits' });
    return;
  }
  if (stray.finger >= 0) {
    if (Math.hypot(stray.x - home.x, stray.y - home.y) > 64 * place.bulb) return;
    stray.hangs = true;
    events.push({ what: 'seats' });
    return;
  }
  const rest = strayFor(place);
  stray.x = approach(stray.x, rest.x, dt, 0.09);
  stray.y = approach(stray.y, rest.y, dt, 0.09);
}

/** Two fingers in the light, and who is on the wall already. */
function stepRabbit(lamps: Lamps, dt: number) {
  'worklet';
  const { rabbit, wall, place, events, kind, joined, alone, bulbs } = lamps;
  const there = kind === 'rabbit' && wall.length > 1 && litOnes(lamps).length > 0;
  if (there) {
    const [a, b] = wall[0].x < wall[1].x ? wall : [wall[1], wall[0]];
    if (rabbit.there === 0) events.push({ what: 'rabbit' });
    for (const [n, { x, y }] of [a, b].entries()) {
      const [oldX, oldY] = rabbit.there === 0 ? [x, y] : rabbit.ears[n];
      rabbit.ears[n] = [oldX + (x - oldX) * (1 - Math.exp(-dt / 0.04)), oldY + (y - oldY) * (1 - Math.exp(-dt / 0.04))];
    }
  }
  rabbit.there = approach(rabbit.there, there ? 1 : 0, dt, 0.12);
  const head = headOf(rabbit, place.bulb);
  const shown = there && alone >= 0 && joined > 0.8;
  // whoever stands there looks round for it
  if (shown && Math.abs(head.x - place.width / 2) > 46) lamps.looks = approach(lamps.looks, head.x < place.width / 2 ? -1 : 1, dt, 0.16);
  const top = shown ? place.shelf - TOPS[bulbs[alone].picture] * place.picture : 1e9;
  const onIt = shown && Math.abs(head.x - place.width / 2) < 90 && head.y > top - 30;
  const before = rabbit.chews;
  rabbit.chews = there ? before + dt : 0;
  lamps.bobs = approach(lamps.bobs, onIt ? 1 : 0, dt, 0.2);
  if (onIt && Math.floor(before / 0.34) !== Math.floor(rabbit.chews / 0.34)) events.push({ what: 'nibbles' });
}

function leadMoth(lamps: Lamps, dt: number) {
  'worklet';
  const { moth, last, place, seconds, events } = lamps;
  if (!moth) return false;
  const lit = litOnes(lamps);
  const bulb = lit.includes(last) ? last : (lit[0] ?? -1);
  const to = bulb >= 0 ? glassOf(lamps.bulbs[bulb]) : { x: 0.5 * place.width + 40 * place.picture, y: place.shelf - 118 * place.picture };
  const leaves = bulb < 0 && lamps.cat > 0 && lamps.seen.length >= ENOUGH;
  const moves = bulb >= 0 || leaves ? stepMoth(moth, to, leaves, dt, seconds) : false;
  if (moves && moth.sits < 5 && Math.floor(seconds / 1.3) !== Math.floor((seconds - dt) / 1.3)) events.push({ what: 'flutters' });
  return moves;
}

export function stepLamps(lamps: Lamps, dt: number) {
  'worklet';
  lamps.due = Math.min(lamps.due + dt, 0.1);
  while (lamps.due >= STEP) {
    lamps.due -= STEP;
    for (let i = 0; i < lamps.bulbs.length; i++) stepBulb(lamps, i, STEP);
    clink(lamps);
  }
  lamps.seconds += dt;
  glow(lamps, dt);
  join(lamps, dt);
  stepStray(lamps, dt);
  stepRabbit(lamps, dt);
  lamps.busy = leadMoth(lamps, dt);
}

/** The next evening: the same lamps, which know other shadows. */
export function nextEvening(lamps: Lamps) {
  'worklet';
  const { place, bulbs, evening, events } = lamps;
  const next = evening + 1;
  for (let i = 0; i < bulbs.length; i++) dealBulb(bulbs[i], i, next);
  lamps.evening = next;
  lamps.kind = eveningOf(next);
  lamps.seen = [];
  lamps.stray = lamps.kind === 'loose' ? strayFor(place) : undefined;
  lamps.moth = lamps.kind === 'moth' ? newMoth(0.8 * place.width, place.shelf - 150 * place.things) : undefined;
  lamps.catIn = false;
  lamps.alone = -1;
  lamps.looks = 1;
  lamps.early = true;
  events.push({ what: 'next' });
}

/** Without a finger, a lamp goes to its place by itself. */
export function switchAlone(lamps: Lamps, index: number) {
  'worklet';
  lamps.bulbs[index].lean = 0;
  if (lamps.stray && index === LOOSE) {
    lamps.stray.hangs = true;
    lamps.stray.turns = TURNS;
    if (lamps.bulbs[index].on) return;
  }
  switchBulb(lamps, index);
}

/** The end of a cord, else a glass, else nothing: then the nearest cord swings towards the finger, as if to say: here. */
export function touchLamps(lamps: Lamps, finger: number, x: number, y: number) {
  'worklet';
  const { bulbs, place, stray, events } = lamps;
  if (stray && stray.finger < 0 && Math.hypot(stray.x - x, stray.y - y) < 1.5 * BULB.radius * place.bulb) {
    stray.finger = finger;
    stray.fromX = x;
    events.push({ what: 'lifted' });
    return;
  }
  let nearest = 0;
  let least = 1e9;
  for (let i = 0; i < bulbs.length; i++) {
    const far = Math.hypot(bulbs[i].cord.x - x, bulbs[i].cord.y + 6 * place.bulb - y);
    if (far < least) {
      least = far;
      nearest = i;
    }
  }
  lamps.taps.push({ finger, x, y });
  const { cord } = bulbs[nearest];
  if (least < 30 && cord.finger < 0) {
    cord.finger = finger;
    cord.toX = x;
    cord.toY = y - 6 * place.bulb;
    return;
  }
  for (let i = 0; i < bulbs.length; i++) {
    const bulb = bulbs[i];
    const glass = glassOf(bulb);
    if (stray && i === LOOSE) continue;
    if (Math.hypot(glass.x - x, glass.y - y) > 1.15 * BULB.radius * place.bulb || bulb.finger >= 0) continue;
    bulb.finger = finger;
    bulb.toAngle = clamp(Math.atan2(x - bulb.x, y), -0.6, 0.6);
    return;
  }
  lamps.wall.push({ id: finger, x, y });
  if (lamps.wall.length > 1) return;
  cord.vx += clamp(4 * (x - cord.x), -260, 260);
  cord.vy -= 60;
}

/** Carried, it follows the finger; in its socket, each stroke to either side turns it. */
function moveStray({ stray, events }: Lamps, x: number, y: number) {
  'worklet';
  if (!stray) return;
  if (!stray.hangs) {
    stray.x = x;
    stray.y = y;
    stray.fromX = x;
    return;
  }
  const before = stray.turns;
  stray.turns = Math.min(TURNS, before + Math.abs(x - stray.fromX) / TURN);
  stray.fromX = x;
  if (Math.floor(4 * before) !== Math.floor(4 * stray.turns)) events.push({ what: 'turns' });
}

export function moveLamps(lamps: Lamps, finger: number, x: number, y: number) {
  'worklet';
  if (lamps.stray?.finger === finger) return moveStray(lamps, x, y);
  lamps.taps = lamps.taps.filter((tap) => tap.finger !== finger || Math.hypot(x - tap.x, y - tap.y) < 28);
  for (const hand of lamps.wall) {
    if (hand.id !== finger) continue;
    hand.x = x;
    hand.y = y;
  }
  for (const bulb of lamps.bulbs) {
    if (bulb.finger === finger) bulb.toAngle = clamp(Math.atan2(x - bulb.x, Math.max(40, y)), -0.6, 0.6);
    if (bulb.cord.finger === finger) {
      bulb.cord.toX = x;
      bulb.cord.toY = y - 6 * lamps.place.bulb;
    }
  }
}

export function leaveLamps(lamps: Lamps, finger: number) {
  'worklet';
  if (lamps.stray?.finger === finger) lamps.stray.finger = -1;
  const hand = lamps.wall.findIndex(({ id }) => id === finger);
  if (hand >= 0) lamps.wall.splice(hand, 1);
  const taps = lamps.taps.some((tap) => tap.finger === finger);
  lamps.taps = lamps.taps.filter((tap) => tap.finger !== finger);
  for (let i = 0; i < lamps.bulbs.length; i++) {
    const bulb = lamps.bulbs[i];
    const { cord } = bulb;
    if (bulb.finger === finger) {
      bulb.finger = -1;
      // glass that is tapped rings and swings, and its cord jumps: here
      if (taps && Math.abs(bulb.angle) < 0.06) {
        bulb.turning += bulb.toAngle > 0 ? -0.5 : 0.5;
        cord.vy -= 420;
        lamps.events.push({ what: 'clink', bulb: i, hard: 0.3 });
      }
    }
    if (cord.finger !== finger) continue;
    cord.finger = -1;
    // a tap is a short pull
    if (!taps) continue;
    cord.vy = 300;
    switchBulb(lamps, i);
  }
}

/** Whether nothing moves any more and nothing glows or fades. */
export function resting(lamps: Lamps) {
  'worklet';
  const { bulbs, joined, joins, moon, cat, stacked, swallow, rabbit, stray, puzzles, busy, bobs } = lamps;
  for (let i = 0; i < bulbs.length; i++) {
    const { turning, angle, finger, toAngle, heat, dipping, cord } = bulbs[i];
    const aim = finger < 0 ? 0 : toAngle;
    if (Math.abs(turning) > 0.008 || Math.abs(angle - aim) > 0.002 || Math.abs(dipping) > 0.5) return false;
    if (heat !== (burns(lamps, i) ? 1 : 0)) return false;
    if (cord.finger < 0 ? Math.abs(cord.vx) > 1.2 : Math.hypot(cord.toX - cord.x, cord.toY - cord.y) > 0.3) return false;
  }
  if (busy || rabbit.there > 0 || bobs > 0 || (puzzles > 0 && puzzles < PUZZLES) || (swallow > 0 && swallow < 1)) return false;
  // in a hand it may come to its socket at any moment
  if (stray && (stray.finger >= 0 || (!stray.hangs && stray.x !== strayFor(lamps.place).x))) return false;
  return joined === joins && (stacked === 0 || stacked === 1) && (moon === 0 || moon === 1 || moon === 0.45) && (cat === 0 || cat === 1);
}
