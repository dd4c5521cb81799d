/*
 * Shows past practice as four figures, a bar for each of seven days and a list of sits. `openedAt`
 * does two jobs: it opens the sheet, and it is the moment from which the week is counted back, so
 * the days stay put while the sheet is open. The total and the number of sits come from running
 * sums in the record; the rest is worked out from `history`, which has the newest sit first.
 */
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Icon, radius, Sheet, space, stagger, T, useTheme } from '@/kit';
import { counted } from '@/kit/numbers/counted';
import { minutesLabel } from '../guided/controls';
import { type DayBar, type SitEntry, week, when } from './data';
import type { TimerRecord } from './record';

/**
 * Limits only the rows drawn. The longest sit and the week are still taken from the whole
 * `history`.
 */
const LISTED = 60;

type HistorySheetProps = {
  /** The moment at which it was opened. */
  openedAt?: number;
  onClose: () => void;
  record: TimerRecord;
};

/**
 * `History` is mounted only while there is a moment to count from, so its `now` is always a
 * number. Its figures are not worked out while the sheet is closed.
 */
export const HistorySheet = ({ openedAt, onClose, record }: HistorySheetProps) => (
  <Sheet visible={openedAt !== undefined} onClose={onClose} title="Your practice">
    {openedAt !== undefined && <History record={record} now={openedAt} />}
  </Sheet>
);

/**
 * `secs` and `sessions` must not be replaced by sums over `history`: old sits drop out of that
 * list, but stay in the totals.
 */
function History({ record: { history, secs, sessions }, now }: { record: TimerRecord; now: number }) {
  const theme = useTheme();
  // The leading 0 matters when there are no sits: `Math.max()` of nothing is -Infinity. The result
  // covers only sits still in `history`.
  const longest = Math.max(0, ...history.map((sit) => sit.secs));
  return (
    <View style={styles.list}>
      <View style={styles.tiles}>
        <Tile label="Total" value={minutesLabel(secs)} />
        <Tile label="Sits" value={String(sessions)} />
        <Tile label="Last sit" value={history.length ? minutesLabel(history[0].secs) : '–'} />
        <Tile label="Longest" value={minutesLabel(longest)} />
      </View>
      <T variant="label" dim style={styles.heading}>
        Last 7 days
      </T>
      <WeekBars data={week(history, now)} color={theme.accent} track={theme.surface2} />
      <T variant="label" dim style={styles.heading}>
        Sessions
      </T>
      {history.length === 0 && <T dim>No sits yet. Your sessions will appear here — even a single minute counts.</T>}
      <View>
        {history.slice(0, LISTED).map((sit, i) => (
          <Sit key={`${sit.at} ${sit.secs}`} {...sit} first={i === 0} />
        ))}
      </View>
    </View>
  );
}

/**
 * Screen readers get one element that says the label before the value, though the value is drawn
 * on top.
 */
function Tile({ label, value }: { label: string; value: string }) {
  const theme = useTheme();
  return (
    <View accessible accessibilityLabel={`${label} ${value}`} style={[styles.tile, { backgroundColor: theme.surface2 }]}>
      <T variant="heading" numberOfLines={1} adjustsFontSizeToFit>
        {value}
      </T>
      <T variant="caption" faint>
        {label}
      </T>
    </View>
  );
}

/**
 * A sit that was ended early shows its planned length too: 12 minutes of a planned 20 end in '· of
 * 20 min'. `first` leaves out the line above the topmost row.
 */
function Sit({ at, secs, planned, done, first }: SitEntry & { first: boolean }) {
  const theme = useTheme();
  // The order in both arrays has to match the names on the left: icon, its colour, then the disc
  // behind it.
  const [icon, ink, ground] = done ? ['check', theme.accent, theme.accentSoft] : ['timer-sand', theme.textFaint, theme.surface2];
  return (
    <View accessible style={[styles.sit, !first && styles.next, { borderColor: theme.line }]}>
      <View style={[styles.sign, { backgroundColor: ground }]}>
        <Icon name={icon} size={16} color={ink} />
      </View>
      <View>
        <T variant="bodyStrong">{minutesLabel(secs)}</T>
        <T variant="caption" faint>
          {when(at) + (done ? '' : ` · of ${planned} min`)}
        </T>
      </View>
    </View>
  );
}

/** A week with less is drawn against so many minutes. */
const FULL_MINS = 10;

/**
 * Bars are measured against the fullest day, or against `FULL_MINS` if that is more. A lone day of
 * 5 minutes fills 50%; beside a day of 20 it fills 25%. One minute against 60 would be under 2%,
 * so it is raised to 6% to stay visible. A day without a sit shows its empty track.
 */
function WeekBars({ data, color, track }: { data: readonly DayBar[]; color: string; track: string }) {
  const full = Math.max(FULL_MINS, ...data.map(({ mins }) => mins));
  return (
    <View style={styles.bars}>
      {data.map(({ key, label, mins }, i) => (
        <View key={key} accessible accessibilityLabel={`${label}: ${counted(Math.round(mins), 'minute')}`} style={styles.day}>
          <View style={[styles.track, { backgroundColor: track }]}>
            {mins > 0 && (
              <Animated.View
                entering={stagger(i)}
                style={[styles.bar, { backgroundColor: color, height: `${Math.max(6, (100 * mins) / full)}%` }]}
              />
            )}
          </View>
          <T variant="caption" faint>
            {label}
          </T>
        </View>
      ))}
    </View>
  );
}

/**
 * The bars' heights are percentages, so `track` needs its fixed height; at 70, the smallest bar of
 * 6% is about 4 high. `bars` is taller than the track to leave room for the day's letter.
 */
const styles = StyleSheet.create({
  list: { gap: space.sm },
  heading: { marginTop: space.md },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  tile: { flexBasis: '40%', flexGrow: 1, padding: space.md, borderRadius: radius.md },
  bars: { height: 96, flexDirection: 'row', alignItems: 'flex-end' },
  day: { flex: 1, alignItems: 'center', gap: space.xs },
  track: { width: '70%', height: 70, justifyContent: 'flex-end', borderRadius: radius.sm, overflow: 'hidden' },
  bar: { borderRadius: radius.sm },
  sit: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingVertical: space.sm },
  next: { borderTopWidth: StyleSheet.hairlineWidth },
  sign: { width: 32, height: 32, borderRadius: 16, alignItems: 'center', justifyContent: 'center' },
});
