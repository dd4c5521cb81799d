import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { formatTime, haptics, playSound, Shell, useAmbient, useArea, useSounds } from '@/kit';
import { SteadyArea } from '@/kit/canvas/SteadyArea';
import { useTimers } from '@/kit/time/timers';
import { Activity } from '../mode/activity';
import { Bedside } from '../mode/Bedside';
import { SceneCanvas } from '../mode/SceneCanvas';
import { useScreenRest } from '../mode/useScreenRest';
import { useSleepTimer } from '../mode/useSleepTimer';
import { HELP, RAINS, SOUNDS, THUNDERSTORM } from './data';
import { Hint } from './Hint';
import { thingAt } from './layout';
import { Settings } from './Settings';
import { EV_THUNDER, EV_WIPE, pourTea, stroke } from './sim';
import { useSaved } from './useSaved';
import { useWindow } from './useWindow';
import { WindowCurtain } from './WindowCurtain';

const ROOM = ['#1B120E', '#130D0B'] as const;
const PURR_MS = 9000;
const HINT_MS = 9000;
/** Between two sounds of a wiping finger. */
const BRUSH_MS = 140;

/** Rain on a misted window, seen from a warm room. The row with the sleep timer covers some of its wall, and moves nothing. */
export default function CozyWindow() {
  return (
    <SteadyArea>
      <Evening />
    </SteadyArea>
  );
}

function Evening() {
  const [{ fog, lamp }, save, ready] = useSaved();
  const timer = useSleepTimer();
  const { left, done } = timer;
  const [hinting, setHinting] = useState(true);
  const endHint = () => setHinting(false);
  const { purring, purr } = usePurr();
  useSounds(SOUNDS);
  useRoomSounds(done, purring);
  const answer = useAnswers(timer, endHint);
  const { layout, change, picture, wiping } = useWindow(done, answer);
  const { width, height } = useArea();

  const timers = useTimers();
  useEffect(() => void timers.after(HINT_MS, () => setHinting(false)), [timers]);
  const [activity] = useState(() => new Activity());
  useScreenRest(activity, done);

  const switchLamp = () => {
    playSound('click-soft', { volume: 0.6 });
    haptics.light();
    save((s) => ({ ...s, lamp: !s.lamp }));
  };
  const touch = (x: number, y: number) => {
    const thing = thingAt(layout, x, y);
    if (thing === 'lamp') switchLamp();
    if (thing === 'cat') {
      purr();
      endHint();
      change(stroke);
    }
    if (thing === 'tea') {
      playSound('pour', { volume: 0.4 });
      haptics.light();
      endHint();
      change(pourTea);
    }
  };
  const tap = Gesture.Tap()
    .maxDuration(450)
    .runOnJS(true)
    .onEnd(({ x, y }) => touch(x, y));

  return (
    <Bedside activity={activity} curtain={done && <WindowCurtain onWake={() => timer.start()} />}>
      <Shell
        background={ROOM}
        stats={left === undefined || done ? [] : [{ label: 'Sleep timer', value: formatTime(left) }]}
        actions={[
          lamp
            ? { icon: 'lightbulb-on-outline', label: 'Turn lamp off', onPress: switchLamp }
            : { icon: 'lightbulb-outline', label: 'Turn lamp on', onPress: switchLamp },
        ]}
        help={HELP}
        settings={<Settings timer={timer} />}
      >
        <GestureDetector gesture={Gesture.Simultaneous(wiping, tap)}>
          <View
            accessible
            accessibilityRole="image"
            accessibilityLabel="Rainy window at night with a sleeping cat. Drag on the glass to wipe it; tap the cat, the mug or the lamp."
            style={[styles.scene, { height }]}
          >
            {picture && <SceneCanvas picture={picture} fadeMs={1200} w={width} h={height} vignette={0.5} tint="5,3,10" frame={ROOM} />}
          </View>
        </GestureDetector>
        {hinting && ready && (
          <View style={[styles.scene, styles.words, { height }]}>
            <Hint layout={layout} misty={fog} />
          </View>
        )}
      </Shell>
    </Bedside>
  );
}

function usePurr() {
  const [purring, setPurring] = useState(false);
  const timers = useTimers();
  const purr = () => {
    playSound('squish', { volume: 0.15, rate: 0.6 });
    haptics.soft();
    if (purring) return; // it does not purr longer for that
    setPurring(true);
    timers.after(PURR_MS, () => setPurring(false));
  };
  return { purring, purr };
}

/** The rain, the clock and the cat. Their last minute fades by itself. */
function useRoomSounds(done: boolean, purring: boolean) {
  const [{ rain, thunder, clock }] = useSaved();
  const { width } = useArea();
  const silent = done || width === 0;
  const { sound, volume } = thunder ? THUNDERSTORM : RAINS[rain];
  useAmbient(silent ? null : sound, volume);
  useAmbient(silent || !clock ? null : 'clock', 0.16);
  useAmbient(silent || !purring ? null : 'cat-purr', 0.55);
}

/** What is heard of the sky and of a finger on the glass. */
function useAnswers({ fade, done }: { fade: number; done: boolean }, onWipe: () => void) {
  const thunder = useTimers();
  useEffect(() => {
    if (done) thunder.clear();
  }, [done, thunder]);
  const [brush] = useState({ last: 0 });

  const rumble = () => {
    playSound('thud', { volume: 0.4 * fade, rate: 0.5 });
    haptics.soft();
  };
  const wiped = () => {
    const now = performance.now();
    if (now - brush.last < BRUSH_MS) return;
    brush.last = now;
    playSound('brush', { volume: 0.1, rate: 1.2 + 0.2 * Math.random() });
    haptics.selection();
    onWipe();
  };
  return (code: number) => {
    if (code === EV_THUNDER) thunder.after(900 + 1400 * Math.random(), rumble);
    if (code === EV_WIPE) wiped();
  };
}

const styles = StyleSheet.create({ scene: { position: 'absolute', bottom: 0, left: 0, right: 0 }, words: { pointerEvents: 'none' } });
