import { clamp } from '@/kit/numbers/random';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { SandEvent } from './world';

const CRACKS = variants('sand-crack', 3);
const THUDS = variants('sand-thud', 3);
const PATS = variants('mould-pat', 2);

export const SAND_SOUNDS = [...CRACKS, ...THUDS, ...PATS, 'mould-lift', 'china-knock', 'click-soft', 'pop-soft', 'chime'];

let sunk = 0;

/** Lets an event be heard and felt; `press` is the sound of the blade, for as long as it sinks. */
export function answer(event: SandEvent, { play, feel }: Tell, press: (volume: number) => void) {
  const aside = about(1);
  if (event.what === 'crunch') {
    press(clamp(0.18 + event.speed / 620, 0.2, 1));
    sunk += event.speed / 60;
    if (sunk < 22) return;
    sunk = 0;
    feel('selection');
  }
  if (event.what === 'waits') play('click-soft', { rate: 1.5 * aside, volume: 0.16 });
  if (event.what === 'through') {
    play('china-knock', { rate: 0.72 * aside, volume: 0.22 });
    feel('medium');
  }
  if (event.what === 'gives') {
    play(another(CRACKS), { rate: 1.5 * aside, volume: 0.4 });
    feel('medium');
  }
  if (event.what === 'middle') {
    play('chime', { rate: 1.5, volume: 0.3 });
    feel('success');
  }
  if (event.what === 'plate') play('china-knock', { rate: 0.9 * aside, volume: 0.3 });
  // the longer the row, the higher it climbs
  if (event.what === 'cracks')
    play(another(CRACKS), { rate: clamp((1.12 - event.size / 250) * 1.06 ** (event.row - 1), 0.7, 1.9), volume: 0.6 });
  if (event.what === 'thud') {
    const heavy = clamp(event.size / 2600, 0.1, 1);
    play(another(THUDS), { rate: (1.3 - 0.42 * heavy) * aside, volume: 0.22 + 0.6 * heavy });
    feel(heavy > 0.6 ? 'medium' : 'soft');
  }
  if (event.what === 'pat') {
    play(another(PATS), { rate: aside, volume: 0.8 });
    feel('medium');
  }
  if (event.what === 'lifts') play('mould-lift', { rate: aside, volume: 0.7 });
  if (event.what === 'climbs') {
    play('pop-soft', { rate: 1.5, volume: 0.3 });
    play('chime', { rate: 1.2, volume: 0.28 });
    feel('success');
  }
}
