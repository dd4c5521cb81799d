import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { Easing, ReduceMotion, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { fadeIn, fadeOut, formatTime, Icon, radius, space, T, Tap, useInterval } from '@/kit';
import { alpha } from '@/kit/numbers/colour';
import { callAt } from '@/kit/sound/audioClock';
import { endBedsAt } from '@/kit/sound/sound';
import type { Activity } from './activity';

const IDLE_MS = 45_000;
const LAST_MINUTE = 60_000;

type SleepLayerProps = {
  darkness: Darkness;
  activity: Activity;
  /** 0 is off. */
  timerMin: number;
  autoDim: boolean;
  asleep: boolean;
  onSleep: () => void;
  onWake: () => void;
};

/** Lies over a sleep scene: dims it, counts down, and lets the curtain fall. */
export function SleepLayer({ darkness, activity, timerMin, autoDim, asleep, onSleep, onWake }: SleepLayerProps) {
  const [start] = useState(Date.now);
  const [now, setNow] = useState(start);
  const { amount, dim } = darkness;
  const endsAt = timerMin > 0 ? start + timerMin * 60_000 : undefined;

  useEffect(() => {
    const brighten = () => dim(0, 450);
    brighten();
    activity.listen(brighten);
    return () => activity.listen();
  }, [activity, dim]);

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

  const shade = useAnimatedStyle(() => ({ opacity: amount.value }));
  return (
    <View style={styles.layer}>
      <Animated.View style={[styles.shade, shade]} />
      {endsAt !== undefined && !asleep && <TimeLeft ms={endsAt - now} />}
      {asleep && <Curtain onWake={onWake} />}
    </View>
  );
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

function Curtain({ onWake }: { onWake: () => void }) {
  return (
    <Animated.View entering={fadeIn(2600)} exiting={fadeOut()} style={styles.curtain}>
      <Tap scaleTo={1} onPress={onWake} accessibilityRole="button" accessibilityLabel="Wake the scene" style={styles.wake}>
        <Icon name="moon-waning-crescent" size={34} color={warm(0.28)} />
        <T variant="title" color={warm(0.32)}>
          Sleep well
        </T>
        <T variant="caption" color={warm(0.22)}>
          Tap to wake the scene
        </T>
      </Tap>
    </Animated.View>
  );
}

/** What the frame shows while the scene sleeps, so that no stripes of night sky glow around the curtain: `background={asleep ? CURTAIN : NIGHT}`. */
export const CURTAIN = '#030306';

/** A white that wakes nobody. */
const warm = (opacity: number) => `rgba(255,236,210,${opacity})`;

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' },
  shade: { ...StyleSheet.absoluteFill, backgroundColor: '#000000', pointerEvents: 'none' },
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
  curtain: { ...StyleSheet.absoluteFill, backgroundColor: alpha(CURTAIN, 0.96) },
  wake: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: space.sm },
});
