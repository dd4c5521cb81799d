/*
 * Writes mindful sessions to Health Connect. The client must be initialized before it is asked for
 * anything, so ready comes first, then askToWrite, then writeSession.
 */
import {
  getSdkStatus,
  initialize,
  insertRecords,
  MindfulnessSessionType,
  requestPermission,
  SdkAvailabilityStatus,
} from 'react-native-health-connect';
import type { Health } from './health.types';

/** Health Connect. */
export const health: Health = {
  // initialize is tried only where Health Connect is available; elsewhere the answer is false.
  ready: async () => (await getSdkStatus()) === SdkAvailabilityStatus.SDK_AVAILABLE && (await initialize()),
  async askToWrite() {
    const granted = await requestPermission([{ accessType: 'write', recordType: 'MindfulnessSession' }]);
    // A refusal is no error: the request resolves with the permissions granted, perhaps none, so
    // ours is looked for among them.
    return granted.some(({ accessType, recordType }) => accessType === 'write' && recordType === 'MindfulnessSession');
  },
  async writeSession(start, end) {
    // A failed insert rejects, and the caller has to deal with it.
    await insertRecords([
      {
        recordType: 'MindfulnessSession',
        mindfulnessSessionType: MindfulnessSessionType.UNGUIDED,
        startTime: start.toISOString(),
        endTime: end.toISOString(),
        title: 'Ombri',
      },
    ]);
  },
};
