/*
 * Paints, draws and frees the picture of one place: a drifting painting, its particles, and a
 * vignette over both. paintPlace makes the images once for a given area and scene, drawPlace
 * combines them for a moment in seconds, and freePlace disposes of them, after which the same art
 * must not be drawn again. A scene without a painting still gets particles and a vignette.
 */
import { FilterMode, MipmapMode, type SkCanvas, type SkImage } from '@shopify/react-native-skia';
import { across, around, newPaint } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import type { SceneId } from '@/kit/look/art';
import { sceneArt } from '@/kit/look/art';
import { hashSeed } from '@/kit/numbers/random';
import { driftOf } from './drift';
import { moodFor } from './moods';
import { drawParticles, type ParticleArt, paintParticles } from './particleArt';

export const NIGHT = '#0A0B0A';

export type PlaceArt = { painting?: SkImage; seed: number; vignette: Still; particles: ParticleArt };

/**
 * Object.hasOwn keeps an unknown name, or an inherited one such as 'toString', from being taken
 * for a painting.
 */
export async function paintPlace(area: PlayArea, scene: string): Promise<PlaceArt> {
  return {
    painting: Object.hasOwn(sceneArt, scene) ? await loadImage(sceneArt[scene as SceneId]) : undefined,
    seed: hashSeed(scene),
    vignette: paintVignette(area),
    particles: paintParticles(area, moodFor(scene)),
  };
}

export function freePlace({ painting, vignette, particles }: PlaceArt) {
  'worklet';
  for (const image of [painting, vignette.image, particles.dots.image]) image?.dispose();
}

/** Dark corners, and bands behind the title and the controls. */
function paintVignette({ width, height }: PlayArea) {
  const corners = around([width / 2, 0.45 * height], 0.75 * Math.max(width, height), [
    [0, NIGHT, 0],
    [0.6, NIGHT, 0],
    [1, NIGHT, 0.5],
  ]);
  const above = across(
    [0, 0],
    [0, Math.min(160, 0.24 * height)],
    [
      [0, NIGHT, 0.6],
      [0.5, NIGHT, 0.3],
      [1, NIGHT, 0],
    ],
  );
  const below = across(
    [0, 0.62 * height],
    [0, height],
    [
      [0, NIGHT, 0],
      [1, NIGHT, 0.6],
    ],
  );
  return paintStill([0, 0, width, height], (canvas) => [corners, above, below].map((paint) => canvas.drawPaint(paint)), 1);
}

const PLAIN = newPaint();

/** Draws a place; its particles may be left out. */
export function drawPlace(canvas: SkCanvas, seconds: number, area: PlayArea, art: PlaceArt, lively: boolean) {
  'worklet';
  const { painting, seed, vignette, particles } = art;
  // Without a painting, 9 by 16 still gives driftOf a format, and the stars follow the offset that
  // results.
  const whole = { x: 0, y: 0, width: painting?.width() ?? 9, height: painting?.height() ?? 16 };
  const { x, y, width, height } = driftOf(seconds, area, seed, whole.width / whole.height);
  // The drift moves the middle, but a rectangle needs its corner. With a view of 400 by 800, a
  // 9:16 painting, an odd seed not divisible by 3 and second 0, it reaches from x = -94.5 to 406,
  // so both sides stay covered.
  const place = { x: (area.width - width) / 2 + x, y: (area.height - height) / 2 + y, width, height };
  if (painting) canvas.drawImageRectOptions(painting, whole, place, FilterMode.Linear, MipmapMode.None, PLAIN);
  if (lively) {
    canvas.save();
    // Stars belong to the sky, not to the air before it.
    if (particles.kind === 'stars') canvas.translate(x, y);
    drawParticles(canvas, seconds, area, particles);
    canvas.restore();
  }
  // Comes last, so that it darkens the particles too.
  drawStill(canvas, vignette, PLAIN);
}
