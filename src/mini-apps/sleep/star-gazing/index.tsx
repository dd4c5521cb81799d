import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated from 'react-native-reanimated';
import { DUR, fadeIn, fadeOut, haptics, Icon, playNote, playSound, radius, space, T, useAmbient, useArea, useSounds } from '@/kit';
import { useArt, useScene } from '@/kit/canvas/scene';
import { Choice } from '@/kit/controls/settings';
import { clamp } from '@/kit/numbers/random';
import { useTimers } from '@/kit/time/timers';
import { AmbientSettings } from '../mode/AmbientSettings';
import { SceneCanvas } from '../mode/SceneCanvas';
import { SleepShell } from '../mode/SleepShell';
import { useSleepMode } from '../mode/useSleepMode';
import { drawNight, freeNight, paintNight } from './art';
import { CONSTELLATIONS } from './constellations';
import { HELP, ROTATIONS, SKY_AMBIENTS, SKY_SPEEDS, SOUNDS } from './data';
import { Guide } from './Guide';
import { StarCard, type StarSelection } from './StarCard';
import { newSky, type Sky, type SkyEvent, showAboveCard, stepSky } from './sim';
import { CENTERS, STARS } from './sky';
import { useLooking } from './useLooking';
import { useSaved } from './useSaved';

const NIGHT = ['#03040B', '#06060F'];

/** The night sky as it stands overhead, to wander in. */
export default function StarGazing() {
  const [{ found, speed, lines, names, milky, ambient, vol }, save] = useSaved();
  const mode = useSleepMode();
  const { asleep } = mode;
  const [star, setStar] = useState<StarSelection>();
  const [guide, setGuide] = useState(false);
  const { wish, makeWish } = useWish();

  const select = (i: number) => {
    const { name, mag } = STARS[i];
    setStar({ i, fresh: !found.includes(name) });
    save((s) => (s.found.includes(name) ? s : { ...s, found: [...s.found, name] }));
    playNote('chime', clamp(Math.round(4 - 1.4 * mag), 0, 7), { volume: 0.35 });
    haptics.selection();
  };
  const answer = (event: SkyEvent) => {
    if (event.what === 'star') select(event.i);
    else if (event.what === 'wish') makeWish();
    else setStar(undefined);
  };

  const area = useArea();
  const { width, height } = area;
  const art = useArt(paintNight, freeNight);
  const { world, change, picture } = useScene(openSky, stepSky, drawNight, { art, paused: asleep, onEvent: answer });
  const sel = star?.i ?? -1;
  useEffect(() => {
    change(set, { speed: SKY_SPEEDS[speed], lines, names, milky, sel });
  }, [change, speed, lines, names, milky, sel]);

  useSounds(SOUNDS);
  useAmbient(width === 0 || asleep || ambient === 'none' ? null : ambient, vol);

  const gesture = useLooking(world);

  const fly = (constellation: number) => {
    const first = STARS.findIndex(({ con }) => con === constellation);
    // The lone stars are so far apart that between them there is nothing to see.
    const { ra, dec } = CONSTELLATIONS[constellation].lines.length ? CENTERS[constellation] : STARS[first];
    change(showAboveCard, ra, dec, 1.35, 1.6, area);
    setGuide(false);
    setStar({ i: first, fresh: false });
  };

  return (
    <SleepShell
      mode={mode}
      background={NIGHT}
      help={HELP}
      stats={[{ label: 'Stars found', value: `${found.length}/${STARS.length}` }]}
      actions={[{ icon: 'book-open-variant', label: 'Constellation guide', onPress: () => setGuide(true) }]}
      settings={<Settings sleep={mode.settings} />}
    >
      <GestureDetector gesture={gesture}>
        <View
          accessible
          accessibilityRole="image"
          accessibilityLabel="Night sky. Drag to look around, tap a star to learn its name."
          style={StyleSheet.absoluteFill}
        >
          {art && (
            <SceneCanvas
              picture={picture}
              w={width}
              h={height}
              grain={0.025}
              vignette={0.35}
              tint="1,1,5"
              cy={0.4}
              frame={[NIGHT[0], NIGHT[0]]}
            />
          )}
        </View>
      </GestureDetector>
      <View accessibilityLiveRegion="polite" style={styles.above}>
        {wish > 0 && <Wish key={wish} />}
        {star && <StarCard key={STARS[star.i].name} star={star} onClose={() => setStar(undefined)} />}
      </View>
      <Guide visible={guide} found={found} onFly={fly} onClose={() => setGuide(false)} />
    </SleepShell>
  );
}

const openSky = () => newSky();

function set(sky: Sky, changes: Partial<Sky>) {
  'worklet';
  Object.assign(sky, changes);
}

/** Counts the wishes and shows each for a moment. */
function useWish() {
  const [, save] = useSaved();
  const [wish, setWish] = useState(0);
  const timers = useTimers();
  const makeWish = () => {
    playSound('sparkle', { volume: 0.5 });
    haptics.success();
    save((s) => ({ ...s, wishes: s.wishes + 1 }));
    timers.clear();
    setWish((now) => now + 1);
    timers.after(2400, () => setWish(0));
  };
  return { wish, makeWish };
}

const Wish = () => (
  <Animated.View entering={fadeIn(DUR.enter)} exiting={fadeOut(400)} style={styles.toast}>
    <Icon name="star-shooting" size={18} color="#FFEBD2" />
    <T variant="label" color="#FFEBD2">
      Make a wish…
    </T>
  </Animated.View>
);

const SHOWN = [
  { value: true, label: 'Show' },
  { value: false, label: 'Hide' },
];
const MILKY = [
  { value: true, label: 'Bright' },
  { value: false, label: 'Faint' },
];

function Settings({ sleep }: { sleep: ReactNode }) {
  const [{ speed, lines, names, milky, ambient, vol }, save] = useSaved();
  return (
    <View style={styles.settings}>
      <Choice label="Sky rotation" options={ROTATIONS} value={speed} onChange={(speed) => save((s) => ({ ...s, speed }))} />
      <Choice label="Constellation lines" options={SHOWN} value={lines} onChange={(lines) => save((s) => ({ ...s, lines }))} />
      <Choice label="Names" options={SHOWN} value={names} onChange={(names) => save((s) => ({ ...s, names }))} />
      <Choice label="Milky Way" options={MILKY} value={milky} onChange={(milky) => save((s) => ({ ...s, milky }))} />
      <AmbientSettings
        options={SKY_AMBIENTS}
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
  toast: {
    position: 'absolute',
    top: '18%',
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: space.lg,
    paddingVertical: space.sm,
    borderRadius: radius.pill,
    backgroundColor: 'rgba(20,22,44,0.86)',
    pointerEvents: 'none',
  },
  settings: { gap: space.xl },
});
