import { router } from 'expo-router';
import { createGate } from '@/kit/touch/gate';
import { screenChanges } from '@/kit/touch/secondTap';

/** Where a visit to a mini-app started. */
export type OpenFrom = 'browse' | 'return' | 'continue' | 'sos' | 'mood' | 'plan' | 'onboarding' | 'link';

const TWO_TAPS_MS = 700;
const REMEMBERED_MS = 3_000;

const taps = createGate();
let origin: OpenFrom | undefined;

/** Opens a mini-app. A second tap of a hurried finger opens nothing. */
export function openApp(id: string, from: OpenFrom = 'browse') {
  if (!taps.pass(TWO_TAPS_MS)) return;
  origin = from;
  screenChanges();
  router.push({ pathname: '/play/[id]', params: { id } });
}

/** For a tap that uncovers a screen of tiles: its second, hurried one opens none of them. */
export const ignoreSecondTap = () => void taps.pass(0);

/** Hands the origin of the last `openApp` to the visit that it began, once. Any other way in is a link. */
export function takeOpenFrom(): OpenFrom {
  const from = origin && taps.sinceLast() < REMEMBERED_MS ? origin : 'link';
  origin = undefined;
  return from;
}

export function openCategory(id: string) {
  screenChanges();
  router.push({ pathname: '/category/[id]', params: { id } });
}
