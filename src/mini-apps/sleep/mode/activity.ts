/** When a sleep scene was last touched. */
export class Activity {
  last = Date.now();
  private fn?: () => void;

  /** Every touch that a scene handles tells it. */
  poke() {
    this.last = Date.now();
    this.fn?.();
  }

  idleMs() {
    return Date.now() - this.last;
  }

  /** Has one listener: a new one replaces the one before. */
  listen(fn?: () => void) {
    this.fn = fn;
  }
}
