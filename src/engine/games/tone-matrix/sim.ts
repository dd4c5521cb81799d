import { approach } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { partsOf } from '../../shared/hand/way';
import { KNOBS, knobX, type Place, SCREEN, SIDE, squareAt } from './layout';
import { EVERY, type Kept, PACE, roundSeconds, STOPS, turnPage } from './loops';
import { type House, type HouseEvent, houseRests, isAsleep, newHouse, pieceLength, putOut, stepHouse } from './night';

type Finger = {
  id: number;
  x: number;
  y: number;
  on: 'square' | 'knob' | 'plate';
  /** The square or the knob. */
  at: number;
  /** Whether it puts squares out, because the first one was lit. */
  wipes: boolean;
  strokes: boolean;
  /** How the square was before, and how often the hand that stays there has changed it. */
  was: number;
  held: number;
  since: number;
  /** Of a knob: how far it was turned since its last stop. */
  turned: number;
};

export type MatrixEvent =
  /** What sounds in a column, in `after` seconds. It comes for each column, so that the beat can be kept. */
  | { what: 'column'; squares: number[]; after: number; seconds: number }
  /** A hand has changed a square: it is heard at once. */
  | { what: 'square'; at: number; every: number }
  | { what: 'knob'; knob: number; stop: number }
  | { what: 'plate' | 'round' | 'closed' | 'page' | 'woken' }
  | { what: 'keep'; kept: Kept }
  | HouseEvent;

export type Matrix = {
  place: Place;
  still: boolean;
  squares: number[];
  /** The squares as they were kept, and which of the loops they show. */
  loops: string[];
  at: number;
  knobs: number[];
  touches: number;
  /** How far the bar of light has come, in columns, over as many rounds as it takes until everything can return. */
  step: number;
  /** The last column that was told, and the last that the light has passed. It may be moved back a little, and nothing comes twice. */
  told: number;
  passed: number;
  /** Rounds since a hand changed something, and which share of the ring they have lit. */
  rounds: number;
  ring: number;
  /** What the squares turn into when the ring has closed. */
  house?: House;
  /** Seconds since each square was heard. */
  heard: number[];
  bar: number;
  /** How loud it is now. */
  air: number;
  waves: { age: number; loud: number }[];
  /** Which way a page was turned just now, fading. */
  turned: number;
  fingers: Finger[];
  events: MatrixEvent[];
};

/** All that is heard in each second, third and fifth round meets again after so many. */
const ROUNDS = 30;
const STEPS = ROUNDS * SIDE;
/** How quickly the ring follows, in seconds: hardly seen while it grows, but it unwinds under a hand. */
const UNWINDS = 0.3;
/** A column is told so many seconds ahead, so that it sounds in time however the frames fall. */
const AHEAD = 0.14;
/** A phone takes so long to make a sound. */
const SLOW = 0.035;
/** The beat begins so many columns before the first. */
const BEFORE = -0.6;
/** A finger that stays lets a square be heard less often, and after each further while less again. */
const HOLD_SECONDS = 0.42;
const FURTHER_SECONDS = 0.7;
const STOP_WAY = 0.022;
const STOP_TURN = 0.27;
const QUIET = 9;
export const WAVE_SECONDS = 2.6;

export const newMatrix = ({ loops, at, knobs, touches }: Kept, place: Place, still: boolean): Matrix => ({
  place,
  still,
  squares: Array.from(loops[at], Number),
  loops: [...loops],
  at,
  knobs: [...knobs],
  touches,
  step: BEFORE,
  told: -1,
  passed: -1,
  rounds: 0,
  ring: 0,
  heard: Array.from(loops[at], () => QUIET),
  bar: 0,
  air: 0,
  waves: [],
  turned: 0,
  fingers: [],
  events: [],
});

/** Whether a square is heard in a round. */
function sounds(state: number, round: number) {
  'worklet';
  return state > 0 && round % EVERY[state] === 0;
}

