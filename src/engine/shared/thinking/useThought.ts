import { useEffect, useRef } from 'react';
import { type Thought, think } from './think';

/**
 * Thinks in slices about what lies there, each time that `about` is another, and calls off what it was thinking before. Without a thought
 * it is told nothing (`undefined`) at once.
 *
 *     useThought(table, () => (done ? undefined : canEnd(table)), (can) => act(grieve, can === false));
 */
export function useThought<Result>(about: unknown, thought: () => Thought<Result> | undefined, onDone: (result?: Result) => void) {
  const newest = useRef({ thought, onDone });
  useEffect(() => {
    newest.current = { thought, onDone };
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: only something else is thought about anew
  useEffect(() => {
    const next = newest.current.thought();
    const tell = (result?: Result) => newest.current.onDone(result);
    if (next) return think(next, tell);
    tell();
  }, [about]);
}
