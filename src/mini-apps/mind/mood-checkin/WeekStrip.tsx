import { StyleSheet, View } from 'react-native';
import { dayKey, MOODS, radius, space, T, useJournal, useTheme } from '@/kit';
import type { MoodEntry } from '@/kit/memory/journal';
import { type Day, lastDays } from '../days';
import { MiniFace } from '../MiniFace';

/** The week's moods, one face a day. */
export function WeekStrip({ now }: { now: number }) {
  const theme = useTheme();
  const moods = useJournal((s) => s.moods);
  const levels = levelsByDay(moods);
  const count = moods.length;
  return (
    <View style={[styles.card, { backgroundColor: theme.surface, borderColor: theme.line }]}>
      <View style={styles.header}>
        <T variant="label" dim>
          Your week
        </T>
        <T variant="caption" faint style={styles.count}>
          {count === 0 ? 'Your first check-in starts it' : `${count} check-in${count === 1 ? '' : 's'} so far`}
        </T>
      </View>
      <View style={styles.days}>
        {lastDays(7, now).map((day) => (
          <DayCell key={day.key} day={day} level={levels.get(day.key)} />
        ))}
      </View>
    </View>
  );
}

/** The mean of each day, as a whole level. */
export function levelsByDay(moods: readonly MoodEntry[]) {
  const days = new Map<string, number[]>();
  for (const { mood, at } of moods) {
    const key = dayKey(new Date(at));
    days.set(key, [...(days.get(key) ?? []), mood]);
  }
  return new Map([...days].map(([key, all]) => [key, Math.round(all.reduce((sum, mood) => sum + mood, 0) / all.length)]));
}

function DayCell({ day: { date, letter, today }, level }: { day: Day; level?: number }) {
  const theme = useTheme();
  const weekday = new Date(date).toLocaleDateString(undefined, { weekday: 'long' });
  return (
    <View accessible accessibilityLabel={`${weekday}: ${level ? MOODS[level - 1].label : 'no check-in'}`} style={styles.day}>
      {level ? <MiniFace level={level} size={34} /> : <View style={[styles.empty, { borderColor: theme.lineStrong }]} />}
      <T variant="label" color={today ? theme.accent : theme.textFaint}>
        {letter}
      </T>
      {today && <View style={[styles.today, { backgroundColor: theme.accent }]} />}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { padding: space.lg, gap: space.md, borderWidth: StyleSheet.hairlineWidth, borderRadius: radius.lg },
  header: { flexDirection: 'row', alignItems: 'baseline', justifyContent: 'space-between', gap: space.md },
  count: { flexShrink: 1 },
  days: { flexDirection: 'row', justifyContent: 'space-between' },
  day: { alignItems: 'center', gap: space.xs, paddingBottom: 6 },
  empty: { width: 34, height: 34, borderRadius: 17, borderWidth: 1.5, borderStyle: 'dashed' },
  today: { position: 'absolute', bottom: 0, width: 4, height: 4, borderRadius: 2 },
});
