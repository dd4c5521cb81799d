import { Canvas, Picture } from '@shopify/react-native-skia';
import { useEffect, useState } from 'react';
import { Dimensions, PixelRatio, StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { type SharedValue } from 'react-native-reanimated';
import { scheduleOnUI } from 'react-native-worklets';
import { useScene } from '@/kit/canvas/scene';
import { useTouches } from '@/kit/canvas/touches';
import { fadeIn } from '@/kit/look/motion';
import { hex } from '@/kit/numbers/colour';
import { hashSeed, rng } from '@/kit/numbers/random';
import { useSounds } from '@/kit/sound/sound';
import { type OpenGame, useOwnEngine } from '..';
import { hasSnapshot, leaveResult, leaveSnapshot, reportStatus } from '../inbox';
import { PerfSampler } from '../PerfSampler';
import { drawPond, freeArt, newArt } from './art';
import { pondColours } from './colours';
import { leavePond, movePond, newPond, type Pond as PondWorld, stepPond, touchPond } from './sim';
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

  const { world, picture } = useScene(make, stepPond, drawPond, {
    art,
    paused,
    longestStep: 0.1, // a slow phone's minute is a minute too
    onEvent: (event) => {
      answer(event, host);
      if (event.what === 'touch') setTouched(true);
      if (event.what === 'gather') setStayed(true);
    },
  });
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
    <GestureDetector gesture={useTouches(world, TOUCHES)}>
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

const TOUCHES = { down: touchPond, move: movePond, up: leavePond };
