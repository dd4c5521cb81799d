import { counted } from '@/kit/numbers/counted';
import { nameOf } from '../../shared/cards/deck';
import type { Move, Piles } from '../../shared/cards/patience';
import { COLUMNS, RUNS, runOf, STOCK, WEB } from './rules';

const top = (pile: readonly number[]) => pile[pile.length - 1];
export const ringsOf = (piles: Piles) => piles[WEB].length / 13;

/** What a screen reader says of a pile: its uppermost cards first, as those can be moved. */
export function describe(piles: Piles, pile: number) {
  const cards = piles[pile];
  if (pile === WEB) return `Spider, with ${ringsOf(piles)} of ${RUNS} rings.${ringsOf(piles) < RUNS ? ' She knows a move.' : ''}`;
  if (pile === STOCK)
    return cards.length ? `Stock: deals ${cards.length > 10 ? `${cards.length / 10} times` : 'once'} more` : 'Stock: empty';
  const name = `Column ${pile + 1}`;
  if (!cards.length) return `${name}: empty`;
  const run = runOf(cards);
  const open = cards.filter((card) => card >= 0).reverse();
  const hidden = cards.length - open.length;
  const row = run > 1 ? `${open.slice(0, run).map(nameOf).join(', ')} together` : nameOf(open[0]);
  return `${name}: ${[row, ...open.slice(run).map(nameOf)].join(', then ')}${hidden ? `, on ${counted(hidden, 'face-down card')}` : ''}`;
}

/** Where cards go, such as "onto the 6 of hearts". */
export const placeOf = (piles: Piles, to: number) => (piles[to].length ? `onto the ${nameOf(top(piles[to]))}` : 'to the empty column');

/** What a screen reader announces of a move. */
export function tell(before: Piles, move: Move, now: Piles) {
  const [from, to, count] = move;
  const told = [
    from === STOCK ? `Dealt: ${COLUMNS.map((column) => nameOf(~before[STOCK][before[STOCK].length - 1 - column])).join(', ')}.` : '',
    from === STOCK ? '' : `${nameOf(before[from][before[from].length - count])} ${placeOf(before, to)}.`,
    from !== STOCK && before[from][before[from].length - count - 1] < 0 ? `Below it was the ${nameOf(top(now[from]) ?? -1)}.` : '',
  ];
  const rings = ringsOf(now);
  if (rings === RUNS) told.push('The last run is complete. The spider finishes her web, and morning comes.');
  else if (rings > ringsOf(before)) told.push(`A run is complete. The spider weaves ring ${rings} of it.`);
  return told.filter(Boolean).join(' ');
}

const ORDER = ['first', 'second', 'third', 'fourth', 'fifth', 'sixth', 'seventh', 'last'];

/** One dry line about how it went: which ring took longest. */
export function ending(past: readonly Piles[]) {
  let [longest, which, since] = [0, 0, 0];
  past.forEach((piles, n) => {
    const rings = ringsOf(piles);
    if (!n || rings === ringsOf(past[n - 1])) return;
    if (n - since > longest) [longest, which] = [n - since, rings - 1];
    since = n;
  });
  return `Eight rings. She waited longest for the ${ORDER[which]}: ${counted(longest, 'move')}.`;
}
