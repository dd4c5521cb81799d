import { record, type Still } from '@/kit/canvas/still';
import { drawPlain, paintNeighbour } from './land';
import { LOOKS } from './looks';
import type { Places } from './places';
import { build } from './rules';
import { hueOf, type Kept, type World } from './world';

const lookOf = (dark: boolean) => LOOKS[dark ? 'dark' : 'light'];

/** A finished tower as it stands in the town; the tallest ever has a golden flag, and the newest stands out. */
export function paintTower(
  tower: { drops: number[]; built: number; done?: boolean },
  best: number,
  dark: boolean,
  { scale }: Places,
): Still {
  const { drops, built, done } = tower;
  const { slabs } = build(drops);
  return paintNeighbour(slabs, hueOf(built), slabs.length - 1 >= best, lookOf(dark), scale, done ? 0.06 : undefined);
}

/** For the picture that covers the next opening: it is painted without the graphics card, where fine light takes long. */
export function plainWorld(world: World, { drops, built, done }: Kept, dark: boolean): World {
  if (done) return world;
  return { ...world, does: 'ends', plain: record((canvas) => drawPlain(canvas, build(drops).slabs, hueOf(built), lookOf(dark))) };
}
