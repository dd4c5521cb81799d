/*
 * Turns a position into advice: a move, the reason for it and the cards and piles to light up.
 * `newWayHints` is given a finder of ways to the end, a function that plays a move and one that
 * puts it into words. Where no way is found, `guess` rates single moves by `distance` instead and
 * sends its choice through the same `explain`.
 */
import { cardOf, nameOf, suitOf } from '../../shared/cards/deck';
import type { Marked, Move, Piles } from '../../shared/cards/patience';
import { newWayHints } from '../../shared/cards/ways';
import type { Hint } from '../../shared/puzzle/rules';
import { isStuck, SPIDER, STOCK, WEB } from './rules';
import { DEAL, distance, movesIn, wayFrom } from './solver';
import { placeOf } from './words';

const after = (piles: Piles, move: Move) => SPIDER.play(piles, move)?.at(-1) ?? piles;

function explain(piles: Piles, [move]: readonly Move[]): Hint<Move, Marked> {
  const [from, to, count] = move;
  if (from === STOCK) return { say: 'Time for the stock: it lays a card on each column.', lit: { cards: [], piles: [STOCK] }, move };
  const cards = piles[from].slice(-count);
  // With five cards and a count of 2, `cards` are those at 3 and 4 and `under` is the one at 2. It
  // is undefined when the whole column goes, and negative while face down.
  const under = piles[from][piles[from].length - count - 1];
  const host = piles[to][piles[to].length - 1];
  // The web has to be measured after the move, because a run is taken away only once the carried
  // cards have landed.
  const weaves = after(piles, move)[WEB].length > piles[WEB].length;
  const reason = weaves
    ? ' That makes a run for the web.'
    : under < 0
      ? ' A hidden card turns over.'
      : under === undefined
        ? ' It leaves a column empty.'
        : host !== undefined && suitOf(host) === suitOf(cards[0])
          ? ' They cling together.'
          : ` It frees the ${nameOf(under)}.`;
  return { say: `The ${nameOf(cards[0])} goes ${placeOf(piles, to)}.${reason}`, lit: { cards: cards.map(cardOf), piles: [to] }, move };
}

export const newHints = () =>
  newWayHints<Move>({
    wayFrom,
    after,
    explain,
    isStuck,
    most: 1500,
    // Two packs are too many to see to the end each time: what tidies up most is good advice, too. What does not would lead in circles.
    guess(piles) {
      const moves = movesIn(piles)
        .map((move) => ({ move, far: distance(after(piles, move)) }))
        .filter(({ far }) => far < distance(piles))
        .sort((one, other) => one.far - other.far);
      // The smallest distance wins. If no move lowers it, the stock is advised, provided that
      // `SPIDER.play` accepts the deal. With an empty stock there is no move, and so no guess.
      const move = moves[0]?.move ?? (SPIDER.play(piles, DEAL) && DEAL);
      return move && explain(piles, [move]);
    },
  });
