import {
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRSXform,
  type SkRuntimeEffect,
  type SkShader,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures, scenePictures } from '@/generated/pictures';
import { channels, colourShare, newPaint, unsmoothed } from '@/kit/canvas/brush';
import { showCells } from '@/kit/canvas/cells';
import { loadImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import { drawStamp, drawStill, paintStill, SMOOTH, type Still } from '@/kit/canvas/still';
import { clamp, hash01 } from '@/kit/numbers/random';
import { type Arms, drawArm, drawFingers, freeArms, loadArms } from '../../shared/arms/arms';
import type { Looks } from '../../shared/stage/useToy';
import { GUEST, GUESTS, STANDS } from './guests';
import type { Pane, Window } from './places';
import { type Mode, paintCarried, paintFerns, paintFrame, paintPool, paintWall, ROOMS } from './room';
import { DROP_SHADER, GLASS_SHADER } from './shader';
import { LEAF, NOTHING, PETAL } from './showers';
import { DRY } from './sim';
import { type Rain, SUNNY } from './world';

/** How far the drops of the picture are drawn out, and where on the glass they hang: what they show differs a little. */
const LONGS = [0, 0.03, 0.11, 0.25, 0.44, 0.69, 1];
const LOOKS = [0.38, 0.5, 0.62];
/** Pixels for the radius of a painted drop, and its room around 0, 0 in such radii. */
const UNIT = 34;
const ROOM = { left: 1.4, top: 2.8, width: 3, height: 4.3 };
const SPRITES = 240;
/** Whose arm it is, of the three that there are. */
const CAT = 1;

export type RainArt = {
  wall: Still;
  frame: Still;
  pool: Still;
  garden: SkShader;
  blurred: SkShader;
  /** Who stands out there, sharp and as a mere shape behind the mist. */
  guests: SkShader[];
  shapes: SkShader[];
  ferns: SkShader;
  gold: number[];
  carried: Still[];
  arms: Arms;
  effect: SkRuntimeEffect;
  uniforms: number[];
  glass: SkPaint;
  over: SkPaint;
  drops: SkImage;
  kinds: SkHostRect[];
  places: SkRSXform[];
};

const share = (ink: string) => channels(ink).map((channel) => channel / 255);

/** The scene as it is seen through the glass, in the glass's own points. */
function seen(scene: SkImage, { width, height }: Pane, detail: number, blur: number) {
  const still = paintStill(
    [0, 0, width, height],
    (canvas) => {
      const size = Math.max(width / scene.width(), height / scene.height());
      const [wide, high] = [width / size, height / size];
      const from = Skia.XYWHRect((scene.width() - wide) / 2, 0.62 * (scene.height() - high), wide, high);
      const paint = newPaint();
      if (blur) paint.setImageFilter(Skia.ImageFilter.MakeBlur(blur, blur, TileMode.Clamp, null));
      canvas.drawImageRectOptions(scene, from, Skia.XYWHRect(0, 0, width, height), FilterMode.Linear, MipmapMode.Linear, paint);
    },
    detail,
  );
  const place = Skia.Matrix();
  place.scale(1 / detail, 1 / detail);
  const shader = still.image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None, place);
  still.image.dispose();
  return shader;
}

function paintDrops(garden: SkShader, { width, height }: Pane, { pale, lit }: Mode) {
  const effect = compile(DROP_SHADER);
  const paint = newPaint();
  const { image } = paintStill(
    [0, 0, ROOM.width * LOOKS.length, ROOM.height * LONGS.length],
    (canvas) => {
      LONGS.forEach((long, row) => {
        LOOKS.forEach((look, col) => {
          paint.setShader(
            effect.makeShaderWithChildren([width, height, look, 0.56, long, (1 - long) * (col + 0.6) * 0.5, ...share(pale), lit], [garden]),
          );
          canvas.save();
          canvas.translate(ROOM.width * col + ROOM.left, ROOM.height * row + ROOM.top);
          const top = 1.2 + 1.6 * long;
          canvas.drawRect({ x: -ROOM.left, y: -top, width: ROOM.width, height: top + ROOM.height - ROOM.top }, paint);
          canvas.restore();
        });
      });
    },
    UNIT,
  );
  effect.dispose();
  return image;
}

/** How high a guest is, as a share of the glass's width. */
const TALL = 0.72;

/** Room around one in a picture, for its blur. */
const PAD = 30;

