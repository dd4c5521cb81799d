import type { SkPicture } from '@shopify/react-native-skia';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { maybeShimmers, shimmerAfter } from '../../shared/rest/shimmer';
import { letterAt, middleOf, type Places } from './places';
import { COLUMNS, ROWS } from './sheet';

/** A pencil goes along a word and round its end; let go, the ring closes, or the line is rubbed out. */
export type Ring = {
  from: number;
  to: number;
  /** How many cells the pencil is along. */
  along: number;
  closing: number;
  gone: number;
  kept: boolean;
  word: number;
  /** Which pencil draws it: another for each word. */
  lead: number;
  /** As it is drawn, once it is closed. */
  drawn?: SkPicture;
};
export type Letter = {
  x: number;
  y: number;
  /** Standing out, 1, or pressed into the board, below 0. */
  high: number;
  lit: number;
};

export type Search = {
  places: Places;
  seconds: number;
  /** Letters from 0 to 25. */
  glyphs: number[];
  letters: Letter[];
  /** Where the words lie, and which line a finger drew from one end to the other. */
  words: readonly Line[];
  finger: { x: number; y: number; id: number } | undefined;
  ring: Ring | undefined;
  rings: Ring[];
  lens: {
    x: number;
    y: number;
    vx: number;
    vy: number;
    aimX: number;
    aimY: number;
    /** Lifted, 1, or lying. */
    near: number;
  };
  /** Seconds since the last word was found, or -1; then each letter that is left has a place. */
  speaks: number;
  speech: { cell: number; x: number; y: number }[];
  /** Cells at which a hint points. */
  hint: readonly number[];
  still: boolean;
  /** Seconds without a hand. */
  idle: number;
  events: SearchEvent[];
};
type Line = { from: number; to: number };
export type SearchEvent =
  | { what: 'draw' | 'rub' | 'speak' | 'guest' | 'stands' }
  | { what: 'letter'; far: number }
  | { what: 'close'; long: number }
  | { what: 'found'; word: number }
  /** A letter was only tapped. */
  | { what: 'choose'; cell: number }
  | { what: 'settle'; n: number };

/** The cells from one end of a line to the other. */
export function cellsOf({ from, to }: { from: number; to: number }) {
  'worklet';
  const [dx, dy] = [(to % COLUMNS) - (from % COLUMNS), Math.floor(to / COLUMNS) - Math.floor(from / COLUMNS)];
  const count = Math.max(Math.abs(dx), Math.abs(dy));
  const step = Math.sign(dx) + COLUMNS * Math.sign(dy);
  return Array.from({ length: count + 1 }, (_, n) => from + n * step);
}

const ringOf = ({ from, to }: Line, word: number, lead: number, closing: number): Ring => {
  'worklet';
  return { from, to, along: closing ? Math.max(1, cellsOf({ from, to }).length - 1) : 0, closing, gone: 0, kept: true, word, lead };
};

export function newSearch(places: Places, letters: string, words: readonly Line[], found: readonly number[], still = false): Search {
  return {
    places,
    seconds: 0,
    glyphs: Array.from(letters, (letter) => letter.charCodeAt(0) - 97),
    letters: Array.from(letters, (_, n) => ({ ...middleOf(places, n), high: 0, lit: 0 })),
    words,
    finger: undefined,
    ring: undefined,
    rings: found.map((word, n) => ringOf(words[word], word, n, 1)),
    lens: { x: places.home.x, y: places.home.y, vx: 0, vy: 0, aimX: 0, aimY: -1, near: 0 },
    speaks: -1,
    speech: [],
    hint: [],
    still,
    idle: 0,
    events: [],
  };
}

const keptOf = (rings: readonly Ring[]) => {
  'worklet';
  return rings.filter(({ kept }) => kept).length;
};

export function touchSearch(search: Search, id: number, x: number, y: number) {
  'worklet';
  const cell = letterAt(search.places, x, y);
  if (cell < 0 || search.speaks >= 0 || search.finger) return;
  search.finger = { x, y, id };
  search.idle = 0;
  search.ring = { from: cell, to: cell, along: 0, closing: 0, gone: 0, kept: false, word: -1, lead: keptOf(search.rings) };
  search.lens.aimX = 0;
  search.lens.aimY = -1;
  search.events.push({ what: 'draw' });
}

