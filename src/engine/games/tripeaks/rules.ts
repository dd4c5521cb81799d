import { rng } from '@/kit/numbers/random';
import { type Card, newDeck, rankOf } from '../../shared/cards/deck';
import type { Move, Piles, Rules } from '../../shared/cards/patience';
import { TOPS } from './hills';

// The piles: 3 tops, 6 and 9 cards below them, a row of 10, then the stock and the open card.
export const CARDS = 28;
export const STOCK = 28;
export const OPEN = 29;

/** Where each card lies: in card widths from the left, and its row. */
export function spotOf(card: number) {
  if (card < 3) return { at: 1.5 + 3 * card, row: 0 };
  if (card < 9) return { at: 1 + 3 * Math.floor((card - 3) / 2) + ((card - 3) % 2), row: 1 };
  return card < 18 ? { at: 0.5 + (card - 9), row: 2 } : { at: card - 18, row: 3 };
}

const SPOTS = Array.from({ length: CARDS }, (_, card) => spotOf(card));
/** Which two lie on each card. */
export const ABOVE = SPOTS.map(({ at, row }) =>
  SPOTS.flatMap((other, n) => (other.row === row + 1 && Math.abs(other.at - at) === 0.5 ? n : [])),
);

/** In deals from this number on all cards lie open. */
export const SEEN = 100_000;

const top = (pile: readonly Card[]) => {
  'worklet';
  return pile[pile.length - 1];
};

/** How many steps have been climbed: one for each card that is gone. */
export function climbed(piles: Piles) {
  'worklet';
  let steps = 0;
  for (let n = 0; n < 28; n++) if (!piles[n].length) steps++;
  return steps;
}

export function isFree(piles: Piles, card: number) {
  'worklet';
  return piles[card].length > 0 && ABOVE[card].every((other) => !piles[other].length);
}

/** King and ace are neighbours. */
export function areNeighbours(one: number, other: number) {
  'worklet';
  const far = Math.abs(one - other);
  return far === 1 || far === 12;
}

/** While a bell rings, any card will do. */
export function rings(steps: number) {
  'worklet';
  return TOPS.includes(steps);
}

export function fits(piles: Piles, card: number) {
  'worklet';
  return isFree(piles, card) && (rings(climbed(piles)) || areNeighbours(rankOf(top(piles[card])), rankOf(top(piles[OPEN]))));
}

export const TRIPEAKS: Rules = {
  deal(number) {
    const deck = newDeck(rng(number % SEEN));
    const lies = (card: Card, row: number) => (row === 3 || number >= SEEN ? card : ~card);
    return [...SPOTS.map(({ row }, n) => [lies(deck[n], row)]), deck.slice(CARDS + 1).map((card) => ~card), [deck[CARDS]]];
  },
  play(piles, [from, to, count]) {
    if (to !== OPEN || count !== 1 || from === OPEN || !piles[from]?.length) return;
    if (from !== STOCK && !fits(piles, from)) return;
    const after = piles.slice();
    after[from] = piles[from].slice(0, -1);
    after[OPEN] = [...piles[OPEN], from === STOCK ? ~top(piles[STOCK]) : top(piles[from])];
    const turned = after.map((pile, n) => (n < CARDS && top(pile) < 0 && isFree(after, n) ? [~top(pile)] : pile));
    return turned.some((pile, n) => pile !== after[n]) ? [after, turned] : [after];
  },
};

export const isWon = (piles: Piles) => climbed(piles) === CARDS;

/** Whether no way leads on: nothing fits, and the stock is empty. */
export function isStuck(piles: Piles) {
  'worklet';
  if (piles[STOCK].length || climbed(piles) === CARDS) return false;
  for (let card = 0; card < CARDS; card++) if (fits(piles, card)) return false;
  return true;
}

/** From which card on each pile can be lifted. */
export const gripsOf = (piles: Piles) => piles.map((pile, n) => (n < CARDS && isFree(piles, n) ? 0 : pile.length));

export const hostsOf = (piles: Piles, from: number) => (from < CARDS && fits(piles, from) ? [OPEN] : []);

export const tapped = (piles: Piles, pile: number): Move | undefined =>
  (pile === STOCK && piles[STOCK].length) || (pile < CARDS && fits(piles, pile)) ? [pile, OPEN, 1] : undefined;

/** Why a card stays where it is, if that can be told. */
export function whyNot(piles: Piles, pile: number) {
  if (pile === STOCK) return 'The stock is empty.';
  if (pile === OPEN || !piles[pile].length) return;
  if (!isFree(piles, pile)) return 'Others still lie on it.';
  return 'One higher or one lower than the open card.\nAce and king are neighbours.';
}
