import { Canvas, Picture, type SkPicture } from '@shopify/react-native-skia';
import type { ComponentProps } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import type { SharedValue } from 'react-native-reanimated';

type SurfaceProps = Omit<ViewProps, 'style'> &
  Pick<ComponentProps<typeof GestureDetector>, 'gesture'> & { picture: SharedValue<SkPicture> };

/** What a game draws, over the whole window and under every finger. Children lie over it; other props say how it is read aloud. */
export function Surface({ gesture, picture, children, ...read }: SurfaceProps) {
  return (
    <GestureDetector gesture={gesture}>
      <View {...read} style={StyleSheet.absoluteFill}>
        <Canvas style={StyleSheet.absoluteFill}>
          <Picture picture={picture} />
        </Canvas>
        {children}
      </View>
    </GestureDetector>
  );
}
