import { approach } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { columnAt, type Places, rowAt } from '../../shared/boards/table';
import { type Animal, closeBox, comeBack, newZoo, spotAt, stepZoo, walkOff, type Zoo } from './animals';
import { drawOn, hasLine, isSheetCalm, type Line, liftUp, newLine, newSheet, type Sheet, setDown, stepSheet } from './lines';
import type { Closed } from './rules';
import type { Place, Stretch } from './sheets';

/** What the match says of whoever is next. */
export type Turn = {
  /** The dog, the cat or the owl; -1 is a friend beside you. */
  guest: number;
  /** Whether it is the guest's turn. */
  theirs: boolean;
  over: boolean;
  /** Whether the longest animal of a full sheet has left with the pencil. */
  gone: boolean;
  /** Who has filled a sheet here: they left a twist of wool on the rim. */
  wool: readonly number[];
};
export type Change =
  | { how: 'line'; line: Stretch; closed: readonly Closed[]; theirs: boolean; turn: Turn }
  | { how: 'stand'; lines: readonly Stretch[]; closed: readonly Closed[]; turn: Turn }
  | { how: 'turn'; turn: Turn }
  | { how: 'bored' };

/** A line that nobody's finger draws: a guest's, or one that was only tapped. */
type Drawing = { line: Stretch; closed: readonly Closed[]; guest: number; back: boolean; age: number };
/** Somebody waits in a box that lacks one side, and looks out. */
export type Peep = Place & { open: number; stays: boolean };

export type Dots = Sheet &
  Zoo & {
    places: Places;
    turn: Turn;
    drawing?: Drawing;
    peeps: Peep[];
    /** A line of yours that the game has not heard of yet. */
    sent: boolean;
    finger: { id: number; from: Place; moved: boolean };
    /** A stroke that came while somebody else still drew. */
    waiting?: { id: number; from: Place; to: Place; left: boolean };
    /** Seconds since the sheet is full. */
    full: number;
    /** Seconds that the guest has tapped with his pencil, or -1. */
    bored: number;
  };

/** Until it has been seen that all is full. */
const STANDS = 1.1;
/** Seconds that each of them needs for a line, and how far his hand strays: the dog scrawls, the cat swings, the owl rules. */
const HANDS = [
  { comes: 0.34, draws: 0.4, strays: 0.13, waves: 2.5 },
  { comes: 0.42, draws: 0.5, strays: 0.11, waves: 0.5 },
  { comes: 0.5, draws: 0.75, strays: 0.004, waves: 1 },
];
/** A tap of yours. */
const TAP = { comes: 0.08, draws: 0.2, strays: 0.03, waves: 0.5 };

const between = ({ x, z, down }: Stretch, at: number): Place => {
  'worklet';
  return { x: x + (down ? 0 : at), z: z + (down ? at : 0) };
};

/** Whoever lives in a box looks out as soon as only one side is missing. */
function lookOut(world: Dots) {
  'worklet';
  const { columns, rows, lines, peeps, still } = world;
  for (const peep of peeps) peep.stays = false;
  const sides = new Array<number>(columns * rows).fill(0);
  for (const { x, z, down } of lines) {
    if (x < columns && z < rows) sides[z * columns + x]++;
    if (down && x > 0) sides[z * columns + x - 1]++;
    if (!down && z > 0) sides[(z - 1) * columns + x]++;
  }
  for (let box = 0; box < sides.length; box++) {
    if (sides[box] !== 3) continue;
    const [x, z] = [box % columns, Math.floor(box / columns)];
    const old = peeps.find((peep) => peep.x === x && peep.z === z);
    if (old) old.stays = true;
    else {
      peeps.push({ x, z, open: still ? 1 : 0, stays: true });
      world.events.push({ what: 'waits' });
    }
  }
  return sides;
}

/** The line stands: what it closes is coloured in, and somebody moves in. */
function finish(world: Dots, line: Line, closed: readonly Closed[]) {
  'worklet';
  const { x, z, down, bend } = line;
  const sides = lookOut(world);
  const around = [x < world.columns && z < world.rows ? sides[z * world.columns + x] : 0];
  if (down ? x > 0 : z > 0) around.push(sides[down ? z * world.columns + x - 1 : (z - 1) * world.columns + x]);
  let swing = 0;
  for (const off of bend) swing = Math.max(swing, Math.abs(off));
  world.events.push({ what: 'line', swing, sides: Math.max(...around), down });
  for (const box of closed) closeBox(world, box.side, box.x, box.z, box.goesOn);
  world.events.push({ what: 'settled' });
}

/** Who leaves with the pencil: the longest, and of those the last. */
function longestOf(animals: readonly Animal[]) {
  'worklet';
  let longest = animals[0];
  for (const animal of animals) if (animal.boxes >= longest.boxes) longest = animal;
  return longest;
}

