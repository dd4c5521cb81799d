/*
 * Counts breaths in rounds of ten, one tap for each, and sums the session up in a sheet. A tap
 * goes from `CountingArea` to `countBreath`, which asks the session, moves `counted`, adds to the
 * saved `record` and sets off light, sound and haptics. `counted` lasts as long as the session,
 * `record` beyond it. `finish` copies the numbers into `result`, and the sheet is open as long as
 * there is one. From there `restart` clears the session, while `goOn` just closes the sheet.
 */
import { type ReactNode, useRef, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import Animated, { Easing, useSharedValue, withSequence, withTiming } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import {
  Button,
  DUR,
  fadeIn,
  fadeOut,
  fonts,
  formatTime,
  haptics,
  playNote,
  playSound,
  ResultSheet,
  Shell,
  space,
  T,
  useAmbient,
  useArea,
  usePersistentState,
  useSounds,
} from '@/kit';
import { useLasting } from '@/kit/controls/Sheet';
import { SettingSwitch } from '@/kit/controls/settings';
import { useLargeText } from '@/kit/controls/T';
import type { PlayArea } from '@/kit/frame/area';
import { useRestAfter } from '@/kit/touch/stir';
import { useFontScale } from '@/platform/fontScale';
import { minutesLabel, useBreathStreak } from '../host/streak';
import { BEADS, Mala, MIDDLE } from './Mala';
import { Session } from './session';

const HELP = `Breathe naturally. There is no pace to follow. Tap anywhere each time you breathe out, and count from one to ten. Then begin again at one.

Everybody loses count. Press “Lost count”, and begin again at one. There is no score to lose.

When you have had enough, tap “Finish” to see your session.

Never while driving or in water.`;

const BACKGROUND = ['#151B18', '#202923', '#171E1A'];
const INK = '#EEF5EE';

/**
 * `breaths` and `rounds` grow with each counted breath, over all sessions. `bestRounds` changes
 * when a session is finished.
 */
type CounterRecord = {
  v: 1;
  breaths: number;
  rounds: number;
  bestRounds: number;
  sound: boolean;
  haptics: boolean;
  ambient: boolean;
};
const FIRST: CounterRecord = { v: 1, breaths: 0, rounds: 0, bestRounds: 0, sound: true, haptics: true, ambient: false };

/** The kalimba's note of each bead, a pentatonic scale over two octaves. */
const NOTES = [0, 1, 2, 4, 5, 7, 8, 9, 11, 12];
/**
 * The kalimba's names come from `NOTES`, so a changed note is also changed here.
 */
const SOUNDS = [...NOTES.map((note) => `kalimba-${note}`), 'bowl-strike', 'bell-soft'];

/** Shorter times are not worth a day in the log. */
const SHORTEST_LOGGED_MS = 15_000;

/**
 * `count` is the place in the round, from 0 to `BEADS`; `taps` and `rounds` belong to the whole
 * session. `lost` holds from a lost count to the next breath.
 */
type Counted = { count: number; taps: number; rounds: number; lost: boolean };
const NOTHING: Counted = { count: 0, taps: 0, rounds: 0, lost: false };

type Result = Counted & { ms: number; newBest: boolean };
const NO_RESULT: Result = { ...NOTHING, ms: 0, newBest: false };

export default function BreathCounter() {
  const [record, save] = usePersistentState('breath-counter', FIRST);
  // Merges into the newest record rather than the one of this render, so that two changes in a row
  // do not undo each other.
  const change = (changed: Partial<CounterRecord>) => save((now) => ({ ...now, ...changed }));
  const streak = useBreathStreak();
  // One session for as long as the screen is mounted. It is changed in place, which causes no
  // render.
  const [session] = useState(() => new Session());
  const [counted, setCounted] = useState(NOTHING);
  const [result, setResult] = useState<Result>();
  const pulse = useSharedValue(0);
  const done = useSharedValue(0);
  const measured = useArea().width > 0; // not so in the hidden mount that only finds out the size
  useRestAfter(600_000);
  useSounds(SOUNDS);
  useAmbient(measured && record.ambient ? 'rain' : null, 0.4);

  const fadeRing = (duration: number) => {
    done.value = withTiming(0, { duration });
  };

  // Takes one breath. After twelve in a row `count` is 2, `taps` 12 and `rounds` 1.
  const countBreath = () => {
    // A tap that the session turns down must leave no trace: no count, nothing saved, no sound.
    if (!session.accept(Date.now())) return;
    // A full round stays on the screen at ten until the next breath, which is one again.
    const count = counted.count >= BEADS ? 1 : counted.count + 1;
    const round = count === BEADS;
    setCounted({ count, taps: counted.taps + 1, rounds: counted.rounds + (round ? 1 : 0), lost: false });
    // Saved with each breath, so the totals are kept even if nobody presses Finish.
    save((now) => ({ ...now, breaths: now.breaths + 1, rounds: now.rounds + (round ? 1 : 0) }));

    pulse.value = withSequence(withTiming(1, { duration: 160 }), withTiming(0, { duration: 1400, easing: Easing.out(Easing.quad) }));
    // The ring of the last round has stayed faintly lit at 0.35, and goes out when the next one
    // begins.
    if (count === 1) fadeRing(400);
    if (round) done.value = withSequence(withTiming(1, { duration: 500 }), withTiming(0.35, { duration: 1600 }));
    // The first bead takes the first note and the tenth the last, so `NOTES` needs as many entries
    // as there are beads.
    if (record.sound) playNote('kalimba', NOTES[count - 1], { volume: 0.4 });
    if (record.sound && round) playSound('bowl-strike', { volume: 0.55 });
    if (record.haptics) haptics[round ? 'success' : 'soft']();
  };

  const loseCount = () => {
    // Just the place in the round goes back to zero. Breaths and full rounds stay, as the help
    // promises.
    setCounted({ ...counted, count: 0, lost: true });
    fadeRing(400);
    if (record.sound) playSound('bell-soft', { volume: 0.4, rate: 0.85 });
    if (record.haptics) haptics.light();
  };

  // Opens the sheet with a copy of the numbers, and leaves `counted` as it is, so that the user
  // can keep going.
  const finish = () => {
    const ms = session.practised(Date.now());
    // More than before, not as many: a second session of three rounds is no new best, nor is one
    // without a full round.
    const bestRounds = counted.rounds > record.bestRounds;
    if (bestRounds) change({ bestRounds: counted.rounds });
    // The sheet shows the whole `ms`, but the log gets what `consume` gives back.
    const fresh = session.consume(ms);
    // The order matters: below fifteen seconds `record` is not called at all, and the day gets no
    // entry.
    const bestStreak = fresh >= SHORTEST_LOGGED_MS && streak.record(fresh).newBest;
    setResult({ ...counted, ms, newBest: bestRounds || bestStreak });
  };

  // Clears the session and the sheet. The saved totals stay.
  const restart = () => {
    session.reset();
    setCounted(NOTHING);
    setResult(undefined);
    fadeRing(300);
  };
  const goOn = () => setResult(undefined);
  const { count, taps, rounds } = counted;
  // Keeps the last result while the sheet closes; otherwise its numbers would drop to zero before
  // it has gone. `NO_RESULT` fills in before the first one.
  const shown = useLasting(result) ?? NO_RESULT;
  const large = useLargeText();
  // With large text the icons go, and each button starts from the width of its own words instead
  // of an equal half.
  const button = large ? styles.wordsOnly : styles.button;

  return (
    <Shell
      background={BACKGROUND}
      stats={[
        { label: 'Rounds', value: rounds },
        { label: 'Breaths', value: taps },
        { label: 'All time', value: record.breaths },
      ]}
      onRestart={restart}
      help={HELP}
      settings={<Preferences record={record} change={change} />}
    >
      <CountingArea {...counted} onBreath={countBreath}>
        {(size) => <Mala {...size} count={count} beat={taps} pulse={pulse} done={done} />}
      </CountingArea>
      <Controls>
        <Button
          label="Lost count"
          icon={large ? undefined : 'restore'}
          variant="secondary"
          disabled={count === 0}
          onPress={loseCount}
          style={button}
        />
        <Button label="Finish" icon={large ? undefined : 'check'} disabled={taps === 0} onPress={finish} style={button} />
      </Controls>
      <ResultSheet
        visible={!!result}
        title={shown.rounds > 0 ? 'Beautifully counted' : 'A mindful moment'}
        subtitle={`${formatTime(shown.ms)} of quiet attention`}
        newBest={shown.newBest}
        stats={[
          { label: 'Breaths', value: shown.taps },
          { label: 'Rounds', value: shown.rounds },
          { label: 'Minutes', value: minutesLabel(shown.ms) },
        ]}
        primary={{ label: 'Count again', icon: 'restart', onPress: restart }}
        secondary={{ label: 'Keep going', onPress: goOn }}
        onClose={goOn}
      />
    </Shell>
  );
}

type CountingAreaProps = Counted & { onBreath: () => void; children: (size: PlayArea & { below: number }) => ReactNode };

/** Counts at the touch, wherever it lands. */
function CountingArea({ count, lost, onBreath, children }: CountingAreaProps) {
  const { bottom } = useSafeAreaInsets();
  const area = useArea();
  // The height left to the buttons: 88 without an inset, 110 with one of 34. `Controls` uses the
  // same least inset of 12, so change both together.
  const below = 76 + Math.max(bottom, 12);
  const size = { width: area.width, height: area.height - below };
  // The number is large as it is: it must not grow with the phone's text and cover the beads.
  const place = { top: MIDDLE * size.height - 50, transform: [{ scale: 1 / useFontScale() }] };
  // Tells a finger from a screen reader. A finger has counted at `onPressIn`, so the `onPress`
  // that follows just clears the mark. A ref, because the screen does not depend on it.
  const touched = useRef(false);
  const touch = () => {
    touched.current = true;
    onBreath();
  };
  /** A screen reader presses without a touch. */
  const press = () => {
    if (!touched.current) onBreath();
    touched.current = false;
  };
  return (
    <Pressable
      onPressIn={touch}
      onPress={press}
      accessibilityRole="button"
      accessibilityLabel={`Count a breath. Current count ${count} of ${BEADS}`}
      accessibilityHint="Tap once each time you breathe out"
      style={size}
    >
      {children({ ...size, below })}
      <Animated.View key={`${count} ${lost}`} entering={fadeIn()} exiting={fadeOut(DUR.press)} style={[styles.number, place]}>
        <T color={INK} style={[count === 0 ? styles.begin : styles.count, styles.shadow]}>
          {count === 0 ? 'Begin' : count}
        </T>
      </Animated.View>
      <Caption key={captionFor(count, lost)} text={captionFor(count, lost)} />
    </Pressable>
  );
}

function captionFor(count: number, lost: boolean) {
  // Asked first, because a lost count is also a count of 0 and would otherwise get the words for
  // beginners.
  if (lost) return 'No problem. Begin again at one.';
  if (count === 0) return 'Tap anywhere as you breathe out';
  return count < BEADS ? 'Tap on each out-breath' : 'Ten. Lovely. The next breath is one again.';
}

/**
 * Its key is its text, so it fades in when the words change, and stands still from the first
 * breath to the ninth.
 */
function Caption({ text }: { text: string }) {
  return (
    <Animated.View entering={fadeIn(DUR.enter)} style={styles.caption}>
      <T center color={INK} style={styles.captionText}>
        {text}
      </T>
    </Animated.View>
  );
}

/** They fill the rest of the screen: a swipe from its lower edge is no breath. */
function Controls({ children }: { children: ReactNode }) {
  const { bottom } = useSafeAreaInsets();
  return <View style={[styles.controls, { paddingBottom: Math.max(bottom, 12) }]}>{children}</View>;
}

/**
 * Each switch hands on its own field, and `change` keeps the others.
 */
function Preferences({ record, change }: { record: CounterRecord; change: (changed: Partial<CounterRecord>) => void }) {
  return (
    <View style={styles.preferences}>
      <SettingSwitch
        label="Bead sounds"
        hint="A soft kalimba note for each breath"
        value={record.sound}
        onChange={(sound) => change({ sound })}
      />
      <SettingSwitch
        label="Haptics"
        hint="A gentle tap with every bead"
        value={record.haptics}
        onChange={(haptics) => change({ haptics })}
      />
      <SettingSwitch label="Rain" hint="Soft rain in the background" value={record.ambient} onChange={(ambient) => change({ ambient })} />
      <T variant="caption" dim style={styles.most}>{`Most rounds in one session: ${record.bestRounds}`}</T>
    </View>
  );
}

/**
 * The number's box is 100 high, which is why `place` lifts it by 50: its middle then lies on that
 * of the mala. Number and caption take no touches, so a tap on them reaches the area below.
 */
const styles = StyleSheet.create({
  number: { position: 'absolute', left: 0, right: 0, height: 100, alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
  begin: { fontFamily: fonts.display, fontSize: 34, lineHeight: 42, letterSpacing: -0.8 },
  count: { fontFamily: fonts.displayMedium, fontSize: 68, lineHeight: 76, letterSpacing: -2, fontVariant: ['tabular-nums'] },
  shadow: { textShadowColor: 'rgba(0,0,0,0.4)', textShadowOffset: { width: 0, height: 1 }, textShadowRadius: 12 },
  caption: { position: 'absolute', left: 24, right: 24, bottom: 16, pointerEvents: 'none' },
  captionText: { fontFamily: fonts.body, opacity: 0.8 },
  controls: { flex: 1, flexDirection: 'row', alignItems: 'flex-start', gap: 12, paddingHorizontal: 24, paddingTop: 12 },
  button: { flex: 1, paddingHorizontal: 8 },
  wordsOnly: { flexGrow: 1, flexShrink: 1, paddingHorizontal: 8 },
  preferences: { gap: space.sm },
  most: { marginTop: space.sm },
});
