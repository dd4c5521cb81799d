import { clamp, lerp } from '@/kit/numbers/random';

/**
 * How a crayon or a pencil is held. Whoever goes quickly to and fro means to shade, and it lies down on its side; corners of a slow hand are
 * still a line. `flat` goes from 0 to 1, `way` is where the hand has been going, and `turns` counts how often it has just turned back.
 */
export type Side = { flat: number; way: readonly [number, number]; turns: number };

/** Points a second. */
const SHADES = 560;
/** A turn is forgotten after so many seconds. */
const FORGETS = 0.75;

export function leanOver(side: Side, dx: number, dy: number, speed: number) {
  'worklet';
  const far = Math.hypot(dx, dy);
  if (far === 0) return;
  const back = (dx * side.way[0] + dy * side.way[1]) / far < -0.15;
  if (back) side.turns += 1;
  const shades = back && side.turns > 1.25 && (speed > SHADES || side.flat > 0.4);
  side.flat = clamp(side.flat + (shades ? 0.6 : -far / 1100), 0, 1);
  const follows = back ? 1 : clamp(far / 40, 0, 1);
  side.way = [lerp(side.way[0], dx / far, follows), lerp(side.way[1], dy / far, follows)];
}

export function forgetTurns(side: Side, dt: number) {
  'worklet';
  side.turns = Math.max(0, side.turns - dt / FORGETS);
}
