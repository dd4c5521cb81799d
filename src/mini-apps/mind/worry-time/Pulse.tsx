/*
 * Shows a small dot with a halo that grows and fades again and again for as long as it is mounted.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { Easing, useAnimatedStyle, useSharedValue, withRepeat, withTiming } from 'react-native-reanimated';

const PULSE_MS = 1400;

/** A small lamp, and the light that leaves it: something is open now. */
export function Pulse({ color }: { color: string }) {
  const progress = useSharedValue(0);
  useEffect(() => {
    // -1 repeats without end, and each round jumps from 1 back to 0 instead of running backwards.
    // The jump isn't seen, because the halo's opacity has reached 0 by then.
    progress.value = withRepeat(withTiming(1, { duration: PULSE_MS, easing: Easing.out(Easing.quad) }), -1);
  }, [progress]);
  // The halo grows from 12 points to 2.6 times that, about 31, beyond its box but without moving
  // its neighbours.
  const leaving = useAnimatedStyle(() => ({
    opacity: 0.6 * (1 - progress.value),
    transform: [{ scale: 1 + 1.6 * progress.value }],
  }));
  return (
    <View aria-hidden style={styles.box}>
      <Animated.View style={[styles.halo, { backgroundColor: color }, leaving]} />
      <View style={[styles.dot, { backgroundColor: color }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  box: { width: 12, height: 12, alignItems: 'center', justifyContent: 'center' },
  halo: { ...StyleSheet.absoluteFill, borderRadius: 6 },
  dot: { width: 10, height: 10, borderRadius: 5, boxShadow: 'inset 1px 1px 2px rgba(255,255,255,0.6)' },
});
