import { useEffect, useRef, useState } from 'react';
import { haptics, playNote, playSound, usePersistentState, useStats } from '@/kit';
import { isShare, offeredBy, within } from '@/kit/memory/likeness';
import { useTimers } from '@/kit/time/timers';
import type { Activity } from '../mode/activity';
import { type GOALS, LULLABY, NIGHT_SOUNDS, PACES } from './data';
import { GOLDEN, type MeadowEvent } from './sim';

type Saved = {
  v: 1;
  total: number;
  /** The most sheep of one night. */
  best: number;
  pace: (typeof PACES)[number]['value'];
  /** 0 is endless. */
  goal: (typeof GOALS)[number]['value'];
  notes: boolean;
  ambient: (typeof NIGHT_SOUNDS)[number]['value'];
  vol: number;
};

const FIRST: Saved = { v: 1, total: 0, best: 0, pace: 'slow', goal: 0, notes: true, ambient: 'night-crickets', vol: 0.5 };

const USABLE = {
  pace: offeredBy(PACES),
  goal: within(0, 1000),
  ambient: offeredBy(NIGHT_SOUNDS),
  vol: isShare,
};

export const useSaved = () => usePersistentState('counting-sheep', FIRST, USABLE);

/** One night of counting. `kind` is that of the last sheep. Once the goal is `reached` no sheep comes by itself, until that is `told`. */
export type Night = {
  id: number;
  startedAt: number;
  count: number;
  kind?: number;
  reached?: { count: number; ms: number };
  told?: boolean;
};

const begin = (id: number): Night => ({ id, startedAt: performance.now(), count: 0 });

/** Counts what happens in the meadow, and lets it be heard. */
export function useNight(activity: Activity) {
  const [{ goal, notes }, save] = useSaved();
  const [night, setNight] = useState(() => begin(0));
  const timers = useTimers();
  const keepQuiet = useRef(() => {});
  useEffect(() => () => keepQuiet.current(), []);

  const count = (kind: number, n: number) => {
    setNight((now) => ({ ...now, count: n, kind }));
    save((s) => ({ ...s, total: s.total + 1, best: Math.max(s.best, n) }));
    if (notes) playNote('harp', LULLABY[(n - 1) % LULLABY.length], { volume: 0.32 });
    haptics.soft();
    if (kind === GOLDEN) {
      playSound('sparkle', { volume: 0.4 });
      haptics.success();
    }
    const chime = () => n % 10 === 0 && playSound('chime-high', { volume: 0.22 });
    if (n !== goal) return chime();
    useStats.getState().submitBest('counting-sheep', n);
    setNight((now) => ({ ...now, reached: { count: n, ms: performance.now() - now.startedAt } }));
    // Who has fallen asleep over the counting is not told.
    keepQuiet.current = activity.whenAwake(() => {
      chime();
      timers.after(1600, () => setNight((now) => ({ ...now, told: true })));
    });
  };

  return {
    night,
    onEvent(event: MeadowEvent) {
      if (event.what === 'hop') playSound('swoosh', { volume: 0.12, rate: 0.85 + 0.2 * Math.random() });
      else if (event.night === night.id) count(event.kind, event.count);
    },
    keepCounting: () => setNight((now) => ({ ...now, reached: undefined, told: false })),
    beginAnew() {
      timers.clear();
      keepQuiet.current();
      setNight(({ id }) => begin(id + 1));
    },
  };
}
