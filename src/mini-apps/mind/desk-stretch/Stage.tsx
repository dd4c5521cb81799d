/*
 * Shows the figure with its labels, and a bar for the progress of the whole routine. `Stage` works
 * out a size from the free area, hands it to `StretchScene` together with the pose clock, and lays
 * pills over the picture that depend on `mode`: the number of the move and its side during a run,
 * the name of the previewed move during set-up.
 */
import { StyleSheet, View, type ViewStyle } from 'react-native';
import Animated from 'react-native-reanimated';
import { fadeIn, radius, space, T, useArea, useTheme } from '@/kit';
import { useLargeText } from '@/kit/controls/T';
import type { StepSequence } from '@/kit/time/sequence';
import { ProgressBar } from '../guidance';
import { PROGRAMS } from './programs';
import { WALL } from './room';
import { StretchScene, TALLEST } from './StretchScene';
import type { Stretch } from './useStretch';

/** How much of the whole routine is done. */
export function Bar({ totalElapsed, total }: Pick<StepSequence, 'totalElapsed' | 'total'>) {
  const { teal, surface3 } = useTheme();
  // A total of 0 would make this 0 / 0, which is NaN; dividing by at least 1 gives 0.
  const progress = totalElapsed / Math.max(1, total);
  return <ProgressBar label="Routine" progress={progress} color={teal} track={surface3} thickness={6} style={styles.bar} />;
}

/** The figure stays in sight, whatever is read or scrolled below it. */
export function Stage({ mode, clock, preview, program, steps, sequence }: Stretch) {
  const area = useArea();
  const width = Math.max(40, area.width - 2 * space.lg);
  const large = useLargeText();
  const tall = mode === 'run' && !large; // large words need the room, or the buttons below them are cut off
  // In an area 800 high with a width of 380, a run gets min(400, 349.6), so 350, and set-up gets
  // 320. `TALLEST` must stay the limit, as the canvas in `StretchScene` is made no higher than
  // that.
  const height = Math.max(40, Math.round(Math.min((tall ? 0.5 : 0.4) * area.height, TALLEST * width)));
  // Read in both modes, so `steps` may not be empty during set-up either.
  const { move, side } = steps[sequence.i];
  // The pill counts moves, not steps: both sides of a move have the same place in `ids` and so the
  // same number.
  const { ids } = PROGRAMS[program];
  return (
    <View style={[styles.stage, { width, height }]}>
      <StretchScene width={width} height={height} m={clock} />
      <View accessibilityLiveRegion="polite" style={styles.pills}>
        {mode === 'run' && <Pill text={`Move ${ids.indexOf(move.id) + 1} of ${ids.length}`} />}
        {mode === 'setup' && preview && <Pill text={`Preview · ${preview.name}`} style={styles.beside} />}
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

const Pill = ({ text, style }: { text: string; style?: ViewStyle }) => (
  <View style={[styles.pill, style]}>
    <T variant="label" color="#4A3428">
      {text}
    </T>
  </View>
);

/**
 * `overflow` cuts off the lower part of the canvas, which is often higher than the stage.
 */
const styles = StyleSheet.create({
  bar: { marginHorizontal: space.lg },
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
  pill: { paddingHorizontal: space.md, paddingVertical: space.xs, borderRadius: radius.md, backgroundColor: 'rgba(255,255,255,0.8)' },
  beside: { maxWidth: '37%' }, // raised hands stay in sight
  side: { backgroundColor: '#7DBFA9' },
});
