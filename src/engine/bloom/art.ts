/*
 * Prepares the pictures and paints for one theme and one size of the play area, so that a frame
 * only has to stamp them. Loaded images come first, because the loose petal is painted from one of
 * them; the rest is painted into stills around their own origin. The images stay in use until
 * freeBloom disposes of them, after which the art must not be drawn.
 */
import { BlendMode, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { newPaint } from '@/kit/canvas/brush';
import { softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { ARM, GRAMOPHONE, PETALS, type Place } from './layout';
import {
  COLOURS,
  keeping,
  LABELS,
  paintBead,
  paintCloth,
  paintLabel,
  paintMouth,
  paintSpark,
  paintTail,
  paintWarp,
  silhouette,
} from './paint';

type Rect = { x: number; y: number; width: number; height: number };

export type BloomArt = {
  cloth: Still;
  gramophone: Still;
  arm: Still;
  petals: SkImage;
  /** Where each petal lies in their picture, and where it is drawn, growing upwards from its root. */
  columns: Rect[];
  petal: Rect;
  mouth: Still;
  labels: Still[];
  warp: Still;
  spark: Still;
  /** A petal in the air: small, and paler than the flower, so that one sees it before it. */
  loose: Still;
  tail: Still;
  bead: Still;
  over: SkPaint;
  inside: SkPaint;
  /** The shade that a petal throws on what lies under it. */
  under: SkPaint;
  shade: SkPaint;
  flare: SkPaint;
  glow: SkPaint;
  mirrored: SkPaint;
};

const LIGHT = ['bloom-gramophone', 'bloom-arm'] as const;
const DARK = ['bloom-gramophone-dark', 'bloom-arm-dark'] as const;

const placed = (image: SkImage, { left, top, width, height }: typeof ARM): Still => ({
  image,
  whole: Skia.XYWHRect(0, 0, image.width(), image.height()),
  place: Skia.XYWHRect(left, top, width, height),
});

export async function paintBloom(dark: boolean, place: Place, area: PlayArea): Promise<BloomArt> {
  const colours = COLOURS[dark ? 'dark' : 'light'];
  const names = [...(dark ? DARK : LIGHT), 'bloom-petals'] as const;
  // The results are unpacked by position, so the names must keep this order. If one image fails to
  // load, the whole promise rejects.
  const [gramophone, arm, petals] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const { count, width, length, scale } = PETALS;
  // Columns are measured in the pixels of the petal picture, hence the scale: with a width of 40
  // and a scale of 3, column 2 starts at 240.
  const columns = Array.from({ length: count }, (_, at) => ({ x: at * width * scale, y: 0, width: width * scale, height: length * scale }));
  // The square reaches equally far to all sides of the origin, so a still is placed by its middle.
  const disc = (radius: number, paint: Parameters<typeof paintStill>[1], detail: number) =>
    paintStill([-radius, -radius, 2 * radius, 2 * radius], paint, detail);
  // The loose petal is the first column fitted to a height of 2 with its proportions kept: a petal
  // of 40 by 100 becomes 0.8 by 2.
  return {
    cloth: paintStill([0, 0, area.width, area.height], (canvas) => paintCloth(canvas, place, area, colours), 0.3),
    gramophone: placed(gramophone, GRAMOPHONE),
    arm: placed(arm, ARM),
    petals,
    columns,
    petal: { x: -width / 2, y: -length, width, height: length },
    mouth: disc(1.2, paintMouth, 110),
    labels: LABELS.map((ink) => disc(1, (canvas) => paintLabel(canvas, ink, colours.label), 130)),
    warp: disc(1, paintWarp, 150),
    spark: disc(1, paintSpark, 60),
    loose: disc(
      1,
      (canvas) =>
        canvas.drawImageRect(petals, columns[0], Skia.XYWHRect(-width / length, -1, (2 * width) / length, 2), keeping(colours.loose)),
      45,
    ),
    tail: paintStill([0.8, -0.6, 0.25, 0.65], paintTail, 400),
    bead: disc(1.8, paintBead, 20),
    over: newPaint(),
    inside: keeping(colours.petal),
    under: silhouette(colours.shadow, 0.34),
    shade: softLight(colours.shadow),
    flare: softLight('#FFC890', undefined, BlendMode.Plus),
    glow: softLight('#FF8CC0', undefined, BlendMode.Plus),
    mirrored: softLight('#E070A8', undefined, BlendMode.Plus),
  };
}

export function freeBloom({ cloth, gramophone, arm, petals, mouth, labels, warp, spark, loose, tail, bead }: BloomArt) {
  'worklet';
  // A new still in the art has to be added here too, or its image is not released. The petals are
  // a bare image and so are disposed of apart from the stills.
  for (const { image } of [cloth, gramophone, arm, mouth, ...labels, warp, spark, loose, tail, bead]) image.dispose();
  petals.dispose();
}
