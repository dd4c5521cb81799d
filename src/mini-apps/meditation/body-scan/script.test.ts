/*
 * Checks how many steps each length keeps, that they fill the whole time, and that the artwork
 * knows every region named.
 */
import { REGIONS } from '../guided/body/regions';
import { plan } from '../guided/plan';
import { BODY_SCAN } from './script';

test.each([
  { minutes: 5, steps: 10, lines: 3 },
  { minutes: 10, steps: 16, lines: 4 },
  { minutes: 15, steps: 19, lines: 4 },
])('visits $steps places in $minutes minutes', ({ minutes, steps, lines }) => {
  const scan = plan(BODY_SCAN, minutes);
  expect(scan.steps).toHaveLength(steps);
  // The fourth line, from ten minutes on, is the step's `extra`.
  expect(scan.steps[0].lines).toHaveLength(lines);
  expect(scan.total).toBeCloseTo(minutes * 60);
  expect(scan.steps.filter(({ region = '' }) => !(region in REGIONS))).toEqual([]);
});
