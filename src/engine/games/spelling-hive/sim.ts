import { clamp, smoothstep } from '@/kit/numbers/random';
import type { Stripes } from './honey';
import type { Places } from './places';
import { cellAt, jarAt } from './places';
import { JAR } from './sheet';

/** A cell gives way, and honey rises in it. */
export type Cell = { press: number; speed: number; honey: number; gold: number; held: boolean };
/** Honey hangs between two cells, or between a cell and the finger. */
export type Thread = { sag: number; speed: number; gap: number };
export type Layer = {
  word: string;
  dark: number;
  size: number;
  /** For how long it calls the queen. */
  calls?: number;
};
/** The cells of a word, in order. */
export type Line = {
  cells: number[];
  threads: Thread[];
  /** Sent, it waits for an answer: the bee comes, or it tears. */
  how: 'open' | 'sent' | 'taken' | 'torn';
  /** How far along the word the bee has drunk, in cells. */
  drunk: number;
  coming?: Layer;
};
export type Bee = {
  x: number;
  y: number;
  vx: number;
  vy: number;
  /** 1 to the left, -1 to the right, and between while it turns. */
  face: number;
  lean: number;
  belly: number;
  doing: 'sleeps' | 'sits' | 'shows' | 'drinks' | 'carries' | 'drips' | 'returns';
  since: number;
};

export type HiveEvent =
  | { what: 'press'; cell: number; far: number }
  | { what: 'typed'; cells: number[] }
  | { what: 'sent'; cells: number[]; swept: boolean }
  | { what: 'refuse' | 'drink' | 'wings' | 'lands' | 'queen' | 'lid' | 'stands' | 'turn' }
  | { what: 'drip'; dark: number; level: number };

export type Hive = {
  places: Places;
  /** By cell, from 0 to 25. */
  letters: number[];
  /** Which cell is golden. */
  gold: number;
  /** On which cell a crown lies, or -1; and how far it has come down. */
  crown: { cell: number; down: number };
  /** Whether what is tapped so far is a word: then a sweep begins another one. */
  ready: boolean;
  seconds: number;
  cells: Cell[];
  /** The word that is being written. */
  line: Line;
  /** Those that were sent: she takes one after the other. */
  sent: Line[];
  /** How a word begins that she shows of her own accord: its cells, and what she has walked of them. */
  shown: { way: readonly number[]; line: Line } | undefined;
  finger: { x: number; y: number; id: number; swept: boolean } | undefined;
  coming: Layer | undefined;
  bee: Bee;
  drop: { x: number; y: number; speed: number; size: number } | undefined;
  layers: Layer[];
  /** Their picture. */
  stripes: Stripes | undefined;
  /** The height of the honey, a part of the jar; and its surface: leaning, and bulging. */
  level: number;
  surface: { lean: number; leaning: number; bulge: number; bulging: number };
  /** Seconds since the queen was called, or -1; and how long she stays. */
  queen: number;
  stays: number;
  /** Seconds since the lid was closed, or -1. */
  closed: number;
  /** At which cells a hint points. */
  lit: readonly number[];
  /** Seconds without a hand. */
  idle: number;
  still: boolean;
  events: HiveEvent[];
};

export const QUEEN_STAYS = 4.6;
/** From then on the jar is held up, and stands. */
export const LID_STANDS = 2.6;

/** Seconds without a hand until she sits down. */
const SLEEPY = 5;

const newLine = (): Line => {
  'worklet';
  return { cells: [], threads: [], how: 'open', drunk: 0 };
};

type Comb = { letters: string; gold: number; crown?: number };

export function newHive(places: Places, { letters, gold, crown = -1 }: Comb, layers: Layer[], still = false): Hive {
  const level = layers.reduce((sum, { size }) => sum + size, 0);
  const { x, y } = rimOf(places);
  return {
    places,
    letters: Array.from(letters, (letter) => letter.charCodeAt(0) - 97),
    gold,
    crown: { cell: crown, down: 1 },
    ready: false,
    seconds: 0,
    cells: places.cells.map((_, n) => ({ press: 0, speed: 0, honey: 0, gold: n === gold ? 1 : 0, held: false })),
    line: newLine(),
    sent: [],
    shown: undefined,
    finger: undefined,
    coming: undefined,
    bee: { x, y, vx: 0, vy: 0, face: 1, lean: 0, belly: 0, doing: 'sleeps', since: 0 },
    drop: undefined,
    layers,
    stripes: undefined,
    level,
    surface: { lean: 0, leaning: 0, bulge: 0, bulging: 0 },
    queen: -1,
    stays: QUEEN_STAYS,
    closed: -1,
    lit: [],
    idle: 0,
    still,
    events: [],
  };
}

