import { rand } from '@/kit/numbers/random';
import { writeFoam, writeHair } from './keep';
import type { World } from './world';

/** How many of so many things a second fall into this step. */
export function often(world: World, perSecond: number, dt: number) {
  'worklet';
  return Math.floor(perSecond * dt + rand(world));
}

/** Notes where the bath goes on the next time. */
export function keepDog(world: World) {
  'worklet';
  world.noted = 0;
  world.events.push({ what: 'kept', kept: { phase: world.phase, hair: writeHair(world.tufts), ...writeFoam(world) } });
}

export function enter(world: World, phase: World['phase']) {
  'worklet';
  world.phase = phase;
  world.since = 0;
  Object.assign(world.own, { busy: false, since: 0, times: 0, pulled: 0 });
  keepDog(world);
}
