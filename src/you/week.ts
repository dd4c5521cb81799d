export type ChartDay = { label: string; minutes: number; today: boolean };

const LABEL_ROOM = 26;
const VALUE_ROOM = 22;

/** Where the bars of a chart stand. `full` is a bar's height when it has grown. */
export function chartBars(days: readonly ChartDay[], goal: number, width: number, height: number) {
  const slot = width / days.length;
  const barWidth = Math.min(30, 0.56 * slot);
  const base = height - LABEL_ROOM;
  const perMinute = (base - VALUE_ROOM) / (1.1 * Math.max(goal, 1, ...days.map(({ minutes }) => minutes)));
  return {
    base,
    goalY: base - goal * perMinute,
    bars: days.map((day, i) => ({
      day,
      x: slot * i + (slot - barWidth) / 2,
      middle: slot * i + slot / 2,
      width: barWidth,
      full: Math.max(0, day.minutes) * perMinute,
    })),
  };
}
