import {
  AlphaType,
  ClipOp,
  ColorType,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
  type SkRuntimeEffect,
  type SkShader,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { channels, colourShare, line, newPaint, unsmoothed } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, paintStill, record, type Still } from '@/kit/canvas/still';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import type { Looks } from '../../shared/stage/useToy';
import { type Basin, HANGS, type Table, TILT, toScreen } from './basin';
import { FINDS, paintFind } from './finds';
import { HIGH, sizeOf } from './hands';
import { THINGS } from './looks';
import { GLAZES, paintGround, paintRim, paintTable, ROOMS } from './room';
import { type Fallen, REMEMBERS } from './rounds';
import { WATER_SHADER } from './shader';
import { RINGS } from './sim';
import type { Waves } from './waves';
import { type Duck, GLEAMS, type Heart, SET, type Standing, type Water } from './world';

type Thing = keyof typeof THINGS;

export type WaterArt = {
  table: Still;
  rim: Still;
  /** What lies under the water, with the mirrored bells: none, the far one, both. */
  grounds: SkShader[];
  effect: SkRuntimeEffect;
  /** What the shader is told of the basin, and of its colours. */
  place: number[];
  tints: number[];
  /** Of each glaze, where it is thin and where it is thick. */
  glazes: number[][];
  water: SkPaint;
  over: SkPaint;
  things: SkImage;
  parts: Record<Thing, SkRect>;
  lit: SkPaint;
  cord: SkPaint;
  /** For the cords of the front bell: they pass over the whole water. */
  thread: SkPaint;
  gleam: SkPaint;
  shade: Soft;
  glow: Soft;
  finds: Still[];
  /** How large a bell is: points for half its height. */
  scale: number;
};

/** Half the height of a bell, for half the width of the water. */
const BELL = 0.205;
const DETAIL = 1.5;

const share = (ink: string) => channels(ink).map((channel) => channel / 255);

export async function paintWater({ basin, ...room }: Table, { dark, area, pixelRatio }: Looks): Promise<WaterArt> {
  const things = await loadImage(artPictures['water-things']);
  const mode = ROOMS[dark ? 'dark' : 'light'];
  const { x, y, wide, high, cols, rows, heart } = basin;
  const box = [x - wide, y - high, 2 * wide, 2 * high] as const;
  const bare = paintStill(box, (canvas) => paintGround(canvas, basin, mode), DETAIL);
  const place = Skia.Matrix();
  place.translate(x - wide, y - high);
  place.scale(1 / DETAIL, 1 / DETAIL);
  const grounds = [[], [-1], [-1, 1]].map((sides) => {
    const { image } = paintStill(
      box,
      (canvas) => {
        drawStill(canvas, bare, newPaint());
        for (const side of sides) mirrorBell(canvas, things, toScreen(basin, cols / 2, rows / 2 + side * heart), BELL * wide);
      },
      DETAIL,
    );
    const shader = image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None, place);
    image.dispose();
    return shader;
  });
  bare.image.dispose();
  const lit = newPaint();
  lit.setColorFilter(colourShare(...mode.lit));
  const part = ({ x: left, y: top, width, height }: (typeof THINGS)[Thing]) => Skia.XYWHRect(left, top, width, height);
  return {
    table: paintStill([0, 0, area.width, area.height], (canvas) => paintTable(canvas, area, basin, mode), 0.35),
    rim: paintStill(
      [x - wide - 20, y - high - 20, 2 * wide + 40, 2 * high + 70],
      (canvas) => paintRim(canvas, basin, mode),
      Math.min(2, pixelRatio),
    ),
    grounds,
    effect: compile(WATER_SHADER),
    place: [x, y, wide + 1, high + 1],
    tints: [1 / pixelRatio, ...share(mode.deep), ...share(mode.bright), ...share(mode.shine), room.still ? 0.5 : 1],
    glazes: GLAZES.map(({ thin, thick }) => [thin, thick].flatMap((ink) => share(ink).map((channel, n) => channel * mode.lit[n]))),
    water: unsmoothed(),
    over: newPaint(),
    things,
    parts: {
      bell: part(THINGS.bell),
      clapper: part(THINGS.clapper),
      drop: part(THINGS.drop),
      spire: part(THINGS.spire),
      duck: part(THINGS.duck),
    },
    lit,
    cord: line(dark ? mode.china[1] : mode.glaze[2], 1.5),
    thread: line(dark ? mode.china[1] : mode.glaze[2], 1, 0.4),
    gleam: line('#FFEFC4', 13, 1, 5), // as warm as a lamp, or it is lost among the pale rings
    shade: newSoft(mode.shade, 40),
    glow: newSoft(mode.shine, 40),
    finds: FINDS.map((find) => paintStill([-1, -1, 2, 2], (canvas) => paintFind(canvas, find), 60)),
    scale: BELL * wide,
  };
}

export function freeWater({ table, rim, grounds, effect, things, shade, glow, finds }: WaterArt) {
  'worklet';
  for (const image of [table.image, rim.image, things, shade.spot.image, glow.spot.image]) image.dispose();
  for (const { image } of finds) image.dispose();
  for (const ground of grounds) ground.dispose();
  effect.dispose();
}

