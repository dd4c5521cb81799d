import { useState } from 'react';
import { dayKey, haptics, playSound, uid, useJournal, usePersistentState } from '@/kit';
import { useDraft } from '@/kit/memory/draft';
import { useNow } from '@/kit/time/days';
import { useSequence } from '@/kit/time/sequence';
import { screenChanges } from '@/kit/touch/secondTap';
import { vary } from '../chance';
import {
  answered,
  INITIAL,
  journalText,
  type ParkedWorry,
  parked,
  type ReviewDecision,
  type ReviewTally,
  removed,
  stepDone,
  USABLE,
} from './record';
import { windowInfo } from './window';

export const SOUNDS = ['rustle', 'drop', 'success', 'wind-gust', 'card-place', 'bell-soft', 'chime'];

/** A worry that is being written, and the next step for another one. */
const NO_WORDS = { worry: '', step: '', of: '' };

const CLOCK_MS = 20_000;

/** Everything that happens around the box. */
export function useWorryTime() {
  const [saved, save] = usePersistentState('worry-time', INITIAL, USABLE);
  const now = useNow(CLOCK_MS).getTime();
  const [tab, setTab] = useState<'park' | 'plans'>('park');
  const [draft, setDraft] = useDraft('worry-time', NO_WORDS);
  const setInput = (worry: string) => setDraft((words) => ({ ...words, worry }));
  /** What is being written about a worry in its review. */
  const setStep = (of: string, step: string) => setDraft((words) => ({ ...words, step, of: step && of }));
  /** The last worry that was parked, and how many there have been since the screen opened. */
  const [lastParked, setLastParked] = useState({ n: 0, text: '' });
  const [reviewing, setReviewing] = useState(false);
  const [result, setResult] = useState<ReviewTally>();
  const reviewClock = useSequence([saved.length * 60_000], {
    onDone() {
      playSound('bell-soft', { volume: 0.7 });
      haptics.medium();
    },
  });

  const { worries, hour, minute, length, lastDay } = saved;
  const doneToday = lastDay === dayKey(new Date(now));
  return {
    saved,
    save,
    now,
    doneToday,
    window: windowInfo(now, hour, minute, length, doneToday),
    tab,
    setTab,
    input: draft.worry,
    setInput,
    stepOf: (id: string) => (draft.of === id ? draft.step : ''),
    setStep,
    lastParked,
    reviewing,
    reviewClock,
    result,
    closeResult: () => setResult(undefined),

    park() {
      const text = draft.worry.trim();
      if (!text) return;
      const worry: ParkedWorry = { id: uid(), text, at: Date.now(), kept: 0 };
      save((latest) => parked(latest, worry));
      setInput('');
      setLastParked(({ n }) => ({ n: n + 1, text }));
      playSound('rustle', { volume: 0.5, rate: vary() });
      haptics.light();
    },
    remove(id: string) {
      screenChanges(); // the next note comes up under the finger
      if (draft.of === id) setStep('', '');
      save((latest) => removed(latest, id));
    },
    finishStep(id: string) {
      screenChanges();
      playSound('success', { volume: 0.5, rate: vary() });
      haptics.success();
      save((latest) => stepDone(latest, id));
    },

    startReview() {
      if (worries.length === 0) return;
      screenChanges();
      playSound('chime', { volume: 0.5 });
      haptics.medium();
      reviewClock.start();
      setReviewing(true);
    },
    /** Each answer is kept as it is made: it stands, even if the review is never finished. */
    decide(worry: ParkedWorry, decision: ReviewDecision, step: string) {
      // Of a worry that was let go, nothing is written but that it was.
      if (decision === 'letgo') useJournal.getState().addReleased('worry-time');
      const planned = { id: uid(), at: Date.now() };
      save((latest) => answered(latest, worry, decision, step, planned));
      setStep('', '');
    },
    finishReview(tally: ReviewTally) {
      screenChanges();
      reviewClock.reset();
      setReviewing(false);
      if (tally.solved + tally.letGo + tally.kept === 0) return;
      const today = dayKey();
      save((latest) => ({ ...latest, sessions: latest.sessions + 1, lastDay: today }));
      useJournal.getState().addEntry({ prompt: 'Worry time', source: 'worry-time', text: journalText(tally) });
      setResult(tally);
    },
  };
}

export type WorryTime = ReturnType<typeof useWorryTime>;
