import {
  AlphaType,
  BlendMode,
  ClipOp,
  ColorType,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPath,
  type SkRect,
  type SkRuntimeEffect,
  TileMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, channels, colourShare, evenly, fill, line, newPaint, type Point, polygon, shape } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import { drawWindowLight } from '@/kit/canvas/windowLight';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import type { Looks } from '../../shared/stage/useToy';
import type { Hourglass, Place } from './glass';
import { CELLS, FRAME, GLASS, halfAt, MARKS, SHELL, TABLE } from './looks';
import { SANDS } from './sand';
import { SAND } from './shader';
import { groundAt } from './sim';

const ROOMS = {
  light: { wall: ['#DCE8FB', '#BFD1F0', '#9DB3D9'], pane: '#FFFFFF', shine: 0.42, shade: '#3C5077', clay: [1, 1, 1] },
  dark: { wall: ['#2C3A59', '#212C47', '#141B30'], pane: '#B9CBF2', shine: 0.07, shade: '#05081A', clay: [0.42, 0.46, 0.6] },
} as const;

const COLOURS = SANDS.map((ink) => channels(ink));

export type GlassArt = {
  room: Still;
  behind: Still;
  before: Still;
  table: Still;
  marks: SkImage;
  shell: Still;
  /** A morning in the lower glass. */
  dawn: Still;
  sun: Still;
  shade: Soft;
  glow: Soft;
  effect: SkRuntimeEffect;
  sand: SkPaint;
  hull: SkPath;
  inks: SkPaint[];
  stream: SkPaint;
  notch: SkPaint;
  needle: SkPath;
  brass: SkPaint;
  /** For the numbers, which are pressed into the clay: by night they are pale. */
  number: SkPaint;
  paint: SkPaint;
  clay: SkPaint;
  place: SkRect;
  /** The lid, and all the rest of the frame. */
  lidPlace: SkRect;
  belowLid: SkRect;
  step: SkPaint;
  /** The room without its lamp. */
  gloom: SkPaint;
  /** Cells as pixels. */
  bytes: Uint8Array;
  dusk: number;
};

/** The inside of the glass, from end to end. */
function hullPath() {
  const right: Point[] = [];
  for (let y = -GLASS.high; y <= GLASS.high; y += 2) right.push([halfAt(y) - 0.5, y]);
  return polygon([...right, ...right.map(([x, y]): Point => [-x, y]).reverse()]);
}

/** Sky over the striped hill, with far hills in the haze. */
function paintDawn(canvas: SkCanvas) {
  const sky = across(
    [0, 0],
    [0, GLASS.high],
    [
      [0, '#8FB0E6', 0],
      [0.2, '#9DB6E8'],
      [0.42, '#C9C4E8'],
      [0.7, '#FFD3B4'],
      [1, '#FFE7B8'],
    ],
  );
  canvas.drawPaint(sky);
  for (let n = 0; n < 3; n++) {
    const y = 92 + 11 * n;
    const hills = shape(`M-80 ${y} Q-52 ${y - 20 - 6 * n} -26 ${y - 4} Q4 ${y - 22 + 9 * n} 34 ${y - 3} Q56 ${y - 18} 80 ${y} V150 H-80Z`);
    canvas.drawPath(hills, fill(['#BFB4DA', '#D9B0C0', '#E7B79A'][n], 0.75));
  }
  for (const [x, y, s] of [
    [-22, 42, 1],
    [24, 58, 0.8],
  ])
    for (let n = 0; n < 4; n++) drawLight(canvas, x + s * (8 * n - 12), y + s * (n % 2 ? -3 : 1), 11 * s, 0.8, softLight('#FFFFFF'));
}

function paintRoom({ width, height }: { width: number; height: number }, { x, table, scale }: Place, dark: boolean) {
  const { wall, pane, shine, shade } = ROOMS[dark ? 'dark' : 'light'];
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      canvas.drawPaint(across([0, 0], [0.8 * width, height], evenly(wall)));
      drawWindowLight(canvas, { width, height }, 0.14, pane, shine);
      // the wall bends into the table that the clay stands on
      const bend = across(
        [0, table - 60],
        [0, table + 60],
        [
          [0, shade, 0],
          [0.5, shade, dark ? 0.3 : 0.1],
          [1, pane, dark ? 0.02 : 0.12],
        ],
      );
      canvas.drawPaint(bend);
      canvas.save();
      canvas.translate(x + 26 * scale, table + 52 * scale);
      canvas.scale(1, 0.24);
      drawLight(canvas, 0, 0, 250 * scale, dark ? 0.75 : 0.5, softLight(shade));
      canvas.restore();
      // and the glass throws its shadow far back, to the right
      canvas.save();
      canvas.translate(x + 128 * scale, table - 96 * scale);
      canvas.rotate(14, 0, 0);
      canvas.scale(0.62, 1.3);
      drawLight(canvas, 0, 0, 150 * scale, dark ? 0.34 : 0.26, softLight(shade));
      canvas.restore();
    },
    0.5,
  );
}

