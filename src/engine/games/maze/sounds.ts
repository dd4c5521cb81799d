import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { MazeEvent } from './sim';

const STEPS = variants('dust-foot', 3);
const LEAVES = variants('grass-combs', 2);
const BUMPS = variants('pool-heap', 2);
export const MAZE_SOUNDS = [
  ...[...STEPS, ...LEAVES, ...BUMPS, 'small-mew', 'pool-lift-0', 'tick', 'pop-soft', 'mirror-splash', 'bubble', 'memory-wings'],
  ...['thud', 'back', 'cork-plop-0', 'splash'],
];

/** Gravel crunches under each shoe, louder when it runs. */
export function answer(event: MazeEvent, { play, feel }: Tell) {
  const { what } = event;
  if (what === 'step') {
    play(another(STEPS), { volume: 0.22 + 0.3 * event.hurry, rate: about(1 + 0.16 * event.hurry) });
    if (event.hurry > 0.5) feel('selection');
  } else if (what === 'found') {
    if (event.kind === 'cat') play('small-mew', { volume: 0.3, rate: about(0.9) });
    else if (event.kind === 'gnome') play('pool-lift-0', { volume: 0.5 });
    else if (event.kind === 'dial') play('tick', { volume: 0.6, rate: 0.7 });
    else play('cork-plop-0', { volume: 0.34, rate: about(1.3) });
    feel('light');
  } else if (what === 'rustles' || what === 'plants') {
    play(another(LEAVES), { volume: what === 'rustles' ? 0.5 : 0.2, rate: about(0.9) });
    feel('soft');
  } else if (what === 'squeezes') play(another(BUMPS), { volume: 0.5, rate: 0.8 });
  else if (what === 'peeks') play('pop-soft', { volume: 0.2, rate: about(0.8) });
  else if (what === 'bumps') play(another(BUMPS), { volume: 0.2, rate: about(1.3) });
  else if (what === 'sits') {
    play('thud', { volume: 0.3, rate: 1.5 });
    feel('soft');
  } else if (what === 'gurgles') play('bubble', { volume: 0.36, rate: about(0.8) });
  else if (what === 'leaps') {
    play('mirror-splash', { volume: 0.4, rate: 1.1 });
    play('splash', { volume: 0.3, rate: 0.9 });
    feel('success');
  } else if (what === 'above') play('memory-wings', { volume: 0.2, rate: 0.8 });
}
