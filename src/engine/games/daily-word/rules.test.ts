/*
 * Checks the marks, the supply of words, the hints and the poems, mostly over many cases. Hints
 * are tested by playing: each becomes the next try until the round is over. Poems are made from
 * runs of answers, then taken apart again into words, letters and tiles.
 */
import { rng } from '@/kit/numbers/random';
import five from '../../shared/lexicon/five.json';
import { isCommon } from '../../shared/lexicon/words';
import { ANSWERS } from './answers';
import { furtherWord, ideaFor, isFound, isOver, ofDay, type Round } from './game';
import { poemOf, printed } from './poem';
import { fits, knownOf, marksOf } from './rules';

// 1 is right, 2 elsewhere, 3 absent. When speed is tried for abide, the first e uses up the only
// one there is, so the second is 3.
test.each([
  ['smile', 'house', '33321'],
  ['smile', 'slide', '12131'],
  ['smile', 'smile', '11111'],
  ['alley', 'llama', '21233'], // one L is in its place, the other elsewhere; only the first A is
  ['alley', 'lulls', '23133'],
  ['three', 'eerie', '23131'],
  ['abide', 'speed', '33232'],
])('%s, tried with %s', (answer, word, marks) => {
  expect(marksOf(answer, word).join('')).toBe(marks);
});

test('a key shows the best that is known of its letter', () => {
  // s is 2 in house and 1 in slide, and the lower mark stays.
  expect(knownOf('smile', ['house', 'slide'])).toEqual({ h: 3, o: 3, u: 3, s: 1, e: 1, l: 2, i: 1, d: 3 });
});

test('answers are everyday words, and three years pass without a repeat', () => {
  expect(ANSWERS.filter((word) => !isCommon(five, word))).toEqual([]);
  expect(new Set(ANSWERS).size).toBe(ANSWERS.length);
  expect(ANSWERS.length).toBeGreaterThan(3 * 365);
  expect(ofDay('2027-01-02')).toEqual(ofDay('2027-01-02'));
  // 28 days each of January and February, then 4 of March, so that every date exists.
  const days = Array.from(
    { length: 60 },
    (_, n) => ofDay(`2027-0${1 + Math.floor(n / 28)}-${String((n % 28) + 1).padStart(2, '0')}`).answer,
  );
  expect(new Set(days).size).toBe(60);
  for (let n = 0; n < 2000; n++) expect(days).not.toContain(furtherWord('2027-01-20', n).answer);
});

test('whoever follows the hints finds nearly every word in six tries', () => {
  // A fixed seed gives the same random numbers in each run, so the count at the end does not
  // waver.
  const rand = rng(7);
  let found = 0;
  for (let n = 0; n < 200; n++) {
    let round: Round = furtherWord('2027-01-01', n);
    while (!isOver(round)) {
      const word = ideaFor(round, ANSWERS, rand());
      expect(fits(round.answer, round.tries, word)).toBe(true);
      round = { ...round, tries: [...round.tries, word] };
    }
    if (isFound(round)) found++;
  }
  expect(found).toBeGreaterThan(180);
});

test('every number of tries becomes a poem, and each of its letters has its tile', () => {
  for (let count = 1; count <= 7; count++) {
    for (let n = 0; n < 60; n++) {
      const words = ANSWERS.slice(n * 7, n * 7 + count);
      const poem = poemOf(words);
      expect(poem.toLowerCase().match(/[a-z]+/g)).toEqual(words);
      expect(poem).toMatch(/^[A-Z][^_/]*[.!…]$/);
      expect(Math.max(...poem.split('\n').map((line) => line.length))).toBeLessThan(16);
      // Of seven words the last has index 6, and so counts as the one that comes by itself. Signs
      // that are no letters have tile -1 and are left out.
      const letters = printed(poem, Math.min(6, count)).filter(({ tile }) => tile >= 0);
      expect(letters.map(({ tile }) => tile)).toEqual(Array.from({ length: 5 * count }, (_, tile) => tile));
      expect(letters.filter(({ answer }) => answer)).toHaveLength(5);
    }
  }
});
