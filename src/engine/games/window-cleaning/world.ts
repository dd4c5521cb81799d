import { clamp } from '@/kit/numbers/random';
import { type Coat, mostOf, newCoat, settleCoat, shareOf } from '../../shared/wiping/coat';
import { unpackCoat } from '../../shared/wiping/pack';
import { type Blade, bladeWidth } from './blade';
import { type Doodle, doodle } from './doodles';
import type { Bubble, Drip } from './drips';
import { type Note, newNote } from './notes';
import type { Places } from './places';
import { COLS, DIRT, FOAM, FULL, WATER } from './stuff';

/** Seconds until the shine has passed over the glass, and until the visitor sits still. */
export const SHINE = 1.5;
export const SETTLED = 9;
/** Seconds from clear glass to somebody who has seen it. */
export const NOTICED = 0.9;

/** What the work asks for: soap, then the squeegee, then a cloth for the lines that stayed. */
export type Task = 'soap' | 'wipe' | 'polish' | 'clear';

export type WindowEvent =
  | { what: 'rub'; task: Task; pace: number; wet: number }
  | { what: 'take'; task: Task }
  | { what: 'task'; task: Task }
  | { what: 'pop' | 'greet' | 'come' }
  /** The note was taken by a corner, or has come off. */
  | { what: 'peel' | 'off' }
  /** Nobody does anything about the little that is left: it shimmers. */
  | { what: 'left'; task: Task; note: boolean }
  | { what: 'changed'; task: Task; coat: string; bare: boolean };

export type Hand = {
  id: number;
  x: number;
  y: number;
  /** Points since the last sound. */
  travel: number;
  since: number;
};

export type World = {
  places: Places;
  half: number;
  still: boolean;
  coat: Coat;
  task: Task;
  hands: Hand[];
  /** Where the tools are, from the upper left corner of the glass. */
  sponge: Place;
  cloth: Place;
  blade: Blade;
  /** How far the squeegee has lain down on the sill, from 0 to 1. */
  lies: number;
  note?: Note;
  /** Seconds since the last touch, and where the little that is left then shimmers. */
  idle: number;
  left: Place[];
  /** Where most is left to do. */
  work: Place;
  /** How much foam rolls ahead of the blade, from 0 to 1, and how far it has rolled. */
  roll: number;
  rolled: number;
  /** 1 as long as the squeegee is pulled, -1 when it is pushed. */
  ahead: number;
  /** How far the tools still have to go. */
  astir: number;
  /** The rest follows by itself. */
  follows: boolean;
  /** Some of the glass was wiped before the rest was soaped. */
  parted: boolean;
  drips: Drip[];
  bubbles: Bubble[];
  /** Seconds since the glass is clear, since the visitor came, and since it was greeted. */
  clear: number;
  greeted: number;
  wiped: number;
  /** Whether the coat must be shown anew, and kept anew. */
  stale: boolean;
  unkept: number;
  seed: number;
  events: WindowEvent[];
};

export type Place = { x: number; y: number };

/** `bare`: there is no note on the glass any more. */
export type Kept = { task: Task; coat: string; bare?: boolean };

export function newWindow(places: Places, drawn: Doodle, still: boolean, kept?: Kept, noted = false): World {
  const { width, height } = places.pane;
  const coat = newCoat(width, height, COLS, [0, FULL, 0]);
  const known = kept?.coat ? unpackCoat(coat, kept.coat) : false;
  if (!known) doodle(coat, drawn, width, height);
  const task = kept && (known || kept.task === 'clear') ? kept.task : 'soap';
  if (task === 'clear') for (const kind of [FOAM, DIRT, WATER] as const) settleCoat(coat, kind, 0, 0, 1);
  const half = bladeWidth(width) / 2;
  const world: World = {
    places,
    half,
    still,
    coat,
    task,
    hands: [],
    sponge: { x: 0, y: 0 },
    cloth: { x: 0, y: 0 },
    blade: { x: 0, y: 0, turn: 0, tail: { x: 0, y: 0 } },
    lies: task === 'wipe' ? 0 : 1,
    note: noted && !kept?.bare && task === 'soap' ? newNote(width) : undefined,
    idle: 0,
    left: [],
    work: { x: 0, y: 0 },
    roll: 0,
    rolled: 0,
    ahead: 1,
    astir: 0,
    follows: false,
    parted: false,
    drips: [],
    bubbles: [],
    clear: task === 'clear' ? SETTLED : 0,
    greeted: SETTLED,
    wiped: 0,
    stale: true,
    unkept: 0,
    seed: 7,
    events: [],
  };
  seekWork(world);
  Object.assign(world.sponge, homeOf(world, 'soap'));
  Object.assign(world.cloth, homeOf(world, 'polish'));
  Object.assign(world.blade, homeOf(world, 'wipe'));
  return world;
}

/** Where the tool for a task waits: on the glass when its turn has come, otherwise on the sill. */
export function homeOf({ task, places, work }: World, whose: Task): Place {
  'worklet';
  if (whose === task) return work;
  const { bar, deep, pane } = places;
  return { x: { soap: 0.13, wipe: 0.36, polish: 0.85, clear: 0 }[whose] * pane.width, y: pane.height + bar + 0.34 * deep };
}

/** Looks where most is left to do: there the tool waits. */
export function seekWork(world: World) {
  'worklet';
  const { task, coat, places, half } = world;
  const { width, height } = places.pane;
  const untouched = task === 'soap' && shareOf(coat, DIRT) > 0.75;
  const { x, y } = untouched
    ? { x: 0.5 * width, y: 0.7 * height }
    : mostOf(coat, task === 'soap' ? DIRT : task === 'wipe' ? FOAM : WATER, 16);
  // The squeegee begins at the top, unless only a patch is left.
  const top = shareOf(coat, FOAM) > 0.12 ? 3 : clamp(y - 60, 3, height);
  world.work =
    task === 'wipe' ? { x: clamp(x, half + 2, width - half - 2), y: top } : { x: clamp(x, 50, width - 50), y: clamp(y, 50, height - 50) };
}
