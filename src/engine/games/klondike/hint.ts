import { cardOf, nameOf } from '../../shared/cards/deck';
import type { Marked, Move, Piles } from '../../shared/cards/patience';
import { newWayHints } from '../../shared/cards/ways';
import type { Hint } from '../../shared/puzzle/rules';
import { after, COLUMNS, FLY, isHome, isOpen, isWon, nextTurn, STOCK, turnsOf } from './rules';
import { type Step, stepsIn, turned, wayFrom } from './solver';
import { placeOf } from './words';

const hidden = (piles: Piles) => COLUMNS.reduce((sum, column) => sum + piles[column].filter((card) => card < 0).length, 0);

/** Each tap on the stock is a step of its own, so that a way is still known after it. */
function* findWay(piles: Piles, most: number) {
  const way = yield* wayFrom(piles, most);
  return way?.flatMap(({ turns, move }) => Array.from({ length: turns + 1 }, (_, n): Step => ({ turns: turns - n, move })));
}

/** One tap on the stock, or else the move for which it was tapped. */
const stepOn = (piles: Piles, { turns, move }: Step) => (turns ? turned(piles, 1) : after(piles, move));

/** Which move of a way is the first to turn a card over: what comes before is good for it. */
function freed(piles: Piles, way: readonly Step[]) {
  let now = piles;
  for (const step of way) {
    const next = stepOn(now, step);
    if (hidden(next) < hidden(now)) return step.move[0];
    now = next;
  }
}

function explain(piles: Piles, way: readonly Step[]): Hint<Move, Marked> {
  const [{ turns, move }] = way;
  const [from, to, count] = move;
  const cards = turned(piles, turns)[from].slice(-count);
  if (turns) {
    const say = `The stock has the ${nameOf(cards[0])}, which can go ${placeOf(piles, to)}.`;
    const further = Array.from({ length: turns - 1 }, (_, n) => nextTurn(turned(piles, n + 1)) as Move);
    return { say, lit: { cards: [], piles: [STOCK] }, move: nextTurn(piles), further };
  }
  const uncovers = hidden(after(piles, move)) < hidden(piles);
  const later = uncovers || isHome(to) ? undefined : freed(piles, way);
  const reason = uncovers
    ? ' A hidden card turns over.'
    : later && COLUMNS.includes(later)
      ? ` It helps column ${COLUMNS.indexOf(later) + 1}.`
      : '';
  return { say: `The ${nameOf(cards[0])} goes ${placeOf(piles, to)}.${reason}`, lit: { cards: cards.map(cardOf), piles: [to] }, move };
}

/** Whether no card can go anywhere, whatever the stock gives. */
export const isStuck = (piles: Piles) => !isWon(piles) && !isOpen(piles) && !stepsIn(piles).length;

export function newHints() {
  const hints = newWayHints({
    wayFrom: findWay,
    after: stepOn,
    explain,
    isStuck,
    most: 1500,
    // Three at a time no way is promised: whatever turns a card over is worth a try.
    guess(piles) {
      const step =
        turnsOf(piles) === 3 && stepsIn(piles).find(({ turns, move }) => hidden(after(turned(piles, turns), move)) < hidden(piles));
      return step ? explain(piles, [step]) : undefined;
    },
  });
  return (past: readonly Piles[]) => {
    const piles = past[past.length - 1];
    return isOpen(piles) ? [{ say: 'All cards are face up. Draw a finger across them.', move: FLY }] : hints(past);
  };
}
