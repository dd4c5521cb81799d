import { type SkCanvas, type SkImage, Skia } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { type Dots, drawDots } from '@/kit/canvas/dots';
import type { PlayArea } from '@/kit/frame/area';
import { hash01, lerp } from '@/kit/numbers/random';
import { BLADES, sourceOf, THINGS, TUFTS } from './pictures';
import { makeLayout } from './sim';

type Stalk = {
  part: typeof TUFTS;
  x: number;
  y: number;
  /** 1 is as large as it was painted. */
  size: number;
  /** In radians, as is `sway`: how far the wind moves it. */
  lean: number;
  sway: number;
  phase: number;
};

/** The grass before the sheep: it sways, all of it drawn at once. */
export type Grass = { stalks: Stalk[]; atlas: Dots };

/** Tufts from behind to the front, then a row of blades at the lower edge. */
function makeStalks({ width, height }: PlayArea): Stalk[] {
  const { s, ground } = makeLayout({ width, height });
  const tufts = Math.round(width / 5);
  const blades = Math.round(width / 6);
  const tuft = (i: number): Stalk => {
    const near = (i + 0.5) / tufts;
    const y = lerp(ground + 16 * s, height, near);
    return { part: TUFTS, x: hash01(i + 0.7) * width, y, size: s * lerp(0.55, 1.15, near), lean: 0, sway: 0.13, phase: 6.28 * hash01(i) };
  };
  const blade = (i: number): Stalk => {
    const size = (s * (34 + 40 * hash01(i + 9))) / 48;
    const lean = (hash01(i + 3) - 0.5) * 0.6;
    return { part: BLADES, x: ((i + hash01(i)) * width) / blades, y: height + 4, size, lean, sway: 0.16, phase: 6.28 * hash01(i + 5) };
  };
  return [...Array.from({ length: tufts }, (_, i) => tuft(i)), ...Array.from({ length: blades }, (_, i) => blade(i))];
}

export function newGrass(area: PlayArea, things: SkImage): Grass {
  const stalks = makeStalks(area);
  const sprites = stalks.map(({ part }, i) => sourceOf({ ...part, x: part.x + (i % part.kinds) * part.width }));
  return { stalks, atlas: { image: things, sprites, places: stalks.map(() => Skia.RSXform(1, 0, 0, 0)), paint: newPaint() } };
}

export function drawGrass(canvas: SkCanvas, { stalks, atlas }: Grass, t: number) {
  'worklet';
  for (let i = 0; i < stalks.length; i++) {
    const { part, x, y, size, lean, sway, phase } = stalks[i];
    // Gusts run over the meadow.
    const wind = 0.6 + 0.4 * Math.sin(0.5 * t - x / 90 - y / 60);
    const turn = lean + sway * wind * (Math.sin(0.9 * t + phase) + 0.5);
    const cos = (Math.cos(turn) * size) / THINGS.detail;
    const sin = (Math.sin(turn) * size) / THINGS.detail;
    const footX = -part.left * THINGS.detail;
    const footY = -part.top * THINGS.detail;
    atlas.places[i].set(cos, sin, x - cos * footX + sin * footY, y - sin * footX - cos * footY);
  }
  drawDots(canvas, atlas);
}
