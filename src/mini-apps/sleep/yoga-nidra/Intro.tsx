/*
 * Lets the user set up a practice on one scrolling page: its length, its ending, a personal
 * resolve and a background sound. Nothing is held back for a final confirmation: a choice or a
 * typed letter goes straight to the preferences through `set`, and the controls show what the
 * preferences hold. The one piece of local machinery keeps the text field in view when the
 * keyboard shrinks the page.
 */
import { useEffect, useRef } from 'react';
import { type LayoutChangeEvent, ScrollView, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Chip, fadeIn, Icon, layout, radius, space, stagger, T, Tap, useArea } from '@/kit';
import { Choice } from '@/kit/controls/settings';
import { TextField } from '@/kit/controls/TextField';
import { useOwnWords } from '@/kit/memory/ownWords';
import { Figure } from './Figure';
import { AMBER, amber, INK, PALE_AMBER } from './look';
import { usePrefs } from './record';
import { type Ending, type Length, SANKALPAS } from './script';

/**
 * `spoken` replaces the visible texts for a screen reader, which would otherwise meet the
 * abbreviation "min".
 */
const LENGTHS: { length: Length; icon: string; minutes: string; name: string; spoken: string }[] = [
  { length: 'long', icon: 'moon-full', minutes: '20 min', name: 'Full practice', spoken: 'Twenty minute practice' },
  { length: 'short', icon: 'moon-waning-crescent', minutes: '10 min', name: 'Short practice', spoken: 'Ten minute practice' },
];

const ENDINGS: { value: Ending; label: string }[] = [
  { value: 'sleep', label: 'Drift to sleep' },
  { value: 'wake', label: 'Wake gently' },
];

/**
 * The values are what is stored as `prefs.sound`; the labels are only shown. Renaming a value
 * would leave a saved choice without its option.
 */
const BACKGROUNDS = [
  { value: 'none', label: 'Silence' },
  { value: 'om', label: 'Om' },
  { value: 'binaural-delta', label: 'Delta' },
  { value: 'rain', label: 'Rain' },
  { value: 'singing-bowl-drone', label: 'Bowl' },
];

/** What the practice shall be like. */
export function Intro() {
  const { width, height } = useArea();
  const { prefs, set } = usePrefs();
  // The group that gets `onLayout` has to stay a direct child of the scroll content. Its `y` is
  // measured from its parent, and the hook uses it as a scroll position.
  const { scroll, onLayout, onWrite } = useFieldAboveKeyboard(height);
  // With taps set to `handled`, a chip can be pressed while the keyboard is up; by default the
  // first tap would only close the keyboard.
  return (
    <ScrollView ref={scroll} keyboardShouldPersistTaps="handled" showsVerticalScrollIndicator={false} contentContainerStyle={styles.page}>
      <Animated.View entering={fadeIn(1200)} style={styles.welcome}>
        <Figure width={width} part="body" dim={false} />
        <T variant="display" center color={INK.main} accessibilityRole="header">
          Yoga Nidra
        </T>
        <T center color={INK.dim}>
          Yogic sleep — a guided rest, lying down. Your eyes may close whenever they like.
        </T>
      </Animated.View>

      <Animated.View entering={stagger(0, 150)} style={styles.lengths}>
        {LENGTHS.map(({ length, ...card }) => (
          <LengthCard key={length} {...card} chosen={prefs.length === length} onPress={() => set({ length })} />
        ))}
      </Animated.View>
      <Animated.View entering={stagger(1, 150)}>
        <Choice label="Ending" options={ENDINGS} value={prefs.ending} onChange={(ending) => set({ ending })} />
      </Animated.View>
      <Animated.View entering={stagger(2, 150)} onLayout={onLayout}>
        <Sankalpa value={prefs.sankalpa} onChange={(sankalpa) => set({ sankalpa })} onWrite={onWrite} />
      </Animated.View>
      <Animated.View entering={stagger(3, 150)}>
        <Choice label="Sound" options={BACKGROUNDS} value={prefs.sound} onChange={(sound) => set({ sound })} />
      </Animated.View>
    </ScrollView>
  );
}

type LengthCardProps = Omit<(typeof LENGTHS)[number], 'length'> & { chosen: boolean; onPress: () => void };

/**
 * The card keeps no choice of its own. `Intro` compares the stored length with the card's and
 * passes `chosen`, so the two cards cannot both be selected.
 */
