import { nameOf } from '../../shared/cards/deck';
import type { Move, Piles } from '../../shared/cards/patience';
import { type Finder, newWayHints } from '../../shared/cards/ways';
import { FREECELL, HOMES, isHome, isStuck, nextHome } from './rules';
import { wayFrom } from './solver';
import { placeOf } from './words';

const after = (piles: Piles, move: Move) => FREECELL.play(piles, move)?.at(-1) ?? piles;

const atHome = (piles: Piles) => HOMES.flatMap((home) => piles[home]);

/** Says what to do next, and what it is good for. */
function explain(piles: Piles, [move, ...rest]: readonly Move[]): ReturnType<Finder<Move>['explain']> {
  const [from, to, count] = move;
  const [card, ...others] = piles[from].slice(-count);
  const lit = { cards: [card, ...others], piles: [to] };
  if (isHome(to)) return { say: `The ${nameOf(card)} can go home.`, lit, move };

  // Whoever gets home first on that way is what the move is good for.
  const before = new Set(atHome(piles));
  let now = piles;
  for (const next of [move, ...rest]) {
    now = after(now, next);
    if (atHome(now).length > before.size) break;
  }
  const first = atHome(now).find((other) => !before.has(other));
  const reason = first === undefined || first === card ? '' : ` It makes way for the ${nameOf(first)}.`;
  return { say: `The ${nameOf(card)} goes ${placeOf(piles, to)}.${reason}`, lit, move };
}

/** Hints for one game: whoever can go home comes first. */
export function newHints() {
  const hints = newWayHints<Move>({ wayFrom, after, explain, isStuck, most: 4000 });
  return (past: readonly Piles[]) => {
    const piles = past[past.length - 1];
    const home = nextHome(piles);
    return home ? [explain(piles, [home])] : hints(past);
  };
}
