import { clamp } from '@/kit/numbers/random';
import { variants } from '../../shared/sounds/variants';
import type { useGame } from '../../shared/stage/useGame';
import type { PlaneEvent } from './world';

/** Warm air hums upwards: A C D E, over and over. */
const RISING = [6, 7, 8, 9];
export const PLANE_SOUNDS = [
  'rustle',
  'card-flip',
  'card-place',
  'swoosh',
  'whoosh',
  'cloth-lift',
  'thud',
  'chime',
  'pop-soft',
  ...variants('harp', RISING),
];

let lifts = 0;

/** Lets the paper and the air be heard and felt. */
export function answer(event: PlaneEvent, { play, note, feel }: Pick<ReturnType<typeof useGame>, 'play' | 'note' | 'feel'>) {
  const { what } = event;
  if (what === 'grip') {
    play('rustle', { rate: 1.35 + 0.2 * Math.random(), volume: 0.25 });
    feel('selection');
  }
  if (what === 'crease') {
    play('rustle', { rate: 1 + 0.15 * Math.random(), volume: 0.5 });
    play('card-place', { rate: 1.25, volume: 0.4 });
    feel('light');
  }
  if (what === 'folded') play('swoosh', { rate: 1.2, volume: 0.25 });
  if (what === 'throw') {
    play('swoosh', { rate: clamp(0.7 + 0.35 * event.pace, 0.9, 1.3), volume: clamp(0.3 * event.pace, 0.2, 0.5) });
    feel('medium');
  }
  if (what === 'lift') note('harp', RISING[lifts++ % RISING.length], { volume: 0.16 });
  if (what === 'stall') {
    play('cloth-lift', { rate: 1.5, volume: 0.3 });
    feel('soft');
  }
  if (what === 'touch') {
    play('card-place', { rate: 0.85 + 0.2 * Math.random(), volume: clamp(0.12 * event.hard, 0.2, 0.8) });
    feel(event.hard > 5 ? 'medium' : 'light');
  }
  if (what === 'arrive') play('whoosh', { rate: 1.3, volume: 0.16 });
  if (what === 'landed' && event.window) {
    play('chime', { volume: 0.5 });
    feel('success');
  }
  if (what === 'landed' && !event.window) play('pop-soft', { rate: event.finder === 'cat' ? 1.3 : 1, volume: 0.2 });
}
