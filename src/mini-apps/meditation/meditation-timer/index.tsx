/*
 * Runs one silent sit from choosing its length to the result sheet. The saved record supplies the
 * length, bells and warm-up; begin turns them into a plan and hands it to the guided session,
 * whose state then decides what the screen and its footer show. When the session finishes,
 * onFinish stores the sit, strikes the closing bell if the sit was completed, and sets the result
 * that opens the sheet. Leaving goes through back, which undoes all of that except the saved sit.
 */
import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatTime, ResultSheet, Shell, useAmbient, useArea, useSounds } from '@/kit';
import { counted } from '@/kit/numbers/counted';
import { Accent } from '../guided/Accent';
import { minutesLabel } from '../guided/controls';
import { BackButton, Begin } from '../guided/Footer';
import { plan } from '../guided/plan';
import { SessionControls } from '../guided/SessionControls';
import { useGuided } from '../guided/useGuided';
import { useWorld, World } from '../landscapes/World';
import { WORLDS } from '../landscapes/worlds';
import { BellsSheet } from './BellsSheet';
import { BELLS, marksOf, timerScript } from './data';
import { HistorySheet } from './HistorySheet';
import { Hint, Readout } from './Readout';
import { SHORTEST_SIT, satSecs, useTimerRecord } from './record';
import { SetUp } from './SetUp';
import { useStrikes } from './strikes';
import { accentOf, RING, TimerArt } from './TimerArt';
import { ITEM_H } from './Wheel';

/**
 * The 30 seconds are written out here by hand, while SHORTEST_SIT decides what is kept, so the two
 * have to change together.
 */
const HELP = `Spin the wheel or tap a length to choose between 1 and 60 minutes, then press Begin.

A short warm-up gives you time to settle. Bells can mark the beginning, each stretch of the sit, and its end, once or three times; a sound can play behind it all.

The light swells for five seconds and softens for five: a calm pace to breathe with, if you like. Every sit of 30 seconds or more is kept in your history.`;

/**
 * A bell without an id stands for silence; the empty array makes flatMap drop it, so no null
 * reaches useSounds.
 */
const SOUNDS = [...BELLS.flatMap(({ id }) => id ?? []), 'tick'];

/**
 * The seconds leave out the warm-up, and done is false for a sit that was ended early.
 */
type SitResult = { secs: number; done: boolean };

