import { useEffect, useState } from 'react';
import { onForegroundChange } from '@/platform/foreground';
import { readSave, writeSave } from '../../inbox';
import type { OpenGame } from '../../open';

/** Milliseconds between two writes while things change. */
const GAP = 400;

/**
 * Where a game goes on the next time: what it kept when it was last open, or `first`, and the way to keep something new. Keep moves
 * and strokes, not pixels: all games share a small room. What is kept before a field was invented gets that field from `first`.
 */
export function useKept<State extends object>({ inbox, name }: Pick<OpenGame, 'inbox' | 'name'>, first: State) {
  const [{ kept, keep, finish }] = useState(() => {
    let newest: State | undefined;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const write = () => {
      timer = undefined;
      if (newest) writeSave(inbox, name, newest);
      newest = undefined;
    };
    return {
      kept: { ...first, ...readSave(inbox, name) } as State,
      keep(state: State) {
        newest = state;
        if (timer !== undefined) return;
        write(); // the first change at once, those that follow together
        timer = setTimeout(write, GAP);
      },
      finish() {
        clearTimeout(timer);
        write();
      },
    };
  });
  useEffect(() => {
    const stop = onForegroundChange((state) => state !== 'active' && finish());
    return () => {
      stop();
      finish();
    };
  }, [finish]);
  return [kept, keep] as const;
}
