import { isForeground, onForegroundChange } from './foreground';

let sleepers = 0;
const listeners = new Set<(watched: boolean) => void>();

/** Whether somebody is there: not once the app has been left, and not while a screen is open for nobody but a sleeper. */
export const isWatched = () => isForeground() && sleepers === 0;

const tell = () => {
  for (const listener of [...listeners]) listener(isWatched());
};
onForegroundChange(tell);

/** Calls the listener whenever that may have changed; returns the way to stop. */
export function onWatchedChange(listener: (watched: boolean) => void) {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
}

/** Nobody watches until the returned function is called. */
export function leaveUnwatched() {
  const change = (by: number) => {
    sleepers += by;
    tell();
  };
  change(1);
  return () => change(-1);
}
