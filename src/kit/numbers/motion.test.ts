/*
 * Checks that `approach`, `swing` and `towards` reach their goals, the first two at three frame
 * rates over the same stretch of time.
 */
import { approach, swing, towards } from './motion';

test.each([24, 60, 120])('at %i frames a second things move alike, and come to rest', (rate) => {
  let drawer = 0;
  const branch = { at: 0, speed: 0 };
  for (let frame = 0; frame < rate / 2; frame++) {
    drawer = approach(drawer, 100, 1 / rate, 0.25);
    swing(branch, 100, 1 / rate, 12, 0.3);
  }
  // Half a second at 0.25 s leaves e^-2 of the way: 100 × (1 − 0.135) = 86.5.
  expect(drawer).toBeCloseTo(86.5, 1);
  expect(branch.at).toBeGreaterThan(84);
  expect(branch.at).toBeLessThan(89);

  let frames = 0;
  // The bound keeps a spring that never rests from looping forever.
  while (swing(branch, 100, 1 / rate, 12, 0.3)) expect(++frames).toBeLessThan(4 * rate);
  expect(branch).toEqual({ at: 100, speed: 0 });
  for (let frame = 0; frame < 3 * rate; frame++) drawer = approach(drawer, 100, 1 / rate, 0.25);
  expect(drawer).toBe(100);
});

test('an even way ends where it shall', () => {
  expect(towards(3, 10, 2)).toBe(5);
  expect(towards(9, 10, 2)).toBe(10);
  expect(towards(3, -10, 2)).toBe(1);
});
