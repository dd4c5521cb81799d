/*
 * Checks the rules, the solver, the hints and the spoken words against tables written out as text,
 * and against real deals played to the end. `table` turns text into the sixteen piles the rules
 * work on: 0 to 3 wait, 4 to 7 are homes, 8 to 15 are columns, the uppermost card last. A move
 * names the pile it leaves, the pile it goes to and how many cards go. The long tests go on from
 * the last step `play` returns, so cards that went home by themselves are counted in.
 */
import { pick, rng } from '@/kit/numbers/random';
import type { Card } from '../../shared/cards/deck';
import type { Move, Piles } from '../../shared/cards/patience';
import { conclude, isThought } from '../../shared/thinking/think';
import { DEALS, dealOf, nthDealOf, UNWON } from './deals';
import { newHints } from './hint';
import { allows, brought, FREECELL, gripsOf, isStuck, isWon, settle, tapped } from './rules';
import { solve } from './solver';
import { isFirst, mostWaiting, describe as say, tiredOf } from './words';

/** Cards by name: "7h" is the seven of hearts, "Ts" the ten of spades. */
const card = (name: string): Card => 'hsdc'.indexOf(name[1]) * 13 + 'A23456789TJQK'.indexOf(name[0]);
/** The shelf, how far each home is, and the columns. */
function table(shelf: string, homes: readonly number[], ...columns: string[]): Piles {
  // A column left out becomes an empty pile. Without the filter, splitting an empty text would
  // yield one bogus card.
  const cards = (text = '') => text.split(' ').filter(Boolean).map(card);
  // A dash keeps a free place in the list: with fewer than four entries the homes would not start
  // at pile 4.
  const waiting = shelf.split(' ').map((name) => (name === '-' ? [] : [card(name)]));
  return [
    ...waiting,
    ...homes.map((up, suit) => Array.from({ length: up }, (_, rank) => suit * 13 + rank)),
    ...Array.from({ length: 8 }, (_, column) => cards(columns[column])),
  ];
}
/**
 * Fills five columns, so each case settles how many stay empty: two more columns leave one, three
 * leave none.
 */
const FULL = ['Kc', 'Kd', 'Kh', 'Ks', 'Qc'];

// A row may be as long as (free places + 1) * 2 ** empty columns, not counting the column it goes
// to. With one free place and one empty column, four cards can go onto the ten, but only two into
// the empty column itself, so three are refused there.
test.each<{ when: string; piles: Piles; move: Move; allowed: boolean }>([
  { when: 'red on black', piles: table('- - - -', [0, 0, 0, 0], '8s', '7h', ...FULL), move: [9, 8, 1], allowed: true },
  { when: 'red on red', piles: table('- - - -', [0, 0, 0, 0], '8d', '7h', ...FULL), move: [9, 8, 1], allowed: false },
  {
    when: 'three with two places free',
    piles: table('Ac - - Ad', [0, 0, 0, 0], '9s', '8h 7s 6d', ...FULL, 'Qd'),
    move: [9, 8, 3],
    allowed: true,
  },
  {
    when: 'three with one place free',
    piles: table('Ac 2s - Ad', [0, 0, 0, 0], '9s', '8h 7s 6d', ...FULL, 'Qd'),
    move: [9, 8, 3],
    allowed: false,
  },
  {
    when: 'four over an empty column',
    piles: table('Ac 2s - Ad', [0, 0, 0, 0], 'Ts', '9d 8s 7h 6s', ...FULL),
    move: [9, 8, 4],
    allowed: true,
  },
  {
    when: 'three into the last empty column',
    piles: table('Ac 2s - Ad', [0, 0, 0, 0], 'Ts', '9d 8s 7h', ...FULL),
    move: [9, 15, 3],
    allowed: false,
  },
  { when: 'a row with a gap', piles: table('- - - -', [0, 0, 0, 0], '9s', '8h 6s', ...FULL), move: [9, 8, 2], allowed: false },
  { when: 'two on the shelf', piles: table('- - - -', [0, 0, 0, 0], '9s 8h'), move: [8, 0, 2], allowed: false },
  { when: 'the next one home', piles: table('- - - -', [3, 0, 0, 0], '9s 4h'), move: [8, 4, 1], allowed: true },
  { when: 'one too early', piles: table('- - - -', [3, 0, 0, 0], '9s 5h'), move: [8, 4, 1], allowed: false },
  { when: 'one that is home', piles: table('- - - -', [3, 0, 0, 0], '4s'), move: [4, 8, 1], allowed: false },
])('$when: $allowed', ({ piles, move, allowed }) => expect(allows(piles, move)).toBe(allowed));

