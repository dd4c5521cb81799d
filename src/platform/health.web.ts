import type { Health } from './health.types';

/** Browsers keep no such record. */
export const health: Health = { ready: async () => false, askToWrite: async () => false, writeSession: async () => {} };
