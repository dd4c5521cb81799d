import { useEffect, useLayoutEffect, useRef } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import { type SharedValue, useAnimatedStyle, useSharedValue, withSpring, withTiming } from 'react-native-reanimated';
import { scheduleOnRN, scheduleOnUI } from 'react-native-worklets';
import { DUR, EASE_IN_OUT, EASE_OUT, SPRING_SETTLE } from '@/kit';

/** Where a card goes that was let go: off to the left (−1) or to the right (1), or back to its place. */
export function wayOf(moved: number, speed: number, width: number): 1 | -1 | 0 {
  'worklet';
  if (Math.abs(moved) <= 0.3 * width && Math.abs(speed) <= 850) return 0;
  return moved + 0.1 * speed > 0 ? 1 : -1;
}

/** How deep a card lies: the second one rises as the top card leaves. */
function depthOf(place: number, rk: number, dragP: number) {
  'worklet';
  return Math.max(0, place === 1 ? rk - dragP : rk);
}

/** How a card comes in that is new on top: where it lies, or from the left. */
export type Entering = 'back' | 'prev';

export type CardMotion = {
  /** 0 is the top card. */
  rank: number;
  w: number;
  h: number;
  /** How far the top card has been dragged aside, from 0 to 1: the card below rises with it. */
  dragP: SharedValue<number>;
  /** The top card flies out each time this changes. */
  flyNonce: number;
  entering: Entering;
  onSwiped: () => void;
  /** A card on its way out was caught, and lies in its place again. */
  onCaught: () => void;
  onDoubleTap: () => void;
};

/** How a card lies in the stack, rises, is dragged, swiped and flown out. */
export function useCardMotion({ rank, w, h, dragP, flyNonce, entering, onSwiped, onCaught, onDoubleTap }: CardMotion) {
  const fromLeft = entering === 'prev' && rank === 0;
  const tx = useSharedValue(fromLeft ? -1.2 * w : 0);
  const ty = useSharedValue(0);
  const shown = useSharedValue(fromLeft ? 1 : 0);
  const rk = useSharedValue(rank);
  const place = useSharedValue(rank);
  const heldAt = useSharedValue<{ x: number; y: number } | null>(null);
  const leaving = useSharedValue(false);

  useLayoutEffect(() => {
    shown.value = withTiming(1, { duration: DUR.enter, easing: EASE_OUT });
    tx.value = withTiming(0, { duration: DUR.enter, easing: EASE_OUT });
  }, [shown, tx]);

  const settle = () => {
    'worklet';
    tx.value = withSpring(0, SPRING_SETTLE);
    ty.value = withSpring(0, SPRING_SETTLE);
  };
  const takePlace = (next: number) => {
    'worklet';
    rk.value = depthOf(place.value, rk.value, dragP.value); // what the drag has lifted goes on from where it is
    if (next === 0) dragP.value = 0;
    else if (tx.value !== 0) settle(); // it was leaving, and the card before it has come back
    place.value = next;
    leaving.value = false;
    rk.value = withSpring(next, SPRING_SETTLE);
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: only another place moves the card
  useLayoutEffect(() => scheduleOnUI(takePlace, rank), [rank]);

  const fly = () => {
    'worklet';
    const again = leaving.value;
    leaving.value = true;
    if (heldAt.value) return;
    // Who presses twice is in a hurry.
    const duration = again ? DUR.enter : 750;
    ty.value = withTiming(-20, { duration });
    dragP.value = withTiming(1, { duration, easing: EASE_IN_OUT });
    tx.value = withTiming(-1.5 * w, { duration, easing: again ? EASE_OUT : EASE_IN_OUT }, (finished) => {
      'worklet';
      if (finished) scheduleOnRN(onSwiped);
    });
  };
  const flights = useRef(flyNonce);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a card that comes up later does not make up for a flight
  useEffect(() => {
    if (flights.current === flyNonce) return;
    flights.current = flyNonce;
    if (rank === 0) scheduleOnUI(fly);
  }, [flyNonce]);

  const drag = Gesture.Pan()
    .enabled(rank === 0)
    .onStart(() => {
      heldAt.value = { x: tx.value, y: ty.value };
      tx.value = heldAt.value.x; // a card that is caught in flight stops there, and has not left
      ty.value = heldAt.value.y;
    })
    .onUpdate(({ translationX, translationY }) => {
      if (!heldAt.value) return;
      tx.value = heldAt.value.x + translationX;
      ty.value = heldAt.value.y + 0.25 * translationY;
      dragP.value = Math.min(1, Math.abs(tx.value) / (0.45 * w));
    })
    .onEnd(({ translationX, velocityX, velocityY }, released) => {
      heldAt.value = null;
      const way = place.value === 0 ? wayOf(translationX, released ? velocityX : 0, w) : 0;
      if (way === 0) {
        settle();
        dragP.value = withSpring(0, SPRING_SETTLE);
        if (leaving.value) scheduleOnRN(onCaught);
        leaving.value = false;
        return;
      }
      const swipe = { duration: 260, easing: EASE_OUT };
      ty.value = withTiming(ty.value + (released ? 0.08 * velocityY : 0), swipe);
      tx.value = withTiming(way * 1.5 * w, swipe, (finished) => {
        'worklet';
        if (finished) scheduleOnRN(onSwiped);
      });
    });
  const doubleTap = Gesture.Tap()
    .enabled(rank === 0)
    .numberOfTaps(2)
    .onEnd(() => scheduleOnRN(onDoubleTap));

  const lying = useAnimatedStyle(() => {
    const deep = depthOf(place.value, rk.value, dragP.value);
    const scale = 1 - 0.06 * deep;
    return {
      opacity: shown.value,
      transform: [
        { translateX: tx.value },
        // Cards below get smaller towards their lower edges, or none of them would be seen.
        { translateY: ty.value + 18 * deep + (h / 2) * (1 - scale) },
        { rotate: `${(tx.value / w) * 14}deg` },
        { scale },
      ],
    };
  });
  return { lying, gesture: Gesture.Race(drag, doubleTap) };
}
