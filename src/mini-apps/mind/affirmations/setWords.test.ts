/*
 * Checks how words are grouped into pieces and how setWords chooses width and letter size. Widths
 * are plain numbers here, so nothing has to be drawn.
 */
import { piecesOf, setWords, wordsOf } from './setWords';

const set = (words: number[], room = 100, height = 200) => setWords([words], 10, 40, room, height);

// For 40, 40, 20 two lines are needed at 100. The width grows from 41 until two lines suffice
// again: 40 + 10 + 20 = 70 fits at 71, so the last word gets company.
test.each([
  { what: 'a last word is not left alone', words: [40, 40, 20], width: 71 },
  { what: 'one line stays one line', words: [30, 40], width: 83 },
  { what: 'a word may be as wide as the room', words: [100, 20], width: 100 },
  { what: 'a longer one is broken in itself', words: [340], width: 100 },
])('$what', ({ words, width }) => {
  const { fit, width: found } = set(words);
  expect(fit).toBe(1);
  // The search widens in steps of 2, so it may end slightly beside the ideal width.
  expect(Math.abs(found - width)).toBeLessThanOrEqual(2);
});

test('too many lines make smaller letters', () => {
  const long = Array.from({ length: 12 }, () => 45);
  expect(set(long, 100, 240).fit).toBe(1);
  // Two words fill a line, so there are six: 240 high at 1, 216 at 0.9 and 192 at 0.8, the first
  // under 200.
  expect(set(long, 100, 200).fit).toBe(0.8);
  expect(set(long, 100, 10).fit).toBe(0.4);
  // The empty list counts as a line: 3 × 40 is 120.
  expect(setWords([[45], [], [45]], 10, 40, 100, 120).fit).toBe(1);
  expect(setWords([[45], [], [45]], 10, 40, 100, 110).fit).toBe(0.9);
});

test.each([
  { text: 'What I see, I like. And I', pieces: [['What', 'I see,', 'I like.', 'And', 'I']] },
  { text: 'Here I\nam, and\n\n it  is good', pieces: [['Here', 'I'], ['am,', 'and'], [], ['it', 'is', 'good']] },
])('lines stay as written, and a lone “I” with the next word: $text', ({ text, pieces }) => {
  const found = piecesOf(text);
  expect(found.map((line) => line.map((piece) => piece.map(({ word }) => word).join(' ')))).toEqual(pieces);
  // Places run on across lines without a gap.
  expect(found.flat(2).map(({ i }) => i)).toEqual(wordsOf(text).map((_, i) => i));
});
