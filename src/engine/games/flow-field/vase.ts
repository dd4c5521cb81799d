import type { PlayArea } from '@/kit/frame/area';

/** The vase, in shares of the sheet that can be seen: half of it at its widest, where its middle stands, and how much it leans to the eye. */
export const VASE = { wide: 0.28, middle: 0.515, high: 1.1, highest: 0.47, lean: 0.17, belly: 0.56 };

/** How wide it is, from its mouth at 0 to its foot at 1, for each point of `wide`. */
export function formAt(down: number) {
  'worklet';
  return 0.4 + 0.6 * Math.exp(-((down - VASE.belly) ** 2) / 0.09) + 0.2 * Math.exp(-down / 0.05);
}

export function vaseIn({ width, height }: PlayArea) {
  'worklet';
  const high = Math.min(VASE.high * width, VASE.highest * height);
  return { x: width / 2, top: VASE.middle * height - high / 2, high, wide: VASE.wide * width };
}
