/*
 * Tests the timer's state functions, which take the time as an argument, so no clock has to be
 * faked or waited for. States are built from NEW_TIMER with a few changes, passed through one or
 * more functions and compared with the outcome.
 */
import { configured, elapsedOf, type FocusTimerState, finished, leftOf, NEW_TIMER, paused, setTo, skipped, started } from './timer';

const MINUTE = 60_000;
/**
 * Months count from 0, so 2 is March.
 */
const at = (day: number, hour: number, minute: number) => new Date(2026, 2, day, hour, minute).getTime();
const timer = (changes: Partial<FocusTimerState> = {}): FocusTimerState => ({ ...NEW_TIMER, ...changes });

test('time is kept by when the phase ends', () => {
  const begun = started(timer(), 0);
  expect(leftOf(begun, 10 * MINUTE)).toBe(15 * MINUTE);
  // 1 - 20 / 25 is not exactly 0.2 in floating point.
  expect(elapsedOf(begun, 5 * MINUTE)).toBeCloseTo(0.2);
  const held = paused(begun, 10 * MINUTE);
  expect(held).toMatchObject({ endAt: null, remaining: 15 * MINUTE });
  // The 15 minutes left are added to the new start, so the 90 minutes of pause cost nothing.
  expect(started(held, 100 * MINUTE).endAt).toBe(115 * MINUTE);
});

test('a focus phase that ran out over midnight counts on the day on which it ended', () => {
  const running = timer({ endAt: at(1, 23, 50), task: ' Write ' });
  expect(finished(running, at(2, 0, 10))).toMatchObject({
    phase: 'short',
    endAt: null,
    remaining: 5 * MINUTE,
    cycle: 1,
    sessions: 1,
    log: [{ at: at(1, 23, 50), task: 'Write', min: 25 }],
    days: { '2026-03-01': 25 },
  });
  const goesOn = { ...running, cfg: { ...NEW_TIMER.cfg, autoStart: true } };
  // The break starts when the end is noticed, at 0:10, not at 23:50.
  expect(finished(goesOn, at(2, 0, 10))).toMatchObject({ phase: 'short', endAt: at(2, 0, 15) });
  // toBe asks for the very same object: a minute early, nothing is copied.
  expect(finished(running, at(1, 23, 49))).toBe(running);
});

test('every fourth focus phase leads to a long break, and a skipped one does not count', () => {
  let now = 0;
  let state = timer();
  const breaks = [1, 2, 3, 4].map(() => {
    now += 25 * MINUTE;
    // setTo comes first because each round leaves the state in a break. The phase ends exactly at
    // `now`, which already counts as run out.
    state = finished(started(setTo(state, 'focus'), now - 25 * MINUTE), now);
    return state.phase;
  });
  expect(breaks).toEqual(['short', 'short', 'short', 'long']);
  expect(state).toMatchObject({ cycle: 0, sessions: 4 });
  // (3 + 1) % 4 is 0, so a long break is due, yet `cycle` stays at 3.
  expect(skipped(timer({ cycle: 3 }))).toMatchObject({ phase: 'long', cycle: 3, sessions: 0, log: [] });
  expect(finished(started(state, now), now + 15 * MINUTE)).toMatchObject({ phase: 'focus', sessions: 4 });
});

test('the log keeps 60 phases, and the days the last 90', () => {
  const log = Array.from({ length: 60 }, (_, i) => ({ at: -i, task: '', min: 25 }));
  const days = Object.fromEntries(Array.from({ length: 90 }, (_, i) => [`day ${i}`, 25]));
  const after = finished(timer({ endAt: at(1, 12, 0), log, days }), at(1, 12, 0));
  expect(after.log).toHaveLength(60);
  expect(after.log[0].at).toBe(at(1, 12, 0));
  expect(Object.keys(after.days)).toHaveLength(90);
  // The new day comes last and pushes out the first key.
  expect(after.days).not.toHaveProperty(['day 0']);
});

test.each([
  { to: 30, from: 'its beginning', remaining: 25, left: 30 },
  { to: 10, from: 'a pause', remaining: 12, left: 10 },
  { to: 40, from: 'a pause', remaining: 12, left: 12 },
])('a length of $to minutes leaves $left, set in $from', ({ to, remaining, left }) => {
  const after = configured(timer({ remaining: remaining * MINUTE }), { focus: to });
  expect(leftOf(after, 0)).toBe(left * MINUTE);
});

test('a running phase keeps its end when its length is changed, and books the new length', () => {
  const running = configured(started(timer(), 0), { focus: 40 });
  expect(running.endAt).toBe(25 * MINUTE);
  expect(finished(running, 25 * MINUTE).log[0].min).toBe(40);
  const fewer = configured(timer({ cycle: 4, cfg: { ...NEW_TIMER.cfg, every: 6 } }), { every: 3 });
  // Cut to 3 - 1, so the next focus phase leads to the long break.
  expect(fewer.cycle).toBe(2);
});