type Surface = {
  waves: Waves;
  round: number;
  fallen: readonly Fallen[];
  /** From water to glaze. */
  glazed: number;
  /** Bells that it mirrors. */
  bells: number;
};

function drawSurface(
  canvas: SkCanvas,
  { x, y, wide, high, cell, cols, rows }: Basin,
  { waves, round, fallen, glazed, bells }: Surface,
  art: WaterArt,
) {
  'worklet';
  const data = Skia.Data.fromBytes(waves.seen);
  const image = Skia.Image.MakeImage(
    { width: cols, height: rows, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Opaque },
    data,
    4 * cols,
  );
  data.dispose();
  if (!image) return;
  const seen = image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None);
  const uniforms = [...art.place, cols, rows, cell, TILT * cell, ...art.tints, glazed, ...art.glazes[round % art.glazes.length]];
  for (let n = 0; n < REMEMBERS; n++) uniforms.push(...(fallen[n] ?? [0, 0, 0]));
  const shader = art.effect.makeShaderWithChildren(uniforms, [seen, art.grounds[bells]]);
  art.water.setShader(shader);
  canvas.drawRect({ x: x - wide - 1, y: y - high - 1, width: 2 * wide + 2, height: 2 * high + 2 }, art.water);
  art.water.setShader(null);
  for (const used of [shader, seen, image]) used.dispose(); // sixty a second would pile up
}

/** A thing of the picture, its own 0, 0 at a place, so many points wide and high for each of its units. */
function put(canvas: SkCanvas, { things, parts, lit }: WaterArt, thing: Thing, x: number, y: number, wide: number, high = wide) {
  'worklet';
  const { width, height, middle, unit } = THINGS[thing];
  const [across, down] = [wide / unit, high / unit];
  const place = { x: x - middle[0] * across, y: y - middle[1] * down, width: width * across, height: height * down };
  canvas.drawImageRectOptions(things, parts[thing], place, FilterMode.Linear, MipmapMode.Linear, lit);
}

/** What the still water mirrors of a bell. It lies on the ground, so that the waves bend it too. */
function mirrorBell(canvas: SkCanvas, things: SkImage, { x, y }: { x: number; y: number }, scale: number) {
  const { x: left, y: top, width, height, middle, unit } = THINGS.bell;
  const size = scale / unit;
  const paint = newPaint();
  paint.setAlphaf(0.26);
  canvas.save();
  canvas.translate(x, y + 0.62 * HANGS);
  canvas.scale(size, -0.86 * size);
  canvas.translate(-middle[0], -middle[1]);
  const place = Skia.XYWHRect(0, 0, width, height);
  canvas.drawImageRectOptions(things, Skia.XYWHRect(left, top, width, height), place, FilterMode.Linear, MipmapMode.Linear, paint);
  canvas.restore();
}

function drawBell(canvas: SkCanvas, heart: Heart, { basin }: Water, art: WaterArt) {
  'worklet';
  const { bell, x, y } = heart;
  if (!bell) return;
  const { scale } = art;
  const { swing, glow } = bell;
  const at = toScreen(basin, x, y);
  const eye = at.y - HANGS - 1.2 * scale;
  drawSoft(canvas, at.x, at.y - HANGS - 0.4 * scale, 3.4 * scale, 0.75 * glow, art.glow);
  // it swings below its eye, the cord a little with it
  canvas.save();
  canvas.translate(at.x, eye);
  canvas.rotate(-3 * swing, 0, 0);
  // the one in front hangs from two cords, which pass the other on both sides
  const aside = y > 0.5 * basin.rows ? 1.1 * basin.wide : 0;
  canvas.drawLine(0, 0, aside, -eye - 20, aside ? art.thread : art.cord);
  if (aside) canvas.drawLine(0, 0, -aside, -eye - 20, art.thread);
  canvas.rotate(-19 * swing, 0, 0);
  canvas.save();
  canvas.translate(0, 0.5 * scale);
  canvas.rotate(34 * swing, 0, 0);
  put(canvas, art, 'clapper', 0, 0.78 * scale, scale);
  canvas.restore();
  put(canvas, art, 'bell', 0, 1.1 * scale, scale);
  canvas.restore();
}

function drawDuck(canvas: SkCanvas, { x, y, high, lean, left }: Duck, { basin }: Water, art: WaterArt) {
  'worklet';
  const at = toScreen(basin, x, y);
  drawSoft(canvas, at.x + 5 + 0.2 * high, at.y + 4 + 0.12 * high, 34, 0.42 - 0.002 * high, art.shade);
  canvas.save();
  canvas.translate(at.x, at.y - high);
  canvas.rotate(lean - 0.25 * high, 0, 0);
  canvas.scale(left ? 1 : -1, 1);
  put(canvas, art, 'duck', 0, 0, 0.17 * basin.wide);
  canvas.restore();
}

