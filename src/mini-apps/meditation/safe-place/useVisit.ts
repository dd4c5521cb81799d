/*
 * Runs a visit from its beginning to its end and keeps the settings and totals in storage. begin
 * sets the visit and its countdown going. It ends when the countdown runs out or through leave,
 * and both go through `end`, which adds up the totals and hands over a result. The ambient sound
 * and the hiding of the controls follow from the state.
 */
import { useEffect, useState } from 'react';
import { playSound, useAmbient, useCountdown, usePersistentState, useSounds } from '@/kit';
import { within } from '@/kit/memory/likeness';
import { moodFor } from './moods';
import { titleOf } from './scenes';
import { COUNTED_MS } from './visit';

type SafePlaceState = {
  v: 1;
  scene: string;
  minutes: number;
  guidance: boolean;
  particles: boolean;
  sound: boolean;
  visits: number;
  totalSec: number;
};

const FIRST: SafePlaceState = {
  v: 1,
  scene: 'lake-dawn',
  minutes: 5,
  guidance: true,
  particles: true,
  sound: true,
  visits: 0,
  totalSec: 0,
};

/**
 * A stored scene must still have a title, as scenes can go.
 */
const USABLE = { scene: (id: unknown) => titleOf(String(id)) !== undefined, minutes: within(1, 60) };

export const useSafePlace = () => usePersistentState('safe-place', FIRST, USABLE);

/** Somebody's stay at a place, and how long it lasts or has lasted. */
export type SafePlaceVisit = { scene: string; ms: number };

const SOUNDS = ['bowl-strike', 'bell-soft'];
const CONTROLS_MS = 4500;

export function useVisit() {
  const [{ minutes, sound }, save] = useSafePlace();
  const [visit, setVisit] = useState<SafePlaceVisit>();
  const [finished, setFinished] = useState<SafePlaceVisit>();
  const [controls, setControls] = useState(true);
  useSounds(SOUNDS);
  useAmbient(visit && sound ? moodFor(visit.scene).ambient : null, 0.4);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each visit begins with its controls, for their full time
  useEffect(() => {
    if (!controls) return;
    const timer = setTimeout(() => setControls(false), CONTROLS_MS);
    return () => clearTimeout(timer);
  }, [controls, visit]);

  const end = (ms: number) => {
    if (!visit) return;
    setVisit(undefined);
    // A visit this short closes quietly, with no sound, count or result.
    if (ms < COUNTED_MS) return;
    playSound('bowl-strike', { volume: 0.7 });
    save((now) => ({ ...now, visits: now.visits + 1, totalSec: now.totalSec + ms / 1000 }));
    setFinished({ scene: visit.scene, ms });
  };
  const total = visit?.ms ?? 0;
  const { left, running, start, pause, reset } = useCountdown(total, () => end(total));

  return {
    visit,
    finished,
    controls,
    running,
    left,
    elapsed: total - left,
    begin(scene: string) {
      save((now) => ({ ...now, scene }));
      // The length is fixed here, so changing the setting later leaves this visit alone.
      setVisit({ scene, ms: minutes * 60_000 });
      setControls(true);
      setFinished(undefined);
      playSound('bell-soft', { volume: 0.6 });
      reset(true);
    },
    leave() {
      // Time spent, not time left: 5 minutes with 3 to go count as 2.
      end(total - left);
      reset();
    },
    pause,
    resume: start,
    toggleControls: () => setControls((shown) => !shown),
    closeResult: () => setFinished(undefined),
  };
}

export type Visiting = ReturnType<typeof useVisit>;
