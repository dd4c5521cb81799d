/*
 * Passes accelerometer readings on. The interval belongs to the sensor, so the latest everyMs
 * holds for earlier listeners too.
 */
import { Accelerometer } from 'expo-sensors';
import type { Motion } from './motion.types';

export const { onMotion }: Motion = {
  onMotion(listener, everyMs) {
    Accelerometer.setUpdateInterval(everyMs);
    const subscription = Accelerometer.addListener(listener);
    return () => subscription.remove();
  },
};
