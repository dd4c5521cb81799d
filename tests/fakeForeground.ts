import type { ForegroundState } from '@/platform/foreground';

/** An app that tests leave and enter. Stands in for `@/platform/foreground`. */
let current: ForegroundState = 'active';
const listeners = new Set<(state: ForegroundState) => void>();

export const isForeground = () => current === 'active';

export function onForegroundChange(listener: (state: ForegroundState) => void) {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
}

export function go(state: ForegroundState) {
  current = state;
  for (const listener of [...listeners]) listener(state);
}
