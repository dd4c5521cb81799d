/*
 * Paints the ring with Skia in two stages. Ring prepares the costly parts, such as gradients and
 * sprites, for the dark or light look; Drawn then combines them with the moving shared values for
 * each picture.
 */
import { Canvas, Picture, type SkCanvas } from '@shopify/react-native-skia';
import { useCallback } from 'react';
import Animated, { type SharedValue } from 'react-native-reanimated';
import { DUR, fadeIn, useArea } from '@/kit';
import { useArt, usePicture } from '@/kit/canvas/scene';
import { drawRing, freeRing, paintDark, paintLight, type RingArt, ringPlace } from './minuteLight';

/** How far the minute is, how bright its end, and the seconds since the screen has opened. */
type RingProps = Record<'progress' | 'bloom' | 'seconds', SharedValue<number>>;

/** The ring of the minute, over the whole play area. */
export function Ring({ dark, ...values }: RingProps & { dark: boolean }) {
  // Painting is asynchronous, so there may be no art yet; nothing is shown until it is there, and
  // Drawn can rely on it.
  const art = useArt(dark ? paintDark : paintLight, freeRing);
  return art && <Drawn art={art} {...values} />;
}

function Drawn({ art, progress, bloom, seconds }: RingProps & { art: RingArt }) {
  const { width, height } = useArea();
  const { cx, cy } = ringPlace({ width, height });
  const draw = useCallback(
    (canvas: SkCanvas, now: number) => {
      'worklet';
      // The art is built around (0, 0), gradients included, so the canvas moves rather than the
      // ring.
      canvas.translate(cx, cy);
      drawRing(canvas, art, { progress: progress.value, bloom: bloom.value, seconds: now });
    },
    [art, cx, cy, progress, bloom],
  );
  const picture = usePicture(seconds, draw);
  return (
    <Animated.View entering={fadeIn(DUR.calm)} aria-hidden>
      <Canvas style={{ width, height, pointerEvents: 'none' }}>
        <Picture picture={picture} />
      </Canvas>
    </Animated.View>
  );
}
