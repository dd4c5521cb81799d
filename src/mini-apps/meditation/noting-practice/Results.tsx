/*
 * Shows a finished sit as a sentence, a bar for each label and a timeline of dots. The sentence
 * and the timeline come from the notes of this sit, while the bars can switch to the stored totals
 * of all sits. Which of the two is shown is held by the parent, so this code keeps no state but
 * the growth of the bars.
 */
import { useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated, { ReduceMotion, useAnimatedStyle, useSharedValue, withDelay, withTiming } from 'react-native-reanimated';
import { DUR, EASE_OUT, fadeIn, fonts, formatTime, Icon, radius, Segmented, space, T, useTheme } from '@/kit';
import { counted } from '@/kit/numbers/counted';
import { minutesLabel } from '../guided/controls';
import { countsOf, insight, LABELS, type NoteMark, type NotingRecord } from './labels';

export type ChartView = 'sit' | 'all';

const VIEWS = [
  { value: 'sit', label: 'This sit' },
  { value: 'all', label: 'All time' },
] as const;

type ResultsProps = {
  notes: readonly NoteMark[];
  /** Practised in this sit. */
  secs: number;
  /**
   * The parent saves the sit as it finishes, so a sit of twenty seconds or more is already part of
   * these totals.
   */
  record: NotingRecord;
  view: ChartView;
  onView: (view: ChartView) => void;
  dark: boolean;
};

/** What the mind did: in words, as bars and along the time. */
export function Results({ notes, secs, record, view, onView, dark }: ResultsProps) {
  // Counted from this sit whatever the view is, since the sentence at the top does not follow the
  // switch.
  const counts = countsOf(notes);
  const shown = view === 'sit' ? counts : record.totals;
  // The longest bar fills its track and the others are measured against it. The floor of 1 keeps a
  // sit without notes from dividing by zero.
  const most = Math.max(1, ...shown);
  // A hook is called inside this style, so the line has to run on every render and cannot move
  // into a condition. Both cards share the result.
  const card = [styles.card, { backgroundColor: dark ? 'rgba(6,16,14,0.55)' : 'rgba(255,255,255,0.72)', borderColor: useTheme().line }];
  // The view is part of each bar's key, so switching mounts new bars that grow from nothing. The
  // timeline gets at least one second more than its last note: the seconds of notes are rounded,
  // so a note made at 59.6 of a sit of 59 secs is marked 60, and the line then ends at 61.
  return (
    <Animated.View entering={fadeIn(DUR.enter)} style={StyleSheet.absoluteFill}>
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.page}>
        <View style={styles.heading}>
          <T variant="display" center accessibilityRole="header">
            What your mind did
          </T>
          <T dim center>
            {insight(counts, secs)}
          </T>
        </View>
        <Segmented options={VIEWS} value={view} onChange={onView} />
        <View style={card}>
          {LABELS.map(({ id }, i) => (
            <Bar key={`${view} ${id}`} i={i} count={shown[i] ?? 0} max={most} dark={dark} />
          ))}
          <T variant="caption" faint center style={styles.sum}>
            {view === 'sit'
              ? `${counted(notes.length, 'note')} in ${minutesLabel(secs)}`
              : `${counted(record.notes, 'note')} across ${counted(record.sessions, 'sit')}`}
          </T>
        </View>
        {view === 'sit' && notes.length > 0 && (
          <View style={card}>
            <T variant="label" dim>
              Through the session
            </T>
            <Timeline notes={notes} secs={Math.max(secs, notes[notes.length - 1].t + 1)} dark={dark} />
          </View>
        )}
      </ScrollView>
    </Animated.View>
  );
}

/** An empty bar still shows where it would begin. */
const SLIVER = 0.03;

/**
 * One label's row. Its count is read out together with the label as a single element.
 */
