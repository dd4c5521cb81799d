import { useCallback, useEffect, useState } from 'react';
import { ReduceMotion, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { EASE_OUT } from '@/kit';
import type { Activity } from '../mode/activity';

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
 *     const controls = useSinking(activity, playing, { afterMs: 6000, to: 0.06, sinkMs: 2500, riseMs: 350 });
 *     <SunkHeader controls={controls} />
 *     <Tap onPress={controls.poke} accessible={false} …>
 *       <Animated.View style={[controls.sunk, { pointerEvents: controls.up ? 'auto' : 'none' }]}>…</Animated.View>
 *     </Tap>
 *
 * `poke` brings them back. They stay up while `idle` is false.
 */
export function useSinking(activity: Activity, idle: boolean, { afterMs, to, sinkMs, riseMs }: Sinking) {
  const [shown, setShown] = useState(true);
  const poke = useCallback(() => setShown(true), []);

  useEffect(() => {
    if (!idle || !shown) return;
    const look = () => {
      const left = afterMs - activity.idleMs();
      if (left > 0) timer = setTimeout(look, left);
      else setShown(false);
    };
    let timer = setTimeout(look, afterMs);
    return () => clearTimeout(timer);
  }, [activity, idle, shown, afterMs]);

  const up = shown || !idle;
  const opacity = useSharedValue(1);
  useEffect(() => {
    const duration = shown ? riseMs : sinkMs;
    opacity.value = withTiming(up ? 1 : to, { duration, easing: EASE_OUT, reduceMotion: ReduceMotion.Never });
  }, [opacity, up, shown, to, sinkMs, riseMs]);
  return { up, poke, sunk: useAnimatedStyle(() => ({ opacity: opacity.value })) };
}