/** Where she sleeps. */
function rimOf({ jar, radius }: Places) {
  'worklet';
  return { x: jar.x + 132 * jar.scale, y: jar.y + 16 * jar.scale - 0.15 * radius };
}

/** It waits in the air, beside the jar. */
function homeOf({ jar, width }: Places) {
  'worklet';
  return { x: Math.min(width - 44, jar.x + (JAR.width + 40) * jar.scale), y: jar.y + 96 * jar.scale };
}

function addCell(hive: Hive, cell: number) {
  'worklet';
  const { line } = hive;
  if (line.cells.length) line.threads.push({ sag: 0, speed: 60, gap: 0 });
  line.cells.push(cell);
  hive.cells[cell].speed += 9;
  hive.events.push({ what: 'press', cell, far: line.cells.length - 1 });
}

/** Gives the word to the bee; whether it is one, the game says with \`takeWord\` or \`refuseWord\`. */
export function send(hive: Hive, swept = false) {
  'worklet';
  const { line, sent, events } = hive;
  if (!line.cells.length) return;
  line.how = 'sent';
  hive.ready = false;
  sent.push(line);
  hive.line = newLine();
  events.push({ what: 'sent', cells: line.cells, swept });
}

/** More letters than the longest word has. */
const MOST = 14;

/** A finger comes down on a letter, or on the word above the comb, which sends it. */
export function touchHive(hive: Hive, id: number, x: number, y: number) {
  'worklet';
  const { closed, finger, line, places } = hive;
  hive.idle = 0;
  if (closed >= 0) {
    if (closed > LID_STANDS) hive.events.push({ what: 'turn' });
    return;
  }
  if (finger) return;
  const { word } = places;
  if (line.cells.length > 1 && Math.abs(y - word.y) < 0.8 * word.size && Math.abs(x - word.x) < 2.4 * places.radius) return send(hive);
  const cell = cellAt(places, x, y);
  if (cell < 0 || line.cells.length >= MOST) return;
  addCell(hive, cell);
  hive.cells[cell].held = true;
  hive.finger = { x, y, id, swept: false };
}

/** It sweeps on: each cell that it crosses joins the word. */
export function sweepHive(hive: Hive, id: number, x: number, y: number) {
  'worklet';
  const { finger, line, places } = hive;
  if (finger?.id !== id) return;
  hive.idle = 0;
  // A quick finger is not to fly over a cell.
  const steps = Math.max(1, Math.ceil(Math.hypot(x - finger.x, y - finger.y) / (0.5 * places.radius)));
  const from = { ...finger };
  for (let n = 1; n <= steps; n++) {
    const [px, py] = [from.x + ((x - from.x) * n) / steps, from.y + ((y - from.y) * n) / steps];
    const cell = cellAt(places, px, py, true);
    if (cell < 0 || cell === hive.line.cells[hive.line.cells.length - 1] || hive.line.cells.length >= MOST) continue;
    if (!finger.swept && hive.ready) {
      // A whole word was tapped before: that one goes to the bee, and this is the next.
      const first = line.cells.pop() as number;
      line.threads.pop();
      send(hive);
      hive.line.cells.push(first);
    }
    for (const other of hive.cells) other.held = false;
    hive.cells[cell].held = true;
    addCell(hive, cell);
    finger.swept = true;
  }
  finger.x = x;
  finger.y = y;
}

/** What was swept is sent; what was tapped waits for more. */
export function leaveHive(hive: Hive, id: number) {
  'worklet';
  const { finger, line } = hive;
  if (finger?.id !== id) return;
  hive.finger = undefined;
  for (const cell of hive.cells) cell.held = false;
  if (finger.swept) send(hive, true);
  else hive.events.push({ what: 'typed', cells: [...line.cells] });
}

