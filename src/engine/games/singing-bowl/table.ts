import { approach } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import type { Busy, Room } from '../../shared/stage/room';
import { type Dragonfly, newDragonfly, rimOf, stepDragonfly } from './dragonfly';
import { BOWL, LEAN, STEEP } from './looks';
import { type Bowl, type BowlEvent, BUD, circle, FAST, isOpening, leaveMallet, newBowl, pour, stepBowl, takeMallet, tapBowl } from './sim';

/** Where the middle of the large bowl's rim is on the screen, and how many points one of its own takes. */
export type Place = { x: number; y: number; scale: number; width: number; height: number };

/** The other two bowls and the jug stand behind, in the large bowl's points. */
export const SMALL = [
  { x: -112, y: -262, size: 0.47 },
  { x: 128, y: -270, size: 0.37 },
];
export const JUG_HOME = { x: 26, y: -206 };
export const MALLET_HOME = { x: -86, y: 192, turn: 84 };

export function placeBowl({ width, height, top, bottom }: Pick<Room, 'width' | 'height' | 'top' | 'bottom'>): Place {
  const room = Math.min(height, bottom + 6) - top - 102;
  const scale = Math.max(0.01, Math.min(width / 424, room / 560));
  return { x: width / 2, y: top + 325 * scale + 0.6 * (room - 560 * scale), scale, width, height };
}

export const busyOn = ({ y, scale }: Place): Busy => ({ top: y - 315 * scale, bottom: y + 225 * scale });

/** A flower that a song has left: its petals, and which of the small bowls sang along. */
export type Lily = { petals: number; joined: [boolean, boolean] };

export type Kept = {
  round: number;
  /** Rounds circled for the flower that comes, the water in the bowl, and how it sang when this was kept. */
  circled: number;
  water: number;
  tone: number;
  joined: [boolean, boolean];
  silent: boolean;
  /** The last flowers float in the small bowls. */
  lilies: Lily[];
};

export const FIRST: Kept = { round: 0, circled: 0, water: 0, tone: 0, joined: [false, false], silent: false, lilies: [] };

/** `bowl` is 0 for the large one, 1 and 2 for the others. */
export type TableEvent =
  | { what: 'tap'; bowl: number; loud: number; kept?: Partial<Kept> }
  | { what: 'sings'; bowl: number; loud: number }
  | { what: 'rubs' | 'drop'; loud: number }
  | { what: 'rattle' | 'pours' | 'clink' | 'splash' }
  /** A dragonfly has come to listen, or has sat down on a finger. */
  | { what: 'comes' | 'sits' }
  /** `calm` if the mallet no longer jumps. */
  | { what: 'round'; calm: boolean; kept: Partial<Kept> }
  | { what: 'full' | 'rests' | 'silent' | 'fresh'; kept: Partial<Kept> };

/** Whoever has moved in: where on the water, how deep under it, and how far up on the flower. */
export type Frog = { here: boolean; angle: number; under: number; up: number };

/** `still`: for how many seconds a finger has been held out without moving; undefined for one that plays. `wandered` in points. */
type Finger = { id: number; bowl: number; x: number; y: number; turns: boolean; still?: number; wandered: number };

export type Table = Kept & {
  place: Place;
  still: boolean;
  bowls: Bowl[];
  fingers: Finger[];
  /** Circles by itself, for those who can't. */
  guided: boolean;
  /** How far the jug trembles: an empty bowl that sings shakes it. */
  shaken: number;
  frog: Frog;
  flies: Dragonfly[];
  /** Seconds until the tone is told again. */
  tells: number;
  time: number;
  events: TableEvent[];
};

/** The third song has company. */
const FROG_ROUND = 2;
/** From the fourth on two dragonflies listen, and want a finger each. */
export const PAIR_ROUND = 3;
/** A finger is trusted after so many seconds without moving. */
const TRUSTED = 0.35;
const TELLS = 0.1;
/** Points of the window until a finger circles. */
const TURNS = 10;
/** A finger that is held out may wander so far before it circles. */
const WANDERS = 40;
const GUIDED = 0.95;

