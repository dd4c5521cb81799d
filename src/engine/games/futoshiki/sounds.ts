import { variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { TownEvent } from './sim';

const TOCKS = variants('glass-tock', 3);
const CLACKS = variants('disc-clack', 3);
/** Of each floor, from the ground up. */
const KALIMBA = [0, 0, 2, 4, 5, 7, 9];
export const TOWN_SOUNDS = [
  ...TOCKS,
  ...CLACKS,
  'wood-place',
  'back',
  'thud',
  'choir-peep-1',
  'moth-wings',
  ...variants('kalimba', KALIMBA),
];

/** Each floor clicks in a tone higher; the marble's tock is as deep as the roof is low. */
export function answer(event: TownEvent, { play, note, feel }: Tell) {
  if ('cell' in event) {
    if (event.what === 'built') return;
    play('wood-place', { volume: 0.22, rate: 1.5 + 0.06 * event.floors });
    return feel('light');
  }
  const { what, n } = event;
  const wild = 0.97 + 0.06 * Math.random();
  if (what === 'floor') {
    if (!n) return play('back', { volume: 0.4 });
    play('wood-place', { volume: 0.4, rate: (0.9 + 0.09 * n) * wild });
    note('kalimba', KALIMBA[n], { volume: 0.3 });
    feel('rigid');
  } else if (what === 'held') {
    play('thud', { volume: 0.3, rate: 1.5 * wild });
    feel('soft');
  } else if (what === 'chute') {
    // The steeper, the harder it falls.
    play(CLACKS[Math.abs(n) % 3], { volume: 0.22 + 0.06 * n, rate: 0.85 * wild });
    feel('light');
  } else if (what === 'up') play(CLACKS[0], { volume: 0.16, rate: 1.3 * wild });
  else if (what === 'look') {
    play('wood-place', { volume: 0.2, rate: 1.7 * wild });
    feel('light');
  } else if (what === 'tock') {
    play(TOCKS[n % 3], { volume: 0.5, rate: (0.72 + 0.12 * n) * wild });
    // Each roof has the tone with which it was built, so several marbles play a tune together.
    note('kalimba', KALIMBA[n], { volume: 0.24 });
    feel('soft');
  } else if (what === 'wake') {
    play('choir-peep-1', { volume: 0.4, rate: 1.1 * wild });
    play('moth-wings', { volume: 0.35, rate: 1.3 });
  } else if (what === 'clack') play(TOCKS[1], { volume: 0.35, rate: 1.5 * wild });
}
