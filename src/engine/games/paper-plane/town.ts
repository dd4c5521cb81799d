import { hash01, smoothstep } from '@/kit/numbers/random';
import type { Wind } from './air';
import { HOME, HOUSES, PLAIN, ROOM } from './houses';

/** The town is one long street: a house on each lot, the same ones every day. */
const LOT = 7.6;
const FIRST = 1.6;

export const WINDOWS = 30;

/** The lot of the window that is lit after so many have been reached: each a little farther, and in the end any of them again. */
export const lotOf = (reached: number) => {
  'worklet';
  return 4 + Math.floor(1.4 * (reached < WINDOWS ? reached : WINDOWS * hash01(reached)));
};

export type Place = {
  design: number;
  x: number;
  /** How far it is sunk below the street, so that roofs differ. */
  sunk: number;
};

const TOWER = 2;
const FLAT = 1;
/** A plane that nobody steers comes by above the first windows. */
const roomSunk = (lot: number) => {
  'worklet';
  return 1.4 * hash01(lot + 50) + 1.6 * smoothstep(13, 9, lot);
};
/** Every fifth house is so high that one has to take a run at it. */
const tall = (lot: number) => {
  'worklet';
  return lot > 4 && lot % 5 === 4;
};

export function placeAt(lot: number, lit: number): Place {
  'worklet';
  if (lot < 0) return { design: HOME, x: -5.6, sunk: 0 };
  const x = FIRST + LOT * lot + 0.9 * hash01(lot + 3);
  if (lot === lit) return { design: ROOM, x, sunk: roomSunk(lot) };
  // The way to the window is free.
  if (lot === lit - 1) return { design: FLAT, x, sunk: 3.6 + roomSunk(lit) };
  if (tall(lot)) return { design: TOWER, x, sunk: 2.9 - 1.1 * smoothstep(5, 50, lot) - 0.4 * hash01(lot + 9) };
  const design = Math.floor(PLAIN * hash01(1.7 * lot + 0.4));
  return { design, x, sunk: (design === TOWER ? 3.6 : 1.6) + 1.8 * hash01(lot + 20) };
}

export const lotAt = (x: number) => {
  'worklet';
  return Math.floor((x - FIRST) / LOT);
};

/** How high a house stands at a place, and nothing beside it. */
export function roofAt({ design, x, sunk }: Place, at: number) {
  'worklet';
  const { outline } = HOUSES[design];
  for (let i = 1; i + 2 < outline.length; i++) {
    const [left, right] = [outline[i], outline[i + 1]];
    const u = at - x;
    if (u < left[0] || u > right[0]) continue;
    return left[1] + ((right[1] - left[1]) * (u - left[0])) / (right[0] - left[0]) - sunk;
  }
  return 0;
}

/** How high the street is built at a place: nothing before its first lot. */
export function heightAt(x: number, lit: number) {
  'worklet';
  const lot = lotAt(x);
  return lot < 0 ? 0 : roofAt(placeAt(lot, lit), x);
}

/** Two or three houses apart, somebody has a fire going. */
export const warm = (lot: number) => {
  'worklet';
  return lot > 0 && (lot % 5 === 1 || lot % 5 === 3);
};

/** Where the smoke of a house begins. */
export function smokeOf(place: Place) {
  'worklet';
  const chimney = HOUSES[place.design].chimney;
  return chimney && { x: place.x + chimney[0], y: chimney[1] - place.sunk };
}

/** Far out the fires have gone out, so every flight comes to an end. */
const RISE = 3.2;
const WIDE = 2.7;
/** How far the warm air leans with each metre that it rises. */
export const LEAN = 0.1;

/** How the air moves at a place: up over warm chimneys, and here and there a little. */
export function windAt(x: number, y: number, seconds: number, lit: number): Wind {
  'worklet';
  let up = 0.16 * Math.sin(0.9 * x + 0.7 * seconds) * Math.sin(0.37 * y + 1.1 * seconds) - 0.1;
  const here = lotAt(x);
  for (let lot = here - 1; lot <= here + 1; lot++) {
    const smoke = warm(lot) && lot !== lit ? smokeOf(placeAt(lot, lit)) : undefined;
    if (!smoke) continue;
    const high = y - smoke.y;
    const aside = (x - smoke.x - LEAN * high) / WIDE;
    up += RISE * smoothstep(720, 380, x) * Math.exp(-aside * aside) * smoothstep(-1, 1.5, high) * smoothstep(17, 8, high);
  }
  return { x: 0, y: up };
}

/** The lit room: its floor and ceiling, and where its open side is. */
export function roomOf(lit: number) {
  'worklet';
  const { x, sunk } = placeAt(lit, lit);
  const [, floor, , height] = HOUSES[ROOM].room ?? [0, 0, 0, 0];
  return { x, floor: floor - sunk, ceiling: floor + height - sunk };
}
