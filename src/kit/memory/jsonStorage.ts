import { useEffect, useState } from 'react';
import { create } from 'zustand';
import { isForeground, onForegroundChange } from '@/platform/foreground';
import { storage } from '@/platform/storage';
import { salvaged } from './salvage';

/** A value that the storage does not surely hold yet. */
type Parcel = {
  value: unknown;
  /** Texts that nobody could read and that the value replaces: they are copied first. */
  unread: readonly string[];
  underway: number;
  /** Whether it must be written once more when the writes under way have ended. */
  again: boolean;
  failures: number;
  /** Keys whose values could not be written with this one, and have to be there before it. */
  after?: readonly string[];
  retry?: ReturnType<typeof setTimeout>;
};

const parcels = new Map<string, Parcel>();
const waitingForAll: (() => void)[] = [];

const retryMs = (failures: number) => Math.min(10_000, 500 * 2 ** failures);

/** After so many tries in a row that failed, the user is told. */
const SILENT_TRIES = 3;
/** A storage that doesn't answer a question in this time has failed. */
const ANSWER_MS = 10_000;

const stuck = new Set<string>();

/** How long a write may take before a screen no longer says that it is done. */
const SOON_MS = 300;

/** Whether the storage holds all that it was given, for a screen that says so: from the moment in which `asked` becomes true. */
export function useStored(asked: boolean) {
  const [stored, setStored] = useState(true);
  useEffect(() => {
    if (!asked) return;
    let listening = true;
    const late = setTimeout(() => setStored(false), SOON_MS);
    jsonStorage.allWritten().then(() => {
      clearTimeout(late);
      if (listening) setStored(true);
    });
    return () => {
      listening = false;
      clearTimeout(late);
    };
  }, [asked]);
  return stored;
}

/** Whether what changes is being saved, as far as several tries tell. */
export const useSaving = create(() => ({ saving: true }));

/** For whoever writes elsewhere: how often in a row it has failed. */
export function reportTries(key: string, failures: number) {
  if (failures > SILENT_TRIES) stuck.add(key);
  else stuck.delete(key);
  const saving = stuck.size === 0;
  if (saving !== useSaving.getState().saving) useSaving.setState({ saving });
}

/** Copies a text under the first free key beside its own. */
async function keepUnread(key: string, text: string) {
  for (let n = 1; ; n++) {
    const copy = n === 1 ? `${key}.unread` : `${key}.unread.${n}`;
    const there = await storage.getItem(copy);
    if (there === null) return storage.setItem(copy, text);
    if (there === text) return;
  }
}

/** What is written in one moment, all of it or nothing: a page must not leave the desk before it is in the journal, nor stay there after. */
type Moment = { texts: Map<string, string | null>; written: Promise<void> };
let moment: Moment | undefined;
const joining: (() => void)[] = [];

/** First what is stored for good, then a tool's own record, and last the draft that either has taken in. */
const rank = (key: string) => (key.endsWith(':draft') ? 2 : key.startsWith('ombri.save.') ? 1 : 0);

async function writeMoment() {
  await null; // until whoever writes has written all
  for (const join of joining) join();
  const texts = [...(moment?.texts ?? [])];
  moment = undefined;
  const [[key, text]] = texts;
  try {
    if (texts.length > 1) await storage.change(texts);
    else await (text === null ? storage.removeItem(key) : storage.setItem(key, text));
  } catch (error) {
    // Now each has to try alone.
    for (const [key] of texts) {
      const parcel = parcels.get(key);
      if (parcel) parcel.after = texts.map(([other]) => other).filter((other) => rank(other) < rank(key));
    }
    throw error;
  }
}

function store(key: string, text: string | null) {
  // Somebody who leaves may never come back: nothing waits for others then.
  if (!isForeground()) {
    if (moment?.texts.has(key)) moment.texts.set(key, text);
    return text === null ? storage.removeItem(key) : storage.setItem(key, text);
  }
  if (!moment) {
    moment = { texts: new Map(), written: Promise.resolve() };
    moment.written = writeMoment();
  }
  moment.texts.set(key, text);
  return moment.written;
}

async function put(key: string, parcel: Parcel) {
  const text = JSON.stringify(parcel.value);
  for (const unread of parcel.unread) {
    await keepUnread(key, unread);
    parcel.unread = parcel.unread.filter((other) => other !== unread);
  }
  await store(key, text ?? null);
}

