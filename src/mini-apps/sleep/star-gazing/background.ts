import { BlendMode, type SkCanvas, Skia, type SkPaint } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { type Dots, drawDots } from '@/kit/canvas/dots';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, hash01 } from '@/kit/numbers/random';
import { FIELD } from './field';
import { project, type SkyBasis } from './projection';
import { toVec, type Vec } from './sky';
import { SHEET, type StarSheet } from './sprites';

/** A direction, its radius in points, where it is in its twinkling, and its colour in `STAR_RGB`. */
export type FaintStar = { x: number; y: number; z: number; size: number; phase: number; cls: number };

const bytes = atob(FIELD);
const COUNT = bytes.length / 5;
const TINTS = [0, 2, 4];
const word = (at: number) => 256 * bytes.charCodeAt(at) + bytes.charCodeAt(at + 1);

function starOf(i: number) {
  const [x, y, z] = toVec(word(5 * i) * ((2 * Math.PI) / 65536), (word(5 * i + 2) / 65535 - 0.5) * Math.PI);
  const last = bytes.charCodeAt(5 * i + 4);
  return { x, y, z, mag: Math.floor(last / 3) / 10, cls: TINTS[last % 3] };
}

/** The brightest stars without a name here. They stay smaller than those with one, or everybody would tap them. */
export function makeBackground(count: number): FaintStar[] {
  return Array.from({ length: Math.min(count, COUNT) }, (_, i) => {
    const { mag, ...star } = starOf(i);
    return { ...star, size: clamp(1.25 - 0.36 * (mag - 2.6), 0.35, 1.25), phase: 6.28 * hash01(4.1 * i) };
  });
}

/** The sky is looked through in patches: so many to each side of a cube around us. */
const SIDES = 5;

/** All fainter stars, patch by patch. */
export type Dust = {
  /** Three numbers for each star's direction, and one for its radius. */
  stars: Float32Array;
  /** Of each patch the middle, the cosine of its reach, and where its stars begin and end. */
  patches: Float32Array;
  /** As many as a view may hold. */
  dots: Dots;
  /** How many of them are seen, and from where: the middle of the view and its scale. */
  last: { shown: number; c: Vec; scale: number };
};

function patchOf(x: number, y: number, z: number) {
  const reach = [Math.abs(x), Math.abs(y), Math.abs(z)];
  const far = Math.max(...reach);
  const axis = reach.indexOf(far);
  const wall = 2 * axis + ([x, y, z][axis] < 0 ? 1 : 0);
  const [u, v] = [x, y, z].filter((_, i) => i !== axis).map((part) => Math.min(SIDES - 1, Math.floor(((part / far + 1) / 2) * SIDES)));
  return (wall * SIDES + u) * SIDES + v;
}

const MOST = 1000;
/** In points: what is smaller on the screen stays in the dark. */
const FAINTEST = 0.35;

function dim(paint: SkPaint) {
  paint.setAlphaf(0.62);
  return paint;
}

export function newDust(from: number, { image, at }: StarSheet): Dust {
  const patches: ReturnType<typeof starOf>[][] = Array.from({ length: 6 * SIDES * SIDES }, () => []);
  for (let i = from; i < COUNT; i++) {
    const star = starOf(i);
    patches[patchOf(star.x, star.y, star.z)].push(star);
  }
  let begin = 0;
  return {
    stars: Float32Array.from(patches.flat().flatMap(({ x, y, z, mag }) => [x, y, z, 0.6 * 0.7 ** (mag - 4.5)])),
    patches: Float32Array.from(
      patches.flatMap((stars) => {
        const sum = stars.reduce(([a, b, c], { x, y, z }) => [a + x, b + y, c + z], [0, 0, 0]);
        const length = Math.hypot(...sum) || 1;
        const [x, y, z] = sum.map((part) => part / length);
        const reach = Math.min(1, ...stars.map((star) => star.x * x + star.y * y + star.z * z));
        begin += stars.length;
        return [x, y, z, Math.acos(reach), begin - stars.length, begin];
      }),
    ),
    dots: {
      image,
      sprites: Array.from({ length: MOST }, () => at('point', 1)),
      places: Array.from({ length: MOST }, () => Skia.RSXform(1, 0, AWAY, AWAY)),
      paint: dim(newPaint(BlendMode.Plus)),
    },
    last: { shown: 0, c: [0, 0, 0], scale: 0 },
  };
}

/** Where a star waits that cannot be seen. One of no size would take all the others with it. */
const AWAY = -999;

/** Below it there are trees and ground, as a share of the height. */
const GROUND = 0.88;

/** Puts each star where it belongs. `far` is how far from the middle of the view the screen reaches, in radians. */
function place({ stars, patches, dots, last }: Dust, basis: SkyBasis, { width, height }: PlayArea, far: number, zoom: number) {
  'worklet';
  const { c } = basis;
  const { cell, radius } = SHEET.point;
  const at = [0, 0, 0];
  const nearest = Math.cos(far);
  let n = 0;
  for (let p = 0; p < patches.length; p += 6) {
    const near = patches[p] * c[0] + patches[p + 1] * c[1] + patches[p + 2] * c[2];
    if (near < Math.cos(Math.min(Math.PI, far + patches[p + 3]))) continue;
    for (let i = 4 * patches[p + 4]; i < 4 * patches[p + 5] && n < dots.places.length; i += 4) {
      const shine = stars[i + 3] * zoom - FAINTEST;
      if (shine < 0) break; // the patch begins with its brightest
      const [x, y, z] = [stars[i], stars[i + 1], stars[i + 2]];
      if (x * c[0] + y * c[1] + z * c[2] < nearest) continue;
      if (!project(basis, x, y, z, at) || at[0] < 0 || at[0] > width || at[1] < 0 || at[1] > GROUND * height) continue;
      const size = Math.min(stars[i + 3] * zoom, 0.12 + 8 * shine) / radius; // they come out one by one as one looks closer
      dots.places[n++].set(size, 0, at[0] - (size * cell) / 2, at[1] - (size * cell) / 2);
    }
  }
  for (let i = n; i < last.shown; i++) dots.places[i].set(1, 0, AWAY, AWAY);
  last.shown = n;
}

/** In points: until the sky has moved so far, its faintest stars stay where they are. */
const STEP = 0.1;

export function drawDust(canvas: SkCanvas, dust: Dust, basis: SkyBasis, area: PlayArea, far: number, zoom: number) {
  'worklet';
  const { last, dots } = dust;
  const { c, scale } = basis;
  const moved = Math.hypot(c[0] - last.c[0], c[1] - last.c[1], c[2] - last.c[2]) * scale;
  if (moved > STEP || scale !== last.scale) {
    place(dust, basis, area, far, zoom);
    last.c = c;
    last.scale = scale;
  }
  drawDots(canvas, dots);
}
