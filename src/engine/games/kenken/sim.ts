import { type Swing, swing } from '@/kit/numbers/motion';
import { hash01 } from '@/kit/numbers/random';
import type { Cage as Written } from './maker';
import { cellAt, keyAt, type Places, singerAt } from './places';
import { isOpen, reckon, signOf } from './reckon';

type Cell = {
  /** 0 is none. */
  number: number;
  /** Numbers noted in it, as bits. */
  notes: number;
  /** While a finger rolls it: how far between two numbers. */
  roll: number;
  /** A number that was just set comes down: 1 is in the air. */
  fall: Swing;
  /** In degrees: a number that sees its like in its row or column does not sit straight. */
  tilt: Swing;
  bent: boolean;
};

export type Cage = Written & {
  tint: number;
  /** What the numbers in it make so far, and by which sign. */
  sum: number;
  found: string;
  met: boolean;
  /** How far its bird looks out. */
  out: Swing;
};

export type Singer = {
  cage: number;
  /** From the cage, 0, to its place on the frame, 1. */
  way: number;
  wait: number;
  left: number;
  /** Seconds since its last note. */
  since: number;
  /** How long it takes over a note. */
  pace: number;
  /** Which number of its cage it sings next. */
  next: number;
};

/** All at once; one after another, from the left; or two rows that answer each other. */
type Song = 'all' | 'round' | 'answers';
const SONGS: readonly Song[] = ['all', 'round', 'answers'];

type Note = { cage: number; x: number; age: number };
export type KenkenEvent =
  | { what: 'laid' | 'noted'; cell: number; number: number }
  | { what: 'tick' | 'lost'; number: number }
  | { what: 'lift' | 'duck' | 'greet' | 'perch' | 'heard' | 'silence'; cage: number; left: number }
  | { what: 'note'; cage: number; left: number; tone: number };

/** What lies on the board. */
export type Lying = { cells: readonly number[]; notes: readonly number[] };

export type World = {
  places: Places;
  still: boolean;
  cells: Cell[];
  cages: Cage[];
  chosen: number;
  /** Where a hint points. */
  lit: readonly number[];
  hand?: { finger: number; cell: number; from: number; moved: boolean };
  /** A number of the tray under a finger; held long enough it is noted. */
  key?: { finger: number; number: number; seconds: number; done: boolean };
  /** The last one that was tapped: the second tap of a hurried finger would take it out again. */
  struck: { cell: number; number: number; ago: number };
  singers: Singer[];
  song: Song;
  /** Seconds that they have sung. */
  sung: number;
  /** A finger that strokes along the birds after their song, and whom it touched last. */
  stroking?: { finger: number; singer: number };
  notes: Note[];
  /** Birds that stayed from other boards. One of them greets each bird that looks out. */
  guests: readonly number[];
  greet: { guest: number; after: number };
  time: number;
  /** Seconds since anything happened. */
  idle: number;
  events: KenkenEvent[];
};

export function newWorld(places: Places, cages: readonly (Written & { tint: number })[], lying: Lying, still: boolean): World {
  const world: World = {
    places,
    still,
    cells: lying.cells.map((number, cell) => ({
      number,
      notes: lying.notes[cell],
      roll: 0,
      fall: { at: 0, speed: 0 },
      tilt: { at: 0, speed: 0 },
      bent: false,
    })),
    cages: cages.map((cage) => ({ ...cage, sum: 0, found: cage.sign, met: false, out: { at: 0, speed: 0 } })),
    chosen: -1,
    lit: [],
    struck: { cell: -1, number: 0, ago: 9 },
    singers: [],
    song: 'all',
    sung: 0,
    notes: [],
    guests: [],
    greet: { guest: 0, after: -1 },
    time: 0,
    idle: 0,
    events: [],
  };
  weigh(world);
  for (const cage of world.cages) cage.out.at = cage.met ? 1 : 0;
  for (const cell of world.cells) cell.tilt.at = cell.bent ? TILT : 0;
  world.events = [];
  return world;
}

const TILT = 11;
const GREETS_AFTER = 0.5;

