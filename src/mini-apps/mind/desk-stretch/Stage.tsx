import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { EASE_OUT, fadeIn, radius, space, T, useArea, useTheme } from '@/kit';
import type { StepSequence } from '@/kit/time/sequence';
import { PROGRAMS } from './programs';
import { WALL } from './room';
import { StretchScene, TALLEST } from './StretchScene';
import type { Stretch } from './useStretch';

/** How much of the whole routine is done. */
export function Bar({ totalElapsed, total }: Pick<StepSequence, 'totalElapsed' | 'total'>) {
  const { teal, surface3 } = useTheme();
  const progress = totalElapsed / Math.max(1, total);
  const shown = useSharedValue(progress);
  useEffect(() => {
    shown.value = withTiming(progress, { duration: 400, easing: EASE_OUT });
  }, [shown, progress]);
  const fill = useAnimatedStyle(() => ({ transform: [{ scaleX: Math.min(1, shown.value) }] }));
  return (
    <View
      accessible
      accessibilityRole="progressbar"
      accessibilityLabel="Routine"
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(100 * progress)}
      style={[styles.track, { backgroundColor: surface3 }]}
    >
      <Animated.View style={[styles.fill, { backgroundColor: teal }, fill]} />
    </View>
  );
}

/** The figure stays in sight, whatever is read or scrolled below it. */
export function Stage({ mode, clock, preview, program, steps, sequence }: Stretch) {
  const area = useArea();
  const width = Math.max(40, area.width - 2 * space.lg);
  const height = Math.max(40, Math.round(Math.min((mode === 'run' ? 0.5 : 0.4) * area.height, TALLEST * width)));
  const { move, side } = steps[sequence.i];
  const { ids } = PROGRAMS[program];
  return (
    <View style={[styles.stage, { width, height }]}>
      <StretchScene width={width} height={height} m={clock} />
      <View accessibilityLiveRegion="polite" style={styles.pills}>
        {mode === 'run' && <Pill text={`Move ${ids.indexOf(move.id) + 1} of ${ids.length}`} />}
        {mode === 'setup' && preview && <Pill text={`Preview · ${preview.name}`} />}
        {mode === 'run' && side !== 0 && (
          <Animated.View key={side} entering={fadeIn()} style={[styles.pill, styles.side]}>
            <T variant="label" color="#123A2E">
              {side === 1 ? 'Right side' : 'Left side'}
            </T>
          </Animated.View>
        )}
      </View>
    </View>
  );
}

const Pill = ({ text }: { text: string }) => (
  <View style={styles.pill}>
    <T variant="label" color="#4A3428">
      {text}
    </T>
  </View>
);

const styles = StyleSheet.create({
  track: { height: 6, marginHorizontal: space.lg, borderRadius: 3, overflow: 'hidden' },
  fill: { flex: 1, transformOrigin: 'left' },
  stage: { alignSelf: 'center', borderRadius: radius.lg, overflow: 'hidden', backgroundColor: WALL },
  pills: {
    position: 'absolute',
    top: space.md,
    left: space.md,
    right: space.md,
    flexDirection: 'row',
    justifyContent: 'space-between',
    pointerEvents: 'none',
  },
  pill: { paddingHorizontal: space.md, paddingVertical: space.xs, borderRadius: radius.pill, backgroundColor: 'rgba(255,255,255,0.8)' },
  side: { backgroundColor: '#7DBFA9' },
});
