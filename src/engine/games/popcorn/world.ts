import { hash01 } from '@/kit/numbers/random';
import { FLAKE, GRAIN, type Grain, IN, type Pile, stepPile, type Vessel } from './grains';
import { AWAY, BOX, COUNTER, type Place, POT } from './place';

/** What the kitchen asks of the hand, evening after evening: see `words.ts`. */
export const EVENINGS = ['pot', 'sugar', 'catch', 'cob', 'fog', 'giant'] as const;

export function kindOf(round: number) {
  'worklet';
  return EVENINGS[round % EVENINGS.length];
}

export const COUNT = 76;
/** The pictures of flakes: two of them look like somebody. */
export const LOOKS = { plain: 6, rabbit: 6, duck: 7, butter: 8, kernel: 9, gaping: 10 };
const SEED = 11;

/** The cob hangs above the pot, and shows four rows. */
export const COB = { y: -252, rows: 4, gap: 10.4, row: 10.6 };
/** A kernel as large as a fist, and what becomes of it. */
export const GIANT = { radius: 36, flake: 88, sides: 6 };

export type Puff = { x: number; y: number; age: number };
export type PopcornEvent =
  | { what: 'pop'; x: number; hard: number }
  | { what: 'knock'; hard: number }
  | { what: 'rattle'; speed: number }
  | { what: 'into-box' | 'lost' | 'kernel' | 'thread'; count: number }
  | { what: 'rolls'; golden: number }
  | { what: 'rustle' | 'lifted' | 'back' | 'rare' | 'boom' | 'lands' | 'hat' | 'crunch' | 'peck' | 'bow' }
  | { what: 'found' | 'full' | 'changed'; kept: Partial<Kept> };

/** `grains` has a sign for each: see `signOf`. `star` was lifted out last, and plays the lead. */
export type Kept = { round: number; seed: number; grains: string; done: boolean; star: number; day: string };
export const FIRST: Kept = { round: 0, seed: SEED, grains: '', done: false, star: 0, day: '' };

/** One kernel, rolled over the flame: golden on each side, it goes. */
export type Giant = {
  x: number;
  y: number;
  vx: number;
  vy: number;
  turn: number;
  /** From knocks against the glass. */
  spin: number;
  gold: number[];
  /** Seconds since it burst; less than nothing before. */
  open: number;
  squash: number;
  squashing: number;
  landed: boolean;
  /** Seconds since the lid came down on it; less than nothing before. */
  hat: number;
};

export type World = Pile & {
  place: Place;
  still: boolean;
  round: number;
  seconds: number;
  /** Seconds since a finger was there. */
  idle: number;
  /** What the finger holds. */
  holds: 'nothing' | 'pot' | 'box' | 'flake' | 'cob';
  finger: number;
  fingerX: number;
  fingerY: number;
  /** From the finger to what it holds. */
  offX: number;
  offY: number;
  flake?: Grain;
  lifted: boolean;
  /** How far the kitchen has gone over to the box, from 0 to 1. */
  view: number;
  /** The flame ducks from a finger, and from a pot that is torn away. */
  duck: number;
  duckX: number;
  /** The paper box leans away from a hand that it does not need yet. */
  crumple: number;
  crumpling: number;
  puffs: Puff[];
  /** Pops a second. */
  hail: number;
  popped: number;
  /** The pops have grown rare, and that was told. */
  rare: boolean;
  /** The wall is a cinema: how dark it is, and how long it has been. */
  show: number;
  showing: number;
  /** Who plays in it, and how much they were startled by a hard one. */
  star: number;
  startled: number;
  /** Somebody taps: the film runs faster. */
  hurries: boolean;
  /** Who is on the poster for tonight; nobody, if there is none. */
  poster: number;
  crunched: number;
  inPot: number;
  inBox: number;
  /** Burst, and fallen beside the box; and hard ones in it. */
  lost: number;
  hard: number;
  /** How far the lid has gone from the pot, from 0 to 1. */
  off: number;
  /** How far the cob has swung up and away, once it is bare. */
  bare: number;
  giant: Giant;
  /** Who comes for what has fallen beside the box. */
  bird: { x: number; hop: number; pecks: number; here: boolean };
  /** A hand that nobody sees: what it does, and for how long already. */
  helps: 'nothing' | 'shakes' | 'pours' | 'rubs' | 'catches';
  helping: number;
  /** How things stood when that was noted last. */
  signs: string;
  events: PopcornEvent[];
};

const vessel = (x: number, y: number): Vessel => ({ x, y, lean: 0, vx: 0, vy: 0, turning: 0, toX: x, toY: y, toLean: 0 });

function newGrain(n: number, seed: number, round: number): Grain {
  const [own, two] = [hash01(n + 131 * seed), hash01(3 * n + 57 * seed + 9)];
  const row = Math.floor(n / 17);
  const kind = kindOf(round);
  const plain = kind === 'sugar' ? n % 3 !== 0 : n % 9 === 5;
  return {
    x: ((n % 17) - 8) * 10.2 + (row % 2 ? 3 : 0),
    y: -7 - 9.6 * row,
    vx: 0,
    vy: 0,
    radius: GRAIN * (0.9 + 0.2 * two),
    turn: 6 * own,
    spin: 0,
    at: IN.pot,
    heat: 0,
    // most of them near the middle, a few early and a few late; without a lid one by one
    bursts: kind === 'catch' ? 1.5 + 0.36 * ((29 * n) % COUNT) : 2.4 + 3.6 * (own + two + hash01(7 * n + seed)),
    open: -1,
    look: n === 38 ? LOOKS.rabbit : n === 66 ? LOOKS.duck : plain ? LOOKS.butter : n % LOOKS.plain,
    fromX: 0,
    fromY: 0,
    ties: 0,
  };
}

