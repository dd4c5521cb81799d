import { usePersistentState } from '@/kit';
import { isShare, isTime, oneOf } from '@/kit/memory/likeness';
import { isAmbient } from '@/kit/sound/mix';
import type { GuidedSummary } from '../guided/useGuided';
import { BELLS, INTERVALS, RANGE, type SitEntry, WARMUPS } from './data';

export type TimerRecord = {
  v: 1;
  minutes: number;
  /** Sounds of `BELLS`; null for a silent beginning or end. */
  start: string | null;
  mid: string | null;
  end: string | null;
  /** Whether the closing bell rings three times. */
  triple: boolean;
  /** Minutes between bells, 0 for none. */
  interval: number;
  /** Seconds of warm-up. */
  warm: number;
  /** An ambient sound, or null for silence. */
  bed: string | null;
  volume: number;
  /** Newest first. */
  history: SitEntry[];
  /** Of all saved sits, also of those that the history has dropped. */
  secs: number;
  sessions: number;
};

const NEW: TimerRecord = {
  v: 1,
  minutes: 10,
  start: 'bowl-strike',
  mid: 'bell-soft',
  end: 'bowl-strike',
  triple: true,
  interval: 0,
  warm: 10,
  bed: null,
  volume: 0.5,
  history: [],
  secs: 0,
  sessions: 0,
};

const isBell = oneOf(BELLS.map(({ id }) => id));
const USABLE = {
  start: isBell,
  mid: isBell,
  end: isBell,
  interval: oneOf(INTERVALS),
  warm: oneOf(WARMUPS),
  bed: isAmbient,
  volume: isShare,
  history: { at: isTime, secs: 0, planned: 0 },
};

const KEPT = 200;
export const SHORTEST_SIT = 30;

/** Seconds sat after the warm-up. */
export const satSecs = ({ secs, elapsed }: Pick<GuidedSummary, 'secs' | 'elapsed'>, warm: number) =>
  Math.max(0, Math.round(Math.min(secs, elapsed - warm)));

/** The record with one more sit, unless that was too short. */
export function withSit(record: TimerRecord, { endedAt, ...sat }: Omit<SitEntry, 'at'> & { endedAt: number }): TimerRecord {
  const { secs } = sat;
  if (secs < SHORTEST_SIT) return record;
  const sit = { at: endedAt - secs * 1000, ...sat };
  return { ...record, history: [sit, ...record.history].slice(0, KEPT), secs: record.secs + secs, sessions: record.sessions + 1 };
}

export function useTimerRecord() {
  const [record, save, loaded] = usePersistentState('meditation-timer', NEW, USABLE);
  return {
    record,
    loaded,
    minutes: Math.min(Math.max(record.minutes, RANGE.min), RANGE.max),
    change: (change: Partial<TimerRecord>) => save((now) => ({ ...now, ...change })),
    addSit: (sit: Parameters<typeof withSit>[1]) => save((now) => withSit(now, sit)),
  };
}

export type ChangeRecord = ReturnType<typeof useTimerRecord>['change'];
