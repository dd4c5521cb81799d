import { rng, shuffle } from '@/kit/numbers/random';
import { type Card, cardOf, rankOf, suitOf } from '../../shared/cards/deck';
import { carry, type Move, ofPile, type Piles, type Rules } from '../../shared/cards/patience';

// The piles: ten columns, the stock, and what the spider has woven.
export const COLUMNS = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9];
export const STOCK = 10;
export const WEB = 11;

const RUN = 13;
export const RUNS = 8;

const isHidden = (card: Card) => card < 0;
const top = (pile: readonly Card[]) => pile[pile.length - 1];

/** The suits of a deal, by the thousands of its number: as many decks as it takes for 104 cards. */
const SUITS = [[1], [1, 0], [1, 0, 2, 3]];
export const dealIn = (suits: 1 | 2 | 4, number: number) => [1, 2, 4].indexOf(suits) * 100_000 + number;

/** How many of a pile's uppermost cards cling together: one suit, down by one. */
export function clinging(pile: readonly Card[]) {
  'worklet';
  let length = pile.length && pile[pile.length - 1] >= 0 ? 1 : 0;
  while (length && length < pile.length) {
    const [card, on] = [pile[pile.length - length], pile[pile.length - length - 1]];
    if (on < 0 || suitOf(card) !== suitOf(on) || rankOf(card) !== rankOf(on) - 1) break;
    length++;
  }
  return length;
}

export const runOf = ofPile(clinging);

function allows(piles: Piles, [from, to, count]: Move) {
  if (from === STOCK) return to === COLUMNS[0] && count === 10 && piles[STOCK].length > 0;
  if (from === to || from > 9 || to > 9 || count < 1 || count > runOf(piles[from])) return false;
  const card = piles[from][piles[from].length - count];
  return !piles[to].length || rankOf(card) === rankOf(top(piles[to])) - 1;
}

const uncover = (pile: readonly Card[]) => (pile.length && isHidden(top(pile)) ? [...pile.slice(0, -1), ~top(pile)] : pile);

/** Takes away what is complete, from king to ace. */
function weave(steps: Piles[]) {
  for (const column of COLUMNS) {
    const piles = steps[steps.length - 1];
    const pile = piles[column];
    if (pile.length < RUN || rankOf(top(pile)) !== 1 || runOf(pile) < RUN) continue;
    const after = piles.slice();
    after[column] = uncover(pile.slice(0, -RUN));
    after[WEB] = piles[WEB].concat(pile.slice(-RUN));
    steps.push(after);
  }
  return steps;
}

export const SPIDER: Rules = {
  deal(number) {
    const suits = SUITS[Math.floor(number / 100_000)];
    const cards = Array.from({ length: RUNS * RUN }, (_, n) => {
      const run = Math.floor(n / RUN);
      return 52 * Math.floor(run / suits.length) + RUN * suits[run % suits.length] + (n % RUN);
    });
    const deck = shuffle(rng(number), cards);
    const columns = COLUMNS.map((column) => deck.filter((_, n) => n < 54 && n % 10 === column).map((card) => ~card));
    return [...columns.map(uncover), deck.slice(54).map((card) => ~card), []];
  },
  play(piles, move) {
    if (!allows(piles, move)) return;
    const [from] = move;
    if (from !== STOCK) {
      const after = carry(piles, move).slice();
      after[from] = uncover(after[from]);
      return weave([after]);
    }
    const steps = [piles];
    for (const column of COLUMNS) {
      const after = steps[steps.length - 1].slice();
      after[column] = [...after[column], ~top(after[STOCK])];
      after[STOCK] = after[STOCK].slice(0, -1);
      steps.push(after);
    }
    return weave(steps);
  },
};

export const isWon = (piles: Piles) => piles[WEB].length === RUNS * RUN;

/** From which card on each pile can be lifted. */
export const gripsOf = (piles: Piles) => piles.map((pile, n) => pile.length - (n < STOCK ? runOf(pile) : 0));

/** Where so many cards of a pile may go. */
export const hostsOf = (piles: Piles, from: number, count: number) =>
  from === STOCK ? [] : COLUMNS.filter((to) => allows(piles, [from, to, count]));

/** Whether no card can go anywhere, and the stock is empty. */
export const isStuck = (piles: Piles) => !isWon(piles) && !piles[STOCK].length && COLUMNS.every((from) => !brings(piles, from).length);

/** All that a column can give to others. */
export function brings(piles: Piles, from: number) {
  const moves: Move[] = [];
  const pile = piles[from];
  const run = runOf(pile);
  let empty = false;
  for (const to of COLUMNS) {
    if (to === from || !run) continue;
    if (!piles[to].length) {
      // One empty column is like the other, and a whole column gains nothing from it.
      if (!empty && run < pile.length) moves.push([from, to, run]);
      empty = true;
      continue;
    }
    const count = rankOf(top(piles[to])) - rankOf(top(pile));
    if (count > 0 && count <= run) moves.push([from, to, count]);
  }
  return moves;
}

/** Where a card goes that is only tapped: to its own suit, then to another one, then to an empty column. */
export function tapped(piles: Piles, from: number, index: number): Move | undefined {
  if (from === STOCK) return piles[STOCK].length ? [STOCK, COLUMNS[0], 10] : undefined;
  if (from === WEB || index < 0) return;
  const count = piles[from].length - index;
  const card = piles[from][index];
  const hosts = hostsOf(piles, from, count);
  const to =
    hosts.find((host) => piles[host].length && suitOf(top(piles[host])) === suitOf(card)) ??
    hosts.find((host) => piles[host].length) ??
    (index > 0 ? hosts[0] : undefined);
  return to === undefined ? undefined : [from, to, count];
}

/** As many cards as can go from one pile to another. */
export function brought(piles: Piles, from: number, to: number): Move | undefined {
  for (let count = runOf(piles[from]); count > 0; count--) if (allows(piles, [from, to, count])) return [from, to, count];
}

export const COLUMN_RULE = 'Cards lie on the next higher one.\nThose of one suit cling together.';

/** Whether there is more than one suit. */
const hasSuits = (piles: Piles) => new Set(piles.flat().map((card) => suitOf(cardOf(card)))).size > 1;

/** Why cards can't lie on a column over which they were let go. */
export const whyNotThere = (piles: Piles, move: Move) =>
  move[1] < STOCK && !allows(piles, move)
    ? `A card goes on the next higher one${hasSuits(piles) ? ',\nwhatever its suit' : ''}.`
    : undefined;

/** Why a card stays where it is, if that can be told. */
export function whyNot(piles: Piles, pile: number, index: number) {
  if (pile === STOCK) return piles[STOCK].length ? undefined : 'The stock is empty.';
  if (index < 0 || pile === WEB) return;
  if (isHidden(piles[pile][index])) return 'It turns over once nothing lies on it.';
  if (piles[pile].length - index > runOf(piles[pile])) return 'Only cards of one suit, each one lower, move together.';
  return 'There is no place for it now.';
}

/** Whether nothing has been moved yet. */
export const isFresh = (piles: Piles) => {
  'worklet';
  return piles[STOCK].length === 50 && COLUMNS.every((column) => piles[column].length === (column < 4 ? 6 : 5));
};
