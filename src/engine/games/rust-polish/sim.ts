import type { SkShader } from '@shopify/react-native-skia';
import { type Swing, swing } from '@/kit/numbers/motion';
import { clamp, hash01, rand, smoothstep } from '@/kit/numbers/random';
import { maybeShimmers } from '../../shared/rest/shimmer';
import { type Deed, FIELD, FINDS, type Find, findAt, TUBES } from './finds';
import { SMALL, wallOf } from './looks';
import type { Place } from './place';

/** The metal in cells: so many across and down. */
export const COLS = 44;
export const ROWS = 64;
const CELL = { x: FIELD.width / COLS, y: FIELD.height / ROWS };
/** Cells beside the metal are rubbed as well: else they would lend it rust. */
const EDGE = 8;

export type Tool = 'wool' | 'cloth';
/** Red dust: it flies, falls, and lies where it fell, or clings to a magnet's pole. */
export type Grain = { x: number; y: number; vx: number; vy: number; size: number; state: 'flies' | 'lies' | 'clings'; red: number };

/** Where it goes on: which find, and its coat as text. `done` ones have worked again, and their key lies there, or has `opened` the next drawer. */
export type Kept = { round: number; coat: string; done: boolean; opened: boolean };
export const FIRST: Kept = { round: 0, coat: '', done: false, opened: false };

export type MetalEvent =
  | { what: 'rub'; tool: Tool; pace: number; rust: number }
  /** A bell is struck: dull while it is rusty. */
  | { what: 'clang'; clear: number; strength: number }
  | { what: 'note'; high: number }
  /** A tube of a wind chime, from the lowest. */
  | { what: 'chime'; tube: number }
  /** A pendulum goes through the middle, to the right or back. */
  | { what: 'beat'; right: boolean }
  /** A gong is struck, and a saw sings: the higher, the nearer to its tip. */
  | { what: 'boom'; clear: number; strength: number }
  | { what: 'sings'; much: number; high: number }
  | { what: 'kept'; kept: Partial<Kept> }
  | { what: 'steam' | 'air'; much: number }
  | {
      what:
        | 'asks'
        | 'breath'
        | 'oil'
        | 'opens'
        | 'bare'
        | 'loose'
        | 'runs'
        | 'bright'
        | 'grip'
        | 'click'
        | 'clings'
        | 'works'
        | 'key'
        | 'scrape'
        | 'waits'
        | 'fits'
        | 'next';
    };

export type Metal = {
  place: Place;
  round: number;
  find: Find;
  still: boolean;
  seed: number;
  time: number;
  /** Of each cell: whether it is metal, its rust, and how it is polished, from 0 to 1. */
  solid: Uint8Array;
  rust: Float32Array;
  shine: Float32Array;
  /** Breath on bare metal, oil under rust: where it is, a rub does much more. Oil creeps. */
  wet: Float32Array;
  creeps: boolean;
  count: number;
  /** Both as their shader sees them, and whether that is to be painted anew. */
  coat?: SkShader;
  stale: boolean;
  /** What is left of all rust, and how bright all of it is, from 0 to 1. */
  rusty: number;
  bright: number;
  hand: {
    id: number | undefined;
    /** What it has hold of. */
    on: 'find' | 'key';
    x: number;
    y: number;
    /** The same place beside the find, which may hang askew or turn. */
    besideX: number;
    besideY: number;
    tool: Tool;
    turn: number;
    speed: number;
    /** Points since the last step, rust that came off in them, and how far the wool has gone over bare metal. */
    moved: number;
    ground: number;
    idly: number;
    squeeze: number;
    /** Seconds that it has rested, and how far it has gone one way along the find. */
    rests: number;
    long: number;
  };
  /** Where the mirrored room has moved to: by tilt, or after the finger. */
  tilt: { x: number; y: number };
  aim: { x: number; y: number };
  /** What hangs swings. */
  sway: Swing;
  /** A kettle's steam, from 0 to 1. */
  steam: number;
  /** How far a lock is open, from 0 to 1. */
  open: number;
  grains: Grain[];
  /** Seconds since it is bright, or -1. */
  done: number;
  /** What was touched on the wall, and how many seconds ago. */
  heard: { x: number; y: number; since: number };
  /** Seconds since the key fell, how often it has been rubbed, and seconds since it fits. */
  key: { fell: number; rubs: number; fits: number };
  idle: number;
  unkept: number;
  /** Where something is left. */
  hint: { x: number; y: number } | undefined;
  events: MetalEvent[];
};

/** The floor on which dust falls, and where the key lies on it. */
export const GROUND = 322;
export const KEY = { x: 186, y: GROUND + 10 };
/** The drawer that the key opens. */
export const LOCK = { x: 188, y: -156 };
/** Behind the first find: from its lower edge the key falls. */
export const DRAWER = { x: 36, y: -76, width: 196, height: 158 };
/** When it has been seen from all sides, it begins; then it has worked, and a key falls. */
export const WORK = { begins: 1.5, first: 1.9, each: 0.75, ends: 4.6, key: 5.1 };
/** Radians a second, when a fan runs as fast as it can. */
const SPINS = 13;
const RUBS = 3;
/** Seconds until it is said what the key is for. */
const WAITS = 4.6;
const KEEPS = 2;
/** So far around the key there is no dust: it is as red. */
const CLEARS = 66;
/** So long one sees what has been touched on the wall. */
export const HEARD = 0.8;

/** How high up the key comes from a find, and after how many seconds it strikes the plate. */
export const fallsFrom = ({ deed, mouth }: Find) => {
  'worklet';
  return deed === 'turns' ? DRAWER.y + DRAWER.height : mouth[1];
};
export const landsAfter = (find: Find) => {
  'worklet';
  return Math.sqrt((2 * Math.max(40, KEY.y - fallsFrom(find))) / 1500);
};

