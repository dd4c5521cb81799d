// When all is sorted, the flowers drink. All in seconds since then.

/** Time enough for the last flower to come, and to be looked at. */
export const DRINKING_FROM = 1.9;
const DRINKING = 6.5;
const LATE = 1.3;
export const TURNED_AT = DRINKING_FROM + LATE + DRINKING;

/** How much the flower in a glass has drunk, from 0 to 1. Not all are equally thirsty. */
export function drunkAt(bloom: number, glass: number) {
  'worklet';
  return Math.max(0, Math.min(1, (bloom - DRINKING_FROM - LATE * Math.abs(Math.sin(7.3 * glass))) / DRINKING));
}
