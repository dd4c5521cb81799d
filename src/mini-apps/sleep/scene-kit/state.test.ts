import { rand, rng } from '@/kit/numbers/random';
import { between } from './state';

test('a state draws the numbers of its seed, and moves on', () => {
  const state = { seed: 1 };
  const draws = [rand(state), rand(state), rand(state)];
  expect(draws.map((draw) => Number(draw.toFixed(10)))).toEqual([0.6270739406, 0.0027357212, 0.52744704]);
  expect(rand({ seed: 0 })).toBeCloseTo(0.2664292087, 10);

  const kit = rng(1);
  expect(draws).toEqual([kit(), kit(), kit()]);

  expect(between(state, 5, 5)).toBe(5);
  kit();
  expect(rand(state)).toBe(kit());
});
