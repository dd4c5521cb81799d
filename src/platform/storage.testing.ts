import type { Storage } from './storage.types';

/** A disk for tests: it can be slow or fail, and it outlives the app that writes to it. */
export function testDisk() {
  let runs = 0;
  const disk = {
    texts: new Map<string, string>(),
    failing: false,
    /** It takes no texts, but lets them be removed. */
    full: false,
    /** How long each of the next calls takes; after the last of them, calls are quick again. */
    delaysMs: [] as number[],
    /** What listens for changes by other tabs. */
    tabs: [] as ((key: string) => void)[],
    /** A run of the app begins. What an earlier run still had under way never reaches the disk. */
    connect(): Storage {
      const run = ++runs;
      disk.tabs = [];
      const answer = async <Result>(act: () => Result) => {
        const { failing } = disk;
        await new Promise((resolve) => setTimeout(resolve, disk.delaysMs.shift() ?? 1));
        if (run !== runs) return new Promise<Result>(() => {});
        if (failing) throw new Error('The disk does not answer.');
        return act();
      };
      const write = (key: string, text: string) => {
        if (disk.full) throw new Error('The disk is full.');
        disk.texts.set(key, text);
      };
      return {
        getItem: (key) => answer(() => disk.texts.get(key) ?? null),
        setItem: (key, value) => answer(() => write(key, value)),
        removeItem: (key) => answer(() => void disk.texts.delete(key)),
        change: (texts) =>
          answer(() => {
            if (disk.full && texts.some(([, text]) => text !== null)) throw new Error('The disk is full.');
            for (const [key, text] of texts) text === null ? disk.texts.delete(key) : write(key, text);
          }),
        keys: () => answer(() => [...disk.texts.keys()]),
        onForeignChange: (listener) => void disk.tabs.push(listener),
      };
    },
  };
  return disk;
}