/** Guests on their place in the garden. */
function guestsIn(all: SkImage, { width, height }: Pane, dusk: number, detail: number, blur: number) {
  const size = (TALL * width) / GUEST.height;
  const paint = newPaint();
  paint.setColorFilter(colourShare(dusk, dusk, Math.min(1, 1.12 * dusk)));
  if (blur) paint.setImageFilter(Skia.ImageFilter.MakeBlur(blur, blur, TileMode.Decal, null));
  const place = Skia.Matrix();
  place.translate(STANDS[0] * width - (GUEST.x + PAD) * size, STANDS[1] * height - (GUEST.y + PAD) * size);
  place.scale(size / detail, size / detail);
  return GUESTS.map((_, n) => {
    const { image } = paintStill(
      [0, 0, GUEST.width + 2 * PAD, GUEST.height + 2 * PAD],
      (canvas) => {
        const from = Skia.XYWHRect(n * GUEST.width, 0, GUEST.width, GUEST.height);
        canvas.drawImageRectOptions(
          all,
          from,
          Skia.XYWHRect(PAD, PAD, GUEST.width, GUEST.height),
          FilterMode.Linear,
          MipmapMode.Linear,
          paint,
        );
      },
      detail,
    );
    const shader = image.makeShaderOptions(TileMode.Decal, TileMode.Decal, FilterMode.Linear, MipmapMode.None, place);
    image.dispose();
    return shader;
  });
}
export async function paintRain({ pane }: Window, { dark, area, pixelRatio }: Looks): Promise<RainArt> {
  const mode = ROOMS[dark ? 'dark' : 'light'];
  const [scene, guests, arms] = await Promise.all([
    loadImage(scenePictures[mode.scene]),
    loadImage(artPictures['rain-guests']),
    loadArms(0.07 * pane.width, dark ? colourShare(0.55, 0.58, 0.72) : undefined),
  ]);
  const garden = seen(scene, pane, Math.min(2, pixelRatio), 0);
  const blurred = seen(scene, pane, 0.3, 5);
  const small = seen(scene, pane, 0.6, 2.2);
  scene.dispose();
  const drops = paintDrops(small, pane, mode);
  small.dispose();
  const { x, y, width, height, bar, sill } = pane;
  const ferns = paintStill([0, 0, width, height], (canvas) => paintFerns(canvas, pane), 1.5);
  const icy = Skia.Matrix();
  icy.scale(1 / 1.5, 1 / 1.5);
  const art = {
    guests: guestsIn(guests, pane, mode.dusk, 1, 0),
    shapes: guestsIn(guests, pane, mode.dusk, 0.25, 9),
    ferns: ferns.image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None, icy),
    gold: share(mode.gold),
    carried: [PETAL, LEAF].map((one) => paintStill([-1.1, -1.1, 2.2, 2.2], (canvas) => paintCarried(canvas, one === LEAF), 30)),
    arms,
    wall: paintStill([0, 0, area.width, area.height], (canvas) => paintWall(canvas, area, pane, mode), 0.35),
    frame: paintStill(
      [x - bar - 12, y - bar - 2, width + 2 * bar + 24, height + bar + sill + 6],
      (canvas) => paintFrame(canvas, pane, mode),
      Math.min(2, pixelRatio),
    ),
    pool: paintStill([-1.2, -0.5, 2.4, 1.1], (canvas) => paintPool(canvas, mode), 60),
    garden,
    blurred,
    effect: compile(GLASS_SHADER),
    uniforms: [1 / pixelRatio, ...share(mode.haze), mode.thick],
    glass: unsmoothed(),
    over: newPaint(),
    drops,
    kinds: LONGS.flatMap((_, row) =>
      LOOKS.map((_look, col) => Skia.XYWHRect(ROOM.width * col * UNIT, ROOM.height * row * UNIT, ROOM.width * UNIT, ROOM.height * UNIT)),
    ),
    places: Array.from({ length: SPRITES }, () => Skia.RSXform(1, 0, 0, 0)),
  };
  guests.dispose();
  ferns.image.dispose();
  return art;
}

export function freeRain({ wall, frame, pool, garden, blurred, guests, shapes, ferns, carried, arms, effect, drops }: RainArt) {
  'worklet';
  for (const image of [wall.image, frame.image, pool.image, drops, carried[0].image, carried[1].image]) image.dispose();
  for (const used of [garden, blurred, ferns, effect, ...guests, ...shapes]) used.dispose();
  freeArms(arms);
}

function drawGlass(canvas: SkCanvas, rain: Rain, { effect, uniforms, garden, blurred, guests, shapes, ferns, gold, glass }: RainArt) {
  'worklet';
  const { pane, mist, still, guest, there, cold, wind, sun = 0, time, quiet } = rain;
  const wiped = showCells(mist.cells, mist.cols, mist.rows);
  if (!wiped) return;
  const shines = clamp((sun - 0.8) / 2, 0, 1);
  // they are glad of the sun
  const hop = still || sun >= SUNNY ? 0 : 9 * Math.abs(Math.sin(5 * sun)) * clamp(2 * (sun - 2.2), 0, 1);
  const rains = rain.sun === undefined ? clamp(8 - 0.2 * quiet, 0, 1) : clamp(1 - sun, 0, 1);
  const now = [still ? 0 : time + quiet + 9, rains, still ? 0 : wind, cold, there, hop, shines, ...gold];
  const shader = effect.makeShaderWithChildren(
    [pane.width, pane.height, mist.cell, ...uniforms, ...now],
    [garden, blurred, wiped, guests[guest], shapes[guest], ferns],
  );
  glass.setShader(shader);
  canvas.drawRect({ x: 0, y: 0, width: pane.width, height: pane.height }, glass);
  glass.setShader(null);
  for (const used of [shader, wiped]) used.dispose(); // sixty a second would pile up
}