/** The bird vouches for the sum alone; numbers that are twice in a row or column sit crooked. */
function weigh(world: World) {
  'worklet';
  const { cells, cages, places, events } = world;
  const { side } = places;
  for (let n = 0; n < cages.length; n++) {
    const cage = cages[n];
    const numbers: number[] = [];
    for (const at of cage.cells) if (cells[at].number) numbers.push(cells[at].number);
    const full = numbers.length === cage.cells.length;
    cage.found = cage.sign === '?' ? (full && signOf(numbers, cage.target)) || '?' : cage.sign;
    cage.sum = isOpen(cage.found, full) ? 0 : reckon(cage.found, numbers);
    const met = full && cage.sum === cage.target;
    if (met !== cage.met) events.push({ what: met ? 'lift' : 'duck', cage: n, left: 0 });
    if (met && !cage.met && world.guests.length) world.greet = { guest: n % world.guests.length, after: GREETS_AFTER };
    cage.met = met;
  }
  for (let a = 0; a < cells.length; a++) {
    let bent = false;
    for (let n = 0; n < side; n++) {
      const inRow = Math.floor(a / side) * side + n;
      const inColumn = n * side + (a % side);
      if ((inRow !== a && cells[inRow].number === cells[a].number) || (inColumn !== a && cells[inColumn].number === cells[a].number))
        bent = true;
    }
    cells[a].bent = bent && cells[a].number > 0;
  }
}

function put(world: World, at: number, number: number) {
  'worklet';
  const cell = world.cells[at];
  cell.number = number;
  cell.notes = 0;
  cell.fall.at = number && !world.still ? 1 : 0;
  cell.fall.speed = 0;
}

/** A hand lays a number, 0 to take it out. */
export function lay(world: World, cell: number, number: number) {
  'worklet';
  if (world.singers.length || !world.cells[cell] || world.cells[cell].number === number) return;
  world.idle = 0;
  put(world, cell, number);
  world.events.push({ what: 'laid', cell, number });
  weigh(world);
}

function note(world: World, cell: number, number: number) {
  'worklet';
  if (world.singers.length || !world.cells[cell] || world.cells[cell].number) return;
  world.cells[cell].notes ^= 1 << (number - 1);
  world.events.push({ what: 'noted', cell, number });
}

/** A number that was laid has rubbed out notes. */
export function rubOut(world: World, notes: readonly number[]) {
  'worklet';
  for (let n = 0; n < notes.length; n++) world.cells[n].notes = notes[n];
}

/** Takes over what lies there after a move was taken back. */
export function show(world: World, { cells, notes }: Lying) {
  'worklet';
  world.idle = 0;
  for (let n = 0; n < cells.length; n++) if (world.cells[n].number !== cells[n]) put(world, n, cells[n]);
  rubOut(world, notes);
  weigh(world);
}

export function choose(world: World, cell: number) {
  'worklet';
  world.idle = 0;
  world.chosen = cell;
}

export function point(world: World, cells: readonly number[], chosen: number) {
  'worklet';
  world.idle = 0;
  world.lit = cells;
  if (chosen >= 0) world.chosen = chosen;
}

/** A number of the tray goes into the chosen cell; the same once more takes it out. */
export function strike(world: World, number: number) {
  'worklet';
  const { chosen, cells } = world;
  if (chosen < 0) world.events.push({ what: 'lost', number });
  else lay(world, chosen, cells[chosen].number === number ? 0 : number);
}

/** The next number that a bird sings hops on the board. */
function chirp(world: World, singer: Singer) {
  'worklet';
  const { cells, cages, notes, events, still } = world;
  const { cells: own } = cages[singer.cage];
  const at = own[singer.next];
  singer.next = (singer.next + 1) % own.length;
  if (!still) cells[at].fall.at = 0.4;
  world.idle = 0;
  events.push({ what: 'note', left: singer.left, cage: singer.cage, tone: cells[at].number });
  if (notes.length < 40 && !still)
    notes.push({ cage: singer.cage, x: hash01(singer.left + 7 * singer.cage + 3 * singer.next) - 0.5, age: 0 });
}

