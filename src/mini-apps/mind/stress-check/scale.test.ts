/*
 * Checks the sums, reversal included, and the edges of the bands.
 */
import { bandOf, ITEMS, MAX, scoreOf } from './scale';

const all = (answer: number) => ITEMS.map(() => answer);
/**
 * The costliest answer to each item. Taking each from 4 gives the lowest total.
 */
const worst = ITEMS.map(({ reverse }) => (reverse ? 0 : 4));

// The same answer throughout never reaches an end: all 0 still earns 4 * 4 = 16 from the reversed
// items, all 4 earns 6 * 4 = 24 from the others.
test.each([
  { answers: all(0), score: 16, label: 'Moderate stress' },
  { answers: all(2), score: 20, label: 'Moderate stress' },
  { answers: all(4), score: 24, label: 'Moderate stress' },
  { answers: [3, 1, 4, 1, 2, 4, 0, 3, 2, 3], score: 27, label: 'High stress' },
  { answers: worst, score: MAX, label: 'High stress' },
  { answers: worst.map((answer) => 4 - answer), score: 0, label: 'Low stress' },
])('$answers earn $score: $label', ({ answers, score, label }) => {
  expect(scoreOf(answers)).toBe(score);
  expect(bandOf(score).label).toBe(label);
});

test('bands meet without a gap', () => {
  expect([13, 14, 26, 27, 40].map((score) => bandOf(score).key)).toEqual(['low', 'moderate', 'moderate', 'high', 'high']);
});