/** The finger may wander: the line keeps to one of eight directions. */
export function moveSearch(search: Search, id: number, x: number, y: number) {
  'worklet';
  const { ring, places, finger, lens } = search;
  if (!ring || finger?.id !== id) return;
  finger.x = x;
  finger.y = y;
  const from = middleOf(places, ring.from);
  const [dx, dy] = [(x - from.x) / places.cell, (y - from.y) / places.cell];
  const far = Math.hypot(dx, dy);
  if (far < 0.5) {
    ring.to = ring.from;
    return;
  }
  const eighth = (Math.round((Math.atan2(dy, dx) * 4) / Math.PI) * Math.PI) / 4;
  const [stepX, stepY] = [Math.round(Math.cos(eighth)), Math.round(Math.sin(eighth))];
  const [column, row] = [ring.from % COLUMNS, Math.floor(ring.from / COLUMNS)];
  const most = Math.min(stepX > 0 ? COLUMNS - 1 - column : stepX < 0 ? column : 9, stepY > 0 ? ROWS - 1 - row : stepY < 0 ? row : 9);
  const steps = clamp(Math.round((dx * stepX + dy * stepY) / (stepX * stepX + stepY * stepY)), 0, most);
  const to = ring.from + steps * (stepX + COLUMNS * stepY);
  if (to !== ring.to) search.events.push({ what: 'letter', far: steps });
  ring.to = to;
  const long = Math.hypot(stepX, stepY);
  lens.aimX = stepX / long;
  lens.aimY = stepY / long;
}

/** Let go: round a word the ring closes, anything else is rubbed out. */
export function leaveSearch(search: Search, id: number) {
  'worklet';
  const { ring, finger, rings, words, events } = search;
  if (!ring || finger?.id !== id) return;
  search.finger = undefined;
  search.ring = undefined;
  search.idle = 0;
  const { from, to } = ring;
  if (from === to) {
    events.push({ what: 'choose', cell: from });
    return;
  }
  const word = words.findIndex((one) => (one.from === from && one.to === to) || (one.from === to && one.to === from));
  const found = word >= 0 && !rings.some((one) => one.kept && one.word === word);
  ring.kept = found;
  ring.word = found ? word : -1;
  rings.push(ring);
  if (found) events.push({ what: 'close', long: cellsOf(ring).length }, { what: 'found', word });
  else events.push({ what: 'rub' });
}

/** These are found now: a ring that is missing is drawn, one too many rubbed out. */
export function show(search: Search, found: readonly number[]) {
  'worklet';
  const { rings, words } = search;
  for (const ring of rings) {
    if (!ring.kept || found.includes(ring.word)) continue;
    ring.kept = false;
    ring.word = -1;
  }
  found.forEach((word, n) => {
    if (!rings.some((ring) => ring.kept && ring.word === word)) rings.push(ringOf(words[word], word, n, 0));
  });
}

export function point(search: Search, hint: readonly number[]) {
  'worklet';
  search.hint = hint;
}

/** Seconds from the last word until the letters stand, besides the time that each takes; then until the guest is there. */
const STANDS = 2.4;
export const COMES = 1.5;

/** For how long the letters have stood. */
export const standing = ({ speaks, speech }: Pick<Search, 'speaks' | 'speech'>) => {
  'worklet';
  return speaks < 0 ? -1 : speaks - STANDS - 0.13 * speech.length;
};

/** All are found: the letters that are left come together. `lines` are the lengths of their words, line by line. */
export function speak(search: Search, left: number[], lines: number[][]) {
  'worklet';
  const { places } = search;
  const gap = 0.55;
  const longs = lines.map((words) => words.reduce((sum, word) => sum + word, gap * (words.length - 1)));
  const wide = Math.min(1, (COLUMNS - 0.2) / Math.max(...longs)) * places.cell;
  search.speaks = search.still ? STANDS + 0.13 * left.length : 0;
  search.events.push({ what: 'speak' });
  let n = 0;
  lines.forEach((words, line) => {
    let x = places.x + (COLUMNS / 2) * places.cell - (longs[line] / 2 - 0.5) * wide;
    const y = places.y + (ROWS / 2 + (line - (lines.length - 1) / 2) * 1.3) * places.cell;
    for (const word of words) {
      for (let k = 0; k < word; k++, n++, x += wide) if (left[n] !== undefined) search.speech.push({ cell: left[n], x, y });
      x += gap * wide;
    }
  });
}

