import { clamp, fract } from '@/kit/numbers/random';
import { type BreathPlan, easeSine } from './plan';

/** The level of the breath at a place of its cycle, as the clock will show it. After 1 comes the next cycle, before 0 the last. */
export function fillAt({ phases, total }: BreathPlan, u: number) {
  'worklet';
  if (phases.length === 0 || total <= 0) return 0;
  const t = fract(u) * total;
  let i = 0;
  while (i < phases.length - 1 && t >= phases[i].start + phases[i].dur) i++;
  const { from, to, start, dur } = phases[i];
  return from + (to - from) * easeSine(clamp((t - start) / dur, 0, 1));
}
