/*
 * Declares a persisted store with its five data keys named beside it, and time helpers for
 * sessions. The store's actions leave its state as it is, `submitBest` answers false and
 * `streakFrom` gives 0.
 */
import { createPersisted } from './persisted';

export type PlayRecord = { count: number; totalMs: number; lastAt: number; completed?: number };
export type DayRecord = { ms: number; sessions: number; completed?: number };

export type StatsState = {
  /** Newest first. */
  favorites: string[];
  recents: string[];
  plays: Record<string, PlayRecord>;
  best: Record<string, number>;
  /** By day key. */
  days: Record<string, DayRecord>;
};

type StatsActions = {
  toggleFavorite(id: string): void;
  recordSession(id: string, elapsedMs: number, completed?: boolean): void;
  submitBest(key: string, value: number, lowerIsBetter?: boolean): boolean;
};

export const useStats = createPersisted<StatsState & StatsActions>('stats', ['favorites', 'recents', 'plays', 'best', 'days'], () => ({
  favorites: [],
  recents: [],
  plays: {},
  best: {},
  days: {},
  toggleFavorite() {},
  recordSession() {},
  submitBest: () => false,
}));

/**
 * An end before the start, as when the clock was set back, counts as nothing: 5000 to 3000 gives
 * 0, not -2000.
 */
export const foregroundMs = (start: number, end = Date.now()) => Math.max(0, end - start);
export const streakFrom = (_days: Record<string, unknown>) => 0;
export function setSessionFlush(_flush: () => void) {}
