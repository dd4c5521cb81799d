import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkTypeface,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, colourShare, evenly, fill, inside, line, newPaint, shape } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, paintStill, type Still } from '@/kit/canvas/still';
import { loadTypeface } from '@/kit/canvas/typeface';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { type Batch, flush, newBatch, put } from '../../shared/atlas/batch';
import { jarAt, type Places } from './places';
import { paintRoom } from './room';
import { BEE, cuts, DETAIL, FLAG, FLOWER, HIGH, HIVE, LAYER, LAYERS, ROLL, ROLLS, SOD, TILT } from './sheet';
import { type Bee, type Garden, HONEY, LOOKS_FOR, partnerOf, type Sod, WAYS } from './sim';

const HOURS = 12;

export type GardenArt = {
  places: Places;
  room: Still;
  sheet: SkImage;
  cuts: ReturnType<typeof cuts>;
  batch: Batch;
  /** From night to morning. */
  things: SkPaint[];
  paint: SkPaint;
  /** Of a sod, on the earth beside it. */
  shade: Still;
  digits: Still;
  /** Lies on stones that look straight ahead. */
  cross: Still;
  /** Hangs between two flags that belong together: to the right, and down. */
  garlands: readonly [Still, Still];
  /** What stands behind honey in its jar, and before it. */
  jar: Still;
  honey: SkPaint;
  lid: Still;
  /** Under whoever flies. */
  dim: SkPaint;
  sun: SkPaint;
  morning: SkPaint;
  dark: boolean;
};

/** The colours of the numbers: the more bees, the warmer. */
const INKS = ['#4C9BE0', '#2F9E8F', '#E8663F', '#8C62C8', '#C2477A', '#A5502E', '#7A4A38', '#4A3A3A'];

/** Numbers pressed into the earth, side by side. */
function paintDigits(cell: number, typeface: SkTypeface, dark: boolean) {
  const font = Skia.Font(typeface, 0.68 * cell);
  return paintStill([0, 0, 8 * cell, cell], (canvas) => {
    INKS.forEach((ink, n) => {
      const text = String(n + 1);
      const [wide] = font.getGlyphWidths(font.getGlyphIDs(text));
      const [x, y] = [(n + 0.5) * cell - wide / 2, 0.745 * cell];
      canvas.drawText(text, x + 0.9, y + 1.1, fill('#FFFFFF', dark ? 0.12 : 0.62), font);
      canvas.drawText(text, x - 0.7, y - 0.9, fill('#4A2A1A', 0.5), font);
      canvas.drawText(text, x, y, fill(ink), font);
    });
  });
}

const ARROW = shape('M-.09 -.34 L0 -.43 L.09 -.34 Z');

/** Four small arrows, pressed into the stone. */
const paintCross = (cell: number, dark: boolean) =>
  paintStill(
    [-0.5, -0.5, 1, 1],
    (canvas) => {
      for (let n = 0; n < 4; n++) {
        canvas.save();
        canvas.translate(0.012, 0.016);
        canvas.drawPath(ARROW, fill('#FFFFFF', dark ? 0.14 : 0.7));
        canvas.restore();
        canvas.drawPath(ARROW, fill(dark ? '#2E2232' : '#8A5A34', 0.85));
        canvas.rotate(90, 0, 0);
      }
    },
    3 * cell,
  );

/** A string with pennants, from one pole to the next in cells. */
const paintGarland = (cell: number, down: boolean) =>
  paintStill(
    [-0.3, -0.2, 1.6, 1.6],
    (canvas) => {
      const at = (t: number) => {
        const sag = 4 * t * (1 - t);
        return down ? [0.2 * sag, t] : [t, 0.17 * sag];
      };
      for (let n = 0; n < 12; n++) {
        const [[x, y], [toX, toY]] = [at(n / 12), at((n + 1) / 12)];
        canvas.drawLine(x, y, toX, toY, line('#FFF6E2', 0.03));
      }
      ['#FFC93C', '#FFFFFF', '#5AA7E8', '#FFC93C'].forEach((colour, n) => {
        const [x, y] = at((n + 0.5) / 4);
        canvas.save();
        canvas.translate(x, y);
        canvas.drawPath(shape('M-.07 .03 L.13 .03 L.03 .27 Z'), fill('#2A1408', 0.34, 0.02));
        canvas.drawPath(shape('M-.1 0 L.1 0 L0 .24 Z'), fill(colour));
        canvas.restore();
      });
    },
    3 * cell,
  );

