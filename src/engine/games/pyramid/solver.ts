import { cardOf, rankOf } from '../../shared/cards/deck';
import type { Piles } from '../../shared/cards/patience';
import { search, type Ways } from '../../shared/thinking/search';
import { conclude } from '../../shared/thinking/think';
import { ABOVE, goalOf, PYRAMID, SLABS, STOCK, TURNED } from './rules';

/** A slab goes alone, with another one, or with a number from the stock. */
export type Step = { slab: number; with?: number; stock?: number };

/**
 * All that can differ: a bit for each slab that still lies there, and how many of each number the stock has. It can be turned as often as one
 * likes, so any of it can be had at any time.
 */
type Site = { left: number; stock: readonly number[] };

const SLAB = 4;
const FROM_STOCK = 3;

/** Looks for a way into the chamber, to be run in slices: nothing if it found none among so many positions. */
export function wayFrom(piles: Piles, most: number) {
  const goal = goalOf(piles);
  const counts = piles.slice(0, SLABS).map(([card]) => (card === undefined ? 0 : rankOf(cardOf(card))));
  const covers = ABOVE.map((above) => above.reduce((bits, slab) => bits | (1 << slab), 0));
  const stock: number[] = Array(14).fill(0);
  for (const card of [...piles[STOCK], ...piles[TURNED]]) stock[rankOf(cardOf(card))]++;
  const ways: Ways<Site, Step> = {
    movesOf({ left, stock: more }) {
      const free: number[] = [];
      for (let slab = 0; slab < SLABS; slab++) if (left & (1 << slab) && !(left & covers[slab])) free.push(slab);
      const alone = free.find((slab) => counts[slab] === goal);
      if (alone !== undefined) return [{ slab: alone }]; // it can only be in the way
      return free.flatMap((slab, n) => [
        ...free.slice(n + 1).flatMap((other) => (counts[slab] + counts[other] === goal ? { slab, with: other } : [])),
        ...(more[goal - counts[slab]] ? [{ slab, stock: goal - counts[slab] }] : []),
      ]);
    },
    after({ left, stock: more }, step) {
      const now = left & ~(1 << step.slab) & ~(step.with === undefined ? 0 : 1 << step.with);
      return { left: now, stock: step.stock === undefined ? more : more.map((many, count) => (count === step.stock ? many - 1 : many)) };
    },
    nameOf: ({ left, stock: more }) => `${left} ${more.join('')}`,
    far({ left, stock: more }) {
      let far = 0;
      for (let slab = 0; slab < SLABS; slab++) if (left & (1 << slab)) far += SLAB;
      return far + FROM_STOCK * more.reduce((used, many, count) => used + stock[count] - many, 0);
    },
    isDone: ({ left }) => !left,
  };
  return search({ left: counts.reduce((bits, count, slab) => (count ? bits | (1 << slab) : bits), 0), stock }, ways, most);
}

/** The same in one go. */
export const solve = (piles: Piles, most: number) => conclude(wayFrom(piles, most));

/** What lies there after a step, with all turns of the stock that it takes. */
export function after(piles: Piles, { slab, with: other, stock }: Step): Piles {
  let now = piles;
  const count = () => (now[TURNED].length ? rankOf(now[TURNED][now[TURNED].length - 1]) : 0);
  while (stock !== undefined && count() !== stock) now = turn(now);
  return PYRAMID.play(now, [slab, stock === undefined ? (other ?? slab) : TURNED, 1])?.at(-1) ?? now;
}

const turn = (piles: Piles) =>
  PYRAMID.play(piles, piles[STOCK].length ? [STOCK, TURNED, 1] : [TURNED, STOCK, piles[TURNED].length])?.at(-1) ?? piles;
