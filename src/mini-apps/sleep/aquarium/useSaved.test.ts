import { countsOf, withFish } from './useSaved';

test.each([
  { when: 'nothing is known', counts: {}, reads: [0, 0, 0, 0, 0, 0, 0] },
  { when: 'a number is too high', counts: { neon: 20, betta: -1 }, reads: [16, 0, 0, 0, 0, 0, 0] },
  { when: 'a record is damaged', counts: { guppy: '3', clown: null, gold: 'x', shark: 4 }, reads: [0, 3, 0, 0, 0, 0, 0] },
])('reads a tank when $when', ({ counts, reads }) => expect(countsOf(counts as object)).toEqual(reads));

test.each([
  { when: 'one more', counts: { neon: 2 }, step: 1, next: 3 },
  { when: 'one less than too many', counts: { neon: 20 }, step: -1, next: 15 },
  { when: 'none is left', counts: { neon: 0 }, step: -1, next: 0 },
  { when: 'the species is full', counts: { neon: 16 }, step: 1, next: 16 },
  { when: 'the tank is full', counts: { neon: 12, guppy: 12, clown: 6 }, step: 1, next: 12 },
] as const)('a press changes the number of fish: $when', ({ counts, step, next }) => {
  expect(withFish(counts, 0, step).neon).toBe(next);
});
