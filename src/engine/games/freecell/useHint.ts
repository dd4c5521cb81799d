import { useEffect, useRef, useState } from 'react';
import type { Piles } from '../../shared/cards/patience';
import { think } from '../../shared/thinking/think';
import { explain, findWay, follow, goBack, type Hint, NO_HINT, THINKING, type Way } from './hint';
import { nextHome } from './rules';

/** A hint for what lies there now: it is thought out in slices, and gone with the next move. */
export function useHint(past: readonly Piles[]) {
  const [given, setGiven] = useState<{ hint: Hint; past: unknown }>();
  const way = useRef<Way>(undefined);
  const stop = useRef(() => {});
  // biome-ignore lint/correctness/useExhaustiveDependencies: with another table the thought is no longer wanted
  useEffect(() => () => stop.current(), [past]);
  const askHint = () => {
    stop.current();
    const give = (hint: Hint) => setGiven({ hint, past });
    const piles = past[past.length - 1];
    const home = nextHome(piles);
    if (home) return give(explain({ piles, moves: [home] }));
    way.current = follow(way.current, piles);
    if (way.current?.moves.length) return give(explain(way.current));
    give(THINKING);
    stop.current = think(findWay(past), (found) => {
      if (!found) return give(NO_HINT);
      if (found.back) return give(goBack(found.back));
      way.current = found;
      give(explain(found));
    });
  };
  const endHint = () => {
    stop.current();
    setGiven(undefined);
  };
  return { hint: given?.past === past ? given.hint : undefined, askHint, endHint };
}