const isOut = (squares: readonly number[]) => {
  'worklet';
  return squares.every((state) => state === 0);
};

function keep(matrix: Matrix) {
  'worklet';
  const { loops, at, squares, knobs, touches } = matrix;
  loops[at] = squares.join('');
  matrix.events.push({ what: 'keep', kept: { loops: [...loops], at, knobs: [...knobs], touches } });
}

function jump(matrix: Matrix, step: number) {
  'worklet';
  matrix.step = step;
  matrix.told = Math.floor(step);
  matrix.passed = matrix.told;
}

function setSquare(matrix: Matrix, at: number, state: number) {
  'worklet';
  if (matrix.squares[at] === state) return;
  // The first light sets the beat.
  if (state > 0 && isOut(matrix.squares)) jump(matrix, (at % SIDE) + 0.01);
  matrix.squares[at] = state;
  matrix.rounds = 0;
  matrix.touches++;
  if (state > 0) matrix.heard[at] = 0;
  matrix.events.push({ what: 'square', at, every: EVERY[state] });
  keep(matrix);
}

/** The same loop again, from its beginning. */
export function wake(matrix: Matrix) {
  'worklet';
  if (!matrix.house) return;
  matrix.house = undefined;
  matrix.rounds = 0;
  jump(matrix, BEFORE);
  matrix.events.push({ what: 'woken' });
}

/** While they go to bed, a finger puts out a light. It also wakes the house. */
function pressWindow(matrix: Matrix, at: number) {
  'worklet';
  if (!matrix.house) return;
  if (isAsleep(matrix.house)) wake(matrix);
  else putOut(matrix.house, at);
}

/** For screen readers and keyboards, one press after the other: dark, lit, heard now and then, dark again. */
export function nextState(matrix: Matrix, at: number) {
  'worklet';
  if (matrix.house) return pressWindow(matrix, at);
  setSquare(matrix, at, (matrix.squares[at] + 1) % EVERY.length);
}

function turnKnob(matrix: Matrix, knob: number, by: number) {
  'worklet';
  const stop = clamp(matrix.knobs[knob] + by, 0, STOPS);
  if (stop === matrix.knobs[knob]) return;
  matrix.knobs[knob] = stop;
  matrix.events.push({ what: 'knob', knob, stop });
  keep(matrix);
}

/** A knob that is only tapped goes on by two stops, and from its end back to its beginning. */
export function tapKnob(matrix: Matrix, knob: number) {
  'worklet';
  turnKnob(matrix, knob, matrix.knobs[knob] === STOPS ? -STOPS : 2);
}

function shift(matrix: Matrix, steps: number) {
  'worklet';
  matrix.step += steps;
  matrix.told += steps;
  matrix.passed += steps;
}

/** Another loop lies on the squares; the beat goes on. */
export function showPage(matrix: Matrix, way: 1 | -1) {
  'worklet';
  wake(matrix);
  if (isOut(matrix.squares)) jump(matrix, BEFORE);
  else shift(matrix, -SIDE * Math.max(0, Math.floor(matrix.step / SIDE)));
  const { loops, at } = turnPage(matrix, way);
  matrix.loops = loops;
  matrix.at = at;
  matrix.squares = Array.from(loops[at], Number);
  matrix.rounds = 0;
  matrix.turned = way;
  for (let square = 0; square < matrix.heard.length; square++) matrix.heard[square] = QUIET;
  matrix.events.push({ what: 'page' });
  keep(matrix);
}

/** The picture has fallen behind the sound by so many seconds. */
export function follow(matrix: Matrix, late: number) {
  'worklet';
  matrix.step += (0.5 * late * SIDE) / roundSeconds(matrix.knobs[PACE]);
}

