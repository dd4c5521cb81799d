import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRuntimeEffect,
  type SkShader,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { colourShare, fill, line, newPaint } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import { lerp, smoothstep } from '@/kit/numbers/random';
import { freeSand, loadSand, type Sand } from '../../shared/heights/sand';
import type { Room } from '../../shared/stage/room';
import type { Looks } from '../../shared/stage/useToy';
import { type Edge, edgeAt } from './beach';
import { lightAt } from './lights';
import { THING } from './pictures';
import { beachShader, type Part } from './shader';
import { type BeachWorld, DETAIL, dampOf, drawParts, newPress, type Press, press, wearAway } from './sheets';

export type BeachArt = {
  press: Press;
  effects: Record<Part, SkRuntimeEffect>;
  sand: Sand;
  foam: SkShader;
  things: Still[];
  bird: Still;
  turtle: Still;
  /** For things, in the light of the hour that it was made for. */
  lit: SkPaint;
  litAt: number;
  star: Soft;
  print: SkImage;
  printed: SkPaint;
  ring: SkPaint;
  leg: SkPaint;
  traced: SkPaint;
  plain: SkPaint;
  pixels: number;
};

const THINGS = ['beach-star', 'beach-cockle', 'beach-snail', 'beach-glass', 'beach-pebble', 'beach-dollar'] as const;
const SIDE = [-THING / 2, -THING / 2] as const;

/** A small hollow: shade where the light does not reach, and a bright rim across from it. */
function paintPrint(canvas: SkCanvas) {
  canvas.drawCircle(0.5, 0.5, 1.9, fill('#FFF3D2', 0.7, 0.5));
  canvas.drawCircle(-0.1, -0.1, 1.7, fill('#6E4420', 0.66, 0.45));
}

export async function paintBeach(_: Room, { pixelRatio }: Looks): Promise<BeachArt> {
  const [foam, bird, turtle, ...things] = await Promise.all(
    (['beach-foam', 'beach-bird', 'beach-turtle', ...THINGS] as const).map((name) => loadImage(artPictures[name])),
  );
  const seen = foam.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None);
  foam.dispose();
  const traced = newPaint();
  traced.setAntiAlias(false); // no seams between tiles
  return {
    press: newPress(),
    effects: { sand: compile(beachShader('sand')), shore: compile(beachShader('shore')), sea: compile(beachShader('sea')) },
    sand: await loadSand(),
    foam: seen,
    things: things.map((image) => stillOf(image, [...SIDE, THING, THING])),
    bird: stillOf(bird, [...SIDE, THING, THING]),
    turtle: stillOf(turtle, [...SIDE, 4 * THING, THING]),
    lit: newPaint(),
    litAt: -1,
    star: newSoft('#DCE8FF', 40, BlendMode.Screen),
    print: paintStill([-3.2, -3.2, 6.4, 6.4], paintPrint, 10).image,
    printed: newPaint(),
    ring: line('#FFFFFF', 2),
    leg: line('#4A3B36', 1.3),
    traced,
    plain: newPaint(),
    pixels: pixelRatio,
  };
}

export function freeBeach({ press: { dents }, effects, sand, foam, things, bird, turtle, star, print }: BeachArt) {
  'worklet';
  for (const one of [dents, effects.sand, effects.shore, effects.sea, foam, print]) one.dispose();
  for (const { image } of [...things, bird, turtle]) image.dispose();
  star.spot.image.dispose();
  freeSand(sand);
}

const pathOf = ({ line: far, bow, seed }: Edge) => {
  'worklet';
  return [far, bow, seed];
};

function drawSand(canvas: SkCanvas, beach: BeachWorld, art: BeachArt) {
  'worklet';
  const { effects, sand, foam, traced, plain, pixels } = art;
  const { edge, wet, wave, hour, ran } = beach;
  // a wave that goes leaves its foam behind
  let rush = 0.25;
  if (wave.phase === 'comes') rush = smoothstep(0, 0.5, wave.since);
  if (wave.phase === 'goes') rush = lerp(0.8, 0.25, smoothstep(0, 2.5, wave.since));
  const uniforms = [DETAIL, ...pathOf(edge), ...pathOf(wet), dampOf(beach), rush * (1 - 0.4 * hour), ran, ...lightAt(hour)];
  const shaderOf = (part: Part, marks: SkShader) => {
    'worklet';
    return effects[part].makeShaderWithChildren(uniforms, [marks, sand.grains, foam]);
  };
  drawParts(canvas, beach, 100 * hour, shaderOf, traced, plain, pixels);
}

/** What is left of something that lies so far under the water's edge. */
const clearAt = ({ edge }: BeachWorld, x: number, y: number) => {
  'worklet';
  return 1 - 0.66 * smoothstep(-6, 26, edgeAt(edge, x) - y);
};

