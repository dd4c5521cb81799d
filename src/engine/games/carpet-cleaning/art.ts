import {
  AlphaType,
  ClipOp,
  ColorType,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkColorFilter,
  type SkImage,
  Skia,
  type SkPaint,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, colourShare, evenly, fill, line, newPaint, oval, shape } from '@/kit/canvas/brush';
import { drawCat, paintCatShadow } from '@/kit/canvas/cat';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import { drawWindow } from '@/kit/canvas/windowLight';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { drawGlow } from '../../shared/rooms/walls';
import type { Looks } from '../../shared/stage/useToy';
import { type Film, newFilm, refreshFilm } from '../../shared/wiping/film';
import { catAt } from './cat';
import { drawFringe, type Fringe, newFringe } from './fringe';
import { drawHanging, ELDERS, type Hanging, newHanging } from './hanging';
import { BLADE, RUG, SCRAPER, SPONGE } from './looks';
import { FALL_SHADER, ROLL_SHADER, RUG_SHADER } from './shader';
import { glintOf, reachOf } from './sim';
import { weave } from './weave';
import { BOTTOM, GRID, GUTTER, type Place, STRIP, STRIPS, THINGS, type Water, type World } from './world';

/** Points that a full channel stands for. */
const FULL = 56;
export const FALL = 48;
const RUNNEL = { y: BOTTOM + FALL + 4, height: 30 } as const;
/** Where things lie that are too large for the drain. */
const REST = { x: 128, y: RUNNEL.y + 13 } as const;

/** How something is shown; each world has its own paint for it. */
type Look = Omit<Film, 'paint'>;
type Stream = { film: Look; cells: Uint8Array; strips: number };

export type RugArt = {
  /** Each painting has a number of its own. */
  nth: number;
  room: Still;
  rug: Look;
  roll: Stream;
  fall: Stream;
  gutter: Stream;
  fringe: Fringe;
  sponge: Still;
  scraper: Still;
  hanging: Hanging;
  comb: Still;
  things: Still[];
  dim: SkColorFilter | null;
  cat: { sheet: SkImage; shadow: Still; paint: SkPaint };
  plain: SkPaint;
  day: SkPaint;
};

const ROOMS = {
  light: {
    floor: ['#E3C9BF', '#D3B3AA', '#B99390'],
    slab: ['#F1DFD5', '#DEC3B9'],
    front: ['#C9A29B', '#AE8380'],
    pane: '#FFFFFF',
    shine: 0.26,
    lit: [1, 1, 1],
  },
  dark: {
    floor: ['#4B3540', '#37252F', '#22151D'],
    slab: ['#6B4E58', '#543B46'],
    front: ['#44303A', '#35232D'],
    pane: '#FFD9D0',
    shine: 0.06,
    lit: [0.74, 0.66, 0.74],
  },
} as const;

function paintRoom({ width, height }: PlayArea, { x, y, scale }: Place, dark: boolean) {
  const { floor, slab, front, pane, shine } = ROOMS[dark ? 'dark' : 'light'];
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      canvas.drawPaint(across([0, 0], [width * 0.9, height], evenly(floor)));
      canvas.translate(x, y);
      canvas.scale(scale, scale);
      const wide = RUG.width / 2 + 11;
      const top = -RUG.height / 2 - 38;
      const box = (from: number, to: number, grow: number, round: number) =>
        Skia.RRectXY(Skia.XYWHRect(-wide - grow, from, 2 * (wide + grow), to - from), round, round);
      // the slab, its front, and the gutter before it
      canvas.drawRRect(box(top + 16, BOTTOM + FALL + 40, 2, 18), fill('#2A0F18', 0.42, 14));
      canvas.drawRRect(box(top, BOTTOM + FALL + 38, 0, 16), across([0, BOTTOM], [0, BOTTOM + FALL], evenly(front)));
      canvas.drawRRect(box(top, BOTTOM + 9, 0, 14), across([-wide, top], [wide, BOTTOM], evenly(slab)));
      canvas.drawRRect(box(top + 1.2, BOTTOM + 8, -1.2, 13), line('#FFFFFF', 1.6, dark ? 0.1 : 0.55));
      const runnel = Skia.RRectXY(Skia.XYWHRect(-wide + 9, RUNNEL.y, 2 * wide - 18, RUNNEL.height), 14, 14);
      canvas.drawRRect(
        runnel,
        across(
          [0, RUNNEL.y],
          [0, RUNNEL.y + RUNNEL.height],
          [
            [0, '#2B1620', dark ? 0.9 : 0.72],
            [0.5, '#4A2B33', dark ? 0.8 : 0.5],
            [1, '#6A444A', dark ? 0.7 : 0.36],
          ],
        ),
      );
      canvas.drawOval(oval(wide - 25, RUNNEL.y + 15, 10, 8), fill('#14070C', 0.9));
      for (let i = 0; i < 4; i++)
        canvas.drawLine(wide - 32 + 4.6 * i, RUNNEL.y + 9, wide - 32 + 4.6 * i, RUNNEL.y + 21, line(slab[1], 1.5, 0.8));
      // the window on the floor
      drawWindow(canvas, { x: -150, y: -268, scale: 1 }, pane, shine);
      drawGlow(canvas, [-120, -260], 620, pane, 0.6 * shine);
    },
    1.5,
  );
}

