/*
 * Guides through a single minute and counts the days on which one was finished. useMinute drives
 * the time: its progress and bloom feed the ring, its step picks the prompt, and its active flag
 * swaps the streak card and themes for the running view. At the end its callback logs the day,
 * submits the streak and opens the result sheet. The log of days lives in this app's own record,
 * whereas the best streak lives in the shared stats.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import {
  Button,
  DUR,
  dailySeed,
  dayKey,
  enterUp,
  fadeIn,
  fadeOut,
  haptics,
  playNote,
  Shell,
  space,
  streakFrom,
  T,
  useArea,
  usePersistentState,
  useSounds,
  useStats,
  useTheme,
} from '@/kit';
import { useSeconds } from '@/kit/canvas/scene';
import { ResultSheet } from '@/kit/controls/ResultSheet';
import { type DayLog, lastDays, logToday, useToday } from '@/kit/time/days';
import { Accent } from '../guided/Accent';
import { SelectChip } from '../guided/controls';
import { Unhurried } from '../guided/Unhurried';
import { useWorld, World } from '../landscapes/World';
import { WORLDS } from '../landscapes/worlds';
import { ringPlace } from './minuteLight';
import { Ring } from './Ring';
import { Running } from './Running';
import { StreakCard } from './StreakCard';
import { HELP, MINUTE_THEMES, type MinuteTheme } from './themes';
import { MINUTE_MS, type Minute, useMinute } from './useMinute';

type MinuteRecord = {
  v: 1;
  /** "daily", or the id of a theme. */
  set: string;
  /**
   * The current streak is worked out from these and not stored, so dropping days from the log
   * would shorten it.
   */
  days: DayLog;
  /** Finished minutes over all time. */
  total: number;
};

const NEW_RECORD: MinuteRecord = { v: 1, set: 'daily', days: {}, total: 0 };
const USABLE = { days: { ms: 0, sessions: 0 } };
/**
 * Names the best streak in the shared stats; under another name the best reached so far would no
 * longer be found.
 */
const STREAK = 'mindful-minute:streak';

/** Below the ring, less than this has no room for the days and all the themes. */
const LOW = 220;

const SOUNDS = ['bell-soft', 'bowl-1'];

/**
 * The remainder keeps the day's seed within the list: with seven themes a seed of 16 gives 16 % 7
 * = 2, "Senses". A saved id that no longer exists falls back to the first theme.
 */
const themeOf = (set: string) =>
  set === 'daily'
    ? MINUTE_THEMES[dailySeed('mindful-minute') % MINUTE_THEMES.length]
    : (MINUTE_THEMES.find(({ id }) => id === set) ?? MINUTE_THEMES[0]);

/** One minute a day, with three prompts and a ring that fills. */
export default function MindfulMinute() {
  const [record, save] = usePersistentState('mindful-minute', NEW_RECORD, USABLE);
  const stored = useStats((s) => s.best[STREAK] ?? 0);
  const [result, setResult] = useState<{ streak: number; newBest: boolean }>();
  const week = lastDays(useToday(), 7);
  const seconds = useSeconds();
  const area = useArea();
  const { dark, spec, background } = useWorld(WORLDS['mindful-minute']);
  const color = dark ? '#FFCB8A' : '#B85A33';
  useSounds(SOUNDS);

  // Runs when the minute is complete.
  const minute = useMinute(() => {
    playNote('bowl', 1, { volume: 0.85 });
    haptics.success();
    // Filled inside the updater, where the newest days are at hand. The lines after save need the
    // value, so this relies on save running its updater before it returns; otherwise the streak
    // would still be 0.
    let streak = 0;
    save((now) => {
      const days = logToday(now.days, MINUTE_MS);
      streak = streakFrom(days);
      return { ...now, days, total: now.total + 1 };
    });
    // submitBest stands before the && so that a streak of 1 is submitted as well, though it is not
    // announced.
    const newBest = useStats.getState().submitBest(STREAK, streak) && streak > 1; // the first day is no record yet
    setResult({ streak, newBest });
  });
  // Also serves the "Another minute" button of the result sheet, which has to close before the
  // next minute runs.
  const begin = () => {
    setResult(undefined);
    minute.begin();
  };
  const close = () => {
    setResult(undefined);
    minute.clear();
  };

  const streak = streakFrom(record.days);
  // Only whether today has an entry matters here, not how many minutes it holds.
  const doneToday = dayKey() in record.days;
  const theme = themeOf(record.set);
  const { cy, R } = ringPlace(area);
  // The longest second marks end 22 px outside R, which leaves 12 px of air above the panel. In an
  // area of 390 by 700, cy is 280 and R 132.6, so the panel starts at 446.6 and has 253.4 px,
  // enough for the roomy layout. At a height of 600 only 193.4 px remain, and low applies.
  const panelTop = cy + R + 34;
  const low = area.height - panelTop < LOW;
  // The best shown is the larger of the stored one and the current streak, so it can't read lower
  // than the streak beside it.
  return (
    <Shell
      background={background}
      help={HELP}
      footer={
        <Accent color={color}>
          {minute.active ? (
            <Controls key="active" minute={minute} />
          ) : (
            <Unhurried key="idle">
              <Button label={doneToday ? 'Another minute' : 'Begin my minute'} icon="timer-sand" size="lg" full onPress={begin} />
            </Unhurried>
          )}
        </Accent>
      }
    >
      <World spec={spec} {...area} />
      <Ring progress={minute.progress} bloom={minute.bloom} seconds={seconds} dark={dark} />
      <Accent color={color}>
        <Middle theme={theme} step={minute.step} />
        <ScrollView
          showsVerticalScrollIndicator={false}
          style={[styles.panel, { top: panelTop }]}
          contentContainerStyle={styles.panelContent}
        >
          {minute.active ? (
            <Running left={minute.left} step={minute.step} seconds={seconds} />
          ) : (
            <Animated.View entering={enterUp()} style={[styles.between, low && styles.close]}>
              <StreakCard week={week} days={record.days} streak={streak} total={record.total} best={Math.max(stored, streak)} low={low} />
              <Themes low={low} set={record.set} onSet={(set) => save((now) => ({ ...now, set }))} />
            </Animated.View>
          )}
        </ScrollView>
        <ResultSheet
          visible={!!result}
          title="One mindful minute"
          subtitle={result && result.streak > 1 ? `${result.streak} days in a row. Small moments add up.` : 'A small pause, well taken.'}
          newBest={result?.newBest}
          stats={[
            { label: 'Streak', value: result?.streak ?? 0 },
            { label: 'Minutes', value: record.total },
          ]}
          primary={{ label: 'Another minute', icon: 'replay', onPress: begin }}
          secondary={{ label: 'Done', onPress: close }}
          onClose={close}
        />
      </Accent>
    </Shell>
  );
}

