import { useEffect, useRef, useState } from 'react';

/** An ending that takes longer is offered a way on all the same. */
const LASTS_MS = 5000;
/** And one that waits for a hand, which may never come. */
const LINGERS_MS = 8000;
/** A tap after so long is no longer the last move's: somebody has seen enough. */
const MEANT_MS = 1200;

/**
 * When something new is offered after an ending: as soon as it `stands`, but nobody has to wait for that. `asked` is whether it waits for
 * a hand. While one more of it is under way (`stands(false)`), nothing is offered.
 */
export function useEnding(done: boolean, asked: boolean) {
  // Whoever comes back finds it as it stood.
  const [standing, stands] = useState(done && !asked ? true : undefined);
  const [waited, setWaited] = useState(false);
  const since = useRef(0);
  const ends = done || asked;
  useEffect(() => {
    setWaited(false);
    if (!ends) return;
    since.current = performance.now();
    const timer = setTimeout(() => setWaited(true), asked ? LINGERS_MS : LASTS_MS);
    return () => clearTimeout(timer);
  }, [ends, asked]);
  const hurry = () => {
    if (done && !asked && performance.now() - since.current > MEANT_MS) setWaited(true);
  };
  return {
    offered: standing ?? waited,
    stands,
    /** Another puzzle lies there. */
    begin: () => stands(undefined),
    touches: { onTouchStart: hurry, onPointerDown: hurry },
  };
}
