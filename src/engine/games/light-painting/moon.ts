import { LAND, MOON } from './looks';

/** Where the moon stands over a window so high, in points of the land. */
export const moonIn = (high: number) => {
  'worklet';
  return { x: MOON.x * LAND.width, y: LAND.height - (1 - MOON.y) * high };
};
