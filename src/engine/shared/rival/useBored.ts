import { useEffect, useRef } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { useOwnEngine } from '../../open';
import type { newMatch } from './match';

/** So long somebody waits for your move, after the first few. */
const PATIENCE_MS = 9000;
const FIRST_MOVES = 4;

/**
 * Lets whoever sits opposite do something small about it when you think for long: once a game is a joke, twice would be a reproach.
 * `onBored` is a function that stays the same.
 */
export function useBored<Move, Table, Own extends object>(match: ReturnType<typeof newMatch<Move, Table, Own>>, onBored: () => void) {
  const paused = useOwnEngine((s) => s.paused);
  const [first, waits] = match.use(
    useShallow(({ past, turn, seat, moves }) => [past[0], turn === 0 && seat.guest !== 'friend' && moves.length >= FIRST_MOVES] as const),
  );
  const doneIn = useRef<Table>(undefined);
  useEffect(() => {
    if (!waits || paused || doneIn.current === first) return;
    const timer = setTimeout(() => {
      doneIn.current = first;
      onBored();
    }, PATIENCE_MS);
    return () => clearTimeout(timer);
  }, [waits, paused, first, onBored]);
}
