import { pick, rng } from '@/kit/numbers/random';
import { MINDS, type Rival } from '../../shared/rival/rivals';
import { weigh } from '../../shared/rival/weigh';
import { boardFor, CELLS, cellAt, cellsOf, FOURS, fourIn, heightOf, ROWS, type Side } from './rules';
import { findSlip } from './slip';

function decide(who: Rival, moves: readonly number[], first: Side, random: () => number) {
  const thought = weigh(boardFor(who, moves, first), MINDS[who], random);
  for (;;) {
    const { done, value } = thought.next();
    if (done) return value;
  }
}

/** Plays a game; who wins, or nobody. */
function match(players: readonly ((moves: number[], first: Side) => number)[], first: Side) {
  const moves: number[] = [];
  for (;;) {
    const cells = cellsOf(moves, first) ?? [];
    if (fourIn(cells).length) return (first + moves.length + 1) % 2;
    if (moves.length === CELLS) return;
    const column = players[(first + moves.length) % 2](moves, first);
    expect(heightOf(cells, column)).toBeLessThan(ROWS);
    moves.push(column);
  }
}

test('four in a row stand in one line, and never go on at the foot of the next column', () => {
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
  const chance = (moves: number[], first: Side) => pick(random, boardFor('owl', moves, first).moves());
  let won = 0;
  for (let n = 0; n < games; n++) {
    if (match([chance, (moves, first) => decide(who, moves, first, random)], (n % 2) as Side) === 1) won++;
  }
  expect(won).toBeGreaterThanOrEqual(least);
});

test('the cat beats the dog, and the owl the cat', () => {
  const random = rng(3);
  for (const [weak, strong, games] of [
    ['dog', 'cat', 20],
    ['cat', 'owl', 8],
  ] as const) {
    let won = 0;
    let lost = 0;
    for (let n = 0; n < games; n++) {
      // Each thinks of itself as sitting opposite.
      const swapped = (moves: number[], first: Side) => decide(weak, moves, first ? 0 : 1, random);
      const winner = match([swapped, (moves, first) => decide(strong, moves, first, random)], (n % 2) as Side);
      if (winner === 1) won++;
      if (winner === 0) lost++;
    }
    expect(won).toBeGreaterThan(2 * lost);
  }
});

test.each([
  ['your row is blocked by all', [0, 6, 1, 6, 2], { dog: 3, cat: 3, owl: 3 }],
  ['your diagonal is seen by the cat and the owl', [0, 1, 1, 2, 2, 3, 2, 3, 3, 6, 4], { cat: 3, owl: 3 }],
])('%s', (_, moves, answers) => {
  for (const [who, column] of Object.entries(answers)) expect(decide(who as Rival, moves, 0, () => 0.9)).toBe(column);
});

test.each([
  { when: 'a three was not closed', moves: [0, 6, 1, 6, 2, 6, 3], slip: cellAt(6, 2) },
  { when: 'a three had two open ends, so the disc before counts', moves: [2, 6, 3, 6, 4, 6, 5], slip: cellAt(6, 1) },
])('a lost game shows where it was lost: $when', ({ moves, slip }) => expect(findSlip(moves, 1)).toBe(slip));
