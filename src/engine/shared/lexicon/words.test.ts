import five from './five.json';
import { isCommon, isWord } from './words';

test.each([
  ['smile', true, true],
  ['aback', true, true],
  ['zoned', true, true],
  ['colour', false, false],
  ['fibre', false, true],
  ['fiber', false, true],
  ['stile', false, true],
  ['ileho', false, false], // lies there, but across two words
  ['whore', false, false],
  ['', false, false],
])('%s: common %s, known %s', (word, common, known) => {
  expect([isCommon(five, word), isWord(five, word)]).toEqual([common, known]);
});

test('a list can be searched from end to end, and brings its copyright note', () => {
  const words = five.common.match(/.{5}/g) ?? [];
  expect(words.length).toBeGreaterThan(3000);
  expect(words.filter((word) => !isCommon(five, word))).toEqual([]);
  expect(five.copyright).toContain('Copyright 2000-2016 by Kevin Atkinson');
});
