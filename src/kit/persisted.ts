import { create, type StateCreator, type StoreApi, type UseBoundStore } from 'zustand';

/** A store whose chosen fields survive restarts. */
export type PersistedStore<State> = UseBoundStore<StoreApi<State>> & {
  persist: {
    /** Whether the stored document has been looked for. */
    hasLoaded(): boolean;
    /** Calls the listener once the load has finished; returns the way to stop waiting. */
    onLoaded(listener: (state: State) => void): () => void;
  };
};

export function createPersisted<State extends object>(
  _name: string,
  _saved: (keyof State)[] | 'all',
  state: StateCreator<State>,
): PersistedStore<State> {
  const store = create<State>(state) as PersistedStore<State>;
  store.persist = { hasLoaded: () => true, onLoaded: () => () => {} };
  return store;
}
