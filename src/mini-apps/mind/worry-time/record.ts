import { isTime, maybe, placeOf, within } from '@/kit/memory/likeness';
import type { Items } from '@/kit/memory/savedState';

/** One worry in the box. */
export type ParkedWorry = {
  id: string;
  text: string;
  at: number;
  /** In how many reviews it still mattered. */
  kept: number;
};

/** One small thing to do about a worry. */
export type NextStep = { id: string; worry: string; step: string; at: number };

/** What is kept between visits. Both lists are newest first. */
export type WorryTimeState = {
  v: 1;
  worries: ParkedWorry[];
  plans: NextStep[];
  /** When the daily window opens, and its length in minutes. */
  hour: number;
  minute: number;
  length: number;
  /** Over all time. */
  sessions: number;
  solved: number;
  letGo: number;
  /** The day of the last review that counted. */
  lastDay: string | null;
};

export const INITIAL: WorryTimeState = {
  v: 1,
  worries: [],
  plans: [],
  hour: 18,
  minute: 30,
  length: 15,
  sessions: 0,
  solved: 0,
  letGo: 0,
  lastDay: null,
};

/** What a stored record must be like: of its lists, only what is broken goes. */
export const USABLE: Items<WorryTimeState> = {
  worries: { id: '', text: '', at: isTime, kept: within(0, 1e6) },
  plans: { id: '', worry: '', step: '', at: isTime },
  hour: placeOf(24),
  minute: placeOf(60),
  length: within(1, 60),
  lastDay: maybe(''),
};

export type ReviewDecision = 'solve' | 'letgo' | 'keep';

/** The answers of one review, and the steps that were written in it. */
export type ReviewTally = { solved: number; letGo: number; kept: number; steps: string[] };

export const NO_ANSWERS: ReviewTally = { solved: 0, letGo: 0, kept: 0, steps: [] };

const DEFAULT_STEP = 'Take one small step on this.';

const without = <Item extends { id: string }>(list: readonly Item[], id: string) => list.filter((item) => item.id !== id);

export const parked = (saved: WorryTimeState, worry: ParkedWorry): WorryTimeState => ({ ...saved, worries: [worry, ...saved.worries] });

export const removed = (saved: WorryTimeState, id: string): WorryTimeState => ({ ...saved, worries: without(saved.worries, id) });

export const stepDone = (saved: WorryTimeState, id: string): WorryTimeState => ({ ...saved, plans: without(saved.plans, id) });

/** What an answer makes of the record. `planned` brings the id and the time for a next step. */
export function answered(
  saved: WorryTimeState,
  { id, text }: ParkedWorry,
  decision: ReviewDecision,
  step: string,
  planned: Pick<NextStep, 'id' | 'at'>,
): WorryTimeState {
  if (decision === 'keep') {
    return { ...saved, worries: saved.worries.map((worry) => (worry.id === id ? { ...worry, kept: worry.kept + 1 } : worry)) };
  }
  const rest = removed(saved, id);
  if (decision === 'letgo') return { ...rest, letGo: saved.letGo + 1 };
  return { ...rest, solved: saved.solved + 1, plans: [{ ...planned, worry: text, step: step || DEFAULT_STEP }, ...saved.plans] };
}

export const counted = ({ solved, letGo, kept, steps }: ReviewTally, decision: ReviewDecision, step: string): ReviewTally => ({
  solved: solved + Number(decision === 'solve'),
  letGo: letGo + Number(decision === 'letgo'),
  kept: kept + Number(decision === 'keep'),
  steps: decision === 'solve' && step ? [...steps, step] : steps,
});

/** What the journal says of a review. What was let go has no words there. */
export function journalText({ solved, letGo, kept, steps }: ReviewTally) {
  const total = solved + letGo + kept;
  const review = `Reviewed ${total} ${total === 1 ? 'worry' : 'worries'}: ${solved} solved, ${letGo} let go, ${kept} kept for tomorrow.`;
  return [review, ...(steps.length > 0 ? ['', 'Next steps:', ...steps.map((step) => `• ${step}`)] : [])].join('\n');
}
