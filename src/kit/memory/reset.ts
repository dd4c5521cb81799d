import { useMixer } from '../sound/mixer';
import { useEvents } from './events';
import { useJournal } from './journal';
import { jsonStorage } from './jsonStorage';
import type { PersistedStore } from './persisted';
import { useProgress } from './progress';
import { clearPersistentCache } from './savedState';
import { useSettings } from './settings';
import { useStats } from './stats';

/** A storage that has not let go of everything by then goes on trying, while the user goes on. */
const PATIENCE_MS = 5_000;

export const toInitial = <State>(store: PersistedStore<State>) => store.setState(store.getInitialState(), true);

/** Takes every step, whatever becomes of the others. */
export function takeEach(steps: readonly (() => unknown)[]) {
  for (const step of steps) {
    try {
      step();
    } catch {}
  }
}

/** Removes all that is stored on this phone and sets the kit's stores back to their first state. Answers whether all is removed. */
export async function resetStores() {
  clearPersistentCache();
  const removed = await Promise.race([
    jsonStorage.clear().then(
      () => true,
      () => false,
    ),
    new Promise<boolean>((resolve) => setTimeout(resolve, PATIENCE_MS, false)),
  ]);
  takeEach([
    () => useMixer.getState().setTimer(null),
    () => toInitial(useMixer),
    () => toInitial(useStats),
    () => toInitial(useJournal),
    () => useProgress.getState().reset(),
    () => toInitial(useEvents),
    () => toInitial(useSettings),
  ]);
  return removed;
}
