import { useEffect, useState } from 'react';
import { cancelAnimation, Easing, ReduceMotion, useSharedValue, withTiming } from 'react-native-reanimated';
import { haptics, playSound, useAmbient } from '@/kit';
import type { AffirmationsState } from './deck';

/** For each word, by speed. */
const PACE_MS = [480, 680, 920];
const REST_MS = 2600;
/** More than any card has words. */
const ALL_LIT = 999;

export type Read = Pick<AffirmationsState, 'speed' | 'ambient' | 'idx'> & {
  /** The top card, and how many words it has. */ id?: string;
  words: number;
};

/** Reads the top card out: its words light up in turn, it rests, and then it leaves for the next one. */
export function useAutoPlay({ speed, ambient, idx, id, words }: Read) {
  const [playing, setPlaying] = useState(false);
  /** Each change sends the top card off. */
  const [flyNonce, setFlyNonce] = useState(0);
  /** Grows when a card has been caught on its way out: it is read again. */
  const [again, setAgain] = useState(0);
  const reveal = useSharedValue(ALL_LIT);
  /** The words of the cards below wait in the same light as those of the top card begin. */
  const waiting = useSharedValue(ALL_LIT);
  useAmbient(playing && ambient ? 'singing-bowl-drone' : undefined, 0.3);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each step and each return begins anew, also with the same card
  useEffect(() => {
    const reading = playing && id !== undefined;
    waiting.value = reading ? 0 : ALL_LIT;
    reveal.value = reading ? 0 : ALL_LIT;
    if (!reading) return;
    const readMs = words * (PACE_MS[speed] ?? 680);
    // Reading is no ornament: it takes its time also for whoever wants little motion.
    reveal.value = withTiming(words, { duration: readMs, easing: Easing.linear, reduceMotion: ReduceMotion.Never });
    playSound('bell-soft', { volume: 0.25 });
    const timer = setTimeout(() => setFlyNonce((n) => n + 1), readMs + REST_MS);
    return () => {
      clearTimeout(timer);
      cancelAnimation(reveal);
    };
  }, [playing, id, idx, words, speed, again]);

  return {
    playing,
    flyNonce,
    reveal,
    waiting,
    toggle() {
      haptics.medium();
      playSound(playing ? 'select' : 'chime', { volume: 0.35 });
      setPlaying(!playing);
    },
    stop: () => setPlaying(false),
    next: () => setFlyNonce((n) => n + 1),
    readAgain: () => setAgain((n) => n + 1),
  };
}

export type AutoPlay = ReturnType<typeof useAutoPlay>;
