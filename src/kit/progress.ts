/*
 * Keeps two maps in a store, completion records by id and counts by key, both empty at first.
 * `resetStores` calls its `reset()` where other stores go through `toInitial`.
 */
import { createPersisted } from './persisted';

export type CompletionRecord = { count: number; last: number; items: Record<string, number> };
export type ProgressState = { completions: Record<string, CompletionRecord>; counters: Record<string, number> };

type ProgressActions = { recordComplete(id: string, item?: string): void; addCount(key: string, n: number): void; reset(): void };

export const useProgress = createPersisted<ProgressState & ProgressActions>('progress', ['completions', 'counters'], () => ({
  completions: {},
  counters: {},
  recordComplete() {},
  addCount() {},
  reset() {},
}));
