import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { fadeIn, fadeOut, space, T } from '@/kit';
import type { WindowLayout } from './layout';

/** On the lower part of the glass. On a small phone it moves up, so that it does not lie on the bright lamp. */
const topOf = ({ gy, gh, lampY, s }: WindowLayout) => Math.min(gy + 0.6 * gh, lampY - 22 * s - 46);

export const Hint = ({ layout, misty }: { layout: WindowLayout; misty: boolean }) => (
  <Animated.View entering={fadeIn(800, 1200)} exiting={fadeOut(400)} style={[styles.hint, { top: topOf(layout) }]}>
    <T variant="bodyStrong" center color="rgba(255,255,255,0.92)" style={styles.overRain}>
      {misty ? 'Wipe the misty glass' : 'Listen to the rain'}
    </T>
    <T variant="caption" center color="rgba(255,255,255,0.75)" style={styles.overRain}>
      Tap the cat, the tea or the lamp
    </T>
  </Animated.View>
);

const styles = StyleSheet.create({
  hint: { position: 'absolute', left: space.xl, right: space.xl, pointerEvents: 'none' },
  overRain: { textShadowColor: 'rgba(0,0,10,0.8)', textShadowRadius: 8, textShadowOffset: { width: 0, height: 0 } },
});
