/*
 * Offers the ready phrases of a move as radio options, with a field for own words beneath them. It
 * holds no state: what is marked follows from comparing `value` with the phrases and with `own`,
 * and changes leave through `onPick` and `onOwn`.
 */
import { StyleSheet, View } from 'react-native';
import { Icon, radius, space, T, Tap, useTheme } from '@/kit';
import { Field } from '../guided/controls';
import { type Move, OPTIONS } from './script';

const LONGEST_PHRASE = 140;

type PhrasePickerProps = {
  move: Move;
  /** The chosen phrase. */
  value: string;
  /** What the user wrote, which stays when another phrase is chosen. */
  own: string;
  onPick: (phrase: string) => void;
  onOwn: (words: string) => void;
};

/** The words for one of the three moves: one of a few, or one's own. */
export function PhrasePicker({ move, value, own, onPick, onOwn }: PhrasePickerProps) {
  const theme = useTheme();
  const written = own.trim() !== '';
  // `write` stores own words untrimmed both as the choice and as `own`, so plain equality tells
  // that they are chosen. Blank text never counts, because `write` then chooses the default
  // phrase. If “Ouch” was typed and an option tapped afterwards, this is false, and focusing the
  // field picks “Ouch” again without a keystroke.
  const chosen = written && own === value;
  return (
    <View style={styles.column}>
      <View accessibilityRole="radiogroup" style={styles.options}>
        {OPTIONS[move].map((phrase) => (
          <Option key={phrase} phrase={phrase} selected={phrase === value} onPress={() => onPick(phrase)} />
        ))}
      </View>
      <Field
        label="Your own phrase"
        placeholder="Or write your own words…"
        value={own}
        onChangeText={onOwn}
        onFocus={() => written && !chosen && onPick(own)}
        maxLength={LONGEST_PHRASE}
        multiline
        style={chosen && { borderColor: theme.accent }}
      />
    </View>
  );
}

/**
 * The state is given as `selected` and as `checked`, since a radio is announced by its checked
 * state. The icon changes its shape too, so the choice does not rest on colour alone.
 */
function Option({ phrase, selected, onPress }: { phrase: string; selected: boolean; onPress: () => void }) {
  const theme = useTheme();
  const look = selected
    ? { backgroundColor: theme.surface3, borderColor: theme.accent }
    : { backgroundColor: theme.surface, borderColor: theme.line };
  return (
    <Tap
      onPress={onPress}
      accessibilityRole="radio"
      accessibilityLabel={phrase}
      accessibilityState={{ selected, checked: selected }}
      style={[styles.option, look]}
    >
      <T variant="bodyStrong" style={styles.phrase}>
        {phrase}
      </T>
      <Icon name={selected ? 'check-circle' : 'circle-outline'} size={20} color={selected ? theme.accent : theme.textFaint} />
    </Tap>
  );
}

const styles = StyleSheet.create({
  column: { marginTop: space.sm, gap: space.sm },
  options: { gap: space.sm },
  option: {
    minHeight: 50,
    paddingHorizontal: space.lg,
    paddingVertical: space.sm,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    borderRadius: radius.md,
    borderWidth: StyleSheet.hairlineWidth,
  },
  phrase: { flex: 1 },
});
