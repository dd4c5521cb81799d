/*
 * Checks the pure steps from one saved record to the next: taking on, swapping and dealing ideas,
 * and switching kinds.
 */
import { rng } from '@/kit';
import { accepted, dealt, freshIdea, NEW_RECORD, swapped, toggled } from './record';

const OF_DAY = [0, 10, 20, 30, 40, 50, 1, 11, 21, 31, 41, 51];

test('an idea that is taken on twice counts twice and is tried once, and the wheel of the day stays', () => {
  // The first call writes the day's wheel into the empty `slots`; the second is given an empty one
  // and must keep what is stored.
  const twice = accepted(accepted(NEW_RECORD, 10, 1, OF_DAY), 10, 2, []);
  expect(twice).toMatchObject({ slots: OF_DAY, tried: [10], done: [{ at: 2 }, { at: 1 }] });
  const many = { ...NEW_RECORD, done: Array.from({ length: 200 }, (_, at) => ({ i: 0, at })) };
  expect(accepted(many, 1, 9, OF_DAY).done).toHaveLength(200);
});

test('a skipped idea makes room for another of the chosen kinds, best for one that is new', () => {
  const two = dealt(NEW_RECORD, ['body', 'joy'], rng(3));
  const shown = two.slots ?? [];
  expect(shown).toHaveLength(12);
  const others = [...Array(10).keys(), ...Array.from({ length: 10 }, (_, i) => 50 + i)].filter((i) => !shown.includes(i));
  // Two kinds have 20 ideas and 12 are on the wheel, so 8 are left over. Marking seven as tried
  // leaves a single candidate, whatever the generator draws.
  const [left, ...tried] = others;
  expect(freshIdea({ ...two, tried }, shown, rng(1))).toBe(left);
  expect(others).toContain(freshIdea({ ...two, tried: others }, shown, rng(1)));
  expect(swapped(two, shown, 2, left)).toMatchObject({ skipped: 1, slots: [...shown.slice(0, 2), left, ...shown.slice(3)] });
  const one = dealt(NEW_RECORD, ['mind'], rng(3));
  expect(freshIdea(one, one.slots ?? [], rng(1))).toBeUndefined();
});

test('kinds keep their order, and the last one stays', () => {
  expect(toggled(['mind', 'joy'], 'body')).toEqual(['body', 'mind', 'joy']);
  expect(toggled(['mind', 'joy'], 'mind')).toEqual(['joy']);
  expect(toggled(['joy'], 'joy')).toEqual(['joy']);
});
