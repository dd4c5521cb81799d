import { useEffect, useMemo } from 'react';
import { playSound } from '@/kit';

const GAP_MS = 2600;

/** The closing bell, once or several times, each softer than the last. */
export class Strikes {
  private pending: ReturnType<typeof setTimeout>[] = [];

  play(bell: string, count: number) {
    this.clear();
    playSound(bell, { volume: 0.8 });
    for (let i = 1; i < count; i++) {
      this.pending.push(setTimeout(() => playSound(bell, { volume: 0.8 - 0.12 * i, rate: 1 - 0.02 * i }), i * GAP_MS));
    }
  }

  /** Calls off those still to come. */
  clear() {
    for (const strike of this.pending) clearTimeout(strike);
    this.pending = [];
  }
}

export function useStrikes() {
  const strikes = useMemo(() => new Strikes(), []);
  useEffect(() => () => strikes.clear(), [strikes]);
  return strikes;
}