/** Letters that were tapped, as they are to lie there now. */
export function write(hive: Hive, cells: readonly number[]) {
  'worklet';
  hive.idle = 0;
  hive.line = {
    ...newLine(),
    cells: [...cells],
    threads: cells.slice(1).map(() => ({ sag: 0.14 * hive.places.radius, speed: 0, gap: 0 })),
  };
}

/** She looks out for so many seconds. */
function callQueen(hive: Hive, stays: number) {
  'worklet';
  if (hive.queen >= 0) return;
  hive.queen = hive.still ? 1.1 : 0;
  hive.stays = stays;
  hive.events.push({ what: 'queen' });
}

function land(hive: Hive, layer: Layer) {
  'worklet';
  hive.layers.push(layer);
  if (!hive.still) {
    hive.surface.bulging -= 90;
    hive.surface.leaning += 20;
  }
  hive.events.push({ what: 'drip', dark: layer.dark, level: hive.level });
  if (layer.calls) callQueen(hive, layer.calls);
}

/** It is a word: the bee comes for it, as it is spelt. */
export function takeWord(hive: Hive, cells: number[], coming: Layer, gold: number) {
  'worklet';
  const { sent, bee } = hive;
  hive.idle = 0;
  hive.gold = gold;
  let line = sent.find(({ how }) => how === 'sent');
  if (!line) {
    line = newLine();
    sent.push(line);
  }
  line.cells = cells;
  line.threads = cells.slice(1).map((_, n) => line.threads[n] ?? { sag: 0, speed: 60, gap: 0 });
  line.how = 'taken';
  line.coming = coming;
  if (hive.still) {
    sent.splice(sent.indexOf(line), 1);
    return land(hive, coming);
  }
  if (bee.doing === 'sleeps') hive.events.push({ what: 'wings' });
  if (bee.doing === 'sleeps' || bee.doing === 'sits' || bee.doing === 'shows' || bee.doing === 'returns') {
    bee.doing = 'drinks';
    bee.since = 0;
  }
}

/** It is none: the threads tear, and run back into their cells. If the golden letter is missing, that one shivers. */
export function refuseWord(hive: Hive, golden: boolean) {
  'worklet';
  const line = hive.sent.find(({ how }) => how === 'sent');
  if (!line) return;
  line.how = 'torn';
  if (golden) hive.cells[hive.gold].speed -= 15;
  hive.events.push({ what: 'refuse' });
}

/** A word was taken back, and its honey drunk. */
export function takeBack(hive: Hive, layers: Layer[], gold: number) {
  'worklet';
  const { bee, surface } = hive;
  hive.idle = 0;
  hive.layers = layers;
  hive.gold = gold;
  hive.sent = [];
  hive.coming = undefined;
  hive.drop = undefined;
  surface.bulging += 60;
  if (bee.doing !== 'sleeps') bee.doing = 'returns';
}

export function point(hive: Hive, lit: readonly number[]) {
  'worklet';
  hive.lit = lit;
  hive.idle = 0;
}

/** The queen has left her crown on another cell. */
export function crownCell(hive: Hive, cell: number) {
  'worklet';
  if (hive.crown.cell !== cell) hive.crown = { cell, down: hive.still ? 1 : 0 };
}

/** Nobody has found a word for a while: she walks over the first letters of one, unless a hand is at it. */
export function showWay(hive: Hive, way: readonly number[]) {
  'worklet';
  const { bee, line, sent, finger, closed, queen, still } = hive;
  if (still || finger || line.cells.length || sent.length || closed >= 0 || queen >= 0) return;
  if (bee.doing !== 'sleeps' && bee.doing !== 'sits') return;
  hive.shown = { way, line: newLine() };
  hive.idle = SLEEPY;
  bee.doing = 'shows';
  bee.since = 0;
  hive.events.push({ what: 'wings' });
}

/** What is tapped so far is a word, or not yet. */
export function setReady(hive: Hive, ready: boolean) {
  'worklet';
  hive.ready = ready;
}

/** After each drop: what `paintLayers` made of all words. */
export function showStripes(hive: Hive, stripes: Stripes) {
  'worklet';
  for (const image of hive.stripes?.images ?? []) image.dispose();
  hive.stripes = stripes;
}

