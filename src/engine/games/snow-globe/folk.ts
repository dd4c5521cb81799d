import { hash01 } from '@/kit/numbers/random';
import type { Folk } from './looks';
import { type Animal, HOUSES, type Village } from './village';

/** Somebody who goes about in the village. */
export type Walker = {
  who: Animal | 'walker';
  x: number;
  z: number;
  /** Which way it looks. */
  heading: number;
  /** The corners still to come: across, behind, across, behind … */
  way: number[];
  /** How far it has gone, for its steps. */
  gone: number;
  /** The house where it lives; -1 for those who stay outside. */
  home: number;
  /** For how many more seconds a fox stands and looks. */
  awake: number;
  /** What the hare is about to do with the snowman's nose, when so many numbers of its way are left. */
  errand?: { what: 'takes' | 'brings'; left: number };
};

/** All walk round the houses, just inside the glass. */
const PATH = 119;
/** Corners of that way, in radians. */
const CORNER = 0.16;
export const PACES = { hare: 74, fox: 46, walker: 24 } as const;
/** From one print to the next. */
const STEPS = { hare: 15, fox: 7, walker: 6.5 } as const;
const SNOWMAN = Math.atan2(-66, 66);

/** How wide things are that one can hide behind. */
const HIDES = { fir: 26, 'small fir': 16, well: 12, snowman: 10 } as const;

/** A place on the path that is out of sight when the village is turned so far, as an angle. Another number finds another one. */
export function hidingPlace({ houses, things }: Village, turn: number, n: number) {
  'worklet';
  const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
  let best = 0;
  let most = -1;
  for (let i = 0; i < 24; i++) {
    const angle = Math.PI / 2 - turn + (i - 11.5) * 0.11;
    const [x, z] = [PATH * Math.cos(angle), PATH * Math.sin(angle)];
    const [seenX, behind] = [x * cos - z * sin, x * sin + z * cos];
    let hidden = 0;
    const look = (ox: number, oz: number, wide: number) => {
      if (ox * sin + oz * cos > behind - 8) return;
      hidden = Math.max(hidden, Math.min(1, (wide - Math.abs(ox * cos - oz * sin - seenX)) / 14));
    };
    for (const { at } of houses) look(at.x, at.z, 40 * at.size);
    for (const { thing, x: ox, z: oz, size } of things) {
      if (thing === 'fir' || thing === 'small fir' || thing === 'well' || thing === 'snowman') look(ox, oz, HIDES[thing] * size);
    }
    const score = hidden + 0.55 * hash01(17 * n + i);
    if (score > most) [best, most] = [angle, score];
  }
  return best;
}

/** The corners from one angle of the path to another, the shorter way round, after so many whole laps. */
function wayRound(from: number, to: number, laps = 0) {
  'worklet';
  const way: number[] = [];
  const around = 2 * Math.PI;
  const least = ((((to - from) % around) + 1.5 * around) % around) - Math.PI;
  const by = least + (least < 0 ? -laps : laps) * around;
  const corners = Math.max(1, Math.round(Math.abs(by) / CORNER));
  for (let i = 1; i <= corners; i++) {
    const angle = from + (by * i) / corners;
    way.push(PATH * Math.cos(angle), PATH * Math.sin(angle));
  }
  return way;
}

function standing(who: Walker['who'], angle: number): Walker {
  'worklet';
  const [x, z] = [PATH * Math.cos(angle), PATH * Math.sin(angle)];
  return { who, x, z, heading: Math.atan2(-x, z), way: [], gone: 0, home: -1, awake: 0 };
}

/** The animals, each where it was. */
export function housed(village: Village, { turn, falls, animals }: { turn: number; falls: number; animals: readonly number[] }): Walker[] {
  return village.animals.map((who, i) => {
    const [x, z] = [animals[2 * i], animals[2 * i + 1]];
    return standing(who, z === undefined ? hidingPlace(village, turn, 5 * falls + i) : Math.atan2(z, x));
  });
}

/** Sends an animal to another place behind something. */
export function hide(walker: Walker, village: Village, turn: number, n: number) {
  'worklet';
  walker.way = wayRound(Math.atan2(walker.z, walker.x), hidingPlace(village, turn, n));
  walker.awake = 0;
  walker.errand = undefined;
}

