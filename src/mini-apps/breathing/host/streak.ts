import { useDayStreak } from '@/kit/memory/streak';
import { short } from '@/kit/numbers/short';

export const STREAK_KEY = 'b01-breathe:streak';

/** The days on which breaths were counted. */
export const useBreathStreak = () => useDayStreak('b01-breathe:days', STREAK_KEY);

/** The length of a session in minutes. */
export function minutesLabel(ms: number) {
  const minutes = ms / 60_000;
  if (minutes > 0 && minutes < 1) return '<1';
  return minutes < 10 ? short(minutes) : String(Math.round(minutes));
}
