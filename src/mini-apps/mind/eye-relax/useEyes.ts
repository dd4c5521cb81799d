import { useIsFocused } from 'expo-router';
import { useEffect, useState } from 'react';
import { Easing, ReduceMotion, useSharedValue, withTiming } from 'react-native-reanimated';
import { dayKey, haptics, playSound, useAmbient, usePersistentState, useSounds } from '@/kit';
import { useSeconds } from '@/kit/canvas/scene';
import { oneOf } from '@/kit/memory/likeness';
import { useToday } from '@/kit/time/days';
import { useSequence } from '@/kit/time/sequence';
import { duskAt, EXERCISES, K, SPEEDS, type Speed } from './patterns';

type EyeRelaxState = {
  v: 1;
  speed: Speed;
  ambient: boolean;
  /** Minutes from one break to the next. */
  work: 10 | 20 | 30;
  /** How many routines and breaks were ended. */
  sessions: number;
  breaks: number;
  /** The day of the last break, and how many it had. */
  day: string | null;
  today: number;
};

const NEW: EyeRelaxState = { v: 1, speed: 'gentle', ambient: true, work: 20, sessions: 0, breaks: 0, day: null, today: 0 };
const USABLE = { speed: oneOf(Object.keys(SPEEDS)), work: oneOf([10, 20, 30]), day: '' };
const SOUNDS = ['bell-soft', 'chime', 'chime-high', 'bowl-strike'];
const EXERCISE_LENGTHS = EXERCISES.map(({ secs }) => secs * 1000);
const BREAK_MS = 20_000;
/** The steps of the timer. */
export const WORK = 0;
export const BREAK = 1;

export type Mode = 'exercise' | 'rule';
export type Eyes = ReturnType<typeof useEyes>;

/** How the exercises and the breaks go: what is heard and felt, and what is kept of them. */
export function useEyes() {
  const [saved, save, loaded] = usePersistentState('eye-relax', NEW, USABLE);
  const [mode, setMode] = useState<Mode>('exercise');
  const today = dayKey(useToday());
  const focused = useIsFocused();
  useSounds(SOUNDS);

  const fade = useSharedValue(1);
  const dusk = useSharedValue(0);
  const beginExercise = () => {
    dusk.value = EXERCISES[routine.i].kind === K.palm ? duskAt(routine.elapsed / 1000) : 0;
    clk.value = 0;
    fade.value = 0;
    fade.value = withTiming(1, { duration: 900, easing: Easing.inOut(Easing.quad), reduceMotion: ReduceMotion.Never });
    playSound('chime-high', { volume: 0.35 });
    haptics.soft();
  };
  const endRoutine = () => {
    playSound('bowl-strike', { volume: 0.55 });
    save((s) => ({ ...s, sessions: s.sessions + 1 }));
  };
  const routine = useSequence(EXERCISE_LENGTHS, { onStep: beginExercise, onDone: endRoutine, everyMs: 1000 });
  const clk = useSeconds({ paused: mode === 'rule' || (routine.started && !routine.running) });

  const beginStep = (step: number) => {
    if (step !== BREAK) return;
    playSound('chime', { volume: 0.6 });
    haptics.medium();
  };
  const endBreak = () => {
    playSound('bell-soft', { volume: 0.6 });
    haptics.success();
    const day = dayKey();
    save((s) => ({ ...s, breaks: s.breaks + 1, today: s.day === day ? s.today + 1 : 1, day }));
    timer.start();
  };
  const timer = useSequence([saved.work * 60_000, BREAK_MS], { onStep: beginStep, onDone: endBreak, everyMs: 1000 });

  const humming = loaded && saved.ambient && mode === 'exercise' && routine.running;
  useAmbient(humming ? 'space-drone' : null, 0.28);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only when a reminder opens another screen over this one
  useEffect(() => {
    if (!focused) routine.pause();
  }, [focused]);

  const show = (next: Mode) => {
    if (next === mode) return;
    haptics.selection();
    routine.reset();
    clk.value = 0;
    setMode(next);
  };

  return {
    saved,
    mode,
    clk,
    fade,
    dusk,
    routine,
    timer,
    breaksToday: saved.day !== null && saved.day >= today ? saved.today : 0,
    show,
    goOnWithBreaks: () => {
      show('rule');
      if (!timer.started) timer.start();
    },
    choose: (choice: Partial<Pick<EyeRelaxState, 'speed' | 'ambient'>>) => save((s) => ({ ...s, ...choice })),
    chooseWork: (work: EyeRelaxState['work']) => {
      timer.reset();
      save((s) => ({ ...s, work }));
    },
  };
}