export async function paintGlass(place: Place, { dark, area }: Looks): Promise<GlassArt> {
  const names = ['hourglass-behind', 'hourglass-before', 'hourglass-table', 'hourglass-marks', 'hourglass-shell'] as const;
  const [behind, before, table, marks, shell] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const { shade, clay } = ROOMS[dark ? 'dark' : 'light'];
  const frame = [FRAME.left, FRAME.top, FRAME.width, FRAME.height] as const;
  const number = newPaint();
  if (dark) number.setColorFilter(Skia.ColorFilter.MakeBlend(Skia.Color('#C4D4F4'), BlendMode.SrcIn));
  const glazed = newPaint();
  glazed.setColorFilter(colourShare(clay[0], clay[1], clay[2]));
  return {
    room: paintRoom(area, place, dark),
    behind: stillOf(behind, frame),
    before: stillOf(before, frame),
    table: stillOf(table, [TABLE.left, TABLE.top, TABLE.width, TABLE.height]),
    marks,
    shell: stillOf(shell, [-SHELL.size / 2, -SHELL.size / 2, SHELL.size, SHELL.size]),
    dawn: paintStill([-80, 0, 160, GLASS.high], paintDawn, 2),
    sun: paintStill(
      [-40, -40, 80, 80],
      (canvas) => {
        drawLight(canvas, 0, 0, 40, 0.9, softLight('#FFE9AE'));
        canvas.drawCircle(
          0,
          0,
          13,
          around([-3, -4], 16, [
            [0, '#FFF8DC'],
            [1, '#FFC663'],
          ]),
        );
      },
      3,
    ),
    shade: newSoft(shade, 50),
    glow: newSoft('#FFE3A6', 40),
    effect: compile(SAND),
    sand: newPaint(),
    hull: hullPath(),
    inks: SANDS.map((ink) => fill(ink)),
    stream: line(SANDS[0], 2.2, 0.75),
    notch: line('#5A78AC', 1.4, dark ? 0.5 : 0.75),
    needle: shape('M0 -7 C3 -2 4 2 4 5 A4 4 0 0 1 -4 5 C-4 2 -3 -2 0 -7Z'),
    brass: around([-2, 0], 11, [
      [0, '#F7D58C'],
      [0.5, '#C58A3C'],
      [1, '#7A4C1C'],
    ]),
    paint: newPaint(),
    number,
    clay: glazed,
    place: Skia.XYWHRect(-GLASS.wide - 2, -GLASS.high, 2 * GLASS.wide + 4, 2 * GLASS.high),
    lidPlace: Skia.XYWHRect(FRAME.left, FRAME.top, FRAME.width, LID - FRAME.top),
    belowLid: Skia.XYWHRect(FRAME.left, LID, FRAME.width, FRAME.height),
    step: fill('#5A3A1E', 0.6, 0.35),
    gloom: fill('#060A1C'),
    bytes: new Uint8Array(4 * CELLS.columns * CELLS.rows),
    dusk: dark ? 1 : 0,
  };
}

export function freeGlass({ room, behind, before, table, marks, shell, dawn, sun, shade, glow, effect }: GlassArt) {
  'worklet';
  for (const { image } of [room, behind, before, table, shell, dawn, sun, shade.spot, glow.spot]) image.dispose();
  marks.dispose();
  effect.dispose();
}

function sandImage({ sand }: Hourglass, bytes: Uint8Array) {
  'worklet';
  const { cells } = sand;
  for (let at = 0; at < cells.length; at++) {
    const to = 4 * at;
    const grain = cells[at];
    if (!grain) {
      if (!bytes[to + 3]) continue;
      bytes[to] = 0;
      bytes[to + 1] = 0;
      bytes[to + 2] = 0;
      bytes[to + 3] = 0;
      continue;
    }
    const colour = COLOURS[grain - 1];
    bytes[to] = colour[0];
    bytes[to + 1] = colour[1];
    bytes[to + 2] = colour[2];
    bytes[to + 3] = 255;
  }
  const data = Skia.Data.fromBytes(bytes);
  const format = { width: CELLS.columns, height: CELLS.rows, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Premul };
  const image = Skia.Image.MakeImage(format, data, 4 * CELLS.columns);
  data.dispose();
  return image;
}

