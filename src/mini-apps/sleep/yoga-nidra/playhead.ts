/** Where the practice is, in seconds. It follows the clock of the day, which runs on while the phone is locked. */
export class Playhead {
  /** Seconds played before the current run. */
  private base = 0;
  private startedAt?: number;
  /** When the practice ended, in epoch milliseconds. */
  doneAt?: number;

  elapsed() {
    return this.base + (this.startedAt === undefined ? 0 : Math.max(0, Date.now() - this.startedAt) / 1000);
  }

  /** The time of day at which the practice comes to a second, if it runs. */
  timeOf(t: number) {
    return this.startedAt === undefined ? undefined : this.startedAt + (t - this.base) * 1000;
  }

  play() {
    this.startedAt ??= Date.now();
  }

  pause() {
    this.base = this.elapsed();
    this.startedAt = undefined;
  }

  seek(t: number) {
    this.base = Math.max(0, t);
    if (this.startedAt !== undefined) this.startedAt = Date.now();
  }

  markDone(at: number) {
    this.doneAt = at;
  }

  reset() {
    this.base = 0;
    this.startedAt = undefined;
    this.doneAt = undefined;
  }
}
