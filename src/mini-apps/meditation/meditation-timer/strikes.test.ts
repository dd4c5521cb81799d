/*
 * Checks the times and volumes of the strikes with fake timers and a playSound that only notes
 * what it was asked to play.
 */
import { playSound } from '@/kit';
import { Strikes } from './strikes';

jest.mock('@/kit', () => ({ ...jest.requireActual('@/kit'), playSound: jest.fn() }));

test('rings three times, each softer, and no more after it was called off', () => {
  jest.useFakeTimers();
  const heard: number[][] = [];
  jest.mocked(playSound).mockImplementation((_, { volume = 1 } = {}) => void heard.push([Date.now() - start, Number(volume.toFixed(2))]));
  const start = Date.now();
  const strikes = new Strikes();
  strikes.play('gong', 3);
  jest.advanceTimersByTime(10_000);
  expect(heard).toEqual([
    [0, 0.8],
    [2600, 0.68],
    [5200, 0.56],
  ]);
  strikes.play('gong', 3);
  jest.advanceTimersByTime(3000);
  strikes.clear();
  jest.advanceTimersByTime(10_000);
  // Three from the first round and two from the second, at 0 and 2600 ms; clear came before the
  // one at 5200.
  expect(heard).toHaveLength(5);
});
