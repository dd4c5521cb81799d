import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { haptics, playSound, space, useAmbient, useArea, useSounds } from '@/kit';
import { useArt, useScene } from '@/kit/canvas/scene';
import { Choice } from '@/kit/controls/settings';
import { AmbientSettings } from '../mode/AmbientSettings';
import { SceneCanvas } from '../mode/SceneCanvas';
import { SleepShell } from '../mode/SleepShell';
import { useSleepMode } from '../mode/useSleepMode';
import { type AquariumEvent, feed, fillTank, newAquarium, shine, stepAquarium, swish, unlabel } from './aquarium';
import { drawTank, freeTank, paintTank } from './art';
import { HELP, SOUNDS, TANK_LIGHTS, WATER_SOUNDS } from './data';
import { FishPicker } from './FishPicker';
import { FLOORS, WATERS } from './light';
import { NameTag, useNameTag } from './NameTag';
import { SPECIES } from './species';
import { countsOf, useSaved } from './useSaved';

/** Fish to watch and to feed while the evening ends. */
export default function Aquarium() {
  const [{ counts, light, ambient, vol }, save] = useSaved();
  const mode = useSleepMode();
  const { asleep } = mode;
  const [choosing, setChoosing] = useState(false);

  const answer = (event: AquariumEvent) => {
    if (event.what === 'name') return showName(SPECIES[event.species].name);
    playSound('bubble', { volume: 0.35, rate: 0.9 + 0.25 * Math.random() });
    haptics.soft();
    save((s) => ({ ...s, fed: s.fed + event.flakes }));
  };
  const area = useArea();
  const art = useArt(paintTank, freeTank);
  const { change, picture } = useScene(newAquarium, stepAquarium, drawTank, { art, paused: asleep, onEvent: answer });
  const { tag, showName } = useNameTag(() => change(unlabel));

  const chosen = countsOf(counts).join();
  useEffect(() => change(fillTank, chosen.split(',').map(Number), area), [change, chosen, area]);
  useEffect(() => change(shine, light), [change, light]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the ring goes whenever the tank falls asleep or wakes
  useEffect(() => change(unlabel), [change, asleep]);

  useSounds(SOUNDS);
  useAmbient(area.width === 0 || asleep || ambient === 'none' ? null : ambient, vol);

  const sprinkle = (x: number, y: number) => {
    playSound('drop', { volume: 0.3, rate: 1.1 + 0.2 * Math.random() });
    haptics.light();
    change(feed, x, y, area);
  };
  const fingers = Gesture.Exclusive(
    Gesture.Pan()
      .runOnJS(true)
      .minDistance(10)
      .onUpdate(({ x, y, velocityX }) => change(swish, x, y, velocityX)),
    Gesture.Tap()
      .runOnJS(true)
      .maxDistance(10)
      .onEnd(({ x, y }) => sprinkle(x, y)),
  );

  const [above, middle, bottom] = WATERS[light];
  const floor = FLOORS[light];
  return (
    <SleepShell
      mode={mode}
      background={[above, above, middle, middle, bottom, floor, floor]}
      skin={[middle, bottom]}
      tone={light === 'day' ? 'dark' : 'light'}
      help={HELP}
      actions={[{ icon: 'fish', label: 'Choose fish', onPress: () => setChoosing(true) }]}
      settings={<Settings sleep={mode.settings} />}
    >
      <GestureDetector gesture={fingers}>
        <View
          accessible
          accessibilityRole="button"
          accessibilityLabel="Aquarium. Tap to feed the fish."
          accessibilityActions={[{ name: 'activate' }]}
          onAccessibilityAction={() => sprinkle(area.width / 2, area.height / 3)}
          style={StyleSheet.absoluteFill}
        >
          {art && (
            <SceneCanvas
              picture={picture}
              w={area.width}
              h={area.height}
              grain={0.025}
              vignette={light === 'day' ? 0.3 : 0.45}
              tint="2,10,22"
              cy={0.38}
              frame={[above, floor]}
            />
          )}
        </View>
      </GestureDetector>
      <NameTag tag={tag} />
      <FishPicker visible={choosing} onClose={() => setChoosing(false)} />
    </SleepShell>
  );
}

function Settings({ sleep }: { sleep: ReactNode }) {
  const [{ light, ambient, vol }, save] = useSaved();
  return (
    <View style={styles.settings}>
      <Choice label="Tank light" options={TANK_LIGHTS} value={light} onChange={(light) => save((s) => ({ ...s, light }))} />
      <AmbientSettings
        options={WATER_SOUNDS}
        value={ambient}
        onChange={(ambient) => save((s) => ({ ...s, ambient }))}
        volume={vol}
        onVolume={(vol) => save((s) => ({ ...s, vol }))}
      />
      {sleep}
    </View>
  );
}

const styles = StyleSheet.create({ settings: { gap: space.xl } });
