import { isForeground, onForegroundChange } from '@/platform/foreground';
import { storage } from '@/platform/storage';

/** A value that the storage does not surely hold yet. `again`: it must be written once more when the writes under way have ended. */
type Parcel = { value: unknown; underway: number; again: boolean; failures: number; retry?: ReturnType<typeof setTimeout> };

const parcels = new Map<string, Parcel>();
const waitingForAll: (() => void)[] = [];

const retryMs = (failures: number) => Math.min(60_000, 500 * 2 ** failures);

async function send(key: string, parcel: Parcel) {
  const text = JSON.stringify(parcel.value);
  clearTimeout(parcel.retry);
  // Writes that overlap may land in any order, so the newest value goes once more, on its own.
  parcel.again = parcel.underway > 0;
  parcel.underway++;
  const write = text === undefined ? storage.removeItem(key) : storage.setItem(key, text);
  const stored = await write.then(
    () => true,
    () => false,
  );
  parcel.underway--;
  if (parcel.underway > 0) return;

  if (!stored) {
    parcel.retry = setTimeout(() => send(key, parcel), retryMs(parcel.failures++));
  } else if (parcel.again) {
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

/** Values as JSON under keys of the storage. For each key the newest value is written last, and a failed write is made again. */
export const jsonStorage = {
  /**
   * The value under the key; undefined when there is none. Fails when the storage does.
   * A text that is not JSON counts as none, once a copy of it is safe under "<key>.unread".
   */
  async read(key: string): Promise<unknown> {
    const onItsWay = parcels.get(key);
    if (onItsWay) return onItsWay.value;
    const text = await storage.getItem(key);
    if (text === null) return undefined;
    try {
      return JSON.parse(text);
    } catch {
      await storage.setItem(`${key}.unread`, text);
      return undefined;
    }
  },

  /** Reads until the storage answers; `onFailure` hears of each try that failed. */
  async readPatiently(key: string, onFailure: () => void): Promise<unknown> {
    for (let failures = 0; ; failures++) {
      try {
        return await jsonStorage.read(key);
      } catch {
        onFailure();
        await new Promise((resolve) => setTimeout(resolve, retryMs(failures)));
      }
    }
  },

  /** Writes without being waited for. Undefined removes what is there. */
  write(key: string, value: unknown) {
    const parcel = parcels.get(key) ?? { value, underway: 0, again: false, failures: 0 };
    parcel.value = value;
    parcels.set(key, parcel);
    if (parcel.underway > 0 && isForeground()) parcel.again = true;
    else send(key, parcel);
  },

  /** Removes everything the app has stored, and waits until it is gone. */
  async clear() {
    const keys = new Set([...(await storage.keys()), ...parcels.keys()]);
    for (const key of keys) if (key.startsWith('ombri.')) jsonStorage.write(key, undefined);
    await jsonStorage.allWritten();
  },

  /** Ends when the storage holds everything given to it. */
  async allWritten() {
    if (parcels.size > 0) await new Promise<void>((resolve) => waitingForAll.push(resolve));
  },
};
