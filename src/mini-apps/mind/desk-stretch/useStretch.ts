/*
 * Runs the desk stretch screen: it turns the chosen program and length into timed steps and lets a
 * sequence play them. Each step that begins sends the pose clock to new poses and gives a sound
 * and a haptic. The end of the last step adds the routine to the saved totals and the streak. The
 * returned actions switch between choosing and running, and they keep sequence, figure and result
 * in line with each other.
 */
import { useIsFocused } from 'expo-router';
import { useEffect, useMemo, useState } from 'react';
import { dayKey, haptics, playSound, usePersistentState, useSounds } from '@/kit';
import { oneOf } from '@/kit/memory/likeness';
import { midnight } from '@/kit/time/days';
import { useSequence } from '@/kit/time/sequence';
import { turnOf } from '../guidance';
import { buildSteps, LENGTHS, type LengthKey, PROGRAMS, type ProgramKey, type StretchMove } from './programs';
import { REST } from './rig';
import { usePoseClock } from './usePoseClock';

type DeskStretchState = {
  v: 1;
  program: ProgramKey;
  length: LengthKey;
  /** How many routines were ended, and how long they were planned to last in all. */
  sessions: number;
  ms: number;
  /** The day of the last one, and how many days in a row had one. */
  lastDay: string | null;
  streak: number;
};

const NEVER: DeskStretchState = { v: 1, program: 'full', length: 'standard', sessions: 0, ms: 0, lastDay: null, streak: 0 };
const USABLE = { program: oneOf(Object.keys(PROGRAMS)), length: oneOf(Object.keys(LENGTHS)), lastDay: '' };
const SOUNDS = ['bell-soft', 'chime-high', 'tick', 'bowl-strike'];

/** The days in a row, with one more routine today. */
export function streakOn(now: Date, { lastDay, streak }: Pick<DeskStretchState, 'lastDay' | 'streak'>) {
  // A second routine on the same day leaves the streak as it is.
  if (lastDay === dayKey(now)) return streak;
  // A streak of 4 that was last extended yesterday becomes 5. An older day, or none at all, starts
  // again at 1.
  return lastDay === dayKey(midnight(now, -1)) ? streak + 1 : 1;
}

export type Stretch = ReturnType<typeof useStretch>;

/** How a routine is chosen and goes: what is heard and felt, how the figure moves, and what is kept of it. */
export function useStretch() {
  const [{ program, length }, save] = usePersistentState('desk-stretch', NEVER, USABLE);
  const [mode, setMode] = useState<'setup' | 'run'>('setup');
  const [preview, setPreview] = useState<StretchMove>();
  const [result, setResult] = useState<{ ms: number; moves: number; streak: number }>();
  const clock = usePoseClock();
  const focused = useIsFocused();
  useSounds(SOUNDS);

  const steps = useMemo(() => buildSteps(program, length), [program, length]);
  const lengths = useMemo(() => steps.map(({ ms }) => ms), [steps]);

  const showStep = (i: number) => {
    const { a, b, move } = steps[i];
    clock.go(a, b, move.period);
    // Two steps in a row with the same move get the lighter signal, as the user knows the move
    // already. The first step has none before it and so gets the bell.
    if (steps[i - 1]?.move === move) {
      playSound('chime-high', { volume: 0.45 });
      haptics.light();
    } else {
      playSound('bell-soft', { volume: 0.6 });
      haptics.medium();
    }
  };
  const finish = () => {
    clock.go(REST, REST, 5, 1800);
    playSound('bowl-strike', { volume: 0.6 });
    // This is the planned length of the routine, so time spent in pauses is not counted.
    const ms = sequence.total;
    const now = new Date();
    let streak = 0;
    // The streak is worked out from the saved state inside the updater and read again for the
    // result below, so `save` has to run the updater before it returns.
    save((before) => {
      streak = streakOn(now, before);
      return { ...before, sessions: before.sessions + 1, ms: before.ms + ms, lastDay: dayKey(now), streak };
    });
    setResult({ ms, moves: PROGRAMS[program].ids.length, streak });
  };
  const sequence = useSequence(lengths, { onStep: showStep, onDone: finish, everyMs: 1000 });
  const { i, running, finished, elapsed, dur } = sequence;
  const { move } = steps[i];
  const secondsLeft = Math.ceil(sequence.left / 1000);
  // The cues share a step evenly: with 3 cues in 30 s, each has 10 s.
  const cue = turnOf(move.cues.length, elapsed, dur / move.cues.length);
  const reversed = mode === 'run' && move.reverseAt !== undefined && cue >= move.reverseAt;

  // The figure stands still only while a run is paused. It moves in previews, and also after the
  // end, when it swings at rest.
  const moving = mode === 'setup' || running || finished;
  useEffect(() => clock.setActive(moving), [clock, moving]);
  useEffect(() => {
    // The effect depends on whole seconds, so it ticks once each at 3, 2 and 1 and not on every
    // update of the sequence.
    if (mode === 'run' && running && secondsLeft >= 1 && secondsLeft <= 3) playSound('tick', { volume: 0.25 });
  }, [mode, running, secondsLeft]);
  useEffect(() => {
    // Only the direction changes and the angle stays, so a circle turns back from where it is
    // without a jump.
    clock.dir.value = reversed ? -1 : 1;
  }, [clock, reversed]);
  useEffect(() => {
    if (!reversed) return;
    playSound('chime-high', { volume: 0.3, rate: 1.1 });
    haptics.light();
  }, [reversed]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only when a reminder opens another screen over this one
  useEffect(() => {
    // Losing focus pauses the routine, but this effect does not resume it when focus returns.
    if (!focused) sequence.pause();
  }, [focused]);

  return {
    program,
    length,
    mode,
    preview,
    result,
    clock,
    steps,
    sequence,
    secondsLeft,
    cue,
    choose: (choice: Partial<Pick<DeskStretchState, 'program' | 'length'>>) => save((before) => ({ ...before, ...choice })),
    show: (shown: StretchMove) => {
      haptics.selection();
      setPreview(shown);
      clock.go(shown.a, shown.b, shown.period, 900);
    },
    start: () => {
      setPreview(undefined);
      setResult(undefined);
      setMode('run');
      sequence.start();
    },
    backToList: () => {
      setResult(undefined);
      // The sequence has to be reset as well, since this can be called in the middle of a run.
      sequence.reset();
      setMode('setup');
      clock.go(REST, REST, 5, 900);
    },
  };
}
