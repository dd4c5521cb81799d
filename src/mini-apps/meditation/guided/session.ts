import { EMPTY_PLAN, type GuidedPlan } from './plan';

export type Status = 'idle' | 'running' | 'paused' | 'waiting' | 'done';

/** One playing of a plan. Moments are in milliseconds of a clock that only goes forward, lengths in seconds. */
export type Session = {
  plan: GuidedPlan;
  status: Status;
  /** The current step; the number of steps once all are over. */
  index: number;
  /** The place in the plan, and the time practised, up to `since`. Only a skip lets them part. */
  reached: number;
  practised: number;
  /** When the clock last began to run; not set while it stands. */
  since?: number;
  completed: boolean;
  endedAt?: number;
};

export const IDLE: Session = { plan: EMPTY_PLAN, status: 'idle', index: 0, reached: 0, practised: 0, completed: false };

export const TICK_MS = 250;
/** A step counts as over so many seconds before its end. */
const CLOSE = 0.001;

/** Where the plan stops by itself: at the next step that waits, or at its end. */
const nextStop = ({ plan: { steps, total }, index }: Session) => steps.slice(index).find(({ wait }) => wait)?.start ?? total;

/**
 * Adds what has passed since the clock began to run. A phone that slept through the next stop did not practise on behind it: no more
 * counts than one tick beyond.
 */
function upTo(session: Session, now: number): Session {
  const { since, reached, practised } = session;
  if (since === undefined) return session;
  const passed = Math.max(0, now - since) / 1000;
  const secs = Math.min(passed, Math.max(0, nextStop(session) - reached) + TICK_MS / 1000);
  return { ...session, reached: reached + secs, practised: practised + secs, since: now };
}

/** The place in the plan. */
export const elapsedAt = (session: Session, now: number) => Math.min(upTo(session, now).reached, session.plan.total);

export const practisedAt = (session: Session, now: number) => upTo(session, now).practised;

export const begin = (plan: GuidedPlan, now: number): Session => settle({ ...IDLE, plan, status: 'running', since: now }, now);

/** Moves on past every step that is over. The same session, if none is. */
export function settle(session: Session, now: number): Session {
  if (session.status === 'idle' || session.status === 'done') return session;
  const { plan, since, reached } = session;
  const counted = upTo(session, now);
  let { index } = session;
  while (index < plan.steps.length) {
    const { wait, start, dur } = plan.steps[index];
    if (wait || counted.reached < start + dur - CLOSE) break;
    index++;
  }
  if (index === plan.steps.length) {
    const endedAt = since === undefined ? now : Math.min(now, since + Math.max(0, plan.total - reached) * 1000);
    return { ...counted, status: 'done', completed: true, index, reached: plan.total, since: undefined, endedAt };
  }
  if (plan.steps[index].wait && session.status !== 'waiting') return { ...counted, status: 'waiting', index, since: undefined };
  return index === session.index ? session : { ...session, index };
}

export function pause(session: Session, now: number): Session {
  const settled = settle(session, now);
  return settled.status === 'running' ? { ...upTo(settled, now), status: 'paused', since: undefined } : settled;
}

export const resume = (session: Session, now: number): Session =>
  session.status === 'paused' ? settle({ ...session, status: 'running', since: now }, now) : session;

/** To the next step. A paused session stays paused there, one that waited goes on. */
export function skip(session: Session, now: number): Session {
  const step = session.plan.steps[session.index];
  if (!step || session.status === 'idle' || session.status === 'done') return session;
  if (session.status === 'waiting') return settle({ ...session, status: 'running', index: session.index + 1, since: now }, now);
  const counted = upTo(session, now);
  return settle({ ...counted, reached: Math.max(counted.reached, step.start + step.dur) }, now);
}

/** Ends early, unless the plan has come to its own end meanwhile. */
export function end(session: Session, now: number): Session {
  const settled = settle(session, now);
  if (settled.status === 'idle' || settled.status === 'done') return settled;
  return { ...upTo(settled, now), status: 'done', since: undefined, endedAt: now };
}

export const reset = ({ plan }: Session): Session => ({ ...IDLE, plan });
