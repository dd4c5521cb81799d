import { counted } from '@/kit/numbers/counted';
import { clamp } from '@/kit/numbers/random';
import { cardOf, nameOf, rankOf } from '../../shared/cards/deck';
import type { Move, Piles } from '../../shared/cards/patience';
import { COLUMNS, FLY, isHome, isOpen, isWon, STOCK, TURNED } from './rules';

const SUIT_HOMES = ['Hearts', 'Spades', 'Diamonds', 'Clubs'];
const top = (pile: readonly number[]) => pile[pile.length - 1];
const cards = (count: number) => (count === 1 ? 'one card' : `${count} cards`);

/** Where a card goes, such as "onto the 6 of hearts". */
export function placeOf(piles: Piles, to: number) {
  if (isHome(to)) return 'home';
  return piles[to].length ? `onto the ${nameOf(top(piles[to]))}` : 'to the empty column';
}

/** What a screen reader says of a pile: its uppermost cards first, as those can be moved. */
export function describe(piles: Piles, pile: number) {
  const last = top(piles[pile]);
  if (isHome(pile)) return `${SUIT_HOMES[pile]} at home: ${last === undefined ? 'none yet' : `up to the ${nameOf(last)}`}`;
  if (pile === STOCK) return `Stock: ${last === undefined ? 'empty. Tap to turn it over' : cards(piles[pile].length)}`;
  if (pile === TURNED) return `Turned: ${last === undefined ? 'none' : nameOf(last)}`;
  const name = `Column ${pile - STOCK}`;
  if (last === undefined) return `${name}: empty`;
  const open = piles[pile].filter((card) => card >= 0).reverse();
  const hidden = piles[pile].length - open.length;
  return `${name}: ${open.map(nameOf).join(', ')}${hidden ? `, on ${counted(hidden, 'face-down card')}` : ''}`;
}

/** What a screen reader announces of a move. */
export function tell(before: Piles, move: Move, now: Piles) {
  const [from, to, count] = move;
  if (move.every((part, n) => part === FLY[n])) return 'All rise like starlings, and fly home. Four kings take off their crowns.';
  if (to === STOCK) return 'The stock is turned over.';
  if (from === STOCK) return `${nameOf(top(now[TURNED]))}.`;
  const told = [`${nameOf(before[from][before[from].length - count])} ${placeOf(before, to)}.`];
  if (top(before[from].slice(0, -count)) < 0) told.push(`Below it was the ${nameOf(top(now[from]))}.`);
  if (isOpen(now)) told.push('Nobody is hidden any more. Choose any pile, and all fly home.');
  return told.join(' ');
}

/** After so many moves a court that nobody needs gets bored, and after so many more it sleeps. */
const BORED = 9;
const ASLEEP = 8;

/** How sleepy each card is: kings, queens and jacks who lie uppermost and are not needed. */
export function tiredOf(past: readonly Piles[]) {
  const tired: number[] = Array(104).fill(0);
  const now = past[past.length - 1];
  if (isOpen(now)) return tired; // now all are awake
  for (const column of COLUMNS) {
    const card = top(now[column]);
    if (card === undefined || rankOf(card) < 11) continue;
    let moves = 0;
    while (moves < BORED + ASLEEP && top(past[past.length - 2 - moves]?.[column] ?? []) === card) moves++;
    tired[card] = clamp((moves - BORED) / ASLEEP, 0, 1);
  }
  return tired;
}

/** How many moves a player made, without the flight home. */
export const movesOf = (past: readonly Piles[]) => past.length - 1 - (isWon(past[past.length - 1]) ? 1 : 0);

/** One dry line about how it went. */
export function ending(past: readonly Piles[]) {
  const last = past.findLast((piles) => COLUMNS.some((column) => piles[column].some((card) => card < 0)));
  const hidden = last && COLUMNS.flatMap((column) => last[column]).find((card) => card < 0);
  if (hidden === undefined) return 'Everybody is home.';
  const again = past.filter((piles, n) => n && piles[STOCK].length > past[n - 1][STOCK].length).length;
  if (!again) return `Home, and once through the stock was enough. The ${nameOf(cardOf(hidden))} hid longest.`;
  return `Everybody is home. The ${nameOf(cardOf(hidden))} hid longest.`;
}
