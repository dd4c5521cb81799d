import { useState } from 'react';
import type { OpenGame } from '../../open';
import { useKept } from '../stage/kept';
import { type MatchRules, newMatch } from './match';

/** A game against somebody that goes on where it was left. `own` is what the game keeps besides, as it is in the beginning. */
export function useMatch<Move, Table, Own extends object>(game: OpenGame, rules: MatchRules<Move, Table>, own: Own) {
  const [kept, keep] = useKept<Parameters<typeof newMatch<Move, Table, Own>>[1]>(game, {});
  const [match] = useState(() => newMatch(rules, kept, keep, own));
  return match;
}
