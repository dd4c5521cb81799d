import { wrapText } from './wrapText';

/** Each character is one wide, an emoji too. */
const letters = { width: (text: string) => [...text].length };

test.each([
  { text: '', lines: [''] },
  { text: 'let it go now', lines: ['let it', 'go now'] },
  { text: 'one\n\ntwo\n\n', lines: ['one', '', 'two'] },
  { text: 'an extraordinary day', lines: ['an', 'extrao', 'rdinar', 'y day'] },
  { text: '😀😀😀😀😀😀😀', lines: ['😀😀😀😀😀😀', '😀'] },
  { text: 'let it go now my dear', max: 2, lines: ['let it', 'go…'] },
  { text: 'worries\ngo', max: 1, lines: ['…'] },
  { text: 'one\n\ntwo', max: 2, lines: ['one', '…'] },
])('$text', ({ text, max, lines }) => {
  expect(wrapText(letters, text, 6, max)).toEqual(lines);
});
