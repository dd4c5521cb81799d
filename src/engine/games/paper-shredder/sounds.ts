import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { ShredderEvent } from './world';

const GRIPS = variants('paper-grip', 2);
const FALLS = variants('strips-fall', 2);
export const SHREDDER_SOUNDS = [...GRIPS, 'paper-slips', ...FALLS, 'motor-chokes', 'head-press', 'mouse-squeak', 'rustle', 'brush'];

/** Lets an event be heard and felt; the motor has a sound of its own. */
export function answer(event: ShredderEvent, { play, feel }: Tell) {
  switch (event.what) {
    case 'tapped':
      play('rustle', { rate: 1.2, volume: 0.3 });
      return feel('selection');
    case 'stroke':
      return play('brush', { rate: about(1.5), volume: 0.12 });
    case 'grip':
      play(another(GRIPS), { rate: about(1), volume: 0.8 });
      return feel('heavy');
    case 'free':
      play('paper-slips', { rate: about(1), volume: 0.6 });
      return feel('light');
    case 'runs':
      // it growls in the hand
      return feel(event.strain > 0.8 ? 'medium' : 'soft');
    case 'chokes':
    case 'spits':
      play('motor-chokes', { rate: about(1), volume: 0.8 });
      return feel('rigid');
    case 'askew':
      return feel('rigid');
    case 'coughs':
      play(another(GRIPS), { rate: 0.8, volume: 0.7 });
      return feel('heavy');
    case 'through':
      play(another(FALLS), { rate: about(1), volume: 0.7 });
      return feel('medium');
    case 'pressed':
      play('head-press', { volume: 0.9 });
      return feel('heavy');
    case 'new':
      return feel('soft');
    case 'mouse':
      if (event.does === 'peeks' || event.does === 'tugs') play('rustle', { rate: about(1.5), volume: 0.25 });
      if (event.does === 'leaves') play('mouse-squeak', { rate: about(1), volume: 0.3 });
  }
}
