import { clamp } from '@/kit/numbers/random';
import {
  type BoardEvent,
  type BoardWorld,
  type Change,
  isResting as isBoardResting,
  isBusy,
  stepBoard,
  take as takeThings,
} from '../../shared/boards/play';
import { aimOf, bring, isInStock, isTooEarly, SETTING } from '../../shared/boards/setting';
import { threadY } from '../../shared/boards/thread';
import { patient } from '../../shared/rest/patient';
import type { Humming } from './game';
import { newSlide, type PourEvent, pourOn, putIn, type Slide } from './pour';

export type GomokuEvent = BoardEvent | PourEvent | { what: 'ring'; n: number } | { what: 'hum'; near: number } | { what: 'tilt' | 'full' };
export type Gomoku = BoardWorld & {
  slides: Slide[];
  /** How far the board is tilted towards you, from 0 to 1, and the finger that does it. */
  tilt: number;
  grip: { id: number; y: number; from: number };
  /** It goes on by itself. */
  tips: boolean;
  /** Seconds since the five lie there. */
  won: number;
  /** How much the board hums under your stone, from 0 to 1, and in how many seconds it does so again. */
  hum: number;
  pulse: number;
  age: number;
};

const OWL = 2;
/** Nearer than this, in squares, a tap may have meant a crossing. */
const BETWEEN = 0.66;
/** The five ring one after the other, so many seconds apart. */
const [FIRST, BEAT] = [0.35, 0.13];
/** Then the board tips a little by itself: so one sees that it can. */
const [HINT, HINTS] = [1.3, 0.7];

export function newGomoku(board: BoardWorld): Gomoku {
  const { things, now, paw } = board;
  const slides = things.map(newSlide);
  if (now.shaken) for (let n = 0; n < things.length; n++) if (!isInStock(things[n])) putIn(things[n], slides[n]);
  // Here nobody shakes hands: the board is cleared together.
  paw.offered = { ...paw.away };
  [paw.x, paw.z] = [paw.away.x, paw.away.z];
  return { ...board, slides, tilt: 0, grip: { id: -1, y: 0, from: 0 }, tips: false, won: now.over ? 99 : -1, hum: 0, pulse: 0, age: 0 };
}

export function take(world: Gomoku, change: Change) {
  'worklet';
  if (change.how === 'shake') world.tips = true;
  else takeThings(world, change);
}

function down(world: Gomoku, id: number, x: number, y: number) {
  'worklet';
  const { now, grip, places, tilt } = world;
  const onThread = Math.abs(y - threadY(places)) < 24;
  if (!now.over || now.shaken || onThread) {
    SETTING.down(world, id, x, y);
    // Whoever touches an empty board wants to play on.
    if (now.over && now.shaken && !onThread) world.events.push({ what: 'anew' });
    return;
  }
  if (grip.id >= 0) return;
  world.grip = { id, y, from: tilt };
  world.events.push({ what: 'tilt' } as never);
}

function move(world: Gomoku, id: number, x: number, y: number) {
  'worklet';
  const { grip, places } = world;
  if (grip.id === id) world.tilt = clamp(grip.from + (y - grip.y) / (0.5 * places.high), world.tips ? world.tilt : 0, 1);
  else SETTING.move(world, id, x, y);
}

/** A thumb is wider than a square: a tap between two crossings means the one where something is up. */
function mean(world: Gomoku) {
  'worklet';
  const { held, finger, hand, now } = world;
  if (held < 0 || finger.moved) return;
  for (const way of now.ways) {
    const [{ x, z }] = way.stops;
    if ((way as Humming).hum < 1 || Math.max(Math.abs(x - hand.x), Math.abs(z - hand.z)) > BETWEEN) continue;
    world.hand = { x, z };
    return;
  }
}

function up(world: Gomoku, id: number, x: number, y: number) {
  'worklet';
  const { grip, slides } = world;
  if (grip.id !== id) {
    if (world.finger.id === id) mean(world);
    SETTING.up(world, id, x, y);
    return;
  }
  grip.id = -1;
  // What has begun to slide is not held up by anybody.
  if (slides.some(({ does }) => does !== 'rests')) world.tips = true;
}

