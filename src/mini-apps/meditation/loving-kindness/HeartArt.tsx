import type { SkCanvas } from '@shopify/react-native-skia';
import { useCallback, useEffect } from 'react';
import { Easing, ReduceMotion, type SharedValue, useSharedValue, withSpring, withTiming } from 'react-native-reanimated';
import type { GuidedArtProps } from '../guided/GuidedApp';
import { LightCanvas } from '../lights/LightCanvas';
import { useLoaded } from '../lights/useLoaded';
import { drawHeartLight, freeHeartLight, type HeartLight, loadDark, loadLight } from './heartLight';
import { CIRCLES, circleAt } from './script';

const ALWAYS = { reduceMotion: ReduceMotion.Never };
const GROW = { mass: 1, damping: 16, stiffness: 40, ...ALWAYS };
const JOIN = { duration: 2400, easing: Easing.inOut(Easing.cubic), ...ALWAYS };

/** A heart that shines a little wider with each circle of people. */
export function HeartArt({ g, width, height, dark }: GuidedArtProps) {
  const { status } = g;
  const art = useLoaded(dark ? loadDark : loadLight, freeHeartLight);
  const reached = status === 'done' ? CIRCLES : circleAt(g.plan.steps, g.index);
  const circle = status === 'idle' ? 0 : reached;
  const rings = status === 'idle' ? 0 : Math.min(CIRCLES, circle + 1);

  const grow = useSharedValue(0);
  const orbits = useSharedValue(0);
  const dim = useSharedValue(0);
  useEffect(() => {
    grow.value = withSpring(circle, GROW);
    orbits.value = withTiming(rings, JOIN);
  }, [grow, orbits, circle, rings]);
  useEffect(() => {
    dim.value = withTiming(status === 'paused' ? 1 : 0, { duration: 700, ...ALWAYS });
  }, [dim, status]);

  return art && width > 0 ? <Heart art={art} width={width} height={height} grow={grow} orbits={orbits} dim={dim} /> : null;
}

type HeartProps = { art: HeartLight; width: number; height: number } & Record<'grow' | 'orbits' | 'dim', SharedValue<number>>;

function Heart({ art, width, height, grow, orbits, dim }: HeartProps) {
  const draw = useCallback(
    (canvas: SkCanvas, seconds: number) => {
      'worklet';
      drawHeartLight(canvas, art, width, height, { grow: grow.value, orbits: orbits.value, dim: dim.value, seconds });
    },
    [art, width, height, grow, orbits, dim],
  );
  return <LightCanvas width={width} height={height} draw={draw} />;
}
