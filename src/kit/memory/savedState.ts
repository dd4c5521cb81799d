import { createContext, useCallback, useContext, useEffect, useState } from 'react';
import { isForeground, onForegroundChange } from '@/platform/foreground';
import { storage } from '@/platform/storage';
import { forgetInCopies, removedFrom } from './copies';
import { jsonStorage } from './jsonStorage';
import { hasFields, isAmount, isLike, type Likeness, sameKind, unwrapped, usablePart } from './likeness';

export type Updater<Value> = Value | ((base: Value) => Value);

type Test = (value: unknown) => boolean;

/** What the items of a record's lists and maps must be like, and whatever needs more than the right kind. */
export type Items<Value> = Value extends readonly unknown[]
  ? Test
  : Value extends object
    ? { readonly [Field in keyof Value]?: Likeness }
    : Test;
type AnyItems = Readonly<Partial<Record<string, Likeness>>> | Test;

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
  /** Looks for the stored value. */
  read(): void;
  /** The write that waits for the gap to end. */
  write?: ReturnType<typeof setTimeout>;
};

const cache = new Map<string, Kept>();

const storageKey = (key: string) => `ombri.save.${key}`;

const keptOr = <Value>(kept: Kept, otherwise: Value) => (kept.value === undefined ? otherwise : (kept.value as Value));

function keptUnder(key: string, first: unknown, items?: AnyItems) {
  let kept = cache.get(key);
  if (!kept) {
    const started: Kept = {
      ready: false,
      tellUsers: new Set(),
      writtenAt: -Infinity,
      read() {
        started.early = [];
        load(key, started, first, items);
      },
    };
    kept = started;
    cache.set(key, kept);
    kept.read();
  }
  return kept;
}

// What another tab has saved is read anew, and changes made meanwhile are made again on it. A change that is not written yet wins.
storage.onForeignChange((changed) => {
  for (const [key, kept] of cache) if (storageKey(key) === changed && !kept.early && kept.write === undefined) kept.read();
});

function tellUsers({ tellUsers }: Kept) {
  for (const tell of tellUsers) tell();
}

async function load(key: string, kept: Kept, first: unknown, items?: AnyItems) {
  const makeReady = () => {
    kept.ready = true;
    tellUsers(kept);
  };
  const stored = await jsonStorage.readPatiently(storageKey(key), (value) => usable(value, first, items), first, makeReady);
  const { early } = kept;
  kept.early = undefined;
  if (early && cache.get(key) === kept) {
    kept.value = early.reduce<unknown>((base, update) => update(base === undefined ? first : base), completed(stored, first));
    if (early.length > 0) writeSoon(key, kept);
  }
  makeReady();
}

/**
 * What is of use of a stored value: it must be of the same kind as the first one, and so must its fields. Of a list only what is
 * broken goes, and so it is with another version, unless somebody asks for one: then a record that has another is of no use.
 */
function usable(found: unknown, first: unknown, items: AnyItems = {}) {
  if (first == null) return typeof items !== 'function' || items(found) ? found : undefined;
  const stored = hasFields(first) ? unwrapped(found, first) : found;
  if (!sameKind(stored, first)) return undefined;
  if (typeof items === 'function') return items(stored) ? stored : undefined;
  if (!hasFields(stored) || !hasFields(first)) return stored;
  if (items.v && !isLike(stored.v, items.v)) return undefined;
  const usableField = (field: string) => {
    const [value, before] = [stored[field], first[field]];
    if (field === 'v') return before;
    const found = usablePart(value, before, items[field] ?? (typeof before === 'number' && before >= 0 ? isAmount : undefined));
    return found === undefined ? before : found;
  };
  const fields = Object.keys({ ...first, ...items }).filter((field) => Object.hasOwn(stored, field));
  const wrong = fields.filter((field) => usableField(field) !== stored[field]);
  return wrong.length === 0 ? stored : { ...stored, ...Object.fromEntries(wrong.map((field) => [field, usableField(field)])) };
}

/** A record, which says its version in `v`, gets the fields that it didn't have yet when it was stored. A map has what it has. */
const completed = (stored: unknown, first: unknown) =>
  hasFields(stored) && hasFields(first) && 'v' in first ? { ...first, ...stored } : stored;

/** What is stored under a screen's key, for those who are no screen. Whatever becomes of the storage, there is the first value. */
export async function readSavedState<Value>(key: string, first: Value, items?: Items<Value>) {
  const stored = await jsonStorage.read(storageKey(key), (value) => usable(value, first, items as AnyItems), first).catch(() => {});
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
  // Timers stand still in the background, and what somebody removed must not be there a moment longer.
  if (waitMs <= 0 || !isForeground() || kept.value === undefined) writeNow(key, kept);
  else kept.write ??= setTimeout(() => writeNow(key, kept), waitMs);
}

function writeAllNow() {
  for (const [key, kept] of cache) if (kept.write !== undefined) writeNow(key, kept);
}

onForegroundChange((state) => state !== 'active' && writeAllNow());
jsonStorage.beforeWriting(writeAllNow);

function change<Value>(key: string, first: Value, items: AnyItems | undefined, next: Updater<Value>) {
  const kept = keptUnder(key, first, items);
  const before = kept.value;
  if (typeof next === 'function') {
    const update = next as (base: unknown) => unknown;
    kept.early?.push(update);
    kept.value = update(keptOr(kept, first));
  } else {
    kept.early = undefined;
    kept.ready = true;
    kept.value = next;
  }
  if (!kept.early) {
    writeSoon(key, kept);
    forgetInCopies(storageKey(key), removedFrom(before, kept.value));
  }
  tellUsers(kept);
  return kept;
}

type User<Value> = { key: string; initial: Value; items?: AnyItems; value: Value; ready: boolean };

function newUser<Value>(key: string, initial: Value, items?: Items<Value>): User<Value> {
  const kept = cache.get(key);
  return { key, initial, items: items as AnyItems, value: kept ? keptOr(kept, initial) : initial, ready: kept?.ready ?? false };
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
 * stored. Undefined removes it at once, and everyone has `initial` again.
 *
 * `initial` also says what a stored value must be like: the same kind, and in a record the same kinds of fields, where one that
 * is null at first may become anything. `items` says more: of its lists only the broken items are left out. The text of whatever
 * is not of use is set aside on the phone.
 */
export function usePersistentState<Value>(
  key: string,
  initial: Value,
  items?: Items<Value>,
): [Value, (next: Updater<Value>) => void, boolean] {
  useContext(SavedKeys)?.add(key);
  const [latest, setUser] = useState(() => newUser(key, initial, items));
  let user = latest;
  if (user.key !== key) {
    user = newUser(key, initial, items);
    setUser(user);
  }
  const { initial: first, items: like } = user;

  useEffect(() => {
    const kept = keptUnder(key, first, like);
    const take = () => setUser((user) => (user.key === key ? asKept(user, kept) : user));
    take();
    kept.tellUsers.add(take);
    return () => {
      kept.tellUsers.delete(take);
    };
  }, [key, first, like]);

  const set = useCallback(
    (next: Updater<Value>) => {
      const kept = change(key, first, like, next);
      setUser((user) => (user.key === key ? asKept(user, kept) : user));
    },
    [key, first, like],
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
