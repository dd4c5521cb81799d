import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { fadeIn, fadeOut, space, T } from '@/kit';
import type { WindowLayout } from './layout';

export const Hint = ({ layout: { gy, gh }, misty }: { layout: WindowLayout; misty: boolean }) => (
  <Animated.View entering={fadeIn(800, 1200)} exiting={fadeOut(400)} style={[styles.hint, { top: gy + 0.6 * gh }]}>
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
