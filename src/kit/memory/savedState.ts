import { createContext, useCallback, useContext, useEffect, useState } from 'react';
import { isForeground, onForegroundChange } from '@/platform/foreground';
import { jsonStorage } from './jsonStorage';
import { hasFields, sameKind } from './likeness';

export type Updater<Value> = Value | ((base: Value) => Value);

/** The least time between two writes of one value: changes in between go together. */
const WRITE_GAP_MS = 400;

type Kept = {
  /** Undefined while nothing is stored and nothing has been set. */
  value?: unknown;
  /** Updaters given before the stored value has been read, to be run again on it. */
  early?: ((base: unknown) => unknown)[];
  /** Whether the stored value has been looked for. */
  ready: boolean;
  tellUsers: Set<() => void>;
  writtenAt: number;
  /** The write that waits for the gap to end. */
  write?: ReturnType<typeof setTimeout>;
};

const cache = new Map<string, Kept>();

const storageKey = (key: string) => `ombri.save.${key}`;

const keptOr = <Value>(kept: Kept, otherwise: Value) => (kept.value === undefined ? otherwise : (kept.value as Value));

function keptUnder(key: string, first: unknown) {
  let kept = cache.get(key);
  if (!kept) {
    kept = { early: [], ready: false, tellUsers: new Set(), writtenAt: -Infinity };
    cache.set(key, kept);
    load(key, kept, first);
  }
  return kept;
}

function tellUsers({ tellUsers }: Kept) {
  for (const tell of tellUsers) tell();
}

async function load(key: string, kept: Kept, first: unknown) {
  const makeReady = () => {
    kept.ready = true;
    tellUsers(kept);
  };
  const stored = await jsonStorage.readPatiently(storageKey(key), (value) => usable(value, first), makeReady);
  const { early } = kept;
  kept.early = undefined;
  if (early && cache.get(key) === kept) {
    if (stored !== undefined) kept.value = early.reduce<unknown>((base, update) => update(base), completed(stored, first));
    if (early.length > 0) writeSoon(key, kept);
  }
  makeReady();
}

/** What is of use of a stored value: it must be of the same kind as the first one, and so must its fields. */
function usable(stored: unknown, first: unknown) {
  if (first == null) return stored;
  if (!sameKind(stored, first)) return undefined;
  if (!hasFields(stored) || !hasFields(first)) return stored;
  // Null can be a choice, such as no sound at all, but not where a list or a record is expected.
  const fits = (value: unknown, like: unknown) => like == null || sameKind(value, like) || (value === null && typeof like !== 'object');
  const wrong = Object.keys(first).filter((field) => Object.hasOwn(stored, field) && !fits(stored[field], first[field]));
  return wrong.length === 0 ? stored : { ...stored, ...Object.fromEntries(wrong.map((field) => [field, first[field]])) };
}

/** A record, which says its version in `v`, gets the fields that it didn't have yet when it was stored. A map has what it has. */
const completed = (stored: unknown, first: unknown) =>
  hasFields(stored) && hasFields(first) && 'v' in first ? { ...first, ...stored } : stored;

/** What is stored under a screen's key, for those who are no screen. Whatever becomes of the storage, there is the first value. */
export async function readSavedState<Value>(key: string, first: Value) {
  const stored = await jsonStorage.read(storageKey(key), (value) => usable(value, first)).catch(() => {});
  return (completed(stored, first) ?? first) as Value;
}

function writeNow(key: string, kept: Kept) {
  clearTimeout(kept.write);
  kept.write = undefined;
  kept.writtenAt = performance.now();
  jsonStorage.write(storageKey(key), kept.value);
}

function writeSoon(key: string, kept: Kept) {
  const waitMs = kept.writtenAt + WRITE_GAP_MS - performance.now();
  // Timers stand still in the background.
  if (waitMs <= 0 || !isForeground()) writeNow(key, kept);
  else kept.write ??= setTimeout(() => writeNow(key, kept), waitMs);
}

onForegroundChange((state) => {
  if (state === 'active') return;
  for (const [key, kept] of cache) if (kept.write !== undefined) writeNow(key, kept);
});

function change<Value>(key: string, first: Value, next: Updater<Value>) {
  const kept = keptUnder(key, first);
  if (typeof next === 'function') {
    const update = next as (base: unknown) => unknown;
    kept.early?.push(update);
    kept.value = update(keptOr(kept, first));
  } else {
    kept.early = undefined;
    kept.ready = true;
    kept.value = next;
  }
  if (!kept.early) writeSoon(key, kept);
  tellUsers(kept);
  return kept;
}

type User<Value> = { key: string; initial: Value; value: Value; ready: boolean };

function newUser<Value>(key: string, initial: Value): User<Value> {
  const kept = cache.get(key);
  return { key, initial, value: kept ? keptOr(kept, initial) : initial, ready: kept?.ready ?? false };
}

function asKept<Value>(user: User<Value>, kept: Kept): User<Value> {
  const value = keptOr(kept, user.initial);
  return Object.is(value, user.value) && kept.ready === user.ready ? user : { ...user, value, ready: kept.ready };
}

/** Collects the keys under which the screens inside it save. */
export const SavedKeys = createContext<Set<string> | undefined>(undefined);

/**
 * State that outlives its screen: the value, its setter, and whether the stored value has been looked for. All who use one key
 * have the same value.
 *
 * An updater given before that shows its result on `initial` and runs again on the stored value; a plain value replaces what is
 * stored. `initial` also says what a stored value must be like: the same kind, and in a record the same kinds of fields, where
 * one that is null at first may become anything.
 */
export function usePersistentState<Value>(key: string, initial: Value): [Value, (next: Updater<Value>) => void, boolean] {
  useContext(SavedKeys)?.add(key);
  const [latest, setUser] = useState(() => newUser(key, initial));
  let user = latest;
  if (user.key !== key) {
    user = newUser(key, initial);
    setUser(user);
  }
  const first = user.initial;

  useEffect(() => {
    const kept = keptUnder(key, first);
    const take = () => setUser((user) => (user.key === key ? asKept(user, kept) : user));
    take();
    kept.tellUsers.add(take);
    return () => {
      kept.tellUsers.delete(take);
    };
  }, [key, first]);

  const set = useCallback(
    (next: Updater<Value>) => {
      const kept = change(key, first, next);
      setUser((user) => (user.key === key ? asKept(user, kept) : user));
    },
    [key, first],
  );

  return [user.value, set, user.ready];
}

/** Lets whoever uses these keys begin anew. What they had is set aside on the phone, not deleted. */
export function beginWithout(keys: Iterable<string>) {
  for (const key of keys) {
    const kept = cache.get(key);
    if (!kept || kept.value === undefined) continue;
    clearTimeout(kept.write);
    jsonStorage.write(storageKey(key), undefined, JSON.stringify(kept.value));
    Object.assign(kept, { value: undefined, early: undefined, ready: true, write: undefined });
    tellUsers(kept);
  }
}

/** Forgets every value and drops the writes that still wait. */
export function clearPersistentCache() {
  for (const kept of cache.values()) clearTimeout(kept.write);
  cache.clear();
}
