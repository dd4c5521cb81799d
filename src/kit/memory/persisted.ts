import { useSyncExternalStore } from 'react';
import { create, type StateCreator, type StoreApi, type UseBoundStore } from 'zustand';
import { storage } from '@/platform/storage';
import { forgetInCopies, removedFrom } from './copies';
import { jsonStorage } from './jsonStorage';
import { type Likeness, usable } from './likeness';

/** A store whose chosen fields survive restarts. */
export type PersistedStore<State> = UseBoundStore<StoreApi<State>> & {
  persist: {
    /** Whether the store holds what it held when the app was last used. A storage that fails may keep it waiting. */
    hasLoaded(): boolean;
    /** Calls the listener once it does, at once if it does now; returns the way to stop waiting. */
    onLoaded(listener: (state: State) => void): () => void;
  };
};

type ListOrMap<Value> = Value extends readonly unknown[] ? true : string extends keyof Value ? true : false;

/** What an item of each list and map must be like for the screens that read it; and single values, where their kind is not enough. */
type Items<State> = { [Field in keyof State as ListOrMap<State[Field]> extends true ? Field : never]: Likeness } & {
  [Field in keyof State]?: Likeness;
};

/** What a store holds once it has loaded, or what it holds then if that takes longer. */
export const whenLoaded = <State>({ persist, getState }: PersistedStore<State>, longestMs?: number) =>
  new Promise<State>((resolve) => {
    persist.onLoaded(resolve);
    if (longestMs !== undefined && !persist.hasLoaded()) setTimeout(() => resolve(getState()), longestMs);
  });

export const useLoaded = <State>({ persist }: PersistedStore<State>) => useSyncExternalStore(persist.onLoaded, persist.hasLoaded);

type Change<State> = { next: Partial<State> | ((state: State) => Partial<State>); replace?: boolean };

function applied<State extends object>(state: State, { next, replace }: Change<State>): State {
  const fields = typeof next === 'function' ? next(state) : next;
  return replace ? (fields as State) : { ...state, ...fields };
}

/**
 * A store kept as one JSON document under "ombri.<name>".
 *
 * Changes made before the document has been read are made again on what it holds, so give `set` a function
 * wherever the new value builds on the old one, and take ids and times outside of it.
 */
export function createPersisted<State extends object>(
  name: string,
  saved: (keyof State)[] | 'all',
  items: Items<State>,
  initializer: StateCreator<State>,
): PersistedStore<State> {
  const key = `ombri.${name}`;
  let early: Change<State>[] | undefined = [];
  let loaded = false;
  const waiting = new Set<(state: State) => void>();
  let setNow: StoreApi<State>['setState'];

  const store = create<State>((set, get, api) => {
    setNow = set;
    const change = (next: Change<State>['next'], replace?: boolean) => {
      const fields = typeof next === 'function' ? next(get()) : next;
      early?.push({ next, replace });
      const before = get();
      if (Object.is(fields, before)) return;
      set(fields as State, replace as true);
      if (early) return;
      save();
      forgetInCopies(key, removedFrom(before, get()));
    };
    api.setState = change as typeof set;
    return initializer(api.setState, get, api);
  }) as PersistedStore<State>;

  const initial = store.getInitialState();
  const unsaved = new Set(
    Object.keys(initial).filter(
      (field) => typeof initial[field as keyof State] === 'function' || (saved !== 'all' && !saved.includes(field as keyof State)),
    ),
  );
  const savedFields = (state: object) => Object.fromEntries(Object.entries(state).filter(([field]) => !unsaved.has(field)));
  const save = () => jsonStorage.write(key, savedFields(store.getState()));

  // A storage that fails must not hold up the app: it goes on with the defaults, and gets its document when it can be read.
  const read = () => {
    const before = store.getState();
    early ??= [];
    jsonStorage
      .readPatiently(key, (document) => usable(document, initial, items), savedFields(initial))
      .then((document) => {
        const changes = early ?? [];
        const state = changes.reduce(applied, { ...before, ...savedFields(initial), ...savedFields(document ?? {}) });
        early = undefined;
        loaded = true;
        setNow(state, true);
        if (changes.length > 0) save();
      })
      .finally(() => {
        for (const listener of waiting) listener(store.getState());
        waiting.clear();
      });
  };
  read();
  // What another tab has saved is read before it is changed.
  storage.onForeignChange((changed) => changed === key && !early && read());

  store.persist = {
    hasLoaded: () => loaded,
    onLoaded(listener) {
      if (loaded) listener(store.getState());
      else waiting.add(listener);
      return () => {
        waiting.delete(listener);
      };
    },
  };
  return store;
}