export function touchMatrix(matrix: Matrix, id: number, pointX: number, pointY: number) {
  'worklet';
  const { place, squares } = matrix;
  const x = (pointX - place.x) / place.width;
  const y = (pointY - place.y) / place.width;
  const finger: Finger = { id, x, y, on: 'plate', at: -1, wipes: false, strokes: false, was: 0, held: 0, since: 0, turned: 0 };
  matrix.fingers.push(finger);
  const square = squareAt(x, y);
  if (square >= 0) {
    finger.on = 'square';
    finger.at = square;
    finger.was = squares[square];
    finger.wipes = finger.was > 0;
    if (matrix.house) {
      finger.strokes = true; // from window to window
      pressWindow(matrix, square);
      if (!matrix.house) finger.on = 'plate'; // it has only woken them
      return;
    }
    setSquare(matrix, square, finger.wipes ? 0 : 1);
    return;
  }
  for (let knob = 0; knob < matrix.knobs.length; knob++) {
    if (Math.abs(x - knobX(knob)) > KNOBS.apart / 2 || Math.abs(y - KNOBS.y - 0.04) > 0.15) continue;
    finger.on = 'knob';
    finger.at = knob;
    return;
  }
  if (x < 0 || x > 1 || y < 0 || y > 1.36) return;
  if (x > SCREEN.x - 0.02) showPage(matrix, x > SCREEN.x + SCREEN.width / 2 ? 1 : -1);
  else matrix.events.push({ what: 'plate' });
}

/** A knob follows a finger that goes round it, and one that goes up or to the right. */
function twist(matrix: Matrix, finger: Finger, x: number, y: number) {
  'worklet';
  const fromX = finger.x - knobX(finger.at);
  const fromY = finger.y - KNOBS.y;
  const toX = x - knobX(finger.at);
  const toY = y - KNOBS.y;
  const cross = fromX * toY - fromY * toX;
  const round = Math.atan2(cross, fromX * toX + fromY * toY);
  const near = Math.hypot(fromX, fromY) < 0.35 * KNOBS.r;
  const way = Math.hypot(toX - fromX, toY - fromY);
  const across = near || Math.abs(cross) < 0.5 * way * Math.hypot(fromX, fromY);
  finger.turned += across ? (toX - fromX - (toY - fromY)) / STOP_WAY : round / STOP_TURN;
  const stops = Math.trunc(finger.turned);
  if (stops === 0) return;
  finger.turned -= stops;
  finger.strokes = true;
  turnKnob(matrix, finger.at, stops);
}

/** A stroke goes on with what its first square began: it lights squares, or puts them out. None is left out on a quick way. */
export function moveMatrix(matrix: Matrix, id: number, pointX: number, pointY: number) {
  'worklet';
  const finger = matrix.fingers.find((one) => one.id === id);
  if (!finger) return;
  const x = (pointX - matrix.place.x) / matrix.place.width;
  const y = (pointY - matrix.place.y) / matrix.place.width;
  if (finger.on === 'knob') twist(matrix, finger, x, y);
  if (finger.on === 'square' && finger.held === 0) {
    const steps = partsOf(x - finger.x, y - finger.y, 0.04);
    for (let step = 1; step <= steps; step++) {
      const at = squareAt(finger.x + ((x - finger.x) * step) / steps, finger.y + ((y - finger.y) * step) / steps);
      if (at < 0 || at === finger.at) continue;
      finger.strokes = true;
      finger.at = at;
      if (matrix.house) putOut(matrix.house, at);
      else if (finger.wipes || matrix.squares[at] === 0) setSquare(matrix, at, finger.wipes ? 0 : 1);
    }
  }
  finger.x = x;
  finger.y = y;
}

export function leaveMatrix(matrix: Matrix, id: number) {
  'worklet';
  const finger = matrix.fingers.find((one) => one.id === id);
  if (!finger) return;
  matrix.fingers = matrix.fingers.filter((one) => one !== finger);
  if (finger.on === 'knob' && !finger.strokes && finger.since < HOLD_SECONDS) tapKnob(matrix, finger.at);
}

