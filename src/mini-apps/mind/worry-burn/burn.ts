import type { PlayArea } from '@/kit/frame/area';
import { rnd } from '../chance';
import { type FireState, fieldAt, MOST_FIRES, makeFire } from './field';
import { anyAlive, burst, emitFromEdge, emitFromFinger, makeParticles, moveParticles, type ParticleBuffer } from './particles';
import { placeSheet, type Sheet } from './sheet';

/** `burn` is its number: what an old one still reports is passed over. So many `percent` of the paper are gone, in steps of five. */
export type BurnEvent = { burn: number; what: 'lit' | 'held' | 'lifted' | 'burned' | 'gone' | 'settled'; percent: number };

export type Burn = {
  /** Counted since the screen opened. 0 is no paper at all. */
  burn: number;
  fire: FireState;
  particles: ParticleBuffer;
  sheet: Sheet;
  /** The fingers that hold the flame, and where the last of them is. */
  fingers: number[];
  touch: { x: number; y: number };
  seconds: number;
  frame: number;
  percent: number;
  /** The paper is gone, */
  done: boolean;
  /** and so are its last flakes. */
  settled: boolean;
  events: BurnEvent[];
};

export const newBurn = (area: PlayArea): Burn => ({
  burn: 0,
  fire: makeFire(0),
  particles: makeParticles(),
  sheet: placeSheet(area, false),
  fingers: [],
  touch: { x: 0, y: 0 },
  seconds: 0,
  frame: 0,
  percent: 0,
  done: true,
  settled: true,
  events: [],
});

/** Clears the table. With a seed, a sheet lies there to be lit. */
export function layPaper(burn: Burn, number: number, seed?: number) {
  'worklet';
  burn.burn = number;
  burn.fire = makeFire(seed ?? 0);
  burn.particles.life.fill(0);
  burn.fingers = [];
  burn.percent = 0;
  burn.done = seed === undefined;
  burn.settled = burn.done;
  burn.events = [];
}

function tell({ burn, percent, events }: Burn, what: BurnEvent['what']) {
  'worklet';
  events.push({ burn, what, percent });
}

/** Within reach of a fire, another one is not lit. */
const APART = 0.03;

export function ignite(burn: Burn, x: number, y: number) {
  'worklet';
  const { fire, sheet } = burn;
  const u = (x - sheet.x) / sheet.w;
  const v = (y - sheet.y) / sheet.h;
  if (burn.done || fire.n === MOST_FIRES || u < 0 || u > 1 || v < 0 || v > 1) return;
  if (fieldAt(fire, u, v, sheet.w, sheet.h) <= APART) return;
  const k = fire.n++;
  fire.px[k] = u;
  fire.py[k] = v;
  fire.s[k] = fire.b;
  if (k === 0) tell(burn, 'lit');
}

/** For somebody who cannot hold a finger on the paper. */
export function lightMiddle(burn: Burn) {
  'worklet';
  const { x, y, w, h } = burn.sheet;
  ignite(burn, x + w / 2, y + h / 2);
}

function holdFlame(burn: Burn, id: number, x: number, y: number) {
  'worklet';
  if (burn.done) return;
  burn.fingers.push(id);
  burn.touch = { x, y };
  ignite(burn, x, y);
  tell(burn, 'held');
}

function moveFlame(burn: Burn, id: number, x: number, y: number) {
  'worklet';
  if (id !== burn.fingers.at(-1)) return;
  burn.touch = { x, y };
  // A finger that came down beside the paper lights it as soon as it gets there; another fire needs another press.
  if (burn.fire.n === 0) ignite(burn, x, y);
}

function liftFlame(burn: Burn, id: number) {
  'worklet';
  if (!burn.fingers.includes(id)) return;
  burn.fingers = burn.fingers.filter((other) => other !== id);
  if (burn.fingers.length === 0) tell(burn, 'lifted');
}

export const TOUCHES = { down: holdFlame, move: moveFlame, up: liftFlame };

const COLUMNS = 12;
const ROWS = 16;

/** How much of the paper is gone. When no point is left, neither is the sheet. */
function measure(burn: Burn) {
  'worklet';
  const { fire, sheet } = burn;
  let gone = 0;
  for (let i = 0; i < COLUMNS; i++) {
    for (let j = 0; j < ROWS; j++) {
      if (fieldAt(fire, (i + 0.5) / COLUMNS, (j + 0.5) / ROWS, sheet.w, sheet.h) < 0) gone++;
    }
  }
  const share = gone / (COLUMNS * ROWS);
  const percent = Math.floor(share * 20) * 5;
  if (percent !== burn.percent) {
    burn.percent = percent;
    tell(burn, 'burned');
  }
  if (share < 0.995) return;
  burn.done = true;
  burn.fingers = [];
  burst(burn.particles, sheet);
  fire.b += 1.2; // no sliver between the points survives
  tell(burn, 'gone');
}

/** How much the fire grows in a second, in diagonals of the sheet. */
const HOLD_RATE = 0.13;
const SMOULDER = 0.018;

export function stepBurn(burn: Burn, dt: number, area: PlayArea) {
  'worklet';
  const { fire, particles, touch } = burn;
  burn.sheet = placeSheet(area, false);
  const held = burn.fingers.length > 0;
  const burning = fire.n > 0 && !burn.done;
  if (burning) fire.b += dt * (held ? HOLD_RATE : SMOULDER);
  if (!burning && !held && !anyAlive(particles)) {
    if (burn.done && !burn.settled) tell(burn, 'settled');
    burn.settled = burn.done;
    return;
  }

  burn.seconds += dt;
  const due = 60 * dt; // as many on a fast screen as on a slow one
  if (burning) emitFromEdge(particles, fire, burn.sheet, due * (held ? 16 : 6));
  if (held && rnd() < due) emitFromFinger(particles, touch.x, touch.y);
  moveParticles(particles, burn.seconds, dt);

  burn.frame++;
  if (burning && burn.frame % 10 === 0) measure(burn);
}
