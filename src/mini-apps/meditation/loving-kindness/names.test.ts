import { withNames } from './names';
import { circleAt, LOVING_KINDNESS } from './script';

const NOBODY = { loved: '', neutral: '', difficult: '' };

test.each([
  { typed: '', shown: 'Picture someone you love.' },
  { typed: '   ', shown: 'Picture someone you love.' },
  { typed: ' my partner ', shown: 'Picture my partner.' },
  { typed: '$&', shown: 'Picture $&.' },
  { typed: '{neutral}', shown: 'Picture {neutral}.' },
])('the name "$typed" reads: $shown', ({ typed, shown }) => {
  expect(withNames('Picture {loved}.', { ...NOBODY, loved: typed })).toBe(shown);
});

test('a question still belongs to the circle before it', () => {
  expect(LOVING_KINDNESS.map((_, index) => circleAt(LOVING_KINDNESS, index))).toEqual([0, 0, 0, 1, 1, 2, 2, 3, 4, 5]);
  expect(circleAt(LOVING_KINDNESS, 99)).toBe(5);
  expect(circleAt([], 0)).toBe(0);
});
