import type { Ball } from '../../shared/balls/balls';

export type Kind = {
  name: string;
  /** In points of the bowl, which is 344 wide. */
  radius: number;
  /** How far the stalk leans towards us, in radians. */
  tilt: number;
  juice: string;
};

/** From the smallest to the largest: two of a kind make the next. */
export const KINDS: readonly Kind[] = [
  { name: 'currant', radius: 14.5, tilt: 0.8, juice: '#E8323A' },
  { name: 'cherry', radius: 20, tilt: 0.6, juice: '#8E1024' },
  { name: 'plum', radius: 27, tilt: 0.66, juice: '#8A3A8E' },
  { name: 'peach', radius: 36, tilt: 0.66, juice: '#F7955F' },
  { name: 'quince', radius: 46, tilt: 0.72, juice: '#EECB4A' },
  { name: 'grapefruit', radius: 58, tilt: 0.8, juice: '#F98A5C' },
  { name: 'melon', radius: 73, tilt: 0.74, juice: '#B9CF7A' },
  { name: 'pumpkin', radius: 92, tilt: 0.86, juice: '#F08A26' },
];

export const PUMPKIN = KINDS.length - 1;

/** A pumpkin weighs six kilos, and the others as much of that as they are large. So two that grow into one gain a little. */
export function kilosOf(kind: number) {
  'worklet';
  return 6 * (KINDS[kind].radius / KINDS[PUMPKIN].radius) ** 3;
}

export type Fruit = Ball & {
  kind: number;
  /** Seconds since it grew out of two others, or was let go. */
  age: number;
  /** The radius that it grows from. */
  from: number;
  /** How much it is pressed flat, from 0 to about 0.1. */
  squash: number;
  /** Whether it has touched anything yet. */
  landed: boolean;
  /** For how many seconds it has stood above the rim. */
  over: number;
};

/** `from` is the radius that it grows from, if it has to grow. */
export function newFruit(kind: number, x: number, y: number, turn: number, from?: number): Fruit {
  'worklet';
  const radius = from ?? KINDS[kind].radius;
  return { kind, x, y, turn, from: radius, radius, vx: 0, vy: 0, spin: 0, age: 0, squash: 0, landed: false, over: 0 };
}
