import { suitOf } from '../../shared/cards/deck';
import type { Move, Piles } from '../../shared/cards/patience';
import { search, type Ways } from '../../shared/thinking/search';
import { conclude } from '../../shared/thinking/think';
import { after, allows, COLUMNS, HOMES, isOpen, nextTurn, STOCK, TURNED, turnsOf } from './rules';

/** A card that goes somewhere, after the stock was tapped so many times for it. */
export type Step = { turns: number; move: Move };

function addMoves(steps: Step[], piles: Piles, from: number, turns: number) {
  const pile = piles[from];
  const card = pile[pile.length - 1];
  if (card === undefined) return;
  const home: Move = [from, suitOf(card), 1];
  if (allows(piles, home)) steps.push({ turns, move: home });
  const open = from === TURNED ? 1 : pile.filter((other) => other >= 0).length;
  let emptyTried = false;
  for (const to of COLUMNS) {
    const empty = !piles[to].length;
    if (to === from || (empty && emptyTried)) continue;
    for (let count = 1; count <= open; count++) {
      if (!allows(piles, [from, to, count])) continue;
      // A king that lies at the bottom gains nothing from another empty column.
      if (!empty || from === TURNED || count < pile.length) steps.push({ turns, move: [from, to, count] });
      emptyTried ||= empty;
    }
  }
}

/** The stock as it lies after so many taps. */
export function turned(piles: Piles, turns: number) {
  let now = piles;
  for (let n = 0; n < turns; n++) {
    const turn = nextTurn(now);
    if (!turn) break;
    now = after(now, turn);
  }
  return now;
}

/** All cards that can go somewhere, also those that the stock still gives. */
export function stepsIn(piles: Piles) {
  const steps: Step[] = [];
  for (const from of COLUMNS) addMoves(steps, piles, from, 0);
  let now = piles;
  // Once to the end of the stock and once through it: then it lies as before.
  const most = 2 * Math.ceil((piles[STOCK].length + piles[TURNED].length) / turnsOf(piles)) + 2;
  const seen = new Set<number>();
  for (let turns = 0; turns < most; turns++) {
    const card = now[TURNED][now[TURNED].length - 1];
    if (card !== undefined && !seen.has(card)) {
      seen.add(card);
      addMoves(steps, now, TURNED, turns);
    }
    const turn = nextTurn(now);
    if (!turn) break;
    now = after(now, turn);
  }
  return steps;
}

const HIDDEN = 9;
const TO_GO = 3;
const IN_THE_WAY = 2;

/** How far it looks to be from the end. */
function distance(piles: Piles) {
  let far = 0;
  for (const home of HOMES) far += TO_GO * (13 - piles[home].length);
  for (const column of COLUMNS) {
    const pile = piles[column];
    pile.forEach((value, n) => {
      if (value >= 0) return;
      far += HIDDEN;
      // Whoever is hidden over a lower one of the suit must leave before it.
      for (let under = 0; under < n; under++)
        if (pile[under] < 0 && suitOf(~pile[under]) === suitOf(~value) && pile[under] > value) far += IN_THE_WAY;
    });
  }
  return far;
}

const nameOf = (pile: readonly number[]) => String.fromCharCode(...pile.map((card) => card + 200));

const WAYS: Ways<Piles, Step> = {
  movesOf: stepsIn,
  after: (piles, { turns, move }) => after(turned(piles, turns), move),
  nameOf: (piles) => {
    // One at a time, the stock is a ring from which any card can be had.
    const ring = piles[TURNED].concat(piles[STOCK].map((card) => ~card).reverse());
    const at = turnsOf(piles) === 1 ? '' : `${piles[TURNED].length}`;
    return [
      ...COLUMNS.map((column) => nameOf(piles[column])).sort(),
      HOMES.map((home) => piles[home].length).join(),
      nameOf(ring),
      at,
    ].join(' ');
  },
  far: (piles, moves) => distance(piles) + moves,
  isDone: isOpen,
};

/** Looks for a way until no card is hidden, to be run in slices: nothing if it found none among `most` positions. */
export const wayFrom = (piles: Piles, most: number) => search(piles, WAYS, most);

/** The same in one go. */
export const solve = (piles: Piles, most: number) => conclude(wayFrom(piles, most));
