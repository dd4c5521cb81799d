import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import { space, useAmbient, useArea } from '@/kit';
import { SteadyArea } from '@/kit/canvas/SteadyArea';
import { Choice } from '@/kit/controls/settings';
import { useDraft } from '@/kit/memory/draft';
import { AmbientSettings } from '../mode/AmbientSettings';
import { SceneCanvas } from '../mode/SceneCanvas';
import { SleepShell } from '../mode/SleepShell';
import { useSleepMode } from '../mode/useSleepMode';
import { AMBIENT_OPTIONS, DENSITIES, HELP } from './data';
import { useLanterns } from './useLanterns';
import { WishBar } from './WishBar';
import { Wishes } from './Wishes';
import { RisingWish, WishCard } from './Words';
import { useSaved } from './wishes';

const NIGHT = ['#050822', '#06060F'];

/** Paper lanterns carry wishes over a lake. */
export default function SkyLanterns() {
  return (
    <SteadyArea>
      <Lake />
    </SteadyArea>
  );
}

function Lake() {
  const [{ ambient, vol }] = useSaved();
  const mode = useSleepMode();
  const { asleep } = mode;
  const { width, height } = useArea();
  const { picture, tap, rising, reading, seenAt, releaseWish, closeReading } = useLanterns(asleep);
  const [text, setText] = useDraft('sky-lanterns', '');
  const [listed, setListed] = useState(false);
  useAmbient(width === 0 || asleep || ambient === 'none' ? null : ambient, vol);

  const send = () => {
    if (releaseWish(text)) setText('');
  };
  const sendAgain = (wish: string) => {
    setListed(false);
    releaseWish(wish); // what is being written stays
  };

  return (
    <SleepShell
      mode={mode}
      keyboard
      background={NIGHT}
      actions={[{ icon: 'format-list-bulleted', label: 'Your wishes', onPress: () => setListed(true) }]}
      help={HELP}
      settings={<Settings sleep={mode.settings} />}
      footer={<WishBar text={text} onChange={setText} onRelease={send} />}
    >
      <GestureDetector gesture={tap}>
        <View
          accessible
          accessibilityRole="image"
          accessibilityLabel="Night sky full of lanterns. Tap a lantern to read its wish."
          style={StyleSheet.absoluteFill}
        >
          {picture && (
            <SceneCanvas
              picture={picture}
              w={width}
              h={height}
              grain={0.03}
              vignette={0.38}
              tint="2,2,10"
              cy={0.45}
              frame={[NIGHT[0], NIGHT[1]]}
            />
          )}
        </View>
      </GestureDetector>
      <View accessibilityLiveRegion="polite" style={styles.above}>
        {rising && !reading && <RisingWish key={`up${rising.n}`} {...rising} />}
        {reading && <WishCard key={`read${reading.n}`} {...reading} onClose={closeReading} />}
      </View>
      <Wishes visible={listed} now={seenAt} onSend={sendAgain} onClose={() => setListed(false)} />
    </SleepShell>
  );
}

function Settings({ sleep }: { sleep: ReactNode }) {
  const [{ density, ambient, vol }, save] = useSaved();
  return (
    <View style={styles.settings}>
      <Choice label="Lanterns in the sky" options={DENSITIES} value={density} onChange={(density) => save((s) => ({ ...s, density }))} />
      <AmbientSettings
        options={AMBIENT_OPTIONS}
        value={ambient}
        onChange={(ambient) => save((s) => ({ ...s, ambient }))}
        volume={vol}
        onVolume={(vol) => save((s) => ({ ...s, vol }))}
      />
      {sleep}
    </View>
  );
}

const styles = StyleSheet.create({
  above: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' },
  settings: { gap: space.xl },
});
