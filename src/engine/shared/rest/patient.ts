import type { Step } from '@/kit/canvas/scene';
import type { Touches } from '@/kit/canvas/touches';

/** A tap that came while something still moved. Draw it, so that it is seen to have been heard. */
export type Waiting = {
  id: number;
  x: number;
  y: number;
  /** Whether the finger has left again. */
  left: boolean;
  /** Where it has been, x and y by turns, in a game of strokes. */
  way?: number[];
  /** The tap before it, where one tap lifts and the next one sets down. */
  first?: Waiting;
};

/** Taps so near to each other, in points, mean the same. */
const SAME = 16;

type Patient = { waiting?: Waiting };

/**
 * Hands and step of a world that can be busy for a moment: something falls, turns or is dealt. The last tap of that time waits in
 * `world.waiting`, and is played as soon as the way is free: where the finger was last, or its whole way, or that and the tap before it.
 * `busy` and all hands are worklets of a module.
 */
export function patient<World extends Patient>(
  busy: (world: World) => boolean,
  hand: Touches<World>,
  step: Step<World>,
  keeps: 'last' | 'way' | 'pair' = 'last',
) {
  // Under other names: the worklets below are called like the hands.
  const { down: touch, move: lead, up: leave } = hand;
  const hands: Touches<World> = {
    down(world, id, x, y) {
      'worklet';
      if (!busy(world)) return touch?.(world, id, x, y);
      const { waiting } = world;
      // Whoever taps the same place again is only impatient.
      const next = keeps === 'pair' && waiting?.left && Math.hypot(waiting.x - x, waiting.y - y) > SAME;
      world.waiting = { id, x, y, left: false };
      if (keeps !== 'last') world.waiting.way = [x, y];
      if (next) world.waiting.first = { ...waiting, first: undefined };
    },
    move(world, id, x, y) {
      'worklet';
      const { waiting } = world;
      if (waiting?.id !== id) lead?.(world, id, x, y);
      else if (!waiting.left) {
        waiting.x = x;
        waiting.y = y;
        waiting.way?.push(x, y);
      }
    },
    up(world, id, x, y) {
      'worklet';
      if (world.waiting?.id === id) world.waiting.left = true;
      else leave?.(world, id, x, y);
    },
  };
  const play = (world: World, { id, x, y, left, way = [x, y] }: Waiting) => {
    'worklet';
    touch?.(world, id, way[0], way[1]);
    for (let n = 2; n < way.length; n += 2) lead?.(world, id, way[n], way[n + 1]);
    if (left) leave?.(world, id, x, y);
  };
  const stepOn: Step<World> = (world, dt, area) => {
    'worklet';
    step(world, dt, area);
    const { waiting } = world;
    if (!waiting || busy(world)) return;
    world.waiting = undefined;
    if (waiting.first) play(world, waiting.first);
    play(world, waiting);
  };
  return { hands, step: stepOn };
}
