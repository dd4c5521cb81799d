/*
 * Runs the whole practice, from the intro through the sit to its results. useGuided holds the
 * clock and the status, and the status decides what is on the screen; the notes and the summary of
 * the sit live here, beside a stored record of settings and totals. Beginning clears the last sit
 * and starts a plan, tiles add notes, and finishing saves the sit and opens a sheet over the
 * chart. Starting anew clears everything and goes back to the intro.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import {
  Button,
  DUR,
  fadeIn,
  fadeOut,
  formatTime,
  Segmented,
  Shell,
  space,
  T,
  useAmbient,
  useArea,
  usePersistentState,
  useSounds,
} from '@/kit';
import { ResultSheet } from '@/kit/controls/ResultSheet';
import { SettingSwitch } from '@/kit/controls/settings';
import { alpha } from '@/kit/numbers/colour';
import { counted } from '@/kit/numbers/counted';
import { Accent } from '../guided/Accent';
import { AmbienceSettings, AmbientButton, minutesLabel, SettingLabel } from '../guided/controls';
import { Begin } from '../guided/Footer';
import { Panel } from '../guided/panels';
import { plan } from '../guided/plan';
import { SessionControls } from '../guided/SessionControls';
import { Unhurried } from '../guided/Unhurried';
import { type GuidedState, type GuidedSummary, useGuided } from '../guided/useGuided';
import { useWorld, World } from '../landscapes/World';
import { WORLDS } from '../landscapes/worlds';
import { BreathingOrb } from './BreathingOrb';
import { countsOf, LENGTHS, mostNoted, NEW_RECORD, type NoteMark, type NotingRecord, USABLE, withSit } from './labels';
import { INTRO, orbPlace } from './places';
import { type ChartView, Results } from './Results';
import { Sit } from './Sit';
import { ABOUT, HELP, NOTING_SCRIPT } from './script';

/**
 * Kept outside the component so that each render passes the same array. Sit plays 'bubble' with
 * each note.
 */
const SOUNDS = ['bowl-strike', 'bubble'];

/** A sit with the breath, in which the user says where the mind went each time it wandered. */
export default function NotingPractice() {
  const [record, save] = usePersistentState('noting-practice', NEW_RECORD, USABLE);
  // Merges into the latest record, so a changed setting leaves the totals and the other settings
  // as they are.
  const change = (changed: Partial<NotingRecord>) => save((now) => ({ ...now, ...changed }));
  const [notes, setNotes] = useState<readonly NoteMark[]>([]);
  const [summary, setSummary] = useState<GuidedSummary>();
  // Whether the ending sheet has been dealt with. It turns false when a sit finishes and true once
  // the user goes on to the chart or to a new session; the summary itself stays, because the chart
  // needs it.
  const [told, setTold] = useState(true);
  const [view, setView] = useState<ChartView>('sit');
  const area = useArea();
  const { dark, spec, background } = useWorld(WORLDS['noting-practice']);
  const color = dark ? '#A8D8C8' : '#2F8F78';

  const g = useGuided({
    bells: true,
    // The notes are those of the render that made this callback, so calling an older one would
    // save too few. withSit returns the record unchanged for a sit under twenty seconds, though
    // its results are still shown.
    onFinish(ended) {
      setSummary(ended);
      setTold(false);
      setView('sit');
      save((now) => withSit(now, ended.secs, countsOf(notes)));
    },
  });
  useSounds(SOUNDS);
  // The ambient sound belongs to the sit: outside it null is passed, whatever the record holds.
  useAmbient(g.live ? record.bed : null, record.volume);

  // A length that is not on offer falls back to 5 minutes, so the plan, the button and the
  // selector agree.
  const length = LENGTHS.includes(record.len) ? record.len : NEW_RECORD.len;
  // The old notes have to go before the new sit, or they would be counted and saved a second time.
  const begin = () => {
    setNotes([]);
    setSummary(undefined);
    g.start(plan(NOTING_SCRIPT, length));
  };
  // Used by both the footer and the ending sheet. Marking the sheet as told and dropping the
  // summary closes it, and the reset brings back the intro.
  const startAnew = () => {
    setTold(true);
    setSummary(undefined);
    setNotes([]);
    g.reset();
  };

  // Undefined until a first sit has counted, so a new user sees no row of zeros under the title.
  const totals = record.sessions > 0 ? `${counted(record.sessions, 'sit')} · ${minutesLabel(record.secs)}` : undefined;
  // One orb serves both the intro and the sit. It stays mounted between them, which lets it glide
  // to its new place, and it leaves when the status is done. A note takes the elapsed seconds
  // rounded, so 12.6 becomes 13, and is added at the end, which keeps the list in order of time
  // for the timeline.
  return (
    <Shell
      background={background}
      subtitle={g.live ? counted(notes.length, 'note') : totals}
      help={HELP}
      settings={
        <Accent color={color}>
          <Settings record={record} change={change} />
        </Accent>
      }
      footer={
        <Accent color={color}>
          <Footer g={g} length={length} color={color} onBegin={begin} onNew={startAnew} />
        </Accent>
      }
    >
      <World spec={spec} {...area} />
      {g.status !== 'done' && <BreathingOrb width={area.width} {...orbPlace(area, g.live)} paused={g.status === 'paused'} dark={dark} />}
      <Accent color={color}>
        {g.status === 'idle' && <Mist colour={spec.mid} />}
        {g.status === 'idle' && <Intro top={INTRO * area.height} length={length} bed={record.bed} change={change} />}
        {g.live && (
          <Sit g={g} prompts={record.prompts} notes={notes} onNote={(l) => setNotes((now) => [...now, { l, t: Math.round(g.elapsed) }])} />
        )}
        {g.status === 'done' && summary && (
          <Results notes={notes} secs={summary.secs} record={record} view={view} onView={setView} dark={dark} />
        )}
        <Ending summary={told ? undefined : summary} notes={notes} onChart={() => setTold(true)} onNew={startAnew} />
      </Accent>
    </Shell>
  );
}

