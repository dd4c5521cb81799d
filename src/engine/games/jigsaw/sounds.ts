import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { JigsawEvent } from './sim';

const SNAPS = variants('jig-snap', 3);
const STIRS = variants('jig-stir', 2);
export const JIGSAW_SOUNDS = [...SNAPS, ...STIRS, 'jig-shake', 'cat-purrs', 'rustle', 'back'];

/** Dry cardboard: the more holds together, the deeper it clicks. */
export function answer(event: JigsawEvent, { play, feel }: Tell) {
  const wild = 0.96 + 0.08 * Math.random();
  if (event.what === 'click') {
    play(another(SNAPS), {
      volume: 0.5 + 0.3 * Math.min(1, event.speed / 600),
      rate: wild * Math.max(0.72, 1.2 - 0.09 * Math.log2(event.size)),
    });
    feel('rigid');
  } else if (event.what === 'lift') {
    play(another(STIRS), { volume: 0.3, rate: 1.15 * wild });
    feel('light');
  } else if (event.what === 'drop') play(another(STIRS), { volume: Math.min(0.5, 0.1 + event.speed / 1600), rate: 0.85 * wild });
  else if (event.what === 'bump') play(another(STIRS), { volume: Math.min(0.35, event.speed / 1500), rate: wild });
  else if (event.what === 'turn') {
    play(another(STIRS), { volume: 0.35, rate: 1.35 * wild });
    feel('selection');
  } else if (event.what === 'shaken') {
    play('jig-shake', { volume: 0.7, rate: wild });
    feel('medium');
  } else if (event.what === 'framed') {
    play('jig-shake', { volume: 0.4, rate: 0.75 });
    feel('medium');
  } else if (event.what === 'pat') {
    play('jig-shake', { volume: 0.3, rate: 1.5 * wild });
    feel('light');
  } else if (event.what === 'purr') {
    play('cat-purrs', { volume: 0.55, rate: wild });
    feel('soft');
  } else if (event.what === 'sits' || event.what === 'yawn') play('rustle', { volume: 0.16, rate: 0.7 * wild });
}
