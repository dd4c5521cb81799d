/*
 * Walks somebody through a check-in of four steps within one shell. The body holds the check-in's
 * state and reports each change of step upward, so that the shell offers a restart once the first
 * step is left. A restart gives the body a new key, which mounts it afresh with empty state.
 * Behind the steps lies a tint that follows the mood, and above them a row of dots shows how far
 * one has come.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { DUR, EASE_OUT, fadeIn, fadeOut, Shell, space, useAppTheme, useSounds, useTheme } from '@/kit';
import { alpha } from '@/kit/numbers/colour';
import { FACE_BASE } from '../faces';
import { DoneStep } from './DoneStep';
import { FeelStep } from './FeelStep';
import { MoodStep } from './MoodStep';
import { NoteStep } from './NoteStep';
import { Staying } from './Page';
import { MIDDLE, SOUNDS, STEPS, type Step, useCheckin } from './useCheckin';

const GROUND = { light: ['#F4ECDF', '#E9DDC9'], dark: ['#211D19', '#161412'] };

/** Four steps: how it is, in which words, what else there is to say, and what may help. */
export default function MoodCheckin() {
  const [step, setStep] = useState<Step>('mood');
  const [round, setRound] = useState(0);
  const restart = () => {
    // The new body begins at 'mood' without reporting it, so the step has to be put back here, or
    // the restart would still be offered on the first page.
    setStep('mood');
    setRound((n) => n + 1);
  };
  return (
    <Shell keyboard background={GROUND[useAppTheme().mode]} onRestart={step === 'mood' ? undefined : restart} help={HELP}>
      <MoodBody key={round} onStep={setStep} />
    </Shell>
  );
}

function MoodBody({ onStep }: { onStep: (step: Step) => void }) {
  const checkin = useCheckin(onStep);
  useSounds(SOUNDS);
  // The later steps need a mood or a saved result and stay unmounted without one; levels begin at
  // 1, so a plain truth test never mistakes a mood for none.
  const { step, mood, saved } = checkin;
  return (
    <>
      <MoodTint level={mood} />
      <StepDots step={step} />
      <View style={styles.steps}>
        <Staying shown={step === 'mood'}>
          <MoodStep {...checkin} />
        </Staying>
        {step === 'feel' && mood && <FeelStep {...checkin} mood={mood} />}
        {step === 'note' && mood && <NoteStep {...checkin} mood={mood} />}
        {step === 'done' && saved && <DoneStep {...checkin} saved={saved} />}
      </View>
    </>
  );
}

/** The colour of the mood falls on the whole page, more of it once the mood is chosen. */
function MoodTint({ level }: { level?: number }) {
  const light = useTheme().mode === 'light';
  const strength = useSharedValue(0.5);
  useEffect(() => {
    strength.value = withTiming(level ? 1 : 0.5, { duration: DUR.enter, easing: EASE_OUT });
  }, [strength, level]);
  const tinted = useAnimatedStyle(() => ({ opacity: strength.value }));
  const shown = level ?? MIDDLE;
  // Levels count from 1 and the list from 0: without a mood, MIDDLE gives 3 - 1 = 2, the third
  // colour.
  const colour = FACE_BASE[shown - 1];
  // The outer view carries the strength and the inner one the colour. A new level changes the
  // inner key, so the old colour fades out while the new one fades in, and neither fade disturbs
  // the strength.
  return (
    <Animated.View style={[styles.tint, tinted]}>
      <Animated.View key={shown} entering={fadeIn(DUR.enter)} exiting={fadeOut(DUR.enter)} style={StyleSheet.absoluteFill}>
        <LinearGradient
          colors={[alpha(colour, 0), alpha(colour, light ? 1 / 3 : 0.19), alpha(colour, 0)]}
          locations={[0, 0.1, 0.7]} // the header above it has no colour
          style={styles.steps}
        />
      </Animated.View>
    </Animated.View>
  );
}

function StepDots({ step }: { step: Step }) {
  const theme = useTheme();
  // Counts from 0, so 'note' is 2 and is read out as step 3 of 4.
  const at = STEPS.indexOf(step);
  return (
    <View accessible accessibilityLabel={`Step ${at + 1} of ${STEPS.length}`} style={styles.dots}>
      {STEPS.map((name, i) => (
        <Dot key={name} active={i === at} done={i < at} color={theme.accent} idle={theme.lineStrong} />
      ))}
    </View>
  );
}

/**
 * Only the width glides; the colour of a dot changes at once.
 */
const growing = { transitionProperty: 'width', transitionDuration: DUR.enter } as const;

const Dot = ({ active, done, color, idle }: { active: boolean; done: boolean; color: string; idle: string }) => (
  <Animated.View style={[styles.dot, growing, { width: active ? 22 : 7, backgroundColor: active || done ? color : idle }]} />
);

const HELP = [
  'A quick, honest check-in with yourself. It takes a minute, and there are no wrong answers.',
  '1. Tap the face that fits, or drag across the big one.',
  '2. Pick any words that describe the feeling.',
  '3. Add a note, if you like.',
  'Your check-in is saved to your Journal, and the week strip shows how your days have felt. Afterwards you are offered three Ombri activities, chosen for how you feel now.',
  'Everything stays on this device.',
];

const styles = StyleSheet.create({
  steps: { flex: 1 },
  tint: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  dots: { flexDirection: 'row', justifyContent: 'center', gap: 6, paddingTop: space.xs, paddingBottom: space.sm },
  dot: { height: 7, borderRadius: 4 },
});
