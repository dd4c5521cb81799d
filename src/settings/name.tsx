/*
 * Holds the field for a name and the rule for what is kept of its text.
 */
import { StyleSheet, TextInput, type TextInputProps } from 'react-native';
import { fonts, useTheme } from '@/kit';
import { scaleText } from '@/platform/fontScale';

/**
 * `asName` trims first and then counts whole code points, so an emoji stored as a surrogate pair
 * is not cut in half at the 24th place.
 */
const MAX = 24;

/** What is kept of a typed name. */
export const asName = (typed: string) => [...typed.trim()].slice(0, MAX).join('');

/** Where the user types a first name. */
export function NameInput({ style, ...rest }: TextInputProps) {
  const theme = useTheme();
  return (
    <TextInput
      placeholderTextColor={theme.textFaint}
      selectionColor={theme.accent}
      maxLength={MAX}
      autoCapitalize="words"
      autoCorrect={false}
      returnKeyType="done"
      accessibilityLabel="Your name"
      {...rest}
      style={scaleText([styles.input, { color: theme.text }, style])}
    />
  );
}

const styles = StyleSheet.create({ input: { paddingVertical: 0, fontFamily: fonts.regular, fontSize: 16 } });
