import { type ReactNode, useEffect } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { EASE_OUT, fadeIn, fadeOut } from '@/kit';

type ProgressBarProps = {
  label: string;
  /** From 0 to 1. */
  progress: number;
  color: string;
  track: string;
  thickness: number;
  style?: StyleProp<ViewStyle>;
  /** Stands above the bar, and is not read out on its own. */
  children?: ReactNode;
};

/** How much of a guided practice is done. The bar eases to each new value. */
export function ProgressBar({ label, progress, color, track, thickness, style, children }: ProgressBarProps) {
  const shown = useSharedValue(progress);
  useEffect(() => {
    shown.value = withTiming(progress, { duration: 400, easing: EASE_OUT });
  }, [shown, progress]);
  const fill = useAnimatedStyle(() => ({ transform: [{ scaleX: Math.min(1, shown.value) }] }));
  return (
    <View
      accessible
      accessibilityRole="progressbar"
      accessibilityLabel={label}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(100 * Math.min(1, progress))}
      style={style}
    >
      {children}
      <View style={[styles.track, { height: thickness, borderRadius: thickness / 2, backgroundColor: track }]}>
        <Animated.View style={[styles.fill, { backgroundColor: color }, fill]} />
      </View>
    </View>
  );
}

/** Which of so many things has its turn: each for so long, and the last until the end. */
export const turnOf = (count: number, elapsed: number, eachMs: number) => Math.min(count - 1, Math.floor(elapsed / Math.max(1, eachMs)));

type CrossFadeProps = {
  /** Another value brings the next line. */
  line: string;
  inMs?: number;
  outMs?: number;
  children: ReactNode;
};

/** Words that give way softly to those that follow them. */
export const CrossFade = ({ line, inMs, outMs, children }: CrossFadeProps) => (
  <Animated.View key={line} entering={fadeIn(inMs)} exiting={fadeOut(outMs)}>
    {children}
  </Animated.View>
);

const styles = StyleSheet.create({
  track: { overflow: 'hidden' },
  fill: { flex: 1, transformOrigin: 'left' },
});
