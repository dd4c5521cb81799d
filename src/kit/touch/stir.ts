import { useIsFocused } from 'expo-router';
import { useEffect, useState } from 'react';
import type { ViewProps } from 'react-native';
import { onForegroundChange } from '@/platform/foreground';
import { letScreenRest } from '@/platform/keepAwake';

let lastAt = performance.now();
const listeners = new Set<() => void>();

/** Tells that somebody is there: a finger, a key, a screen reader's press, a letter typed. A phone's keyboard gives no touches. */
export function stir() {
  lastAt = performance.now();
  for (const listener of [...listeners]) listener();
}

onForegroundChange((state) => state === 'active' && stir()); // somebody has unlocked the phone

/** Calls back whenever somebody stirs; returns the way to stop. */
export function onStir(listener: () => void) {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
}

/** For a view around all that can be touched. A phone does not know the browser's words, and leaves them out. */
export const stirring = {
  onTouchStart: stir,
  onTouchMove: stir,
  onPointerDown: stir,
  onKeyDown: stir,
  onClick: stir,
  onClickCapture: stir,
} as ViewProps;

const LOOK_MS = 5000;

/** Lets the screen go dark once it is `over`, and nobody has stirred for so long. From then on no time is counted, until the next touch. */
export function useRestAfter(ms: number, over = true) {
  const waits = useIsFocused() && over;
  const [alone, setAlone] = useState(false);
  useEffect(() => {
    if (!waits) return;
    const since = performance.now();
    const timer = setInterval(() => setAlone(performance.now() - Math.max(since, lastAt) >= ms), LOOK_MS);
    const stop = onStir(() => setAlone(false));
    return () => {
      clearInterval(timer);
      stop();
      setAlone(false);
    };
  }, [waits, ms]);
  useEffect(() => (alone ? letScreenRest() : undefined), [alone]);
}

const MINUTE = 60_000;

/** The same for a practice: soon after its end, and later while it has not begun or stands still. */
export const useRestBetween = (status: string) => useRestAfter(status === 'done' ? MINUTE : 10 * MINUTE, status !== 'running');

/** So long after the last touch somebody may have fallen asleep. */
export const ASLEEP_MS = 45_000;

/** Whether what is `wanted` may shine now: at once if somebody is there, and else after the next touch. */
export function useOnceAwake(wanted: boolean) {
  const [awake, setAwake] = useState(false);
  useEffect(() => {
    if (!wanted) return;
    const wake = () => setAwake(true);
    if (performance.now() - lastAt < ASLEEP_MS) wake();
    const stop = onStir(wake);
    return () => {
      stop();
      setAwake(false);
    };
  }, [wanted]);
  return wanted && awake;
}
