import { useCallback, useRef, useState } from 'react';
import { useTimers } from '@/kit/time/timers';

/** What is shown, and a key: the same words shown again come in again. */
export type Brief<Value> = { value: Value; key: number };

/**
 * Something that clears itself after a while. Showing another one, or the same again, starts the time anew:
 *
 *     const [line, say] = useBriefly<string>(2600);
 *     {line && <Toast key={line.key}>{line.value}</Toast>}
 */
export function useBriefly<Value>(ms: number) {
  const [shown, setShown] = useState<Brief<Value>>();
  const count = useRef(0);
  const timers = useTimers();
  const show = useCallback(
    (value: Value) => {
      timers.clear();
      setShown({ value, key: ++count.current });
      timers.after(ms, () => setShown(undefined));
    },
    [timers, ms],
  );
  return [shown, show] as const;
}
