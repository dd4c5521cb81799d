/*
 * Lays out the screen for one sense: the header with flower and dots, the question, the pile, the
 * field and a row of ready ideas. It keeps no state about the run: run and text come in as props,
 * and typing, adding, undoing and skipping go out as callbacks. isOpen(run) governs the field, the
 * add button, the ideas and the skip button, so they open and close together. In a low area the
 * question is left out and the flower shrinks, which leaves room for the pile and the field.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { DUR, fadeIn, fonts, Icon, radius, space, T, Tap, useArea, useTheme } from '@/kit';
import { useLargeText } from '@/kit/controls/T';
import { bottomRoom } from '@/kit/frame/insets';
import { Field } from '../guided/controls';
import { Flower } from './Flower';
import { Pile } from './Pile';
import { fillsOf, isOpen, itemsNow, type Run } from './run';
import { SENSES } from './senses';

type SenseProps = {
  run: Run;
  /**
   * Held by the caller; the field shows it and reports each edit through onText.
   */
  text: string;
  onText: (text: string) => void;
  /**
   * Gets the words as they stand, from the field or from an idea. Trimming them and turning them
   * down is the caller's part.
   */
  onAdd: (item: string) => void;
  onUndo: () => void;
  onSkip: () => void;
  dark: boolean;
};

/** Below this height, as above a keyboard, only what is needed to write has room. */
const COMPACT = 440;

/** One sense at a time: what it asks for, the pile, and where to write. */
export function Sense({ run, dark, onUndo, ...input }: SenseProps) {
  // A height of 439 is compact and 440 is not.
  const compact = useArea().height < COMPACT;
  // The question has the verb as its key and the ideas have the index, so a new sense mounts both
  // afresh: the question fades in again and the row of ideas starts from its beginning.
  const sense = SENSES[run.index];
  return (
    <View style={styles.screen}>
      <Header run={run} dark={dark} compact={compact} />
      {!compact && (
        <Animated.View key={sense.verb} entering={fadeIn(DUR.enter)} style={styles.prompt}>
          <T dim>{sense.prompt}</T>
        </Animated.View>
      )}
      <Pile run={run} dark={dark} onUndo={onUndo} />
      <Input run={run} dark={dark} {...input} />
      <Ideas key={run.index} run={run} {...input} />
    </View>
  );
}

function Header({ run, dark, compact }: { run: Run; dark: boolean; compact: boolean }) {
  const { n, title, color, deep } = SENSES[run.index];
  const accent = dark ? color : deep;
  // Large system text gets a second line for the title, but not in a compact area; there the font
  // shrinks to fit one line.
  const large = useLargeText();
  // Fills the dots from the left: with 2 of 5, those at 0 and 1 are filled. A screen reader gets
  // the row as one element, read as '2 of 5'.
  const count = itemsNow(run).length;
  return (
    <View style={styles.header}>
      <Flower size={compact ? 50 : 68} fills={fillsOf(run)} dark={dark} />
      <View style={styles.title}>
        <T variant="title" numberOfLines={large && !compact ? 2 : 1} adjustsFontSizeToFit accessibilityRole="header">
          {title}
        </T>
        <View accessible accessibilityLabel={`${count} of ${n}`} style={styles.dots}>
          {Array.from({ length: n }, (_, i) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a dot is its place
            <View key={i} style={[styles.dot, { borderColor: accent }, i < count && { backgroundColor: accent }]} />
          ))}
        </View>
      </View>
    </View>
  );
}

/**
 * The field does not blur on submit, so the keyboard stays up for the next item. The return key
 * calls onAdd without asking whether there is text, so the caller has to ignore blank input.
 */
function Input({ run, text, onText, onAdd, dark }: Pick<SenseProps, 'run' | 'text' | 'onText' | 'onAdd' | 'dark'>) {
  const { verb, color, deep } = SENSES[run.index];
  const open = isOpen(run);
  const theme = useTheme();
  // Blank text counts as none. It both disables the button and picks its muted colours; dims is
  // off, so those colours alone show the state.
  const waits = !text.trim() || !open;
  return (
    <View style={styles.input}>
      <Field
        label={`Something you can ${verb}`}
        placeholder={`Something you can ${verb}…`}
        value={text}
        onChangeText={onText}
        maxLength={60}
        returnKeyType="done"
        blurOnSubmit={false}
        onSubmitEditing={() => onAdd(text)}
        editable={open}
        style={styles.field}
      />
      <Tap
        onPress={() => onAdd(text)}
        disabled={waits}
        dims={false}
        accessibilityRole="button"
        accessibilityLabel="Add"
        style={[styles.add, { backgroundColor: waits ? theme.surface2 : dark ? color : deep }]}
      >
        <Icon name="plus" size={26} color={waits ? theme.textDim : dark ? '#1E2219' : '#FFFFFF'} />
      </Tap>
    </View>
  );
}

/**
 * Handled taps persist, so with the keyboard up the first tap on an idea already adds it instead
 * of only closing the keyboard.
 */
function Ideas({ run, onAdd, onSkip }: Pick<SenseProps, 'run' | 'onAdd' | 'onSkip'>) {
  const theme = useTheme();
  const { bottom } = useSafeAreaInsets();
  // An idea in this list is disabled, and it becomes available again when it is taken back. The
  // comparison is exact, so the same words typed in other capitals do not disable it.
  const items = itemsNow(run);
  const open = isOpen(run);
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={styles.ideas}
      contentContainerStyle={[styles.ideasContent, { paddingBottom: bottomRoom(bottom) }]}
    >
      {SENSES[run.index].ideas.map((idea) => (
        <Tap
          key={idea}
          onPress={() => onAdd(idea)}
          disabled={!open || items.includes(idea)}
          accessibilityRole="button"
          accessibilityLabel={`Add ${idea}`}
          style={[styles.chip, { borderColor: theme.line, backgroundColor: theme.surface2 }]}
        >
          <T dim style={styles.chipLabel}>
            {idea}
          </T>
        </Tap>
      ))}
      <Tap
        onPress={onSkip}
        disabled={!open}
        accessibilityRole="button"
        accessibilityLabel="Skip this sense"
        style={[styles.chip, { borderColor: theme.lineStrong }]}
      >
        <T faint style={styles.chipLabel}>
          Skip
        </T>
        <Icon name="chevron-right" size={16} color={theme.textFaint} />
      </Tap>
    </ScrollView>
  );
}

/**
 * A ScrollView grows by default; flexGrow 0 on the ideas keeps the row at its own height, and the
 * pile gets the rest.
 */
const styles = StyleSheet.create({
  screen: { flex: 1 },
  header: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingHorizontal: space.xl, paddingVertical: space.sm },
  title: { flex: 1, gap: space.sm },
  dots: { flexDirection: 'row', gap: 6 },
  dot: { width: 12, height: 12, borderRadius: 6, borderWidth: 1.5 },
  prompt: { paddingHorizontal: space.xl },
  input: { flexDirection: 'row', alignItems: 'center', gap: space.sm, paddingHorizontal: space.xl },
  field: { flex: 1, minWidth: 0 }, // a browser's field would push the button off the screen
  add: { width: 50, height: 50, borderRadius: 25, alignItems: 'center', justifyContent: 'center' },
  ideas: { flexGrow: 0 },
  ideasContent: { gap: space.sm, paddingHorizontal: space.xl, paddingTop: space.md },
  chip: {
    height: 44,
    paddingHorizontal: 14,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
  },
  chipLabel: { fontFamily: fonts.semibold, fontSize: 13, lineHeight: 18 },
});
