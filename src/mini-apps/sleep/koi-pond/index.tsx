import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import { Shell, useAmbient, useArea } from '@/kit';
import { SceneCanvas } from '../mode/SceneCanvas';
import { HELP, MODES, type Mode, TIMES } from './data';
import { Grown, Hint, ModeBar } from './Overlay';
import { Settings } from './Settings';
import { usePond } from './usePond';
import { useSaved } from './useSaved';

/** A pond seen from above, whose koi follow a finger and grow as they are fed. */
export default function KoiPond() {
  const [{ theme }] = useSaved();
  const [mode, setMode] = useState<Mode>(MODES[0]);
  const { area, picture, gesture, hint, grown } = usePond(mode.id);
  const { bank } = TIMES.find(({ value }) => value === theme) ?? TIMES[0];
  const dark = theme !== 'day';
  useGardenSounds();

  return (
    <Shell background={bank} help={HELP} settings={<Settings />}>
      <GestureDetector gesture={gesture}>
        <View accessible accessibilityRole="image" accessibilityLabel={mode.scene} style={StyleSheet.absoluteFill}>
          {picture && (
            <SceneCanvas
              picture={picture}
              fadeMs={900}
              w={area.width}
              h={area.height}
              grain={0.03}
              vignette={dark ? 0.35 : 0.18}
              tint={dark ? '2,4,12' : '10,20,10'}
              cy={0.45}
              frame={bank}
            />
          )}
        </View>
      </GestureDetector>
      {hint && <Hint words={mode.hint} top={0.42 * area.height} />}
      {grown && <Grown key={grown.id} name={grown.name} />}
      <ModeBar mode={mode} onChange={setMode} />
    </Shell>
  );
}

/** The water, and around it the garden at its time of day. */
function useGardenSounds() {
  const [{ theme, sound }] = useSaved();
  const measured = useArea().width > 0;
  const { ambient, volume } = TIMES.find(({ value }) => value === theme) ?? TIMES[0];
  const water = sound === 'rain' ? 'rain' : 'stream';
  useAmbient(measured && sound !== 'off' ? water : null, sound === 'rain' ? 0.45 : 0.32);
  useAmbient(measured && sound === 'auto' ? ambient : null, volume);
}