/** Whoever has done its part sings once more under a finger: the whole row can be played. */
function coax(world: World, at: number) {
  'worklet';
  const singer = world.singers[at];
  if (!singer || singer.left > 0 || singer.way < 1) return;
  singer.since = 0;
  chirp(world, singer);
}

export function touch(world: World, finger: number, x: number, y: number) {
  'worklet';
  const { places } = world;
  world.idle = 0;
  if (world.singers.length) {
    // Whoever is in a hurry claps, and they sing faster.
    for (const singer of world.singers) singer.pace = Math.max(0.05, 0.6 * singer.pace);
    const singer = singerAt(places, world.singers.length, x, y);
    world.stroking = { finger, singer };
    coax(world, singer);
    return;
  }
  const cell = cellAt(places, x, y);
  const number = keyAt(places, x, y);
  if (cell >= 0) {
    world.chosen = cell;
    world.hand = { finger, cell, from: (y - x) / places.cell, moved: false };
  } else if (number) world.key = { finger, number, seconds: 0, done: false };
}

/** How far one slides for the next number, in cells. */
const NOTCH = 0.42;

/** Up or to the right makes more, down or to the left less; from the last one it goes on with none. */
export function slide(world: World, finger: number, x: number, y: number) {
  'worklet';
  const { hand, places, stroking } = world;
  if (stroking?.finger === finger) {
    const singer = singerAt(places, world.singers.length, x, y);
    if (singer !== stroking.singer) coax(world, singer);
    stroking.singer = singer;
    return;
  }
  if (hand?.finger !== finger) return;
  const cell = world.cells[hand.cell];
  const at = (y - x) / places.cell;
  const way = (hand.from - at) / NOTCH;
  if (!hand.moved && Math.abs(way) < 0.45) return;
  world.idle = 0;
  hand.moved = true;
  const steps = Math.round(way);
  if (steps !== 0) {
    const numbers = places.side + 1;
    cell.number = (((cell.number + steps) % numbers) + numbers) % numbers;
    hand.from -= steps * NOTCH;
    world.events.push({ what: 'tick', number: cell.number });
  }
  cell.roll = (hand.from - at) / NOTCH;
}

const HURRIED = 0.35;

export function leave(world: World, finger: number) {
  'worklet';
  const { hand, key, struck } = world;
  if (world.stroking?.finger === finger) world.stroking = undefined;
  if (hand?.finger === finger) {
    world.hand = undefined;
    if (!hand.moved) return;
    // Only a number that stays is reckoned: no bird is teased by one that passes.
    world.events.push({ what: 'laid', cell: hand.cell, number: world.cells[hand.cell].number });
    weigh(world);
  }
  if (key?.finger !== finger) return;
  world.key = undefined;
  if (key.done || (struck.cell === world.chosen && struck.number === key.number && struck.ago < HURRIED)) return;
  world.struck = { cell: world.chosen, number: key.number, ago: 0 };
  strike(world, key.number);
}

const BEAT = 0.17;
/** After so long nobody has to wait for the one with the sixty. */
const HEARD = 1.6;

/** All sums and all rows are right: the birds fly up to the frame, and each sings its number. Those who `sang` are there already. */
export function startChoir(world: World, sang: boolean) {
  'worklet';
  world.idle = 0;
  world.chosen = -1;
  world.lit = [];
  world.singers = [];
  world.sung = 0;
  // The first boards have each their own; later their sums decide.
  const heard = world.guests.length;
  world.song = SONGS[(heard < SONGS.length ? heard : world.cages.reduce((sum, { target }) => sum + target, 0)) % SONGS.length];
  for (let cage = 0; cage < world.cages.length; cage++) {
    world.singers.push({
      cage,
      way: sang || world.still ? 1 : 0,
      wait: sang || world.still ? 0 : 0.4 + 0.16 * cage,
      left: sang ? 0 : world.cages[cage].target,
      since: sang ? 9 : world.song === 'round' ? -3 * BEAT * cage : -BEAT * Math.floor(6 * hash01(cage + 21)),
      // Two or three beats for a note: together they make a rhythm.
      pace: BEAT * (hash01(cage + 4) < 0.6 ? 2 : 3),
      next: 0,
    });
  }
}

