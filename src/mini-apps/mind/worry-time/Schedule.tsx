/*
 * Shows on a pinned card when worry time is, how long it is until it starts or ends, and the
 * button that begins a review. Everything is derived from the `WorryTime` object at each render,
 * so the wait is as fresh as its `now`. The window's state picks the words and colours, but
 * doesn't decide whether a review may start.
 */
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button, enterUp, Icon, space, T } from '@/kit';
import { Pulse } from './Pulse';
import { CLAY, Paper } from './paper';
import type { WorryTime } from './useWorryTime';
import { clock, until } from './window';

const CARDS = { open: ['#FCE5CE', '#F1C6A0'], shut: ['#FBF1DD', '#EEDAB6'] } as const;
/**
 * The card's papers are the same in light and dark mode, so this colour doesn't follow the theme
 * either.
 */
const WARM = '#74462B';

/**
 * `doneToday` matters only once the window has moved on to tomorrow.
 */
const labelOf = ({ window, doneToday }: WorryTime) =>
  ({ now: 'It’s worry time now', later: 'Today’s worry time', tomorrow: doneToday ? 'Done for today' : 'Next worry time' })[window.state];

/**
 * An open window counts down to its end, the others to their start. For tomorrow, `start` must
 * already be that of the next day, or the wait would be negative.
 */
function waitOf({ window: { state, start, end }, now }: WorryTime) {
  if (state === 'now') return `Window ends in ${until(end - now)}`;
  return `${state === 'later' ? 'In' : 'Tomorrow, in'} ${until(start - now)}. Until then, let worries wait here.`;
}

/** When worries may come, and the way in. */
export function Schedule(worryTime: WorryTime) {
  const { saved, window, startReview } = worryTime;
  const { hour, minute, length, worries } = saved;
  // Being open only changes how the card looks and what the button says: a review can begin early
  // too. Just an empty box disables it, as `Session` needs at least one worry.
  const open = window.state === 'now';
  return (
    <Animated.View entering={enterUp()}>
      <Paper pin="#C8664A" colors={open ? CARDS.open : CARDS.shut} style={styles.card}>
        <View style={styles.row}>
          <Icon name={open ? 'timer-sand' : 'clock-time-four-outline'} size={24} color={WARM} />
          <View style={styles.words}>
            <View style={styles.label}>
              {open && <Pulse color="#E9805F" />}
              <T variant="label" color={WARM}>
                {labelOf(worryTime)}
              </T>
            </View>
            <T variant="title">
              {clock(hour, minute)}
              <T variant="caption" dim>{`  · ${length} min`}</T>
            </T>
            <T variant="caption" dim>
              {waitOf(worryTime)}
            </T>
          </View>
        </View>
        <Button
          full
          icon="play"
          variant={open ? 'primary' : 'secondary'}
          color={CLAY}
          label={worries.length === 0 ? 'Nothing parked yet' : open ? 'Start worry time' : 'Start worry time early'}
          disabled={worries.length === 0}
          onPress={startReview}
        />
      </Paper>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.md },
  row: { flexDirection: 'row', gap: space.md },
  words: { flex: 1, gap: space.xxs },
  label: { flexDirection: 'row', alignItems: 'center', gap: space.md },
});