function Bar({ i, count, max, dark }: { i: number; count: number; max: number; dark: boolean }) {
  const { label, icon, color, deep } = LABELS[i];
  const level = useSharedValue(0);
  // Starts over from zero whenever the count or the scale changes. A count of 3 against a largest
  // count of 12 grows to 0.25.
  useEffect(() => {
    level.value = 0;
    const grow = withTiming(max > 0 ? count / max : 0, { duration: DUR.sheet, easing: EASE_OUT, reduceMotion: ReduceMotion.Never });
    // The bars start one after the other: the first after 160 ms, the sixth after 410 ms.
    level.value = withDelay(160 + 50 * i, grow, ReduceMotion.Never);
  }, [level, count, max, i]);
  // Anything under 3% is drawn as 3%, so a count of 1 against 100 looks like an empty bar and the
  // number beside it tells them apart.
  const filled = useAnimatedStyle(() => ({ width: `${100 * Math.max(SLIVER, level.value)}%` }));
  return (
    <View accessible accessibilityLabel={`${label}: ${count}`} style={styles.row}>
      <View style={styles.name}>
        <Icon name={icon} size={16} color={dark ? color : deep} />
        <T variant="caption" numberOfLines={1} adjustsFontSizeToFit style={styles.label}>
          {label}
        </T>
      </View>
      <View style={[styles.track, { backgroundColor: dark ? 'rgba(255,255,255,0.07)' : 'rgba(28,31,51,0.06)' }]}>
        <Animated.View style={[styles.fill, { backgroundColor: color }, filled]} />
      </View>
      <T variant="mono" style={styles.count}>
        {count}
      </T>
    </View>
  );
}

/**
 * The distance from one lane to the next. As it equals the size of a dot, dots of neighbouring
 * lanes touch but do not overlap. Six lanes and 8 px of margin make a height of 50.
 */
const LANE = 7;
const DOT = 7;

/** When each note was made: a lane for each label, and a dot for each note. */
function Timeline({ notes, secs, dark }: Pick<ResultsProps, 'notes' | 'secs' | 'dark'>) {
  // A note at 45 of 180 secs stands at 25%, and half a dot of negative margin centres it there.
  // The cap of 98% keeps late dots inside the card, and the delay of the fade stops growing after
  // the twentieth dot, at 600 ms.
  const { line } = useTheme();
  return (
    <View>
      <View accessible accessibilityRole="image" accessibilityLabel="When each note happened during the session" style={styles.lanes}>
        {LABELS.map(({ id }, l) => (
          <View key={id} style={[styles.lane, { top: 4 + LANE * l + DOT / 2, backgroundColor: line }]} />
        ))}
        {notes.map(({ l, t }, i) => (
          <Animated.View
            // biome-ignore lint/suspicious/noArrayIndexKey: the notes of a sit that is over stay as they are
            key={i}
            entering={fadeIn(DUR.enter, 300 + 15 * Math.min(i, 20))}
            style={[
              styles.dot,
              { top: 4 + LANE * l, left: `${Math.min(98, (100 * t) / Math.max(1, secs))}%` },
              // By day the light tints would be lost on the white card.
              { backgroundColor: LABELS[l].color, borderColor: dark ? LABELS[l].color : LABELS[l].deep },
            ]}
          />
        ))}
      </View>
      <View style={styles.times}>
        <T variant="caption" faint>
          start
        </T>
        <T variant="caption" faint>
          {formatTime(secs * 1000)}
        </T>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { padding: space.xl, gap: space.lg },
  heading: { gap: space.xs },
  card: { padding: space.lg, gap: space.md, borderRadius: radius.lg, borderWidth: StyleSheet.hairlineWidth },
  sum: { marginTop: space.xs },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  name: { width: 118, flexDirection: 'row', alignItems: 'center', gap: 6 },
  label: { flex: 1 },
  track: { flex: 1, height: 14, borderRadius: 7, overflow: 'hidden' },
  fill: { height: 14, borderRadius: 7 },
  count: { width: 34, textAlign: 'right', fontFamily: fonts.semibold },
  lanes: { height: LANE * LABELS.length + 8 },
  lane: { position: 'absolute', left: 0, right: 0, height: StyleSheet.hairlineWidth },
  dot: { position: 'absolute', width: DOT, height: DOT, marginLeft: -DOT / 2, borderRadius: DOT / 2, borderWidth: 1 },
  times: { marginTop: space.xs, flexDirection: 'row', justifyContent: 'space-between' },
});
