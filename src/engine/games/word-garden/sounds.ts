import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { GardenEvent } from './garden';

/** Up the kalimba, as the word grows. */
const NOTES = [4, 5, 7, 8, 9];
const LEAVES = variants('pool-heap', 2);
const EARTH = variants('mud-patter', 3);

export const GARDEN_SOUNDS = [
  ...variants('kalimba', [...NOTES, 11, 12]),
  ...LEAVES,
  ...EARTH,
  'bee-round',
  'bee-home',
  'brush',
  'sod-rolls-0',
  'flag-plants',
  'pool-lift-0',
  'paper-grip-0',
];

/** Lets an event be heard and felt: pollen is soft, petals are wet leaves, and what is pulled brings earth with it. */
export function answer(event: GardenEvent, { play, note, feel }: Tell) {
  const wild = 0.96 + 0.08 * Math.random();
  if (event.what === 'letter') {
    note('kalimba', NOTES[Math.min(event.place, 4)], { volume: 0.45 });
    feel('selection');
  } else if (event.what === 'back') play('brush', { volume: 0.14, rate: 1.5 * wild });
  else if (event.what === 'grown' || event.what === 'plucked') {
    play(another(LEAVES), { volume: 0.34, rate: (1.6 - 0.1 * event.word.length) * wild });
    feel('light');
  } else if (event.what === 'wide') {
    for (const tone of [7, 9, 11, 12]) note('kalimba', tone, { volume: 0.26 });
    play('bee-round', { volume: 0.34, rate: wild });
    feel('success');
  } else if (event.what === 'bee') play('bee-home', { volume: 0.26, rate: wild });
  else if (event.what === 'shaken' || event.what === 'known') {
    play('brush', { volume: 0.26, rate: 1.1 * wild });
    feel('soft');
  } else if (event.what === 'opened') {
    play(another(LEAVES), { volume: 0.24, rate: 1.9 * wild });
    feel('light');
  } else if (event.what === 'dry') play('pool-lift-0', { volume: 0.34, rate: 1.1 * wild });
  else if (event.what === 'holds') {
    play('paper-grip-0', { volume: 0.3, rate: 0.7 * wild });
    feel('rigid');
  } else if (event.what === 'pulled') {
    play('sod-rolls-0', { volume: 0.5, rate: wild });
    feel('medium');
  } else if (event.what === 'planted') {
    play('flag-plants', { volume: 0.5, rate: 0.9 * wild });
    play(another(EARTH), { volume: 0.4, rate: 0.9 * wild });
    feel('light');
  } else if (event.what === 'reads') play('brush', { volume: 0.2, rate: 1.3 * wild });
}
