import { useCallback, useEffect, useState } from 'react';
import { ReduceMotion, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { EASE_OUT } from '@/kit';

type Sinking = {
  /** Milliseconds without a touch. */
  afterMs: number;
  /** The opacity that is left. */
  to: number;
  sinkMs: number;
  riseMs: number;
};

/**
 * Controls that sink into the dark when nobody touches the screen, and then take no touches:
 *
 *     const { up, poke, sunk } = useSinking(playing, { afterMs: 6000, to: 0.06, sinkMs: 2500, riseMs: 350 });
 *     <Tap onPress={poke} accessible={false} …>
 *       <Animated.View style={[sunk, { pointerEvents: up ? 'auto' : 'none' }]}>…</Animated.View>
 *     </Tap>
 *
 * Whatever answers a touch calls `poke`. They stay up while `idle` is false.
 */
export function useSinking(idle: boolean, { afterMs, to, sinkMs, riseMs }: Sinking) {
  const [{ shown, pokes }, setState] = useState({ shown: true, pokes: 0 });
  const poke = useCallback(() => setState(({ pokes }) => ({ shown: true, pokes: pokes + 1 })), []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each poke begins the wait anew
  useEffect(() => {
    if (!idle) return;
    const timer = setTimeout(() => setState((now) => ({ ...now, shown: false })), afterMs);
    return () => clearTimeout(timer);
  }, [idle, pokes, afterMs]);

  const up = shown || !idle;
  const opacity = useSharedValue(1);
  useEffect(() => {
    const duration = shown ? riseMs : sinkMs;
    opacity.value = withTiming(up ? 1 : to, { duration, easing: EASE_OUT, reduceMotion: ReduceMotion.Never });
  }, [opacity, up, shown, to, sinkMs, riseMs]);
  return { up, poke, sunk: useAnimatedStyle(() => ({ opacity: opacity.value })) };
}
