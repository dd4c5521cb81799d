import { rnd } from '../chance';

/** What is written on one of the slips. */
export type Slip = { place: number; text: string };

/** The slips that are being folded, one after the other. */
export class FoldQueue {
  private items: Slip[] = [];
  private current?: Slip;
  /** How many there were. */
  total = 0;

  load(slips: readonly Slip[]) {
    this.items = [...slips];
    this.total = slips.length;
  }

  next() {
    this.current = this.items.shift();
    return this.current;
  }

  landed() {
    this.current = undefined;
  }

  /** Takes out what has not landed. */
  drain() {
    const left = this.current ? [this.current, ...this.items] : this.items;
    this.current = undefined;
    this.items = [];
    return left;
  }
}

/** Picks by chance, but never the same place twice in a row. */
export class Picker {
  private last = -1;

  pick(n: number) {
    if (n <= 1) return 0;
    const drawn = Math.floor(rnd() * n);
    this.last = drawn === this.last ? (drawn + 1 + Math.floor(rnd() * (n - 1))) % n : drawn;
    return this.last;
  }
}
