import { clamp } from '@/kit/numbers/random';
import { seenFrom } from './looks';
import type { Night } from './night';

const NEAR = seenFrom(-0.26, 0.58, 4);
export const MOUSE = { x: NEAR.x, y: NEAR.y };
/** Here the wall meets the yard. */
export const WALL = seenFrom(0, 0, 6.4).y;

/** Where the cat sits, and how far it backs away. */
const CAT = { x: 250, y: 590, size: 1.25 };
const BACKS = 34;

/** The nearer the light, the larger the shadow: in heights of a mouse. */
export function shadowOf(gone: number, torch: { x: number; y: number; light: number }, print = 0) {
  'worklet';
  if (gone === 1 && (print || torch.light < 0.1)) return { x: MOUSE.x + 8, size: 7.4, much: print ? 0.62 : 0.35 };
  const [dx, dy] = [MOUSE.x - torch.x, MOUSE.y - torch.y];
  const far = Math.hypot(dx, dy);
  return {
    x: MOUSE.x + clamp(0.8 * dx, -110, 150),
    size: clamp(210 / Math.max(16, far), 0.9, 8),
    much: 0.62 * torch.light * clamp(1.5 - far / 210, 0, 1),
  };
}

const [LARGE, DARES, CALMS, RUNS] = [4.6, 1.5, 3, 1.5];

export function frightenedAt({ gone, beams, since }: Pick<Night, 'gone' | 'beams' | 'since'>) {
  'worklet';
  const shivers = gone > 0.35 && gone < 1 ? 0.9 * Math.sin(46 * since) : 0;
  return { x: CAT.x + BACKS * Math.min(1, gone) + 190 * beams + shivers, y: CAT.y, size: CAT.size, runs: gone === 1 && beams < 1 };
}

/** A cat has its eye on a mouse, until it sees how large that mouse is. Says when it runs. */
export function stepShadow(night: Night, dt: number) {
  'worklet';
  if (night.gone === 1) {
    night.beams = Math.min(1, night.beams + dt / RUNS);
    return false;
  }
  const { size, much } = shadowOf(night.gone, night.torch);
  const large = night.torch.id >= 0 && size > LARGE && much > 0.2;
  const before = night.gone;
  night.gone = clamp(before + (large ? dt / DARES : -dt / CALMS), 0, 1);
  night.comes = night.gone;
  if (before < 0.3 && night.gone >= 0.3) night.events.push({ what: 'shivers' });
  return night.gone === 1;
}
