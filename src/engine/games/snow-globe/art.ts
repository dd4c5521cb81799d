import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkColorFilter,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRSXform,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, colourShare, fill, newPaint, oval, unsmoothed } from '@/kit/canvas/brush';
import type { Dots } from '@/kit/canvas/dots';
import { loadImage } from '@/kit/canvas/paint';
import { newSprites, type Sprites, square } from '@/kit/canvas/sprites';
import { drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import type { WindowPlace } from '@/kit/canvas/windowLight';
import { hash01 } from '@/kit/numbers/random';
import { drawWall } from '../../shared/rooms/walls';
import type { Looks } from '../../shared/stage/useToy';
import type { Place } from './globe';
import { FOOT, GLASS, GLOBE, KEY, STAND, TABLE } from './looks';
import { FLAKES } from './snow';
import { newViews, type Views } from './views';
import type { House } from './village';

const PICTURES = ['table', 'base', 'glass', 'key', 'things', 'folk', 'houses', 'roofs', 'windows'] as const;
type Shipped = Record<(typeof PICTURES)[number], SkImage>;

const ROOMS = {
  light: {
    wall: ['#C3C4F2', '#A9AAE6', '#8F90D6'],
    pane: '#FFFDF4',
    shine: 0.5,
    /** What a flake outside takes from the light of the window. */
    shade: ['#7476C4', 0.5],
    share: [0.955, 0.955, 0.975],
    sky: ['#D5E0FF', 0.5],
    own: 0.35,
  },
  dark: {
    wall: ['#35376B', '#272951', '#191A38'],
    pane: '#93A4F0',
    shine: 0.17,
    shade: ['#1B1D3E', 0.62],
    share: [0.43, 0.43, 0.57],
    sky: ['#5C6FC4', 0.34],
    own: 1,
  },
} as const;

export type GlobeArt = {
  wall: Still;
  pane: WindowPlace;
  /** The air in the globe, a little brighter than the room. */
  air: Still;
  /** The wall with that air, as long as the globe does not rock: one large picture less in each frame. */
  behind: Still;
  /** For what nothing lies under. */
  ground: SkPaint;
  table: Still;
  base: Still;
  glass: Still;
  key: Still;
  pictures: Shipped;
  plain: SkPaint;
  tinted: SkPaint;
  views: Views;
  roofs: SkPaint;
  inks: Record<House['ink'], SkPaint>;
  /** For each set of lit windows. */
  lights: SkPaint[];
  /** Flakes in four depths, so that houses can stand between them. All have one picture, and each has a spot of its own. */
  flakes: Dots[];
  ball: Still;
  flake: SkHostRect;
  spots: SkRSXform[];
  marks: Sprites;
  glows: Sprites;
  shadows: Sprites;
  own: number;
  /** How large each flake is: many small ones, a few large. */
  sizes: number[];
};

/** Shifts what is red towards another colour, and leaves what is grey. */
const redTo = ([r, g, b]: readonly number[], [sr, sg, sb]: readonly number[]) =>
  Skia.ColorFilter.MakeMatrix([sr * (1 + r), -sr * r, 0, 0, 0, sg * g, sg * (1 - g), 0, 0, 0, sb * b, -sb * b, sb, 0, 0, 0, 0, 0, 1, 0]);

const INKS: Record<House['ink'], readonly number[]> = { red: [0, 0, 0], ochre: [0.04, 0.5, 0.06], blue: [-0.86, 0.28, 0.78] };
const WARM = [1, 0.76, 0.4];

/** Sheets of which a net shows one part. */
function sheetPaint(image: SkImage, filter: SkColorFilter, paint = newPaint()) {
  paint.setShader(image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.Linear));
  paint.setColorFilter(filter);
  return paint;
}

/** Windows are lit in three groups, which are the three colours of their sheet. */
const litWindows = (sheet: SkImage, own: number) =>
  Array.from({ length: 8 }, (_, lit) => {
    const parts = [0, 1, 2].map((group) => ((lit >> group) & 1) * (0.55 + 0.45 * own));
    const light = WARM.flatMap((warm) => [...parts.map((part) => part * warm), 0, 0]);
    return sheetPaint(sheet, Skia.ColorFilter.MakeMatrix([...light, 0, 0, 0, 1, 0]), unsmoothed(BlendMode.Plus));
  });

/** Half the side of a flake's picture. */
export const FLAKE = 12;

function newFlakes(dark: boolean) {
  const { image } = paintStill(
    [-FLAKE, -FLAKE, 2 * FLAKE, 2 * FLAKE],
    (canvas) =>
      canvas.drawCircle(
        0,
        0,
        10,
        around([-3.4, -4], 15, [
          [0, '#FFFFFF'],
          [0.5, '#F2F3FC'],
          [1, '#B9BEE0'],
        ]),
      ),
    1,
  );
  const paint = newPaint();
  if (dark) paint.setColorFilter(colourShare(0.56, 0.6, 0.8));
  const flakes: Dots[] = Array.from({ length: 4 }, () => ({ image, sprites: [], places: [], paint }));
  return {
    flakes,
    flake: Skia.XYWHRect(0, 0, 2 * FLAKE, 2 * FLAKE),
    spots: Array.from({ length: FLAKES }, () => Skia.RSXform(1, 0, 0, 0)),
  };
}