/** Rust and shine as text: a sign for each four cells. */
function writeCoat({ rust, shine }: Metal) {
  'worklet';
  let text = '';
  for (let row = 0; row < ROWS; row += 2) {
    for (let col = 0; col < COLS; col += 2) {
      const n = row * COLS + col;
      const one = (rust[n] + rust[n + 1] + rust[n + COLS] + rust[n + COLS + 1]) / 4;
      const two = (shine[n] + shine[n + 1] + shine[n + COLS] + shine[n + COLS + 1]) / 4;
      text += String.fromCharCode(48 + 6 * Math.round(6 * one) + Math.min(5, Math.round(5 * two)));
    }
  }
  return text;
}

function readCoat({ rust, shine }: Metal, text: string) {
  if (text.length !== (COLS * ROWS) / 4) return;
  const [cols, rows] = [COLS / 2, ROWS / 2];
  const signAt = (col: number, row: number) => text.charCodeAt(clamp(col, 0, cols - 1) + clamp(row, 0, rows - 1) * cols) - 48;
  for (let n = 0; n < rust.length; n++) {
    // between signs it changes softly, or its edges would be steps
    const [x, y] = [((n % COLS) - 0.5) / 2, (Math.floor(n / COLS) - 0.5) / 2];
    const [col, row] = [Math.floor(x), Math.floor(y)];
    rust[n] = 0;
    shine[n] = 0;
    for (let corner = 0; corner < 4; corner++) {
      const [right, below] = [corner & 1, corner >> 1];
      const share = (right ? x - col : 1 - x + col) * (below ? y - row : 1 - y + row);
      const sign = signAt(col + right, row + below);
      rust[n] += share * clamp(Math.floor(sign / 6) / 6, 0, 1);
      shine[n] += share * clamp((sign % 6) / 5, 0, 1);
    }
  }
}

function measure(metal: Metal) {
  'worklet';
  const { solid, rust, shine } = metal;
  let [rusty, bright, most, at] = [0, 0, 0.25, -1];
  for (let n = 0; n < solid.length; n++) {
    if (!solid[n]) continue;
    rusty += rust[n];
    bright += shine[n];
    const left = rust[n] + 0.5 * (1 - shine[n]);
    if (left > most) [most, at] = [left, n];
  }
  const before = metal.rusty;
  metal.rusty = rusty / metal.count;
  metal.bright = bright / metal.count;
  const few = metal.rusty < 0.12 && (metal.rusty > 0.03 || metal.bright > 0.7);
  metal.hint =
    few && at >= 0 ? { x: FIELD.x + ((at % COLS) + 0.5) * CELL.x, y: FIELD.y + (Math.floor(at / COLS) + 0.5) * CELL.y } : undefined;
  if (metal.find.deed === 'blows' && !metal.still && before > 0.5 && metal.rusty <= 0.5) metal.events.push({ what: 'loose' });
  if (before > 0.05 && metal.rusty <= 0.05) metal.events.push({ what: 'bare' });
}

/** The last of it goes by itself, and more of it when nobody goes on looking. */
function isBright({ bright, rusty, idle }: Metal) {
  'worklet';
  return idle > 6 ? bright > 0.66 && rusty < 0.1 : bright > 0.85 && rusty < 0.05;
}

export function newMetal(kept: Kept, place: Place, still = false): Metal {
  const round = Math.max(0, Math.floor(kept.round) || 0);
  const find = findAt(round);
  const solid = Uint8Array.from({ length: COLS * ROWS }, (_, n) =>
    find.body.far(FIELD.x + ((n % COLS) + 0.5) * CELL.x, FIELD.y + (Math.floor(n / COLS) + 0.5) * CELL.y) < EDGE ? 1 : 0,
  );
  const metal: Metal = {
    place,
    round,
    find,
    still,
    seed: 7 + round,
    time: 0,
    solid,
    rust: new Float32Array(solid.length).fill(kept.done ? 0 : 1),
    shine: new Float32Array(solid.length).fill(kept.done ? 1 : 0),
    wet: new Float32Array(solid.length),
    creeps: false,
    count: solid.reduce((sum, one) => sum + one, 0),
    stale: true,
    rusty: 1,
    bright: 0,
    hand: {
      id: undefined,
      on: 'find',
      x: 0,
      y: 0,
      besideX: 0,
      besideY: 0,
      tool: 'wool',
      turn: 0,
      speed: 0,
      moved: 0,
      ground: 0,
      idly: 0,
      squeeze: 0,
      rests: 0,
      long: 0,
    },
    tilt: { x: 0, y: 0 },
    aim: { x: 0, y: 0 },
    sway: { at: 0, speed: 0 },
    steam: 0,
    open: kept.done ? 1 : 0,
    grains: [],
    done: kept.done ? WORK.key + 3 : -1,
    heard: { x: 0, y: 0, since: HEARD },
    key: { fell: kept.done ? 3 : -1, rubs: kept.opened ? RUBS : 0, fits: kept.opened ? 1.89 : -1 },
    idle: 0,
    unkept: 0,
    hint: undefined,
    events: [],
  };
  if (!kept.done && typeof kept.coat === 'string') readCoat(metal, kept.coat);
  measure(metal);
  metal.events = [];
  if (metal.done < 0 && isBright(metal)) metal.done = 0;
  // the dust of what has been done
  const clings = metal.done >= 0 && find.deed === 'pulls';
  for (let n = 0; n < 110 * (1 - metal.rusty); n++) {
    const [x, y] = [54 + 250 * (rand(metal) - 0.5) * (0.4 + 0.6 * rand(metal)), GROUND + 40 * (rand(metal) - 0.5)];
    if (kept.done && Math.hypot(x - KEY.x, 2 * (y - KEY.y)) < CLEARS) continue;
    metal.grains.push({ x, y, vx: 0, vy: 0, size: 0.35 + 0.9 * rand(metal) ** 3, state: clings ? 'flies' : 'lies', red: rand(metal) });
  }
  return metal;
}

/** A place of the window on the find, which may hang askew. */
function onFind({ place, find: { hook }, sway }: Metal, x: number, y: number) {
  'worklet';
  const [px, py] = [(x - place.x) / place.scale, (y - place.y) / place.scale];
  if (!hook || sway.at === 0) return [px, py];
  const [c, s] = [Math.cos(sway.at), Math.sin(sway.at)];
  const [dx, dy] = [px - hook[0], py - hook[1]];
  return [hook[0] + c * dx + s * dy, hook[1] + c * dy - s * dx];
}

