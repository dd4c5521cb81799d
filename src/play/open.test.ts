/*
 * Checks the gate against hurried taps and the origin that a visit takes over, with a mocked
 * router and fake timers. The tests share one gate, so the later ones begin by letting 700 ms
 * pass.
 */
import { router } from 'expo-router';
import { ignoreSecondTap, openApp, takeOpenFrom } from './open';

jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));
jest.useFakeTimers();

const opened = () => (router.push as jest.Mock).mock.calls.map(([route]) => route.params.id);

test('two quick taps open one mini-app, whatever happens to the clock on the wall', () => {
  openApp('slime', 'plan');
  // The wall clock goes back an hour here. A gate that measured by `Date.now()` would still refuse
  // the tap at 700 ms.
  jest.setSystemTime(Date.now() - 3_600_000);
  jest.advanceTimersByTime(699);
  openApp('sudoku');
  expect(opened()).toEqual(['slime']);
  expect(takeOpenFrom()).toBe('plan');

  jest.advanceTimersByTime(1);
  openApp('sudoku');
  expect(opened()).toEqual(['slime', 'sudoku']);
  expect(takeOpenFrom()).toBe('browse');
});

test('a visit that no tap began comes from a link', () => {
  jest.advanceTimersByTime(700);
  openApp('slime', 'sos');
  jest.advanceTimersByTime(2_999);
  // The first call takes the origin and clears it, so the second finds none.
  expect([takeOpenFrom(), takeOpenFrom()]).toEqual(['sos', 'link']);

  openApp('slime', 'sos');
  jest.advanceTimersByTime(3_000);
  expect(takeOpenFrom()).toBe('link');
});

test('the second tap on an answer opens nothing on the screen below', () => {
  jest.advanceTimersByTime(700);
  const before = opened();
  ignoreSecondTap();
  openApp('slime');
  expect(opened()).toEqual(before);
  jest.advanceTimersByTime(700);
  openApp('slime');
  expect(opened()).toEqual([...before, 'slime']);
});
