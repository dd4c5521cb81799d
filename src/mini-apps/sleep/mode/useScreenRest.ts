import { useIsFocused } from 'expo-router';
import { useEffect, useState } from 'react';
import { useInterval } from '@/kit';
import { letScreenRest } from '@/platform/keepAwake';
import type { Activity } from './activity';

const HOUR = 3_600_000;

/**
 * Lets the screen go dark once nobody has touched the scene for an hour, or at once while the scene `rests`, and tells whether it may.
 * From then on no time is counted. The sound plays on.
 */
export function useScreenRest(activity: Activity, rests = false) {
  const focused = useIsFocused();
  const [alone, setAlone] = useState(false);
  useInterval(() => setAlone(activity.idleMs() >= HOUR), 10_000);
  useEffect(() => activity.listen(() => setAlone(false)), [activity]);
  const resting = focused && (rests || alone);
  useEffect(() => (resting ? letScreenRest() : undefined), [resting]);
  return resting;
}
