/*
 * Shows the effects volume on a slider, and writes it to the settings only on release, followed by
 * a chime.
 */
import { useState } from 'react';
import { playSound, Row, Slider, useSettings } from '@/kit';

const LABEL = 'Effects volume';

export function VolumeRow() {
  const stored = useSettings((s) => s.sfxVolume);
  const [dragged, setDragged] = useState<number>();
  // `??` and not `||`: a drag down to 0 has to win over the stored volume.
  const volume = dragged ?? stored;

  function keep(released: number) {
    useSettings.getState().set({ sfxVolume: released });
    setDragged(undefined);
    playSound('chime', { volume: 0.8 });
  }

  return (
    <Row
      title={LABEL}
      value={`${Math.round(volume * 100)}%`}
      below={<Slider label={LABEL} value={volume} step={0.05} onChange={setDragged} onEnd={keep} />}
    />
  );
}
