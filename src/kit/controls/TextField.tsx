import type { Ref } from 'react';
import { StyleSheet, TextInput, type TextInputProps } from 'react-native';
import { scaleText } from '@/platform/fontScale';
import { fonts, useTheme } from '../look/theme';
import { stir } from '../touch/stir';
import { noteLength } from './Full';

export type TextFieldProps = TextInputProps & {
  /** What a screen reader calls it: the placeholder is gone as soon as something is typed. */
  label: string;
  ref?: Ref<TextInput>;
};

/** Where the user writes, in the theme's colours and the phone's text size. It has no frame: that is its place's. */
export function TextField({ label, style, ref, onChange, onSubmitEditing, ...rest }: TextFieldProps) {
  const theme = useTheme();
  return (
    <TextInput
      ref={ref}
      accessibilityLabel={label}
      placeholderTextColor={theme.textFaint}
      selectionColor={theme.accent}
      textAlignVertical={rest.multiline ? 'top' : undefined}
      {...rest}
      onChange={(event) => {
        stir();
        if (rest.maxLength) noteLength(event.nativeEvent.text.length, rest.maxLength);
        onChange?.(event);
      }}
      onSubmitEditing={(event) => {
        stir();
        onSubmitEditing?.(event);
      }}
      style={scaleText([styles.field, { color: theme.text }, style])}
    />
  );
}

const styles = StyleSheet.create({ field: { padding: 0, fontFamily: fonts.regular, fontSize: 16 } });
