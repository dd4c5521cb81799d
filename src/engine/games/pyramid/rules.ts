import { rng } from '@/kit/numbers/random';
import { type Card, cardOf, newDeck, rankOf } from '../../shared/cards/deck';
import type { Move, Piles, Rules } from '../../shared/cards/patience';

// The piles: 28 slabs from the top to the lowest row, then the stock, and what was turned.
export const SLABS = 28;
export const STOCK = 28;
export const TURNED = 29;

/** The row of a slab, and its place in it. */
export function rowOf(slab: number) {
  'worklet';
  const row = Math.floor((Math.sqrt(8 * slab + 1) - 1) / 2);
  return { row, at: slab - (row * (row + 1)) / 2 };
}

/** Which two lie on each slab. */
export const ABOVE = Array.from({ length: SLABS }, (_, slab) => {
  const { row } = rowOf(slab);
  return row === 6 ? [] : [slab + row + 1, slab + row + 2];
});

/** In deals from this number on one sees only what lies free. */
export const DARK = 100_000;
/** From this one on two make fourteen. These are played with the second deck, so that their slabs tell. */
export const FOURTEEN = 200_000;
/** What two have to make. */
export const goalOf = (piles: Piles) => (cardOf(piles.find((pile) => pile.length)?.[0] ?? 0) < 52 ? 13 : 14);

const top = (pile: readonly Card[]) => pile[pile.length - 1];
/** What the uppermost slab of a pile counts. */
export const countOf = (piles: Piles, pile: number) => rankOf(cardOf(top(piles[pile])));

export function isFree(piles: Piles, pile: number) {
  if (pile === STOCK || !piles[pile].length) return false;
  return pile === TURNED || ABOVE[pile].every((other) => !piles[other].length);
}

const turnUp = (piles: Piles) => piles.map((pile, n) => (n < SLABS && top(pile) < 0 && isFree(piles, n) ? [~top(pile)] : pile));
const without = (piles: Piles, from: number, to: number) => piles.map((pile, n) => (n === from || n === to ? pile.slice(0, -1) : pile));

/** Two that make thirteen, or fourteen, give way together; who makes it alone goes alone, from a pile to the same. */
export const PYRAMID: Rules = {
  deal(number) {
    const other = number >= FOURTEEN ? 52 : 0;
    const deck = newDeck(rng(number % DARK)).map((card) => card + other);
    const lies = (card: Card, n: number) => (n < 21 && number >= DARK && !other ? ~card : card);
    return [...deck.slice(0, SLABS).map((card, n) => [lies(card, n)]), deck.slice(SLABS).map((card) => ~card), []];
  },
  play(piles, [from, to, count]) {
    if (from === STOCK) {
      if (to !== TURNED || count !== 1 || !piles[STOCK].length) return;
      return [piles.map((pile, n) => (n === STOCK ? pile.slice(0, -1) : n === TURNED ? [...pile, ~top(piles[STOCK])] : pile))];
    }
    if (to === STOCK) {
      if (from !== TURNED || piles[STOCK].length || count !== piles[TURNED].length || !count) return;
      const again = piles[TURNED].map((card) => ~card).reverse();
      return [piles.map((pile, n) => (n === STOCK ? again : n === TURNED ? [] : pile))];
    }
    if (count !== 1 || !piles[from] || !piles[to] || !isFree(piles, from) || !isFree(piles, to)) return;
    if (countOf(piles, from) + (from === to ? 0 : countOf(piles, to)) !== goalOf(piles)) return;
    const after = without(piles, from, to);
    const turned = turnUp(after);
    return turned.some((pile, n) => pile !== after[n]) ? [after, turned] : [after];
  },
};

export const isWon = (piles: Piles) => piles.slice(0, SLABS).every((pile) => !pile.length);

export const freeSlabs = (piles: Piles) => piles.flatMap((_, pile) => (pile < SLABS && isFree(piles, pile) ? pile : []));

/** Whether nothing goes any more, whatever the stock brings. */
export function isStuck(piles: Piles) {
  if (isWon(piles)) return false;
  const goal = goalOf(piles);
  const counts = freeSlabs(piles).map((slab) => countOf(piles, slab));
  const others = [...counts, ...[STOCK, TURNED].flatMap((pile) => piles[pile].map((card) => rankOf(cardOf(card))))];
  // A seven that needs another seven is there itself.
  const fitting = (count: number) => others.filter((other) => other === goal - count).length - (2 * count === goal ? 1 : 0);
  return !counts.some((count) => count === goal || fitting(count) > 0);
}

/** Whether the turned slab fits a free one. */
export const fits = (piles: Piles) =>
  piles[TURNED].length > 0 && freeSlabs(piles).some((slab) => countOf(piles, slab) + countOf(piles, TURNED) === goalOf(piles));

export const tapped = (piles: Piles, pile: number): Move | undefined => {
  if (pile === STOCK) return piles[STOCK].length ? [STOCK, TURNED, 1] : [TURNED, STOCK, piles[TURNED].length];
  return isFree(piles, pile) && countOf(piles, pile) === goalOf(piles) ? [pile, pile, 1] : undefined;
};

export const brought = (piles: Piles, from: number, to: number): Move | undefined =>
  isFree(piles, from) && isFree(piles, to) ? [from, to, 1] : undefined;

/** Why a slab stays where it is, if that can be told. */
export const whyNot = (piles: Piles, pile: number) =>
  pile !== STOCK && piles[pile].length && !isFree(piles, pile) ? 'Two others still lie on it.' : undefined;

export const whyNotThere = (piles: Piles, [from, to]: Move) =>
  `${countOf(piles, from)} and ${countOf(piles, to)} make ${countOf(piles, from) + countOf(piles, to)}.`;