function stand(world: Dots, lines: readonly Stretch[], closed: readonly Closed[]) {
  'worklet';
  world.lines = lines.map(({ x, z, down }) => newLine(x, z, down));
  [world.animals, world.boxes, world.trail, world.peeps] = [[], [], [], []];
  world.hand = world.drawing = world.waiting = undefined;
  world.finger.id = -1;
  world.full = 0;
  world.hurries = false;
  const { still, events } = world;
  world.still = true;
  world.events = [];
  for (const { side, x, z, goesOn } of closed) closeBox(world, side, x, z, goesOn);
  lookOut(world);
  [world.still, world.events] = [still, events];
  for (const animal of world.animals) {
    [animal.head, animal.tail, animal.size, animal.glad] = [animal.way.length - 1, 0, 1, 0];
  }
}

export function newDots(places: Places, lines: readonly Stretch[], closed: readonly Closed[], turn: Turn, still: boolean): Dots {
  const { columns, rows } = places;
  const world: Dots = {
    ...newZoo(),
    ...newSheet(columns, rows),
    still,
    places,
    turn,
    peeps: [],
    sent: false,
    finger: { id: -1, from: { x: 0, z: 0 }, moved: false },
    full: 0,
    bored: -1,
  };
  stand(world, lines, closed);
  return world;
}

export function take(world: Dots, change: Change) {
  'worklet';
  if (change.how === 'bored') {
    if (!world.turn.theirs && !world.turn.over && world.turn.guest >= 0 && !world.hand) world.bored = 0;
    return;
  }
  world.turn = change.turn;
  if (change.how === 'turn') return;
  world.sent = false;
  if (change.how === 'stand') {
    stand(world, change.lines, change.closed);
    return;
  }
  const { line, closed, theirs, turn } = change;
  const drawn = world.lines.find(({ x, z, down }) => x === line.x && z === line.z && down === line.down);
  if (drawn) finish(world, drawn, closed);
  else if (world.still) {
    const own = newLine(line.x, line.z, line.down);
    world.lines.push(own);
    finish(world, own, closed);
  } else {
    // He begins at the dot that is nearer to his pencil.
    const [near, far] = [between(line, 0), between(line, 1)];
    const { tip } = world;
    const back = Math.hypot(far.x - tip.x, far.z - tip.z) < Math.hypot(near.x - tip.x, near.z - tip.z);
    world.drawing = { line, closed, guest: theirs ? turn.guest : -1, back, age: 0 };
  }
}

function stepDrawing(world: Dots, drawing: Drawing, dt: number) {
  'worklet';
  const { line, closed, guest, back } = drawing;
  const { comes, draws, strays, waves } = guest < 0 ? TAP : HANDS[guest];
  const from = between(line, back ? 1 : 0);
  const before = drawing.age;
  drawing.age += dt;
  if (drawing.age < comes) {
    world.hand = from;
    return;
  }
  if (before < comes) setDown(world, from.x, from.z);
  const t = clamp((drawing.age - comes) / draws, 0, 1);
  const at = between(line, back ? 1 - t : t);
  const off = strays * Math.sin(2 * Math.PI * waves * t) * Math.sin(Math.PI * t);
  const drawn = drawOn(world, at.x + (line.down ? off : 0), at.z + (line.down ? 0 : off)) ?? (t === 1 ? liftUp(world) : undefined);
  if (!drawn && t < 1) return;
  world.hand = world.drawing = undefined;
  if (drawn) finish(world, drawn, closed);
}

const isYours = ({ turn, drawing, sent }: Dots) => {
  'worklet';
  return !turn.theirs && !turn.over && !drawing && !sent;
};

export function placeAt({ places }: Pick<Dots, 'places'>, x: number, y: number): Place {
  'worklet';
  const z = rowAt(places, y);
  return { x: columnAt(places, x, z), z };
}

function send(world: Dots, { x, z, down }: Stretch) {
  'worklet';
  world.sent = true;
  world.hand = undefined;
  world.trail = [];
  world.events.push({ what: 'drawn', x, z, down });
}

/** The free line that a tap means. */
function lineNear(world: Dots, at: Place): Stretch | undefined {
  'worklet';
  let [best, least] = [undefined as Stretch | undefined, 0.42];
  for (const down of [false, true]) {
    const x = down ? Math.round(at.x) : Math.floor(at.x);
    const z = down ? Math.floor(at.z) : Math.round(at.z);
    if (x < 0 || z < 0 || x > world.columns - (down ? 0 : 1) || z > world.rows - (down ? 1 : 0) || hasLine(world, x, z, down)) continue;
    const middle = between({ x, z, down }, 0.5);
    const far = Math.hypot(at.x - middle.x, at.z - middle.z);
    if (far < least) [best, least] = [{ x, z, down }, far];
  }
  return best;
}

/** Farther than this a finger draws; nearer, it has only tapped. */
const TAPPED = 0.16;

function down(world: Dots, id: number, x: number, y: number) {
  'worklet';
  const at = placeAt(world, x, y);
  world.bored = -1;
  if (world.turn.over) {
    world.hurries = true;
    return;
  }
  if (!isYours(world)) {
    world.waiting = { id, from: at, to: at, left: false };
    return;
  }
  if (world.finger.id >= 0) return;
  world.finger = { id, from: at, moved: false };
  setDown(world, at.x, at.z);
}

