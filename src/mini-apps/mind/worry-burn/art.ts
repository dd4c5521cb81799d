import {
  AlphaType,
  BlendMode,
  ColorType,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkShader,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, fill, line, newPaint, type Stop, shape } from '@/kit/canvas/brush';
import { drawCoarse, newCoarse } from '@/kit/canvas/coarse';
import type { Letters } from '@/kit/canvas/letters';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, hash01, lerp } from '@/kit/numbers/random';
import { wrapText } from '../wrapText';
import type { Burn } from './burn';
import { type FireState, hash } from './field';
import { ASH, FLAME_BIT, type ParticleBuffer, PN, SMOKE, SPARK } from './particles';
import { FLAME, MAP, MOST_RAGGED, SHEET, STEEPEST } from './shaders';
import { HEAD, INK, linesOn, MARGIN, PAPER_DETAIL, placeSheet, RULE, type Sheet, WIDEST } from './sheet';

/** A written sheet, as the fire needs it. Without one there is still smoke and ash. */
export type Page = { written?: SkShader; held?: SkShader; images: SkImage[] };

export const NO_PAGE: Page = { images: [] };

/** `pitch` is the height of a line; the seed is that of the fire. */
export type Writing = { text: string; seed: number; pitch: number; letters?: Letters };

export async function paintPage(writing: Writing, area: PlayArea, pixelRatio: number): Promise<Page> {
  const sheet = placeSheet(area, false);
  const paper = await loadImage(artPictures['burning-paper']);
  const written = paintImage(Math.ceil(sheet.w * pixelRatio), Math.ceil(sheet.h * pixelRatio), (canvas) => {
    canvas.scale(pixelRatio, pixelRatio);
    write(canvas, paper, sheet, writing, pixelRatio);
  });
  paper.dispose();
  const held = paintHeld(writing.seed);
  const size = Skia.Matrix().scale(1 / pixelRatio, 1 / pixelRatio);
  return { written: shaderOf(written, TileMode.Clamp, size), held: shaderOf(held, TileMode.Clamp), images: [written, held] };
}

export function freePage({ images }: Page) {
  'worklet';
  for (const image of images) image.dispose();
}

const shaderOf = (image: SkImage, mode: TileMode, matrix = Skia.Matrix()) =>
  image.makeShaderOptions(mode, mode, FilterMode.Linear, MipmapMode.None, matrix);

function write(canvas: SkCanvas, paper: SkImage, sheet: Sheet, { text, pitch, letters }: Writing, pixelRatio: number) {
  const { w, h } = sheet;
  const plain = newPaint();
  const detail = (PAPER_DETAIL * WIDEST) / w;
  canvas.drawImageRectOptions(
    paper,
    Skia.XYWHRect(0, 0, w * detail, h * detail),
    Skia.XYWHRect(0, 0, w, h),
    FilterMode.Linear,
    MipmapMode.None,
    plain,
  );
  const count = linesOn(sheet, pitch);
  const rule = fill(RULE);
  for (let i = 1; i <= count; i++) canvas.drawRect(Skia.XYWHRect(10, HEAD + i * pitch - 0.5, w - 20, 1), rule);
  canvas.drawRect(Skia.XYWHRect(35.4, 0, 1.2, h), fill(MARGIN));
  if (!letters) return;
  wrapText(letters, text, w - 66, count).forEach((words, i) => {
    const still = letters.paint(words, INK, pixelRatio);
    drawStamp(canvas, still, 46, HEAD + (i + 1) * pitch - 6, 1, plain);
    still.image.dispose();
  });
}

/** So many pixels a slope is measured over: paper is stiff. */
const SLOPE_STEP = 3;

/** `pixel` gives one to three colours, from 0 to 1. */
const imageOf = (side: number, pixel: (x: number, y: number) => readonly number[]) => {
  const pixels = new Uint8Array(4 * side * side).fill(255);
  for (let i = 0; i < side * side; i++)
    pixels.set(
      pixel(i % side, Math.floor(i / side)).map((colour) => Math.round(255 * colour)),
      4 * i,
    );
  const format = { width: side, height: side, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Opaque };
  const image = Skia.Image.MakeImage(format, Skia.Data.fromBytes(pixels), 4 * side);
  if (!image) throw new Error('There is no memory for the fire');
  return image;
};

