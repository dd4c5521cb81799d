import type { Swing } from '@/kit/numbers/motion';
import { clamp, lerp } from '@/kit/numbers/random';
import type { Loose, Span } from '../../shared/cord/cord';
import { type Places, placeConnect, type Spot } from './places';

/** A word in the crossword: where its first letter lies, in cells, and whether it goes down. */
export type Laid = { word: string; x: number; y: number; down: boolean };
/** What is new about a ring: the dog sleeps where words go, words go over the table's edge, a letter counts twice, a button is blank. */
export type Rule = 'plain' | 'dog' | 'edge' | 'twice' | 'blank';
export type Ring = {
  /** How many were used up before. */
  n: number;
  rule: Rule;
  /** A blank button is a question mark. */
  letters: string;
  /** What the ring holds, and which of it lies there already. */
  words: readonly Laid[];
  found: readonly number[];
  /** Where the dog sleeps, in cells. */
  dog: readonly [x: number, y: number];
};
export type Kept = Ring & {
  /** All that has been laid with other rings. */
  before: readonly Laid[];
  /** Words that nobody asked for are crumbs for the dog; and of which day they are. */
  crumbs: readonly string[];
  day: string;
};

/** A letter on its way to its cell. It begins after `wait` seconds. */
export type Flight = { letter: number; from: Spot; x: number; y: number; wait: number; t: number };
/** A letter that lies, and how far it has sprung up. */
export type Tile = { letter: number; x: number; y: number; hop: Swing };
export type Crumb = Spot & { fromX: number; fromY: number; t: number };
type Button = { x: Swing; y: Swing; press: number };
type Finger = Spot & {
  id: number;
  lastX: number;
  lastY: number;
  speed: number;
  went: number;
  /** How far the dog has been stroked slowly, in cells. */
  strokes: number;
  does: 'draws' | 'turns' | 'strolls' | 'strokes';
  /** How many letters had been tapped before it came. */
  typed: number;
};

export type ConnectEvent =
  | { what: 'letter'; button: number; place: number }
  | { what: 'back' | 'slipped' | 'there' | 'turned' | 'snored' | 'wagged' | 'wound' | 'pressed' | 'usedUp' | 'stands' }
  | { what: 'tapped'; x: number; y: number }
  | { what: 'plucked'; long: number }
  | { what: 'landed'; n: number; floor: boolean }
  | { what: 'crumb'; word: string }
  | { what: 'laid'; word: string; kept: { found: number[] } }
  | { what: 'moved'; kept: { dog: [number, number] } };

type View = { x: number; y: number; cell: number };
type Box = { left: number; top: number; right: number; end: number };

export type Connect = {
  places: Places;
  seed: number;
  rule: Rule;
  letters: string;
  words: readonly Laid[];
  found: number[];
  rare: readonly string[];
  buttons: Button[];
  /** How the disc is turned. */
  turn: Swing;
  path: number[];
  spans: Span[];
  /** How much cord has been pulled out behind the finger, and how far it went round the last button, in radians. */
  paid: number;
  wound: number;
  /** For how long tapped letters have been waiting; those of a screen reader wait for ever. */
  waits: number;
  patient: boolean;
  finger: Finger | undefined;
  loose: Loose | undefined;
  /** Where a loose cord is held: by a button, or by the last letter that flies, as -1. */
  held: number;
  flights: Flight[];
  tiles: Tile[];
  /** All cells that this ring fills. */
  cells: Spot[];
  crumbs: Crumb[];
  /** A letter on its way from the crossword into the blank button. */
  pulled: { letter: number; x: number; y: number; t: number; stays: boolean } | undefined;
  /** Where a hint points: the cells of a word, and how many of its letters it tells. */
  hint: { cells: { letter: number; x: number; y: number }[]; told: number; glow: number } | undefined;
  /** What the view shows: its middle and its cells' size. */
  look: { x: Swing; y: Swing; cell: Swing };
  home: View;
  all: View;
  /** Round all that was ever laid. */
  box: Box;
  /** A place that one wants to see from near, or all of it again. */
  aim: View | undefined;
  /** From 0 to 1, when the ring is used up: the disc rolls away, and one sees all. */
  away: number;
  dog: { x: number; y: number; toX: number; toY: number; fur: number; runs: number; ear: Swing; tail: Swing };
  moves: boolean;
  events: ConnectEvent[];
};

/** The dog's length and height in cells. */
export const DOG = { long: 4.9, high: 2.7 };
const BLANK = '?';

export function cellsOf({ word, x, y, down }: Laid) {
  'worklet';
  const cells = [];
  for (let n = 0; n < word.length; n++) cells.push({ letter: word.charCodeAt(n) - 97, x: x + (down ? 0 : n), y: y + (down ? n : 0) });
  return cells;
}