/** Once she has brought all words. */
export function closeJar(hive: Hive) {
  'worklet';
  if (hive.closed >= 0 || hive.coming || hive.sent.length) return;
  hive.closed = hive.still ? LID_STANDS - 0.1 : 0;
  // What was tapped while the last drop was on its way.
  hive.line = newLine();
  hive.finger = undefined;
  for (const cell of hive.cells) cell.held = false;
  hive.events.push({ what: 'lid' });
}

/** Where the word leads, \`at\` cells along it. */
export function alongWord({ cells: word, threads }: Line, { cells }: Places, at: number) {
  'worklet';
  const n = Math.min(word.length - 1, Math.floor(at));
  const from = cells[word[n]];
  const to = cells[word[Math.min(word.length - 1, n + 1)]];
  const t = at - n;
  const sag = threads[n]?.sag ?? 0;
  return { x: from.x + (to.x - from.x) * t, y: from.y + (to.y - from.y) * t + 4 * sag * t * (1 - t) };
}

/** How far the jar has come towards us, and how much light is behind it. */
export const heldUp = ({ closed }: Hive) => {
  'worklet';
  return closed < 0 ? 0 : smoothstep(0.9, 2.3, closed);
};

function fly(bee: Bee, x: number, y: number, pull: number, dt: number) {
  'worklet';
  const drag = 2.1 * Math.sqrt(pull);
  bee.vx += (pull * (x - bee.x) - drag * bee.vx) * dt;
  bee.vy += (pull * (y - bee.y) - drag * bee.vy) * dt;
  bee.x += bee.vx * dt;
  bee.y += bee.vy * dt;
  if (Math.abs(bee.vx) > 24) bee.face += (-Math.sign(bee.vx) - bee.face) * Math.min(1, 11 * dt);
  else if (Math.abs(bee.face) < 0.99) bee.face += (Math.sign(bee.face || 1) - bee.face) * Math.min(1, 11 * dt);
  bee.lean += (clamp(-bee.vx / 900, -0.4, 0.4) - bee.lean) * Math.min(1, 8 * dt);
}

/** After a while she sits down on the rim, and in the end on the lid. */
function seatOf(hive: Hive) {
  'worklet';
  const near = heldUp(hive);
  if (near <= 0.3) return rimOf(hive.places);
  const { x, y, scale } = jarAt(hive.places, near);
  return { x: x + 26 * scale, y: y - 117 * scale - 0.24 * hive.places.radius };
}

/** She takes the next word, or goes home. */
function goOn(hive: Hive) {
  'worklet';
  const { bee, sent } = hive;
  bee.doing = sent.some(({ how }) => how === 'taken') ? 'drinks' : 'returns';
  bee.since = 0;
}

/** Her threads run back into their cells, at the end or because a hand has come. */
function endShowing(hive: Hive) {
  'worklet';
  if (!hive.shown) return;
  hive.shown.line.how = 'torn';
  hive.sent.push(hive.shown.line);
  hive.shown = undefined;
  if (hive.bee.doing === 'shows') goOn(hive);
}

function stepShowing(hive: Hive, dt: number) {
  'worklet';
  const { bee, places, shown } = hive;
  if (!shown) return goOn(hive);
  const { way, line } = shown;
  const next = Math.min(line.cells.length, way.length - 1);
  const { x, y } = places.cells[way[next]];
  const above = y - 0.52 * places.radius;
  fly(bee, x + 0.1 * places.radius, above, 60, dt);
  if (line.cells.length === way.length) {
    if (bee.since > 1.6) endShowing(hive);
  } else if (bee.since > 0.6 && Math.hypot(bee.x - x, bee.y - above) < 0.4 * places.radius) {
    if (next) line.threads.push({ sag: 0, speed: 60, gap: 0 });
    line.cells.push(way[next]);
    hive.cells[way[next]].speed += 9;
    hive.events.push({ what: 'drink' });
    bee.since = 0;
  }
}

