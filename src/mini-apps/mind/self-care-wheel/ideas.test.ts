/*
 * Pins the list of ideas and the deals made from it, with fixed seeds, so that a change in order
 * or in the use of random numbers shows up as a failure.
 */
import { hashSeed, rng } from '@/kit';
import { ALL_CATS, catOf, deal, IDEAS, SLOTS } from './ideas';

test('an idea fits on its wedge and its card, and keeps its place', () => {
  expect(IDEAS).toHaveLength(60);
  expect([13, 59].map((i) => [IDEAS[i].cat, IDEAS[i].label])).toEqual([
    ['mind', '5-4-3-2-1'],
    ['joy', 'Daydream'],
  ]);
  const unfit = IDEAS.filter(
    ({ label, text }) => label.length < 5 || label.length > 17 || text.length < 39 || text.length > 81 || !text.endsWith('.'),
  );
  expect(unfit).toEqual([]);
  expect(catOf('joy')?.name).toBe('Joy');
  expect(catOf('')).toBeUndefined();
});

test('a day has its own wheel', () => {
  const random = rng(hashSeed('2026-11-17:self-care-wheel')); // 17 December 2026
  expect(deal(random, ALL_CATS, SLOTS)).toEqual([23, 34, 42, 56, 3, 19, 20, 35, 47, 54, 4, 16]);
});

test('what has not been tried comes first, and one kind fills ten wedges', () => {
  const tried = new Set([0, 1, 2, 3, 4, 5, 6, 7, 8]);
  // Two rounds over six kinds give body two places: 9, the one body idea not yet tried, comes
  // first, then any of the tried ones.
  const ofBody = deal(rng(5), ALL_CATS, SLOTS, tried).filter((i) => i < 10);
  expect(ofBody).toEqual([9, expect.any(Number)]);
  expect(deal(rng(5), ['mind'], SLOTS).sort((a, b) => a - b)).toEqual([10, 11, 12, 13, 14, 15, 16, 17, 18, 19]);
});
