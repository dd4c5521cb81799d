import type { Tell } from '../../shared/stage/useGame';
import { about } from '../../shared/stage/variants';
import type { ShredderEvent } from './world';

export const SHREDDER_SOUNDS = [
  'paper-grip-0',
  'paper-grip-1',
  'paper-slips',
  'strips-fall-0',
  'strips-fall-1',
  'motor-chokes',
  'head-press',
  'mouse-squeak',
  'rustle',
  'brush',
];

let turn = 0;
const oneOf = (list: readonly string[]) => list[++turn % list.length];

/** Lets an event be heard and felt; the motor has a sound of its own. */
export function answer(event: ShredderEvent, { play, feel }: Tell) {
  switch (event.what) {
    case 'tapped':
      play('rustle', { rate: 1.2, volume: 0.3 });
      return feel('selection');
    case 'stroke':
      return play('brush', { rate: about(1.5), volume: 0.12 });
    case 'grip':
      play(oneOf(['paper-grip-0', 'paper-grip-1']), { rate: about(1), volume: 0.8 });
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
      play(oneOf(['paper-grip-0', 'paper-grip-1']), { rate: 0.8, volume: 0.7 });
      return feel('heavy');
    case 'through':
      play(oneOf(['strips-fall-0', 'strips-fall-1']), { rate: about(1), volume: 0.7 });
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
