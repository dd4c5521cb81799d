import { ScrollView, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { DUR, enterUp, fadeIn, formatTime, IconButton, radius, space, T, useScreenBottomPad } from '@/kit';
import type { StepSequence } from '@/kit/time/sequence';
import { useUnhurriedPress } from '@/kit/touch/unhurried';
import { CrossFade } from '../guidance';
import { PillButton } from '../PillButton';
import { Ring } from '../Ring';
import { ACCENT, DIM, GLASS, HALO, INK, RING } from './look';
import { EXERCISES, type EyeExercise, K } from './patterns';

type RoutineProps = { routine: StepSequence };

/** What the nine exercises are, over a light that already moves. */
export function Invitation({ routine }: RoutineProps) {
  const unhurried = useUnhurriedPress();
  const paddingBottom = useScreenBottomPad();
  return (
    <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={[styles.column, styles.low, { paddingBottom }]}>
      <Animated.View entering={enterUp()} style={styles.glass}>
        <T variant="title" accessibilityRole="header">
          Eye exercises
        </T>
        <T variant="caption" dim>
          {`${EXERCISES.length} moves · ${formatTime(routine.total)}. Hold the phone at a comfortable distance, keep your head still and follow the light with your eyes.`}
        </T>
        <T variant="caption" dim>
          {EXERCISES.map(({ name }) => name).join('\u00a0· ')}
        </T>
        <PillButton full label="Begin" icon="play" color={ACCENT} onPress={unhurried(routine.start)} />
      </Animated.View>
    </ScrollView>
  );
}

/** The exercise of the moment in words, and the way through all of them. */
export function Exercise({ routine }: RoutineProps) {
  const exercise = EXERCISES[routine.i];
  const paddingBottom = useScreenBottomPad();
  const cue = cueOf(exercise, routine);
  return (
    <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={[styles.column, { paddingBottom }]}>
      <View accessibilityLiveRegion="polite">
        <Animated.View key={exercise.id} entering={fadeIn(DUR.calm)}>
          <T variant="label" dim center>{`${routine.i + 1} of ${EXERCISES.length}`}</T>
          <T variant="title" center accessibilityRole="header" style={HALO}>
            {exercise.name}
          </T>
        </Animated.View>
      </View>
      <View style={styles.free} />
      <View accessibilityLiveRegion="polite" style={styles.cue}>
        <CrossFade line={cue} inMs={DUR.calm}>
          <T variant="bodyStrong" center style={HALO}>
            {cue}
          </T>
        </CrossFade>
      </View>
      <Controls routine={routine} />
      <T variant="caption" dim center>
        {`${formatTime(routine.left)} left in this exercise · ${formatTime(routine.total - routine.totalElapsed)} total`}
      </T>
    </ScrollView>
  );
}

/** The hands need a while to get warm and to the eyes. */
const HANDS_MS = 8000;
const BREATH_MS = 5000;

export function cueOf({ kind, cues }: EyeExercise, { elapsed, dur }: Pick<StepSequence, 'elapsed' | 'dur'>) {
  if (kind === K.palm && elapsed > HANDS_MS) return Math.floor(elapsed / BREATH_MS) % 2 ? 'Breathe out…' : 'Breathe in…';
  return cues[Math.min(cues.length - 1, Math.floor((elapsed / dur) * cues.length))];
}

function Controls({ routine }: RoutineProps) {
  const unhurried = useUnhurriedPress();
  const [icon, label] = routine.running ? ['pause', 'Pause'] : ['play', 'Resume'];
  const skip = { size: 50, color: DIM };
  return (
    <View style={styles.controls}>
      <IconButton icon="skip-previous" label="Previous exercise" disabled={routine.i === 0} onPress={routine.prev} {...skip} />
      <Ring size={78} stroke={6} progress={routine.progress} colors={RING} track="rgba(255,255,255,0.1)">
        <IconButton icon={icon} label={label} size={56} color={INK} bg={GLASS.button} onPress={unhurried(routine.toggle)} />
      </Ring>
      <IconButton icon="skip-next" label="Next exercise" onPress={unhurried(routine.next)} {...skip} />
    </View>
  );
}

const TABS = 68;

const styles = StyleSheet.create({
  column: { flexGrow: 1, gap: space.sm, paddingTop: TABS, paddingHorizontal: space.lg },
  low: { justifyContent: 'flex-end' },
  glass: {
    gap: space.md,
    padding: space.lg,
    borderRadius: radius.xl,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: 'rgba(255,255,255,0.12)',
    backgroundColor: GLASS.panel,
  },
  free: { flex: 1 },
  cue: { minHeight: 48, justifyContent: 'center' },
  controls: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.xl },
});
