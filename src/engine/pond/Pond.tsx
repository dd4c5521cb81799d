import { Canvas, Picture, type SkCanvas } from '@shopify/react-native-skia';
import { useCallback, useEffect, useMemo, useState } from 'react';
import { PixelRatio, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { scheduleOnRN } from 'react-native-worklets';
import { hex } from '@/kit/colour';
import { hashSeed, rng } from '@/kit/random';
import { useScene } from '@/kit/scene';
import { useSounds } from '@/kit/sound';
import { type OpenGame, useOwnEngine } from '..';
import { leaveResult, leaveSnapshot, reportStatus } from '../inbox';
import { PerfSampler } from '../PerfSampler';
import { drawPond, freeArt, newArt } from './art';
import { pondColours } from './colours';
import { leavePond, movePond, newPond, type PondEvent, type Pond as PondWorld, stepPond, touchPond } from './sim';
import { snapshotPond } from './snapshot';
import { answer, POND_SOUNDS } from './sounds';
import { WORDS_HEIGHT, Words } from './Words';

/** The one toy of our engine: still water with flowers afloat, which answers every touch. */
export function Pond({ name, top, bottom, dark, inbox, host }: OpenGame) {
  const { width, height } = useWindowDimensions();
  const paused = useOwnEngine((s) => s.paused);
  const [touched, setTouched] = useState(false);
  const [stayed, setStayed] = useState(false);
  useSounds(host.sound ? POND_SOUNDS : []);

  const size = useMemo(
    () => ({ width, height, top: height * top, bottom: height * (1 - bottom) - WORDS_HEIGHT }),
    [width, height, top, bottom],
  );
  const make = useCallback(() => newPond(rng(hashSeed(name)), size, host.reduce_motion), [name, size, host]);
  const colours = useMemo(() => pondColours(host.colors, dark), [host, dark]);
  const art = useMemo(() => newArt(colours, size, PixelRatio.get()), [colours, size]);
  useEffect(() => () => freeArt(art), [art]);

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
  const { world, picture } = useScene(make, step, draw, { paused });

  useEffect(() => {
    if (stayed) leaveResult(inbox, { complete: name.replaceAll('_', '-') });
  }, [stayed, inbox, name]);

  useEffect(() => {
    // Two frames, so that the water is there when the app takes its own picture away.
    let frame = requestAnimationFrame(() => {
      frame = requestAnimationFrame(() => reportStatus(inbox, 'ready', name));
    });
    const snapshot = setTimeout(() => {
      const jpeg = snapshotPond(make(), art);
      if (jpeg) leaveSnapshot(inbox, name, dark, jpeg);
    }, 1500);
    return () => {
      cancelAnimationFrame(frame);
      clearTimeout(snapshot);
    };
  }, [inbox, name, dark, make, art]);

  const touch = useMemo(
    () =>
      Gesture.Manual()
        .onTouchesDown(({ changedTouches }) => {
          for (const { id, x, y } of changedTouches) touchPond(world.value, id, x, y);
        })
        .onTouchesMove(({ changedTouches }) => {
          for (const { id, x, y } of changedTouches) movePond(world.value, id, x, y);
        })
        .onTouchesUp(({ changedTouches }) => {
          for (const { id } of changedTouches) leavePond(world.value, id);
        })
        .onTouchesCancelled(({ changedTouches }) => {
          for (const { id } of changedTouches) leavePond(world.value, id);
        }),
    [world],
  );

  return (
    <GestureDetector gesture={touch}>
      <View style={StyleSheet.absoluteFill}>
        <Canvas style={StyleSheet.absoluteFill}>
          <Picture picture={picture} />
        </Canvas>
        <Words touched={touched} stayed={stayed} color={hex(colours.ink)} bottom={height * bottom} />
        {host.perf_every && <PerfSampler game={name} inbox={inbox} seconds={host.perf_every} />}
      </View>
    </GestureDetector>
  );
}
