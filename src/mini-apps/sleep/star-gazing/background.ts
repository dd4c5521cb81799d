import { BlendMode, type SkCanvas, type SkHostRect, Skia, type SkPaint, type SkPicture, type SkRSXform } from '@shopify/react-native-skia';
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

/** All fainter stars. */
export type Dust = {
  /** Three numbers for each star's direction, and one for its radius: the brightest first. */
  stars: Float32Array;
  /** Those that are seen. */
  dots: Dots;
  /** As many places as a view may need. */
  places: SkRSXform[];
  sprite: SkHostRect;
  /** How they were seen last, and from where: the middle of the view and its scale. */
  last: { picture?: SkPicture; c: Vec; scale: number };
};

const MOST = 1000;
/** In points: what is smaller on the screen stays in the dark. */
const FAINTEST = 0.35;

function dim(paint: SkPaint) {
  paint.setAlphaf(0.62);
  return paint;
}

export function newDust(from: number, { image, at }: StarSheet): Dust {
  const stars = new Float32Array(4 * (COUNT - from));
  for (let i = from; i < COUNT; i++) {
    const { x, y, z, mag } = starOf(i);
    stars.set([x, y, z, 0.6 * 0.7 ** (mag - 4.5)], 4 * (i - from));
  }
  return {
    stars,
    dots: { image, sprites: [], places: [], paint: dim(newPaint(BlendMode.Plus)) },
    places: Array.from({ length: MOST }, () => Skia.RSXform(1, 0, 0, 0)),
    sprite: at('point', 1),
    last: { c: [0, 0, 0], scale: 0 },
  };
}

/** Below it there are trees and ground, as a share of the height. */
const GROUND = 0.88;

/** Puts each star where it belongs. `far` is how far from the middle of the view the screen reaches, in radians. */
function place({ stars, dots, places, sprite }: Dust, basis: SkyBasis, { width, height }: PlayArea, far: number, zoom: number) {
  'worklet';
  const { c } = basis;
  const { cell, radius } = SHEET.point;
  const nearest = Math.cos(far);
  const at = [0, 0, 0];
  dots.places.length = 0;
  dots.sprites.length = 0;
  for (let i = 0; i < stars.length && dots.places.length < places.length; i += 4) {
    const shine = stars[i + 3] * zoom - FAINTEST;
    if (shine < 0) break;
    if (stars[i] * c[0] + stars[i + 1] * c[1] + stars[i + 2] * c[2] < nearest) continue;
    if (!project(basis, stars[i], stars[i + 1], stars[i + 2], at) || at[0] < 0 || at[0] > width || at[1] < 0 || at[1] > GROUND * height)
      continue;
    const size = Math.min(stars[i + 3] * zoom, 0.12 + 8 * shine) / radius; // they come out one by one as one looks closer
    const star = places[dots.places.length];
    star.set(size, 0, at[0] - (size * cell) / 2, at[1] - (size * cell) / 2);
    dots.places.push(star);
    dots.sprites.push(sprite);
  }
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
    const recorder = Skia.PictureRecorder();
    drawDots(recorder.beginRecording(), dots);
    last.picture?.dispose();
    last.picture = recorder.finishRecordingAsPicture();
    recorder.dispose();
    last.c = c;
    last.scale = scale;
  }
  if (last.picture) canvas.drawPicture(last.picture);
}
