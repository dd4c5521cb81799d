/** It is painted leaning to one side and the other, so often and so far. */
export const LEANS = 9;
export const MOST = 0.75;

export function leanAt(roll: number) {
  'worklet';
  return Math.round(((Math.max(-1, Math.min(1, roll / MOST)) + 1) / 2) * (LEANS - 1));
}
