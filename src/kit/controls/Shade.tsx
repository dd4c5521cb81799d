import { createContext, useContext } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';

/** How dark it is where one sleeps, from 0 to 1. Sheets, which lie over everything, dim with their scene. */
export const Dusk = createContext<SharedValue<number> | undefined>(undefined);

/** Darkens what is written before it. */
export function Shade() {
  const darkness = useContext(Dusk);
  const shade = useAnimatedStyle(() => ({ opacity: darkness?.value ?? 0 }));
  return darkness && <Animated.View style={[styles.shade, shade]} />;
}

const styles = StyleSheet.create({ shade: { ...StyleSheet.absoluteFill, backgroundColor: '#000000', pointerEvents: 'none' } });
