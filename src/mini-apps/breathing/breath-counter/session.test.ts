/*
 * Drives a session with fake timers, so that Date.now() moves only when a test advances it. Taps
 * go through accept(), and the times read afterwards show what counts, what is offered and what is
 * dropped.
 */
import { Session } from './session';

test('a tap too soon after the last is the same breath, and the day log gets each part of a session once', () => {
  jest.useFakeTimers();
  const session = new Session();
  const tap = () => session.accept(Date.now());
  const pass = (ms: number) => jest.advanceTimersByTime(ms);

  expect(session.elapsed(Date.now())).toBe(0);
  const taps = [tap()];
  pass(449);
  taps.push(tap());
  pass(1);
  taps.push(tap());
  expect(taps).toEqual([true, false, true]);

  const offered = [40_000, 10_000, 20_000].map((ms) => {
    pass(ms);
    return session.consume(session.elapsed(Date.now()));
  });
  // The first part holds the 450 ms between the taps as well as its own 40,000; the later ones are
  // only what came since the last consume().
  expect(offered).toEqual([40_450, 10_000, 20_000]);

  session.reset();
  expect([tap(), session.elapsed(Date.now())]).toEqual([true, 0]);
});

test('a clock that is set back takes nothing from a session', () => {
  jest.useFakeTimers();
  const session = new Session();
  session.accept(Date.now());
  jest.advanceTimersByTime(60_000);
  expect(session.elapsed(Date.now() - 3_600_000)).toBe(60_000);
});

test('who falls asleep over it has not counted until morning', () => {
  jest.useFakeTimers();
  const session = new Session();
  session.accept(Date.now());
  jest.advanceTimersByTime(300_000);
  session.accept(Date.now());
  jest.advanceTimersByTime(60_000);
  expect(session.practised(Date.now())).toBe(360_000);
  jest.advanceTimersByTime(8 * 3_600_000);
  // The last tap was at 300,000 ms, far more than 600,000 ago, so the time falls back to it.
  expect(session.practised(Date.now())).toBe(300_000);
});
