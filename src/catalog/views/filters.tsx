/*
 * Draws filter chips and the sideways scrolling strip that holds them. The chips keep no state:
 * the caller says which one is selected and changes that in `onPress`.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { fonts, layout, radius, space, T, Tap, useTheme } from '@/kit';

/** Choices in one line, which scrolls when it is too long. */
export function FilterStrip({ children }: { children: ReactNode }) {
  // With taps set to `handled`, a chip reacts to the first tap even while the keyboard is open.
  // The strip's `flexGrow` of 0 keeps it from stretching into spare height in a column.
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={styles.strip}
      contentContainerStyle={styles.chips}
    >
      {children}
    </ScrollView>
  );
}

export type FilterChipProps = { label: string; selected: boolean; onPress: () => void };

/** One choice of a row of filters. */
export function FilterChip({ label, selected, onPress }: FilterChipProps) {
  const theme = useTheme();
  // A selected chip swaps the theme's colours, filled with the text colour and written in the page
  // colour, so its contrast follows from the theme.
  const colors = selected
    ? { backgroundColor: theme.text, borderColor: theme.text }
    : { backgroundColor: theme.surface, borderColor: theme.line };
  // The chip is at least 34 high, and 5 more above and below make a touch area of 44.
  return (
    <Tap
      onPress={onPress}
      hitSlop={{ top: 5, bottom: 5 }}
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ selected }}
      style={[styles.chip, colors]}
    >
      <T color={selected ? theme.bg : theme.textDim} numberOfLines={1} style={styles.label}>
        {label}
      </T>
    </Tap>
  );
}

const styles = StyleSheet.create({
  strip: { flexGrow: 0 },
  chips: { paddingHorizontal: layout.gutter, gap: space.sm },
  chip: {
    minHeight: 34,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
  },
  label: { fontFamily: fonts.semibold, fontSize: 14, lineHeight: 18 },
});
