import { onMotion } from '@/platform/motion';
import { createGate } from './gate';

const SAMPLE_MS = 80;
/** In units of gravity: a phone at rest reports 1, one that is walked with up to 1.6. */
const SHAKEN = 1.9;
const GAP_MS = 1500;

/** Calls the listener when the phone is shaken, once for each shaking; returns the way to stop. */
export function onShake(listener: () => void) {
  const gate = createGate();
  return onMotion(({ x, y, z }) => {
    if (Math.hypot(x, y, z) > SHAKEN && gate.pass(GAP_MS)) listener();
  }, SAMPLE_MS);
}
