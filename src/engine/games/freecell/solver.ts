import { rankOf } from '../../shared/cards/deck';
import { carry, type Move, ofPile, type Piles } from '../../shared/cards/patience';
import { search, type Ways } from '../../shared/thinking/search';
import { conclude } from '../../shared/thinking/think';
import { allows, CELLS, COLUMNS, follows, HOMES, homeOf, isWon, roomFor, runOf, settle, TABLE } from './rules';

/** All moves that can lead somewhere, without those that come to the same. */
function movesOf(piles: Piles): Move[] {
  const moves: Move[] = [];
  const cell = CELLS.find((place) => !piles[place].length);
  const empty = COLUMNS.find((column) => !piles[column].length);
  for (const from of TABLE) {
    const pile = piles[from];
    if (!pile.length) continue;
    const home: Move = [from, homeOf(pile[pile.length - 1]), 1];
    if (allows(piles, home)) moves.push(home);
    const run = runOf(pile);
    for (const to of COLUMNS) {
      const under = piles[to];
      if (to === from || !under.length) continue;
      const count = rankOf(under[under.length - 1]) - rankOf(pile[pile.length - 1]);
      if (count > 0 && count <= run && allows(piles, [from, to, count])) moves.push([from, to, count]);
    }
    if (empty !== undefined) {
      const count = Math.min(run, roomFor(piles, empty));
      if (count < pile.length || from < 8) moves.push([from, empty, count]);
    }
    if (cell !== undefined && from >= 8) moves.push([from, cell, 1]);
  }
  return moves;
}

// What makes a position look far from its end. Found by trial: they give short ways that a person would take too.
const TO_GO = 4;
const WAITS = 7;
const IN_THE_WAY = 3;
const OUT_OF_ROW = 4;
/** What a move costs: the dearer, the shorter is the way, and the longer takes the search. */
const MOVE = 4;

/** How much of a column is out of order. */
const messOf = ofPile((column) => {
  let mess = column.length ? 0 : -IN_THE_WAY;
  let lowest = 99;
  column.forEach((card, i) => {
    // Whoever lies on a lower card has to make way once more.
    if (rankOf(card) > lowest) mess += IN_THE_WAY;
    else lowest = rankOf(card);
    if (i && !follows(card, column[i - 1])) mess += OUT_OF_ROW;
  });
  return mess;
});

/** How far it looks to be from the end. */
function distance(piles: Piles) {
  let far = 0;
  for (const cell of CELLS) if (piles[cell].length) far += WAITS;
  for (const column of COLUMNS) far += messOf(piles[column]);
  for (const home of HOMES) {
    const up = piles[home].length;
    far += TO_GO * (13 - up);
    if (up === 13) continue;
    const next = (home - HOMES[0]) * 13 + up;
    for (const column of COLUMNS) {
      const at = piles[column].indexOf(next);
      if (at >= 0) far += 2 * (piles[column].length - 1 - at);
    }
  }
  return far;
}

const nameOf = ofPile((pile) => String.fromCharCode(...pile.map((card) => card + 48)));

/** Piles of one kind are the same in any order. */
const keyOf = (piles: Piles) =>
  COLUMNS.map((column) => nameOf(piles[column]))
    .sort()
    .concat(CELLS.map((cell) => nameOf(piles[cell])).sort())
    .join(' ');

const PATIENCE: Ways<Piles, Move> = {
  movesOf,
  after(piles, move) {
    const steps = settle(carry(piles, move));
    return steps[steps.length - 1];
  },
  nameOf: keyOf,
  far: (piles, moves) => Math.max(0, distance(piles) + 24 + moves * MOVE),
  isDone: isWon,
};

/** Looks for a way to the end, to be run in slices: the moves, or nothing if it found none among `most` positions. */
export const wayFrom = (piles: Piles, most: number) => search(piles, PATIENCE, most);

/** The same in one go. */
export const solve = (piles: Piles, most: number) => conclude(wayFrom(piles, most));