/** How rusty it is around a place, from 0 to 1; below 0 beside the metal. */
function rustAt({ solid, rust }: Metal, x: number, y: number) {
  'worklet';
  let [sum, all] = [0, 0];
  const [col, row] = [Math.floor((x - FIELD.x) / CELL.x), Math.floor((y - FIELD.y) / CELL.y)];
  for (let j = Math.max(0, row - 3); j <= Math.min(ROWS - 1, row + 3); j++) {
    for (let i = Math.max(0, col - 3); i <= Math.min(COLS - 1, col + 3); i++) {
      if (!solid[j * COLS + i]) continue;
      all++;
      sum += rust[j * COLS + i];
    }
  }
  return all ? sum / all : -1;
}

function solidAt({ solid }: Metal, x: number, y: number) {
  'worklet';
  const [col, row] = [Math.floor((x - FIELD.x) / CELL.x), Math.floor((y - FIELD.y) / CELL.y)];
  return col >= 0 && row >= 0 && col < COLS && row < ROWS && solid[row * COLS + col] > 0;
}

/** The tube that hangs nearest. */
function tubeAt(x: number) {
  'worklet';
  return clamp(Math.round((x - TUBES[0][0]) / (TUBES[1][0] - TUBES[0][0])), 0, TUBES.length - 1);
}

/** Rust breaks along its blisters, some cells wide and nowhere straight: a number from 0 to 1 for the flake that a cell belongs to. */
const flakeOf = (cell: number, chance: number) => {
  'worklet';
  const [x, y] = [cell % COLS, Math.floor(cell / COLS)];
  const column = Math.floor((x + 1.6 * Math.sin(0.9 * y + 6 * chance)) / 3.6);
  const row = Math.floor((y + 1.6 * Math.sin(0.8 * x + 4 * chance) + 1.8 * (column % 2)) / 3.6);
  return hash01(31 * column + 57 * row + 997 * chance);
};

/** One more, and one less of those that lie, once there are many. */
function shedGrain(metal: Metal, x: number, y: number, vx: number, vy: number) {
  'worklet';
  const { grains } = metal;
  if (grains.length >= 190) {
    const old = grains.findIndex(({ state }) => state === 'lies');
    if (old < 0) return;
    grains.splice(old, 1);
  }
  grains.push({ x, y, vx, vy, size: 0.35 + 0.9 * rand(metal) ** 3, state: 'flies', red: rand(metal) });
}

/** A blow shakes off what is near it, and single flakes all over. All that lies on the plate jumps. */
function strike(metal: Metal, x: number, y: number) {
  'worklet';
  const { rust, solid, hand, grains, sway, still, rusty } = metal;
  const blow = rand(metal);
  const before = hand.ground;
  for (let n = 0; n < rust.length; n++) {
    if (!solid[n] || rust[n] === 0) continue;
    const far = Math.hypot(FIELD.x + ((n % COLS) + 0.5) * CELL.x - x, FIELD.y + (Math.floor(n / COLS) + 0.5) * CELL.y - y);
    const patch = flakeOf(n, blow);
    const off = Math.min(rust[n], smoothstep(118, 30, far) * (0.45 + 0.6 * patch) + (patch > 0.86 ? 0.7 : 0));
    rust[n] = rust[n] - off < 0.12 ? 0 : rust[n] - off;
    hand.ground += off;
  }
  const shed = Math.min(60, 0.4 * (hand.ground - before));
  hand.ground = before;
  for (let n = 0; n < shed; n++) {
    const [turn, far] = [6.283 * rand(metal), 110 * Math.sqrt(rand(metal))];
    const [vx, vy] = [160 * (rand(metal) - 0.5), -60 - 120 * rand(metal)];
    shedGrain(metal, x + 0.6 * far * Math.cos(turn), y + 0.6 * far * Math.sin(turn), vx, vy);
  }
  if (!still) {
    for (const grain of grains) {
      if (grain.state !== 'lies') continue;
      grain.state = 'flies';
      grain.vx = 30 * (rand(metal) - 0.5);
      grain.vy = -70 - 130 * rand(metal);
    }
    sway.speed += (x > 54 ? -1 : 1) * 0.5;
  }
  metal.stale = true;
  if (metal.done < 0) measure(metal);
  metal.events.push({ what: 'boom', clear: smoothstep(0.7, 0.05, rusty), strength: 0.7 + 0.3 * rand(metal) });
}

/** Bells that turn back ring, and lose flakes: the further they have swung, the more. */
function jingle(metal: Metal, wide: number) {
  'worklet';
  const { rust, solid, rusty, events } = metal;
  const turn = rand(metal);
  let shed = 0;
  for (let n = 0; n < rust.length && rusty > 0; n++) {
    if (!solid[n] || rust[n] === 0) continue;
    const patch = flakeOf(n, turn);
    if (patch > 0.9 * wide) continue;
    shed += rust[n];
    rust[n] = rust[n] < 0.5 ? 0 : 0.3 * rust[n];
  }
  for (let n = Math.min(26, 0.3 * shed); n > 0; n--)
    shedGrain(metal, 54 + 100 * (rand(metal) - 0.5), 300 * rand(metal), 120 * (rand(metal) - 0.5), 0);
  metal.stale = true;
  if (metal.done < 0) measure(metal);
  if (rusty > 0.6) events.push({ what: 'clang', clear: 0, strength: clamp(2 * wide, 0.2, 1) });
  else for (let n = 0; n < 2; n++) events.push({ what: 'chime', tube: 2 + Math.floor(2.99 * rand(metal)) });
}

/** How high a saw sings there, from 0 to 1. */
const highOn = (y: number) => {
  'worklet';
  return clamp((y - 40) / 300, 0, 1);
};

