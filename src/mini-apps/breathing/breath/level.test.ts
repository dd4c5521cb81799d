/*
 * Checks that the level read from a place in the cycle agrees with the worked-out breath, with the
 * empty plan and with the clock's own levelAt().
 */
import { levelAt, STILL } from './clock';
import { fillAt } from './level';
import { simple, toPlan } from './plan';

const relax = toPlan(simple(4, 7, 8), 0);

test.each([
  { when: 'the breath begins', u: 0, level: 0 },
  { when: 'half of it is in', u: 2 / 19, level: 0.5 },
  { when: 'the in-breath ends', u: 4 / 19, level: 1 },
  { when: 'it is held', u: 10 / 19, level: 1 },
  { when: 'half of it is out', u: 15 / 19, level: 0.5 },
  { when: 'the next cycle begins', u: 1, level: 0 },
  { when: 'a whole cycle lies ahead', u: 1 + 2 / 19, level: 0.5 },
  { when: 'it is a cycle ago', u: 2 / 19 - 1, level: 0.5 },
])('the sea stands at $level when $when', ({ u, level }) => {
  // For u = 2/19 the time is 2 s, half of the 4 s in-breath, and easeSine(0.5) is 0.5. One cycle
  // more or less changes nothing.
  expect(fillAt(relax, u)).toBeCloseTo(level, 6);
});

test('nothing is planned yet: the sea lies at its lowest', () => {
  expect(fillAt(toPlan([], 0), 0.3)).toBe(0);
});

test('scenes that look ahead see the breath as the clock will show it', () => {
  // Two in-breaths in a row: the second begins at 0.72, not at 0.
  const sigh = toPlan([{ kind: 'in', secs: 2, to: 0.72 }, ...simple(1, 0, 8)], 0);
  sigh.phases.forEach(({ start, dur }, idx) => {
    for (const p of [0, 0.3, 0.9]) {
      const clock = { ...STILL, plan: sigh, idx, from: sigh.phases[idx].from };
      expect(fillAt(sigh, (start + p * dur) / sigh.total)).toBeCloseTo(levelAt(clock, p), 6);
    }
  });
});
