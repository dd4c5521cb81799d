import { clamp } from '@/kit/numbers/random';
import type { useTimers } from '@/kit/time/timers';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { RainEvent } from './world';

const SUN = [5, 7, 9];

const PLIPS = variants('pane-plip', 3);
const SQUEAKS = variants('glass-squeak', 2);
const SLIDES = variants('pane-slide', 2);
const PATS = variants('pane-pat', 2);
const ICE = variants('pane-ice', 2);
export const RAIN_SOUNDS = [...PLIPS, ...SLIDES, ...PATS, ...ICE, ...SQUEAKS, ...variants('harp', SUN), 'wind-gust', 'thud'];

/** Lets an event be heard and felt: small drops are high, and heavy ones are deep. */
export function answer(event: RainEvent, { play, note, feel }: Tell, after: ReturnType<typeof useTimers>['after']) {
  const loose = about(1);
  const either = (sounds: readonly string[], rate: number, volume: number) => play(another(sounds), { rate: rate * loose, volume });
  const deep = (size: number) => clamp(Math.sqrt(10 / size), 0.6, 1.7);
  switch (event.what) {
    case 'hold':
      play(another(PLIPS), { rate: 1.25 * deep(event.size) * loose, volume: 0.2 });
      return feel('selection');
    case 'drink':
      play(another(PLIPS), { rate: deep(event.size) * loose, volume: clamp(0.1 + event.size / 26, 0.14, 0.6) });
      return event.size > 6 && feel('soft');
    case 'run':
      return either(SLIDES, deep(event.size / 1.6), clamp(event.size / 50, 0.12, 0.5));
    case 'sill':
      either(PATS, deep(event.size / 1.6), clamp(event.size / 34, 0.15, 0.75));
      return event.led && feel('light');
    case 'wipe':
      return either(SQUEAKS, 0.8 + 0.3 * event.size, 0.05 + 0.16 * event.size);
    case 'ice':
      either(ICE, 0.9, 0.35);
      return feel('selection');
    case 'gust':
      return play('wind-gust', { rate: 0.85, volume: 0.4 });
    case 'paw':
      play('thud', { rate: 1.5, volume: 0.35 });
      return feel('medium');
    case 'down':
      return note('harp', SUN[0], { volume: 0.3 });
    case 'sun':
      for (const [n, index] of SUN.entries()) after(900 + 420 * n, () => note('harp', index, { volume: 0.4 }));
      return feel('success');
  }
}