/** It does again what it can do: wherever one touches it, a little differently. */
function again(metal: Metal, x: number, y: number) {
  'worklet';
  const { find, sway, still, events } = metal;
  if (find.deed === 'plays') events.push({ what: 'note', high: clamp((170 - y) / 130, 0, 1) });
  else if (find.deed === 'whistles' || find.deed === 'presses') metal.steam = 1;
  else if (find.deed === 'jingles') jingle(metal, 0.4);
  else if (find.deed === 'turns') events.push({ what: 'click' });
  else if (find.deed === 'chimes') events.push({ what: 'chime', tube: tubeAt(x) });
  else if (find.deed === 'ticks') events.push({ what: 'beat', right: x < find.mouth[0] });
  else if (find.deed === 'blows') events.push({ what: 'air', much: 1 });
  else if (find.deed === 'booms') return strike(metal, x, y);
  else if (find.deed === 'sings') events.push({ what: 'sings', much: 0.8, high: highOn(y) });
  else if (find.deed === 'mirrors') events.push({ what: 'chime', tube: clamp(Math.floor((300 - y) / 60), 0, 4) });
  else if (find.deed === 'opens') {
    // it snaps shut, and springs open again
    metal.open = 0;
    events.push({ what: 'click' });
  } else if (find.deed === 'pulls') events.push({ what: 'clings' });
  else events.push({ what: 'clang', clear: 1, strength: clamp(0.3 + Math.abs(x - 54) / 130, 0, 1) });
  if (find.deed === 'blows') sway.speed = still ? 0 : clamp(sway.speed + 6, 0, SPINS);
  else if (find.hook && !still) sway.speed += (x > find.hook[0] ? -1 : 1) * 1.3;
}

/** A finger that rests breathes on bare silver, or lets oil into a lock. */
function moisten(metal: Metal, dt: number) {
  'worklet';
  const { hand, find, wet, solid, events } = metal;
  const breath = find.deed === 'mirrors';
  const before = hand.rests;
  hand.rests += dt;
  if (hand.rests < 0.25) return;
  if (before < 0.25) events.push({ what: breath ? 'breath' : 'oil' });
  const reach = breath ? 40 + 70 * Math.min(1, hand.rests) : 26;
  for (let n = 0; n < wet.length; n++) {
    if (!solid[n]) continue;
    const [x, y] = [FIELD.x + ((n % COLS) + 0.5) * CELL.x - hand.x, FIELD.y + (Math.floor(n / COLS) + 0.5) * CELL.y - hand.y];
    const far = (x * x + y * y) / (reach * reach);
    if (far < 1) wet[n] = Math.min(1, wet[n] + 3 * (1 - far) * dt);
  }
  metal.creeps = !breath;
  metal.stale = true;
}

/** Oil goes on under the rust, downwards first, and thins out. */
function creep(metal: Metal, dt: number) {
  'worklet';
  const { wet, solid } = metal;
  let most = 0;
  for (let n = COLS; n < wet.length - COLS; n++) {
    if (!solid[n]) continue;
    let near = wet[n - COLS] - 0.02;
    if (wet[n - 1] - 0.06 > near) near = wet[n - 1] - 0.06;
    if (wet[n + 1] - 0.06 > near) near = wet[n + 1] - 0.06;
    if (wet[n + COLS] - 0.1 > near) near = wet[n + COLS] - 0.1;
    const more = near - wet[n];
    if (more <= 0.01) continue;
    wet[n] += more * Math.min(1, 7 * dt);
    if (more > most) most = more;
  }
  metal.creeps = most > 0.02;
  metal.stale = true;
}

/** Three rubs, and the key fits. */
function rubKey(metal: Metal) {
  'worklet';
  const { key } = metal;
  if (key.fits >= 0) return;
  key.rubs++;
  metal.events.push({ what: 'scrape' });
  if (key.rubs < RUBS) return;
  key.fits = 0;
  metal.events.push({ what: 'fits' });
}

/** What each find sounds like from afar. */
function hear(deed: Deed): MetalEvent {
  'worklet';
  if (deed === 'plays') return { what: 'note', high: 0.67 };
  if (deed === 'whistles') return { what: 'steam', much: 0.9 };
  if (deed === 'presses' || deed === 'blows') return { what: 'air', much: 0.8 };
  if (deed === 'turns' || deed === 'opens') return { what: 'click' };
  if (deed === 'ticks') return { what: 'beat', right: true };
  if (deed === 'booms') return { what: 'boom', clear: 1, strength: 0.6 };
  if (deed === 'sings') return { what: 'sings', much: 0.8, high: 0.6 };
  if (deed === 'pulls') return { what: 'clings' };
  if (deed === 'rings') return { what: 'clang', clear: 1, strength: 0.45 };
  return { what: 'chime', tube: deed === 'chimes' ? 0 : deed === 'jingles' ? 2 : 4 };
}

/** What hangs on the wall still works. Says whether there was anything. */
function touchWall(metal: Metal, x: number, y: number) {
  'worklet';
  const count = Math.min(metal.round, FINDS.length);
  const { rows, row, size, step, ...first } = wallOf(count);
  const [column, line] = [Math.floor((x - first.x) / step), Math.floor((y - first.y) / (rows > 1 ? row : SMALL.height))];
  const n = column * rows + line;
  if (column < 0 || line < 0 || line >= rows || n >= count) return false;
  metal.heard = { x: first.x + column * step + 0.5 * SMALL.width * size, y: first.y + line * row + 0.5 * SMALL.height * size, since: 0 };
  metal.events.push(hear(FINDS[n].deed));
  return true;
}

