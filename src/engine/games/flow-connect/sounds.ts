import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { Event } from './sim';

const NOTES = [2, 4, 5, 7, 9, 11, 12, 14];

const SQUEAKS = variants('tube-squeak', 3);
const PLOPS = variants('tube-plop', 2);
const PEELS = variants('tube-peels', 3);
const SNAPS = variants('tube-snaps', 2);

export const FLOW_SOUNDS = [...SQUEAKS, ...PLOPS, ...PEELS, ...SNAPS, 'back', ...variants('kalimba', NOTES)];

/** Rubber: it squeaks higher the longer it is drawn out, and peels off quicker and quicker. */
export function answer(event: Event, { play, note, feel }: Tell) {
  if (event.what === 'squeak') {
    play(another(SQUEAKS), { volume: 0.16, rate: 0.9 + 0.025 * Math.min(14, event.long) });
    feel('selection');
  }
  if (event.what === 'grow') feel('selection');
  if (event.what === 'joined') {
    play(another(PLOPS), { volume: 0.4, rate: Math.max(0.8, 1.2 - 0.03 * event.long) });
    note('kalimba', NOTES[event.colour % NOTES.length], { volume: 0.4 });
    feel('medium');
  }
  if (event.what === 'cut') play(another(SNAPS), { volume: Math.min(0.3, 0.12 + 0.02 * event.long), rate: 1.4 });
  if (event.what === 'full') {
    for (const step of [0, 2, 4]) note('kalimba', NOTES[step], { volume: 0.3 });
    feel('success');
  }
  if (event.what === 'wake') {
    play('tube-squeak-0', { volume: 0.2, rate: 1.5 });
    play('tube-plop-0', { volume: 0.3, rate: 1.4 });
  }
  if (event.what === 'steps') note('kalimba', NOTES[event.colour % NOTES.length], { volume: 0.16 });
  if (event.what === 'peel') {
    play(another(PEELS), { volume: 0.2 + 0.12 * (1 - event.left), rate: 0.85 + 0.5 * (1 - event.left) });
    feel('soft');
  }
  if (event.what === 'snap') {
    play(another(SNAPS), { volume: 0.5, rate: Math.max(0.75, 1.15 - 0.025 * event.long) });
    feel('rigid');
  }
}
