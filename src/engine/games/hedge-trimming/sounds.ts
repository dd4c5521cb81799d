import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { HedgeEvent } from './world';

const SNIPS = variants('shears-snip', 3);
const TUFTS = variants('hedge-tuft', 3);
const PEEPS = variants('piper-peep', 2);

export const HEDGE_SOUNDS = [
  ...SNIPS,
  ...TUFTS,
  ...PEEPS,
  'memory-wings',
  'china-knock-0',
  'grass-combs-0',
  'grass-combs-1',
  'whoosh',
  'bell-soft',
];

/** Quick snips are higher; air is cut without a sound of leaves. */
export function answer(event: HedgeEvent, { play, feel }: Tell) {
  switch (event.what) {
    case 'snip':
      play(another(SNIPS), { rate: about(0.94 + 0.2 * event.pace), volume: event.cut ? 0.42 : 0.2 });
      if (!event.cut) return;
      play(another(TUFTS), { rate: about(1.15 - 0.04 * Math.min(8, event.cut)), volume: 0.22 + 0.06 * Math.min(6, event.cut) });
      return feel('light');
    case 'neat':
      play(another(SNIPS), { rate: about(1.25), volume: 0.3 });
      play(another(TUFTS), { rate: about(1.2), volume: 0.4 });
      return feel('light');
    case 'holds':
      return play(another(TUFTS), { rate: about(1.5), volume: 0.22 });
    case 'bite':
      return feel('medium');
    case 'clink':
      return feel('soft');
    case 'fills':
      return play('grass-combs-0', { rate: about(0.8), volume: 0.5 });
    case 'nest':
      play(another(PEEPS), { rate: about(1), volume: 0.5 });
      return feel('soft');
    case 'lands':
      play('memory-wings', { rate: about(1), volume: 0.5 });
      play(another(PEEPS), { rate: about(1.15), volume: 0.4 });
      return feel('soft');
    case 'flees':
    case 'home':
      return play(event.what === 'home' ? another(PEEPS) : 'memory-wings', { rate: about(1.2), volume: 0.5 });
    case 'turns':
      return play('whoosh', { rate: 0.8, volume: 0.2 });
    case 'clean':
      play('whoosh', { rate: 0.7, volume: 0.25 });
      return feel('success');
    case 'shelved':
      return play('bell-soft', { volume: 0.25 });
  }
}
