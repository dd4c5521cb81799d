import type { Haptics } from './haptics.types';

/** A browser on a desk cannot buzz. */
export const haptics: Haptics = {
  selection: async () => {},
  impact: async () => {},
  notification: async () => {},
};
