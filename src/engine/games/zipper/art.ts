import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
  type SkVertices,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, fill, line, lit, newPaint, shape } from '@/kit/canvas/brush';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import { newSoft, type Soft } from '@/kit/canvas/soft';
import { paintStill, type Still } from '@/kit/canvas/still';
import { type Batch, newBatch } from '../../shared/atlas/batch';
import type { Looks } from '../../shared/stage/useToy';
import type { ZipPlace } from './places';
import { CLOTH_DETAIL, CLOTH_TALL, CLOTH_WIDE, CLOTHS, clothLeft, METALS, PART_DETAIL, PART_WIDE, PARTS } from './sheet';
import type { Layer } from './sim';

/** What is seen of the inside of each cloth, beside its teeth. */
const LININGS = ['#B4E2A0', '#E9CF9C', '#7FB7BE', '#F2B66B', '#F0C3D2', '#8FB6A4', '#E7D4F0', '#BFE3B4'];

export type Part = { source: SkHostRect; midX: number; midY: number };
/** What is drawn of a zip, until it moves again. */
export type Drawn = {
  /** Those that are rusty. */
  rust: Batch;
  of?: Layer;
  version: number;
  teeth: Batch;
  left?: SkVertices;
  right?: SkVertices;
  leftLip?: SkVertices;
  rightLip?: SkVertices;
};
export type ZipArt = {
  cloths: { image: SkImage; paint: SkPaint }[];
  lips: { left: SkPaint; right: SkPaint }[];
  metal: SkImage;
  parts: Record<keyof typeof PARTS, Part>[];
  sleepers: SkImage;
  drawn: Drawn[];
  bed: Still;
  evening: Still;
  /** Once all is shut and somebody sleeps. */
  night: Still;
  crease: Still;
  strap: Still;
  pocket: Still;
  /** Outside, when one has come all the way through. */
  morning: Still;
  rust: SkPaint;
  crumbs: Record<'shade' | 'crust' | 'light', SkPaint>;
  /** What shines through the teeth when all are shut. */
  lamp: Soft;
  eyes: Record<'shut' | 'pale' | 'white' | 'open' | 'glint', SkPaint>;
  light: Soft;
  dark: Soft;
  over: SkPaint;
};

function cutCloth(sheet: SkImage, n: number) {
  const [wide, tall] = [Math.round(CLOTH_WIDE[n] * CLOTH_DETAIL), Math.round(CLOTH_TALL * CLOTH_DETAIL)];
  const from = Skia.XYWHRect(Math.round(clothLeft(n) * CLOTH_DETAIL), 0, wide, tall);
  const image = paintImage(wide, tall, (canvas) =>
    canvas.drawImageRectOptions(sheet, from, Skia.XYWHRect(0, 0, wide, tall), FilterMode.Nearest, MipmapMode.None),
  );
  const paint = newPaint();
  const size = Skia.Matrix();
  size.scale(1 / CLOTH_DETAIL, 1 / CLOTH_DETAIL);
  paint.setShader(image.makeShaderOptions(TileMode.Mirror, TileMode.Repeat, FilterMode.Linear, MipmapMode.Linear, size));
  return { image, paint };
}

const lip = (ink: string, deep: number) =>
  across([0, 0], [1, 0], [[0, ink], [0.46, ink], [0.5, '#FFFFFF'], [0.53, ink], [0.55, '#1C1030', deep], [0.7, '#1C1030', 0.42 * deep], [1, '#1C1030', 0]]); // biome-ignore format: a table

const CREASE = ['M0 0 C 14 -10 30 -14 60 -38', 'M0 0 C 16 -3 34 -4 72 -10', 'M0 0 C 16 5 34 10 66 16', 'M0 0 C 10 10 20 24 42 42'];

const FLAP = 'M-46 -4 Q-46 -8 -42 -8 L42 -8 Q46 -8 46 -4 L46 24 Q46 28 42 29 L3 43 Q0 44 -3 43 L-42 29 Q-46 28 -46 24 Z';
const BAG = 'M-42 0 L42 0 L42 88 Q42 92 38 93 L3 104 Q0 105 -3 104 L-38 93 Q-42 92 -42 88 Z';

