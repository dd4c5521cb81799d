import { conclude } from '../../shared/thinking/think';
import { cellsFrom, GRADES, isClean, isNew, make, spoken, WORDS } from './maker';
import { MATTERS } from './matters';

test.each(GRADES)('every matter in the grade "%s": each word stands there once, and the rest speaks', (grade) => {
  let slanted = 0;
  for (let n = 0; n < MATTERS.length; n++) {
    const grid = conclude(make(grade, n));
    const { letters, words, matter } = grid;
    expect(words).toHaveLength(WORDS);
    const used = new Set(words.flatMap(cellsFrom));
    for (const one of words)
      expect(
        cellsFrom(one)
          .map((cell) => letters[cell])
          .join(''),
      ).toBe(one.word);
    expect(
      Array.from(letters)
        .filter((_, cell) => !used.has(cell))
        .join(''),
    ).toBe(spoken(MATTERS[matter].says));
    expect(isClean(grid)).toBe(true);
    slanted += words.filter((one) => isNew(one, grade)).length;
  }
  expect(slanted / MATTERS.length).toBeGreaterThan(3);
});

test('a slip has room for every word, and none stands in another', () => {
  for (const { words, title } of MATTERS) {
    const all = words.split(' ');
    for (const word of all) {
      expect(word).toMatch(/^[a-z]{3,9}$/);
      const others = all.filter((other) => other !== word);
      expect([title, word, others.find((other) => `${other} ${[...other].reverse().join('')}`.includes(word))]).toEqual([
        title,
        word,
        undefined,
      ]);
    }
  }
});
