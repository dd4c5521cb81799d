/*
 * A round heart that reads its state from the favourites in the stats store, toggles it there and
 * gives a short pop.
 */
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withSequence, withSpring, withTiming } from 'react-native-reanimated';
import { DUR, EASE_OUT, Icon, SPRING_SETTLE, Tap, useStats } from '@/kit';
import { HEART } from './cards';

export type HeartButtonProps = { id: string; size?: number; style?: StyleProp<ViewStyle> };

/** Adds a mini-app to the favourites, or takes it out. */
export function HeartButton({ id, size = 34, style }: HeartButtonProps) {
  const loved = useStats((s) => s.favorites.includes(id));
  const toggleFavorite = useStats((s) => s.toggleFavorite);
  // A shared value, so the pop runs without rendering the component again.
  const scale = useSharedValue(1);
  const popped = useAnimatedStyle(() => ({ transform: [{ scale: scale.value }] }));

  const toggle = () => {
    toggleFavorite(id);
    // Grows to 1.2 and springs back to 1, both on saving and on removing. A tap during the pop
    // replaces the running sequence.
    scale.value = withSequence(withTiming(1.2, { duration: DUR.press, easing: EASE_OUT }), withSpring(1, SPRING_SETTLE));
  };

  // The slop brings the touch area to 48 whatever the size: at 34 it adds 7 on each side. Above 48
  // it would turn negative.
  return (
    <Tap
      haptic="light"
      onPress={toggle}
      hitSlop={(44 - size) / 2 + 2}
      accessibilityRole="button"
      accessibilityLabel={loved ? 'Remove from favorites' : 'Add to favorites'}
      accessibilityState={{ selected: loved }}
      style={[styles.circle, { width: size, height: size, borderRadius: size / 2 }, style]}
    >
      <Animated.View style={popped}>
        <Icon name={loved ? 'heart' : 'heart-outline'} size={Math.round(0.55 * size)} color={loved ? HEART : '#FFFFFF'} />
      </Animated.View>
    </Tap>
  );
}

const styles = StyleSheet.create({
  circle: { alignItems: 'center', justifyContent: 'center', backgroundColor: 'rgba(8,10,8,0.28)' },
});
