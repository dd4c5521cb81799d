import type { PlayArea } from '@/kit/frame/area';
import { clamp } from '@/kit/numbers/random';
import { WOOD } from './pictures';

/** Where the ground begins, as a share of the height. */
export const HORIZON = 0.86;

/** The wood reaches to both sides. */
export function woodSize({ width }: PlayArea) {
  'worklet';
  return Math.max(1, width / WOOD.width);
}

/** In points. */
const FADE = 36;

/** How much is seen of a name at such a height, from 0 to 1: between the trees its letters would be cut to pieces. */
export function aboveTrees(y: number, area: PlayArea) {
  'worklet';
  const treetops = HORIZON * area.height - (WOOD.horizon - WOOD.treetop) * woodSize(area);
  return clamp((treetops - y) / FADE, 0, 1);
}