/** For each: a hard one in the pot, a flake there, a flake in the box, a hard one there, fallen aside, on the cob. */
export function signOf({ at, open }: Grain) {
  'worklet';
  if (at === IN.cob) return '5';
  if (at === IN.counter || at === IN.gone) return '4';
  if (at === IN.box) return open < 0 ? '3' : '2';
  return open < 0 ? '0' : '1';
}

/** A kernel's place on the cob. */
export function onCob(n: number) {
  'worklet';
  const across = COUNT / COB.rows;
  return [((n % across) - (across - 1) / 2) * COB.gap, COB.y + (Math.floor(n / across) - (COB.rows - 1) / 2) * COB.row] as const;
}

/** Puts it where it was, or near: there it finds its place by itself. */
function restore(grain: Grain, sign: string, n: number, box: Vessel) {
  if (sign === '1' || sign === '2' || sign === '4') {
    grain.open = 9;
    grain.radius = FLAKE;
  }
  if (sign === '1') {
    grain.x = ((n % 7) - 3) * 23 + (n % 2);
    grain.y = -14 - 11 * Math.floor(n / 7);
  } else if (sign === '2' || sign === '3') {
    grain.at = IN.box;
    grain.x = box.x + ((n % 5) - 2) * 21 + (n % 2);
    grain.y = box.y - 14 - 13 * Math.floor(n / 5);
  } else if (sign === '4') {
    grain.at = IN.counter;
    grain.x = box.x + (n % 2 ? 1 : -1) * (BOX.top + 8 + 9 * (n % 5));
    grain.y = COUNTER;
  } else if (sign === '5') {
    grain.at = IN.cob;
    [grain.x, grain.y] = onCob(n);
    grain.turn = 0;
  }
}

export function newPopcorn({ round, seed, grains: signs, done, star }: Kept, place: Place, still: boolean): World {
  const kind = kindOf(round);
  const open = kind === 'catch';
  const box = open ? vessel(0, COUNTER + 18) : vessel(BOX.x, COUNTER + 8);
  const grains = kind === 'giant' ? [] : Array.from({ length: COUNT }, (_, n) => newGrain(n, seed + round, round));
  const cob = kind === 'cob' && (signs === '' || signs.includes('5'));
  grains.forEach((grain, n) => {
    const sign = signs[n] ?? (kind === 'cob' ? '5' : '0');
    restore(grain, sign, n, box);
  });
  const world: World = {
    place,
    still,
    round,
    grains,
    sorted: [],
    pairs: [],
    bonds: [],
    sticky: kind === 'sugar',
    pot: vessel(0, 0),
    box,
    lid: { on: !open && !cob, y: -POT.high, speed: 0, rock: 0, rocking: 0, hit: 0 },
    pressed: false,
    due: 0,
    seconds: 0,
    idle: 0,
    holds: 'nothing',
    finger: -1,
    fingerX: 0,
    fingerY: 0,
    offX: 0,
    offY: 0,
    flake: undefined,
    lifted: false,
    view: 0,
    duck: 0,
    duckX: 0,
    crumple: 0,
    crumpling: 0,
    puffs: [],
    hail: 0,
    rare: false,
    popped: grains.filter((grain) => grain.open >= 0).length,
    show: 0,
    showing: 0,
    star: star || LOOKS.rabbit,
    startled: 0,
    hurries: false,
    poster: 0,
    crunched: 0,
    inPot: grains.filter(({ at }) => at === IN.pot).length,
    inBox: grains.filter(({ at }) => at === IN.box).length,
    lost: grains.filter(({ at }) => at === IN.counter).length,
    hard: 0,
    off: cob ? 1 : 0,
    bare: kind === 'cob' && !cob ? 1 : 0,
    giant: {
      x: 0,
      y: -GIANT.radius,
      vx: 0,
      vy: 0,
      turn: 0,
      spin: 0,
      gold: Array.from({ length: GIANT.sides }, () => 0),
      open: -1,
      squash: 0,
      squashing: 0,
      landed: false,
      hat: -1,
    },
    bird: { x: AWAY + 260, hop: 0, pecks: 0, here: false },
    helps: 'nothing',
    helping: 0,
    signs: '',
    events: [],
  };
  // What is already open heaps up before anybody looks.
  if (signs) for (let n = 0; n < 40; n++) stepPile(world, 1 / 24);
  world.sorted = [];
  world.bonds = [];
  for (const grain of grains) grain.ties = 0;
  if (done) endAtOnce(world);
  return world;
}

/** As it was left: the box is full, and the film has stopped at its best moment. */
function endAtOnce(world: World) {
  const { giant, box, grains } = world;
  // What had fallen was eaten meanwhile.
  for (const grain of grains) if (grain.at === IN.counter) grain.at = IN.gone;
  world.showing = 20;
  world.crunched = 3;
  world.show = 1;
  if (kindOf(world.round) !== 'catch') {
    world.lifted = true;
    world.view = 1;
    world.lid.on = false;
    world.off = 1;
  }
  if (kindOf(world.round) !== 'giant') return;
  giant.open = 20;
  giant.landed = true;
  giant.hat = 9;
  giant.x = box.x;
  giant.y = box.y - BOX.high - 34;
}
