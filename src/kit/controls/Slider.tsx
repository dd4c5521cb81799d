import { useEffect, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Gesture, GestureDetector, State } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { scheduleOnRN, scheduleOnUI } from 'react-native-worklets';
import { useTheme } from '../look/theme';
import { clamp } from '../numbers/random';

export type SliderProps = {
  value: number;
  /** While the finger moves. Nothing is told before it is clear that the finger does not scroll the page. */
  onChange?: (value: number) => void;
  /** Once, when the finger leaves. */
  onEnd?: (value: number) => void;
  min?: number;
  max?: number;
  /** Values are whole multiples of it; 0 does not snap. */
  step?: number;
  color?: string;
  height?: number;
  style?: StyleProp<ViewStyle>;
  label: string;
};

/**
 * For a value that is saved when the finger leaves: what to show meanwhile, and what to give the slider.
 *
 *     const [shown, moves] = usePending(pace, savePace);
 *     <Slider value={pace} {...moves} … />
 */
export function usePending<Value>(saved: Value, save: (value: Value) => void) {
  const [pending, setPending] = useState<Value>();
  const moves = {
    onChange: (value: Value) => setPending(() => value),
    onEnd: (value: Value) => {
      setPending(undefined);
      save(value);
    },
  };
  return [pending ?? saved, moves] as const;
}

const THUMB = 22;
/** A finger that goes so far up or down before it goes sideways wants to scroll the page. */
const SLOP = 10;

/** The value at a share of the track. Steps count from zero, not from `min`. */
export function valueAt(share: number, { min, max, step }: { min: number; max: number; step: number }) {
  const exact = min + share * (max - min);
  return clamp(step > 0 ? Math.round(exact / step) * step : exact, min, max);
}

export function Slider({ value, onChange, onEnd, min = 0, max = 1, step = 0, color, height = 34, style, label }: SliderProps) {
  const theme = useTheme();
  const [measured, setMeasured] = useState(false);
  const width = useSharedValue(0);
  const dragging = useSharedValue(false);
  const placeOf = (at: number) => (at - min) / (max - min || 1);
  const place = placeOf(value);
  const position = useSharedValue(place);

  useEffect(() => {
    scheduleOnUI(() => {
      'worklet';
      // The finger is ahead of the values that it sends: they must not pull the thumb back.
      if (!dragging.value) position.value = place;
    });
  }, [place, position, dragging]);

  const report = (share: number, ended: boolean) => {
    const next = valueAt(share, { min, max, step });
    onChange?.(next);
    if (!ended) return;
    position.value = placeOf(next);
    onEnd?.(next);
  };

  /** For screen readers, whose users cannot drag. */
  const nudge = (direction: 1 | -1) => report(place + (direction * (step || (max - min) / 20)) / (max - min || 1), true);

  const shareAt = (x: number) => {
    'worklet';
    return Math.min(1, Math.max(0, x / width.value));
  };

  const follow = (x: number, ended: boolean) => {
    'worklet';
    if (width.value <= 0) return;
    position.value = shareAt(x);
    scheduleOnRN(report, position.value, ended);
  };

  const drag = Gesture.Pan()
    .activeOffsetX([-SLOP, SLOP])
    .failOffsetY([-SLOP, SLOP])
    .hitSlop({ top: 12, bottom: 12 })
    .onStart((event) => {
      dragging.value = true;
      follow(event.x, false);
    })
    .onUpdate((event) => follow(event.x, false))
    .onFinalize((event) => {
      const tapped = event.state !== State.CANCELLED && Math.abs(event.translationY) < SLOP;
      if (dragging.value || tapped) follow(event.x, true);
      dragging.value = false;
    });

  // Moved under the track's edge, not made wider: a new width would lay out the screen at every frame.
  const filled = useAnimatedStyle(() => ({ transform: [{ translateX: (position.value - 1) * width.value }] }));
  const moved = useAnimatedStyle(() => ({ transform: [{ translateX: position.value * width.value - THUMB / 2 }] }));

  return (
    <GestureDetector gesture={drag} touchAction="pan-y">
      <View
        accessible
        accessibilityRole="adjustable"
        accessibilityLabel={label}
        aria-valuemin={min}
        aria-valuemax={max}
        aria-valuenow={value}
        aria-valuetext={max > 1 ? String(Number(value.toFixed(2))) : `${Math.round(value * 100)}%`}
        accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
        onAccessibilityAction={(event) => nudge(event.nativeEvent.actionName === 'increment' ? 1 : -1)}
        onLayout={(event) => {
          width.value = event.nativeEvent.layout.width;
          setMeasured(event.nativeEvent.layout.width > 0);
        }}
        style={[styles.row, { height }, style]}
      >
        <View style={[styles.track, { backgroundColor: theme.surface3 }]}>
          {measured ? <Animated.View style={[styles.fill, { backgroundColor: color ?? theme.accent }, filled]} /> : null}
        </View>
        {measured ? <Animated.View style={[styles.thumb, moved]} /> : null}
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  row: { justifyContent: 'center' },
  track: { height: 6, borderRadius: 3, overflow: 'hidden' },
  fill: { height: 6, borderRadius: 3 },
  thumb: {
    position: 'absolute',
    left: 0,
    width: THUMB,
    height: THUMB,
    borderRadius: THUMB / 2,
    backgroundColor: '#fff',
    boxShadow: '0 2px 4px rgba(0,0,0,0.25)',
  },
});
