import { StyleSheet, View } from 'react-native';
import Animated, { withTiming } from 'react-native-reanimated';
import { DUR, EASE_OUT, fadeIn, fadeOut, Icon, IconButton, space, T } from '@/kit';
import { plate } from '../scene-kit/plate';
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
  <Animated.View entering={fadeIn(DUR.calm)} exiting={drift} style={plate.place}>
    <View style={[plate.words, styles.rising]}>
      <T variant="quote" size={19} center color={CREAM}>
        {text ? `“${text}”` : SILENT}
      </T>
      <T variant="caption" center color="rgba(255,236,210,0.7)">
        drifting up to join the others
      </T>
    </View>
  </Animated.View>
);

export const WishCard = ({ text, mine, onClose }: Reading & { onClose: () => void }) => (
  <Animated.View entering={fadeIn(DUR.enter)} exiting={fadeOut()} style={plate.place}>
    <View style={[plate.words, styles.card]}>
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
    </View>
  </Animated.View>
);

const styles = StyleSheet.create({
  rising: { pointerEvents: 'none' },
  card: { width: '100%', flexDirection: 'row', alignItems: 'center', gap: space.md },
  words: { flex: 1 },
});