/** A jar stands on the middle of its foot, and is 1 wide. */
const JAR = { half: 0.4, high: 0.86, neck: 0.7 };
const jarShape = (inset: number) =>
  Skia.PathBuilder.Make()
    .addRRect(
      Skia.RRectXY(
        Skia.XYWHRect(-JAR.half + inset, -JAR.neck + inset, 2 * (JAR.half - inset), JAR.neck - 2 * inset),
        0.14 - inset / 2,
        0.14 - inset / 2,
      ),
    )
    .detach();

const paintJar = (cell: number) =>
  paintStill(
    [-0.6, -1, 1.2, 1.1],
    (canvas) => {
      const glass = jarShape(0);
      canvas.drawPath(glass, fill('#FFF6DC', 0.2));
      inside(canvas, glass, () => {
        canvas.drawPath(glass, line('#5A2C0A', 0.11, 0.5, 0.035));
        canvas.drawPath(glass, line('#FFFFFF', 0.03, 0.8, 0.008));
        canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-0.29, -0.58, 0.08, 0.42), 0.04, 0.04), fill('#FFFFFF', 0.62, 0.008));
        canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(0.26, -0.5, 0.035, 0.3), 0.02, 0.02), fill('#FFFFFF', 0.3, 0.008));
      });
    },
    3 * cell,
  );

const paintLid = (cell: number) =>
  paintStill(
    [-0.6, -1, 1.2, 1.1],
    (canvas) => {
      const lid = Skia.RRectXY(Skia.XYWHRect(-0.36, -JAR.high, 0.72, 0.2), 0.06, 0.06);
      canvas.save();
      canvas.translate(0.02, 0.04);
      canvas.drawRRect(lid, fill('#4A2410', 0.4, 0.02));
      canvas.restore();
      canvas.drawRRect(lid, across([0, -JAR.high], [0, -JAR.high + 0.2], evenly(['#F07A5A', '#D9492F', '#A93420'])));
      canvas.drawLine(-0.28, -JAR.high + 0.045, 0.2, -JAR.high + 0.045, line('#FFE2D0', 0.03, 0.8, 0.008));
    },
    3 * cell,
  );

export async function paintGarden(places: Places, dark: boolean): Promise<GardenArt> {
  const { cell } = places;
  const [sheet, typeface] = await Promise.all([loadImage(artPictures['minesweeper-garden']), loadTypeface('Manrope_800ExtraBold')]);
  const things = Array.from({ length: dark ? HOURS : 1 }, (_, n) => {
    const paint = newPaint();
    const t = n / (HOURS - 1);
    if (dark) paint.setColorFilter(colourShare(lerp(0.52, 0.98, t), lerp(0.57, 0.86, t), lerp(0.74, 0.74, t)));
    return paint;
  });
  return {
    places,
    room: paintRoom(places, dark),
    sheet,
    cuts: cuts(),
    batch: newBatch(1700, 600),
    things,
    paint: newPaint(),
    shade: paintStill(
      [-0.8 * cell, -0.8 * cell, 1.6 * cell, 1.6 * cell],
      (canvas) => {
        const form = Skia.RRectXY(Skia.XYWHRect(-0.46 * cell, -0.46 * cell, 0.92 * cell, 0.92 * cell), 0.2 * cell, 0.2 * cell);
        canvas.drawRRect(form, fill('#2A1408', dark ? 0.62 : 0.5, 0.07 * cell));
      },
      1,
    ),
    digits: paintDigits(cell, typeface, dark),
    cross: paintCross(cell, dark),
    garlands: [paintGarland(cell, false), paintGarland(cell, true)],
    jar: paintJar(cell),
    lid: paintLid(cell),
    honey: across([-0.3, -JAR.neck], [0.25, 0], evenly(dark ? ['#D98A2E', '#A85A16', '#6E340C'] : ['#FFC445', '#EE9016', '#B85C0E'])),
    dim: softLight('#2A1408'),
    sun: softLight('#FFD27A'),
    morning: softLight(dark ? '#FF9A4A' : '#FFD27A', undefined, dark ? BlendMode.Plus : undefined),
    dark,
  };
}

