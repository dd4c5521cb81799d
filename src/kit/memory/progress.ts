/*
 * Keeps, in one persisted store, how often each id was completed and a set of named running
 * counts. Changes are computed from the latest state and put in new objects, so calls in a row add
 * up.
 */
import { eachLike, isTime } from './likeness';
import { createPersisted } from './persisted';

export type CompletionRecord = { count: number; last: number; items: Record<string, number> };
export type ProgressState = { completions: Record<string, CompletionRecord>; counters: Record<string, number> };

type ProgressActions = { recordComplete(id: string, item?: string): void; addCount(key: string, n: number): void; reset(): void };

const ITEMS = { completions: { count: 0, last: isTime, items: eachLike(0) }, counters: 0 };

export const useProgress = createPersisted<ProgressState & ProgressActions>('progress', ['completions', 'counters'], ITEMS, (set) => ({
  completions: {},
  counters: {},

  recordComplete(id, item) {
    const last = Date.now();
    set(({ completions }) => {
      const { count, items } = completions[id] ?? { count: 0, items: {} };
      // Completing "a" with item "x" twice and once without gives count 3 and items { x: 2 }.
      const record = { count: count + 1, last, items: item ? { ...items, [item]: (items[item] ?? 0) + 1 } : items };
      return { completions: { ...completions, [id]: record } };
    });
  },

  addCount(key, n) {
    // Zero, negative numbers and NaN change nothing, so a counter can't fall here.
    if (n > 0) set(({ counters }) => ({ counters: { ...counters, [key]: (counters[key] ?? 0) + n } }));
  },

  reset: () => set({ completions: {}, counters: {} }),
}));
