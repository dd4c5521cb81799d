import { clamp, lerp } from '@/kit/numbers/random';
import { seenFrom } from './looks';
import type { Night } from './night';

/** Sunflowers, in steps of the place: right, away from us, and how high. */
export const STEMS = [
  [0.34, 6.9, 1.75],
  [1.22, 7.2, 1.95],
  [2.12, 6.9, 1.8],
  [0.78, 5.6, 1.55],
  [1.7, 5.7, 1.72],
  [0.42, 4.5, 1.2],
  [1.22, 4.4, 1.36],
] as const;

/** Their heads, in points, from the furthest to the nearest; `size`: of their picture. */
export const HEADS = STEMS.map(([right, away, high]) => {
  const { x, y, size } = seenFrom(right, high, away);
  return { x, y, size: (1.15 * size) / 128 };
});
export const COCK = { x: seenFrom(-1.28, 0, 5.4).x, y: 407, size: 0.78 };

/** A sun comes up so low, stands so high by day, and is in no hurry. From a share of its way on it needs nobody. */
export const [LOW, DAY] = [478, 220];
const [RISES, SETS, ALONE] = [0.24, 0.3, 0.4];
/** Whoever begins below here begins at the edge of the earth. */
const EDGE = 388;

/** Whoever leads a light up from the edge of the earth is taken for the sun, which comes after it. Says when it is day. */
export function stepSun(night: Night, dt: number) {
  'worklet';
  const { torch, gone, own } = night;
  if (gone === 1) return false;
  if (torch.id < 0) night.counted = 0;
  else if (torch.y > EDGE) night.counted = 1;
  const led = night.counted === 1;
  const to = gone >= ALONE ? 1 : led ? clamp((LOW - torch.y) / (LOW - DAY), 0, 1) : 0;
  night.gone = to > gone ? Math.min(to, gone + RISES * dt) : Math.max(to, gone - SETS * dt);
  night.comes = night.gone;
  if (night.gone === 0) own.length = 0;
  else {
    const x = own[0] ?? torch.x;
    own[0] = led ? x + (torch.x - x) * (1 - Math.exp(-4 * dt)) : x;
    own[1] = lerp(LOW, DAY, night.gone);
    own[2] = 0;
  }
  if (gone < 0.3 && night.gone >= 0.3) night.events.push({ what: 'stirs' });
  if (night.gone < 1) return false;
  night.counted = 0;
  return true;
}
