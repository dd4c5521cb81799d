import type { WhenCovered } from './whenCovered.types';

export const { whenCovered }: WhenCovered = {
  /** A new screen covers the old one at once. One turn later those below know it, and have stopped what moves. */
  whenCovered(_, call) {
    const timer = setTimeout(call);
    return () => clearTimeout(timer);
  },
};
