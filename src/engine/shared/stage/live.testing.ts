import type { EventOf, Step } from '@/kit/canvas/scene';

type Living = { events?: object[] };
type How<World> = {
  rate?: number;
  /** Called before each frame: a scripted hand, or a check. */
  each?: (seconds: number, world: World) => void;
};

const WINDOW = { width: 412, height: 915 };

/** Lets a world live for so many seconds, and gives what has happened in it. */
export function live<World extends Living>(world: World, step: Step<World>, seconds: number, { rate = 60, each }: How<World> = {}) {
  const happened: EventOf<World>[] = [];
  for (let frame = 0; frame < seconds * rate; frame++) {
    each?.(frame / rate, world);
    step(world, 1 / rate, WINDOW);
    happened.push(...((world.events ?? []) as EventOf<World>[]));
    if (world.events) world.events = [];
  }
  return happened;
}

/** Lets it live until it rests: all things come to rest in the end. */
export function settle<World extends Living>(world: World, step: Step<World>, resting: (world: World) => boolean, most = 60, rate = 60) {
  const happened: EventOf<World>[] = [];
  for (let frame = 0; !resting(world); frame++) {
    if (frame > most * rate) throw new Error(`It still moves after ${most} seconds.`);
    happened.push(...live(world, step, 1 / rate, { rate }));
  }
  return happened;
}
