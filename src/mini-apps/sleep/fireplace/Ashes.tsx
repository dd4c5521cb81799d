import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { fadeIn, fadeOut, space, T, useArea } from '@/kit';
import { makeLayout } from './sim';

/** What is said when the fire has gone out. */
export function Ashes() {
  const { width, height } = useArea();
  const { fbTop, fbBot } = makeLayout(width, height);
  return (
    <Animated.View entering={fadeIn(1200)} exiting={fadeOut()} style={[styles.ashes, { top: fbTop + 0.3 * (fbBot - fbTop) }]}>
      <T variant="quote" center size={18} color="rgba(255,226,196,0.75)">
        The fire has settled into ashes.
      </T>
      <T variant="caption" center color="rgba(255,226,196,0.55)">
        Add a log to bring it back.
      </T>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  ashes: { position: 'absolute', left: space.xl, right: space.xl, gap: space.xs, pointerEvents: 'none' },
});