/** All drops at once. What runs is drawn out, and turned the way that it goes. */
function drawDrops(canvas: SkCanvas, { pane, drops: all }: Rain, { drops, kinds, places, over }: RainArt) {
  'worklet';
  const sprites: SkHostRect[] = [];
  const where: SkRSXform[] = [];
  for (const { x, y, size, vx, vy, long } of all) {
    if (where.length >= places.length) break;
    // the larger it is, the more it hangs
    const drawn = Math.max(long, size > 8 ? Math.min(0.2, 0.03 * (size - 8)) : 0);
    const row = Math.round(Math.sqrt(drawn) * (LONGS.length - 1));
    const col = x < 0.33 * pane.width ? 0 : x < 0.67 * pane.width ? 1 : 2;
    const scale = size / UNIT;
    const speed = Math.sqrt(vx * vx + vy * vy);
    const turn = long > 0.08 ? Math.atan2(-vx, Math.max(vy, 0.1 * speed) + 40) : 0;
    const [cos, sin] = [scale * Math.cos(turn), scale * Math.sin(turn)];
    const [left, top] = [-ROOM.left * UNIT, -ROOM.top * UNIT];
    const place = places[where.length];
    place.set(cos, sin, x + cos * left - sin * top, y + sin * left + cos * top);
    where.push(place);
    sprites.push(kinds[row * LOOKS.length + col]);
  }
  canvas.drawAtlas(drops, sprites, where, over, undefined, undefined, SMOOTH);
}

/** It floats in its drop, and stays behind a little as that runs. */
function drawCarried(canvas: SkCanvas, { drops }: Rain, { carried, over }: RainArt) {
  'worklet';
  for (const { x, y, size, carries, vx, long } of drops) {
    if (carries === NOTHING) continue;
    const turn = (carries === LEAF ? 24 : -18) + 0.5 * vx + 5 * Math.sin(0.09 * y);
    drawStamp(canvas, carried[carries], x + 0.06 * size, y - (0.02 + 0.5 * long) * size, 0.56 * size, over, turn);
  }
}

/** What lies on the sill: pools that dry, and what the winners have brought. */
function drawSill(canvas: SkCanvas, { pane, pools, sill }: Rain, { pool, carried, over }: RainArt) {
  'worklet';
  const top = pane.y + pane.height + 0.25 * pane.sill;
  for (const { x, size, age } of pools) {
    // it spreads; a large one stays as low as the sill is deep
    over.setAlphaf(Math.min(1, (DRY - age) / 6));
    const wide = size * (1.9 - 0.9 * Math.exp(-age / 0.16));
    canvas.save();
    canvas.translate(pane.x + x, top);
    canvas.scale(wide, Math.min(wide, 0.62 * pane.sill));
    drawStill(canvas, pool, over);
    canvas.restore();
  }
  over.setAlphaf(1);
  sill.forEach((one, n) => {
    'worklet';
    canvas.save();
    canvas.translate(pane.x + pane.width * (0.08 + 0.105 * n), top + 5 * hash01(n + 3));
    canvas.scale(1, 0.55); // it lies flat
    drawStamp(canvas, carried[one], 0, 0, 0.03 * pane.width, over, 360 * hash01(n));
    canvas.restore();
  });
}

/** The cat, from below the window. */
function drawPaw(canvas: SkCanvas, { pane, paw, window }: Rain, { arms }: RainArt) {
  'worklet';
  if (!paw || paw.y > pane.height + 120) return;
  const reach = {
    x: pane.x + paw.x,
    y: pane.y + paw.y,
    from: { x: pane.x + 0.78 * pane.width, y: window.height + 60 },
    long: 1.1 * window.height,
    pose: 'up' as const,
  };
  drawArm(canvas, arms, CAT, reach, 9, 12);
  drawFingers(canvas, arms, CAT, reach);
}
export function drawRain(canvas: SkCanvas, rain: Rain, _: unknown, art: RainArt) {
  'worklet';
  const { pane } = rain;
  drawStill(canvas, art.wall, art.over);
  canvas.save();
  canvas.translate(pane.x, pane.y);
  drawGlass(canvas, rain, art);
  drawDrops(canvas, rain, art);
  drawCarried(canvas, rain, art);
  canvas.restore();
  drawStill(canvas, art.frame, art.over);
  drawSill(canvas, rain, art);
  drawPaw(canvas, rain, art);
}