/** What holds the fire back, from the same corners that `fieldAt` uses, with its slopes across and down. */
function paintHeld(seed: number) {
  const coarse = spread(7, seed);
  const fine = spread(23, 1.7 * seed);
  const held = Array.from({ length: MAP * MAP }, (_, i) => {
    const [x, y] = [i % MAP, Math.floor(i / MAP)];
    return 0.11 * coarse(x, y) + 0.035 * fine(x, y);
  });
  const at = (x: number, y: number) => held[Math.min(x, MAP - 1) + MAP * Math.min(y, MAP - 1)];
  const slope = (rise: number) => clamp(0.5 + (rise * MAP) / SLOPE_STEP / 2 / STEEPEST, 0, 1);
  return imageOf(MAP, (x, y) => {
    const here = at(x, y);
    return [here / MOST_RAGGED, slope(at(x + SLOPE_STEP, y) - here), slope(at(x, y + SLOPE_STEP) - here)];
  });
}

/** The fire's noise at each pixel of the map, with every corner worked out only once. */
function spread(cells: number, start: number) {
  const first = Math.floor(start);
  const side = cells + 2;
  const corners = Array.from({ length: side * side }, (_, i) => hash(first + (i % side), first + Math.floor(i / side)));
  const places = Array.from({ length: MAP }, (_, i) => {
    const at = (cells * (i + 0.5)) / MAP + start - first;
    const t = at % 1;
    return { cell: Math.floor(at), part: t * t * (3 - 2 * t) };
  });
  return (x: number, y: number) => {
    const [{ cell: i, part: u }, { cell: j, part: v }] = [places[x], places[y]];
    const at = i + side * j;
    return lerp(lerp(corners[at], corners[at + 1], u), lerp(corners[at + side], corners[at + side + 1], u), v);
  };
}

const GRAIN_TILE = 128;

/** Dots from which all flickering is read. */
const CHANCE = shaderOf(
  imageOf(64, (x, y) => [hash01(x + 64 * y)]),
  TileMode.Repeat,
);

/** Clouds of several sizes, another one in each colour, that repeat without a seam. */
const GRAIN = shaderOf(
  paintImage(GRAIN_TILE, GRAIN_TILE, (canvas) => {
    const paint = newPaint();
    paint.setShader(Skia.Shader.MakeFractalNoise(8 / GRAIN_TILE, 8 / GRAIN_TILE, 4, 11, GRAIN_TILE, GRAIN_TILE));
    // Opaque, and with more contrast than the noise has of itself.
    paint.setColorFilter(Skia.ColorFilter.MakeMatrix([1.7, 0, 0, 0, -0.35, 0, 1.7, 0, 0, -0.35, 0, 0, 1.7, 0, -0.35, 0, 0, 0, 0, 1]));
    canvas.drawPaint(paint);
  }),
  TileMode.Repeat,
);

/** A soft spot of radius 1. Dozens are drawn at each frame, so it is a picture. */
function paintPuff(stops: readonly Stop[]) {
  const light = softLight('#000', stops);
  return paintStill([-1, -1, 2, 2], (canvas) => drawLight(canvas, 0, 0, 1, 1, light), 32);
}

const PUFFS = {
  flame: paintPuff([
    [0, '#FFE8AA', 0.9],
    [0.3, '#FFC86E', 0.6],
    [0.65, '#FF7828', 0.22],
    [1, '#FF5014', 0],
  ]),
  spark: paintPuff([
    [0, '#FFF0D0'],
    [0.2, '#FFD08A'],
    [0.34, '#FF7828', 0.4],
    [1, '#FF5A1E', 0],
  ]),
  smoke: paintPuff([
    [0, '#504846', 0.2],
    [0.5, '#504846', 0.11],
    [1, '#504846', 0],
  ]),
  touch: paintPuff([
    [0, '#FFAA50', 0.42],
    [0.5, '#FF7828', 0.12],
    [1, '#FF641E', 0],
  ]),
};

const FIRELIGHT = softLight('#FF8C32', [
  [0, '#FF8C32', 0.32],
  [0.5, '#FF641E', 0.08],
  [1, '#FF5A1E', 0],
]);
const OVER = newPaint();
const LIGHT = newPaint(BlendMode.Plus);
const FIRE = newPaint();
const FLAMES = FLAME && newCoarse(FLAME, 3);
/** A flake of ash, still glowing at its rim. It reaches from -1 to 1. */
const FLAKE = paintStill(
  [-1.2, -1.2, 2.4, 2.4],
  (canvas) => {
    const flake = shape('M-1 0Q-.2 -.33 0 -1L1 0Q.1 1.17 0 1Z');
    canvas.drawPath(flake, fill('#3A3432', 0.9));
    canvas.drawPath(flake, line('#FF7832', 0.2, 0.35));
  },
  16,
);

