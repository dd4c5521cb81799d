import { clamp } from '@/kit/numbers/random';
import { nameOf } from '../../shared/cards/deck';
import type { Piles } from '../../shared/cards/patience';
import type { Play } from '../../shared/cards/play';
import { CELLS, HOMES, isCell, isHome, isWon, runOf, waiting } from './rules';

/** After so many moves on the shelf one gets bored, and after so many more one sleeps. */
const BORED = 4;
const ASLEEP = 6;

/** How sleepy each card is: whoever waits on the shelf, and in the end the kings. */
export function tiredOf(past: readonly Piles[]): number[] {
  const tired: number[] = Array(52).fill(0);
  const now = past[past.length - 1];
  for (const cell of CELLS) {
    const card = now[cell][0];
    if (card === undefined) continue;
    let moves = 0;
    while (moves < past.length - 1 && past[past.length - 2 - moves][cell][0] === card) moves++;
    tired[card] = clamp((moves - BORED) / ASLEEP, 0, 1);
  }
  if (isWon(now)) for (const home of HOMES) tired[now[home][12]] = 1;
  return tired;
}

/** How many had to wait at the same time, at most. */
export const mostWaiting = (past: readonly Piles[]) => Math.max(...past.map(waiting));

const PLACES = ['first', 'second', 'third', 'fourth'];
const SUIT_HOMES = ['Hearts', 'Spades', 'Diamonds', 'Clubs'];

/** What a screen reader says of a pile: its uppermost cards first, as those can be moved. */
export function describe(piles: Piles, pile: number) {
  const cards = piles[pile];
  const top = cards[cards.length - 1];
  if (isCell(pile)) return `Shelf, ${PLACES[pile]} place: ${top === undefined ? 'empty' : nameOf(top)}`;
  if (isHome(pile)) return `${SUIT_HOMES[pile - 4]} at home: ${top === undefined ? 'nobody' : `up to the ${nameOf(top)}`}`;
  if (top === undefined) return `Column ${pile - 7}: empty`;
  const run = runOf(cards);
  const names = [...cards].reverse().map(nameOf);
  const row = run > 1 ? `${names.slice(0, run).join(', ')} in a row` : names[0];
  return `Column ${pile - 7}: ${[row, ...names.slice(run)].join(', then ')}`;
}

const WAITED = [
  'Nobody had to wait.',
  'Only one had to wait at a time.',
  'Never more than two had to wait.',
  'Never more than three had to wait.',
  'The shelf was full for a while.',
];
export const ending = (past: readonly Piles[]) => `Everybody is home. ${WAITED[mostWaiting(past)]}`;

/** What a screen reader announces of the last thing that was done. */
export function tellOf({ past, steps, kept: { moves }, by }: Play) {
  if (by === 'undo') return 'Taken back.';
  if (by === 'deal') return 'The cards are dealt.';
  const move = moves[moves.length - 1];
  if (by !== 'move' || !move) return '';
  const [from, to, count] = move;
  const before = past[past.length - 2];
  const card = before[from][before[from].length - count];
  const gone = steps.slice(1).map((piles, step) => HOMES.flatMap((home) => piles[home].slice(steps[step][home].length)).map(nameOf)[0]);
  return [`${nameOf(card)} ${placeOf(before, to)}.`, ...(gone.length ? [`Home: ${gone.join(', ')}.`] : [])].join(' ');
}

/** Where a card goes, such as "onto the 6 of hearts". */
export function placeOf(piles: Piles, to: number) {
  const host = piles[to][piles[to].length - 1];
  if (isHome(to)) return 'home';
  if (isCell(to)) return 'on the shelf';
  return host === undefined ? 'to the empty column' : `onto the ${nameOf(host)}`;
}
