import { useCallback, useRef, useState } from 'react';
import { READING_MS } from './Line';

/**
 * What a `Line` says, for games that may have to say it twice:
 *
 *     const [line, say, times] = useLine();
 *     <Line key={times}>{line}</Line>
 *
 * A line leaves once it was read. Whoever then runs into the same thing again is told again.
 */
export function useLine() {
  const [line, setLine] = useState<string>();
  const [times, setTimes] = useState(0);
  const last = useRef<{ words?: string; at: number }>({ at: 0 });
  const say = useCallback((words?: string) => {
    const now = Date.now();
    setLine(words);
    if (!words || (words === last.current.words && now - last.current.at < READING_MS)) return;
    if (words === last.current.words) setTimes((before) => before + 1);
    last.current = { words, at: now };
  }, []);
  return [line, say, times] as const;
}
