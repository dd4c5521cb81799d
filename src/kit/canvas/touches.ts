import { useMemo } from 'react';
import { Gesture, PointerType } from 'react-native-gesture-handler';
import type { SharedValue } from 'react-native-reanimated';

type Finger = { id: number; x: number; y: number };

/** In a browser a key that presses a button also counts as a finger on it; the button answers by itself. */
const KEY = PointerType.KEY;

/** Worklets that change a world in place. `up` also comes when the system takes a finger away. */
export type Touches<World> = {
  down?: (world: World, id: number, x: number, y: number) => void;
  move?: (world: World, id: number, x: number, y: number) => void;
  up?: (world: World, id: number, x: number, y: number) => void;
};

/** A gesture that gives every finger to a scene's world, from the moment it comes down. `touches` is best an object of a module. */
export function useTouches<World>(world: SharedValue<World>, { down, move, up }: Touches<World>) {
  return useMemo(() => {
    const to = (answer: Touches<World>['down']) => (event: { changedTouches: Finger[]; pointerType: PointerType }) => {
      'worklet';
      if (!answer || event.pointerType === KEY) return;
      world.modify((now) => {
        'worklet';
        for (const { id, x, y } of event.changedTouches) answer(now as World, id, x, y);
        return now;
      });
    };
    return Gesture.Manual().onTouchesDown(to(down)).onTouchesMove(to(move)).onTouchesUp(to(up)).onTouchesCancelled(to(up));
  }, [world, down, move, up]);
}

type Answer = (id: number, x: number, y: number) => void;

/** A gesture that gives every finger to the script thread; `cancel` comes when the system takes one away. */
export function fingersOnScript({ down, move, up, cancel }: Record<'down' | 'move' | 'up' | 'cancel', Answer>) {
  const to = (answer: Answer) => (event: { changedTouches: Finger[]; pointerType: PointerType }) => {
    if (event.pointerType !== KEY) for (const { id, x, y } of event.changedTouches) answer(id, x, y);
  };
  return Gesture.Manual().runOnJS(true).onTouchesDown(to(down)).onTouchesMove(to(move)).onTouchesUp(to(up)).onTouchesCancelled(to(cancel));
}