function LengthCard({ icon, minutes, name, spoken, chosen, onPress }: LengthCardProps) {
  return (
    <Tap
      onPress={onPress}
      accessibilityRole="button"
      accessibilityLabel={spoken}
      accessibilityState={{ selected: chosen }}
      style={[styles.card, chosen && styles.chosen]}
    >
      <Icon name={icon} size={22} color={chosen ? PALE_AMBER : INK.faint} />
      <T variant="title" color={chosen ? '#F6EAD2' : INK.main}>
        {minutes}
      </T>
      <T variant="caption" color={chosen ? '#F6EAD2' : INK.dim}>
        {name}
      </T>
    </Tap>
  );
}

type SankalpaProps = { value: string; onChange: (sankalpa: string) => void; onWrite: (writing: boolean) => void };

function Sankalpa({ value, onChange, onWrite }: SankalpaProps) {
  // The chips and the field edit the same value. Pressing a chip puts its words into the field,
  // and changing one letter there deselects that chip, since only an exact match is selected. The
  // texts double as React keys, so the user's own words must not repeat a preset.
  const own = useOwnWords(value, SANKALPAS);
  return (
    <View style={styles.sankalpa}>
      <View>
        <T variant="label" dim>
          Your sankalpa
        </T>
        <T variant="caption" color={INK.dim}>
          A short, positive resolve, repeated at the start and the end.
        </T>
      </View>
      <View style={styles.chips}>
        {[...own, ...SANKALPAS].map((preset) => (
          <Chip key={preset} label={preset} color={AMBER} selected={preset === value} onPress={() => onChange(preset)} />
        ))}
      </View>
      <TextField
        label="Your sankalpa"
        placeholder="Or write your own…"
        placeholderTextColor={INK.dim}
        maxLength={80}
        returnKeyType="done"
        value={value}
        onChangeText={onChange}
        onFocus={() => onWrite(true)}
        onBlur={() => onWrite(false)}
        style={styles.field}
      />
    </View>
  );
}

/** The keyboard takes half of the page: the field, which ends its group, moves into what is left. */
function useFieldAboveKeyboard(height: number) {
  // Refs, not state: focus and layout are only noted for the next change of height and need no
  // render of their own.
  const scroll = useRef<ScrollView>(null);
  const end = useRef(0);
  const writing = useRef(false);
  // Runs when the height changes, after the new height is in place, and scrolls only while the
  // field has the focus. A group that ends at 960 in an area 400 high gives 560 plus `space.lg`,
  // which leaves that much room under the field. Scrolling on focus alone would still reckon with
  // the full height.
  useEffect(() => {
    if (writing.current) scroll.current?.scrollTo({ y: end.current - height + space.lg });
  }, [height]);
  return {
    scroll,
    // The event's `layout` is renamed because the kit's `layout` is imported under that name. The
    // end is measured anew whenever the group changes its size or place, for instance when the
    // chips wrap onto another row.
    onLayout: ({ nativeEvent: { layout: group } }: LayoutChangeEvent) => {
      end.current = group.y + group.height;
    },
    onWrite: (now: boolean) => {
      writing.current = now;
    },
  };
}

/**
 * `chosen` changes colours only and comes after `card` in the style list, so it wins there. The
 * border is 1 wide in both states, and a card does not shift when it is selected.
 */
const styles = StyleSheet.create({
  page: { paddingHorizontal: layout.gutter, paddingTop: space.sm, paddingBottom: space.xl, gap: space.xl },
  welcome: { alignItems: 'center', gap: space.sm },
  lengths: { flexDirection: 'row', gap: space.md },
  card: {
    flex: 1,
    alignItems: 'center',
    gap: space.xs,
    paddingVertical: space.lg,
    borderWidth: 1,
    borderRadius: radius.lg,
    borderColor: 'rgba(255,255,255,0.08)',
    backgroundColor: 'rgba(255,255,255,0.03)',
  },
  chosen: { borderColor: amber(0.55), backgroundColor: amber(0.12) },
  sankalpa: { gap: space.md },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  field: {
    minHeight: 48,
    paddingHorizontal: space.lg,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: 'rgba(255,255,255,0.1)',
    backgroundColor: 'rgba(255,255,255,0.04)',
  },
});
