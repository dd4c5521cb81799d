import { EXAMPLE_WISHES } from './data';
import { ageOf, shortened, titleOf, withWish } from './wishes';

const FAMILY = '👨‍👩‍👧';

test.each([
  ['', 'A silent wish'],
  ['a'.repeat(34), 'a'.repeat(34)],
  ['a'.repeat(35), `${'a'.repeat(33)}…`],
  [FAMILY.repeat(34), FAMILY.repeat(34)],
  [FAMILY.repeat(35), `${FAMILY.repeat(33)}…`],
])('in the list %j reads %j', (text, title) => {
  expect(titleOf(text)).toBe(title);
});

test('a long text keeps whole characters', () => {
  expect(shortened(`${'a'.repeat(89)}${FAMILY}b`)).toBe(`${'a'.repeat(89)}${FAMILY}`);
});

const HOUR = 3_600_000;
test.each([
  [-5, 'tonight'],
  [23, 'tonight'],
  [25, 'last night'],
  [29 * 24, '29 nights ago'],
  [30 * 24, new Date(2026, 1, 1).toLocaleDateString()],
])('after %i hours it was %s', (hours, age) => {
  const at = new Date(2026, 1, 1, 12).getTime();
  expect(ageOf(at, at + hours * HOUR)).toBe(age);
});

test('the oldest of 200 wishes gives way, and the total counts on', () => {
  const wish = (id: string) => ({ id, text: id, at: 0 });
  const full = Array.from({ length: 200 }, (_, i) => wish(`${i}`));
  const { wishes, total } = withWish({ v: 1, wishes: full, total: 300, ambient: 'none', vol: 0.5, density: 'many' }, wish('new'));
  expect([wishes.length, wishes[0].id, wishes[199].id, total]).toEqual([200, 'new', '198', 301]);
});

test('the other lanterns carry short wishes', () => {
  expect(new Set(EXAMPLE_WISHES).size).toBe(30);
  for (const wish of EXAMPLE_WISHES) expect(wish).toMatch(/^(For|That|To|A|More|Good) .{4,34}[^.!?]$/);
});
