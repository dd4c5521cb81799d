import { BlendMode, type SkCanvas, type SkImage, Skia, type SkPaint, type SkPicture } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { fill, line, newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStill, record, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { type FoldArt, newFoldArt } from './fold';
import { BULBS, bulbLight, bulbPlace, type JarLayout, placeJar } from './layout';
import { BACK, GLASS, type Part, POOL, ROOM, WARMTH } from './pictures';
import { CAP, type JarSim } from './sim';
import { drawGlints, drawStars, newStarSheet, type StarSheet } from './stars';

/** What the jar is drawn with, made once for each size. */
export type JarArt = {
  layout: JarLayout;
  room: Still;
  back: Still;
  glass: Still;
  warmth: Still;
  pool: Still;
  stars: StarSheet;
  fold: FoldArt;
  wire: SkPicture;
  /** How much larger than usual the room is, on a wide screen. */
  zoom: number;
  over: SkPaint;
  plus: SkPaint;
  lamp: SkPaint;
  heat: SkPaint;
  spark: SkPaint;
};

const still = (image: SkImage, { left, top, width, height }: Part): Still => ({
  image,
  whole: Skia.XYWHRect(0, 0, image.width(), image.height()),
  place: Skia.XYWHRect(left, top, width, height),
});

export async function paintJar(area: PlayArea): Promise<JarArt> {
  const [room, back, glass, warmth, pool, stars] = await Promise.all(
    (['jar-room', 'jar-back', 'jar-glass', 'jar-warmth', 'jar-pool', 'jar-stars'] as const).map((name) => loadImage(artPictures[name])),
  );
  return newJarArt(area, { room, back, glass, warmth, pool, stars });
}

export function newJarArt(area: PlayArea, images: Record<'room' | 'back' | 'glass' | 'warmth' | 'pool' | 'stars', SkImage>): JarArt {
  const layout = placeJar(area);
  const { width, height, s, oy, tableY } = layout;
  const wide = width / 2 / (50 - ROOM.left);
  const high = oy / -ROOM.top;
  const deep = (height - tableY) / (ROOM.top + ROOM.height - 173);
  return {
    layout,
    zoom: Math.max(1, wide / s, high / s, deep / s),
    room: still(images.room, ROOM),
    back: still(images.back, BACK),
    glass: still(images.glass, GLASS),
    warmth: still(images.warmth, WARMTH),
    pool: still(images.pool, POOL),
    stars: newStarSheet(images.stars),
    fold: newFoldArt(),
    wire: newWire(width),
    over: newPaint(),
    plus: newPaint(BlendMode.Plus),
    lamp: newLamp(),
    heat: softLight('#FFBE6E'),
    spark: softLight('#FFECC8', undefined, BlendMode.Plus),
  };
}

export function freeJar({ room, back, glass, warmth, pool, stars, fold, wire }: JarArt) {
  'worklet';
  for (const { image } of [room, back, glass, warmth, pool, stars, fold.sheen]) image.dispose();
  wire.dispose();
}

/** The string of lights, and what always falls from it on the wall. */
const newWire = (width: number) =>
  record((canvas) => {
    const wire = Skia.PathBuilder.Make()
      .moveTo(-10, 10)
      .quadTo(width / 2, 80, width + 10, 10)
      .detach();
    canvas.drawPath(wire, line('rgba(30,20,20,0.7)', 1.2));
    canvas.drawPath(wire, line('rgba(255,196,140,0.2)', 0.45));
    const socket = fill('#2A2422');
    const glass = fill('#8C6238');
    const gleam = softLight('#FF9E54', undefined, BlendMode.Plus);
    for (let i = 0; i < BULBS; i++) {
      const { x, y } = bulbPlace(i, width);
      drawLight(canvas, x, y, 80, 0.09, gleam);
      canvas.drawLine(x, y - 8, x, y - 3, line('#2A2020', 1));
      canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(x - 1.7, y - 6.5, 3.4, 4.4), 1, 1), socket);
      canvas.drawCircle(x, y, 3.2, glass);
    }
  });

const LAMP_REACH = 30;

