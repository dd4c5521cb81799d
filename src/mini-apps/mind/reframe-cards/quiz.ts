import { shuffle } from '@/kit';
import type { ReframeRecord } from './record';
import { DISTORTIONS, EXAMPLES } from './traps';

export const QUESTIONS = 10;

export type QuizQuestion = {
  /** The number of its thought. */
  ex: number;
  /** Four trap ids. */
  opts: string[];
};

export type QuizRound = {
  qs: QuizQuestion[];
  at: number;
  /** The trap chosen for this question. */
  picked?: string;
  correct: number;
  streak: number;
  bestStreak: number;
};

export type QuizResult = { correct: number; bestStreak: number; newBest: boolean };

/** What a new round takes as seen: once all thoughts have been asked, they begin anew. */
export const seenInCycle = ({ seen }: ReframeRecord) => (seen.length >= EXAMPLES.length ? [] : seen);

/** Ten thoughts, those not asked yet before the others. */
export function dealRound(seen: readonly number[], rand = Math.random): QuizRound {
  const known = new Set(seen);
  const unseen = shuffle(
    rand,
    EXAMPLES.filter(({ id }) => !known.has(id)),
  );
  const again = shuffle(
    rand,
    EXAMPLES.filter(({ id }) => known.has(id)),
  );
  const qs = [...unseen, ...again].slice(0, QUESTIONS).map(({ id, d }) => {
    const others = DISTORTIONS.flatMap((trap) => (trap.id === d ? [] : [trap.id]));
    return { ex: id, opts: shuffle(rand, [d, ...shuffle(rand, others).slice(0, 3)]) };
  });
  return { qs, at: 0, correct: 0, streak: 0, bestStreak: 0 };
}

export function answered(round: QuizRound, picked: string): QuizRound {
  const right = picked === EXAMPLES[round.qs[round.at].ex].d;
  const streak = right ? round.streak + 1 : 0;
  return { ...round, picked, correct: round.correct + (right ? 1 : 0), streak, bestStreak: Math.max(round.bestStreak, streak) };
}

/** An answer counts for the trap of the thought, whichever was chosen. */
export function booked(record: ReframeRecord, ex: number, correct: boolean): ReframeRecord {
  const { d } = EXAMPLES[ex];
  const [right, total] = record.acc[d] ?? [0, 0];
  return {
    ...record,
    seen: record.seen.includes(ex) ? record.seen : [...record.seen, ex],
    acc: { ...record.acc, [d]: [right + (correct ? 1 : 0), total + 1] },
  };
}
