import { type SkCanvas, type SkHostRect, Skia, type SkRuntimeEffect, type SkShader } from '@shopify/react-native-skia';
import { useCallback, useState } from 'react';
import type { SharedValue } from 'react-native-reanimated';
import { usePicture } from './scene';

/** Fills a place with a shader that looks up an image. Among the elements of a canvas, its filter would be eight times as slow. */
export function useShaded(effect: SkRuntimeEffect, uniforms: SharedValue<number[]>, image: SkShader, place: SkHostRect) {
  const [paint] = useState(() => Skia.Paint());
  const draw = useCallback(
    (canvas: SkCanvas, now: number[]) => {
      'worklet';
      const shader = effect.makeShaderWithChildren(now, [image]);
      paint.setShader(shader);
      canvas.drawRect(place, paint);
      shader.dispose();
    },
    [effect, image, place, paint],
  );
  return usePicture(uniforms, draw);
}
