/*
 * Shows the question above the page and the tabs that choose where questions come from. Nothing
 * here holds the choice: the tabs and the card report presses through callbacks, and the parent
 * passes back a new prompt and theme. While the user writes, the parent sets `small` and the card
 * shrinks in steps, giving up text size and lines first and its row of buttons when height is
 * short.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { enterUp, fadeIn, fadeOut, fonts, Icon, IconButton, layout, radius, space, T, Tap, useArea, useTheme } from '@/kit';
import { useLargeText } from '@/kit/controls/T';
import { keepsFocus } from './field';
import { type JournalPrompt, THEMES, themeOf } from './prompts';

/**
 * The ink on every theme's colour, in light and dark mode alike, so a new theme needs a colour
 * that dark text can be read on. The Today tab takes its ink from the app's theme instead.
 */
const DARK_INK = '#2A2420';
/** The play area's height. */
const CRAMPED = 320;

/** Where prompts come from. `selected` is "today", the id of a theme, or nothing on a free page. */
export function ThemeTabs({ selected, onSelect }: { selected?: string; onSelect: (theme: string) => void }) {
  const { fill, onAccent } = useTheme();
  // The ids go out through `onSelect` and end up as the page's `theme`. "today" is added by hand
  // because it is no entry of `THEMES`; `themeOf` finds nothing for it.
  const tabs = [{ id: 'today', name: 'Today', color: fill, ink: onAccent }, ...THEMES.map((theme) => ({ ...theme, ink: DARK_INK }))];
  return (
    <Animated.View entering={fadeIn(180)} exiting={fadeOut(120)}>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        style={styles.scroller}
        contentContainerStyle={styles.tabs}
      >
        {tabs.map(({ id, name, ...colours }) => (
          <ThemeTab key={id} label={name} {...colours} selected={selected === id} onPress={() => onSelect(id)} />
        ))}
      </ScrollView>
    </Animated.View>
  );
}

type ThemeTabProps = {
  label: string;
  color: string;
  /** On the colour, while the tab is selected. */
  ink: string;
  selected: boolean;
  onPress: () => void;
};

/**
 * An unselected tab shows its colour as a dot on the plain surface; a selected one is filled with
 * it, and the dot goes. The `hitSlop` of 2 brings the least height of 40 to a touch area of 44.
 */
function ThemeTab({ label, color, ink, selected, onPress }: ThemeTabProps) {
  const theme = useTheme();
  return (
    <Tap
      onPress={onPress}
      hitSlop={2}
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ selected }}
      style={[
        styles.tab,
        selected ? { backgroundColor: color, borderColor: color } : { backgroundColor: theme.surface, borderColor: theme.line },
      ]}
    >
      {!selected && <View style={[styles.dot, { backgroundColor: color }]} />}
      <T size={14} color={selected ? ink : theme.text} style={styles.tabLabel}>
        {label}
      </T>
    </Tap>
  );
}

export type PromptCardProps = {
  /** None on a free page. */
  prompt?: JournalPrompt;
  /**
   * Puts "Today" before the theme's name in the card's heading. The parent decides it, as the card
   * can't tell the day's own question from the same one drawn by chance.
   */
  ofToday: boolean;
  /** Leaves more room for the page. */
  small: boolean;
  onFreeWrite: () => void;
  onPrompt: () => void;
  onAnother: () => void;
};

/**
 * The text is keyed by the prompt's index, so that a new question mounts a new view and plays its
 * entrance; a free page has the key "free". One pill leads to a free page and, once there, the
 * other leads back. The shuffle button needs a prompt and is absent on a free page.
 */
export function PromptCard({ prompt, ofToday, small, onFreeWrite, onPrompt, onAnother }: PromptCardProps) {
  const theme = useTheme();
  // Without a prompt there is no theme to find, and the fallback names and colours the free page.
  const { name, color } = themeOf(prompt?.theme) ?? { name: 'Free write', color: theme.accent };
  // Large text needs more lines for the same words, so it keeps four even while writing, but in
  // the compact size. At the ordinary text size the question may take 4 × 28 = 112 at rest and 2 ×
  // 24 = 48 while writing, which leaves 64 more for the page.
  const large = useLargeText();
  // With a keyboard on a small phone, the page needs this row for its own.
  const cramped = useArea().height < CRAMPED && small;
  // On the web, a press on these buttons would otherwise blur the field. The parent would then end
  // its writing state, and the card would grow under the pointer.
  return (
    <View {...keepsFocus} style={[styles.card, { backgroundColor: theme.surface, borderColor: theme.line }]}>
      <View style={[styles.bar, { backgroundColor: color }]} />
      <View style={styles.column}>
        {!cramped && (
          <View style={styles.row}>
            <T variant="label" faint style={styles.grow}>
              {ofToday ? `Today · ${name}` : name}
            </T>
            {prompt ? (
              <Pill icon="pencil-outline" label="Free write" hint="Free write without a prompt" onPress={onFreeWrite} />
            ) : (
              <Pill icon="lightbulb-on-outline" label="Prompt" hint="Use a prompt" onPress={onPrompt} />
            )}
            {prompt && <IconButton icon="shuffle-variant" label="Another prompt" size={40} color={theme.textDim} onPress={onAnother} />}
          </View>
        )}
        <Animated.View key={prompt?.index ?? 'free'} entering={enterUp()}>
          <T
            variant="quote"
            numberOfLines={small && !large ? 2 : 4}
            accessibilityLiveRegion="polite"
            style={small || large ? styles.compact : styles.prompt}
          >
            {prompt?.text ?? 'Write whatever wants to come out. No rules, no audience.'}
          </T>
        </Animated.View>
      </View>
    </View>
  );
}

/**
 * `hint` is what a screen reader says in place of the shorter visible label, so it has to make
 * sense alone.
 */
function Pill({ icon, label, hint, onPress }: { icon: string; label: string; hint: string; onPress: () => void }) {
  const theme = useTheme();
  return (
    <Tap
      onPress={onPress}
      hitSlop={2}
      accessibilityRole="button"
      accessibilityLabel={hint}
      style={[styles.pill, { backgroundColor: theme.accentSoft }]}
    >
      <Icon name={icon} size={16} color={theme.textDim} />
      <T variant="caption" dim>
        {label}
      </T>
    </Tap>
  );
}

const styles = StyleSheet.create({
  grow: { flex: 1 },
  // As wide as the screen, so that the tabs run out at its edges.
  scroller: { marginHorizontal: -layout.gutter, flexGrow: 0 },
  tabs: { paddingHorizontal: layout.gutter, paddingVertical: space.xs, gap: space.sm },
  tab: {
    minHeight: 40,
    paddingHorizontal: 14,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    borderWidth: 1,
    borderRadius: radius.pill,
    boxShadow: '0 1px 3px rgba(40,24,8,0.16)',
  },
  tabLabel: { fontFamily: fonts.semibold },
  dot: { width: 8, height: 8, borderRadius: 4 },
  card: {
    flexDirection: 'row',
    gap: space.md,
    padding: space.md,
    borderWidth: StyleSheet.hairlineWidth,
    borderRadius: radius.lg,
    boxShadow: '0 4px 12px rgba(40,24,8,0.16)',
  },
  bar: { width: 4, borderRadius: 2 },
  column: { flex: 1, gap: space.xs },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  prompt: { fontSize: 20, lineHeight: 28 },
  compact: { fontSize: 17, lineHeight: 24 },
  pill: { minHeight: 40, flexDirection: 'row', alignItems: 'center', gap: 6, paddingHorizontal: space.md, borderRadius: radius.pill },
});
