import { useRef, useState } from 'react';
import { haptics, playNote, playSound, useJournal, usePersistentState } from '@/kit';
import type { StressCheckEntry } from '@/kit/memory/journal';
import { oneOf, orElse } from '@/kit/memory/likeness';
import { clamp } from '@/kit/numbers/random';
import { useTimers } from '@/kit/time/timers';
import { screenChanges } from '@/kit/touch/secondTap';
import { ANSWERS, ITEMS, MAX, scoreOf } from './scale';

/** A half-finished check: the place of each answer, −1 for none, and the question that comes next. */
type StressCheckSave = { v: 1; answers: number[]; idx: number };

const LAST = ITEMS.length - 1;
const FRESH: StressCheckSave = { v: 1, answers: ITEMS.map(() => -1), idx: 0 };

const USABLE = { answers: orElse(oneOf([-1, ...ANSWERS.keys()]), () => -1), idx: Number.isInteger };

/** How long an answer is seen before the next question comes. */
const SEEN_MS = 320;
/** How long the dial has to itself before it is said that all is saved. */
const SHEET_MS = 900;

export type Result = {
  answers: readonly number[];
  score: number;
  /** Of the check before. */
  prev?: number;
};
type Phase = { at: 'intro' | 'quiz' } | ({ at: 'result'; told: boolean } & Result);

export const SOUNDS = ['select', 'bell-soft', 'back', ...[1, 2, 3, 4, 5].map((note) => `chime-${note}`)];

export const isOwn = ({ kind }: StressCheckEntry) => kind === 'pss-10';

export function useStressCheck() {
  const [stored, save] = usePersistentState('stress-check', FRESH, USABLE);
  const saved = stored.answers.length === ITEMS.length ? stored : FRESH; // without a broken answer, nobody knows which is which
  const [phase, setPhase] = useState<Phase>({ at: 'intro' });
  const timers = useTimers();
  const locked = useRef(false);
  const idx = clamp(saved.idx, 0, LAST);

  const finish = (answers: readonly number[]) => {
    const { stressChecks, addStressCheck } = useJournal.getState();
    const score = scoreOf(answers);
    const prev = stressChecks.find(isOwn)?.score;
    addStressCheck({ score, max: MAX, kind: 'pss-10' });
    save(FRESH);
    setPhase({ at: 'result', told: false, answers, score, prev });
    playSound('bell-soft', { volume: 0.6 });
    timers.after(SHEET_MS, () => setPhase((now) => (now.at === 'result' ? { ...now, told: true } : now)));
  };

  const leaveFor = (next: Phase) => {
    timers.clear();
    locked.current = false;
    setPhase(next);
  };

  return {
    phase,
    idx,
    answers: saved.answers,
    answered: saved.answers.filter((answer) => answer >= 0).length,

    begin(afresh: boolean) {
      screenChanges(); // answers appear under the finger
      if (!afresh && !saved.answers.includes(-1)) return finish(saved.answers); // the app ended just after the last answer
      if (afresh) save(FRESH);
      setPhase({ at: 'quiz' });
      playSound('select', { volume: 0.5 });
    },

    answer(answer: number) {
      if (locked.current) return;
      locked.current = true;
      screenChanges();
      const answers = saved.answers.map((before, item) => (item === idx ? answer : before));
      playNote('chime', 1 + answer);
      haptics.light();
      save({ v: 1, answers, idx });
      timers.after(SEEN_MS, () => {
        locked.current = false;
        const next = idx < LAST ? idx + 1 : answers.indexOf(-1); // a damaged record may have left one out
        if (next < 0) finish(answers);
        else save({ v: 1, answers, idx: next });
      });
    },

    back() {
      if (locked.current) return;
      if (idx === 0) return setPhase({ at: 'intro' });
      playSound('back', { volume: 0.4 });
      save((now) => ({ ...now, idx: idx - 1 }));
    },

    /** The result has been read. */
    close: () => leaveFor({ at: 'intro' }),
    closeSheet: () => setPhase((now) => (now.at === 'result' ? { ...now, told: false } : now)),

    restart() {
      save(FRESH);
      leaveFor({ at: 'intro' });
    },
  };
}

export type StressState = ReturnType<typeof useStressCheck>;
