export { dayKey as localDayKey, lastDays } from '@/kit/time/days';
export { APP_BY_ID, APPS, appsIn, BROWSE } from './apps';
export { chunk, DURATION_LABEL, hasTag, SATISFYING_GROUPS } from './browse';
export { CATEGORIES, CATEGORY_BY_ID } from './categories';
export { IN_DANGER, soundsLikeDanger } from './danger';
export { GOAL_CATS, goalMatcher } from './goals';
export * from './helps';
export { MOOD_COPY, moodBand } from './moods';
export { DISCOVERY, dailyPlan, moodSuggestions, newToYou, PLAN_SLOTS, type PlanPick, type PlanSlot } from './picks';
export { searchApps } from './search';
export {
  type ContextKind,
  contextOrder,
  daysAway,
  fmtMinutes,
  greeting,
  joinAnd,
  longestStreak,
  sameDay,
  WELCOME_BACK_DAYS,
} from './today';
export type * from './types';
export { isoWeek, SEASONS, thisWeek, WEEKLY_SETS, type WeekSummary, weekSummary } from './week';
