import { clamp } from '@/kit/numbers/random';
import { variants } from '../../shared/sounds/variants';
import type { useGame } from '../../shared/stage/useGame';
import { GROWS_AT } from './rules';
import type { StackEvent } from './world';

/** Exact ones climb a scale without a wrong note: C D E G A C D, and the last one stays high. */
const SCALE = [0, 1, 2, 4, 5, 7, 8];
/** A falling town tower's greeting, from the lowest plot to the highest. */
const GREETING = [3, 4, 5, 6];

export const STACK_SOUNDS = [
  'stone-place',
  'crack',
  'thud',
  'rustle',
  'bell-soft',
  'tick',
  'swoosh',
  'sparkle',
  ...variants('kalimba', SCALE),
  ...variants('chime', GREETING),
];

type Tell = Pick<ReturnType<typeof useGame>, 'play' | 'note' | 'feel'> & {
  /** Whether somebody plays by ear. */
  byEar: boolean;
};

/** Lets the tower be heard and felt. Small slabs are higher, and what lands far below is faint. */
export function answer(event: StackEvent, { play, note, feel, byEar }: Tell) {
  if (event.what === 'knock') {
    play('stone-place', { rate: clamp(0.8 * event.size ** -0.45, 0.7, 1.7), volume: 0.75 });
    feel(event.size > 0.5 ? 'medium' : 'light');
  }
  if (event.what === 'break')
    play('crack', { rate: clamp(0.75 * event.size ** -0.3, 0.7, 1.8), volume: clamp(0.2 + 0.6 * event.size, 0.2, 0.6) });
  if (event.what === 'exact') {
    const step = Math.min(event.streak, SCALE.length) - 1;
    note('kalimba', SCALE[step], { volume: 0.7 });
    if (event.streak >= GROWS_AT) note('kalimba', SCALE[step - 3], { volume: 0.45 });
    if (event.grown) play('sparkle', { volume: 0.3 });
    feel(event.grown ? 'success' : 'rigid');
  }
  if (event.what === 'thud') {
    const far = 1 / (1 + event.height / 28);
    play('thud', { rate: clamp(0.95 - 0.35 * event.size, 0.5, 1.1), volume: clamp((0.3 + 0.7 * event.size) * far, 0.07, 0.9) });
    if (event.height < 12) feel('soft');
  }
  if (event.what === 'moved') {
    note('chime', GREETING[3], { volume: 0.4 });
    feel('soft');
  }
  if (event.what === 'pass') note('chime', GREETING[event.tower % GREETING.length], { volume: 0.35 });
  if (event.what === 'lost') play('swoosh', { rate: 0.75, volume: 0.25 });
  if (event.what === 'flag') {
    play('rustle', { rate: 0.8, volume: 0.4 });
    play('bell-soft', { volume: 0.35 });
    feel('success');
  }
  if (event.what === 'begin') play('swoosh', { rate: 1.1, volume: 0.2 });
  if (event.what === 'tick' && byEar) play('tick', { volume: 0.5 });
}
