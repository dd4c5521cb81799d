import { useEffect, useRef, useState } from 'react';
import { haptics, playNote, useInterval } from '@/kit';
import { callAt } from '@/kit/sound/audioClock';
import { endBedsAt } from '@/kit/sound/sound';
import { Playhead } from './playhead';
import { cueAt, type Ending, type NidraScript } from './script';

type Practice = {
  phase: 'intro' | 'playing' | 'paused' | 'done';
  /** Seconds. */
  position: number;
  /** When the practice will end or has ended, in epoch milliseconds; nothing while it stands still. */
  endsAt?: number;
  /** The sound has gone after the end. */
  faded: boolean;
};

const INTRO: Practice = { phase: 'intro', position: 0, faded: false };

const TICK_MS = 250;
/** So long the sound stays after an end that leads into sleep, and so long it takes to go. */
const STAY_MS = 540_000;
const FADE_MS = 60_000;
/** After so many seconds of a line, the way back leads to its own beginning. */
const AGAIN_S = 2.5;

type Options = {
  ending: Ending;
  bells: boolean;
  /** Once for each practice that comes to its end. */
  onFinish: () => void;
};

/** Plays the script, and rings its bells. */
export function usePractice({ cues, starts, total }: NidraScript, { ending, bells, onFinish }: Options) {
  const [playhead] = useState(() => new Playhead());
  const [{ phase, position, endsAt, faded }, setPractice] = useState(INTRO);
  const index = cueAt(starts, Math.min(position, total - 0.01));
  const cue = cues[index];

  const ring = (bowl: number, volume: number) => bells && playNote('bowl', bowl, { volume });
  const show = (phase: Practice['phase'], position = playhead.elapsed()) =>
    setPractice({ phase, position, endsAt: playhead.timeOf(total), faded: false });

  const finishPractice = (at: number) => {
    if (playhead.doneAt !== undefined) return; // a tick and "Next" can meet
    playhead.pause();
    playhead.markDone(at);
    setPractice({ phase: 'done', position: total, endsAt: at, faded: false });
    ring(0, 0.4);
    haptics.soft();
    onFinish();
  };
  const newest = useRef(finishPractice);
  newest.current = finishPractice;

  useInterval(
    () => {
      if (endsAt !== undefined && playhead.elapsed() >= total) finishPractice(endsAt);
      else setPractice((now) => ({ ...now, position: playhead.elapsed() }));
    },
    phase === 'playing' ? TICK_MS : null,
  );
  // Script timers stand still while the phone is locked: then the audio clock ends the practice, and the sound.
  const playing = phase === 'playing';
  useEffect(() => {
    if (playing && endsAt !== undefined) return callAt(endsAt, () => newest.current(endsAt));
  }, [playing, endsAt]);
  useEffect(() => {
    if (endsAt === undefined || ending === 'wake') return;
    const keepBeds = endBedsAt(endsAt + STAY_MS, FADE_MS);
    const forget = callAt(endsAt + STAY_MS + FADE_MS, () => setPractice((now) => ({ ...now, faded: true })));
    return () => {
      forget();
      keepBeds();
    };
  }, [endsAt, ending]);

  const lastStage = useRef(0);
  const { stage } = cue;
  // biome-ignore lint/correctness/useExhaustiveDependencies: a stage rings when it begins, not when its bell is allowed
  useEffect(() => {
    if (stage === lastStage.current) return;
    lastStage.current = stage;
    if (playing && stage > 0) ring(stage % 2 === 1 ? 1 : 2, 0.32);
  }, [stage, playing]);

  return {
    phase,
    faded,
    index,
    cue,
    left: Math.max(0, total - position),
    progress: Math.min(1, position / total),
    beginPractice() {
      playhead.reset();
      playhead.play();
      show('playing', 0);
      ring(0, 0.4);
    },
    pausePractice() {
      playhead.pause();
      show('paused');
    },
    resumePractice() {
      playhead.play();
      show('playing');
    },
    skipCue(by: 1 | -1) {
      const again = by < 0 && position - starts[index] > AGAIN_S;
      const target = again ? starts[index] : (starts[Math.max(0, index + by)] ?? total);
      if (target >= total) return finishPractice(Date.now());
      playhead.seek(target);
      show(phase, target);
      haptics.selection();
    },
    backToIntro() {
      playhead.reset();
      setPractice(INTRO);
    },
  };
}

export type PracticeState = ReturnType<typeof usePractice>;
