import { useRef } from 'react';
import { Image, PixelRatio, StyleSheet, View } from 'react-native';
import { shareView } from '@/platform/share';

/** Pixels. */
export const SHARED_WIDTH = 2048;

/**
 * Shares a work alone, as soon as it is there: the app shares what stands on the screen, so for a moment its picture stands behind the
 * game. `picture` is the address of an image.
 */
export function Shared({
  picture,
  title,
  tall = 1,
  onDone,
}: {
  picture: string;
  title: string;
  /** Its height for each point of its width. */
  tall?: number;
  onDone: (worked: boolean) => void;
}) {
  const view = useRef<View>(null);
  const side = SHARED_WIDTH / PixelRatio.get();
  return (
    <View style={styles.behind} aria-hidden importantForAccessibility="no-hide-descendants">
      <View ref={view} collapsable={false} style={{ width: side, height: side * tall }}>
        <Image source={{ uri: picture }} onLoad={() => shareView(view, title).then(onDone)} fadeDuration={0} style={styles.picture} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({ behind: { position: 'absolute', left: 0, top: 0, pointerEvents: 'none' }, picture: { flex: 1 } });
