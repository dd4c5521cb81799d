import { Picture, type SkPicture } from '@shopify/react-native-skia';
import { StyleSheet } from 'react-native';
import Animated, { type SharedValue } from 'react-native-reanimated';
import { DUR, fadeIn } from '@/kit';
import { Backdrop } from '@/kit/canvas/Backdrop';
import { Finish, type FinishProps } from './Finish';

type SceneCanvasProps = FinishProps & { picture: SharedValue<SkPicture>; fadeMs?: number };

/** A sleep scene's picture under its last touch. Show it once the art is there: it fades in. */
export const SceneCanvas = ({ picture, fadeMs = DUR.calm, ...finish }: SceneCanvasProps) => (
  <Animated.View entering={fadeIn(fadeMs)} style={StyleSheet.absoluteFill}>
    <Backdrop>
      <Picture picture={picture} />
      <Finish {...finish} />
    </Backdrop>
  </Animated.View>
);
