/*
 * Turns a wheel by finger, flick or button and tells its owner what happens. Angle, speed and last
 * peg are shared values that the gesture and the frame loop both change on the UI thread, with
 * `spinning` deciding whether the loop may move the wheel. A flick or `spin` sets the speed and
 * then `spinning`; `turn` slows the wheel at each frame until the speed is zero and reports the
 * landing. Events, ticks and haptics go to the React Native thread, where `useNewest` passes
 * events to the latest listeners.
 */
import { useCallback, useEffect, useMemo, useRef } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import {
  Easing,
  ReduceMotion,
  type SharedValue,
  useDerivedValue,
  useSharedValue,
  withSequence,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN, scheduleOnUI } from 'react-native-worklets';
import { haptics, playSound, useArea } from '@/kit';
import { useFrames } from '@/kit/canvas/scene';
import { createGate } from '@/kit/touch/gate';
import { rnd } from '../chance';
import type { WheelPose } from './art';
import type { WheelSize } from './layout';
import { coast, flickOf, kickOf, pegAt, segOf } from './spin';

export type SpinEvents = {
  /** The wheel turns by itself. */
  began(): void;
  dragged(): void;
  /** It rests, or has been let go, at an angle. */
  landed(rot: number): void;
};

/**
 * These movements play even when the system asks for reduced motion.
 */
const NEVER = { reduceMotion: ReduceMotion.Never };
const OUT = Easing.out(Easing.cubic);
const TICK_MS = 38;
/**
 * Shared by the whole module. A tick that the gate refuses loses both its sound and its haptic.
 */
const ticks = createGate();

/**
 * Faster is louder, up to a limit: speed 2 gives a volume of 0.32, and from speed 16 on it stays
 * at 0.6.
 */
function tick(speed: number) {
  if (!ticks.pass(TICK_MS)) return;
  playSound('tick', { volume: Math.min(0.6, 0.28 + 0.02 * speed), rate: 0.92 + 0.16 * rnd() });
  haptics.selection();
}

/** A peg knocks the pointer aside. */
function knock(flap: SharedValue<number>, kick: number) {
  'worklet';
  // A new knock replaces one still under way and starts from where the pointer is, so quick pegs
  // do not queue up.
  flap.value = withSequence(
    ReduceMotion.Never,
    withTiming(kick, { duration: 35, ...NEVER }),
    withSpring(0, { damping: 9, stiffness: 320, ...NEVER }),
  );
}