export function freeGarden({ room, sheet, shade, digits, cross, garlands, jar, lid }: GardenArt) {
  'worklet';
  for (const image of [
    room.image,
    sheet,
    shade.image,
    digits.image,
    cross.image,
    garlands[0].image,
    garlands[1].image,
    jar.image,
    lid.image,
  ])
    image.dispose();
}

/** A sod in layers: the higher, the further they lean. What is rolled up already is cut off. */
function putSod({ batch, cuts: { layers }, places: { cell } }: GardenArt, sod: Sod, look: number, x: number, y: number, used: number) {
  'worklet';
  const scale = cell / DETAIL;
  const lying = (1 - 0.5 * sod.press) / (1 + 0.3 * (sod.x * sod.x + sod.y * sod.y));
  const [wx, wy] = WAYS[sod.way];
  const gone = sod.rolled * LAYER;
  let cut = used;
  for (let n = 0; n < LAYERS; n++) {
    const from = layers[look][n];
    const high = n / LAYERS;
    const reach = 0.27 * high ** 1.6 * cell;
    const up = TILT * HIGH * high * lying * cell;
    let sprite = from;
    if (sod.rolled > 0) {
      const part = batch.cut[cut++];
      if (!part) return cut;
      const [left, top] = [wx > 0 ? gone : 0, wy > 0 ? gone : 0];
      part.setXYWH(from.x + left, from.y + top, LAYER - (wx ? gone : 0), LAYER - (wy ? gone : 0));
      sprite = part;
    }
    const [px, py] = [LAYER / 2 - (sprite.x - from.x), LAYER / 2 - (sprite.y - from.y)];
    put(batch, sprite, scale, 0.05 * high * (sod.x - sod.y), px, py, x + sod.x * reach, y + sod.y * reach - up);
  }
  return cut;
}

/** The roll lies where the sod ends; at last it hops away, and is gone. */
function putRoll({ batch, cuts: { rolls }, places: { cell } }: GardenArt, { rolled, way }: Sod, x: number, y: number) {
  'worklet';
  const step = Math.min(ROLLS - 1, Math.floor(rolled * ROLLS));
  const leaving = smoothstep(0.78, 1, rolled);
  const front = -0.5 + rolled + 0.35 * leaving;
  const size = 1 - leaving;
  const [wx, wy] = WAYS[way];
  const hop = 0.5 * Math.sin(Math.PI * leaving) * cell;
  const scale = (cell / DETAIL) * size;
  put(batch, rolls[wx ? 1 : 0][step], scale, 0, ROLL.width / 2, ROLL.height / 2, x + wx * front * cell, y + wy * front * cell - hop * TILT);
}

const shadeAt = (canvas: SkCanvas, { shade, paint }: GardenArt, x: number, y: number, size: number, strength: number) => {
  'worklet';
  const { width, height } = shade.place;
  const [w, h] = [width * size, height * size];
  paint.setAlphaf(strength);
  canvas.drawImageRectOptions(
    shade.image,
    shade.whole,
    { x: x - w / 2, y: y - h / 2, width: w, height: h },
    FilterMode.Linear,
    MipmapMode.None,
    paint,
  );
};

function putFlag({ batch, cuts: { flags }, places: { cell } }: GardenArt, gust: number, x: number, y: number, size: number, lean: number) {
  'worklet';
  put(batch, flags[Math.floor(gust) % 4], (cell / DETAIL) * size, lean, FLAG.x, FLAG.y, x, y);
}