/** A wide comb; its teeth point down, and their tips are at the origin. */
const paintComb = () =>
  paintStill(
    [-56, -50, 124, 70],
    (canvas) => {
      const back = Skia.RRectXY(Skia.XYWHRect(-44, -42, 88, 24), 11, 11);
      canvas.save();
      canvas.translate(5, 7);
      canvas.drawRRect(back, fill('#3A1820', 0.36, 5));
      canvas.restore();
      for (let i = 0; i < 15; i++) {
        const x = -39 + 5.6 * i;
        canvas.drawLine(x + 1.6, -20, x + 1.6, 1, line('#7A4A1C', 2.8, 0.5));
        canvas.drawLine(x, -22, x, -1, line('#F0A93F', 2.8));
      }
      canvas.drawRRect(back, across([-40, -42], [40, -18], evenly(['#FFD98A', '#F7B548', '#D98C2E'])));
      canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-36, -39, 52, 5), 3, 3), fill('#FFFFFF', 0.45, 1.5));
    },
    2,
  );

/** An image with a pixel for each knot. */
function imageOf(knots: Uint8Array, wools: ReturnType<typeof weave>['wools']) {
  const pixels = new Uint8Array(4 * knots.length).fill(255);
  for (let at = 0; at < knots.length; at++) pixels.set(wools[knots[at]], 4 * at);
  const format = { width: RUG.across, height: RUG.down, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Opaque };
  const image = Skia.Image.MakeImage(format, Skia.Data.fromBytes(pixels), 4 * RUG.across);
  if (!image) throw new Error('There is no image of this rug');
  return image;
}

const texture = (image: SkImage, tile: TileMode, filter = FilterMode.Linear) =>
  image.makeShaderOptions(tile, tile, filter, MipmapMode.None);

const stream = (effect: typeof ROLL_SHADER, strips: number, bubbles: SkImage, uniforms: number[]): Stream => ({
  film: { effect, uniforms, textures: [texture(bubbles, TileMode.Repeat)] },
  cells: new Uint8Array(4 * strips).fill(255),
  strips,
});

/** The rug as it is when all is done, with its birds or without them. */
function paintClean(knots: SkImage, bubbles: SkImage) {
  const cells = new Uint8Array(4 * GRID.cols * GRID.rows).fill(255);
  for (let at = 0; at < cells.length; at += 4) cells.set([0, 0, 190 + 40 * hash01(at % (4 * GRID.cols))], at);
  const film = newFilm(RUG_SHADER, [0, 0, 0], [texture(knots, TileMode.Clamp, FilterMode.Nearest), texture(bubbles, TileMode.Repeat)]);
  refreshFilm(film, { ...GRID, cells, sums: [] });
  return paintStill([0, 0, RUG.width, RUG.height], (canvas) => canvas.drawRect(Skia.XYWHRect(0, 0, RUG.width, RUG.height), film.paint), 2);
}

