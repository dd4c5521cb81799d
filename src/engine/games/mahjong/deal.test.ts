/*
 * Plays dealt tables through by the game's own rules, and holds the thirty layouts to their
 * bounds. Deals come from a size and a number and chance from seeded generators, so a failure
 * shows again on the next run.
 */
import { rng } from '@/kit/numbers/random';
import { conclude, isThought } from '../../shared/thinking/think';
import { type Deal, riskOf, SIZES, type Size } from './deal';
import { countOf, MAHJONG, type Table } from './game';
import { LAYOUTS } from './layouts';

const lying = (size: Size, n: number) => MAHJONG.begin(MAHJONG.make(size, n, '') as Deal) as Table;

test('thirty layouts of 48 to 96 tiles, at most eight across', () => {
  expect(LAYOUTS).toHaveLength(30);
  for (const spots of LAYOUTS) {
    expect(spots.length % 2).toBe(0);
    expect(spots.length).toBeGreaterThanOrEqual(48);
    expect(spots.length).toBeLessThanOrEqual(96);
    // Spots count in half tiles, so 14 between the outermost middles makes eight tiles across.
    expect(Math.max(...spots.map(([x]) => x)) - Math.min(...spots.map(([x]) => x))).toBeLessThanOrEqual(14);
  }
});

test('two hundred of each size can be cleared as they were dealt, and a careless player gets stuck more often on larger ones', () => {
  const risks = SIZES.map((size) => {
    let risk = 0;
    for (let n = 0; n < 200; n++) {
      let table = lying(size, n);
      const { way } = table;
      // The way lists spots two by two. A pair that cannot be taken gives undefined here, and
      // whatever reads the table next throws.
      for (let at = 0; at < way.length; at += 2) table = MAHJONG.after(table, [way[at], way[at + 1]]) as Table;
      expect(MAHJONG.isDone(table)).toBe(true);
      if (n < 30) risk += riskOf(lying(size, n), rng(n), 4) / 30;
    }
    return risk;
  });
  // On small tables no kind comes twice, so nobody can pair the wrong ones, and taking one pair
  // never closes another.
  expect(risks[0]).toBe(0);
  expect(risks[1]).toBeGreaterThan(0.1);
  expect(risks[2]).toBeGreaterThan(risks[1] + 0.1);
});

test('whoever follows the hints from a bad place is led back, and to the bare table', () => {
  const past = [lying('large', 1)];
  const rand = rng(5);
  const step = () => {
    const table = past[past.length - 1];
    const free = table.kinds.flatMap((kind, a) => table.kinds.flatMap((other, b) => (a < b && kind === other ? [[a, b] as const] : [])));
    const after = free.sort(() => rand() - 0.5).map((pair) => MAHJONG.after(table, pair));
    return after.find(Boolean);
  };
  for (let next = step(); next; next = step()) past.push(next);
  for (let n = 0; n < 120 && countOf(past[past.length - 1]); n++) {
    const hints = MAHJONG.hints?.(past) ?? [];
    // Hints come as a plain list or as a thought, which conclude turns into one. The second hint
    // holds either the move or how many tables to drop from the end.
    const [, { move, back = 0 }] = isThought(hints) ? conclude(hints) : hints;
    if (move) past.push(MAHJONG.after(past[past.length - 1], move) as Table);
    else past.splice(past.length - back);
  }
  expect(countOf(past[past.length - 1])).toBe(0);
});