function stepBee(hive: Hive, dt: number) {
  'worklet';
  const { bee, places, seconds, sent } = hive;
  const { jar, radius } = places;
  bee.since += dt;
  const mouth = { x: jar.x + (JAR.width / 2) * jar.scale, y: jar.y + 0.06 * radius };
  const bob = 3.2 * Math.sin(3.1 * seconds) + 1.6 * Math.sin(7.3 * seconds);
  if (bee.doing === 'drinks') {
    const line = sent.find(({ how }) => how === 'taken');
    if (!line) return goOn(hive);
    const at = alongWord(line, places, line.drunk);
    fly(bee, at.x + 0.1 * radius, at.y - 0.52 * radius + bob, 130, dt);
    // She drinks where she is, not from afar.
    if (Math.hypot(bee.x - at.x, bee.y + 0.52 * radius - at.y) < 0.95 * radius) {
      const before = Math.floor(line.drunk);
      line.drunk = Math.min(line.cells.length - 1, line.drunk + (3.4 + 0.35 * line.cells.length) * dt);
      if (Math.floor(line.drunk) !== before || !before) bee.belly = Math.min(1, bee.belly + 1.1 * dt);
      if (Math.floor(line.drunk) !== before) hive.events.push({ what: 'drink' });
    }
    if (line.drunk >= line.cells.length - 1) {
      bee.doing = 'carries';
      bee.since = 0;
      hive.coming = line.coming;
      sent.splice(sent.indexOf(line), 1);
    }
  } else if (bee.doing === 'shows') stepShowing(hive, dt);
  else if (bee.doing === 'carries') {
    fly(bee, mouth.x + 0.06 * radius, mouth.y - 0.25 * radius + bob, 46, dt);
    if (Math.hypot(bee.x - mouth.x, bee.y - mouth.y) < 0.45 * radius && bee.since > 0.3) {
      bee.doing = 'drips';
      bee.since = 0;
    }
  } else if (bee.doing === 'drips') {
    fly(bee, mouth.x, mouth.y - 0.25 * radius + bob, 60, dt);
    bee.belly = Math.max(0, bee.belly - 1.9 * dt);
    if (!hive.drop && hive.coming) hive.drop = { x: bee.x + 0.12 * radius, y: bee.y + 0.3 * radius, speed: 0, size: 0 };
    if (bee.since > 0.85 && !hive.coming) goOn(hive);
  } else {
    const lid = heldUp(hive) > 0.3;
    const sits = lid || hive.idle > SLEEPY;
    const seat = sits ? seatOf(hive) : homeOf(places);
    if (bee.doing === 'sleeps' && sits && Math.hypot(bee.x - seat.x, bee.y - seat.y) < 2) return;
    // A hand alone does not wake her.
    if (bee.doing === 'sleeps' && !lid) return;
    fly(bee, seat.x, seat.y + (sits ? 0 : 1.6 * bob), sits ? 40 : 16, dt);
    if (bee.doing !== 'sits' && bee.since > 2) bee.doing = 'sits';
    bee.face += (1 - bee.face) * Math.min(1, 5 * dt);
    if (!sits || Math.hypot(bee.x - seat.x, bee.y - seat.y) > 1.5 || Math.hypot(bee.vx, bee.vy) > 9) return;
    Object.assign(bee, { ...seat, vx: 0, vy: 0, lean: 0, face: 1, belly: 0, doing: 'sleeps' });
    hive.events.push({ what: 'lands' });
  }
}

function stepDrop(hive: Hive, dt: number) {
  'worklet';
  const { drop, places, coming } = hive;
  const { jar } = places;
  if (!drop) return;
  if (drop.size < 1) {
    // It swells and hangs before it lets go.
    drop.size = Math.min(1, drop.size + 2.6 * dt);
    drop.x = hive.bee.x + 0.12 * places.radius;
    drop.y = hive.bee.y + (0.24 + 0.2 * drop.size) * places.radius;
    return;
  }
  drop.speed = Math.min(900, drop.speed + 1500 * dt);
  drop.y += drop.speed * dt;
  drop.x += (jar.x + (JAR.width / 2) * jar.scale - drop.x) * Math.min(1, 5 * dt);
  const top = jar.y + (JAR.floor - hive.level * 2 * JAR.high) * jar.scale;
  if (drop.y < top || !coming) return;
  hive.coming = undefined;
  hive.drop = undefined;
  land(hive, coming);
}

/** Whether honey stands in a cell: in a word that is written, or not drunk yet. */
function isWet({ line, sent, shown }: Hive, cell: number) {
  'worklet';
  if (line.cells.includes(cell) || shown?.line.cells.includes(cell)) return true;
  for (const { cells, how, drunk } of sent) if (how !== 'torn' && cells.lastIndexOf(cell) >= drunk) return true;
  return false;
}

