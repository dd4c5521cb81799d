import { useIsFocused } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { haptics, playSound, shuffle, useAmbient, useJournal, usePersistentState, useSounds } from '@/kit';
import { oneOf } from '@/kit/memory/likeness';
import { useSequence } from '@/kit/time/sequence';
import { KIND_WORDS, STEPS } from './script';

type SosCalmState = {
  v: 1;
  /** How many runs were begun, and how many of them ended in "Calmer" or "A little better". */
  uses: number;
  calmer: number;
  ambient: 'ocean' | 'rain' | 'off';
  breathHaptics: boolean;
};

export type Answer = 1 | 2 | 3;

export type Stage = { at: 'start' } | { at: 'run'; kindWords: readonly string[] } | { at: 'end'; answer?: Answer };

const UNUSED: SosCalmState = { v: 1, uses: 0, calmer: 0, ambient: 'ocean', breathHaptics: true };
const SOUNDS = ['bell-soft', 'breath-in', 'breath-out', 'pop-soft', 'chime', 'bowl-strike', 'chime-high'];
const LENGTHS = STEPS.map(({ secs }) => secs * 1000);

const USABLE = { ambient: oneOf(['ocean', 'rain', 'off']) };

export const useSaved = () => usePersistentState('sos-calm', UNUSED, USABLE);

export type Calm = ReturnType<typeof useCalm>;

/** How the three minutes go: what is heard and felt, and what is kept of them. */
export function useCalm() {
  const [saved, save, loaded] = useSaved();
  const [stage, setStage] = useState<Stage>({ at: 'start' });
  const [praised, setPraised] = useState(false);
  const answered = useRef(false);
  const focused = useIsFocused();

  const finish = () => {
    playSound('bowl-strike', { volume: 0.55 });
    haptics.success();
    setStage({ at: 'end' });
  };
  const sequence = useSequence(LENGTHS, { onStep: chimeAtSection, onDone: finish });

  const start = () => {
    haptics.medium();
    playSound('bell-soft', { volume: 0.5 });
    answered.current = false;
    setPraised(false);
    setStage({ at: 'run', kindWords: shuffle(Math.random, KIND_WORDS).slice(0, 3) });
    save((s) => ({ ...s, uses: s.uses + 1 }));
    sequence.start();
  };
  const stop = () => {
    setPraised(false);
    setStage({ at: 'start' });
    sequence.reset();
  };
  const answer = (answer: Answer) => {
    if (answered.current) return;
    answered.current = true;
    setStage({ at: 'end', answer });
    useJournal.getState().addStressCheck({ score: answer, max: 3, kind: 'sos-calm' });
    if (answer === 3) {
      haptics.soft();
    } else {
      save((s) => ({ ...s, calmer: s.calmer + 1 }));
      setPraised(true);
    }
  };

  useSounds(SOUNDS);
  // The run does not wait for the saved record, but the loop does: it may say that there shall be none.
  useAmbient(loaded && stage.at === 'run' && saved.ambient !== 'off' ? saved.ambient : null, 0.35);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only when a reminder opens another screen over this one
  useEffect(() => {
    if (!focused) sequence.pause();
  }, [focused]);

  return { saved, stage, sequence, start, stop, answer, praised, closePraise: () => setPraised(false) };
}

function chimeAtSection(i: number) {
  if (STEPS[i].section === STEPS[i - 1]?.section) return;
  playSound('chime-high', { volume: 0.3 });
  haptics.soft();
}
