/*
 * Pins down how `heaviest` ranks: by points after reversal, with ties in question order, three at
 * most, and nothing that earned only two.
 */
import { heaviest } from './ResultView';

const themes = (answers: number[]) => heaviest(answers).map(({ theme }) => theme);

test('three items stand out at the most: the heaviest first, then the earliest', () => {
  expect(themes([3, 1, 4, 1, 2, 4, 0, 3, 2, 3])).toEqual(['Nervousness', 'Workload', 'Irritations']);
  expect(themes([4, 4, 4, 4, 4, 4, 4, 4, 4, 4])).toEqual(['Unexpected events', 'Sense of control', 'Nervousness']);
  expect(themes([2, 2, 2, 2, 2, 2, 2, 2, 2, 2])).toEqual([]);
});