/** A finger comes down, and has in it what this place needs: wool for rust, the cloth for bare metal. */
export function touchMetal(metal: Metal, id: number, x: number, y: number) {
  'worklet';
  const { hand, place, key } = metal;
  if (hand.id !== undefined) return;
  metal.idle = 0;
  const [px, py] = [(x - place.x) / place.scale, (y - place.y) / place.scale];
  hand.id = id;
  hand.rests = 0;
  hand.long = 0;
  hand.moved = 0;
  hand.idly = 0;
  [hand.besideX, hand.besideY] = [px, py];
  if (key.fell > 0.4 && Math.hypot(px - KEY.x, py - KEY.y) < 58) {
    hand.on = 'key';
    [hand.x, hand.y] = [px, py];
    return rubKey(metal);
  }
  if (touchWall(metal, px, py)) {
    hand.id = undefined;
    return;
  }
  hand.on = 'find';
  const [fx, fy] = onFind(metal, x, y);
  [hand.x, hand.y] = [fx, fy];
  if (metal.done < 0) {
    if (metal.find.deed === 'booms' && solidAt(metal, fx, fy)) strike(metal, fx, fy);
    // whoever begins beside it wants what most of it needs
    const rust = rustAt(metal, fx, fy);
    hand.tool = (rust < 0 ? metal.rusty : rust) > 0.22 ? 'wool' : 'cloth';
    // whoever only taps on what hangs learns that it can swing
    if (metal.find.hook && metal.find.deed !== 'blows' && !metal.still) metal.sway.speed += fx > metal.find.hook[0] ? -0.4 : 0.4;
  }
  if (metal.done > WORK.ends) again(metal, fx, fy);
  else if (metal.done > 0.3 && metal.done < WORK.begins) metal.done = WORK.begins - 0.02;
}

export function leaveMetal(metal: Metal, id: number) {
  'worklet';
  if (metal.hand.id !== id) return;
  metal.hand.id = undefined;
  if (metal.done >= 0) return;
  metal.unkept = 0;
  metal.events.push({ what: 'kept', kept: { coat: writeCoat(metal) } });
}

/** One short way of the tool over the metal. */
function press(metal: Metal, cx: number, cy: number, work: number) {
  'worklet';
  const { hand, solid, rust, shine, wet } = metal;
  const { deed } = metal.find;
  const wool = hand.tool === 'wool';
  // a long stroke takes the blade's whole width along
  const long = deed === 'sings' ? smoothstep(60, 200, Math.abs(hand.long)) : 0;
  // the brighter all of it is, the further a rub shines
  const reach = (wool ? 34 : 38 + 30 * metal.bright) + 26 * long;
  const eager = deed === 'sings' ? 0.6 + 2 * long : deed === 'presses' ? 0.6 + 2.6 * metal.steam : 1;
  const [left, right] = [Math.floor((cx - reach - FIELD.x) / CELL.x), Math.ceil((cx + reach - FIELD.x) / CELL.x)];
  const [top, low] = [Math.floor((cy - reach - FIELD.y) / CELL.y), Math.ceil((cy + reach - FIELD.y) / CELL.y)];
  for (let j = Math.max(0, top); j <= Math.min(ROWS - 1, low); j++) {
    for (let i = Math.max(0, left); i <= Math.min(COLS - 1, right); i++) {
      const at = j * COLS + i;
      if (!solid[at]) continue;
      const [ox, oy] = [FIELD.x + (i + 0.5) * CELL.x - cx, FIELD.y + (j + 0.5) * CELL.y - cy];
      const far = (ox * ox + oy * oy) / (reach * reach);
      if (far >= 1) continue;
      // dry, tarnish and a stuck lock are slow
      const much =
        (1 - far) * work * (deed === 'mirrors' || deed === 'opens' ? 0.6 + 4 * wet[at] * (deed === 'opens' && !wool ? 0 : 1) : eager);
      if (wet[at] > 0) wet[at] = Math.max(0, wet[at] - (1 - far) * work * 0.012);
      if (wool) {
        // its first crust comes off easily: the first rub shows
        const off = Math.min(rust[at], much * 0.0084 * (1 + 2.6 * smoothstep(0.4, 1, rust[at])));
        rust[at] -= off;
        hand.ground += off;
      } else {
        shine[at] = Math.min(1, shine[at] + much * 0.0085 * (1 - rust[at]));
        rust[at] = Math.max(0, rust[at] - much * 0.0022);
      }
    }
  }
}

function dustFrom(metal: Metal, dx: number, dy: number) {
  'worklet';
  const { hand } = metal;
  for (let n = hand.ground * 0.55 + rand(metal); n > 1; n--) {
    const turn = 6.283 * rand(metal);
    const [x, y] = [hand.besideX + 26 * Math.cos(turn), hand.besideY + 20 * Math.sin(turn)];
    shedGrain(metal, x, y, dx * 9 * rand(metal) + 50 * (rand(metal) - 0.5), dy * 5 * rand(metal) - 60 * rand(metal));
  }
}

/** A finger that goes round a fan takes it along, if rust lets it. */
function pushFan({ hand, find, sway, still, rusty }: Metal, x: number, y: number) {
  'worklet';
  if (!find.hook || still) return;
  const [ax, ay] = [hand.besideX - find.hook[0], hand.besideY - find.hook[1]];
  const [bx, by] = [x - find.hook[0], y - find.hook[1]];
  const round = (ax * by - ay * bx) / Math.max(900, bx * bx + by * by);
  sway.speed = clamp(sway.speed + 3.4 * round * (1 - 0.8 * rusty), -SPINS, SPINS);
}

