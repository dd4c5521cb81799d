// When every glass holds one hue, somebody sets a white carnation into each. All in seconds since then.

const FIRST_FLOWER = 0.7;
const BETWEEN_FLOWERS = 0.24;
const SETTING = 0.5;
const THIRST = 1;
const DRINKING = 6.5;
const LATE = 1.3;

const setAt = (n: number) => {
  'worklet';
  return FIRST_FLOWER + BETWEEN_FLOWERS * n;
};

/** The moment from which so many flowers drink. */
export const drinkingFrom = (flowers: number) => {
  'worklet';
  return setAt(flowers) + SETTING + THIRST;
};

export const turnedAt = (flowers: number) => {
  'worklet';
  return drinkingFrom(flowers) + LATE + DRINKING;
};

/** The moment at which a flower's stem touches the water. */
export const touchesAt = (n: number) => {
  'worklet';
  return setAt(n) + 0.6 * SETTING;
};

/** How far a flower has been set in, and how much it has drunk, from 0 to 1. */
export type Flower = { set: number; drunk: number };

/** Not all flowers are equally thirsty. */
export function flowerAt(bloom: number, n: number, flowers: number): Flower {
  'worklet';
  const set = (bloom - setAt(n)) / SETTING;
  const drunk = (bloom - drinkingFrom(flowers) - LATE * Math.abs(Math.sin(7.3 * n))) / DRINKING;
  return { set: Math.max(0, Math.min(1, set)), drunk: Math.max(0, Math.min(1, drunk)) };
}