/** A breast pocket of the same denim: its flap throws a shadow, and a copper button holds it. */
const paintPocket = (denim: SkPaint) =>
  paintStill(
    [-60, -20, 126, 140],
    (canvas) => {
      const thread = (path: string, scale: number, dy: number) => {
        const dashes = line('#E9B65C', 1.5);
        dashes.setPathEffect(Skia.PathEffect.MakeDash([4.4, 2.6], 0));
        canvas.save();
        canvas.translate(0, dy);
        canvas.scale(scale, scale);
        canvas.drawPath(shape(path), dashes);
        canvas.restore();
      };
      const cut = (path: string, soft: number) => {
        canvas.save();
        canvas.translate(0.35 * soft, soft);
        canvas.drawPath(shape(path), fill('#0B1230', 0.6, 0.7 * soft));
        canvas.restore();
        canvas.save();
        canvas.clipPath(shape(path), ClipOp.Intersect, true);
        canvas.translate(-100, 0);
        canvas.drawPaint(denim);
        canvas.restore();
        canvas.drawPath(shape(path), line('#8FA9DE', 0.9, 0.55));
      };
      cut(BAG, 2.2);
      thread(BAG, 0.9, 4);
      cut(FLAP, 4.5);
      thread(FLAP, 0.9, 1.4);
      canvas.drawCircle(1, 31.5, 6, fill('#0B1230', 0.6, 1.6));
      canvas.drawCircle(0, 30, 5.6, lit(0, 30, 5.6, ['#FFE3B8', '#D98F4E', '#7B421C']));
      canvas.drawCircle(0, 30, 3, lit(1, 31, 3.2, ['#9A5A2A', '#E3A467', '#FFE0B0']));
    },
    3,
  );

/** A leather strap that is sewn on at its right end and snaps on with a stud at its left one. */
const paintStrap = (leather: SkPaint) =>
  paintStill(
    [-122, -22, 134, 48],
    (canvas) => {
      const band = Skia.RRectXY(Skia.XYWHRect(-114, -15, 120, 30), 14, 14);
      canvas.translate(3, 5);
      canvas.drawRRect(band, fill('#150A14', 0.55, 4));
      canvas.translate(-3, -5);
      canvas.save();
      canvas.clipRRect(band, ClipOp.Intersect, true);
      canvas.translate(-150, 0);
      canvas.drawPaint(leather);
      canvas.restore();
      canvas.drawRRect(band, line('#5B2F18', 2));
      canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-112.5, -14, 117, 27), 13, 13), line('#E8B083', 0.9, 0.6));
      const thread = line('#F3E3C2', 1.6);
      for (let x = -98; x < 2; x += 7) for (const y of [-10.5, 10.5]) canvas.drawLine(x, y, x + 4, y, thread);
      canvas.drawCircle(-97.5, 1.5, 10, fill('#2A120A', 0.6, 2));
      canvas.drawCircle(-99, 0, 9.5, lit(-99, 0, 9.5, ['#FFF3C6', '#E7B95A', '#94601F']));
      canvas.drawCircle(-99, 0, 5.6, lit(-97, 2, 6, ['#B98332', '#E9BC60', '#FFE9AE']));
    },
    3,
  );

/** Teeth that were left in the rain. */
function rusty() {
  const paint = newPaint();
  paint.setColorFilter(Skia.ColorFilter.MakeBlend(Skia.Color('#A4532C'), BlendMode.Modulate));
  return paint;
}