/** Rings widen on a hard glaze, too: in light alone. */
function drawGleams(canvas: SkCanvas, { basin, gleams, still }: Water, { gleam }: WaterArt) {
  'worklet';
  const { x: middle, y: up, wide, high } = basin;
  canvas.save();
  canvas.clipRRect(
    { rect: { x: middle - wide, y: up - high, width: 2 * wide, height: 2 * high }, rx: wide, ry: high },
    ClipOp.Intersect,
    true,
  );
  for (const { x, y, age } of gleams) {
    const at = toScreen(basin, x, y);
    const left = 1 - age / GLEAMS;
    for (const [behind, light] of [
      [0, 0.85],
      [30, 0.4],
    ]) {
      const far = (still ? 44 : 8 + 1.5 * wide * (1 - left * left)) - behind;
      if (far <= 0) continue;
      gleam.setAlphaf(light * left);
      canvas.drawOval({ x: at.x - far, y: at.y - TILT * far, width: 2 * far, height: 2 * TILT * far }, gleam);
    }
  }
  canvas.restore();
}

/** A finished basin, small on the table, or on its way there. */
function drawBowl(canvas: SkCanvas, bowl: Standing, { basin, table, waves }: Water, art: WaterArt) {
  'worklet';
  bowl.drawn ??= record((canvas) => {
    'worklet';
    drawSurface(canvas, basin, { waves, round: bowl.round, fallen: bowl.fallen, glazed: 1, bells: 0 }, art);
    drawStill(canvas, art.rim, art.over);
  });
  const stand = table.stands[bowl.corner];
  const way = smoothstep(0, 1, bowl.flies);
  const size = lerp(1, stand.wide / basin.wide, way);
  const rings = bowl.ring < RINGS ? Math.sin(40 * bowl.ring) * Math.exp(-4 * bowl.ring) : 0;
  const [x, y] = [lerp(basin.x, stand.x, way), lerp(basin.y, stand.y, way) - 60 * Math.sin(Math.PI * way)];
  if (way === 1) {
    drawSoft(canvas, x + 4, y + 9, 1.65 * stand.wide, 0.5, art.shade);
    drawSoft(canvas, x, y, 2.3 * stand.wide, 0.6 * clamp(1 - bowl.ring / RINGS, 0, 1), art.glow);
  }
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(3 * rings, 0, 0);
  canvas.scale(size, size);
  canvas.translate(-basin.x, -basin.y);
  canvas.drawPicture(bowl.drawn);
  canvas.restore();
  if (bowl.found) drawStamp(canvas, art.finds[bowl.round % art.finds.length], x, y, 0.62 * stand.wide, art.over);
}

export function drawWater(canvas: SkCanvas, water: Water, _: unknown, art: WaterArt) {
  'worklet';
  const { basin, waves, round, fallen, hearts, spires, drops, fingers, duck, bowls, spots, set = 0, light } = water;
  drawStill(canvas, art.table, art.over);
  for (const { x, y, size, wet } of spots) drawSoft(canvas, x, y, 22 * size + 3, 0.5 * wet, art.shade);
  for (const bowl of bowls) if (bowl.flies === 1) drawBowl(canvas, bowl, water, art);
  const bells = hearts.filter(({ bell }) => bell).length;
  const glazed = smoothstep(0.7, 0.8 * SET, set);
  drawSurface(canvas, basin, { waves, round, fallen, glazed, bells }, art);
  if (water.gleams.length) drawGleams(canvas, water, art);
  for (const { x, y, bell } of hearts) {
    const at = toScreen(basin, x, y);
    if (bell) drawSoft(canvas, at.x + 18, at.y + 12, 1.3 * art.scale, 0.36, art.shade);
  }
  drawStill(canvas, art.rim, art.over);
  for (const { x, y, high } of [...hearts, ...spires]) {
    if (high < 1) continue;
    const at = toScreen(basin, x, y);
    put(canvas, art, 'spire', at.x, at.y + 3, 20 + 0.12 * high, high / 3.1);
  }
  if (duck) drawDuck(canvas, duck, water, art);
  for (const { x, y, size, high, hangs } of drops) {
    const at = toScreen(basin, x, y);
    const grown = size * clamp(1.1 - hangs, 0, 1);
    drawSoft(
      canvas,
      at.x + 0.2 * high,
      at.y + 0.12 * high,
      16 * grown + 0.1 * high,
      (0.5 - 0.003 * high) * Math.min(1, 1.5 * grown),
      art.shade,
    );
    put(canvas, art, 'drop', at.x, at.y - high - 14 * grown, 13 * grown, 14.5 * grown);
  }
  for (const { x, y, held, out } of fingers) {
    if (out) continue;
    const at = toScreen(basin, x, y);
    const size = sizeOf(held, light) * Math.min(1, held / 0.12);
    drawSoft(canvas, at.x + 18, at.y + 11, 25 * size, 0.24, art.shade);
    put(canvas, art, 'drop', at.x, at.y - HIGH - 14 * size, 13 * size, 14.5 * size);
  }
  for (const heart of hearts) drawBell(canvas, heart, water, art);
  for (const bowl of bowls) if (bowl.flies < 1) drawBowl(canvas, bowl, water, art);
}
