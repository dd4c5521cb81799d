import { useEvents } from './events';
import { useJournal } from './journal';
import { jsonStorage } from './jsonStorage';
import { useMixer } from './mixer';
import type { PersistedStore } from './persisted';
import { useProgress } from './progress';
import { clearPersistentCache } from './savedState';
import { useSettings } from './settings';
import { useStats } from './stats';

export const toInitial = <State>(store: PersistedStore<State>) => store.setState(store.getInitialState(), true);

/** Removes all that is stored on this phone and sets the kit's stores back to their first state. */
export async function resetStores() {
  clearPersistentCache();
  await jsonStorage.clear();
  useMixer.getState().setTimer(null);
  toInitial(useMixer);
  toInitial(useStats);
  toInitial(useJournal);
  useProgress.getState().reset();
  toInitial(useEvents);
  toInitial(useSettings);
}
