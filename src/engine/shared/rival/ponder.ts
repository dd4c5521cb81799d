import { type Thought, think } from '../thinking/think';

/** Whoever answers at once has not looked at your move. */
const LEAST_MS = 500;

/** Lets a rival think, in slices, and tells the move when they have made up their mind. Gives the way to call it off. */
export function ponder<Move>(thought: Thought<Move>, onMove: (move: Move) => void) {
  const from = performance.now();
  let timer: ReturnType<typeof setTimeout> | undefined;
  const stop = think(thought, (move) => {
    timer = setTimeout(() => onMove(move), LEAST_MS - (performance.now() - from));
  });
  return () => {
    stop();
    clearTimeout(timer);
  };
}