/** A wheel that a finger or a button sets turning. */
export function useSpin({ height, centre }: WheelSize, wedges: number, events: SpinEvents) {
  const { width } = useArea();
  const rot = useSharedValue(0);
  const omega = useSharedValue(0);
  const spinning = useSharedValue(false);
  // The peg last seen at the pointer; a different one means that a peg has gone by.
  const peg = useSharedValue(0);
  const flap = useSharedValue(0);
  const burst = useSharedValue(0);
  const finger = useSharedValue(0);
  // Whether this touch caught a turning wheel, which then has to land even if the finger never
  // moves.
  const grabbed = useSharedValue(false);
  const moved = useSharedValue(false);
  const pose = useDerivedValue<WheelPose>(() => ({
    rot: rot.value,
    flap: flap.value,
    spinning: spinning.value,
    burst: burst.value,
  }));
  const tell = useNewest(events);
  const seg = segOf(wedges);

  const turn = useCallback(
    (dt: number) => {
      'worklet';
      if (!spinning.value) return;
      const now = coast({ rot: rot.value, omega: omega.value, peg: peg.value }, seg, dt);
      rot.value = now.rot;
      omega.value = now.omega;
      peg.value = now.peg;
      if (now.passed) {
        knock(flap, kickOf(now.omega));
        scheduleOnRN(tick, Math.abs(now.omega));
      }
      // Exactly zero is the sign of rest; any other speed, in either direction, goes on to the
      // next frame.
      if (now.omega !== 0) return;
      // Cleared in the same frame, or the landing would be told again at the next one.
      spinning.value = false;
      scheduleOnRN(tell, 'landed', now.rot);
    },
    [rot, omega, spinning, peg, flap, seg, tell],
  );
  useFrames(turn, { paused: width <= 0 });

  const gesture = useMemo(() => {
    const [cx, cy] = [width / 2, centre.y];
    return Gesture.Pan()
      .minDistance(4)
      .maxPointers(1)
      .onBegin(({ x, y }) => {
        // Has to be read before the next line stops the wheel.
        grabbed.value = spinning.value;
        spinning.value = false;
        omega.value = 0;
        finger.value = Math.atan2(y - cy, x - cx);
        // `halfTurn` moves the angle but not the peg; without this the first small movement could
        // count as a peg gone by.
        peg.value = pegAt(rot.value, seg);
        moved.value = false;
      })
      .onUpdate(({ x, y }) => {
        // Told once for each drag, at its first movement.
        if (!moved.value) scheduleOnRN(tell, 'dragged', 0);
        moved.value = true;
        const angle = Math.atan2(y - cy, x - cx);
        const way = angle - finger.value;
        // The angle jumps where π meets -π. From 3.1 to -3.1 the difference is -6.2, and adding a
        // full turn leaves the true step of about 0.08.
        const by = way > Math.PI ? way - 2 * Math.PI : way < -Math.PI ? way + 2 * Math.PI : way;
        rot.value += by;
        finger.value = angle;
        const next = pegAt(rot.value, seg);
        if (next === peg.value) return;
        peg.value = next;
        // The pointer gives way against the turn: a positive step knocks it to -0.4, a negative
        // one to 0.4.
        knock(flap, by > 0 ? -0.4 : 0.4);
        scheduleOnRN(tick, 2);
      })
      .onEnd(({ x, y, velocityX, velocityY }) => {
        const flick = flickOf(x - cx, y - cy, velocityX, velocityY);
        // Too weak to turn the wheel: `onFinalize` then lands it where it was let go.
        if (flick === 0) return;
        omega.value = flick;
        // Set before `onFinalize` runs, which would otherwise report a landing as the wheel sets
        // off.
        spinning.value = true;
        scheduleOnRN(tell, 'began', 0);
      })
      .onFinalize(() => {
        // A plain touch ends here too: it lands nothing.
        if ((grabbed.value || moved.value) && !spinning.value) scheduleOnRN(tell, 'landed', rot.value);
        grabbed.value = false;
        moved.value = false;
      });
  }, [width, centre, seg, rot, omega, spinning, peg, flap, finger, grabbed, moved, tell]);

  return {
    pose,
    gesture,
    height,
    /** Always clockwise. Nothing while it turns. */
    spin: () =>
      scheduleOnUI(() => {
        'worklet';
        if (spinning.value) return;
        peg.value = pegAt(rot.value, seg);
        // At least 9, so the button gives the wheel a real turn and not a nudge.
        omega.value = 9 + 7 * rnd();
        spinning.value = true;
        scheduleOnRN(tell, 'began', 0);
      }),
    isSpinning: () => spinning.value,
    /** For a new set of ideas. */
    halfTurn() {
      // `spinning` stays false, so `turn` leaves this movement alone: no ticks, and no landing at
      // its end.
      rot.value = withTiming(rot.value + Math.PI, { duration: 700, easing: OUT, ...NEVER });
    },
    sparkle() {
      // Back to the start first, or a second burst would run from 1 to 1 and show nothing.
      burst.value = 0;
      burst.value = withTiming(1, { duration: 900, easing: OUT, ...NEVER });
    },
  };
}

/** Tells the newest listeners, and nobody once the screen has closed. */
function useNewest(events: SpinEvents) {
  const newest = useRef<SpinEvents>(undefined);
  // Without a dependency list this runs after each render, so listeners see the current ideas and
  // record.
  useEffect(() => {
    newest.current = events;
  });
  useEffect(
    () => () => {
      newest.current = undefined;
    },
    [],
  );
  // The function keeps its identity, so new listeners do not rebuild the gesture or the frame
  // callback in mid-turn.
  return useCallback((event: keyof SpinEvents, rot: number) => newest.current?.[event](rot), []);
}
