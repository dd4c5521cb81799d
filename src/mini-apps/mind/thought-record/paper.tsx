/*
 * Supplies the pieces a record is written on and shown with: ruled sheets, text fields, quotes,
 * lists of questions, a progress bar and rating bars. `Field` lays a text input on a `Paper`, and
 * the ruled lines meet the writing because both take their spacing from `PITCH`. Text and numbers
 * come from the caller and edits go back through callbacks; the one value kept here is the
 * animated share of the progress bar.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { type ReactNode, useEffect } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { DUR, EASE_OUT, fonts, Icon, radius, space, T, useTheme } from '@/kit';
import { TextField } from '@/kit/controls/TextField';
import { useFontScale } from '@/platform/fontScale';
import { STEPS } from './data';
import { useRevealed } from './reveal';

/** What one writes oneself, as in the journal. */
export const HAND = 'Fraunces_500Medium';

/** From one ruled line to the next, as high as a line of writing. */
const PITCH = 23;
/**
 * Counts from 1, because a rule belongs under a line of writing and 0 would put one above the
 * first. The last lies 14 × 23 = 322 points below the top padding at normal font size; on a
 * shorter sheet the paper's hidden overflow cuts off the rest.
 */
const RULES = Array.from({ length: 14 }, (_, i) => i + 1);
/**
 * The most characters a field accepts.
 */
const LONGEST = 1200;

/** A sheet of paper, ruled for writing if wanted. */
export function Paper({ ruled, style, children }: { ruled?: boolean; style?: StyleProp<ViewStyle>; children?: ReactNode }) {
  // The caller's `style` comes last in the list and so wins over the sheet's own colours and
  // border. Sheen and rules lie in a layer behind the children that takes no touches.
  const theme = useTheme();
  const dark = theme.mode === 'dark';
  return (
    <View style={[styles.paper, dark ? styles.onDark : styles.onLight, { backgroundColor: theme.surface, borderColor: theme.line }, style]}>
      <View style={styles.behind}>
        <LinearGradient
          colors={[`rgba(255,255,255,${dark ? 0.05 : 0.85})`, 'rgba(255,255,255,0)']}
          start={{ x: 0, y: 0 }}
          end={{ x: 0.6, y: 1 }}
          style={StyleSheet.absoluteFill}
        />
        {ruled && <Rules />}
      </View>
      {children}
    </View>
  );
}

function Rules() {
  const { line } = useTheme();
  // Text grows with the system font size and its line height with it, so the rules must too: at a
  // scale of 1.5 they lie 34.5 apart.
  const pitch = PITCH * useFontScale();
  // `space.md` is also the top padding of the writing, so rule k falls at the lower edge of line
  // k. Changing one without the other puts the words off their lines.
  return RULES.map((k) => <View key={k} style={[styles.rule, { top: space.md + k * pitch, backgroundColor: line }]} />);
}

export type FieldProps = { label: string; value: string; onChange: (text: string) => void; placeholder?: string; min?: number };

/** A heading and ruled paper to write on. */
export function Field({ label, value, onChange, placeholder, min = 110 }: FieldProps) {
  // `box` goes on the outer view, so the label belongs to the measured area along with the input.
  // `field` is spread after the other props and would override any of the same name, but not
  // `style`, which follows it.
  const { box, field } = useRevealed();
  return (
    <View ref={box} style={styles.field}>
      <T variant="label" dim>
        {label}
      </T>
      <Paper ruled>
        <TextField
          label={label}
          multiline
          value={value}
          onChangeText={onChange}
          placeholder={placeholder}
          maxLength={LONGEST}
          {...field}
          style={[styles.writing, { minHeight: min }]}
        />
      </Paper>
    </View>
  );
}

/** What was written earlier, beside a bar. */
export function Quote({ label, color, children }: { label?: string; color?: string; children: ReactNode }) {
  const theme = useTheme();
  return (
    <View style={[styles.quote, { borderColor: color ?? theme.lineStrong }]}>
      {label && (
        <T variant="caption" faint>
          {label}
        </T>
      )}
      {children}
    </View>
  );
}

/**
 * Each text is its own key, so the items must differ from one another.
 */
