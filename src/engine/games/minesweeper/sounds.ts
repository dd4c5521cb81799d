/*
 * Turns garden events into sounds, kalimba notes and feedback through the callbacks it is handed,
 * and lists sound names for use elsewhere. It keeps no state, so the same event leads to the same
 * calls. For some events the cell picks the sample, rate or note; for a roll it sets the volume
 * instead, which stays at 0.55 from 30 up.
 */
import { variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { GardenEvent } from './sim';

/** C D E G A, from low to high. */
const SCALE = [0, 1, 2, 4, 5, 7, 8, 9, 11, 12, 14];
const SODS = variants('sod-rolls', 3);
const BLADES = variants('grass-combs', 2);

export const MINES_SOUNDS = [
  ...SODS,
  ...BLADES,
  'meadow-rolls',
  'flag-plants',
  'bee-round',
  'bee-home',
  'bee-sighs',
  'slime-glug-1',
  'china-lid',
  'back',
  'bell-soft',
  ...variants('kalimba', SCALE),
];

/** Lets the garden be heard and felt. */
export function answer({ what, cell }: GardenEvent, { play, note, feel }: Tell) {
  if (what === 'open') {
    // 3 and 7 share no factor, so a pairing of sample and rate comes back only after 21 cells:
    // cell 8 takes SODS[2] at 0.97.
    play(SODS[cell % 3], { volume: 0.5, rate: 0.95 + 0.02 * (cell % 7) });
    feel('soft');
  } else if (what === 'comb') play(BLADES[cell % 2], { volume: 0.16, rate: 0.9 + 0.03 * (cell % 9) });
  else if (what === 'hum') play('bee-home', { volume: 0.35, rate: 0.7 });
  else if (what === 'roll') play('meadow-rolls', { volume: Math.min(0.55, 0.2 + 0.012 * cell) });
  else if (what === 'plant') {
    play('flag-plants', { volume: 0.5, rate: 0.95 + 0.02 * (cell % 6) });
    feel('rigid');
  } else if (what === 'paired') note('kalimba', 9, { volume: 0.3 });
  else if (what === 'pull' || what === 'held') {
    play('flag-plants', { volume: 0.28, rate: 1.3 });
    feel('light');
  } else if (what === 'wake') {
    play('bee-round', { volume: 0.5 });
    feel('medium');
  } else if (what === 'rest') play('bee-sighs', { volume: 0.4 });
  else if (what === 'morning') {
    note('kalimba', 4, { volume: 0.4 });
    feel('success');
  } else if (what === 'home') {
    // Each goes in on a note of her own.
    play('bee-home', { volume: 0.2, rate: 0.9 + 0.03 * (cell % 8) });
    // Steps of 7 reach all 11 entries before one repeats: cells 0, 1 and 2 take entries 0, 7 and
    // 3.
    note('kalimba', SCALE[(cell * 7) % SCALE.length], { volume: 0.28 });
  } else if (what === 'honey') play('slime-glug-1', { volume: 0.4, rate: 0.75 });
  else if (what === 'lid') {
    play('china-lid', { volume: 0.35 });
    feel('light');
  }
}
