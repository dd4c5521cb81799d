/*
 * Turns drags, taps and screen reader steps into the wheel's pose, its open family and its chosen
 * word. Shared values carry the motion and are read by the gesture worklets, while React state
 * carries what the screen has to render. Worklets hand taps, snaps and ticks over to the
 * JavaScript side with scheduleOnRN. A tap or step ends in select, a drag on a zoomed wheel in
 * snap, and both open a family through zoomInto; a drag on the whole wheel just coasts.
 */
import { useEffect, useRef, useState } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import {
  cancelAnimation,
  ReduceMotion,
  useAnimatedReaction,
  useDerivedValue,
  useSharedValue,
  withSequence,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { EASE_IN_OUT, EASE_OUT, haptics, playNote, playSound } from '@/kit';
import { createGate } from '@/kit/touch/gate';
import type { WheelPose } from './art';
import { CORES, LEAF_SPAN, type WheelNode } from './feelings';
import { COAST, FIRST_TURN, familyAt, hit, plateAt, shiftOf, turnTo, type WheelLayout, wrap } from './wheel';

const ZOOM = { duration: 500, easing: EASE_IN_OUT };
const NOTES = [2, 4, 5, 7, 8, 9, 10, 11];
export const SOUNDS = ['tick', 'whoosh', ...NOTES.map((note) => `kalimba-${note}`)];

const ticks = createGate();

/** One for each leaf that passes, as a wheel of fortune clicks. */
function tick() {
  // A tick that the gate refuses is dropped together with its haptic, not played later.
  if (!ticks.pass(45)) return;
  playSound('tick', { volume: 0.22, rate: 0.94 + 0.12 * Math.random() });
  haptics.selection();
}

/** The wheel under the user's finger, the family that it shows and the word that is chosen. */
export function useWheel(layout: WheelLayout) {
  // In radians and never wrapped: it may grow past a full turn, so targets are picked near the
  // current value instead of within one circle.
  const rot = useSharedValue(FIRST_TURN);
  const scale = useSharedValue(1);
  const offX = useSharedValue(0);
  const zoom = useSharedValue(0);
  const pulse = useSharedValue(0);
  const lastAngle = useSharedValue(0);

  const [family, setFamily] = useState<number>();
  const [selected, setSelected] = useState<WheelNode>();
  const shown = useRef<number>(undefined); // known at once, also to a second tap before the next render

  const showFamily = (next: number | undefined) => {
    shown.current = next;
    setFamily(next);
  };

  // `from` decides which of the equivalent turns is taken, the one nearest to it. The sound must
  // be decided before showFamily overwrites the old family; settling back into the same one is
  // silent.
  const zoomInto = (next: number, from: number) => {
    rot.value = withTiming(turnTo(next, from), ZOOM);
    scale.value = withTiming(layout.famScale[next], ZOOM);
    offX.value = withTiming(shiftOf(layout, next), ZOOM);
    zoom.value = withTiming(1, ZOOM);
    if (next !== shown.current) playSound('whoosh', { volume: 0.22, rate: 1.1 });
    showFamily(next);
  };

  // The turn is left alone, so the wheel shrinks back in the position it had. On a wheel that is
  // already whole this makes no whoosh.
  const zoomOut = () => {
    scale.value = withTiming(1, ZOOM);
    offX.value = withTiming(0, ZOOM);
    zoom.value = withTiming(0, ZOOM);
    if (shown.current !== undefined) playSound('whoosh', { volume: 0.18, rate: 0.9 });
    showFamily(undefined);
    setSelected(undefined);
    cancelAnimation(pulse);
  };

  const select = (node: WheelNode) => {
    if (node.family !== shown.current) zoomInto(node.family, rot.value);
    setSelected(node);
    // Starts again from 0 even if an earlier pulse is still running, then rests at 0.55 until
    // zoomOut or the next choice.
    pulse.value = withSequence(
      withTiming(0, { duration: 0 }),
      withTiming(1, { duration: 260, easing: EASE_OUT }),
      withTiming(0.55, { duration: 700, easing: EASE_OUT }),
    );
    haptics.light();
    // Outer rings sound higher: ring 0 of family 4 takes index 1, note 4. Ring 2 of family 5 would
    // give 8, so it is held at 7, note 11.
    playNote('kalimba', NOTES[Math.min(7, 3 * node.ring + (node.family % 3))]);
  };

  const snap = (turn: number) => {
    // A drag that settles in the same family keeps the chosen word; another family clears it.
    const next = familyAt(turn);
    setSelected((node) => (node?.family === next ? node : undefined));
    zoomInto(next, turn);
  };

  const tap = (x: number, y: number) => {
    if (zoom.value > 0.01 && zoom.value < 0.9) return; // on its way nobody can aim at it: a second tap of a hurried finger
    // Names are tried before slices because they are drawn over them, and only while the wheel is
    // whole.
    const plate = zoom.value < 0.5 ? plateAt(layout, rot.value, [x, y]) : undefined;
    const found = plate ?? hit(layout, { rot: rot.value, scale: scale.value, offX: offX.value }, [x, y]);
    if (found === 'hub') {
      if (shown.current !== undefined) zoomOut();
    } else if (found) select(found);
  };

  /** For screen readers, whose users cannot spin it. */
  const step = (by: 1 | -1) => select(CORES[((shown.current ?? (by > 0 ? -1 : CORES.length)) + by + CORES.length) % CORES.length]);

  // A wheel of another size, on a phone that folds or turns.
  // biome-ignore lint/correctness/useExhaustiveDependencies: only a new layout moves it
  useEffect(() => {
    // A whole wheel has scale 1 and no offset in any layout. The turn needs no change either, as
    // angles don't depend on size.
    if (shown.current === undefined) return;
    scale.value = layout.famScale[shown.current];
    offX.value = shiftOf(layout, shown.current);
  }, [layout]);

  useAnimatedReaction(
    () => Math.floor(rot.value / LEAF_SPAN),
    (leaf, before) => {
      // The first run has no earlier leaf, so opening the wheel doesn't click.
      if (before !== null && leaf !== before) scheduleOnRN(tick);
    },
  );

  const angleOf = ({ x, y }: { x: number; y: number }) => {
    'worklet';
    // Measured round the centre as it stands now, which a zoom moves to the left.
    return Math.atan2(y - layout.y, x - layout.x - offX.value);
  };
  const spin = Gesture.Pan()
    .minDistance(6)
    .maxPointers(1)
    .onBegin((event) => {
      if (zoom.value < 0.5) rot.value += 0; // a value that is set no longer coasts
      lastAngle.value = angleOf(event);
    })
    .onUpdate((event) => {
      const angle = angleOf(event);
      // Wrapped because atan2 jumps at half a turn: from 3.1 to -3.1 is a step of 0.08, not -6.2.
      rot.value += wrap(angle - lastAngle.value);
      lastAngle.value = angle;
    })
    .onEnd(({ x, y, velocityX, velocityY }) => {
      const [dx, dy] = [x - layout.x - offX.value, y - layout.y];
      // Turning speed in radians a second: 100 points right of the centre, moving down at 500,
      // gives 5. The floor of 900 keeps a flick close to the centre from giving a huge speed.
      const speed = (dx * velocityY - dy * velocityX) / Math.max(900, dx * dx + dy * dy);
      if (zoom.value > 0.5) {
        // Looks a quarter of a second ahead, so a quick flick reaches the next family even if the
        // drag was short.
        scheduleOnRN(snap, rot.value + 0.25 * speed);
        return;
      }
      const { duration, easing, way } = COAST;
      // A speed of 5 runs on for about 2 radians. The coast also plays when the phone asks for
      // reduced motion.
      rot.value = withTiming(rot.value + way(speed), { duration, easing, reduceMotion: ReduceMotion.Never });
    });
  const choose = Gesture.Tap()
    .maxDuration(350)
    .onEnd(({ x, y }) => scheduleOnRN(tap, x, y));

  const pose = useDerivedValue<WheelPose>(() => ({
    x: layout.x + offX.value,
    y: layout.y,
    rot: rot.value,
    scale: scale.value,
    zoom: zoom.value,
    pulse: pulse.value,
  }));

  // Whichever gesture activates first cancels the other, so a drag of 6 points or more doesn't
  // also choose a slice.
  return { family, selected, pose, gesture: Gesture.Race(spin, choose), zoomOut, step };
}

export type WheelState = ReturnType<typeof useWheel>;
