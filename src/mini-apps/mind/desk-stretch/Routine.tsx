/*
 * Shows a routine while it runs: the seconds left in a ring, the words for the present move, what
 * comes next, and the buttons. All parts read the same `Stretch`, spread into them as props, and
 * keep no state of their own. `sequence.i` picks the step for the instruction and for the line
 * below it, while the buttons only call `sequence.prev`, `toggle` and `next`.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { IconButton, space, T, useTheme } from '@/kit';
import { useLargeText } from '@/kit/controls/T';
import { bottomRoom } from '@/kit/frame/insets';
import { counted } from '@/kit/numbers/counted';
import { useUnhurriedPress } from '@/kit/touch/unhurried';
import { useFontScale } from '@/platform/fontScale';
import { CrossFade } from '../guidance';
import { Ring } from '../Ring';
import type { Stretch } from './useStretch';

const RING = ['#8DBF94', '#5E8E8C', '#C9A465', '#8DBF94'];
/**
 * Room is kept for this many lines even when a cue is shorter, so what stands below does not jump
 * from cue to cue. With large text a cue may run on past them.
 */
const CUE_LINES = 2;

/** The stretch of the moment in words, and how long it still takes. */
export function Routine(stretch: Stretch) {
  const { bottom } = useSafeAreaInsets();
  return (
    <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={[styles.column, { paddingBottom: bottomRoom(bottom) }]}>
      <View style={styles.above} />
      <View style={styles.row}>
        <Countdown {...stretch} />
        <Instruction {...stretch} />
      </View>
      <View style={styles.below} />
      <T variant="caption" faint center>
        {nextOf(stretch)}
      </T>
      <Controls {...stretch} />
    </ScrollView>
  );
}

/**
 * Up to a font scale of 1.3 the number has size 20, and beyond that it shrinks as the scale grows.
 * At 2.6 it is 10, so size times scale stays at 26 in a ring of 86.
 */
function Countdown({ sequence, secondsLeft }: Stretch) {
  const { surface3 } = useTheme();
  return (
    <Ring size={86} stroke={7} progress={sequence.progress} colors={RING} track={surface3} glow={false}>
      <T
        variant="title"
        size={20 / Math.max(1, useFontScale() / 1.3)}
        accessibilityRole="timer"
        accessibilityLabel={`${counted(secondsLeft, 'second')} left`}
      >
        {secondsLeft}
      </T>
    </Ring>
  );
}

/**
 * `cue` is a place in the `cues` of the present move. The step goes into the `line` of `CrossFade`
 * as well, because cue 0 of the next step has other words under the same number.
 */
function Instruction({ steps, sequence: { i }, cue }: Stretch) {
  const { name, area, cues } = steps[i].move;
  const large = useLargeText();
  return (
    <View accessibilityLiveRegion="polite" style={styles.words}>
      <T variant="label" faint>
        {area}
      </T>
      <T variant="title" numberOfLines={1} adjustsFontSizeToFit>
        {name}
      </T>
      <View style={{ minHeight: 22 * CUE_LINES * useFontScale() }}>
        <CrossFade line={`${i} ${cue}`} inMs={260} outMs={160}>
          <T dim numberOfLines={large ? undefined : CUE_LINES}>
            {cues[cue]}
          </T>
        </CrossFade>
      </View>
    </View>
  );
}

function nextOf({ steps, sequence: { i, finished } }: Stretch) {
  // Asked first: with `i` still on the last step, the answer would otherwise be that the last one
  // is yet to be done.
  if (finished) return 'All done. Take a breath before you get back to it.';
  const next = steps[i + 1]?.move;
  if (!next) return 'Last one. Nearly there.';
  // Both sides of a move are steps of their own that share one move object, which is why comparing
  // by identity finds the other side.
  return `Next: ${next.name}${next === steps[i].move ? ' (other side)' : ''}`;
}

function Controls({ sequence }: Stretch) {
  const { accent, accentSoft, textDim } = useTheme();
  const unhurried = useUnhurriedPress();
  const [icon, label] = sequence.running ? ['pause', 'Pause'] : ['play', 'Resume'];
  const skip = { size: 52, color: textDim };
  // Only the way back has an end. Next stays enabled on the last step, where it finishes the
  // routine.
  return (
    <View style={styles.controls}>
      <IconButton icon="skip-previous" label="Previous stretch" disabled={sequence.i === 0} onPress={sequence.prev} {...skip} />
      <IconButton icon={icon} label={label} size={68} bg={accentSoft} color={accent} onPress={unhurried(sequence.toggle)} />
      <IconButton icon="skip-next" label="Next stretch" onPress={unhurried(sequence.next)} {...skip} />
    </View>
  );
}

/**
 * `above` and `below` share the spare height one to two, so the row sits above the middle. When
 * the content is higher than the screen, both shrink to nothing and the column scrolls.
 */
const styles = StyleSheet.create({
  column: { flexGrow: 1, gap: space.sm, paddingHorizontal: space.lg },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.lg },
  words: { flex: 1 },
  above: { flex: 1 },
  below: { flex: 2 },
  controls: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.xl },
});