/** The moon stands low over the lake, just where the words of the intro are. */
const Mist = ({ colour }: { colour: string }) => (
  <Animated.View entering={fadeIn(DUR.enter)} exiting={fadeOut(DUR.calm)} style={styles.mist}>
    <LinearGradient
      colors={[alpha(colour, 0), alpha(colour, 0.85), alpha(colour, 0.85), alpha(colour, 0)]}
      locations={[0, 0.25, 0.6, 1]}
      style={StyleSheet.absoluteFill}
    />
  </Animated.View>
);

/**
 * Only the changed fields are handed over; the rest of the record is filled in by the parent.
 */
type Change = { change: (changed: Partial<NotingRecord>) => void };

/**
 * Length and sound go straight into the record, so the choice is still there for the next sit.
 */
const Intro = ({ top, length, bed, change }: Change & { top: number; length: number; bed: string | null }) => (
  <Panel top={top}>
    <T dim center>
      {ABOUT}
    </T>
    <SettingLabel label="Length" />
    <Segmented options={LENGTHS.map((value) => ({ value, label: `${value}m` }))} value={length} onChange={(len) => change({ len })} />
    <SettingLabel label="Sound" />
    <AmbientButton value={bed} onChange={(next) => change({ bed: next })} />
  </Panel>
);

/**
 * AmbienceSettings gets change itself, as what it reports is already a part of the record. The
 * totals are shown here even when they are zero.
 */
const Settings = ({ record, change }: Change & { record: NotingRecord }) => (
  <View style={styles.settings}>
    <SettingSwitch
      label="Gentle prompts"
      hint="Occasional reminders while you sit"
      value={record.prompts}
      onChange={(prompts) => change({ prompts })}
    />
    <AmbienceSettings bed={record.bed} volume={record.volume} onChange={change} />
    <T variant="caption" faint style={styles.totals}>
      {`${counted(record.sessions, 'sit')} · ${counted(record.notes, 'note')} · ${minutesLabel(record.secs)}`}
    </T>
  </View>
);

type FooterProps = { g: GuidedState; length: number; color: string; onBegin: () => void; onNew: () => void };

/**
 * Idle offers to begin and a live sit shows its controls; what is left is a finished sit, which
 * offers a new one.
 */
function Footer({ g, length, color, onBegin, onNew }: FooterProps) {
  if (g.status === 'idle') return <Begin label={`Begin · ${length} min`} onPress={onBegin} />;
  if (g.live) return <SessionControls g={g} color={color} />;
  return (
    <Unhurried>
      <Button label="New session" icon="restart" size="lg" full onPress={onNew} />
    </Unhurried>
  );
}

type EndingProps = { summary?: GuidedSummary; notes: readonly NoteMark[]; onChart: () => void; onNew: () => void };

/**
 * The sheet is mounted all the time and shows itself when it gets a summary, so its values need
 * fallbacks for when there is none. Closing it does the same as asking for the chart. The label
 * noted most is looked up only if there are notes: with six zeros mostNoted would name the first
 * label, Thinking.
 */
function Ending({ summary, notes, onChart, onNew }: EndingProps) {
  const n = notes.length;
  return (
    <ResultSheet
      visible={!!summary}
      title={summary?.completed ? 'Sit complete' : 'Gently done'}
      subtitle={n > 0 ? `You noticed your mind ${counted(n, 'time')}. Each one was a small awakening.` : 'Simply sitting is enough.'}
      stats={[
        { label: 'Notes', value: n },
        { label: 'Time', value: formatTime((summary?.secs ?? 0) * 1000) },
        { label: 'Most', value: n > 0 ? mostNoted(countsOf(notes)).label : '—' },
      ]}
      primary={{ label: 'See the chart', icon: 'chart-bar', onPress: onChart }}
      secondary={{ label: 'New session', onPress: onNew }}
      onClose={onChart}
    />
  );
}

/**
 * The mist covers the height from 36% to 82%, and is at its densest from about 47.5% to 63.6%.
 */
const styles = StyleSheet.create({
  mist: { position: 'absolute', left: 0, right: 0, top: '36%', height: '46%', pointerEvents: 'none' },
  settings: { gap: space.sm },
  totals: { marginTop: space.md },
});
