import { clamp } from '@/kit/numbers/random';
import { answerTo, type Bee, type Bit, sendOff, stepAnswers } from './answers';
import type { Board } from './boards';
import type { Places } from './places';
import { type Jump, LONGEST_MS, type Push, roundOf, tuneOf } from './tune';

/** `last` is the tune that it played last: a board that is turned untouched plays it again. */
export type KeptBoard = { turned: boolean; pushes: Push[]; last: Push[] };
/** Which board is in the hand, and how each of them was left. */
export type Kept = { at: number; boards: KeptBoard[] };
export const NEW_KEPT: Kept = { at: 0, boards: [] };

export type PopEvent =
  | { what: 'push'; note: number; size: number }
  | { what: 'prod'; size: number }
  /** A dome will jump out, so many seconds from now; `again` is the second voice of a round. */
  | { what: 'jump'; note: number; after: number; again: boolean }
  /** A bubble bursts, a drop falls. */
  | { what: 'burst' | 'drip'; size: number }
  | { what: 'out'; size: number }
  | { what: 'full' | 'lift' | 'drop' | 'swap' }
  | { what: 'tip'; full: boolean }
  | { what: 'changed'; kept: Kept };

type Dome = {
  pushed: boolean;
  /** How far the fold has run that turns it inside out, from 0 to 1. */
  buckled: number;
  /** Seconds since it last snapped, while it still trembles; below 0 its shiver is still to come. */
  since: number;
  /** How wide it trembles. */
  shiver: number;
};

export type Finger = {
  id: number;
  x: number;
  y: number;
  /** Where it took hold of a full board, how far from the middle, so that the edge stays under it, and how far that was turned. */
  grip?: { x: number; y: number; reach: number; from: number };
  /** For how long it has rested on the edge of a board that is not full: then the edge comes up. Whoever goes on at once pushes domes. */
  rests?: { x: number; y: number; seconds: number };
  /** The waiting board that it points at. */
  waiting?: number;
};

/** Places are in points, times in seconds. */
export type Toy = {
  places: Places;
  /** For people who want no motion. */
  still: boolean;
  kept: Kept;
  board: Board;
  domes: Dome[];
  fingers: Finger[];
  /** How far the board is turned over, from 0 to 1; at the half it tips. `way` is -1 when its right edge is lifted. */
  turn: number;
  turning: number;
  way: 1 | -1;
  /** The board leans away from the fingers that press it. */
  lean: { x: number; y: number; vx: number; vy: number };
  /** `told` are the jumps that can be heard already, `out` those that have been made. */
  tune?: { jumps: Jump[]; seconds: number; told: number; out: number; hurry: boolean; full: boolean };
  /** The board that is being put back, and how much of that is done. */
  away?: { board: Board; domes: Dome[]; done: number };
  /** What the boards have let go, and who sits on them. */
  bits: Bit[];
  /** Seconds for which it still rains, and how bright each colour of the second rainbow is. */
  rain: number;
  bow: number[];
  bee?: Bee;
  count: number;
  /** Seconds until the next board comes by itself. */
  next?: number;
  /** Seconds since the last push: it gives the rhythm. */
  quiet: number;
  changed: boolean;
  events: PopEvent[];
};

const SNAP_SECONDS = 0.085;
export const SHIVER_SECONDS = 0.45;
const SWAP_SECONDS = 0.5;
/** Sound is told so far ahead, so that it comes on its beat, however the frames fall. */
const AHEAD = 0.07;
const HURRY = 5;
const NEXT_SECONDS = 1.1;

export const NEW_BOARD: KeptBoard = { turned: false, pushes: [], last: [] };

const newDomes = ({ domes }: Board, pushes: readonly Push[]) => {
  'worklet';
  return domes.map((_, n): Dome => {
    const pushed = pushes.some(([dome]) => dome === n);
    return { pushed, buckled: pushed ? 1 : 0, since: SHIVER_SECONDS, shiver: 0 };
  });
};

const sideOf = ({ boards }: Places, kept: Kept) => {
  'worklet';
  return boards[kept.at][kept.boards[kept.at].turned ? 1 : 0];
};

export function newToy({ at, boards }: Kept, places: Places, still: boolean): Toy {
  const kept = { at: clamp(at, 0, places.boards.length - 1), boards: places.boards.map((_, n) => ({ ...NEW_BOARD, ...boards[n] })) };
  const board = sideOf(places, kept);
  return {
    places,
    still,
    kept,
    board,
    domes: newDomes(board, kept.boards[kept.at].pushes),
    fingers: [],
    turn: 0,
    turning: 0,
    way: 1,
    lean: { x: 0, y: 0, vx: 0, vy: 0 },
    bits: [],
    rain: 0,
    bow: [0, 0, 0],
    count: 0,
    quiet: 9,
    changed: false,
    events: [],
  };
}

