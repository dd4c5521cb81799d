import { rng } from '@/kit/numbers/random';
import { type Card, newDeck, rankOf } from '../../shared/cards/deck';
import type { Move, Piles, Rules } from '../../shared/cards/patience';
import { TOPS } from './hills';

// The piles: 3 tops, 6 and 9 cards below them, a row of 10, then the stock and the open card; in some deals a rucksack.
export const CARDS = 28;
export const STOCK = 28;
export const OPEN = 29;
export const SACK = 30;
/** So many cards go into the rucksack, whatever the open one is. */
const CARRIES = 2;
/** Who carries one has a shorter stock. */
const PROVISIONS = 14;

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
/** In those from this one on he has a rucksack. */
export const PACKED = 200_000;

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

/** How many cards the rucksack still takes. */
export function roomIn(piles: Piles) {
  'worklet';
  return piles.length > SACK ? CARRIES - piles[SACK].length : 0;
}

export const TRIPEAKS: Rules = {
  deal(number) {
    const deck = newDeck(rng(number % SEEN));
    const lies = (card: Card, row: number) => (row === 3 || Math.floor(number / SEEN) === 1 ? card : ~card);
    const stock = deck.slice(CARDS + 1).map((card) => ~card);
    const hills = SPOTS.map(({ row }, n) => [lies(deck[n], row)]);
    return number < PACKED ? [...hills, stock, [deck[CARDS]]] : [...hills, stock.slice(-PROVISIONS), [deck[CARDS]], []];
  },
  play(piles, [from, to, count]) {
    if (count !== 1 || from > STOCK || !piles[from]?.length) return;
    if (to === SACK ? from === STOCK || !roomIn(piles) || !isFree(piles, from) : to !== OPEN || (from !== STOCK && !fits(piles, from)))
      return;
    const after = piles.slice();
    after[from] = piles[from].slice(0, -1);
    after[to] = [...piles[to], from === STOCK ? ~top(piles[STOCK]) : top(piles[from])];
    const turned = after.map((pile, n) => (n < CARDS && top(pile) < 0 && isFree(after, n) ? [~top(pile)] : pile));
    return turned.some((pile, n) => pile !== after[n]) ? [after, turned] : [after];
  },
};

export const isWon = (piles: Piles) => climbed(piles) === CARDS;

/** Whether no way leads on: nothing fits, and the stock is empty. */
export function isStuck(piles: Piles) {
  'worklet';
  if (piles[STOCK].length || roomIn(piles) || climbed(piles) === CARDS) return false;
  for (let card = 0; card < CARDS; card++) if (fits(piles, card)) return false;
  return true;
}

/** From which card on each pile can be lifted. */
export const gripsOf = (piles: Piles) => piles.map((pile, n) => (n < CARDS && isFree(piles, n) ? 0 : pile.length));

const canPack = (piles: Piles, from: number) => from < CARDS && roomIn(piles) > 0 && isFree(piles, from);

export const hostsOf = (piles: Piles, from: number) => [
  ...(from < CARDS && fits(piles, from) ? [OPEN] : []),
  ...(canPack(piles, from) ? [SACK] : []),
];

export const tapped = (piles: Piles, pile: number): Move | undefined =>
  (pile === STOCK && piles[STOCK].length) || (pile < CARDS && fits(piles, pile)) ? [pile, OPEN, 1] : undefined;

/** What it means to bring one pile to another: a card and the rucksack belong together, whichever was chosen first. */
export function brought(piles: Piles, from: number, to: number): Move | undefined {
  if (to === OPEN) return tapped(piles, from);
  const card = from === SACK ? to : from;
  return (from === SACK || to === SACK) && canPack(piles, card) ? [card, SACK, 1] : undefined;
}

/** Whether what was tapped may go into the rucksack, or is the rucksack. */
export const waits = (piles: Piles, pile: number) => (pile === SACK ? roomIn(piles) > 0 : canPack(piles, pile));

/** Why a card stays where it is, if that can be told. */
export function whyNot(piles: Piles, pile: number) {
  if (pile === STOCK) return 'The stock is empty.';
  if (pile === SACK) return 'The rucksack is full.';
  if (pile === OPEN || !piles[pile].length) return;
  if (!isFree(piles, pile)) return 'Others still lie on it.';
  return 'One higher or one lower than the open card.\nAce and king are neighbours.';
}
