import { StyleSheet } from 'react-native';
import { fonts, Icon, radius, space, T, Tap, useTheme } from '@/kit';

export type PaperChipProps = {
  label: string;
  selected?: boolean;
  /** Stands before the label while the chip is selected. */
  selectedIcon?: string;
  onPress?: () => void;
};

/** A pill of card that lies on paper or on a table. */
export function PaperChip({ label, selected = false, selectedIcon, onPress }: PaperChipProps) {
  const theme = useTheme();
  const ink = selected ? theme.onAccent : theme.text;
  return (
    <Tap
      onPress={() => onPress?.()}
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ selected }}
      style={[
        styles.chip,
        theme.mode === 'dark' ? styles.onDark : styles.onLight,
        selected ? { backgroundColor: theme.fill, borderColor: theme.fill } : { backgroundColor: theme.surface, borderColor: theme.line },
      ]}
    >
      {selected && selectedIcon && <Icon name={selectedIcon} size={15} color={ink} />}
      <T color={ink} size={14} style={styles.label}>
        {label}
      </T>
    </Tap>
  );
}

const styles = StyleSheet.create({
  chip: {
    minHeight: 44,
    paddingHorizontal: space.lg,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderWidth: 1,
    borderRadius: radius.pill,
  },
  onLight: { boxShadow: '0 2px 4px rgba(0,0,0,0.1)' },
  onDark: { boxShadow: '0 2px 4px rgba(0,0,0,0.4)' },
  label: { fontFamily: fonts.semibold, flexShrink: 1 },
});