/** A sit without guidance, between bells. */
export default function MeditationTimer() {
  const { width, height } = useArea();
  const { dark, spec, background } = useWorld(WORLDS['meditation-timer']);
  const { record, minutes: chosen, loaded, change, addSit } = useTimerRecord();
  // The length is fixed when the sit begins, so the readout, the marks and the saved entry keep to
  // it whatever the record says later.
  const [begun, setBegun] = useState(chosen);
  const strikes = useStrikes();
  const [bellsOpen, setBellsOpen] = useState(false);
  // The moment at which the history was opened; undefined keeps it closed.
  const [historyAt, setHistoryAt] = useState<number>();
  const [result, setResult] = useState<SitResult>();

  // No closing bell goes to the session itself, because onFinish strikes it, once or three times.
  const g = useGuided({
    bells: true,
    endBell: null,
    onFinish(summary) {
      const secs = satSecs(summary, warmSecs);
      // Sits ended early come here too. Those under SHORTEST_SIT leave the record unchanged, yet
      // still get a result sheet.
      addSit({ endedAt: summary.endedAt, secs, planned: begun, done: summary.completed });
      if (summary.completed && record.end) strikes.play(record.end, record.triple ? 3 : 1);
      setResult({ secs, done: summary.completed });
    },
  });
  useSounds(SOUNDS);
  useAmbient(g.live ? record.bed : null, record.volume);

  // A plan without steps, or one that starts with something else, counts as having no warm-up,
  // hence the optional access and the 0.
  const [first] = g.plan.steps;
  const warmSecs = first?.kind === 'warm' ? first.dur : 0;
  const warming = g.live && g.step?.kind === 'warm';
  const over = g.status === 'done';
  const sitting = g.live || over;
  const minutes = sitting ? begun : chosen;

  const begin = () => {
    setResult(undefined);
    setBegun(minutes);
    g.start(plan(timerScript(minutes, record.warm, record.interval, record.start, record.mid), minutes));
  };
  const back = () => {
    setResult(undefined);
    // Three strikes take 5.2 seconds, so someone who leaves sooner would otherwise hear the rest
    // over the set-up screen.
    strikes.clear();
    g.reset();
  };

  // An odd number of rows leaves one in the middle of the wheel. An area of 390 by 700 gets five
  // rows, cy = 308 and R = min(85.8, 119) = 85.8.
  const wheelHeight = ITEM_H * (height >= 540 ? 5 : 3);
  const [cy, R] = [0.44 * height, Math.min(0.22 * width, 0.17 * height)];
  const marks = useMemo(() => marksOf(minutes, record.interval), [minutes, record.interval]);
  const totals = record.sessions > 0 ? `${counted(record.sessions, 'sit')} · ${minutesLabel(record.secs)}` : undefined;
  const accent = accentOf(dark);
  // SetUp waits for loaded, so that the defaults are not shown as if they were the saved choices.
  // The warm-up share is 0 for an empty plan, which avoids dividing by zero, and the hint stays at
  // least 40 px above the lower edge on low screens.
  return (
    <Shell
      background={background}
      subtitle={g.live ? (warming ? 'Settling in' : `${minutes} min sit`) : totals}
      actions={[{ icon: 'history', label: 'History', onPress: () => setHistoryAt(Date.now()) }]}
      help={HELP}
      footer={
        <Accent color={accent}>
          <View style={styles.footer}>
            {g.status === 'idle' && <Begin label={`Begin · ${minutes} min`} onPress={begin} />}
            {g.live && (
              <SessionControls g={g} color={accent} skip={warming ? 'Skip warm-up' : undefined} ring={false} size={68} sideSize={52} />
            )}
            {over && <BackButton label="Back to timer" onPress={back} />}
          </View>
        </Accent>
      }
    >
      <World spec={spec} width={width} height={height} />
      <TimerArt
        width={width}
        cy={sitting ? cy : 12 + wheelHeight / 2}
        R={R}
        live={sitting}
        paused={g.status === 'paused'}
        progress={g.progress}
        warmFrac={g.plan.total > 0 ? warmSecs / g.plan.total : 0}
        marks={marks}
        dark={dark}
      />
      <Accent color={accent}>
        {g.status === 'idle' && loaded && (
          <SetUp
            record={record}
            minutes={minutes}
            wheelHeight={wheelHeight}
            onMinutes={(next) => change({ minutes: next })}
            onBells={() => setBellsOpen(true)}
          />
        )}
        {sitting && <Readout g={g} warming={warming} satSecs={result?.secs ?? 0} cy={cy} R={R} />}
        {g.live && !warming && <Hint paused={g.status === 'paused'} top={Math.min(height - 40, cy + RING * R + 28)} />}
        <BellsSheet visible={bellsOpen} onClose={() => setBellsOpen(false)} record={record} change={change} />
        <HistorySheet openedAt={historyAt} onClose={() => setHistoryAt(undefined)} record={record} />
        <ResultSheet
          visible={!!result}
          title={result?.done ? 'Well sat' : 'Gently done'}
          subtitle={result && praise(result)}
          stats={[
            { label: 'Time', value: formatTime((result?.secs ?? 0) * 1000) },
            { label: 'Total', value: minutesLabel(record.secs) },
          ]}
          primary={{ label: 'Back to timer', icon: 'restart', onPress: back }}
          onClose={back}
        />
      </Accent>
    </Shell>
  );
}

/**
 * Uses the same limit as withSit, so the words agree with what was saved: an unfinished sit of 30
 * seconds counts, one of 29 is called too short.
 */
function praise({ secs, done }: SitResult) {
  if (done) return 'Notice how you feel before you move on.';
  return secs >= SHORTEST_SIT ? 'Every minute of stillness counts.' : 'Too short to save — come back whenever you like.';
}

// As high as the buttons of a sit, so that nothing moves when they come.
const styles = StyleSheet.create({ footer: { minHeight: 68, justifyContent: 'center' } });
