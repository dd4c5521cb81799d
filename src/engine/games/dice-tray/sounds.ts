import { clamp } from '@/kit/numbers/random';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { TrayEvent } from './tray';

const CLICKS = variants('bone-clack', 3);
const FELTS = variants('marble-set', 3);
const RIMS = variants('beech-knock', 3);
const FLAPS = variants('tile-tock', 3);
const CREAKS = variants('beam-creak', 3);
const PATS = variants('seed-wood', 3);
/** The dots that walk over a flap, from left to right. */
const STEPS = [4, 5, 7, 8, 9, 11, 12];
export const TRAY_SOUNDS = [
  ...CLICKS,
  ...FELTS,
  ...RIMS,
  ...FLAPS,
  ...CREAKS,
  ...PATS,
  ...variants('kalimba', STEPS),
  'lacquer-set-0',
  'cloth-lift',
];

/** Milliseconds between two knocks of a rattle. */
const APART = 26;
let heard = 0;

/** Lets an event be heard and felt. */
export function answer(event: TrayEvent, { play, note, feel }: Tell, after: (ms: number, callback: () => void) => void) {
  switch (event.what) {
    case 'knock': {
      const { hard, on } = event;
      const now = Date.now();
      if (now - heard < APART) return;
      heard = now;
      const loud = clamp(hard / 34, 0.03, 1) ** 0.7;
      const [of, volume, rate] = {
        floor: [FELTS, 0.75, 1.15],
        wall: [RIMS, 0.6, 1.25],
        body: [CLICKS, 0.6, 1.3],
        cup: [CLICKS, 0.8, 0.75],
      }[on] as [string[], number, number];
      play(another(of), { volume: volume * loud, rate: about(rate) });
      if (hard > 14) feel(hard > 30 ? 'light' : 'selection');
      return;
    }
    case 'scoop':
    case 'hop':
      return feel('selection');
    case 'tip':
      play(another(CLICKS), { volume: 0.25, rate: 1.5 });
      return feel('light');
    case 'strain':
      play(another(CREAKS), { volume: 0.3, rate: about(1.2 - 0.03 * event.flap) });
      return feel('soft');
    case 'clap':
      // the larger its number, the lower it claps
      play(another(FLAPS), { volume: 0.75, rate: 1.32 - 0.06 * event.flap });
      return feel('medium');
    case 'picked':
      play(another(PATS), { volume: 0.5, rate: 1.1 });
      return feel('light');
    case 'dotted':
      play(another(PATS), { volume: 0.5, rate: 0.8 + 0.09 * event.value });
      return feel('light');
    case 'down':
      play('lacquer-set-0', { volume: 0.6, rate: 0.7 });
      return feel('medium');
    case 'lift':
      play('cloth-lift', { volume: 0.4 });
      return feel('soft');
    case 'topple':
      return feel('medium');
    case 'shut':
      return feel('success');
    case 'leave':
    case 'home':
      STEPS.forEach((step, n) => {
        after(900 + 420 * n, () => note('kalimba', step, { volume: 0.2 }));
      });
      return;
  }
}
