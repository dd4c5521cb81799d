/*
 * Shows three answers to how the user feels and, for the third, a card with advice and a way to go
 * again. The choice is not kept here: a tap goes out through `onAnswer` and is marked once it
 * returns as `answer`. The card sits in a region that is always mounted, whose layout is reported
 * through `onCard` so that the owner can scroll to it. The heading is a component of its own,
 * because the owner places it in another live region, above the answers.
 */
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { enterUp, Icon, radius, space, stagger, T, Tap } from '@/kit';
import { useUnhurriedPress } from '@/kit/touch/unhurried';
import { PillButton } from '../PillButton';
import { ACCENT, DIM, LINE, SURFACE, tint } from './look';
import { OtherWays } from './OtherWays';
import type { Answer } from './useCalm';

/**
 * Shown in this order, each a little after the one before. The number is what is reported, and 3
 * is the one that opens the card.
 */
const ANSWERS = [
  { answer: 1, label: 'Calmer', icon: 'weather-sunny' },
  { answer: 2, label: 'A little better', icon: 'weather-partly-cloudy' },
  { answer: 3, label: 'Still anxious', icon: 'weather-cloudy' },
] as const;

type FeelCheckProps = {
  /**
   * Undefined until something is chosen; then no answer is marked and the card stays closed.
   */
  answer?: Answer;
  /**
   * Can be called again with another answer, since the buttons stay active after a choice.
   */
  onAnswer: (answer: Answer) => void;
  /**
   * Offered inside the card, so it can be reached just while the third answer is chosen.
   */
  onAgain: () => void;
  onBack: () => void;
  /** The way on for somebody who is still anxious has this place now; before, it has no height. */
  onCard: (event: LayoutChangeEvent) => void;
};

export const Ridden = () => (
  <Animated.View entering={enterUp()} style={styles.words}>
    <T variant="display" center accessibilityRole="header">
      You rode the wave.
    </T>
    <T dim center>
      How do you feel now?
    </T>
  </Animated.View>
);

/** Asks how it was. */
export function FeelCheck({ answer: chosen, onAnswer, onAgain, onBack, onCard }: FeelCheckProps) {
  const unhurried = useUnhurriedPress();
  // Choosing another answer makes this false again and takes the card away.
  const anxious = chosen === 3;
  return (
    <>
      <View style={styles.answers}>
        {ANSWERS.map(({ answer, label, icon }, i) => (
          <Animated.View key={answer} entering={stagger(i, 100)}>
            <Tap
              onPress={() => onAnswer(answer)}
              accessibilityRole="button"
              accessibilityLabel={label}
              accessibilityState={{ selected: answer === chosen }}
              style={[styles.answer, answer === chosen && styles.chosen]}
            >
              <Icon name={icon} size={22} color={ACCENT} />
              <T variant="bodyStrong">{label}</T>
            </Tap>
          </Animated.View>
        ))}
      </View>
      {/* Always there, or a screen reader would not speak what appears in it. */}
      <View accessibilityLiveRegion="polite" onLayout={onCard} style={anxious ? styles.further : styles.silent}>
        {anxious && (
          <Animated.View entering={enterUp()} style={styles.card}>
            <T variant="bodyStrong">That’s okay. Sometimes a wave takes a few rounds.</T>
            <T variant="caption" dim>
              {
                'Keep your feet on the floor and your breath slow. If you ever feel unsafe, please contact your local emergency number or a crisis line.'
              }
            </T>
            <PillButton label="Go again" icon="refresh" color={ACCENT} full onPress={onAgain} />
          </Animated.View>
        )}
      </View>
      <OtherWays />
      <PillButton label="Back to start" icon="arrow-left" color="transparent" ink={DIM} onPress={unhurried(onBack)} />
    </>
  );
}

/**
 * Shared by answers and card. The border's width is left out because they differ: 1 for an answer,
 * a hairline for the card.
 */
const box = { borderRadius: radius.lg, borderColor: LINE, backgroundColor: SURFACE };

/**
 * `chosen` has to follow `answer` in the style list, as it replaces the border and background that
 * come from `box`. `silent` takes the empty region out of the flow, so that it adds no second gap
 * to the column either.
 */
const styles = StyleSheet.create({
  words: { gap: space.sm },
  answers: { alignSelf: 'stretch', gap: space.sm },
  answer: {
    ...box,
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.lg,
    borderWidth: 1,
  },
  chosen: { borderColor: ACCENT, backgroundColor: tint(0.16) },
  further: { alignSelf: 'stretch' },
  silent: { position: 'absolute' }, // takes no room
  card: { ...box, gap: space.md, padding: space.lg, borderWidth: StyleSheet.hairlineWidth },
});
