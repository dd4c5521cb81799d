import { createGate } from '@/kit/gate';

/** Two taps nearer than this are one out-breath. */
const SHORTEST_BREATH_MS = 450;

/** Keeps the time of a session, in milliseconds. */
export class Session {
  startedAt = 0;
  /** How much of it the day log has been offered. */
  recorded = 0;
  private taps = createGate();

  /** Whether a tap is a breath of its own. */
  accept(now: number) {
    if (!this.taps.pass(SHORTEST_BREATH_MS)) return false;
    this.startedAt ||= now;
    return true;
  }

  elapsed(now: number) {
    return this.startedAt ? Math.max(0, now - this.startedAt) : 0;
  }

  /** The part of the session that the day log has not been offered yet. */
  consume(total: number) {
    const fresh = Math.max(0, total - this.recorded);
    this.recorded = total;
    return fresh;
  }

  reset() {
    this.startedAt = this.recorded = 0;
    this.taps = createGate();
  }
}
