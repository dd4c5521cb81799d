/*
 * Checks which items the filters lead to, and when the parameters of the route may overwrite what
 * the user chose. The first test runs exploreItems on the real catalog, so its ids and counts
 * change with the catalog; the second drives useFilters through several renders.
 */
import { renderHook } from '@/kit/hook.testing';
import { type ExploreParams, exploreItems, type Filters, useFilters } from './filters';

// Jest hoists this above the imports, so modules that load expo-router get the stub.
jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));

/**
 * Makes items easy to compare: a row becomes the list of its app ids, any other item its key.
 */
const shown = (filters: Filters, favorites: string[] = []) =>
  exploreItems(filters, favorites).map((item) => (item.kind === 'row' ? item.apps.map(({ id }) => id) : item.key));

// Blank space counts as no search and gives the sections, accents and capitals make no difference,
// and words of danger without a match give no item at all, not even "empty".
test.each([
  { look: { query: ' \t' }, first: 'satisfying', items: 11 },
  { look: { query: 'ujjayi' }, first: ['breathe'], items: 1 },
  { look: { query: 'ZÉN' }, first: shown({ query: 'zen' })[0], items: shown({ query: 'zen' }).length },
  { look: { query: '', category: 'breathe' as const }, first: ['breathe', 'box-breathing'], items: 3 },
  { look: { query: '', filter: 'favorites' as const }, first: ['slime', 'sudoku'], items: 1 },
  { look: { query: 'slime', filter: 'daily' as const }, first: 'empty', items: 1 },
  { look: { query: 'i want to die' }, first: undefined, items: 0 },
])('$look shows $items items from $first on', ({ look, first, items }) => {
  const all = shown(look, ['sudoku', 'slime']);
  expect([all[0], all.length]).toEqual([first, items]);
});

test('only a new request with a known filter changes what the user chose', () => {
  const screen = renderHook<ReturnType<typeof useFilters>, ExploreParams>(useFilters, { filter: 'daily', n: '1' });
  const filters = () => screen.result[0];
  expect(filters()).toEqual({ query: '', filter: 'daily' });

  screen.act(() => screen.result[1]({ query: 'moon', category: 'sleep' }));
  const chosen = { query: 'moon', category: 'sleep', filter: 'daily' };
  // None of these may change anything: another filter under the old `n`, no parameters, and a new
  // `n` with a name that every plain object inherits.
  for (const params of [{ filter: 'favorites', n: '1' }, {}, { filter: 'constructor', n: '2' }]) {
    screen.rerender(params);
    expect(filters()).toEqual(chosen);
  }
  // A valid request replaces the whole choice, so the query and the category go too.
  screen.rerender({ filter: 'favorites', n: '3' });
  expect(filters()).toEqual({ query: '', filter: 'favorites' });
});
