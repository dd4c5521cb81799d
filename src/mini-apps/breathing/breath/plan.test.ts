/*
 * Checks the arithmetic of a cycle without any clock: its phases and levels, the count shown, the
 * end of a session and the labels.
 */
import { countFor, END_PLAN, secsLabel, shouldContinue, simple, toPlan } from './plan';

test('4-7-8 on the clock', () => {
  expect(toPlan(simple(4, 7, 8), 0)).toEqual({
    phases: [
      { dur: 4, kind: 0, from: 0, to: 1, start: 0 },
      { dur: 7, kind: 1, from: 1, to: 1, start: 4 },
      { dur: 8, kind: 2, from: 1, to: 0, start: 11 },
    ],
    total: 19,
    ready: true,
  });
  expect(toPlan([], 0)).toEqual(END_PLAN);
});

test('a hold keeps the level that it finds', () => {
  const levels = (startLevel: number, to?: number) =>
    toPlan(simple(0, 2, 0).concat({ kind: 'in', secs: 1, to }, { kind: 'hold', secs: 1 }), startLevel).phases.map((phase) => phase.to);
  // simple() drops its phases of 0 s, so the hold comes first and keeps the start level of 0.3.
  expect(levels(0.3, 0.62)).toEqual([0.3, 0.62, 0.62]);
  expect(levels(0)).toEqual([0, 1, 1]);
});

// With 4.0000004 s the small allowance rounds up to 4, not 5, so the count stays at 4.
test.each([
  { secs: 4, passed: 0, count: 1 },
  { secs: 4, passed: 4, count: 4 },
  { secs: 5.5, passed: 5, count: 6 },
  { secs: 0.6, passed: 0, count: 1 },
  { secs: 4.0000004, passed: 4, count: 4 },
])('after $passed of $secs seconds the count is $count', ({ secs, passed, count }) => {
  expect(countFor(secs, passed)).toBe(count);
});

test('a session ends at the end of the cycle nearest to its length; on a tie, the longer one wins', () => {
  const minute = { unit: 'min', value: 1 } as const;
  // Half of the next cycle is 4,000 ms: 56,000 reaches exactly 60,000 and goes on, 57,000 passes
  // it.
  expect([56_000, 57_000].map((queuedMs) => shouldContinue(minute, 7, queuedMs, 8000))).toEqual([true, false]);
});

test('lengths have a decimal only if they need it', () => {
  expect([6, 5.5, 0.6].map(secsLabel)).toEqual(['6s', '5.5s', '0.6s']);
});
