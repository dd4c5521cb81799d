import { AppState } from 'react-native';

/** "inactive" stands between the other two: covered by the system, not yet left. */
export type ForegroundState = 'active' | 'background' | 'inactive';

const known = (state: unknown): ForegroundState => (state === 'background' || state === 'inactive' ? state : 'active');

let current = known(AppState.currentState);
const listeners = new Set<(state: ForegroundState) => void>();

AppState.addEventListener('change', (state) => {
  current = known(state);
  for (const listener of [...listeners]) listener(current);
});

export const isForeground = () => current === 'active';

/** Calls the listener at each change of the app's state; returns the way to stop. */
export function onForegroundChange(listener: (state: ForegroundState) => void) {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
}
