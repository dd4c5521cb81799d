/*
 * Checks the pure steps of a quiz, dealing, answering and booking, and the swipe rule of the
 * cards. Seeded random numbers make each deal repeatable.
 */
import { rng } from '@/kit';
import { wayOf } from './Learn';
import { answered, booked, dealRound, QUESTIONS, seenInCycle } from './quiz';
import { NEW_RECORD, type ReframeRecord } from './record';
import { EXAMPLES } from './traps';

const ids = EXAMPLES.map(({ id }) => id);

test('thoughts that were not asked yet come first', () => {
  // Thoughts 5 to 59 count as seen, so 0 to 4 have to fill the first five places, in whatever
  // order.
  const asked = dealRound(ids.slice(5), rng(3)).qs.map(({ ex }) => ex);
  expect(asked.slice(0, 5).sort()).toEqual([0, 1, 2, 3, 4]);
  expect(new Set(asked).size).toBe(QUESTIONS);
});

test('six rounds ask each thought once, among four traps with its own, and the seventh begins anew', () => {
  let record: ReframeRecord = NEW_RECORD;
  const rand = rng(7);
  for (let round = 0; round < 6; round++) {
    for (const { ex, opts } of dealRound(seenInCycle(record), rand).qs) {
      expect(new Set(opts).size).toBe(4);
      expect(opts).toContain(EXAMPLES[ex].d);
      // Booking inside the loop is fine: the round was dealt before its first answer.
      record = booked(record, ex, true);
    }
  }
  // Compared as numbers, since a plain sort would put 10 before 2.
  expect([...record.seen].sort((a, b) => a - b)).toEqual(ids);
  expect(Object.values(record.acc)).toEqual(Array(12).fill([5, 5]));
  expect(seenInCycle(record)).toEqual([]);
});

test('an answer counts for the trap of its thought, and a wrong one ends the streak', () => {
  let round = dealRound([], rng(1));
  const answers = [true, true, false, true];
  answers.forEach((right, at) => {
    const { ex, opts } = round.qs[at];
    const { d } = EXAMPLES[ex];
    // The test moves “at” itself, because answered leaves it alone. The streak runs 1, 2, 0, 1.
    round = answered({ ...round, at }, right ? d : (opts.find((id) => id !== d) ?? ''));
  });
  expect(round).toMatchObject({ correct: 3, streak: 1, bestStreak: 2 });
  // Asked twice, thought 0 is listed once but counted twice.
  const wrong = booked(booked(NEW_RECORD, 0, true), 0, false);
  expect(wrong).toMatchObject({ seen: [0], acc: { 'all-or-nothing': [1, 2] } });
});

test.each([
  { moved: -75, speed: 0, way: 0, when: 'it has gone just a quarter' },
  { moved: -76, speed: 0, way: 1, when: 'it has gone further to the left' },
  { moved: 76, speed: 0, way: -1, when: 'it has gone further to the right' },
  { moved: 20, speed: 901, way: -1, when: 'it was flicked' },
  { moved: 200, speed: -901, way: 1, when: 'it was flicked back' },
])('a card 300 wide goes $way when $when', ({ moved, speed, way }) => {
  expect(wayOf(moved, speed, 300)).toBe(way);
});
