import { clamp } from '@/kit/numbers/random';
import { another, variants } from '../../shared/sounds/variants';
import type { useGame } from '../../shared/stage/useGame';
import type { WrapEvent } from './sim';

/** A quick stroke needs them all: each is heard again only after a moment. */
const SNAPS = variants('film-snap', 6);

export const WRAP_SOUNDS = [...SNAPS, 'thud', 'squish', 'tick', 'rustle', 'bell-soft', 'swoosh'];

/** How wide a bubble of the usual sheet is, in sheets. */
const USUAL = 0.058;

/** Lets an event be heard and felt. The more air, the deeper and louder. */
export function answer(event: WrapEvent, { play, feel }: Pick<ReturnType<typeof useGame>, 'play' | 'feel'>) {
  if (event.what === 'pop') {
    const width = (event.size / USUAL) * Math.cbrt(event.air);
    play(another(SNAPS), { rate: clamp(width ** -0.7, 0.4, 1.5), volume: clamp(0.4 + 0.2 * width, 0.25, 1) });
    if (width > 1.7) play('thud', { rate: clamp(2.4 / width, 0.7, 1.4), volume: clamp(0.25 * (width - 1), 0, 0.9) });
    feel(width > 2 ? 'heavy' : width > 1.3 ? 'rigid' : 'medium');
  }
  if (event.what === 'seep') play('squish', { rate: clamp(1.5 / Math.cbrt(event.air), 0.6, 1.5), volume: 0.22 });
  if (event.what === 'swell') feel('soft');
  if (event.what === 'crackle') {
    play('squish', { rate: 1.5, volume: 0.12 });
    feel('soft');
  }
  if (event.what === 'flutter') play('rustle', { rate: 2, volume: 0.07 });
  if (event.what === 'slit') {
    play('tick', { rate: 1.3, volume: 0.35 });
    feel('selection');
  }
  if (event.what === 'flat') {
    play('bell-soft', { volume: 0.35 });
    feel('success');
  }
  if (event.what === 'torn') {
    play('rustle', { volume: 0.7 });
    play('swoosh', { rate: 0.8, volume: 0.35 });
    feel('rigid');
  }
}
