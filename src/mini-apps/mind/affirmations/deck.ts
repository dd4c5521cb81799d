import { rng, shuffle } from '@/kit';
import { oneOf } from '@/kit/memory/likeness';
import type { Items } from '@/kit/memory/savedState';
import { type AffirmationCard, BUILT_IN, THEMES } from './cards';

export type OwnAffirmation = { id: string; text: string };

export type AffirmationsState = {
  v: number;
  /** Card ids, the newest last. */
  favs: string[];
  /** The newest first. */
  mine: OwnAffirmation[];
  /** "all", "favs", or a theme. */
  filter: string;
  /** Steps through the shown cards, from the first one and in both ways: it may be less than 0, and more than there are cards. */
  idx: number;
  speed: 0 | 1 | 2;
  /** Of the order in which all cards are shuffled. */
  seed: number;
  /** Whether the singing bowl sounds while the cards are read out. */
  ambient: boolean;
};

export const NEW_DECK: AffirmationsState = { v: 1, favs: [], mine: [], filter: 'all', idx: 0, speed: 1, seed: 1, ambient: true };

export const USABLE: Items<AffirmationsState> = {
  v: oneOf([1]),
  favs: '',
  filter: oneOf(['all', 'favs', ...Object.keys(THEMES)]),
  mine: { id: '', text: '' },
  idx: Number.isInteger,
  speed: oneOf([0, 1, 2]),
};

/** The cards to go through, in their order. */
export function shownCards({ favs, mine, filter, seed }: Pick<AffirmationsState, 'favs' | 'mine' | 'filter' | 'seed'>) {
  const cards: AffirmationCard[] = [...BUILT_IN, ...mine.map((own) => ({ ...own, theme: 'mine' as const }))];
  if (filter === 'all') return shuffle(rng(seed), cards);
  return cards.filter(({ id, theme }) => (filter === 'favs' ? favs.includes(id) : theme === filter));
}

export const positionOf = (idx: number, count: number) => (count === 0 ? 0 : ((idx % count) + count) % count);

/** What the shown cards are called. */
export function nameOf(filter: string) {
  if (filter === 'all') return 'Card';
  if (filter === 'favs') return 'Favourites';
  return filter in THEMES ? THEMES[filter as keyof typeof THEMES].label : '';
}

type Change = (deck: AffirmationsState) => AffirmationsState;

export const filteredBy =
  (filter: string): Change =>
  (deck) => ({ ...deck, filter, idx: 0 });

/** On from one card. If the deck has moved meanwhile, that card is no longer on top, and nothing is left to do. */
export const onFrom =
  (idx: number): Change =>
  (deck) =>
    deck.idx === idx ? { ...deck, idx: idx + 1 } : deck;

export const back: Change = (deck) => ({ ...deck, idx: deck.idx - 1 });

export const reshuffled: Change = (deck) => ({ ...deck, seed: deck.seed + 1, idx: 0, filter: 'all' });

/** Adds a favourite or takes it away, whatever became of it since it was pressed. */
export const withFavourite =
  (id: string, loved: boolean): Change =>
  (deck) => {
    const others = deck.favs.filter((other) => other !== id);
    return { ...deck, favs: loved ? [...others, id] : others };
  };

export const withOwn =
  (text: string, now: number): Change =>
  (deck) => ({ ...deck, mine: [{ id: `mine-${now.toString(36)}`, text }, ...deck.mine], filter: 'mine', idx: 0 });

export const withoutOwn =
  (id: string): Change =>
  (deck) => ({ ...withFavourite(id, false)(deck), mine: deck.mine.filter((own) => own.id !== id) });
