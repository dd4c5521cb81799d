import { createGate } from '@/kit/touch/gate';

/** Two taps nearer than this are one out-breath. */
const SHORTEST_BREATH_MS = 450;

/** Keeps the time of a session, in milliseconds. */
export class Session {
  startedAt = 0;
  /** How much of it the day log has been offered. */
  recorded = 0;
  private taps = createGate();
  private start = createGate();

  /** Whether a tap is a breath of its own. */
  accept(now: number) {
    if (!this.taps.pass(SHORTEST_BREATH_MS)) return false;
    if (!this.startedAt) {
      this.startedAt = now;
      this.start.pass(0);
    }
    return true;
  }

  /** The wall clock may be set back, the other one stands still while the phone sleeps: the later one is right. */
  elapsed(now: number) {
    return this.startedAt ? Math.max(now - this.startedAt, Math.floor(this.start.sinceLast())) : 0;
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
