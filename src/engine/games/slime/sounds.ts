import { clamp } from '@/kit/numbers/random';
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { SlimeEvent } from './slime';

const SMACKS = variants('slime-smack', 3);
const PLOPS = variants('slime-plop', 3);
const SQUELCHES = variants('slime-squelch', 4);
const GLUGS = variants('slime-glug', 3);
/** A button, a marble, a key, a die, a ring and a thimble, each on its way to the table. */
const CLINKS = ['wood-place', 'stone-place', 'small-metal', 'wood-place', 'small-metal', 'small-metal'];

export const SLIME_SOUNDS = [
  ...SMACKS,
  ...PLOPS,
  ...SQUELCHES,
  ...GLUGS,
  'slime-hum-0',
  'china-lid',
  'china-knock',
  ...new Set(CLINKS),
  'swoosh',
];

/** A five-note scale over the A of the hum: whatever was torn, its sizes sound well together. */
const SCALE = [0.5, 0.594, 0.667, 0.75, 0.891, 1, 1.189, 1.335, 1.498, 1.782, 2];
/** How much has run out since the jar last took a breath. */
const BREATH = 0.075;

let poured = 0;

/** The larger, the deeper: the hollows in a lump grow with it. */
const deep = (size: number) => clamp((0.13 / Math.max(0.01, size)) ** 0.28, 0.6, 1.9);

/** Lets an event be heard and felt. */
export function answer(event: SlimeEvent, { play, feel }: Tell) {
  switch (event.what) {
    case 'knocks':
      play('china-knock', { rate: about(0.9), volume: 0.3 });
      return feel('light');
    case 'pours':
      poured += event.much;
      if (poured < BREATH) return;
      poured = 0;
      play(another(GLUGS), { rate: about(0.85 + 0.5 * event.pace), volume: clamp(0.25 + event.pace, 0.2, 0.8) });
      return feel('soft');
    case 'grips':
      play(another(SQUELCHES), { rate: about(0.75), volume: 0.4 });
      return feel('soft');
    case 'stretch':
      // the thinner, the higher and the fainter
      play(another(SQUELCHES), {
        rate: about(clamp(1.9 - 0.07 * event.thick, 0.8, 1.9)),
        volume: clamp(0.1 + 0.016 * event.thick, 0.08, 0.35),
      });
      return feel('selection');
    case 'parted':
      play(another(SMACKS), { rate: about(deep(event.size)), volume: clamp(0.45 + event.pace / 900, 0.4, 1) });
      return feel(event.pace > 300 ? 'rigid' : 'medium');
    case 'landed':
      play(another(PLOPS), { rate: about(deep(event.size)), volume: clamp(0.25 + 1.6 * event.size, 0.2, 0.6) });
      return feel('soft');
    case 'met':
      play(another(PLOPS), { rate: about(0.85 * deep(event.size)), volume: clamp(0.3 + event.size, 0.3, 0.8) });
      return feel('soft');
    case 'creeps':
      return play(another(SQUELCHES), { rate: about(deep(event.size)), volume: event.size < 0.02 ? 0.14 : 0.1 });
    case 'turned':
      play(another(SQUELCHES), { rate: about(1.4), volume: 0.5 });
      return feel('light');
    case 'lid':
      play('china-lid', { rate: about(event.on === 'lifted' ? 1.15 : 1), volume: event.on === 'jar' ? 0.7 : 0.3 });
      return feel(event.on === 'jar' ? 'medium' : 'light');
    case 'opens':
      play('china-lid', { rate: 1.2, volume: 0.45 });
      return feel('medium');
    case 'spat':
      play(another(SMACKS), { rate: 0.75, volume: 0.9 });
      return feel('rigid');
    case 'freed':
    case 'stands':
      play(CLINKS[event.kind], {
        rate: about(event.kind === 1 ? 1.7 : event.kind === 5 ? 0.8 : 1.2),
        volume: event.what === 'stands' ? 0.5 : 0.25,
      });
      return feel('light');
    case 'pops':
      play(another(SMACKS), { rate: about(1.5 * deep(event.size)), volume: 0.4 });
      return feel('light');
    case 'hums': {
      const step = Math.round(clamp(5 + 14 * Math.log10(0.11 / Math.max(0.02, event.size)), 0, SCALE.length - 1));
      play('slime-hum-0', { rate: SCALE[step], volume: 0.75 });
      return feel('soft');
    }
  }
}
