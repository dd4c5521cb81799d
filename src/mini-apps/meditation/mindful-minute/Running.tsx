import { StyleSheet, View } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { DUR, fadeIn, formatTime, space, T, useTheme } from '@/kit';
import { BREATH_SECS } from './minuteLight';

/** Below the ring, while the minute runs: how long still, and the breath in words. */
export const Running = ({ left, step, seconds }: { left: number; step: number; seconds: SharedValue<number> }) => (
  <Animated.View entering={fadeIn(DUR.enter)} style={styles.running}>
    <T variant="mono" dim>
      {formatTime(left)}
    </T>
    <Pips step={step} />
    <View aria-hidden style={styles.breath}>
      <BreathWord word="breathe in" seconds={seconds} side={1} />
      <BreathWord word="breathe out" seconds={seconds} side={-1} />
    </View>
  </Animated.View>
);

/** Which of the three prompts is there. */
function Pips({ step }: { step: number }) {
  const { accent, surface3 } = useTheme();
  return (
    <View style={styles.pips}>
      {[0, 1, 2].map((pip) => (
        <View key={pip} style={[styles.pip, { backgroundColor: pip <= step ? accent : surface3 }]} />
      ))}
    </View>
  );
}

/** Shows in one half of the breath: the glow swells in the first and settles in the second. */
function BreathWord({ word, seconds, side }: { word: string; seconds: SharedValue<number>; side: 1 | -1 }) {
  const shown = useAnimatedStyle(() => ({
    opacity: 0.85 * Math.max(0, side * Math.sin((2 * Math.PI * seconds.value) / BREATH_SECS)),
  }));
  return (
    <Animated.View style={[StyleSheet.absoluteFill, shown]}>
      <T variant="label" dim center>
        {word}
      </T>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  running: { alignItems: 'center', gap: space.xs },
  pips: { flexDirection: 'row', gap: 6 },
  pip: { width: 8, height: 8, borderRadius: 4 },
  breath: { width: 140, height: 20, marginTop: 4 },
});
