import { STORIES, type Story, toShelf } from './library';

const wordsIn = (text: string) => text.split(' ').length;

it.each(STORIES)('$title keeps the form of the page', ({ title, teaser, body, paras, minutes }) => {
  // What the serif draws well and a voice reads calmly. A stray line feed would show as a gap inside a paragraph.
  expect(body.match(/[^A-Za-z ,.:?’“”\n-]|\s-|-\s| {2}|\n{3}|[^\n]\n[^\n]| \n|\n /g)).toBeNull();
  expect(body).toBe(body.trim());
  expect(body.split('“').length).toBe(body.split('”').length);

  expect(wordsIn(paras[0])).toBeGreaterThanOrEqual(18); // three of them stand in capitals
  expect(Math.max(...paras.map(wordsIn))).toBeLessThan(110);
  expect(paras.length).toBeGreaterThanOrEqual(20);
  expect(paras.length).toBeLessThanOrEqual(28);
  expect([6, 7]).toContain(minutes);

  expect(title.length).toBeLessThanOrEqual(33);
  expect(teaser).toMatch(/^[^.]{50,71}\.$/); // one sentence, two lines under a cover
});

it('gives every story an id and a picture of its own', () => {
  expect(new Set(STORIES.map((story) => story.id)).size).toBe(12);
  expect(new Set(STORIES.map((story) => story.scene)).size).toBe(12);
});

const story = (body: string): Story => ({ id: 'x', title: 'X', teaser: 'X.', scene: 'library', body });

it.each([
  [100, 4],
  [719, 4],
  [720, 5],
  [1039, 6],
  [1040, 7],
])('%i words take %i minutes', (words, minutes) => {
  expect(toShelf(story('sleep '.repeat(words)))).toMatchObject({ words, minutes });
});

it('parts paragraphs at blank lines, however blank', () => {
  expect(toShelf(story('One.')).paras).toEqual(['One.']);
  expect(toShelf(story('One.\n \t\nTwo.\n\n\nThree.')).paras).toEqual(['One.', 'Two.', 'Three.']);
});
