import { clamp } from '@/kit/numbers/random';
import { nameOf } from '../../shared/cards/deck';
import type { Move, Piles } from '../../shared/cards/patience';
import { CELLS, FREECELL, HOMES, isCell, isHome, isWon, runOf, waiting } from './rules';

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
  if (isHome(pile)) return `${SUIT_HOMES[pile - 4]} at home: ${top === undefined ? 'none yet' : `up to the ${nameOf(top)}`}`;
  if (top === undefined) return `Column ${pile - 7}: empty`;
  const run = runOf(cards);
  const names = [...cards].reverse().map(nameOf);
  const row = run > 1 ? `${names.slice(0, run).join(', ')} in a row` : names[0];
  return `Column ${pile - 7}: ${[row, ...names.slice(run)].join(', then ')}`;
}

/** Who waited longest, and for how many moves. */
function mostPatient(past: readonly Piles[]) {
  const longest = { card: -1, moves: 0 };
  for (const cell of CELLS) {
    let since = 0;
    past.forEach((piles, at) => {
      const card = piles[cell][0];
      if (card === undefined || past[at - 1]?.[cell][0] !== card) since = at;
      if (card !== undefined && at - since >= longest.moves) Object.assign(longest, { card, moves: at - since + 1 });
    });
  }
  return longest;
}

/** What the postcard shows, in its order: see `postcards.ts`. */
const NEWS = ['All home.', 'Snow.', 'Fireworks.', 'All home, and the cat.', 'A visitor.'];

/** In every other deal from the fourth on, the 7 of hearts has its birthday, and would like to be home before the other sevens. */
export const isBirthday = (nth: number) => nth > 2 && nth % 2 === 1;
const SEVEN = 7;

/** Whether it was. */
export function isFirst(past: readonly Piles[]) {
  const first = past.find((piles) => HOMES.some((home) => piles[home].length >= SEVEN));
  return first !== undefined && first[HOMES[0]].length >= SEVEN;
}

/** One dry line about how it went. */
export function ending(past: readonly Piles[], deal: number, nth: number) {
  if (isBirthday(nth))
    return isFirst(past) ? 'The 7 of hearts was first. There was cake.' : 'The 7 of hearts was late. There is cake left.';
  const { card, moves } = mostPatient(past);
  const news = NEWS[deal % NEWS.length];
  if (card < 0) return `${news} Nobody had to wait.`;
  return `${news} The ${nameOf(card)} ${moves > BORED + ASLEEP ? 'slept through it' : 'waited longest'}.`;
}

/** What a screen reader announces of a move, with those that went home by themselves. */
export function tell(before: Piles, move: Move) {
  const [from, to, count] = move;
  const card = before[from][before[from].length - count];
  const steps = FREECELL.play(before, move) ?? [];
  const gone = steps.slice(1).map((piles, step) => HOMES.flatMap((home) => piles[home].slice(steps[step][home].length)).map(nameOf)[0]);
  const told = [`${nameOf(card)} ${placeOf(before, to)}.`];
  if (steps.length && isWon(steps[steps.length - 1])) told.push('All go home, to four houses on a hill with a light in every window.');
  else if (gone.length) told.push(`Home: ${gone.join(', ')}.`);
  return told.join(' ');
}

/** Where a card goes, such as "onto the 6 of hearts". */
export function placeOf(piles: Piles, to: number) {
  const host = piles[to][piles[to].length - 1];
  if (isHome(to)) return 'home';
  if (isCell(to)) return 'on the shelf';
  return host === undefined ? 'to the empty column' : `onto the ${nameOf(host)}`;
}
