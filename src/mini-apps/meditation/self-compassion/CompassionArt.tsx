import type { SkCanvas } from '@shopify/react-native-skia';
import { useCallback, useEffect } from 'react';
import { Easing, ReduceMotion, type SharedValue, useSharedValue, withTiming } from 'react-native-reanimated';
import type { GuidedArtProps } from '../guided/GuidedApp';
import { LightCanvas } from '../lights/LightCanvas';
import { useLoaded } from '../lights/useLoaded';
import { type CompassionLight, drawCompassionLight, freeCompassionLight, loadDark, loadLight } from './compassionLight';

/** How many of the three moves have begun, by the kind of a step. The question before a move keeps what is there. */
const STAGES: Readonly<Record<string, number>> = { mind: 1, 'ask-p2': 1, human: 2, 'ask-p3': 2, kind: 3, close: 3 };
const ALL = 3;

const slowly = (duration: number) => ({ duration, easing: Easing.inOut(Easing.cubic), reduceMotion: ReduceMotion.Never });

/** A light that each of the three moves adds to: ripples, a ring of stars, two arms. */
export function CompassionArt({ g, width, height, dark }: GuidedArtProps) {
  const art = useLoaded(dark ? loadDark : loadLight, freeCompassionLight);
  const reached = (g.live && STAGES[g.step?.kind ?? '']) || 0;
  const stage = g.status === 'done' ? ALL : reached;

  const rip = useSharedValue(0);
  const con = useSharedValue(0);
  const hug = useSharedValue(0);
  useEffect(() => {
    rip.value = withTiming(stage >= 1 ? 1 : 0.35, slowly(2600));
    con.value = withTiming(stage >= 2 ? 1 : 0, slowly(2600));
    hug.value = withTiming(stage >= ALL ? 1 : 0, slowly(4200));
  }, [rip, con, hug, stage]);

  return art && width > 0 ? <Light art={art} width={width} height={height} rip={rip} con={con} hug={hug} /> : null;
}

type LightProps = { art: CompassionLight; width: number; height: number } & Record<'rip' | 'con' | 'hug', SharedValue<number>>;

function Light({ art, width, height, rip, con, hug }: LightProps) {
  const draw = useCallback(
    (canvas: SkCanvas, seconds: number) => {
      'worklet';
      drawCompassionLight(canvas, art, width, height, { rip: rip.value, con: con.value, hug: hug.value, seconds });
    },
    [art, width, height, rip, con, hug],
  );
  return <LightCanvas width={width} height={height} draw={draw} />;
}
