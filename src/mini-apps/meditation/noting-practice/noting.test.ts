/*
 * Checks the pure rules behind the practice: the words for a sit, what is added to the record, and
 * which bubbles stay.
 */
import { type BubbleRecord, withBubble } from './bubbles';
import { insight, NEW_RECORD, withSit } from './labels';

// The rates sit on the borders: 12 notes in 3 minutes are exactly 4 a minute and not yet busy,
// while 13 are. Half a minute counts as a whole one. Of two labels with 6 notes the earlier is
// named.
test.each([
  { notes: 'none', counts: [0, 0, 0, 0, 0, 0], secs: 180, says: /^A quiet sit — / },
  {
    notes: 'four a minute',
    counts: [12, 0, 0, 0, 0, 0],
    secs: 180,
    says: /^A mind that came and went\. It visited thinking most often \(12×\)/,
  },
  { notes: 'one and a half a minute', counts: [0, 0, 0, 0, 3, 0], secs: 120, says: /^A fairly settled mind\. It visited remembering/ },
  { notes: 'five in half a minute', counts: [0, 5, 0, 0, 0, 0], secs: 30, says: /^A lively, busy mind today/ },
  {
    notes: 'as many of two labels',
    counts: [1, 0, 6, 0, 6, 0],
    secs: 180,
    says: 'A lively, busy mind today. It visited hearing most often (6×). Each note was a moment of noticing — that is the practice.',
  },
])('says of a sit with $notes', ({ counts, secs, says }) => {
  expect(insight(counts, secs)).toMatch(says);
});

// Below the limit the very same object comes back, hence toBe.
test('a sit counts from twenty seconds on', () => {
  const counts = [1, 0, 2, 0, 0, 0];
  expect(withSit(NEW_RECORD, 19, counts)).toBe(NEW_RECORD);
  const twice = withSit(withSit(NEW_RECORD, 20, counts), 300, counts);
  expect(twice).toMatchObject({ sessions: 2, secs: 320, notes: 6, totals: [2, 0, 4, 0, 0, 0] });
});

// The times left run from 500 to 1900. At 7450 the last is 5550 ms old and stays, while the one
// from 1800, at 5650 ms, goes.
test('there are never more than fifteen bubbles, and old ones go with the next note', () => {
  const bubble = (at: number): BubbleRecord => ({ id: String(at), l: 0, x: 0, y: 0, rise: 120, seed: 0, at });
  let bubbles: BubbleRecord[] = [];
  for (let i = 0; i < 20; i++) bubbles = withBubble(bubbles, bubble(100 * i));
  expect(bubbles.map(({ at }) => at)).toEqual(Array.from({ length: 15 }, (_, i) => 500 + 100 * i));
  expect(withBubble(bubbles, bubble(7450)).map(({ at }) => at)).toEqual([1900, 7450]);
});
