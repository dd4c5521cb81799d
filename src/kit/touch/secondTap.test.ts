/*
 * Checks which second tap counts after a tap that has changed the screen. Each case taps, reports
 * the change and taps again after some time, on a fake clock that `isMeant` reads too.
 */
import type { GestureResponderEvent } from 'react-native';
import { isMeant, screenChanges } from './secondTap';

jest.useFakeTimers();

const tap = (pageX?: number, pageY?: number) => isMeant({ nativeEvent: { pageX, pageY } } as GestureResponderEvent);

// From (40, 40) to (45, 38) is about 5 points, within `NEAR`; to (45, 90) it is about 50. Without
// a place the distance is NaN, which is less than nothing, so the press counts.
test.each([
  { second: 'at the same place', after: 200, at: [45, 38], meant: false },
  { second: 'later', after: 401, at: [45, 38], meant: true },
  { second: 'elsewhere', after: 200, at: [45, 90], meant: true },
  { second: 'without a place, as a screen reader gives it', after: 200, at: [], meant: true },
])('after a tap that changes the screen, a second tap $second is meant: $meant', ({ after, at, meant }) => {
  // The module keeps its last change from case to case. This second puts it out of reach of the
  // next first tap.
  jest.advanceTimersByTime(1000);
  expect(tap(40, 40)).toBe(true);
  screenChanges();
  jest.advanceTimersByTime(after);
  expect(tap(...at)).toBe(meant);
});

test('quick taps on a screen that stays all count', () => {
  jest.advanceTimersByTime(1000);
  tap(40, 40);
  screenChanges();
  jest.advanceTimersByTime(500);
  expect([tap(40, 40), tap(40, 40), tap(40, 40)]).toEqual([true, true, true]);
});

test('a key in a browser is meant, though it has no place', () => {
  expect(isMeant({})).toBe(true);
});