function drawPuff(canvas: SkCanvas, puff: Still, x: number, y: number, radius: number, opacity: number, paint: SkPaint, long = 1) {
  'worklet';
  if (opacity <= 0) return;
  paint.setAlphaf(Math.min(1, opacity));
  const place = { x: x - radius, y: y - radius * long, width: 2 * radius, height: 2 * radius * long };
  canvas.drawImageRectOptions(puff.image, puff.whole, place, FilterMode.Linear, MipmapMode.None, paint);
}

function uniforms({ px, py, s, b }: FireState, { x, y, w, h }: Sheet, seconds: number) {
  'worklet';
  return [x, y, w, h, px[0], py[0], px[1], py[1], px[2], py[2], px[3], py[3], ...s, b, seconds];
}

/** Scorched paper around a round hole, both in the same unit circle. */
const SCORCH = around(
  [0, 0],
  1,
  [
    [0, '#1A0D08'],
    [0.72, '#1A0D08'],
    [0.8, '#5C3518', 0.9],
    [1, '#94602A', 0],
  ],
  BlendMode.SrcATop,
);
const HOLE = newPaint(BlendMode.DstOut);
const PLAIN = newPaint();

/** Where the phone refuses the shader, the paper burns in round holes. */
function drawPlainly(canvas: SkCanvas, { n, px, py, s, b }: FireState, { x, y, w, h }: Sheet, written: SkShader) {
  'worklet';
  canvas.saveLayer();
  canvas.translate(x, y);
  PLAIN.setShader(written);
  canvas.drawRect({ x: 0, y: 0, width: w, height: h }, PLAIN);
  for (const paint of [SCORCH, HOLE]) {
    for (let k = 0; k < n; k++) {
      // Its noise holds the fire back by half of the most, on the whole.
      const radius = Math.max(0, b - s[k] - MOST_RAGGED / 2) * Math.hypot(w, h);
      canvas.save();
      canvas.translate(px[k] * w, py[k] * h);
      const scale = paint === HOLE ? radius : radius + 0.1 * Math.hypot(w, h) * Math.min(1, 8 * (b - s[k]));
      canvas.scale(scale, scale);
      canvas.drawCircle(0, 0, 1, paint);
      canvas.restore();
    }
  }
  canvas.restore();
}

function drawSheet(canvas: SkCanvas, { fire, sheet, seconds }: Burn, { written, held }: Page) {
  'worklet';
  if (!written || !held) return;
  if (!SHEET) return drawPlainly(canvas, fire, sheet, written);
  const shader = SHEET.makeShaderWithChildren(uniforms(fire, sheet, seconds), [written, GRAIN, held, CHANCE]);
  FIRE.setShader(shader);
  const { x, y, w, h } = sheet;
  canvas.drawRect({ x: x - 16, y: y - 12, width: w + 40, height: h + 42 }, FIRE);
  shader.dispose();
}

/** A shader costs by its pixels: it is drawn only where flames can be. */
function reachOfFire({ n, px, py, s, b }: FireState, { x, y, w, h }: Sheet) {
  'worklet';
  let [left, top, right, bottom] = [x + w, y + h, x, y];
  for (let k = 0; k < n; k++) {
    const radius = (b - s[k]) * Math.hypot(w, h) + 24;
    left = Math.min(left, x + px[k] * w - radius);
    right = Math.max(right, x + px[k] * w + radius);
    top = Math.min(top, y + py[k] * h - radius);
    bottom = Math.max(bottom, y + py[k] * h + radius);
  }
  left = Math.max(left, x - 24);
  top = Math.max(top, y) - 64;
  return { x: left, y: top, width: Math.min(right, x + w + 24) - left, height: Math.min(bottom, y + h) - top };
}

function drawFlames(canvas: SkCanvas, { fire, sheet, seconds }: Burn, { held }: Page, heat: number) {
  'worklet';
  if (!FLAMES || !held) return;
  // Over the paper, not added to it: flames would turn white.
  drawCoarse(canvas, FLAMES, [...uniforms(fire, sheet, seconds), heat], [held, CHANCE], reachOfFire(fire, sheet));
}

