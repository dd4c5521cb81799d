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
};

type Patient = { waiting?: Waiting };

/**
 * Hands and step of a world that can be busy for a moment: something falls, turns or is dealt. The last tap of that time waits in
 * `world.waiting`, and is played as soon as the way is free: where the finger was last, or its whole way. `busy` and all hands are worklets of a module.
 */
export function patient<World extends Patient>(
  busy: (world: World) => boolean,
  hand: Touches<World>,
  step: Step<World>,
  keeps: 'last' | 'way' = 'last',
) {
  // Under other names: the worklets below are called like the hands.
  const { down: touch, move: lead, up: leave } = hand;
  const hands: Touches<World> = {
    down(world, id, x, y) {
      'worklet';
      if (busy(world)) world.waiting = { id, x, y, left: false, ...(keeps === 'way' && { way: [x, y] }) };
      else touch?.(world, id, x, y);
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
  const stepOn: Step<World> = (world, dt, area) => {
    'worklet';
    step(world, dt, area);
    const { waiting } = world;
    if (!waiting || busy(world)) return;
    world.waiting = undefined;
    const { way = [waiting.x, waiting.y] } = waiting;
    touch?.(world, waiting.id, way[0], way[1]);
    for (let n = 2; n < way.length; n += 2) lead?.(world, waiting.id, way[n], way[n + 1]);
    if (waiting.left) leave?.(world, waiting.id, waiting.x, waiting.y);
  };
  return { hands, step: stepOn };
}
