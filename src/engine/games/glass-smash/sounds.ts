import { clamp } from '@/kit/numbers/random';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { GlassEvent } from './world';

const CRACKS = variants('glass-crack', 3);
const SHARDS = variants('glass-shard', 4);
const SLABS = variants('glass-slab', 3);
const TOCKS = variants('pane-tock', 3);

export const GLASS_SOUNDS = [
  ...CRACKS,
  ...SHARDS,
  ...SLABS,
  ...TOCKS,
  'glass-dice',
  'glass-cut-0',
  'glass-cut-1',
  'glass-sings',
  'glass-melts',
  'fly-buzz-0',
  'fly-buzz-1',
  'swoosh',
  'breath-out',
];

/** Lets an event be heard and felt: the larger a piece, the deeper and the louder. */
export function answer(event: GlassEvent, { play, feel }: Tell) {
  switch (event.what) {
    case 'whoosh':
      if (event.size > 0.2) play('swoosh', { rate: about(1.25 - 0.3 * event.size), volume: 0.12 + 0.3 * event.size });
      return;
    case 'crack':
      play(another(CRACKS), { rate: about(1.22 - 0.35 * event.size), volume: 0.35 + 0.65 * event.size });
      return feel(event.size > 0.7 ? 'heavy' : 'medium');
    case 'holds':
      play(another(TOCKS), { rate: about(1.05 - 0.2 * event.size), volume: 0.45 + 0.45 * event.size });
      return feel('rigid');
    case 'sings':
      play('glass-sings', { rate: about(1), volume: 0.4 + 0.4 * event.size });
      return feel('light');
    case 'cuts':
      play(another(['glass-cut-0', 'glass-cut-1']), { rate: about(1.25 - 0.3 * event.size), volume: 0.5 + 0.4 * event.size });
      return feel('rigid');
    case 'dice':
      play('glass-dice', { rate: about(1), volume: 1 });
      return feel('heavy');
    case 'ring':
      return play(another(SHARDS), { rate: about(clamp(1.35 - 1.6 * event.size, 0.75, 1.35)), volume: 0.1 + 0.7 * event.size });
    case 'thud':
      play(another(SLABS), { rate: about(clamp(1.2 - 0.4 * event.size, 0.7, 1.2)), volume: 0.4 + 0.5 * event.size });
      return feel(event.size > 0.7 ? 'medium' : 'light');
    case 'buzz':
      return play(another(['fly-buzz-0', 'fly-buzz-1']), { rate: about(1), volume: 0.3 });
    case 'breath':
      return play('breath-out', { rate: 0.8, volume: 0.7 });
    case 'warms':
      return feel('soft');
    case 'melt':
      play('glass-melts', { volume: 0.8 });
      return feel('medium');
    case 'new':
      play('glass-sings', { rate: 1.5, volume: 0.22 });
      return feel('soft');
  }
}