/** Tells a column shortly before the bar of light is there. */
function tell(matrix: Matrix, step: number, seconds: number) {
  'worklet';
  const round = Math.floor(step / SIDE) % ROUNDS;
  const squares: number[] = [];
  for (let at = step % SIDE; at < matrix.squares.length; at += SIDE) if (sounds(matrix.squares[at], round)) squares.push(at);
  const after = Math.max(0, (step - matrix.step) * seconds - SLOW);
  matrix.events.push({ what: 'column', squares, after, seconds });
}

/** The bar of light has come to a column. */
function pass(matrix: Matrix, step: number) {
  'worklet';
  const round = Math.floor(step / SIDE) % ROUNDS;
  let notes = 0;
  for (let at = step % SIDE; at < matrix.squares.length; at += SIDE) {
    if (!sounds(matrix.squares[at], round)) continue;
    matrix.heard[at] = 0;
    notes++;
  }
  if (notes > 0) {
    matrix.air = Math.min(1, matrix.air + 0.35 + 0.15 * notes);
    const newest = matrix.waves.at(-1);
    if (!matrix.still && (!newest || newest.age > 0.45)) matrix.waves.push({ age: 0, loud: Math.min(1, 0.45 + 0.2 * notes) });
  }
  if (step % SIDE !== 0 || step === 0) return;
  matrix.events.push({ what: 'round' });
  // The first of them began when the hand was still there.
  if (matrix.touches === 0 || ++matrix.rounds <= pieceLength(matrix.squares)) return;
  matrix.events.push({ what: 'closed' });
  matrix.house = newHouse(matrix.squares);
}

/** How much of the piece has been heard, while it plays. */
function heardOf({ rounds, squares, step, house }: Matrix) {
  'worklet';
  if (house) return 1;
  return rounds === 0 ? 0 : (rounds - 1 + (step % SIDE) / SIDE) / pieceLength(squares);
}

export function stepMatrix(matrix: Matrix, dt: number) {
  'worklet';
  const { house } = matrix;
  const playing = !isOut(matrix.squares) && !house;
  const seconds = roundSeconds(matrix.knobs[PACE]) / SIDE;
  if (playing) {
    matrix.step += dt / seconds;
    while (matrix.told + 1 <= matrix.step + AHEAD / seconds) tell(matrix, ++matrix.told, seconds);
    while (matrix.passed + 1 <= matrix.step && !matrix.house) pass(matrix, ++matrix.passed);
    if (matrix.step >= STEPS) shift(matrix, -STEPS);
  }
  if (house) matrix.events.push(...stepHouse(house, dt));
  matrix.ring = approach(matrix.ring, heardOf(matrix), dt, UNWINDS);
  matrix.bar = approach(matrix.bar, playing ? 1 : 0, dt, 0.2);
  matrix.air = approach(matrix.air, 0, dt, 0.35);
  matrix.turned = approach(matrix.turned, 0, dt, 0.2);
  for (let at = 0; at < matrix.heard.length; at++) if (matrix.heard[at] < QUIET) matrix.heard[at] += dt;
  for (const wave of matrix.waves) wave.age += dt;
  if (matrix.waves.length > 0 && matrix.waves[0].age > WAVE_SECONDS) matrix.waves.shift();
  for (const finger of matrix.fingers) {
    finger.since += dt;
    if (finger.on !== 'square' || finger.strokes || finger.since < HOLD_SECONDS + FURTHER_SECONDS * finger.held) continue;
    finger.held++;
    setSquare(matrix, finger.at, 1 + ((Math.max(1, finger.was) + finger.held - 1) % (EVERY.length - 1)));
  }
}

export function resting({ squares, fingers, bar, waves, air, turned, ring, house, still }: Matrix) {
  'worklet';
  if (fingers.length + waves.length + bar + air + Math.abs(turned) > 0) return false;
  return house ? houseRests(house, still) : isOut(squares) && ring === 0;
}
