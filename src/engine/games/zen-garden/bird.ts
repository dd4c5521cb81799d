import type { Pose } from '../../shared/heights/tracks';
import type { Stone } from './stones';

/** A sparrow. It comes through the air, goes the rest of its way on foot, and may sit down on a stone. */
export type Bird = {
  x: number;
  y: number;
  angle: number;
  /** Where it hops from, and how far that hop is done. */
  from: { x: number; y: number };
  hop: number;
  /** Where it still wants to go on foot. */
  way: Pose[];
  /** Seconds until it does something. */
  waits: number;
  /** 0 on the ground, 1 out of sight; below 0 it waits for the others. */
  air: number;
  leaves: boolean;
  /** The stone that it means to sit on, if any, and whether it does. */
  stone: number;
  sits: boolean;
};

export const newBird = (x: number, y: number, angle: number): Bird => {
  'worklet';
  return { x, y, angle, from: { x, y }, hop: 1, way: [], waits: 1.6, air: 0, leaves: false, stone: -1, sits: false };
};

/** One that is still here, and hops on a little. */
export const visitor = ([first, ...way]: Pose[]): Bird => ({ ...newBird(first.x, first.y, first.angle), way });

export const seated = (stones: readonly Stone[], stone: number): Bird => ({
  ...newBird(stones[stone].x, stones[stone].y, 0.8 + 2.4 * stone),
  stone,
  sits: true,
});