const fliesOf = (round: number, listen: boolean) => {
  'worklet';
  return round < PAIR_ROUND ? [newDragonfly(0, listen)] : [newDragonfly(0, listen), newDragonfly(1, listen)];
};

export function newTable(kept: Kept, place: Place, still: boolean): Table {
  const { round, circled, water, tone, joined, silent, lilies } = kept;
  const large = { ...newBowl(round + 1, water), rounds: circled, ...(silent ? { flower: 1 } : { tone, sung: tone }) };
  return {
    round,
    circled,
    water,
    tone,
    joined,
    silent,
    lilies,
    place,
    still,
    bowls: [large, newBowl(7, lilies.length > 0 ? 1 : 0), newBowl(8, lilies.length > 1 ? 1 : 0)],
    fingers: [],
    guided: false,
    shaken: 0,
    frog: { here: round >= FROG_ROUND, angle: 2.2, under: 0, up: silent ? 1 : 0 },
    flies: fliesOf(round, silent),
    tells: 0,
    time: 0,
    events: [],
  };
}

function keep(table: Table): Partial<Kept> {
  'worklet';
  const { rounds, water, tone } = table.bowls[0];
  table.circled = rounds;
  table.water = water;
  table.tone = tone;
  return { circled: rounds, water, tone };
}

/** One for each round. */
export function petalsOf({ rounds }: Bowl) {
  'worklet';
  return Math.round(clamp(rounds, 8, 32));
}

/** The flower floats over into a small bowl, and the large one is free. */
export function freshSong(table: Table) {
  'worklet';
  if (!table.silent) return;
  const { bowls, joined, lilies, round } = table;
  const lily: Lily = { petals: petalsOf(bowls[0]), joined };
  table.round = round + 1;
  table.lilies = [lily, ...lilies].slice(0, 2);
  table.joined = [false, false];
  table.silent = false;
  bowls[0] = newBowl(table.round + 1, 1);
  bowls[1].water = 1;
  if (table.lilies.length > 1) bowls[2].water = 1;
  table.frog = { here: table.round >= FROG_ROUND, angle: 2.2, under: 1, up: 0 };
  if (table.round === PAIR_ROUND) table.flies.push(newDragonfly(1, false));
  const kept = { ...keep(table), round: table.round, lilies: table.lilies, joined: table.joined, silent: false };
  table.events.push({ what: 'fresh', kept });
}

export function tapSmall(table: Table, n: number, loud = 0.7) {
  'worklet';
  const bowl = table.bowls[n + 1];
  tapBowl(bowl, 0, 60, loud);
  bowl.events = [];
  // It sings along if the large one does.
  const joins = table.bowls[0].tone > 0.2 && !table.silent;
  if (joins) {
    table.joined = n === 0 ? [true, table.joined[1]] : [table.joined[0], true];
    bowl.tone = 0.75;
  }
  table.events.push({ what: 'tap', bowl: n + 1, loud, kept: joins ? { joined: table.joined } : undefined });
}

export function tapJug(table: Table) {
  'worklet';
  const [bowl] = table.bowls;
  if (bowl.pours) return;
  if (bowl.water < 1) {
    pour(bowl);
    table.events.push({ what: 'pours' });
    return;
  }
  table.shaken = 1;
  table.events.push({ what: 'clink' });
}

export function tapLarge(table: Table, x: number, y: number, loud: number) {
  'worklet';
  const [bowl] = table.bowls;
  tapBowl(bowl, x, y, loud);
  bowl.events = [];
  table.events.push({ what: 'tap', bowl: 0, loud });
}

/** Where a point of the window is, in a bowl's own points. */
function at({ place }: Table, x: number, y: number, bowl = 0) {
  'worklet';
  const own = { x: (x - place.x) / place.scale, y: (y - place.y) / place.scale };
  if (bowl === 0) return own;
  const small = SMALL[bowl - 1];
  return { x: (own.x - small.x) / small.size, y: (own.y - small.y) / small.size };
}

