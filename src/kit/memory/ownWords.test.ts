/*
 * Puts one value after another into a field with two offers, on one hook whose memory carries over
 * between the steps.
 */
import { renderHook } from '../hook.testing';
import { useOwnWords } from './ownWords';

test('what an offer has replaced is offered as well, until it is taken back and sent', () => {
  const field = renderHook<readonly string[], string>((value) => useOwnWords(value, ['Peace', 'Health']), '');
  const offeredAfter = (...values: string[]) => {
    for (const value of values) field.rerender(value);
    return field.result;
  };
  expect(offeredAfter('Th', 'Th', 'Tha')).toEqual([]);
  expect(offeredAfter('Peace', 'Health')).toEqual(['Tha']);
  expect(offeredAfter('')).toEqual(['Tha']);
  expect(offeredAfter('Mine', 'Peace')).toEqual(['Mine', 'Tha']);
  expect(offeredAfter('Tha')).toEqual(['Mine']);
  // Own words in the field are only hidden; emptying it right after them is what forgets them.
  expect(offeredAfter('')).toEqual(['Mine']);
});
