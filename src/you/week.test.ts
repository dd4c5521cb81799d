/*
 * Checks the geometry of the week's chart without drawing anything. Days go through `chartBars`,
 * whose heights and places are compared with fractions worked out by hand. The last test hands
 * that result on to `goalDashes` and looks where the line is broken.
 */
import { chartBars, goalDashes } from './week';

const chart = (goal: number, ...minutes: number[]) => {
  const days = minutes.map((value) => ({ label: '', minutes: value, today: false }));
  return chartBars(days, goal, 70 * minutes.length, 148); // leaves 100 for the bars
};

// The highest of the goal, the minutes and 1 fills 1 / 1.1 of the room. With 45 minutes the scale
// ends at 49.5, so a goal of 10 stands at 10 / 49.5.
test.each([
  { when: 'nothing was played', goal: 10, minutes: [0, 0], line: 10 / 11, tallest: 0 },
  { when: 'a day goes beyond the goal', goal: 10, minutes: [45, 0], line: 10 / 49.5, tallest: 1 / 1.1 },
  { when: 'there is no goal', goal: 0, minutes: [0, 0], line: 0, tallest: 0 },
])('bars and goal share one scale when $when', ({ goal, minutes, line, tallest }) => {
  const { base, goalY, bars } = chart(goal, ...minutes);
  expect(base - goalY).toBeCloseTo(100 * line);
  expect(bars[0].full).toBeCloseTo(100 * tallest);
});

test('bars stand in the middle of their day', () => {
  expect(chart(10, 5, 5).bars.map(({ x, width, middle }) => [x, width, middle])).toEqual([
    [20, 30, 35],
    [90, 30, 105],
  ]);
});

test('the line at the goal stops around a number that it would strike through', () => {
  const days = [10, 7, 14, 4].map((minutes) => ({ label: '', minutes, today: false }));
  const chart = chartBars(days, 10, 280, 120);
  const parts = goalDashes(chart, 280);
  const struck = ({ middle }: (typeof chart.bars)[number]) => parts.every(([from, to]) => middle < from || middle > to);
  // The line lies at 47.25, and the 7 with its air takes up about 42.3 to 59.3; the other numbers
  // stand clear of it.
  expect(chart.bars.filter(struck).map(({ day }) => day.minutes)).toEqual([7]);
  expect([parts[0][0], parts[parts.length - 1][1]]).toEqual([0, 280]);
});