export function isFull({ domes, tune }: Toy) {
  'worklet';
  return !tune && domes.every(({ pushed }) => pushed);
}

/** All that is pushed in shivers once, from the last dome outwards: it asks to be turned. */
function ripple({ board, domes }: Toy, from: number) {
  'worklet';
  const { x, y } = board.domes[from];
  domes.forEach((dome, n) => {
    dome.since = -0.12 - (0.5 * Math.hypot(board.domes[n].x - x, board.domes[n].y - y)) / board.width;
    dome.shiver = 0.07;
  });
}

export function push(toy: Toy, n: number) {
  'worklet';
  const { domes, board, kept } = toy;
  if (domes[n].pushed) return;
  domes[n].pushed = true;
  domes[n].since = 0;
  domes[n].shiver = -0.06;
  const now = kept.boards[kept.at];
  const after = now.pushes.length > 0 ? Math.round(Math.min(1000 * toy.quiet, LONGEST_MS)) : 0;
  kept.boards[kept.at] = { ...now, pushes: [...now.pushes, [n, after]] };
  toy.quiet = 0;
  toy.next = undefined;
  toy.changed = true;
  toy.events.push({ what: 'push', note: board.domes[n].note, size: board.domes[n].radius / board.width });
  answerTo(toy, n);
  if (!isFull(toy)) return;
  ripple(toy, n);
  toy.events.push({ what: 'full' });
}

/** What is in already can only give a little: no touch stays without an answer. */
export function prod({ domes, board, events }: Toy, n: number) {
  'worklet';
  domes[n].since = 0;
  domes[n].shiver = -0.05;
  events.push({ what: 'prod', size: board.domes[n].radius / board.width });
}

/** The board tips over: it falls to its other side by itself, and cannot be held any more. */
export function tip(toy: Toy) {
  'worklet';
  const { kept, domes, fingers } = toy;
  for (const finger of fingers) finger.grip = undefined;
  const { pushes, last, turned } = kept.boards[kept.at];
  const tune = pushes.length > 0 ? pushes : last;
  const full = pushes.length === domes.length;
  toy.events.push({ what: 'tip', full });
  kept.boards[kept.at] = { turned: !turned, pushes: [], last: tune };
  toy.board = sideOf(toy.places, kept);
  toy.domes = domes.map(() => ({ pushed: true, buckled: 1, since: SHIVER_SECONDS, shiver: 0 }));
  const jumps = tuneOf(tune, domes.length);
  toy.tune = { jumps: toy.board.name === 'ring' ? roundOf(jumps) : jumps, seconds: 0, told: 0, out: 0, hurry: false, full };
  toy.turn = Math.max(0.5, toy.turn);
  toy.changed = true;
}

/** Puts the board back into the row and takes another one up. */
export function swap(toy: Toy, at: number) {
  'worklet';
  const { kept, places } = toy;
  if (at === kept.at) return;
  toy.away = { board: toy.board, domes: toy.domes, done: 0 };
  kept.at = at;
  toy.board = sideOf(places, kept);
  toy.domes = newDomes(toy.board, kept.boards[at].pushes);
  toy.tune = undefined;
  toy.next = undefined;
  toy.turn = 0;
  toy.turning = 0;
  toy.fingers = [];
  toy.changed = true;
  sendOff(toy);
  toy.events.push({ what: 'swap' });
}

function fall(toy: Toy, dt: number) {
  'worklet';
  const held = toy.fingers.some(({ grip }) => grip);
  if (held || toy.turn === 0) return;
  const over = toy.turn >= 0.5;
  toy.turning += (over ? 20 : -20) * dt;
  toy.turn += toy.turning * dt;
  if (!over && toy.turn >= 0.5) tip(toy);
  if (toy.turn > 0 && toy.turn < 1) return;
  const hard = Math.min(1, Math.abs(toy.turning) / 4);
  toy.turn = 0;
  toy.turning = 0;
  toy.lean.vx += toy.way * (over ? 0.9 : 0.5) * hard;
  toy.events.push({ what: 'drop' });
}

