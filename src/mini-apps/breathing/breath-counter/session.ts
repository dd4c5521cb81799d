import { createGate } from '@/kit/touch/gate';

/** Two taps nearer than this are one out-breath. */
const SHORTEST_BREATH_MS = 450;
/** Without a tap for so long, nobody counts any more. */
const ASLEEP_MS = 600_000;

/** Keeps the time of a session, in milliseconds. */
export class Session {
  startedAt = 0;
  /** How much of it the day log has been offered. */
  recorded = 0;
  private lastTap = 0;
  private taps = createGate();
  private start = createGate();

  /** Whether a tap is a breath of its own. */
  accept(now: number) {
    if (!this.taps.pass(SHORTEST_BREATH_MS)) return false;
    if (!this.startedAt) {
      this.startedAt = now;
      this.start.pass(0);
    }
    this.lastTap = this.elapsed(now);
    return true;
  }

  /** The wall clock may be set back, the other one stands still while the phone sleeps: the later one is right. */
  elapsed(now: number) {
    return this.startedAt ? Math.max(now - this.startedAt, Math.floor(this.start.sinceLast())) : 0;
  }

  /** The time spent counting: whoever falls asleep over it wakes up with what came before. */
  practised(now: number) {
    const total = this.elapsed(now);
    return total - this.lastTap > ASLEEP_MS ? this.lastTap : total;
  }

  /** The part of the session that the day log has not been offered yet. */
  consume(total: number) {
    const fresh = Math.max(0, total - this.recorded);
    this.recorded = total;
    return fresh;
  }

  reset() {
    this.startedAt = this.recorded = this.lastTap = 0;
    this.taps = createGate();
  }
}
