/*
 * Checks the list that a category page shows: its division into titled parts, and its order when
 * sorted by plays. The helpers flatten rows back to app ids, so the tests compare order and not
 * layout.
 */
import { appsIn } from '@/catalog';
import { type CategoryItem, type Choice, categoryItems } from './items';

jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));

const play = (count: number, lastAt: number) => ({ count, lastAt, totalMs: 0 });
/**
 * Chess and reversi tie at two plays, so their dates must decide, while mancala leads with three
 * although its date is the oldest.
 */
const stats = { favorites: ['chess'], plays: { reversi: play(2, 5), chess: play(2, 9), mancala: play(3, 1) } };
const ids = (items: CategoryItem[]) => items.flatMap((item) => (item.kind === 'row' ? item.apps.map(({ id }) => id) : []));
const classics = (choice: Choice) => ids(categoryItems('classic', choice, stats));

test('the satisfying category comes in parts until the user sorts or filters it', () => {
  const items = categoryItems('satisfying', { sort: 'featured' }, stats);
  expect(items.flatMap((item) => (item.kind === 'head' ? item.title : []))).toEqual([
    ...['Cleaning', 'Cutting', 'Tidying', 'Garden', 'Pop', 'Doodle'],
    'Smooth & decorate',
  ]);
  expect(ids(items)).toEqual(expect.arrayContaining(['popcorn', ...appsIn('satisfying').map(({ id }) => id)]));
  // The 44 is the number of apps in the category, so it changes when the catalog does.
  expect(ids(categoryItems('satisfying', { sort: 'az' }, stats))).toHaveLength(44);
});

test('the most played come first, of equals the latest, and the others keep their order', () => {
  const played = ['mancala', 'chess', 'reversi'];
  const others = classics({ sort: 'featured' }).filter((id) => !played.includes(id));
  expect(classics({ sort: 'played' })).toEqual([...played, ...others]);
  expect(classics({ sort: 'played', filter: 'favorites' })).toEqual(['chess']);
});
