import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
  type SkRRect,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, fill, line, newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import type { Looks } from '../../shared/stage/useToy';
import { BODY, dotLine, dotPlace, type Place, TINE, TINE_PICTURE, TINES, tineLength, tineX } from './layout';
import { drawMouse, type MouseArt, paintMouse } from './mouse';
import { GLIMMER, type Kalimba, RING_SECONDS, SHIMMER_SECONDS, type Tine, WAVE_SECONDS } from './sim';

type Mode = { near: string; far: string; ring: string; shade: string; light: string; ember: string };

const COLOURS: Record<'light' | 'dark', Mode> = {
  light: { near: '#93B295', far: '#5F8068', ring: '#C4DCC2', shade: '#1F3A2C', light: '#FFE9A6', ember: '#FFB45A' },
  dark: { near: '#2F4439', far: '#121C18', ring: '#6C8C78', shade: '#030706', light: '#FFC468', ember: '#FF9A3E' },
};

export type KalimbaArt = {
  /** The cloth with the shadow of the body. */
  cloth: Still;
  body: Still;
  outline: SkRRect;
  tines: SkImage;
  /** Of each tine in its picture: the part that stands still, the part that swings, and where they go. */
  parts: { rear: SkRect; rearTo: SkRect; free: SkRect; freeTo: SkRect }[];
  shadow: Still;
  burn: Still;
  over: SkPaint;
  ghost: SkPaint;
  wave: SkPaint;
  lamp: SkPaint;
  /** Turns the end of a tine to gold. */
  gold: SkPaint;
  ember: SkPaint;
  breath: SkPaint;
  /** The shadow of a thumb on the hole. */
  hand: SkPaint;
  mouse: MouseArt;
};

const rect = (x: number, y: number, width: number, height: number): SkRect => ({ x, y, width, height });

const LIGHT = ['kalimba-body', 'kalimba-tines'] as const;
const DARK = ['kalimba-body-dark', 'kalimba-tines-dark'] as const;

export async function paintKalimba(place: Place, { dark, area }: Looks): Promise<KalimbaArt> {
  const colours = COLOURS[dark ? 'dark' : 'light'];
  const [body, tines] = await Promise.all((dark ? DARK : LIGHT).map((name) => loadImage(artPictures[name])));
  const { x, y, width } = place;
  const high = BODY.height * width;
  const outline = Skia.RRectXY(Skia.XYWHRect(x - width / 2, y, width, high), BODY.corner * width, BODY.corner * width);
  return {
    cloth: paintStill([0, 0, area.width, area.height], (canvas) => paintCloth(canvas, place, area, colours), 0.5),
    body: stillOf(body, [x - width / 2, y, width, high]),
    outline,
    tines,
    parts: TINES.map((_, at) => tineParts(at, width)),
    shadow: paintStill(
      [-1, -0.2, 2, 1.4],
      (canvas) => {
        canvas.scale(1, 0.1);
        canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-0.5, -0.2, 1, 10.2), 0.3, 0.3), fill('#34140A', 0.62, 0.17));
      },
      40,
    ),
    burn: paintStill([-1, -1, 2, 2], (canvas) => paintBurn(canvas, dark), 24),
    over: newPaint(),
    ghost: newPaint(),
    wave: line(colours.ring, 1),
    lamp: softLight(colours.light),
    gold: dark ? softLight('#C8741C', undefined, BlendMode.Plus) : softLight('#FFC23E', undefined, BlendMode.Multiply),
    ember: softLight(colours.ember, undefined, BlendMode.Plus),
    hand: softLight('#2A0E06'),
    mouse: paintMouse(dark, BODY.hole.r * width),
    breath: softLight(dark ? '#B4642A' : '#D98A48', undefined, BlendMode.Plus),
  };
}

export function freeKalimba({ cloth, body, tines, shadow, burn, mouse }: KalimbaArt) {
  'worklet';
  tines.dispose();
  for (const { image } of [cloth, body, shadow, burn, mouse.head, mouse.paws, mouse.lids, mouse.eye]) image.dispose();
}

