import { nameOf, rankOf } from '../../shared/cards/deck';
import type { Move, Piles } from '../../shared/cards/patience';
import { type Finder, newWayHints } from '../../shared/cards/ways';
import { ABOVE, areNeighbours, CARDS, climbed, isFree, isStuck, isWon, OPEN, rings, roomIn, SACK, STOCK, TRIPEAKS } from './rules';
import { wayFrom } from './solver';

const top = (pile: readonly number[]) => pile[pile.length - 1];
const HILLS = ['first', 'second', 'third'];

/** What a screen reader says of a pile: nothing of what lies deep in the hills. */
export function describe(piles: Piles, pile: number) {
  if (pile === SACK) return piles[SACK] && `Rucksack: ${['full', 'room for one more card', 'room for two cards'][roomIn(piles)]}`;
  const card = top(piles[pile]);
  const steps = climbed(piles);
  if (pile === OPEN)
    return `Open: ${nameOf(card)}. ${rings(steps) && steps < CARDS ? 'A bell rings, any card fits' : steps === CARDS - 1 ? 'One step to go' : `${CARDS - steps} steps to go`}`;
  if (pile === STOCK) return `Stock: ${piles[STOCK].length === 1 ? 'one card' : `${piles[STOCK].length || 'no'} cards`}`;
  if (isFree(piles, pile)) return nameOf(card);
  const above = ABOVE[pile].filter((other) => piles[other].length);
  if (!above.some((other) => isFree(piles, other))) return;
  return `${nameOf(card)}, under ${above.map((other) => nameOf(top(piles[other]))).join(' and ')}`;
}

/** What a screen reader announces of a move. */
export function tell(before: Piles, [from, to]: Move, now: Piles) {
  const open = nameOf(top(now[to]));
  if (from === STOCK) return `${open}. The climber sits down.`;
  const turned = now.flatMap((pile, n) => (n < CARDS && top(pile) >= 0 && top(before[n]) < 0 ? nameOf(top(pile)) : []));
  const steps = climbed(now);
  return [
    to === SACK ? `${open} into the rucksack.` : `${open}.`,
    turned.length ? `Below it: ${turned.join(', ')}.` : '',
    isWon(now)
      ? 'The third bell. You can see a long way from up here.'
      : rings(steps)
        ? `The ${HILLS[steps / 9 - 1]} bell rings. Any card fits now.`
        : '',
  ]
    .filter(Boolean)
    .join(' ');
}

/** How many cards were taken in one go: the longest time, and how often he sat down between. */
export function climbsOf(past: readonly Piles[]) {
  let [longest, row, sat] = [0, 0, 0];
  past.forEach((piles, n) => {
    if (!n) return;
    if (climbed(piles) > climbed(past[n - 1])) longest = Math.max(longest, ++row);
    else {
      if (row) sat++;
      row = 0;
    }
  });
  return { longest, sat };
}

/** One dry line about how it went. */
export function ending(past: readonly Piles[]) {
  const { longest, sat } = climbsOf(past);
  const sandwiches = ['no sandwich', 'one sandwich'][sat] ?? `${sat} sandwiches`;
  return `Three bells, ${sandwiches}, and ${longest} steps in one go.`;
}

function explain(piles: Piles, way: readonly Move[]): ReturnType<Finder<Move>['explain']> {
  const [move] = way;
  const [from, to] = move;
  if (from === STOCK) return { say: 'Take one from the stock.\nHe has earned a sandwich.', lit: { cards: [], piles: [STOCK] }, move };
  const card = top(piles[from]);
  if (to === SACK) return { say: `Pack the ${nameOf(card)}.\nIt goes into the rucksack.`, lit: { cards: [card], piles: [SACK] }, move };
  const open = top(piles[OPEN]);
  const found = way.findIndex(([other]) => other === STOCK);
  const row = found < 0 ? way.length : found;
  const why = !areNeighbours(rankOf(card), rankOf(open))
    ? 'While the bell rings, any card fits.'
    : row > 2
      ? `From there it goes on for ${row - 1} more.`
      : `It lies next to the ${nameOf(open)}.`;
  return { say: `Take the ${nameOf(card)}.\n${why}`, lit: { cards: [card], piles: [] }, move };
}

export const newHints = () =>
  newWayHints<Move>({
    wayFrom,
    after: (piles, move) => TRIPEAKS.play(piles, move)?.at(-1) ?? piles,
    explain,
    isStuck,
    most: 4000,
  });
