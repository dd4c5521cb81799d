import { haptics as phone } from '@/platform/haptics';
import type { ImpactStyle } from '@/platform/haptics.types';
import { useSettings } from '../memory/settings';
import { createGate } from './gate';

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

type Feedback = () => Promise<void>;

/** Feedback that is left out when it is switched off or comes too soon after the last: callers may call as often as they like. */
const atMostEvery =
  (intervalMs: number, gentle: Feedback, full = gentle) =>
  () => {
    const { haptics: on, hapticStrength } = useSettings.getState();
    if (!on) return false;
    const now = performance.now();
    if (gate.sinceLast() > RUN_GAP_MS) runStart = now;
    const long = now - runStart > RUN_MS;
    if (!gate.pass(long ? THINNED_INTERVAL_MS : intervalMs)) return false;
    return hapticStrength === 'full' ? full() : gentle();
  };

const impact = (style: ImpactStyle) => () => phone.impact(style);
const notification = (kind: 'success' | 'warning' | 'error') => () => phone.notification(kind);

/** Where two are named, the first is the gentle one. */
export const haptics: Record<HapticKind, () => false | Promise<void>> = {
  selection: atMostEvery(INTERVAL_MS, phone.selection),
  light: atMostEvery(INTERVAL_MS, impact('light')),
  soft: atMostEvery(INTERVAL_MS, impact('soft')),
  medium: atMostEvery(INTERVAL_MS, impact('soft'), impact('medium')),
  heavy: atMostEvery(LONG_INTERVAL_MS, impact('medium'), impact('heavy')),
  rigid: atMostEvery(INTERVAL_MS, impact('light'), impact('rigid')),
  success: atMostEvery(LONG_INTERVAL_MS, notification('success')),
  warning: atMostEvery(LONG_INTERVAL_MS, impact('soft'), notification('warning')),
  error: atMostEvery(LONG_INTERVAL_MS, impact('soft'), notification('error')),
};
