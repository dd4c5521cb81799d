import { StyleSheet, View } from 'react-native';
import Animated, { withTiming } from 'react-native-reanimated';
import { DUR, EASE_OUT, fadeIn, fadeOut, Icon, IconButton, radius, space, T } from '@/kit';
import type { Reading, Rising } from './useLanterns';
import { SILENT } from './wishes';

/** The wish rises after its lantern. */
function drift() {
  'worklet';
  const how = { duration: 900, easing: EASE_OUT };
  return {
    initialValues: { opacity: 1, transform: [{ translateY: 0 }] },
    animations: { opacity: withTiming(0, how), transform: [{ translateY: withTiming(-36, how) }] },
  };
}

const CREAM = 'rgba(255,236,210,0.95)';

export const RisingWish = ({ text }: Rising) => (
  <Animated.View entering={fadeIn(DUR.calm)} exiting={drift} style={styles.rising}>
    <View style={styles.veil}>
      <T variant="quote" size={19} center color={CREAM} style={styles.glow}>
        {text ? `“${text}”` : SILENT}
      </T>
      <T variant="caption" center color="rgba(255,236,210,0.7)" style={styles.glow}>
        drifting up to join the others
      </T>
    </View>
  </Animated.View>
);

export const WishCard = ({ text, mine, onClose }: Reading & { onClose: () => void }) => (
  <Animated.View entering={fadeIn(DUR.enter)} exiting={fadeOut()} style={styles.card}>
    <Icon name={mine ? 'heart-outline' : 'weather-night'} size={18} color="#FFC785" />
    <View style={styles.words}>
      <T variant="label" color="rgba(255,226,190,0.7)">
        {mine ? 'Your wish' : 'Someone wished'}
      </T>
      <T variant="bodyStrong" color="#FFF2E0">
        {text}
      </T>
    </View>
    <IconButton icon="close" label="Close wish" size={34} color="rgba(255,233,207,0.6)" onPress={onClose} />
  </Animated.View>
);

const styles = StyleSheet.create({
  rising: { position: 'absolute', top: '16%', left: space.xl, right: space.xl, alignItems: 'center', pointerEvents: 'none' },
  // Or the lanterns behind it would stand between its letters.
  veil: {
    gap: space.xs,
    paddingHorizontal: space.md,
    borderRadius: radius.lg,
    backgroundColor: 'rgba(10,13,52,0.5)',
    boxShadow: '0 0 26px 18px rgba(10,13,52,0.5)',
  },
  glow: { textShadowColor: 'rgba(10,6,30,0.9)', textShadowRadius: 12, textShadowOffset: { width: 0, height: 1 } },
  card: {
    position: 'absolute',
    top: space.md,
    left: space.md,
    right: space.md,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    padding: space.md,
    borderRadius: radius.lg,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: 'rgba(255,210,170,0.22)',
    backgroundColor: 'rgba(20,14,40,0.82)',
  },
  words: { flex: 1 },
});
