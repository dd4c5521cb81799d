import type { SkCanvas, SkPaint } from '@shopify/react-native-skia';
import { drawLight } from '@/kit/canvas/light';
import { approach } from '@/kit/numbers/motion';
import type { World } from '../../shared/cards/world';
import type { Places } from './places';
import { CARDS, climbed, STOCK } from './rules';

// Every fourth climb is in fog: he sees as far as his lantern shines, around the last card that was taken. A finger parts the fog for a
// while, and each card from the stock lets it lift.

export type Fog = {
  /** How thick it is on each card, from 0 to 1. */
  thick: number[];
  /** The card by which the lantern stands. */
  lantern: number;
  /** Seconds for which it has lifted. */
  lifts: number;
  drift: number;
};

/** He begins at the foot of the first hill. */
const FIRST = 19;
const LIFTS = 2.6;
/** Seconds in which it goes, and comes back. */
const [GOES, COMES] = [0.16, 1.6];
/** So far it parts around a finger, and so far the lantern shines, in card widths. */
const [HAND, LANTERN] = [1.4, 3.3];

export const newFog = (): Fog => ({ thick: Array(CARDS).fill(0), lantern: FIRST, lifts: 0, drift: 0 });

export const isFoggy = (nth: number) => {
  'worklet';
  return nth % 4 === 3;
};

/** A card was taken, or one came from the stock. */
export function followFog(fog: Fog, before: World['piles'], piles: World['piles']) {
  'worklet';
  for (let n = 0; n < CARDS; n++) if (before[n].length && !piles[n].length) fog.lantern = n;
  if (!climbed(piles)) fog.lantern = FIRST;
  if (piles[STOCK].length < before[STOCK].length) fog.lifts = LIFTS;
}

/** Whether it moves. */
export function stepFog(fog: Fog, { width, height, places }: Places, world: World, dt: number) {
  'worklet';
  const { piles, held, nth = 0 } = world;
  const lies = isFoggy(nth) && climbed(piles) < CARDS;
  fog.lifts = Math.max(0, fog.lifts - dt);
  const { thick, lantern, lifts } = fog;
  let moves = lifts > 0;
  for (let n = 0; n < CARDS; n++) {
    const [x, y] = [places[n].x + width / 2, places[n].y + height / 2];
    const lit = Math.hypot(x - places[lantern].x - width / 2, 0.8 * (places[n].y - places[lantern].y)) < LANTERN * width;
    const near = held !== undefined && Math.hypot(held.x - x, held.y - y) < HAND * width;
    const aim = !lies || lit || near || !piles[n].length ? 0 : lifts > 0 ? 0.25 : 1;
    const before = thick[n];
    thick[n] = approach(before, aim, dt, aim < before ? GOES : COMES);
    if (thick[n] !== before) moves = true;
  }
  if (moves && !world.calm) fog.drift += dt;
  return moves;
}

export function drawFog(canvas: SkCanvas, { thick, drift }: Fog, { width, height, places }: Places, paint: SkPaint) {
  'worklet';
  for (let n = 0; n < CARDS; n++) {
    if (thick[n] < 0.01) continue;
    const [x, y] = [places[n].x + width / 2 + 3 * Math.sin(0.7 * drift + n), places[n].y + 0.45 * height];
    drawLight(canvas, x, y, 1.05 * height, thick[n], paint);
  }
}
