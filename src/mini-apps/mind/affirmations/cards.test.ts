/*
 * Guards the built-in texts: how many there are per theme, which ids they get, how long they are
 * and how they are phrased.
 */
import { BUILT_IN, THEME_ORDER } from './cards';

const texts = BUILT_IN.map(({ text }) => text);

test('every theme has its cards, and a card keeps its id', () => {
  expect(THEME_ORDER.map((theme) => BUILT_IN.filter((card) => card.theme === theme).length)).toEqual([19, 19, 19, 19, 19, 19, 18, 18]);
  // Favourites are stored by id, so these must not shift. The number counts from 0 within the
  // theme: 18 gratitude cards end at 17.
  expect([BUILT_IN[0].id, BUILT_IN[19].id, BUILT_IN[149].id]).toEqual(['calm-0', 'worth-0', 'gratitude-17']);
  expect(new Set(texts).size).toBe(150);
});

/** So that each is drawn in one of the two largest sizes. */
test('107 affirmations are short, 43 a little longer', () => {
  expect(texts.filter((text) => text.length < 45)).toHaveLength(107);
  const misfits = texts.filter((text) => {
    const words = text.split(' ').length;
    return text.length < 14 || text.length > 63 || words < 3 || words > 13;
  });
  expect(misfits).toEqual([]);
});

test('they are said by me, in whole sentences', () => {
  // Wants a capital or “ first, a full stop last, and no straight quotes or double spaces.
  expect(texts.filter((text) => !/\b(I|me|my|myself)\b/i.test(text) || !/^[“A-Z].*\.$/.test(text) || /['"]| {2}/.test(text))).toEqual([]);
});
