import { Canvas, Picture } from '@shopify/react-native-skia';
import { LinearGradient } from 'expo-linear-gradient';
import { useCallback } from 'react';
import { StyleSheet, useWindowDimensions } from 'react-native';
import Animated, { type SharedValue } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { fadeIn, useArea } from '@/kit';
import { useArt, usePicture } from '@/kit/canvas/scene';
import type { PlayArea } from '@/kit/frame/area';
import { alpha, BLACK, hex, mix, parseColor } from '@/kit/numbers/colour';
import { drawEvening, freeEvening, paintEvening } from './art';

/** The frame's row of buttons, which the sky reaches behind. */
const BUTTONS = 52;

export const useRoomAbove = () => useSafeAreaInsets().top + BUTTONS;

/** How high the sky over the routine is, below the frame's buttons. */
export const skyHeight = ({ height }: PlayArea) => Math.round(Math.min(0.34 * height, 250));

/** The frame's colours, from top to bottom. */
export const FRAME = ['#1F2B48', '#0B0E18'];

/** The colour that the frame has where the sky ends: the feet of the town stand in it. */
function useGround(end: number) {
  const screen = useWindowDimensions().height;
  const [top, bottom] = FRAME.map((colour) => parseColor(colour) ?? BLACK);
  return hex(mix(top, bottom, Math.min(1, end / screen)));
}

/** A small town that goes to bed with the user. `progress` goes from 0 at dusk to 1 by night. */
export function SkyHeader({ progress }: { progress: SharedValue<number> }) {
  const area = useArea();
  const above = useRoomAbove();
  const end = above + skyHeight(area);
  const ground = useGround(end);
  const paint = useCallback(
    (area: PlayArea) => {
      const words = { x: 0, y: above, width: 170, height: 64 };
      return paintEvening({ width: area.width, height: skyHeight(area), above, words });
    },
    [above],
  );
  const art = useArt(paint, freeEvening);
  const draw = useCallback<Parameters<typeof usePicture<number>>[1]>(
    (canvas, now) => {
      'worklet';
      if (!art) return;
      canvas.translate(0, art.above);
      drawEvening(canvas, art, now);
    },
    [art],
  );
  const picture = usePicture(progress, draw);
  if (!art) return null;
  return (
    <Animated.View entering={fadeIn(800)} aria-hidden style={[styles.sky, { height: end }]}>
      <Canvas style={styles.canvas}>
        <Picture picture={picture} />
      </Canvas>
      <LinearGradient colors={[alpha(ground, 0), ground]} style={styles.foot} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  sky: { position: 'absolute', top: 0, left: 0, right: 0, pointerEvents: 'none' },
  canvas: { flex: 1 },
  foot: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 22 },
});
