/*
 * Shows the streak, the total and the best in one row, and below it a circle for each day of the
 * week it is given. It keeps no state: the caller works out the numbers, and each day is looked up
 * in the log by its key.
 */
import { StyleSheet, View } from 'react-native';
import { Icon, radius, space, T, useTheme } from '@/kit';
import { useLargeText } from '@/kit/controls/T';
import { counted } from '@/kit/numbers/counted';
import type { DayLog } from '@/kit/time/days';

type StreakCardProps = {
  /**
   * The keys must have the form of those in days, or a day with minutes would look empty.
   */
  week: readonly { key: string; date: Date }[];
  days: DayLog;
  streak: number;
  /** Minutes over all time. */
  total: number;
  /**
   * The longest streak, in days.
   */
  best: number;
  /** There is little room. */
  low: boolean;
};

const minutesOf = (n: number) => counted(n, 'minute');

/** How many days in a row had a minute, and which days of the last week. */
export function StreakCard({ week, days, streak, total, best, low }: StreakCardProps) {
  const theme = useTheme();
  // With large text the row may wrap, so the streak neither shrinks to fit nor stretches over the
  // free width.
  const large = useLargeText();
  return (
    <View style={[styles.card, low && styles.low, { backgroundColor: theme.surface, borderColor: theme.line }]}>
      <View style={[styles.top, large && styles.wrapping]}>
        <Icon name="white-balance-sunny" size={20} color={theme.accent} />
        <T variant="bodyStrong" numberOfLines={1} adjustsFontSizeToFit={!large} style={!large && styles.streak}>
          {streak > 0 ? `${streak}-day streak` : 'Start a streak today'}
        </T>
        <T variant="caption" faint>
          {`${minutesOf(total)} · best ${best}`}
        </T>
      </View>
      <View style={styles.week}>
        {week.map(({ key, date }) => (
          <Day key={key} low={low} date={date} minutes={days[key]?.sessions ?? 0} />
        ))}
      </View>
    </View>
  );
}

function Day({ date, minutes, low }: { date: Date; minutes: number; low: boolean }) {
  const theme = useTheme();
  const done = minutes > 0;
  // The circle shows a single letter, and S and T each stand for two days, so screen readers get
  // the full name and the minutes. The letter comes from getDay, which counts from Sunday: 3 gives
  // W for Wednesday.
  const name = date.toLocaleDateString('en-GB', { weekday: 'long' });
  return (
    <View accessible accessibilityLabel={`${name}, ${minutesOf(minutes)}`} style={[styles.day, low && styles.lowDay]}>
      <View
        style={[
          styles.circle,
          low && styles.lowCircle,
          done ? { backgroundColor: theme.accent, borderColor: theme.accent } : { borderColor: theme.lineStrong },
        ]}
      >
        {done && <Icon name="check" size={14} color={theme.onAccent} />}
      </View>
      <T variant="label" faint>
        {'SMTWTFS'[date.getDay()]}
      </T>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { alignSelf: 'stretch', padding: space.lg, gap: space.md, borderRadius: radius.lg, borderWidth: StyleSheet.hairlineWidth },
  low: { paddingVertical: 10, gap: 6 },
  lowDay: { gap: 0 },
  lowCircle: { width: 24, height: 24 },
  top: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  wrapping: { flexWrap: 'wrap' },
  streak: { flex: 1 },
  week: { flexDirection: 'row', justifyContent: 'space-between' },
  day: { alignItems: 'center', gap: space.xs },
  circle: { width: 30, height: 30, borderRadius: 15, borderWidth: 1.5, alignItems: 'center', justifyContent: 'center' },
});
