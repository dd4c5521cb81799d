import { BlendMode, type SkCanvas } from '@shopify/react-native-skia';
import { fill } from '@/kit/canvas/brush';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStill, type Still } from '@/kit/canvas/still';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { drawTints, newTints, putTint, type Tints } from '../../shared/atlas/tints';
import type { Looks } from '../../shared/stage/useToy';
import { paintHouse, paintTower } from './facade';
import type { Places, Shape } from './house';
import type { World } from './sim';
import { drawStreetAndSky, freeStreet, paintStreet, type StreetArt } from './street';
import { drawWindows, freeWindows, paintWindows, type WindowArt } from './windows';

export type HouseArt = {
  street: StreetArt;
  windows: WindowArt;
  house: Still;
  /** The house in its dark. */
  shade: Still;
  smoke: Tints;
  /** Light from the windows on the ground. */
  spill: Soft;
  dark: boolean;
};

export async function paintHouseArt(place: Places, house: Shape, looks: Looks): Promise<HouseArt> {
  const { kind } = house;
  return {
    street: paintStreet(place, kind, looks),
    windows: paintWindows(),
    ...(kind === 'tower' ? paintTower(place) : await paintHouse(place, house)),
    smoke: newTints([-1, -1, 2, 2], 1, 40, 24, (canvas) => canvas.drawCircle(0, 0, 0.55, fill('#D9D8F2', 0.7, 0.24))),
    spill: newSoft('#FFBE68', 60, BlendMode.Screen),
    dark: looks.dark,
  };
}

export function freeHouse({ street, windows, house, shade, smoke, spill }: HouseArt) {
  'worklet';
  freeStreet(street);
  freeWindows(windows);
  for (const { image } of [house, shade, spill.spot]) image.dispose();
  smoke.dots.image.dispose();
}

export function drawHouse(canvas: SkCanvas, world: World, area: { width: number; height: number }, art: HouseArt) {
  'worklet';
  const { place, columns, night, shake, puffs, goal } = world;
  const { cell, foot, width, radius } = place;
  drawStreetAndSky(canvas, world, area, art.street, art.dark);
  let lit = 0;
  for (const { glow } of world.windows) lit += glow / world.windows.length;
  canvas.save();
  // it sits down a little when somebody knocks
  canvas.translate(0, foot);
  canvas.scale(1 + 0.006 * shake.at, 1 - 0.01 * shake.at);
  canvas.translate(0, -foot);
  const { plain } = art.street;
  drawStill(canvas, art.house, plain);
  const dusk = goal ? 0.46 * smoothstep(1, 0.3, night) : 0.12 + (art.dark ? 0.14 : 0) + 0.26 * night;
  plain.setAlphaf(clamp(dusk + 0.2 * (1 - lit) * (goal ? 1 - night : 1), 0, 0.72));
  drawStill(canvas, art.shade, plain);
  plain.setAlphaf(1);
  drawWindows(canvas, world, art.windows);
  canvas.restore();
  canvas.save();
  canvas.translate(width / 2, foot + 0.3 * cell);
  canvas.scale(1, 0.3);
  drawSoft(canvas, 0, 0, (radius ? 2 * radius : (0.7 * columns + 0.4) * cell) + 0.2 * cell, 0.5 * lit, art.spill);
  canvas.restore();
  for (const puff of puffs) {
    const grown = cell * puff.size * (0.1 + 0.13 * puff.age);
    putTint(art.smoke, 0, puff.x, puff.y, grown, 0.6 * smoothstep(0, 0.25, puff.age) * smoothstep(2.4, 0.9, puff.age));
  }
  drawTints(canvas, art.smoke);
}
