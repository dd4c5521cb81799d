/*
 * Offers 3 to 6 seconds per side as a choice; the caller holds the value.
 */
import { Choice } from '@/kit/controls/settings';
import { secsLabel } from '../breath/plan';

const SIDES = [3, 4, 5, 6].map((value) => ({ value, label: secsLabel(value) }));

export function SecondsPerSide(side: { value: number; onChange: (secs: number) => void }) {
  return <Choice label="Seconds per side" options={SIDES} {...side} />;
}
