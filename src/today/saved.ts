import { usePersistentState } from '@/kit';
import { isAmount, isLike, within } from '@/kit/memory/likeness';
import { readSavedState } from '@/kit/memory/savedState';
import { type CalmPlanState, NO_PLAN } from './plan';

export const NO_GOALS: string[] = [];

/** The goals chosen at the first start. */
const areGoals = (value: unknown) => isLike(value, ['']);
const USABLE_PLAN = { swaps: within(0, 1e4), base: isAmount };

export const useGoals = () => usePersistentState('onboarding-goals', NO_GOALS, areGoals);

export const useCalmPlan = () => usePersistentState<CalmPlanState>('calm-plan', NO_PLAN, USABLE_PLAN);

/** Both, for the reminders. */
export const readGoals = () => readSavedState('onboarding-goals', NO_GOALS, areGoals);
export const readCalmPlan = () => readSavedState('calm-plan', NO_PLAN, USABLE_PLAN);

/** The key of the last week whose note the user has put away. */
export const useSeenWeek = () => usePersistentState('week-card-seen', '');

/** Whether all that Today keeps has been read. Blocks drawn earlier would show another plan, or a note that was put away. */
export function useSavedRead() {
  const [, , goals] = useGoals();
  const [, , plan] = useCalmPlan();
  const [, , week] = useSeenWeek();
  return goals && plan && week;
}