function drawBee(canvas: SkCanvas, art: GardenArt, garden: Garden, bee: Bee) {
  'worklet';
  const {
    batch,
    cuts: { bees },
    places,
    things,
    sheet,
  } = art;
  const light = things[Math.floor(garden.dawn * (things.length - 1))];
  const { cell } = places;
  const flying = bee.z > 0.02;
  const [x, y] = [places.x + bee.x * cell, places.y + bee.y * cell];
  const lift = bee.z * cell * 0.9;
  const asleep = bee.mood === 'asleep' || (bee.mood === 'waking' && bee.age < 0.3);
  const beat = Math.floor(garden.time * 26 + bee.cell) % 4;
  const pose = asleep ? 0 : flying ? [2, 3, 4, 3][beat] : 1;
  const breath = asleep ? 1 + 0.018 * Math.sin(1.9 * garden.time + bee.cell) : 1;
  const near = bee.mood === 'home' ? smoothstep(0, 0.7, Math.abs(bee.x - garden.hive.x) + Math.abs(bee.y - garden.hive.y)) : 1;
  const size = (0.92 + 0.2 * Math.min(1, bee.z)) * breath * (0.4 + 0.6 * near);
  canvas.save();
  canvas.translate(x + 0.12 * cell + 0.3 * lift, y + 0.12 * cell + 0.35 * lift);
  canvas.scale(1, 0.6);
  drawLight(canvas, 0, 0, (0.62 - 0.1 * Math.min(1, bee.z)) * cell, 0.8 - 0.36 * Math.min(1, bee.z), art.dim);
  canvas.restore();
  const looks = bee.mood === 'look' ? 0.16 * Math.sin(3.4 * bee.age) : 0;
  canvas.save();
  canvas.translate(x, y - lift);
  canvas.scale(bee.right ? -1 : 1, 1);
  if (bee.flag) putFlag(art, 9 * garden.time + bee.cell, -0.02 * cell, 0.2 * cell, 0.72, bee.mood === 'waking' ? 0 : 0.24);
  put(batch, bees[pose], (cell / DETAIL) * size, looks, BEE.x, BEE.y, 0, 0.22 * cell);
  flush(canvas, sheet, batch, light);
  canvas.restore();
}

/** Honey of this garden and of those before it. */
function drawJars(canvas: SkCanvas, { view: { jars }, places, honey }: Garden, art: GardenArt) {
  'worklet';
  const { paint, things, lid } = art;
  const { cell } = places;
  const room = 2 * jarAt(places, 0).inRow;
  const count = Math.min(room, jars.length);
  const light = things[0];
  const size = jarAt(places, 0).size;
  for (let n = count - 1; n >= 0; n--) {
    const full = jars[jars.length - 1 - n];
    const { x, y } = jarAt(places, n);
    // The newest is filled while one looks on.
    const now = n === 0 ? smoothstep(0.5, HONEY - 0.4, honey) : 1;
    const comes = n === 0 ? smoothstep(-0.01, 0.4, honey) : 1;
    if (comes === 0) continue;
    shadeAt(canvas, art, x + 0.14 * size, y - 0.06 * size, (0.62 * size * comes) / cell, 0.6);
    canvas.save();
    canvas.translate(x, y - 0.6 * size * (1 - comes) ** 2);
    canvas.scale(size, size);
    const high = (JAR.neck - 0.08) * full * now;
    if (high > 0.02) canvas.drawRect({ x: -JAR.half + 0.04, y: -0.04 - high, width: 2 * JAR.half - 0.08, height: high }, art.honey);
    canvas.restore();
    paint.setAlphaf(comes);
    drawStamp(canvas, art.jar, x, y - 0.6 * size * (1 - comes) ** 2, size, paint);
    const shut = n === 0 ? smoothstep(HONEY - 0.35, HONEY, honey) : 1;
    paint.setAlphaf(1);
    if (shut > 0) drawStamp(canvas, lid, x, y - 0.7 * size * (1 - shut), size, light);
  }
}

/** What a hint means glows. */
function drawLit(canvas: SkCanvas, { lit, columns, places, still }: Garden, cells: readonly number[], { sun }: GardenArt) {
  'worklet';
  const { x, y, cell } = places;
  const pulse = still ? 0.9 : 0.75 + 0.25 * Math.cos(3 * lit.age);
  for (const at of cells)
    drawLight(canvas, x + ((at % columns) + 0.5) * cell, y + (Math.floor(at / columns) + 0.5) * cell, 0.95 * cell, pulse, sun);
}

/** A stone with arrows shows how far it looks: one field, and one more. */
function drawLooks(canvas: SkCanvas, { looks, columns, rows, places }: Garden, { sun }: GardenArt) {
  'worklet';
  const { x, y, cell } = places;
  for (const { cell: from, age } of looks) {
    const fades = 1 - smoothstep(LOOKS_FOR - 0.5, LOOKS_FOR, age);
    const [column, row] = [from % columns, Math.floor(from / columns)];
    for (const [wx, wy] of WAYS) {
      for (let far = 0; far <= 2; far++) {
        const [right, down] = [column + far * wx, row + far * wy];
        if (right < 0 || down < 0 || right >= columns || down >= rows) continue;
        const lit = smoothstep(0.22 * far, 0.22 * far + 0.2, age) * fades;
        drawLight(canvas, x + (right + 0.5) * cell, y + (down + 0.5) * cell, 0.72 * cell, far ? 0.95 * lit : 0.3 * lit, sun);
      }
    }
  }
}

