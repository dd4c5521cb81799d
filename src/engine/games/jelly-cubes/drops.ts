import { lerp, rand } from '@/kit/numbers/random';
import type { Cube, World } from './cubes';

/** A drop of jelly on the wall: one for each somersault of a leap, so that they can be counted. */
export type Drop = {
  x: number;
  y: number;
  size: number;
  taste: number;
  rank: number;
  age: number;
  /** Seconds since all stand again: it runs down, and is gone. */
  gone: number;
};

const MOST = 24;
/** Seconds that it takes to run down. */
export const RUNS = 1.3;

/** Flings one off a cube that has turned over. Gives how many there are of this leap. */
export function fling(world: World, { x, y, half, rank }: Cube) {
  'worklet';
  const { drops } = world;
  while (drops.length >= MOST || drops[0]?.gone > 0) drops.shift(); // the last leap's
  const side = drops.length % 2 ? 1 : -1;
  const far = half + lerp(20, 64, rand(world));
  drops.push({ x: x + side * far, y: y - half * rand(world), size: 6.5 + 0.17 * half, taste: world.kept.taste, rank, age: 0, gone: 0 });
  return drops.length;
}

export function stepDrops(world: World, dt: number) {
  'worklet';
  const { drops, cubes, slow } = world;
  if (drops.length === 0) return;
  const over = slow > 0.3 && !cubes.some(({ flight }) => flight);
  for (const drop of drops) {
    drop.age += dt;
    if (over || drop.gone > 0) drop.gone += dt;
    drop.y += 60 * drop.gone * dt;
  }
  if (drops[0].gone > RUNS) world.drops = [];
}
