import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { Button, EASE_OUT, radius, space, T } from '@/kit';
import { SLOTS } from './sim';

/** How many logs lie in the fire, and one more. */
export const Firewood = ({ logs, onAdd }: { logs: number; onAdd: () => void }) => (
  <View style={styles.row}>
    <View style={styles.wood}>
      <T variant="label" color="rgba(255,226,196,0.6)">
        Firewood
      </T>
      <FuelBar share={Math.min(1, logs / SLOTS.length)} />
    </View>
    <Button variant="secondary" label="Add a log" icon="plus" disabled={logs >= SLOTS.length} onPress={onAdd} />
  </View>
);

function FuelBar({ share }: { share: number }) {
  const shown = useSharedValue(share);
  useEffect(() => {
    shown.value = withTiming(share, { duration: 600, easing: EASE_OUT });
  }, [shown, share]);
  const fill = useAnimatedStyle(() => ({ transform: [{ scaleX: Math.max(0.001, shown.value) }] }));
  return (
    <View style={styles.track}>
      <Animated.View style={[styles.fill, fill]} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.lg },
  wood: { flex: 1, gap: 6 },
  track: { height: 8, borderRadius: radius.pill, backgroundColor: 'rgba(255,255,255,0.08)', overflow: 'hidden' },
  fill: { flex: 1, backgroundColor: '#F2B27A', transformOrigin: 'left' },
});
