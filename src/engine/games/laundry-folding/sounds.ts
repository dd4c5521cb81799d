import { clamp } from '@/kit/numbers/random';
import { another, variants } from '../../shared/sounds/variants';
import type { useGame } from '../../shared/stage/useGame';
import type { LaundryEvent } from './world';

const FLOPS = variants('cloth-flop', 2);
export const LAUNDRY_SOUNDS = [...FLOPS, 'cloth-lift', 'swoosh', 'pop-soft', 'squish', 'rubber-snap', 'click-soft', 'chime', 'whoosh'];

/** Thick cloth comes down low and heavy, a single layer only whispers. */
function flop(play: ReturnType<typeof useGame>['play'], layers: number, volume = 1) {
  play(another(FLOPS), {
    rate: clamp(1.28 - 0.09 * layers, 0.72, 1.3) + 0.06 * Math.random(),
    volume: volume * clamp(0.42 + 0.09 * layers, 0.4, 1),
  });
}

export function answer(event: LaundryEvent, { play, feel }: Pick<ReturnType<typeof useGame>, 'play' | 'feel'>) {
  const lift = (rate: number, volume: number) => play('cloth-lift', { rate: rate + 0.1 * Math.random(), volume });
  if (event.what === 'take') {
    lift(1.2 - 0.05 * event.layers, 0.4);
    feel('selection');
  }
  if (event.what === 'sock') lift(1.4, 0.3);
  if (event.what === 'meet') feel('light');
  if (event.what === 'flop') {
    flop(play, event.layers);
    feel(event.layers > 3 ? 'medium' : 'soft');
  }
  if (event.what === 'open') lift(0.9, 0.6);
  if (event.what === 'back') lift(1, 0.3);
  if (event.what === 'comes') play('swoosh', { rate: 0.8, volume: 0.22 });
  if (event.what === 'spring') {
    play('rubber-snap', { rate: 0.7, volume: 0.3 });
    lift(1.1, 0.6);
    feel('rigid');
  }
  if (event.what === 'pair') {
    play('squish', { rate: 1.2, volume: 0.3 });
    play('pop-soft', { rate: 1.2, volume: 0.4 });
    feel('light');
  }
  if (event.what === 'lost' || event.what === 'worn') {
    play('swoosh', { rate: 1.3, volume: 0.25 });
    feel('soft');
  }
  if (event.what === 'piled') {
    flop(play, event.soft ? 2 : 5, 0.9);
    feel('medium');
  }
  if (event.what === 'pat') {
    flop(play, 4, 0.5);
    feel('soft');
  }
  if (event.what === 'climb' || event.what === 'turn') lift(0.9, 0.35);
  if (event.what === 'asleep') {
    play('chime', { volume: 0.45 });
    feel('success');
  }
  if (event.what === 'purr') feel('soft');
  if (event.what === 'carry') play('whoosh', { rate: 0.9, volume: 0.25 });
}