test('it is noticed when no card can go anywhere', () => {
  // With odd ranks alone no card is one below another, and no ace is there to start a home.
  const columns = ['Kh', 'Kd', 'Jh', 'Jd', '9h', '9d', '7h', '7d'];
  expect(isStuck(table('Kc Ks 5c 5s', [0, 0, 0, 0], ...columns))).toBe(true);
  expect(isStuck(table('Kc Ks 5c -', [0, 0, 0, 0], ...columns))).toBe(false);
  // The queen of spades can go onto a red king.
  expect(isStuck(table('Kc Qs 5c 5s', [0, 0, 0, 0], ...columns))).toBe(false);
  // A won table has no moves left either, but it does not count as stuck.
  expect(isStuck(table('- - - -', [13, 13, 13, 13]))).toBe(false);
});

test('cards go home by themselves once nobody needs them, and all of them when nothing is left to think about', () => {
  // Both twos go, as each other colour's home already holds its ace. The 3 of hearts stays: the 2
  // of clubs is still under the 9 of diamonds and may need a red three to lie on.
  const steps = settle(table('- - - -', [1, 1, 1, 1], '9s 3h 2h', '8h 2s', '2c 9d'));
  expect(
    steps
      .at(-1)
      ?.slice(4, 8)
      .map((home) => home.length),
  ).toEqual([2, 2, 1, 1]);
  const sorted = settle(
    table(
      '6h - - -',
      [5, 5, 5, 5],
      'Kh Qs Jh Ts 9h 8s 7h 6s',
      'Ks Qh Js Th 9s 8h 7s',
      'Kd Qc Jd Tc 9d 8c 7d 6c',
      'Kc Qd Jc Td 9c 8d 7c 6d',
    ),
  );
  expect(isWon(sorted[sorted.length - 1])).toBe(true);
});

test('a tapped card goes home, else to other cards, else on the shelf', () => {
  // All eight columns are taken, so the 5 of diamonds, with no black six in sight, is left with
  // the shelf. The last tap takes hold of the 9 of spades with a 2 on it, which is no row, so
  // nothing moves.
  const piles = table('- - - -', [1, 0, 0, 0], '9s 2h', '8h', '9c', 'Ks 5d', ...FULL.slice(1));
  expect([tapped(piles, 8, 1), tapped(piles, 9, 0), tapped(piles, 11, 1), tapped(piles, 8, 0)]).toEqual([
    [8, 4, 1],
    [9, 10, 1],
    [11, 0, 1],
    undefined,
  ]);
  expect(brought(table('- - - -', [0, 0, 0, 0], '9s', 'Th 9c 8h 7s'), 9, 8)).toEqual([9, 8, 2]);
});

test('two hundred deals are won by the rules, each within a moment', () => {
  for (let n = 0; n < 200; n++) {
    const deal = nthDealOf('2027-01-03', n);
    let piles = FREECELL.deal(deal);
    // If the solver finds nothing, the deal stays as it was and the check below fails.
    for (const move of solve(piles, 4000) ?? []) piles = FREECELL.play(piles, move)?.at(-1) ?? [];
    // The deal stands in the pair only so that a failure names it.
    expect([deal, isWon(piles)]).toEqual([deal, true]);
  }
});

