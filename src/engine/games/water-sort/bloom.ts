// When all is sorted, the flowers drink. All in seconds since then.

/** Time enough for the last flower to come, and to be looked at. */
export const DRINKING_FROM = 1.1;
const DRINKING = 5;
const LATE = 1;
export const TURNED_AT = DRINKING_FROM + LATE + DRINKING;

/** How much the flower in a glass has drunk, from 0 to 1. Not all are equally thirsty. */
export function drunkAt(bloom: number, glass: number) {
  'worklet';
  return Math.max(0, Math.min(1, (bloom - DRINKING_FROM - LATE * Math.abs(Math.sin(7.3 * glass))) / DRINKING));
}

/** Flowers of earlier shelves that are kept: as many as one glass can hold. */
export const MOST_KEPT = 11;
/** Seconds from one to the next, as somebody puts them into the glass that was left over. */
const GATHERED_APART = 0.13;

/** Moves on how many stand there. */
export function gather(gathered: number, count: number, dt: number) {
  'worklet';
  return Math.min(count, gathered + dt / GATHERED_APART);
}
