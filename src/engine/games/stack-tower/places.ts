import { lerp } from '@/kit/numbers/random';
import type { Room } from '../../shared/stage/room';

/** A step along `u` or `v` goes so far to the side and down; a slab is so high. */
export const SIDE = 0.86;
export const DOWN = 0.27;
export const THICK = 30;

/** The view follows the tower from this slab on. */
export const LIFT = 6;
/** How large the towers of the town are at most. */
const TOWN = 0.22;
const PLOTS = 12;
/** Between two towers side by side, in the tower's own measure. */
const APART = 158;

export type Places = {
  width: number;
  height: number;
  /** Points for each of the tower's own measure. */
  scale: number;
  x: number;
  /** Where the foot of the tower stands while the view is on the ground, and where that of the town does. */
  base: number;
  far: number;
  /** The town's foot once the view has stepped back. */
  near: number;
  /** The room for numbers and words. */
  top: number;
  bottom: number;
  still: boolean;
};

export function placesIn({ width, height, top, bottom, still }: Room): Places {
  const room = bottom - top;
  const scale = Math.min(width / 412, room / 560);
  const base = bottom - Math.max(0.22 * room, 118 * scale);
  // While one climbs, the top of an earlier tower stands level with one's own when both have as many slabs.
  const far = base - LIFT * THICK * scale * (1 - TOWN);
  return { width, height, scale, x: width / 2, base, far, near: base + 6 * scale, top, bottom, still };
}

/** How many towers stand on each side of the newest, and how far apart, once the view has stepped back. */
function stepsFor(towers: number) {
  'worklet';
  return Math.max(3, Math.ceil(towers / 2));
}

/** From the middle to the outermost tower. */
const edgeOf = ({ width, scale }: Places) => {
  'worklet';
  return width / 2 - 21 * scale;
};

/** The same once the view has stepped back, where the towers are larger, and stand side by side. */
const wideEdgeOf = ({ width }: Places, steps: number) => {
  'worklet';
  return (width / 2) * ((APART * steps) / (APART * steps + 92));
};

/** How large the town is drawn, so that its tallest tower can be seen whole. A small town is seen from nearer by. */
export function townScale(places: Places, tallest: number, towers: number) {
  'worklet';
  const { near, top, scale } = places;
  const steps = stepsFor(towers);
  const room = wideEdgeOf(places, steps) / steps / (APART * scale);
  return Math.min(room, (near - top - 128 * scale) / (THICK * scale * (tallest + 3)));
}

/** The same seen from the tower that is being built. */
export function farScale(places: Places, tallest: number, towers: number) {
  'worklet';
  return Math.min(TOWN, townScale(places, tallest, towers));
}

/** Where the towers of the town stand, the newest first. Seen from the tower they move aside, so that it hides none of them. */
export function plotX(places: Places, plot: number, towers: number, back: number) {
  'worklet';
  const { x, scale } = places;
  const side = plot % 2 ? 1 : -1;
  const step = Math.floor(plot / 2) % (PLOTS / 2);
  const edge = edgeOf(places);
  const steps = stepsFor(towers);
  return x + side * lerp(lerp(102 * scale, edge, step / 5), (wideEdgeOf(places, steps) * (step + 1)) / steps, back);
}

/** Every other pair stands a little farther off. */
export function plotY({ scale }: Places, plot: number) {
  'worklet';
  return (Math.floor(plot / 2) % 2 ? -11 : 0) * scale;
}