function drawSand(canvas: SkCanvas, glass: Hourglass, { effect, sand, place, bytes, dusk }: GlassArt) {
  'worklet';
  const image = sandImage(glass, bytes);
  if (!image) return;
  const seen = image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None);
  const shader = effect.makeShaderWithChildren(
    [Math.sin(glass.turn), Math.cos(glass.turn), glass.up !== glass.head ? -1 : 1, glass.night ? 1 + glass.night : dusk],
    [seen],
  );
  sand.setShader(shader);
  canvas.drawRect(place, sand);
  sand.setShader(null);
  for (const used of [shader, seen, image]) used.dispose(); // sixty a second would pile up
}

/** What falls, seen upright: a thread of sand while there is much, then grain by grain. */
function drawFalling(canvas: SkCanvas, glass: Hourglass, { inks, stream, shell, paint }: GlassArt) {
  'worklet';
  const { falling, left, seconds, place, minutes } = glass;
  const aside = CELLS.wide * glass.lean;
  const ground = groundAt(glass, aside);
  if (falling.length && left > 9 && glass.stands) {
    stream.setAlphaf(clamp(0.95 - 0.018 * minutes, 0.5, 0.9));
    const wave = place.still ? 0 : 0.5 * Math.sin(17 * seconds);
    if (Math.abs(aside) < 1) canvas.drawLine(0, -3, wave, ground - 1, stream);
    else {
      // it bends to where the glass was rubbed
      for (let n = 0; n < 9; n++) {
        const [a, b] = [n / 9, (n + 1) / 9];
        canvas.drawLine(aside * a * a, ground * a - 3, aside * b * b, ground * b - 1, stream);
      }
    }
    // they hop where they meet the hill
    for (let n = 0; n < 7; n++) {
      const t = (2.6 * seconds + hash01(n)) % 1;
      const way = (n % 2 ? -1 : 1) * (3 + 9 * hash01(n + 5 + Math.floor(2.6 * seconds + hash01(n))));
      canvas.drawCircle(aside + way * t, ground - 1 + 5 * t - 26 * t * (1 - t) * hash01(n + 2), 0.8, inks[n % 4]);
    }
  }
  for (const one of falling)
    canvas.drawCircle(0.6 * Math.sin(one.left) + aside * Math.min(1, one.y / ground) ** 2, one.y, left > 9 ? 1 : 1.7, inks[one.grain - 1]);
  const { shell: thing } = glass;
  if (!thing || thing.at === 'hidden') return;
  const trembles = thing.at === 'neck' && !place.still ? 0.06 * Math.max(0, Math.sin(2.2 * seconds)) * Math.sin(46 * seconds) : 0;
  const rolls = thing.at === 'neck' ? 0 : 7 * smoothstep(0, 60, thing.y);
  paint.setAlphaf(1);
  drawStamp(canvas, shell, rolls, thing.y, 0.82, paint, (180 * (thing.turn + trembles)) / Math.PI);
}

/** When all has run, a morning comes up behind the hill. */
function drawDawn(canvas: SkCanvas, glass: Hourglass, { hull, dawn, sun, paint }: GlassArt) {
  'worklet';
  const t = glass.dawn;
  if (t < 0.01) return;
  canvas.save();
  canvas.clipPath(hull, ClipOp.Intersect, true);
  paint.setAlphaf(smoothstep(0, 0.7, t));
  drawStill(canvas, dawn, paint);
  drawStamp(canvas, sun, glass.valley, lerp(150, 62, smoothstep(0.1, 1, t)), 1, paint);
  canvas.restore();
}

/** The frame is lit from the upper left however it stands: halfway round, one picture takes over from the other. */
function drawFrame(canvas: SkCanvas, part: Still, turn: number, paint: SkPaint, much = 1) {
  'worklet';
  const other = 1 - smoothstep(-0.12, 0.12, Math.cos(turn));
  const degrees = (turn * 180) / Math.PI;
  if (other < 1) {
    paint.setAlphaf(much);
    drawStamp(canvas, part, 0, 0, 1, paint, degrees);
  }
  if (other <= 0) return;
  paint.setAlphaf(other * much);
  drawStamp(canvas, part, 0, 0, 1, paint, degrees + 180);
}

/** The frame's lid is a part of its picture, from its top down to the glass. */
const LID = -151.5;

function drawOpen(canvas: SkCanvas, { lid, turn }: Hourglass, { behind, paint, lidPlace, belowLid }: GlassArt) {
  'worklet';
  canvas.save();
  canvas.clipRect(belowLid, ClipOp.Intersect, true);
  drawFrame(canvas, behind, turn, paint);
  canvas.restore();
  canvas.save();
  canvas.translate(96 * lid, -34 * lid);
  canvas.rotate(24 * lid, 0, LID);
  canvas.clipRect(lidPlace, ClipOp.Intersect, true);
  drawFrame(canvas, behind, turn, paint);
  canvas.restore();
}

