import { useCallback, useEffect, useMemo, useRef } from 'react';
import { scheduleOnRN } from 'react-native-worklets';
import type { EventOf } from '@/kit/canvas/scene';
import type { Touches } from '@/kit/canvas/touches';

/**
 * The hands of an instrument: what a touch sets off is heard at once, and does not wait for the next frame. The events of a world that
 * come from elsewhere still go the way of its scene. `hands` is best an object of a module.
 */
export function useHeardAtOnce<World extends { events: object[] }, Rest extends object>(
  hands: Touches<World> & Rest,
  onEvent: (event: EventOf<World>) => void,
): Touches<World> & Rest {
  const newest = useRef(onEvent);
  useEffect(() => {
    newest.current = onEvent;
  });
  const tell = useCallback((events: EventOf<World>[]) => {
    for (const event of events) newest.current(event);
  }, []);
  return useMemo(() => {
    const telling = (answer: Touches<World>['down']): Touches<World>['down'] =>
      answer &&
      ((world, id, x, y) => {
        'worklet';
        answer(world, id, x, y);
        if (world.events.length === 0) return;
        scheduleOnRN(tell, world.events as EventOf<World>[]);
        world.events = [];
      });
    return { ...hands, down: telling(hands.down), move: telling(hands.move), up: telling(hands.up) };
  }, [hands, tell]);
}
