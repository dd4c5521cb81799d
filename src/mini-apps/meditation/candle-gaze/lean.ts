import { clamp } from '@/kit/numbers/random';

/** How far a finger makes the flame lean, from its place beside the middle of the glow. To the right is positive. */
export function leanAt(dx: number, dy: number, width: number, height: number) {
  'worklet';
  const near = clamp(1 - Math.abs(dy) / (0.6 * height), 0.2, 1);
  return clamp((-dx / (0.5 * width)) * near, -0.9, 0.9);
}
