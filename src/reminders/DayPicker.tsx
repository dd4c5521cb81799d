/*
 * Draws a row of round weekday buttons and hands the whole new list of days to `onChange` on each
 * tap. It keeps no state: what looks selected comes from `days`, so the caller has to store the
 * new list for a tap to show.
 */
import { StyleSheet, View } from 'react-native';
import { fonts, radius, T, Tap, useTheme } from '@/kit';
import { MONDAY_FIRST, WEEKDAY_SHORT } from './times';

/** One day always stays: a reminder without days would be none. */
const toggled = (days: readonly number[], day: number) => {
  const others = days.filter((other) => other !== day);
  // Nothing was taken out, so the day was off and joins at the end: [1, 3] and a tap on 0 give [1,
  // 3, 0], unsorted. A tap on the only day left gives a copy of the same list.
  if (others.length === days.length) return [...days, day];
  return others.length > 0 ? others : [...days];
};

/** The weekdays of a reminder, 0 for Sunday. */
export function DayPicker({ days, onChange }: { days: readonly number[]; onChange: (days: number[]) => void }) {
  const theme = useTheme();
  return (
    <View style={styles.row}>
      {MONDAY_FIRST.map((day) => {
        const selected = days.includes(day);
        return (
          <Tap
            key={day}
            scaleTo={0.92}
            hitSlop={2}
            onPress={() => onChange(toggled(days, day))}
            accessibilityRole="button"
            accessibilityLabel={WEEKDAY_SHORT[day]}
            accessibilityState={{ selected }}
            style={[styles.day, { backgroundColor: selected ? theme.text : theme.surface2 }]}
          >
            <T variant="label" color={selected ? theme.bg : theme.textDim} style={styles.letter}>
              {WEEKDAY_SHORT[day][0]}
            </T>
          </Tap>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-between' },
  day: { width: 40, height: 40, borderRadius: radius.pill, alignItems: 'center', justifyContent: 'center' },
  letter: { fontFamily: fonts.bold },
});