/** Where bees sleep two and two, a pair lies beside the garden and shows it, and paired flags are joined. */
function drawPairs(canvas: SkCanvas, garden: Garden, art: GardenArt, light: SkPaint) {
  'worklet';
  const { batch, cuts, places, garlands, paint, sheet } = art;
  const { cell, x, y } = places;
  const { sods, columns, time } = garden;
  paint.setAlphaf(1);
  for (let n = 0; n < sods.length; n++) {
    const other = partnerOf(garden, n);
    if (other > n && sods[n].flag === 1 && sods[other].flag === 1) {
      const [left, top] = [x + ((n % columns) + 0.4) * cell, y + (Math.floor(n / columns) - 0.12) * cell];
      drawStamp(canvas, garlands[other === n + 1 ? 0 : 1], left, top, cell, paint);
    }
  }
  for (let n = 0; n < 2; n++) {
    const breath = 0.78 * (1 + 0.018 * Math.sin(1.9 * time + 2 * n));
    const [at, down] = [x + (columns - 1.5 + 0.86 * n) * cell, y - 0.36 * cell];
    shadeAt(canvas, art, at + 0.08 * cell, down + 0.02 * cell, 0.5, 0.5);
    put(batch, cuts.bees[0], (cell / DETAIL) * breath, 0, BEE.x, BEE.y, at, down + 0.16 * cell);
  }
  flush(canvas, sheet, batch, light);
}

