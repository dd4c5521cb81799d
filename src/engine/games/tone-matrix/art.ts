import {
  BlendMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
  type SkRRect,
  StrokeCap,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, fill, line, newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { fitTo, loadImage } from '@/kit/canvas/paint';
import { paintStill, SHARP, type Still, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import type { Looks } from '../../shared/stage/useToy';
import { PICTURE, PLATE, type Place, RING, SCALE } from './layout';
import { paintEyes, paintRooms, ROOM_COUNT } from './rooms';

const COLOURS = {
  light: {
    near: '#5C58A8',
    far: '#35336F',
    ring: '#8A88D8',
    shade: '#14123A',
    bar: '#DDF6FF',
    pip: '#7A4A00',
    mark: '#F4F6FF',
    groove: '#3A2F8C',
    night: '#100C34',
  },
  dark: {
    near: '#2A2856',
    far: '#100F28',
    ring: '#5E5CA4',
    shade: '#04040E',
    bar: '#9FD8F0',
    pip: '#5E3600',
    mark: '#C4C8F0',
    groove: '#1C1F4A',
    night: '#05040F',
  },
};

export type MatrixArt = {
  /** The table with the shadow of the plate. */
  table: Still;
  plate: Still;
  squares: SkImage;
  /** In their picture: dark, lit, lit now and then; each as it stands and pressed down. */
  cells: SkRect[];
  bar: Still;
  mark: Still;
  over: SkPaint;
  add: SkPaint;
  wave: SkPaint;
  often: Still;
  seldom: Still;
  /** What a lit square sheds on those beside it, by how often it is heard. */
  halo: { often: Still; seldom: Still };
  pip: SkPaint;
  /** The ring round the squares, as it waits and as it shines: some of its width on either side is its glow. */
  ring: { waits: Still; shines: Still };
  /** Who stands at the windows, each in a square of its own, and the eyes of the cat. */
  rooms: SkImage;
  people: SkRect[];
  eyes: Still;
  dusk: SkPaint;
  /** On the screen, from bright to faint. They are opaque: a line in pieces would show its joints. */
  lines: SkPaint[];
  screen: SkPaint;
};

/** A light is an image: as a gradient each would be a drawing of its own for the graphics. */
const lit = (light: SkPaint) => paintStill([-1, -1, 2, 2], (canvas) => drawLight(canvas, 0, 0, 1, 1, light), 48);

/** Light beside a square: within it there is none, for the square's own picture has it. */
const beside = (ink: string) =>
  lit(
    softLight(
      ink,
      [0, 0.1, 0.3, 0.21, 0.12, 0.06, 0.02, 0].map((strength, n) => [0.25 + 0.75 * (n / 7), ink, strength]),
    ),
  );

/** So far the ring's light reaches to each side. */
export const GLOW = 0.012;
const ringStill = (paint: (canvas: SkCanvas, outline: SkRRect) => void) =>
  paintStill(
    [RING.left - GLOW, RING.top - GLOW, RING.width + 2 * GLOW, RING.height + 2 * GLOW],
    (canvas) => paint(canvas, Skia.RRectXY(Skia.XYWHRect(RING.left, RING.top, RING.width, RING.height), RING.corner, RING.corner)),
    SCALE,
  );

/** Pixels for the side of a room. */
const ROOM = 130;

export async function paintMatrix(place: Place, { dark, area }: Looks): Promise<MatrixArt> {
  const colours = COLOURS[dark ? 'dark' : 'light'];
  const names = dark
    ? (['tone-matrix-plate-dark', 'tone-matrix-squares-dark'] as const)
    : (['tone-matrix-plate', 'tone-matrix-squares'] as const);
  const [large, squares] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const plate = fitTo(large, (SHARP * place.width) / SCALE).image;
  const side = squares.height();
  return {
    table: paintStill([0, 0, area.width, area.height], (canvas) => paintTable(canvas, place, area, colours), 0.3),
    plate: stillOf(plate, [PICTURE.left, PICTURE.top, PICTURE.width, PICTURE.height]),
    squares,
    cells: Array.from({ length: 6 }, (_, at) => ({ x: at * side, y: 0, width: side, height: side })),
    bar: paintStill([-1.5, 0, 3, 1], (canvas) => paintBar(canvas, colours.bar), 48),
    mark: paintStill([-1.6, -1.6, 3.2, 3.2], (canvas) => paintMark(canvas, colours.mark), 16),
    over: newPaint(),
    add: newPaint(BlendMode.Plus),
    wave: line(colours.ring, 1),
    often: lit(softLight('#7CF6EE')),
    seldom: lit(softLight('#FFC34A')),
    halo: { often: beside('#7CF6EE'), seldom: beside('#FFC34A') },
    pip: fill(colours.pip),
    ring: {
      waits: ringStill((canvas, outline) => canvas.drawRRect(outline, line(colours.groove, 0.007))),
      shines: ringStill((canvas, outline) => {
        canvas.drawRRect(outline, line('#2FE0D6', 0.014, 0.6, 0.0035));
        canvas.drawRRect(outline, line(colours.groove, 0.0095));
        canvas.drawRRect(outline, line('#2BE6DC', 0.0065));
        canvas.drawRRect(outline, line('#D9FFFC', 0.0025));
      }),
    },
    rooms: paintStill([0, 0, ROOM_COUNT, 1], paintRooms, ROOM).image,
    people: Array.from({ length: ROOM_COUNT }, (_, at) => ({ x: at * ROOM, y: 0, width: ROOM, height: ROOM })),
    eyes: paintStill([0, 0, 1, 1], paintEyes, ROOM),
    dusk: fill(colours.night),
    lines: ['#7CF6EE', '#3F7F88', '#2C4F5E', '#25374A'].map((ink) => {
      const paint = line(ink, 0.0075);
      paint.setStrokeCap(StrokeCap.Butt);
      return paint;
    }),
    screen: fill('#7CF6EE'),
  };
}

export function freeMatrix({ table, plate, squares, rooms, bar, mark, often, seldom, halo, ring, eyes }: MatrixArt) {
  'worklet';
  squares.dispose();
  rooms.dispose();
  const stills = [table, plate, bar, mark, often, seldom, halo.often, halo.seldom, ring.waits, ring.shines, eyes];
  for (const { image } of stills) image.dispose();
}

/** Cloth that the sound has left its rings in. */
function paintTable(canvas: SkCanvas, { x, y, width }: Place, area: PlayArea, { near, far, ring, shade }: (typeof COLOURS)['light']) {
  canvas.drawPaint(
    around([0.2 * area.width, 0.1 * area.height], 1.05 * area.height, [
      [0, near],
      [1, far],
    ]),
  );
  const middle = y + (PLATE.height / 2) * width;
  for (let n = 0; n < 7; n++) {
    const r = (0.62 + 0.105 * n) * width;
    canvas.drawCircle(x + width / 2, middle + 7, r, line(shade, 13 + n, 0.2 - 0.022 * n, 7));
    canvas.drawCircle(x + width / 2, middle - 6, r, line(ring, 11 + n, 0.2 - 0.022 * n, 7));
  }
  const shadow = (out: number, dx: number, dy: number, paint: SkPaint) => {
    const [wide, high] = [width + 2 * out, PLATE.height * width + 2 * out];
    const corner = PLATE.corner * width;
    canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(x - out + dx, y - out + dy, wide, high), corner, corner), paint);
  };
  shadow(-4, 14, 34, fill(shade, 0.55, 22));
  shadow(-2, 5, 20, fill(shade, 0.5, 7));
}

/** The bar of light: bright in front, with a tail behind it. */
function paintBar(canvas: SkCanvas, ink: string) {
  canvas.drawPaint(
    across(
      [-1.5, 0],
      [1.5, 0],
      [
        [0, ink, 0],
        [0.3, ink, 0.1],
        [0.5, ink, 0.5],
        [0.62, ink, 0.16],
        [0.8, ink, 0],
      ],
    ),
  );
  canvas.drawPaint(
    across(
      [0, 0],
      [0, 1],
      [
        [0, ink, 0],
        [0.07, ink],
        [0.93, ink],
        [1, ink, 0],
      ],
      BlendMode.DstIn,
    ),
  );
}

/** The white bead on a knob. */
function paintMark(canvas: SkCanvas, ink: string) {
  canvas.drawCircle(0.2, 0.35, 1.05, fill('#0A0820', 0.5, 0.25));
  canvas.drawCircle(
    0,
    0,
    1,
    around([-0.35, -0.4], 1.7, [
      [0, '#FFFFFF'],
      [0.5, ink],
      [1, '#8488C0'],
    ]),
  );
}
