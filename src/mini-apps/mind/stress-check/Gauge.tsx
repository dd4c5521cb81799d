/*
 * Moves one shared value from 0 to the score and feeds both the drawn dial and the number under
 * it, so the two stay in step. Gauge owns the value and starts the animation, while Dial and Count
 * only read it. Screen readers get the final score at once, not the running number.
 */
import { Canvas, Picture, type SkCanvas } from '@shopify/react-native-skia';
import { memo, useCallback, useEffect, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { type SharedValue, useAnimatedReaction, useSharedValue, withDelay, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { EASE_OUT, space, T, useTheme } from '@/kit';
import { usePicture } from '@/kit/canvas/scene';
import { dialHeight, drawGauge, newGaugeArt } from './dial';
import { MAX } from './scale';

/** A dial that counts up to a score. */
export function Gauge({ score, size }: { score: number; size: number }) {
  const value = useSharedValue(0);
  // Going back to 0 first makes a changed score count up from the start again, after a pause of
  // 250 ms.
  useEffect(() => {
    value.value = 0;
    value.value = withDelay(250, withTiming(score, { duration: 900, easing: EASE_OUT }));
  }, [value, score]);
  return (
    <View accessible accessibilityLabel={`${score} out of ${MAX}`} style={styles.gauge}>
      <Dial value={value} score={score} size={size} />
      <Count value={value} />
      <T variant="caption" faint>
        out of {MAX}
      </T>
    </View>
  );
}

const Dial = memo(function Dial({ value, score, size }: { value: SharedValue<number>; score: number; size: number }) {
  const theme = useTheme();
  const art = useMemo(() => newGaugeArt(size, score, theme), [size, score, theme]);
  // A new function is made only with new art, so the running value changes the drawing without a
  // render of React.
  const draw = useCallback(
    (canvas: SkCanvas, now: number) => {
      'worklet';
      drawGauge(canvas, art, now);
    },
    [art],
  );
  const picture = usePicture(value, draw);
  return (
    <Canvas style={{ width: size, height: dialHeight(size) }}>
      <Picture picture={picture} />
    </Canvas>
  );
});

function Count({ value }: { value: SharedValue<number> }) {
  const [shown, setShown] = useState(0);
  // The rounding runs on every change of the value, but React is told only when the whole number
  // differs: counting to 20 takes some twenty renders, not one for each frame. The clamp keeps the
  // text within 0 and MAX.
  useAnimatedReaction(
    () => Math.min(MAX, Math.max(0, Math.round(value.value))),
    (now, before) => {
      if (now !== before) scheduleOnRN(setShown, now);
    },
  );
  return (
    <T variant="hero" style={styles.count}>
      {shown}
    </T>
  );
}

const styles = StyleSheet.create({
  gauge: { alignItems: 'center' },
  count: { marginTop: -space.sm, fontVariant: ['tabular-nums'] },
});
