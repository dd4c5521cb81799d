import { Picture, type SkPicture } from '@shopify/react-native-skia';
import { StyleSheet } from 'react-native';
import Animated, { type SharedValue } from 'react-native-reanimated';
import { DUR, fadeIn } from '@/kit';
import { Backdrop } from '@/kit/canvas/Backdrop';
import { Painted } from '@/kit/canvas/still';
import { type FinishProps, useFinish } from './useFinish';

type SceneCanvasProps = FinishProps & { picture: SharedValue<SkPicture>; fadeMs?: number };

/** A sleep scene's picture under its last touch. Show it once the art is there: it fades in. */
export function SceneCanvas({ picture, fadeMs = DUR.calm, ...finish }: SceneCanvasProps) {
  const still = useFinish(finish);
  return (
    <Animated.View entering={fadeIn(fadeMs)} style={StyleSheet.absoluteFill}>
      <Backdrop>
        <Picture picture={picture} />
        <Painted still={still} />
      </Backdrop>
    </Animated.View>
  );
}
