/*
 * Checks how journal records are added and removed, and which records of a set-aside copy count as
 * hidden. The table damages one text in different ways; the last test puts hidden records back
 * into the store twice.
 */
import { hiddenIn, putBack, useJournal } from './journal';

test('the newest record comes first, with an id and time of its own, and can be removed', () => {
  const { addEntry, addReleased, remove } = useJournal.getState();
  addEntry({ text: 'Rain all day.', source: 'daily-journal' });
  // The cast smuggles in an id and a time, which the journal must replace with its own.
  addEntry({ text: 'Sun at last.', source: 'daily-journal', id: 'mine', at: 1 } as Parameters<typeof addEntry>[0]);
  addReleased('burn');
  const { entries } = useJournal.getState();
  expect(entries.map(({ text }) => text)).toEqual(['Sun at last.', 'Rain all day.']);
  // The time takes eight digits in base 36 and the random part at least one, hence nine or more.
  expect(entries[0].id).toMatch(/^[0-9a-z]{9,}$/);
  expect(entries[0].at).toBeGreaterThan(1);

  remove('entries', entries[0].id);
  expect(useJournal.getState()).toMatchObject({ entries: [{ text: 'Rain all day.' }], released: [{ method: 'burn' }] });
});

const rain = { text: 'Rain all day.', source: 'daily-journal', id: 'r', at: 1 };
const sun = { text: 'Sun at last.', source: 'daily-journal', id: 's', at: 2 };
const journal = { moods: [], gratitude: [], entries: [sun, rain], thoughts: [], stressChecks: [], released: [] };
const text = JSON.stringify(journal);

// Sun is untouched in each damaged copy of the journal, so it is hidden only where the text as a
// whole was of no use. Rain stands last: a time as a text is mended and makes it hidden, while
// without a time it is lost and the copy isn't whole.
test.each([
  { what: 'whole', copy: text, hidden: [], whole: true },
  { what: 'with a letter too many', copy: `${text}x`, hidden: [sun, rain], whole: true },
  { what: 'in a list', copy: `[${text}]`, hidden: [sun, rain], whole: true },
  { what: 'with a time as a text', copy: text.replace('"at":1', '"at":"1"'), hidden: [rain], whole: true },
  { what: 'cut', copy: text.slice(0, text.indexOf('"at":1')), hidden: [sun], whole: false },
  { what: 'with a record without a time', copy: text.replace(',"at":1', ''), hidden: [], whole: false },
  { what: 'with a deleted record', copy: text.replace(JSON.stringify(rain), 'null'), hidden: [], whole: true },
  { what: 'nothing but words', copy: 'Dear diary', hidden: [], whole: false },
])('of a copy that is $what, $hidden.length entries were out of sight', ({ copy, hidden, whole }) => {
  const found = hiddenIn(copy);
  expect([found.hidden('entries'), found.whole]).toEqual([hidden, whole]);
});

test('what was out of sight comes back to its place, once', () => {
  useJournal.setState({ ...journal, entries: [sun] } as never);
  // The second round finds both ids in the journal already and adds nothing.
  for (let time = 0; time < 2; time++) putBack(hiddenIn(`${text}x`).hidden);
  expect(useJournal.getState().entries).toEqual([sun, rain]);
});
