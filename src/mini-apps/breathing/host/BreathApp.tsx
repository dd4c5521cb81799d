import { createContext, type ReactNode, useContext, useEffect, useMemo, useState } from 'react';
import { AccessibilityInfo } from 'react-native';
import { formatTime, ResultSheet, Shell, useAmbient, useArea, useMiniApp, useStats } from '@/kit';
import { onStir, useOnceAwake, useRestBetween } from '@/kit/touch/stir';
import { type BreathBuilder, type BreathLength, type BreathStep, clean } from '../breath/plan';
import type { BreathSummary } from '../breath/schedule';
import { type Breath, TO_REST_MS, useBreath } from '../breath/useBreath';
import { VIZ, type VizId } from '../viz';
import { IntroPanel, usePanelRoom } from './IntroPanel';
import { Preferences } from './Preferences';
import { SHORTEST_SESSION_MS, useBreathPrefs } from './prefs';
import { Scene } from './Scene';
import { Coach, Controls, ProgressLine, wordOf } from './Session';
import { minutesLabel } from './streak';

/** The way back to the list that a pattern was opened from, if there is one. */
export const PatternSwitch = createContext<(() => void) | undefined>(undefined);

export type BreathAppProps = {
  viz: VizId;
  build: BreathBuilder;
  heading: string;
  about: string;
  /** It ends with who should not do this. */
  help?: string;
  /** A stronger caution than that of the others, which the help has. */
  warned?: boolean;
  /** The pattern's own sound. */
  ambient: string;
  unit?: BreathLength['unit'];
  lengths?: readonly number[];
  defaultLength?: number;
  /** Whether a session begins with a moment to settle. */
  lead?: boolean;
  /** Opens straight into a session of so many minutes. */
  autoStart?: number;
  /** Larger words. */
  big?: boolean;
  /** To fall asleep with: the words fade as the session goes on, and its bright end waits for a touch. */
  dim?: boolean;
  /** A word of caution. */
  note?: string;
  /** The pattern's own options. */
  extra?: ReactNode;
  /** These options are what one comes for: they are in sight from the start. */
  shaped?: boolean;
  /** Follows from the options: another one starts the preview anew. */
  previewKey?: string;
  /** Sums the pattern up, where its first cycle does not. */
  pills?: readonly BreathStep[];
};

const LENGTHS = [1, 3, 5, 10];

function cautionFor(pattern: readonly BreathStep[]) {
  const held = pattern.some(({ kind }) => kind === 'hold' || kind === 'rest');
  const care = held ? 'leave out the holds' : 'keep every breath easy';
  return `Never while driving or in water. In pregnancy, or with heart or lung trouble, ${care}.`;
}

