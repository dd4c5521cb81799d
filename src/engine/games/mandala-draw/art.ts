import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint, type SkRect } from '@shopify/react-native-skia';
import { around, newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { paintImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import type { Colour } from '@/kit/numbers/colour';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import type { Looks } from '../../shared/stage/useToy';
import { evenly } from '../../shared/strokes/line';
import { coil } from './bodies';
import { bodyOf, type Clay, drawLit, freeClay, newClay, skin } from './clay';
import { type Disc, GLOW_SECONDS, type Hand, NEEDLE, SETTLED, SWELL_SECONDS, TRIES, turned, WAVE_SECONDS } from './disc';
import { ball, COLOUR, GAP, middleOf, ringOf, skinOf } from './pictures';
import { drawDisc } from './plate';
import { paintNeedle, paintTable } from './table';

export type DiscArt = {
  lamp: Colour;
  clay: Clay;
  /** One pixel, as a share of the disc's radius. */
  pixel: number;
  table: SkImage;
  window: SkRect;
  balls: SkImage;
  spots: SkRect[];
  needle: Still;
  glow: SkPaint;
  wave: Still;
  over: SkPaint;
};

const LAMPS: Record<'light' | 'dark', Colour> = { light: [255, 255, 255], dark: [222, 204, 212] };

const SPOT = 96;
/** A ball fills this share of its picture, and its shadow the rest. */
const FILLED = 0.62;

function paintBalls(clay: Clay) {
  const body = ball(FILLED, 0.95 - FILLED);
  const image = paintImage(SPOT * COLOUR.length, SPOT, (canvas) => {
    COLOUR.forEach((_, n) => {
      canvas.save();
      canvas.translate((n + 0.5) * SPOT, SPOT / 2);
      canvas.scale(SPOT / 2, SPOT / 2);
      drawLit(canvas, clay, n, [body], 1, 0);
      canvas.restore();
    });
  });
  body.dispose();
  return image;
}

export function paintArt({ x, y, radius }: Pick<Disc, 'x' | 'y' | 'radius'>, { dark, area, pixelRatio }: Looks): DiscArt {
  const lamp = LAMPS[dark ? 'dark' : 'light'];
  const clay = newClay(COLOUR, lamp);
  return {
    lamp,
    clay,
    pixel: 1 / (radius * pixelRatio),
    table: paintTable(x, y, radius, dark, area),
    window: Skia.XYWHRect(0, 0, area.width, area.height),
    balls: paintBalls(clay),
    spots: COLOUR.map((_, n) => Skia.XYWHRect(n * SPOT, 0, SPOT, SPOT)),
    needle: paintNeedle(radius, dark, clay, pixelRatio),
    glow: softLight('#FFF6DC'),
    wave: paintStill(
      [-1, -1, 2, 2],
      (canvas) =>
        canvas.drawPaint(
          around([0, 0], 1, [
            [0.55, '#FFF6DC', 0],
            [0.86, '#FFF6DC', 0.8],
            [1, '#FFF6DC', 0],
          ]),
        ),
      90,
    ),
    over: newPaint(),
  };
}

export function freeArt({ table, balls, clay, needle, wave }: DiscArt) {
  'worklet';
  for (const image of [table, balls, needle.image, wave.image]) image.dispose();
  freeClay(clay);
}

function drawBalls(canvas: SkCanvas, x: number, y: number, size: number, colour: number, copies: number, { balls, spots, over }: DiscArt) {
  'worklet';
  const reach = size / FILLED;
  for (const at of ringOf(x, y, copies)) {
    const place = { x: at.x - reach, y: at.y - reach, width: 2 * reach, height: 2 * reach };
    canvas.drawImageRectOptions(balls, spots[colour], place, FilterMode.Linear, MipmapMode.None, over);
  }
}

/** Clay gives a little too much, and comes back. */
function swelling(age: number) {
  'worklet';
  const t = clamp(age / SWELL_SECONDS, 0, 1);
  return 1 - (1 - t) ** 3 * Math.cos(t * 5);
}

/** Points of a line in a part that is finished, and those at its tip that may still move. */
const PART = 56;
const LOOSE = 8;

/** The body of a line that grows: only its tip is made anew for each frame. */
function growBody(hand: Hand & { does: 'draw' }, pixel: number) {
  'worklet';
  const points = evenly(hand.line.points, GAP);
  const last = points.length - 3;
  while (last - hand.done > 3 * (PART + LOOSE)) {
    hand.parts.push(bodyOf(skin(coil(points, hand.done, hand.done + 3 * PART), pixel)));
    hand.done += 3 * PART;
  }
  return bodyOf(skin(coil(points, hand.done), pixel));
}

/**
 * A mark that swells gets a new body for each frame. What was there when the disc opened gets one a frame, the newest first, while the
 * picture takes over the others: all at once would be a stop of up to half a second.
 */
function makeBodies(disc: Disc, pixel: number, all: boolean) {
  'worklet';
  const { fresh, still } = disc;
  let waiting = 0;
  for (let i = fresh.length - 1; i >= 0; i--) {
    const { mark, age, body } = fresh[i];
    if (body && (mark.shape === 'coil' || age >= SWELL_SECONDS + 0.05)) continue;
    if (!body && age >= SETTLED && !all && waiting++ > 0) continue;
    body?.dispose();
    fresh[i].body = bodyOf(skinOf(mark, still ? 1 : swelling(age), pixel));
  }
  disc.bare = Math.max(0, waiting - 1);
}

/** Draws a line where the table will cover it: so the graphics card is ready, and no first line has to wait for it. */
function tryOut(canvas: SkCanvas, { x, y, radius, copies }: Disc, { clay, pixel }: DiscArt) {
  'worklet';
  const body = bodyOf(skin(coil([0.3, 0, 0.03, 0.4, 0.1, 0.03, 0.5, 0, 0.03]), pixel));
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(radius, radius);
  for (const at of [0.7, 1.9, -0.4]) drawLit(canvas, clay, 0, [body], copies, at);
  canvas.restore();
  body.dispose();
}

/** Without an `area` it is a picture of the disc, and has all of it at once. */
export function drawMandala(canvas: SkCanvas, disc: Disc, area: PlayArea | undefined, art: DiscArt) {
  'worklet';
  const { hand, still, turn } = disc;
  const { pixel, lamp, clay, over } = art;
  const angle = still ? 0 : turn;
  if (disc.seconds > TRIES[0] && disc.seconds < TRIES[1]) tryOut(canvas, disc, art);
  canvas.drawImageRectOptions(
    art.table,
    Skia.XYWHRect(0, 0, art.table.width(), art.table.height()),
    art.window,
    FilterMode.Linear,
    MipmapMode.None,
    over,
  );
  canvas.save();
  canvas.translate(disc.x, disc.y);
  canvas.save();
  canvas.scale(disc.radius, disc.radius);
  if (disc.picture) drawDisc(canvas, disc.picture, lamp, angle, pixel);

  canvas.save();
  canvas.rotate((angle * 180) / Math.PI, 0, 0);
  makeBodies(disc, pixel, !area);
  for (const { mark, body } of disc.fresh) if (body) drawLit(canvas, clay, mark.colour, [body], mark.copies, middleOf(mark), angle);
  if (hand?.does === 'draw') {
    const tip = growBody(hand, pixel);
    drawLit(canvas, clay, disc.colour, [...hand.parts, tip], disc.copies, middleOf(hand.line), angle);
    tip.dispose();
  }
  canvas.restore();

  for (const { id, x, y, size, colour, copies, age } of disc.beads) {
    const held = hand?.does === 'carry' && hand.bead === id ? 1 + 0.25 * hand.taken : 1;
    const at = turned(x, y, angle);
    drawBalls(canvas, at.x, at.y, size * held * (still ? 1 : lerp(0.8, 1, swelling(age))), colour, copies, art);
  }
  const needle = NEEDLE - (still ? turn : 0);
  for (const { far, age } of disc.glows) {
    drawLight(
      canvas,
      far * Math.cos(needle),
      far * Math.sin(needle),
      0.12 + 0.1 * (age / GLOW_SECONDS),
      0.8 * (1 - age / GLOW_SECONDS),
      art.glow,
    );
  }
  if (disc.wave !== undefined) {
    const t = disc.wave / WAVE_SECONDS;
    over.setAlphaf(0.75 * smoothstep(0, 0.15, t) * smoothstep(1, 0.5, t));
    drawStamp(canvas, art.wave, 0, 0, still ? 1 : 0.15 + 0.95 * t, over);
    over.setAlphaf(1);
  }
  canvas.restore();
  if (disc.needle > 0) {
    const down = smoothstep(0, 1, disc.needle);
    over.setAlphaf(down);
    canvas.save();
    if (still) canvas.rotate((-turn * 180) / Math.PI, 0, 0);
    else canvas.translate(14 * (1 - down), -14 * (1 - down));
    drawStill(canvas, art.needle, over);
    canvas.restore();
    over.setAlphaf(1);
  }
  canvas.restore();
}
