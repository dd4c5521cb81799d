import type { SkImage } from '@shopify/react-native-skia';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { BEADS, type Grains, newGrains, runTo, stepGrains, turnOver } from './grains';
import { type Places, TRY, triedAt } from './places';
import { GRAINS, LOCK, socketX } from './sheet';

type Flight = {
  colour: number;
  x: number;
  y: number;
  toX: number;
  toY: number;
  /** -1 goes back to its tray. */
  socket: number;
  way: number;
};
/** It falls into the slot, and lies there. */
export type Pin = { clack: boolean; falls: number; y: number; speed: number; landed: boolean };
export type Try = { marbles: number[]; clacks: number; ticks: number; since: number };

export type LockEvent = {
  what: 'take' | 'glass' | 'set' | 'clack' | 'tick' | 'bow' | 'snap' | 'sugar' | 'open' | 'next' | 'mint' | 'stands';
  /** Which one, or how many. */
  n: number;
};
/** What a hand has set, and what it pulls on. */
export type Asked = { what: 'row' | 'pull'; n: number; row: number[] };

/** How the locks lie there: what was set, tried and heard. */
export type Setup = {
  stage: number;
  row: readonly number[];
  tries: readonly { marbles: readonly number[]; clacks: number; ticks: number }[];
  /** How many codes are possible, and how many were in the beginning of each lock. */
  possible: number;
  codes: readonly number[];
  done: boolean;
  /** Peppermints of other days. */
  mints: number;
};

export type Padlock = {
  places: Places;
  still: boolean;
  /** How many codes each lock may have. */
  codes: readonly number[];
  mints: number;
  finger: number | undefined;
  /** Where it came down, and whether it has moved since. */
  from: { x: number; y: number; moved: boolean };
  /** Seconds without a hand. */
  idle: number;
  /** A row that a hint means. */
  lit: readonly number[];
  seconds: number;
  /** Of the locks, one in the other: 0, 1 or 2. */
  stage: number;
  /** Colours from 0 to 5, or -1. */
  sockets: number[];
  /** A marble sinks in with a bounce. */
  sinks: number[];
  held: { colour: number; x: number; y: number } | undefined;
  flights: Flight[];
  /** The bow, how far it is pulled up, in points of the lock. */
  bow: { up: number; speed: number; hand: number | undefined; from: number; pulled: boolean };
  jolt: { x: number; speed: number };
  pins: Pin[];
  tries: Try[];
  grains: Grains;
  /** When few are left they are shown as large pearls, from 0 to 1. */
  few: number;
  /** Steps that the grains have not made yet. */
  sand: number;
  /** How far the glass has been turned, from 0 to 1. */
  turned: number;
  answering: boolean;
  /** Whether the answer is there already. */
  heard: boolean;
  right: boolean;
  /** Seconds since it sprang open, or -1. */
  open: number;
  /** Seconds since the peppermint was touched, or -1. */
  mint: number;
  events: (LockEvent | Asked)[];
  /** The picture of the grains, made anew while they run, and which of their moves it shows. */
  sugar: SkImage | undefined;
  shown: number;
  pixels: Uint8Array;
};

/** Out of the open lock comes the next. */
export const NEXT = 3.1;

/** What the last answer has left in the slot. */
const pinsOf = (last?: { clacks: number; ticks: number }): Pin[] =>
  Array.from({ length: last ? last.clacks + last.ticks : 0 }, (_, n) => ({
    clack: n < (last?.clacks ?? 0),
    falls: 0,
    y: 0,
    speed: 0,
    landed: true,
  }));