/** What people lose in rugs, seen from above, some 20 points wide. */
const THING_ART: readonly ((canvas: SkCanvas) => void)[] = [
  (canvas) => {
    disc(canvas, 10, ['#FFE9A8', '#E8B33C', '#9A6A16']);
    canvas.drawCircle(0, 0, 7, line('#A87818', 1.4, 0.7));
    canvas.drawPath(shape('M-2 -3 L1 -4.5 L1 4.5'), line('#A87818', 2, 0.8));
  },
  (canvas) => {
    disc(canvas, 10, ['#8FD8D2', '#2E9C98', '#155B5C']);
    for (const [x, y] of [
      [-2.6, -2.6],
      [2.6, -2.6],
      [-2.6, 2.6],
      [2.6, 2.6],
    ])
      canvas.drawCircle(x, y, 1.5, fill('#0C3A3C'));
  },
  (canvas) => {
    canvas.drawPath(shape('M-3 0 L12 0 M8 0 L8 5 M11.5 0 L11.5 4'), line('#6E7F8C', 3.6));
    canvas.drawCircle(-7, 0, 5, line('#6E7F8C', 3.6));
    canvas.drawPath(shape('M-3 -0.8 L12 -0.8'), line('#E9F2F6', 1.2));
  },
  (canvas) => {
    disc(canvas, 9, ['#FFFFFF', '#4F9BD9', '#1B3F7A']);
    canvas.drawPath(shape('M-5 3 C-2 -5 3 6 6 -3'), line('#F4A13C', 3, 0.9, 0.6));
  },
  (canvas) => {
    canvas.drawCircle(0, 0, 8, line('#B57F1E', 4));
    canvas.drawCircle(-0.5, -0.7, 8, line('#FFDD86', 1.8));
    canvas.drawCircle(0, -9, 3.6, fill('#E84A6A'));
    canvas.drawCircle(-1, -10, 1.3, fill('#FFFFFF', 0.9));
  },
  (canvas) => {
    const brick = Skia.RRectXY(Skia.XYWHRect(-11, -7, 22, 14), 2, 2);
    canvas.drawRRect(brick, across([-11, -7], [11, 7], evenly(['#FF8A70', '#D9432E', '#9C2416'])));
    for (const x of [-5.5, 5.5]) for (const y of [-3.2, 3.2]) canvas.drawCircle(x, y, 2.5, fill('#F26A52'));
  },
  (canvas) => {
    canvas.drawPath(
      shape('M-9 5 L-9 -3 L-4 1 L0 -7 L4 1 L9 -3 L9 5Z'),
      across([-9, -7], [9, 5], evenly(['#FFF0B0', '#EDB840', '#A8721A'])),
    );
    canvas.drawCircle(0, 1.6, 1.8, fill('#D9435E'));
  },
  (canvas) => {
    canvas.drawPath(
      shape('M-10 -3 C-4 -8 6 -8 10 -3 L10 3 C4 8 -6 8 -10 3Z'),
      across([-10, -7], [10, 7], evenly(['#FFFFFF', '#EFE3D2', '#B7A48E'])),
    );
    for (const [x, y] of [
      [-5, 0],
      [0, -2],
      [5, 1],
    ])
      canvas.drawCircle(x, y, 1.5, fill('#3A2A2A'));
  },
];

function disc(canvas: SkCanvas, r: number, inks: readonly string[]) {
  canvas.drawCircle(0, 0, r, around([-0.4 * r, -0.5 * r], 1.7 * r, evenly(inks)));
}

const paintThing = (draw: (canvas: SkCanvas) => void) =>
  paintStill(
    [-16, -14, 34, 32],
    (canvas) => {
      canvas.drawOval(oval(2.4, 4, 10, 8), fill('#1E080E', 0.5, 2.4));
      draw(canvas);
    },
    2.5,
  );

/** The cat was painted by lamp light, which this takes away. */
const BY_DAY = [0.86, 0.2, 0, 0, 0, 0.2, 0.86, 0.06, 0, 0.01, 0.2, 0.56, 0.42, 0, 0.02, 0, 0, 0, 1, 0];

let painted = 0;

export async function paintRug(seeds: readonly number[], place: Place, { dark, area }: Looks): Promise<RugArt> {
  const names = ['foam-bubbles', 'carpet-sponge', 'carpet-scraper', 'window-grey'] as const;
  const [bubbles, sponge, scraper, grey] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const seed = seeds.at(-1) ?? 1;
  const woven = weave(seed);
  const [knots, bare] = [woven.knots, woven.bare].map((one) => imageOf(one, woven.wools));
  const before = seeds.slice(-1 - ELDERS, -1).map((one) => {
    const elder = weave(one);
    return imageOf(elder.knots, elder.wools);
  });
  const dim = dark ? colourShare(...ROOMS.dark.lit) : null;
  const plain = newPaint();
  plain.setColorFilter(dim);
  const fur = newPaint();
  if (!dark) fur.setColorFilter(Skia.ColorFilter.MakeMatrix(BY_DAY));
  const hanging = newHanging(dark, area, place, before, woven, paintClean(knots, bubbles), paintClean(bare, bubbles), dim);
  for (const image of before) image.dispose();
  return {
    nth: ++painted,
    room: paintRoom(area, place, dark),
    rug: {
      effect: RUG_SHADER,
      uniforms: [1, 0, 0],
      textures: [texture(knots, TileMode.Clamp, FilterMode.Nearest), texture(bubbles, TileMode.Repeat)],
    },
    roll: stream(ROLL_SHADER, STRIPS, bubbles, [1 / STRIP, FULL, 0, 0]),
    fall: stream(FALL_SHADER, STRIPS, bubbles, [1 / STRIP, FALL, 0, 0]),
    gutter: stream(FALL_SHADER, GUTTER, bubbles, [GUTTER / RUG.width, RUNNEL.height, 0, 1]),
    fringe: newFringe(dim),
    sponge: stillOf(sponge, [SPONGE.x, SPONGE.y, SPONGE.width, SPONGE.height]),
    scraper: stillOf(scraper, [SCRAPER.x, SCRAPER.y, SCRAPER.width, SCRAPER.height]),
    hanging,
    comb: paintComb(),
    things: [paintThing(THING_ART[seed % THINGS])],
    dim,
    cat: { sheet: grey, shadow: paintCatShadow(), paint: fur },
    plain,
    day: newPaint(),
  };
}

