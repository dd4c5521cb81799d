import { counted } from '@/kit/numbers/counted';
import { cardOf, rankOf, suitOf } from '../../shared/cards/deck';
import type { Move, Piles } from '../../shared/cards/patience';
import { type Finder, newWayHints } from '../../shared/cards/ways';
import { areTwo } from './king';
import { ABOVE, countOf, freeSlabs, goalOf, isFree, isStuck, isWon, PYRAMID, SLABS, STOCK, TURNED, tapped } from './rules';
import { after, type Step, wayFrom } from './solver';

const top = (pile: readonly number[]) => pile[pile.length - 1];
const INKS = ['red', 'black', 'orange', 'green'];
/** Such as "red 7": there are four of each. */
const nameOf = (card: number) => (card < 0 ? 'turned away' : `${INKS[suitOf(card)]} ${rankOf(card)}`);

/** What a screen reader says of a pile: nothing of what lies deep in the pyramid. */
export function describe(piles: Piles, pile: number) {
  const card = top(piles[pile]);
  if (pile === STOCK) return piles[STOCK].length ? `Stock: ${counted(piles[STOCK].length, 'stone')}` : 'Stock: empty. Tap to turn it over';
  if (pile === TURNED) return `Turned: ${card === undefined ? 'none' : nameOf(card)}`;
  if (isFree(piles, pile)) return nameOf(card);
  const above = ABOVE[pile].filter((other) => piles[other].length);
  if (!above.some((other) => isFree(piles, other))) return;
  return `${nameOf(card)}, under ${above.map((other) => nameOf(top(piles[other]))).join(' and ')}`;
}

/** What a screen reader announces of a move. */
export function tell(before: Piles, [from, to]: Move, now: Piles) {
  if (from === STOCK) return `${nameOf(top(now[TURNED]))}.`;
  if (to === STOCK) return 'The stock is turned over.';
  const gone = from === to ? `${nameOf(top(before[from]))} goes.` : `${nameOf(top(before[from]))} and ${nameOf(top(before[to]))} go.`;
  if (isWon(now)) return `${gone} The chamber is open.`;
  const freed = freeSlabs(now).filter((slab) => !isFree(before, slab));
  return freed.length ? `${gone} Free now: ${freed.map((slab) => nameOf(top(now[slab]))).join(', ')}.` : gone;
}

/** Said of a pyramid that nobody has touched, where two make something else than usual. */
export const invites = (piles: Piles) =>
  goalOf(piles) === 14 && piles.slice(0, SLABS).every((pile) => pile.length) ? 'Here two make 14.\nA 7 needs a 7.' : undefined;

/** How often one went through the stock, the first time counted. */
export const roundsOf = (past: readonly Piles[]) =>
  1 + past.filter((piles, n) => n && piles[STOCK].length > past[n - 1][STOCK].length && !piles[TURNED].length).length;

/** All taps on the stock until such a slab lies there. */
function turnsTo(piles: Piles, count: number) {
  const moves: Move[] = [];
  let now = piles;
  for (let taps = piles[STOCK].length + piles[TURNED].length + 1; taps > 0; taps--) {
    const move = tapped(now, STOCK) as Move;
    moves.push(move);
    now = PYRAMID.play(now, move)?.at(-1) ?? now;
    if (now[TURNED].length && countOf(now, TURNED) === count) break;
  }
  return moves;
}

function explain(piles: Piles, [step]: readonly Step[]): ReturnType<Finder<Step>['explain']> {
  const { slab, with: other, stock } = step;
  const [count, goal] = [countOf(piles, slab), goalOf(piles)];
  const lit = (...marked: number[]) => ({ cards: [], piles: marked });
  const freed = freeSlabs(after(piles, step)).find((free) => !isFree(piles, free));
  const why = freed === undefined ? 'They are only in the way.' : `They free the ${rankOf(cardOf(top(piles[freed])))} above.`;
  if (other !== undefined)
    return { say: `${count} and ${countOf(piles, other)} make ${goal}.\n${why}`, lit: lit(slab, other), move: [slab, other, 1] };
  if (stock === undefined) return { say: 'A 13 goes alone.', lit: lit(slab), move: [slab, slab, 1] };
  if (piles[TURNED].length && countOf(piles, TURNED) === stock)
    return { say: `${count} and the turned ${stock} make ${goal}.\n${why}`, lit: lit(slab, TURNED), move: [slab, TURNED, 1] };
  const [move, ...further] = turnsTo(piles, stock);
  return { say: `The ${count} waits for a ${stock}.\nIt is still in the stock.`, lit: lit(slab, STOCK), move, further };
}

export const newHints = () => newWayHints<Step>({ wayFrom, after, explain, isStuck, most: 3000 });

/** Each of the twenty kings has waited four thousand years to ask one. */
const QUESTIONS = [
  'Is it still so hot outside?',
  'Did somebody feed the cat?',
  'Is the river back in its bed?',
  'Who won?',
  'Have they finished the other one?',
  'Are figs in season?',
  'Is that your chair, or is it free?',
  'Did I leave a lamp on?',
  'What do people wear now?',
  'Is it Tuesday?',
  'Do you still use sand for everything?',
  'Has anyone found my left sandal?',
  'Is my name written correctly?',
  'Could you pass me the fan?',
  'Are there new songs?',
  'Do the neighbours still practise the harp?',
  'How is my crocodile?',
  'May I go out now?',
  'What were you looking for?',
  'Is there anything to eat that is not honey?',
];

/** What the king of that deal asks; and the other one, if there are two. */
export const ending = (_: readonly Piles[], deal: number, nth: number) =>
  `“${QUESTIONS[deal % QUESTIONS.length]}”${areTwo(nth) ? ' “What did he say?”' : ''}`;