function stepLine({ places }: Hive, { threads, how }: Line, dt: number) {
  'worklet';
  for (const thread of threads) {
    thread.speed += (90 * (0.14 * places.radius - thread.sag) - 5 * thread.speed) * dt;
    thread.sag += thread.speed * dt;
    if (how === 'torn') thread.gap = Math.min(1, thread.gap + (0.6 + 3.4 * thread.gap) * dt);
  }
}

function advance(hive: Hive, dt: number) {
  'worklet';
  hive.seconds += dt;
  hive.idle += dt;
  const { cells, surface, line, sent, gold } = hive;
  for (let n = 0; n < cells.length; n++) {
    const cell = cells[n];
    cell.speed += (320 * ((cell.held ? 0.75 : 0) - cell.press) - 19 * cell.speed) * dt;
    cell.press += cell.speed * dt;
    const wet = isWet(hive, n) ? 1 : 0;
    cell.honey += (wet - cell.honey) * Math.min(1, (wet ? 9 : 5) * dt);
    cell.gold += ((n === gold ? 1 : 0) - cell.gold) * Math.min(1, 4 * dt);
  }
  stepLine(hive, line, dt);
  if (hive.shown) stepLine(hive, hive.shown.line, dt);
  if (hive.idle < SLEEPY) endShowing(hive);
  for (const one of sent) stepLine(hive, one, dt);
  for (let n = sent.length - 1; n >= 0; n--) {
    const { how, threads } = sent[n];
    if (how === 'torn' && (threads.length === 0 || threads[0].gap >= 1)) sent.splice(n, 1);
  }
  // The more words wait for her, the more she hurries.
  let waiting = hive.bee.doing === 'drinks' ? -1 : 0;
  for (const { how } of sent) if (how === 'taken') waiting++;
  const hurry = 1 + 0.6 * clamp(waiting, 0, 3);
  if (hive.still) Object.assign(hive.bee, seatOf(hive));
  else stepBee(hive, hurry * dt);
  stepDrop(hive, hurry * dt);
  const full = hive.layers.reduce((sum, { size }) => sum + size, 0);
  hive.level += (full - hive.level) * Math.min(1, 2.2 * dt);
  surface.bulging += (-60 * surface.bulge - 4.6 * surface.bulging) * dt;
  surface.bulge += surface.bulging * dt;
  surface.leaning += (-34 * surface.lean - 3.4 * surface.leaning) * dt;
  surface.lean += surface.leaning * dt;
  // She lays it down once she has looked round and gone in again.
  if (hive.crown.cell >= 0 && hive.queen < 0 && !sent.length && !hive.coming && !hive.drop)
    hive.crown.down = Math.min(1, hive.crown.down + dt / 0.7);
  if (hive.queen >= 0) hive.queen = hive.queen + dt > hive.stays ? -1 : hive.queen + dt;
  if (hive.closed < 0) return;
  if (hive.closed < LID_STANDS && hive.closed + dt >= LID_STANDS) hive.events.push({ what: 'stands' });
  hive.closed += dt;
}

/** In steps that are short enough for its springs, however long a frame took. */
export function stepHive(hive: Hive, dt: number) {
  'worklet';
  const steps = Math.max(1, Math.ceil(dt * 110));
  for (let n = 0; n < steps; n++) advance(hive, dt / steps);
}

export function resting({ bee, sent, drop, line, surface, queen, closed, idle, still, finger, layers, level, cells, crown }: Hive) {
  'worklet';
  if (finger || sent.length || drop || queen >= 0 || idle < 1.6) return false;
  if (!still && bee.doing !== 'sleeps') return false;
  if (crown.cell >= 0 && crown.down < 1) return false;
  if (closed >= 0 && closed < LID_STANDS + 0.2) return false;
  const full = layers.reduce((sum, { size }) => sum + size, 0);
  if (Math.abs(full - level) > 0.002 || Math.abs(surface.bulging) + Math.abs(surface.leaning) > 1) return false;
  return cells.every(({ speed }) => Math.abs(speed) < 0.02) && line.threads.every(({ speed }) => Math.abs(speed) < 0.5);
}
