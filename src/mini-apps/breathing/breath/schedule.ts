import { haptics, playSound } from '@/kit';
import {
  type BreathBuilder,
  type BreathKind,
  type BreathLength,
  type BreathPlan,
  type BreathStep,
  clean,
  cycleSecs,
  EMPTY_PLAN,
  END_PLAN,
  LEAD,
  shouldContinue,
  simple,
  toPlan,
} from './plan';

export type Cues = { sound: boolean; haptics: boolean };
export type BreathSummary = { ms: number; breaths: number; rounds: number };

const CUE_SOUNDS: Record<BreathKind, { name: string; volume: number } | undefined> = {
  in: { name: 'breath-in', volume: 0.55 },
  out: { name: 'breath-out', volume: 0.55 },
  hold: { name: 'hold', volume: 0.4 },
  rest: { name: 'hold', volume: 0.4 },
  lead: undefined,
};

/** The cycles of a session, made one ahead of the clock, and what has been breathed of them. */
export class Schedule {
  /** The number of the current session, the first being 1. */
  session = 0;
  build: BreathBuilder = () => [];
  len: BreathLength = { unit: 'min', value: 1 };
  cues: Cues = { sound: true, haptics: true };
  onDone?: (summary: BreathSummary) => void;

  /** The steps of the cycle that is playing. */
  cur: BreathStep[] = [];
  curLead = false;
  curPlan = EMPTY_PLAN;
  /** Cycles made so far and their length; the lead-in is none. */
  queued = 0;
  queuedMs = 0;
  nextPhases?: BreathStep[];
  nextPlan = END_PLAN;

  /** Cycles breathed to their end. */
  done = 0;
  breaths = 0;
  lastKind: BreathKind = 'lead';
  finished = true;

  setCues(cues: Cues) {
    this.cues = cues;
  }

  setOnDone(onDone?: (summary: BreathSummary) => void) {
    this.onDone = onDone;
  }

  /** Begins a session: its first cycle, or the lead-in, and what follows. */
  first(build: BreathBuilder, len: BreathLength, lead: boolean): { cur: BreathPlan; next: BreathPlan } {
    this.session++;
    this.build = build;
    this.len = len;
    this.done = this.breaths = this.queued = this.queuedMs = 0;
    this.lastKind = 'lead';
    this.finished = false;
    this.cur = lead ? [LEAD] : this.make();
    this.curLead = lead;
    this.curPlan = toPlan(this.cur, 0);
    return { cur: this.curPlan, next: this.planNext() };
  }

  /** The clock has moved into the next cycle: gives the one after it. */
  swap() {
    if (!this.curLead) this.done++;
    this.curLead = false;
    if (this.nextPhases) {
      this.cur = this.nextPhases;
      this.curPlan = this.nextPlan;
    }
    return this.planNext();
  }

  /** A step begins: counts the breath and gives its cue. Out-breaths in a row are one breath. */
  enter(step: BreathStep) {
    if (step.kind === 'out' && this.lastKind !== 'out') this.breaths++;
    this.lastKind = step.kind;
    if (this.cues.haptics) haptics[step.quiet ? 'light' : 'soft']();
    const sound = CUE_SOUNDS[step.kind];
    if (sound && this.cues.sound && !step.quiet) playSound(sound.name, { volume: sound.volume, rate: 0.96 + 0.08 * Math.random() });
  }

  /** Ends the session, once. A cycle counts if it was breathed to its end. */
  finish(completed: boolean) {
    if (this.finished) return false;
    this.finished = true;
    if (completed && !this.curLead) this.done++;
    this.curLead = false;
    return true;
  }

  targetMs() {
    const { unit, value } = this.len;
    return unit === 'rounds' ? Math.max(1, value * cycleSecs(clean(this.build(0, 0))) * 1000) : value * 60_000;
  }

  planNext() {
    const goesOn = this.queued === 0 || shouldContinue(this.len, this.queued, this.queuedMs, cycleSecs(this.upcoming()) * 1000);
    this.nextPhases = goesOn ? this.make() : undefined;
    this.nextPlan = this.nextPhases ? toPlan(this.nextPhases, this.curPlan.phases.at(-1)?.to ?? 0) : END_PLAN;
    return this.nextPlan;
  }

  make() {
    const steps = this.upcoming();
    this.queued++;
    this.queuedMs += cycleSecs(steps) * 1000;
    return steps;
  }

  private upcoming() {
    const steps = clean(this.build(this.queued, Math.min(1, this.queuedMs / this.targetMs())));
    return steps.length > 0 ? steps : simple(4, 0, 4);
  }
}
