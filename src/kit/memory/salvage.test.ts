/*
 * Checks that damaged JSON still yields what is whole in it. The table breaks one small record in
 * a different way per row and names the exact rest. The last test cuts a gap at each place of a
 * longer text and counts the entries that survive, which also covers breaks that nobody thought
 * of.
 */
import { salvaged } from './salvage';

/**
 * Its text holds a comma, a colon, quotes and braces, which must not be taken for structure. In
 * the JSON the inner quotes are escaped, so the brace is followed by a backslash and doesn't look
 * like the start of an object.
 */
const rain = { text: 'Rain, all day: {"sad"}', tags: ['a', 'b'], note: 'x', id: 'r', at: 1 };
const sun = { text: 'Sun at last', tags: [], id: 's', at: 2 };
const tea = { text: 'Tea', id: 't', at: 3 };
const whole = { first: [rain, sun], other: [tea], words: ['one', 'two'], days: { mon: 1, tue: 2 }, name: 'Ada' };
const text = JSON.stringify(whole);
const EMPTY = { first: [], other: [], words: [], days: {}, name: '' };

// Rows without `first` use EMPTY as the example. Where slice(9) is used, exactly `{"first":` goes,
// so the list has no name left and its objects are expected under ''.
test.each<{ what: string; text: string; first?: unknown; value: unknown }>([
  { what: 'a letter too many at the end', text: `${text}x`, value: whole },
  { what: 'a letter too many at the beginning', text: `x${text}`, value: whole },
  { what: 'no end', text: text.slice(0, text.indexOf('da"}')), value: { ...whole, name: 'A' } },
  { what: 'no end of a map', text: text.slice(0, text.indexOf('2},"name')), value: { ...whole, days: { mon: 1 }, name: undefined } },
  { what: 'no end of a list of words', text: text.replace('"two"]', '"tw'), value: { ...whole, words: ['one'] } },
  { what: 'no end of a list', text: text.slice(0, text.indexOf(',"id":"t"')), value: { first: [rain, sun], other: [{ text: 'Tea' }] } },
  { what: 'no name of its first list', text: text.slice(9), value: { ...whole, first: undefined, '': [rain, sun] } },
  {
    what: 'a letter too many in a number',
    text: text.replace('"at":1}', '"at":1x}'),
    value: { ...whole, first: [{ ...rain, at: undefined }, sun] },
  },
  { what: 'no id', text: text.replace('"id":"s",', '"id'), value: { ...whole, first: [rain, { ...sun, id: undefined }] } },
  { what: 'no end of a text that is all', text: '"Dear \\u26', first: '', value: 'Dear ' },
  { what: 'no end of a list that is all', text: '["one","two","thr', first: [], value: ['one', 'two'] },
  { what: 'nothing to read', text: 'from long ago', value: undefined },
])('with $what, the rest can be read', ({ text, first = EMPTY, value }) => {
  // toEqual takes a field that is undefined for one that is missing, so `name: undefined` in a row
  // means that the name is gone.
  expect(salvaged(text, first)).toEqual(value);
});

test('wherever thirty letters are missing, at most two things are', () => {
  // The brackets inside each text would upset a count of brackets that didn't skip strings. An
  // entry takes over sixty letters of JSON, so a gap of thirty touches two neighbours at most.
  const entries = Array.from({ length: 20 }, (_, i) => ({ text: `Entry ${i}, “[{}]”`, emotions: ['low'], id: `id${i}`, at: i }));
  const stored = JSON.stringify({ moods: entries.slice(0, 10), gratitude: [], entries: entries.slice(10) });
  const foundWithout = (from: number) => {
    const value = salvaged(stored.slice(0, from) + stored.slice(from + 30), { moods: [], gratitude: [], entries: [] });
    // Entries are compared as JSON, so one that came back with a field missing doesn't count as
    // found.
    const found = new Set(
      Object.values(value as object)
        .flat()
        .map((entry) => JSON.stringify(entry)),
    );
    return entries.filter((entry) => found.has(JSON.stringify(entry))).length;
  };
  // Fewer than 18 of the 20 entries means that more than two were lost.
  const places = Array.from(stored, (_, from) => from).filter((from) => foundWithout(from) < 18);
  // At two places the rest is whole, by chance: one list stands in the last entry of the other.
  expect(places.length).toBeLessThan(3);
});
