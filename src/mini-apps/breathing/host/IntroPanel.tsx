import { type ReactNode, useEffect } from 'react';
import { type LayoutChangeEvent, ScrollView, StyleSheet, View } from 'react-native';
import Animated, { FadeOutDown, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Button, DUR, EASE_DRAWER, EASE_OUT, Icon, radius, space, T, useArea, useTheme } from '@/kit';
import { Choice } from '@/kit/controls/settings';
import { bottomRoom } from '@/kit/frame/insets';
import { counted } from '@/kit/numbers/counted';
import { useUnhurried } from '@/kit/touch/unhurried';
import type { BreathLength, BreathStep } from '../breath/plan';
import { PatternLine, ToggleChip } from './controls';
import type { BreathPrefs, ChangePrefs } from './prefs';
import { minutesLabel } from './streak';

const RISE = 24;

type PanelProps = { maxHeight: number; onLayout: (event: LayoutChangeEvent) => void; children: ReactNode };

/** The sheet at the foot of the scene. */
export function Panel({ maxHeight, onLayout, children }: PanelProps) {
  const theme = useTheme();
  const pointerEvents = useUnhurried();
  const open = useSharedValue(0);
  useEffect(() => {
    open.value = withTiming(1, { duration: DUR.sheet, easing: EASE_DRAWER });
  }, [open]);
  const risen = useAnimatedStyle(() => ({ opacity: open.value, transform: [{ translateY: RISE * (1 - open.value) }] }));
  return (
    <Animated.View
      exiting={FadeOutDown.duration(DUR.exit).easing(EASE_OUT)}
      onLayout={onLayout}
      style={[styles.place, { maxHeight, pointerEvents }]}
    >
      <Animated.View style={[styles.panel, { backgroundColor: theme.surface, borderColor: theme.line }, risen]}>{children}</Animated.View>
    </Animated.View>
  );
}

/** A word of caution. */
export function Note({ text }: { text: string }) {
  const theme = useTheme();
  return (
    <View style={styles.note}>
      <Icon name="information-outline" size={16} color={theme.textDim} style={styles.noteIcon} />
      <T variant="caption" dim style={styles.noteText}>
        {text}
      </T>
    </View>
  );
}

type IntroProps = {
  heading: string;
  about: string;
  note?: string;
  /** The pattern in a line. */
  phases: readonly BreathStep[];
  lengths: readonly number[];
  length: BreathLength;
  prefs: BreathPrefs;
  change: ChangePrefs;
  onBegin: () => void;
  onHeight: (height: number) => void;
  /** The pattern's own options. */
  children?: ReactNode;
};

export function IntroPanel({ heading, about, note, phases, lengths, length, prefs, change, onBegin, onHeight, children }: IntroProps) {
  const theme = useTheme();
  const { bottom } = useSafeAreaInsets();
  const { height } = useArea();
  return (
    <Panel maxHeight={0.74 * height} onLayout={(event) => onHeight(event.nativeEvent.layout.height)}>
      <ScrollView bounces={false} showsVerticalScrollIndicator={false} style={styles.options} contentContainerStyle={styles.content}>
        <View style={styles.heading}>
          <T variant="title" accessibilityRole="header" style={styles.title}>
            {heading}
          </T>
          {!!prefs.lastMs && (
            <T variant="caption" faint>
              {`Last: ${minutesLabel(prefs.lastMs)} min`}
            </T>
          )}
        </View>
        <T dim>{about}</T>
        <PatternLine phases={phases} />
        {note && <Note text={note} />}
        {children}
        <Choice
          label={length.unit === 'rounds' ? 'Rounds' : 'Length'}
          options={lengths.map((value) => ({ value, label: lengthLabel({ unit: length.unit, value }) }))}
          value={length.value}
          onChange={(len) => change({ len })}
        />
        <View style={styles.toggles}>
          <ToggleChip icon="volume-high" offIcon="volume-off" label="Cues" value={prefs.sound} onChange={(sound) => change({ sound })} />
          <ToggleChip
            icon="vibrate"
            offIcon="vibrate-off"
            label="Haptics"
            value={prefs.haptics}
            onChange={(haptics) => change({ haptics })}
          />
          <ToggleChip
            icon="music-note"
            offIcon="music-note-off"
            label="Sound"
            value={prefs.ambient}
            onChange={(ambient) => change({ ambient })}
          />
        </View>
      </ScrollView>
      <View style={[styles.foot, { paddingBottom: bottomRoom(bottom) + 12, borderColor: theme.line }]}>
        <Button label="Begin" icon="play" size="lg" full onPress={onBegin} />
      </View>
    </Panel>
  );
}

function lengthLabel({ unit, value }: BreathLength) {
  if (unit === 'min') return `${value} min`;
  return counted(value, 'round');
}

const styles = StyleSheet.create({
  place: { position: 'absolute', left: 0, right: 0, bottom: 0 },
  panel: {
    flexShrink: 1,
    borderTopLeftRadius: radius.lg,
    borderTopRightRadius: radius.lg,
    borderWidth: StyleSheet.hairlineWidth,
    borderBottomWidth: 0,
    overflow: 'hidden',
  },
  options: { flexGrow: 0, flexShrink: 1 },
  content: { padding: space.xl, paddingBottom: space.md, gap: space.md },
  // In sight however many options there are: they scroll above it.
  foot: { paddingHorizontal: space.xl, paddingTop: space.md, borderTopWidth: StyleSheet.hairlineWidth },
  heading: { flexDirection: 'row', alignItems: 'baseline', gap: space.md },
  title: { flex: 1 },
  toggles: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.lg },
  note: { flexDirection: 'row', alignItems: 'flex-start', gap: space.sm },
  noteIcon: { marginTop: 1 },
  noteText: { flex: 1 },
});
