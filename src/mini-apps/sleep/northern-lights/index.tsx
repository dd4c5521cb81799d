import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import { haptics, playNote, Segmented, space, T, useAmbient, useArea } from '@/kit';
import { useArt, useScene } from '@/kit/canvas/scene';
import { Choice } from '@/kit/controls/settings';
import { AmbientSettings } from '../mode/AmbientSettings';
import { SceneCanvas } from '../mode/SceneCanvas';
import { SleepShell } from '../mode/SleepShell';
import { useSleepMode } from '../mode/useSleepMode';
import { drawAurora, freeAurora, paintAurora } from './art';
import { CHANGES, CHIMES, COLOURS, GLOW, GLOWS, HELP, NIGHT_SOUNDS, SNOWFALL, SPEED, SPEEDS } from './data';
import { type Aurora, type AuroraEvent, type Mood, newAurora, stepAurora } from './sim';
import { useFinger } from './useFinger';
import { useSaved } from './useSaved';

const NIGHT = ['#02030A', '#141B2E'];

/** Lights over a frozen land, that bend to a finger and sing. */
export default function NorthernLights() {
  const [{ palette, evolve, glow, speed, snow, shimmer, ambient, vol }] = useSaved();
  const mode = useSleepMode();
  const { asleep } = mode;
  const { width, height } = useArea();
  const art = useArt(paintAurora, freeAurora);
  const { world, change, picture } = useScene(newAurora, stepAurora, drawAurora, { art, paused: asleep, onEvent: answer });
  useEffect(() => {
    change(set, { palette, evolve, glow: GLOW[glow], speed: SPEED[speed], snow, shimmer });
  }, [change, palette, evolve, glow, speed, snow, shimmer]);

  useAmbient(width === 0 || asleep || ambient === 'none' ? null : ambient, vol);
  const gesture = useFinger(world);

  return (
    <SleepShell mode={mode} background={NIGHT} help={HELP} settings={<Settings sleep={mode.settings} />}>
      <GestureDetector gesture={gesture}>
        <View
          accessible
          accessibilityRole="image"
          accessibilityLabel="Northern lights over a lake. Touch the sky to bend the lights, tap the lake for ripples."
          style={StyleSheet.absoluteFill}
        >
          {art && (
            <SceneCanvas
              picture={picture}
              w={width}
              h={height}
              grain={0.03}
              vignette={0.4}
              tint="1,2,6"
              cy={0.4}
              frame={[NIGHT[0], NIGHT[1]]}
            />
          )}
        </View>
      </GestureDetector>
    </SleepShell>
  );
}

function answer(event: AuroraEvent) {
  if (event.what === 'chime') {
    playNote('chime', event.column, { volume: 0.22 });
    haptics.selection();
  } else {
    playNote('chime', 0, { volume: 0.15, rate: 0.6 });
    haptics.light();
  }
}

function set(aurora: Aurora, mood: Mood) {
  'worklet';
  Object.assign(aurora, mood);
}

function Settings({ sleep }: { sleep: ReactNode }) {
  const [{ palette, evolve, glow, speed, snow, shimmer, ambient, vol }, save] = useSaved();
  return (
    <View style={styles.settings}>
      <View style={styles.pair}>
        <Choice label="Colours" options={COLOURS} value={palette} onChange={(palette) => save((s) => ({ ...s, palette }))} />
        <Segmented options={CHANGES} value={evolve} onChange={(evolve) => save((s) => ({ ...s, evolve }))} />
      </View>
      <Choice label="Brightness" options={GLOWS} value={glow} onChange={(glow) => save((s) => ({ ...s, glow }))} />
      <Choice label="Movement" options={SPEEDS} value={speed} onChange={(speed) => save((s) => ({ ...s, speed }))} />
      <View style={styles.pair}>
        <T variant="label" dim>
          Snowfall · chimes
        </T>
        <View style={styles.row}>
          <Segmented style={styles.half} options={SNOWFALL} value={snow} onChange={(snow) => save((s) => ({ ...s, snow }))} />
          <Segmented style={styles.half} options={CHIMES} value={shimmer} onChange={(shimmer) => save((s) => ({ ...s, shimmer }))} />
        </View>
      </View>
      <AmbientSettings
        options={NIGHT_SOUNDS}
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
  settings: { gap: space.xl },
  pair: { gap: space.sm },
  row: { flexDirection: 'row', gap: space.sm },
  half: { flex: 1 },
});
