/*
 * Answers the world's events with sounds, a note and touch feedback. Events come in one at a time,
 * and as each has a single kind, at most one branch runs for it.
 */
import { about, another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { Event } from './world';

/** One line melts, then the next, a note higher each. */
const NOTES = [2, 4, 5, 7, 9, 11];

const KNOCKS = variants('wax-knock', 3);
const DRIPS = variants('wax-drip', 3);

export const WAX_SOUNDS = [...KNOCKS, ...DRIPS, 'wax-softens', 'moth-wings', 'flame', 'breath-out', 'back', ...variants('kalimba', NOTES)];

/** A block knocks as hard as it falls, a drop sounds higher the less there is of it. */
export function answer(event: Event, { play, note, feel }: Tell) {
  if (event.what === 'lifted') {
    play(another(KNOCKS), { volume: 0.12, rate: 1.5 });
    feel('selection');
  }
  if (event.what === 'home') play(another(KNOCKS), { volume: 0.16, rate: 1.2 });
  // With `hard` from 0 to 1, the volume runs from 0.1 for the gentlest landing to 0.32 for the
  // hardest.
  if (event.what === 'knock') play(another(KNOCKS), { volume: 0.1 + 0.22 * event.hard, rate: about(1) });
  if (event.what === 'laid') feel('medium');
  if (event.what === 'tapped') feel('light');
  if (event.what === 'glow') {
    play('wax-softens', { volume: 0.34, rate: 1 + 0.06 * event.nth });
    // The sixth line, nth 5, reaches the last note, 11. Later lines stay on it, as an index past
    // the end would give undefined.
    note('kalimba', NOTES[Math.min(event.nth, NOTES.length - 1)], { volume: 0.45 });
    feel('soft');
  }
  if (event.what === 'drop') play(another(DRIPS), { volume: 0.2, rate: about(0.97 + 0.04 * event.wax) });
  if (event.what === 'soft') feel('soft');
  if (event.what === 'flutter') play('moth-wings', { volume: 0.2 });
  if (event.what === 'lit') {
    play('flame', { volume: 0.4 });
    feel('success');
  }
  if (event.what === 'blown') play('breath-out', { volume: 0.3, rate: 1.6 });
}
