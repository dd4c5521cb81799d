import type { DeviceFacts } from './device.types';

/** Some browsers tell the memory, in GiB and never more than 8 (newer ones 32). */
const { deviceMemory } = (globalThis.navigator ?? {}) as { deviceMemory?: number };

export const device: DeviceFacts = { totalMemory: deviceMemory ? deviceMemory * 2 ** 30 : null };
