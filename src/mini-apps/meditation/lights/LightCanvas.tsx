import { Canvas, Picture, type SkCanvas } from '@shopify/react-native-skia';
import Animated from 'react-native-reanimated';
import { DUR, fadeIn } from '@/kit';
import { usePicture, useSeconds } from '@/kit/canvas/scene';

type LightCanvasProps = {
  width: number;
  height: number;
  /** A worklet. It gets the seconds since the light has come. */
  draw: (canvas: SkCanvas, seconds: number) => void;
};

/** A light that lives: it is drawn anew at every frame. */
export function LightCanvas({ width, height, draw }: LightCanvasProps) {
  const picture = usePicture(useSeconds(), draw);
  return (
    <Animated.View entering={fadeIn(DUR.calm)}>
      <Canvas style={{ width, height, pointerEvents: 'none' }}>
        <Picture picture={picture} />
      </Canvas>
    </Animated.View>
  );
}
