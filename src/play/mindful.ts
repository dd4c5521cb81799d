import { useSettings } from '@/kit/memory/settings';
import { health } from '@/platform/health';

export const healthLabel = 'Save mindful minutes to Health Connect';

/** Whether Health Connect can be used. */
export const hcReady = () => health.ready().catch(() => false);

/** Asks to write mindful sessions; false also when there is nobody to ask. */
export const requestHealth = async () => (await hcReady()) && (await health.askToWrite().catch(() => false));

/** Writes a visit of a minute or more to Health Connect, when the user wants that. */
export async function logMindful(minutes: number, start: Date, end: Date) {
  if (!useSettings.getState().healthOn || minutes < 1 || end <= start) return;
  if (await hcReady()) await health.writeSession(start, end).catch(() => {});
}
