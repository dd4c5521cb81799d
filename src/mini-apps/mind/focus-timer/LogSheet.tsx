import { ScrollView, StyleSheet, View } from 'react-native';
import { radius, Sheet, space, T, useArea, useTheme } from '@/kit';
import { timeText } from '@/kit/time/written';
import { PHASES } from './phases';
import type { FocusEntry } from './timer';
import type { FocusTimer } from './useFocusTimer';
import { WeekChart } from './WeekChart';

const SHOWN = 30;

type LogSheetProps = { timer: FocusTimer; visible: boolean; onClose: () => void };

/** The week, and what somebody worked on. */
export function LogSheet({ timer, visible, onClose }: LogSheetProps) {
  const { width } = useArea();
  const { week, log, todayMinutes, sessions } = timer;
  const weekMinutes = week.reduce((sum, day) => sum + day.minutes, 0);
  return (
    <Sheet visible={visible} onClose={onClose} title="Focus log">
      <View style={styles.log}>
        <View style={styles.boxes}>
          <Box label="Today" value={`${todayMinutes} min`} />
          <Box label="This week" value={`${weekMinutes} min`} />
          <Box label="All sessions" value={String(sessions)} />
        </View>
        <View style={styles.chart}>
          <WeekChart week={week} width={Math.min(width, 560) - 48} />
        </View>
        <T variant="heading" accessibilityRole="header">
          Recent sessions
        </T>
        {log.length === 0 ? (
          <T dim>Finish a focus session and it will appear here.</T>
        ) : (
          <ScrollView nestedScrollEnabled style={styles.list}>
            {log.slice(0, SHOWN).map((entry) => (
              <Entry key={entry.at} {...entry} />
            ))}
          </ScrollView>
        )}
      </View>
    </Sheet>
  );
}

function Box({ label, value }: { label: string; value: string }) {
  const theme = useTheme();
  return (
    <View accessible accessibilityLabel={`${label} ${value}`} style={[styles.box, { backgroundColor: theme.surface2 }]}>
      <T variant="title" numberOfLines={1} adjustsFontSizeToFit>
        {value}
      </T>
      <T variant="label" faint numberOfLines={1} adjustsFontSizeToFit>
        {label}
      </T>
    </View>
  );
}

function Entry({ at, task, min }: FocusEntry) {
  const when = `${new Date(at).toLocaleDateString(undefined, { weekday: 'short' })} ${timeText(at)}`;
  return (
    <View accessible style={styles.entry}>
      <View style={styles.dot} />
      <T numberOfLines={1} style={styles.task}>
        {task || 'Focus session'}
      </T>
      <T variant="caption" faint>
        {`${min}m · ${when}`}
      </T>
    </View>
  );
}

const styles = StyleSheet.create({
  log: { gap: space.lg },
  boxes: { flexDirection: 'row', gap: space.sm },
  box: { flex: 1, alignItems: 'center', gap: space.xxs, paddingVertical: space.md, paddingHorizontal: space.xs, borderRadius: radius.md },
  chart: { alignItems: 'center' },
  list: { maxHeight: 280 },
  entry: { minHeight: 40, flexDirection: 'row', alignItems: 'center', gap: space.md },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: PHASES.focus.colors[0] },
  task: { flex: 1 },
});
