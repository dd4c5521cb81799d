import { short } from '@/kit/numbers/short';

/** What the parts of a breath are called by the clock and the scenes, which count instead of spelling. */
export const KIND = { in: 0, hold: 1, out: 2, rest: 3, lead: 4 } as const;
export type BreathKind = keyof typeof KIND;

/** What the coach says. */
export const DEFAULT_LABEL: Record<BreathKind, string> = {
  in: 'Breathe in',
  hold: 'Hold',
  out: 'Breathe out',
  rest: 'Hold empty',
  lead: 'Get comfortable',
};

/** What the line that sums up a pattern says. */
export const SHORT_LABEL: Record<BreathKind, string> = { in: 'In', hold: 'Hold', out: 'Out', rest: 'Rest', lead: 'Ready' };

/** One phase of a breath, as a pattern writes it. Levels go from 0, empty lungs, to 1, full ones. */
export type BreathStep = {
  kind: BreathKind;
  secs: number;
  /** The level at its end, where it is not the usual one. */
  to?: number;
  label?: string;
  /** A short line under the coach's word. */
  cue?: string;
  /** For rapid phases: no sound, no count, nothing spoken. */
  quiet?: boolean;
  /** Said of its length in the pattern's line, for a length that changes. */
  value?: string;
};

/** One phase on the clock. Times are in seconds, `start` counts from the start of the cycle. */
export type BreathPhase = { dur: number; kind: number; from: number; to: number; start: number };

/** One cycle on the clock. */
export type BreathPlan = { phases: readonly BreathPhase[]; total: number; ready: boolean };

/** A pattern: its cycle number `cycle`, when the share `progress` of the session lies before it. Asked more than once, so always of one mind. */
export type BreathBuilder = (cycle: number, progress: number) => BreathStep[];

export type BreathLength = { unit: 'min' | 'rounds'; value: number };

/** Not planned yet. */
export const EMPTY_PLAN: BreathPlan = { phases: [], total: 0, ready: false };
/** Nothing follows. */
export const END_PLAN: BreathPlan = { phases: [], total: 0, ready: true };

/** Before the first cycle, to settle. */
export const LEAD: BreathStep = { kind: 'lead', secs: 3, label: 'Get comfortable', cue: 'Let your shoulders drop' };

const SHORTEST_SECS = 0.1;

export const clean = (steps: readonly BreathStep[]) => steps.filter(({ secs }) => secs >= SHORTEST_SECS);

export const cycleSecs = (steps: readonly BreathStep[]) => steps.reduce((sum, { secs }) => sum + secs, 0);

export const secsLabel = (secs: number) => `${short(secs)}s`;

type Overrides = Partial<Record<BreathKind, Partial<BreathStep>>>;

/** In, hold, out, rest; a phase of no length is left out. */
export function simple(inhale: number, hold: number, exhale: number, rest = 0, overrides: Overrides = {}) {
  const step = (kind: BreathKind, secs: number): BreathStep => ({ kind, secs, ...overrides[kind] });
  return clean([step('in', inhale), step('hold', hold), step('out', exhale), step('rest', rest)]);
}

/** The count shown when so many seconds of a phase have passed: 1 in the first second, never more than the phase has. */
export function countFor(secs: number, passed: number) {
  const last = Math.max(1, Math.ceil(secs - 0.000001)); // a length computed a hair too long is not another second
  return Math.min(last, Math.floor(passed) + 1);
}

/** The level at which a step ends that begins at `level`. */
export function endFill({ kind, to }: BreathStep, level: number) {
  if (to !== undefined) return to;
  if (kind === 'in') return 1;
  return kind === 'hold' || kind === 'rest' ? level : 0;
}

export function toPlan(steps: readonly BreathStep[], startLevel: number): BreathPlan {
  let level = startLevel;
  let total = 0;
  const phases = steps.map((step) => {
    const phase = { dur: step.secs, kind: KIND[step.kind], from: level, to: endFill(step, level), start: total };
    level = phase.to;
    total += step.secs;
    return phase;
  });
  return { phases, total, ready: true };
}

/** Whether one more cycle belongs to the session: it ends at the end of a cycle, the one nearest to its length. */
export function shouldContinue(length: BreathLength, queued: number, queuedMs: number, nextMs: number) {
  return length.unit === 'rounds' ? queued < length.value : queuedMs + nextMs / 2 <= length.value * 60_000;
}

/** The way a breath goes from one level to another: slow, fast, slow. */
export function easeSine(p: number) {
  'worklet';
  return 0.5 - 0.5 * Math.cos(Math.PI * p);
}