export function boxOf(words: readonly Laid[], around?: Box): Box {
  'worklet';
  const box = around ? { ...around } : { left: 1e6, top: 1e6, right: -1e6, end: -1e6 };
  for (const { word, x, y, down } of words) {
    box.left = Math.min(box.left, x);
    box.top = Math.min(box.top, y);
    box.right = Math.max(box.right, x + (down ? 1 : word.length));
    box.end = Math.max(box.end, y + (down ? word.length : 1));
  }
  return box;
}

/** With as much room as the dog takes. */
export function aroundDog([x, y]: Ring['dog'], box: Box): Box {
  'worklet';
  const [wide, high] = [0.53 * DOG.long, 0.45 * DOG.high];
  return {
    left: Math.min(box.left, x - wide),
    top: Math.min(box.top, y - high),
    right: Math.max(box.right, x + wide),
    end: Math.max(box.end, y + high),
  };
}

/** The middle of what lies there, and how large its cells can be. */
function frame({ left, top, right, end }: Box, most: number, wide: number, high: number): View {
  'worklet';
  return { x: (left + right) / 2, y: (top + end) / 2, cell: Math.min(most, (2 * wide) / (right - left), (2 * high) / (end - top)) };
}

/** Each cell once: words share the letters at which they cross. */
function cellsIn(words: readonly Laid[]) {
  'worklet';
  const cells: { letter: number; x: number; y: number }[] = [];
  for (const word of words) for (const cell of cellsOf(word)) if (!cells.some(({ x, y }) => x === cell.x && y === cell.y)) cells.push(cell);
  return cells;
}

const still = (at = 0): Swing => {
  'worklet';
  return { at, speed: 0 };
};

const newButtons = (letters: string) => {
  'worklet';
  const buttons: Button[] = [];
  while (buttons.length < letters.length) buttons.push({ x: still(), y: still(), press: 0 });
  return buttons;
};

/** So many points a cell should have, at the least. */
const SMALLEST = 29;
/** And so many at the end, so that one can read them. */
const READ = 19;

export const homeOf = (words: readonly Laid[], dog: Ring['dog'], { view }: Places) => {
  'worklet';
  const box = boxOf(words);
  const both = frame(aroundDog(dog, box), 42, view.wide, view.high);
  // On a small phone letters matter more than the whole of a dog.
  return both.cell < SMALLEST ? frame(box, SMALLEST, view.wide, view.high) : both;
};

/** All that was ever laid; where its letters could not be read any more, as much of it as there is room for round the newest. */
const allOf = (box: Box, { width, top, bottom }: Places, newest: readonly Laid[]): View => {
  'worklet';
  const [wide, high] = [width / 2 - 14, (bottom - top) / 2 - 6];
  const all = frame(box, 46, wide, high);
  if (all.cell >= READ || !newest.length) return all;
  const near = boxOf(newest);
  const towards = (middle: number, from: number, to: number, half: number) => {
    'worklet';
    return to - from < 2 * half ? (from + to) / 2 : clamp(middle, from + half, to - half);
  };
  return {
    x: towards((near.left + near.right) / 2, box.left, box.right, wide / READ),
    y: towards((near.top + near.end) / 2, box.top, box.end, high / READ),
    cell: READ,
  };
};

/** `rare` are the words that are crumbs. */
export function newConnect({ rule, letters, words, found, before, dog }: Kept, rare: readonly string[], places: Places): Connect {
  const box = boxOf([...before, ...words]);
  const home = homeOf(words.length ? words : before.slice(-8), dog, places);
  return {
    places,
    seed: 3,
    rule,
    letters,
    words,
    found: [...found],
    rare,
    buttons: newButtons(letters),
    turn: still(),
    path: [],
    spans: [],
    paid: 0,
    wound: 0,
    waits: 0,
    patient: false,
    finger: undefined,
    loose: undefined,
    held: 0,
    flights: [],
    tiles: cellsIn(found.map((n) => words[n])).map((cell) => ({ ...cell, hop: still() })),
    cells: cellsIn(words),
    crumbs: [],
    pulled: undefined,
    hint: undefined,
    look: { x: still(home.x), y: still(home.y), cell: still(home.cell) },
    home,
    all: allOf(box, places, words),
    box,
    aim: undefined,
    away: 0,
    dog: { x: dog[0], y: dog[1], toX: dog[0], toY: dog[1], fur: 0, runs: 0, ear: still(), tail: still() },
    moves: true,
    events: [],
  };
}

/** The dog belongs to what one sees at the end. */
export function showDogToo(world: Connect) {
  'worklet';
  const { dog, box, places, words } = world;
  world.all = allOf(aroundDog([dog.toX, dog.toY], box), places, words);
}

/** A ring that was left with all its words found: the disc is gone, and all can be seen. */
export function showAll(world: Connect) {
  world.away = 1;
  showDogToo(world);
  const { look, all } = world;
  [look.x.at, look.y.at, look.cell.at] = [all.x, all.y, all.cell];
}