test('a day has one deal, and it has been won', () => {
  const deals = Array.from({ length: 400 }, (_, day) => dealOf(`2027-${day}`));
  expect(deals.every((deal) => deal >= 0 && deal < DEALS && !UNWON.has(deal))).toBe(true);
  // Some days may share a deal, but not many.
  expect(new Set(deals).size).toBeGreaterThan(330);
});

test('whatever a hand does, no card is lost, and hints lead home from wherever there is a way', () => {
  const rand = rng(5);
  for (let game = 0; game < 6; game++) {
    const past = [FREECELL.deal(dealOf(`game ${game}`))];
    for (let n = 0; n < 14; n++) {
      const piles = past[past.length - 1];
      // For each pair of piles, the longest row that can go, if there is one.
      const moves = piles.flatMap((pile, from) =>
        piles.flatMap((_, to) => (pile.length ? [brought(piles, from, to) ?? []].filter((move) => move.length) : [])),
      ) as Move[];
      if (!moves.length) break;
      past.push(FREECELL.play(piles, pick(rand, moves))?.at(-1) ?? []);
      // Each of the 52 cards must be there exactly once.
      expect(past[past.length - 1].flat().sort((a, b) => a - b)).toEqual(Array.from({ length: 52 }, (_, n) => n));
      expect(gripsOf(past[past.length - 1]).every((grip, pile) => grip <= past[past.length - 1][pile].length)).toBe(true);
    }
    const hints = newHints();
    // The limit ends a game in which hints go round in circles, and the check after the loop then
    // fails.
    for (let hint = 0; hint < 300 && !isWon(past[past.length - 1]); hint++) {
      const found = hints(past);
      const [{ say, move, back }] = isThought(found) ? conclude(found) : found;
      // A hint may ask to take moves back: then that many tables are dropped from the end.
      if (back) past.length -= back;
      else {
        expect(say).toMatch(/^The .* (goes|can go) .*\.$/);
        past.push(FREECELL.play(past[past.length - 1], move as Move)?.at(-1) ?? []);
      }
    }
    expect(isWon(past[past.length - 1])).toBe(true);
  }
});

test('whoever waits for long falls asleep, and the kings do in the end', () => {
  const wait = table('4s - - -', [0, 0, 0, 0], '9s');
  // The first table is no move yet, so these are 0, 5 and 11 moves of waiting. Four are free and
  // six more lead to sleep: (5 - 4) / 6 is about 0.17, and 7 / 6 is cut to 1.
  expect([1, 6, 12].map((moves) => tiredOf(Array(moves).fill(wait))[card('4s')])).toEqual([0, expect.closeTo(0.17, 1), 1]);
  const end = table('- - - -', [13, 13, 13, 13]);
  expect(tiredOf([wait, end])[card('Kd')]).toBe(1);
  expect(mostWaiting([end, wait, end])).toBe(1);
  expect([0, 4, 8, 9].map((pile) => say(table('4s - - -', [2, 0, 0, 0], 'Kd 9s 8h'), pile))).toEqual([
    'Shelf, first place: 4 of spades',
    'Hearts at home: up to the 2 of hearts',
    'Column 1: 8 of hearts, 9 of spades in a row, then king of diamonds',
    'Column 2: empty',
  ]);
});

test('a birthday is kept where the 7 of hearts is home no later than the others', () => {
  // Only the heights of the homes matter here, so any card will do as filling.
  const homes = (...counts: number[]) => Array.from({ length: 16 }, (_, pile) => Array(counts[pile - 4] ?? 0).fill(0));
  expect(isFirst([homes(), homes(6, 5, 5, 5), homes(7, 6, 6, 6), homes(13, 13, 13, 13)])).toBe(true);
  // Spades reach seven while hearts are at six, and only the first table with a seven at home
  // decides.
  expect(isFirst([homes(), homes(6, 7, 5, 5), homes(13, 13, 13, 13)])).toBe(false);
});
