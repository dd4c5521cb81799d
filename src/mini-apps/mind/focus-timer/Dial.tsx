import { Canvas, Picture, type SkCanvas } from '@shopify/react-native-skia';
import { memo, useCallback, useEffect, useMemo } from 'react';
import Animated, { ReduceMotion, type SharedValue, useDerivedValue, useSharedValue, withTiming } from 'react-native-reanimated';
import { DUR, EASE_OUT, fadeIn } from '@/kit';
import { useArt, usePicture } from '@/kit/canvas/scene';
import { SHARP } from '@/kit/canvas/still';
import { dialOf, drawArc, drawBody, enamelOf, freeBrass, paintBrass } from './dial';
import type { Phase } from './phases';

export type DialProps = {
  size: number;
  /** How much of the phase has passed, from 0 to 1. */
  progress: SharedValue<number>;
  phase: Phase;
  running: boolean;
  dark: boolean;
};

/** A brass dial with an enamel arc that grows clockwise as a phase passes. */
export const Dial = memo(function Dial({ size, progress, phase, running, dark }: DialProps) {
  const dial = useMemo(() => dialOf(size), [size]);
  const enamel = useMemo(() => enamelOf(dial, phase, dark), [dial, phase, dark]);
  const brass = useArt(
    useCallback(() => paintBrass(dial, dark), [dial, dark]),
    freeBrass,
  );
  const lit = useSharedValue(running ? 1 : 0);
  useEffect(() => {
    lit.value = withTiming(running ? 1 : 0, { duration: DUR.calm, easing: EASE_OUT, reduceMotion: ReduceMotion.Never });
  }, [running, lit]);

  // In 25 minutes the arc grows by a pixel every second or two: there is nothing to draw in between.
  const steps = Math.ceil(4 * Math.PI * dial.radius * SHARP);
  const shown = useDerivedValue(() => Math.round(progress.value * steps) / steps);

  const body = usePicture(
    lit,
    useCallback(
      (canvas: SkCanvas, now: number) => {
        'worklet';
        if (brass) drawBody(canvas, dial, brass, enamel, now);
      },
      [dial, brass, enamel],
    ),
  );
  const arc = usePicture(
    shown,
    useCallback(
      (canvas: SkCanvas, now: number) => {
        'worklet';
        if (brass) drawArc(canvas, dial, brass, enamel, now);
      },
      [dial, brass, enamel],
    ),
  );
  if (!brass) return null;
  return (
    <Animated.View entering={fadeIn(DUR.enter)} aria-hidden>
      <Canvas style={{ width: size, height: size }}>
        <Picture picture={body} />
        <Picture picture={arc} />
      </Canvas>
    </Animated.View>
  );
});
