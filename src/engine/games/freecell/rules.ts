import { rng } from '@/kit/numbers/random';
import { type Card, isRed, newDeck, rankOf, suitOf } from '../../shared/cards/deck';
import { carry, type Move, ofPile, type Piles, type Rules } from '../../shared/cards/patience';

// The piles: four places to wait, four homes in the order of the suits, eight columns.
export const CELLS = [0, 1, 2, 3];
export const HOMES = [4, 5, 6, 7];
export const COLUMNS = [8, 9, 10, 11, 12, 13, 14, 15];

/** Where cards can be taken from. */
export const TABLE = [...CELLS, ...COLUMNS];

export const isCell = (pile: number) => pile < 4;
export const isHome = (pile: number) => pile >= 4 && pile < 8;
const isColumn = (pile: number) => pile >= 8;
export const homeOf = (card: Card) => 4 + suitOf(card);

const top = (pile: readonly Card[]) => pile[pile.length - 1];

/** Columns go down by one, red on black and black on red. */
export const follows = (card: Card, on: Card) => rankOf(card) === rankOf(on) - 1 && isRed(card) !== isRed(on);

/** How many of a pile's uppermost cards lie in order. */
export const runOf = ofPile((pile) => {
  let length = Math.min(1, pile.length);
  while (length < pile.length && follows(pile[pile.length - length], pile[pile.length - length - 1])) length++;
  return length;
});

/** How many cards can go to a column in one grip: as many as could go there one by one. */
export function roomFor(piles: Piles, to: number) {
  let [cells, columns] = [0, 0];
  for (const cell of CELLS) if (!piles[cell].length) cells++;
  for (const column of COLUMNS) if (!piles[column].length && column !== to) columns++;
  return (cells + 1) * 2 ** columns;
}

export function allows(piles: Piles, [from, to, count]: Move) {
  if (from === to || isHome(from) || count < 1 || count > runOf(piles[from])) return false;
  const card = piles[from][piles[from].length - count];
  const under = piles[to];
  if (isCell(to)) return count === 1 && !under.length;
  if (isHome(to)) return count === 1 && to === homeOf(card) && under.length === rankOf(card) - 1;
  return (!under.length || follows(card, top(under))) && count <= roomFor(piles, to);
}

/** Whether no other card can still need this one to lie on. */
function isDone(piles: Piles, card: Card) {
  const [one, other] = isRed(card) ? [5, 7] : [4, 6];
  return rankOf(card) <= Math.min(piles[one].length, piles[other].length) + 1;
}

/** Whether nothing is left to think about: no card lies on a lower one. */
const isSorted = (piles: Piles) =>
  COLUMNS.every((column) => piles[column].every((card, i, pile) => !i || rankOf(card) <= rankOf(pile[i - 1])));

/** The next card that goes home by itself. */
export function nextHome(piles: Piles): Move | undefined {
  let sorted: boolean | undefined;
  for (const pile of TABLE) {
    const card = top(piles[pile]);
    if (card === undefined || piles[homeOf(card)].length !== rankOf(card) - 1) continue;
    sorted ??= isSorted(piles);
    if (sorted || isDone(piles, card)) return [pile, homeOf(card), 1];
  }
}

/** The same piles, and then again after each card that went home by itself. */
export function settle(piles: Piles): Piles[] {
  const steps = [piles];
  for (let next = nextHome(piles); next; next = nextHome(steps[steps.length - 1])) steps.push(carry(steps[steps.length - 1], next));
  return steps;
}

export const FREECELL: Rules = {
  deal(number) {
    const deck = newDeck(rng(number));
    return [...CELLS, ...HOMES, ...COLUMNS].map((pile) => deck.filter((_, i) => 8 + (i % 8) === pile));
  },
  play: (piles, move) => (allows(piles, move) ? settle(carry(piles, move)) : undefined),
};

export const isWon = (piles: Piles) => HOMES.every((home) => piles[home].length === 13);

/** How many places to wait are taken. */
export const waiting = (piles: Piles) => CELLS.filter((cell) => piles[cell].length).length;

/** From which card on each pile can be lifted. */
export const gripsOf = (piles: Piles) =>
  piles.map((pile, n) => (isHome(n) ? pile.length : pile.length - (isCell(n) ? 1 : Math.min(runOf(pile), roomFor(piles, -1)))));

/** Where so many cards of a pile may go. */
export const hostsOf = (piles: Piles, from: number, count: number) =>
  piles.flatMap((_, to) => (allows(piles, [from, to, count]) ? [to] : []));

/** Whether no card can go anywhere. A row could only go where there is room for its last card as well. */
export const isStuck = (piles: Piles) => !isWon(piles) && TABLE.every((from) => !hostsOf(piles, from, 1).length);

/** Where a card goes that is only tapped: home, then to other cards, then wherever there is room. */
export function tapped(piles: Piles, from: number, index: number): Move | undefined {
  const count = piles[from].length - index;
  const hosts = index < 0 ? [] : hostsOf(piles, from, count);
  const empty = (to: number) => isColumn(to) && !piles[to].length;
  const to =
    hosts.find(isHome) ??
    hosts.find((host) => isColumn(host) && !empty(host)) ??
    hosts.find((host) => empty(host) && (isCell(from) || index > 0)) ??
    (isCell(from) ? undefined : hosts.find(isCell));
  return to === undefined ? undefined : [from, to, count];
}

/** As many cards as can go from one pile to another. */
export function brought(piles: Piles, from: number, to: number): Move | undefined {
  for (let count = piles[from].length; count > 0; count--) if (allows(piles, [from, to, count])) return [from, to, count];
}

export const COLUMN_RULE = 'Columns go down by one:\nred on dark, dark on red.';

const roomWords = (room: number) => (room === 1 ? 'There is room for one card at a time.' : `There is room for ${room} cards at a time.`);

/** Why cards can't lie on a column over which they were let go. */
export function whyNotThere(piles: Piles, [from, to, count]: Move) {
  const under = piles[to];
  if (!isColumn(to)) return;
  if (under.length && !follows(piles[from][piles[from].length - count], top(under))) return COLUMN_RULE;
  const room = roomFor(piles, to);
  if (count > room) return roomWords(room);
}

/** Why a card stays where it is, if that can be told. */
export function whyNot(piles: Piles, pile: number, index: number) {
  const count = piles[pile].length - index;
  if (index < 0 || isHome(pile)) return;
  if (count > runOf(piles[pile])) return 'Cards move together if they go down by one, red and dark in turn.';
  const room = roomFor(piles, -1);
  if (count > room) return roomWords(room);
  return 'There is no place for it now.';
}
