import { useEffect, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { weekSummary } from '@/catalog';
import { Group, layout, T, useJournal, useStats } from '@/kit';
import { track } from '@/kit/memory/events';
import { weekWords } from './rails';
import { useSeenWeek } from './saved';
import { TextButton } from './TextButton';

/** A short note about the past week, until the user puts it away. */
export function WeekCard({ now }: { now: Date }) {
  const days = useStats((s) => s.days);
  const moods = useJournal((s) => s.moods);
  const [seen, setSeen] = useSeenWeek();
  const summary = useMemo(() => weekSummary(days, moods, now), [days, moods, now]);
  const week = summary && summary.key !== seen ? summary.key : undefined;

  useEffect(() => {
    if (week) track('week_card_view', { week });
  }, [week]);

  if (!summary || !week) return null;
  const dismiss = () => {
    track('week_card_dismiss', { week });
    setSeen(week);
  };
  return (
    <Group>
      <View style={styles.note}>
        <View style={styles.head}>
          <T variant="heading" accessibilityRole="header" style={styles.title}>
            This week
          </T>
          <TextButton label="Done" accessibilityLabel="Done with this week’s note" onPress={dismiss} />
        </View>
        {weekWords(summary).map((line) => (
          <T key={line} variant="caption" dim>
            {line}
          </T>
        ))}
      </View>
    </Group>
  );
}

const styles = StyleSheet.create({
  note: { padding: layout.cardPad, gap: 2 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12, marginBottom: 2 },
  title: { flex: 1 },
});