/**
 * Smoke and ash lie under the flames, sparks over them. One kind comes after the other: pictures that are the same go to the graphics
 * card together.
 */
function drawSmoke(canvas: SkCanvas, { x, y, life, max, size, kind }: ParticleBuffer) {
  'worklet';
  OVER.setAlphaf(1);
  for (let i = 0; i < PN; i++) {
    if (life[i] <= 0) continue;
    if (kind[i] !== ASH) continue;
    const turn = life[i] * 2.4 + i;
    const across = Math.cos(turn);
    const up = 0.55 * Math.sin(0.7 * turn);
    canvas.save();
    canvas.translate(x[i], y[i]);
    canvas.rotate((Math.atan2(up, across) * 180) / Math.PI, 0, 0);
    canvas.scale(size[i] * Math.hypot(across, up), 0.6 * size[i]);
    drawStill(canvas, FLAKE, OVER);
    canvas.restore();
  }
  for (let i = 0; i < PN; i++) {
    if (life[i] <= 0 || kind[i] !== SMOKE) continue;
    drawPuff(canvas, PUFFS.smoke, x[i], y[i], size[i] + 18, Math.min(1, 3 * (max[i] - life[i]), life[i]), OVER);
  }
}

function drawSparks(canvas: SkCanvas, { x, y, life, max, size, kind }: ParticleBuffer) {
  'worklet';
  for (let i = 0; i < PN; i++) {
    if (life[i] <= 0 || kind[i] !== FLAME_BIT) continue;
    const left = life[i] / max[i];
    drawPuff(canvas, PUFFS.flame, x[i], y[i], size[i] * 0.9 * left, (left - 0.45) * 2.6, LIGHT);
  }
  for (let i = 0; i < PN; i++) {
    if (life[i] <= 0 || kind[i] !== SPARK) continue;
    const flicker = 0.7 + 0.3 * Math.sin(13 * life[i] + i);
    drawPuff(canvas, PUFFS.spark, x[i], y[i], 2.2 * size[i] * Math.min(1, life[i]), flicker, LIGHT, 1.5);
  }
}

const SPOT = { x: 20.5, y: 20.5, width: 40.7, height: 40.7 };
const HARDLY = 0.01;

/**
 * A graphics card prepares what it draws for the first time, for longer than a frame. So all of the fire is drawn before it burns, as
 * it will be then, but too faint to be seen.
 */
function drawAhead(canvas: SkCanvas, { fire, sheet, seconds }: Burn, { held }: Page, reach: number) {
  'worklet';
  const [x, y] = [sheet.x + sheet.w / 2, sheet.y + sheet.h / 2];
  drawLight(canvas, x, y, reach, HARDLY, FIRELIGHT);
  drawPuff(canvas, PUFFS.smoke, x, y, 20.5, HARDLY, OVER);
  for (const puff of [PUFFS.flame, PUFFS.spark, PUFFS.touch]) drawPuff(canvas, puff, x, y, 20.5, HARDLY, LIGHT, 1.5);
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(20, 0, 0);
  canvas.scale(3, 2);
  drawStill(canvas, FLAKE, OVER);
  canvas.restore();
  if (FLAMES && held) drawCoarse(canvas, FLAMES, [...uniforms(fire, sheet, seconds), 0], [held, CHANCE], SPOT);
}

export function drawBurn(canvas: SkCanvas, burn: Burn, { width, height }: PlayArea, page: Page) {
  'worklet';
  const { fire, sheet, particles, seconds, touch, done } = burn;
  const held = burn.fingers.length > 0;
  if (fire.n > 0) {
    const flicker = 0.85 + 0.15 * Math.sin(9 * seconds) * Math.sin(4.3 * seconds);
    const glow = done ? 0.25 : held ? 1 : 0.6;
    drawLight(canvas, width / 2, sheet.y + sheet.h / 2, 0.6 * Math.max(width, height), glow * flicker, FIRELIGHT);
  }
  drawSheet(canvas, burn, page);
  if (fire.n === 0) drawAhead(canvas, burn, page, 0.6 * Math.max(width, height));
  drawSmoke(canvas, particles);
  if (!done && fire.n > 0) drawFlames(canvas, burn, page, held ? 1 : 0.6);
  drawSparks(canvas, particles);
  if (held) drawPuff(canvas, PUFFS.touch, touch.x, touch.y, 46, 1, LIGHT);
}
