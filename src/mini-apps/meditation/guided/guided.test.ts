/*
 * Checks the pure text helpers of a guided practice at their edges: rounding to minutes, filling
 * in names and fitting a cue.
 */
import { minutesLabel } from './controls';
import { fitCue } from './cue';
import { fill } from './fill';

test.each([
  { secs: 29, label: '0 min' },
  { secs: 30, label: '1 min' },
  { secs: 3569, label: '59 min' },
  { secs: 3570, label: '1 h 00 min' },
  { secs: 7500, label: '2 h 05 min' },
])('$secs seconds are $label', ({ secs, label }) => {
  expect(minutesLabel(secs)).toBe(label);
});

test('fills in what was typed as it was typed', () => {
  // `$&` would insert the match if it were read as a replacement pattern, and `{p2}` would change
  // if inserted text were searched again.
  const values = { name: '$& {p2}', p2: 'second' };
  expect(fill('May {name} be well, {p2}, {unknown}.', values)).toBe('May $& {p2} be well, second, {unknown}.');
});

// At 18 four lines need 4 * 27 = 108 of the 106 left, at 17 only 100.
test.each([
  { words: 'a short line', size: 21 },
  { words: 'four lines of thirty-two letters', size: 17, text: Array(4).fill('x'.repeat(31)).join(' ') },
  { words: 'more than fits', size: 15, text: 'word '.repeat(80) },
])('shows $words at size $size', ({ words, size, text = words }) => {
  expect(fitCue(text, 21, 360, 150)).toBe(size);
});
