import { useEffect, useRef, useState } from 'react';
import { dayKey } from '@/kit/time/days';

/** Greets once who was here last on another day, as soon as the game is ready for it: what waits for tomorrow. `day` is what was kept then. */
export function useAnotherDay(day: string, ready: boolean, greet: () => void) {
  const [another, setAnother] = useState(() => day !== '' && day !== dayKey());
  const latest = useRef(greet);
  latest.current = greet;
  useEffect(() => {
    if (!another || !ready) return;
    setAnother(false);
    latest.current();
  }, [another, ready]);
}
