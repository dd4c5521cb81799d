import { clamp } from '@/kit/numbers/random';
import { variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import type { NutsEvent } from './world';

const TOCKS = variants('steel-tock', 3);
const CLICKS = variants('metal-tick', 3);
const CRUNCH = variants('toast-bite', 2);
export const NUTS_SOUNDS = [
  ...TOCKS,
  ...CLICKS,
  ...CRUNCH,
  'bow-creaks',
  'rust-bell-0',
  'toaster-jumps',
  'dust-flake-1',
  'cloth-flop-0',
  'back',
  'china-bell-0',
  'marble-knock-0',
  'light-hiss',
  'tube-squeak-0',
  'flame',
  'breath-out',
  'drip',
  'switch-clack-0',
  'switch-clack-1',
];
/** The marbles' bells, from the first to the last. */
const TUNE = [1.5, 1.2, 1, 0.75];

/** A nut purrs as fast as it turns; a bolt clicks lower the tighter it is, and creaks at last. */
export function answer(event: NutsEvent, { play, feel }: Tell, purr: (speed: number, loudness: number) => void) {
  const chance = Math.random();
  const wild = 0.96 + 0.08 * chance;
  const any = Math.floor(3 * chance);
  const { what } = event;
  if (what === 'whirl') purr(clamp(event.spin / 80, 0.3, 2), clamp(event.spin / 220, 0.06, 0.5));
  else if (what === 'tock') {
    play(TOCKS[any], { volume: 0.12 + 0.6 * event.hard, rate: (0.9 + 0.15 * event.hard) * wild });
    if (event.hard > 0.4) feel('light');
  } else if (what === 'click') {
    play(CLICKS[any], { volume: 0.3 + 0.3 * event.tight, rate: (1.25 - 0.5 * event.tight) * wild });
    if (event.tight > 0.8) play('bow-creaks', { volume: 0.5 * event.tight, rate: 0.7 * wild });
    feel(event.tight > 0.6 ? 'rigid' : 'selection');
  } else if (what === 'tight') {
    play('steel-tock-0', { volume: 0.9, rate: 0.7 });
    feel('heavy');
  } else if (what === 'refuse') play(CLICKS[any], { volume: 0.35, rate: 0.6 });
  else if (what === 'bare') play('dust-flake-1', { volume: 0.45, rate: wild });
  else if (what === 'bell') play('rust-bell-0', { volume: 0.3, rate: wild });
  else if (what === 'toast') play('toaster-jumps', { volume: 0.7, rate: wild });
  else if (what === 'flop') play('cloth-flop-0', { volume: 0.7, rate: 0.8 });
  else if (what === 'bitten') play(CRUNCH[any % 2], { volume: 0.35, rate: 1.15 * wild });
  else if (what === 'chime') play('china-bell-0', { volume: 0.3, rate: TUNE[event.n] });
  else if (what === 'knock') play('marble-knock-0', { volume: 0.18, rate: wild });
  else if (what === 'another' || what === 'again') feel('light');
  else if (what === 'match') play('flame', { volume: 0.5, rate: 1.1 * wild });
  else if (what === 'puff') play('breath-out', { volume: 0.5, rate: 1.6 * wild });
  else if (what === 'drip') play('drip', { volume: 0.3, rate: (0.9 + 0.3 * chance) * wild });
  else if (what === 'opens') play('cloth-flop-0', { volume: 0.5, rate: 1.25 * wild });
  else if (what === 'switch') play(`switch-clack-${any % 2}`, { volume: 0.7, rate: wild });
  else if (what === 'lid') play('marble-knock-0', { volume: 0.3, rate: 0.6 * wild });
  else if (what === 'whizz') {
    play('light-hiss', { volume: 0.6, rate: 1.2 * wild });
    play('tube-squeak-0', { volume: 0.4, rate: 1.3 * wild });
    feel('soft');
  } else if (what === 'bite') {
    play(CRUNCH[any % 2], { volume: 0.8, rate: wild });
    feel('soft');
  }
}
