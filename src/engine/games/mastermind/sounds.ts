import { variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { LockEvent } from './sim';

const SETS = variants('marble-sets', 3);
const CLACKS = variants('pin-clack', 2);
const TICKS = variants('pin-tick', 2);

export const LOCK_SOUNDS = [
  ...SETS,
  ...CLACKS,
  ...TICKS,
  'glass-touch',
  'bow-creaks',
  'bow-snaps',
  'lock-springs',
  'sugar-runs',
  'mint-rocks',
  'bell-soft',
  'back',
];

/** Each lock is smaller, and so higher. */
const PITCH = [1, 1.12, 1.26];

/** Lets the lock be heard and felt: one could play it with closed eyes. */
export function answer({ what, n }: LockEvent, stage: number, { play, feel }: Tell) {
  const pitch = PITCH[stage] ?? 1;
  if (what === 'take') {
    play('glass-touch', { volume: 0.3, rate: 1 + 0.04 * n });
    feel('selection');
  } else if (what === 'glass') play('glass-touch', { volume: 0.45, rate: 0.7 });
  else if (what === 'set') {
    play(SETS[n % 3], { volume: 0.5, rate: pitch * (1 + 0.02 * n) });
    feel('light');
  } else if (what === 'clack') {
    play(CLACKS[n % 2], { volume: 0.75, rate: pitch });
    feel('heavy');
  } else if (what === 'tick') {
    play(TICKS[n % 2], { volume: 0.5, rate: pitch });
    feel('selection');
  } else if (what === 'bow') play('bow-creaks', { volume: 0.3, rate: pitch });
  else if (what === 'snap') {
    play('bow-snaps', { volume: 0.4, rate: pitch });
    feel('rigid');
  } else if (what === 'sugar') play('sugar-runs', { volume: Math.min(0.5, 0.12 + n / 1500) });
  else if (what === 'open') {
    play('lock-springs', { volume: 0.6, rate: pitch });
    feel('success');
  } else if (what === 'mint') {
    play('mint-rocks', { volume: 0.45 });
    feel('soft');
  } else if (what === 'stands') play('bell-soft', { volume: 0.4 });
}
