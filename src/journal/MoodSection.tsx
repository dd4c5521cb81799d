import { memo, useMemo } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Group, layout, SectionHead, Segmented, T, usePersistentState } from '@/kit';
import type { MoodEntry } from '@/kit/memory/journal';
import { oneOf } from '@/kit/memory/likeness';
import { useFontScale } from '@/platform/fontScale';
import { MoodCalendar, type MoodCalendarProps } from './MoodCalendar';
import { MoodTrend } from './MoodTrend';
import { meanMood, moodByDay, moodOf, topEmotions, trendNote, trendOf } from './moods';

const RANGES = [
  { value: 7, label: '7 days' },
  { value: 30, label: '30 days' },
];

export type MoodSectionProps = { moods: readonly MoodEntry[] } & Pick<MoodCalendarProps, 'now' | 'activeDays' | 'selected' | 'onSelect'>;

/** How the moods went: lately as a line, and month by month. */
export const MoodSection = memo(function MoodSection({ moods, now, ...calendar }: MoodSectionProps) {
  const width = useWindowDimensions().width - 2 * layout.gutter - 2 * layout.cardPad;
  const fontScale = useFontScale();
  const [range, setRange] = usePersistentState('journal:trend-range', 7, oneOf([7, 30]));
  const byDay = useMemo(() => moodByDay(moods), [moods]);
  const points = useMemo(() => trendOf(byDay, 2 * range, now), [byDay, range, now]);
  const recent = useMemo(() => points.slice(range), [points, range]);
  const mood = meanMood(recent);
  const logged = recent.filter(({ avg }) => avg !== null).length;
  const felt = useMemo(() => topEmotions(moods, range, now).map(({ label }) => label.toLowerCase()), [moods, range, now]);
  return (
    <View style={styles.section}>
      <SectionHead
        title="Mood"
        trailing={
          <Segmented
            size="sm"
            options={RANGES}
            value={range}
            onChange={setRange}
            style={[styles.range, { width: 152 * Math.min(fontScale, 1.3) }]}
          />
        }
      />
      <Group>
        <View style={styles.card}>
          <View>
            <T variant="bodyStrong">{mood === undefined ? 'No check-ins yet' : `Mostly ${moodOf(mood).label.toLowerCase()}`}</T>
            <T variant="caption" dim>
              {`${logged} ${logged === 1 ? 'day' : 'days'} logged of ${range}`}
            </T>
          </View>
          <MoodTrend width={width} height={120} points={recent} />
          <T variant="caption" dim>
            {trendNote(mood, meanMood(points.slice(0, range)), range)}
            {felt.length > 0 ? ` Often felt ${felt.join(', ')}.` : ''}
          </T>
        </View>
      </Group>
      <Group style={styles.calendar}>
        <View style={styles.card}>
          <MoodCalendar width={width} now={now} byDay={byDay} {...calendar} />
        </View>
      </Group>
    </View>
  );
});

const styles = StyleSheet.create({
  section: { marginTop: layout.section },
  range: { marginBottom: -3 },
  card: { padding: layout.cardPad, gap: 12 },
  calendar: { marginTop: layout.headerGap },
});
