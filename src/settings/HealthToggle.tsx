/*
 * The health setting as a labelled switch, which asks for access before turning on.
 */
import { useState } from 'react';
import { useSettings } from '@/kit';
import { healthLabel, requestHealth } from '@/play/mindful';
import { SettingSwitch } from './SettingSwitch';

/** On only after Health Connect has agreed. */
export function HealthToggle() {
  const healthOn = useSettings((s) => s.healthOn);
  const [asking, setAsking] = useState(false);

  async function change(on: boolean) {
    setAsking(on);
    // `on &&` skips the request when switching off; a refusal gives false, which is what gets
    // stored.
    const allowed = on && (await requestHealth());
    setAsking(false);
    useSettings.getState().set({ healthOn: allowed });
  }

  return <SettingSwitch label={healthLabel} value={healthOn} onChange={change} disabled={asking} />;
}