function sing(world: World, dt: number) {
  'worklet';
  const { singers, events } = world;
  let ready = true;
  const singing = [0, 0];
  for (const singer of singers) {
    if (singer.left) singing[singer.cage % 2]++;
    if (singer.wait > 0) singer.wait -= dt;
    else if (singer.way < 1) {
      singer.way = Math.min(1, singer.way + dt / 0.8);
      if (singer.way === 1) events.push({ what: 'perch', cage: singer.cage, left: 0 });
    }
    if (singer.way < 1) ready = false;
  }
  if (ready && singing[0] + singing[1]) {
    if (world.sung < HEARD && world.sung + dt >= HEARD) events.push({ what: 'heard', left: 0, cage: 0 });
    world.sung += dt;
  }
  // While both rows have something to sing, one listens to the other.
  const turn = world.song === 'answers' && singing[0] && singing[1] ? Math.floor(world.time / (8 * BEAT)) % 2 : -1;
  const alone = singing[0] + singing[1] === 1;
  for (const singer of singers) {
    if (!ready) continue;
    singer.since += dt;
    if (singer.left <= 0 || singer.since < singer.pace || singer.cage % 2 === turn) continue;
    singer.since = singer.since > 2 * singer.pace ? 0 : singer.since - singer.pace;
    singer.left--;
    // Who has many left hurries a little.
    singer.pace = Math.max(alone ? 0.07 : 0.1, (alone ? 0.88 : singer.left > 12 ? 0.93 : 1) * singer.pace);
    chirp(world, singer);
    if (singer.left === 0 && !singers.some(({ left }) => left > 0)) events.push({ what: 'silence', left: 0, cage: singer.cage });
  }
}

const HELD = 0.38;

export function stepWorld(world: World, dt: number) {
  'worklet';
  const { cells, cages, notes, hand, key, still, struck } = world;
  world.time += dt;
  struck.ago += dt;
  world.idle += dt;
  if (key && !key.done) {
    key.seconds += dt;
    if (key.seconds > HELD && world.chosen >= 0 && !cells[world.chosen].number) {
      key.done = true;
      note(world, world.chosen, key.number);
    }
  }
  const { greet } = world;
  if (greet.after > 0 && greet.after <= dt) world.events.push({ what: 'greet', cage: greet.guest + 3, left: 0 });
  greet.after = Math.max(-1, greet.after - dt);
  let moves = false;
  for (let n = 0; n < cells.length; n++) {
    const cell = cells[n];
    if (hand?.cell !== n && cell.roll) cell.roll = Math.abs(cell.roll) < 0.01 ? 0 : cell.roll * Math.exp(-22 * dt);
    const tilt = cell.bent ? TILT : 0;
    if (still) cell.tilt.at = tilt;
    if (cell.fall.at && swing(cell.fall, 0, dt, 24, 0.7)) moves = true;
    if (cell.tilt.at !== tilt && swing(cell.tilt, tilt, dt, 16, 0.45)) moves = true;
  }
  for (const cage of cages) {
    const out = cage.met ? 1 : 0;
    if (still) cage.out.at = out;
    // Out with a little swing; in as quick as a fright.
    if (cage.out.at !== out && swing(cage.out, out, dt, cage.met ? 11.4 : 20, cage.met ? 0.48 : 0.85)) moves = true;
  }
  if (moves) world.idle = 0;
  if (world.singers.length) sing(world, dt);
  for (let n = notes.length - 1; n >= 0; n--) {
    notes[n].age += dt;
    if (notes[n].age > 1.9) notes.splice(n, 1);
  }
}

/** Birds look about for a while; then nothing moves any more. */
const LOOKING = 7;

export function resting({ singers, notes, idle, still, key }: World) {
  'worklet';
  return !key && !notes.length && idle > (still ? 0.5 : LOOKING) && !singers.some(({ left, way }) => left > 0 || way < 1);
}