/** Rubs from where the finger was to where it is. */
export function moveMetal(metal: Metal, id: number, x: number, y: number) {
  'worklet';
  const { hand, place, find, sway } = metal;
  if (hand.id !== id) return;
  metal.idle = 0;
  const [px, py] = [(x - place.x) / place.scale, (y - place.y) / place.scale];
  if (hand.on === 'key') {
    hand.moved += Math.hypot(px - hand.x, py - hand.y);
    [hand.x, hand.y] = [px, py];
    if (hand.moved < 70) return;
    hand.moved = 0;
    return rubKey(metal);
  }
  const [fx, fy] = onFind(metal, x, y);
  const [dx, dy] = [fx - hand.x, fy - hand.y];
  const way = Math.hypot(dx, dy);
  const [besideX, besideY] = [px - hand.besideX, py - hand.besideY];
  if (find.deed === 'blows') pushFan(metal, px, py);
  [hand.besideX, hand.besideY] = [px, py];
  metal.aim.x = clamp(px / 170, -1, 1);
  metal.aim.y = clamp((py - 130) / 240, -1, 1);
  if (metal.done >= 0) {
    [hand.x, hand.y] = [fx, fy];
    return;
  }
  if (way < 0.5) return;
  hand.rests = Math.max(0, hand.rests - 0.06 * way);
  // turning back, or going across, begins a new stroke
  hand.long = dy * hand.long < 0 || Math.abs(dx) > 1.2 * Math.abs(dy) ? dy : hand.long + dy;
  hand.moved += way;
  hand.turn += (clamp(dx / way, -1, 1) * 9 - hand.turn) * 0.12;
  const before = hand.ground;
  const steps = Math.min(6, Math.ceil(way / 14));
  for (let step = 1; step <= steps; step++)
    press(metal, hand.x + (dx * step) / steps, hand.y + (dy * step) / steps, Math.min(way, 90) / steps);
  metal.stale = true;
  [hand.x, hand.y] = [fx, fy];
  hand.ground -= before;
  dustFrom(metal, besideX, besideY);
  hand.ground += before;
  // what hangs is pushed
  if (find.hook && find.deed !== 'blows' && !metal.still) sway.speed += clamp(dx, -30, 30) * (find.deed === 'jingles' ? 0.012 : 0.0042);
  // a hand that goes on has the other tool in it when it is time
  hand.idly += way;
  if (hand.idly < 60) return;
  const rust = rustAt(metal, fx, fy);
  // a wide stroke is beside a narrow thing most of the time
  if (rust < 0) return;
  if (hand.tool === 'cloth' && rust > 0.5) hand.tool = 'wool';
  if (hand.tool === 'wool' && rust < 0.05 && hand.idly > 150) hand.tool = 'cloth';
  if (rust >= 0.05 || hand.tool === 'cloth') hand.idly = 0;
}

/** Filings between a magnet's poles: each has a place in its beard. */
function cling(metal: Metal, grain: Grain, pull: number, dt: number) {
  'worklet';
  const { mouth } = metal.find;
  const side = grain.red < 0.5 ? -1 : 1;
  const long = 6 + 46 * ((grain.red * 7) % 1) ** 1.6;
  const lean = 2.2 * (((grain.red * 13) % 1) - 0.5);
  const to = { x: mouth[0] + 74 * side + 30 * lean + long * 0.5 * lean, y: mouth[1] + 2 + long * (1 - 0.3 * Math.abs(lean)) };
  const ease = 1 - Math.exp((-7 * pull * dt) / (0.4 + grain.size));
  grain.x += (to.x - grain.x) * ease;
  grain.y += (to.y - grain.y) * ease;
  grain.state = Math.hypot(to.x - grain.x, to.y - grain.y) < 1.5 ? 'clings' : 'flies';
}

/** The key strikes the plate, and the dust there jumps aside. */
function scatter(metal: Metal) {
  'worklet';
  for (const grain of metal.grains) {
    const [dx, dy] = [grain.x - KEY.x, 2 * (grain.y - KEY.y)];
    const far = Math.hypot(dx, dy);
    if (grain.state !== 'lies' || far > CLEARS + 14) continue;
    // it comes down after 0.3 s, outside
    grain.state = 'flies';
    const side = dx > 30 ? 1 : -1;
    grain.vx = (3.8 * (CLEARS + 4 - side * dx) + 240 * rand(metal) ** 2) * side;
    grain.vy = -130 - 30 * rand(metal);
  }
}

function fall(metal: Metal, dt: number) {
  'worklet';
  const { find, grains, done } = metal;
  const pull = find.deed === 'pulls' && done > WORK.begins ? smoothstep(WORK.begins, WORK.begins + 1.2, done) : 0;
  for (const grain of grains) {
    if (pull > 0) {
      if (grain.state !== 'clings') cling(metal, grain, pull, dt);
      continue;
    }
    if (grain.state !== 'flies') continue;
    grain.vy += 900 * dt;
    grain.vx *= 1 - 1.2 * dt;
    grain.x += grain.vx * dt;
    grain.y += grain.vy * dt;
    const ground = GROUND + 40 * (grain.red - 0.5) + 10 * Math.sin(grain.size * 40);
    if (grain.y < ground) continue;
    grain.y = ground;
    grain.state = 'lies';
  }
}

/** It works again, each in its own way. */
function work(metal: Metal, before: number) {
  'worklet';
  const { find, done, sway, events, still } = metal;
  const at = (moment: number) => before < moment && done >= moment;
  if (find.deed === 'turns') {
    if (at(WORK.begins)) events.push({ what: 'grip' });
    for (let n = 0; n < 3; n++) if (at(WORK.first + WORK.each * (n + 0.55))) events.push({ what: 'click' });
  }
  if (find.deed === 'rings' && at(WORK.begins)) {
    if (still) events.push({ what: 'clang', clear: 1, strength: 0.8 });
    else sway.speed = 2.9;
  }
  if (find.deed === 'booms' && at(WORK.begins)) strike(metal, 54, 142);
  if (find.deed === 'booms' && at(WORK.begins + 1.4)) strike(metal, 30, 170);
  if (find.deed === 'opens' && at(WORK.begins)) events.push({ what: 'opens' });
  if (find.deed === 'mirrors' && at(WORK.begins)) events.push({ what: 'chime', tube: 4 });
  if (find.deed === 'sings' && at(WORK.begins) && !still) sway.speed = 1.4;
  if ((find.deed === 'chimes' || find.deed === 'ticks') && at(WORK.begins) && !still) sway.speed = find.deed === 'ticks' ? 1.1 : 1.6;
  if (find.deed === 'chimes')
    for (let n = 0; n < TUBES.length; n++) if (at(WORK.begins + 0.34 * n)) events.push({ what: 'chime', tube: TUBES.length - 1 - n });
  if (find.deed === 'ticks' && still) for (let n = 0; n < 3; n++) if (at(WORK.begins + n)) events.push({ what: 'beat', right: n % 2 > 0 });
  if (find.deed === 'blows' && at(WORK.begins)) {
    events.push({ what: 'air', much: 0.8 });
    if (!still) sway.speed = SPINS;
  }
  if (find.deed === 'pulls' && at(WORK.begins + 0.7)) events.push({ what: 'clings' });
  if ((find.deed === 'whistles' || find.deed === 'presses') && at(WORK.begins)) metal.steam = 1;
  if (find.deed === 'jingles' && at(WORK.begins) && !still) sway.speed = 2.6;
  if (find.deed === 'plays')
    for (let n = 0; n < 4; n++) if (at(WORK.begins + [0, 0.42, 0.84, 1.5][n])) events.push({ what: 'note', high: [0, 0.34, 0.67, 1][n] });
  if (at(WORK.ends)) events.push({ what: 'works' }, { what: 'kept', kept: { done: true, coat: '' } });
  if (at(WORK.key)) {
    metal.key.fell = 0;
    events.push({ what: 'key' });
  }
}

