import { LinearGradient } from 'expo-linear-gradient';
import { useEffect, useRef, useState } from 'react';
import { type LayoutChangeEvent, ScrollView, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button, clamp, enterUp, fadeIn, fadeOut, fonts, haptics, IconButton, layout, space, T, useArea, useTheme } from '@/kit';
import { useLargeText } from '@/kit/controls/T';
import { TextField } from '@/kit/controls/TextField';
import { alpha, hex, mix, parseColor, WHITE } from '@/kit/numbers/colour';
import { createGate, HURRIED_MS } from '@/kit/touch/gate';
import { onBackButton } from '@/platform/backButton';
import { useOnePress } from '../useOnePress';
import { THEMES } from './cards';
import { CardArt, CORNER } from './DeckCard';
import type { OwnAffirmation } from './deck';

const LONGEST = 140;
/** Of the cards that were written: older ones come when they are asked for. */
const AT_ONCE = 40;
const { ink } = THEMES.mine;

export type ComposeProps = {
  draft: string;
  onDraft: (text: string) => void;
  mine: readonly OwnAffirmation[];
  onAdd: (text: string) => void;
  onDelete: (id: string) => void;
  onClose: () => void;
  /** Of the frame, from top to bottom. */
  background: readonly string[];
};

/** Lies over the deck: a card to write on, and the cards that have been written. */
export function Compose({ draft, onDraft, mine, onAdd, onDelete, onClose, background }: ComposeProps) {
  const { height } = useArea();
  const [card, setCard] = useState({ w: 0, h: 0 });
  const press = useOnePress();
  const large = useLargeText();
  const scroll = useRef<ScrollView>(null);
  const text = draft.trim();
  const [top, to] = background;
  const from = hex(mix(parseColor(top) ?? WHITE, parseColor(to) ?? WHITE, 0.1)); // the header has the first tenth
  // Above a keyboard, the button that adds the card must still be in sight.
  const tall = clamp(height - 170, 120, 220);
  useEffect(() => onBackButton(onClose), [onClose]);
  const fit = ({ nativeEvent }: LayoutChangeEvent) => {
    const { width: w, height: h } = nativeEvent.layout;
    setCard({ w, h });
    scroll.current?.scrollTo({ y: Math.max(0, h + 2 * space.lg - height) }); // the line that is being written stays in sight
  };
  return (
    <Animated.View entering={fadeIn(180)} exiting={fadeOut(160)} style={styles.overlay}>
      <LinearGradient colors={[from, to]} style={StyleSheet.absoluteFill} />
      <ScrollView ref={scroll} keyboardShouldPersistTaps="handled" showsVerticalScrollIndicator={false} contentContainerStyle={styles.page}>
        <Animated.View entering={enterUp()}>
          <View onLayout={fit} style={[styles.card, { minHeight: tall }]}>
            <CardArt id="mine-draft" theme="mine" end="sky" {...card} />
            <T variant="label" color={ink}>
              Your affirmation
            </T>
            <View>
              {/* The field grows with what is written, as this does. */}
              <T aria-hidden style={[styles.words, styles.ghost]}>{`${draft}\u200B`}</T>
              <TextField
                label="Write your own affirmation"
                autoFocus
                multiline
                scrollEnabled={false}
                maxLength={LONGEST}
                value={draft}
                onChangeText={onDraft}
                placeholder="I am…"
                placeholderTextColor={alpha(ink, 0.6)}
                selectionColor={ink}
                style={[styles.words, styles.field]}
              />
            </View>
          </View>
        </Animated.View>
        <T variant="caption" dim>
          {`Present tense and kind works best — “I am”, “I can”, “I allow myself”. ${LONGEST - draft.length} left`}
        </T>
        <View style={large ? styles.stacked : styles.buttons}>
          <Button variant="secondary" label="Cancel" onPress={onClose} />
          <Button icon="check" label="Add to my deck" waits={!text} onPress={press(() => onAdd(text))} style={!large && styles.add} />
        </View>
        {mine.length > 0 && <Mine mine={mine} onDelete={onDelete} />}
        <T variant="caption" faint center>
          Kept privately on this device.
        </T>
      </ScrollView>
    </Animated.View>
  );
}

function Mine({ mine, onDelete }: Pick<ComposeProps, 'mine' | 'onDelete'>) {
  const theme = useTheme();
  const [gate] = useState(createGate);
  const [most, setMost] = useState(AT_ONCE);
  const remove = (id: string) => {
    // The next row moves up under the finger: a second tap was not meant for it.
    if (!gate.pass(HURRIED_MS)) return;
    haptics.light();
    onDelete(id);
  };
  return (
    <View style={styles.mine}>
      <T variant="label" dim accessibilityRole="header">
        My affirmations
      </T>
      {mine.slice(0, most).map(({ id, text }) => (
        <View key={id} style={[styles.row, { borderColor: theme.line }]}>
          <T style={styles.own}>{text}</T>
          <IconButton icon="trash-can-outline" label="Delete affirmation" color={theme.textDim} onPress={() => remove(id)} />
        </View>
      ))}
      {mine.length > most && <Button label="Show older cards" variant="secondary" onPress={() => setMost(most + AT_ONCE)} />}
    </View>
  );
}

const styles = StyleSheet.create({
  overlay: { ...StyleSheet.absoluteFill, zIndex: 20 },
  page: { paddingHorizontal: layout.gutter, paddingVertical: space.lg, gap: space.lg },
  card: { padding: space.xl, gap: space.sm, borderRadius: CORNER, boxShadow: '0 6px 16px rgba(50,30,10,0.22)' },
  words: { color: ink, fontFamily: fonts.display, fontSize: 26, lineHeight: 34 },
  ghost: { opacity: 0 },
  field: { ...StyleSheet.absoluteFill, overflow: 'hidden' },
  buttons: { flexDirection: 'row', gap: space.md },
  stacked: { flexDirection: 'column-reverse', gap: space.sm },
  add: { flex: 1 },
  mine: { gap: space.xs },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingVertical: space.xs,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  own: { flex: 1, fontFamily: fonts.displayMedium },
});
