/*
 * Offers a fixed list of daily goals, ticks the stored one and saves a tap at once.
 */
import { Group, Row, useSettings } from '@/kit';

const MINUTES = [5, 10, 15, 20, 30];

export function GoalPage() {
  // A stored goal outside the list leaves each row unticked.
  const goal = useSettings((s) => s.dailyGoalMin);
  return (
    <Group footer="Minutes of calm to aim for each day. A missed day never resets anything.">
      {MINUTES.map((minutes) => (
        <Row
          key={minutes}
          title={`${minutes} min`}
          trailing={minutes === goal && 'check'}
          onPress={() => useSettings.getState().set({ dailyGoalMin: minutes })}
        />
      ))}
    </Group>
  );
}
