import { clamp } from '@/kit/numbers/random';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { BallEvent } from './foam';

const SQUASHES = variants('foam-squash', 3);
const SIGHS = variants('ball-sigh', 2);
const RUBS = variants('foam-rub', 2);
const HICS = variants('ball-hic', 3);
export const BALL_SOUNDS = [
  ...SQUASHES,
  ...SIGHS,
  ...HICS,
  ...RUBS,
  'ball-yawn',
  'ball-mumble',
  'ball-knot',
  'moth-wings',
  'thud',
  'breath-in',
  'breath-out',
];

/** How far a finger moves in the foam until that is heard. */
const KNEADED = 46;

let kneaded = 0;

/** Lets an event be heard and felt: what is pressed harder gives off more air, and who is tired speaks lower. */
export function answer(event: BallEvent, heat: number, { play, feel }: Tell) {
  const tired = 0.86 + 0.2 * heat;
  switch (event.what) {
    case 'touched':
      play(another(SQUASHES), { rate: about(1.12 - 0.06 * event.fingers), volume: clamp(0.4 + 0.1 * event.fingers, 0.4, 0.9) });
      return feel('soft');
    case 'kneads':
      kneaded += event.way;
      if (kneaded < KNEADED) return;
      kneaded = 0;
      play(another(SQUASHES), { rate: about(clamp(0.9 + event.way / 40, 0.9, 1.5)), volume: clamp(event.way / 30, 0.15, 0.6) });
      return feel('selection');
    case 'sighs':
      play(another(SIGHS), { rate: about(tired), volume: clamp(0.2 + 0.6 * event.deep, 0.2, 0.8) });
      return feel('soft');
    case 'steams':
      // heat leaves him with a rustle, the cooler he is the lower
      return play(another(RUBS), { rate: about(0.5 + 0.35 * heat), volume: 0.07 + 0.07 * heat });
    case 'rocks':
      play(another(RUBS), { rate: about(event.slow ? 0.55 : 1.2), volume: event.slow ? 0.3 : 0.5 });
      return feel(event.slow ? 'soft' : 'light');
    case 'yawns':
      return play('ball-yawn', { rate: about(tired), volume: 0.55 });
    case 'hic':
      play(another(HICS), { rate: about(event.held ? 0.82 : 1.05), volume: event.held ? 0.35 : 0.75 });
      return feel(event.held ? 'soft' : 'medium');
    case 'lands':
      play('thud', { rate: about(1.35), volume: 0.4 * event.hard });
      return feel('light');
    case 'startled':
      play(HICS[0], { rate: 1.5, volume: 0.6 });
      return feel('rigid');
    case 'slips':
      play('ball-knot', { rate: about(1.4), volume: 0.5 });
      return feel('light');
    case 'cools':
      play(another(RUBS), { rate: about(0.7 + 0.5 * heat), volume: 0.55 });
      play(another(SIGHS), { rate: about(1.15 * tired), volume: 0.35 });
      return feel('medium');
    case 'loosened':
      play('ball-knot', { rate: 0.8, volume: 0.8 });
      play(another(SIGHS), { rate: about(1.05 * tired), volume: 0.6 });
      return feel('medium');
    case 'breathes':
      return play(event.in ? 'breath-in' : 'breath-out', { rate: about(1.25), volume: 0.07 });
    case 'mumbles':
      play('ball-mumble', { rate: about(0.95), volume: 0.5 });
      return feel('soft');
    case 'moth':
      return play('moth-wings', { volume: 0.25 });
    case 'sleeps':
      return feel('success');
    case 'wakes':
      return play('ball-yawn', { rate: 1.08, volume: 0.6 });
  }
}
