import { useCallback, useMemo, useState } from 'react';
import { Easing, ReduceMotion, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnUI } from 'react-native-worklets';
import { useFrames } from '@/kit/canvas/scene';
import { blend, oscAt, type Pose, REST, SHORTEST_PERIOD } from './rig';

export type PoseClock = ReturnType<typeof usePoseClock>;

/** What the figure does, for the thread that draws it: it comes `from` a pose and swings between `a` and `b`. */
export function usePoseClock() {
  const from = useSharedValue(REST);
  const a = useSharedValue(REST);
  const b = useSharedValue(REST);
  const mix = useSharedValue(1);
  const clk = useSharedValue(0);
  const period = useSharedValue(5);
  /** The angle on circles, and the way round them. */
  const phase = useSharedValue(0);
  const dir = useSharedValue<1 | -1>(1);
  const [active, setActive] = useState(false);

  const tick = useCallback(
    (dt: number) => {
      'worklet';
      clk.value += dt;
      phase.value += ((dt * 2 * Math.PI) / Math.max(SHORTEST_PERIOD, period.value)) * dir.value;
    },
    [clk, phase, period, dir],
  );
  useFrames(tick, { paused: !active });

  return useMemo(() => {
    /** Leads the figure to other poses from wherever it is, also on its way. */
    const go = (nextA: Pose, nextB: Pose, nextPeriod: number, ms = 1300) =>
      scheduleOnUI(() => {
        'worklet';
        from.value = blend(from.value, a.value, b.value, oscAt(clk.value, period.value), mix.value);
        a.value = nextA;
        b.value = nextB;
        period.value = nextPeriod;
        mix.value = 0;
        mix.value = withTiming(1, { duration: ms, easing: Easing.inOut(Easing.cubic), reduceMotion: ReduceMotion.Never });
      });
    return { from, a, b, mix, clk, period, phase, dir, go, setActive };
  }, [from, a, b, mix, clk, period, phase, dir]);
}