/** A fan runs on, and a finger that rests on it rubs it all round. Bright, it blows the dust from the plate. */
function spin(metal: Metal, dt: number) {
  'worklet';
  const { sway, hand, place, done, grains, events, rusty } = metal;
  const before = sway.speed;
  sway.at += sway.speed * dt;
  sway.speed *= Math.exp(-(0.22 + 2.6 * rusty * rusty + (hand.id !== undefined && hand.on === 'find' ? 0.25 : 0)) * dt);
  if (Math.abs(sway.speed) < 0.06) sway.speed = 0;
  const fast = Math.abs(sway.speed);
  if (fast > 1 && Math.floor(metal.time / 0.1) !== Math.floor((metal.time - dt) / 0.1))
    events.push({ what: 'air', much: (fast / SPINS) ** 1.5 });
  if (done < 0 && hand.id !== undefined && hand.on === 'find' && fast > 0.3) {
    if (fast > 4 && Math.abs(before) <= 4) events.push({ what: 'runs' });
    moveMetal(metal, hand.id, place.x + place.scale * hand.besideX, place.y + place.scale * hand.besideY);
  }
  if (done < WORK.begins || fast < 3) return;
  for (let n = grains.length - 1; n >= 0; n--) {
    const grain = grains[n];
    if (Math.abs(grain.x - 54) > 250) grains.splice(n, 1);
    else if (grain.state === 'lies' && rand(metal) < 3 * dt) {
      grain.state = 'flies';
      grain.vx = (grain.x > 54 ? 1 : -1) * (180 + 260 * rand(metal));
      grain.vy = -90 - 120 * rand(metal);
    }
  }
}

function hang(metal: Metal, dt: number) {
  'worklet';
  const { sway, find, events } = metal;
  if (!find.hook) return;
  if (find.deed === 'blows') return spin(metal, dt);
  const [was, before] = [sway.at, sway.speed];
  const bright = metal.done >= WORK.begins;
  sway.at = clamp(sway.at, -0.5, 0.5);
  // a pendulum beats seconds, as long as somebody is there
  if (find.deed === 'ticks' && bright) swing(sway, 0, dt, Math.PI, metal.idle < 25 ? 0.006 : 0.16);
  else swing(sway, 0, dt, 7, metal.done >= 0 ? 0.05 : 0.13);
  if (find.deed === 'ticks' && bright && was * sway.at < 0) events.push({ what: 'beat', right: sway.speed > 0 });
  // tubes touch where they turn back, and sound as soon as they are bare
  if (find.deed === 'chimes' && before * sway.speed < 0 && Math.abs(sway.at) > 0.03) {
    if (metal.rusty > 0.5) events.push({ what: 'clang', clear: 0, strength: 0.3 });
    else events.push({ what: 'chime', tube: Math.floor(TUBES.length * rand(metal)) });
  }
  if (find.deed === 'jingles' && before * sway.speed < 0 && Math.abs(sway.at) > 0.05) jingle(metal, Math.abs(sway.at));
  // the clapper strikes where it turns back
  if (find.deed === 'rings' && before * sway.speed < 0 && Math.abs(sway.at) > 0.025)
    events.push({ what: 'clang', clear: smoothstep(0.75, 0.1, metal.rusty), strength: clamp(3.4 * Math.abs(sway.at), 0, 1) });
}

/** A bare blade sings under long strokes, and when its work is done it sings a tune of its own. */
function sing({ hand, rusty, done, events }: Metal, now: boolean) {
  'worklet';
  if (!now) return;
  if (done > WORK.begins && done < WORK.ends) {
    const tune = done - WORK.begins;
    return events.push({ what: 'sings', much: 0.7, high: 0.45 + 0.35 * Math.sin(2.1 * tune) + 0.03 * Math.sin(36 * tune) });
  }
  if (hand.id === undefined || hand.on !== 'find') return;
  const much = done < 0 ? (1 - rusty) * smoothstep(60, 200, Math.abs(hand.long)) * clamp(hand.speed / 500, 0, 1) : 0.8;
  if (much > 0.05) events.push({ what: 'sings', much, high: highOn(hand.y) });
}

