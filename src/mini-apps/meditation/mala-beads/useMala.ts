import { useEffect, useRef, useState } from 'react';
import { ReduceMotion, useSharedValue, withSpring, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { haptics, playNote, playSound, SPRING_SETTLE, usePersistentState } from '@/kit';
import { oneOf, within } from '@/kit/memory/likeness';
import { HURRIED_MS } from '@/kit/touch/gate';
import { STONE_IDS, type Stone } from './beads';
import { CLICKS, LENGTHS } from './data';
import { Puller } from './puller';

export type MalaState = {
  v: 1;
  stone: Stone;
  /** Beads of one round. */
  size: number;
  /** Beads counted in this round. */
  count: number;
  /** Of all time, as are `beads`. */
  rounds: number;
  beads: number;
};

const FIRST: MalaState = { v: 1, stone: 'wood', size: 108, count: 0, rounds: 0, beads: 0 };

const USABLE = { stone: oneOf(STONE_IDS), size: oneOf(LENGTHS), count: within(0, 108) };

export const useRecord = () => usePersistentState('mala-beads', FIRST, USABLE);

// Light that comes and goes is no motion: it takes its time for everybody.
const fade = (to: number, duration: number, onEnd?: (finished?: boolean) => void) =>
  withTiming(to, { duration, reduceMotion: ReduceMotion.Never }, onEnd);

/** The string in the user's hand. */
export function useMala() {
  const [{ stone, size, count }, save, ready] = useRecord();
  const [puller] = useState(() => new Puller());
  const [complete, setComplete] = useState(false);
  /** The bead at the focus point, with fractions while the string moves. */
  const pos = useSharedValue(0);
  const pulse = useSharedValue(1);
  const opacity = useSharedValue(1);

  // From then on the count belongs to the hand: taken from each save, it would make the string jump in a drag.
  const taken = useRef(false);
  useEffect(() => {
    if (!ready || taken.current) return;
    taken.current = true;
    puller.sync(count, size);
    pos.value = count;
  }, [ready, count, size, puller, pos]);

  const restedAt = useRef(-HURRIED_MS);
  const rest = () => {
    restedAt.current = performance.now();
    setComplete(false);
  };

  const settle = () => {
    pos.value = withSpring(puller.count, SPRING_SETTLE);
  };

  const counted = (n: number) => {
    if (n <= 0) return;
    const now = puller.count;
    const full = now >= puller.size;
    const { sound, volume, rate, haptic } = CLICKS[stone];
    const own = 0.93 + ((now * 13) % 15) / 100; // no two beads in a row sound alike
    playSound(sound, { volume, rate: own + rate });
    haptics[haptic]();
    if (puller.size === 108 && now % 27 === 0 && !full) playSound('chime-high', { volume: 0.25, rate: own });
    pulse.value = 0;
    pulse.value = fade(1, 700);
    save((s) => ({ ...s, count: now, beads: s.beads + n, rounds: s.rounds + (full ? 1 : 0) }));
    if (!full) return;
    playNote('bowl', 2, { volume: 0.8 });
    haptics.success();
    setComplete(true);
  };

  const resetCount = (size: number) => {
    puller.sync(0, size);
    pos.value = 0;
    save((s) => ({ ...s, count: 0, size }));
    opacity.value = fade(1, 500);
  };

  /** Begins a round of so many beads. */
  const turn = (size = puller.size) => {
    if (!ready) return;
    setComplete(false);
    playSound('swoosh', { volume: 0.35 });
    opacity.value = fade(0, 350, (finished) => {
      'worklet';
      if (finished) scheduleOnRN(resetCount, size);
    });
  };

  return {
    pos,
    pulse,
    opacity,
    complete,
    rest,
    turn,
    /** A tap: one bead on, or another round. */
    advance() {
      if (!ready) return;
      const n = puller.step();
      if (n === 0) {
        // The second tap of a hurried finger was meant for the sheet.
        if (performance.now() - restedAt.current > HURRIED_MS) turn();
        return;
      }
      settle();
      counted(n);
    },
    begin: () => puller.begin(pos.value),
    /** The finger has moved down by `dy` points since it came down. */
    drag(dy: number, spacing: number) {
      if (!ready) return;
      const { p, n } = puller.drag(dy, spacing);
      pos.value = p;
      counted(n);
    },
    release(vy: number) {
      if (!ready) return;
      const n = puller.release(vy);
      settle();
      counted(n);
    },
  };
}
export type Mala = ReturnType<typeof useMala>;
