import type { Tell } from '../../shared/stage/useGame';
import type { Event } from './world';

/** One line melts, then the next, a note higher each. */
const NOTES = [2, 4, 5, 7, 9, 11];

export const WAX_SOUNDS = [
  'wax-knock-0',
  'wax-knock-1',
  'wax-knock-2',
  'wax-drip-0',
  'wax-drip-1',
  'wax-drip-2',
  'wax-softens',
  'moth-wings',
  'flame',
  'breath-out',
  'back',
  ...NOTES.map((note) => `kalimba-${note}`),
];

let turn = 0;
const one = (name: string) => `${name}-${turn++ % 3}`;

/** A block knocks as hard as it falls, a drop sounds higher the less there is of it. */
export function answer(event: Event, { play, note, feel }: Tell) {
  if (event.what === 'lifted') {
    play(one('wax-knock'), { volume: 0.12, rate: 1.5 });
    feel('selection');
  }
  if (event.what === 'home') play(one('wax-knock'), { volume: 0.16, rate: 1.2 });
  if (event.what === 'knock') play(one('wax-knock'), { volume: 0.1 + 0.22 * event.hard, rate: 0.92 + 0.05 * (turn % 4) });
  if (event.what === 'laid') feel('medium');
  if (event.what === 'tapped') feel('light');
  if (event.what === 'glow') {
    play('wax-softens', { volume: 0.34, rate: 1 + 0.06 * event.nth });
    note('kalimba', NOTES[Math.min(event.nth, NOTES.length - 1)], { volume: 0.45 });
    feel('soft');
  }
  if (event.what === 'drop') play(one('wax-drip'), { volume: 0.2, rate: 0.94 + 0.04 * event.wax + 0.03 * (turn % 3) });
  if (event.what === 'soft') feel('soft');
  if (event.what === 'flutter') play('moth-wings', { volume: 0.2 });
  if (event.what === 'lit') {
    play('flame', { volume: 0.4 });
    feel('success');
  }
  if (event.what === 'blown') play('breath-out', { volume: 0.3, rate: 1.6 });
}
