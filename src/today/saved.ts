import { usePersistentState } from '@/kit';
import { readSavedState } from '@/kit/memory/savedState';
import { type CalmPlanState, NO_PLAN } from './plan';

export const NO_GOALS: string[] = [];

/** The goals chosen at the first start. */
export const useGoals = () => usePersistentState('onboarding-goals', NO_GOALS);

export const useCalmPlan = () => usePersistentState<CalmPlanState>('calm-plan', NO_PLAN);

/** Both, for the reminders. */
export const readGoals = () => readSavedState('onboarding-goals', NO_GOALS);
export const readCalmPlan = () => readSavedState('calm-plan', NO_PLAN);

/** The key of the last week whose note the user has put away. */
export const useSeenWeek = () => usePersistentState('week-card-seen', '');

/** Whether all that Today keeps has been read. Blocks drawn earlier would show another plan, or a note that was put away. */
export function useSavedRead() {
  const [, , goals] = useGoals();
  const [, , plan] = useCalmPlan();
  const [, , week] = useSeenWeek();
  return goals && plan && week;
}
