/*
 * Pins the seeds and sequences of `random.ts` to fixed numbers, and checks how many draws a
 * shuffle takes and which faces a die shows.
 */
import { dailySeed, hashSeed, randInt, rng, shuffle } from './random';

test('seeds and sequences are the same on every phone', () => {
  expect(['', 'foobar'].map(hashSeed)).toEqual([2_166_136_261, 3_214_735_720]);
  const rand = rng(1);
  expect([rand(), rand(), rand()]).toEqual([0.6270739405881613, 0.002735721180215478, 0.5274470399599522]);
  // `rng` takes its seed modulo 2^32, so -1 and 4294967295 start alike.
  expect(rng(-1)()).toBe(rng(4_294_967_295)());
  jest.useFakeTimers({ now: new Date(2026, 11, 7, 0, 30) });
  expect(dailySeed('daily-journal')).toBe(hashSeed('2026-11-7:daily-journal'));
});

test('a shuffle keeps every item and takes one draw fewer than it has items', () => {
  const list = [1, 2, 3, 4, 5];
  const [rand, other] = [rng(7), rng(7)];
  expect([...shuffle(rand, list)].sort()).toEqual(list);
  // Five items cost 4 draws, so the twin generator is level again after 4.
  for (let i = 0; i < 4; i++) other();
  expect(rand()).toBe(other());
});

test('a die shows each of its faces, and no other', () => {
  const rand = rng(7);
  expect([...new Set(Array.from({ length: 1000 }, () => randInt(rand, 1, 6)))].sort()).toEqual([1, 2, 3, 4, 5, 6]);
});
