/*
 * Shows the quiz step: a header with the way back and the counter, a progress bar, and the
 * question at `idx` with its answers as a radio group. No answer is stored here. A tap goes from
 * Option through Question to `answer` as a place in ANSWERS, and whatever `idx` and `answers` then
 * come in as props decide what is drawn. A change of `idx` drives both the glide of the bar and
 * the swap of the questions.
 */
import { useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { DUR, EASE_OUT, fonts, Icon, IconButton, radius, space, T, Tap, useArea, useTheme } from '@/kit';
import { useLargeText } from '@/kit/controls/T';
import { bottomRoom } from '@/kit/frame/insets';
import { alpha } from '@/kit/numbers/colour';
import { pageIn, pageOut } from '../pages';
import { useColumn } from './column';
import { ANSWERS, ITEMS } from './scale';
import type { StressState } from './useStressCheck';

/** One question at a time. */
export function Quiz({ idx, answers, answer, back }: StressState) {
  const width = useColumn();
  const theme = useTheme();
  // Question has `idx` as its key, so each step mounts a new one: that is what sets off pageIn and
  // pageOut, and it starts the new question unscrolled. The bar counts the questions before this
  // one, so it stands at 0 on the first of ten and at 0.9 on the last. The empty view in the
  // header balances the button, which keeps the counter near the middle.
  return (
    <View style={styles.quiz}>
      <View style={[styles.header, { width }]}>
        <IconButton icon="chevron-left" label="Previous question" color={theme.textDim} onPress={back} />
        <T variant="label" faint>
          {`Question ${idx + 1} of ${ITEMS.length}`}
        </T>
        <View style={styles.opposite} />
      </View>
      <Progress part={idx / ITEMS.length} width={width} />
      <View style={styles.room}>
        <Question key={idx} item={idx} chosen={answers[idx]} width={width} onAnswer={answer} />
      </View>
    </View>
  );
}

/**
 * The bar is as wide as the track and slides in from the left instead of growing. With a width of
 * 300 and 0.4 filled it is moved by (0.4 - 1) * 300 = -180, so 120 of it show, and the track's
 * hidden overflow cuts off the rest.
 */
function Progress({ part, width }: { part: number; width: number }) {
  const theme = useTheme();
  const filled = useSharedValue(0);
  // Runs again only when `part` changes, and animates from wherever the bar is at that moment, so
  // a quick second answer does not make it jump.
  useEffect(() => {
    filled.value = withTiming(part, { duration: DUR.enter, easing: EASE_OUT });
  }, [filled, part]);
  // Moved under the track's edge, so that its round end keeps its shape.
  const moved = useAnimatedStyle(() => ({ transform: [{ translateX: (filled.value - 1) * width }] }));
  return (
    <View style={[styles.track, { width, backgroundColor: theme.surface2 }]}>
      <Animated.View style={[styles.bar, { backgroundColor: theme.accent }, moved]} />
    </View>
  );
}

/**
 * `item` is a place in ITEMS and `chosen` one in ANSWERS. A `chosen` that equals no place leaves
 * every option unselected.
 */
type QuestionProps = { item: number; chosen: number; width: number; onAnswer: (answer: number) => void };

function Question({ item, chosen, width, onAnswer }: QuestionProps) {
  const area = useArea();
  // Becomes padding inside the scrolled content, not around the ScrollView, so the options can
  // pass under the bottom inset and still be scrolled clear of it.
  const bottom = bottomRoom(useSafeAreaInsets().bottom);
  const large = useLargeText();
  // The width is asked first: from 380 up the text is 25 even when large text is on. Only on a
  // narrower area does large text bring it down from 22 to 19.
  const size = area.width >= 380 ? styles.larger : large ? styles.smallest : styles.smaller;
  return (
    <Animated.View entering={pageIn} exiting={pageOut} style={StyleSheet.absoluteFill}>
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={[styles.scrolled, { paddingBottom: bottom }]}>
        <View style={[styles.question, { width }]}>
          <T variant="label" faint>
            In the last month, how often have you…
          </T>
          <T variant="title" accessibilityRole="header" style={size}>
            {ITEMS[item].text}
          </T>
          <View accessibilityRole="radiogroup" style={styles.options}>
            {ANSWERS.map((label, i) => (
              <Option key={label} label={label} place={i} selected={i === chosen} low={area.height < 560} onPress={() => onAnswer(i)} />
            ))}
          </View>
        </View>
      </ScrollView>
    </Animated.View>
  );
}

/**
 * `place` is the option's index in ANSWERS and also the number of pips it fills. `low` trades
 * height for room on a short screen.
 */
type OptionProps = { label: string; place: number; selected: boolean; low: boolean; onPress: () => void };

function Option({ label, place, selected, low, onPress }: OptionProps) {
  const theme = useTheme();
  const ink = selected ? theme.onAccent : theme.text;
  return (
    <Tap
      onPress={onPress}
      accessibilityRole="radio"
      accessibilityLabel={label}
      accessibilityState={{ selected, checked: selected }}
      style={[
        styles.option,
        { minHeight: low ? 46 : 56 },
        selected ? { backgroundColor: theme.fill, borderColor: theme.fill } : { backgroundColor: theme.surface, borderColor: theme.line },
      ]}
    >
      <View style={styles.pips}>
        {[6, 10, 14, 18].map((height, i) => {
          // The first `place` pips are full: none for "Never", two for "Sometimes", all four for
          // "Very often". A selected option is painted in theme.fill, so its pips need colours
          // that show up on that ground.
          const [full, empty] = selected ? [theme.onAccent, alpha('#FFFFFF', 0.35)] : [theme.accent, theme.surface3];
          return <View key={height} style={[styles.pip, { height, backgroundColor: i < place ? full : empty }]} />;
        })}
      </View>
      <T color={ink} style={styles.label}>
        {label}
      </T>
      {selected && <Icon name="check-circle" size={20} color={ink} />}
    </Tap>
  );
}

/**
 * `room` has to stretch and take the remaining height, because the questions fill it absolutely
 * and give it no size of their own. `pips` is 20 high to hold the tallest pip of 18, and aligns
 * them at the end so that they share a base line.
 */
const styles = StyleSheet.create({
  quiz: { flex: 1, alignItems: 'center' },
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  opposite: { width: 44 },
  track: { height: 6, borderRadius: 3, overflow: 'hidden' },
  bar: { height: 6, borderRadius: 3 },
  room: { flex: 1, alignSelf: 'stretch' },
  scrolled: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', paddingTop: space.lg },
  question: { gap: space.sm },
  smallest: { fontSize: 19, lineHeight: 25 },
  smaller: { fontSize: 22, lineHeight: 29 },
  larger: { fontSize: 25, lineHeight: 32 },
  options: { marginTop: space.lg, gap: space.sm },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.lg,
    paddingVertical: space.sm,
    borderWidth: 1,
    borderRadius: radius.md,
    boxShadow: '0 2px 6px rgba(20,26,18,0.06)',
  },
  pips: { width: 36, height: 20, flexDirection: 'row', alignItems: 'flex-end', gap: 3 },
  pip: { width: 5, borderRadius: 2.5 },
  label: { flex: 1, fontFamily: fonts.medium },
});
