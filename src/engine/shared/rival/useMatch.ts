import { useState } from 'react';
import type { OpenGame } from '../../open';
import { useKept } from '../stage/kept';
import { newMatch } from './match';
import type { MatchRules } from './rules';

/**
 * A game against somebody that goes on where it was left. `own` is what the game keeps besides, as it is in the beginning.
 *
 *     const match = useMatch(game, REVERSI, {});
 *     useEffect(() => match.listen((now, before) => { act(take, changeOf(now, before)); }), [match, act]);
 *     // from the world's events: a hand calls `match.move`, what has come to rest `match.settled`, a cleared board `match.again`
 *     return <Stage …> … <MatchRow match={match} about={ABOUT} … /></Stage>; // whoever sits opposite plays as long as this row stands
 *
 * `connect-four/` is built this way.
 */
export function useMatch<Move, Table, Own extends object>(game: OpenGame, rules: MatchRules<Move, Table>, own: Own) {
  const [kept, keep] = useKept<Parameters<typeof newMatch<Move, Table, Own>>[1]>(game, {});
  const [match] = useState(() => newMatch(rules, kept, keep, own));
  return match;
}