async function send(key: string, parcel: Parcel) {
  clearTimeout(parcel.retry);
  parcel.retry = undefined;
  if (parcel.after?.some((other) => parcels.has(other))) {
    parcel.retry = setTimeout(() => send(key, parcel), retryMs(parcel.failures));
    return;
  }
  // Writes that overlap may land in any order, so the newest value goes once more, on its own.
  parcel.again = parcel.underway > 0;
  parcel.underway++;
  const stored = await put(key, parcel).then(
    () => true,
    () => false,
  );
  parcel.underway--;
  if (parcel.underway > 0) return;

  if (!stored) {
    parcel.retry = setTimeout(() => send(key, parcel), retryMs(parcel.failures++));
    reportTries(key, parcel.failures);
    return;
  }
  parcel.failures = 0;
  reportTries(key, 0);
  if (parcel.again) {
    send(key, parcel);
  } else {
    parcels.delete(key);
    if (parcels.size === 0) for (const done of waitingForAll.splice(0)) done();
  }
}

// What waits behind another write, or for another try, goes at once: there may be no later.
onForegroundChange((state) => {
  if (state === 'active') return;
  for (const [key, parcel] of parcels) if (parcel.underway === 0 || parcel.again) send(key, parcel);
});

async function textUnder(key: string) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const silence = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error('The storage does not answer.')), ANSWER_MS);
  });
  try {
    return await Promise.race([storage.getItem(key), silence]);
  } finally {
    clearTimeout(timer);
  }
}

function parsed(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {}
}

/** Values as JSON under keys of the storage. For each key the newest value is written last, and a failed write is made again. */
export const jsonStorage = {
  /**
   * The value under the key; undefined when there is none. Fails when the storage does.
   * `usable` picks what is of use, and gives the same value back if that is all. Otherwise it takes the place of the stored text,
   * once a copy of that is safe under a free key: "<key>.unread", then "<key>.unread.2". Of a text that is no JSON any more there
   * is what can still be read, if there is an example (`first`) of what it held.
   */
  async read<Value = unknown>(key: string, usable = (value: unknown) => value as Value | undefined, first?: unknown) {
    const onItsWay = parcels.get(key);
    if (onItsWay) return onItsWay.value as Value | undefined;
    const text = await textUnder(key);
    if (text === null) return undefined;
    const whole = parsed(text);
    const found = whole === undefined && first !== undefined ? salvaged(text, first) : whole;
    const value = found === undefined ? undefined : usable(found);
    if ((whole === undefined || value !== whole) && !parcels.has(key)) jsonStorage.write(key, value, text);
    return value;
  },

  /** Reads until the storage answers; `onFailure` hears of each try that failed. */
  async readPatiently<Value>(key: string, usable: (value: unknown) => Value | undefined, first?: unknown, onFailure = () => {}) {
    for (let failures = 0; ; failures++) {
      try {
        const value = await jsonStorage.read(key, usable, first);
        reportTries(key, 0);
        return value;
      } catch {
        reportTries(key, failures + 1);
        onFailure();
        await new Promise((resolve) => setTimeout(resolve, retryMs(failures)));
      }
    }
  },

  /** Writes without being waited for. Undefined removes what is there. An `unread` text is copied to a free key before. */
  write(key: string, value: unknown, unread?: string) {
    const parcel = parcels.get(key) ?? { value, unread: [], underway: 0, again: false, failures: 0 };
    parcel.value = value;
    parcel.after = undefined;
    if (unread !== undefined) parcel.unread = [...parcel.unread, unread];
    parcels.set(key, parcel);
    if (!isForeground()) send(key, parcel);
    else if (parcel.underway > 0) parcel.again = true;
    else if (!parcel.retry) send(key, parcel); // or else it goes with the next try
  },

  /** What the listener writes goes in the same moment as what somebody else is just writing. */
  beforeWriting: (listener: () => void) => void joining.push(listener),

  /** Removes everything the app has stored, and waits until it is gone. */
  async clear() {
    const keys = new Set([...(await storage.keys()), ...parcels.keys()]);
    for (const parcel of parcels.values()) parcel.unread = [];
    for (const key of keys) if (key.startsWith('ombri.')) jsonStorage.write(key, undefined);
    await jsonStorage.allWritten();
  },

  /** Ends when the storage holds everything given to it. */
  async allWritten() {
    if (parcels.size > 0) await new Promise<void>((resolve) => waitingForAll.push(resolve));
  },
};
