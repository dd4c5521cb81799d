import { type ComponentProps, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import { Shell, useAmbient, useArea } from '@/kit';
import { BehindHeader } from '@/kit/frame/BehindHeader';
import { Activity } from '../mode/activity';
import { Bedside } from '../mode/Bedside';
import { SceneCanvas } from '../mode/SceneCanvas';
import { useScreenRest } from '../mode/useScreenRest';
import { HELP, MODES, type Mode, TIMES } from './data';
import { Grown, Hint, ModeBar } from './Overlay';
import { Settings } from './Settings';
import { usePond } from './usePond';
import { useSaved } from './useSaved';

/** A pond seen from above, whose koi follow a finger and grow as they are fed. */
export default function KoiPond() {
  const [{ theme }] = useSaved();
  const [mode, setMode] = useState<Mode>(MODES[0]);
  const { picture, gesture, hint, grown } = usePond(mode.id);
  const { bank } = TIMES.find(({ value }) => value === theme) ?? TIMES[0];
  useGardenSounds();
  const [activity] = useState(() => new Activity());
  useScreenRest(activity);

  return (
    <Bedside activity={activity}>
      <Shell reachesUp background={bank} help={HELP} settings={<Settings />}>
        <BehindHeader>{picture && <Garden picture={picture} foot={bank[1]} dark={theme !== 'day'} />}</BehindHeader>
        <GestureDetector gesture={gesture}>
          <View accessible accessibilityRole="image" accessibilityLabel={mode.scene} style={StyleSheet.absoluteFill} />
        </GestureDetector>
        {hint && <Hint words={mode.hint} />}
        {grown && <Grown key={grown.id} name={grown.name} />}
        <ModeBar mode={mode} onChange={setMode} />
      </Shell>
    </Bedside>
  );
}

type GardenProps = Pick<ComponentProps<typeof SceneCanvas>, 'picture'> & {
  /** Its colour below the scene. */
  foot: string;
  dark: boolean;
};

function Garden({ picture, foot, dark }: GardenProps) {
  const { width, height } = useArea();
  return (
    <SceneCanvas
      picture={picture}
      fadeMs={900}
      w={width}
      h={height}
      grain={0.03}
      vignette={dark ? 0.35 : 0.18}
      tint={dark ? '2,4,12' : '10,20,10'}
      cy={0.45}
      frame={[undefined, foot]}
    />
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