export function newPadlock({ stage, row, tries, possible, codes, done, mints }: Setup, places: Places, still: boolean): Padlock {
  const fresh = !done && !tries.length && !still;
  const grains = newGrains(done ? 1 : fresh ? GRAINS : possible);
  // What the lock itself rules out runs at once: so one sees what the glass is for.
  if (fresh) runTo(grains, possible);
  return {
    places,
    still,
    codes,
    mints,
    finger: undefined,
    from: { x: 0, y: 0, moved: false },
    idle: 0,
    lit: [],
    seconds: 0,
    stage: Math.min(stage, 2),
    sockets: [...row],
    sinks: [1, 1, 1, 1],
    held: undefined,
    flights: [],
    bow: { up: done ? 36 : 0, speed: 0, hand: undefined, from: 0, pulled: false },
    jolt: { x: 0, speed: 0 },
    pins: pinsOf(tries[tries.length - 1]),
    tries: tries.map((one) => ({ ...one, marbles: [...one.marbles], since: 9 })),
    grains,
    few: 0,
    sand: 0,
    turned: 1,
    answering: false,
    heard: false,
    right: false,
    open: done ? 9 : -1,
    mint: -1,
    events: [],
    sugar: undefined,
    shown: 0,
    pixels: new Uint8Array(grains.cells.length),
  };
}

export const socketAt = ({ lock }: Places, n: number) => {
  'worklet';
  return { x: lock.x + socketX(n) * lock.scale, y: lock.y + LOCK.sockets.y * lock.scale };
};

/** It hangs above the finger, or the thumb hides it. */
const ABOVE = 30;

export const isSet = ({ sockets, flights }: Padlock) => {
  'worklet';
  return flights.length === 0 && sockets.every((colour) => colour >= 0);
};

/** The bow is up far enough: what is inside has to answer. */
export function pullNow(world: Padlock) {
  'worklet';
  if (world.answering || world.open >= 0 || !isSet(world)) return;
  world.idle = 0;
  world.bow.pulled = true;
  world.answering = true;
  world.events.push({ what: 'pull', n: 0, row: [...world.sockets] });
}

/** What is set, and what is on its way there. */
function tellRow({ sockets, flights, events }: Padlock) {
  'worklet';
  const row = [...sockets];
  for (const { socket, colour } of flights) if (socket >= 0) row[socket] = colour;
  events.push({ what: 'row', n: 0, row });
}

/** Marbles that are set fly back to the tray. */
function goHome({ sockets, flights, places }: Padlock) {
  'worklet';
  for (let n = 0; n < 4; n++) {
    if (sockets[n] < 0) continue;
    const [from, to] = [socketAt(places, n), places.tray[sockets[n]]];
    flights.push({ colour: sockets[n], x: from.x, y: from.y, toX: to.x, toY: to.y, socket: -1, way: -0.18 * n });
    sockets[n] = -1;
  }
}

/** Whoever touches an old row has it in the lock again, to change a marble or two. */
function setAgain(world: Padlock, x: number, y: number) {
  'worklet';
  const { tries, places, sockets, flights, events, still } = world;
  for (let n = 0; n < tries.length; n++) {
    const at = triedAt(places, n, tries.length);
    if (Math.abs(y - at.y) > 0.6 * at.size || x < at.x || x > at.x + TRY * at.size) continue;
    const { marbles } = tries[n];
    if (sockets.every((colour, socket) => colour === marbles[socket])) return;
    goHome(world);
    for (let socket = 0; socket < 4; socket++) {
      const to = socketAt(places, socket);
      const from = at.x + (socket + 0.5) * 1.04 * at.size;
      flights.push({ colour: marbles[socket], x: from, y: at.y, toX: to.x, toY: to.y, socket, way: still ? 1 : -0.18 * socket });
    }
    events.push({ what: 'take', n: marbles[0] });
    tellRow(world);
    return;
  }
}

