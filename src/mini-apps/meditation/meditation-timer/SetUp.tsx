/*
 * Lets the user set the length of the next sit and shows its sound settings in short. The wheel
 * and the preset chips share one value: both show `minutes` and report through `onMinutes`, so a
 * tapped chip also moves the wheel once the parent passes the new value back. The summary only
 * reads `record`; a tap on it calls `onBells`.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { DUR, fadeIn, fadeOut, Icon, radius, space, T, Tap, useTheme } from '@/kit';
import { useLargeText } from '@/kit/controls/T';
import { AMBIENT_LABEL, SelectChip } from '../guided/controls';
import { BELLS, PRESETS, RANGE } from './data';
import type { TimerRecord } from './record';
import { ON_ORB } from './TimerArt';
import { Wheel } from './Wheel';

type SetUpProps = {
  record: TimerRecord;
  /**
   * The length shown comes from here, not from `record`, which serves the summary alone.
   */
  minutes: number;
  wheelHeight: number;
  /**
   * Called at once by a chip, but by the wheel only when it has come to rest.
   */
  onMinutes: (minutes: number) => void;
  onBells: () => void;
};

/** How long the next sit shall be, and what it will sound like. */
export function SetUp({ record, minutes, wheelHeight, onMinutes, onBells }: SetUpProps) {
  const theme = useTheme();
  return (
    <Animated.View entering={fadeIn(DUR.enter)} exiting={fadeOut()} style={styles.panel}>
      <Wheel {...RANGE} value={minutes} onChange={onMinutes} height={wheelHeight} color={theme.text} chosenColor={ON_ORB} />
      <T variant="label" dim center>
        minutes
      </T>
      <ScrollView horizontal showsHorizontalScrollIndicator={false} style={styles.presets} contentContainerStyle={styles.presetRow}>
        {PRESETS.map((preset) => (
          <SelectChip
            key={preset}
            label={`${preset} min`}
            selected={preset === minutes}
            onPress={() => onMinutes(preset)}
            style={preset !== minutes && { backgroundColor: `${theme.surface}B3` }} // the reeds behind them would cross the words
          />
        ))}
      </ScrollView>
      <Summary record={record} onPress={onBells} />
    </Animated.View>
  );
}

/**
 * Puts the settings into two lines. A gong at the start, an interval of 5 and a closing bell with
 * `triple` give 'Gong · every 5 min · 3× at end'.
 */
function Summary({ record, onPress }: { record: TimerRecord; onPress: () => void }) {
  const theme = useTheme();
  const { start, interval, end, triple, bed, warm } = record;
  // A `start` of null finds the entry labelled 'None'; the fallback gives the same word for an id
  // that is not in `BELLS`.
  const opening = BELLS.find(({ id }) => id === start)?.label ?? 'None';
  const between = interval ? `every ${interval} min` : 'no interval bells';
  // `triple` has a say only if there is a closing bell; without one the text is 'silent end'
  // either way.
  const closing = end ? `${triple ? '3×' : '1×'} at end` : 'silent end';
  // Both no `bed` and one without a label read as 'Silence', so the line never shows a bare id or
  // 'undefined'.
  const ambience = bed ? (AMBIENT_LABEL[bed] ?? 'Silence') : 'Silence';
  return (
    <Tap
      onPress={onPress}
      accessibilityRole="button"
      accessibilityLabel="Bells, warm-up and sound settings"
      style={[styles.summary, { backgroundColor: `${theme.surface}B3`, borderColor: theme.line }]}
    >
      <View style={styles.lines}>
        <Line icon="bell-outline" text={`${opening} · ${between} · ${closing}`} />
        <Line icon={bed ? 'music-note-outline' : 'volume-off'} text={`${ambience} · ${warm ? `${warm}s warm-up` : 'no warm-up'}`} />
      </View>
      <Icon name="chevron-right" size={20} color={theme.textFaint} />
    </Tap>
  );
}

/**
 * With large text the limit of one line is lifted and the words wrap, as they would otherwise be
 * cut off early.
 */
function Line({ icon, text }: { icon: string; text: string }) {
  const theme = useTheme();
  const large = useLargeText();
  return (
    <View style={styles.line}>
      <Icon name={icon} size={18} color={theme.accent} />
      <T variant="caption" numberOfLines={large ? undefined : 1} style={styles.words}>
        {text}
      </T>
    </View>
  );
}

/**
 * `flexGrow` on `presetRow` lets its content fill the width, so chips that fit are centred, and a
 * longer row still scrolls. The auto margin on `presets` takes up the spare height and pushes the
 * chips and the summary to the bottom.
 */
const styles = StyleSheet.create({
  panel: { ...StyleSheet.absoluteFill, paddingVertical: space.md, gap: space.md },
  presets: { flexGrow: 0, marginTop: 'auto' }, // at the shore: the wheel and the lake have their room
  presetRow: { flexGrow: 1, justifyContent: 'center', gap: space.sm, paddingHorizontal: space.xl },
  summary: {
    minHeight: 44,
    marginHorizontal: space.lg,
    padding: space.md,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    borderRadius: radius.md,
    borderWidth: StyleSheet.hairlineWidth,
  },
  lines: { flex: 1, gap: space.sm },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  words: { flex: 1 },
});
