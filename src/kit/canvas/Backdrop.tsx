import { Canvas, type CanvasProps } from '@shopify/react-native-skia';
import { StyleSheet, View } from 'react-native';

/**
 * A canvas that fills its parent, behind everything else in it, and takes no touches. Use it for every scene behind words or
 * buttons: a canvas with a list of styles crashes in a browser, and one that is placed absolutely covers text fields there.
 */
export const Backdrop = ({ children }: Pick<CanvasProps, 'children'>) => (
  <View aria-hidden style={styles.behind}>
    <Canvas style={styles.canvas}>{children}</Canvas>
  </View>
);

const styles = StyleSheet.create({
  behind: { ...StyleSheet.absoluteFill, zIndex: -1, pointerEvents: 'none' },
  canvas: { flex: 1 },
});