export function drawGarden(canvas: SkCanvas, garden: Garden, _area: unknown, art: GardenArt) {
  'worklet';
  const { numbers, crosses } = garden.view;
  const { places, room, paint, things, batch, sheet, digits, sun, dark } = art;
  const { cell } = places;
  const { columns, sods, bees, dawn, time } = garden;
  const light = things[Math.floor(dawn * (things.length - 1))];
  paint.setAlphaf(1);
  canvas.drawImageRectOptions(room.image, room.whole, room.place, FilterMode.Linear, MipmapMode.None, paint);

  drawLit(canvas, garden, garden.lit.numbers, art);
  for (const at of crosses) {
    if (sods[at].rolled < 0.3 || numbers[at] < 0) continue;
    paint.setAlphaf(smoothstep(0.3, 0.8, sods[at].rolled));
    drawStamp(canvas, art.cross, places.x + ((at % columns) + 0.5) * cell, places.y + (Math.floor(at / columns) + 0.5) * cell, cell, paint);
  }
  const side = digits.whole.width / 8;
  // Flowers that are a picture have the garden to themselves.
  const isPicture = garden.view.kind === 'picture';
  const pale = isPicture ? 1 - 0.86 * dawn : 1;
  for (let n = 0; n < sods.length; n++) {
    if (sods[n].rolled < 0.3 || numbers[n] < 1) continue;
    const [x, y] = [places.x + (n % columns) * cell, places.y + Math.floor(n / columns) * cell];
    paint.setAlphaf(smoothstep(0.3, 0.8, sods[n].rolled) * pale);
    canvas.drawImageRectOptions(
      digits.image,
      { x: (numbers[n] - 1) * side, y: 0, width: side, height: digits.whole.height },
      { x, y, width: cell, height: cell },
      FilterMode.Linear,
      MipmapMode.None,
      paint,
    );
  }

  // Shadows matter only beside open earth and at the rim.
  for (let n = 0; n < sods.length; n++) {
    const { rolled } = sods[n];
    if (rolled >= 0.9) continue;
    const column = n % columns;
    const free = (at: number) => !sods[at] || sods[at].rolled > 0;
    if (rolled === 0 && column < columns - 1 && !free(n + 1) && n + columns < sods.length && !free(n + columns) && !free(n + columns + 1))
      continue;
    const [wx, wy] = WAYS[sods[n].way];
    const [x, y] = [places.x + (column + 0.5) * cell, places.y + (Math.floor(n / columns) + 0.5) * cell];
    shadeAt(canvas, art, x + cell * (0.1 + 0.5 * rolled * wx), y + cell * (0.13 + 0.5 * rolled * wy), 1 - 0.4 * rolled, 1);
  }

  let used = 0;
  for (let n = 0; n < sods.length; n++) {
    const sod = sods[n];
    const [x, y] = [places.x + ((n % columns) + 0.5) * cell, places.y + (Math.floor(n / columns) + 0.5) * cell];
    const look = hash01(n) > 0.5 ? 1 : 0;
    if (sod.rolled < 1) {
      if (sod.rolled === 0 && sod.x === 0 && sod.y === 0 && sod.press === 0)
        put(batch, art.cuts.sods[look], cell / DETAIL, 0, SOD.x, SOD.y, x, y);
      else if (sod.rolled < 0.94) used = putSod(art, sod, look, x, y, used);
      if (sod.rolled > 0) putRoll(art, sod, x, y);
    }
    if (sod.flag > 0 && sod.rolled < 0.3) {
      const drop = (1 - sod.flag) * 0.5 * cell;
      const lean = 0.2 * sod.shake * Math.sin(34 * sod.shake) + 0.06 * sod.x;
      putFlag(art, 3.2 * time + 1.7 * n, x - 0.1 * cell, y + 0.06 * cell - drop, 0.9 * clamp(2 * sod.flag, 0, 1), lean);
    }
  }
  for (const { cell: at, flower } of bees) {
    if (flower <= 0) continue;
    const [x, y] = [places.x + ((at % columns) + 0.5) * cell, places.y + (Math.floor(at / columns) + 0.62) * cell];
    const grown = flower < 0.6 ? 1.12 * smoothstep(0, 0.6, flower) : 1.12 - 0.12 * smoothstep(0.6, 1, flower);
    put(
      batch,
      art.cuts.flowers[isPicture ? 1 : at % 3],
      (cell / DETAIL) * (isPicture ? 1.22 : 0.98 + 0.16 * hash01(at)) * grown,
      0.12 * (hash01(at + 9) - 0.5) + 0.03 * Math.sin(1.3 * time + at),
      FLOWER.x,
      FLOWER.y,
      x,
      y,
    );
  }
  // The hive, with all the flags that came home.
  const [hx, hy] = [places.x + garden.hive.x * cell, places.y + garden.hive.y * cell];
  const house = places.hive / 2.05;
  flush(canvas, sheet, batch, light);
  shadeAt(canvas, art, hx + 0.38 * house * cell, hy + 0.06 * cell, 1.7 * house, 0.72);
  const size = (places.hive * cell) / HIVE.width;
  for (let n = 0; n < garden.home; n++) {
    const t = garden.home > 1 ? n / Math.max(8, garden.home - 1) : 0.5;
    const angle = Math.PI * (0.12 + 0.76 * ((t * 5.18) % 1));
    putFlag(
      art,
      3.2 * time + 2 * n,
      hx - 0.62 * house * cell * Math.cos(angle),
      hy - house * cell * (0.35 + 0.82 * Math.sin(angle)),
      0.62 * house,
      -0.5 * Math.cos(angle),
    );
  }
  put(batch, art.cuts.hive, size, 0, HIVE.x, HIVE.y, hx, hy);
  flush(canvas, sheet, batch, light);
  drawJars(canvas, garden, art);
  drawLit(canvas, garden, garden.lit.sods, art);
  drawLooks(canvas, garden, art);
  if (garden.view.kind === 'pairs' && !garden.rising) drawPairs(canvas, garden, art, light);
  // In the evening somebody is still up.
  if (dark) {
    const flicker = 1 + 0.04 * Math.sin(5 * time) * Math.sin(3.1 * time);
    drawLight(canvas, hx, hy + 0.3 * house * cell, 1.5 * house * cell * flicker, 0.34, sun);
    drawLight(canvas, hx, hy + 0.19 * house * cell, 0.27 * house * cell, 1, sun);
    drawLight(canvas, hx, hy + 0.19 * house * cell, 0.2 * house * cell, 1, sun);
  }

  for (const bee of bees) if (bee.mood !== 'in' && bee.z <= 0.02 && sods[bee.cell].rolled > 0.35) drawBee(canvas, art, garden, bee);
  for (const bee of bees) if (bee.mood !== 'in' && bee.z > 0.02) drawBee(canvas, art, garden, bee);

  if (dawn > 0) {
    const { width, height } = places;
    drawLight(canvas, 0.05 * width, 0.02 * height, height * (0.5 + 0.7 * dawn), (dark ? 0.42 : 0.3) * dawn, art.morning);
  }
}
