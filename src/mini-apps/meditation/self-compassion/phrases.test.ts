/*
 * Takes records through `choose` and `write` and checks what the script lines and the journal then
 * say. Both functions return new records, so `picked` and `written` can each be the start of
 * several cases.
 */
import { choose, journalText, NEW_RECORD, phraseOf, withPhrases, write } from './phrases';
import { OPTIONS } from './script';

const [first, second] = OPTIONS.p1;

test('own words are chosen as they are written, and the first phrase is back without them', () => {
  const picked = choose(NEW_RECORD, 'p1', second);
  // In a replacement string `$&` would stand for the match, and `{p2}` is itself a key of the
  // script: both have to come out just as they were typed.
  const written = write(picked, 'p1', 'Ouch, $& {p2}');
  expect(withPhrases('Say: “{p1}”', written)).toBe('Say: “Ouch, $& {p2}”');

  const another = choose(written, 'p1', second);
  expect([phraseOf(another, 'p1'), another.own.p1]).toEqual([second, 'Ouch, $& {p2}']);

  for (const nothing of ['', '  ']) expect(phraseOf(write(picked, 'p1', nothing), 'p1')).toBe(first);
});

test('the journal names the situation only when there is one', () => {
  const record = write(NEW_RECORD, 'p3', ' I am trying. ');
  const words = [`Mindfulness — “${first}”`, `Common humanity — “${OPTIONS.p2[0]}”`, 'Kindness — “I am trying.”'];
  expect(journalText(' \n', record)).toBe(words.join('\n'));
  expect(journalText(' A long day ', record)).toBe(['What was hard: A long day', ...words].join('\n'));
});
