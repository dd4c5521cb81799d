/*
 * Checks that deleted records also vanish from the set-aside copies of a stored text. The table
 * compares the exact text that `without` leaves of whole, broken and cut copies; the last test
 * goes from comparing two lists to the rewritten copies in storage.
 */
import { storage } from '@/platform/storage';
import { forgetInCopies, removedFrom, without } from './copies';

/**
 * In JSON a backslash follows the brace in these words, so it isn't taken for the `{"` with which
 * a record starts.
 */
const tea = { text: 'Tea {"hot"}', id: 'a', at: 1 };
const rain = { text: 'Rain', id: 'b', at: 2 };
const mix = { name: 'Night', layers: { rain: 0.5 } };
/**
 * Here "rain" is a word of a list, but also a key in `layers` and in the document. Only the word
 * is followed by a comma or bracket, so only it may become null.
 */
const text = JSON.stringify({ entries: [tea, rain], mixes: [mix], loved: ['rain', 'slime'], rain: 1 });

test.each([
  { what: 'a record', copy: text, thing: tea, left: text.replace(JSON.stringify(tea), 'null') },
  { what: 'a record that was mended', copy: text, thing: { ...tea, at: 5 }, left: text.replace(JSON.stringify(tea), 'null') },
  { what: 'a record without an id', copy: text.replace('"id":"a",', ''), thing: tea, left: text.replace(JSON.stringify(tea), 'null') },
  { what: 'a broken record', copy: text.replace('"at":1}', '"at'), thing: tea, left: text.replace(JSON.stringify(tea), 'null') },
  {
    what: 'the last record of a cut text',
    copy: text.slice(0, text.indexOf(':2}')),
    thing: rain,
    left: `{"entries":[${JSON.stringify(tea)},null`,
  },
  { what: 'a thing with a name', copy: text, thing: mix, left: text.replace(JSON.stringify(mix), 'null') },
  { what: 'a word of a list', copy: text, thing: 'rain', left: text.replace('"rain",', 'null,') },
  { what: 'what is not there', copy: text, thing: { ...tea, id: 'c', text: 'Coffee' }, left: text },
])('$what can be taken out of a copy', ({ copy, thing, left }) => {
  expect(without(copy, thing)).toBe(left);
});

test('what a list no longer has is taken out of all copies, one after the other', async () => {
  await storage.setItem('ombri.journal.unread', `${text}x`);
  await storage.setItem('ombri.journal.unread.2', text);
  await storage.setItem('ombri.journal', text);
  expect(removedFrom({ entries: [tea, rain] }, { entries: [rain] })).toEqual([tea]);
  // This list has grown, so nothing counts as removed, although the edited tea is a new object.
  expect(removedFrom({ entries: [tea] }, { entries: [{ ...tea, text: 'Cold' }, rain] })).toEqual([]);
  forgetInCopies('ombri.journal', [tea]);
  forgetInCopies('ombri.journal', [rain]);
  // forgetInCopies returns no promise to wait for, so the test gives its queue some time.
  await new Promise((resolve) => setTimeout(resolve, 50));
  for (const copy of ['unread', 'unread.2']) expect(await storage.getItem(`ombri.journal.${copy}`)).not.toMatch(/Tea|Rain/);
  expect(await storage.getItem('ombri.journal')).toBe(text);
});