/** A finger takes hold of a marble of the tray, of one that is set, of the bow, or of the peppermint. */
export function touchLock(world: Padlock, id: number, x: number, y: number) {
  'worklet';
  world.idle = 0;
  if (world.finger !== undefined) return;
  const { places, sockets, bow, events } = world;
  const { lock, tray, marble } = places;
  if (world.open >= 0) {
    if (world.stage < 2 || world.open < 2.4) return;
    world.mint = 0;
    events.push({ what: 'mint', n: 0 });
    return;
  }
  // What has fallen is heard first.
  if (world.answering) return;
  world.from = { x, y, moved: false };
  for (let n = 0; n < 6; n++) {
    if (Math.hypot(tray[n].x - x, tray[n].y - y) > 0.62 * marble) continue;
    world.held = { colour: n, x, y };
    world.finger = id;
    events.push({ what: 'take', n });
    return;
  }
  for (let n = 0; n < 4; n++) {
    const at = socketAt(places, n);
    if (sockets[n] < 0 || Math.hypot(at.x - x, at.y - y) > 25 * lock.scale) continue;
    world.held = { colour: sockets[n], x, y };
    world.finger = id;
    sockets[n] = -1;
    events.push({ what: 'take', n: world.held.colour });
    tellRow(world);
    return;
  }
  if (!world.flights.length) setAgain(world, x, y);
  const { glass } = places;
  if (x > glass.x && Math.abs(y - glass.y - 170 * glass.scale) < 180 * glass.scale) events.push({ what: 'glass', n: world.grains.above });
  const [px, py] = [(x - lock.x) / lock.scale, (y - lock.y) / lock.scale];
  if (Math.abs(px - LOCK.body.x) > 100 || py < -20 || py > 125) return;
  world.finger = id;
  bow.hand = y;
  bow.from = y;
  bow.pulled = false;
  events.push({ what: 'bow', n: 0 });
}

const SLIP = 9;

export function moveOnLock(world: Padlock, id: number, x: number, y: number) {
  'worklet';
  const { held, bow, from } = world;
  if (world.finger !== id) return;
  world.idle = 0;
  if (Math.hypot(x - from.x, y - from.y) > SLIP) from.moved = true;
  if (held) {
    held.x = x;
    held.y = y;
  } else if (bow.hand !== undefined) bow.hand = y;
}

/** With the next marble from the tray a row that has its answer goes home. */
function clearHeard(world: Padlock) {
  'worklet';
  const { sockets, tries } = world;
  if (tries.some(({ marbles }) => sockets.every((colour, n) => colour === marbles[n]))) goHome(world);
}

/** As fast as a tap lets the bow jump. */
const KICK = 800;

/** A marble drops into the nearest socket; one that was only tapped looks for the first that is free, or goes home. */
export function leaveLock(world: Padlock, id: number) {
  'worklet';
  if (world.finger !== id) return;
  world.finger = undefined;
  const { held, places, sockets, bow, from } = world;
  const tapped = !from.moved;
  if (bow.hand !== undefined && tapped) {
    if (!world.still) bow.speed = KICK;
    pullNow(world);
  }
  bow.hand = undefined;
  if (!held) return;
  world.held = undefined;
  let socket = -1;
  let least = 50 * places.lock.scale;
  for (let n = 0; n < 4 && !tapped; n++) {
    const at = socketAt(places, n);
    const far = Math.hypot(at.x - held.x, at.y - held.y + ABOVE);
    if (far < least) {
      least = far;
      socket = n;
    }
  }
  const ofTray = from.y > places.lock.y + LOCK.height * places.lock.scale;
  if (tapped && ofTray) clearHeard(world);
  if (tapped && ofTray) socket = sockets.findIndex((colour, n) => colour < 0 && !world.flights.some((flight) => flight.socket === n));
  const to = socket < 0 ? places.tray[held.colour] : socketAt(places, socket);
  world.flights.push({
    colour: held.colour,
    x: held.x,
    y: held.y - (tapped ? 0 : ABOVE),
    toX: to.x,
    toY: to.y,
    socket,
    way: world.still ? 1 : 0,
  });
  if (socket >= 0) tellRow(world);
}

