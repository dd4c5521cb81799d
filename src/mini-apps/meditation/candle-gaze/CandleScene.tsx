import { Picture, type SkCanvas } from '@shopify/react-native-skia';
import { useCallback, useEffect, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { Easing, ReduceMotion, type SharedValue, useSharedValue, withSpring, withTiming } from 'react-native-reanimated';
import { DUR, fadeIn, useArea } from '@/kit';
import { Backdrop } from '@/kit/canvas/Backdrop';
import { useArt, usePicture, useSeconds } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { type CandleArt, drawCandle, freeCandle, paintCandle } from './art';
import { candleGeometry, type Wax } from './geometry';
import { leanAt } from './lean';
import { afterimage, type Moment } from './session';

type CandleSceneProps = { wax: Wax; moment: Moment };

/** The candle in its room. While the eyes are closed the room is dark, and the afterimage shows. */
export function CandleScene({ wax, moment }: CandleSceneProps) {
  const art = useArt(paintCandle, freeCandle);
  const sway = useSharedValue(0);
  const lean = useLean(sway);
  return (
    <GestureDetector gesture={lean}>
      <View accessible role="img" accessibilityLabel="Candle flame. Touch near it to make it sway." style={StyleSheet.absoluteFill}>
        {art && <Lit art={art} wax={wax} sway={sway} moment={moment} />}
      </View>
    </GestureDetector>
  );
}

function Lit({ art, wax, sway, moment }: CandleSceneProps & { art: CandleArt; sway: SharedValue<number> }) {
  const { dim, ghost } = useClosedEyes(moment);
  const draw = useCallback(
    (canvas: SkCanvas, seconds: number, area: PlayArea) => {
      'worklet';
      drawCandle(canvas, seconds, { sway: sway.value, dim: dim.value, ghost: ghost.value }, area, wax, art);
    },
    [art, wax, sway, dim, ghost],
  );
  const picture = usePicture(useSeconds(), draw);
  return (
    <Animated.View entering={fadeIn(DUR.calm)} style={StyleSheet.absoluteFill}>
      <Backdrop>
        <Picture picture={picture} />
      </Backdrop>
    </Animated.View>
  );
}

const SLOWLY = Easing.inOut(Easing.quad);
// Light that comes and goes is no motion: it fades for everybody.
const fade = (to: number, duration: number, easing?: typeof SLOWLY) =>
  withTiming(to, { duration, reduceMotion: ReduceMotion.Never, ...(easing && { easing }) });

/** The darkness behind closed eyes, and what they still see of the flame. */
function useClosedEyes({ phase, progress }: Moment) {
  const dim = useSharedValue(0);
  const ghost = useSharedValue(0);
  const closed = phase === 'close';
  useEffect(() => {
    dim.value = closed ? fade(0.96, 2200, SLOWLY) : fade(0, 2400, SLOWLY);
    if (!closed) ghost.value = fade(0, 700);
  }, [closed, dim, ghost]);
  useEffect(() => {
    if (closed) ghost.value = fade(afterimage(progress), 320);
  }, [closed, progress, ghost]);
  return { dim, ghost };
}

/** The flame leans away from a finger, and wobbles when it is let go. */
function useLean(sway: SharedValue<number>) {
  const { width, height } = useArea();
  return useMemo(() => {
    const { cx, glowY } = candleGeometry(width, height);
    const leanTo = (x: number, y: number) => {
      'worklet';
      return leanAt(x - cx, y - glowY, width, height);
    };
    return Gesture.Pan()
      .minDistance(0)
      .onBegin(({ x, y }) => {
        sway.value = withSpring(leanTo(x, y), { damping: 12, stiffness: 60 });
      })
      .onUpdate(({ x, y }) => {
        sway.value = withSpring(leanTo(x, y), { damping: 14, stiffness: 80 });
      })
      .onFinalize(() => {
        sway.value = withSpring(0, { damping: 3, stiffness: 28, mass: 1.2 });
      });
  }, [sway, width, height]);
}
