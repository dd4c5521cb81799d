/*
 * Takes the phone's memory from expo-device, a constant known at load.
 */
import { totalMemory } from 'expo-device';
import type { DeviceFacts } from './device.types';

export const device: DeviceFacts = { totalMemory };
