/*
 * Shows one note as a picture with its label, and moves it by a single shared value that runs from
 * 0 to 1 after mounting. driftOf turns that value into place, size and opacity on the UI thread,
 * so the climb needs no render. The list in Sit takes the bubble away later.
 */
import { Image } from 'expo-image';
import { memo, useEffect } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { Easing, ReduceMotion, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { artPictures } from '@/generated/pictures';
import { fonts, T } from '@/kit';
import { BUBBLE, type BubbleRecord, driftOf } from './bubbles';
import { INK, LABELS } from './labels';

/**
 * This must stay shorter than the 5600 ms after which withBubble drops a bubble, or one could
 * vanish in mid-air.
 */
const CLIMB = { duration: 5200, easing: Easing.out(Easing.quad), reduceMotion: ReduceMotion.Never };

/** One note, on its way up and out of mind. */
export const Bubble = memo(function Bubble({ b }: { b: BubbleRecord }) {
  const { id, label } = LABELS[b.l];
  const way = useSharedValue(0);
  useEffect(() => {
    way.value = withTiming(1, CLIMB);
  }, [way]);
  // The bubble is invisible at both ends: at 0 its scale is 0.45, and at 1 it is 1.12 and the
  // bubble has climbed its full rise.
  const drift = useAnimatedStyle(() => {
    const { opacity, x, y, scale } = driftOf(b, way.value);
    return { opacity, transform: [{ translateX: x }, { translateY: y }, { scale }] };
  });
  return (
    <Animated.View aria-hidden style={[styles.bubble, drift]}>
      <Image source={artPictures[`bubble-${id}`]} style={StyleSheet.absoluteFill} />
      <T color={INK} center numberOfLines={1} adjustsFontSizeToFit style={styles.label}>
        {label}
      </T>
    </Animated.View>
  );
});

const styles = StyleSheet.create({
  bubble: {
    position: 'absolute',
    top: 0,
    left: 0,
    width: BUBBLE,
    height: BUBBLE,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  label: { width: BUBBLE - 12, fontFamily: fonts.bold, fontSize: 12, lineHeight: 16 },
});
