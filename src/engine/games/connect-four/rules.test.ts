/*
 * Checks the rules and the three rivals without world or timers: the table of fours, how strong
 * each rival plays, single positions with one right answer, and the disc that lost a game. Seeded
 * or fixed random numbers make each run the same.
 */
import { pick, rng } from '@/kit/numbers/random';
import { contest, thinker } from '../../shared/rival/contest.testing';
import { MINDS, type Rival } from '../../shared/rival/rivals';
import type { Played, Side } from '../../shared/rival/rules';
import { weigh } from '../../shared/rival/weigh';
import { conclude } from '../../shared/thinking/think';
import { cellOf, FOUR } from './game';
import { boardFor, cellAt, FOURS, ROWS } from './rules';
import { findSlip } from './slip';

const decide = (who: Rival, moves: readonly number[], first: Side, random: () => number) =>
  conclude(weigh(boardFor(who, moves, first), MINDS[who], random));

test('four in a row stand in one line, and never go on at the foot of the next column', () => {
  // Lying, upright, and twelve for each slant. Cells count up column by column: 3, 4, 5, 6 would
  // leave the top of column 0 for the foot of column 1, and the last step would differ.
  expect(FOURS).toHaveLength(24 + 21 + 2 * 12);
  for (const { cells } of FOURS) {
    const steps = cells
      .slice(1)
      .map((cell, n) => [Math.floor(cell / ROWS) - Math.floor(cells[n] / ROWS), (cell % ROWS) - (cells[n] % ROWS)]);
    expect(steps).toEqual([steps[0], steps[0], steps[0]]);
  }
});

test.each([
  ['dog', 100, 70],
  ['cat', 100, 95],
  ['owl', 10, 10],
] as const)('the %s plays by the rules, and mostly beats a random hand', (who, games, least) => {
  const random = rng(7);
  const chance = ({ moves, first }: Played<number>) => pick(random, boardFor('owl', moves, first).moves());
  // What is won counts for the player named last.
  expect(contest(FOUR, chance, thinker(FOUR, who, random), games).won).toBeGreaterThanOrEqual(least);
});

test.each([
  ['cat', 'dog', 20],
  ['owl', 'cat', 8],
] as const)('the %s beats the %s', (strong, weak, games) => {
  const random = rng(3);
  const { won, lost } = contest(FOUR, thinker(FOUR, weak, random), thinker(FOUR, strong, random), games);
  // Draws count for neither: of eight games, 6 to 2 is enough, 5 to 3 is not.
  expect(won).toBeGreaterThan(2 * lost);
});

// The diagonal runs from the foot of column 0 to row 3 of column 3. The dog isn't listed, as
// nothing is asked of him there.
test.each([
  ['your row is blocked by all', [0, 6, 1, 6, 2], { dog: 3, cat: 3, owl: 3 }],
  ['your diagonal is seen by the cat and the owl', [0, 1, 1, 2, 2, 3, 2, 3, 3, 6, 4], { cat: 3, owl: 3 }],
])('%s', (_, moves, answers) => {
  for (const [who, column] of Object.entries(answers)) expect(decide(who as Rival, moves, 0, () => 0.9)).toBe(column);
});

// Side 1 begins and wins along the foot. In the first game only column 3 could still stop 0, 1, 2,
// and the third disc went to column 6 instead.
test.each([
  { when: 'a three was not closed', moves: [0, 6, 1, 6, 2, 6, 3], slip: cellAt(6, 2) },
  { when: 'a three had two open ends, so the disc before counts', moves: [2, 6, 3, 6, 4, 6, 5], slip: cellAt(6, 1) },
])('a lost game shows where it was lost: $when', ({ moves, slip }) => expect(cellOf({ moves }, findSlip(moves, 1) ?? -1)).toBe(slip));
