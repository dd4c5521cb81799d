/*
 * Throws coloured flakes out from one point and lets them fall and fade. One shared value, burst,
 * runs from 0 to 1, and each flake works out its place, turn and opacity from it, so a single
 * animation drives them all without rendering again. A new trigger sends burst back to 0; with
 * reduced motion or an empty trigger nothing is drawn.
 */
import { useEffect, useMemo } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, { Easing, type SharedValue, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { type Theme, useTheme } from '../look/theme';
import { useSettings } from '../memory/settings';

export type CelebrationProps = {
  /** Each new value that is not empty starts a burst. */
  trigger?: unknown;
  /** In the parent's coordinates. */
  origin?: { x?: number; y?: number };
  count?: number;
};

const BURST_MS = 1500;
/**
 * ResultSheet.test.tsx counts the flakes by this width, so the two must change together.
 */
const SIZE = 7;
const FALL = 160;

/** A burst of confetti over its parent. */
export function Celebration({ trigger, origin, count = 36 }: CelebrationProps) {
  const { width, height } = useWindowDimensions();
  const theme = useTheme();
  const reduceMotion = useSettings((s) => s.reduceMotion);
  const pieces = useMemo(() => confetti(count, theme), [count, theme]);
  // Starts at the end, where opacity is 0, so the flakes are unseen until the effect sets them
  // off.
  const burst = useSharedValue(1);

  useEffect(() => {
    if (!trigger || reduceMotion) return;
    burst.value = 0;
    burst.value = withTiming(1, { duration: BURST_MS, easing: Easing.linear });
  }, [trigger, reduceMotion, burst]);

  if (!trigger || reduceMotion) return null;
  const x = origin?.x ?? width / 2;
  const y = origin?.y ?? height * 0.38;
  return (
    <View style={[StyleSheet.absoluteFill, styles.layer]} aria-hidden>
      {pieces.map((piece) => (
        <Flake key={piece.angle} piece={piece} burst={burst} x={x} y={y} />
      ))}
    </View>
  );
}

export type Piece = { angle: number; distance: number; color: string; spin: number; round: boolean };

export function confetti(count: number, { accent, butter, sage, sky, rose, text }: Theme): Piece[] {
  const colors = [accent, butter, sage, sky, rose, text];
  // Worked out from the index, without chance, so the same count and theme give the same burst.
  // Piece 3 gets distance 90 + 159 % 140 = 109 and spin 180 + 111 = 291 degrees.
  return Array.from({ length: count }, (_, i) => ({
    angle: (i / count) * 2 * Math.PI + (i % 3) * 0.2,
    distance: 90 + ((53 * i) % 140),
    color: colors[i % colors.length],
    spin: (i % 2 ? 1 : -1) * (180 + ((37 * i) % 360)),
    round: i % 3 === 0,
  }));
}

type FlakeProps = { piece: Piece; burst: SharedValue<number>; x: number; y: number };

function Flake({ piece: { angle, distance, color, spin, round }, burst, x, y }: FlakeProps) {
  const flight = useAnimatedStyle(() => {
    const k = burst.value;
    // Fast at first, then slowing: at k = 0.5 a flake has gone 0.875 of its distance, but has
    // fallen just 160 * 0.25 = 40. It fades in the last quarter, so k = 0.875 gives opacity 0.5.
    const out = distance * (1 - (1 - k) ** 3);
    return {
      opacity: k < 0.75 ? 1 : 1 - (k - 0.75) / 0.25,
      transform: [
        { translateX: x + Math.cos(angle) * out },
        { translateY: y + Math.sin(angle) * out + FALL * k * k },
        { rotate: `${spin * k}deg` },
        { scale: 1 - 0.4 * k },
      ],
    };
  });
  return <Animated.View style={[styles.piece, round ? styles.round : styles.strip, { backgroundColor: color }, flight]} />;
}

const styles = StyleSheet.create({
  layer: { pointerEvents: 'none' },
  piece: { position: 'absolute', top: 0, left: 0, width: SIZE },
  round: { height: SIZE, borderRadius: SIZE },
  strip: { height: 0.45 * SIZE, borderRadius: 2 },
});
