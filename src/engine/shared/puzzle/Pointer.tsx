import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { fadeIn, fadeOut } from '@/kit/look/motion';

type Place = { x: number; y: number; width: number; height?: number };

/** Between the rings of neighbours, in points. */
const APART = 5;

/** A ring of light round each place that a hint means. Gold with dark on both sides is seen on any ground. */
export const Pointer = ({ at }: { at: readonly Place[] }) => (
  <Animated.View entering={fadeIn(300)} exiting={fadeOut()} style={styles.over}>
    {at.map(({ x, y, width, height = width }) => {
      const [wide, high] = [width - APART, height - APART];
      const place = { left: x - wide / 2, top: y - high / 2, width: wide, height: high, borderRadius: 0.3 * Math.min(wide, high) };
      return <View key={`${x},${y}`} style={[styles.ring, place]} />;
    })}
  </Animated.View>
);

const styles = StyleSheet.create({
  over: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  ring: {
    position: 'absolute',
    borderWidth: 3,
    borderColor: '#FFD97A',
    boxShadow: '0 0 0 1.5px rgba(38,24,8,0.7), inset 0 0 0 1.5px rgba(38,24,8,0.7), 0 0 12px 3px rgba(255,214,120,0.75)',
  },
});
