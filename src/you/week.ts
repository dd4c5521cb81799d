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

/** From the head of a bar to the foot of its number. */
export const VALUE_GAP = 6;
const NUMBER = { high: 9, digit: 7, air: 4 };

export const minutesText = ({ minutes }: ChartDay) => (minutes < 1 ? '<1' : String(Math.round(minutes)));

/** The parts of the line at the goal, from the left: it stops around the numbers that it would strike through. */
export function goalDashes({ base, goalY, bars }: ReturnType<typeof chartBars>, width: number) {
  const parts: [from: number, to: number][] = [];
  let from = 0;
  for (const { day, middle, full } of bars) {
    const foot = base - full - VALUE_GAP;
    if (day.minutes <= 0 || goalY > foot + NUMBER.air || goalY < foot - NUMBER.high - NUMBER.air) continue;
    const half = (NUMBER.digit * minutesText(day).length) / 2 + NUMBER.air;
    parts.push([from, middle - half]);
    from = middle + half;
  }
  return [...parts, [from, width] as const].filter(([start, end]) => end > start);
}