/** Cloth that the sound has left its rings in. */
function paintCloth(canvas: SkCanvas, { x, y, width }: Place, area: PlayArea, { near, far, ring, shade }: Mode) {
  canvas.drawPaint(
    around([0.2 * area.width, 0.12 * area.height], 1.05 * area.height, [
      [0, near],
      [1, far],
    ]),
  );
  const high = BODY.height * width;
  for (let n = 1; n <= 9; n++) {
    const far = 16 * n + 1.6 * n * n;
    const corner = BODY.corner * width + far;
    const around_ = Skia.RRectXY(Skia.XYWHRect(x - width / 2 - far, y - far, width + 2 * far, high + 2 * far), corner, corner);
    canvas.drawRRect(around_, line(ring, 7 + n, 0.1 - 0.008 * n, 4));
  }
  const corner = BODY.corner * width;
  const cast = (dx: number, dy: number, opacity: number, blur: number) =>
    canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(x - width / 2 + dx, y + dy, width, high), corner, corner), fill(shade, opacity, blur));
  cast(18, 26, 0.5, 22);
  cast(6, 10, 0.45, 7);
}

/** A small hole with a scorched edge that catches the light on its far side. */
function paintBurn(canvas: SkCanvas, dark: boolean) {
  canvas.drawPaint(
    around([0, 0], 1, [
      [0, '#3C1808', 0.8],
      [0.5, '#3C1808', 0.7],
      [0.72, '#50220C', 0.2],
      [1, '#5A2810', 0],
    ]),
  );
  canvas.drawCircle(0.06, 0.08, 0.5, fill(dark ? '#E0A066' : '#FFD8A4', dark ? 0.8 : 0.6));
  canvas.drawCircle(0, 0, 0.5, fill('#2A0F07'));
}

/** A little of the part that stands still lies under the one that moves, so that no gap shows. */
const UNDER = 8;

function tineParts(at: number, width: number) {
  const { column, heights, rear, scale } = TINE_PICTURE;
  const points = width / scale;
  const left = -0.5 * column * points;
  const front = heights[at] - rear;
  return {
    rear: rect(at * column, 0, column, rear + UNDER),
    rearTo: rect(left, -rear * points, column * points, (rear + UNDER) * points),
    free: rect(at * column, rear, column, front),
    freeTo: rect(left, 0, column * points, front * points),
  };
}

function drawPart(canvas: SkCanvas, image: SkImage, part: SkRect, to: SkRect, paint: SkPaint) {
  'worklet';
  canvas.drawImageRectOptions(image, part, to, FilterMode.Linear, MipmapMode.None, paint);
}

/** How much of the pluck is left. */
function left({ rung, strength }: Tine) {
  'worklet';
  return rung >= RING_SECONDS ? 0 : strength * Math.exp(-1.6 * rung) * Math.min(1, 2 * (RING_SECONDS - rung));
}

/** Real tines are too quick for the eye. These swing as often as one can just see, high ones quicker. */
function swing(tine: Tine, at: number) {
  'worklet';
  return left(tine) * Math.cos(2 * Math.PI * (7 + 1.1 * Math.abs(at - 4)) * tine.rung);
}

/** In points: how far the tip of a tine comes up, and how far it trembles to the side. */
const UP = 9;
const ASIDE = 1.6;
const SIDES = [-1, 1];

/** Turns the tip of a tine to gold. The canvas stands at the bridge, over the tine. */
function drawGold(canvas: SkCanvas, long: number, thick: number, strength: number, gold: SkPaint) {
  'worklet';
  const end = { x: -0.5 * thick, y: long - 3.4 * thick, width: thick, height: 3.4 * thick };
  canvas.clipRRect({ rect: end, rx: 0.24 * thick, ry: 0.24 * thick }, ClipOp.Intersect, true);
  canvas.translate(0, long - 0.4 * thick);
  canvas.scale(1, 2.2);
  drawLight(canvas, 0, 0, 1.7 * thick, strength, gold);
}

/** A ring is soft without a blur: a few lines of these widths lie on each other. */
const SOFT = [26, 17, 9];

/** What runs out over the cloth, as faint as on still water. */
function drawWaves(canvas: SkCanvas, { waves, place: { x, y, width } }: Kalimba, { outline, wave }: KalimbaArt) {
  'worklet';
  if (waves.length === 0) return;
  canvas.save();
  canvas.clipRRect(outline, ClipOp.Difference, true);
  const high = BODY.height * width;
  for (const { age, loud } of waves) {
    const t = age / WAVE_SECONDS;
    if (t >= 1) continue;
    const far = 130 * (1 - (1 - t) ** 1.7);
    const corner = BODY.corner * width + far;
    const ring = { rect: { x: x - width / 2 - far, y: y - far, width: width + 2 * far, height: high + 2 * far }, rx: corner, ry: corner };
    wave.setAlphaf(0.11 * loud * Math.min(1, 8 * t) * (1 - t) ** 2);
    for (const soft of SOFT) {
      wave.setStrokeWidth(soft * (0.5 + t));
      canvas.drawRRect(ring, wave);
    }
  }
  canvas.restore();
}

