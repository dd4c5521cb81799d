import { clamp } from '@/kit/numbers/random';
import type { OpenGame } from '../../open';
import { useTurning } from '../../shared/ratchet/useTurning';
import { another, variants } from '../../shared/sounds/variants';
import type { Tell } from '../../shared/stage/useGame';
import { type CarpetEvent, EARTH, HAIR, LEAF, THREAD, TUFT } from './world';

const HAIRS = variants('vacuum-hair', 2);
const CRUMBS = variants('vacuum-crumb', 4);
const CHAIRS = variants('vacuum-chair', 2);
const STEPS = variants('snow-step', 2);
export const VACUUM_SOUNDS = [
  ...CRUMBS,
  ...HAIRS,
  ...CHAIRS,
  'vacuum-gasps',
  'motor-chokes',
  'cloth-lift',
  'cloth-flop-0',
  'cat-purrs',
  ...STEPS,
  'click-soft',
];
const SOFT = [HAIR, TUFT, THREAD, LEAF];

let rattled = 0;

/** The motor purrs as fast as the hand goes, and strains with a sock in its mouth; each crumb rattles as heavy as it is. */
export function useVacuumSounds(game: OpenGame, { play, feel }: Tell) {
  const motor = useTurning('vacuum-hum', game);
  return (event: CarpetEvent) => {
    if (event.what === 'hum') {
      const quick = clamp(event.purr, 0, 1.2);
      motor(event.load ? 0.72 : 0.88 + 0.26 * quick, (event.load ? 0.5 : 0.32) + 0.4 * quick);
    }
    if (event.what === 'crumb') {
      const { kind = 0, strength } = event;
      if (SOFT.includes(kind)) return play(another(HAIRS), { volume: 0.5, rate: 1.1 });
      // a heap is a rattle, not a hundred clicks
      const now = performance.now();
      if (now - rattled < 24) return;
      rattled = now;
      play(another(CRUMBS), { volume: 0.25 + 0.4 * strength, rate: (kind === EARTH ? 0.72 : 1.15) / (0.6 + 0.4 * strength) });
      feel('selection');
    }
    if (event.what === 'hair') play(another(HAIRS), { volume: 0.4, rate: 0.85 });
    if (event.what === 'turned') play('click-soft', { volume: 0.06 + 0.1 * event.strength, rate: 0.7 });
    if (event.what === 'bump') {
      play(another(CHAIRS), { volume: 0.3 + 0.5 * event.strength });
      feel('light');
    }
    if (event.what === 'stuck') {
      play('motor-chokes', { volume: 0.3, rate: 1.1 });
      feel('medium');
    }
    if (event.what === 'freed') {
      play('vacuum-gasps', { volume: 0.6 });
      feel('light');
    }
    if (event.what === 'rolls') play('cloth-flop-0', { volume: 0.15 + 0.25 * event.strength, rate: 1.5 });
    if (event.what === 'took') {
      play('cloth-lift', { volume: 0.5 });
      feel('soft');
    }
    if (event.what === 'step') play(another(STEPS), { volume: 0.05, rate: 1.5 });
    if (event.what === 'asleep' || event.what === 'purr') {
      play('cat-purrs', { volume: 0.6 });
      feel('soft');
    }
    if (event.what === 'clean') feel('success');
  };
}
