import { type Ref, useEffect } from 'react';
import { Keyboard, StyleSheet, type TextInput, View } from 'react-native';
import { Button } from '@/kit/controls/Button';
import { TextField } from '@/kit/controls/TextField';
import { INK, WRITING } from './paper';
import { LIFTED, type Place, SHEET } from './world';

const LONGEST = 180;

type WritingProps = {
  ref: Ref<TextInput>;
  place: Place;
  text: string;
  onChange: (text: string) => void;
  /** Whether the sheet is lifted out of the slot: then words are seen here, else they are painted on it. */
  open: boolean;
  onOpen: () => void;
  onDone: () => void;
};

/**
 * The words on the sheet while they are typed. Fingers go through to the sheet, where they scrawl. No keyboard learns them, no browser
 * fills them in again, and nothing stores them.
 */
export function Writing({ ref, place: { x, y, scale }, text, onChange, open, onOpen, onDone }: WritingProps) {
  useEffect(() => {
    // the phone's way back closes the keyboard, but leaves the field in focus
    const hidden = Keyboard.addListener('keyboardDidHide', () => Keyboard.dismiss());
    return () => hidden.remove();
  }, []);
  const sheet = {
    left: x - (SHEET.wide / 2) * scale,
    top: y + (LIFTED - SHEET.high) * scale,
    width: SHEET.wide * scale,
    height: SHEET.high * scale,
  };
  return (
    <>
      <View style={[styles.sheet, sheet, !open && styles.unseen]}>
        <TextField
          ref={ref}
          label="What is to be shredded"
          multiline
          maxLength={LONGEST}
          autoComplete="off"
          autoCorrect={false}
          spellCheck={false}
          importantForAutofill="no"
          value={text}
          onChangeText={onChange}
          onFocus={onOpen}
          style={[
            styles.words,
            {
              left: WRITING.left * scale,
              top: (WRITING.top - 2) * scale,
              width: (SHEET.wide - 2 * WRITING.left + 4) * scale,
              height: (SHEET.high - WRITING.top - 6) * scale,
              fontSize: WRITING.size * scale,
              lineHeight: WRITING.pitch * scale,
            },
          ]}
        />
      </View>
      {open && (
        <View style={[styles.done, { top: y + 30 * scale }]}>
          <Button size="sm" label="Done" onPress={onDone} />
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  sheet: { position: 'absolute', pointerEvents: 'none' },
  unseen: { opacity: 0 },
  words: { position: 'absolute', color: INK, fontFamily: WRITING.font, includeFontPadding: false },
  done: { position: 'absolute', left: 0, right: 0, alignItems: 'center', pointerEvents: 'box-none' },
});
