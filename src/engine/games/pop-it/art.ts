import { BlendMode, type SkImage, Skia, type SkPaint, type SkPath, type SkRect } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, fill, line, shape } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { paintStill, type Still } from '@/kit/canvas/still';
import { type Colour, hex } from '@/kit/numbers/colour';
import type { Looks } from '../../shared/stage/useToy';
import { type CompanyArt, imagesOf, paintCompany } from './company';
import { looksIn, UNIT } from './face';
import { BOARD_PICTURES, FRONT, ROW_LOOKS, SHADOW_SIDE, SPREAD, WAITING_SIDE } from './looks';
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
  /** For each board its front and its back. */
  slabs: [SkImage, SkImage][];
  /** The shadows of all, and where each lies in their picture. */
  shadows: SkImage;
  shadowLooks: [SkRect, SkRect][];
  domes: SkImage;
  /** Where in their picture each colour stands, and in each how far it is pushed. */
  looks: SkRect[][];
  unit: SkRect;
  /** The boards that wait in the row, and where in that picture each has its front and its back. */
  waiting: SkImage;
  waitingLooks: [SkRect, SkRect][];
  plain: SkPaint;
  company: CompanyArt;
  /** What a board leaves in its place while it is in the hand. */
  trace: SkPaint;
  /** The sign on it: a tap turns the board over. */
  arrow: SkPath;
  ink: SkPaint;
  paint: SkPaint;
  /** The edge of a board that is being turned. */
  edge: SkPaint;
  shade: SkPaint;
  /** How dark a shadow is. */
  deep: number;
  /** Every image once: most boards have the same for both sides. */
  images: SkImage[];
};

/** Over the middle line, from one side to the other, in points round the middle. */
const ARROW = 'M0 -15 V-11.5 M0 -5.5 V-2 M0 3.5 V7 M0 12 V15 M-14.5 5 C-12.5 -11.5 10.5 -11.5 13.5 1.6 M7 -0.6 L13.7 3 L17 -3.8';

/** Where the front and the back of each board lie in a picture that has all of them side by side. */
const inRow = (slabs: ToyArt['slabs'], side: number, highOf: (shape: number) => number) =>
  slabs.map(([front], n): [SkRect, SkRect] => {
    const lies = (back: number) => {
      const place = ROW_LOOKS.findLastIndex(([board, face]) => board === n && face <= back);
      return Skia.XYWHRect(place * side, 0, side, highOf(front.height() / front.width()));
    };
    return [lies(0), lies(1)];
  });

/** The light of the room on silicone. In the dark its colours must stay rich: `deep` is how much farther from grey they are. */
function lightOf([red, green, blue]: readonly number[], deep: number) {
  const [r, g, b] = [0.21, 0.72, 0.07].map((part) => part * (1 - deep));
  const rows = [
    [r + deep, g, b, 0, 0].map((part) => red * part),
    [r, g + deep, b, 0, 0].map((part) => green * part),
    [r, g, b + deep, 0, 0].map((part) => blue * part),
  ];
  return Skia.ColorFilter.MakeMatrix([...rows.flat(), 0, 0, 0, 1, 0]);
}

export async function paintToy({ row }: Places, { dark, area: { width, height } }: Looks): Promise<ToyArt> {
  const { table, shadow, deep, room } = MODES[dark ? 'dark' : 'light'];
  const [domes, waiting, shadows, ...slabs] = await Promise.all([
    loadImage(artPictures['pop-domes']),
    loadImage(artPictures['pop-waiting']),
    loadImage(artPictures['pop-shadows']),
    ...BOARD_PICTURES.map(async ([front, back]): Promise<[SkImage, SkImage]> => {
      const image = await loadImage(artPictures[front]);
      return [image, back === front ? image : await loadImage(artPictures[back])];
    }),
  ]);
  const paint = Skia.Paint();
  const edge = Skia.Paint();
  const shade = Skia.Paint();
  shade.setColorFilter(Skia.ColorFilter.MakeBlend(Skia.Color(hex(shadow)), BlendMode.SrcIn));
  const rich = dark ? 1.3 : 1;
  paint.setColorFilter(lightOf(room, rich));
  edge.setColorFilter(
    lightOf(
      room.map((part) => 0.78 * part),
      rich,
    ),
  );
  const trace = paint.copy();
  trace.setAlphaf(0.2);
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
        canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-30, top + 4, width + 60, height), 4, 4), fill(shadow, 0.16, 10));
      },
      0.5,
    ),
    slabs,
    shadows,
    shadowLooks: inRow(slabs, SHADOW_SIDE + 2 * SPREAD, (shape) => SHADOW_SIDE * shape + 2 * SPREAD),
    domes,
    looks: looksIn(domes),
    waiting,
    waitingLooks: inRow(slabs, WAITING_SIDE, (shape) => WAITING_SIDE * (shape + FRONT)),
    plain: Skia.Paint(),
    company: paintCompany(dark),
    trace,
    arrow: shape(ARROW),
    ink: line(dark ? [222, 233, 245] : [30, 74, 102], 2, 0.75),
    unit: UNIT,
    paint,
    edge,
    shade,
    deep,
  };
  return { ...art, images: [...new Set([domes, waiting, art.table.image, shadows, ...slabs.flat(), ...imagesOf(art.company)])] };
}

export function freeToy({ images }: ToyArt) {
  'worklet';
  for (const image of images) image.dispose();
}