/** What was set without a finger on it. */
export function setRow(world: Padlock, row: readonly number[]) {
  'worklet';
  world.idle = 0;
  world.flights = [];
  world.held = undefined;
  for (let n = 0; n < 4; n++) {
    if (world.sockets[n] === row[n]) continue;
    world.sockets[n] = row[n];
    if (row[n] < 0) continue;
    world.sinks[n] = 0;
    world.events.push({ what: 'set', n: row[n] });
  }
}

/** Marbles that a hint means shine. */
export function light(world: Padlock, row: readonly number[]) {
  'worklet';
  world.idle = 0;
  world.lit = row;
}

/** It has answered that before: nothing falls. */
export function keepQuiet(world: Padlock) {
  'worklet';
  world.answering = false;
  world.bow.pulled = false;
  world.jolt.speed += 60;
}

/** What is inside answers: first the deep clacks, then the light ticks; then what is no longer possible runs out of the glass. */
export function answerPull(world: Padlock, clacks: number, ticks: number, possible: number) {
  'worklet';
  world.answering = true;
  world.heard = true;
  world.right = clacks === 4;
  world.pins = [];
  for (let n = 0; n < clacks + ticks; n++)
    world.pins.push({ clack: n < clacks, falls: 0.12 + 0.26 * n + (n >= clacks ? 0.14 : 0), y: -34, speed: 0, landed: false });
  world.tries.push({ marbles: [...world.sockets], clacks, ticks, since: -0.4 - 0.26 * (clacks + ticks) });
  const runs = world.grains.above - possible;
  if (runs > 0) world.events.push({ what: 'sugar', n: runs });
  if (!world.still) return runTo(world.grains, possible);
  world.grains = newGrains(possible);
  world.grains.moves = world.shown + 1;
}

function stepPins(world: Padlock, dt: number) {
  'worklet';
  let all = true;
  for (const pin of world.pins) {
    pin.falls -= dt;
    if (pin.falls > 0) {
      all = false;
      continue;
    }
    if (pin.landed && pin.speed === 0) continue;
    pin.speed += 900 * dt;
    pin.y += pin.speed * dt;
    if (pin.y < 0) continue;
    pin.y = 0;
    if (!pin.landed) {
      world.events.push({ what: pin.clack ? 'clack' : 'tick', n: world.pins.indexOf(pin) });
      world.jolt.speed += pin.clack ? 95 : 28;
    }
    pin.landed = true;
    pin.speed = pin.speed > 50 ? -0.34 * pin.speed : 0;
  }
  return all && world.pins.every(({ landed, speed }) => landed && speed === 0);
}

function nextLock(world: Padlock) {
  'worklet';
  world.stage++;
  world.open = -1;
  world.right = false;
  world.sockets = [-1, -1, -1, -1];
  world.pins = [];
  world.tries = [];
  world.bow = { up: 0, speed: 0, hand: undefined, from: 0, pulled: false };
  turnOver(world.grains);
  runTo(world.grains, world.codes[world.stage]);
  world.few = 0;
  world.turned = world.still ? 1 : 0;
  world.events.push({ what: 'next', n: world.stage });
}

/** Seconds until the peppermint lies there. */
const STANDS = 2.5;
/** Seconds without a hand until a full lock lifts its bow a little: pull me. */
const ASKS = 2.2;

