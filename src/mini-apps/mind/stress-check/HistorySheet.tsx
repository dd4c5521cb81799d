/*
 * Shows the chart and, beneath it, a row for each of the newest checks, each with a button to
 * delete it. An empty list is caught before Checks is mounted, as the chart cannot do without a
 * point. Nothing is copied into state here: a deletion goes straight to the journal, and the rows
 * change when the parent passes a new `checks`.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { IconButton, layout, radius, Sheet, space, T, useJournal, useTheme } from '@/kit';
import type { StressCheckEntry } from '@/kit/memory/journal';
import { useColumn } from './column';
import { HistoryChart } from './HistoryChart';
import { bandOf } from './scale';

/**
 * How many checks get a row. The list has the newest first, so of 45 the first 30 are shown; the
 * chart is handed all of them.
 */
const MOST = 30;

type HistorySheetProps = { visible: boolean; onClose: () => void; checks: readonly StressCheckEntry[] };

/** Every check, and the place to delete one. */
export const HistorySheet = ({ visible, onClose, checks }: HistorySheetProps) => (
  <Sheet visible={visible} onClose={onClose} title="Check-in history">
    {checks.length === 0 ? <T dim>No check-ins yet. Your scores will appear here.</T> : <Checks checks={checks} />}
  </Sheet>
);

function Checks({ checks }: { checks: readonly StressCheckEntry[] }) {
  // The chart needs its width as a number. The sheet is padded on both sides, so on a narrow
  // window that inner width wins over the column.
  const width = Math.min(useColumn(), useWindowDimensions().width - 2 * layout.sheetPad);
  return (
    <View style={styles.list}>
      <View style={styles.chart}>
        <HistoryChart checks={checks} width={width} />
      </View>
      {checks.slice(0, MOST).map((check) => (
        <Check key={check.id} {...check} />
      ))}
    </View>
  );
}

/**
 * The band follows from the score alone, without `max`, so the checks passed in must belong to
 * this scale. The calm sequence writes to the same journal list with a maximum of 3, and its
 * scores would mean something else here.
 */
function Check({ id, score, max, at }: StressCheckEntry) {
  const theme = useTheme();
  const { color, label } = bandOf(score);
  const day = new Date(at).toLocaleDateString(undefined, { weekday: 'short', month: 'short', day: 'numeric', year: 'numeric' });
  return (
    <View style={[styles.row, { backgroundColor: theme.surface2 }]}>
      <View style={[styles.dot, { backgroundColor: color }]} />
      <View style={styles.words}>
        <T variant="bodyStrong">{`${score} / ${max} · ${label}`}</T>
        <T variant="caption" faint>
          {day}
        </T>
      </View>
      <IconButton
        icon="trash-can-outline"
        label="Delete check-in"
        size={40}
        color={theme.textDim}
        onPress={() => useJournal.getState().remove('stressChecks', id)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  list: { gap: space.sm },
  chart: { alignItems: 'center', marginBottom: space.sm },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingLeft: space.md,
    paddingRight: space.xs,
    paddingVertical: space.sm,
    borderRadius: radius.md,
  },
  dot: { width: 12, height: 12, borderRadius: 6 },
  words: { flex: 1 },
});
