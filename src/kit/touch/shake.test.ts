/*
 * Feeds made-up pulls to `onShake` through a mocked motion sensor and checks how often the
 * listener has been called after each. The names begin with `mock` because Jest lifts `jest.mock`
 * above them and allows no others inside.
 */
import type { Pull } from '@/platform/motion.types';
import { onShake } from './shake';

let mockReport: (pull: Pull) => void = () => {};
const mockStop = jest.fn();
jest.mock('@/platform/motion', () => ({
  onMotion: (listener: typeof mockReport) => {
    mockReport = listener;
    return mockStop;
  },
}));

test('one shaking counts once, and a phone at rest or in a pocket not at all', () => {
  jest.useFakeTimers();
  const shaken = jest.fn();
  const end = onShake(shaken);
  // Each row is the wait, the pull and the calls so far. The first shake counts at 160 ms; the
  // pull at 1640 is 1480 later, still within the gap of 1500, and the one at 1740 is past it.
  for (const [ms, x, times] of [
    [0, 1, 0],
    [80, 1.8, 0],
    [80, 2, 1],
    [80, 2.4, 1],
    [1400, 2, 1],
    [100, -2, 2],
  ]) {
    jest.advanceTimersByTime(ms);
    mockReport({ x, y: 0, z: 0 });
    expect(shaken).toHaveBeenCalledTimes(times);
  }
  end();
  expect(mockStop).toHaveBeenCalled();
});
