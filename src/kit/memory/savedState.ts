import { useCallback, useEffect, useState } from 'react';
import { isForeground, onForegroundChange } from '@/platform/foreground';
import { jsonStorage } from './jsonStorage';

export type Updater<Value> = Value | ((base: Value) => Value);

const WRITE_DELAY_MS = 400;

type Kept = {
  /** Undefined while nothing is stored and nothing has been set. */
  value?: unknown;
  /** Updaters given before the stored value has been read, to be run again on it. */
  early?: ((base: unknown) => unknown)[];
  /** Whether the stored value has been looked for. */
  ready: boolean;
  tellUsers: Set<() => void>;
  write?: ReturnType<typeof setTimeout>;
};

const cache = new Map<string, Kept>();

const keptOr = <Value>(kept: Kept, otherwise: Value) => (kept.value === undefined ? otherwise : (kept.value as Value));

function keptUnder(key: string) {
  let kept = cache.get(key);
  if (!kept) {
    kept = { early: [], ready: false, tellUsers: new Set() };
    cache.set(key, kept);
    load(key, kept);
  }
  return kept;
}

async function load(key: string, kept: Kept) {
  const makeReady = () => {
    kept.ready = true;
    for (const tell of kept.tellUsers) tell();
  };
  const stored = await jsonStorage.readPatiently(`ombri.save.${key}`, makeReady);
  const { early } = kept;
  kept.early = undefined;
  if (early && cache.get(key) === kept) {
    if (stored !== undefined) kept.value = early.reduce<unknown>((base, update) => update(base), stored);
    if (early.length > 0) writeSoon(key, kept);
  }
  makeReady();
}

function writeNow(key: string, kept: Kept) {
  clearTimeout(kept.write);
  kept.write = undefined;
  jsonStorage.write(`ombri.save.${key}`, kept.value);
}

function writeSoon(key: string, kept: Kept) {
  clearTimeout(kept.write);
  // Timers stand still in the background.
  if (isForeground()) kept.write = setTimeout(() => writeNow(key, kept), WRITE_DELAY_MS);
  else writeNow(key, kept);
}

onForegroundChange((state) => {
  if (state === 'active') return;
  for (const [key, kept] of cache) if (kept.write !== undefined) writeNow(key, kept);
});

function change<Value>(key: string, initial: Value, next: Updater<Value>) {
  const kept = keptUnder(key);
  if (typeof next === 'function') {
    const update = next as (base: unknown) => unknown;
    kept.early?.push(update);
    kept.value = update(keptOr(kept, initial));
  } else {
    kept.early = undefined;
    kept.ready = true;
    kept.value = next;
  }
  if (!kept.early) writeSoon(key, kept);
  return kept;
}

type User<Value> = { key: string; initial: Value; value: Value; ready: boolean };

function newUser<Value>(key: string, initial: Value): User<Value> {
  const kept = cache.get(key);
  return { key, initial, value: kept ? keptOr(kept, initial) : initial, ready: kept?.ready ?? false };
}

/**
 * State that outlives its screen: the value, its setter, and whether the stored value has been looked for.
 *
 * An updater given before that shows its result on `initial` and runs again on the stored value; a plain value replaces what is stored.
 */
export function usePersistentState<Value>(key: string, initial: Value): [Value, (next: Updater<Value>) => void, boolean] {
  const [latest, setUser] = useState(() => newUser(key, initial));
  let user = latest;
  if (user.key !== key) {
    user = newUser(key, initial);
    setUser(user);
  }

  useEffect(() => {
    const kept = keptUnder(key);
    const takeKept = () =>
      setUser((user) => {
        const value = keptOr(kept, user.value);
        return user.key !== key || (user.ready && Object.is(value, user.value)) ? user : { ...user, value, ready: true };
      });
    if (kept.ready) takeKept();
    kept.tellUsers.add(takeKept);
    return () => {
      kept.tellUsers.delete(takeKept);
    };
  }, [key]);

  const start = user.initial;
  const set = useCallback(
    (next: Updater<Value>) => {
      const { value, ready } = change(key, start, next);
      setUser((user) => (user.key === key ? { ...user, value: value as Value, ready: user.ready || ready } : user));
    },
    [key, start],
  );

  return [user.value, set, user.ready];
}

/** Forgets every value and drops the writes that still wait. */
export function clearPersistentCache() {
  for (const kept of cache.values()) clearTimeout(kept.write);
  cache.clear();
}
