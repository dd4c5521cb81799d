import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Easing, ReduceMotion, useSharedValue, withTiming } from 'react-native-reanimated';
import { formatTime, Icon, radius, space, T, useInterval } from '@/kit';
import { callAt } from '@/kit/sound/audioClock';
import { endBedsAt } from '@/kit/sound/sound';
import { type Activity, IDLE_MS } from './activity';
import { warm } from './Curtain';

const LAST_MINUTE = 60_000;

type SleepLayerProps = {
  darkness: Darkness;
  activity: Activity;
  /** 0 is off. */
  timerMin: number;
  autoDim: boolean;
  asleep: boolean;
  onSleep: () => void;
};

/** Dims a sleep scene, counts down, and tells when it shall sleep. */
export function SleepLayer({ darkness, activity, timerMin, autoDim, asleep, onSleep }: SleepLayerProps) {
  const [start] = useState(Date.now);
  const [now, setNow] = useState(start);
  const { dim } = darkness;
  const endsAt = timerMin > 0 ? start + timerMin * 60_000 : undefined;

  useEffect(() => {
    if (asleep) return;
    const brighten = () => dim(0, 450);
    brighten();
    return activity.listen(brighten);
  }, [asleep, activity, dim]);

  useInterval(() => {
    if (asleep) return dim(1, 2000);
    const time = Date.now();
    const left = endsAt === undefined ? Number.POSITIVE_INFINITY : endsAt - time;
    if (endsAt !== undefined) setNow(time);
    if (left < LAST_MINUTE) dim(0.3 + 0.55 * (1 - Math.max(0, left) / LAST_MINUTE), 1000);
    else if (autoDim && activity.idleMs() > IDLE_MS) dim(0.58, 5000);
  }, 1000);

  // By the audio clock, for the script's timers stand still while the phone is locked.
  useEffect(() => {
    if (endsAt === undefined) return;
    const keepBeds = endBedsAt(endsAt);
    const stayAwake = callAt(endsAt, onSleep);
    return () => {
      stayAwake();
      keepBeds();
    };
  }, [endsAt, onSleep]);

  return endsAt !== undefined && !asleep && <TimeLeft ms={endsAt - now} />;
}

export type Darkness = ReturnType<typeof useDarkness>;

/** How dark the scene is, from 0 to 1, and the way to another darkness. */
export function useDarkness() {
  const amount = useSharedValue(0);
  const target = useRef(0);
  const dim = useCallback(
    (to: number, ms: number) => {
      if (Math.abs(target.current - to) < 0.01) return;
      target.current = to;
      amount.value = withTiming(to, { duration: ms, easing: Easing.inOut(Easing.quad), reduceMotion: ReduceMotion.Never });
    },
    [amount],
  );
  return useMemo(() => ({ amount, dim }), [amount, dim]);
}

function TimeLeft({ ms }: { ms: number }) {
  const time = formatTime(ms);
  return (
    <View accessible accessibilityRole="timer" accessibilityLabel={`Sleep timer ${time} left`} style={styles.pill}>
      <Icon name="moon-waning-crescent" size={14} color={warm(0.6)} />
      <T variant="mono" size={12} color={warm(0.7)} style={styles.time}>
        {time}
      </T>
    </View>
  );
}

const styles = StyleSheet.create({
  pill: {
    position: 'absolute',
    left: space.md,
    bottom: space.md,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: space.md,
    paddingVertical: space.xs,
    borderRadius: radius.pill,
    backgroundColor: 'rgba(4,6,14,0.82)', // no words of a story between its figures
    pointerEvents: 'none',
  },
  time: { fontVariant: ['tabular-nums'] },
});
