import { Canvas, Image, type SkCanvas, type SkImage } from '@shopify/react-native-skia';
import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { SlideOutLeft } from 'react-native-reanimated';
import { paintImage } from '@/kit/canvas/paint';
import { useArea } from '@/kit/frame/area';
import { fadeOut } from '@/kit/look/motion';
import { readSave } from '../../inbox';
import type { OpenGame } from '../../open';

/** Pixels for each point: it is in motion. */
const DETAIL = 1.25;
const WALK_MS = 700;

/** The round that a game is in, before its toy is made: for games that paint other art for each. It is kept as `round`. */
export const useRound = ({ inbox, name }: OpenGame) =>
  useState(() => {
    const { round } = { round: 0, ...readSave(inbox, name) };
    return Number.isInteger(round) && round >= 0 ? round : 0;
  });

/**
 * What stood there stays in sight until the next round is painted, and then slides away:
 *
 *     const [before, takeLeave] = useLeaving(stage);
 *     const next = () => { takeLeave(); setRound(round + 1); … };
 *     return <Stage {...stage}>…{before && <Leaving {...before} />}</Stage>;
 */
export function useLeaving({ ready, portrait }: { ready: boolean; portrait?: (canvas: SkCanvas) => void }) {
  const area = useArea();
  const [before, setBefore] = useState<SkImage>();
  // The next one is not ready in the render in which it is asked for, but in a later one.
  const [gone, setGone] = useState(false);
  useEffect(() => {
    if (before && !ready) setGone(true);
    if (before && ready && gone) {
      setGone(false);
      setBefore(undefined);
    }
  }, [before, ready, gone]);
  const takeLeave = () => {
    if (!portrait) return;
    setBefore(
      paintImage(Math.ceil(area.width * DETAIL), Math.ceil(area.height * DETAIL), (canvas) => {
        canvas.scale(DETAIL, DETAIL);
        portrait(canvas);
      }),
    );
  };
  return [before, takeLeave] as const;
}

export function Leaving({ image, still }: { image: SkImage; still: boolean }) {
  const { width, height } = useArea();
  return (
    <Animated.View exiting={still ? fadeOut(300) : SlideOutLeft.duration(WALK_MS)} style={[StyleSheet.absoluteFill, styles.over]}>
      <Canvas style={StyleSheet.absoluteFill}>
        <Image image={image} x={0} y={0} width={width} height={height} fit="fill" />
      </Canvas>
    </Animated.View>
  );
}

const styles = StyleSheet.create({ over: { pointerEvents: 'none' } });