/** The screen of every breathing pattern. */
export function BreathApp({
  viz,
  build,
  heading,
  about,
  help,
  warned,
  ambient,
  unit = 'min',
  lengths = LENGTHS,
  defaultLength = 3,
  lead,
  autoStart,
  big = false,
  dim = false,
  note,
  extra,
  shaped,
  previewKey = '',
  pills,
}: BreathAppProps) {
  const { id } = useMiniApp();
  const toPatterns = useContext(PatternSwitch);
  const measured = useArea().width > 0; // not so in the hidden mount that only finds out the size
  const { prefs, change, book, loaded } = useBreathPrefs(id, autoStart ?? defaultLength, ambient);
  const ready = loaded && measured;

  const record = (summary: BreathSummary) => {
    if (summary.ms < SHORTEST_SESSION_MS) return;
    book(summary);
    useStats.getState().submitBest(`${id}:longest`, Math.round(summary.ms / 1000));
  };
  const opening = autoStart === undefined ? undefined : minutes(autoStart);
  const [stopped, setStopped] = useState(false);
  const breath = useBreath({ build, lead, autoStart: opening, ready, cues: prefs, previewKey, onDone: record });
  const { status, summary, toIntro } = breath;
  const live = status === 'running' || status === 'paused';
  useAmbient(ready && live && prefs.ambient ? prefs.bed : null, prefs.volume);
  useSpokenSteps(breath);
  useRestBetween(status);
  const seen = useOnceAwake(status === 'done');
  const rested = useRested(status === 'done' && !stopped);

  const chosen: BreathLength = { unit, value: lengths.includes(prefs.len) ? prefs.len : defaultLength };
  const [length, setLength] = useState(opening ?? chosen);
  const begin = () => {
    setLength(chosen);
    setStopped(false);
    breath.start(chosen);
  };
  const stop = () => {
    setStopped(true);
    const ended = breath.end(); // nothing, if it came to its own end while the finger came down
    if (ended && ended.ms < SHORTEST_SESSION_MS) toIntro();
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: the key stands for the rhythm, `build` is made anew at each render
  const pattern = useMemo(() => clean(build(0, 0)), [previewKey]);
  const panel = usePanelRoom();
  const look = VIZ[viz];
  return (
    <Shell
      background={look.bg}
      skin={look.panel}
      help={help && !warned ? `${help}\n\n${cautionFor(pattern)}` : help}
      settings={<Preferences prefs={prefs} change={change} own={ambient} />}
      actions={toPatterns && [{ icon: 'format-list-bulleted', label: 'Patterns', onPress: toPatterns }]}
      onRestart={live ? begin : undefined}
    >
      <Scene
        look={look}
        values={breath.values}
        count={look.ownCount ? breath.count : 1}
        active={status !== 'intro'}
        pattern={pattern}
        big={big}
        panel={panel}
      />
      {status === 'intro' && (
        <IntroPanel
          room={panel}
          heading={heading}
          about={about}
          phases={pills ?? pattern}
          note={note}
          lengths={lengths}
          length={chosen}
          prefs={prefs}
          change={change}
          onBegin={begin}
          opens={shaped}
        >
          {extra}
        </IntroPanel>
      )}
      {live && (
        <>
          <ProgressLine breath={breath} look={look} length={length} />
          <Coach breath={breath} look={look} big={big} dim={dim} counting={prefs.counting && !look.ownCount} />
          <Controls breath={breath} look={look} muted={!prefs.sound} onMute={() => change({ sound: !prefs.sound })} onStop={stop} />
        </>
      )}
      <ResultSheet
        visible={(dim ? seen : status === 'done') && (stopped || rested)}
        title={summary.ms >= 60_000 ? 'Well breathed' : 'A calm moment'}
        subtitle={`${heading} · ${formatTime(summary.ms)}`}
        stats={[
          { label: 'Minutes', value: minutesLabel(summary.ms) },
          unit === 'rounds' ? { label: 'Rounds', value: summary.rounds } : { label: 'Breaths', value: summary.breaths },
        ]}
        primary={{ label: 'Breathe again', icon: 'restart', onPress: begin }}
        secondary={{ label: 'Done', onPress: toIntro }}
        onClose={toIntro}
      />
    </Shell>
  );
}

/** The last breath sinks, and then the scene is left alone for two seconds. */
const QUIET_MS = TO_REST_MS + 2000;

/** Whether one has had a moment with the scene since it was `over`, or has touched it. */
function useRested(over: boolean) {
  const [rested, setRested] = useState(false);
  useEffect(() => {
    if (!over) return;
    const rest = () => setRested(true);
    const timer = setTimeout(rest, QUIET_MS);
    const stop = onStir(rest);
    return () => {
      clearTimeout(timer);
      stop();
      setRested(false);
    };
  }, [over]);
  return rested;
}

const minutes = (value: number): BreathLength => ({ unit: 'min', value });

/** Says each step to the screen reader, but not the rapid ones. */
function useSpokenSteps({ status, seq, phase }: Breath) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each step that begins
  useEffect(() => {
    if (seq > 0 && status === 'running' && phase && !phase.quiet) {
      AccessibilityInfo.announceForAccessibility(`${wordOf(phase)}. ${phase.cue ?? ''}`);
    }
  }, [seq]);
}