function play(toy: Toy, dt: number) {
  'worklet';
  const { tune, board, domes } = toy;
  if (!tune || toy.turn > 0) return;
  const pace = tune.hurry ? HURRY : 1;
  tune.seconds += dt * pace;
  for (; tune.told < tune.jumps.length; tune.told++) {
    const { dome, at, again = false } = tune.jumps[tune.told];
    const after = (at - tune.seconds) / pace;
    if (after > AHEAD) break;
    toy.events.push({ what: 'jump', note: board.domes[dome].note, after: Math.max(0, after), again });
  }
  for (; tune.out < tune.told && tune.jumps[tune.out].at <= tune.seconds; tune.out++) {
    const { dome, again } = tune.jumps[tune.out];
    domes[dome].since = 0;
    domes[dome].shiver = 0.16;
    if (again) continue;
    domes[dome].pushed = false;
    answerTo(toy, dome);
    toy.events.push({ what: 'out', size: board.domes[dome].radius / board.width });
    toy.lean.vx -= (0.35 * board.domes[dome].x) / board.width;
    toy.lean.vy -= (0.35 * board.domes[dome].y) / board.width;
  }
  if (tune.out < tune.jumps.length) return;
  toy.tune = undefined;
  // Both sides have had their turn.
  const { turned, pushes } = toy.kept.boards[toy.kept.at];
  if (tune.full && !turned && pushes.length === 0) toy.next = NEXT_SECONDS;
}

function leanOver({ lean, fingers, board, places, still, turn }: Toy, dt: number) {
  'worklet';
  if (still) return;
  let [toX, toY] = [0, 0];
  for (const { x, y, waiting } of fingers) {
    if (waiting !== undefined || turn > 0) continue;
    toX += clamp((x - places.x) / board.width, -0.5, 0.5);
    toY += clamp((y - places.y) / board.width, -0.5, 0.5);
  }
  lean.vx += (380 * (0.16 * clamp(toX, -0.5, 0.5) - lean.x) - 17 * lean.vx) * dt;
  lean.vy += (380 * (0.16 * clamp(toY, -0.5, 0.5) - lean.y) - 17 * lean.vy) * dt;
  lean.x += lean.vx * dt;
  lean.y += lean.vy * dt;
}

function snap({ domes, still }: Toy, dt: number) {
  'worklet';
  for (const dome of domes) {
    if (still) dome.since = SHIVER_SECONDS;
    const way = dome.pushed ? 1 : -1.3;
    dome.buckled = clamp(dome.buckled + (way * dt) / SNAP_SECONDS, 0, 1);
    if (dome.since < SHIVER_SECONDS) dome.since += dt;
  }
}

/** Seconds after which an edge comes up to a finger that rests on it. */
const TAKES = 0.22;

/** From here on the finger has hold of the board. */
export function gripAt(toy: Toy, finger: Finger) {
  'worklet';
  const { board, places, way, turn } = toy;
  const reach = Math.max(0.3 * board.width, Math.abs(finger.x - places.x));
  finger.grip = { x: finger.x, y: finger.y, reach, from: way * reach * (1 - Math.cos(Math.PI * turn)) };
}

function takeEdges(toy: Toy, dt: number) {
  'worklet';
  for (const finger of toy.fingers) {
    if (!finger.rests) continue;
    finger.rests.seconds += dt;
    if (finger.rests.seconds < TAKES || toy.turn > 0 || toy.tune || toy.away) continue;
    finger.rests = undefined;
    toy.way = finger.x > toy.places.x ? -1 : 1;
    toy.turn = 0.06;
    gripAt(toy, finger);
    toy.events.push({ what: 'lift' });
  }
}

export function stepToy(toy: Toy, dt: number) {
  'worklet';
  takeEdges(toy, dt);
  toy.quiet += dt;
  snap(toy, dt);
  fall(toy, dt);
  play(toy, dt);
  // Small steps: a stiff spring must not burst at a slow frame.
  for (let left = dt; left > 0; left -= 0.016) leanOver(toy, Math.min(left, 0.016));
  stepAnswers(toy, dt);
  if (toy.away) {
    toy.away.done += dt / SWAP_SECONDS;
    if (toy.away.done >= 1) toy.away = undefined;
  }
  if (toy.next !== undefined && toy.fingers.length === 0) {
    toy.next -= dt;
    if (toy.next <= 0) swap(toy, (toy.kept.at + 1) % toy.places.boards.length);
  }
  if (!toy.changed) return;
  toy.changed = false;
  toy.events.push({ what: 'changed', kept: { at: toy.kept.at, boards: [...toy.kept.boards] } });
}

export function resting({ quiet, domes, turn, tune, away, next, fingers, lean, bits, rain, bow, bee, board }: Toy) {
  'worklet';
  if (bits.length > 0 || rain > 0 || bee?.flies || (board.name !== 'rainbow' && bow.some((light) => light > 0))) return false;
  if (tune || away || next !== undefined || turn > 0 || fingers.length > 0) return false;
  // A rhythm is still being told.
  if (1000 * quiet < LONGEST_MS) return false;
  if (Math.abs(lean.x) + Math.abs(lean.y) > 0.0004 || Math.abs(lean.vx) + Math.abs(lean.vy) > 0.004) return false;
  return domes.every(({ pushed, buckled, since }) => buckled === (pushed ? 1 : 0) && since >= SHIVER_SECONDS);
}
