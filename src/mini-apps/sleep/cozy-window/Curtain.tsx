import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { fadeIn, fadeOut, Icon, space, T, Tap } from '@/kit';

export const Curtain = ({ onWake }: { onWake: () => void }) => (
  <Animated.View entering={fadeIn(4000)} exiting={fadeOut()} style={styles.curtain}>
    <Tap scaleTo={1} haptic={false} onPress={onWake} accessibilityRole="button" accessibilityLabel="Wake the scene" style={styles.wake}>
      <Icon name="weather-night" size={34} color="rgba(184,169,255,0.55)" />
      <T variant="title" center color="#E8E4F6">
        Sleep well
      </T>
      <T variant="caption" center color="#8E8AA8">
        The rain has faded. Tap to wake the window.
      </T>
    </Tap>
  </Animated.View>
);

const styles = StyleSheet.create({
  curtain: { ...StyleSheet.absoluteFill, backgroundColor: 'rgba(3,2,8,0.92)' },
  wake: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: space.sm, paddingHorizontal: space.xl },
});
