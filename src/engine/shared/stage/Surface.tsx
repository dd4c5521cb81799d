import { Canvas, Picture, type SkPicture } from '@shopify/react-native-skia';
import type { ComponentProps } from 'react';
import { type AccessibilityActionEvent, StyleSheet, View, type ViewProps } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import type { SharedValue } from 'react-native-reanimated';
import { MoreActions } from './MoreActions';

type SurfaceProps = Omit<ViewProps, 'style'> &
  Pick<ComponentProps<typeof GestureDetector>, 'gesture'> & { picture: SharedValue<SkPicture> };

type KeyDown = { nativeEvent: { key: string } };

/** What a game draws, over the whole window and under every finger. Children lie over it; other props say how it is read aloud. */
export function Surface({ gesture, picture, children, ...read }: SurfaceProps) {
  const { accessibilityActions, onAccessibilityAction } = read;
  const first = accessibilityActions?.[0];
  const act = (actionName: string) => onAccessibilityAction?.({ nativeEvent: { actionName } } as AccessibilityActionEvent);
  const onKeyDown = ({ nativeEvent: { key } }: KeyDown) => key === 'Enter' && first && act(first.name);
  return (
    <>
      <GestureDetector gesture={gesture}>
        <View {...read} {...(first && { onKeyDown })} style={StyleSheet.absoluteFill}>
          <Canvas style={StyleSheet.absoluteFill}>
            <Picture picture={picture} />
          </Canvas>
          {children}
        </View>
      </GestureDetector>
      {first && <MoreActions accessibilityActions={accessibilityActions} act={act} />}
    </>
  );
}
