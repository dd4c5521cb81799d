import { haptics as phone } from '@/platform/haptics';
import { createGate } from './gate';
import { useSettings } from './settings';

export type HapticKind = 'selection' | 'light' | 'soft' | 'medium' | 'heavy' | 'rigid' | 'success' | 'warning' | 'error';

const INTERVAL_MS = 70;
const LONG_INTERVAL_MS = 120;
/** Feedback further apart than this does not belong to one run. */
const RUN_GAP_MS = 300;
/** A run older than this is thinned, so that it does not become a buzz. */
const RUN_MS = 500;
const THINNED_INTERVAL_MS = 240;

const gate = createGate();
let runStart = 0;

/** Sends feedback unless it is switched off or comes too soon after the last: callers may call as often as they like. */
function send(intervalMs: number, gentle: () => Promise<void>, full = gentle) {
  const { haptics: on, hapticStrength } = useSettings.getState();
  if (!on) return false;
  const now = performance.now();
  if (gate.sinceLast() > RUN_GAP_MS) runStart = now;
  const long = now - runStart > RUN_MS;
  if (!gate.pass(long ? THINNED_INTERVAL_MS : intervalMs)) return false;
  return hapticStrength === 'full' ? full() : gentle();
}

const { selection, impact, notification } = phone;

export const haptics: Record<HapticKind, () => false | Promise<void>> = {
  selection: () => send(INTERVAL_MS, selection),
  light: () => send(INTERVAL_MS, () => impact('light')),
  soft: () => send(INTERVAL_MS, () => impact('soft')),
  medium: () =>
    send(
      INTERVAL_MS,
      () => impact('soft'),
      () => impact('medium'),
    ),
  heavy: () =>
    send(
      LONG_INTERVAL_MS,
      () => impact('medium'),
      () => impact('heavy'),
    ),
  rigid: () =>
    send(
      INTERVAL_MS,
      () => impact('light'),
      () => impact('rigid'),
    ),
  success: () => send(LONG_INTERVAL_MS, () => notification('success')),
  warning: () =>
    send(
      LONG_INTERVAL_MS,
      () => impact('soft'),
      () => notification('warning'),
    ),
  error: () =>
    send(
      LONG_INTERVAL_MS,
      () => impact('soft'),
      () => notification('error'),
    ),
};
