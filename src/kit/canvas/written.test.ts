import { characters } from './lines';
import { wrapText } from './written';

/** Each character is one wide, an emoji too. */
const letters = { width: (text: string) => [...text].length };

test.each([
  { text: ' \n ', lines: [] },
  { text: ' let\n\nit  go ', lines: ['let it', 'go'] },
  { text: 'one two three four five', lines: ['one', 'two', 'three…'] },
  { text: 'one two threes four', lines: ['one', 'two', 'three…'] },
  { text: 'an extraordinary day', max: 4, lines: ['an', 'extrao', 'rdinar', 'y day'] },
  { text: 'a bcdefg', width: 0.5, max: 9, lines: ['a', 'b', 'c', 'd', 'e', 'f', 'g'] },
  { text: 'a 👩‍👩‍👧‍👦b c', max: 1, width: 8, lines: ['a…'] },
])('$text', ({ text, width = 6, max, lines }) => {
  expect(wrapText(letters, text, width, max)).toEqual(lines);
});

test('a character is what a reader sees as one', () => {
  const signs = ['a', 'e\u0301', '👍🏽', '👩‍👩‍👧', '🇫🇷', '🇩🇪', '❤️', 'b'];
  expect(characters(signs.join(''))).toEqual(signs);
});
