/*
 * Draws the orb that breathes behind the intro and the sit. The orb is painted once at a fixed
 * radius, and two shared values, for the height of its middle and for its radius, turn into a move
 * and a scale of the whole canvas. New props start a timed glide from wherever the orb is, while
 * the breath runs on by itself until it is paused.
 */
import { Canvas } from '@shopify/react-native-skia';
import { memo, useEffect } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { ReduceMotion, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { EASE_IN_OUT, fadeIn, fadeOut } from '@/kit';
import { Orb } from '../guided/Orb';
import { useBreathing } from '../guided/swing';

const LOOK = {
  dark: { colors: ['#F3FFFB', '#9FE3CF', '#2F8F78'], glow: 'rgba(127,212,193,0.35)' },
  light: { colors: ['#FFFFFF', '#A8E6D2', '#4FB89A'], glow: 'rgba(79,184,154,0.3)' },
} as const;

/** The orb is painted at this radius and then scaled; its halo reaches a little more than twice as far. */
const PAINTED = 62;
/**
 * This comes to 266.6 px a side, so the halo fits inside the canvas.
 */
const SIZE = 2 * 2.15 * PAINTED;

const MOVE = { duration: 560, easing: EASE_IN_OUT, reduceMotion: ReduceMotion.Never };

type BreathingOrbProps = { width: number; cy: number; R: number; paused: boolean; dark: boolean };

/** Somebody to breathe with. It glides to its place. */
export const BreathingOrb = memo(function BreathingOrb({ width, cy, R, paused, dark }: BreathingOrbProps) {
  const breath = useBreathing(paused);
  const middle = useSharedValue(cy);
  const radius = useSharedValue(R);
  // On mount both values already hold their targets, so the orb stands still; a later change of cy
  // or R makes it glide.
  useEffect(() => {
    middle.value = withTiming(cy, MOVE);
    radius.value = withTiming(R, MOVE);
  }, [middle, radius, cy, R]);
  // The move comes before the scale, so its pixels are not scaled. Taking off half of SIZE puts
  // the middle of the canvas at cy, and a radius of 124 gives a scale of 2.
  const place = useAnimatedStyle(() => ({ transform: [{ translateY: middle.value - SIZE / 2 }, { scale: radius.value / PAINTED }] }));
  return (
    <Animated.View entering={fadeIn()} exiting={fadeOut()} aria-hidden style={styles.layer}>
      <Animated.View style={[styles.orb, { left: (width - SIZE) / 2 }, place]}>
        <Canvas style={styles.canvas}>
          <Orb cx={SIZE / 2} cy={SIZE / 2} R={PAINTED} {...LOOK[dark ? 'dark' : 'light']} breath={breath} />
        </Canvas>
      </Animated.View>
    </Animated.View>
  );
});

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  orb: { position: 'absolute', top: 0 },
  canvas: { width: SIZE, height: SIZE },
});
