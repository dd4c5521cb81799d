import { rankOf, suitOf } from '../../shared/cards/deck';
import { type Move, ofPile, type Piles } from '../../shared/cards/patience';
import { search, type Ways } from '../../shared/thinking/search';
import { conclude } from '../../shared/thinking/think';
import { brings, COLUMNS, isWon, runOf, SPIDER, STOCK, WEB } from './rules';

export const DEAL: Move = [STOCK, COLUMNS[0], 10];

/** Whether a whole run gets to its own suit: nothing speaks against it. */
const joins = (piles: Piles, [from, to, count]: Move) => {
  const under = piles[to];
  return (
    under.length > 0 && count === runOf(piles[from]) && suitOf(under[under.length - 1]) === suitOf(piles[from][piles[from].length - 1])
  );
};

/** All moves that can lead somewhere. As people do, it tidies up before it asks the stock. */
export function movesIn(piles: Piles) {
  const moves = COLUMNS.flatMap((from) => brings(piles, from));
  if (piles[STOCK].length && !moves.some((move) => joins(piles, move))) moves.push(DEAL);
  return moves;
}

// What makes a position look far from its end. Found by trial.
const HIDDEN = 10;
const BREAK = 4;
const OTHER_SUIT = 3;
const EMPTY = 6;
const ROW = 40;
const MOVE = 2;

const messOf = ofPile((column) => {
  if (!column.length) return -EMPTY;
  let mess = 0;
  column.forEach((card, n) => {
    if (card < 0) mess += HIDDEN;
    else if (n) {
      const on = column[n - 1];
      const follows = on >= 0 && rankOf(on) === rankOf(card) + 1;
      if (!follows) mess += BREAK;
      else if (suitOf(on) !== suitOf(card)) mess += OTHER_SUIT;
    }
  });
  // What lies on a king can stay.
  if (column[0] >= 0 && rankOf(column[0]) === 13) mess -= 3;
  return mess - Math.min(6, runOf(column) / 2);
});

/** How far it looks to be from the end. */
export function distance(piles: Piles) {
  let far = (ROW * piles[STOCK].length) / 10 - piles[WEB].length;
  for (const column of COLUMNS) far += messOf(piles[column]);
  return far;
}

const nameOf = ofPile((pile) =>
  String.fromCharCode(...pile.map((card) => (card < 0 ? 200 : 0) + rankOf(card < 0 ? ~card : card) + 14 * suitOf(card < 0 ? ~card : card))),
);

const WAYS: Ways<Piles, Move> = {
  movesOf: movesIn,
  after: (piles, move) => SPIDER.play(piles, move)?.at(-1) ?? piles,
  nameOf: (piles) =>
    `${piles[STOCK].length} ${COLUMNS.map((column) => nameOf(piles[column]))
      .sort()
      .join(' ')}`,
  far: (piles, moves) => Math.max(0, Math.round(distance(piles) + 120 + MOVE * moves)),
  isDone: isWon,
};

/** Looks for a way to the end, to be run in slices: nothing if it found none among `most` positions. */
export const wayFrom = (piles: Piles, most: number) => search(piles, WAYS, most);

/** The same in one go. */
export const solve = (piles: Piles, most: number) => conclude(wayFrom(piles, most));
