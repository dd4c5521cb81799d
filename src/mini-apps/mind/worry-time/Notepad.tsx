/*
 * A ruled pad with a text field, a short promise and a button that parks the worry. The text
 * belongs to the caller: typing goes out through `onChange`, and `onPark` carries no text, so the
 * caller parks the value it already holds. The ruled lines are separate views behind the field,
 * and they fit the writing only as long as both use the same pitch.
 */
import { StyleSheet, type TextStyle, View } from 'react-native';
import { Button, radius, space, T, useTheme } from '@/kit';
import { TextField } from '@/kit/controls/TextField';
import { useFontScale } from '@/platform/fontScale';
import { onReturnKey } from './returnKey';

/** From one ruled line to the next. */
const PITCH = 21;
/**
 * Their number also sets how tall the field may grow; beyond it, the writing scrolls inside the
 * field.
 */
const LINES = [1, 2, 3, 4, 5];
const LONGEST = 200;

type NotepadProps = { value: string; onChange: (text: string) => void; onPark: () => void };

/** Where a worry is written down. */
export function Notepad({ value, onChange, onPark }: NotepadProps) {
  const theme = useTheme();
  // The rules are plain views and must be scaled by hand. The field's `lineHeight` stays at the
  // bare `PITCH`, since React Native scales it along with the text; scaling it here too would pull
  // writing and rules apart. At scale 1 the rules lie at 21, 42 and so on to 105, and the field is
  // 64 to 106 high.
  const pitch = PITCH * useFontScale();
  return (
    <View style={[styles.pad, theme.mode === 'dark' ? styles.onDark : styles.onLight, { backgroundColor: theme.surface }]}>
      <View style={[styles.strip, { backgroundColor: theme.accent }]} />
      <View>
        <View style={styles.rules}>
          {LINES.map((line) => (
            <View key={line} style={[styles.rule, { top: line * pitch, backgroundColor: theme.lineStrong }]} />
          ))}
        </View>
        <TextField
          label="New worry"
          multiline
          maxLength={LONGEST}
          value={value}
          onChangeText={onChange}
          placeholder="What’s worrying you? Write it down…"
          {...onReturnKey(onPark)}
          style={[styles.field, { minHeight: 3 * pitch + 1, maxHeight: LINES.length * pitch + 1 }]}
        />
      </View>
      <View style={styles.foot}>
        <T variant="caption" dim style={styles.promise}>
          Noted. It can wait until worry time.
        </T>
        <Button size="sm" icon="tray-arrow-down" label="Park it" waits={!value.trim()} onPress={onPark} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  pad: { borderRadius: radius.sm, overflow: 'hidden' },
  onLight: { boxShadow: '2px 7px 14px rgba(30,16,6,0.26)' },
  onDark: { boxShadow: '2px 7px 14px rgba(0,0,0,0.5)' },
  strip: { height: 6, marginBottom: 7 },
  // In a browser, what is placed absolutely would cover the writing.
  rules: { ...StyleSheet.absoluteFill, zIndex: -1, overflow: 'hidden', pointerEvents: 'none' },
  rule: { position: 'absolute', left: 0, right: 0, height: StyleSheet.hairlineWidth },
  field: {
    paddingHorizontal: space.lg,
    fontSize: 15,
    lineHeight: PITCH,
    includeFontPadding: false,
    fieldSizing: 'content', // in a browser, where fields don't grow by themselves
  } as TextStyle,
  foot: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: space.sm,
    paddingHorizontal: space.lg,
    paddingVertical: space.md,
  },
  promise: { flexGrow: 1, flexShrink: 1, flexBasis: 150 },
});
