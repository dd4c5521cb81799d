import { useCallback, useEffect } from 'react';
import type Animated from 'react-native-reanimated';
import { scrollTo, useAnimatedRef, useAnimatedScrollHandler, useSharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useFrames } from '@/kit/canvas/scene';
import type { Place } from './place';

/** Seconds for which the page then stands still. */
const AFTER_TOUCH = 0.8;
const AFTER_FLING = 0.5;
/** Points by which the page may lag behind. If there are more between them, somebody else has moved it: a wheel, a screen reader. */
const LAG = 6;

type AutoScroll = {
  running: boolean;
  /** Points a second. */
  speed: number;
  onEnd: () => void;
};

/** Moves a page down by itself, and gives way to the finger. */
export function useAutoScroll({ offset, range }: Place, { running, speed, onEnd }: AutoScroll) {
  const scroller = useAnimatedRef<Animated.ScrollView>();
  const moving = useSharedValue(false);
  /** Where the page should be: it only stops at whole pixels, and a frame of the slow paces is less than one. */
  const at = useSharedValue(0);
  /** Seconds until the page goes on. */
  const rest = useSharedValue(0);

  useEffect(() => {
    moving.value = running;
  }, [moving, running]);

  const step = useCallback(
    (dt: number) => {
      'worklet';
      if (!moving.value || range.value === 0) return;
      if (rest.value > 0) {
        rest.value -= dt;
        return;
      }
      at.value = Math.min(range.value, at.value + speed * dt);
      scrollTo(scroller, 0, at.value, false);
      if (at.value < range.value - 0.5) return;
      moving.value = false;
      scheduleOnRN(onEnd);
    },
    [scroller, moving, at, rest, range, speed, onEnd],
  );
  useFrames(step, { paused: !running });

  const onScroll = useAnimatedScrollHandler({
    onScroll: ({ contentOffset: { y } }) => {
      offset.value = y;
      if (moving.value && rest.value <= 0 && Math.abs(y - at.value) < LAG) return;
      at.value = y;
      if (moving.value) rest.value = Math.max(rest.value, AFTER_FLING);
    },
    onBeginDrag: () => {
      rest.value = Number.POSITIVE_INFINITY;
    },
    onEndDrag: () => {
      rest.value = moving.value ? AFTER_TOUCH : 0;
    },
  });

  /** Browsers tell of touches, not of drags. On a phone this holds the page before it is clear whether the finger will move it. */
  const hold = useCallback(() => {
    rest.modify((now) => {
      'worklet';
      return moving.value ? Math.max(now as number, AFTER_TOUCH) : now;
    });
  }, [rest, moving]);

  return { scroller, onScroll, hold };
}