function advance(world: Padlock, dt: number) {
  'worklet';
  world.seconds += dt;
  const { bow, jolt, places, flights, sinks, sockets, tries } = world;
  // Held, the bow comes along, but ever less; let go, it snaps back.
  const pull = bow.hand === undefined ? 0 : Math.max(0, (bow.from - bow.hand) / places.lock.scale);
  const kept = world.answering ? 9 : 0;
  const asks = bow.hand === undefined && !world.still && !world.answering && world.idle > ASKS && world.idle < 9 && isSet(world);
  const nudge = asks ? 5 * Math.max(0, Math.sin(3.2 * (world.idle - ASKS))) ** 3 : 0;
  const goal = world.open >= 0 ? 36 : Math.max(kept, nudge, 17 * (1 - Math.exp(-pull / 22)));
  const stiff = world.open >= 0 ? 260 : 900;
  bow.speed += (stiff * (goal - bow.up) - (world.open >= 0 ? 13 : 34) * bow.speed) * dt;
  bow.up += bow.speed * dt;
  if (bow.up < 0) {
    if (bow.speed < -60) {
      world.events.push({ what: 'snap', n: 0 });
      jolt.speed -= 0.2 * bow.speed;
    }
    bow.up = 0;
    bow.speed *= -0.25;
  }
  if (!bow.pulled && bow.up > 11) pullNow(world);
  jolt.speed += (-1500 * jolt.x - 22 * jolt.speed) * dt;
  jolt.x = world.still ? 0 : jolt.x + jolt.speed * dt;
  // A wrong row waits for the hand to let go; at the right one the bow springs out of it.
  if (world.answering && world.heard && stepPins(world, dt) && (world.right || bow.hand === undefined)) {
    world.answering = false;
    world.heard = false;
    bow.pulled = false;
    if (world.right) {
      world.open = 0;
      world.events.push({ what: 'open', n: world.stage });
    }
  }
  for (const flight of flights) flight.way = Math.min(1, flight.way + dt / 0.24);
  for (const { socket, colour, way } of flights) {
    if (way < 1 || socket < 0) continue;
    sockets[socket] = colour;
    sinks[socket] = 0;
    world.events.push({ what: 'set', n: colour });
    jolt.speed += 12;
  }
  if (flights.some(({ way }) => way >= 1)) world.flights = flights.filter(({ way }) => way < 1);
  for (let n = 0; n < 4; n++) sinks[n] = Math.min(1, sinks[n] + dt / 0.35);
  for (const row of tries) row.since += dt;
  if (world.turned < 1) world.turned = Math.min(1, world.turned + dt / 1.1);
  else {
    // Grains fall sixty times a second, or twice as often: a thousand are not to take longer than one wants to watch.
    world.sand += dt * (world.grains.toRun > 30 ? 120 : 60);
    for (; world.sand >= 1; world.sand--) stepGrains(world.grains);
  }
  const few = !world.grains.busy && world.grains.above <= BEADS.length ? 1 : 0;
  world.few = few ? Math.min(1, world.few + 2.4 * dt) : Math.max(0, world.few - 5 * dt);
  if (world.mint >= 0) world.mint += dt;
  if (world.open >= 0) {
    const before = world.open;
    // Without motion the next thing is simply there.
    world.open = world.still && before > 1.2 ? Math.max(before + dt, NEXT) : before + dt;
    if (world.stage === 2 && before < STANDS && world.open >= STANDS) world.events.push({ what: 'stands', n: 0 });
    if (world.stage < 2 && world.open > NEXT) nextLock(world);
  }
}

/** In steps that are short enough for its springs, however long a frame took. */
export function stepPadlock(world: Padlock, dt: number) {
  'worklet';
  world.idle += dt;
  const steps = Math.max(1, Math.ceil(dt * 55));
  for (let n = 0; n < steps; n++) advance(world, dt / steps);
}

/** How far the front has swung aside, and the thing inside has come out. */
export const doorOf = ({ open }: Padlock) => {
  'worklet';
  return open < 0 ? 0 : smoothstep(0.45, 1.15, open);
};
export const outOf = ({ open, stage }: Padlock) => {
  'worklet';
  return open < 0 ? 0 : stage < 2 ? smoothstep(2, NEXT, open) : smoothstep(1.3, 2.2, open);
};
export const hopOf = (way: number) => {
  'worklet';
  return Math.sin(Math.PI * clamp(way, 0, 1));
};

export function resting({ idle, finger, answering, open, grains, flights, turned, stage }: Padlock) {
  'worklet';
  if (finger !== undefined || answering || grains.busy || flights.length || turned < 1) return false;
  return idle > 10 && (open < 0 || (stage === 2 && open > 6));
}
