/*
 * A text field and a send button on a Glass panel. The text lives with the caller: typing goes out
 * through `onChange` and comes back as `value`, and nothing here clears it. The done key and the
 * button both lead to `onSubmit`, by different routes.
 */
import { Keyboard, StyleSheet } from 'react-native';
import { fonts, IconButton, radius, space } from '@/kit';
import { TextField } from '@/kit/controls/TextField';
import { Glass } from './Glass';

type ThoughtBarProps = {
  value: string;
  onChange: (text: string) => void;
  /** The caller takes the thought from its own `value`, empties it and hides the keyboard. */
  onSubmit: () => void;
  placeholder: string;
  sendLabel: string;
  /** For bright scenes. */
  light?: boolean;
  maxLength?: number;
};

const INK = {
  dark: { text: '#F4F1EA', hint: 'rgba(244,241,234,0.5)', glyph: '#1C1F33', button: '#F4F1EA' },
  light: { text: '#1C2340', hint: 'rgba(28,35,64,0.5)', glyph: '#FFFFFF', button: '#3B5BA8' },
};

/** Where a thought is written before it goes into the scene. */
export function ThoughtBar({ value, onChange, onSubmit, placeholder, sendLabel, light, maxLength = 80 }: ThoughtBarProps) {
  const ink = light ? INK.light : INK.dark;
  // Spaces alone count as blank. The flag keeps `done` from submitting and is handed to the button
  // as `waits`.
  const blank = value.trim() === '';
  // The done key closes the keyboard even when there is nothing to submit, so that cannot be left
  // to `onSubmit`. The button calls `onSubmit` directly and relies on the caller to hide the
  // keyboard.
  const done = () => {
    Keyboard.dismiss();
    if (!blank) onSubmit();
  };
  return (
    <Glass light={light} style={styles.bar}>
      <TextField
        label={placeholder}
        placeholder={placeholder}
        placeholderTextColor={ink.hint}
        value={value}
        onChangeText={onChange}
        maxLength={maxLength}
        returnKeyType="done"
        onSubmitEditing={done}
        style={[styles.field, { color: ink.text }]}
      />
      <IconButton icon="arrow-up" label={sendLabel} color={ink.glyph} bg={ink.button} waits={blank} onPress={onSubmit} />
    </Glass>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingLeft: space.lg,
    paddingRight: 6,
    paddingVertical: 6,
    borderRadius: radius.pill,
  },
  field: { flex: 1, minWidth: 0, minHeight: 44, paddingVertical: 8, fontFamily: fonts.body },
});
