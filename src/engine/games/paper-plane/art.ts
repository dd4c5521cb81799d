import { type SkImage, Skia, type SkPaint, type SkRect } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, fill, newPaint, stroke, unsmoothed } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage, premultiplied } from '@/kit/canvas/paint';
import { newSoft, type Soft } from '@/kit/canvas/soft';
import { paintStill, SHARP, type Still } from '@/kit/canvas/still';
import { CLOUD, CLOUDS } from './clouds';
import { drawBall, SHADOW } from './hills';
import { CELL, DETAIL, HOUSES, MARGIN } from './houses';
import { LOOKS, type Look } from './looks';
import { PEOPLE, PERSON } from './people';
import { PLANE, THINGS } from './things';
import type { View } from './world';

/** A row of things in one picture, and where each is drawn: in metres around its foot. */
export type Row = { image: SkImage; parts: SkRect[]; place: SkRect };

export type Art = {
  look: Look;
  /** The sky above the hills, to be stretched. */
  sky: Still;
  hills: SkImage;
  haze: Still;
  hedge: Still;
  houses: Row;
  /** The far side of the town: small, pale, and nearly of one colour. */
  behindHouses: Row;
  rooms: ({ from: SkRect; to: SkRect } | undefined)[];
  clouds: Row;
  people: Row;
  planes: Still[][];
  plain: SkPaint;
  /** For pictures that meet without a seam. */
  joined: SkPaint;
  /** For houses, and for what is lighter than they are. */
  town: SkPaint;
  night: SkPaint;
  glow: Soft;
  smoke: Soft;
  shadow: Soft;
  paper: { front: SkPaint; back: SkPaint; crease: SkPaint };
  thin: SkPaint;
  mark: SkPaint;
  /** On an answer that is not to be read yet. */
  seal: SkPaint;
  fade: SkPaint;
};

const parts = (count: number, width: number, height: number, down = false) =>
  Array.from({ length: count }, (_, i) => Skia.XYWHRect(down ? 0 : i * width, down ? i * height : 0, width, height));

const dimmed = (night: readonly number[]) =>
  Skia.ColorFilter.MakeMatrix([night[0], 0, 0, 0, 0.005, 0, night[1], 0, 0, 0.02, 0, 0, night[2], 0, 0.035, 0, 0, 0, 1, 0]);

/** Without what the lamp throws on the edge of the wall. */
const EDGE = 0.06;

/** Rooms keep their light at night: each in the picture, and in metres around the foot of its house. */
const roomsOf = () =>
  HOUSES.map(({ room, outline }, i) => {
    if (!room) return undefined;
    const [x, y, width, height] = room;
    const [left, right] = [Math.max(0, x), Math.min(x + width, outline[outline.length - 1][0]) - EDGE];
    const [column, row] = [i * CELL.width + MARGIN + left, CELL.height - y - height];
    return {
      from: Skia.XYWHRect(column * DETAIL, row * DETAIL, (right - left) * DETAIL, height * DETAIL),
      to: Skia.XYWHRect(left, -y - height, right - left, height),
    };
  });

/** Pixels for the radius of a light. */
const SPOT = 80;

/** How large the far houses are beside the near ones. */
export const FAR = 0.52;

/** The street lies so many metres above the lower edge of the town's room. */
export const STREET = 5;

export async function paintArt({ scale }: View, dark: boolean): Promise<Art> {
  const look = LOOKS[dark ? 'dark' : 'light'];
  const names = [
    'plane-town',
    'plane-clouds',
    'plane-people',
    dark ? 'plane-hills-dark' : 'plane-hills',
    dark ? 'plane-things-dark' : 'plane-things',
  ] as const;
  const [town, clouds, people, hills, shipped] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const things = premultiplied(shipped);
  const cell = parts(HOUSES.length, CELL.width * DETAIL, CELL.height * DETAIL);
  const place = Skia.XYWHRect(-MARGIN, -CELL.height, CELL.width, CELL.height);
  const night = (bright: number) => {
    const paint = newPaint();
    if (look.night) paint.setColorFilter(dimmed(look.night.map((left) => bright * left)));
    return paint;
  };
  const [wide, high] = [PERSON.width / PERSON.detail, PERSON.height / PERSON.detail];
  return {
    look,
    hills,
    sky: paintStill(
      [0, 0, 2, 400],
      (canvas) =>
        canvas.drawPaint(
          across(
            [0, 0],
            [0, 400],
            [
              [0, look.sky[0]],
              [1, look.sky[1]],
            ],
          ),
        ),
      1,
    ),
    haze: paintStill(
      [0, 0, 8, 12],
      (canvas) => {
        const mist = [0, 0.2, 0.66, 0.9].map((opacity, i) => [i / 7, look.haze, opacity] as const);
        canvas.drawPaint(across([0, 0], [0, 12], [...mist, [0.46, look.haze, 1], [0.56, look.ground[0]], [1, look.ground[1]]]));
      },
      14,
    ),
    hedge: paintStill(
      [-1.32, -1.37, 3.04, 3.04],
      (canvas) => {
        drawLight(canvas, 0.2, 0.15, 1.5, 0.35, softLight(SHADOW));
        drawBall(canvas, look.hedge);
      },
      1.5 * scale * Math.min(2, SHARP),
    ),
    houses: { image: town, parts: cell, place },
    behindHouses: { image: things, parts: THINGS.far, place },
    rooms: look.night ? roomsOf() : [],
    clouds: {
      image: clouds,
      parts: parts(CLOUDS.length, CLOUD.width, CLOUD.height, true),
      place: Skia.XYWHRect(-CLOUD.width / 200, -CLOUD.height / 200, CLOUD.width / 100, CLOUD.height / 100),
    },
    people: {
      image: people,
      parts: parts(PEOPLE.length + 1, PERSON.width, PERSON.height),
      place: Skia.XYWHRect(-wide / 2, -high, wide, high),
    },
    planes: THINGS.planes.map((leans) => leans.map((whole) => ({ image: things, whole, place: PLANE }))),
    plain: newPaint(),
    joined: unsmoothed(),
    town: night(1),
    night: night(1.5),
    glow: newSoft(look.glow, SPOT),
    smoke: newSoft(look.smoke, SPOT),
    shadow: newSoft(SHADOW, SPOT),
    paper: {
      front: across(
        [-0.5, -0.7],
        [0.5, 0.7],
        [
          [0, look.paper],
          [1, dark ? '#C3CCD1' : '#E6E4DB'],
        ],
      ),
      back: across(
        [-0.5, -0.5],
        [0.5, 0.6],
        [
          [0, dark ? '#D5DADB' : '#F1EDE2'],
          [1, dark ? '#A3B1BA' : '#C4CFD2'],
        ],
      ),
      crease: stroke(fill(look.shade, 0.4), 0.006),
    },
    thin: stroke(fill(look.ink, 0.4), 2),
    mark: fill(look.ink),
    seal: fill(dark ? '#A8483E' : '#D4574A'),
    fade: fill(look.sky[1]),
  };
}

export function freeArt({ sky, hills, haze, hedge, houses, behindHouses, clouds, people, glow, smoke, shadow }: Art) {
  'worklet';
  hills.dispose();
  for (const { image } of [sky, haze, hedge, houses, behindHouses, clouds, people, glow.spot, smoke.spot, shadow.spot]) image.dispose();
}
