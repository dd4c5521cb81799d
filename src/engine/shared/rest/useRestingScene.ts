import { useCallback, useMemo, useRef, useState } from 'react';
import { useSharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { type Draw, type SceneOptions, type Step, useScene } from '@/kit/canvas/scene';
import { type Touches, useTouches } from '@/kit/canvas/touches';

type Hands<World> = Touches<World> & {
  /** Whether nothing moves any more, not even under a resting finger. A worklet. */
  resting: (world: World) => boolean;
};

/**
 * A scene for things that lie still until a hand comes: it takes no frames while `resting` says so. A touch is drawn at once, and wakes
 * it; so does `act`, for a `change` from elsewhere. `hands` is best an object of a module.
 */
export function useRestingScene<World extends object, Art = undefined>(
  make: Parameters<typeof useScene<World, Art>>[0],
  step: Step<World>,
  draw: Draw<World, Art>,
  { down, move, up, resting }: Hands<World>,
  { paused, ...options }: SceneOptions<World, Art> = {},
) {
  const [awake, setAwake] = useState(true); // the first frame settles what was left in the middle
  // A `rest` that was already on its way when something woke the scene no longer counts.
  const calls = useRef(0);
  const heard = useSharedValue(0);
  const wake = useCallback(() => {
    heard.set(++calls.current);
    setAwake(true);
  }, [heard]);
  const rest = useCallback((call: number) => {
    if (call === calls.current) setAwake(false);
  }, []);
  const rests = useSharedValue(false);
  const stepOrRest = useCallback<Step<World>>(
    (world, dt, area) => {
      'worklet';
      step(world, dt, area);
      if (!resting(world)) return;
      rests.set(true);
      scheduleOnRN(rest, heard.get());
    },
    [step, resting, rest, heard, rests],
  );
  const scene = useScene(make, stepOrRest, draw, { ...options, paused: paused || !awake });

  const { change } = scene;
  const act = useCallback<typeof change>(
    (how, ...rest) => {
      change(how, ...rest);
      wake();
    },
    [change, wake],
  );

  const touches = useMemo((): Touches<World> => {
    const waking =
      (answer: Touches<World>['down']): Touches<World>['down'] =>
      (world, id, x, y) => {
        'worklet';
        answer?.(world, id, x, y);
        scheduleOnRN(wake);
      };
    // What follows a finger has to go on when the finger does, also if both rested for a moment.
    const following: Touches<World>['move'] = (world, id, x, y) => {
      'worklet';
      move?.(world, id, x, y);
      if (!rests.get() || resting(world)) return;
      rests.set(false);
      scheduleOnRN(wake);
    };
    return { down: waking(down), move: following, up: waking(up) };
  }, [down, move, up, wake, resting, rests]);
  return { ...scene, act, gesture: useTouches(scene.world, touches) };
}
