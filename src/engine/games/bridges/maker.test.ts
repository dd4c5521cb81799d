import { hashSeed, rng } from '@/kit/numbers/random';
import type { Hint } from '../../shared/puzzle/rules';
import { conclude } from '../../shared/thinking/think';
import { KINDS, type Kind, type Pool, waysOf } from './board';
import { BRIDGES, isDone, isJoined, type Table } from './game';
import type { Lit, Move } from './hint';
import { makePool, solve } from './maker';

const make = (kind: Kind, n: number, seed = n) => conclude(makePool(rng(hashSeed(`${kind}:${seed}`)), kind, n)) as Pool;

test.each([
  { kind: 'first', cuts: [0, 0] },
  { kind: 'adrift', cuts: [0, 0] },
  { kind: 'storm', cuts: [0, 1] },
  { kind: 'channel', cuts: [0, 1] },
  { kind: 'many', cuts: [1, 9] },
  { kind: 'nought', cuts: [0, 2] },
] as const)(
  'two hundred pools of the kind "$kind" are joined by reasoning, with $cuts.0 to $cuts.1 looks at the whole',
  ({ kind, cuts }) => {
    const times: number[] = [];
    for (let n = 0; n < 200; n++) {
      const from = performance.now();
      const pool = make(kind, n % 6, n);
      times.push(performance.now() - from);
      const found = solve(pool.isles, waysOf(pool.isles));
      expect(found?.cuts).toBeGreaterThanOrEqual(cuts[0]);
      expect(found?.cuts).toBeLessThanOrEqual(cuts[1]);
      const table = BRIDGES.begin(pool) as Table;
      expect(isDone(table)).toBe(false);
      if (kind === 'storm')
        for (const [way, planks] of (found?.planks ?? []).entries()) expect(table.planks[way]).toBeGreaterThanOrEqual(planks);
      if (kind === 'adrift') expect(pool.loose).toBeDefined();
    }
    times.sort((a, b) => a - b);
    expect(times[100]).toBeLessThan(50);
  },
);

test('there is no second way to join small pools', () => {
  for (let n = 0; n < 12; n++) {
    const { isles } = make('first', 0, n);
    const ways = waysOf(isles);
    const planks = ways.map(() => 0);
    let answers = 0;
    const lay = (way: number) => {
      const has = (isle: number) => ways.reduce((all, { a, b }, at) => (a === isle || b === isle ? all + planks[at] : all), 0);
      if (isles.some(([, , wants], isle) => has(isle) > wants)) return;
      if (way < ways.length) {
        for (const count of [0, 1, 2]) {
          if (count && ways[way].crosses.some((other) => other < way && planks[other])) continue;
          planks[way] = count;
          lay(way + 1);
        }
        planks[way] = 0;
      } else if (isles.every(([, , wants], isle) => has(isle) === wants) && isJoined({ isles, ways, planks })) answers++;
    };
    lay(0);
    expect(answers).toBe(1);
  }
});

test.each(KINDS)('hints lead to the end of "%s", also after planks that were laid in vain', (kind) => {
  for (let n = 0; n < 8; n++) {
    let table = BRIDGES.begin(make(kind, n)) as Table;
    for (const { a, b } of table.ways.slice(0, 3)) table = BRIDGES.after(table, ['lay', a, b]) ?? table;
    for (let left = 90; left > 0 && !isDone(table); left--) {
      const hints = BRIDGES.hints?.([table]) as Hint<Move, Lit>[];
      const { move } = hints[hints.length - 1];
      for (const { say } of hints) expect(say.length).toBeLessThan(76);
      table = BRIDGES.after(table, move as Move) as Table;
    }
    expect(isDone(table)).toBe(true);
  }
});

test('a damaged pool is not played on, and bridges never cross', () => {
  const pool = make('many', 1);
  expect(BRIDGES.begin({ ...pool, isles: pool.isles.map(([x, y, wants], n) => [x, y, n ? wants : wants + 1]) })).toBeUndefined();
  const table = [1, 2, 3, 4, 5]
    .map((n) => BRIDGES.begin(make('many', n)) as Table)
    .find(({ ways }) => ways.some(({ crosses }) => crosses.length)) as Table;
  const { a, b, crosses } = table.ways.find((way) => way.crosses.length) ?? { a: 0, b: 0, crosses: [] };
  const other = table.ways[crosses[0]];
  const laid = BRIDGES.after(table, ['lay', a, b]) as Table;
  expect(BRIDGES.after(laid, ['lay', other.a, other.b])).toBeUndefined();
});
