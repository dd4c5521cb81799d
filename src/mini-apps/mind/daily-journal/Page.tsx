import { memo, useEffect, useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { enterUp, fadeOut, fonts, radius, space, T, useArea, useTheme } from '@/kit';
import { steadied } from '@/kit/canvas/SteadyArea';
import { TextField } from '@/kit/controls/TextField';
import type { Brief } from '../useBriefly';
import type { DailyJournalState } from './draft';
import { scrolledBy } from './field';
import { CORNER, PAPERS, Paper } from './Paper';

const LETTERING = { serif: 'Fraunces_500Medium', sans: fonts.body };
/** Above the first line of writing. Scrolled writing ends at the rule there, below the holes. */
const HEAD = 30;

const lineHeight = (size: number) => Math.round(1.75 * size);

export type PageProps = {
  page: DailyJournalState;
  placeholder: string;
  /** Of selected text; the theme's accent without one. */
  color?: string;
  onWrite: (text: string) => void;
  onFocus: () => void;
  onBlur: () => void;
  toast?: Brief<string>;
};

/** The sheet that is written on. Its lines go with the writing. */
export function Page({ page, placeholder, color, onWrite, onFocus, onBlur, toast }: PageProps) {
  const { accent } = useTheme();
  const { paper: kind, font, size, draft } = page;
  const paper = PAPERS[kind];
  const [sheet, setSheet] = useState({ width: 0, height: 0 });
  // A keyboard crops the paper: painted anew for each height, it would lag behind the page.
  const measure = ({ nativeEvent: { layout } }: LayoutChangeEvent) =>
    setSheet((held) => steadied(held, { width: layout.width, height: layout.height }));
  const offset = useSharedValue(0);
  const lettering = { fontFamily: LETTERING[font], fontSize: size, lineHeight: lineHeight(size), includeFontPadding: false };
  const [pitch, setPitch] = useState(lineHeight(size));
  const lift = RULE_LIFT * pitch;
  const blank = draft === '';
  useEffect(() => {
    if (blank) offset.value = 0; // a phone need not say so when a saved page is taken away
  }, [blank, offset]);
  return (
    <View onLayout={measure} style={[styles.sheet, { backgroundColor: paper.bg[1] }]}>
      {sheet.width > 0 && <Paper w={sheet.width} h={sheet.height} paper={paper} />}
      <Ruler lettering={lettering} onPitch={setPitch} />
      {paper.ruled && <Rules {...{ pitch, offset }} lift={lift} color={paper.line} height={sheet.height} />}
      <TextField
        label="Journal entry"
        multiline
        value={draft}
        onChangeText={onWrite}
        placeholder={placeholder}
        placeholderTextColor={paper.faint}
        selectionColor={color ?? accent}
        onFocus={onFocus}
        onBlur={onBlur}
        onScroll={(event) => {
          offset.value = scrolledBy(event);
        }}
        style={[
          styles.writing,
          lettering,
          { marginTop: HEAD - lift, paddingTop: lift, paddingLeft: paper.ruled ? 52 : 22, color: paper.ink },
        ]}
      />
      {toast && <Toast key={toast.key}>{toast.value}</Toast>}
    </View>
  );
}

const LINES = 20;

/**
 * Measures how far apart lines of this lettering stand. Phones round each line to whole pixels and enlarge text in their own way:
 * after a page of it, computed lines would run through the words.
 */
function Ruler({ lettering, onPitch }: { lettering: object; onPitch: (pitch: number) => void }) {
  return (
    <T
      aria-hidden
      importantForAccessibility="no"
      onLayout={({ nativeEvent }) => onPitch(nativeEvent.layout.height / LINES)}
      style={[lettering, styles.ruler]}
    >
      {Array(LINES).fill('x').join('\n')}
    </T>
  );
}

/** From the foot of a line of writing up to its rule, in lines: the letters stand on it, and only a "g" reaches below. */
const RULE_LIFT = 0.2;

type RulesProps = { pitch: number; lift: number; color: string; height: number; offset: SharedValue<number> };

const Rules = memo(function Rules({ pitch, lift, color, height, offset }: RulesProps) {
  const { height: room } = useArea();
  const shift = useAnimatedStyle(() => ({ transform: [{ translateY: -(((offset.value % pitch) + pitch) % pitch) }] }));
  const rows = Math.ceil(Math.max(height, room) / pitch) + 2;
  return (
    <View aria-hidden style={[styles.rules, { top: HEAD - lift - 1, borderColor: color }]}>
      <Animated.View style={shift}>
        {Array.from({ length: rows }, (_, i) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: rules are all alike
          <View key={i} style={{ height: pitch, borderBottomWidth: 1, borderColor: color }} />
        ))}
      </Animated.View>
    </View>
  );
});

function Toast({ children }: { children: string }) {
  const theme = useTheme();
  return (
    <Animated.View
      entering={enterUp()}
      exiting={fadeOut()}
      accessibilityLiveRegion="polite"
      style={[styles.toast, { backgroundColor: theme.surface, borderColor: theme.line }]}
    >
      <T variant="caption" dim>
        {children}
      </T>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  sheet: { flex: 1, borderRadius: CORNER, overflow: 'hidden', boxShadow: '2px 4px 10px rgba(58,42,16,0.35)' },
  ruler: { position: 'absolute', opacity: 0, zIndex: -1, pointerEvents: 'none' },
  // In a browser, what is placed absolutely would cover the writing.
  rules: { position: 'absolute', left: 0, right: 0, bottom: 0, borderTopWidth: 1, overflow: 'hidden', zIndex: -1, pointerEvents: 'none' },
  writing: { flex: 1, paddingRight: 18, paddingBottom: 24 },
  toast: {
    position: 'absolute',
    bottom: space.md,
    alignSelf: 'center',
    paddingVertical: space.sm,
    paddingHorizontal: space.lg,
    borderWidth: StyleSheet.hairlineWidth,
    borderRadius: radius.pill,
    pointerEvents: 'none',
  },
});
