import { type ComponentType, type ReactNode, useRef, useState } from 'react';
import { formatTime, Shell, useAmbient, useArea, useMiniApp, useSounds } from '@/kit';
import { type ResultAction, ResultSheet } from '@/kit/controls/ResultSheet';
import { counted } from '@/kit/numbers/counted';
import { useWorld, World } from '../landscapes/World';
import type { WorldPair } from '../landscapes/worlds';
import { Accent } from './Accent';
import { ArtStage } from './ArtStage';
import { minutesLabel } from './controls';
import { layoutOf } from './cue';
import { Footer } from './Footer';
import { Preferences } from './Preferences';
import { CuePanel, IntroPanel, WaitPanel } from './panels';
import { type GuidedStep, type PlannedStep, plan } from './plan';
import { useGuidedPrefs } from './prefs';
import { type GuidedState, type GuidedSummary, useGuided } from './useGuided';

/** It is rendered four times a second: start its animations only when the step, its line or the status change. */
export type GuidedArtProps = { g: GuidedState; width: number; height: number; dark: boolean; accent: string };

/** What a practice says of the end in its own words. A press of either button is the last: both have to close. */
export type ResultWords = { title?: string; subtitle?: string; primary?: ResultAction; secondary?: ResultAction };

export type GuidedAppProps = {
  script: (minutes: number) => readonly GuidedStep[];
  /** In minutes. */
  lengths: readonly number[];
  defaultLength: number;
  /** An ambient sound, or null for silence. */
  ambient: string | null;
  /** The colour of its controls by night, and by day. */
  accent: string;
  deep: string;
  world: WorldPair;
  about: string;
  help: ReactNode;
  Art: ComponentType<GuidedArtProps>;
  /** Stands at the end of the intro. */
  introExtra?: ReactNode;
  /** What the user does on a step that waits, and the words of the button that goes on. */
  interactive?: (step: PlannedStep) => ReactNode;
  continueLabel?: (step: PlannedStep) => string | undefined;
  onBegin?: () => void;
  onFinish?: (summary: GuidedSummary) => void;
  result?: (summary: GuidedSummary, close: () => void) => ResultWords;
  /** For practices in which the user writes. */
  keyboard?: boolean;
  /** Fills in the titles and lines of the script. */
  format?: (text: string) => string;
  /** The largest size of a line. */
  cueSize?: number;
  /** Further sounds to hold ready. */
  sounds?: readonly string[];
};

const SOUNDS = ['bell', 'bell-soft', 'bowl-strike', 'chime-high'];
const asWritten = (text: string) => text;

/** The screen of every practice that follows a script. */
export function GuidedApp(practice: GuidedAppProps) {
  const { script, lengths, defaultLength, ambient, accent, deep, world, Art, sounds = [], format = asWritten } = practice;
  const { id } = useMiniApp();
  const { width, height } = useArea();
  const { dark, spec, background } = useWorld(world);
  const { prefs, change, count } = useGuidedPrefs(id, defaultLength, ambient);
  const [summary, setSummary] = useState<GuidedSummary>();
  const color = dark ? accent : deep;

  const g = useGuided({
    bells: prefs.bells,
    onFinish(ended) {
      count(ended.secs);
      setSummary(ended);
      practice.onFinish?.(ended);
    },
  });
  useSounds([...SOUNDS, ...sounds]);
  useAmbient(g.live ? prefs.bed : null, prefs.volume);

  const length = lengths.includes(prefs.len) ? prefs.len : defaultLength;
  const begin = () => {
    setSummary(undefined);
    practice.onBegin?.();
    g.start(plan(script(length), length));
  };
  const close = () => {
    setSummary(undefined);
    g.reset();
  };

  const waiting = g.status === 'waiting';
  const place = layoutOf(height, waiting);
  const title = capital(format(g.step?.title ?? ''));
  const totals = prefs.sessions > 0 ? `${counted(prefs.sessions, 'session')} · ${minutesLabel(prefs.secs)}` : undefined;
  return (
    <Shell
      background={background}
      keyboard={practice.keyboard}
      subtitle={g.live && g.step ? title : totals}
      help={practice.help}
      settings={
        <Accent color={color}>
          <Preferences prefs={prefs} change={change} />
        </Accent>
      }
      footer={
        <Accent color={color}>
          <Footer g={g} length={length} color={color} onBegin={begin} onClose={close} continueLabel={practice.continueLabel} />
        </Accent>
      }
    >
      <World spec={spec} width={width} height={height} />
      <ArtStage height={place.art} room={place.panelTop} full={g.status !== 'idle' && !waiting}>
        <Art g={g} width={width} height={place.art} dark={dark} accent={accent} />
      </ArtStage>
      <Accent color={color}>
        {g.status === 'idle' && (
          <IntroPanel top={place.panelTop} {...practice} length={length} prefs={prefs} change={change}>
            {practice.introExtra}
          </IntroPanel>
        )}
        {waiting && g.step && (
          <WaitPanel key={g.index} top={place.panelTop} title={title} line={format(g.step.lines[0] ?? '')} cueSize={practice.cueSize}>
            {practice.interactive?.(g.step)}
          </WaitPanel>
        )}
        {(g.status === 'running' || g.status === 'paused') && g.step && (
          <CuePanel
            g={g}
            top={place.art}
            height={place.cue}
            title={title}
            line={format(g.step.lines[g.line] ?? '')}
            cueSize={practice.cueSize}
          />
        )}
        <Result summary={summary} words={practice.result} sessions={prefs.sessions} secs={prefs.secs} onAgain={begin} onClose={close} />
      </Accent>
    </Shell>
  );
}

const capital = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);

type ResultProps = {
  summary?: GuidedSummary;
  words: GuidedAppProps['result'];
  sessions: number;
  secs: number;
  onAgain: () => void;
  onClose: () => void;
};

function Result({ summary, words, sessions, secs, onAgain, onClose }: ResultProps) {
  const answered = useRef<GuidedSummary>(undefined);
  // While the sheet slides out it can still be pressed, and a press may save something.
  const once = (act: () => void) => () => {
    if (!summary || answered.current === summary) return;
    answered.current = summary;
    act();
  };
  const own = summary ? words?.(summary, onClose) : undefined;
  const primary = own?.primary ?? { label: 'Practice again', icon: 'restart', onPress: onAgain };
  const secondary = own?.secondary ?? { label: 'Done', onPress: onClose };
  const ending = summary?.completed ? COMPLETED : ENDED;
  const totals = [
    { label: 'Sessions', value: sessions },
    { label: 'Total', value: minutesLabel(secs) },
  ];
  return (
    <ResultSheet
      visible={!!summary}
      title={own?.title ?? ending.title}
      subtitle={own?.subtitle ?? ending.subtitle}
      stats={[{ label: 'Time', value: formatTime((summary?.secs ?? 0) * 1000) }, ...(sessions > 0 ? totals : [])]}
      primary={{ ...primary, onPress: once(primary.onPress) }}
      secondary={{ ...secondary, onPress: once(secondary.onPress) }}
      onClose={once(onClose)}
    />
  );
}

const COMPLETED = { title: 'Session complete', subtitle: 'Take a moment before you move on. Notice how you feel now.' };
const ENDED = { title: 'Gently done', subtitle: 'Every minute of practice counts. Come back whenever you like.' };
