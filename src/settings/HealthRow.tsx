/*
 * A switch for the health setting that asks for access before it turns on.
 */
import { useState } from 'react';
import { useSettings } from '@/kit';
import { healthLabel, requestHealth } from '@/play/mindful';
import { SwitchRow } from './SwitchRow';

/** On only after Health Connect has agreed. */
export function HealthRow() {
  const healthOn = useSettings((s) => s.healthOn);
  const [asking, setAsking] = useState(false);

  async function change(on: boolean) {
    setAsking(on);
    // Switching off asks nothing, and a refusal is stored as off. The switch is disabled
    // meanwhile.
    const allowed = on && (await requestHealth());
    setAsking(false);
    useSettings.getState().set({ healthOn: allowed });
  }

  return <SwitchRow title={healthLabel} value={healthOn} onChange={change} disabled={asking} />;
}