function drawStrewn(canvas: SkCanvas, { strewn }: Hourglass, inks: SkPaint[]) {
  'worklet';
  for (const { x, y, grain } of strewn) canvas.drawCircle(x, y, 1.5, inks[grain - 1]);
}

/** Two by two, up to the top. */
function drawSteps(canvas: SkCanvas, glass: Hourglass, step: SkPaint) {
  'worklet';
  for (let n = 0; n < 13; n++) {
    const x = -62 + 4.6 * n;
    const [here, after] = [groundAt(glass, x - 4), groundAt(glass, x + 4)];
    canvas.save();
    canvas.translate(x, 0.5 * (here + after) + 5 + (n % 2 ? 3.2 : 0));
    canvas.rotate((180 / Math.PI) * Math.atan2(after - here, 8), 0, 0);
    canvas.scale(1, 0.55);
    canvas.drawCircle(0, 0, 1.7, step);
    canvas.restore();
  }
}

/** Minutes on the rim of the clay: it turns under the finger, and a brass drop says which one counts. */
function drawDial(canvas: SkCanvas, { dial }: Hourglass, { marks, notch, needle, brass, number }: GlassArt) {
  'worklet';
  const { rx, ry } = TABLE;
  const first = Math.round(dial);
  for (let n = -3; n <= 3; n++) {
    const way = (first + n - dial) * (MARKS.apart / rx);
    const minute = (((first + n) % MARKS.most) + MARKS.most) % MARKS.most;
    const [x, y, slim] = [rx * Math.sin(way), ry * Math.cos(way) + 21, Math.cos(way)];
    number.setAlphaf((1 - smoothstep(0.2, 0.9, Math.abs(way))) * (n === 0 ? 1 : 0.85));
    canvas.save();
    canvas.translate(x, y);
    canvas.scale(slim, 1);
    const from = Skia.XYWHRect(minute * MARKS.width * MARKS.detail, 0, MARKS.width * MARKS.detail, MARKS.height * MARKS.detail);
    canvas.drawImageRectOptions(marks, from, Skia.XYWHRect(-15, -12, 30, 24), FilterMode.Linear, MipmapMode.Linear, number);
    canvas.restore();
    const half = way + 20 / rx;
    canvas.drawLine(rx * Math.sin(half), ry * Math.cos(half) + 17, rx * Math.sin(half), ry * Math.cos(half) + 24, notch);
  }
  canvas.save();
  canvas.translate(0, ry + 1);
  canvas.drawPath(needle, brass);
  canvas.restore();
}

export function drawGlass(canvas: SkCanvas, glass: Hourglass, _area: unknown, art: GlassArt) {
  'worklet';
  const { place, turn } = glass;
  const { paint, clay } = art;
  paint.setAlphaf(1);
  drawStill(canvas, art.room, paint);
  canvas.save();
  canvas.translate(place.x, place.table);
  canvas.scale(place.scale, place.scale);
  drawStill(canvas, art.table, clay);
  drawDial(canvas, glass, art);
  // lifted as it turns, so that its corners pass over the clay
  const [sin, cos] = [Math.abs(Math.sin(turn)), Math.abs(Math.cos(turn))];
  const lift = Math.max(0, FRAME.high * cos + FRAME.wide * sin - FRAME.high) + 14 * sin;
  const near = 1 - 0.75 * sin;
  canvas.save();
  canvas.scale(1, 0.2);
  drawSoft(canvas, 12 + 10 * sin, 26, 150 + 30 * sin, 0.62 * near, art.shade);
  canvas.restore();
  canvas.translate(0, -FRAME.high + 7 - lift);
  const fromStanding = ((turn - (glass.over ? Math.PI : 0)) * 180) / Math.PI;
  if (glass.lid > 0.01) drawOpen(canvas, glass, art);
  else drawFrame(canvas, art.behind, turn, paint);
  canvas.save();
  canvas.rotate(fromStanding, 0, 0);
  if (glass.up !== glass.head) canvas.scale(1, -1);
  drawDawn(canvas, glass, art);
  canvas.restore();
  if (glass.night) {
    art.gloom.setAlphaf(0.8 * glass.night);
    canvas.drawPaint(art.gloom);
  }
  canvas.save();
  canvas.rotate((turn * 180) / Math.PI, 0, 0);
  drawSand(canvas, glass, art);
  canvas.restore();
  canvas.save();
  canvas.rotate(fromStanding, 0, 0);
  if (glass.up !== glass.head) canvas.scale(1, -1);
  drawFalling(canvas, glass, art);
  if (glass.steps) drawSteps(canvas, glass, art.step);
  canvas.restore();
  drawStrewn(canvas, glass, art.inks);
  drawFrame(canvas, art.before, turn, paint, 1 - 0.72 * glass.night);
  canvas.restore();
}
