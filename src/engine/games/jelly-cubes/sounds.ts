import { clamp } from '@/kit/numbers/random';
import type { useTimers } from '@/kit/time/timers';
import { another, variants } from '../../shared/sounds/variants';
import type { useGame } from '../../shared/stage/useGame';
import type { JellyEvent } from './cubes';

/** A clean leap plays a run upwards. */
const RUN = [0, 2, 4, 5, 7, 9, 11];
/** Each somersault of a leap is a step higher. */
const STEPS = [0, 1, 2, 4, 5, 7, 8, 9, 11, 12, 14];

const SLAPS = variants('jelly-slap', 2);
export const JELLY_SOUNDS = [...SLAPS, 'jelly-boing', 'squish', 'pop-soft', 'win', ...variants('kalimba', STEPS)];

/** Lets an event be heard and felt: the larger the cube, the deeper, and the harder it lands, the louder. */
export function answer(
  event: JellyEvent,
  { play, note, feel }: Pick<ReturnType<typeof useGame>, 'play' | 'note' | 'feel'>,
  after: ReturnType<typeof useTimers>['after'],
) {
  const deep = (half: number) => clamp((40 / half) ** 0.5, 0.6, 1.8);
  switch (event.what) {
    case 'poke':
      play('squish', { rate: deep(event.half) * (0.95 + 0.1 * Math.random()), volume: 0.5 });
      return feel('soft');
    case 'let-go':
      if (event.depth > 0.08) play('jelly-boing', { rate: 1.1 * deep(event.half), volume: clamp(1.6 * event.depth, 0.15, 0.8) });
      return feel(event.depth > 0.3 ? 'medium' : 'selection');
    case 'slap': {
      const weight = clamp(event.speed / 900, 0.08, 1) * clamp(0.35 + event.half / 80, 0.4, 1);
      play(another(SLAPS), { rate: deep(event.half) * (0.96 + 0.08 * Math.random()), volume: weight });
      if (weight > 0.3) feel(event.half > 45 ? 'medium' : 'light');
      return;
    }
    case 'hop':
      return play('pop-soft', { rate: deep(event.half), volume: 0.3 });
    case 'turn':
      note('kalimba', STEPS[Math.min(event.nth, STEPS.length) - 1], { volume: 0.4 });
      return feel('selection');
    case 'knock':
      play('jelly-slap-0', { rate: 0.7, volume: 0.25 });
      return feel('light');
    case 'landed':
      if (event.clean) for (const [at, index] of RUN.entries()) after(110 * at, () => note('kalimba', index, { volume: 0.4 }));
      else if (event.turns > event.before) play('win', { volume: 0.35 });
      return feel(event.clean || event.turns > event.before ? 'success' : 'selection');
  }
}
