import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { PegEvent } from './world';

const GLASS = variants('marble-knock', 3);
const WOOD = variants('marble-sets', 3);
const PLOPS = variants('cork-plop', 3);
const RUBS = variants('tile-rub', 3);
export const PEG_SOUNDS = [...GLASS, ...WOOD, ...PLOPS, ...RUBS, 'marble-falls', 'ratchet-purr', 'beam-creak-0', 'small-metal', 'back'];

/** Glass on glass and on old wood, as hard as it meets. */
export function answer(event: PegEvent, { play, feel }: Tell) {
  const { what } = event;
  if (what === 'clacks' || what === 'knocks') {
    const { hard } = event;
    play(another(what === 'clacks' ? GLASS : WOOD), { volume: 0.12 + 0.6 * hard, rate: about(1.1 - 0.16 * hard) });
    if (hard > 0.3) feel(hard > 0.7 ? 'medium' : 'light');
  } else if (what === 'touch') {
    play(another(GLASS), { volume: 0.1, rate: about(1.5) });
    feel('selection');
  } else if (what === 'strains') feel('rigid');
  else if (what === 'rolls back') play(another(WOOD), { volume: 0.25, rate: about(0.9) });
  else if (what === 'ratchet') {
    play(another(RUBS), { volume: 0.24, rate: about(0.75) });
    feel('selection');
  } else if (what === 'turned') {
    play(another(WOOD), { volume: 0.4, rate: about(0.6) });
    feel('medium');
  } else if (what === 'gate') {
    play('small-metal', { volume: 0.4, rate: about(1) });
    feel('success');
  } else if (what === 'tips') {
    play('marble-falls', { volume: 0.5, rate: 0.8 });
    feel('heavy');
  } else if (what === 'plops') {
    play(another(PLOPS), { volume: 0.7, rate: about(1.1) });
    feel('success');
  } else if (what === 'last') {
    play('beam-creak-0', { volume: 0.3, rate: 0.9 });
    feel('success');
  }
}
