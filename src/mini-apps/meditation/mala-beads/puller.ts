/** Counts the beads that a hand moves past the focus point. Positions are in beads. */
export class Puller {
  count = 0;
  size = 108;
  /** Where the string and the count were when the current drag began. */
  start = 0;
  startCount = 0;

  sync(count: number, size: number) {
    this.count = count;
    this.size = size;
  }

  begin(start: number) {
    this.start = start;
    this.startCount = this.count;
  }

  /** The finger has moved down by `dy` since it came down: where the string is now, and how many beads that has counted. */
  drag(dy: number, spacing: number) {
    const p = Math.min(this.size, Math.max(this.count - 0.35, this.start + dy / spacing));
    const before = this.count;
    while (this.count < this.size && p >= this.count + 0.5) this.count++;
    return { p, n: this.count - before };
  }

  /** A quick flick down, in points a second, counts one bead if the drag has counted none. */
  release(vy: number) {
    return this.count === this.startCount && vy > 450 ? this.step() : 0;
  }

  step() {
    if (this.count >= this.size) return 0;
    this.count++;
    return 1;
  }
}