const [RUG_PAINT, ROLL_PAINT, FALL_PAINT, GUTTER_PAINT] = [0, 1, 2, 3];

function newPaints(dim: SkColorFilter | null) {
  'worklet';
  return [0, 1, 2, 3].map(() => {
    'worklet';
    const paint = Skia.Paint();
    paint.setColorFilter(dim);
    return paint;
  });
}

/** At the end of a world, or before another one takes its place. */
export function freePaints(world: World) {
  'worklet';
  for (const paint of world.paints ?? []) paint.dispose();
  world.paints = undefined;
}

/** Shows water through its shader: how far it reaches, how dirty it is, and its froth. */
function showWater({ film, cells, strips }: Stream, paint: SkPaint, { much, dirt, froth }: Water, reach: (much: number) => number) {
  'worklet';
  for (let i = 0; i < strips; i++) {
    const at = 4 * i;
    cells[at] = clamp(255 * reach(much[i]), 0, 255);
    cells[at + 1] = much[i] > 0.001 ? clamp(255 * (dirt[i] / much[i]), 0, 255) : 0;
    cells[at + 2] = 255 * froth[i];
  }
  refreshFilm({ ...film, paint }, { cols: strips, rows: 1, cell: 1, cells, sums: [] });
}

function drawWater(canvas: SkCanvas, world: World, art: RugArt, paints: SkPaint[]) {
  'worklet';
  const { roll, pour, gutter, time } = world;
  const left = roll.x - BLADE / 2;
  if (gutter.much.some((much) => much > 0.5)) {
    art.gutter.film.uniforms[2] = time;
    showWater(art.gutter, paints[GUTTER_PAINT], gutter, (much) => {
      'worklet';
      return 1 - Math.exp(-much / 26);
    });
    canvas.save();
    canvas.translate(-RUG.width / 2, RUNNEL.y);
    canvas.drawRect({ x: 2, y: 0, width: RUG.width - 4, height: RUNNEL.height }, paints[GUTTER_PAINT]);
    canvas.restore();
  }
  if (pour.much.some((much) => much > 0.02)) {
    art.fall.film.uniforms[2] = time;
    const { film, cells, strips } = art.fall;
    for (let i = 0; i < strips; i++) {
      cells[4 * i] = 255 * (1 - Math.exp(-2.2 * pour.much[i]));
      cells[4 * i + 1] = clamp(255 * pour.dirt[i], 0, 255);
      cells[4 * i + 2] = 255 * pour.froth[i];
    }
    refreshFilm({ ...film, paint: paints[FALL_PAINT] }, { cols: strips, rows: 1, cell: 1, cells, sums: [] });
    canvas.save();
    canvas.translate(left, BOTTOM + 5);
    canvas.drawRect({ x: 0, y: 0, width: BLADE, height: FALL + 8 }, paints[FALL_PAINT]);
    canvas.restore();
  }
  if (roll.much.some((much) => much > 1)) {
    art.roll.film.uniforms[2] = roll.turned;
    art.roll.film.uniforms[3] = time;
    showWater(art.roll, paints[ROLL_PAINT], roll, (much) => {
      'worklet';
      return reachOf(much) / FULL;
    });
    canvas.save();
    canvas.clipRect({ x: -RUG.width / 2 - 6, y: -400, width: RUG.width + 12, height: 400 + BOTTOM + 9 }, ClipOp.Intersect, true);
    canvas.translate(left, roll.y);
    canvas.drawRect({ x: 0, y: -2, width: BLADE, height: FULL + 12 }, paints[ROLL_PAINT]);
    canvas.restore();
  }
}