/** The disc comes back with other letters; what was laid with it stays. */
export function bringRing(world: Connect, { rule, letters, words, dog }: Ring, rare: readonly string[]) {
  'worklet';
  world.places = placeConnect(world.places, letters.length);
  // With a blank button there is nothing to fill yet: one looks at what lies there, and chooses.
  world.home = homeOf(words.length ? words : world.words, dog, world.places);
  Object.assign(world, { rule, letters, words, rare, found: [], path: [], spans: [], hint: undefined, aim: undefined, finger: undefined });
  world.buttons = newButtons(letters);
  world.turn = still(-0.4);
  world.crumbs = [];
  world.cells = cellsIn(words);
  world.box = boxOf(words, world.box);
  world.all = allOf(world.box, world.places, world.words);
  [world.dog.toX, world.dog.toY] = [dog[0], dog[1]];
  world.moves = true;
}

/** A letter leaves the crossword for the blank button, and brings other words. */
export function pressIn(
  world: Connect,
  { letters, words, dog }: Pick<Ring, 'letters' | 'words' | 'dog'>,
  rare: readonly string[],
  x: number,
  y: number,
) {
  'worklet';
  Object.assign(world, { letters, words, rare, found: [], hint: undefined });
  world.pulled = { letter: letters.charCodeAt(letters.length - 1) - 97, x, y, t: 0, stays: false };
  world.cells = cellsIn(words);
  world.box = boxOf(words, world.box);
  world.all = allOf(world.box, world.places, world.words);
  world.home = homeOf(words, dog, world.places);
  [world.dog.toX, world.dog.toY] = [dog[0], dog[1]];
  world.moves = true;
}

/** A letter that brings nothing shakes its head where it lies. */
export function refuse(world: Connect, letter: number, x: number, y: number) {
  'worklet';
  world.pulled = { letter, x, y, t: 0, stays: true };
  world.moves = true;
}

/** What the dog liked best lies in the crossword, and he on it. */
export function layByNight(world: Connect, word: Laid, dog: readonly [x: number, y: number]) {
  'worklet';
  for (const cell of cellsOf(word)) world.tiles.push({ ...cell, hop: still() });
  world.box = boxOf([word], world.box);
  world.all = allOf(world.box, world.places, world.words);
  world.dog.x = world.dog.toX = dog[0];
  world.dog.y = world.dog.toY = dog[1];
  if (world.away === 1) {
    showDogToo(world);
    world.aim = world.all;
  }
  world.moves = true;
}

/** Lights up the cells of a word, and tells so many of its letters. */
export function pointAt(world: Connect, at: number, told: number) {
  'worklet';
  world.hint = at < 0 ? undefined : { cells: cellsOf(world.words[at]), told, glow: 0 };
  // Whoever has strolled away is led back to it.
  if (at >= 0 && world.away === 0) world.aim = world.home;
  world.moves = true;
}

export const isBlank = ({ letters }: Pick<Connect, 'letters'>) => {
  'worklet';
  return letters.endsWith(BLANK);
};

export const hasEnded = ({ words, found }: Pick<Kept, 'words' | 'found'>) => {
  'worklet';
  return words.length > 0 && found.length === words.length;
};

export function buttonAt({ places, turn, buttons }: Connect, n: number): Spot {
  'worklet';
  const way = -Math.PI / 2 + (2 * Math.PI * n) / buttons.length + turn.at;
  const { x, y } = buttons[n];
  return { x: places.disc.x + places.ring * Math.cos(way) + x.at, y: places.disc.y + places.ring * Math.sin(way) + y.at };
}

/** Where a cell's middle is seen in the window. */
export function seen({ look, places, away }: Connect, x: number, y: number): Spot {
  'worklet';
  const middle = lerp(places.view.y, (places.top + places.bottom) / 2, away * away * (3 - 2 * away));
  return { x: places.view.x + (x + 0.5 - look.x.at) * look.cell.at, y: middle + (y + 0.5 - look.y.at) * look.cell.at };
}

/** Which cell is seen at a place in the window. */
export function cellAt(world: Connect, x: number, y: number): Spot {
  'worklet';
  const zero = seen(world, 0, 0);
  return { x: Math.round((x - zero.x) / world.look.cell.at), y: Math.round((y - zero.y) / world.look.cell.at) };
}

export function isOnDog(world: Connect, x: number, y: number) {
  'worklet';
  const { dog, look } = world;
  const at = seen(world, dog.x - 0.5, dog.y - 0.5);
  return Math.abs(x - at.x) < 0.46 * DOG.long * look.cell.at && Math.abs(y - at.y) < 0.4 * DOG.high * look.cell.at;
}

/** The dog lies on cells that are still to be filled: their words have to wait. */
export function isCovered({ dog }: Connect, x: number, y: number) {
  'worklet';
  return Math.abs(x + 0.5 - dog.toX) < 0.42 * DOG.long && Math.abs(y + 0.5 - dog.toY) < 0.34 * DOG.high;
}

/** Whether he keeps a word from lying down. */
export function isInTheWay(world: Connect, word: Laid) {
  'worklet';
  for (const { x, y } of cellsOf(word))
    if (isCovered(world, x, y) && !world.tiles.some((tile) => tile.x === x && tile.y === y)) return true;
  return false;
}
