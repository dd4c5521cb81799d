/*
 * Checks the muscle script in two ways: how its fixed steps and open ends fill sits of several
 * lengths, and what one group goes through with two rounds and a rest.
 */
import { plan } from '../guided/plan';
import { GROUPS, pmrScript } from './script';

test.each([
  { minutes: 4, steps: 38, ends: 0 },
  { minutes: 6, steps: 38, ends: 54 },
  { minutes: 10, steps: 74, ends: 60 },
  { minutes: 12, steps: 74, ends: 120 },
  { minutes: 14, steps: 86, ends: 90 },
])('$minutes minutes have $steps steps, and begin and end with $ends seconds', ({ minutes, steps, ends }) => {
  // At 6 minutes the groups take 12 × 21 = 252 of 360 seconds, so each end gets 54. At 4 minutes
  // nothing is left, and both get 0.
  const planned = plan(pmrScript(minutes), minutes).steps;
  expect(planned).toHaveLength(steps);
  expect([planned[0].dur, planned.at(-1)?.dur]).toEqual([ends, ends]);
});

test('a group is tensed twice, the second time more quietly, and then rests', () => {
  const hands = pmrScript(14)
    .slice(1, 8)
    .map(({ title, kind, secs, bell, lines }) => [title, kind, secs, bell, lines[0]]);
  const { tense, release, again, soak } = GROUPS[0];
  // `HOLD` and `LET_GO` are not exported, so their texts are read from the result.
  const [hold, letGo] = [hands[1][4], hands[5][4]];
  expect(hands).toEqual([
    ['Hands', 'prep', 6, 'bell-soft', tense],
    ['Hands · tense', 'tense', 5, 'breath-in', hold],
    ['Hands · release', 'release', 10, 'breath-out', release],
    ['Hands', 'prep', 4, undefined, again],
    ['Hands · tense', 'tense', 5, 'breath-in', hold],
    ['Hands · release', 'release', 10, 'breath-out', letGo],
    ['Hands · rest', 'soak', 15, undefined, soak],
  ]);
});
