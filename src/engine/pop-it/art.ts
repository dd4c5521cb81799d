import {
  BlendMode,
  BlurStyle,
  FilterMode,
  MipmapMode,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, fill } from '@/kit/canvas/brush';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import { paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { type Colour, WHITE } from '@/kit/numbers/colour';
import type { Board } from './boards';
import { drawFace, drawShadow } from './face';
import { BOARD_PICTURES, BUCKLED, LIP, REACH, SILICONE } from './looks';
import type { Places } from './places';

type Mode = { table: readonly [Colour, Colour, Colour]; shadow: Colour; deep: number; room: readonly [number, number, number] };

/** The table from its bright to its far corner, what falls on it, and how much of each colour the light of the room brings. */
const MODES: Record<'light' | 'dark', Mode> = {
  light: {
    table: [
      [166, 217, 232],
      [137, 196, 216],
      [104, 163, 190],
    ],
    shadow: [38, 86, 116],
    deep: 0.55,
    room: [1, 1, 1],
  },
  dark: {
    table: [
      [52, 74, 98],
      [31, 46, 66],
      [16, 25, 40],
    ],
    shadow: [3, 7, 16],
    deep: 0.8,
    room: [0.77, 0.71, 0.74],
  },
};

export type ToyArt = {
  table: Still;
  /** For each board its front and its back, and the shadow of both. */
  slabs: [SkImage, SkImage][];
  shadows: [SkImage, SkImage][];
  domes: SkImage;
  /** Where in their picture each colour stands, and in each how far it is pushed. */
  looks: SkRect[][];
  unit: SkRect;
  /** The boards that wait in the row, each as it lies there. */
  waiting: [Still, Still][];
  plain: SkPaint;
  /** What a board leaves in its place while it is in the hand. */
  trace: SkPaint;
  paint: SkPaint;
  /** The edge of a board that is being turned. */
  edge: SkPaint;
  shade: SkPaint;
  /** How dark a shadow is. */
  deep: number;
  /** Every image once: most boards have the same for both sides. */
  images: SkImage[];
};

/** Shadows are soft: so few pixels are enough. */
const SHADOW = 128;
/** How far a shadow's picture reaches around its board, as a part of it. */
export const SPREAD = 0.12;

function shadowOf(slab: SkImage, colour: Colour) {
  const high = Math.round((SHADOW * slab.height()) / slab.width());
  const spread = Math.round(SHADOW * SPREAD);
  const paint = Skia.Paint();
  const [red, green, blue] = colour.map((channel) => channel / 255);
  paint.setColorFilter(Skia.ColorFilter.MakeMatrix([0, 0, 0, 0, red, 0, 0, 0, 0, green, 0, 0, 0, 0, blue, 0, 0, 0, 1, 0]));
  paint.setImageFilter(Skia.ImageFilter.MakeBlur(3.4, 3.4, TileMode.Decal, null));
  return paintImage(SHADOW + 2 * spread, high + 2 * spread, (canvas) => {
    const whole = Skia.XYWHRect(0, 0, slab.width(), slab.height());
    canvas.drawImageRectOptions(slab, whole, Skia.XYWHRect(spread, spread, SHADOW, high), FilterMode.Linear, MipmapMode.None, paint);
  });
}

/** The picture of the domes is cut into squares: here each melts away around its lip. */
function melted(squares: SkImage, side: number) {
  const solid = LIP / REACH;
  const mask = paintImage(side, side, (canvas) => {
    canvas.drawPaint(
      around([side / 2, side / 2], side / 2, [
        [solid, WHITE],
        [0.98, WHITE, 0],
      ]),
    );
  });
  const paint = Skia.Paint();
  paint.setBlendMode(BlendMode.DstIn);
  paint.setShader(mask.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Nearest, MipmapMode.None));
  const domes = paintImage(squares.width(), squares.height(), (canvas) => {
    canvas.drawImage(squares, 0, 0);
    canvas.drawPaint(paint);
  });
  mask.dispose();
  squares.dispose();
  return domes;
}

const lightOf = (parts: readonly number[]) =>
  Skia.ColorFilter.MakeMatrix([parts[0], 0, 0, 0, 0, 0, parts[1], 0, 0, 0, 0, 0, parts[2], 0, 0, 0, 0, 0, 1, 0]);

export async function paintToy(dark: boolean, { row, boards }: Places, { width, height }: PlayArea): Promise<ToyArt> {
  const { table, shadow, deep, room } = MODES[dark ? 'dark' : 'light'];
  const [squares, ...slabs] = await Promise.all([
    loadImage(artPictures['pop-domes']),
    ...BOARD_PICTURES.map(async ([front, back]): Promise<[SkImage, SkImage]> => {
      const image = await loadImage(artPictures[front]);
      return [image, back === front ? image : await loadImage(artPictures[back])];
    }),
  ]);
  const side = squares.width() / BUCKLED.length;
  const looks = SILICONE.map((_, colour) => BUCKLED.map((__, state) => Skia.XYWHRect(state * side, colour * side, side, side)));
  const paint = Skia.Paint();
  const edge = Skia.Paint();
  paint.setColorFilter(lightOf(room));
  edge.setColorFilter(lightOf(room.map((part) => 0.78 * part)));
  const trace = Skia.Paint();
  trace.setAlphaf(0.12);
  const art = {
    // All of it is soft, so a pixel for every two points is enough.
    table: paintStill(
      [-4, -4, width + 8, height + 8], // an image melts away at its edge
      (canvas) => {
        const reach = 1.1 * Math.hypot(width, height);
        canvas.drawPaint(
          around(
            [0.2 * width, 0.12 * height],
            reach,
            table.map((colour, n) => [n / 2, colour] as const),
          ),
        );
        // The shelf on which the others lie.
        const top = row.y - row.height / 2;
        const hollow = fill(shadow, 0.16);
        hollow.setMaskFilter(Skia.MaskFilter.MakeBlur(BlurStyle.Normal, 10, true));
        canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-30, top + 4, width + 60, height), 4, 4), hollow);
      },
      0.5,
    ),
    slabs,
    shadows: slabs.map(([front, back]): [SkImage, SkImage] => {
      const shade = shadowOf(front, shadow);
      return [shade, back === front ? shade : shadowOf(back, shadow)];
    }),
    domes: melted(squares, side),
    looks,
    plain: Skia.Paint(),
    trace,
    unit: Skia.XYWHRect(-REACH, -REACH, 2 * REACH, 2 * REACH),
    paint,
    edge,
    shade: Skia.Paint(),
    deep,
  };
  const waiting = boards.map(([front, back], n) => {
    const lie = (board: Board, side: number) =>
      paintStill([row.xs[n] - row.height / 2, row.y - row.height / 2, row.height, row.height], (canvas) => {
        canvas.translate(row.xs[n], row.y);
        canvas.scale(row.scale, row.scale);
        drawShadow(canvas, board, side, 1, 0, art);
        drawFace(canvas, board, side, undefined, art, true);
      });
    const one = lie(front, 0);
    return [one, slabs[n][0] === slabs[n][1] ? one : lie(back, 1)] as [Still, Still];
  });
  const stills = [art.table, ...waiting.flat()].map(({ image }) => image);
  return { ...art, waiting, images: [...new Set([art.domes, ...slabs.flat(), ...art.shadows.flat(), ...stills])] };
}

export function freeToy({ images }: ToyArt) {
  'worklet';
  for (const image of images) image.dispose();
}
