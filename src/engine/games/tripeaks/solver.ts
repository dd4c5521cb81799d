import { cardOf, rankOf } from '../../shared/cards/deck';
import type { Move, Piles } from '../../shared/cards/patience';
import { search, type Ways } from '../../shared/thinking/search';
import { conclude } from '../../shared/thinking/think';
import { ABOVE, areNeighbours, CARDS, climbed, OPEN, rings, roomIn, SACK, STOCK } from './rules';

/** All that can differ on the way through one deal: a bit for each card that still lies there, the stock, the open card's rank, and the room in the rucksack. */
type Climb = { left: number; stock: number; open: number; steps: number; room: number };

const DEAL: Move = [STOCK, OPEN, 1];
/** How much dearer a card from the stock is than a step. */
const STEP = 5;
const TAKEN = 3;
const PACKED = 9;

/** Looks for a way to the third top, to be run in slices: nothing if it found none among so many positions. */
export function wayFrom(piles: Piles, most: number) {
  const ranks = piles.slice(0, CARDS).map(([card]) => (card === undefined ? 0 : rankOf(cardOf(card))));
  const stock = piles[STOCK].map((card) => rankOf(cardOf(card)));
  const covers = ABOVE.map((above) => above.reduce((bits, card) => bits | (1 << card), 0));
  const ways: Ways<Climb, Move> = {
    movesOf({ left, stock: more, open, steps, room }) {
      const moves: Move[] = more ? [DEAL] : [];
      for (let card = 0; card < CARDS; card++) {
        if (!(left & (1 << card)) || left & covers[card]) continue;
        if (rings(steps) || areNeighbours(ranks[card], open)) moves.push([card, OPEN, 1]);
        else if (room) moves.push([card, SACK, 1]);
      }
      return moves;
    },
    after: (now, [from, to]) => {
      if (from === STOCK) return { ...now, stock: now.stock - 1, open: stock[now.stock - 1] };
      const on = { ...now, left: now.left & ~(1 << from), steps: now.steps + 1 };
      return to === SACK ? { ...on, room: now.room - 1 } : { ...on, open: ranks[from] };
    },
    nameOf: ({ left, stock: more, open, room }) => `${left} ${more} ${open} ${room}`,
    far: ({ steps, stock: more, room }) => STEP * (CARDS - steps) + TAKEN * (stock.length - more) - PACKED * room,
    isDone: ({ left }) => !left,
  };
  const left = ranks.reduce((bits, rank, card) => (rank ? bits | (1 << card) : bits), 0);
  const open = piles[OPEN][piles[OPEN].length - 1];
  return search({ left, stock: stock.length, open: rankOf(open), steps: climbed(piles), room: roomIn(piles) }, ways, most);
}

/** The same in one go. */
export const solve = (piles: Piles, most: number) => conclude(wayFrom(piles, most));
