import { useEffect, useState } from 'react';
import type { OpenGame } from '../../open';
import { useKept } from '../stage/kept';
import { newPuzzle } from './puzzle';
import type { PuzzleRules } from './rules';

/**
 * A puzzle that goes on where it was left. `own` is what the game keeps besides, as it is in the beginning.
 *
 *     const puzzle = usePuzzle(game, KENKEN, { sung: 0 });
 *     const [cages] = useState(() => toyOf(puzzle)); // for `useToy`: its world is made from `puzzle.now()`, and its `first` is {}
 *     useEffect(() => puzzle.listen((now, before) => { act(take, changeOf(now, before)); }), [puzzle, act]);
 *     return <Stage {...toy.stage}> … <PuzzleRow puzzle={puzzle} another="New board" … /><SaidBy play={puzzle.use} /></Stage>;
 *
 * `game-2048/` is built this way.
 */
export function usePuzzle<Kind extends string, Start, Move, Table, Lit, Own extends object>(
  game: OpenGame,
  rules: PuzzleRules<Kind, Start, Move, Table, Lit>,
  own: Own,
) {
  const [kept, keep] = useKept<Parameters<typeof newPuzzle<Kind, Start, Move, Table, Lit, Own>>[1]>(game, {});
  const [puzzle] = useState(() => newPuzzle(rules, kept, keep, own));
  useEffect(() => {
    puzzle.workAhead();
    return puzzle.stop;
  }, [puzzle]);
  return puzzle;
}