export function Questions({ items, icon }: { items: readonly string[]; icon: string }) {
  const theme = useTheme();
  return (
    <View style={[styles.questions, { backgroundColor: theme.accentSoft }]}>
      {items.map((item) => (
        <View key={item} style={styles.question}>
          <Icon name={icon} size={18} color={theme.accent} />
          <T variant="caption" style={styles.grow}>
            {item}
          </T>
        </View>
      ))}
    </View>
  );
}

/** How far the record has come: `step` counts from 0. */
export function Progress({ step }: { step: number }) {
  const theme = useTheme();
  // The current step counts as covered: step 0 of seven fills 1/7, and step 6 fills the bar.
  const share = (step + 1) / STEPS.length;
  // Starts at the current share, so a draft reopened halfway shows its bar at once; only later
  // steps animate.
  const shown = useSharedValue(share);
  useEffect(() => {
    shown.value = withTiming(share, { duration: DUR.enter, easing: EASE_OUT });
  }, [shown, share]);
  // Scales a full-width bar, which leaves the layout alone. It grows from the left because of
  // `transformOrigin` in the styles; from the default centre it would spread both ways.
  const filled = useAnimatedStyle(() => ({ transform: [{ scaleX: shown.value }] }));
  // Hidden from screen readers; the heading gives the same progress in words.
  return (
    <View aria-hidden style={[styles.progress, { backgroundColor: theme.surface3 }]}>
      <Animated.View style={[styles.filled, { backgroundColor: theme.accent }, filled]} />
    </View>
  );
}

/** How strong the feeling was before the record and after it. */
export function MiniBars({ before, after }: { before: number; after: number }) {
  const { rose, teal } = useTheme();
  return (
    <View style={styles.bars}>
      <Bar label="Before" value={before} color={rose} />
      <Bar label="After" value={after} color={teal} />
    </View>
  );
}

function Bar({ label, value, color }: { label: string; value: number; color: string }) {
  const theme = useTheme();
  const scale = useFontScale();
  // Read out as one item, such as “Before 80”. A value of 0 still draws 3% of the track so that
  // the bar can be seen, while the number beside it stays 0. Label and number have fixed widths
  // that grow with the font, so the tracks of both bars begin and end at the same place.
  return (
    <View accessible accessibilityLabel={`${label} ${value}`} style={styles.barRow}>
      <T variant="caption" faint style={{ width: 44 * scale }}>
        {label}
      </T>
      <View style={[styles.barTrack, { backgroundColor: theme.surface3 }]}>
        <View style={[styles.bar, { width: `${Math.max(3, value)}%`, backgroundColor: color }]} />
      </View>
      <T variant="caption" dim style={[styles.barValue, { width: 28 * scale }]}>
        {value}
      </T>
    </View>
  );
}

/**
 * `lineHeight` in `writing` has to stay equal to `PITCH`, and its top padding to the `space.md`
 * used in `Rules`.
 */
const styles = StyleSheet.create({
  grow: { flex: 1 },
  paper: { borderWidth: StyleSheet.hairlineWidth, borderRadius: radius.md, overflow: 'hidden' },
  onLight: { boxShadow: '0 5px 10px rgba(0,0,0,0.1)' },
  onDark: { boxShadow: '0 5px 10px rgba(0,0,0,0.45)' },
  // In a browser, what is placed absolutely would cover the writing.
  behind: { ...StyleSheet.absoluteFill, zIndex: -1, pointerEvents: 'none' },
  rule: { position: 'absolute', left: space.md, right: space.md, height: StyleSheet.hairlineWidth },
  field: { gap: space.xs },
  writing: {
    padding: space.md,
    paddingVertical: space.md,
    fontFamily: HAND,
    lineHeight: PITCH,
    includeFontPadding: false,
    fieldSizing: 'content', // in a browser, where fields don't grow by themselves
  } as TextStyle,
  quote: { borderLeftWidth: 3, paddingLeft: space.md, gap: space.xxs },
  questions: { padding: space.md, borderRadius: radius.md, gap: space.sm },
  question: { flexDirection: 'row', gap: space.sm },
  progress: { height: 6, borderRadius: 3, overflow: 'hidden' },
  filled: { height: 6, borderRadius: 3, transformOrigin: 'left' },
  bars: { gap: space.xs },
  barRow: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  barTrack: { flex: 1, height: 8, borderRadius: 4, overflow: 'hidden' },
  bar: { height: 8, borderRadius: 4 },
  barValue: { fontFamily: fonts.bold, textAlign: 'right' },
});
