/*
 * Shows one habit in detail: its plant and the way to the next stage, three figures, the last
 * fourteen days, and buttons to water, undo or remove. Everything is worked out from the habit's
 * list of days and the `today` passed in, and nothing is stored here. The buttons only call back,
 * and the view changes when the parent passes a changed habit.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, View } from 'react-native';
import { Button, clamp, radius, space, T, useTheme } from '@/kit';
import { lastDays } from '@/kit/time/days';
import { DeleteButton } from '../DeleteButton';
import { WATER } from './HabitRow';
import { bestStreak, type Habit, isDone, isThirsty, streakOf } from './habits';
import { MiniPlant } from './MiniPlant';
import { PLANTS, STAGES, stageOf, THRESH } from './plants';

const GROWTH = ['#A9D68C', '#4F9A55'] as const;

/**
 * `today` comes from outside, so that the button, the thirst of the plant and the row of days
 * agree on the date, even around midnight.
 */
export type DetailViewProps = { habit: Habit; today: Date; onWater: () => void; onUndo: () => void; onRemove: () => void };

/** How one habit grows. */
export function DetailView({ habit, today, onWater, onUndo, onRemove }: DetailViewProps) {
  const { days } = habit;
  return (
    <View style={styles.all}>
      <Growth habit={habit} today={today} />
      <View style={styles.row}>
        <Figure label="Streak" value={streakOf(days)} />
        <Figure label="Best" value={bestStreak(days)} />
        <Figure label="Total" value={days.length} />
      </View>
      <Fortnight days={days} today={today} />
      <View style={styles.buttons}>
        {isDone(habit, today) ? (
          <Button full label="Undo today" icon="undo" variant="secondary" onPress={onUndo} />
        ) : (
          <Button full label="Water it — done today" icon="watering-can-outline" onPress={onWater} />
        )}
        <DeleteButton full label="Remove habit" sure="Tap again to remove for good" onDelete={onRemove} />
      </View>
    </View>
  );
}

/** What is still missing to the next stage. */
export function growthOf(days: number) {
  const stage = stageOf(days);
  // The last stage has no threshold after it, so this must return before `stage + 1` is looked up.
  if (stage >= 5) return { part: 1, words: 'Fully grown — keep it blooming' };
  const [from, to] = [THRESH[stage], THRESH[stage + 1]];
  // Counts from the start of the present stage, not from the first day. With thresholds of 3 and
  // 7, five days give (5 - 3) / (7 - 3) = 0.5 and "2 more". The bar therefore starts again from
  // empty at each new stage.
  return { part: clamp((days - from) / (to - from), 0, 1), words: `${to - days} more to ${STAGES[stage + 1].toLowerCase()}` };
}

function Growth({ habit, today }: { habit: Habit; today: Date }) {
  const theme = useTheme();
  const { name, plant, days } = habit;
  // The stage follows the number of days done, not the streak: a missed day may leave the plant
  // thirsty but does not make it smaller. Undoing a day can take it back a stage.
  const stage = stageOf(days.length);
  const { part, words } = growthOf(days.length);
  return (
    <View style={styles.header}>
      <View style={[styles.tile, { backgroundColor: theme.surface2 }]}>
        <MiniPlant kind={plant} stage={stage} thirsty={isThirsty(habit, today)} size={88} />
      </View>
      <View style={styles.words}>
        <T variant="title" accessibilityRole="header">
          {name}
        </T>
        <T dim>
          {PLANTS[plant].name} · {STAGES[stage]}
        </T>
        <View style={[styles.track, { backgroundColor: theme.surface3 }]}>
          <LinearGradient colors={GROWTH} start={LEFT} end={RIGHT} style={[styles.bar, { width: `${Math.round(100 * part)}%` }]} />
        </View>
        <T variant="caption" faint>
          {words}
        </T>
      </View>
    </View>
  );
}
/**
 * The gradient runs across the filled part and not the whole track, so even a short bar shows both
 * colours.
 */
const LEFT = { x: 0, y: 0 };
const RIGHT = { x: 1, y: 0 };

/**
 * Read out as one element, such as "Streak 4", where number and label would otherwise be two
 * stops.
 */
function Figure({ label, value }: { label: string; value: number }) {
  const theme = useTheme();
  return (
    <View accessible accessibilityLabel={`${label} ${value}`} style={[styles.figure, { backgroundColor: theme.surface2 }]}>
      <T variant="mono" size={24}>
        {value}
      </T>
      <T variant="caption" faint>
        {label}
      </T>
    </View>
  );
}

function Fortnight({ days, today }: { days: readonly string[]; today: Date }) {
  const theme = useTheme();
  // The days run from the oldest to today, so index 13 is the last cell and gets the border.
  // `days` holds keys of the same form, and a day counts as done when its key is among them.
  const cells = lastDays(today, 14).map(({ key }, i) => ({ key, done: days.includes(key), today: i === 13 }));
  return (
    <View style={styles.fortnight}>
      <T variant="label" dim>
        Last 14 days
      </T>
      <View accessible accessibilityLabel={`Done on ${cells.filter(({ done }) => done).length} of the last 14 days`} style={styles.cells}>
        {cells.map(({ key, done, today }) => (
          <View
            key={key}
            style={[styles.cell, { backgroundColor: theme.surface3 }, today && { borderWidth: 1.5, borderColor: theme.text }]}
          >
            {done && <LinearGradient colors={WATER} style={StyleSheet.absoluteFill} />}
          </View>
        ))}
      </View>
    </View>
  );
}

/**
 * The fourteen cells share the width equally and stay square. Their `overflow` cuts the water,
 * which fills the whole cell, to the round corners, as the track does with its bar.
 */
const styles = StyleSheet.create({
  all: { gap: space[20] },
  header: { flexDirection: 'row', alignItems: 'center', gap: space.lg },
  tile: { width: 104, height: 112, borderRadius: radius.md, alignItems: 'center', justifyContent: 'flex-end' },
  words: { flex: 1, gap: space.xs },
  track: { height: 6, marginTop: space.sm, borderRadius: radius.pill, overflow: 'hidden' },
  bar: { flex: 1, borderRadius: radius.pill },
  row: { flexDirection: 'row', gap: space.sm },
  figure: { flex: 1, paddingVertical: space.md, borderRadius: radius.md, alignItems: 'center' },
  fortnight: { gap: space.sm },
  cells: { flexDirection: 'row', gap: space.xs },
  cell: { flex: 1, aspectRatio: 1, borderRadius: 6, overflow: 'hidden' },
  buttons: { gap: space.sm },
});
