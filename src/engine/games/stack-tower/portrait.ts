import { record, type Still } from '@/kit/canvas/still';
import type { Art } from './art';
import { drawPlain, paintNeighbour } from './land';
import { LOOKS } from './looks';
import type { Places } from './places';
import { build } from './rules';
import { hueOf, type Kept, type World } from './world';

export type Finished = { drops: number[]; built: number; done?: boolean };

const lookOf = (dark: boolean) => LOOKS[dark ? 'dark' : 'light'];

/** A finished tower as it stands in the town; the tallest ever has a golden flag, and the newest stands out. */
export function paintTower({ drops, built, done }: Finished, best: number, dark: boolean, { scale }: Places, { tenants }: Art): Still {
  const { slabs } = build(drops);
  const seen = {
    slabs,
    built,
    hue: hueOf(built),
    best: slabs.length - 1 >= best,
    look: lookOf(dark),
    scale,
    haze: done ? 0.06 : undefined,
  };
  return paintNeighbour(seen, tenants);
}

/** For the picture that covers the next opening: it is painted without the graphics card, where fine light takes long. */
export function plainWorld(world: World, { drops, built, done }: Kept, dark: boolean): World {
  if (done) return world;
  return { ...world, does: 'ends', plain: record((canvas) => drawPlain(canvas, build(drops).slabs, hueOf(built), lookOf(dark))) };
}
