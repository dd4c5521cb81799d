/*
 * Draws the thinking traps as checkbox rows, each with an example that unfolds beneath it. Ticks
 * live in the draft as a list of names, while the open example is a single name held by the
 * caller, so at most one row is open and opening another closes it. A trap's name is at once the
 * list key, the stored value and what the open row is compared by, so names in `DISTORTIONS` must
 * be unique. Rows keep no state: they report presses upward and are drawn again from new props.
 */
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { fadeIn, fonts, haptics, Icon, IconButton, playSound, radius, space, stagger, T, Tap, useTheme } from '@/kit';
import { DISTORTIONS, type Distortion } from './data';
import { toggled } from './draft';
import type { StepProps } from './steps';

/** Twelve thinking traps to tick, each with an example to look at. */
export function Traps({ draft, change, example, showExample }: StepProps) {
  const ticked = draft.distortions;
  const toggle = (name: string) => {
    // Read before the change takes effect: a name that is still in the list is about to be
    // unticked, so 'tick' sounds on removal and 'pop-soft' on adding.
    playSound(ticked.includes(name) ? 'tick' : 'pop-soft', { volume: 0.35 });
    haptics.light();
    // Works from the latest draft, not the rendered one, so two quick taps on different rows both
    // count.
    change((latest) => ({ ...latest, distortions: toggled(latest.distortions, name) }));
  };
  return (
    <View style={styles.list}>
      {DISTORTIONS.map((trap, i) => (
        <Animated.View key={trap.name} entering={stagger(i)}>
          <TrapRow
            trap={trap}
            ticked={ticked.includes(trap.name)}
            open={example === trap.name}
            onToggle={() => toggle(trap.name)}
            onExample={() => showExample(example === trap.name ? undefined : trap.name)}
          />
        </Animated.View>
      ))}
      <T variant="caption" faint center accessibilityLiveRegion="polite">
        {ticked.length > 0 ? `${ticked.length} selected` : 'None fit? That is fine — skip ahead.'}
      </T>
    </View>
  );
}

type RowProps = { trap: Distortion; ticked: boolean; open: boolean; onToggle: () => void; onExample: () => void };

/**
 * Two press targets side by side: the wide one ticks, the small button opens the example. The
 * caution shows in either state, so someone who ticks without opening the example still reads it.
 */
function TrapRow({ trap, ticked, open, onToggle, onExample }: RowProps) {
  const theme = useTheme();
  const { name, what, icon } = trap;
  // Only colours differ between the two states. The border is 1 wide in both, so ticking doesn't
  // shift the layout.
  const row = ticked
    ? { backgroundColor: theme.accentSoft, borderColor: theme.accent }
    : { backgroundColor: theme.surface, borderColor: theme.line };
  return (
    <View style={[styles.row, row]}>
      <View style={styles.main}>
        <Tap
          haptic={false}
          onPress={onToggle}
          accessibilityRole="checkbox"
          accessibilityLabel={`${name}. ${what}`}
          accessibilityState={{ checked: ticked }}
          style={styles.tick}
        >
          <View style={[styles.well, ticked && { backgroundColor: theme.fill }]}>
            <Icon name={ticked ? 'check' : icon} size={20} color={ticked ? theme.onAccent : theme.textDim} />
          </View>
          <View style={styles.words}>
            <T variant="bodyStrong">{name}</T>
            <T variant="caption" dim>
              {what}
            </T>
          </View>
        </Tap>
        <IconButton
          icon={open ? 'chevron-up' : 'information-outline'}
          label={open ? 'Hide example' : `Example of ${name}`}
          color={theme.textDim}
          onPress={onExample}
        />
      </View>
      {open && <Example {...trap} />}
      {(open || ticked) && trap.caution && (
        <T variant="caption" style={styles.caution}>
          {trap.caution}
        </T>
      )}
    </View>
  );
}

/**
 * Mounted only while its row is open, so the fade runs at each opening.
 */
function Example({ example, ask }: Distortion) {
  const { accent } = useTheme();
  return (
    <Animated.View entering={fadeIn()} accessibilityLiveRegion="polite" style={styles.example}>
      <T size={14} style={styles.saying}>
        {example}
      </T>
      <T variant="caption" color={accent}>
        Ask yourself: {ask}
      </T>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  list: { gap: space.sm },
  row: { borderWidth: 1, borderRadius: radius.md },
  main: { flexDirection: 'row', alignItems: 'center', paddingRight: space.xs },
  tick: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: space.md, padding: space.md, paddingRight: space.xs },
  well: { width: 40, height: 40, borderRadius: radius.pill, alignItems: 'center', justifyContent: 'center' },
  words: { flex: 1 },
  example: { gap: space.xs, paddingHorizontal: space.md, paddingBottom: space.md, paddingLeft: 64 },
  caution: { paddingHorizontal: space.md, paddingBottom: space.md, paddingLeft: 64, fontFamily: fonts.semibold },
  saying: { fontFamily: fonts.displayItalic },
});
