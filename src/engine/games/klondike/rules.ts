import { rng } from '@/kit/numbers/random';
import { type Card, cardOf, isRed, newDeck, rankOf, suitOf } from '../../shared/cards/deck';
import { carry, type Move, type Piles, type Rules } from '../../shared/cards/patience';

// The piles: four homes in the order of the suits, what was turned, the stock, seven columns.
export const HOMES = [0, 1, 2, 3];
export const TURNED = 4;
export const STOCK = 5;
export const COLUMNS = [6, 7, 8, 9, 10, 11, 12];

/** All cards rise and fly home: what one finger does once none is hidden any more. */
export const FLY: Move = [STOCK, HOMES[0], 52];

export const isHome = (pile: number) => pile < 4;
const isColumn = (pile: number) => pile > STOCK;
const top = (pile: readonly Card[]) => pile[pile.length - 1];

/** Columns go down by one, red on black and black on red. */
const follows = (card: Card, on: Card) => on >= 0 && rankOf(card) === rankOf(on) - 1 && isRed(card) !== isRed(on);

/** A deal above this number turns three cards at a time. It is played with the second deck, so that its cards tell. */
export const THREES = 100_000;
export const turnsOf = (piles: Piles) => {
  const pile = piles.find((cards) => cards.length) ?? [0];
  return cardOf(pile[0]) < 52 ? 1 : 3;
};

const isHidden = (card: Card) => card < 0;

/** Whether nothing is left to think about. Three at a time, cards in the stock may still be out of reach. */
export const isOpen = (piles: Piles) =>
  !COLUMNS.some((column) => piles[column].some(isHidden)) && (turnsOf(piles) === 1 || !(piles[STOCK].length + piles[TURNED].length));

export const isWon = (piles: Piles) => HOMES.every((home) => piles[home].length === 13);

/** The stock gives its next cards; once it is empty, all that were turned go back under it. */
export function nextTurn(piles: Piles): Move | undefined {
  if (piles[STOCK].length) return [STOCK, TURNED, Math.min(turnsOf(piles), piles[STOCK].length)];
  return piles[TURNED].length ? [TURNED, STOCK, piles[TURNED].length] : undefined;
}

const same = (one: Move | undefined, other: Move) => one?.every((part, n) => part === other[n]);

export function allows(piles: Piles, move: Move) {
  const [from, to, count] = move;
  if (isOpen(piles)) return same(FLY, move) && !isWon(piles);
  if (from === STOCK || to === STOCK) return same(nextTurn(piles), move);
  const cards = piles[from];
  const card = cards[cards.length - count];
  if (from === to || to === TURNED || count < 1 || card === undefined || isHidden(card)) return false;
  if (isHome(to)) return count === 1 && !isHome(from) && to === suitOf(card) && piles[to].length === rankOf(card) - 1;
  if (!isColumn(from) && count > 1) return false;
  return piles[to].length ? follows(card, top(piles[to])) : rankOf(card) === 13;
}

/** A card that nothing lies on any more shows its face. */
function uncover(piles: Piles, column: number): Piles {
  const card = top(piles[column]);
  return card < 0 ? piles.map((pile, n) => (n === column ? [...pile.slice(0, -1), ~card] : pile)) : piles;
}

const turnOver = (piles: Piles, [from, to, count]: Move): Piles => {
  const after = piles.slice();
  after[from] = piles[from].slice(0, -count);
  after[to] = piles[to].concat(
    piles[from]
      .slice(-count)
      .reverse()
      .map((card) => ~card),
  );
  return after;
};

function home(piles: Piles): Piles {
  const deck = turnsOf(piles) === 1 ? 0 : 52;
  return piles.map((_, pile) => (isHome(pile) ? Array.from({ length: 13 }, (_, rank) => deck + pile * 13 + rank) : []));
}

/** What a move leads to that is known to be allowed. */
export function after(piles: Piles, move: Move): Piles {
  if (same(FLY, move)) return home(piles);
  if (move[0] === STOCK || move[1] === STOCK) return turnOver(piles, move);
  const moved = carry(piles, move);
  return isColumn(move[0]) ? uncover(moved, move[0]) : moved;
}

export const KLONDIKE: Rules = {
  deal(number) {
    const other = number >= THREES ? 52 : 0;
    const deck = newDeck(rng(number % THREES)).map((card) => card + other);
    const columns = COLUMNS.map((_, column) => {
      const dealt = (column * (column + 1)) / 2;
      return deck.slice(dealt, dealt + column + 1).map((card, n) => (n < column ? ~card : card));
    });
    return [...HOMES.map(() => []), [], deck.slice(28).map((card) => ~card), ...columns];
  },
  play: (piles, move) => (allows(piles, move) ? [after(piles, move)] : undefined),
};

/** From which card on each pile can be lifted. */
export const gripsOf = (piles: Piles) =>
  piles.map((pile, n) => {
    if (n === STOCK || isOpen(piles)) return pile.length;
    return isColumn(n) ? pile.filter(isHidden).length : Math.max(0, pile.length - 1);
  });

/** Where so many cards of a pile may go. */
export const hostsOf = (piles: Piles, from: number, count: number) =>
  piles.flatMap((_, to) => (to !== STOCK && allows(piles, [from, to, count]) ? [to] : []));

/** Where a card goes that is only tapped: home, then to other cards, then to an empty column. */
export function tapped(piles: Piles, from: number, index: number): Move | undefined {
  if (isOpen(piles)) return isWon(piles) ? undefined : FLY;
  if (from === STOCK) return nextTurn(piles);
  if (index < 0 || isHome(from)) return;
  const count = piles[from].length - index;
  const hosts = hostsOf(piles, from, count);
  const to =
    hosts.find(isHome) ??
    hosts.find((host) => piles[host].length) ??
    hosts.find((host) => !piles[host].length && (index > 0 || !isColumn(from)));
  return to === undefined ? undefined : [from, to, count];
}

/** As many cards as can go from one pile to another. */
export function brought(piles: Piles, from: number, to: number): Move | undefined {
  for (let count = piles[from].length; count > 0; count--) if (allows(piles, [from, to, count])) return [from, to, count];
}

export const COLUMN_RULE = 'Columns go down by one:\nred on dark, dark on red.';

/** Why cards can't lie on a column over which they were let go. */
export function whyNotThere(piles: Piles, [from, to, count]: Move) {
  if (isHome(to)) return isHome(from) ? undefined : 'At home each suit goes up, from its ace.';
  if (!isColumn(to) || allows(piles, [from, to, count])) return;
  return piles[to].length ? COLUMN_RULE : 'An empty column waits for a king.';
}

/** Why a card stays where it is, if that can be told. */
export function whyNot(piles: Piles, pile: number, index: number) {
  if (index < 0 || isHome(pile) || pile === STOCK) return;
  if (isHidden(piles[pile][index])) return 'It turns over once nothing lies on it.';
  if (pile === TURNED && index < piles[pile].length - 1) return 'Only the uppermost of these can go.';
  return 'There is no place for it now.';
}
