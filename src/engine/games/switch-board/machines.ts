import { approach } from '@/kit/numbers/motion';
import { hash01 } from '@/kit/numbers/random';
import { WINDOW } from './sheet';

/** What the switches of a wall set going, in the window over the big one. */
export type Scene = 'fan' | 'train' | 'moths';
const SCENES: readonly Scene[] = ['fan', 'train', 'moths'];
export const sceneOf = (wall: number) => {
  'worklet';
  return SCENES[wall % SCENES.length];
};

/** Something light that goes over the wall: a sheet of paper, a puff of smoke, a moth. Units, from the middle of the big plate. */
export type Flier = { x: number; y: number; vx: number; vy: number; turn: number; age: number; seed: number };

export type Machine = {
  scene: Scene;
  /** How strongly it runs, from 0 to 1. It is heavier than a lamp. */
  power: number;
  /** How far it has run: turns of the fan, units of the train, seconds of the moths. */
  way: number;
  /** Sheets that still lie on the desk. */
  sheets: number;
  fliers: Flier[];
  /** How many have flown so far: each has a way of its own. */
  flown: number;
};

/** Every second switch looses a sheet, or sends for a moth. */
export const MOST = 12;
const HEAVY = 0.9;
/** Left alone for so long, it comes to a stop: nobody watches. */
const ALONE = 22;
export const PUFF_SECONDS = 2.4;
const SHEET_SECONDS = 7;
/** Where the sheets lie, where the bulb hangs, and where the rails are. */
export const DESK = { x: 48, y: -32 };
export const BULB = { x: 0, y: -74 };
export const RAILS = -32;

/** The engine and its wagons, from its buffer backwards, and all of the way: a tunnel joins its ends. */
export const TRAIN = [0, 49, 92, 135] as const;
const TRACK = WINDOW.width + 230;
/** How far the engine is to the right of the window's middle. */
export const engineAt = (way: number) => {
  'worklet';
  return ((((way + WINDOW.width / 2) % TRACK) + TRACK) % TRACK) - WINDOW.width / 2;
};
const CHIMNEY = { x: 16, y: -40 };

export const wanted = (lit: number) => {
  'worklet';
  return Math.floor(lit / 2);
};

const moth = (seed: number, x: number, y: number): Flier => {
  'worklet';
  return { x, y, vx: 0, vy: 0, turn: 0, age: 0, seed };
};

/** Where a moth sits down when it is tired of the lamp. */
function perch(seed: number): [number, number] {
  'worklet';
  return [170 * (hash01(3 * seed) - 0.5), WINDOW.y + 70 * (hash01(3 * seed + 1) - 0.4)];
}

/** As it stands where so many switches are on. */
export function newMachine(wall: number, lit: number): Machine {
  'worklet';
  const scene = sceneOf(wall);
  const fliers: Flier[] = [];
  if (scene === 'moths') for (let n = 0; n < wanted(lit); n++) fliers.push(moth(n, ...perch(n)));
  return { scene, power: 0, way: 20, sheets: MOST - wanted(lit), fliers, flown: fliers.length };
}

function blowSheet(machine: Machine) {
  'worklet';
  const seed = machine.flown++;
  machine.sheets--;
  const [vx, vy] = [60 - 210 * hash01(seed), -330 - 230 * hash01(seed + 0.5)];
  machine.fliers.push({ x: DESK.x, y: DESK.y - 2 - machine.sheets, vx, vy, turn: 0, age: 0, seed });
}

function stepSheets(machine: Machine, lit: number, dt: number) {
  'worklet';
  machine.way += 3.2 * machine.power * dt;
  if (MOST - wanted(lit) < machine.sheets && machine.power > 0.03) blowSheet(machine);
  for (const sheet of machine.fliers) {
    sheet.age += dt;
    const sway = Math.sin(2.7 * sheet.age + 9 * sheet.seed);
    // It sails: across its way the air holds it, along its way it lets it go.
    sheet.vx = approach(sheet.vx, 75 * sway, dt, 0.7);
    sheet.vy = approach(sheet.vy, 62 + 48 * Math.abs(sway), dt, 0.6);
    sheet.turn = 0.5 * sway + 0.2 * Math.sin(1.3 * sheet.age + sheet.seed);
  }
}

function puff(machine: Machine, x: number) {
  'worklet';
  const seed = machine.flown++;
  machine.fliers.push({
    x: x + CHIMNEY.x,
    y: RAILS + CHIMNEY.y,
    vx: 20 * machine.power,
    vy: -38 - 12 * hash01(seed),
    turn: 0,
    age: 0,
    seed,
  });
}

