import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { T } from '@/kit/controls/T';
import { DUR, fadeIn, fadeOut } from '@/kit/look/motion';
import { GROWS_AT } from './rules';

type CountProps = {
  slabs: number;
  streak: number;
  /** Said below the number once the tower is done. */
  words?: string;
  ink: string;
  top: number;
  /** Where the tower passes behind it, no ink could be read. */
  away: boolean;
};

const fading = { transitionProperty: 'opacity', transitionDuration: DUR.sheet } as const;
const DOTS = Array.from({ length: GROWS_AT }, (_, n) => n);

/** How many slabs stand, high up in the air. Dots count the exact ones in a row; with the last one the slab grows. */
export function Count({ slabs, streak, words, ink, top, away }: CountProps) {
  return (
    <Animated.View
      style={[styles.place, fading, { top, opacity: away ? 0 : 1 }]}
      accessibilityElementsHidden
      importantForAccessibility="no-hide-descendants"
      aria-hidden
    >
      {slabs > 0 && (
        <Animated.View entering={fadeIn(300)}>
          <T variant="hero" size={52} color={ink} center>
            {slabs}
          </T>
        </Animated.View>
      )}
      {words ? (
        <Animated.View entering={fadeIn(500)}>
          <T variant="bodyStrong" color={ink} center>
            {words}
          </T>
        </Animated.View>
      ) : (
        streak > 0 && (
          <Animated.View entering={fadeIn(200)} exiting={fadeOut(300)} style={styles.dots}>
            {DOTS.map((n) => (
              <View key={n} style={[styles.dot, { borderColor: ink }, n < streak && { backgroundColor: ink }]} />
            ))}
          </Animated.View>
        )
      )}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  place: { position: 'absolute', left: 0, right: 0, alignItems: 'center', pointerEvents: 'none' },
  dots: { flexDirection: 'row', gap: 6, marginTop: 2 },
  dot: { width: 8, height: 8, borderRadius: 4, borderWidth: 1.5 },
});