export function touchTable(table: Table, id: number, pointX: number, pointY: number) {
  'worklet';
  const { x, y } = at(table, pointX, pointY);
  if (Math.hypot(x - JUG_HOME.x, y - JUG_HOME.y + 25) < 56) return tapJug(table);
  for (let n = 0; n < SMALL.length; n++) {
    const small = SMALL[n];
    const [dx, dy] = [(x - small.x) / small.size, (y - small.y) / small.size];
    if (Math.abs(dx) > 170 || dy < -130 || dy > 190) continue;
    table.fingers.push({ id, bowl: n + 1, x: pointX, y: pointY, turns: false, wandered: 0 });
    return tapSmall(table, n, 0.55 + 0.3 * clamp(1 - Math.abs(dx) / 170, 0, 1));
  }
  if (y < -175 || y > 235) return;
  table.guided = false;
  table.fingers.push({ id, bowl: 0, x: pointX, y: pointY, turns: false, wandered: 0 });
  // The rim answers softly, in case the hand means to circle.
  const out = Math.hypot(x, y / LEAN) / BOWL.rim;
  if (out < 0.8 && isOpening(table.bowls[0])) {
    // Whoever holds out a finger now doesn't want to strike.
    table.fingers[table.fingers.length - 1].still = 0;
    return;
  }
  if (y < BOWL.high * STEEP + 20 && out < 1.5) tapLarge(table, x, y, out > 0.75 && out < 1.3 ? 0.3 : 0.75);
}

export function moveTable(table: Table, id: number, pointX: number, pointY: number) {
  'worklet';
  const finger = table.fingers.find((one) => one.id === id);
  if (!finger || (table.silent && finger.bowl === 0)) return;
  const { x, y } = at(table, pointX, pointY, finger.bowl);
  const bowl = table.bowls[finger.bowl];
  if (finger.turns) return circle(bowl, x, y);
  const moved = Math.hypot(pointX - finger.x, pointY - finger.y);
  if (finger.still !== undefined) {
    if (moved < TURNS) return;
    finger.wandered += moved;
    finger.x = pointX;
    finger.y = pointY;
    finger.still = 0;
    if (finger.wandered < WANDERS) return;
    finger.still = undefined;
  } else if (moved < TURNS) return;
  finger.turns = true;
  takeMallet(bowl, x, y);
}

export function leaveTable(table: Table, id: number) {
  'worklet';
  const finger = table.fingers.find((one) => one.id === id);
  if (!finger) return;
  table.fingers = table.fingers.filter((one) => one !== finger);
  if (!finger.turns || table.fingers.some(({ turns, bowl }) => turns && bowl === finger.bowl)) return;
  leaveMallet(table.bowls[finger.bowl]);
  if (!table.guided) table.events.push({ what: 'rests', kept: keep(table) });
}

/** For screen readers and keyboards: the mallet goes round by itself, until it is stopped. */
export function guide(table: Table) {
  'worklet';
  if (table.silent) return;
  const [bowl] = table.bowls;
  table.guided = !table.guided;
  if (table.guided) takeMallet(bowl, 100, 60);
  else {
    leaveMallet(bowl);
    table.events.push({ what: 'rests', kept: keep(table) });
  }
}

function hear(table: Table, event: BowlEvent) {
  'worklet';
  const { events, frog } = table;
  if (event.what === 'drop') events.push({ what: 'drop', loud: event.high });
  if (event.what === 'full') events.push({ what: 'full', kept: keep(table) });
  if (event.what === 'round') events.push({ what: 'round', calm: table.bowls[0].pace < FAST, kept: keep(table) });
  if (event.what === 'rattle') {
    events.push({ what: 'rattle' });
    if (frog.here && frog.under === 0) events.push({ what: 'splash' });
    if (frog.here) frog.under = 1;
  }
  if (event.what !== 'silent') return;
  table.silent = true;
  events.push({ what: 'silent', kept: { ...keep(table), silent: true } });
}

