/*
 * Checks the pure functions of the deck: the order of cards, the wrapping of steps, favourites,
 * own cards and stale moves. The changes are curried, so a test calls them with their arguments
 * first and then with a deck.
 */
import {
  type AffirmationsState,
  back,
  filteredBy,
  NEW_DECK,
  onFrom,
  positionOf,
  reshuffled,
  shownCards,
  withFavourite,
  withOwn,
  withoutOwn,
} from './deck';

const ids = (deck: AffirmationsState) => shownCards(deck).map(({ id }) => id);

test('every new deck lies in the same order, and another one once it is reshuffled', () => {
  const all = ids(NEW_DECK);
  expect([all.length, ...all.slice(0, 3), all[149]]).toEqual([150, 'gratitude-3', 'strength-0', 'calm-14', 'rest-18']);
  // Only "calm" was shown before, so a "worth" card on top also proves that the filter went back
  // to "all".
  expect(ids(reshuffled({ ...NEW_DECK, filter: 'calm', idx: 7 }))[0]).toBe('worth-18');
});

// The remainder of −1 is −1 in JavaScript; adding 150 and taking it again gives 149. No cards give
// 0, not NaN.
test.each([
  { idx: 0, count: 150, at: 0 },
  { idx: -1, count: 150, at: 149 },
  { idx: 301, count: 150, at: 1 },
  { idx: 5, count: 0, at: 0 },
])('step $idx through $count cards is at $at', ({ idx, count, at }) => {
  expect(positionOf(idx, count)).toBe(at);
});

test('favourites are shown in the order of the deck, own cards newest first', () => {
  // Keeping rest-2 a second time moves it to the end and does not double it.
  let deck = [withFavourite('rest-2', true), withFavourite('calm-4', true), withFavourite('rest-2', true)].reduce(
    (d, change) => change(d),
    NEW_DECK,
  );
  expect(deck.favs).toEqual(['calm-4', 'rest-2']);
  expect(ids({ ...deck, filter: 'favs' })).toEqual(['calm-4', 'rest-2']);

  // The ids are the times in base 36: 35 is "z" and 36 is "10". The inner call runs first.
  deck = withOwn('I can cook.', 36)(withOwn('I am here.', 35)(deck));
  expect([deck.filter, deck.idx, ...ids(deck)]).toEqual(['mine', 0, 'mine-10', 'mine-z']);
  expect(ids({ ...deck, filter: 'all' })).toHaveLength(152);

  deck = withoutOwn('mine-z')(withFavourite('mine-z', true)(deck));
  expect([ids(deck), deck.favs]).toEqual([['mine-10'], ['calm-4', 'rest-2']]);
  expect(ids(filteredBy('no such theme')(deck))).toEqual([]);
});

test('a card that is no longer on top moves nothing', () => {
  const left = onFrom(0)(NEW_DECK);
  expect(left.idx).toBe(1);
  // The very same object comes back, not an equal copy.
  expect(onFrom(0)(left)).toBe(left);
  expect(onFrom(0)(back(NEW_DECK)).idx).toBe(-1);
});
