/*
 * Checks that houses can be solved in just as many taps as they claim, that hints lead there, and
 * that damaged houses are refused. Seeds are fixed, so a failure comes back with the same house.
 */
import { hashSeed, rng } from '@/kit/numbers/random';
import type { Hint } from '../../shared/puzzle/rules';
import { HOUSES, isDone, type Table } from './game';
import type { Lit, Move } from './hint';
import { around, KINDS } from './house';
import { wakeHouse, wayFor } from './maker';

test.each(KINDS)('two hundred houses of the kind "%s" take as many taps as they say, and the next at most one more', (kind) => {
  const times: number[] = [];
  for (let n = 0; n < 200; n++) {
    const from = performance.now();
    const house = wakeHouse(rng(hashSeed(`${kind}:${n}`)), kind, n % 10);
    times.push(performance.now() - from);
    const table = HOUSES.begin(house) as Table;
    expect(wayFor(house)?.taps).toHaveLength(house.fewest);
    expect(isDone(table)).toBe(false);
    // 99 stands for no way at all, which is fine too: without the blind it has to be impossible or
    // at least three taps longer.
    if (kind === 'blind') expect(wayFor({ ...house, blind: undefined })?.taps.length ?? 99).toBeGreaterThan(house.fewest + 2);
  }
  // Past the last size of a kind the number stays the same, so the difference may be 0.
  const grades = Array.from({ length: 10 }, (_, n) => wakeHouse(rng(n), kind, n).fewest);
  for (let n = 1; n < 10; n++) expect(grades[n] - grades[n - 1]).toBeLessThanOrEqual(1);
  // The middle one of the sorted times counts, so a few slow houses do no harm.
  times.sort((a, b) => a - b);
  expect(times[100]).toBeLessThan(50);
});

test('the fewest taps are the fewest: nothing shorter was overlooked', () => {
  const house = wakeHouse(rng(3), 'cottage', 1);
  // All 4096 sets of taps on 3 by 4 windows. Sets are enough, because order does not matter and a
  // second tap on a window undoes the first.
  for (let taps = 0; taps < 1 << 12; taps++) {
    const lit = [...house.lit];
    let count = 0;
    for (let n = 0; n < 12; n++) {
      if (!(taps & (1 << n))) continue;
      count++;
      for (const near of around(house, n)) lit[near] = !lit[near];
    }
    if (!lit.includes(true)) expect(count).toBeGreaterThanOrEqual(house.fewest);
  }
});

test.each(KINDS)('hints lead to the end of "%s" without a detour, also after careless taps', (kind) => {
  for (let n = 0; n < 12; n++) {
    const start = HOUSES.begin(wakeHouse(rng(90 + n), kind, n)) as Table;
    let table = start;
    const follow = () => {
      // The limit of 60 makes hints that go in circles fail instead of running on for ever.
      for (let left = 60; left > 0 && !isDone(table); left--) {
        const hints = HOUSES.hints?.([table]) as Hint<Move, Lit>[];
        const { move, lit } = hints[hints.length - 1];
        expect(lit?.windows).toContain(move?.[1]);
        table = HOUSES.after(table, move as Move) as Table;
      }
      expect(isDone(table)).toBe(true);
    };
    follow();
    expect(table.taps).toBe(start.fewest);
    table = start;
    // The smallest house has windows 0 to 8, so these four exist in all of them.
    for (const window of [1, 5, 6, 8]) table = HOUSES.after(table, ['tap', window]) as Table;
    if (start.blind !== undefined) table = HOUSES.after(table, ['blind', start.blind]) as Table;
    follow();
  }
});

test('a damaged house is not played on', () => {
  const house = wakeHouse(rng(1), 'flats', 0);
  expect(HOUSES.begin({ ...house, lit: house.lit.slice(1) })).toBeUndefined();
  // On 5 by 5 windows not every pattern can be put out: with the corner alone turned, `wayFor`
  // finds no way.
  expect(HOUSES.begin({ ...house, lit: house.lit.map((on, n) => on !== (n === 0)) })).toBeUndefined();
});