/** A ball of snow, as round as those of the snowman. */
const paintBall = () =>
  paintStill([-11, -11, 22, 22], (canvas) =>
    canvas.drawCircle(
      0,
      0,
      10,
      around([-3.6, -4.4], 15.5, [
        [0, '#F6F7FE'],
        [0.45, '#E2E5F4'],
        [0.8, '#B3B8D4'],
        [1, '#8F94B4'],
      ]),
    ),
  );

/** A shadow on the snow, a print in it, a puff of smoke. */
const newMarks = (dark: boolean) =>
  newSprites(3, square(64), 400, (canvas, kind) => {
    if (kind === 0) canvas.drawOval(oval(0, 0, 24, 8), fill('#3C4686', 0.62, 4));
    else if (kind === 1) canvas.drawOval(oval(0, 0, 8, 3.4), fill('#5E6BB0', 0.8, 0.8));
    else canvas.drawCircle(0, 0, 20, fill(dark ? '#8189BE' : '#FFFFFF', 0.5, 5));
  });

/** Lamplight in the air, and on the snow. */
const newGlows = () =>
  newSprites(
    2,
    square(96),
    24,
    (canvas, kind) => {
      if (kind) canvas.scale(1, 0.32);
      canvas.drawCircle(
        0,
        0,
        46,
        around([0, 0], 46, [
          [0, '#FFB65C', 0.75],
          [0.3, '#FF9E48', 0.36],
          [0.65, '#F08038', 0.1],
          [1, '#E07030', 0],
        ]),
      );
    },
    BlendMode.Plus,
  );

function paintAir([ink, strength]: readonly [string, number]) {
  const middle = -GLOBE.up * 0.96;
  return paintStill(
    [-GLOBE.radius, middle - GLOBE.radius, 2 * GLOBE.radius, 2 * GLOBE.radius],
    (canvas) =>
      canvas.drawCircle(
        0,
        middle,
        GLOBE.radius - 1,
        around([-30, middle + 40], 1.25 * GLOBE.radius, [
          [0, ink, strength],
          [0.6, ink, 0.5 * strength],
          [1, ink, 0.12 * strength],
        ]),
      ),
    1,
  );
}

/** A part of what stands on the table. */
function partOf(image: SkImage, { x, y, width, height }: typeof TABLE): Still {
  const { detail } = STAND;
  return {
    image,
    whole: Skia.XYWHRect((x - STAND.x) * detail, (y - STAND.y) * detail, width * detail, height * detail),
    place: Skia.XYWHRect(x, y, width, height),
  };
}

export async function paintGlobe({ x, y, scale }: Place, { dark, area: { width, height } }: Looks): Promise<GlobeArt> {
  const images = await Promise.all(PICTURES.map((name) => loadImage(artPictures[`snow-globe-${name}`])));
  const pictures = Object.fromEntries(PICTURES.map((name, i) => [name, images[i]])) as Shipped;
  const { wall, pane: shining, shine, shade, share, sky, own } = ROOMS[dark ? 'dark' : 'light'];
  const dim = colourShare(share[0], share[1], share[2]);
  const tinted = newPaint();
  tinted.setColorFilter(dim);
  const inked = (ink: House['ink']) => sheetPaint(pictures.houses, redTo(INKS[ink], share));
  const box = (of: typeof KEY) => [of.x, of.y, of.width, of.height] as const;
  // The light of the window lies over the globe, as large as the wall there is high.
  const free = Math.max(150 * scale, y - 250 * scale);
  const pane = { x: width * 0.14, y: free * 0.12, scale: Math.min(width / 380, free / 210) };
  const plain = unsmoothed();
  const air = paintAir(sky);
  const room = paintStill(
    [0, 0, width, height],
    (canvas) => {
      drawWall(canvas, { width, height }, { wall, pane: shining, shine }, pane);
    },
    0.5,
  );
  return {
    wall: room,
    behind: paintStill(
      [0, 0, width, height],
      (canvas) => {
        drawStill(canvas, room, plain);
        canvas.translate(x, y);
        canvas.scale(scale, scale);
        drawStill(canvas, air, plain);
      },
      0.5,
    ),
    ground: unsmoothed(BlendMode.Src),
    pane,
    air,
    table: partOf(pictures.table, TABLE),
    base: partOf(pictures.base, FOOT),
    glass: stillOf(pictures.glass, box(GLASS)),
    key: stillOf(pictures.key, box(KEY)),
    pictures,
    plain,
    tinted,
    views: newViews(),
    roofs: sheetPaint(pictures.roofs, dim),
    inks: { red: inked('red'), ochre: inked('ochre'), blue: inked('blue') },
    lights: litWindows(pictures.windows, own),
    ...newFlakes(dark),
    ball: paintBall(),
    marks: newMarks(dark),
    glows: newGlows(),
    shadows: newSprites(1, square(32), 64, (canvas) => canvas.drawCircle(0, 0, 8, fill(shade[0], shade[1], 3))),
    own,
    sizes: Array.from({ length: FLAKES }, (_, i) => 0.15 + 0.3 * hash01(i) ** 3),
  };
}

export function freeGlobe({ wall, behind, air, ball, pictures, flakes, marks, glows, shadows }: GlobeArt) {
  'worklet';
  for (const { image } of [wall, behind, air, ball]) image.dispose();
  flakes[0].image.dispose();
  for (const { dots } of [marks, glows, shadows]) dots.image.dispose();
  for (const image of Object.values(pictures)) image.dispose();
}
