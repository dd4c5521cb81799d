/*
 * Holds the texts to the length and form that their places allow, and the order of traps and
 * thoughts to what saved records rely on.
 */
import { BY_ID, DISTORTIONS, EXAMPLES } from './traps';

const asks = DISTORTIONS.flatMap(({ ask }) => ask);

/** A back has room for so much, and a question of the quiz too. */
test.each([
  { name: 'definitions', texts: DISTORTIONS.map(({ what }) => what), count: 12, from: 75, to: 127, form: /^[A-Z][a-z]+ing .+\.$/ },
  { name: 'example thoughts', texts: DISTORTIONS.map(({ example }) => example), count: 12, from: 31, to: 67, form: /^“.+”$/ },
  { name: 'questions', texts: asks, count: 36, from: 19, to: 60, form: /\?$/ },
  { name: 'tips', texts: DISTORTIONS.map(({ reframe }) => reframe), count: 12, from: 58, to: 87, form: /[.”]$/ },
  { name: 'thoughts', texts: EXAMPLES.map(({ thought }) => thought), count: 60, from: 24, to: 68, form: /^[^“].+[.?]$/ },
  { name: 'balanced thoughts', texts: EXAMPLES.map(({ balanced }) => balanced), count: 60, from: 61, to: 106, form: /^[A-Z].+\.$/ },
])('there are $count $name, each as long as its place allows', ({ texts, count, from, to, form }) => {
  expect(new Set(texts).size).toBe(count);
  // Straight quotes are refused, so apostrophes have to be curly too.
  const misfits = texts.filter((text) => text.length < from || text.length > to || !form.test(text) || /['"]/.test(text));
  // Compared as a list, so that a failure shows each misfit with its length.
  expect(misfits.map((text) => `${text.length}: ${text}`)).toEqual([]);
});

test('saved records find the traps and thoughts that they name', () => {
  expect(Object.values(BY_ID)).toEqual(DISTORTIONS);
  expect(EXAMPLES.map(({ id }) => id)).toEqual(EXAMPLES.map((_, i) => i));
  // Five thoughts in a row share a trap: thought 7 gives floor(7 / 5) = 1, which is
  // “overgeneralizing”.
  expect(EXAMPLES.map(({ d }) => d)).toEqual(EXAMPLES.map((_, i) => DISTORTIONS[Math.floor(i / 5)].id));
});
