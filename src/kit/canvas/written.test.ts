import { newLetters } from './letters';
import { characters } from './lines';
import { lineWidth } from './typeset';
import { wrapText } from './written';

jest.mock('./typeset', () => ({ lineWidth: jest.fn((text: string) => 10 * text.length) }));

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

test('a text is measured word by word, however many lines are tried', () => {
  const hand = newLetters('Manrope_500Medium', 20);
  const thought = 'what if the rain never stops and the river comes up to the house';
  expect(hand.width(thought)).toBe(10 * thought.length);
  for (const width of [250, 200, 150]) expect(wrapText(hand, thought, width, 9).join(' ')).toBe(thought);
  expect(lineWidth).toHaveBeenCalledTimes(new Set(thought.split(' ')).size + 1);
});