/** A bulb that is on: the bright glass and its halo. */
const newLamp = () =>
  softLight('#FFC882', [
    [0, '#FFF6E0'],
    [0.085, '#FFE2B0'],
    [0.12, '#FFC880', 0.6],
    [0.3, '#FFBE78', 0.27],
    [0.6, '#FFA85A', 0.08],
    [1, '#FF9E54', 0],
  ]);

function inJar(canvas: SkCanvas, { ox, oy, s }: JarLayout) {
  'worklet';
  canvas.save();
  canvas.translate(ox, oy);
  canvas.scale(s, s);
}

/** Stars are drawn a little larger than they collide. In a jar a little smaller, none pokes through the glass. */
function inHeap(canvas: SkCanvas, layout: JarLayout) {
  'worklet';
  inJar(canvas, layout);
  canvas.translate(50, 100);
  canvas.scale(0.968, 0.984);
  canvas.translate(-50, -100);
}

function drawBehind(canvas: SkCanvas, art: JarArt, full: number) {
  'worklet';
  const { layout, zoom, over, plus } = art;
  over.setAlphaf(1);
  plus.setAlphaf(0.25 + 0.75 * full);

  inJar(canvas, layout);
  canvas.save();
  canvas.translate(50, 173);
  canvas.scale(zoom, zoom);
  canvas.translate(-50, -173);
  drawStill(canvas, art.room, over);
  canvas.restore();
  drawStill(canvas, art.pool, plus);
  canvas.restore();
  canvas.drawPicture(art.wire);

  inJar(canvas, layout);
  drawLight(canvas, 50, 150 - 50 * full, 90 + 70 * full, 0.1 + 0.22 * full, art.heat);
  drawStill(canvas, art.back, over);
  drawStill(canvas, art.warmth, plus);
  canvas.restore();
}

/** All that stands still while the stars do. The more notes there are, the warmer is the light. */
export function drawJar(canvas: SkCanvas, art: JarArt, sim: JarSim, notes: number) {
  'worklet';
  const full = Math.min(1, notes / CAP);
  drawBehind(canvas, art, full);
  inHeap(canvas, art.layout);
  drawStars(canvas, sim, art.stars);
  canvas.restore();

  inJar(canvas, art.layout);
  drawLight(canvas, 50, 158 - 60 * full, 30 + 34 * full, 0.05 + 0.11 * full, art.heat);
  drawStill(canvas, art.glass, art.over);
  canvas.restore();
}

const MOTES = 14;

/** Dust that drifts up through the lamplight, each grain on a path of its own. */
function drawDust(canvas: SkCanvas, { layout, spark }: JarArt, seconds: number) {
  'worklet';
  const { width, tableY } = layout;
  for (let i = 0; i < MOTES; i++) {
    const way = (i * 0.618 + seconds / (70 + 9 * (i % 5))) % 1;
    const x = width * ((i * 0.377 + 0.08) % 1) + 14 * Math.sin(seconds * 0.21 + i * 2.3);
    const shine = Math.sin(Math.PI * way) * (0.6 + 0.4 * Math.sin(seconds * (0.5 + 0.07 * i) + i));
    drawLight(canvas, x, tableY * (1 - way), 1.3 + 0.6 * (i % 3), 0.6 * shine, spark);
  }
}

/** What never stands still: the lamps, and all that they are seen in. */
export function drawLights(canvas: SkCanvas, art: JarArt, sim: JarSim, seconds: number) {
  'worklet';
  const { layout, lamp, spark } = art;
  for (let i = 0; i < BULBS; i++) {
    const { x, y } = bulbPlace(i, layout.width);
    drawLight(canvas, x, y, LAMP_REACH, bulbLight(i, seconds), lamp);
  }
  drawDust(canvas, art, seconds);
  inHeap(canvas, layout);
  drawGlints(canvas, sim, seconds, art.fold.glint);
  canvas.restore();

  inJar(canvas, layout);
  // The round shoulder draws all nine lights together into a small bow.
  for (let i = 0; i < BULBS; i++) {
    const t = (i + 0.5) / BULBS - 0.5;
    drawLight(canvas, 42 + 46 * t, 23.5 + 16 * t * t, 1.5, 0.8 * bulbLight(i, seconds), spark);
  }
  canvas.restore();
}