function stepFrog({ frog, bowls: [bowl] }: Table, dt: number) {
  'worklet';
  if (!frog.here) return;
  if (bowl.pace < 1.2) frog.under = approach(frog.under, 0, dt, 1.6);
  frog.up = approach(frog.up, bowl.flower > 0.8 ? 1 : 0, dt, 0.5);
  // The lines carry it along, behind the mallet.
  const turn = (bowl.nodes + Math.PI - frog.angle) / (2 * Math.PI);
  frog.angle += 2 * Math.PI * (turn - Math.round(turn)) * (1 - Math.exp(-0.9 * bowl.tone * dt));
}

/** They hover over the water while the lily opens, and sit down on whoever keeps still. */
function stepFlies(table: Table, dt: number) {
  'worklet';
  const { flies, fingers, silent, place } = table;
  const listen = silent || isOpening(table.bowls[0]);
  const held = fingers.filter(({ still }) => still !== undefined && still >= TRUSTED);
  for (const finger of fingers) if (finger.still !== undefined) finger.still += dt;
  flies.forEach((fly, n) => {
    'worklet';
    const finger = held[n];
    // Above the fingertip, where it can be seen.
    const perch = finger
      ? { x: (finger.x - place.x) / place.scale, y: (finger.y - place.y) / place.scale - 40 }
      : silent
        ? rimOf(n)
        : undefined;
    if (n === 0 && listen && !silent && fly.here === 0) table.events.push({ what: 'comes' });
    if (stepDragonfly(fly, n, listen, perch, dt) && finger) table.events.push({ what: 'sits' });
  });
}

export function stepTable(table: Table, dt: number) {
  'worklet';
  const { bowls } = table;
  const [bowl] = bowls;
  table.time += dt;
  if (table.guided) bowl.to += 2 * Math.PI * GUIDED * dt;
  for (const one of bowls) {
    stepBowl(one, dt);
    if (one === bowl) for (const event of one.events) hear(table, event);
    else if (one.events.some(({ what }) => what === 'rattle')) table.events.push({ what: 'rattle' });
    if (one.events.length > 0) one.events = [];
  }
  const dry = bowl.water === 0 && !bowl.pours;
  table.shaken = Math.max(approach(table.shaken, 0, dt, 0.4), dry ? clamp(1.6 * bowl.sung - 0.2, 0, 1) : 0);
  // A bowl that was left dry gets its water from somebody who likes the tone.
  if (dry && !bowl.held && bowl.rests > 3 && bowl.rounds >= BUD && bowl.sung > 0.04) tapJug(table);
  stepFrog(table, dt);
  stepFlies(table, dt);

  table.tells -= dt;
  if (table.tells > 0) return;
  table.tells = TELLS;
  for (const { held, whisper, tone } of bowls)
    if (held && whisper > 0.05) table.events.push({ what: 'rubs', loud: whisper * (1 - 0.6 * tone) });
  for (let n = 0; n < bowls.length; n++) if (bowls[n].sung > 0.012) table.events.push({ what: 'sings', bowl: n, loud: bowls[n].sung });
}

export function resting({ bowls, fingers, shaken, frog, flies, silent }: Table) {
  'worklet';
  if (flies.some(({ here, sits }) => (silent ? !sits : here > 0))) return false;
  if (fingers.length > 0 || shaken > 0 || (frog.here && (frog.under > 0 || frog.up !== (silent ? 1 : 0)))) return false;
  return bowls.every(({ tone, held, hand, jug, pours, drops, rings, struck, rounds, water, flower }, n) => {
    'worklet';
    const opens = n === 0 && rounds >= BUD && water === 1 && flower < 1;
    return tone < 0.004 && struck < 0.004 && !held && hand + jug === 0 && !pours && drops.length + rings.length === 0 && !opens;
  });
}
