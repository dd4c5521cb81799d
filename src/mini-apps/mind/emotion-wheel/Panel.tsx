import { type ReactNode, useMemo } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { IN_DANGER, soundsLikeDanger } from '@/catalog';
import { Button, enterUp, radius, SkinContext, space, T, useTheme } from '@/kit';
import { readable } from '@/kit/look/skin';
import { useFontScale } from '@/platform/fontScale';
import { FAMILIES, nodeKey, pathOf, shade, tint, type WheelNode } from './feelings';
import type { RecentFeeling } from './saved';

type PanelProps = {
  height: number;
  compact: boolean;
  family?: number;
  selected?: WheelNode;
  recent: readonly RecentFeeling[];
  onLog: () => void;
};

/** What the wheel shows, in words. */
export function Panel({ height, compact, family, selected, recent, onLog }: PanelProps) {
  const theme = useTheme();
  return (
    <View
      accessibilityLiveRegion="polite"
      style={[styles.card, { height: height - space.md, backgroundColor: theme.surface, borderColor: theme.line }]}
    >
      {selected ? (
        <Slice key={nodeKey(selected)} node={selected} compact={compact} onLog={onLog} />
      ) : family === undefined ? (
        <Intro recent={recent.slice(0, compact ? 3 : 4)} />
      ) : (
        <Family key={family} family={family} compact={compact} />
      )}
    </View>
  );
}

/** Words scroll where letters are too large for their place: none of them may be cut off. */
const Side = ({ children, below, middle }: { children: ReactNode; below?: ReactNode; middle?: boolean }) => (
  <Animated.View entering={enterUp()} style={styles.view}>
    <ScrollView showsVerticalScrollIndicator={false} style={styles.words} contentContainerStyle={[styles.lines, middle && styles.middle]}>
      {children}
    </ScrollView>
    {below}
  </Animated.View>
);

function Intro({ recent }: { recent: readonly RecentFeeling[] }) {
  const row = 18 * useFontScale() + 2 * CHIP_PADDING;
  const chips = recent.length > 0 && (
    <View style={[styles.chips, { maxHeight: row }]}>
      {recent.map(({ name, family, at }) => (
        <View key={at} style={[styles.chip, { backgroundColor: tint(FAMILIES[family].color, 0.45) }]}>
          <T variant="caption" color={INK} numberOfLines={1}>
            {name}
          </T>
        </View>
      ))}
    </View>
  );
  return (
    <Side below={chips} middle={!chips}>
      <T variant="title" accessibilityRole="header">
        How are you feeling?
      </T>
      <T dim>Spin the wheel and tap the feeling that comes closest. Each tap zooms in to more precise words.</T>
    </Side>
  );
}

function Family({ family, compact }: { family: number; compact: boolean }) {
  const { name, color, desc } = FAMILIES[family];
  return (
    <Side>
      <Name color={color} name={name} />
      <T size={compact ? SMALLER : undefined}>{desc}</T>
      <T variant="caption" faint>
        Tap the word that fits best. Drag up or down to visit neighbouring feelings.
      </T>
    </Side>
  );
}

/** For the longest descriptions, where there is little room. */
const SMALLER = 14;
const MORE = 'Tap the outer ring for a more precise word.';

function Slice({ node, compact, onLog }: { node: WheelNode; compact: boolean; onLog: () => void }) {
  const theme = useTheme();
  const { color, helps } = FAMILIES[node.family];
  const above = pathOf(node).slice(0, -1).join('  ›  ') || 'Core feeling';
  const danger = soundsLikeDanger(node.name);
  const advice = [helps, MORE, undefined][node.ring];
  const dark = theme.mode === 'dark';
  const onColor = useMemo(() => ({ ...theme, onAccent: dark ? INK : '#FFFFFF' }), [theme, dark]);
  const button = (
    <SkinContext value={onColor}>
      <Button
        label="This is how I feel"
        icon="heart-plus-outline"
        full
        color={dark ? color : readable(shade(color, 0.35), '#FFFFFF')}
        onPress={onLog}
      />
    </SkinContext>
  );
  return (
    <Side below={button}>
      <Name color={color} above={above} name={node.name} />
      {!(compact && danger) && <T size={compact && node.ring === 0 ? SMALLER : undefined}>{node.desc}</T>}
      {danger && <T size={SMALLER}>{IN_DANGER}</T>}
      {!compact && !danger && advice && (
        <T variant="caption" faint>
          {advice}
        </T>
      )}
    </Side>
  );
}

const Name = ({ color, above, name }: { color: string; above?: string; name: string }) => (
  <View style={styles.name}>
    <View style={[styles.swatch, { backgroundColor: color }]} />
    <View style={styles.words}>
      {above && (
        <T variant="label" faint>
          {above}
        </T>
      )}
      <T variant="title" accessibilityRole="header">
        {name}
      </T>
    </View>
  </View>
);

const INK = '#2A2420';
const CHIP_PADDING = 5;

const styles = StyleSheet.create({
  card: {
    marginHorizontal: space.lg,
    padding: space.lg,
    paddingTop: space.md,
    borderRadius: radius.lg,
    borderWidth: StyleSheet.hairlineWidth,
    boxShadow: '0 6px 18px rgba(40,26,12,0.12)',
  },
  view: { flex: 1, gap: space.sm },
  words: { flex: 1 },
  lines: { gap: space.sm },
  middle: { flexGrow: 1, justifyContent: 'center' },
  name: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  swatch: { width: 14, height: 40, borderRadius: 7 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm, overflow: 'hidden' }, // those that don't fit stand below, unseen
  chip: { paddingHorizontal: space.md, paddingVertical: CHIP_PADDING, borderRadius: radius.pill },
});
