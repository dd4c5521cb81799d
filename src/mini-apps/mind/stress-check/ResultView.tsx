/*
 * Lays out a finished check as one scrolling column, from the gauge down to the disclaimer. The
 * score goes through bandOf, which supplies the label, colour, summary and ideas, while the
 * answers go through `heaviest` to find the themes that stood out. Parts with nothing to tell drop
 * out: the comparison without an earlier score, the themes when no item earned enough, and the
 * chart with fewer than two checks.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button, enterUp, Icon, radius, space, stagger, T, useTheme } from '@/kit';
import type { StressCheckEntry } from '@/kit/memory/journal';
import { useUnhurriedPress } from '@/kit/touch/unhurried';
import { Card, Column, Disclaimer, useCardWidth, useColumn } from './column';
import { Gauge } from './Gauge';
import { HistoryChart } from './HistoryChart';
import { bandOf, ITEMS, points } from './scale';
import type { Result } from './useStressCheck';

type ResultViewProps = { result: Result; checks: readonly StressCheckEntry[]; onDone: () => void };

/** The score, what made it so high, and what may help. */
export function ResultView({ result: { answers, score, prev }, checks, onDone }: ResultViewProps) {
  // Inside the list of what stood out, `theme` is the name of an item and hides this one.
  const theme = useTheme();
  const unhurried = useUnhurriedPress();
  const band = bandOf(score);
  const heavy = heaviest(answers);
  // The gauge follows the column on narrow screens and stops growing at 300.
  const size = Math.min(useColumn(), 300);
  const chartWidth = useCardWidth();
  return (
    <Column>
      <Gauge score={score} size={size} />
      <Animated.View entering={enterUp(500)} style={styles.words}>
        <View style={[styles.pill, { backgroundColor: band.color }]}>
          <T variant="label" color="#2A2420">
            {band.label}
          </T>
        </View>
        {prev !== undefined && (
          <T variant="caption" faint>
            {changeSince(prev, score)}
          </T>
        )}
        <T dim center>
          {band.summary}
        </T>
      </Animated.View>
      {heavy.length > 0 && (
        <Section index={1} title="What stood out">
          {heavy.map(({ theme, tip }) => (
            <View key={theme}>
              <T variant="bodyStrong">{theme}</T>
              <T variant="caption" dim>
                {tip}
              </T>
            </View>
          ))}
        </Section>
      )}
      <Section index={2} title="Ideas that may help">
        {band.ideas.map((idea) => (
          <View key={idea} style={styles.idea}>
            <Icon name="leaf" size={16} color={theme.teal} />
            <T variant="caption" dim style={styles.fill}>
              {idea}
            </T>
          </View>
        ))}
      </Section>
      {checks.length > 1 && (
        <Section index={3} title="Your trend">
          <HistoryChart checks={checks} width={chartWidth} />
        </Section>
      )}
      <Button label="Done" size="lg" full onPress={unhurried(onDone)} />
      <Disclaimer />
    </Column>
  );
}

/**
 * The caller fixes `index`, so a section keeps its turn in the entrance even when the one before
 * it is left out.
 */
const Section = ({ index, title, children }: { index: number; title: string; children: ReactNode }) => (
  <Animated.View entering={stagger(index, 500)}>
    <Card>
      <T variant="heading" accessibilityRole="header">
        {title}
      </T>
      {children}
    </Card>
  </Animated.View>
);

/**
 * Counted after reversal: "Fairly often" reaches 3 on a plain question, "Almost never" on a
 * reversed one.
 */
const HEAVY = 3;
/**
 * Applied after the sort, so the cut drops the lightest. The sort is stable and works on the new
 * array from `filter`, which keeps ties in question order and leaves ITEMS untouched. If every
 * answer is 4, the reversed items earn 0 and the first three plain ones remain.
 */
const MOST = 3;

/** The items that earned most, in the order of the questions where they earned the same. */
export const heaviest = (answers: readonly number[]) =>
  ITEMS.map((item, i) => ({ ...item, earned: points(i, answers[i]) }))
    .filter(({ earned }) => earned >= HEAVY)
    .sort((a, b) => b.earned - a.earned)
    .slice(0, MOST);

/**
 * The difference is written without a sign, as the words carry the direction: 20 after 24 gives "4
 * lower than last time".
 */
function changeSince(before: number, now: number) {
  if (now === before) return 'Same as last time';
  return now < before ? `${before - now} lower than last time` : `${now - before} higher than last time`;
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  words: { alignItems: 'center', gap: space.sm },
  pill: { paddingHorizontal: space.lg, paddingVertical: 6, borderRadius: radius.pill },
  idea: { flexDirection: 'row', gap: space.sm },
});