/** Somebody new comes along from the left of the front, and hides. */
export function arrives(who: Animal, village: Village, turn: number, n: number) {
  'worklet';
  const walker = standing(who, -Math.PI / 2 - turn - 0.85);
  hide(walker, village, turn, n);
  return walker;
}

/** Found often enough, the hare runs a lap round the whole village, and sits down in the front where all can see him. */
export function giveUp(hare: Walker, turn: number) {
  'worklet';
  hare.way = wayRound(Math.atan2(hare.z, hare.x), -Math.PI / 2 - turn - 0.4, 1);
}

/** Sends the hare by the snowman, where it takes his nose, and on to a hiding place. */
export function takeNose(hare: Walker, village: Village, turn: number, n: number) {
  'worklet';
  const on = wayRound(SNOWMAN, hidingPlace(village, turn, n));
  hare.way = [...wayRound(Math.atan2(hare.z, hare.x), SNOWMAN), ...on];
  hare.errand = { what: 'takes', left: on.length };
}

/** Who is caught with it brings it back. */
export function bringNose(hare: Walker) {
  'worklet';
  hare.way = wayRound(Math.atan2(hare.z, hare.x), SNOWMAN);
  hare.errand = { what: 'brings', left: 0 };
}

/** Somebody comes round the houses with a lantern, to the door of one. */
export function comesHome(house: number): Walker {
  'worklet';
  const { x, z, turn, size } = HOUSES[house];
  const [across, behind] = [Math.sin((turn * Math.PI) / 12), -Math.cos((turn * Math.PI) / 12)];
  const door = (out: number) => [x + 9 * size * -behind + out * across, z + 9 * size * across + out * behind];
  const [farX, farZ] = door(95 * size);
  const angle = Math.atan2(farZ, farX);
  const walker = standing('walker', angle + 0.75);
  walker.home = house;
  walker.way = [...wayRound(angle + 0.75, angle), ...door(60 * size), ...door(30 * size)];
  return walker;
}

/** Lets somebody walk on, and leaves prints. Gives what happened: a step, or that it has arrived. */
export function walkOn(walker: Walker, dt: number, prints: number[]): 'steps' | 'arrives' | undefined {
  'worklet';
  walker.awake = Math.max(0, walker.awake - dt);
  const { way, who } = walker;
  if (!way.length) return;
  let left = PACES[who] * dt;
  const before = walker.gone;
  while (way.length && left > 0) {
    const [dx, dz] = [way[0] - walker.x, way[1] - walker.z];
    const far = Math.sqrt(dx * dx + dz * dz);
    const by = Math.min(left, far);
    if (far > 0.01) {
      walker.heading = Math.atan2(dx, -dz);
      walker.x += (dx * by) / far;
      walker.z += (dz * by) / far;
    }
    walker.gone += by;
    left -= by;
    if (by >= far - 0.001) way.splice(0, 2);
  }
  const pace = STEPS[who];
  const step = Math.floor(walker.gone / pace);
  const stepped = step > Math.floor(before / pace);
  if (stepped && prints.length < 540) {
    const aside = who === 'fox' ? 0.8 : 2.3 * (step % 2 ? 1 : -1);
    const [x, z] = [walker.x - aside * Math.cos(walker.heading), walker.z - aside * Math.sin(walker.heading)];
    prints.push(x, z, who === 'walker' ? 0.4 : 0.27);
    if (who === 'hare') prints.push(x + 4, z + 1.5, 0.24, x + 1, z + 5, 0.2);
  }
  return way.length === 0 ? 'arrives' : stepped ? 'steps' : undefined;
}

/** How somebody looks just now. */
export function shapeOf({ who, way, awake }: Walker, thief: boolean, snowing: boolean): Folk {
  'worklet';
  if (who === 'walker') return 'walker';
  if (who === 'hare') return way.length ? 'leaping' : thief ? 'thief' : 'hare';
  return way.length || awake > 0 || snowing ? 'fox' : 'curled';
}

/** How high its feet are above the snow. */
export function hopOf({ who, way, gone }: Walker) {
  'worklet';
  if (!way.length) return 0;
  const high = who === 'hare' ? 9 : who === 'fox' ? 1.2 : 1.5;
  return high * Math.abs(Math.sin((Math.PI * gone) / STEPS[who]));
}