const { hands, step } = patient(isBusy as (world: Gomoku) => boolean, { down, move, up }, stepBoard as (world: Gomoku, dt: number) => void);

function isResting(world: Gomoku) {
  'worklet';
  return isBoardResting(world) && !world.tilt && !world.tips && world.grip.id < 0;
}

const { down: touch } = hands as Required<typeof hands>;

export const GOMOKU_HANDS = {
  ...(hands as Required<typeof hands>),
  down(world: Gomoku, id: number, x: number, y: number) {
    'worklet';
    if (!isTooEarly(world, x, y)) touch(world, id, x, y);
  },
  resting: isResting,
};

/** All that lies there goes, once the board is steep enough. */
function stepTilt(world: Gomoku, dt: number) {
  'worklet';
  const { things, slides, now, grip, won, still } = world;
  let taken = 0;
  while (taken < things.length && !isInStock(things[taken])) taken++;
  for (let n = 0; n < things.length; n++) if (things[n].how !== 'lies') slides[n].does = 'rests';
  // Whoever wants to tilt before the last stone lies there is heard.
  if (!now.over) world.tips = world.tips && world.after?.over === true;
  const hint = !now.shaken && won > HINT && won < HINT + HINTS && !still ? 0.16 * Math.sin((Math.PI * (won - HINT)) / HINTS) : 0;
  if (!now.over) world.tilt = Math.max(0, world.tilt - 2.6 * dt);
  else if (world.tips && still) {
    for (let n = 0; n < taken; n++) putIn(things[n], slides[n]);
  } else if (world.tips) world.tilt = Math.min(1, world.tilt + 1.3 * dt);
  else if (grip.id < 0) world.tilt = Math.max(hint, world.tilt - 2.6 * dt);
  if (!now.over || (!world.tilt && !world.tips)) return;
  const left = pourOn(things, slides, taken, world.tilt, dt, world.events as unknown as PourEvent[]);
  if (left || now.shaken) return;
  world.tips = false;
  grip.id = -1;
  world.paw.shaken = true;
  world.events.push({ what: 'full' } as never);
}

/** The five ring one after the other. */
function stepWon(world: Gomoku, dt: number) {
  'worklet';
  const { now, after, things, still, won } = world;
  if (!now.over || after) {
    world.won = -1;
    return;
  }
  if (won > 9) return;
  world.won = Math.max(0, won) + dt;
  for (let n = 0; n < now.last.length && now.last.length > 1; n++) {
    const beat = FIRST + BEAT * n;
    if (won >= beat || world.won < beat) continue;
    const stone = things.find(({ home }) => home.x === now.last[n].x && home.z === now.last[n].z);
    if (stone?.how === 'stands' && !still) stone.vh = 7;
    world.events.push({ what: 'ring', n } as never);
  }
}

/** Something is up where the board hums. One feels it before one sees it; against the owl it keeps silent. */
function stepHum(world: Gomoku, dt: number) {
  'worklet';
  const { held, show, going, now } = world;
  const aim = held >= 0 && !show && !going.length && now.guest !== OWL ? aimOf(world) : undefined;
  const way = aim && now.ways.find(({ stops: [to] }) => to.x === aim.x && to.z === aim.z);
  const near = way ? (way as Humming).hum : 0;
  world.hum += (near - world.hum) * Math.min(1, 12 * dt);
  if (world.hum < 0.005) world.hum = 0;
  world.pulse -= dt;
  if (near < 0.1 || world.pulse > 0) return;
  world.pulse = 0.34 - 0.16 * near;
  world.events.push({ what: 'hum', near } as never);
}

export function stepGomoku(world: Gomoku, dt: number, area: { width: number; height: number }) {
  'worklet';
  world.age += dt;
  bring(world);
  step(world, dt, area);
  stepHum(world, dt);
  stepWon(world, dt);
  stepTilt(world, dt);
  world.holds = world.now.over && !world.now.shaken && world.won >= 0 && world.won < HINT + HINTS;
}
