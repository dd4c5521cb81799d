import { usePersistentState } from '@/kit';
import { isShare, nameIn, offeredBy, oneOf, within } from '@/kit/memory/likeness';
import { BACKGROUNDS, CYCLES, DEFAULT_STEPS, MAX_LABEL, MAX_STEPS, PATTERNS, type PatternKey, SLEEP_SOUNDS } from './data';
import type { Night } from './night';

export type RoutineStep = { id: string; label: string; icon: string };

export type WindDownRecord = {
  v: 1;
  steps: RoutineStep[];
  /** The steps that were ticked on `night`, by their ids. Some may have been removed since. */
  checked: string[];
  night: string;
  /** Nights in a row with a finished routine, as of `lastNight`, and all such nights. */
  streak: number;
  nights: number;
  lastNight: string;
  pattern: PatternKey;
  /** Breaths of the exercise. */
  cycles: number;
  sound: string;
  volume: number;
  /** Minutes until the sleep sound has faded; 0 is never. */
  timer: number;
  bg: (typeof BACKGROUNDS)[number]['value'];
};

const FIRST: WindDownRecord = {
  v: 1,
  steps: DEFAULT_STEPS,
  checked: [],
  night: '',
  streak: 0,
  nights: 0,
  lastNight: '',
  pattern: '478',
  cycles: 4,
  sound: 'rain',
  volume: 0.6,
  timer: 30,
  bg: 'night-crickets',
};

const USABLE = {
  steps: { id: '', label: '', icon: '' },
  checked: '',
  pattern: nameIn(PATTERNS),
  cycles: oneOf(CYCLES),
  sound: oneOf(SLEEP_SOUNDS),
  volume: isShare,
  timer: within(0, 60),
  bg: offeredBy(BACKGROUNDS),
};

export const useRecord = () => usePersistentState('wind-down', FIRST, USABLE);

export const checkedTonight = ({ night, checked }: WindDownRecord, { tonight }: Night) => (night === tonight ? checked : []);

/** How many of the routine's steps are done tonight. */
export function countDone(record: WindDownRecord, night: Night) {
  const checked = checkedTonight(record, night);
  return record.steps.filter(({ id }) => checked.includes(id)).length;
}

export const isFinished = (record: WindDownRecord, night: Night) =>
  record.steps.length > 0 && countDone(record, night) === record.steps.length;

/** A night counts once, however often its last step is ticked again. */
const finished = (record: WindDownRecord, { tonight, lastNight }: Night): WindDownRecord =>
  record.lastNight === tonight
    ? record
    : {
        ...record,
        streak: record.lastNight === lastNight ? record.streak + 1 : 1,
        nights: record.nights + 1,
        lastNight: tonight,
      };

/** Ticks a step, or takes its tick away. The first tick of a night drops those of the last one. */
export function toggled(record: WindDownRecord, id: string, night: Night): WindDownRecord {
  const before = checkedTonight(record, night);
  const ticks = !before.includes(id);
  const next = { ...record, night: night.tonight, checked: ticks ? [...before, id] : before.filter((other) => other !== id) };
  return ticks && isFinished(next, night) ? finished(next, night) : next;
}

/** Two steps that are added in one millisecond get different ids. */
let added = 0;

/** The record with one more step, or as it was: a step needs a name, and room. */
export function withStep(record: WindDownRecord, typed: string, icon: string): WindDownRecord {
  const label = typed.trim().slice(0, MAX_LABEL);
  if (!label || record.steps.length >= MAX_STEPS) return record;
  const id = `s${Date.now().toString(36)}${(added++).toString(36)}`;
  return { ...record, steps: [...record.steps, { id, label, icon }] };
}

/** The record after its steps have been changed. Who took the last open one away has finished, too. */
export function settled(record: WindDownRecord, night: Night) {
  const next = named(record);
  return isFinished(next, night) ? finished(next, night) : next;
}

const isNamed = ({ label }: RoutineStep) => label.trim() !== '';

/** The routine with a name for every step. */
export const named = (record: WindDownRecord): WindDownRecord =>
  record.steps.every(isNamed)
    ? record
    : { ...record, steps: record.steps.map((step) => (isNamed(step) ? step : { ...step, label: 'Untitled step' })) };
