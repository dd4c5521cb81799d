import { useCallback, useMemo, useRef, useState } from 'react';
import { Easing, ReduceMotion, useSharedValue, withTiming } from 'react-native-reanimated';
import { dayKey, haptics, playSound, uid, usePersistentState } from '@/kit';
import { hasFields } from '@/kit/memory/likeness';
import { useToday } from '@/kit/time/days';
import { useTimers } from '@/kit/time/timers';
import { screenChanges } from '@/kit/touch/secondTap';
import {
  celebrated,
  changed,
  type Finale,
  finaleOf,
  type Habit,
  type HabitGardenRecord,
  isDone,
  MAX_HABITS,
  normalizeGarden,
  withDay,
} from './habits';
import { POUR_MS, REACHED_MS } from './layout';
import { type PlantKind, stageOf } from './plants';
import { timeOfDay } from './skies';

export const SOUNDS = ['pour', 'drip', 'sparkle', 'level-up', 'pop-soft', 'rustle'];

const EMPTY: HabitGardenRecord = { v: 1, habits: [] };
/** The rest is mended below. */
const USABLE = { habits: hasFields };

/** A watering under way: the habit as it was before, the stage that its plant comes to, and whether the water has reached it. */
export type Pouring = { habit: Habit; after: number; grows: boolean; reached: boolean };

/** The habits, and what happens while one of them is watered. */
export function useGarden() {
  const [stored, save] = usePersistentState('habit-garden', EMPTY, USABLE);
  const garden = useMemo(() => normalizeGarden(stored), [stored]);
  const today = useToday();
  const [tod] = useState(() => timeOfDay(new Date().getHours()));
  const [pouring, setPouring] = useState<Pouring>();
  const [bumps, setBumps] = useState<Record<string, number>>({});
  const [finale, setFinale] = useState<Finale>();
  const pourK = useSharedValue(0);
  const timers = useTimers();
  const busy = useRef(false); // at once, also for the second tap of a double tap

  const update = useCallback((change: (garden: HabitGardenRecord) => HabitGardenRecord) => save((s) => change(normalizeGarden(s))), [save]);

  const water = (habit: Habit) => {
    const now = new Date();
    if (busy.current || isDone(habit, now)) return;
    busy.current = true;
    screenChanges(); // the tick that comes under the finger is another button
    const after = stageOf(habit.days.length + 1);
    const grows = after > stageOf(habit.days.length);
    const earned = finaleOf(garden, habit, now);
    setPouring({ habit, after, grows, reached: false });
    pourK.value = 0;
    pourK.value = withTiming(1, { duration: POUR_MS, easing: Easing.linear, reduceMotion: ReduceMotion.Never });
    update((garden) => changed(garden, habit.id, (latest) => withDay(latest, dayKey(now))));
    playSound('pour', { volume: 0.65 });
    haptics.soft();

    timers.after(REACHED_MS, () => {
      setPouring((pouring) => pouring && { ...pouring, reached: true });
      setBumps((bumps) => ({ ...bumps, [habit.id]: (bumps[habit.id] ?? 0) + 1 }));
      haptics.light();
      if (grows) {
        playSound(after >= 5 ? 'level-up' : 'sparkle', { volume: 0.7 });
        haptics.success();
      } else playSound('drip', { volume: 0.5 });
    });
    timers.after(POUR_MS, () => {
      busy.current = false;
      setPouring(undefined);
      if (!earned) return;
      setFinale(earned);
      update((garden) => celebrated(garden, earned));
    });
  };

  return {
    ...garden,
    today,
    tod,
    pouring,
    pourK,
    bumps,
    finale,
    water,
    endFinale: () => setFinale(undefined),
    undoToday(habit: Habit) {
      if (busy.current) return;
      screenChanges();
      const today = dayKey();
      playSound('rustle', { volume: 0.5 });
      update((garden) => changed(garden, habit.id, ({ days }) => ({ days: days.filter((day) => day !== today) })));
    },
    remove: ({ id }: Habit) => update((garden) => ({ ...garden, habits: garden.habits.filter((habit) => habit.id !== id) })),
    plant(name: string, plant: PlantKind) {
      if (!name || garden.habits.length >= MAX_HABITS) return;
      const habit: Habit = { id: uid(), name, plant, days: [], created: Date.now(), bloomed: false };
      update((garden) => (garden.habits.length < MAX_HABITS ? { ...garden, habits: [...garden.habits, habit] } : garden));
      playSound('pop-soft', { volume: 0.7 });
      haptics.medium();
    },
  };
}

export type Garden = ReturnType<typeof useGarden>;
