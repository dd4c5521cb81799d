import { variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { BoardEvent } from './sim';

/** C D E G A, from low to high. */
const SCALE = [0, 1, 2, 4, 5, 7, 8, 9, 11, 12, 14];
const CLICKS = variants('enamel-click', 3);

export const NONOGRAM_SOUNDS = [
  ...CLICKS,
  'enamel-out',
  'clay-pin',
  'enamel-runs',
  'splash',
  'basin-lap-0',
  'wood-place',
  'lip-pulls',
  'bell-soft',
  'back',
  ...variants('kalimba', SCALE),
];

/** Lets the board be heard and felt: a stroke closes like a zip, each tooth a little higher than the one before. */
export function answer(event: BoardEvent, { play, note, feel }: Tell) {
  if (event.what === 'stroke') return;
  const { what, n } = event;
  if (what === 'click') {
    play(CLICKS[n % 3], { volume: 0.5, rate: 1 + 0.028 * Math.min(n, 15) });
    feel('selection');
  } else if (what === 'out') {
    play('enamel-out', { volume: 0.4, rate: 1 - 0.02 * Math.min(n, 12) });
    feel('light');
  } else if (what === 'pin') {
    play('clay-pin', { volume: 0.45, rate: 1 + 0.03 * (n % 5) });
    feel('light');
  } else if (what === 'met') note('kalimba', SCALE[n % SCALE.length], { volume: 0.2 });
  else if (what === 'snail') play('lip-pulls', { volume: 0.3, rate: 0.8 });
  else if (what === 'melt') {
    play('enamel-runs', { volume: 0.6 });
    feel('success');
  } else if (what === 'splash') {
    play('splash', { volume: 0.5 });
    feel('medium');
  } else if (what === 'hop') {
    play('wood-place', { volume: n ? 0.35 - 0.025 * n : 0.5, rate: 0.9 + 0.04 * (n % 3) });
    feel(n ? 'light' : 'medium');
  } else if (what === 'greet') note('kalimba', SCALE[(3 * n + 2) % SCALE.length], { volume: 0.3 });
  else play('bell-soft', { volume: 0.4 });
}
