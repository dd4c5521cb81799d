import { type GOAL_CATS, joinAnd } from '@/catalog';

type Goal = {
  id: keyof typeof GOAL_CATS;
  label: string;
  hint: string;
  /** What the daily plan will hold more of. */
  lean: string;
};

export const ONBOARDING_GOALS: readonly Goal[] = [
  { id: 'stress', label: 'Ease stress', hint: 'Breathing, fidgets and soft play', lean: 'fidgets' },
  { id: 'anxiety', label: 'Calm anxiety', hint: 'Grounding and gentle reframes', lean: 'grounding' },
  { id: 'sleep', label: 'Sleep better', hint: 'Stories, sounds and wind-downs', lean: 'wind-downs' },
  { id: 'focus', label: 'Find focus', hint: 'Timers, puzzles and steady tones', lean: 'calm puzzles' },
  { id: 'play', label: 'Just to play', hint: 'Satisfying toys and calm games', lean: 'satisfying toys' },
];

/** What the chosen goals will change. */
export function promise(goals: readonly string[]) {
  const leans = ONBOARDING_GOALS.filter(({ id }) => goals.includes(id)).map(({ lean }) => lean);
  return leans.length
    ? `Your daily plan and suggestions will lean toward ${joinAnd(leans)}. Everything else stays a tap away.`
    : 'Pick none and Ombri keeps a gentle mix of everything.';
}
