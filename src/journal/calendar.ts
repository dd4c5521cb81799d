import { dayKey } from '@/kit';
import { dominantMood, type MoodByDay } from './moods';

/** A month in weeks from Monday to Sunday: its days at local midnight, with empty cells around them. */
export function monthGrid(year: number, month: number): (Date | undefined)[] {
  const lead = (new Date(year, month, 1).getDay() + 6) % 7;
  const days = new Date(year, month + 1, 0).getDate();
  return Array.from({ length: 7 * Math.ceil((lead + days) / 7) }, (_, i) =>
    i < lead || i >= lead + days ? undefined : new Date(year, month, i - lead + 1),
  );
}

/** "4 days logged · mostly good" */
export function monthNote(month: Date, byDay: MoodByDay) {
  const moods = monthGrid(month.getFullYear(), month.getMonth()).flatMap((day) => (day && byDay.get(dayKey(day))?.avg) ?? []);
  const mostly = dominantMood(moods)?.label.toLowerCase();
  return mostly ? `${moods.length} ${moods.length === 1 ? 'day' : 'days'} logged · mostly ${mostly}` : 'No check-ins this month';
}

/** To a later month, or to an earlier one. */
export type Step = 1 | -1;

/** The month that a swipe turns to; a flick counts like a long way. */
export function swipeStep(distance: number, speed: number): Step | 0 {
  if (distance < -48 || speed < -600) return 1;
  return distance > 48 || speed > 600 ? -1 : 0;
}