function Controls({ minute }: { minute: Minute }) {
  const { text } = useTheme();
  // The controls are there only while a minute is active, so one that isn't running must be
  // paused.
  const [label, icon, onPress] = minute.running ? ['Pause', 'pause', minute.pause] : ['Resume', 'play', minute.resume];
  return (
    <Unhurried style={styles.footer}>
      <Button label={label} icon={icon} variant="secondary" size="lg" onPress={onPress} style={styles.wide} />
      <Button label="Stop" icon="stop" variant="ghost" color={text} onPress={minute.stop} />
    </Unhurried>
  );
}

/** What stands in the ring. */
function Middle({ theme, step }: { theme: MinuteTheme; step: number }) {
  // The box is centred on the ring, 1.56 R wide and 1.4 R high. Its words are keyed by theme and
  // step, so a new prompt mounts afresh and fades in while the old one fades out; both fill the
  // box and overlap instead of pushing each other away. A step below 0 means that no prompt is
  // due, and "1:00" stands there.
  const { cx, cy, R } = ringPlace(useArea());
  return (
    <View
      accessibilityLiveRegion="polite"
      style={[styles.middle, { left: cx - 0.78 * R, top: cy - 0.7 * R, width: 1.56 * R, height: 1.4 * R }]}
    >
      {step >= 0 ? (
        <Animated.View key={`${theme.id} ${step}`} entering={fadeIn(DUR.calm)} exiting={fadeOut(300)} style={styles.words}>
          <T variant="quote" center size={R > 110 ? 21 : 18}>
            {theme.prompts[step]}
          </T>
        </Animated.View>
      ) : (
        <Animated.View entering={fadeIn(DUR.enter)} style={styles.words}>
          <T variant="hero">1:00</T>
          <T variant="label">one minute</T>
        </Animated.View>
      )}
    </View>
  );
}

type ThemesProps = { set: string; onSet: (set: string) => void; low: boolean };

/** Where there is little room they stand on one line that goes on to the side. */
function Themes({ set, onSet, low }: ThemesProps) {
  // Both layouts share these chips, so a theme added to the list turns up in either.
  const chips = (
    <>
      <SelectChip label="Today's" selected={set === 'daily'} onPress={() => onSet('daily')} />
      {MINUTE_THEMES.map(({ id, label }) => (
        <SelectChip key={id} label={label} selected={set === id} onPress={() => onSet(id)} />
      ))}
    </>
  );
  if (!low) return <View style={styles.themes}>{chips}</View>;
  return (
    <ScrollView horizontal showsHorizontalScrollIndicator={false} style={styles.line} contentContainerStyle={styles.lineContent}>
      {chips}
    </ScrollView>
  );
}

/**
 * The negative margin of line cancels the panel's side padding, so the chips can scroll to the
 * screen's edges; lineContent puts the same padding back inside, and the first chip still lines up
 * with the card.
 */
const styles = StyleSheet.create({
  footer: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  wide: { flex: 1 },
  middle: { position: 'absolute', pointerEvents: 'none' },
  words: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  panel: { position: 'absolute', left: 0, right: 0, bottom: 0 },
  panelContent: { paddingHorizontal: space.xl, paddingBottom: space.lg, gap: space.md, alignItems: 'center' },
  between: { alignSelf: 'stretch', gap: space.md },
  close: { gap: space.sm },
  line: { marginHorizontal: -space.xl },
  lineContent: { paddingHorizontal: space.xl, gap: space.sm },
  themes: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: space.sm },
});
