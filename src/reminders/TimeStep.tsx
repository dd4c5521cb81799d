/*
 * Shows a time of day with a button on either side and hands each changed time to onChange. It
 * keeps no state: the owner passes the new minutes back as value. Presses and a screen reader's
 * increment and decrement go through the same step, so both stop at min and max.
 */
import { StyleSheet, View } from 'react-native';
import { clamp, IconButton, T, useTheme } from '@/kit';
import { fmtClock } from './times';

const STEP = 30;

export type TimeStepProps = {
  /** In minutes after midnight. */
  value: number;
  onChange: (value: number) => void;
  label: string;
  min?: number;
  max?: number;
  compact?: boolean;
};

/** A time of day, earlier or later by half an hour. */
export function TimeStep({ value, onChange, label, min = 0, max = 1410, compact = false }: TimeStepProps) {
  const theme = useTheme();
  // Clamping lets a time off the half-hour grid end on the limit: 1400 + 30 gives 1410, or 23:30.
  // The accessibility actions rely on it, as they are not disabled at the limits.
  const step = (minutes: number) => onChange(clamp(value + minutes, min, max));
  const button = { size: compact ? 32 : 40, glyph: 18, bg: theme.surface2 };
  const shown = fmtClock(value);
  return (
    <View
      accessible
      accessibilityRole="adjustable"
      accessibilityLabel={label}
      aria-valuemin={min}
      aria-valuemax={max}
      aria-valuenow={value}
      aria-valuetext={shown}
      accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
      onAccessibilityAction={({ nativeEvent }) => step(nativeEvent.actionName === 'increment' ? STEP : -STEP)}
      style={styles.row}
    >
      <IconButton {...button} icon="minus" label="30 minutes earlier" disabled={value <= min} onPress={() => step(-STEP)} />
      <T variant={compact ? 'body' : 'bodyStrong'} center style={[styles.time, { minWidth: compact ? 76 : 96 }]}>
        {shown}
      </T>
      <IconButton {...button} icon="plus" label="30 minutes later" disabled={value >= max} onPress={() => step(STEP)} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  time: { fontVariant: ['tabular-nums'] },
});
