import { Canvas, Picture, type SkCanvas } from '@shopify/react-native-skia';
import { memo, useCallback } from 'react';
import type { SharedValue } from 'react-native-reanimated';
import { useArt, usePicture, useSeconds } from '@/kit/canvas/scene';
import { drawFace, freeFaceArt, newFaceArt } from './face';

/** A living face that follows a mood from 1 to 5. */
export const BigFace = memo(function BigFace({ m, size }: { m: SharedValue<number>; size: number }) {
  const art = useArt(
    useCallback(() => newFaceArt(size), [size]),
    freeFaceArt,
  );
  const seconds = useSeconds();
  const draw = useCallback(
    (canvas: SkCanvas, now: number) => {
      'worklet';
      if (art) drawFace(canvas, art, m.value, 1000 * now);
    },
    [art, m],
  );
  const picture = usePicture(seconds, draw);
  return (
    <Canvas style={{ width: size, height: size }}>
      <Picture picture={picture} />
    </Canvas>
  );
});
