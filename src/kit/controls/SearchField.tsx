/*
 * Renders a one-line search input with a magnifier, and a button to empty it while there is text.
 * The caller owns the text: typing and the clear button both go to onChange, and the field shows
 * what comes back in value.
 */
import type { Ref } from 'react';
import { type StyleProp, StyleSheet, TextInput, View, type ViewStyle } from 'react-native';
import { scaleText } from '@/platform/fontScale';
import { fonts, layout, radius, useTheme } from '../look/theme';
import { Icon } from './Icon';
import { Tap } from './Tap';

export type SearchFieldProps = {
  value: string;
  onChange: (text: string) => void;
  /**
   * Read by screen readers, and shown as the placeholder unless another is given.
   */
  label: string;
  placeholder?: string;
  /** The width of the button that empties the field. */
  clearSize?: number;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<TextInput>;
};

/** A narrower button can be touched as easily. */
const CLEAR_TARGET = 48;

/**
 * The default 40 leaves (48 - 40) / 2 = 4 of hitSlop on each side of the clear button. Keep
 * clearSize at 48 or less, or the slop turns negative.
 */
export function SearchField({ value, onChange, label, placeholder = label, clearSize = 40, style, ref }: SearchFieldProps) {
  const theme = useTheme();
  return (
    <View style={[styles.field, { backgroundColor: theme.surface2 }, style]}>
      <Icon name="magnify" size={18} color={theme.textFaint} />
      <TextInput
        ref={ref}
        value={value}
        onChangeText={onChange}
        placeholder={placeholder}
        placeholderTextColor={theme.textFaint}
        selectionColor={theme.accent}
        returnKeyType="search"
        autoCorrect={false}
        autoCapitalize="none"
        accessibilityLabel={label}
        style={scaleText([styles.input, { color: theme.text }])}
      />
      {value ? (
        <Tap
          onPress={() => onChange('')}
          hitSlop={(CLEAR_TARGET - clearSize) / 2}
          accessibilityRole="button"
          accessibilityLabel="Clear search"
          style={[styles.clear, { width: clearSize, height: clearSize }]}
        >
          <Icon name="close-circle" size={18} color={theme.textFaint} />
        </Tap>
      ) : null}
    </View>
  );
}

/**
 * Android gives a TextInput vertical padding of its own; the 0 here leaves the fixed height of 40
 * to the text.
 */
const styles = StyleSheet.create({
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    height: 40,
    marginHorizontal: layout.gutter,
    paddingLeft: 12,
    borderRadius: radius.sm,
  },
  input: { flex: 1, height: 40, paddingVertical: 0, fontFamily: fonts.regular, fontSize: 16 },
  clear: { alignItems: 'center', justifyContent: 'center' },
});
