import { memo, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  interpolateColor,
  type SharedValue,
  scrollTo,
  useAnimatedRef,
  useAnimatedScrollHandler,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN, scheduleOnUI } from 'react-native-worklets';
import { clamp, fonts, haptics, playSound, T } from '@/kit';
import { counted } from '@/kit/numbers/counted';

export const ITEM_H = 58;

/** A wheel that has not moved for so long has come to rest. Browsers do not say so themselves. */
const REST_MS = 140;

export const tick = () => {
  haptics.selection();
  playSound('tick', { volume: 0.12 });
};

/** The value in the middle of a wheel that has been scrolled so far. */
const valueAt = (offset: number, min: number, max: number) => clamp(min + Math.round(offset / ITEM_H), min, max);

type WheelProps = {
  min: number;
  max: number;
  value: number;
  /** Told once, when the wheel has come to rest. */
  onChange: (value: number) => void;
  height: number;
  color: string;
  /** Of the number in the middle, which lies on a light. */
  chosenColor: string;
};

/** A wheel of minutes to spin. */
export function Wheel({ min, max, value, onChange, height, ...colors }: WheelProps) {
  const [values] = useState(() => Array.from({ length: max - min + 1 }, (_, i) => min + i));
  const list = useAnimatedRef<Animated.ScrollView>();
  const target = (value - min) * ITEM_H;
  const y = useSharedValue(target);
  const row = useSharedValue(value - min);
  const held = useSharedValue(false);
  const rest = useSharedValue(0);

  // One that still glides when the sit begins says nothing more.
  const there = useRef(false);
  useEffect(() => {
    there.current = true;
    return () => {
      there.current = false;
    };
  }, []);

  const turn = () => {
    if (there.current) tick();
  };

  const settle = (offset: number) => {
    if (!there.current) return;
    const next = valueAt(offset, min, max);
    if (next !== value) onChange(next);
    else glide(target);
  };

  const glide = (to: number) =>
    scheduleOnUI(() => {
      'worklet';
      if (Math.abs(y.value - to) > 1) scrollTo(list, 0, to, true);
    });

  const waitForRest = () => {
    'worklet';
    rest.value = 0;
    rest.value = withDelay(
      REST_MS,
      withTiming(1, { duration: 1 }, (finished) => {
        if (finished && !held.value) scheduleOnRN(settle, y.value);
      }),
    );
  };

  const onScroll = useAnimatedScrollHandler({
    onScroll: ({ contentOffset }) => {
      y.value = contentOffset.y;
      const now = Math.round(contentOffset.y / ITEM_H);
      if (now !== row.value) {
        row.value = now;
        scheduleOnRN(turn);
      }
      waitForRest();
    },
    onBeginDrag: () => {
      held.value = true;
    },
    onEndDrag: () => {
      held.value = false;
      waitForRest();
    },
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: only when the value moves
  useEffect(() => glide(target), [target]);

  const hold = () => {
    held.value = true;
  };
  const letGo = () => {
    held.value = false;
    scheduleOnUI(waitForRest);
  };

  // Browsers know no `contentOffset`, and tell the layout late: a quick finger would spin from the first minute.
  // biome-ignore lint/correctness/useExhaustiveDependencies: only where it begins
  useLayoutEffect(() => list.current?.scrollTo({ y: target, animated: false }), []);
  const start = () =>
    scheduleOnUI(() => {
      'worklet';
      scrollTo(list, 0, y.value, false);
    });

  const around = (height - ITEM_H) / 2;
  return (
    <View
      accessible
      accessibilityRole="adjustable"
      accessibilityLabel="Session length"
      aria-valuemin={min}
      aria-valuemax={max}
      aria-valuenow={value}
      aria-valuetext={counted(value, 'minute')}
      accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
      onAccessibilityAction={({ nativeEvent }) => onChange(clamp(value + (nativeEvent.actionName === 'increment' ? 1 : -1), min, max))}
      style={{ height }}
    >
      <Animated.ScrollView
        ref={list}
        onScroll={onScroll}
        onTouchStart={hold}
        onTouchEnd={letGo}
        onTouchCancel={letGo}
        scrollEventThrottle={16}
        snapToInterval={ITEM_H}
        decelerationRate="fast"
        showsVerticalScrollIndicator={false}
        contentOffset={{ x: 0, y: target }}
        onLayout={start}
        contentContainerStyle={{ paddingVertical: around }}
      >
        {values.map((each, i) => (
          <Item key={each} value={each} i={i} y={y} {...colors} />
        ))}
      </Animated.ScrollView>
    </View>
  );
}

type ItemProps = Pick<WheelProps, 'value' | 'color' | 'chosenColor'> & { i: number; y: SharedValue<number> };

const AnimatedT = Animated.createAnimatedComponent(T);

/** One number of the wheel, tilted and dimmed by its distance from the middle. */
export const Item = memo(function Item({ value, i, y, color, chosenColor }: ItemProps) {
  const turned = useAnimatedStyle(() => {
    const rows = (y.value - i * ITEM_H) / ITEM_H;
    const away = Math.min(Math.abs(rows), 2.6);
    return {
      opacity: 1 - 0.34 * away,
      transform: [{ perspective: 600 }, { rotateX: `${clamp(24 * rows, -70, 70)}deg` }, { scale: 1 - 0.17 * Math.min(away, 2) }],
    };
  });
  const lit = useAnimatedStyle(() => ({
    color: interpolateColor(Math.abs(y.value / ITEM_H - i), [0.4, 0.7], [chosenColor, color]),
  }));
  return (
    <Animated.View style={[styles.item, turned]}>
      <AnimatedT style={[styles.number, lit]}>{value}</AnimatedT>
    </Animated.View>
  );
});

const styles = StyleSheet.create({
  item: { height: ITEM_H, alignItems: 'center', justifyContent: 'center' },
  number: { fontFamily: fonts.display, fontSize: 44, lineHeight: 52, fontVariant: ['tabular-nums'] },
});