/** The last tune: from left to right in time, the higher the higher. */
function drawBurns(canvas: SkCanvas, { burnt, burning, glow, place: { x, y, width } }: Kalimba, { burn, over, ember }: KalimbaArt) {
  'worklet';
  const size = Math.min(0.026, 0.85 * dotLine(burnt.length).step) * width;
  const count = Math.floor(burning);
  for (let dot = 0; dot < count; dot++) {
    const at = dotPlace(dot, burnt.length, TINES[burnt[dot]].rank);
    const dotX = x + at.x * width;
    const dotY = y + at.y * width;
    drawStamp(canvas, burn, dotX, dotY, size, over);
    if (glow[dot] > 0) drawLight(canvas, dotX, dotY, (0.9 + 1.6 * glow[dot]) * size, glow[dot], ember);
  }
}

export function drawKalimba(canvas: SkCanvas, kalimba: Kalimba, _: PlayArea, art: KalimbaArt) {
  'worklet';
  const { place, tines, called, calls, calledFor, soon, covered, still } = kalimba;
  const { over, ghost, parts, shadow } = art;
  const { x, y, width } = place;
  over.setAlphaf(1);
  drawStill(canvas, art.cloth, over);
  if (!still) drawWaves(canvas, kalimba, art);
  drawStill(canvas, art.body, over);

  let air = 0;
  for (const tine of tines) air += left(tine);
  const holeY = y + BODY.hole.y * width;
  drawLight(canvas, x, holeY, 0.95 * BODY.hole.r * width, 0.3 * Math.min(1, air) * (1 - covered), art.breath);
  canvas.save();
  canvas.translate(x, holeY);
  drawMouse(canvas, kalimba.mouse, BODY.hole.r * width, art.mouse);
  canvas.restore();
  if (covered > 0) drawLight(canvas, x + 3, holeY + 5, 2.3 * BODY.hole.r * width, 0.55 * covered, art.hand);
  drawBurns(canvas, kalimba, art);

  canvas.save();
  canvas.translate(x, y + BODY.bridge * width);
  const thick = TINE.width * width;
  for (let at = 0; at < tines.length; at++) {
    const lift = (still ? 0 : swing(tines[at], at)) - tines[at].press;
    const long = tineLength(at) * width;
    canvas.save();
    canvas.translate(tineX(at) * width + 1, 2);
    canvas.skew((7 + UP * lift) / long, 0);
    canvas.scale(thick, long + 7 + 1.2 * UP * lift);
    drawStill(canvas, shadow, over);
    canvas.restore();
  }
  // The light asks for a thumb: it breathes, and then it only shines.
  const breath = still || calledFor >= SHIMMER_SECONDS ? 0.9 : 0.82 + 0.18 * Math.sin(2.4 * calledFor);
  if (called !== undefined && calls > 0) {
    drawLight(canvas, tineX(called) * width, tineLength(called) * width - 0.3 * thick, 2 * thick, calls * breath, art.lamp);
  }
  for (let at = 0; at < tines.length; at++) {
    const tine = tines[at];
    const part = parts[at];
    const rings = left(tine);
    const lift = (still ? 0 : swing(tine, at)) - tine.press;
    const long = tineLength(at) * width;
    canvas.save();
    canvas.translate(tineX(at) * width, 0);
    drawPart(canvas, art.tines, part.rear, part.rearTo, over);
    if (rings > 0.04 && !still) {
      // The eye still sees where the tip was a moment ago, on either side.
      ghost.setAlphaf(0.34);
      for (const side of SIDES) {
        canvas.save();
        canvas.skew((side * ASIDE * rings) / long, 0);
        canvas.scale(1, 1 + (side * UP * rings) / long);
        drawPart(canvas, art.tines, part.free, part.freeTo, ghost);
        canvas.restore();
      }
    }
    canvas.skew((ASIDE * lift) / long, 0);
    canvas.scale(1 + 0.05 * lift, 1 - (UP * lift) / long);
    drawPart(canvas, art.tines, part.free, part.freeTo, over);
    // Where nobody's thumb was, the light from the hole runs along the tine.
    const gold = Math.max(0.8 * tine.spark, at === called ? calls * breath : at === soon ? GLIMMER : 0);
    if (gold > 0) drawGold(canvas, long, thick, gold, art.gold);
    canvas.restore();
  }
  canvas.restore();
}