function drawThings(canvas: SkCanvas, beach: BeachWorld, { things: looks, lit }: BeachArt) {
  'worklet';
  for (const { kind, x, y, turn, finger } of beach.things) {
    lit.setAlphaf(clearAt(beach, x, y));
    drawStamp(canvas, looks[kind], x, finger === undefined ? y : y - 5, finger === undefined ? 0.84 : 0.94, lit, turn);
  }
}

const DEGREES = 180 / Math.PI;
const SMALL = 0.5;

function drawTurtles(canvas: SkCanvas, beach: BeachWorld, { turtle: look, lit }: BeachArt) {
  'worklet';
  for (const { x, y, turn, ran, under, gone, shy } of beach.turtles) {
    const step = shy > 0 ? 0 : Math.floor(ran / 4.2) % 4;
    lit.setAlphaf(clearAt(beach, x, y) * (1 - gone) * (1 - under));
    canvas.save();
    canvas.translate(x, y);
    canvas.rotate(turn * DEGREES, 0, 0);
    canvas.scale(SMALL * (1 - 0.4 * under), SMALL * (shy > 0 ? 0.9 : 1));
    // drawn in, there is only a shell
    const [side, front] = shy > 0 ? [24, -25] : [THING / 2, -THING / 2];
    canvas.clipRect({ x: -side, y: front, width: 2 * side, height: side - front }, ClipOp.Intersect, true);
    canvas.translate(-step * THING, 0);
    canvas.drawImageRectOptions(look.image, look.whole, look.place, FilterMode.Linear, MipmapMode.Linear, lit);
    canvas.restore();
  }
}

function drawBird(canvas: SkCanvas, { bird }: BeachWorld, { bird: look, lit, leg }: BeachArt) {
  'worklet';
  if (!bird) return;
  const { x, y, turn, ran, pecks } = bird;
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(turn * DEGREES, 0, 0);
  const stride = 6 * Math.sin(ran / 3.2);
  canvas.drawLine(-3.4, 4, -3.8, 4 + stride, leg);
  canvas.drawLine(3.4, 4, 3.8, 4 - stride, leg);
  lit.setAlphaf(1);
  canvas.translate(0, -3.5 * pecks);
  canvas.scale(0.56, 0.56 * (1 - 0.07 * pecks));
  canvas.drawImageRectOptions(look.image, look.whole, look.place, FilterMode.Linear, MipmapMode.Linear, lit);
  canvas.restore();
}

/** Where somebody small has walked. */
function drawPrints(canvas: SkCanvas, { prints, hour }: BeachWorld, { print, printed }: BeachArt) {
  'worklet';
  if (!prints.length) return;
  const places = prints.map(({ x, y, size }) => Skia.RSXform(0.1 * size, 0, x - 3.2 * size, y - 3.2 * size));
  const whole = { x: 0, y: 0, width: 64, height: 64 };
  printed.setAlphaf(lerp(0.85, 0.5, hour));
  canvas.drawAtlas(
    print,
    places.map(() => whole),
    places,
    printed,
  );
}

/** At night, what was written stands in the wet sand as stars. */
function drawStars(canvas: SkCanvas, { stars, hour, ran }: BeachWorld, { star }: BeachArt) {
  'worklet';
  const there = smoothstep(0.86, 1, hour);
  if (!stars.length || there === 0) return;
  for (let n = 0; n < stars.length; n++) {
    const { x, y } = stars[n];
    const twinkle = 0.72 + 0.28 * Math.sin(ran * (0.8 + 0.1 * (n % 7)) + 2 * n);
    drawSoft(canvas, x, y, 7 + 2 * (n % 3), 0.35 * there * twinkle, star);
    drawSoft(canvas, x, y, 2.2 + 0.5 * (n % 3), there * twinkle, star);
  }
}

export const drawKeptBeach: typeof drawBeach = (canvas, beach, area, art) => {
  beach.sheets.bare = true;
  drawBeach(canvas, beach, area, art);
};

export function drawBeach(canvas: SkCanvas, beach: BeachWorld, _: unknown, art: BeachArt) {
  'worklet';
  const { hour, rings } = beach;
  press(beach, art.press);
  wearAway(beach, art.press);
  drawSand(canvas, beach, art);
  if (art.litAt !== hour) {
    const dark = smoothstep(0.4, 1, hour);
    art.lit.setColorFilter(colourShare(lerp(1, 0.33, dark), lerp(1, 0.38, dark), lerp(1, 0.55, dark)));
    art.litAt = hour;
  }
  drawPrints(canvas, beach, art);
  drawStars(canvas, beach, art);
  drawThings(canvas, beach, art);
  drawTurtles(canvas, beach, art);
  drawBird(canvas, beach, art);
  for (const { x, y, age } of rings) {
    art.ring.setAlphaf(0.5 * (1 - age) ** 2 * lerp(1, 0.4, hour));
    canvas.drawCircle(x, y, 6 + 44 * Math.sqrt(age), art.ring);
  }
}
