/*
 * Draws a full circle as the track and a second one over it, dashed so that just the filled share
 * shows. A plain number is drawn at render; a shared value goes to MovingArc, which changes the
 * dash offset as an animated prop, without a React render for each step.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { type SharedValue, useAnimatedProps } from 'react-native-reanimated';
import Svg, { Circle, type CircleProps } from 'react-native-svg';
import { useTheme } from '../look/theme';
import { clamp } from '../numbers/random';

export type ProgressRingProps = {
  /** The filled share. A shared value moves the ring by itself. */
  progress: number | SharedValue<number>;
  size?: number;
  stroke?: number;
  color?: string;
  track?: string;
  children?: ReactNode;
};

/** A ring that fills clockwise from the top, with room for something in its middle. */
export function ProgressRing({ progress, size = 120, stroke = 10, color, track, children }: ProgressRingProps) {
  const theme = useTheme();
  // Half of the stroke lies outside the radius, so at 120 and 10 the radius is 55 and the outer
  // edge, 55 + 5, just meets the box.
  const around = { cx: size / 2, cy: size / 2, r: (size - stroke) / 2, fill: 'none', strokeWidth: stroke };
  const length = 2 * Math.PI * around.r;
  // One dash and one gap, each as long as the circle, about 345.6 at the default size. An offset
  // of 259.2 then leaves a quarter showing for progress 0.25.
  const arc = { ...around, stroke: color ?? theme.accent, strokeLinecap: 'round', strokeDasharray: [length, length] } as const;
  return (
    <View style={[styles.ring, { width: size, height: size }]}>
      <Svg width={size} height={size} style={styles.drawing}>
        <Circle {...around} stroke={track ?? theme.surface3} />
        {typeof progress === 'number' ? (
          <Circle {...arc} strokeDashoffset={length * (1 - clamp(progress, 0, 1))} />
        ) : (
          <MovingArc {...arc} progress={progress} length={length} />
        )}
      </Svg>
      {children}
    </View>
  );
}

const AnimatedCircle = Animated.createAnimatedComponent(Circle);

function MovingArc({ progress, length, ...arc }: CircleProps & { progress: SharedValue<number>; length: number }) {
  const filled = useAnimatedProps(() => ({ strokeDashoffset: length * (1 - clamp(progress.value, 0, 1)) }), [length]);
  return <AnimatedCircle {...arc} animatedProps={filled} />;
}

/**
 * An SVG circle starts at three o'clock, so the drawing is turned back a quarter. It is positioned
 * absolutely to leave the centre to the children.
 */
const styles = StyleSheet.create({
  ring: { alignItems: 'center', justifyContent: 'center' },
  drawing: { position: 'absolute', transform: [{ rotate: '-90deg' }] },
});
