/*
 * Plays the spelling game through its rules object and exported helpers, without a screen. Whole
 * games start from `HIVE.make` and `begin` and run to a full jar; single rules are tried on a
 * table from `tableOf`. Since `after` hands back a new table, the loops carry its result into the
 * next turn. Words such as teen and note are looked up in the real lexicon, so a change there can
 * fail a test.
 */
import { hashSeed } from '@/kit/numbers/random';
import type { Hint } from '../../shared/puzzle/rules';
import { HIVE, isCrowned, isFull, type Rule, readSweep, type Table, whyNot, wordsIn } from './game';

/**
 * The casts hide that `begin` and `after` may give undefined. A refused word makes the next step
 * throw, or comes back as undefined if it was the last.
 */
const tableOf = (letters: string, rule: Rule = 'golden', words: string[] = []) =>
  words.reduce((table, word) => HIVE.after(table, word) as Table, HIVE.begin({ letters, rule }) as Table);

test.each(HIVE.kinds)('two hundred combs of the kind "%s" can be filled with words that everybody knows', (rule) => {
  const seen = new Set<string>();
  for (let n = 0; n < 200; n++) {
    const start = HIVE.make(rule, n, '2027-01-02') as { letters: string; rule: Rule };
    seen.add(start.letters);
    let table = HIVE.begin(start) as Table;
    expect(wordsIn(start.letters).common.some((word) => new Set(word).size === 7)).toBe(true);
    while (!isFull(table)) {
      // Somebody who takes what comes to mind.
      const open = wordsIn(table.letters).common.filter((word) => !whyNot(table, word));
      // With no open word the remainder by 0 is NaN, the pick is undefined and `after` refuses it,
      // so a stuck comb reaches the throw below.
      const next = HIVE.after(table, open[hashSeed(`${n} ${table.words.length}`) % open.length]);
      if (!next) throw new Error(`${start.letters} is stuck after ${table.words.join(' ')}`);
      table = next;
    }
    expect(table.words.length).toBeGreaterThan(4);
    expect(table.words.length).toBeLessThan(14);
  }
  expect(seen.size).toBeGreaterThan(150);
});

test.each([
  ['ten', 'golden', 'four letters'],
  ['note', 'golden', undefined],
  ['cotton', 'golden', 'golden E'],
  ['hetc', 'golden', 'does not know'],
  ['then', 'golden', 'already'],
  ['note', 'striped', 'dark stripe'],
] as const)('%s, %s: %s', (word, rule, why) => {
  // One word is in the jar, so striped wants a long one next and turns note away.
  const said = whyNot(tableOf('echnoty', rule, ['then']), word);
  if (why) expect(said).toContain(why);
  else expect(said).toBeUndefined();
});

test('the gold wanders to the letter that a word ended with', () => {
  const { letters, gold } = tableOf('echnoty', 'wandering', ['then']);
  expect(letters[gold]).toBe('n');
});

test('a sweep may mean a letter twice, and not mean the middle that it crossed', () => {
  const table = tableOf('echnoty');
  const cells = (path: string) => Array.from(path, (letter) => table.letters.indexOf(letter));
  // Plain ten is too short, but with its E doubled it fits teen.
  expect(readSweep(table, cells('ten'))).toBe('teen');
  // From C to O lies E.
  expect(readSweep(table, [1, 0, 4, 3, 0])).toMatch(/^c/);
  expect(readSweep(table, cells('then'))).toBe('then');
});

test('a hint leads to a word that goes in', () => {
  const table = tableOf('echnoty', 'golden', ['then']);
  const found = HIVE.hints?.([table]) as readonly Hint<string>[];
  // A hint without a move falls back to the empty word, which is refused as too short.
  expect(whyNot(table, found[found.length - 1].move ?? '')).toBeUndefined();
});

test('from half a jar on a crown lies where a word begins, who brings it back gets more, and it moves on', () => {
  let table = tableOf('echnoty', 'golden');
  const crowns = new Set<number>();
  while (!isFull(table)) {
    const open = wordsIn(table.letters).common.filter((word) => !whyNot(table, word));
    const full = table.sizes.reduce((sum, size) => sum + size, 0);
    expect(table.crown >= 0).toBe(full >= 0.5);
    const crowned = open.find((word) => isCrowned(table, word));
    if (table.crown >= 0) {
      expect(crowned).toBeDefined();
      crowns.add(table.crown);
    }
    const next = HIVE.after(table, crowned ?? open[0]) as Table;
    // The last drop takes whatever room is left, so its size says nothing about the bonus.
    if (crowned && !isFull(next)) {
      expect(next.crown).not.toBe(table.crown);
      // The crown adds 0.5 to the weight: with a need of 10, that is 0.05 of the jar.
      expect(next.sizes[next.sizes.length - 1]).toBeGreaterThan((HIVE.after({ ...table, crown: -1 }, crowned) as Table).sizes.slice(-1)[0]);
    }
    table = next;
  }
  expect(crowns.size).toBeGreaterThan(1);
  expect(table.crown).toBe(-1);
});
