import { clamp } from '@/kit/numbers/random';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { CradleEvent } from './cradle';

const CLACKS = variants('cradle-clack', 4);
const SMACKS = variants('slime-smack', 3);
const SLIDES = variants('vacuum-chair', 2);
const PEEPS = variants('piper-peep', 2);
/** Each frame has a note of its own, against the recorded G: G, A, C, D, E, G, A. */
const NOTES = [1, 1.122, 1.335, 1.498, 1.682, 2, 2.245];
/** So loud each of them is: seven are a rain, not a hail. */
const far = (row: number) => 0.86 ** row;
/** Of the lamps, from left to right. */
const LAMPS = [0, 1, 2, 3, 5];
export const CRADLE_SOUNDS = [
  ...CLACKS,
  ...SMACKS,
  ...SLIDES,
  ...PEEPS,
  ...variants('chime', LAMPS),
  'slime-plop-0',
  'pin-clack-0',
  'lacquer-set-1',
  'steel-tock-0',
  'china-knock',
  'moth-wings',
];

/** Lets an event be heard and felt. */
export function answer(event: CradleEvent, { play, note, feel }: Tell) {
  const clack = (volume: number, rate: number) =>
    play(another(CLACKS), { volume: clamp(volume, 0, 1), rate: rate * (0.99 + 0.02 * Math.random()) });
  switch (event.what) {
    case 'clack': {
      const { row, hard } = event;
      clack(0.72 * hard ** 0.8 * far(row), NOTES[row]);
      if (row === 0 && hard > 0.2) feel(hard > 0.55 ? 'light' : 'selection');
      return;
    }
    case 'draw':
      return feel('selection');
    case 'stop':
      play('steel-tock-0', { volume: 0.25, rate: about(1.3) });
      return feel('soft');
    case 'strain':
      play('lacquer-set-1', { volume: 0.16, rate: about(0.8) });
      return feel('light');
    case 'another':
    case 'fewer':
      play(another(SLIDES), { volume: 0.4, rate: about(event.what === 'another' ? 0.9 : 1.1) });
      play('lacquer-set-1', { volume: 0.4, rate: 0.7 });
      return feel('medium');
    case 'meet':
      return feel('success');
    case 'sticks':
      play('pin-clack-0', { volume: 0.6, rate: about(1.2) });
      clack(0.4, 0.8 + 0.06 * event.held);
      return feel('medium');
    case 'blow':
      play(another(SMACKS), { volume: clamp(0.25 + 0.6 * event.hard, 0, 1), rate: about(0.72) });
      return feel('soft');
    case 'plop':
      play('slime-plop-0', { volume: 0.7, rate: 0.8 });
      return feel('medium');
    case 'runs':
      return clack(0.5 * event.hard * Math.exp(-event.far / 9), 1.1 - 0.006 * event.far);
    case 'home':
      clack(0.5, 1);
      return feel('medium');
    case 'glows':
      note('chime', LAMPS[event.ball], { volume: 0.4 });
      return feel('light');
    case 'alight':
      return play('moth-wings', { volume: 0.5 });
    case 'knock':
      play('china-knock', { volume: 0.3, rate: about(1.75) });
      return feel('selection');
    case 'beak':
      play('china-knock', { volume: 0.5, rate: 1.3 });
      play(PEEPS[0], { volume: 0.5, rate: 1.1 });
      return feel('success');
    case 'peep':
    case 'hop':
      return play(another(PEEPS), { volume: 0.32, rate: about(1.15) });
  }
}