export function stepMetal(metal: Metal, dt: number) {
  'worklet';
  const { hand, tilt, aim, solid, rust, shine, key, find } = metal;
  const now = (every: number) => Math.floor(metal.time / every) !== Math.floor((metal.time - dt) / every);
  metal.time += dt;
  metal.heard.since += dt;
  if (metal.time >= 1.2 && metal.time - dt < 1.2 && metal.done < 0) metal.events.push({ what: 'asks' });
  const down = hand.id !== undefined;
  const rubs = down && hand.on === 'find' && metal.done < 0;
  hand.speed += ((rubs ? hand.moved / dt : 0) - hand.speed) * Math.min(1, 12 * dt);
  if (rubs) hand.moved = 0;
  hand.squeeze += ((rubs ? 1 : 0) - hand.squeeze) * Math.min(1, 12 * dt);
  if (hand.squeeze < 0.004) hand.squeeze = 0;
  tilt.x += (aim.x - tilt.x) * Math.min(1, 3.4 * dt);
  tilt.y += (aim.y - tilt.y) * Math.min(1, 3.4 * dt);
  hang(metal, dt);
  fall(metal, dt);
  if (!down) metal.idle += dt;
  if (find.deed === 'presses') {
    const quick = metal.done >= 0 || !rubs ? 0 : smoothstep(420, 900, hand.speed);
    metal.steam = clamp(metal.steam + (quick > 0 ? 0.5 * quick : -0.22) * dt, 0, 1);
    if (metal.steam > 0.05 && now(0.1)) metal.events.push({ what: 'air', much: 0.5 * metal.steam });
  }
  if (find.deed === 'whistles') {
    // rubbing warms it
    const warm = metal.done >= 0 ? 0 : 0.34 * clamp(hand.speed / 900, 0, 1) * (1 - metal.rusty);
    metal.steam = Math.max(0, metal.steam + (warm - 0.16 * (metal.steam > warm ? 1 : 0)) * dt);
    if (metal.steam > 0.02 && now(0.1)) metal.events.push({ what: 'steam', much: metal.steam });
  }
  if (metal.creeps) creep(metal, dt);
  if (find.deed === 'sings') sing(metal, now(0.1));
  if (metal.done < 0) {
    if (
      rubs &&
      hand.speed < 40 &&
      (find.deed === 'opens' || find.deed === 'mirrors') &&
      Math.abs(rustAt(metal, hand.x, hand.y)) > 0.1 === (find.deed === 'opens')
    )
      moisten(metal, dt);
    if (rubs && now(0.08) && hand.speed > 12) {
      metal.events.push({ what: 'rub', tool: hand.tool, pace: hand.speed, rust: clamp(hand.ground / 3, 0, 1) });
      hand.ground = 0;
    }
    if (hand.squeeze === 0 && !(metal.idle > 6 && metal.hint)) return;
    metal.unkept += dt;
    if (metal.unkept > KEEPS) {
      metal.unkept = 0;
      metal.events.push({ what: 'kept', kept: { coat: writeCoat(metal) } });
    }
    if (!now(0.15)) return;
    measure(metal);
    if (!isBright(metal)) return;
    metal.done = 0;
    metal.hint = undefined;
    metal.events.push({ what: 'bright' }, { what: 'kept', kept: { coat: writeCoat(metal) } });
    return;
  }
  const before = metal.done;
  metal.done += dt;
  // it springs up, and a little too far
  if (metal.done > WORK.begins) metal.open = Math.min(1, metal.open + 2.6 * dt);
  if (before < 1.4) {
    for (let n = 0; n < solid.length; n++) {
      if (!solid[n]) continue;
      rust[n] = Math.max(0, rust[n] - dt);
      shine[n] = Math.min(1, shine[n] + 0.8 * dt);
    }
    metal.stale = true;
  }
  work(metal, before);
  if (key.fell >= 0) {
    const lands = landsAfter(find);
    if (key.fell < lands && key.fell + dt >= lands) scatter(metal);
    key.fell += dt;
    if (key.fell >= WAITS && key.fell - dt < WAITS && key.rubs === 0) metal.events.push({ what: 'waits' });
  }
  if (key.fits < 0) return;
  const turned = key.fits;
  key.fits += dt;
  if (turned < 0.95 && key.fits >= 0.95) metal.events.push({ what: 'click' });
  if (turned < 1.9 && key.fits >= 1.9) metal.events.push({ what: 'next' });
}

/** How far the spanner leans over to take hold of the bolt, in radians. */
export const GRIP = 0.6;

/** How far the spanner has gone to its bolt and leans over, and how far it has turned that, in radians. */
export function workOf({ done, find }: Metal) {
  'worklet';
  if (done < 0 || find.deed !== 'turns') return { near: 0, lean: 0, turn: 0, open: 0 };
  let turn = 0;
  for (let n = 0; n < 3; n++) turn += (Math.PI / 19) * smoothstep(0, 0.6, clamp((done - WORK.first - WORK.each * n) / WORK.each, 0, 1));
  const near = smoothstep(0.5, WORK.begins, done);
  // the bolt is out: the drawer comes, and the next find falls from it
  return { near, lean: GRIP * near, turn, open: smoothstep(WORK.ends - 0.4, WORK.ends + 0.9, done) };
}

/** What one does without seeing it: some of it with the wool, then with the cloth; later the key. */
export function helpMetal(metal: Metal) {
  'worklet';
  const { solid, rust, shine, hand } = metal;
  if (metal.done >= 0) {
    if (metal.key.fell > 0.4) rubKey(metal);
    return;
  }
  const wool = metal.rusty > 0.05;
  let left = Math.ceil(metal.count / 4);
  for (let n = 0; n < solid.length && left > 0; n++) {
    if (!solid[n] || (wool ? rust[n] < 0.1 : shine[n] > 0.9)) continue;
    left--;
    rust[n] = 0;
    shine[n] = wool ? Math.min(shine[n], 0.25) : 1;
  }
  metal.stale = true;
  metal.idle = 0;
  hand.squeeze = 1;
  metal.events.push(
    { what: 'rub', tool: wool ? 'wool' : 'cloth', pace: 700, rust: wool ? 1 : 0 },
    { what: 'kept', kept: { coat: writeCoat(metal) } },
  );
}

/** Lets it do again what it can do. */
export function playMetal(metal: Metal) {
  'worklet';
  again(metal, 20 + 90 * rand(metal), 40 + 130 * rand(metal));
}

export function restingMetal({ heard, creeps, open, find, hand, grains, done, tilt, aim, sway, steam, key, idle, hint }: Metal) {
  'worklet';
  // a resting finger breathes, or lets oil in
  if (hand.id !== undefined && done < 0 && (find.deed === 'opens' || find.deed === 'mirrors') && hand.rests < 4) return false;
  if (hand.squeeze > 0 && (hand.id === undefined || hand.speed > 1)) return false;
  if (
    sway.speed !== 0 ||
    heard.since < HEARD ||
    steam > 0 ||
    creeps ||
    (done > WORK.begins && open < 1) ||
    key.fits >= 0 ||
    (done >= 0 && done < WORK.key + WAITS + 0.2)
  )
    return false;
  if (Math.abs(tilt.x - aim.x) + Math.abs(tilt.y - aim.y) > 0.004 || grains.some(({ state }) => state === 'flies')) return false;
  return hand.id !== undefined || !(hint || done >= 0) || !maybeShimmers(idle);
}
