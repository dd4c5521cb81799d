import type { GestureResponderEvent } from 'react-native';
import { HURRIED_MS } from './gate';

type Press = { x: number; y: number; at: number };

/** Points between the two taps of a double tap, at the most. */
const NEAR = 32;

let latest: Press | undefined;
let change: Press | undefined;

/** For whatever puts another screen under the finger: the second tap of a hurried finger then presses nothing there. */
export function screenChanges() {
  change = latest;
}

/** Whether a press is meant. One that is, is remembered: it may be the one that changes the screen. A browser's keys bring no `nativeEvent`. */
export function isMeant({ nativeEvent }: Partial<GestureResponderEvent>) {
  const { pageX: x = Number.NaN, pageY: y = Number.NaN } = nativeEvent ?? {};
  const at = performance.now();
  if (change && at - change.at < HURRIED_MS && Math.hypot(x - change.x, y - change.y) < NEAR) return false;
  latest = { x, y, at };
  return true;
}
