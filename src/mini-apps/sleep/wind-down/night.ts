import { useState } from 'react';
import { midnight, timeOn } from '@/kit/time/days';

/** A night ends at five in the morning. */
const ENDS_AT = 5;
const NOON = 12 * 60;

/** Nights are named after the date on which they began. `until` is when a screen that was left open begins a new one, in milliseconds. */
export type Night = { tonight: string; lastNight: string; until: number };

const keyOf = (day: Date) => `${day.getFullYear()}-${day.getMonth() + 1}-${day.getDate()}`;

export function nightOf(now: Date): Night {
  const day = midnight(now, now.getHours() < ENDS_AT ? -1 : 0);
  return { tonight: keyOf(day), lastNight: keyOf(midnight(day, -1)), until: timeOn(midnight(day, 1), NOON).getTime() };
}

export const nightKey = (time: number) => nightOf(new Date(time)).tonight;

/** Tonight. Who is up past five keeps it until noon. */
export function useNight(now: Date) {
  const [night, setNight] = useState(() => nightOf(now));
  if (now.getTime() < night.until) return night;
  const next = nightOf(now);
  setNight(next);
  return next;
}
