import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { haptics, playSound, useAmbient, useArea, useInterval, useSounds } from '@/kit';
import { useArt, useScene } from '@/kit/canvas/scene';
import { useTimers } from '@/kit/time/timers';
import { SceneCanvas } from '../mode/SceneCanvas';
import { SleepShell } from '../mode/SleepShell';
import { useSleepMode } from '../mode/useSleepMode';
import { Ashes } from './Ashes';
import { drawFireplace, freeFireplace, paintFireplace } from './art';
import { HELP, SOUNDS } from './data';
import { Firewood } from './Firewood';
import {
  addLog,
  candleAt,
  type FireEvent,
  inFirebox,
  newFireplace,
  poke,
  setFlame,
  stepFireplace,
  stir,
  tend,
  toggleCandle,
} from './fireplace';
import { Settings } from './Settings';
import { makeLayout, settle } from './sim';
import { useSaved } from './useSaved';

const ROOM = ['#1F1410', '#16100D'];

const jitter = (a: number, b: number) => a + (b - a) * Math.random();
const newSeed = () => jitter(0, 1000);

/** A log fire to poke and to tend, or to leave to itself. */
export default function Fireplace() {
  const [saved, save] = useSaved();
  const mode = useSleepMode();
  const { asleep } = mode;
  const area = useArea();
  const [fire, setFire] = useState({ level: 4, logs: 3 });
  const timers = useTimers();

  const answer = (event: FireEvent) => {
    if (event.what === 'burn') setFire({ level: event.level, logs: event.logs });
    if (event.what === 'full') haptics.warning();
    if (event.what === 'stir') {
      playSound('crack', { volume: 0.22, rate: jitter(1, 1.3) });
      haptics.light();
    }
    if (event.what !== 'log') return;
    playSound('whoosh', { volume: 0.18 });
    timers.after(380, () => playSound('wood-place', { volume: 0.6, rate: jitter(0.85, 1) }));
    save((s) => ({ ...s, logs: s.logs + 1 }));
  };
  const art = useArt(paintFireplace, freeFireplace);
  const scene = useScene(newFireplace, stepFireplace, drawFireplace, { art, paused: asleep, onEvent: answer });
  const { change, picture } = scene;
  useEffect(() => change(settle, area), [change, area]);
  useEffect(() => change(setFlame, saved.flame), [change, saved.flame]);

  const awake = area.width > 0 && !asleep;
  useFireSounds(awake, fire.level);
  useInterval(() => saved.tend && change(tend, area, newSeed()), awake ? 20_000 : null);
  const minutes = useMinutes(awake && !mode.resting);

  const pokeAt = (x: number, y: number) => {
    change(poke, area, x, y);
    playSound('crack', { volume: 0.55, rate: jitter(0.85, 1.15) });
    if (fire.level > 0) timers.after(120, () => playSound('flame', { volume: 0.3 }));
    haptics.medium();
    save((s) => ({ ...s, pokes: s.pokes + 1 }));
  };
  const touch = (x: number, y: number) => {
    const layout = makeLayout(area.width, area.height);
    const candle = candleAt(layout, x, y);
    if (candle < 0) return inFirebox(layout, x, y) && pokeAt(x, y);
    const lit = (scene.world.value.candles >> candle) & 1;
    playSound(lit ? 'swoosh' : 'flame', { volume: 0.35 });
    haptics.light();
    change(toggleCandle, candle);
  };
  const fingers = Gesture.Exclusive(
    Gesture.Pan()
      .runOnJS(true)
      .minDistance(8)
      .onUpdate(({ x, y }) => change(stir, area, x, y)),
    Gesture.Tap()
      .runOnJS(true)
      .maxDistance(8)
      .onEnd(({ x, y }) => touch(x, y)),
  );
  const bringLog = () => {
    haptics.medium();
    change(addLog, area, newSeed());
  };

  return (
    <SleepShell
      mode={mode}
      background={ROOM}
      stats={[{ label: 'By the fire', value: `${minutes} min` }]}
      help={HELP}
      settings={<Settings sleep={mode.settings} />}
      footer={<Firewood logs={fire.logs} onAdd={bringLog} />}
    >
      <GestureDetector gesture={fingers}>
        <View
          accessible
          accessibilityRole="button"
          accessibilityLabel="Fireplace. Tap the fire to poke it."
          accessibilityActions={[{ name: 'activate' }]}
          onAccessibilityAction={() => touch(area.width / 2, 0.7 * area.height)}
          style={StyleSheet.absoluteFill}
        >
          {art && (
            <SceneCanvas
              picture={picture}
              w={area.width}
              h={area.height}
              vignette={0.45}
              tint="6,3,2"
              cy={0.55}
              frame={[ROOM[0], ROOM[1]]}
            />
          )}
        </View>
      </GestureDetector>
      {fire.level === 0 && fire.logs === 0 && <Ashes />}
    </SleepShell>
  );
}

/** The fire is heard as strongly as it burns. */
function useFireSounds(awake: boolean, level: number) {
  const [{ crackle, vol }] = useSaved();
  useSounds(SOUNDS);
  useAmbient(awake && crackle ? 'fire' : null, vol * (0.25 + 0.75 * Math.min(1, level / 5)));
  useInterval(
    () => {
      if (crackle && Math.random() < 0.12 * level) playSound('crack', { volume: jitter(0.08, 0.22) * vol, rate: jitter(0.8, 1.25) });
      if (level >= 4 && Math.random() < 0.06) playSound('sizzle', { volume: 0.06 * vol });
    },
    awake ? 900 : null,
  );
}

/** Whole minutes that somebody has spent by the fire since the screen opened. They are also added up for all evenings. */
function useMinutes(counting: boolean) {
  const [, save] = useSaved();
  const [ms, setMs] = useState(0);
  const since = useRef(0);
  useEffect(() => {
    if (counting) since.current = Date.now();
  }, [counting]);
  useInterval(
    () => {
      const now = Date.now();
      setMs(ms + Math.max(0, now - since.current));
      since.current = now;
      save((s) => ({ ...s, minutes: s.minutes + 0.5 }));
    },
    counting ? 30_000 : null,
  );
  return Math.floor(ms / 60_000);
}
