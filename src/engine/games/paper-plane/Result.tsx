/*
 * Shows the metres of a flight in large figures, with a line below that weighs them against the
 * best before, and lets touches pass through to what lies beneath.
 */
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { T } from '@/kit/controls/T';
import { fadeIn, fadeOut } from '@/kit/look/motion';

/** How far it came, high up in the air. */
export function Result({ metres, before, top }: { metres: number; before: number; top: number }) {
  // Strictly more, so matching the old best is no record: 120 after 120 reads "Longest: 120 m".
  // With 0 before, 35 reads "Your first flight", and 130 after 120 "Your longest flight".
  const longest = metres > before;
  return (
    <Animated.View entering={fadeIn(400, 300)} exiting={fadeOut(200)} style={[styles.place, { top }]}>
      <View accessible accessibilityLiveRegion="polite" accessibilityLabel={`${metres} metres`}>
        <T size={54} color="#FFFFFF" center style={styles.number}>
          {`${metres} m`}
        </T>
      </View>
      <T variant="bodyStrong" color="#FFFFFF" center>
        {longest ? (before ? 'Your longest flight' : 'Your first flight') : `Longest: ${before} m`}
      </T>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  place: { position: 'absolute', left: 0, right: 0, alignItems: 'center', pointerEvents: 'none' },
  number: { fontFamily: 'Fraunces_500Medium', fontVariant: ['tabular-nums'], lineHeight: 64 },
});
