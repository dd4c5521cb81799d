import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { HiveEvent } from './sim';

const WAX = variants('wax-knock', 3);
const PLOPS = variants('slime-plop', 3);
/** Up a scale of five notes, as the word grows. */
const SCALE = [0, 2, 4, 7, 9, 12, 14, 16, 19];

export const HIVE_SOUNDS = [
  ...WAX,
  ...PLOPS,
  'wax-glup-0',
  'wax-glup-1',
  'lip-pulls',
  'gulp',
  'moth-wings',
  'bee-hum',
  'bee-home',
  'bee-round',
  'bee-sighs',
  'china-lid',
  'glass-sings',
  'glass-tock-0',
  'kalimba-4',
  'kalimba-9',
  'kalimba-12',
];

/** Lets an event be heard and felt: wax under the finger, honey that falls lower the darker it is, and higher the fuller the jar. */
export function answer(event: HiveEvent, { play, note, feel }: Tell) {
  const wild = 0.97 + 0.06 * Math.random();
  if (event.what === 'press') {
    play(WAX[(event.cell + event.far) % 3], { volume: 0.3, rate: 0.8 * 2 ** (SCALE[Math.min(event.far, 8)] / 24) * wild });
    feel('selection');
  } else if (event.what === 'refuse') {
    play('lip-pulls', { volume: 0.3, rate: 1.3 * wild });
    feel('soft');
  } else if (event.what === 'wings') play('bee-hum', { volume: 0.3, rate: wild });
  else if (event.what === 'drink') play(Math.random() < 0.5 ? 'wax-glup-0' : 'wax-glup-1', { volume: 0.14, rate: 1.5 * wild });
  else if (event.what === 'lands') play('bee-home', { volume: 0.2, rate: wild });
  else if (event.what === 'drip') {
    play(another(PLOPS), { volume: 0.42, rate: (0.95 - 0.25 * event.dark + 0.4 * event.level) * wild });
    feel('light');
  } else if (event.what === 'queen') {
    play('bee-round', { volume: 0.34, rate: 0.8 * wild });
    feel('soft');
  } else if (event.what === 'lid') {
    play('china-lid', { volume: 0.5, rate: 0.8 });
    feel('rigid');
  } else if (event.what === 'turn') play('glass-tock-0', { volume: 0.3, rate: 0.8 * wild });
  else if (event.what === 'stands') {
    play('glass-sings', { volume: 0.24 });
    for (const tone of [4, 9, 12]) note('kalimba', tone, { volume: 0.26 });
  }
}
