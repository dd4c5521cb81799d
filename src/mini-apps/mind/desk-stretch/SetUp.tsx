/*
 * Lets the user pick a program and a length, lists the moves of that choice and starts the
 * routine. The choice itself lives in the `Stretch` that comes in as props: chips and segments
 * report a change through `choose`, a tapped row through `show`, and the new values come back with
 * the next render. The time on the card is taken from `sequence.total`, while each row works out
 * its own seconds from its move and the length.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button, Chip, enterUp, formatTime, Icon, radius, Segmented, space, stagger, T, Tap, useScreenBottomPad, useTheme } from '@/kit';
import { useUnhurriedPress } from '@/kit/touch/unhurried';
import { LENGTHS, type LengthKey, moveOf, PROGRAMS, type ProgramKey, type StretchMove, secondsOf } from './programs';
import type { Stretch } from './useStretch';

/**
 * `Object.keys` is typed as plain strings, hence the cast. The chips stand in the order of these
 * keys.
 */
const PROGRAM_KEYS = Object.keys(PROGRAMS) as ProgramKey[];
const LENGTH_OPTIONS = (Object.keys(LENGTHS) as LengthKey[]).map((value) => ({ value, label: LENGTHS[value].label }));

/** Which routine it shall be, and what is in it. */
export function SetUp(stretch: Stretch) {
  const { program, length, preview, show } = stretch;
  const paddingBottom = useScreenBottomPad();
  // `secondsOf` counts one side, so a sided move is doubled: 15 seconds a side are listed as 30s.
  // The highlighted row is found by identity, which works only while `moveOf` gives the same
  // object for an id each time and `preview` holds that very object.
  return (
    <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={[styles.list, { paddingBottom }]}>
      <Choice {...stretch} />
      <T variant="label" faint style={styles.hint}>
        Tap a stretch to preview it
      </T>
      {PROGRAMS[program].ids.map(moveOf).map((move, i) => (
        <Animated.View key={move.id} entering={stagger(i)}>
          <Move move={move} seconds={secondsOf(move, length) * (move.sided ? 2 : 1)} shown={move === preview} onPress={() => show(move)} />
        </Animated.View>
      ))}
    </ScrollView>
  );
}

/**
 * `total` is in milliseconds. The large number is rounded to whole minutes, so 260 000 shows as 4
 * and 270 000 as 5, and the caption beside it gives the finer time. Each call of `choose` names
 * only the field that changes.
 */
function Choice({ program, length, sequence: { total }, choose, start }: Stretch) {
  const { surface, line } = useTheme();
  const unhurried = useUnhurriedPress();
  const { label, ids } = PROGRAMS[program];
  return (
    <Animated.View entering={enterUp()} style={[styles.card, { backgroundColor: surface, borderColor: line }]}>
      <View style={styles.row}>
        <View style={styles.grow}>
          <T variant="title">{label}</T>
          <T variant="caption" dim>{`${ids.length} stretches · ${formatTime(total)}`}</T>
        </View>
        <View style={styles.minutes}>
          <T variant="heading">{Math.round(total / 60_000)}</T>
          <T variant="label" faint>
            min
          </T>
        </View>
      </View>
      <View style={styles.chips}>
        {PROGRAM_KEYS.map((key) => (
          <Chip key={key} label={PROGRAMS[key].label} selected={key === program} onPress={() => choose({ program: key })} />
        ))}
      </View>
      <Segmented options={LENGTH_OPTIONS} value={length} onChange={(length) => choose({ length })} />
      <Button label="Start stretching" icon="play" size="lg" full onPress={unhurried(start)} />
    </Animated.View>
  );
}

/**
 * `seconds` already includes both sides, and `shown` means that this move is the one in the
 * preview.
 */
type MoveProps = { move: StretchMove; seconds: number; shown: boolean; onPress: () => void };

/**
 * Fill and border colour change together with `accessibilityState`, so the selection can be heard
 * as well as seen.
 */
function Move({ move: { name, area, icon, sided }, seconds, shown, onPress }: MoveProps) {
  const { accent, accentSoft, surface, line, textDim } = useTheme();
  return (
    <Tap
      haptic={false}
      onPress={onPress}
      accessibilityRole="button"
      accessibilityLabel={`Preview ${name}`}
      accessibilityState={{ selected: shown }}
      style={[
        styles.row,
        styles.move,
        shown ? { backgroundColor: accentSoft, borderColor: accent } : { backgroundColor: surface, borderColor: line },
      ]}
    >
      <Icon name={icon} size={20} color={shown ? accent : textDim} />
      <View style={styles.grow}>
        <T variant="bodyStrong">{name}</T>
        <T variant="caption" faint>
          {sided ? `${area} · both sides` : area}
        </T>
      </View>
      <T variant="caption" dim>{`${seconds}s`}</T>
    </Tap>
  );
}

/**
 * A `move` has its border whether it is selected or not; only the colour changes, so a tap does
 * not shift the row. The `grow` column takes the spare width and pushes minutes and seconds to the
 * right edge.
 */
const styles = StyleSheet.create({
  list: { gap: space.sm, paddingHorizontal: space.lg },
  card: { gap: space.md, padding: space.lg, borderRadius: radius.lg, borderWidth: StyleSheet.hairlineWidth },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  grow: { flex: 1 },
  minutes: { alignItems: 'center' },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  hint: { marginTop: space.sm, marginLeft: space.xs },
  move: { minHeight: 60, paddingHorizontal: space.lg, paddingVertical: space.sm, borderRadius: radius.md, borderWidth: 1 },
});
