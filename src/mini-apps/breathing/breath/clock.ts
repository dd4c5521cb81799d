import { type BreathPlan, EMPTY_PLAN, easeSine, KIND } from './plan';

/** Where a session stands. It lives on the UI thread, which moves it on at every frame. */
export type Clock = {
  /** The number of the session, so that its late news can be told from the next one's. */
  session: number;
  running: boolean;
  /** Plays the first cycle again and again: nothing counts. */
  preview: boolean;
  plan: BreathPlan;
  /** The cycle after this one. The script thread puts it here while this one plays. */
  next: BreathPlan;
  idx: number;
  /** Seconds into the phase. */
  t: number;
  /** The level at which the phase began. */
  from: number;
  /** Seconds of the session; the lead-in and pauses are no part of it. */
  total: number;
  /** How long it should last. */
  target: number;
  /** The whole seconds of the phase and of the session last told to the script thread. */
  second: number;
  elapsed: number;
};

export const STILL: Clock = {
  session: 0,
  running: false,
  preview: true,
  plan: EMPTY_PLAN,
  next: EMPTY_PLAN,
  idx: 0,
  t: 0,
  from: 0,
  total: 0,
  target: 60,
  second: -1,
  elapsed: -1,
};

/** What a step of the clock brought. "cycle" is a new phase too. */
export type Passed = 'nothing' | 'phase' | 'cycle' | 'end';

/** The breath, a share `p` of the way through its phase. Holds keep the level that they found. */
export function levelAt({ plan, idx, from }: Clock, p: number) {
  'worklet';
  const { kind, to } = plan.phases[idx];
  const end = kind === KIND.hold || kind === KIND.rest ? from : to;
  return from + (end - from) * easeSine(p);
}

/** Moves a running clock on by `dt` seconds, in place. */
export function stepClock(clock: Clock, dt: number): Passed {
  'worklet';
  let passed: Passed = 'nothing';
  let left = dt;
  for (;;) {
    const { phases } = clock.plan;
    const phase = phases[clock.idx];
    const last = clock.idx === phases.length - 1;
    const counts = !clock.preview && phase.kind !== KIND.lead;
    const rest = phase.dur - clock.t;

    if (left < rest) {
      clock.t += left;
      if (counts) clock.total += left;
      return passed;
    }
    if (last && !clock.next.ready) {
      // The next cycle is late: the breath waits where it is, the session goes on.
      clock.t = phase.dur;
      if (counts) clock.total += left;
      return passed;
    }

    left -= rest;
    if (counts) clock.total += rest;
    if (last && clock.next.phases.length === 0) {
      clock.t = phase.dur;
      clock.running = false;
      return 'end';
    }
    clock.from = levelAt(clock, 1);
    clock.t = 0;
    if (last) {
      clock.plan = clock.next;
      if (!clock.preview) clock.next = EMPTY_PLAN;
      clock.idx = 0;
      passed = 'cycle';
    } else {
      clock.idx++;
      if (passed === 'nothing') passed = 'phase';
    }
  }
}
