/** So long after the last touch somebody may have fallen asleep. */
export const IDLE_MS = 45_000;

/** When a sleep scene was last touched, anywhere: also on its buttons and in its sheets. */
export class Activity {
  last = Date.now();
  private listeners = new Set<() => void>();

  /** `Bedside` tells it of every touch. */
  poke = () => {
    this.last = Date.now();
    for (const listener of [...this.listeners]) listener();
  };

  idleMs() {
    return Date.now() - this.last;
  }

  /** Calls back at each touch; returns the way to stop. */
  listen(listener: () => void) {
    this.listeners.add(listener);
    return () => {
      this.listeners.delete(listener);
    };
  }

  /** Calls back at once if somebody is there, and else after the next touch; returns the way to call it off. */
  whenAwake(act: () => void) {
    if (this.idleMs() <= IDLE_MS) {
      act();
      return () => {};
    }
    let timer: ReturnType<typeof setTimeout> | undefined;
    const stop = this.listen(() => {
      stop();
      timer = setTimeout(act, TOUCH_MS); // the touch itself may close the scene
    });
    return () => {
      stop();
      clearTimeout(timer);
    };
  }
}

const TOUCH_MS = 500;
