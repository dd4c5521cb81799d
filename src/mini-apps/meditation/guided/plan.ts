/** One step of a guided script. Fields of a practice's own are carried into the plan. */
export type GuidedStep = {
  title: string;
  /** Shown one after another through the step; a silent step has one empty line. */
  lines: readonly string[];
  /** More lines, for 10 minutes and longer. */
  extra?: readonly string[];
  /** A fixed length in seconds. Without it the step gets its share of the time that the fixed steps leave. */
  secs?: number;
  weight?: number;
  /** The clock stands still here until the user moves on. */
  wait?: boolean;
  /** Only in sessions of at least `min` and less than `below` minutes. */
  min?: number;
  below?: number;
  /** The sound with which the step begins. */
  bell?: string;
  /** The practice's own name for what happens here. */
  kind?: string;
  /** The part of the body that is lit. */
  region?: string;
};

/** `start` and `dur` are in seconds. */
export type PlannedStep<Step extends GuidedStep = GuidedStep> = Step & { start: number; dur: number };
export type GuidedPlan = { steps: readonly PlannedStep[]; total: number };

export const EMPTY_PLAN: GuidedPlan = { steps: [], total: 0 };

const LONG_MINUTES = 10;

const sum = (numbers: number[]) => numbers.reduce((total, n) => total + n, 0);

/** Fits a script to a length. */
export function plan(script: readonly GuidedStep[], minutes: number): GuidedPlan {
  const kept = script.filter(({ min = 0, below = Number.POSITIVE_INFINITY }) => min <= minutes && minutes < below);
  const timed = kept.filter(({ wait }) => !wait);
  const fixed = sum(timed.map(({ secs = 0 }) => secs));
  const weights = sum(timed.map(({ secs, weight = 1 }) => (secs === undefined ? weight : 0)));
  const rest = Math.max(0, minutes * 60 - fixed);
  const lengthOf = ({ wait, secs, weight = 1 }: GuidedStep) => {
    if (wait) return 0;
    return secs ?? (weights > 0 ? (rest * weight) / weights : 0);
  };

  let total = 0;
  const steps = kept.map((step) => {
    const [start, dur] = [total, lengthOf(step)];
    total += dur;
    const lines = step.extra && minutes >= LONG_MINUTES ? [...step.lines, ...step.extra] : step.lines;
    return { ...step, lines, start, dur };
  });
  return { steps, total };
}

/** Which line is shown so many seconds into a step: they share its time equally. */
export function lineAt({ lines, dur }: Pick<PlannedStep, 'lines' | 'dur'>, into: number) {
  if (lines.length <= 1 || dur <= 0) return 0;
  return Math.min(Math.max(Math.floor((into / dur) * lines.length), 0), lines.length - 1);
}
