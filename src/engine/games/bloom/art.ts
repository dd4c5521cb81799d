/*
 * Prepares the pictures, paints and soft lights that drawing needs, and frees the images again.
 * paintBloom loads three pictures for the light or dark look, paints the rest once, and gathers
 * everything in one BloomArt, so that a frame mostly just stamps what is ready. The cloth is
 * painted for one area and one place of the record, so other measures need new art. freeBloom has
 * to come after the last drawing.
 */
import { BlendMode, type SkImage, Skia, type SkPaint, type SkRect } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { fill, newPaint } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { newSoft, type Soft } from '@/kit/canvas/soft';
import { paintStill, type Still, stillOf } from '@/kit/canvas/still';
import type { Looks } from '../../shared/stage/useToy';
import { ARM, GRAMOPHONE, PETALS, type Place } from './layout';
import {
  COLOURS,
  HIGH,
  keeping,
  LABELS,
  LOW,
  paintBead,
  paintBee,
  paintCloth,
  paintLabel,
  paintMouth,
  paintSpark,
  paintTail,
  paintWarp,
  paintWing,
} from './paint';

export type BloomArt = {
  cloth: Still;
  gramophone: Still;
  arm: Still;
  /**
   * One sheet with the petals and their shades; `columns` and `shades` say which part of it to
   * take.
   */
  petals: SkImage;
  /** Where each petal and its shade lie in their picture, and where they are drawn, growing upwards from the root. */
  columns: SkRect[];
  shades: SkRect[];
  petal: SkRect;
  mouth: Still;
  labels: Still[];
  warp: Still;
  /** As a touch made it, and after a hand held the record while it came round. */
  spark: { high: Still; low: Still };
  /** A petal in the air: small, and paler than the flower, so that one sees it before it. */
  loose: Still;
  tail: { high: Still; low: Still };
  bee: Still;
  wing: Still;
  bead: Still;
  /**
   * Shared by most of the drawing, so whoever lowers its alpha has to set it back to 1, or the
   * next picture comes out faint.
   */
  over: SkPaint;
  /** It grows dark where the tone is deep. */
  dusk: SkPaint;
  inside: SkPaint;
  shade: Soft;
  flare: Soft;
  glow: Soft;
  mirrored: Soft;
};

const tailOf = (inks: typeof HIGH) => paintStill([0.8, -0.6, 0.25, 0.65], (canvas) => paintTail(canvas, inks), 400);

/** Pixels for the radius of a light. */
const SPOT = 48;

/**
 * Same order as in DARK, because paintBloom takes the loaded images by position: gramophone, arm,
 * then petals.
 */
const LIGHT = ['bloom-gramophone', 'bloom-arm'] as const;
const DARK = ['bloom-gramophone-dark', 'bloom-arm-dark'] as const;

const placed = (image: SkImage, { left, top, width, height }: typeof ARM) => stillOf(image, [left, top, width, height]);

export async function paintBloom(place: Place, { dark, area }: Looks): Promise<BloomArt> {
  const colours = COLOURS[dark ? 'dark' : 'light'];
  const names = [...(dark ? DARK : LIGHT), 'bloom-petals'] as const;
  // Promise.all keeps the order of the names, whichever loads first. If one fails, the whole call
  // rejects and there is no art.
  const [gramophone, arm, petals] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const { count, width, length, scale, shade } = PETALS;
  // Petals stand side by side in the sheet, so the one at index 2 starts two scaled widths from
  // the left. Their shades lie in the row below, resized by `shade`.
  const columns = Array.from({ length: count }, (_, at) => ({ x: at * width * scale, y: 0, width: width * scale, height: length * scale }));
  // A square around the origin, so that a stamp turns about its own middle: radius 1.2 reaches
  // from -1.2 to 1.2.
  const disc = (radius: number, paint: Parameters<typeof paintStill>[1], detail: number) =>
    paintStill([-radius, -radius, 2 * radius, 2 * radius], paint, detail);
  // `petal` has its root at y 0 and its tip at -length, so scaling makes it grow from the root.
  return {
    cloth: paintStill([0, 0, area.width, area.height], (canvas) => paintCloth(canvas, place, area, colours), 0.3),
    gramophone: placed(gramophone, GRAMOPHONE),
    arm: placed(arm, ARM),
    petals,
    columns,
    shades: columns.map(({ x, width: wide, height }) => ({ x: x * shade, y: height, width: wide * shade, height: height * shade })),
    petal: { x: -width / 2, y: -length, width, height: length },
    mouth: disc(1.2, paintMouth, 110),
    labels: LABELS.map((ink) => disc(1, (canvas) => paintLabel(canvas, ink, colours.label), 130)),
    warp: disc(1, paintWarp, 150),
    spark: { high: disc(1, (canvas) => paintSpark(canvas, HIGH), 60), low: disc(1, (canvas) => paintSpark(canvas, LOW), 60) },
    bee: disc(1.2, (canvas) => paintBee(canvas, dark), 80),
    wing: disc(1, paintWing, 40),
    loose: disc(
      1,
      (canvas) =>
        canvas.drawImageRect(petals, columns[0], Skia.XYWHRect(-width / length, -1, (2 * width) / length, 2), keeping(colours.loose)),
      45,
    ),
    tail: { high: tailOf(HIGH), low: tailOf(LOW) },
    bead: disc(1.8, paintBead, 20),
    over: newPaint(),
    dusk: fill(colours.shadow),
    inside: keeping(colours.petal),
    shade: newSoft(colours.shadow, SPOT),
    flare: newSoft('#FFC890', SPOT, BlendMode.Plus),
    glow: newSoft('#FF8CC0', SPOT, BlendMode.Plus),
    mirrored: newSoft('#E070A8', SPOT, BlendMode.Plus),
  };
}

export function freeBloom(art: BloomArt) {
  'worklet';
  const { cloth, gramophone, arm, mouth, labels, warp, spark, loose, tail, bead, bee, wing, shade, flare, glow, mirrored } = art;
  const lights = [shade, flare, glow, mirrored].map(({ spot }) => spot);
  const sparks = [spark.high, spark.low, tail.high, tail.low];
  // Soft lights keep their image in `spot`, and `petals` is a bare image, so it is disposed on its
  // own below. A new picture has to be named here too, or it is not freed with the others.
  for (const { image } of [cloth, gramophone, arm, mouth, ...labels, warp, ...sparks, loose, bead, bee, wing, ...lights]) image.dispose();
  art.petals.dispose();
}