function stepLens({ lens, finger, places, ring }: Search, dt: number) {
  'worklet';
  const { cell, home, x, y } = places;
  let [goalX, goalY] = [home.x, home.y];
  if (finger && ring) {
    // It runs ahead, from letter to letter, so that the thumb hides nothing.
    const [stepX, stepY] = [Math.round(lens.aimX), Math.round(lens.aimY)];
    const at = middleOf(places, ring.to);
    goalX = clamp(at.x + 2 * stepX * cell, x + 0.5 * cell, x + (COLUMNS - 0.5) * cell);
    goalY = clamp(at.y + 2 * stepY * cell, y + 0.5 * cell, y + (ROWS - 0.5) * cell);
  }
  const pull = ring ? 190 : 60;
  const drag = 1.75 * Math.sqrt(pull);
  lens.vx += (pull * (goalX - lens.x) - drag * lens.vx) * dt;
  lens.vy += (pull * (goalY - lens.y) - drag * lens.vy) * dt;
  lens.near += ((finger ? 1 : 0) - lens.near) * Math.min(1, (finger ? 14 : 7) * dt);
  lens.x += lens.vx * dt;
  lens.y += lens.vy * dt;
}

/** Where the last two words begin: there it shimmers for whoever stops. */
function lastOnes({ words, rings, speaks }: Search) {
  'worklet';
  const left = words.filter((_, n) => !rings.some((ring) => ring.kept && ring.word === n));
  return speaks < 0 && left.length <= 2 ? left.map(({ from }) => from) : [];
}

function advance(search: Search, dt: number) {
  'worklet';
  search.seconds += dt;
  search.idle += dt;
  const { letters, ring, rings, speech, places, hint } = search;
  const under = ring ? cellsOf(ring) : [];
  if (ring) ring.along += (under.length - 1 - ring.along) * Math.min(1, 16 * dt);
  for (let n = 0; n < letters.length; n++) {
    const lit = under.includes(n) || hint.includes(n) ? 1 : 0;
    const letter = letters[n];
    if (letter.lit !== lit) letter.lit = lit ? Math.min(1, letter.lit + 9 * dt) : Math.max(0, letter.lit - 3.5 * dt);
  }
  const shimmer = 0.8 * shimmerAfter(search.idle, search.still);
  if (shimmer > 0) for (const n of lastOnes(search)) letters[n].lit = Math.max(letters[n].lit, shimmer);
  for (const one of rings) {
    one.along += (cellsOf(one).length - 1 - one.along) * Math.min(1, 20 * dt);
    if (one.kept) one.closing = Math.min(1, one.closing + dt / 0.42);
    else one.gone += dt / 0.45;
  }
  if (rings.some(({ gone }) => gone >= 1)) search.rings = rings.filter(({ gone }) => gone < 1);
  stepLens(search, dt);
  if (search.speaks < 0) return;
  const before = search.speaks;
  search.speaks += dt;
  // What belongs to a word sinks into the board; what is left gets up, one after the other.
  const sunk = smoothstep(0.5, 1.6, search.speaks);
  for (const letter of letters) letter.high = -sunk;
  speech.forEach(({ cell, x, y }, n) => {
    const letter = letters[cell];
    const starts = 1.5 + 0.13 * n;
    const way = smoothstep(0, 0.75, search.speaks - starts);
    const from = middleOf(places, cell);
    letter.high = smoothstep(0.4, 1, search.speaks) * 0.4 + 0.6 * Math.min(1, way * 3) + 0.9 * Math.sin(Math.PI * way);
    letter.x = from.x + (x - from.x) * way;
    letter.y = from.y + (y - from.y) * way;
    if (before < starts + 0.75 && search.speaks >= starts + 0.75) search.events.push({ what: 'settle', n });
  });
  const stood = standing(search);
  if (stood - dt < 0.2 && stood >= 0.2) search.events.push({ what: 'guest' });
  if (stood - dt < COMES && stood >= COMES) search.events.push({ what: 'stands' });
}

/** In steps that are short enough for its springs, however long a frame took. */
export function stepSearch(search: Search, dt: number) {
  'worklet';
  const steps = Math.max(1, Math.ceil(dt * 55));
  for (let n = 0; n < steps; n++) advance(search, dt / steps);
}

/** So long a guest looks on, in seconds; then nothing moves any more. */
export const LOOKS_ON = 6;

export function resting(search: Search) {
  'worklet';
  const { finger, rings, lens, letters, hint, speaks } = search;
  if (finger || rings.some(({ kept, closing }) => !kept || closing < 1)) return false;
  if (speaks >= 0 && standing(search) < LOOKS_ON) return false;
  if (maybeShimmers(search.idle) && lastOnes(search).length) return false;
  if (Math.hypot(lens.vx, lens.vy) > 2 || lens.near > 0.01) return false;
  return letters.every(({ lit }, n) => lit === (hint.includes(n) ? 1 : 0));
}
