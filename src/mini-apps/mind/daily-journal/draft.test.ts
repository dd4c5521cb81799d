/*
 * Tests the rules of draft.ts, and the collection of prompts they rely on, without rendering
 * anything. Most cases build a page by applying `write` and `ask` to `NEW_PAGE` and then look at
 * its draft or at the question shown. The day's question is passed in as a number, so one test
 * alone needs a fake clock.
 */
import { ask, DAYS_OWN, type DailyJournalState, milestone, NEW_PAGE, otherPrompt, shownPrompt, todaysPrompt, write } from './draft';
import { ALL_PROMPTS, countWords, THEMES, themeOf } from './prompts';

/**
 * Places in `ALL_PROMPTS` that play the day's question before and after midnight. They must differ
 * from each other and from the chosen 30 below, or the cases couldn't tell which question won.
 */
const EVENING = 6;
const MORNING = 74;
const words = (n: number) => 'word '.repeat(n);

test('eight themes have fifteen prompts each, all of them different, and short enough for the card', () => {
  expect(THEMES.map(({ prompts }) => prompts.length)).toEqual(Array(8).fill(15));
  expect(new Set(ALL_PROMPTS.map(({ text }) => text)).size).toBe(120);
  for (const { text } of ALL_PROMPTS) expect(text).toMatch(/^[A-Z].{23,80}[.?]$/);
  // With fifteen prompts to a theme, a place divided by 15 gives the theme: 74 falls in the fifth,
  // as floor(74 / 15) = 4 counting from 0. Stored pages hold such places, so reordering the
  // prompts would change the question of a kept draft.
  expect([0, 15, 74, 119].map((index) => ALL_PROMPTS[index].theme)).toEqual(['gratitude', 'kindness', 'people', 'future']);
  expect([themeOf('calm')?.name, themeOf('today')]).toEqual(['Calm & worries', undefined]);
});

test.each([
  ['', 0],
  [' \t\n', 0],
  [' two  words\n', 2],
  ['well-worn', 1],
  ['tea – please', 3],
  ['a\u00a0b', 2],
])('%j has %d words', (text, count) => {
  expect(countWords(text)).toBe(count);
});

test('a day brings the same question until midnight', () => {
  // Months count from 0, so this is 17 December, a minute before midnight.
  jest.useFakeTimers({ now: new Date(2026, 11, 17, 23, 59) });
  expect(todaysPrompt()).toBe(74);
  jest.setSystemTime(new Date(2026, 11, 18));
  expect(todaysPrompt()).not.toBe(74);
  jest.useRealTimers();
});

describe('the question of a page begun in the evening, asked in the morning', () => {
  const begun = write('The kettle', EVENING)(NEW_PAGE);
  // Has a prompt of its own, so writing on it leaves `asked` null and the day plays no part.
  const chosen: DailyJournalState = { ...NEW_PAGE, prompt: 30, theme: 'reflection' };
  test.each([
    { when: 'nothing was written', page: NEW_PAGE, question: MORNING },
    { when: 'there are only spaces', page: write(' \n', EVENING)(NEW_PAGE), question: MORNING },
    { when: 'it is answered', page: begun, question: EVENING },
    { when: 'the answer goes on', page: write('The kettle, still', MORNING)(begun), question: EVENING },
    { when: 'the answer is deleted', page: write('', MORNING)(begun), question: MORNING },
    { when: 'it is deleted and written anew', page: write('New', MORNING)(write('', MORNING)(begun)), question: MORNING },
    { when: 'the day’s own question is asked for', page: ask({ prompt: DAYS_OWN }, MORNING)(begun), question: MORNING },
    { when: 'another one was chosen', page: write('Rain', EVENING)(chosen), question: 30 },
    { when: 'the page is free', page: ask({ prompt: null }, MORNING)(begun), question: undefined },
  ])('is $question when $when', ({ page, question }) => {
    expect(shownPrompt(page, MORNING)?.index).toBe(question);
  });
});

test('words typed before the stored page was read go below its own', () => {
  // Each change remembers the draft it first met, so the same three functions must run on both
  // pages below. The first run teaches "No" that it replaced "N". On the stored page, "The
  // kettle\n\nN" ends with that "N", which is cut off and replaced, so the letters don't pile up.
  const changes = ['N', 'No', 'Now'].map((text) => write(text, MORNING));
  const typed = (first: DailyJournalState) => changes.reduce((page, change) => change(page), first);
  expect(typed(NEW_PAGE).draft).toBe('Now');
  const late = typed(write('The kettle', EVENING)(NEW_PAGE));
  expect(late.draft).toBe('The kettle\n\nNow');
  expect(shownPrompt(late, MORNING)?.index).toBe(EVENING);
});

test('another prompt is never the one that is shown', () => {
  // So many draws that missing one of the 14 or 15 candidates is practically impossible; the set
  // then holds everything that can be drawn.
  const drawn = (theme: string, shown?: number) => new Set(Array.from({ length: 3000 }, () => otherPrompt(theme, shown)));
  expect(drawn('today', 74).has(74)).toBe(false);
  // Growth has the places 45 to 59, and without 45 the 14 from 46 remain. The default sort
  // compares as text, which is right here because all have two digits.
  expect([...drawn('growth', 45)].sort()).toEqual(Array.from({ length: 14 }, (_, i) => 46 + i));
  expect(drawn('growth', 3).size).toBe(15);
});

test.each([
  [49, 50, 50],
  [50, 51, undefined],
  [0, 300, 50],
  [99, 100, 100],
  [999, 1200, 1000],
  [100, 49, undefined],
])('from %d to %d words the milestone is %s', (from, to, reached) => {
  expect(milestone(words(from), words(to))).toBe(reached);
});
