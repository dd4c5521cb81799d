import { Canvas, Picture, type SkCanvas } from '@shopify/react-native-skia';
import { useCallback, useEffect, useMemo, useState } from 'react';
import { Dimensions, PixelRatio, StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { type SharedValue } from 'react-native-reanimated';
import { scheduleOnRN, scheduleOnUI } from 'react-native-worklets';
import { hex } from '@/kit/colour';
import { fadeIn } from '@/kit/motion';
import { hashSeed, rng } from '@/kit/random';
import { useScene } from '@/kit/scene';
import { useSounds } from '@/kit/sound';
import { type OpenGame, useOwnEngine } from '..';
import { hasSnapshot, leaveResult, leaveSnapshot, reportStatus } from '../inbox';
import { PerfSampler } from '../PerfSampler';
import { drawPond, freeArt, newArt } from './art';
import { pondColours } from './colours';
import { leavePond, movePond, newPond, type PondEvent, type Pond as PondWorld, stepPond, touchPond } from './sim';
import { snapshotPond } from './snapshot';
import { answer, POND_SOUNDS } from './sounds';
import { WORDS_HEIGHT, Words } from './Words';

const NO_SOUNDS: string[] = [];

/** The one toy of our engine: still water with flowers afloat, which answers every touch. */
export function Pond(game: OpenGame) {
  const { name, inbox, host } = game;
  const [{ make, art, ink, wordsBottom, entering }] = useState(() => prepare(game));
  const [touched, setTouched] = useState(false);
  const [stayed, setStayed] = useState(false);
  const paused = useOwnEngine((s) => s.paused);
  useSounds(host.sound ? POND_SOUNDS : NO_SOUNDS);

  const tell = useCallback(
    (events: PondEvent[]) => {
      for (const event of events) answer(event, host);
      if (events.some(({ what }) => what === 'touch')) setTouched(true);
      if (events.some(({ what }) => what === 'gather')) setStayed(true);
    },
    [host],
  );
  const step = useCallback(
    (pond: PondWorld, dt: number) => {
      'worklet';
      stepPond(pond, dt);
      if (pond.events.length === 0) return;
      scheduleOnRN(tell, pond.events);
      pond.events = [];
    },
    [tell],
  );
  const draw = useCallback(
    (canvas: SkCanvas, pond: PondWorld) => {
      'worklet';
      drawPond(canvas, pond, art);
    },
    [art],
  );
  const { world, picture } = useScene(make, step, draw, { paused, longestStep: 0.1 }); // a slow phone's minute is a minute too
  // On the thread that draws, and after its last frame.
  useEffect(() => () => scheduleOnUI(freeArt, art), [art]);

  useEffect(() => {
    if (stayed) leaveResult(inbox, { complete: name.replaceAll('_', '-') });
  }, [stayed, inbox, name]);

  useEffect(() => reportReady(game), [game]);
  useEffect(() => {
    const timer = setTimeout(() => {
      const jpeg = snapshotPond(make(), art);
      if (jpeg) leaveSnapshot(inbox, name, game.dark, jpeg);
    }, 1500);
    return () => clearTimeout(timer);
  }, [make, art, inbox, name, game.dark]);

  return (
    <GestureDetector gesture={useTouches(world)}>
      <Animated.View entering={entering} style={StyleSheet.absoluteFill}>
        <View
          accessible
          accessibilityRole="button"
          accessibilityLabel="Pond with flowers"
          accessibilityActions={[{ name: 'activate', label: 'Touch the water' }]}
          onAccessibilityAction={() => touchMiddle(world)}
          style={StyleSheet.absoluteFill}
        >
          <Canvas style={StyleSheet.absoluteFill}>
            <Picture picture={picture} />
          </Canvas>
        </View>
        <Words touched={touched} stayed={stayed} color={ink} bottom={wordsBottom} />
        {host.perf_every && <PerfSampler game={name} inbox={inbox} seconds={host.perf_every} />}
      </Animated.View>
    </GestureDetector>
  );
}

/** What stays the same while a game is open: in a window of another size it opens anew. */
function prepare({ name, top, bottom, dark, inbox, host }: OpenGame) {
  const { width, height } = Dimensions.get('window');
  const size = { width, height, top: height * top, bottom: height * (1 - bottom) - WORDS_HEIGHT };
  const colours = pondColours(host.colors, dark);
  return {
    make: () => newPond(rng(hashSeed(name)), size, host.reduce_motion),
    art: newArt(colours, size, PixelRatio.get()),
    ink: hex(colours.ink),
    wordsBottom: height * bottom,
    // Under its own picture from the last visit it has to stand there at once.
    entering: hasSnapshot(inbox, name, dark) ? undefined : fadeIn(400),
  };
}

/** Says so after two frames, so that the water is there when the app takes its own picture away. */
function reportReady({ inbox, name }: OpenGame) {
  let frame = requestAnimationFrame(() => {
    frame = requestAnimationFrame(() => reportStatus(inbox, 'ready', name));
  });
  return () => cancelAnimationFrame(frame);
}

function touchMiddle(world: SharedValue<PondWorld>) {
  world.modify((pond) => {
    'worklet';
    touchPond(pond, -1, pond.width / 2, (pond.top + pond.bottom) / 2);
    leavePond(pond, -1);
    return pond;
  });
}

/** Every finger counts, from the moment it comes down. */
function useTouches(world: SharedValue<PondWorld>) {
  return useMemo(() => {
    const leave = ({ changedTouches }: { changedTouches: { id: number }[] }) => {
      'worklet';
      for (const { id } of changedTouches) leavePond(world.value, id);
    };
    return Gesture.Manual()
      .onTouchesDown(({ changedTouches }) => {
        for (const { id, x, y } of changedTouches) touchPond(world.value, id, x, y);
      })
      .onTouchesMove(({ changedTouches }) => {
        for (const { id, x, y } of changedTouches) movePond(world.value, id, x, y);
      })
      .onTouchesUp(leave)
      .onTouchesCancelled(leave);
  }, [world]);
}
