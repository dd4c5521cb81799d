import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { ReduceMotion, useSharedValue, withTiming } from 'react-native-reanimated';
import { DUR, EASE_BREATH, fadeIn, fadeOut, haptics, ProgressRing, playNote, playSound, space, T, useInterval } from '@/kit';
import { breathAt } from './breath';
import { PATTERNS, type PatternKey, type PatternPhase } from './data';
import { BreathOrb } from './evening/BreathOrb';

const HUES = { hold: 0, rest: 0, in: 1, out: 2 };
const SIZES: Partial<Record<PatternPhase['kind'], number>> = { in: 1, out: 0 };
const CUES = {
  in: ['breath-in', 0.3],
  out: ['breath-out', 0.3],
  hold: ['bell-soft', 0.12],
  rest: ['bell-soft', 0.12],
} as const;

/** How long "Well done" stays. */
const REST_MS = 2200;

type BreathePhaseProps = { pattern: PatternKey; cycles: number; size: number; onDone: () => void };

/** A few slow breaths, from the first one. */
export function BreathePhase({ pattern, cycles, size, onDone }: BreathePhaseProps) {
  const [seconds, setSeconds] = useState(0);
  const { name } = PATTERNS[pattern];
  const { total, cycle, phase, left, step } = breathAt(PATTERNS[pattern], cycles, seconds);
  const finished = step < 0;
  useInterval(() => setSeconds(seconds + 1), finished ? null : 1000);
  useInterval(onDone, finished ? REST_MS : null);

  const scale = useSharedValue(0);
  const hue = useSharedValue(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each phase begins once, and anew with another pattern
  useEffect(() => {
    const ease = (to: number, duration: number) => withTiming(to, { duration, easing: EASE_BREATH, reduceMotion: ReduceMotion.Never });
    if (finished) {
      scale.value = ease(0.35, 1500);
      playNote('bowl', 0, { volume: 0.4 });
      return;
    }
    const { kind, sec } = phase;
    const to = SIZES[kind];
    if (to !== undefined) scale.value = ease(to, sec * 1000);
    hue.value = ease(HUES[kind], 900);
    const [cue, volume] = CUES[kind];
    playSound(cue, { volume });
    haptics.soft();
  }, [step, pattern]);

  return (
    <View style={styles.breathe}>
      <View style={styles.orb}>
        <BreathOrb size={size} scale={scale} hue={hue} />
        {!finished && (
          <Animated.View key={step} entering={fadeIn(DUR.enter)} exiting={fadeOut()} aria-hidden style={styles.count}>
            <T variant="mono" size={22} color="#2A1C10">
              {left}
            </T>
          </Animated.View>
        )}
      </View>
      <View accessibilityLiveRegion="polite" style={styles.cue}>
        <Animated.View key={step} entering={fadeIn(DUR.calm)} exiting={fadeOut()} style={styles.words}>
          <T variant="display" center>
            {finished ? 'Well done' : phase.label}
          </T>
        </Animated.View>
      </View>
      <View style={styles.lines}>
        <T variant="label" dim center>
          {`${name} breathing`}
        </T>
        <T variant="caption" faint center>
          {finished ? 'Sleep sounds are on their way' : `Breath ${cycle + 1} of ${cycles}`}
        </T>
      </View>
      <ProgressRing progress={seconds / total} size={46} stroke={4} color="#E8B470" track="rgba(255,255,255,0.1)" />
    </View>
  );
}

const styles = StyleSheet.create({
  breathe: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: space.md },
  orb: { alignItems: 'center', justifyContent: 'center' },
  count: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  cue: { height: 64, alignSelf: 'stretch' },
  words: { ...StyleSheet.absoluteFill, justifyContent: 'center' },
  lines: { gap: space.xs },
});