export async function paintZips(place: ZipPlace, { dark }: Looks): Promise<ZipArt> {
  const [cloth, metal, sleepers] = await Promise.all(
    (['zipper-cloth', 'zipper-metal', 'zipper-sleepers'] as const).map((name) => loadImage(artPictures[name])),
  );
  const { width, height, middle, zips, bed } = place;
  const cloths = CLOTHS.map((_, n) => cutCloth(cloth, n));
  cloth.dispose();
  return {
    cloths,
    lips: LININGS.map((ink) => ({ left: lip(ink, 0.62), right: lip(ink, 0.4) })),
    metal,
    parts: METALS.map(
      (_, n) =>
        Object.fromEntries(
          Object.entries(PARTS).map(([name, part]): [string, Part] => [
            name,
            {
              source: Skia.XYWHRect(n * PART_WIDE * PART_DETAIL, part.y * PART_DETAIL, part.width * PART_DETAIL, part.height * PART_DETAIL),
              midX: part.midX * PART_DETAIL,
              midY: part.midY * PART_DETAIL,
            },
          ]),
        ) as Record<keyof typeof PARTS, Part>,
    ),
    sleepers,
    drawn: zips.map(({ top, last, pitch }, n) => ({
      version: -1,
      teeth: newBatch(2 * Math.ceil((last - top) / pitch) + 4),
      rust: newBatch(n ? 0 : 120),
    })),
    bed: paintStill(
      [middle - 110, bed.y - 190, 220, 380],
      (canvas) => {
        canvas.drawPaint(around([middle - 20, bed.y - 40], 170, [[0, '#FFF9EC'], [0.5, '#F3E4D2'], [1, '#B98F8C']])); // biome-ignore format: a table
      },
      1,
    ),
    morning: paintStill(
      [middle - 110, bed.y - 190, 220, 380],
      (canvas) => {
        canvas.drawPaint(across([0, bed.y - 170], [0, bed.y + 150], [[0, '#8EC5F2'], [0.5, '#FBE3C4'], [1, '#F9C9A0']])); // biome-ignore format: a table
        canvas.drawPaint(around([middle + 6, bed.y - 20], 120, [[0, '#FFFDF0', 1], [0.3, '#FFF2C4', 0.8], [1, '#FFF2C4', 0]])); // biome-ignore format: a table
        for (const [path, ink] of [
          ['M-120 70 C-60 30 -20 40 20 62 C60 84 90 40 130 52 L130 220 L-120 220Z', '#9CC79A'],
          ['M-120 96 C-70 104 -30 66 30 84 C70 96 100 88 130 70 L130 220 L-120 220Z', '#74AE80'],
        ]) {
          // biome-ignore format: a table
          canvas.save();
          canvas.translate(middle, bed.y);
          canvas.drawPath(shape(path), fill(ink));
          canvas.restore();
        }
      },
      1.5,
    ),
    rust: rusty(),
    crumbs: { shade: fill('#2A1A2A', 0.4), crust: fill('#B9793A'), light: fill('#EDBE7C') },
    // away from the lamp it is evening
    evening: paintStill(
      [0, 0, width, height],
      (canvas) => {
        const [ink, much] = dark ? ['#070A18', 0.93] : ['#16204A', 0.42];
        canvas.drawPaint(around([middle - 0.06 * width, 0.48 * height], 0.66 * height, [[0, ink, 0], [dark ? 0.42 : 0.55, ink, 0], [0.8, ink, 0.62 * much], [1, ink, much]])); // biome-ignore format: a table
        if (!dark) canvas.drawPaint(around([0, 0], 0.7 * height, [[0, '#FFF6DE', 0.15], [1, '#FFF6DE', 0]])); // biome-ignore format: a table
      },
      0.4,
    ),
    night: paintStill(
      [0, 0, width, height],
      (canvas) => {
        canvas.drawPaint(around([middle, 0.62 * height], 0.7 * height, [[0, '#0A1030', 0.12], [0.25, '#0A1030', 0.4], [0.6, '#080C26', 0.74], [1, '#05081A', 0.86]])); // biome-ignore format: a table
      },
      0.4,
    ),
    crease: paintStill(
      [-6, -46, 84, 94],
      (canvas) => {
        for (const path of CREASE) {
          canvas.drawPath(shape(path), line('#0E1330', 5, 0.5, 2));
          canvas.translate(0, -3);
          canvas.drawPath(shape(path), line('#FFFFFF', 2, 0.4, 1));
          canvas.translate(0, 3);
        }
      },
      2,
    ),
    strap: paintStrap(cloths[1].paint),
    pocket: paintPocket(cloths[0].paint),
    lamp: newSoft('#FFD27A', 60, BlendMode.Screen),
    eyes: {
      shut: line('#4A2B2B', 2.4),
      pale: line('#F3E6DE', 2.4),
      white: line('#FFFFFF', 10),
      open: line('#2B1A20', 7),
      glint: line('#FFFFFF', 2.2),
    },
    light: newSoft('#9CBBFA', 60),
    dark: newSoft('#0C1130', 60),
    over: newPaint(),
  };
}

export function freeZips({
  cloths,
  metal,
  sleepers,
  bed,
  evening,
  night,
  crease,
  strap,
  pocket,
  lamp,
  light,
  dark,
  drawn,
  morning,
}: ZipArt) {
  'worklet';
  for (const { image } of cloths) image.dispose();
  for (const image of [
    metal,
    sleepers,
    bed.image,
    morning.image,
    evening.image,
    night.image,
    crease.image,
    strap.image,
    pocket.image,
    lamp.spot.image,
    light.spot.image,
    dark.spot.image,
  ])
    image.dispose();
  for (const { left, right, leftLip, rightLip } of drawn) for (const mesh of [left, right, leftLip, rightLip]) mesh?.dispose();
}
