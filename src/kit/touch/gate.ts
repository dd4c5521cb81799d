/** Lets a call pass only when enough time has gone by since the last one that passed. */
export type Gate = {
  /** Whether this call passes: at least `ms` after the last one that did. */
  pass(ms: number): boolean;
  /** Milliseconds since the last call that passed. */
  sinceLast(): number;
};

/** What appears under a finger passes over a tap so soon: it is the second tap of a hurried finger, meant for what was there before. */
export const HURRIED_MS = 400;

/** Runs on a clock that only goes forward: with the wall clock, a phone set back an hour would stay shut for an hour. */
export function createGate(): Gate {
  let last = -Infinity;
  const sinceLast = () => performance.now() - last;
  return {
    sinceLast,
    pass(ms) {
      if (sinceLast() < ms) return false;
      last = performance.now();
      return true;
    },
  };
}
