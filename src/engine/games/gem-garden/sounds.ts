import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { GardenEvent } from './world';

/** Each stone has its note, and what follows from one swap climbs. */
const NOTES = [0, 1, 2, 3, 4, 5, 6, 7];
const KNOCKS = variants('glass-tock', 3);
const EARTH = variants('mud-patter', 3);

export const GARDEN_SOUNDS = [
  ...variants('chime', NOTES),
  ...KNOCKS,
  ...EARTH,
  'bee-round',
  'bee-home',
  'sod-rolls-0',
  'pool-lift-0',
  'drop',
  'silk-loop-0',
  'jig-stir-0',
];

/** Lets an event be heard and felt: stones are glass and ring like glasses, earth closes over them, water drips. */
export function answer(event: GardenEvent, { play, note, feel }: Tell) {
  const wild = 0.95 + 0.1 * Math.random();
  if (event.what === 'rings') {
    note('chime', NOTES[Math.min(7, ((event.kind + event.nth) % 5) + Math.min(2, event.chain - 1))], { volume: 0.26 });
    feel('light');
  } else if (event.what === 'grows') play(another(EARTH), { volume: 0.24, rate: (1.3 - 0.2 * event.size) * wild });
  else if (event.what === 'touch') {
    play(another(KNOCKS), { volume: 0.16, rate: 1.5 * wild });
    feel('selection');
  } else if (event.what === 'clink' || event.what === 'tied') {
    play(another(KNOCKS), { volume: 0.3, rate: 1.1 * wild });
    feel('rigid');
  } else if (event.what === 'lands') play(another(KNOCKS), { volume: 0.1, rate: 1.25 * wild });
  else if (event.what === 'refused') {
    play(another(KNOCKS), { volume: 0.24, rate: 0.8 * wild });
    feel('soft');
  } else if (event.what === 'slides') play('jig-stir-0', { volume: 0.3, rate: wild });
  else if (event.what === 'skips') play('drop', { volume: 0.3, rate: 1.3 * wild });
  else if (event.what === 'pours') play('pool-lift-0', { volume: 0.2, rate: 1.3 * wild });
  else if (event.what === 'tears') {
    play(another(EARTH), { volume: 0.3, rate: 0.8 * wild });
    feel('selection');
  } else if (event.what === 'slips') play('silk-loop-0', { volume: 0.34, rate: wild });
  else if (event.what === 'weeded') {
    play('sod-rolls-0', { volume: 0.5, rate: 0.9 * wild });
    feel('success');
  } else if (event.what === 'sown') play(another(EARTH), { volume: 0.2, rate: 1.6 * wild });
  else if (event.what === 'recalls' || event.what === 'hums') play('bee-home', { volume: 0.3, rate: wild });
  else if (event.what === 'bee') play('bee-home', { volume: 0.08, rate: 1.1 * wild });
  else if (event.what === 'full') {
    play('bee-round', { volume: 0.3, rate: wild });
    feel('success');
  }
}
