import { dayKey, streakFrom } from '@/kit';
import { dayIndex, lastDays, noonOf } from '@/kit/time/days';
import { PLANT_KINDS, type PlantKind, stageOf } from './plants';

export type Habit = {
  id: string;
  name: string;
  plant: PlantKind;
  /** The days on which it was done, as day keys, in the order in which they were noted. */
  days: string[];
  created: number;
  /** Whether its full bloom has been celebrated. */
  bloomed: boolean;
};

export type HabitGardenRecord = {
  v: 1;
  habits: Habit[];
  /** The last day on which the whole garden was watered. */
  allDoneDay?: string;
};

export const MAX_HABITS = 6;
export const MAX_NAME = 32;
const MAX_DAYS = 400;
const DAY_KEY = /^\d{4}-\d{2}-\d{2}$/;

const isRecord = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null;
const isPlant = (value: unknown): value is PlantKind => PLANT_KINDS.includes(value as PlantKind);

/** An older garden kept its days as a map from day keys to flags. */
function daysOf(stored: unknown) {
  const listed = Array.isArray(stored) ? stored : isRecord(stored) ? Object.keys(stored).filter((key) => stored[key]) : [];
  const keys = listed.filter((day): day is string => typeof day === 'string' && DAY_KEY.test(day));
  return [...new Set(keys)].slice(-MAX_DAYS);
}

/** Whatever was stored, as a garden. */
export function normalizeGarden(stored: unknown): HabitGardenRecord {
  const { habits, allDoneDay } = isRecord(stored) ? stored : {};
  const ids = new Set<string>();
  const clean = (Array.isArray(habits) ? habits : []).flatMap((habit: unknown, i): Habit[] => {
    if (!isRecord(habit)) return [];
    const { id: own, name, plant, days, created, bloomed } = habit;
    let id = typeof own === 'string' && own ? own : `habit-${i}`;
    while (ids.has(id)) id = `${id}-${i}`;
    ids.add(id);
    return [
      {
        id,
        name: typeof name === 'string' && name.trim() ? name.slice(0, MAX_NAME) : 'My habit',
        plant: isPlant(plant) ? plant : PLANT_KINDS[i % PLANT_KINDS.length],
        days: daysOf(days),
        created: typeof created === 'number' && Number.isFinite(created) ? created : 0,
        bloomed: bloomed === true,
      },
    ];
  });
  return { v: 1, habits: clean.slice(0, MAX_HABITS), ...(typeof allDoneDay === 'string' && { allDoneDay }) };
}

/** Days in a row up to today, or up to yesterday while today is still to come. */
export const streakOf = (days: readonly string[]) => streakFrom(Object.fromEntries(days.map((day) => [day, true])));

/** The most days in a row. */
export function bestStreak(days: readonly string[]) {
  const noons = [...new Set(days)].sort().map((day) => noonOf(day).getTime());
  let [best, row] = [0, 0];
  noons.forEach((noon, i) => {
    row = i > 0 && dayIndex(noons[i - 1], noon) === 1 ? row + 1 : 1;
    best = Math.max(best, row);
  });
  return best;
}

/** A plant that has had water, but none for three days. */
export const isThirsty = ({ days }: Habit, today: Date) => days.length > 0 && !lastDays(today, 3).some(({ key }) => days.includes(key));

export const isDone = ({ days }: Habit, today: Date) => days.includes(dayKey(today));

export const wateredToday = (habits: readonly Habit[], today: Date) => habits.filter((habit) => isDone(habit, today)).length;
export const inBloom = (habits: readonly Habit[]) => habits.filter(({ days }) => stageOf(days.length) >= 5).length;

export type Finale = { kind: 'bloom'; id: string; name: string; plant: PlantKind } | { kind: 'all'; day: string };

/** What there is to celebrate once this habit has been watered. */
export function finaleOf({ habits, allDoneDay }: HabitGardenRecord, habit: Habit, today: Date): Finale | undefined {
  const { id, name, plant, days, bloomed } = habit;
  if (stageOf(days.length + 1) >= 5 && !bloomed) return { kind: 'bloom', id, name, plant };
  const day = dayKey(today);
  const others = habits.filter((other) => other.id !== id);
  if (others.length > 0 && allDoneDay !== day && others.every((other) => isDone(other, today))) return { kind: 'all', day };
}

export const changed = (garden: HabitGardenRecord, id: string, change: (habit: Habit) => Partial<Habit>): HabitGardenRecord => ({
  ...garden,
  habits: garden.habits.map((habit) => (habit.id === id ? { ...habit, ...change(habit) } : habit)),
});

export const withDay = ({ days }: Habit, day: string) => ({ days: days.includes(day) ? days : [...days, day].slice(-MAX_DAYS) });

/** The finale has been shown: it does not come again. */
export const celebrated = (garden: HabitGardenRecord, finale: Finale) =>
  finale.kind === 'all' ? { ...garden, allDoneDay: finale.day } : changed(garden, finale.id, () => ({ bloomed: true }));
