import type { PlayArea } from '@/kit/frame/area';
import { smoothstep } from '@/kit/numbers/random';

/** What they do once all have flown: stray about, turn like a button, go one behind the other, sing in turn, or breathe as one flower. */
export type Dance = 'stray' | 'turn' | 'file' | 'choir' | 'breathe';

/** Who can't be told apart by sight says once more what it has said. */
export const SINGS: readonly Dance[] = ['choir', 'breathe'];
const EACH = 1.9;

/** Whose turn it is, counted on; below 0 they are still taking their places. */
export const singerAt = (flown: number) => {
  'worklet';
  return Math.floor((flown - 3.4) / EACH);
};

/** Where the nth of so many wants to be, seconds after the last one sat down. */
export function dancerAt(dance: Dance, flown: number, n: number, count: number, { width, height }: PlayArea): [x: number, y: number] {
  'worklet';
  const share = (n * 2 * Math.PI) / count;
  const middle = 0.56 * height;
  const wide = Math.min(width, 0.62 * height);
  if (dance === 'turn') {
    // Two rings turn against one another, as rim and holes of a button.
    const rim = n % 2;
    const turn = share + (rim ? 0.5 : -0.6) * flown;
    const reach = wide * (rim ? 0.36 : 0.16);
    return [width / 2 + reach * Math.cos(turn), middle + reach * Math.sin(turn)];
  }
  if (dance === 'file') {
    const t = 0.42 * flown - 0.3 * n;
    return [width / 2 + 0.31 * wide * Math.sin(t), middle + 0.34 * wide * Math.sin(2 * t)];
  }
  if (dance === 'choir') {
    // They stand in a bow; whose turn it is comes to the front.
    const [turn, along] = [singerAt(flown), count > 1 ? n / (count - 1) - 0.5 : 0];
    const since = (flown - 3.4) / EACH - turn;
    const front = turn >= 0 && turn % count === n ? smoothstep(0, 0.2, since) * (1 - smoothstep(0.7, 1, since)) : 0;
    return [
      width / 2 + wide * 0.72 * along * (1 - 0.75 * front),
      middle - wide * (0.16 * Math.cos(Math.PI * along) + 0.05) + 0.4 * wide * front,
    ];
  }
  if (dance === 'breathe') {
    const open = 0.24 + 0.12 * Math.sin((flown * 2 * Math.PI) / (2 * EACH));
    return [width / 2 + wide * open * Math.cos(share + 0.12 * flown), middle + wide * open * Math.sin(share + 0.12 * flown)];
  }
  const t = 0.52 * flown + share;
  const reach = 0.72 + 0.28 * Math.sin(0.9 * t + n);
  return [width * (0.5 + 0.4 * reach * Math.cos(t)), height * (0.54 + 0.25 * reach * Math.sin(t * (n % 2 ? 1 : 1.3) + n))];
}