/** What was lost rolls before the lip, falls, and lies on the grate, too large for the drain. */
function drawLost(canvas: SkCanvas, { lost: { at, x, y, fall }, roll }: World, { things, plain }: RugArt) {
  'worklet';
  if (at === 'wool') return;
  const down = at === 'lip' ? 0 : Math.min(1, fall) ** 2;
  const goalX = at === 'gutter' ? REST.x : lerp(x, REST.x, down);
  drawStamp(
    canvas,
    things[0],
    goalX,
    at === 'gutter' ? REST.y : lerp(y, REST.y, down),
    1,
    plain,
    at === 'gutter' ? 20 : 2.3 * roll.turned + 200 * fall,
  );
}

/** It breathes, purrs and twitches in its sleep, wherever it lies. */
function drawSleeper(canvas: SkCanvas, { cat, place }: World, { cat: { sheet, shadow, paint } }: RugArt, x?: number, y?: number) {
  'worklet';
  if (!cat) return;
  const at = catAt(cat);
  const sleeper = {
    catX: x ?? at.x,
    base: y ?? at.y - at.high,
    catK: 0.88,
    lampK: 1,
    breath: place.still ? 0 : 1.6 * cat.time,
    purr: place.still ? 0 : cat.purr,
    tail: place.still ? 0 : cat.purr,
    twitch: place.still || cat.purr < 0.9 ? 0 : cat.purr - 0.9,
    t: cat.time,
  };
  drawCat(canvas, sleeper, sheet, shadow, paint);
}

export function drawRug(canvas: SkCanvas, world: World, _: unknown, art: RugArt) {
  'worklet';
  const { room, rug, plain, sponge, scraper } = art;
  const { phase, since, place } = world;
  // The art of the next rug arrives after the rug itself, which may lie still by then.
  if (world.painted !== art.nth) {
    freePaints(world);
    world.painted = art.nth;
    world.stirred = true;
  }
  world.paints ??= newPaints(art.dim);
  const { paints } = world;
  plain.setAlphaf(1);
  const gone = phase === 'hanging' ? smoothstep(0, 0.9, since) : 0;
  if (gone < 1) {
    canvas.drawImageRectOptions(room.image, room.whole, room.place, FilterMode.Linear, MipmapMode.None, art.day);
    canvas.save();
    canvas.translate(place.x, place.y);
    canvas.scale(place.scale, place.scale);
    drawFringe(canvas, world, art.fringe);
    const glint = glintOf(world);
    if (world.stirred || glint > 0) {
      rug.uniforms[1] = glint;
      rug.uniforms[2] = world.time;
      refreshFilm({ ...rug, paint: paints[RUG_PAINT] }, { ...GRID, cells: world.cells, sums: [] });
    }
    // Once more without its shimmer.
    world.stirred = glint > 0;
    canvas.save();
    canvas.translate(-RUG.width / 2, -RUG.height / 2);
    canvas.drawRect({ x: 0, y: 0, width: RUG.width, height: RUG.height }, paints[RUG_PAINT]);
    canvas.restore();
    drawWater(canvas, world, art, paints);
    drawLost(canvas, world, art);
    drawSleeper(canvas, world, art);
    const { lift, turn, x, y } = world.scraper;
    drawStamp(canvas, scraper, x, y - 7 * lift, 1 + 0.04 * lift, plain, (turn * 180) / Math.PI);
    const held = world.sponge.held;
    drawStamp(canvas, sponge, world.sponge.x, world.sponge.y, 1 - 0.04 * held, plain, (world.sponge.turn * 180) / Math.PI);
    const { hand } = world;
    if (hand.tool === 'comb' && hand.down) drawStamp(canvas, art.comb, hand.x, hand.y, 1, plain, hand.y < 0 ? 180 : 0);
    canvas.restore();
  }
  if (phase !== 'hanging') return;
  drawHanging(canvas, world, art.hanging, art.fringe, gone);
  if (!world.cat || gone < 1) return;
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  // It has come along, and sleeps on the hill.
  const { width, height } = art.hanging.yard.place;
  drawSleeper(canvas, world, art, (0.17 * width - place.x) / place.scale, (0.9 * height - place.y) / place.scale);
  canvas.restore();
}

export function freeRug({ room, rug, roll, fall, gutter, fringe, sponge, scraper, comb, things, hanging, cat }: RugArt) {
  'worklet';
  const { yard, rug: hung, bare, wings, peg } = hanging;
  for (const { image } of [room, sponge, scraper, comb, ...things, yard, hung, bare, ...wings, peg]) image.dispose();
  fringe.image.dispose();
  cat.sheet.dispose();
  cat.shadow.image.dispose();
  for (const { textures } of [rug, roll.film, fall.film, gutter.film]) for (const one of textures) one.dispose();
}