function stepTrain(machine: Machine, dt: number) {
  'worklet';
  const before = machine.way;
  machine.way += 85 * machine.power * dt;
  const x = engineAt(machine.way);
  if (Math.floor(before / 15) !== Math.floor(machine.way / 15) && Math.abs(x + CHIMNEY.x) < 0.46 * WINDOW.width) puff(machine, x);
  for (const smoke of machine.fliers) {
    smoke.age += dt;
    smoke.vx = approach(smoke.vx, 12 * Math.sin(3 * smoke.seed), dt, 0.6);
  }
}

function stepMoths(machine: Machine, lit: number, on: boolean, dt: number) {
  'worklet';
  const { fliers, power } = machine;
  machine.way += dt * Math.min(1, 3 * power);
  const here = on ? wanted(lit) : 0;
  let staying = 0;
  for (const one of fliers) if (one.age >= 0) staying++;
  if (staying < here) {
    const seed = machine.flown++;
    const angle = 6.3 * hash01(7 * seed);
    fliers.push(moth(seed, 300 * Math.cos(angle), WINDOW.y + 300 * Math.sin(angle)));
  }
  for (const one of fliers) {
    if (one.age >= 0 && staying > here) {
      one.age = -4; // it has lost its lamp, and looks for another one
      staying--;
    }
    const own = machine.way * (1.1 + hash01(one.seed)) + 9 * one.seed;
    if (one.age < 0) {
      one.age = Math.min(-0.001, one.age + dt);
      const angle = 6.3 * hash01(5 * one.seed + 2);
      one.vx = approach(one.vx, 190 * Math.cos(angle) + 70 * Math.sin(9 * one.age), dt, 0.4);
      one.vy = approach(one.vy, 190 * Math.sin(angle) + 70 * Math.cos(8 * one.age), dt, 0.4);
    } else {
      one.age += dt;
      const [sitsX, sitsY] = perch(one.seed);
      const drawn = Math.min(1, 3 * power);
      const far = 17 + 22 * hash01(one.seed + 0.3) + 7 * Math.sin(2.3 * own);
      const toX = sitsX + drawn * (BULB.x + 1.5 * far * Math.cos(own) - sitsX);
      const toY = sitsY + drawn * (BULB.y + far * Math.sin(1.7 * own) - sitsY);
      one.vx = approach(one.vx, 3.4 * (toX - one.x), dt, 0.12);
      one.vy = approach(one.vy, 3.4 * (toY - one.y), dt, 0.12);
    }
  }
}

const gone = ({ scene }: Machine, { age, y }: Flier) => {
  'worklet';
  if (scene === 'moths') return age === -0.001;
  return scene === 'train' ? age > PUFF_SECONDS : age > SHEET_SECONDS || y > 900;
};

/** Moves it on. `lit` switches are on; without power it runs down; nobody has been there for `idle` seconds. */
export function stepMachine(machine: Machine, lit: number, on: boolean, idle: number, still: boolean, dt: number) {
  'worklet';
  const runs = on && idle < ALONE && !still ? (lit / (2 * MOST)) ** 0.7 : 0;
  machine.power = approach(machine.power, runs, dt, HEAVY);
  if (still) {
    machine.sheets = Math.min(machine.sheets, MOST - wanted(lit));
    return;
  }
  if (machine.scene === 'fan') stepSheets(machine, lit, dt);
  else if (machine.scene === 'train') stepTrain(machine, dt);
  else stepMoths(machine, lit, on, dt);
  for (const flier of machine.fliers) {
    flier.x += flier.vx * dt;
    flier.y += flier.vy * dt;
  }
  if (machine.fliers.some((flier) => gone(machine, flier))) machine.fliers = machine.fliers.filter((flier) => !gone(machine, flier));
}

/** Somebody knocks on the glass. */
export function knockAt(machine: Machine) {
  'worklet';
  if (machine.scene === 'fan') machine.power = Math.min(1, machine.power + 0.15);
  else if (machine.scene === 'train') puff(machine, engineAt(machine.way));
  else {
    for (const one of machine.fliers) {
      one.vx += 260 * (hash01(one.seed + one.age) - 0.5);
      one.vy -= 150 * hash01(one.seed + 2 * one.age);
    }
  }
}

export function machineRests({ scene, power, fliers }: Machine) {
  'worklet';
  if (power > 0) return false;
  return scene === 'moths' ? fliers.every(({ vx, vy, age }) => age >= 0 && Math.abs(vx) + Math.abs(vy) < 1) : fliers.length === 0;
}