function lead(world: Dots, at: Place) {
  'worklet';
  const { finger } = world;
  if (Math.hypot(at.x - finger.from.x, at.z - finger.from.z) > TAPPED) finger.moved = true;
  if (!finger.moved || !isYours(world)) return;
  const line = drawOn(world, at.x, at.z);
  if (line) send(world, line);
}

function move(world: Dots, id: number, x: number, y: number) {
  'worklet';
  const { waiting, finger } = world;
  const at = placeAt(world, x, y);
  if (waiting?.id === id) {
    if (!waiting.left) waiting.to = at;
    return;
  }
  if (finger.id === id) lead(world, at);
}

function leave(world: Dots) {
  'worklet';
  const { finger } = world;
  finger.id = -1;
  if (!isYours(world)) return;
  const line = finger.moved ? liftUp(world) : lineNear(world, finger.from);
  if (line) send(world, line);
  else world.hand = undefined;
}

function up(world: Dots, id: number, _x: number, _y: number) {
  'worklet';
  if (world.waiting?.id === id) world.waiting.left = true;
  else if (world.finger.id === id) leave(world);
}

/** What was drawn meanwhile is drawn now. */
function catchUp(world: Dots) {
  'worklet';
  const { waiting } = world;
  if (!waiting || !isYours(world)) return;
  const { id, from, to, left } = waiting;
  world.waiting = undefined;
  world.finger = { id, from, moved: false };
  setDown(world, from.x, from.z);
  lead(world, to);
  if (left) leave(world);
}

/** When all is full, the longest gets up. */
function stepEnd(world: Dots, dt: number) {
  'worklet';
  const { turn, animals, tip, columns, rows, still } = world;
  if (!turn.over || turn.gone || world.drawing) return;
  const before = world.full;
  world.full += dt;
  const longest = longestOf(animals);
  if (!longest) return;
  if (still) {
    if (before < STANDS && world.full >= STANDS) {
      turn.gone = true;
      world.events.push({ what: 'away' });
    }
    return;
  }
  if (world.full > STANDS && !longest.leaves) {
    walkOff(longest, columns, rows);
    world.events.push({ what: 'animal', boxes: longest.boxes, side: -1 });
  }
  if (!longest.leaves) return;
  // A cat carries nothing: she pushes it over the edge.
  if (longest.boxes < 3 && longest.head > longest.way.length - longest.boxes - columns - 3) {
    const [x] = spotAt(longest.way, longest.head);
    tip.x += Math.min(0, x - 2.2 - tip.x) * Math.min(1, 14 * dt);
  }
  if (longest.tail < longest.way.length - longest.boxes - 0.5) return;
  // The pencil is hidden; for the picture everybody is there again.
  comeBack(longest);
  turn.gone = true;
  world.events.push({ what: 'away' }, { what: 'animal', boxes: longest.boxes, side: -1 });
}

/** Whoever has waited for long takes the pencil, taps the sheet with it, and gives it back. */
const TAPS = [0.5, 0.72, 0.94, 2.1, 2.32];
const BORED = 3;

export function stepDots(world: Dots, dt: number) {
  'worklet';
  const { turn, drawing } = world;
  if (world.bored >= 0) {
    world.bored += dt;
    if (world.bored > BORED) world.bored = -1;
  }
  world.guest = drawing && drawing.guest < 0 ? -1 : turn.theirs || drawing || world.bored >= 0 ? turn.guest : -1;
  if (drawing) stepDrawing(world, drawing, Math.min(dt, 0.05));
  catchUp(world);
  stepSheet(world, dt);
  for (const at of TAPS) {
    const off = Math.abs(world.bored - at);
    if (world.bored >= at && world.bored - dt < at) world.events.push({ what: 'taps' });
    if (off < 0.1 && !world.still) world.tip.h = 1.6 * off;
  }
  stepZoo(world, dt);
  for (const peep of world.peeps) peep.open = approach(peep.open, peep.stays ? 1 : 0, dt, 0.12);
  if (world.peeps.some(({ open, stays }) => !stays && open === 0)) world.peeps = world.peeps.filter(({ stays }) => stays);
  stepEnd(world, dt);
}

function resting(world: Dots) {
  'worklet';
  const { drawing, waiting, sent, hand, turn, peeps, animals, boxes, bored } = world;
  if (drawing || sent || hand || bored >= 0 || (turn.over && !turn.gone) || (waiting && isYours(world))) return false;
  for (const { open, stays } of peeps) if (open !== (stays ? 1 : 0)) return false;
  for (const { full } of boxes) if (full < 1) return false;
  for (const { head, way, tail, size, grows, glad } of animals) {
    if (glad > 0 || way.length - 1 - head > 0.004 || tail > 0.004 || Math.abs(size - 1) + Math.abs(grows) > 0.02) return false;
  }
  return isSheetCalm(world);
}

export const DOTS_HANDS = { down, move, up, resting };
