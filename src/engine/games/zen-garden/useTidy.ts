import { type RefObject, useCallback, useEffect, useRef } from 'react';
import { think } from '../../shared/thinking/think';
import { isUntidy, type Kept, tidy } from './kept';

/** Leaves out what can no longer be seen of what is kept, once there is enough of it: bit by bit, so that no touch has to wait. */
export function useTidy(newest: RefObject<Kept>, keep: (change: Partial<Kept>, unseen: boolean) => void) {
  const known = useRef(newest.current.marks.length);
  const stop = useRef<() => void>(undefined);
  useEffect(() => () => stop.current?.(), []);
  return useCallback(() => {
    if (stop.current || !isUntidy(newest.current, known.current)) return;
    stop.current = think(tidy(newest.current), (leaveOut) => {
      keep(leaveOut(newest.current), true);
      known.current = newest.current.marks.length;
      stop.current = undefined;
    });
  }, [newest, keep]);
}
